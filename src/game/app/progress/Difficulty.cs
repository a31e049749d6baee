/*
 * The values index the saved difficulty lists, so renumbering misassigns progress.
 */
namespace Zorvane;

public enum Difficulty
{
    Easy = 0,
    Medium = 1,
    Hard = 2,
}
