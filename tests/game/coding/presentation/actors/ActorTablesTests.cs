namespace Zorvane.Tests;

public class ActorTablesTests
{
    const string Tables = """
        {
          "AttackLengthTimeSteps": 3,
          "ActorAnimationStates": [
            { "ActorState": "Land", "AnimationState": "Land" },
            { "ActorState": "Land", "AnimationState": "Never" },
            { "ActorState": "Celebrate", "AnimationState": "Never", "AnimationStateVariant": ["Dance", "Sing"] },
            { "ActorState": 5, "AnimationState": "Punch", "AnimationStateVariant": [] }
          ],
          "InstructionAnimations": [{ "AnimationName": "IceCake", "TimeStepsForAnimation": 4 }],
          "SFXData": { "SFXData": [{ "ActorState": "Land", "SFX": ["Thud"] }, { "ActorState": "Land", "SFX": [] }] }
        }
        """;

    [Fact]
    public void TheFirstEntryOfAStateWinsAndVariantsAreRandom()
    {
        using var test = new TestWorld();
        var tables = Json.Read<ActorConfiguration>(Tables)!;
        Assert.Equal(3, tables.AttackLengthTimeSteps);
        Assert.Equal("Land", tables.GetActorAnimation(ActorState.Land));
        Assert.Equal("Punch", tables.GetActorAnimation(ActorState.Attack));
        Assert.Equal("", tables.GetActorAnimation(ActorState.Idle));
        var variants = Enumerable.Range(0, 30).Select(_ => tables.GetActorAnimation(ActorState.Celebrate));
        Assert.Equal(["Dance", "Sing"], variants.Distinct().Order());
        Assert.Equal(["Thud"], tables.SFXData.GetActorSFX(ActorState.Land));
        Assert.Null(tables.SFXData.GetActorSFX(ActorState.Jump));
    }

    [Theory]
    [InlineData("IceCakeInstruction", 4)]
    [InlineData("IceCake", 4)]
    [InlineData("icecake", null)]
    public void BuildDurationsAreLookedUpByInstructionName(string instruction, int? steps) =>
        Assert.Equal(
            steps,
            Json.Read<ActorConfiguration>(Tables)!.GetInstructionAnimationData(instruction)?.TimeStepsForAnimation
        );
}
