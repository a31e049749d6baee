/*
 * Puts damaged or hostile files, archives and preferences into a data folder and checks that the
 * game still starts and that files outside the pack under test survive. Every test starts from the
 * same set of marker files, each holding "mine", so that a deletion or an overwrite shows up at
 * the end. The first test reads each kind of bad file through the running game, the second hands
 * zip bytes to the file manager, and the third calls the extraction with a password directly. A
 * test must write its bad file before it starts the game or the extraction.
 */
using System.IO.Compression;

namespace Zorvane.Tests;

/// <summary>Whatever the data folder contains, the game starts and leaves unrelated files untouched.</summary>
public sealed class HostileFilesTests : IDisposable
{
    const string Manifest = "Packs/Pond/Pond.json";

    /// <summary>Files in the data folder that don't belong to the pack under test.</summary>
    static readonly string[] _unrelatedFiles =
    [
        "keep.txt",
        "Packs/keep.txt",
        "Packs/TutorialPack/TutorialPack/Level1.json",
        "AssetBundles/keep.txt",
        "AssetBundles/Android/meadow",
        "Racing/MyTracks/0/MyTracks1.json",
    ];

    /// <summary>
    /// The test runner creates a new instance of this class for each test case, so each case gets
    /// its own shelf and no damage carries over to the next.
    /// </summary>
    readonly PackShelf _shelf = new PackShelf("TutorialPack", "Pond")
        .Ship(PackShelf.Pack("TutorialPack", "meadow"))
        .Ship(PackShelf.Pack("Pond", "pond"))
        .Sell("pond")
        .Sell("outside.txt");

    /// <summary>
    /// Runs before each case and plants the marker text that AssertUnrelatedFilesAreIntact looks
    /// for later.
    /// </summary>
    public HostileFilesTests()
    {
        foreach (var file in _unrelatedFiles)
            _shelf.Put(file, "mine");
        // Outside is already a full path, so it is written directly, whereas Put takes paths
        // relative to the data folder.
        File.WriteAllText(_shelf.Outside, "mine");
    }

    public void Dispose() => _shelf.Dispose();

    /// <summary>
    /// Compares the content as well as the existence, so a file that was deleted and a file that
    /// was replaced both fail. The path is the assertion's message and tells which file was hit.
    /// </summary>
    void AssertUnrelatedFilesAreIntact()
    {
        foreach (var file in _unrelatedFiles.Select(file => Path.Combine(_shelf.Data, file)).Append(_shelf.Outside))
            Assert.True(File.Exists(file) && File.ReadAllText(file) == "mine", file);
    }

    /// <summary>
    /// Each row holds a path in the data folder, the content to put there, and whether the game
    /// must log an error that names the file. Unreadable JSON has to be reported. Readable JSON
    /// with null or odd members is mostly to be tolerated in silence, but a manifest such as {} or
    /// one with a null Pack counts as damaged. A new row needs its flag set by what the game should
    /// report, as the test checks both directions.
    /// </summary>
    public static TheoryData<string, string, bool> Files =>
        new()
        {
            { Manifest, """{"Version":2,"Pack":["Level1.json",""", true },
            { Manifest, "no manifest", true },
            { Manifest, "null", true },
            { Manifest, "[]", true },
            { Manifest, "{}", true },
            { Manifest, """{"Version":{"Version":[]},"Pack":["Level1.json"]}""", true },
            { Manifest, new string('[', 100_000), true },
            { Manifest, """{"Pack":null,"AssetBundles":null}""", true },
            {
                Manifest,
                """
                    {
                      "PackName": null, "MinimumAppVersionRequired": "1.0", "Pack": ["../../keep.txt", null, ".."],
                      "AssetBundles": [null, "", ".", "..", "../keep.txt", "../../keep.txt", "/etc/hosts", "outside.txt", "a\u0000b"],
                      "AssociatedPacks": [null, {}, {"packID": null}, {"packID": ".."}, {"packID": "Racing/.."}, {"packID": "a/b\\..\\.."}]
                    }
                    """,
                false
            },
            { "Data/localisationManifest.json", """{"Localisations":[""", true },
            { "Data/localisationManifest.json", """{"Localisations":[null,{"Locale":null}]}""", false },
            { "Racing/Vehicles/Pond/Pond.json", """{"VehicleName":null,"AssetBundle":null}""", false },
            { "Racing/Vehicles/Pond/Pond.json", "{{{", true },
            { "ShopCopy.json", """{"iapCopyList":[{"packId":""", true },
            { "ShopCopy.json", """{"iapCopyList":[null,{}]}""", false },
            { "Packs/Pond/Pond/Level1.json", """{"DifficultyLayout":[""", true },
            { "Packs/Pond/icon.png", "no picture", true },
            // A handful of bytes that would unpack to gigabytes.
            {
                "Packs/Pond/icon.png",
                "GIF89a\u007f\u007f\u007f\u007f\0\0\0,\0\0\0\0\u007f\u007f\u007f\u007f\0\u0002\u0002L\u0001\0;",
                true
            },
            { "preferences.json", """{"Numbers":null,"Texts":null}""", false },
            { "preferences.json", """{"Texts":{"PacksToResume":null,"TimestampSinceLastDownload":null}}""", false },
            { "preferences.json", """{"Texts":{"PacksToResume":"|ZIP,"}}""", false },
            { "preferences.json", """{"Texts":{"PacksToResume":"..|ZIP,../..|JSON,.|AssetBundle,/|Image"}}""", false },
            {
                "preferences.json",
                """{"Texts":{"PacksToResume":"keep.txt|ZIP,Pond|Nothing,Pond|99,Pond|ZIP|,|||,Pond"}}""",
                false
            },
            { "preferences.json", """{"Texts":{"TimestampSinceLastDownload":"31.13.1066 n. Chr."}}""", false },
        };

