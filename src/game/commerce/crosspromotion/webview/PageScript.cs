/*
 * Connects a page's script, run by Jint, to the parsed document. The constructor numbers the
 * elements, offers host functions that take those numbers, and executes Prelude, which builds the
 * script's document on them and leaves behind the function that Click calls. This has to happen
 * before Execute gets the page's own script. Changes set HasChanged on the page, while messages
 * and errors wait in the page's queues.
 */
using AngleSharp.Dom;
using Jint;
using Jint.Native;
using Jint.Runtime.Interop;
using ScriptEngine = Jint.Engine;

namespace Zorvane;

/// <summary>
/// Runs a page's script. It sees no host object: only texts and numbers cross over, through the few functions on which
/// <see cref="Prelude"/> builds its document. Each call is limited in time and memory, and an error only ends that call.
/// </summary>
sealed class PageScript
{
    const int MaxStatements = 100_000;
    const int MaxBytes = 16 << 20;
    const int MaxCallDepth = 64;
    const int MaxTextLength = 4000;
    const int MaxMessages = 32;

    /// <summary>Only a last resort for slow built-in functions: a busy machine must not trip it.</summary>
    static readonly TimeSpan _timeLimit = TimeSpan.FromSeconds(5);

    /// <summary>
    /// Element wrappers are cached by index, so a listener added through one query is found by the
    /// next and by the click function. A select result of "3,7" becomes elements 3 and 7, and the
    /// filter drops the empty piece that "" leaves. Repeating "ab" 600,000 times would give
    /// 1,200,000 characters, more than 1e6, so it throws before any are built. The returned
    /// function runs the onclick text before the listeners; if that text returns false, or a
    /// handler calls preventDefault, the click counts as handled.
    /// </summary>
    const string Prelude = """
        var window = globalThis;
        var __click = (host => {
          const elements = [];
          const element = id => elements[id] ??= {
            get textContent() { return host.text(id); },
            set textContent(text) { host.setText(id, text); },
            set hidden(isHidden) { host.setAttribute(id, 'hidden', isHidden ? '' : null); },
            getAttribute: name => host.attribute(id, name),
            setAttribute: (name, value) => host.setAttribute(id, name, value),
            removeAttribute: name => host.setAttribute(id, name, null),
            addEventListener(type, listener) {
              if (type !== 'click') return;
              (this.listeners ??= []).push(listener);
              host.listen(id);
            },
          };
          const all = selector => host.select(selector).split(',').filter(id => id).map(id => element(+id));
          window.document = {
            querySelectorAll: all,
            querySelector: selector => all(selector)[0] ?? null,
            getElementById: id => all('#' + id)[0] ?? null,
          };
          window.navigator = { language: host.language };
          window.location = { search: host.query };
          window.console = { log() {} };
          window.game = { send: host.send };
          // These build their whole result before the memory limit is checked.
          const limit = (name, lengthOf) => {
            const original = String.prototype[name];
            String.prototype[name] = function (count, fill) {
              const text = String(this), number = Number(count);
              if (lengthOf(text, number) > 1e6) throw new RangeError('The text is too long.');
              return original.call(text, number, fill);
            };
          };
          limit('repeat', (text, count) => text.length * count);
          limit('padStart', (text, length) => length);
          limit('padEnd', (text, length) => length);
          // Binary buffers take their memory before the limit is checked, and Atomics can sleep.
          for (const name of Object.getOwnPropertyNames(window))
            if (/^(\w+Array|\w*ArrayBuffer|Atomics|__host)$/.test(name)) delete window[name];
          return (id, attribute) => {
            let isHandled = false;
            const target = element(id), event = { target, preventDefault() { isHandled = true; } };
            if (attribute.call(target, event) === false) isHandled = true;
            for (const listener of target.listeners ?? []) listener.call(target, event);
            return isHandled;
          };
        })(__host);
        """;

    readonly WebPage _page;
    readonly ScriptEngine _engine;

    /// <summary>The script knows an element by its index here.</summary>
    readonly List<IElement> _elements;

    /// <summary>
    /// IsClickable needs this set, because adding a listener leaves no trace in an element's
    /// attributes.
    /// </summary>
    readonly HashSet<IElement> _listening = [];

