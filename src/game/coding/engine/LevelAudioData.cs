namespace Zorvane.Core;

/// <summary>The music that villains bring to a level. It comes with the level's bundle.</summary>
public sealed class LevelAudioData
{
    public List<LevelAudioConfig> LevelAudio = [];

    /// <summary>The clip of a villain, if it has one.</summary>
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
