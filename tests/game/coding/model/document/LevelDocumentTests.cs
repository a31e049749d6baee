/*
 * Checks that the JSON layer reads a level into GridData and writes it back unchanged, and which
 * values GridData holds when the text names none.
 */
using Zorvane.Core.Data;

namespace Zorvane.Tests;

public sealed class LevelDocumentTests
{
    [Fact]
    public void A_level_round_trips_through_JSON_with_its_value_types()
    {
        const string Level = """
            {"DifficultyLayout":[{"Sections":[{"Data":[{"X":1,"Y":2,"AssetBundleName":"meadow","AssetName":"Crate","Type":2,
            "SubType":4,"Variables":[{"Key":"Health","Value":3},{"Key":"Speed","Value":1.5},{"Key":"Falls","Value":true},
            {"Key":"Name","Value":"x"}]}],"Instructions":[{"Instruction":"LoopEndInstruction","Count":2,"Enabled":true}],
            "AvailableInstructions":["JumpInstruction"],"UnavailableInstructions":null}]}],"SelectedCharacter":"Hero",
            "CharacterType":1,"SelectedEnemy":null,"SelectedPack":"meadow","BackgroundsForSections":[{"SelectedBackground":"Hills",
            "BackgroundOffset":{"x":1.0,"y":2.5,"z":3.0},"LightingColor":"#FFF5D6","BackgroundItemData":null}],"IsTopDown":false,
            "IsTopDownDistant":false,"IsSideOn":false,"FailedVFX":1,"TutorialDataForSections":[{"HelpData":[{"HintType":"drag",
            "UIItemFrom":"a","UIItemTo":"b","RepeatUntilCompleted":true}]}]}
            """;
        var level = Json.Read<GridData>(Level)!;
        // The raw string spans several lines but the writer's output is compact, so the breaks are
        // removed first. The comparison then also covers key order, explicit nulls and decimals
        // such as 1.0.
        Assert.Equal(Level.ReplaceLineEndings(""), Json.Write(level));
        // Variable values have no declared type, so the JSON token decides it: 3 must be read as a
        // long and 1.5 as a double.
        object[] expected = [3L, 1.5, true, "x"];
        Assert.Equal(
            expected,
            level.DifficultyLayout![0].Sections![0].Data![0].Variables!.Select(variable => variable.Value)
        );
    }

    [Fact]
    public void An_empty_level_defaults_to_side_on() =>
        Assert.True(Json.Read<GridData>("{}") is { IsSideOn: true, IsTopDown: false, DifficultyLayout: null });
}
