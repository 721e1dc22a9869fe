"""Banana Bro, whose forearms are larger than his body, and his gym."""
import math

from boss_shared import EMBERS, flat, heap
from plates import AMBER, GLASS, GUNMETAL, IRON, IVORY, STEEL, WINE, WOOD, WOOD_DARK, bar, groove, plate
from rig import EYE, EYE_CORE, BossRig, bolt, cut_out, eye, paint, shape
from svg import circle, ellipse, rod

HULL, LOW, DECK, DEEP = "#5843b8", "#372c7c", "#8069dc", "#2a2260"
PEEL, PEEL_DARK, STALK = "#ffd84a", "#d9a62e", "#6b4a34"
STONE, STONE_TOP, STONE_LOW = "#7d7078", "#a89a98", "#5c5260"


def banana(x, y, size, fill=PEEL):
    def at(dx, dy):
        return f"{x + dx * size:.0f},{y + dy * size:.0f}"
    return (shape(f"M{at(-1, -.5)} Q{at(-.2, .25)} {at(.9, -.45)} Q{at(.9, .6)} {at(0, .62)} Q{at(-.9, .5)} {at(-1, -.5)} Z", fill) +
            plate(f"{at(.76, -.42)} {at(.92, -.72)} {at(1.12, -.62)} {at(.96, -.3)}", STALK))


def cap(x, y):
    """Worn backwards. Its rim lies at y."""
    return (shape(f"M{x - 44},{y - 14} Q{x - 100},{y - 24} {x - 118},{y + 2} Q{x - 84},{y + 12} {x - 44},{y + 2} Z", PEEL_DARK) +
            shape(f"M{x - 54},{y + 2} Q{x - 56},{y - 58} {x},{y - 58} Q{x + 54},{y - 56} {x + 58},{y} Z", PEEL) +
            shape(f"M{x + 12},{y} Q{x + 14},{y - 26} {x + 30},{y - 26} Q{x + 46},{y - 24} {x + 46},{y} Z", LOW) +
            bar(x - 10, y - 68, 18, 13, STALK, 3))


with BossRig("banana") as rig:
    def arm(x, y, hull, low, deck, steel):
        """The shoulder is at (x, y), the knuckles 290 below."""
        def p(points):
            return " ".join(f"{x + int(a)},{y + int(b)}" for a, b in (q.split(",") for q in points.split()))
        return (rod(f"M{x},{y} L{x - 16},{y + 96}", IRON, 40) +
                plate(p("-58,92 -30,72 34,76 62,100 82,206 -72,206"), hull) + plate(p("-58,92 -30,72 34,76 62,100 6,108"), deck) +
                plate(p("-68,176 76,176 82,206 -72,206"), low) +
                "".join(groove(p(f"-36,{dy} 2,{dy + 2}"), 5) for dy in (128, 144, 160)) + bolt(x + 44, y + 140, 9, steel) +
                bar(x - 78, y + 198, 166, 24, AMBER if hull == HULL else PEEL_DARK, 6) +
                plate(p("-66,222 78,222 88,262 76,290 -56,290 -72,264"), GUNMETAL if hull == HULL else IRON) +
                "".join(bar(x - 52 + i * 34, y + 248, 34, 44, steel, 8) for i in range(4)) +
                circle(x, y, 54, hull) + shape(f"M{x - 44},{y - 30} Q{x},{y - 78} {x + 44},{y - 30} Q{x},{y - 42} {x - 44},{y - 30} Z", deck) +
                circle(x, y + 6, 20, steel) + bolt(x, y + 6, 7, IRON))

    def leg(x, y, hull, steel):
        return (plate(f"{x - 34},{y - 112} {x + 30},{y - 112} {x + 34},{y - 62} {x + 12},{y - 22} {x - 28},{y - 22}", hull) +
                plate(f"{x - 40},{y} {x - 36},{y - 30} {x + 22},{y - 30} {x + 52},{y - 14} {x + 52},{y}", steel) +
                groove(f"{x + 22},{y - 16} {x + 22},{y}"))

    rig.part("far_arm", arm(146, -304, LOW, DEEP, HULL, GUNMETAL), pivot=(146, -304))
    rig.part("far_leg", leg(30, -12, DEEP, IRON), pivot=(30, -112))
    rig.part("leg", leg(-26, 0, LOW, GUNMETAL), pivot=(-26, -104))
    rig.part("hull",
             rod("M-92,-330 L-128,-388", GUNMETAL, 20) + rod("M-52,-350 L-76,-408", GUNMETAL, 20) +
             bar(-66, -132, 140, 46, IRON, 12) +
             shape("M-60,-120 Q-130,-230 -116,-310 Q-70,-378 30,-372 Q130,-360 142,-270 Q130,-180 70,-120 Z", HULL) +
             shape("M-104,-324 Q-60,-378 30,-372 Q84,-366 114,-334 Q10,-350 -104,-324 Z", DECK) +
             plate("-22,-272 54,-266 52,-200 -6,-196 -26,-216", STEEL) + plate("58,-266 132,-270 122,-214 104,-198 56,-200", STEEL) +
             "".join(bar(x, y, 38, 26, GUNMETAL, 6) for x in (6, 48) for y in (-190, -162)) +
             bar(-70, -132, 148, 22, LOW, 5) + bar(26, -138, 40, 32, AMBER, 6) +
             "".join(circle(56 + 62 * math.cos(a), -286 + 62 * math.sin(a), 8, AMBER) for a in (2.9, 2.6, 2.3, 2, .25, .55, .85, 1.15)) +
             banana(56, -216, 36))
    rig.part("jaw", bar(40, -296, 92, 26, WINE, 6) +
             shape("M26,-284 L146,-284 Q146,-244 92,-242 Q34,-244 26,-284 Z", STEEL) +
             plate("48,-283 56,-306 66,-283", IVORY) + plate("116,-283 126,-306 134,-283", IVORY), pivot=(34, -290))
    rig.part("head",
             circle(14, -330, 19, GUNMETAL) + bolt(14, -330, 6, AMBER) +
             shape("M18,-290 Q6,-384 76,-386 Q140,-382 138,-300 Z", LOW) +
             plate("42,-358 140,-358 136,-324 44,-324", GLASS) +
             shape("M36,-288 Q40,-328 92,-328 Q146,-328 148,-288 Z", GUNMETAL) + bolt(88, -308, 4, GLASS) + bolt(112, -308, 4, GLASS) +
             plate("34,-372 146,-372 148,-358 92,-348 36,-358", HULL) + cap(76, -372), pivot=(60, -296))
    rig.part("eyes", "", eye(52, -351, 32, 19, 7) + plate("100,-344 130,-351 130,-332 100,-332", EYE) +
             plate("102,-342 114,-345 114,-334 102,-334", EYE_CORE), pivot=(90, -340))
    rig.part("arm", arm(-92, -292, HULL, LOW, DECK, STEEL), pivot=(-92, -292))
    rig.frame("whirl", "".join(
        f'<path d="M{-r},{y} Q0,{y + r * .62} {r},{y}" fill="none" stroke="{IVORY}" stroke-width="{w}" stroke-linecap="round" opacity="0.75"/>\n'
        for r, y, w in ((250, -230, 12), (220, -160, 9), (170, -90, 7))))
    rig.frame("swoosh", "", shape("M10,170 Q230,20 40,-190 Q140,10 10,170 Z", EYE) + shape("M78,100 Q180,0 92,-110 Q146,0 78,100 Z", EYE_CORE))
    rig.frame("wreck", heap(HULL, LOW) + banana(-170, 26, 40) + f'<g transform="rotate(10)">{cap(10, -78)}</g>', EMBERS)


