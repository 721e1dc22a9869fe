#!/usr/bin/env python3
"""Draws the player's automata, what they shoot, and the gizmos that abilities leave in a fight.

All of them wear the mecha's colours: ivory, a little signal red, and one cyan light.
"""
import math

from plates import *
from svg import BARE, circle, document, ellipse, line, path

SOIL, SOIL_DARK, PEEL, CLAY = "#6b4f3f", "#4f3a33", "#d9a468", "#c9703f"


def draw(name, box, plates, glow=""):
    write(f"AutomataGroup/Art/{name}", svg(box, plates, glow))


def shine(name, box, glow):
    """Light without plates."""
    write(f"AutomataGroup/Art/{name}", document(box, "", glow))


def lens(x, y, radius):
    return circle(x, y, radius, RIM) + circle(x, y, radius * 0.72, CYAN) + circle(x + 1, y - 1, radius * 0.34, CORE)


# ---- The Intern: spectacles, a first tie, a propeller cap, and the office stapler.

draw("intern", "-40 -48 84 100",
     plate("-4,18 12,18 14,36 5,47 -5,36", RED)
     + plate("-32,-8 -22,-26 22,-26 33,-8 29,14 16,23 -16,23 -29,14", IVORY)
     + plate("-14,15 4,23 -6,31", ASH) + plate("22,15 4,23 14,31", ASH)
     + path("M-22,-26 Q-18,-42 0,-42 Q18,-42 22,-26 Z", RED) + plate("14,-31 39,-28 37,-22 14,-24", WINE)
     + circle(-6, -4, 13, GLASS) + circle(21, -4, 13, GLASS) + groove("-19,-6 -30,-9", 4),
     lens(-5, -4, 7.5) + lens(22, -4, 7.5))
draw("another_intern", "-40 -48 84 100",
     plate("-32,-8 -22,-26 22,-26 33,-8 29,14 16,23 -16,23 -29,14", IVORY)
     + path("M-22,-26 Q-18,-42 0,-42 Q18,-42 22,-26 Z", RED) + plate("-14,-31 -39,-28 -37,-22 -14,-24", WINE)
     + plate("4,23 -13,14 -13,34", RED) + plate("4,23 21,14 21,34", RED) + bar(-17, -17, 48, 24, GLASS, 7),
     lens(-2, -5, 6.5) + lens(18, -5, 6.5))
for frame, half in enumerate((30, 19, 7, 19)):
    draw(f"rotor_{frame}", "-36 -16 72 22", stroke("0,0 0,-7", GUNMETAL, 3) + ellipse(0, -9, half, 4, STEEL if frame % 2 else IVORY))
draw("stapler", "-18 -22 76 40",
     bar(-12, 3, 62, 10, IRON, 3) + plate("-8,-4 44,-7 44,1 -8,4", STEEL)
     + plate("-13,2 -10,-10 40,-18 52,-14 52,-5 4,0", RED) + circle(-6, 2, 6, IVORY))
shine("staple", "-34 -12 54 24",
      plate("-32,0 0,-5 0,5", RIM, ' opacity="0.7"') + groove("0,-7 14,-7 14,7 0,7", 7, RIM) + groove("0,-7 14,-7 14,7 0,7", 3.5, CORE))

# ---- The Sticking Plaster: a first-aid tin that has needed one itself.

draw("plaster", "-42 -44 84 76",
     bar(-10, -37, 20, 14, "none", 4) + bar(-33, -22, 66, 46, IVORY, 9) + bar(-35, -27, 70, 15, RED, 5) + bar(2, -7, 27, 20, GLASS, 6)
     + f'<g transform="rotate(-38 -17 8)">{bar(-34, 2, 34, 12, PEEL, 5)}{bar(-22, 3, 10, 10, IVORY, 1)}</g>',
     lens(15, 3, 6.5))

# ---- The Street Lamp: its head turns on the post.

draw("lamp_post", "-42 -166 84 180",
     plate("-36,2 -26,-16 26,-16 36,2 28,9 -28,9", GUNMETAL) + plate("-20,-14 -14,-52 14,-52 20,-14", IVORY)
     + bar(-8, -146, 16, 98, IVORY, 2) + bar(-17, -60, 34, 13, RED, 3) + bar(-13, -118, 26, 11, ASH, 3)
     + plate("-8,-104 -34,-104 -34,-74 -21,-82 -8,-74", RED) + circle(0, -148, 13, IRON) + bar(-6, -40, 12, 18, GLASS, 2),
     plate("-2.5,-36 2.5,-36 2.5,-26 -2.5,-26", CYAN))
