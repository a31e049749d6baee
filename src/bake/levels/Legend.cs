using System.Globalization;
using Zorvane.Core;
using Zorvane.Core.Data;

namespace Bake.Levels;

/// <summary>Maps the letters of a level map to cell contents.</summary>
sealed class Legend
{
    /// <summary>Letters that mean the same in every map and can't be redefined.</summary>
    static readonly Dictionary<char, Entry> _builtIn = new()
    {
        ['.'] = new(ItemType.None),
        ['H'] = new(ItemType.StartFlag),
        ['E'] = new(ItemType.None, ItemType.EndFlag),
        ['*'] = new(ItemType.Star),
        ['@'] = new(ItemType.Emblem),
        ['K'] = new(ItemType.EasterEgg),
    };

    readonly Dictionary<char, Entry> _entries;

    /// <summary>What a letter puts into a cell.</summary>
    /// <param name="Name">The template name of an item; empty for everything else.</param>
    /// <param name="Values">Values to set on the item, such as FireRate=2.</param>
    public sealed record Entry(
        ItemType Type,
        ItemType SubType = ItemType.None,
        string Name = "",
        List<GridCellVariable>? Values = null
    );

    /// <param name="common">A legend to start from; null for only the built-in letters.</param>
    public Legend(Legend? common = null) => _entries = new(common?._entries ?? _builtIn);

    public Entry? this[char letter] => _entries.GetValueOrDefault(letter);

    /// <summary>
    /// Adds one "letter: meaning" entry per line of the text, and reports bad lines with their numbers.
    /// </summary>
    public void Read(string text, Action<int, string> report)
    {
        foreach (var (number, line) in MapText.Lines(text))
        {
            try
            {
                var (letter, meaning) = MapText.Pair(line);
                Add(letter, meaning);
            }
            catch (InvalidDataException error)
            {
                report(number, error.Message);
            }
        }
    }

    /// <param name="meaning">
    /// A template name with optional values, such as "Shooter FireRate=2 MoveX=1", or a treasure's: "Star Grows=1".
    /// </param>
    public void Add(string letter, string meaning)
    {
        if (letter.Length != 1 || _builtIn.ContainsKey(letter[0]))
            throw new InvalidDataException($"\"{letter}\" can't be defined: it must be one character and not built in");
        if (meaning.Split(' ', StringSplitOptions.RemoveEmptyEntries) is not [var name, .. var values])
            throw new InvalidDataException($"\"{letter}\" needs a template name");
        // Treasures have item types of their own.
        var type = name switch
        {
            nameof(ItemType.Star) => ItemType.Star,
            nameof(ItemType.Emblem) => ItemType.Emblem,
            _ => ItemType.Item,
        };
        _entries[letter[0]] = new Entry(
            type,
            Name: type == ItemType.Item ? name : "",
            Values: values.Length == 0 ? null : [.. values.Select(Value)]
        );
    }

    static GridCellVariable Value(string text) =>
        text.Split('=') is [var key, var value]
            ? new GridCellVariable(key, Value(value, CultureInfo.InvariantCulture))
            : throw new InvalidDataException($"\"{text}\" is not a value such as FireRate=2");

    static object Value(string text, CultureInfo culture) =>
        long.TryParse(text, culture, out var whole) ? whole
        : double.TryParse(text, culture, out var number) ? number
        : bool.TryParse(text, out var flag) ? flag
        : text;
}
