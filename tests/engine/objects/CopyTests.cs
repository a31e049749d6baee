/*
 * Checks what SceneObject.Copy carries over, and what is reported when data is lost or stays tied
 * to the original. Template puts a Sample and a child under a panel, and the tables build Samples
 * that hold data in different ways; the theories run once for each name in a table. Reports are
 * read from the test world, or counted from a world's log in the last test.
 */
using System.Collections.Concurrent;
using System.Collections.Immutable;

namespace Engine.Tests;

public sealed class CopyTests : IDisposable
{
    // Not a development device: tests get the reports on any.
    readonly TestWorld _test = new();

    public void Dispose() => _test.Dispose();

    /// <summary>
    /// As a record, a Link hashes and compares by its contents, Next included. In a ring that would
    /// not end, so copying has to recognise links by reference.
    /// </summary>
    sealed record Link(SceneObject Target)
    {
        public Link? Next { get; set; }
    }

    /// <summary>
    /// A plain class that Copy does not rebuild: a reference to one is either lost or shared, as
    /// the tables below show.
    /// </summary>
    sealed class Holder
    {
        public SceneObject? Target;
    }

    sealed class Sample : Component
    {
        readonly int _fromConstructor;
        readonly List<int> _private = [1];
        readonly Func<Component> _self;
        int _behindInit;

        /// <summary>
        /// The delegate captures its own object, so a copy needs the one from its own constructor.
        /// </summary>
        public Sample() => _self = () => this;

        public Sample(int number)
            : this() => _fromConstructor = number;

        public object? Value;
        public readonly List<SceneObject> ReadOnlyField = [];
        public List<SceneObject> GetOnly { get; } = [];
        public List<int> WithDefaults { get; } = [1, 2];
        public Holder Nested { get; } = new();
        public int PrivateSetter { get; private set; }
        public Signal Clicked { get; } = new();
        public Action? Callback { get; set; }
        public event Action? Changed;

        /// <summary>
        /// The mark makes Copy take the delegate over with what it has captured, where the unmarked
        /// Callback is dropped and reported.
        /// </summary>
        [Authored]
        public Action? AuthoredCallback;

        /// <summary>
        /// Left out of the copy by its mark, so a copy starts with it empty.
        /// </summary>
        [NotAuthored]
        public List<int> State { get; } = [];

        public int Init
        {
            get => _behindInit + _fromConstructor;
            init => _behindInit = value;
        }

        public void Change()
        {
            PrivateSetter++;
            Changed?.Invoke();
        }

        public void AddPrivately() => _private.Add(_self().Id);
    }

    /// <summary>Builds a template of one sample component, which may refer to the template's only child.</summary>
    static SceneObject Template(Func<SceneObject, Sample> build)
    {
        var child = new SceneObject("Child");
        return new SceneObject("Panel") { build(child), child };
    }

    /// <summary>
    /// Serves for what an object initializer cannot do: subscribing to an event or calling a
    /// method.
    /// </summary>
    static Sample With(Action<Sample> change)
    {
        var sample = new Sample();
        change(sample);
        return sample;
    }

    /// <summary>
    /// Makes the pair for data held in Value: wrap puts the child in, unwrap finds it again after
    /// the cast to T.
    /// </summary>
    static (Func<SceneObject, Sample>, Func<Sample, object?>) InValue<T>(
        Func<SceneObject, T> wrap,
        Func<T, object?> unwrap
    ) => (child => new() { Value = wrap(child) }, sample => unwrap((T)sample.Value!));

    /// <summary>
    /// Build puts the child into a container and Read takes it out again. Some entries would show a
    /// faulty copy: a stack refilled in the order of its enumeration has null on top, the grid of 2
    /// x 3 reveals swapped indices, and "A" finds "a" only if the comparer comes along.
    /// </summary>
    static readonly Dictionary<string, (Func<SceneObject, Sample> Build, Func<Sample, object?> Read)> _copied = new()
    {
        ["get-only list"] = (child => new() { GetOnly = { child } }, sample => sample.GetOnly.Single()),
        ["readonly field"] = (child => new() { ReadOnlyField = { child } }, sample => sample.ReadOnlyField.Single()),
        ["set"] = InValue(child => new HashSet<SceneObject> { child }, set => set.Single()),
        ["queue"] = InValue(child => new Queue<SceneObject?>([child, null]), queue => queue.Peek()),
        ["stack"] = InValue(child => new Stack<SceneObject?>([null, child]), stack => stack.Peek()),
        ["grid"] = InValue(
            child =>
                new[,]
                {
                    { null, null, null },
                    { child, null, null },
                },
            grid => grid[1, 0]
        ),
        ["dictionary with a comparer"] = InValue(
            child => new Dictionary<string, SceneObject>(StringComparer.OrdinalIgnoreCase) { ["a"] = child },
            dictionary => dictionary["A"]
        ),
        ["tuple"] = InValue(child => (1, child), tuple => tuple.child),
        ["array of tuples"] = InValue(child => new[] { (1, child) }, tuples => tuples[0].child),
        ["immutable array"] = InValue(child => ImmutableArray.Create(child), array => array[0]),
        ["list of records"] = InValue(child => new List<Link> { new(child) }, links => links[0].Target),
        ["records in a cycle"] = InValue(
            child =>
            {
                var link = new Link(child);
                return link.Next = link;
            },
            link => link.Next!.Next!.Target
        ),
    };