    public PageScript(WebPage page, string query, string language)
    {
        (_page, _elements) = (page, [.. page.Document.All]);
        _engine = new ScriptEngine(static options =>
        {
            options.MaxStatements(MaxStatements).LimitMemory(MaxBytes).TimeoutInterval(_timeLimit);
            // With string compilation off, eval and the Function constructor fail inside scripts,
            // while text given to Execute still runs.
            options.LimitRecursion(MaxCallDepth).DisableStringCompilation();
            options.Constraints.StackOverflowGuard = true;
            options.Constraints.MaxArraySize = MaxStatements;
            options.Constraints.RegexTimeout = _timeLimit;
        });
        var host = new JsObject(_engine);
        host.Set("query", query);
        host.Set("language", language);
        Add("select", given => Select(TextOf(given[0])));
        Add("text", given => ElementOf(given[0]).TextContent);
        Add(
            "attribute",
            given => ElementOf(given[0]).GetAttribute(TextOf(given[1])) is { } value ? value : JsValue.Null
        );
        Add("setText", given => Change(() => ElementOf(given[0]).TextContent = TextOf(given[1])));
        Add("setAttribute", given => Change(() => SetAttribute(ElementOf(given[0]), TextOf(given[1]), given[2])));
        Add("listen", given => Change(() => _listening.Add(ElementOf(given[0]))));
        Add("send", given => Send(TextOf(given[0])));
        // Prelude reads this name while it runs and then deletes it, so it must be set first.
        _engine.SetValue("__host", (JsValue)host);
        Execute(Prelude);

        void Add(string name, Func<JsValue[], JsValue> function) =>
            host.Set(name, new ClrFunction(_engine, name, (_, given) => function(given)));
    }

    /// <summary>
    /// Links count without a handler too; Click tells whether a handler has cancelled them.
    /// </summary>
    public bool IsClickable(IElement element) =>
        element.HasAttribute("onclick") || element is { LocalName: "a" } || _listening.Contains(element);

    /// <summary>Calls an element's click handlers. Returns true if one of them cancelled the element's link.</summary>
    public bool Click(IElement element) =>
        Execute(
            FormattableString.Invariant(
                $"__click({_elements.IndexOf(element)}, function (event) {{\n{element.GetAttribute("onclick")}\n}})"
            )
        );

    /// <summary>Runs a script. Returns true if its value is true.</summary>
    public bool Execute(string script)
    {
        try
        {
            // The value is that of the script's last expression. Only the boolean true counts, so
            // a number or text gives false, just as a failed script does.
            return _engine.Evaluate(script) == JsBoolean.True;
        }
        catch (Exception failure)
        {
            // Syntax errors, thrown values, exceeded limits and misused host functions have no common base class.
            _page.Errors.Enqueue(failure.Message[..Math.Min(failure.Message.Length, MaxTextLength)]);
            return false;
        }
    }

    /// <summary>
    /// The list is filled once, in the constructor, so an index keeps its element even after
    /// setText has removed that from the document. An index outside the list throws, which ends the
    /// script's call in Execute.
    /// </summary>
    IElement ElementOf(JsValue index) => _elements[(int)index.AsNumber()];

    static string TextOf(JsValue value) =>
        Jint.Runtime.TypeConverter.ToString(value) is { Length: <= MaxTextLength } text
            ? text
            : throw new InvalidDataException("The script's text is too long.");

    /// <summary>
    /// The result lists indices in document order, such as "3,7". A selector that can't be parsed
    /// finds nothing.
    /// </summary>
    string Select(string text) =>
        PageStyles.ParseSelector(text) is { } selector
            ? string.Join(
                ',',
                Enumerable.Range(0, _elements.Count).Where(index => selector.Match(_elements[index], null))
            )
            : "";

    static void SetAttribute(IElement element, string name, JsValue value)
    {
        // Null removes the attribute: hidden = true arrives as an empty text, which sets it, and
        // hidden = false arrives as null.
        if (value.IsNull())
            element.RemoveAttribute(name);
        else
            element.SetAttribute(name, TextOf(value));
    }

    JsValue Change(Action change)
    {
        // The mark is set only after the change has worked, so a call that throws here doesn't
        // raise it.
        change();
        _page.HasChanged = true;
        return JsValue.Undefined;
    }

    JsValue Send(string message)
    {
        // With 32 messages waiting, further ones are dropped, and the script is not told.
        if (_page.Messages.Count < MaxMessages)
            _page.Messages.Enqueue(message);
        return JsValue.Undefined;
    }
}
