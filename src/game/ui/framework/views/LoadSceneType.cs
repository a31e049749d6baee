namespace Lattix;

/// <summary>How a scene comes: in place of the others or beside them, at once or in the background.</summary>
public enum LoadSceneType
{
    Load = 0,
    LoadAdditive = 1,
    LoadAsync = 2,
    LoadAdditiveAsync = 3,
}
