namespace Lattix;

/// <summary>
/// How a scene is loaded: replacing the loaded scenes or added to them, immediately or in the background.
/// </summary>
public enum LoadSceneType
{
    Load = 0,
    LoadAdditive = 1,
    LoadAsync = 2,
    LoadAdditiveAsync = 3,
}
