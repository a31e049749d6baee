using System.Numerics;
using Newtonsoft.Json;
using Zorvane.Instructions;

namespace Zorvane.Core.Data;

/// <summary>Parses and serialises level files, and repairs damaged data on reading.</summary>
public static class LevelFile
{
    /// <summary>A file with more invalid values than this is rejected.</summary>
    const int MostMisfits = 100;
    const int MostSections = 100;
    const int MostPasses = 99;

    /// <summary>Vectors whose absolute coordinates sum to this or more count as damaged.</summary>
    const float Edge = 100_000;

    /// <summary>
    /// Parses a level, or returns null if the text isn't one. Invalid values count as missing.
    /// <paramref name="problem"/> says why the text was rejected or what was skipped, and is "" for a sound file.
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
            // Some editors start a file with a byte-order mark.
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

    // Users of a document rely on this: lists have no null entries, enum values are defined, and instruction names are
    // known.

    static void Mend(GridData data)
    {
        data.CharacterType = Known(data.CharacterType);
        data.FailedVFX = Known(data.FailedVFX);
        // These lists are indexed by difficulty or section, so null entries are replaced, not removed.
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
