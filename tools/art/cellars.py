#!/usr/bin/env python3
"""Draws the neighbours of the under-rooms: who and what lies in the dark around them, each with a light of its own."""
from random import Random

from plates import bar, groove, plate
from scenery import Region, blob, box, moved, paired, spread, turned
from svg import circle, curve, ellipse, line, path, polygon, stroked

LAMP, LAMP_CORE = "#d89a50", "#f0d090"
FRAME = (-240, -170, 480, 340)


def hollow(seed, rim, wall, floor):
    """A cave, cut open. Things stand in it at a height of 90."""
    rng = Random(seed)
    stones = "".join(polygon(blob(rng, 20, 12, x, y, 7), rim) for x, y in ((-206, 110), (196, 122), (-180, -128), (208, -100), (60, 150)))
    cave = "M-190,90 Q-214,-40 -130,-104 Q0,-168 130,-108 Q212,-44 192,90 Q0,124 -190,90 z"
    return stones + path(cave, wall, stroked(rim, 26)) + path("M-182,76 Q0,56 184,76 L182,84 Q0,114 -180,84 z", floor)


def bulb(x, top, y, wire):
    return line([(x, top), (x, y)], wire, 4) + circle(x, y + 10, 13, LAMP) + circle(x, y + 10, 7, LAMP_CORE)


def snores(x, y, color):
    return "".join(moved(x + i * 24, y - i * 28, groove("-8,-8 8,-8 -8,8 8,8", 4, color), 0.8 + i * 0.25) for i in range(3))


def desert():
    region, dark, rock, pale = Region("Desert"), "#20162a", "#54405a", "#8a7080"
    # Its light does stay on.
    fridge = bar(-62, -124, 124, 240, pale, 14) + bar(-50, -110, 100, 212, "#b88c58", 6) + "".join(box(-50, y, 100, 6, "#7a5848") for y in (-44, 22))
    fridge += plate("62,-118 136,-140 136,132 62,112", "#6e5870") + "".join(plate(f"72,{y} 126,{y * 1.14} 126,{y * 1.14 + 14} 72,{y + 12}", rock) for y in (-60, 0, 60))
    fridge += circle(0, -98, 9, LAMP_CORE) + plate("-36,-44 26,-44 26,-76", "#e0b860") + bar(-34, -18, 20, 40, "#6a7a58") + box(-29, -30, 10, 14, "#6a7a58")
    mouse = curve("M-22,94 q-22,2 -20,-22", rock, 4) + ellipse(2, 84, 28, 18, rock) + circle(22, 62, 11, rock) + plate("20,72 48,88 20,98", rock) + circle(31, 82, 3, LAMP_CORE)
    region.save("back_fridge", FRAME, polygon(blob(Random(1), 176, 148, 20, 0, 14), dark) + turned(-9, 0, 0, fridge + mouse))

    # A few more spadefuls, and he would have had it.
    miner = paired(bar(8, 56, 18, 28, dark)) + bar(-32, -2, 64, 62, "#7a6070", 12) + bar(-28, -48, 56, 44, pale, 10) + path("M-34,-42 a34,28 0 0 1 68,0 z", "#a8804c")
    miner += paired(groove("6,-24 18,-24", 4, dark)) + circle(0, -58, 8, LAMP_CORE)
    spade = turned(14, 30, 20, box(-4, -70, 8, 104, "#8a6450") + path("M-18,30 h36 v22 q-18,26 -36,0 z", pale) + box(-14, -76, 28, 8, "#8a6450"))
    props = paired(box(132, -92, 16, 174, "#6a4c44")) + box(-156, -104, 312, 16, "#7a5848")
    chest = bar(-30, -20, 60, 44, "#7a5848", 6) + box(-30, -4, 60, 6, "#a8804c") + box(-6, -8, 12, 16, LAMP)
    region.save("back_dig", FRAME, hollow(2, dark, "#46323e", "#5c4448") + props + bulb(84, -90, -58, dark) + turned(-7, -56, 2, miner) + spade + snores(-10, -30, pale) + turned(16, 150, 140, chest))


