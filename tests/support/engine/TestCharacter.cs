using System.Numerics;

namespace Engine.Tests;

/// <summary>
/// A character made of plain squares, 20 units wide: a green body, a blue arm that is its child but is drawn behind it,
/// and a face that is white when awake and black when asleep.
/// </summary>
public static class TestCharacter
{
    public static readonly CharacterData Data = new([
        new CharacterPart("puppet", "", Vector2.Zero, true, Vector2.Zero, []),
        new CharacterPart("body", "puppet", new Vector2(0, 10), true, Vector2.Zero, [new CharacterSprite("green", 1)]),
        new CharacterPart("arm", "body", new Vector2(15, 10), true, Vector2.Zero, [new CharacterSprite("blue", 0)]),
        new CharacterPart("face", "body", new Vector2(0, 10), true, Vector2.Zero, []),
        new CharacterPart("awake", "face", new Vector2(0, 10), true, Vector2.Zero, [new CharacterSprite("white", 2)]),
        new CharacterPart("asleep", "face", new Vector2(0, 10), false, Vector2.Zero, [new CharacterSprite("black", 3)]),
        new CharacterPart("pupil", "awake", new Vector2(1, 10), true, new Vector2(3, 2), []),
    ]);

    public static readonly Atlas Atlas = new(
        "puppet",
        [
            Square("green", new Color(0, 1, 0), 20),
            Square("blue", new Color(0, 0, 1), 20),
            Square("white", Color.White, 6),
            Square("black", new Color(0, 0, 0), 6),
        ]
    );

    public static SceneObject Build(params Component[] more)
    {
        var puppet = new SceneObject("Puppet")
        {
            new Character { Data = Data, Atlas = Atlas },
        };
        foreach (var component in more)
            puppet.Add(component);
        return puppet;
    }

    static Sprite Square(string name, Color color, int size)
    {
        var pixels = new byte[size * size * 4];
        for (var i = 0; i < size * size; i++)
            BitConverter.TryWriteBytes(pixels.AsSpan(i * 4), color.Packed);
        return Sprite.FromTexture(new Texture(size, size, pixels, name));
    }
}