    [Theory]
    [MemberData(nameof(Files))]
    public void A_damaged_or_hostile_file_changes_nothing_outside_its_pack(string path, string content, bool isReported)
    {
        // The file has to be in place before Start, so that whatever the game reads on starting is
        // already damaged.
        _shelf.Put(path, content);
        using var game = _shelf.Start();
        var files = GameService.FileManager;
        // The calls from here on make the game touch the packs, texts, levels and pictures that
        // the rows damage. Their results are ignored; what counts is that none of them throws and
        // what the folder looks like afterwards.
        GameService.DownloadManager.StartDownloadingPacks();
        files.GetLocalisedText("Pond");
        files.GetLevelData("Pond", "Level1.json");
        // Seen from Packs/Pond/Pond, three steps up lead to keep.txt in the data folder itself,
        // one of the marker files.
        files.GetLevelData("Pond", "../../../keep.txt");
        files.GetTexture("Packs/Pond/icon.png");
        // Gives work that was started above, such as the downloads, a second of game time to do
        // its harm before the checks.
        game.Seconds(1);
        // Both packs must still have a manifest, even in the rows where the one for Pond was
        // unreadable on disk.
        Assert.NotNull(files.GetPackDataManifest("TutorialPack"));
        Assert.NotNull(files.GetPackDataManifest("Pond"));
        AssertUnrelatedFilesAreIntact();

        var name = Path.GetFileName(path);
        // One and the same error has to contain the file name and the data folder. For the
        // manifest rows the name is "Pond.json". When isReported is false, no such error may
        // exist.
        Assert.Equal(isReported, game.Errors.Exists(error => error.Contains(name) && error.Contains(_shelf.Data)));
        // Every error was logged on purpose: none has the stack trace of an uncaught exception.
        Assert.DoesNotContain(game.Errors, error => error.Contains("   at "));
        // The checks above read this list, so it may be emptied only after them.
        game.Errors.Clear();
    }