def forest():
    region, dark, wood, fur = Region("Forest"), "#14161a", "#6a5040", "#585064"
    mole = ellipse(0, 20, 40, 48, fur) + ellipse(14, -30, 30, 24, fur) + plate("36,-40 66,-26 36,-16", "#9a7078") + circle(28, -36, 10, "none", stroked(LAMP_CORE, 4)) + ellipse(44, 62, 20, 10, "#9a7078")
    paper = turned(10, 66, 14, box(-22, -34, 48, 62, "#9a9078") + "".join(box(-14, y, 32, 5, wood) for y in (-24, -8, 2, 12)))
    chair = bar(-70, -56, 40, 130, "#6a4450", 16) + mole + bar(-66, 34, 104, 46, "#7c505a", 14) + paper
    lamp = box(-3, -40, 6, 120, wood) + box(-20, 76, 40, 8, wood) + plate("-18,-76 18,-76 32,-36 -32,-36", LAMP) + box(-24, -38, 48, 6, LAMP_CORE)
    carrot = plate("-16,-150 16,-150 10,-90 0,-50 -10,-90", "#96603c") + groove("-10,-122 2,-122", 3, wood) + groove("0,-100 8,-100", 3, wood)
    region.save("back_burrow", FRAME, hollow(3, "#2c2824", "#44382e", "#564836") + moved(-56, 0, chair) + moved(116, 0, lamp) + moved(44, 0, carrot))

    def toadstool(x, high, size, lean):
        cap = path(f"M{-size},0 a{size},{size * 0.8} 0 0 1 {2 * size},0 q{-size},{size * 0.3} {-2 * size},0 z", "#4c9478")
        spots = "".join(circle(u * size, v * size, size * 0.13, "#a0d8b0") for u, v in ((-0.5, -0.22), (0.05, -0.52), (0.52, -0.2)))
        return turned(lean, x, 84, bar(-size * 0.2, -high, size * 0.4, high, "#5c7868", 3) + moved(0, -high, cap + spots))
    toadstools = "".join(toadstool(*one) for one in ((-20, 130, 62, -5), (-112, 70, 38, -12), (74, 84, 44, 9), (140, 38, 24, 14), (-62, 32, 20, 4)))
    snail = path("M-26,0 h52 q10,-4 8,-26 q-12,-2 -14,16 z", "#7c8064") + circle(-2, -18, 18, wood) + circle(-2, -18, 8, "none", stroked(dark, 3))
    region.save("back_grotto", FRAME, hollow(4, "#242a28", "#1e3430", "#2c463a") + toadstools + moved(22, 90, snail))


