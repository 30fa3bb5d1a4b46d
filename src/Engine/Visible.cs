using System.Runtime.CompilerServices;

[assembly: InternalsVisibleTo("Engine.Tests")]
[assembly: InternalsVisibleTo("Game.Tests")]
[assembly: InternalsVisibleTo("ContentBuilder")]
[assembly: InternalsVisibleTo("ContentBuilder.Tests")]
[assembly: InternalsVisibleTo("Benchmarks")]
