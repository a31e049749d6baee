using System.Numerics;
using Newtonsoft.Json;
using Zorvane.Instructions;

namespace Zorvane.Core.Data;

/// <summary>Reads and writes levels as they lie in their files.</summary>
public static class LevelFile
{
    /// <summary>With more than these out of place it is no level, whatever else it may be.</summary>
    const int MostMisfits = 100;
    const int MostSections = 100;
    const int MostPasses = 99;

    /// <summary>Further away than this nobody can see anything.</summary>
    const float Edge = 100_000;

    /// <summary>
    /// Null when the text is no level; then the problem says why. Of a damaged one it reads what makes sense, and the
    /// problem says what was passed over.
    /// </summary>
    public static GridData? Read(string text, out string problem)
    {
        var misfits = new List<string>();
        bool PassOver(string place)
        {
            misfits.Add(place);
            return misfits.Count <= MostMisfits;
        }

        try
        {
            // Some editors begin a file with this sign.
            var data = Json.Read<GridData>(text.TrimStart('\uFEFF'), PassOver);
            problem =
                data is null ? "there is no level in it"
                : misfits.Count > 0 ? "there is something wrong at " + string.Join(", ", misfits)
                : "";
            if (data is not null)
                Mend(data);
            return data;
        }
        catch (JsonException failure)
        {
            problem = failure.Message;
            return null;
        }
    }

    public static string Write(GridData data) => Json.Write(data, indented: true);

    // Whoever uses a document relies on this: nothing in a list is null, and whatever has a name or a number that means
    // something has one that there is.

    static void Mend(GridData data)
    {
        data.CharacterType = Known(data.CharacterType);
        data.FailedVFX = Known(data.FailedVFX);
        // Their places mean something: a difficulty or a section.
        Fill(data.DifficultyLayout);
        Fill(data.BackgroundsForSections);
        Fill(data.TutorialDataForSections);
        foreach (var layout in data.DifficultyLayout ?? [])
        {
            layout.Sections = layout.Sections?.Where(static section => section is not null).Take(MostSections).ToList();
            layout.Sections?.ForEach(Mend);
        }
        data.BackgroundsForSections?.ForEach(Mend);
        foreach (var tutorial in data.TutorialDataForSections ?? [])
            tutorial.HelpData?.RemoveAll(static help => help is null);
    }

    static void Mend(SectionData section)
    {
        section.Data?.RemoveAll(static record => record is null);
        section.Data?.ForEach(Mend);
        section.AvailableInstructions?.RemoveAll(static name => !IsInstruction(name));
        section.UnavailableInstructions?.RemoveAll(static name => !IsInstruction(name));
        Fill(section.Instructions);
        foreach (var slot in section.Instructions ?? [])
        {
            if (!IsInstruction(slot.Instruction))
                slot.Instruction = InstructionManifest.DefaultInstruction;
            slot.Count = Math.Clamp(slot.Count, 1, MostPasses);
        }
    }

    static bool IsInstruction(string? name) => name is not null && InstructionManifest.AllInstructions.Contains(name);

    static void Mend(GridCellData record)
    {
        record.Type = Known(record.Type);
        record.SubType = Known(record.SubType);
        record.Variables?.RemoveAll(static variable =>
            variable is not { Key: not null, Value: long or double or bool or string }
        );
    }

    static void Mend(BackgroundForSectionData background)
    {
        background.BackgroundOffset = Near(background.BackgroundOffset);
        background.BackgroundItemData?.RemoveAll(static item => item?.ItemName is null);
        foreach (var item in background.BackgroundItemData ?? [])
            (item.ItemPosition, item.ItemRotation) = (Near(item.ItemPosition), Near(item.ItemRotation));
    }

    static void Fill<T>(List<T>? list)
        where T : new()
    {
        for (var i = 0; i < list?.Count; i++)
            list[i] ??= new T();
    }

    static T Known<T>(T value)
        where T : struct, Enum => Enum.IsDefined(value) ? value : default;

    static Vector3 Near(Vector3 place) =>
        MathF.Abs(place.X) + MathF.Abs(place.Y) + MathF.Abs(place.Z) < Edge ? place : Vector3.Zero;
}
