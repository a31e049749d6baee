using Bake;

if (args is not [var assets, var output])
{
    Console.Error.WriteLine("bake ASSETS OUT: turns a folder of assets into the files that the game loads");
    return 2;
}
return new Baker(assets, output, Console.Out).Run() ? 0 : 1;
