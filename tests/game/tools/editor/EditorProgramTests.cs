/*
 * Works the level editor through EditorScreen's mouse input and checks what reaches the section:
 * solution slots, palette lists, the tiles on offer and the grid size. Each test opens an editor
 * of its own. Slots and palettes are read from the level's JSON, not from the screen, and Program
 * and Short turn them into one string such as "(Jump) LoopEnd4 Default", where a number is a count
 * above one.
 */
using System.Numerics;
using Zorvane.Core.Actors;
using Zorvane.LevelEditor;

namespace Zorvane.Tests;

/// <summary>Writing a section's solution and palette.</summary>
public sealed class EditorProgramTests
{
    static string Short(IEnumerable<string> names) => string.Join(" ", names).Replace("Instruction", "");

    /// <summary>Returns the first slots of the stored solution; a closed one is in brackets.</summary>
    static string Program(EditorScreen editor, int slots = 3) =>
        Short(
            editor
                .Section.Instructions!.Take(slots)
                .Select(slot =>
                    (slot.Enabled ? slot.Instruction : $"({slot.Instruction})") + (slot.Count > 1 ? slot.Count : "")
                )
        );

    [Fact]
    public void Loop_ends_add_up_and_tiles_move_or_leave_one_at_a_time()
    {
        using var editor = new EditorScreen();
        editor.AddTile("LoopEnd");
        editor.AddTile("Jump");
        // Drops of LoopEnd on the same slot raise its count, so four passes give LoopEnd4.
        for (var pass = 0; pass < 4; pass++)
            editor.DropTile("LoopEnd", 1);
        editor.DropTile("Jump", 0);
        editor.Click("Slot0/Toggle");
        Assert.Equal("(Jump) LoopEnd4 Default", Program(editor));

        // A drag takes one LoopEnd along: one goes to slot 2 and one is dropped on the side bar,
        // so 4 - 1 - 1 = 2 stay in slot 1.
        editor.Drag("Slot1", "Slot2");
        editor.Drag("Slot1", "SideBar");
        // Neither clicking a palette tile after a filled slot nor dragging it to the side bar may
        // change the solution.
        editor.Click("Slot1", "InstructionSelector/JumpInstruction");
        editor.Drag("InstructionSelector/JumpInstruction", "SideBar");
        Assert.Equal("(Jump) LoopEnd2 LoopEnd", Program(editor));

        // The closed state belongs to the slot, not to the tile: slot 0 stays closed with Default,
        // and Jump replaces both LoopEnds in the open slot 1.
        editor.Drag("Slot0", "Slot1");
        Assert.Equal("(Default) Jump LoopEnd", Program(editor));
    }

    [Fact]
    public void Hidden_and_deleted_tiles_stay_so_when_the_section_is_shown_again()
    {
        using var editor = new EditorScreen();
        foreach (var tile in (string[])["Forward", "Jump", "Wait"])
            editor.AddTile(tile);
        editor.DropTile("Wait", 0);
        editor.DropTile("Wait", 2);
        // Deleting Wait must also empty slots 0 and 2 and drop it from both palette lists. The
        // last click, on Easy, shows the section again.
        editor.Click("ForwardInstruction/Visible", "WaitInstruction/Visible", "WaitInstruction/DeleteButton", "Easy");
        Assert.Equal("Default Default Default", Program(editor));
        Assert.Equal("Jump", Short(editor.Section.AvailableInstructions!));
        Assert.Equal("Forward", Short(editor.Section.UnavailableInstructions!));

        // A tile made visible again goes to the end of the list, so Forward now follows Jump.
        editor.Click("ForwardInstruction/Visible");
        Assert.Equal("Jump Forward", Short(editor.Section.AvailableInstructions!));
        Assert.Empty(editor.Section.UnavailableInstructions!);
    }

    [Fact]
    public void The_tiles_on_offer_follow_the_hero_and_leave_out_those_in_use()
    {
        using var editor = new EditorScreen(prepare: world =>
            world.Templates.Add("meadow", "Cake", () => new() { new BuildableActor() })
        );
        // Closes the list again, because it would cover the targets of the next click.
        string[] Offered()
        {
            editor.Click("AddInstruction");
            var names = Short(EditorScreen.Entries()).Split(' ');
            editor.Click("Close");
            return names;
        }

        editor.AddTile("Forward");
        editor.Click("ForwardInstruction/Visible");
        // Intersect keeps the order of the offered tiles and ignores others. Forward is missing
        // although it is hidden, since it is still in the palette.
        Assert.Equal(["Jump", "LoopEnd"], Offered().Intersect(["Forward", "IceCake", "Jump", "LoopEnd", "Default"]));

        editor.Click("ChosenCharacter", "Content/Cake", "Close");
        Assert.Equal(["IceCake", "LoopEnd"], Offered().Intersect(["Forward", "IceCake", "Jump", "LoopEnd"]));

        // A level whose hero its pack doesn't have.
        editor.Grid.CurrentCharacter = "Nobody";
        // Saving and loading takes the unknown hero through the level file, as the editor would
        // meet it.
        editor.Load(editor.Save("NoHero"));
        Assert.Equal(["LoopEnd", "LoopStart", "Zapping"], Offered());
    }

    [Fact]
    public void A_smaller_grid_hides_cells_and_slots_without_losing_them()
    {
        using var editor = new EditorScreen();
        editor.Load(EditorScreen.ShippedLevel("TutorialPack", "Level4.json"));
        var before = editor.Grid.GetJSON();

        editor.Click("MenuButton", "GridSettings", "CollumnCount");
        // A click on a slider sets it by position: the centre gives 6 columns, and 60 left of the
        // centre gives 2 rows.
        editor.Click(editor.PointOf("RowCount") - new Vector2(60, 0));
        Assert.Equal(6 * 2, editor.World.FindAll<Core.GridCell>().Count);
        Assert.Equal(6, editor.World.FindAll<UI.InstructionSlot>().Count);

        foreach (var slider in (string[])["CollumnCount", "RowCount"])
            editor.Click(editor.PointOf(slider) + new Vector2(165, 0));
        Assert.Equal(before, editor.Grid.GetJSON());
    }

    [Fact]
    public void A_slot_button_shows_the_instruction_that_is_picked_for_it()
    {
        using var editor = new EditorScreen();
        var slot = new EditorInstructionSlot { Icon = new Image() };
        // The object needs a UiRect, because Find only looks through those.
        editor.Find("SideBar").Add(new SceneObject("SlotButton") { UiRect.Box(0, 0, 40, 40), slot.Icon, slot });
        slot.Setup(editor.World.Require<EditorView>());
        slot.ToggleEnabledInput(true);
        var empty = slot.Icon.Sprite;

        editor.Click("SlotButton", "Content/ZappingInstruction");
        Assert.Equal("ZappingInstruction", slot.Instruction);
        Assert.NotEqual(empty, slot.Icon.Sprite);
    }
}
