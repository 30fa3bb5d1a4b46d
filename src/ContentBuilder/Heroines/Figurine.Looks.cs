/*
 * Maps each slot of a little figure to the drawings that can hang there, and each drawing to the
 * parameters that make the big figure look that way. The order within a slot matters, since the
 * first entry is the resting one: a mouth rests in a smile, and flat has to be asked for although
 * it sets nothing. The downward look multiplies its sideways gaze by facing, so it follows the way
 * the side is turned.
 */
using Engine;
using static Engine.CharacterParameter;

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
                ("closed", [(EyeOpenLeft, 0), (EyeOpenRight, 0)]),
                ("happy", [(EyeOpenLeft, 0), (EyeOpenRight, 0), (EyeSmile, 1)]),
                ("half", [(EyeOpenLeft, 0.5f), (EyeOpenRight, 0.5f)]),
                ("down", [(EyeOpenLeft, 0.82f), (EyeOpenRight, 0.82f), (GazeY, -1.2f), (GazeX, 0.8f * facing)]),
                ("glare", [(EyeOpenLeft, 0.7f), (EyeOpenRight, 0.7f), (Pupils, -0.4f)]),
                ("wide", [(EyeOpenLeft, 1.7f), (EyeOpenRight, 1.7f), (Pupils, -0.8f)]),
            ],
            ["brows"] =
            [
                ("calm", []), ("up", [(BrowHeight, 1)]),
                ("angry", [(BrowAnger, 1), (BrowHeight, -0.6f)]), ("sad", [(BrowAnger, -1)]),
            ],
            ["mouth"] =
            [
                ("smile", [(MouthSmile, 1)]),
                ("laugh", [(MouthOpen, 1), (MouthSmile, 1), (MouthWidth, 0.4f)]),
                ("talk", [(MouthOpen, 0.5f)]),
                ("o", [(MouthOpen, 0.9f), (MouthWidth, -1)]),
                ("yawn", [(MouthOpen, 2.1f), (MouthWidth, 0.1f)]),
                ("shout", [(MouthOpen, 0.9f), (MouthSmile, -1.2f), (MouthWidth, 0.4f)]),
                ("frown", [(MouthSmile, -1)]),
                ("flat", []),
            ],
            ["mark"] =
            [
                ("none", []), ("blush", [(Blush, 1)]), ("sweat", [(Sweat, 1)]),
                ("tears", [(Tears, 1)]), ("vein", [(Vein, 1)]), ("gloom", [(Gloom, 1)]),
            ],
        };

        /// <summary>
        /// The position in the list is itself the value given to both hand parameters: loose is 0,
        /// fist 1, point 5. Inserting or reordering names therefore changes which hand is drawn.
        /// Setting left and right alike lets one list serve the near and the far hand.
        /// </summary>
        private static (string Name, (CharacterParameter, float)[] Face)[] Hands =>
        [
            .. ((string[])["loose", "fist", "flat", "open", "peace", "point"]).Select(static (name, i) =>
                (name, ((CharacterParameter, float)[])[(LeftHand, i), (RightHand, i)])),
        ];
    }
}
