using System.Globalization;

namespace Zorvane.Tests;

/// <summary>Runs actions directly on a stage's hero, without instruction objects.</summary>
public static class HeroActions
{
    /// <summary>
    /// Runs each action of a list to its end, as one instruction each: "move 1 0, jump 1 1, ride -1, wait 2, resize 1,
    /// attack".
    /// </summary>
    public static void Act(this Stage stage, string actions)
    {
        foreach (var action in actions.Split(", "))
        {
            stage.Start(action);
            while (stage.Hero.Animating)
                stage.Frame();
        }
    }

    /// <summary>Starts one action and returns without advancing any frames.</summary>
    public static void Start(this Stage stage, string action)
    {
        var hero = stage.Hero;
        var words = action.Split(' ');
        var numbers = words.Skip(1).Select(word => int.Parse(word, CultureInfo.InvariantCulture)).ToArray();
        switch (words[0])
        {
            case "move":
                hero.AddMoveToQueue(hero.Move, numbers[0], numbers[1]);
                break;
            case "jump":
                hero.AddMoveToQueue(hero.Jump, numbers[0], numbers[1]);
                break;
            case "ride":
                hero.AddMoveToQueue(hero.MoveWithPlatform, 0, numbers[0]);
                break;
            case "wait":
                hero.AddMoveToQueue(hero.Wait, numbers[0]);
                break;
            case "resize":
                hero.AddMoveToQueue(hero.Resize, numbers[0]);
                break;
            case "attack":
                hero.AddMoveToQueue(hero.Attack);
                break;
            case "none":
                hero.AddMoveToQueue(hero.Default);
                break;
            default:
                throw new ArgumentException($"Unknown action \"{action}\".");
        }
        hero.ExecuteMove();
    }
}
