#!/usr/bin/env python3
"""Draws what the skills of armors and engines throw, swing and leave behind into content/art.

Round things are drawn with a radius of 240, and are scaled to their colliders where they are used.
"""
import math
from random import Random

from effects import smooth
from plates import *
from svg import INK, at, circle, inked, line, polygon, save, star

RADIUS = 240
ROUND = (-264, -264, 528, 528)
PLASMA = ((RIM, 1.0), (CYAN, 0.6), (CORE, 0.26))  # from the rim to the core, and how wide each is
BLAZE = ((FIRE, 1.0), (YELLOW, 0.64), ("#fff6d8", 0.32))
NIGHT = "#1b1440"


def faint(alpha):
    return f' opacity="{alpha:.2f}"'


def hoop(radius, color, width, more=""):
    return circle(0, 0, radius, "none", f' stroke="{color}" stroke-width="{width:.1f}"{more}')


def haze(color, stops):
    """A disc whose alpha changes on the way out: pairs of percent and alpha."""
    marks = "".join(f'<stop offset="{percent}%" stop-color="{color}" stop-opacity="{alpha}"/>'
                    for percent, alpha in stops)
    return (f'<defs><radialGradient id="haze" cx="50%" cy="50%" r="50%">{marks}</radialGradient></defs>\n'
            + circle(0, 0, RADIUS, "url(#haze)"))


def crescent(begin, end, radius, thick, steps=24):
    """Pointed at both ends, thickest towards the second."""
    parts = [i / steps for i in range(steps + 1)]
    return ([at(begin + (end - begin) * t, radius) for t in parts]
            + [at(begin + (end - begin) * t, radius - thick * math.sin(math.pi * t ** 1.6)) for t in parts[::-1]])


def aiming():
    ticks = "".join(line([at(i * math.pi / 12, 232), at(i * math.pi / 12, 240)], CYAN, 2) for i in range(24))
    save("decal_skill_reach", ROUND, haze(RIM, ((0, 0.02), (80, 0.06), (100, 0.2))) + hoop(RADIUS, CYAN, 2) + ticks)
    corners = "".join(line([at(turn + k * 0.17, 52) for k in range(-3, 4)], color, width)
                      for color, width in ((INK, 13), (CYAN, 7)) for turn in (math.pi * (i + 0.5) / 2 for i in range(4)))
    save("decal_skill_cursor", (-64, -64, 128, 128), corners + circle(0, 0, 11, INK) + circle(0, 0, 8, CORE))


def waves():
    """A shove and an electric pulse, both ending at the full radius."""
    for frame in range(6):
        t = frame / 5
        radius = RADIUS * (1 - 0.62 * (1 - t) ** 2.4) - 6
        thick = 44 * (1 - t) ** 1.3 + 3
        rng = Random(3)
        wave = ""
        for color, part in BLAZE:
            wave += hoop(radius - thick * part / 2, color, thick * part)
        for i in range(16):
            angle, length = 2 * math.pi * (i + rng.uniform(-0.3, 0.3)) / 16, rng.uniform(40, 90) * (1 - t * 0.8)
            tip = radius - thick - 4
            wave += polygon([at(angle - 0.035 * (1.2 - t), tip), at(angle + 0.035 * (1.2 - t), tip),
                             at(angle, max(tip - length, 10))], YELLOW)
        save(f"fx_wave_{frame}", ROUND, glow=wave)

        rng = Random(20 + frame)
        bolts = [[at(2 * math.pi * i / 44, radius - 10 + rng.uniform(-11, 11)) for i in range(44)]]
        bolts[0].append(bolts[0][0])
        for i in range(7 if frame < 4 else 0):
            angle = 2 * math.pi * (i + rng.uniform(0, 0.7)) / 7
            bolts.append([at(angle + rng.uniform(-14, 14) / (radius * far), radius * far)
                          for far in (0.2 + 0.5 * t + (0.76 - 0.5 * t) * k / 5 for k in range(6))])
        save(f"fx_pulse_{frame}", ROUND,
             glow="".join(line(bolt, color, (13 - 9 * t) * part) for color, part in PLASMA for bolt in bolts))


