using System.Text;
using Zorvane.Core.Data;
using Zorvane.Instructions;

namespace Zorvane.Tests;

/// <summary>Checks that runs of the shipped levels are deterministic.</summary>
public sealed class SameRunTests
{
    public static readonly TheoryData<string> Levels = new(
        Directory
            .GetFiles(Path.Combine(TestPaths.Baked, "Packs"), "*.json", SearchOption.AllDirectories)
            .Select(static file => Path.GetRelativePath(TestPaths.Baked, file))
            .Where(static file => file.Contains("Level") || file.Contains("EasterEgg"))
            .Where(static file => !file.Contains("Racing"))
            .Order(StringComparer.Ordinal)
    );

    [Theory, MemberData(nameof(Levels))]
    public void NeitherTimeScaleNorRenderingChangesARun(string file)
    {
        var log = Play(file, speed: 1, screen: null);
        Assert.Contains("GameCelebrate", log);
        Assert.Equal(log, Play(file, speed: 3, new NullScreen()));
    }

    /// <summary>Plays each section's solution, then every variant in which one open slot holds a jump.</summary>
    /// <returns>A log of the events with their times, and of the hero's columns.</returns>
    static string Play(string file, float speed, IRenderBackend? screen)
    {
        var shipped = LevelFile.Read(File.ReadAllText(Path.Combine(TestPaths.Baked, file)), out _)!;
        using var level = new PlayedLevel(
            Difficulty.Hard,
            (_, document) =>
            {
                Fetch(shipped.SelectedPack!);
                document.DifficultyLayout = shipped.DifficultyLayout;
                (document.SelectedPack, document.SelectedCharacter) = (shipped.SelectedPack, shipped.SelectedCharacter);
            }
        );
        (level.World.Time.Scale, level.World.RenderBackend) = (speed, screen);
        level.Engine.GameCelebrate.Add(level.Engine.ManualStopAndRewind);
        var log = new StringBuilder();
        while (true)
        {
            var solution = Enumerable.Range(0, level.Bar.Collumns).Select(Tile).ToArray();
            for (var jump = -1; jump < solution.Length; jump++)
            {
                if (jump >= 0 && !level.Slot(jump).SlotActive)
                    continue;
                level.Play(string.Join(" ", solution.Select((tile, slot) => slot == jump ? "Jump" : tile)));
                level.Until("Stopped");
                log.AppendLine(level.TakeTimes()).AppendLine(level.TakeSteps());
            }
            if (level.Grid.IsLastStage())
                return log.ToString();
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
        var store = World.Current.Singleton<AssetPacks>();
        store.KilobytesASecond = int.MaxValue;
        var request = store.Retrieve(bundle);
        while (!request.IsDone)
            World.Current.Step();
    }
}
