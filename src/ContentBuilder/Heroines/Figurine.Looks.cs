using Engine;

namespace ContentBuilder.Heroines;

internal sealed partial class Figurine
{
    private sealed partial class Side
    {
        /// <summary>
        /// Drawings that hang in a slot in turn, and how the big figure has to look for each. The first is there unless a motion says more.
        /// </summary>
        private readonly Dictionary<string, (string Name, (CharacterParameter, float)[] Face)[]> faces = new()
        {
            ["nearHand"] = Hands, ["farHand"] = Hands,
            ["eyes"] =
            [
                ("open", []),
                ("closed", [(CharacterParameter.EyeOpenLeft, 0), (CharacterParameter.EyeOpenRight, 0)]),
                ("happy", [(CharacterParameter.EyeOpenLeft, 0), (CharacterParameter.EyeOpenRight, 0), (CharacterParameter.EyeSmile, 1)]),
                ("half", [(CharacterParameter.EyeOpenLeft, 0.5f), (CharacterParameter.EyeOpenRight, 0.5f)]),
                ("down", [(CharacterParameter.EyeOpenLeft, 0.82f), (CharacterParameter.EyeOpenRight, 0.82f), (CharacterParameter.GazeY, -1.2f), (CharacterParameter.GazeX, 0.8f * facing)]),
                ("glare", [(CharacterParameter.EyeOpenLeft, 0.7f), (CharacterParameter.EyeOpenRight, 0.7f), (CharacterParameter.Pupils, -0.4f)]),
                ("wide", [(CharacterParameter.EyeOpenLeft, 1.7f), (CharacterParameter.EyeOpenRight, 1.7f), (CharacterParameter.Pupils, -0.8f)]),
            ],
            ["brows"] =
            [
                ("calm", []), ("up", [(CharacterParameter.BrowHeight, 1)]),
                ("angry", [(CharacterParameter.BrowAnger, 1), (CharacterParameter.BrowHeight, -0.6f)]), ("sad", [(CharacterParameter.BrowAnger, -1)]),
            ],
            ["mouth"] =
            [
                ("smile", [(CharacterParameter.MouthSmile, 1)]),
                ("laugh", [(CharacterParameter.MouthOpen, 1), (CharacterParameter.MouthSmile, 1), (CharacterParameter.MouthWidth, 0.4f)]),
                ("talk", [(CharacterParameter.MouthOpen, 0.5f)]),
                ("o", [(CharacterParameter.MouthOpen, 0.9f), (CharacterParameter.MouthWidth, -1)]),
                ("yawn", [(CharacterParameter.MouthOpen, 2.1f), (CharacterParameter.MouthWidth, 0.1f)]),
                ("shout", [(CharacterParameter.MouthOpen, 0.9f), (CharacterParameter.MouthSmile, -1.2f), (CharacterParameter.MouthWidth, 0.4f)]),
                ("frown", [(CharacterParameter.MouthSmile, -1)]),
                ("flat", []),
            ],
            ["mark"] =
            [
                ("none", []), ("blush", [(CharacterParameter.Blush, 1)]), ("sweat", [(CharacterParameter.Sweat, 1)]),
                ("tears", [(CharacterParameter.Tears, 1)]), ("vein", [(CharacterParameter.Vein, 1)]), ("gloom", [(CharacterParameter.Gloom, 1)]),
            ],
        };

        private static (string Name, (CharacterParameter, float)[] Face)[] Hands =>
        [
            .. ((string[])["loose", "fist", "flat", "open", "peace", "point"]).Select(static (name, i) =>
                (name, ((CharacterParameter, float)[])[(CharacterParameter.LeftHand, i), (CharacterParameter.RightHand, i)])),
        ];
    }
}