def collection_point():
    """A magnet, and the whirl below it."""
    save("shot_magnet", (-48, -46, 100, 92), inked(
        plate("20,-38 -14,-38 -34,-26 -42,0 -34,26 -14,38 20,38 20,14 -8,14 -16,8 -16,-8 -8,-14 20,-14", RED)
        + plate("-42,0 -34,26 -14,38 20,38 20,26 -12,26 -26,18", WINE)
        + bar(18, -39, 22, 26, IVORY, 3) + bar(18, 13, 22, 26, IVORY, 3)),
        "".join(bar(39, y, 7, 20, CYAN, 2) for y in (-36, 16)))

    def arm(turn, width):
        way = [(turn + 2.9 * (1 - t) ** 1.5, 22 + 212 * t, width * math.sin(math.pi * t ** 0.8))
               for t in (i / 28 for i in range(29))]
        return ([at(angle, far + half) for angle, far, half in way]
                + [at(angle, far - half) for angle, far, half in way[::-1]])

    arms = ""
    for i in range(5):
        turn = 2 * math.pi * i / 5
        arms += (polygon(arm(turn, 22), BLUE_DARK, faint(0.45)) + polygon(arm(turn, 9), RIM, faint(0.6))
                 + polygon(arm(turn, 2.6), CORE, faint(0.85)) + polygon(arm(turn + 0.6, 2.4), CYAN, faint(0.45)))
    save("decal_whirl", ROUND, haze(NIGHT, ((0, 0.95), (30, 0.7), (85, 0.34), (100, 0.22))) + arms)
    arrows = "".join(line([at(turn - 0.04, 234), at(turn, 224), at(turn + 0.04, 234)], CORE, 3)
                     for turn in (math.pi * i / 8 for i in range(16)))
    save("decal_whirl_rim", ROUND, hoop(RADIUS, CYAN, 2.5) + arrows)
    save("fx_horizon", (-84, -84, 168, 168), glow="".join(
        polygon(crescent(turn, turn + 2.6, 72, 17 * part), color)
        for color, part in PLASMA for turn in (0, 2.1, 4.2)))


def rush():
    """The air that the mecha pushes ahead of itself, along +x."""
    for frame in range(3):
        rng = Random(frame)
        glow = ""
        for color, part in PLASMA:
            for side in (-1, 1):
                tail = -70 - rng.uniform(0, 30)
                glow += polygon([(122, 0), (104, side * 42), (58, side * 80), (-6, side * 100),
                                 (tail * part - 10, side * 106), (-4, side * (100 - 12 * part)),
                                 (58 - 14 * part, side * (80 - 18 * part)),
                                 (104 - 30 * part, side * (42 - 8 * part)), (122 - 40 * part, 0)], color)
        for y in (-72, -38, 38, 72):
            x = rng.uniform(-90, -40)
            glow += polygon([(x, y - 3), (x + 12, y), (x, y + 3), (x - rng.uniform(60, 100), y)], CYAN)
        save(f"fx_bow_{frame}", (-200, -116, 332, 232), glow=glow)


def fortress():
    """The load of the Packsaddle, stood up to either side of it, and what it keeps out."""
    save("prop_pavise", (-34, -112, 68, 120), inked(
        plate("-26,-90 -14,-104 14,-104 26,-90 28,2 -28,2", WOOD) + plate("-26,-90 -14,-104 14,-104 26,-90", AMBER)
        + groove("-9,-88 -9,0", 3, WOOD_DARK) + groove("9,-88 9,0", 3, WOOD_DARK)
        + bar(-30, -70, 60, 13, STEEL, 3) + bar(-31, -26, 62, 13, STEEL, 3)), bar(-7, -51, 14, 16, CYAN, 3))
    cells = ""
    for row in range(-4, 5):
        for column in range(-4, 5):
            x, y = (column + row % 2 / 2) * 62, row * 54
            if 120 < math.hypot(x, y) < 208:
                cells += polygon([at(math.pi * (i + 0.5) / 3, 31, x, y) for i in range(6)], CYAN,
                                 faint(0.1 + 0.16 * ((row * 2 + column) % 3 == 0)))
    save("decal_dome", ROUND, haze(RIM, ((0, 0), (65, 0.04), (100, 0.4))) + cells + hoop(RADIUS, CYAN, 6)
         + polygon(crescent(-2.7, -1.5, 222, 14), CORE, faint(0.7)))


