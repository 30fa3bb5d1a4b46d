global using Engine;
global using R3;
