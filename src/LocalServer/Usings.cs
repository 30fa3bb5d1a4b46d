global using Quill.Network;
global using Api = Quill.Network;
