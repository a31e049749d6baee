/*
 * Lets the user pick a day, month and year from three drop-downs and passes the result to
 * DateSetCallback, or calls DateResetCallback for no date. Setup fills the lists and Accept turns
 * the selected indexes back into numbers, so the two must agree on what index 0 means: day 1,
 * January and FirstYear.
 */
using System.Globalization;
using static Zorvane.LevelEditor.EditorKit;

namespace Zorvane.LevelEditor;

/// <summary>Picks the date on which a level expires.</summary>
public sealed class DateSetterOverlay : EditorOverlay
{
    const int FirstYear = 2020;

    /// <summary>How many years after the current one can be chosen.</summary>
    const int YearsAhead = 10;

    [Authored]
    DropDown _day = null!;

    [Authored]
    DropDown _month = null!;

    [Authored]
    DropDown _year = null!;

    [NotAuthored]
    public Action<DateOnly>? DateSetCallback { get; set; }

    [NotAuthored]
    public Action? DateResetCallback { get; set; }

    public override void Setup(ViewManagerBase manager)
    {
        base.Setup(manager);
        // Counts the entries from FirstYear up to YearsAhead after the device's year. In 2025 that
        // is 5 + 10 + 1 = 16, for 2020 to 2035. A clock set before 2020 counts as 0, which still
        // gives 2020 to 2030.
        var years = Math.Max(0, World.Device.Now().Year - FirstYear) + YearsAhead + 1;
        Fill(_day, Enumerable.Range(1, 31).Select(static day => $"{day}"));
        Fill(_month, Enumerable.Range(1, 12).Select(DateTimeFormatInfo.InvariantInfo.GetMonthName));
        Fill(_year, Enumerable.Range(FirstYear, years).Select(static year => $"{year}"));
    }

    static void Fill(DropDown list, IEnumerable<string> names)
    {
        list.Options = [.. names.Select(static name => new DropDownOption(name))];
        list.SelectedIndex = 0;
    }

    public override void OnShowComplete()
    {
        base.OnShowComplete();
        // Not a CloseAfter like the other two, because a refused date has to leave the dialog
        // open.
        AddButtonPressedHandler("SavePack", Accept);
        CloseAfter("Reset", () => DateResetCallback?.Invoke());
        CloseAfter("Cancel");
    }

    void Accept()
    {
        // Indexes 30, 1 and 4 give 31 February 2024. DaysInMonth returns 29 for that month, so the
        // date is refused here; the DateOnly constructor would throw on it.
        var (day, month, year) = (_day.SelectedIndex + 1, _month.SelectedIndex + 1, _year.SelectedIndex + FirstYear);
        if (day > DateTime.DaysInMonth(year, month))
        {
            EditorNotification.Error($"That month has no day {day}");
            return;
        }
        DateSetCallback?.Invoke(new DateOnly(year, month, day));
        Close();
    }

    internal static SceneObject Template()
    {
        var view = new DateSetterOverlay();
        return Dialog(
            view,
            Window("Expiry date", 420, 176)
                .With(
                    DropDownBox("Day", At(20, 60, 90, 36), visibleRows: 10).Bind(out view._day),
                    DropDownBox("Month", At(116, 60, 168, 36), visibleRows: 10).Bind(out view._month),
                    DropDownBox("Year", At(290, 60, 110, 36), visibleRows: 10).Bind(out view._year)
                )
                .With(Footer(("Reset", "No date"), ("Cancel", "Cancel"), ("SavePack", "Set")))
        );
    }
}
