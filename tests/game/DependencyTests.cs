using System.Xml.Linq;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;

namespace Zorvane.Tests;

/// <summary>Guards the direction of dependencies between the folders of src/game, which are all one assembly.</summary>
public sealed class DependencyTests
{
    /// <summary>Adaptive difficulty, which both modes use.</summary>
    static readonly string[] _difficulty =
    [
        "coding/engine/DifficultyManager.",
        "coding/presentation/screen/DifficultyChangePopup.",
    ];

    /// <summary>The files that register every folder's content and create the services.</summary>
    static readonly string[] _startUp = ["app/Game.cs", "app/Services.cs"];

    static readonly string _sources = Path.Combine(TestPaths.Repository, "src", "game");

    [Fact]
    public void Folders_depend_on_each_other_only_in_the_allowed_directions()
    {
        var violations = Uses()
            .Select(use => (use, Rule: BrokenRule(use.From, use.To)))
            .Where(found => found.Rule is not null)
            .Select(found => $"{found.use.From} uses {found.use.Name} from {found.use.To}: {found.Rule}")
            .Distinct()
            .Order(StringComparer.Ordinal)
            .ToList();
        Assert.True(violations.Count == 0, string.Join('\n', violations));
    }

    static string? BrokenRule(string from, string to)
    {
        if (In(from, "racing/") && In(to, "coding/") && !In(to, _difficulty))
            return "racing may use only the adaptive difficulty of coding";
        if (In(from, "coding/") && In(to, "racing/") && !In(from, _difficulty))
            return "only the adaptive difficulty of coding may use racing";
        if (In(to, "tools/") && !In(from, "tools/") && !In(from, _startUp))
            return "only start-up may use the tools";
        if (
            In(from, "ui/framework/", "services/")
            && In(to, "coding/", "racing/", "guide/", "ui/topbar/", "ui/effects/")
        )
            return "the UI framework and the services may use neither the modes nor the guide, the top bar and the effects";
        return null;
    }

    static bool In(string file, params string[] prefixes) =>
        prefixes.Any(prefix => file.StartsWith(prefix, StringComparison.Ordinal));

    /// <summary>
    /// Returns every name in the game's code with the file that uses it and the file that declares it. It reads the
    /// sources, because constants and nameof leave no trace in the assembly.
    /// </summary>
    static ParallelQuery<(string From, string Name, string To)> Uses()
    {
        var game = Compile();
        return game.SyntaxTrees.AsParallel().SelectMany(tree => Uses(game.GetSemanticModel(tree)));
    }

    static IEnumerable<(string From, string Name, string To)> Uses(SemanticModel model)
    {
        foreach (var name in model.SyntaxTree.GetRoot().DescendantNodes().OfType<SimpleNameSyntax>())
            if (model.GetSymbolInfo(name).Symbol is { Kind: not SymbolKind.Namespace } symbol)
                foreach (var location in symbol.Locations.Where(location => location.IsInSource))
                    yield return (model.SyntaxTree.FilePath, name.Identifier.Text, location.SourceTree!.FilePath);
    }

    static CSharpCompilation Compile()
    {
        var sources = Directory
            .EnumerateFiles(_sources, "*.cs", SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(_sources, file))
            .Where(file => !In(file, "bin/", "obj/"))
            .Select(file => CSharpSyntaxTree.ParseText(File.ReadAllText(Path.Combine(_sources, file)), path: file));
        var usings = XDocument
            .Load(Path.Combine(_sources, "Game.csproj"))
            .Descendants("Using")
            .Select(element => element.Attribute("Include")!.Value)
            .Concat(["System", "System.Collections.Generic", "System.IO", "System.Linq", "System.Threading"])
            .Select(name => $"global using {name};");
        // The built game is referenced too: it supplies the generated classes, and the sources win over the rest of it.
        var references = ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!)
            .Split(Path.PathSeparator)
            .Where(file => !Path.GetFileName(file).Contains("Test", StringComparison.Ordinal))
            .Select(file => MetadataReference.CreateFromFile(file));
        return CSharpCompilation.Create(
            "GameSources",
            sources.Append(CSharpSyntaxTree.ParseText(string.Concat(usings))),
            references
        );
    }
}