def fire():
    """One puff of the Firebox's breath, along +x, and the ring that the Flatiron leaves."""
    for frame in range(7):
        t = frame / 6
        size = 26 + 50 * smooth(t * 1.25)
        rng = Random(8 + frame)
        colors = BLAZE if frame < 4 else ((RED, 1.0), (ORANGE, 0.62), (YELLOW, 0.28))
        glow = ""
        for color, part in colors:
            balls = Random(4)
            for i in range(6):
                x, y = at(i * 1.047 + t * 1.4, size * (0.42 + 0.3 * smooth(t * 2 - 1)))
                left = 1 - smooth((t - 0.55) / balls.uniform(0.5, 0.75))
                glow += polygon(star(rng, size * 0.62 * part * left, 7, 0.8, x * (0.5 + 0.5 * part) + 8, y * (0.5 + 0.4 * part)), color)
            if frame < 5:
                glow += polygon([(0, -size * 0.6 * part), (-size * 1.5 * part, 0), (0, size * 0.6 * part), (size * 0.5, 0)], color)
        save(f"fx_breath_{frame}", (-122, -100, 226, 200), glow=glow)

    for frame in range(4):
        glow = ""
        for i in sorted(range(26), key=lambda i: math.sin(2 * math.pi * i / 26)):
            x, y = at(2 * math.pi * i / 26, RADIUS - 22)
            beat = 2 * math.pi * (frame / 4 + i * 0.37)
            for color, part in BLAZE:
                tall, wide = (62 + 16 * math.sin(beat)) * part, 24 * part
                glow += polygon([(x - wide, y), (x - wide * 0.8, y - tall * 0.45), (x + 9 * math.cos(beat), y - tall),
                                 (x + wide * 0.9, y - tall * 0.4), (x + wide, y), (x, y + wide * 0.5)], color)
        save(f"fx_fire_ring_{frame}", (-264, -310, 528, 560), glow=glow)
    save("decal_embers", ROUND, haze(FIRE, ((0, 0.16), (70, 0.26), (92, 0.5), (100, 0))))


def umbrella():
    """Folded and open, its crook at the pivot and its tip 300 along x."""
    crook = groove("40,0 0,0 -14,8 -12,22 2,24", 15) + groove("40,0 0,0 -14,8 -12,22 2,24", 8, WOOD)
    tip = plate("266,-6 300,0 266,6", STEEL)
    save("shot_umbrella", (-26, -36, 334, 72), crook + inked(
        bar(34, -5, 40, 10, STEEL, 2) + tip + plate("62,-24 84,-16 66,-8 82,0 64,8 84,16 62,26 130,25 272,5 272,-5 130,-25", RED)
        + plate("66,-8 130,-9 272,-2 272,2 130,8 64,8 82,0", IVORY) + bar(128, -27, 16, 54, AMBER, 3)))
    ribs = (-112, -68, -22, 22, 68, 112)
    cloth = "".join(plate(f"196,{a} 206,{(a + b) / 2} 196,{b} 240,{b * 0.8} 266,{b * 0.4} 274,0 266,{a * 0.4} 240,{a * 0.8}",
                          IVORY if i % 2 else RED) for i, (a, b) in sorted(enumerate(zip(ribs, ribs[1:])), key=lambda rib: -abs(rib[0] - 2)))
    save("shot_umbrella_open", (-26, -124, 334, 248), crook + groove("150,0 200,-66", 5) + groove("150,0 200,66", 5)
         + inked(bar(34, -5, 176, 10, STEEL, 2) + tip + cloth), "".join(circle(195, y, 5, CYAN) for y in ribs))
    for frame in range(4):
        t = frame / 3
        glow = ""
        for color, part in PLASMA:
            for side, reach, out in ((-1, 330, 62), (1, 330, 62), (-1, 240, 84), (1, 240, 84)):
                tail = 20 + (reach - 90) * t
                glow += polygon([(reach, side * out * (0.1 if reach > 300 else 0.6)), (tail, side * out),
                                 ((reach + tail) / 2 + 30, side * (out * (0.55 if reach > 300 else 0.8) - 15 * part * (1.1 - t)))], color)
        save(f"fx_thrust_{frame}", (0, -96, 344, 192), glow=glow)


