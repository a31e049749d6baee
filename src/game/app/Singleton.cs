namespace Tarnwick;

/// <summary>A behaviour of which there is one, found or made when it is first asked for. It belongs to no registry.</summary>
public abstract class Singleton<T> : VelmoBehaviour
    where T : Singleton<T>, new()
{
    sealed class Slot
    {
        public readonly Lock Lock = new();
        public T? Instance;
        public bool IsQuitting;
    }

    static Slot Own => World.Current.Of<Slot>();

    /// <summary>Null once it has gone, as when the program ends.</summary>
    public static T? Instance
    {
        get
        {
            var slot = Own;
            if (slot.IsQuitting)
                return null;
            lock (slot.Lock)
            {
                slot.Instance = slot.Instance.OrNull() ?? World.Current.Find<T>();
                if (slot.Instance is null)
                {
                    var made = new T();
                    World.Current.Add(new SceneObject($"(singleton) {typeof(T).FullName}") { made });
                    slot.Instance = made;
                }
                return slot.Instance;
            }
        }
    }

    protected override void OnCreated()
    {
        Own.IsQuitting = false;
        Own.Instance ??= (T)this;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Own.IsQuitting = true;
    }
}
