/*
 * Goes through the installed packs to find classes that no level uses and packs that are too
 * short. Packs leads to Levels and these to Sections, from which come both the enabled
 * instructions and the names of templates. TemplatesOf finds the bundle for each name, and
 * ComponentsOf collects the components behind it. These helpers read GameService and
 * World.Current, so each test creates its GameWorld first.
 */
using Zorvane.Core;
using Zorvane.Core.Actors;
using Zorvane.Core.Data;
using Zorvane.Core.Items;
using Zorvane.Instructions;

namespace Zorvane.Tests;

public sealed class ShippedLevelsTests
{
    [Fact]
    public void Every_instruction_actor_display_and_item_class_appears_in_some_level()
    {
        using var game = new GameWorld();
        // Made into a list because it is gone through twice below, and the query would otherwise
        // fetch each level again.
        var levels = Levels().ToList();
        var tiles = levels
            .SelectMany(Sections)
            .SelectMany(static section => section.Instructions!)
            .Where(static slot => slot.Enabled)
            .Select(static slot => slot.Instruction);
        // Many levels share templates, so Distinct keeps each pair of bundle and name from being
        // searched more than once.
        var components = levels
            .SelectMany(TemplatesOf)
            .Distinct()
            .SelectMany(each => ComponentsOf(game.World.Templates.Find(each.Bundle, each.Name)!))
            .Select(static component => component.GetType())
            .ToHashSet();

        // A class counts as used when some component is of that type or derives from it, so a base
        // class that isn't abstract is covered by its subclasses. Abstract classes are left out,
        // as no component can be exactly that.
        string?[] unused =
        [
            .. InstructionManifest.AllInstructions.Except([InstructionManifest.DefaultInstruction, .. tiles]),
            .. typeof(GameItem)
                .Assembly.GetExportedTypes()
                .Where(static type => !type.IsAbstract && (IsDisplay(type) || IsItem(type)))
                .Where(type => !components.Any(type.IsAssignableFrom))
                .Select(static type => type.Name),
        ];
        Assert.True(unused.Length == 0, "In no level: " + string.Join(", ", unused));
    }

    /// <summary>Another difficulty is offered only after a pack's ninth level.</summary>
    [Fact]
    public void Every_pack_but_the_tutorial_has_a_ninth_level()
    {
        using var game = new GameWorld();
        Assert.All(
            Packs().Where(static pack => pack.PackName != ZVData.TUTORIAL_PACK_NAME),
            static pack => Assert.True(pack.Pack.Count >= 9, pack.PackName)
        );
    }

    /// <summary>
    /// Subclasses count for AbstractCharacterDisplay, but BuildableActorDisplay has to match
    /// exactly.
    /// </summary>
    static bool IsDisplay(Type type) =>
        type.IsAssignableTo(typeof(AbstractCharacterDisplay)) || type == typeof(BuildableActorDisplay);

    /// <summary>
    /// Items add their own rewinders when they are created, and <see cref="Moveable"/> only keeps old files valid.
    /// </summary>
    static bool IsItem(Type type) =>
        type.Namespace == typeof(GameItem).Namespace
        && type.IsAssignableTo(typeof(Component))
        && !type.IsAssignableTo(typeof(TimeRewinder))
        && type != typeof(Moveable);

    /// <summary>
    /// The pattern also drops a pack whose manifest is null, not only the racing packs.
    /// </summary>
    static IEnumerable<PackData> Packs() =>
        from id in GameService.FileManager.InstalledPacks
        let pack = GameService.FileManager.GetPackDataManifest(id)
        where pack is { IsRacingPack: false }
        select pack;

    /// <summary>
    /// Easter egg levels count here, so a class that appears only in one of them is in use. The
    /// test for the ninth level looks at pack.Pack alone.
    /// </summary>
    static IEnumerable<GridData> Levels() =>
        from pack in Packs()
        from level in pack.Pack.Concat(pack.EasterEggLevels)
        select GameService.FileManager.GetLevelData(pack.PackName, level);

    static IEnumerable<SectionData> Sections(GridData level) =>
        level.DifficultyLayout!.SelectMany(static layout => layout.Sections!);

    /// <summary>Lists the templates that a level names, each with the bundle that has it.</summary>
    static IEnumerable<(string Bundle, string Name)> TemplatesOf(GridData level)
    {
        var scenery = level.BackgroundsForSections!;
        string?[] names =
        [
            level.SelectedCharacter,
            Rival.FigureOf(level.SelectedEnemy ?? ""),
            .. scenery.Select(static section => section.SelectedBackground),
            .. scenery.SelectMany(static section => section.BackgroundItemData!).Select(static item => item.ItemName),
            .. Sections(level).SelectMany(static section => section.Data!).Select(TemplateIn),
        ];
        // Empty names are dropped first, as a level may leave some out. A template in the level's
        // own pack takes precedence over one of the same name in the shared bundle.
        return from name in names
            where !string.IsNullOrEmpty(name)
            let isOwn = World.Current.Templates.Has(level.SelectedPack!, name)
            select (isOwn ? level.SelectedPack! : GridManager.SharedBundle, name);
    }

    /// <summary>
    /// An Item cell names its asset itself, while a Star cell yields "Star", the name of its type.
    /// Other cells yield a template only for the end flag; their null is filtered out in
    /// TemplatesOf.
    /// </summary>
    static string? TemplateIn(GridCellData cell) =>
        cell.Type switch
        {
            ItemType.Item => cell.AssetName,
            ItemType.Star or ItemType.Emblem or ItemType.EasterEgg => cell.Type.ToString(),
            _ => cell.SubType == ItemType.EndFlag ? nameof(ItemType.EndFlag) : null,
        };

    /// <summary>Returns a template's components, and those of whatever it shoots or drops.</summary>
    static IEnumerable<Component> ComponentsOf(SceneObject template)
    {
        // Inactive children are included, so a part that is switched on only during play counts
        // too.
        var own = template.GetAllInChildren<Component>(includeInactive: true);
        var bullets = own.OfType<ItemDropper>()
            .SelectMany(static dropper => dropper.ItemsToDrop)
            .Concat(own.OfType<Fireable>().Select(static shooter => shooter.ObjectToFire).OfType<Bullet>());
        // Follows bullets that shoot or drop others in turn. OfType has already removed empty
        // entries and shots of other types. Such a chain must not lead back to its start, or this
        // would never end.
        return own.Concat(bullets.SelectMany(static bullet => ComponentsOf(bullet.Object)));
    }
}
