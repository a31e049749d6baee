namespace Zorvane.Core;

/// <summary>Maps villains to the music that plays during a run. Loaded from the level's bundle.</summary>
public sealed class LevelAudioData
{
    public List<LevelAudioConfig> LevelAudio = [];

    /// <summary>Looks up a villain's music clip. Returns false if the villain has none.</summary>
    public bool GetAudio(string enemyName, out string clipName)
    {
        var config = LevelAudio.Find(config => config.EnemyName == enemyName);
        clipName = config?.MusicAudioClipName ?? "";
        return config is not null;
    }
}

public sealed class LevelAudioConfig
{
    public string EnemyName = "";
    public string MusicAudioClipName = "";
}
