global using Engine;
global using R3;
global using Api = Quill.Network;