def station():
    region, dark, steel = Region("Station"), "#12162a", "#46527a"
    niche = bar(-200, -140, 400, 280, "#2c3656", 14) + bar(-184, -124, 368, 236, "#38384e", 8) + box(-184, 92, 368, 20, "#4a4658")
    # He was handed in, and nobody has come for him.
    passenger = bar(-30, -30, 60, 62, "#5c7484", 12) + bar(6, 22, 60, 18, steel, 6) + bar(50, 26, 18, 50, steel, 6) + bar(-26, -76, 54, 44, "#74889c", 10) + box(-36, -80, 74, 8, "#5c4868") + bar(-20, -102, 42, 26, "#5c4868")
    passenger += groove("-12,-54 -2,-54", 4, dark) + groove("10,-54 20,-54", 4, dark) + curve("M-24,-34 q-16,6 -22,22", LAMP, 3) + turned(24, -52, 2, box(-11, -16, 22, 32, "#a89060"))
    trunk = bar(-84, 40, 124, 54, "#5c4868", 6) + "".join(box(x, 40, 10, 54, "#443858") for x in (-62, 8))
    web = "".join(line([(184, -124), end], steel, 3) for end in ((104, -116), (122, -66), (174, -40))) + curve("M124,-118 Q140,-104 138,-80 Q160,-84 176,-62", steel, 3)
    region.save("back_unclaimed", FRAME, niche + web + moved(-30, 0, trunk + moved(-14, 10, passenger)) + snores(10, -40, "#74889c") + bulb(-134, -124, -84, dark) + bar(92, 44, 64, 50, "#446068", 6) + curve("M112,44 v-10 h24 v10", steel, 5))

    bear = paired(circle(30, -62, 15, "#8a6a50") + turned(-30, 46, 24, ellipse(0, 0, 14, 28, "#7a5c48"))) + ellipse(0, 36, 42, 48, "#8a6a50") + circle(0, -32, 40, "#967456")
    bear += ellipse(0, -20, 16, 12, "#b0946c") + circle(0, -24, 5, dark) + circle(-15, -40, 4.5, dark) + groove("10,-45 20,-35", 3, dark) + groove("20,-45 10,-35", 3, dark) + paired(ellipse(34, 76, 22, 17, "#967456") + circle(36, 76, 9, "#b0946c"))
    umbrellas = "".join(turned(a, -126, 80, curve("M0,-70 V-124 a10,10 0 0 1 20,0", "#74889c", 5) + plate("0,0 -12,-90 12,-90", color)) for a, color in ((-12, "#5c4868"), (10, "#446068")))
    region.save("back_teddy", FRAME, niche + umbrellas + bar(-152, 44, 52, 50, steel) + moved(10, 2, bear + plate("-20,-2 0,6 20,-2 20,20 0,12 -20,20", "#5c4868")) + bulb(120, -124, -80, dark))


def cyber():
    region, dark, chip, pin = Region("Cyber"), "#110e2a", "#262058", "#4c4494"
    board = "".join(box(x - 7, -142, 14, 284, pin) for x in spread(9, 40)) + bar(-196, -122, 392, 244, chip, 14) + bar(-178, -104, 356, 208, "#1c1846", 8)
    # The first of all bugs, and still at it.
    valve = path("M-44,66 V-44 a44,44 0 0 1 88,0 V66 z", "#4c3868", stroked("#6c5c9c", 5)) + bar(-52, 62, 104, 32, pin) + curve("M-16,60 V-10 l8,-26 l8,22 l8,-22 l8,26 V60", LAMP, 7) + curve("M-16,-10 l8,-26 l8,22 l8,-22 l8,26", LAMP_CORE, 3)
    moth = paired(plate("4,-6 56,-38 62,2 8,8", "#8c7ca0") + plate("6,6 46,10 30,40 4,20", "#6c5c8c") + circle(40, -12, 8, chip) + curve("M2,-22 q4,-18 18,-20", "#8c7ca0", 3)) + ellipse(0, 2, 9, 27, "#a898b0")
    region.save("back_bug", FRAME, board + moved(-64, 0, valve) + turned(-50, 76, -14, moth) + curve("M150,70 q-60,24 -44,-30", pin, 4, ' stroke-dasharray="6 12"'))

    # What it all runs on.
    wheel = groove("-56,94 0,-4 56,94", 9, pin) + "".join(turned(a, 0, -4, box(-80, -2, 160, 4, "#38307a")) for a in range(0, 180, 30)) + circle(0, -4, 82, "none", stroked("#6c5c9c", 9))
    back, belly = ellipse(-4, 42, 36, 23, "#a8805c"), ellipse(0, 54, 22, 9, "#c8b090")
    paws = groove("-24,60 -38,68", 6, "#a8805c") + groove("18,62 34,66", 6, "#a8805c")
    head = circle(28, 32, 17, "#b8946c") + circle(20, 15, 7, "#a8805c") + circle(34, 28, 3.5, dark)
    hamster = paws + back + head + belly
    region.save("back_hamster", FRAME, board + curve("M-50,-4 H50 Q70,-4 70,30 T112,70 V0", "#7a3878", 6) + moved(-50, 0, wheel + hamster) + bar(100, -22, 24, 24, pin) + circle(112, -44, 26, LAMP) + circle(112, -44, 14, LAMP_CORE))


for draw in (desert, forest, station, cyber):
    draw()