    /// <summary>
    /// Only the names go to the test runner; the test looks the delegates up by them.
    /// </summary>
    public static TheoryData<string> Copied => [.. _copied.Keys];

    [Theory]
    [MemberData(nameof(Copied))]
    public void A_reference_into_the_tree_is_redirected_to_the_copy(string container)
    {
        var (build, read) = _copied[container];
        var template = Template(build);
        var copy = template.Copy();
        var copyOfCopy = copy.Copy();

        // The template is checked too, as copying must leave its own reference alone.
        foreach (var tree in new[] { template, copy, copyOfCopy })
            Assert.Same(tree.Require("Child"), read(tree.Require<Sample>()));
    }

    [Fact]
    public void A_copy_has_collections_of_its_own()
    {
        var set = new HashSet<string>(StringComparer.OrdinalIgnoreCase) { "a" };
        var copy = Template(_ =>
                new()
                {
                    Value = set,
                    WithDefaults = { 3 },
                    State = { 4 },
                }
            )
            .Copy()
            .Require<Sample>();
        // Emptied after the copy, so a shared set would fail the next check.
        set.Clear();

        Assert.Contains("A", (HashSet<string>)copy.Value!);
        // The initializer adds 3 to the defaults 1 and 2. The copy must not add all three to
        // defaults of its own.
        Assert.Equal([1, 2, 3], copy.WithDefaults);
        Assert.Empty(copy.State);
    }

    /// <summary>
    /// Each key is also the text expected in the report after "Sample.", so it has to change along
    /// with the member it names.
    /// </summary>
    static readonly Dictionary<string, Func<SceneObject, Sample>> _lost = new()
    {
        ["Clicked loses its handlers"] = _ => new() { Clicked = { () => { } } },
        ["Callback loses its handlers"] = _ => new() { Callback = () => { } },
        ["Changed loses its handlers"] = _ => With(sample => sample.Changed += () => { }),
        ["_fromConstructor loses its value"] = _ => new(5),
        ["_behindInit loses its value"] = _ => new() { Init = 5 },
        ["PrivateSetter loses its value"] = _ => With(sample => sample.Change()),
        ["_private loses its value"] = _ => With(sample => sample.AddPrivately()),
        ["Nested loses its value"] = child => new() { Nested = { Target = child } },
    };

    /// <summary>
    /// Here the value is carried over but still leads to the original: through a holder, a captured
    /// child or a collection that is shared and not rebuilt.
    /// </summary>
    static readonly Dictionary<string, Func<SceneObject, Sample>> _tied = new()
    {
        ["Value still refers to the original"] = child => new() { Value = new Holder { Target = child } },
        ["AuthoredCallback still refers to the original"] = child => new() { AuthoredCallback = () => child.Destroy() },
        ["Value shares a SortedSet"] = _ => new() { Value = new SortedSet<int>() },
        ["Value shares a ConcurrentQueue"] = _ => new() { Value = new[] { (1, new ConcurrentQueue<int>()) } },
    };

    public static TheoryData<string> Lost => [.. _lost.Keys];

    public static TheoryData<string> Tied => [.. _tied.Keys];

    [Theory]
    [MemberData(nameof(Lost))]
    public void Data_that_is_not_copied_is_reported_once_for_a_template_and_never_for_a_running_object(string report)
    {
        var template = Template(_lost[report]);
        template.Copy();
        template.Copy();
        Assert.Contains($"\"Panel\": Sample.{report}", _test.TakeError());

        // The same data in an object of a running world is no cause for a report.
        _test.World.Add(Template(_lost[report])).Copy();
        Assert.Empty(_test.Errors);
    }

    [Theory]
    [MemberData(nameof(Tied))]
    public void A_copy_that_stays_tied_to_its_original_is_reported(string report)
    {
        Template(_tied[report]).Copy();
        Assert.Contains($"Sample.{report}", _test.TakeError());

        // Unlike lost data, a tie is reported for a running object as well.
        _test.World.Add(Template(_tied[report])).Copy();
        Assert.Contains($"Sample.{report}", _test.TakeError());
    }

    [Fact]
    public void Measuring_a_template_does_not_count_as_data()
    {
        var template = new SceneObject("Panel") { UiRect.Box(10, 0, 20, 20) };
        // Position is read before Copy is called, so the template has been measured by then.
        Assert.Equal(template.Position, template.Copy().Position);
        Assert.Empty(_test.Errors);
    }

    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 0)]
    public void Outside_tests_only_development_builds_report(bool development, int expected)
    {
        // The template belongs to no world, yet its report reaches the log of this one, whose
        // device decides whether there is any.
        using var world = new World { Device = new Device { Development = development } };
        var reports = 0;
        world.Log.Written += (_, _) => reports++;
        Template(_ => new(5)).Copy();
        Assert.Equal(expected, reports);
    }
}
