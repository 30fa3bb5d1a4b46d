global using Quill.Network;
global using Api = Quill.Network;
global using static LocalServer.Goods;