def rock(lean):
    return (plate(f"-50,-6 -54,-42 {-30 + lean},-78 {18 + lean},-84 50,-52 54,-12 30,6 -26,6", STONE) +
            plate(f"-54,-42 {-30 + lean},-78 {18 + lean},-84 50,-52 {6 + lean},-42", STONE_TOP) +
            plate("-50,-6 -51,-20 4,-12 53,-26 54,-12 30,6 -26,6", STONE_LOW) + groove(f"{6 + lean},-42 -4,-28 4,-12"))


cut_out("prop_gym_rock", rock(0), pivot=(0, -38))
cut_out("shot_banana_boulder", rock(8), plate("-34,-40 -6,-30 0,-44 30,-36 28,-26 4,-32 -2,-18 -36,-30", EYE), pivot=(0, -38))
cut_out("shot_banana_stone", plate("-22,-6 -10,-21 12,-20 23,-2 14,19 -14,20", EYE), plate("-10,-4 -3,-11 9,-8 10,5 -4,10", EYE_CORE))


# ---- The gym

def tyre(x, y, radius):
    return ellipse(x, y, radius * .42, radius, "#3a3848") + ellipse(x + 5, y, radius * .18, radius * .5, GUNMETAL)


cut_out("prop_gym_barbell", tyre(-84, -54, 54) + tyre(-64, -54, 54) + rod("M-58,-54 L70,-54", STEEL, 10) + tyre(70, -54, 54) + tyre(90, -54, 54))
cut_out("prop_gym_crates",
        "".join(banana(x, y, 26, PEEL_DARK) for x, y in ((-22, -156), (16, -160), (-2, -170))) +
        "".join(bar(x, y, 92, 72, WOOD, 3) + bar(x, y + 50, 92, 22, WOOD_DARK, 3) + banana(x + 46, y + 24, 20, PEEL_DARK)
                for x, y in ((-94, -72), (2, -72), (-48, -144))))

flat("gym_mat", ellipse(0, 6, 500, 330, "#5f4a44") + ellipse(0, 0, 490, 318, "#77605a") + ellipse(0, 0, 440, 280, "#9a8468") +
     ellipse(0, 0, 424, 266, "#77605a") + banana(0, -10, 210, "#9a8458").replace(STALK, "#5f4a44"))
flat("gym_peel", "".join(shape(f"M0,-8 Q{x * .5},{y - 16} {x},{y} Q{x * .4},{y + 6} 0,2 Z", "#c4a03c") for x, y in ((-40, 8), (38, 2), (10, 24))) +
     paint("-5,-22 4,-22 8,2 -8,2", "#a8842e"))
