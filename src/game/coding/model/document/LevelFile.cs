using System.Numerics;
using Newtonsoft.Json;
using Zorvane.Instructions;

namespace Zorvane.Core.Data;

/// <summary>Parses and serialises level files, and repairs damaged data on reading.</summary>
public static class LevelFile
{
    /// <summary>A file with more invalid values than this is rejected.</summary>
    const int MaxInvalidValues = 100;
    const int MaxSections = 100;
    const int MaxLoopCount = 99;

    /// <summary>Vectors whose absolute coordinates sum to this or more count as damaged.</summary>
    const float MaxDistance = 100_000;

    /// <summary>
    /// Parses a level, or returns null if the text isn't one. Invalid values count as missing.
    /// <paramref name="problem"/> says why the text was rejected or what was skipped, and is "" for an intact file.
    /// </summary>
    public static GridData? Read(string text, out string problem)
    {
        var invalidPaths = new List<string>();
        bool SkipInvalid(string path)
        {
            invalidPaths.Add(path);
            return invalidPaths.Count <= MaxInvalidValues;
        }

        try
        {
            var data = Json.Read<GridData>(text, SkipInvalid);
            problem =
                data is null ? "the file contains no level"
                : invalidPaths.Count > 0 ? "invalid values at " + string.Join(", ", invalidPaths)
                : "";
            if (data is not null)
                Repair(data);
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

    static void Repair(GridData data)
    {
        data.CharacterType = DefinedOrDefault(data.CharacterType);
        data.FailedVFX = DefinedOrDefault(data.FailedVFX);
        // These lists are indexed by difficulty or section, so null entries are replaced, not removed.
        ReplaceNulls(data.DifficultyLayout);
        ReplaceNulls(data.BackgroundsForSections);
        ReplaceNulls(data.TutorialDataForSections);
        foreach (var layout in data.DifficultyLayout ?? [])
        {
            layout.Sections = layout.Sections?.Where(static section => section is not null).Take(MaxSections).ToList();
            layout.Sections?.ForEach(Repair);
        }
        data.BackgroundsForSections?.ForEach(Repair);
        foreach (var tutorial in data.TutorialDataForSections ?? [])
            tutorial.HelpData?.RemoveAll(static help => help is null);
    }

    static void Repair(SectionData section)
    {
        section.Data?.RemoveAll(static record => record is null);
        section.Data?.ForEach(Repair);
        section.AvailableInstructions?.RemoveAll(static name => !IsInstruction(name));
        section.UnavailableInstructions?.RemoveAll(static name => !IsInstruction(name));
        ReplaceNulls(section.Instructions);
        foreach (var slot in section.Instructions ?? [])
        {
            if (!IsInstruction(slot.Instruction))
                slot.Instruction = InstructionManifest.DefaultInstruction;
            slot.Count = Math.Clamp(slot.Count, 1, MaxLoopCount);
        }
    }

    static bool IsInstruction(string? name) => name is not null && InstructionManifest.AllInstructions.Contains(name);

    static void Repair(GridCellData record)
    {
        record.Type = DefinedOrDefault(record.Type);
        record.SubType = DefinedOrDefault(record.SubType);
        record.Variables?.RemoveAll(static variable =>
            variable is not { Key: not null, Value: long or double or bool or string }
        );
    }

    static void Repair(BackgroundForSectionData background)
    {
        background.BackgroundOffset = InRangeOrZero(background.BackgroundOffset);
        background.BackgroundItemData?.RemoveAll(static item => item?.ItemName is null);
        foreach (var item in background.BackgroundItemData ?? [])
            (item.ItemPosition, item.ItemRotation) = (
                InRangeOrZero(item.ItemPosition),
                InRangeOrZero(item.ItemRotation)
            );
    }

    static void ReplaceNulls<T>(List<T>? list)
        where T : new()
    {
        for (var i = 0; i < list?.Count; i++)
            list[i] ??= new T();
    }

    static T DefinedOrDefault<T>(T value)
        where T : struct, Enum => Enum.IsDefined(value) ? value : default;

    static Vector3 InRangeOrZero(Vector3 vector) =>
        MathF.Abs(vector.X) + MathF.Abs(vector.Y) + MathF.Abs(vector.Z) < MaxDistance ? vector : Vector3.Zero;
}