    /// <summary>
    /// The damage is nothing, a cut in the middle, or entries flagged as encrypted. Only the
    /// undamaged archive may leave a folder behind.
    /// </summary>
    [Theory]
    [InlineData("", true)]
    [InlineData("half", false)]
    [InlineData("locked", false)]
    public void An_archive_unpacks_into_its_folder_or_leaves_nothing(string damage, bool isGood)
    {
        using var game = _shelf.Start();
        using var memory = new MemoryStream();
        // The archive writes its central directory when it is disposed, so this block has to end
        // before the bytes are taken. leaveOpen leaves the stream to its own using.
        using (var archive = new ZipArchive(memory, ZipArchiveMode.Create, leaveOpen: true))
        {
            // Three of the names are good and four lead out of the folder. "../Pond2/x" is the
            // subtle one: its full path also begins with "Packs/Pond/Pond", so comparing paths
            // without a closing separator would let it pass.
            foreach (
                var name in (string[])
                    [
                        "Level1.json",
                        "../keep.txt",
                        "../../../outside.txt",
                        "more/",
                        "more/Level2.json",
                        "../Pond2/x",
                        "/etc/x",
                    ]
            )
            {
                // An archive being created allows one open entry at a time, so each has to be
                // closed before the next pass.
                using var entry = archive.CreateEntry(name).Open();
                // A name that ends in a slash stands for a folder and gets no content.
                if (!name.EndsWith('/'))
                    entry.Write("level"u8);
            }
        }
        var bytes = memory.ToArray();
        // A zip file's directory is found through a record at its end, which the first half no
        // longer has.
        if (damage == "half")
            bytes = bytes[..(bytes.Length / 2)];
        // Sets each entry's "encrypted" flag in the archive's central directory.
        for (var i = 0; damage == "locked" && i < bytes.Length - 8; i++)
            if (bytes.AsSpan(i, 4).SequenceEqual("PK\x01\x02"u8))
                bytes[i + 8] |= 1;

        // Success and failure go into the same list, so the comparison below also proves that
        // exactly one callback ran, and only once.
        var results = new List<string>();
        GameService.FileManager.StroreZipFile(
            "Pond",
            "Pond",
            bytes,
            "Racing/Pond",
            results.Add,
            error => results.Add($"error {error}")
        );
        // The game isn't stepped in between, so the callback must have run before StroreZipFile
        // returned.
        Assert.Equal([isGood ? "Racing/Pond" : "error 1"], results);
        var folder = Path.Combine(_shelf.Data, "Packs/Pond/Pond");
        Assert.Equal(isGood, Directory.Exists(folder));
        // The entries that lead out are skipped without spoiling the good ones. The paths are
        // sorted because the file system promises no order.
        if (isGood)
            Assert.Equal(
                ["Level1.json", "more/Level2.json"],
                Directory
                    .GetFiles(folder, "*", SearchOption.AllDirectories)
                    .Select(file => Path.GetRelativePath(folder, file))
                    .Order()
            );
        else
            game.TakeError();
        Assert.False(Directory.Exists(Path.Combine(_shelf.Data, "Packs/Pond/Pond2")));
        AssertUnrelatedFilesAreIntact();
    }

    // "wren" passes the format's one-byte check of the password, and decrypts to nonsense.
    [Theory]
    [InlineData("frog", true)]
    [InlineData("toad", false)]
    [InlineData("wren", false)]
    [InlineData("", false)]
    public void An_encrypted_archive_opens_only_with_its_password(string password, bool opens)
    {
        // Holds "level" stored, and 300 times "a" deflated.
        const string Archive =
            "UEsDBAoACQAAAPCgml0TzOqaEQAAAAUAAAALAAAATGV2ZWwxLmpzb26khODZ/JOEwwqbCX10WjcalVBLBwgTzOqaEQAAAAUAAABQSwMEFAAJ"
            + "AAgA8KCaXQkZl4kTAAAALAEAABAAAABkZWVwL0xldmVsMi5qc29uzS13x+ROVmsYaRFvTFPa6qSezVBLBwgJGZeJEwAAACwBAABQSwECHgMK"
            + "AAkAAADwoJpdE8zqmhEAAAAFAAAACwAAAAAAAAABAAAApIEAAAAATGV2ZWwxLmpzb25QSwECHgMUAAkACADwoJpdCRmXiRMAAAAsAQAAEAAA"
            + "AAAAAAABAAAApIFKAAAAZGVlcC9MZXZlbDIuanNvblBLBQYAAAAAAgACAHcAAACbAAAAAAA=";
        // Put takes text, so the archive's bytes are written to the same path afterwards.
        _shelf.Put("locked.zip", "");
        var path = Path.Combine(_shelf.Data, "locked.zip");
        File.WriteAllBytes(path, Convert.FromBase64String(Archive));
        var folder = Path.Combine(_shelf.Data, "levels");

        var failure = Record.Exception(() => FileManager.ExtractZipFile(path, folder, password));
        // IsType accepts no derived type. A password that passes the first check but yields
        // nonsense must therefore fail in the same way as one that is refused at once.
        if (!opens)
            Assert.IsType<InvalidDataException>(failure);
        else
            Assert.Equal(
                ("level", new string('a', 300)),
                (
                    File.ReadAllText(Path.Combine(folder, "Level1.json")),
                    File.ReadAllText(Path.Combine(folder, "deep/Level2.json"))
                )
            );
    }
}
