namespace Zorvane;

/// <summary>A part of a menu screen that fades in and out with it.</summary>
public interface IHQScreenMenuItem
{
    /// <summary>Hides the part, ready to fade in.</summary>
    void InitAnimation();

    /// <summary>Fades the part in or out. A fade-out waits <paramref name="time"/> on top of the delay.</summary>
    void AnimateItem(bool toggleOn, float time, float delay, Action? callback);
}

static class MenuItemAnimation
{
    /// <summary>Fades the items in one after another within <paramref name="time"/>, or out all together.</summary>
    /// <returns>The seconds until the last item is shown or, when hiding, the unchanged delay.</returns>
    public static float Stagger(this List<IHQScreenMenuItem> items, bool toggleOn, float time, float delay)
    {
        foreach (var item in items)
        {
            var step = time / items.Count;
            item.AnimateItem(toggleOn, step, delay, null);
            if (toggleOn)
                delay += step;
        }
        return delay;
    }

    /// <summary>Calls back after seconds of game time. A delay of 0 means the next frame, also in a paused game.</summary>
    public static void CallAfter(this Component owner, float delay, Action? callback)
    {
        if (callback is not null)
            owner.Run(WaitAndCall(delay, callback));
    }

    static IEnumerator<Wait> WaitAndCall(float delay, Action callback)
    {
        yield return delay > 0 ? Wait.Seconds(delay) : Wait.Frame;
        callback();
    }
}
