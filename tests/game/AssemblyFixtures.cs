using Zorvane.Tests;

[assembly: AssemblyFixture(typeof(SmallBundles))]
