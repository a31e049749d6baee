/*
 * Checks that preferences survive from one run to the next and that a damaged file isn't lost. A
 * second Preferences object on the same folder stands for the next run.
 */
namespace Engine.Tests;

public class PreferencesTests
{
    [Fact]
    public void WhatIsSavedIsThereInTheNextRun()
    {
        using var folder = new TemporaryFolder();
        var files = new GameFiles(folder["shipped"], folder.Path);
        var first = new Preferences(files);
        first.Set("runs", 3);
        first.Set("name", "Ä \"x\"");
        first.Save();
        // Set after Save, so the next run must still see 3.
        first.Set("runs", 4);
        var next = new Preferences(files);
        Assert.Equal((3, "Ä \"x\""), (next.GetNumber("runs"), next.GetText("name")));
        // Asking for a value as the wrong type gives the default, 0 or an empty text.
        Assert.Equal((0, ""), (next.GetNumber("name"), next.GetText("runs")));
    }

    [Fact]
    public void AFileWithAByteOrderMarkIsRead()
    {
        using var folder = new TemporaryFolder();
        File.WriteAllText(folder["preferences.json"], "\uFEFF{\"Numbers\":{\"runs\":3}}");
        Assert.Equal(3, new Preferences(new GameFiles(folder["shipped"], folder.Path)).GetNumber("runs"));
    }

    [Theory]
    [InlineData("")]
    [InlineData("{\"Numbers\":{\"runs\":")]
    [InlineData("[1]")]
    public void ADamagedFileIsKeptAsideWhenItIsReplaced(string content)
    {
        using var folder = new TemporaryFolder();
        using var world = new World();
        var lines = new List<string>();
        // Listens before the files are set, so that the message about the damaged file isn't
        // missed.
        world.Log.Written += (_, line) => lines.Add(line);
        File.WriteAllText(folder["preferences.json"], content);
        world.Files = new GameFiles(folder["shipped"], folder.Path);
        Assert.Equal(0, world.Preferences.GetNumber("runs"));
        Assert.Contains(folder["preferences.json"], Assert.Single(lines));
        // Reading only reports the damage; it is saving that would overwrite the file, so the old
        // content must then be found under the other name.
        world.Preferences.Save();
        Assert.Equal(content, File.ReadAllText(folder["preferences.json.damaged"]));
    }
}
