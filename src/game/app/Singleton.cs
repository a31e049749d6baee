namespace Tarnwick;

/// <summary>
/// A behaviour with one instance per world, found or created on first use. It is not a registered service.
/// </summary>
public abstract class Singleton<T> : VelmoBehaviour
    where T : Singleton<T>, new()
{
    sealed class InstanceState
    {
        public readonly Lock Lock = new();
        public T? Instance;
        public bool IsQuitting;
    }

    static InstanceState State => World.Current.Singleton<InstanceState>();

    /// <summary>The single instance; null after it has been destroyed, for example while the game quits.</summary>
    public static T? Instance
    {
        get
        {
            var state = State;
            if (state.IsQuitting)
                return null;
            lock (state.Lock)
            {
                state.Instance = state.Instance.OrNull() ?? World.Current.Find<T>();
                if (state.Instance is null)
                {
                    var created = new T();
                    World.Current.Add(new SceneObject($"(singleton) {typeof(T).FullName}") { created });
                    state.Instance = created;
                }
                return state.Instance;
            }
        }
    }

    protected override void OnCreated()
    {
        State.IsQuitting = false;
        State.Instance ??= (T)this;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        State.IsQuitting = true;
    }
}
