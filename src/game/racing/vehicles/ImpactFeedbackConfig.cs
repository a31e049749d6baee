namespace Zorvane.Racing;

/// <summary>How the camera shakes for each strength of impact.</summary>
public sealed class ImpactFeedbackConfig(params ImpactFeedbackData[] feedbackData)
{
    public IReadOnlyList<ImpactFeedbackData> FeedbackData => feedbackData;

    /// <summary>Returns the first record for a strength, or one of zeros.</summary>
    public ImpactFeedbackData GetFromType(ImpactType type)
    {
        foreach (var data in feedbackData)
            if (data.Type == type)
                return data;
        return default;
    }
}

public readonly record struct ImpactFeedbackData(ImpactType Type, float ShakeTime, float ShakeIntensity);
