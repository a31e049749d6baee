using System.Text.RegularExpressions;

namespace Zorvane.LevelEditor;

/// <summary>
/// The dialog for opening and saving JSON files. It starts in the folder that was used last. Its name field also takes
/// a path, to a file or to a folder.
/// </summary>
public sealed partial class FileBrowserOverlay : EditorOverlay
{
    const string Extension = ".json";
    const string LastFolderKey = "EditorFolder";

    [Authored]
    Text _title = null!;

    [Authored]
    Text _folderText = null!;

    [Authored]
    Text _problemText = null!;

    [Authored]
    EntryList _list = null!;

    [Authored]
    TextField _nameInput = null!;

    string _folder = "";
    bool _isSaving;
    string? _chosenPath;
    Action<string?>? _done;

    public override BackKeyRule BackKey => BackKeyRule.ClosesFirst;

    static string DefaultFolder => Path.Combine(World.Current.Files.DataFolder, "Editor");

    /// <summary>Asks for an existing file, and calls back with its path, or with null if the user cancels.</summary>
    public static void Open(string title, Action<string?> done) => Request(title, "", isSaving: false, done);

    /// <summary>Asks where to save, and calls back with the path, or with null if the user cancels.</summary>
    public static void Save(string? defaultName, Action<string?> done) =>
        Request("Save File", defaultName ?? "", isSaving: true, done);

    /// <summary>
    /// Moves a level file into the default folder, which the browser then opens next. Returns the file's name there, or
    /// shows the reason for a failure and returns null.
    /// </summary>
    public static string? MoveToDefaultFolder(string path, string name)
    {
        try
        {
            Directory.CreateDirectory(DefaultFolder);
            var file = name + Extension;
            for (var number = 2; Path.Exists(Path.Combine(DefaultFolder, file)); number++)
                file = $"{name} {number}{Extension}";
            // A rename also succeeds on a full disk.
            File.Move(path, Path.Combine(DefaultFolder, file));
            RememberFolder(DefaultFolder);
            return file;
        }
        catch (Exception failure) when (EditorFiles.IsFileFailure(failure))
        {
            EditorNotification.Error(failure.Message);
            return null;
        }
    }

    static void RememberFolder(string folder)
    {
        World.Current.Preferences.Set(LastFolderKey, folder);
        World.Current.Preferences.Save();
    }

    static void Request(string title, string name, bool isSaving, Action<string?> done)
    {
        var browser = Services.View.RequestOverlay<FileBrowserOverlay>();
        (browser._title.Value, browser._nameInput.Value) = (title, name);
        (browser._isSaving, browser._done) = (isSaving, done);
        browser.RequireButton("OK").Label.Value = isSaving ? "Save" : "Open";
    }

    public override void OnShowComplete()
    {
        base.OnShowComplete();
        CloseAfter("Cancel");
        AddButtonPressedHandler("OK", Accept);
        AddButtonPressedHandler("Up", () => Show(Path.GetDirectoryName(_folder) ?? _folder));
        AddButtonPressedHandler("Home", ShowHome);
        _nameInput.EditingEnded.Add(AcceptOnEnter);

        var last = World.Preferences.GetText(LastFolderKey);
        Show(Directory.Exists(last) ? last : DefaultFolder);
        // In a data folder that can't be written, there may be no default folder.
        if (_folder == "")
            ShowHome();
        World.Ui.Focused = _nameInput;
    }

    public override void OnHideComplete()
    {
        var done = _done;
        _done = null;
        // A scene change closes the dialog without hiding it, and takes whoever asked along.
        var isAnswered = IsHiding;
        base.OnHideComplete();
        if (isAnswered)
            done?.Invoke(_chosenPath);
    }

    void ShowHome() => Show(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile));

    /// <summary>Lists a folder's subfolders and JSON files. If it can't be read, the previous folder stays.</summary>
    void Show(string folder)
    {
        List<FileSystemInfo> entries;
        try
        {
            var directory = folder == DefaultFolder ? Directory.CreateDirectory(folder) : new DirectoryInfo(folder);
            entries = [.. directory.EnumerateFileSystemInfos().Where(IsListed)];
        }
        catch (Exception failure) when (EditorFiles.IsFileFailure(failure) || failure is ArgumentException)
        {
            _problemText.Value = "This folder can't be opened.";
            return;
        }

        _folderText.Value = _folder = Path.TrimEndingDirectorySeparator(folder);
        _problemText.Value = "";
        _list.Clear();
        foreach (
            var entry in entries
                .OrderBy(static each => each is FileInfo)
                .ThenBy(SortKey, StringComparer.OrdinalIgnoreCase)
        )
            AddRow(entry);
    }

    static bool IsListed(FileSystemInfo entry) =>
        !entry.Attributes.HasFlag(FileAttributes.Hidden) && (entry is DirectoryInfo || HasExtension(entry.Name));

    static bool HasExtension(string name) => name.EndsWith(Extension, StringComparison.OrdinalIgnoreCase);

    /// <summary>Pads the numbers in a name, which sorts "Level2" before "Level10".</summary>
    static string SortKey(FileSystemInfo entry) =>
        Digits().Replace(entry.Name, static number => number.Value.PadLeft(9, '0'));

    [GeneratedRegex("[0-9]+")]
    private static partial Regex Digits();

    void AddRow(FileSystemInfo entry)
    {
        var row = _list.Add(entry.Name);
        row.Require<Text>("Text").Value = entry.Name;
        row.Require<Image>("Icon").Sprite = EditorKit.GetSprite(entry is DirectoryInfo ? "folder" : "file");
        row.Require<LattixUGUIButton>()
            .AddButtonPressedHandlerNoButton(entry is DirectoryInfo ? () => Show(entry.FullName) : () => Mark(row));
    }

    /// <summary>Puts a file's name into the name field. A second press on the file accepts it.</summary>
    void Mark(SceneObject chosen)
    {
        if (_nameInput.Value == chosen.Name)
        {
            Accept();
            return;
        }
        _nameInput.Value = chosen.Name;
        foreach (var row in _list.Entries)
            row.Require("Selected").Active = row == chosen;
    }

    void AcceptOnEnter(string _)
    {
        if (World.Input.WasPressed(Key.Enter))
            Accept();
    }

    void Accept()
    {
        var name = _nameInput.Value.Trim();
        if (name == "" || IsHiding)
            return;
        var path = Path.GetFullPath(Path.Combine(_folder, name));
        if (Directory.Exists(path))
        {
            _nameInput.Value = "";
            Show(path);
            return;
        }

        path = HasExtension(path) ? path : path + Extension;
        // The browser wouldn't list such a file. A path that ends with a slash has only the extension for a name.
        if (_isSaving && Path.GetFileName(path).StartsWith('.'))
            Refuse("Type a file name. It can't start with a dot.");
        else if (_isSaving && File.Exists(path))
            EditorAreYouSurePopup.Ask($"{Path.GetFileName(path)} exists and will be replaced.", () => Choose(path));
        else if (_isSaving || File.Exists(path))
            Choose(path);
        else
            Refuse("There is no such file.");
    }

    /// <summary>Shows what is wrong with the name, and selects it, so that another can be typed at once.</summary>
    void Refuse(string problem)
    {
        _problemText.Value = problem;
        World.Ui.Focused = _nameInput;
    }

    void Choose(string path)
    {
        _chosenPath = path;
        RememberFolder(Path.GetDirectoryName(path)!);
        Close();
    }
}