draw("lamp_head", "-42 -40 116 80",
     circle(-30, 0, 7, RED) + plate("8,-27 56,-17 56,17 8,27", GLASS) + bar(54, -19, 11, 38, IVORY, 3)
     + plate("-25,-7 -14,-12 4,-31 4,31 -14,12 -25,7", IVORY) + bar(1, -35, 11, 70, RED, 3),
     plate("16,-21 51,-14 51,-3 16,-3", CYAN) + plate("16,21 51,14 51,3 16,3", CYAN)
     + plate("22,-13 42,-9 42,-3 22,-3", CORE) + plate("22,13 42,9 42,3 22,3", CORE))
shine("lamp_ray", "-70 -14 100 28",
      plate("-68,0 6,-11 26,0 6,11", RIM) + plate("-40,0 7,-7 21,0 7,7", CYAN) + plate("-14,0 8,-4 17,0 8,4", CORE))

# ---- The Potato: a mine that waits in the soil, in a colander.

def leaves(x, y):
    return (stroke(f"{x},{y} {x + 1},{y - 12}", GREEN, 4) + plate(f"{x + 1},{y - 10} {x + 10},{y - 27} {x + 24},{y - 27} {x + 17},{y - 12}", GREEN)
            + plate(f"{x + 1},{y - 10} {x - 7},{y - 24} {x - 21},{y - 21} {x - 13},{y - 9}", "#4f8f43"))


def helmet(y):
    return (leaves(-2, y - 18) + path(f"M-27,{y} Q-25,{y - 22} 0,{y - 22} Q25,{y - 22} 27,{y} Z", IVORY)
            + "".join(circle(x, y - 11, 2.3, IRON, BARE) for x in (-12, 0, 12)) + bar(-33, y - 4, 68, 9, RED, 3))


for frame in range(4):
    phase = frame * math.pi / 2
    feet = "".join(stroke(f"{hip},-14 {hip + 10 * math.sin(phase + late):.0f},{-3 - 7 * max(0, math.cos(phase + late)):.0f} "
                       f"{hip + 7 + 10 * math.sin(phase + late):.0f},{-3 - 7 * max(0, math.cos(phase + late)):.0f}", color, 4)
                   for hip, late, color in ((9, math.pi, GUNMETAL), (-13, 0, STEEL)))
    draw(f"potato_{frame}", "-42 -102 86 108",
         feet + path("M-30,-46 Q-40,-26 -26,-15 Q-8,-7 14,-12 Q36,-16 35,-32 Q35,-42 30,-46 Z", PEEL)
         + circle(-20, -27, 2.6, WOOD_DARK, BARE) + circle(-10, -19, 2.2, WOOD_DARK, BARE) + bar(-2, -40, 33, 17, GLASS, 5) + helmet(-47),
         lens(8, -31, 4.6) + lens(22, -31, 4.6))
draw("potato_buried", "-48 -76 96 88",
     bar(-24, -22, 50, 18, PEEL, 3) + bar(-2, -20, 30, 14, GLASS, 4) + helmet(-22)
     + plate("-43,4 -32,-8 -18,-5 -6,-7 6,-3 22,-4 33,-8 43,4 24,9 -24,9", SOIL) + circle(-20, 3, 3, SOIL_DARK, BARE) + circle(14, 4, 2.5, SOIL_DARK, BARE),
     lens(7, -11, 3.6) + lens(20, -11, 3.6))

# ---- The Padded Coat's pillar: a clothes pole, well wrapped. Its line is hung with pegs.

draw("pillar", "-46 -142 92 156",
     plate("-30,2 -21,-13 21,-13 30,2 23,9 -23,9", GUNMETAL) + bar(-6, -112, 12, 40, STEEL, 2)
     + "".join(bar(-19 + i, -34 - 21 * i, 38 - 2 * i, 24, RED if i == 1 else IVORY, 8) for i in range(3))
     + bar(-39, -108, 78, 12, IVORY, 4) + plate("17,-97 35,-97 35,-76 41,-70 38,-62 20,-68", RED) + groove("18,-89 34,-89", 3, IVORY)
     + circle(0, -120, 15, GLASS),
     lens(0, -120, 10))
