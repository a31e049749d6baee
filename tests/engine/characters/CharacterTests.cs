using System.Numerics;

namespace Engine.Tests;

public sealed class CharacterTests : IDisposable
{
    readonly TestWorld _test = new();

    public CharacterTests()
    {
        var camera = _test.World.Create("Camera");
        camera.Add(new Camera());
        camera.Position = new Vector3(0, 0, -10);
    }

    /// <summary>Returns the name of the colour rendered at a position, in UI units from the centre.</summary>
    string At(float x, float y)
    {
        using var image = SoftwareRenderer.Render(_test.World, 0.5f);
        var color = image.GetPixel((int)(image.Width / 2f + x), (int)(image.Height / 2f - y));
        return (color.Red > 127, color.Green > 127, color.Blue > 127) switch
        {
            (true, true, true) => "white",
            (true, false, false) => "red",
            (false, true, false) => "green",
            (false, false, true) => "blue",
            _ => "black",
        };
    }

    [Fact]
    public void Parts_keep_their_draw_order_and_nothing_sorts_between_them()
    {
        var puppet = _test.World.Add(TestCharacter.Build());
        var red = new Texture(1, 1, [255, 0, 0, 255], "red");
        var other = new SceneObject("Other")
        {
            new SpriteRenderer { Sprite = Sprite.FromTexture(red), Size = new Vector2(30, 4) },
        };
        other.LocalPosition = new Vector3(15, 4, 0);
        _test.World.Add(other);

        Assert.Equal(("red", "green", "blue"), (At(7, 4), At(7, 8), At(20, 8)));
        other.Require<SpriteRenderer>().SortingOrder = -1;
        Assert.Equal(("green", "blue", "red"), (At(7, 4), At(20, 4), At(28, 4)));

        // The arm follows the rotation of its parent, the body.
        puppet.Require<Character>().Part("body")!.LocalAngleZ = 90;
        Assert.Equal("blue", At(0, 28));
    }

    [Fact]
    public void Facing_left_mirrors_parts_and_their_attachments()
    {
        var character = _test.World.Add(TestCharacter.Build()).Require<Character>();
        var hat = new SceneObject("Hat", at: new Vector3(2, 0, 0));
        character.Part("arm")!.Add(hat);
        character.FacesLeft = true;

        TestWorld.AssertNear(new Vector3(-17, 10, 0), hat.Position);
        Assert.Equal(("blue", "black"), (At(-20, 8), At(20, 8)));
        Assert.Null(character.Part("tail"));
    }

    [Fact]
    public void A_part_is_faded_by_its_group_and_an_inactive_one_is_not_drawn()
    {
        var character = _test.World.Add(TestCharacter.Build()).Require<Character>();
        Assert.Equal("white", At(0, 10));

        character.Part("awake")!.Active = false;
        Assert.Equal("green", At(0, 10));
        character.Part("asleep")!.Active = true;
        Assert.Equal("black", At(0, 10));
        character.Part("face")!.Add(new CanvasGroup { Alpha = 0 });
        Assert.Equal("green", At(0, 10));
    }

    [Fact]
    public void Pupils_follow_a_target_within_their_range()
    {
        var character = _test.World.Add(TestCharacter.Build()).Require<Character>();
        var pupil = character.Part("pupil")!;

        character.LookAt(new Vector3(900, 10, 0));
        TestWorld.AssertNear(new Vector3(3, 0, 0), pupil.LocalPosition);
        character.LookAt(new Vector3(0, -900, 0));
        TestWorld.AssertNear(new Vector3(0, -2, 0), pupil.LocalPosition);
        character.LookAt(null);
        TestWorld.AssertNear(new Vector3(1, 0, 0), pupil.LocalPosition);
    }

    [Fact]
    public void A_copy_of_an_instance_has_its_own_parts()
    {
        var first = _test.World.Add(TestCharacter.Build()).Require<Character>();
        first.FacesLeft = true;
        var second = first.Object.Copy().Require<Character>();
        second.Part("body")!.Active = false;

        Assert.Single(second.Object.Children);
        Assert.True(first.Part("body")!.Active);
        TestWorld.AssertNear(first.Part("arm")!.Position, second.Part("arm")!.Position);
        Assert.Equal("green", At(7, 4));
    }

    [Fact]
    public void A_missing_sprite_is_reported_and_the_rest_is_drawn()
    {
        var data = new CharacterData([
            TestCharacter.Data.Parts[0],
            TestCharacter.Data.Parts[1] with
            {
                Sprites = [new CharacterSprite("green", 0), new CharacterSprite("lost", 1)],
            },
        ]);
        _test.World.Add(
            new SceneObject("Torn")
            {
                new Character { Data = data, Atlas = TestCharacter.Atlas },
            }
        );

        Assert.Contains("lost", _test.TakeError());
        Assert.Equal("green", At(0, 10));
    }

    public void Dispose() => _test.Dispose();
}
