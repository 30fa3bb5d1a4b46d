using System.Runtime.CompilerServices;

[assembly: InternalsVisibleTo("ContentBuilder.Tests")]