def soot():
    """The Stove goes up in smoke, its feet at the pivot."""
    for frame in range(8):
        t = frame / 7
        rng = Random(9)
        puffs, sparks = [], ""
        for i in range(18):
            height, side = rng.uniform(0.05, 1), rng.uniform(-1, 1)
            size = rng.uniform(34, 54) * smooth(t * 3 + 0.45) * (1 - smooth((t - 0.3) / (0.45 + 0.32 * height)))
            puffs.append((side * (46 + 56 * smooth(t * 1.5)) * (1.15 - 0.6 * height), -height * (150 + 130 * t) - 14, size))
        body = "".join(circle(x - size * shift * 0.3, y - size * shift, size * part, color)
                       for color, part, shift in (("#4a4258", 1, 0), ("#6f6078", 0.78, 0.16), ("#a394a0", 0.42, 0.42))
                       for x, y, size in puffs if size > 4)
        for i in range(12):
            x, y, size = rng.uniform(-1, 1) * (50 + 80 * t), -rng.uniform(10, 170) - 150 * t, rng.uniform(5, 10) * (1.1 - t)
            sparks += polygon([(x - size * 0.6, y), (x, y - size * 1.4), (x + size * 0.6, y), (x, y + size * 1.4)], (YELLOW, FIRE)[i % 2])
        save(f"fx_puff_soot_{frame}", (-160, -350, 320, 400), body, sparks)


def tow_hook():
    save("shot_hook", (-24, -44, 108, 88), inked(
        plate("8,-10 34,-14 48,-34 66,-32 78,-14 76,12 60,32 36,36 22,22 42,20 56,8 56,-8 44,6 8,10", STEEL)
        + plate("76,12 60,32 36,36 22,22 42,20 56,8", GUNMETAL) + bar(-16, -16, 32, 32, ORANGE, 7)), circle(0, 0, 6, CYAN))
    save("decal_chain", (0, -14, 48, 28), inked(
        bar(4, -11, 30, 22, STEEL, 7) + bar(-20, -4, 32, 8, ASH, 3) + bar(26, -4, 34, 8, ASH, 3)))


def saw():
    """A blade whose teeth are too quick to be seen but for a few."""
    teeth = [point for i in range(12) for point in (at(math.pi * i / 6, 62), at(math.pi * (i + 0.1) / 6, 84), at(math.pi * (i + 0.6) / 6, 76))]
    save("shot_saw", (-100, -100, 200, 200), inked(
        polygon(teeth, STEEL) + circle(0, 0, 52, IVORY) + "".join(polygon(crescent(turn, turn + 1.7, 46, 17), RED) for turn in (0, math.pi))
        + circle(0, 0, 18, IRON)),
        "".join(polygon(crescent(turn, turn + 1.7, 95, 10 * part), color) for color, part in PLASMA for turn in (1, 1 + math.pi))
        + circle(0, 0, 8, CYAN))


def cleave():
    """One stroke of a very large kitchen knife, around the pivot and towards +x."""
    for frame, (begin, end, thick) in enumerate(((-1.6, -0.3, 40), (-1.6, 1.0, 96), (-1.2, 1.6, 110), (-0.2, 1.7, 52), (0.8, 1.75, 16))):
        glow = "".join(polygon(crescent(begin, end, RADIUS - 5 * (1 - part), thick * part), color) for color, part in PLASMA)
        if frame < 4:
            glow += polygon(crescent(begin + 0.1, end - 0.5, RADIUS - thick - 16, 9), CYAN)
        save(f"fx_cleave_{frame}", (-64, -254, 320, 508), glow=glow)


def jaws():
    """Lid and pail of a very large bin, hinged at the pivot and biting along +x."""
    def teeth(y, way, xs):
        return "".join(plate(f"{x - 17},{y} {x + 17},{y} {x + 3},{y + way * 36}", IVORY) for x in xs)

    save("shot_jaw_upper", (-22, -100, 270, 138), inked(
        teeth(-8, 1, (78, 120, 162, 204)) + bar(96, -90, 56, 24, IRON, 6)
        + plate("0,-10 22,-48 76,-72 176,-72 222,-48 236,-10", GREEN) + plate("30,-48 76,-72 176,-72 214,-50", "#9ad36a")
        + bar(-4, -22, 246, 20, STEEL, 5) + plate("150,-54 204,-44 208,-28 152,-30", GLASS)),
        plate("158,-48 200,-40 202,-33 159,-35", CYAN))
    save("shot_jaw_lower", (-22, -36, 270, 120), inked(
        teeth(8, -1, (58, 99, 141, 183, 220)) + plate("4,10 232,10 214,58 176,74 62,74 22,52", "#4d7a4e")
        + "".join(groove(f"{x},28 {x},62") for x in (70, 104, 138, 172)) + bar(-4, 2, 246, 20, GUNMETAL, 5) + circle(2, 0, 18, AMBER)))


if __name__ == "__main__":
    for draw in (aiming, waves, collection_point, rush, fortress, fire, umbrella, soot, tow_hook, saw, cleave, jaws):
        draw()
