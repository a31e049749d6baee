using System.Globalization;
using Zorvane.Core;
using Zorvane.Core.Data;

namespace Bake.Levels;

/// <summary>What the letters of a map stand for.</summary>
sealed class Letters
{
    /// <summary>Those that mean the same in every map.</summary>
    static readonly Dictionary<char, Thing> _fixed = new()
    {
        ['.'] = new(ItemType.None),
        ['H'] = new(ItemType.StartFlag),
        ['E'] = new(ItemType.None, ItemType.EndFlag),
        ['*'] = new(ItemType.Star),
        ['@'] = new(ItemType.Emblem),
        ['K'] = new(ItemType.EasterEgg),
    };

    readonly Dictionary<char, Thing> _things;

    /// <param name="Name">Of an item, that of its template.</param>
    /// <param name="Values">What is set on it.</param>
    public sealed record Thing(
        ItemType Type,
        ItemType SubType = ItemType.None,
        string Name = "",
        List<GridCellVariable>? Values = null
    );

    /// <param name="common">Letters that are known already.</param>
    public Letters(Letters? common = null) => _things = new(common?._things ?? _fixed);

    public Thing? this[char letter] => _things.GetValueOrDefault(letter);

    /// <summary>Adds all that a text lists, one a line.</summary>
    public void Read(string text, Action<int, string> complain)
    {
        foreach (var (number, line) in MapText.Lines(text))
        {
            try
            {
                var (letter, meaning) = MapText.Pair(line);
                Add(letter, meaning);
            }
            catch (InvalidDataException mistake)
            {
                complain(number, mistake.Message);
            }
        }
    }

    /// <param name="meaning">As in "Shooter FireRate=2 MoveX=1".</param>
    public void Add(string letter, string meaning)
    {
        if (letter.Length != 1 || _fixed.ContainsKey(letter[0]))
            throw new InvalidDataException($"\"{letter}\" can't be given a meaning");
        if (meaning.Split(' ', StringSplitOptions.RemoveEmptyEntries) is not [var name, .. var values])
            throw new InvalidDataException($"\"{letter}\" has to stand for something");
        _things[letter[0]] = new Thing(
            ItemType.Item,
            Name: name,
            Values: values.Length == 0 ? null : [.. values.Select(Value)]
        );
    }

    static GridCellVariable Value(string text) =>
        text.Split('=') is [var key, var value]
            ? new GridCellVariable(key, Value(value, CultureInfo.InvariantCulture))
            : throw new InvalidDataException($"\"{text}\" is no value such as FireRate=2");

    static object Value(string text, CultureInfo culture) =>
        long.TryParse(text, culture, out var whole) ? whole
        : double.TryParse(text, culture, out var number) ? number
        : bool.TryParse(text, out var flag) ? flag
        : text;
}
