using System.Numerics;

namespace Zorvane.Tests;

public sealed class SObjectTests : IDisposable
{
    readonly TestWorld _test = new();
    readonly List<string> _log = [];
    readonly SObject _bag = new();

    public SObjectTests() => _test.World.Log.Written += (_, text) => _log.Add(text);

    public void Dispose() => _test.Dispose();

    [Fact]
    public void A_missing_key_gives_an_empty_value_and_warns_only_if_its_type_has_other_values()
    {
        Assert.Equal(
            (0, 0f, "", false, Vector3.Zero, null),
            (
                _bag.GetInt("a"),
                _bag.GetFloat("a"),
                _bag.GetString("a"),
                _bag.GetBool("a"),
                _bag.GetVector("a"),
                _bag.GetAction("a")
            )
        );
        Assert.NotNull(_bag.GetObject("a"));
        _bag.GetObjectList("a").Add("lost");
        Assert.Empty(_bag.GetObjectList("a"));
        Assert.Empty(_bag.GetObjectArray("a"));
        Assert.Equal(["Vector dict is null"], _log);

        _bag.AddString("text", "value");
        _bag.GetString("a");
        Assert.Equal("No value could be found for key: a", _log[^1]);
    }

    [Fact]
    public void Values_of_different_types_can_share_a_key()
    {
        _bag.AddInt("a", 1);
        _bag.AddInt("a", 2);
        Assert.True(_bag.HasKey("a"));
        Assert.Equal("", _bag.GetString("a"));
        _bag.AddString("a", "two");
        _bag.AddAction("b", _log.Clear);
        Assert.Equal((2, "two"), (_bag.GetInt("a"), _bag.GetString("a")));
        _bag.Clean();
        Assert.False(_bag.HasKey("a") || _bag.HasKey("b"));
    }
}