for frame in range(3):
    wave = [(x, 5 * math.sin(x * 0.09 + frame * 2.1) * (1 if i % 2 else -1) if abs(x) < 190 else 0)
            for i, x in enumerate(range(-192, 193, 24))]
    shine(f"line_{frame}", "-192 -48 384 96", line([(-188, 0), (188, 0)], RIM, 11, ' opacity="0.55"') + line(wave, CYAN, 6) + line(wave, CORE, 2.5))

# ---- The Paper Plane, folded from a notice.

draw("paper_plane", "-66 -46 132 88",
     plate("60,4 -38,-40 -30,-6", IVORY) + plate("60,4 -26,0 -34,36", ASH) + plate("60,4 -30,-6 -58,20", "#fffaf0")
     + plate("-14,-28 -27,-33.5 -22,-7 -10,-6", RED, BARE) + plate("-9,-1.5 -22,-3 -41,15.5 -26,13.5", RED, BARE),
     plate("-33,22 -60,32 -35,31", CYAN) + circle(12, 5, 4, CYAN))

# ---- The Dovecote's doves, seen from above, and the flag that they fly to.

def wing(span):
    """Towards +y; a negative span is the other one."""
    def points(*corners):
        return " ".join(f"{x},{y * span:.1f}" for x, y in corners)
    return (plate(points((16, 0), (22, 24), (2, 46), (-22, 50), (-16, 34), (-20, 22), (-10, 0)), IVORY)
            + plate(points((8, 37), (2, 44), (-19, 48), (-15, 36)), RED, BARE))


for frame, span in enumerate((1, 0.78, 0.48, 0.78)):
    draw(f"dove_{frame}", "-50 -55 104 110",
         plate("-18,-5 -42,-16 -46,0 -42,16 -18,5", ASH) + wing(span) + wing(-span) + plate("38,-5 50,0 38,5", AMBER)
         + path("M-26,0 Q-8,-15 16,-11 Q26,-14 36,-9 Q42,0 36,9 Q26,14 16,11 Q-8,15 -26,0 Z", "#fffaf0") + bar(23, -9, 11, 18, GLASS, 3),
         plate("26,-6 31,-6 31,6 26,6", CYAN))
for frame in range(3):
    a, b = (5 * math.sin(frame * 2.1 + late) for late in (0, 2))
    draw(f"flag_{frame}", "-16 -116 84 124",
         stroke("0,0 0,-100", STEEL, 5) + plate(f"4,-98 30,{-95 + a:.0f} 62,{-80 + b:.0f} 30,{-66 + a:.0f} 4,-62", IVORY)
         + plate(f"18,{-96 + a / 2:.0f} 32,{-94 + a:.0f} 32,{-67 + a:.0f} 18,{-64 + a / 2:.0f}", RED) + circle(0, -104, 8, GLASS),
         lens(0, -104, 5))
draw("egg", "-26 -16 48 32", plate("-10,0 -22,-11 -22,11", RED) + ellipse(2, 0, 16, 11, IVORY), circle(8, 0, 4.5, CYAN))

# ---- The blade that circles the mecha is from the kitchen; its handle points inwards.

draw("blade", "-72 -28 132 56",
     plate("8,-19 54,-17 54,-2 8,-3", RED) + circle(24, -10, 2.6, IVORY, BARE) + circle(42, -10, 2.6, IVORY, BARE)
     + plate("8,-20 -40,-20 -67,-12 -48,10 -20,19 8,19", IVORY) + bar(3, -23, 11, 26, STEEL, 3),
     plate("-64,-11 -47,9 -20,18 6,18 6,11 -19,10 -43,3", CYAN))

# ---- The Carbon Copy: a flying copier with a barrel for a paper tray.

