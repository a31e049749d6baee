using System.Numerics;
using SkiaSharp;
using Zorvane.Tests;

namespace Engine.Tests;

/// <summary>Checks the heroes' baked clips. Each test also saves a strip of poses for visual inspection.</summary>
public sealed class HeroClipsTests : IDisposable
{
    static readonly string[] _heroes = ["rennic", "tavish", "sorvel"];
    readonly TestWorld _test = new();
    readonly Bundle _bundle = Bundle.Open(Path.Combine(TestPaths.Baked, "heroes"))!;

    [Theory]
    [InlineData("idle")]
    [InlineData("walk")]
    [InlineData("jump")]
    [InlineData("fall")]
    [InlineData("land")]
    [InlineData("dazed")]
    [InlineData("sad")]
    [InlineData("ready")]
    [InlineData("attack")]
    [InlineData("cheer")]
    [InlineData("wave")]
    [InlineData("hover")]
    public void A_clip_names_only_existing_parts_and_its_keys_are_in_order(string name)
    {
        var clip = _bundle.Load<AnimationClip>(name);
        Assert.NotNull(clip);
        var heroes = _heroes.Select(hero => Add(hero, new Vector3(-270, 0, 0))).ToList();
        foreach (var (path, track) in clip.Tracks)
        {
            var parts = heroes.Select(hero => hero.Part(path)).OfType<SceneObject>().ToList();
            Assert.True(parts.Count > 0, $"no hero has a part \"{path}\"");
            foreach (var part in parts)
                Assert.All(track.ActiveChild ?? [], key => Assert.NotNull(part.Find(key.Child)));

            ClipKey[]?[] channels = [track.X, track.Y, track.Rotation, track.Scale, track.Stretch, track.Alpha];
            foreach (var times in channels.Select(keys => (keys ?? []).Select(key => key.Time).ToArray()))
            {
                Assert.Equal(times.Distinct().Order(), times);
                Assert.All(times, time => Assert.InRange(time, 0, clip.Length));
            }
        }
        foreach (var hero in heroes)
            hero.Object.Destroy(immediately: true);
        SaveStrip(clip);
    }

    Character Add(string hero, Vector3 at)
    {
        var character = new Character
        {
            Data = _bundle.Load<CharacterData>(hero)!,
            Atlas = _bundle.Load<Atlas>(hero + "_2x")!,
        };
        _test.World.Add(new SceneObject(hero, at) { character });
        return character;
    }

    void SaveStrip(AnimationClip clip)
    {
        const int poses = 10;
        _test.World.Add(
            new SceneObject("Camera", at: new Vector3(0, 0, -10)) { new Camera { Background = Color.Hex("#74CEF8") } }
        );
        for (var hero = 0; hero < _heroes.Length; hero++)
        for (var i = 0; i < poses; i++)
        {
            var character = Add(_heroes[hero], new Vector3(-300 + i * 66.5f, 85 - hero * 120, 0));
            var player = new ClipPlayer { Clips = [clip] };
            character.Object.Add(player);
            player.Sample(clip.Name, clip.Length * i / (clip.Loop ? poses : poses - 1));
        }
        using var strip = SoftwareRenderer.Render(_test.World);
        SoftwareRenderer.SaveIfRequested(strip, clip.Name);
        // The gap between two rows stays empty, so no part has flown off.
        for (var x = 0; x < strip.Width; x += 5)
            Assert.Equal(new SKColor(0x74, 0xCE, 0xF8), strip.GetPixel(x, strip.Height / 2 + 100));
    }

    public void Dispose() => _test.Dispose();
}
