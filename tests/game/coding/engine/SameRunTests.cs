using System.Text;
using Zorvane.Core;
using Zorvane.Core.Data;
using Zorvane.Instructions;

namespace Zorvane.Tests;

/// <summary>Whatever program a child makes for a level that the game ships, it leads to the same each time.</summary>
public sealed class SameRunTests
{
    public static readonly TheoryData<string> Levels = new(
        Directory
            .GetFiles(Path.Combine(Root.Baked, "Packs"), "*.json", SearchOption.AllDirectories)
            .Select(static file => Path.GetRelativePath(Root.Baked, file))
            .Where(static file => file.Contains("Level") || file.Contains("EasterEgg"))
            .Order()
    );

    [Theory, MemberData(nameof(Levels))]
    public void NeitherPaceNorPictureChangesARun(string file)
    {
        var story = Play(file, speed: 1, screen: null);
        Assert.Contains("GameCelebrate", story);
        Assert.Equal(story, Play(file, speed: 3, new Watcher()));
    }

    sealed class Watcher : IScreen
    {
        public void Draw(World world, DrawList picture) { }

        public Texture Capture(RenderTexture? source = null) => throw new NotSupportedException();
    }

    /// <summary>Plays the solution of each section, and after it all programs in which one open slot holds a jump.</summary>
    /// <returns>What happened when, and in which columns the hero was.</returns>
    static string Play(string file, float speed, IScreen? screen)
    {
        var shipped = LevelFile.Read(File.ReadAllText(Path.Combine(Root.Baked, file)), out _)!;
        using var level = new PlayedLevel(
            Difficulty.Hard,
            (_, document) =>
            {
                Fetch(shipped.SelectedPack!);
                document.DifficultyLayout = shipped.DifficultyLayout;
                (document.SelectedPack, document.SelectedCharacter) = (shipped.SelectedPack, shipped.SelectedCharacter);
            }
        );
        (level.World.Time.Scale, level.World.Screen) = (speed, screen);
        level.Engine.GameCelebrate.Add(level.Engine.ManualStopAndRewind);
        var story = new StringBuilder();
        while (true)
        {
            var solution = Enumerable.Range(0, level.Bar.Collumns).Select(Tile).ToArray();
            for (var jump = -1; jump < solution.Length; jump++)
            {
                if (jump >= 0 && !level.Slot(jump).SlotActive)
                    continue;
                level.Play(string.Join(" ", solution.Select((tile, slot) => slot == jump ? "Jump" : tile)));
                level.Until("Stopped");
                story.AppendLine(level.TakeTimes()).AppendLine(level.TakeSteps());
            }
            if (level.Grid.IsLastStage())
                return story.ToString();
            level.Engine.StartNextSection();
            level.Until("StageLoaded");
        }

        string Tile(int slot)
        {
            var name = level.Bar.GetHelpInstructionForSlot(slot);
            var passes =
                name == InstructionManifest.LoopEndInstruction
                    ? $"{level.Bar.GetHelpInstructionCountForSlot(slot)}"
                    : "";
            return name.Replace("Instruction", "") + passes;
        }
    }

    static void Fetch(string bundle)
    {
        var store = World.Current.Of<AssetPacks>();
        store.KilobytesASecond = int.MaxValue;
        var request = store.Retrieve(bundle);
        while (!request.IsDone)
            World.Current.Step();
    }
}