draw("copier", "-50 -48 96 90",
     plate("-30,-22 -43,-42 -16,-44 -6,-22", "#fffaf0") + groove("-32,-36 -20,-37", 3, STEEL)
     + plate("-20,20 -8,20 -10,30 -18,30", IRON) + plate("8,20 20,20 18,30 10,30", IRON)
     + bar(-35, -20, 70, 43, IVORY, 6) + plate("-37,-18 -33,-28 33,-33 38,-23", RED) + bar(-8, -12, 38, 16, GLASS, 4) + groove("-26,12 0,12"),
     plate("-3,-8 25,-8 25,0 -3,0", CYAN) + plate("12,-8 18,-8 18,0 12,0", CORE) + plate("-17,31 -11,31 -14,40", CYAN) + plate("11,31 17,31 14,40", CYAN))
draw("copier_tray", "-14 -16 72 32", bar(-6, -8, 48, 16, GUNMETAL, 3) + bar(36, -11, 16, 22, IVORY, 3) + circle(0, 0, 9, STEEL))

# ---- A Fairy Light.

draw("bulb", "-28 -40 56 76",
     bar(-11, -32, 22, 18, IVORY, 3) + bar(-13, -20, 26, 9, RED, 2) + path("M-11,-11 Q-24,2 -16,18 Q-8,31 0,32 Q8,31 16,18 Q24,2 11,-11 Z", BLUE_DARK),
     path("M-8,-8 Q-19,3 -13,16 Q-6,27 0,28 Q6,27 13,16 Q19,3 8,-8 Z", RIM) + ellipse(0, 8, 11, 14, CYAN) + plate("2,-3 -6,10 0,10 -2,21 7,6 1,6", CORE))
for frame in range(2):
    jag = [(20 * i, 9 * math.sin(i * 2.4 + frame * 1.7) if 0 < i < 10 else 0) for i in range(11)]
    shine(f"zap_{frame}", "0 -16 200 32", line(jag, RIM, 8) + line(jag, CORE, 3.5))

# ---- Gizmos. The flowerpot falls along +x.

draw("flowerpot", "-74 -36 112 72",
     stroke("-14,0 -46,0", GREEN, 4) + plate("-24,0 -34,-19 -44,-17 -36,-2", GREEN) + plate("-24,0 -34,19 -44,17 -36,2", GREEN)
     + "".join(circle(-54 + 11 * math.cos(i * 1.257), 11 * math.sin(i * 1.257), 7.5, IVORY) for i in range(5))
     + plate("-8,-26 32,-18 32,18 -8,26", CLAY) + plate("6,-23 16,-21 16,21 6,23", IVORY) + bar(-19, -31, 15, 62, RED, 3),
     lens(-54, 0, 6.5))
shine("mark", "-100 -100 200 200",
      "".join(line([(88 * math.cos(a), 88 * math.sin(a)) for a in (i * math.pi / 2 + 0.25 + j * 0.178 for j in range(7))], CYAN, 6) for i in range(4))
      + circle(0, 0, 7, CYAN))
for frame, light in enumerate((RIM, CORE)):
    draw(f"sticky_note_{frame}", "-27 -27 54 54",
         plate("-21,-21 21,-21 21,10 10,21 -21,21", IVORY) + plate("21,10 10,21 10,10", ASH) + plate("-21,-21 21,-21 21,-12 -21,-12", RED) + circle(-2, 4, 10, GLASS),
         circle(-2, 4, 5 + 2 * frame, light))
shine("shield_shard", "-20 -22 40 44",
      plate("0,-19 16,-12 14,7 0,20 -14,7 -16,-12", RIM) + plate("0,-13 10,-8 9,5 0,13 -9,5 -10,-8", CYAN) + plate("0,-8 5,-5 0,7 -5,-5", CORE))
draw("button", "-26 -26 52 52",
     circle(0, 0, 20, IVORY) + circle(0, 0, 13, BLUE_DARK), "".join(circle(x, y, 3.6, CYAN) for x in (-5, 5) for y in (-5, 5)))
draw("pot_lid", "-48 -36 96 58",
     bar(-5, -24, 10, 12, IRON, 2) + bar(-13, -31, 26, 11, RED, 4) + path("M-37,6 Q-30,-16 0,-16 Q30,-16 37,6 Z", IVORY) + bar(-43, 3, 86, 12, STEEL, 4),
     plate("-30,7 30,7 30,11 -30,11", CYAN))
shine("splinter", "-40 -11 60 22", plate("-38,0 2,-9 18,0 2,9", RIM) + plate("-14,0 3,-4.5 12,0 3,4.5", CORE))
