#!/usr/bin/env python3
"""Draws shots, beams, blades and what they throw around into content/Projectiles/Art.

Shots fly along +x and have their pivot near the nose, where they hit. What is drawn in the colours
of fire takes other colours from palettes.
"""
import math
from random import Random

from plates import (AMBER, ASH, BLUE, GLASS, GUNMETAL, IRON, IVORY, RED, STEEL, bar,
                    groove, plate, write)
from svg import at, circle, document, ellipse, inked, line, polygon, star

FIRE = ("#f0602b", "#ffd84a", "#fff6d8")
PLASMA = ("#2fc4ea", "#5cf2ff", "#e8ffff")
DEEP_PLASMA = ("#1f8fe0", "#5cf2ff", "#ffffff")  # holds its own on sand
LIME = ("#3f9a3a", "#d4ff6a", "#fbffe0")
WHITE = "#ffffff"


def save(name, box, plates="", glow="", ends=0):
    """The ends of a beam stay as they are when it is stretched."""
    write(f"Projectiles/Art/{name}", document(box, inked(plates, 3) if plates else "", glow, (ends, 0, ends, 0)))


def layered(colors, draw, parts=(1, 0.66, 0.36)):
    """Rim, body and core: the same shape three times, each smaller than the last."""
    return "".join(draw(color, part) for color, part in zip(colors, parts))


def faint(alpha):
    return f' opacity="{alpha:.2f}"'


def hoop(radius, color, width, alpha=1.0):
    return circle(0, 0, radius, "none", f' stroke="{color}" stroke-width="{width:.1f}"' + faint(alpha))


def bow(radius, half_angle, x=0.0):
    return [at(half_angle * (i / 8 - 1), radius, x) for i in range(17)]


def streak(colors, length, width):
    def draw(color, part):
        half, nose = width / 2 * part, 4 + 10 * part
        return polygon([(-length * (0.25 + 0.75 * part), 0), (-length * 0.2, -half), (nose - 12, -half),
                        (nose, 0), (nose - 12, half), (-length * 0.2, half)], color)
    return layered(colors, draw)


def bullets():
    save("fang", "-122 -15 140 30", glow=streak(DEEP_PLASMA, 118, 25))
    barbs = "".join(line([(x - 14, -15), (x, 0), (x - 14, 15)], FIRE[1], 4) for x in (-38, -66))
    save("fang_hot", "-142 -20 160 40", glow=barbs + streak(FIRE, 138, 26))
    save("tracer", "-82 -10 100 20", glow=streak(FIRE, 78, 17))
    save("pellet", "-56 -13 70 26", glow=polygon([(-54, 0), (0, -9), (0, 9)], DEEP_PLASMA[0])
         + layered(DEEP_PLASMA, lambda color, part: circle(0, 0, 11 * part, color), (1, 0.75, 0.5)))
    save("tack", "-74 -24 92 48",
         plate("-44,-4 2,-3 14,0 2,3 -44,4", IVORY) + bar(-58, -9, 18, 18, RED, 3)
         + bar(-44, -14, 9, 28, RED, 3) + bar(-68, -19, 12, 38, RED, 4),
         plate("-30,-1.5 14,0 -30,1.5", PLASMA[2]))
    corners = "".join(line([(x * 15 - 8, y * 5), (x * 15 - 8, y * 13), (x * 7 - 8, y * 13)], PLASMA[1], 4)
                      for x in (-1, 1) for y in (-1, 1))
    save("snapshot", "-84 -18 102 36", glow=polygon([(-82, 0), (-24, -7), (-24, 7)], PLASMA[0], faint(0.7))
         + corners + circle(-8, 0, 6, WHITE))
    rays = layered((PLASMA[0], PLASMA[2], WHITE), lambda color, part: polygon(
        [(-170 * part - 16, 0), (-30, -9 * part), (-16, -46 * part), (-4, -9 * part), (28 * part - 4, 0),
         (-4, 9 * part), (-16, 46 * part), (-30, 9 * part)], color), (1, 0.75, 0.5))
    save("flash", "-190 -50 220 100", glow=rays)
    for frame, spread in enumerate((15, 8)):
        wings = "".join(ellipse(-4, side * spread * 0.7, 10, spread * 0.42, LIME[2], faint(0.65))
                        for side in (-1, 1))
        save(f"firefly_{frame}", "-24 -20 44 40",
             glow=wings + layered(LIME, lambda color, part: ellipse(-2, 0, 15 * part, 10 * part, color)))
    save("kernel", "-20 -18 40 36", plate("-15,-4 -4,-13 9,-12 15,0 9,12 -4,13 -15,4", AMBER)
         + plate("-15,-4 -7,-5 -7,5 -15,4", IVORY))
    save("bean", "-40 -14 58 28", ellipse(0, 0, 14, 10, AMBER) + ellipse(3, -3, 6, 3, FIRE[2]), polygon([(-38, 0), (-10, -6), (-10, 6)], FIRE[0])
         + polygon([(-24, 0), (-10, -3), (-10, 3)], FIRE[1]))
    save("pot", "-36 -36 72 64", bar(-32, -8, 64, 9, IRON, 3) + bar(-23, -14, 46, 36, STEEL, 7)
         + plate("-23,6 23,6 23,15 16,22 -16,22 -23,15", GUNMETAL) + bar(-26, -21, 52, 10, IVORY, 4)
         + bar(-5, -31, 10, 11, RED, 3), circle(0, 2, 5, FIRE[1]))


def mail():
    for frame, reach in enumerate((46, 62)):
        def jet(colors, x):
            return layered(colors, lambda color, part: polygon(
                [(x, -10 * part), (x - reach * (0.3 + 0.7 * part), 0), (x, 10 * part)], color))
        save(f"parcel_{frame}", "-128 -26 148 52",
             plate("-66,-22 -44,-12 -44,12 -66,22 -60,0", RED) + bar(-58, -14, 52, 28, "#d9a468", 3)
             + groove("-32,-14 -32,14", 4, IVORY) + groove("-56,0 -8,0", 4, IVORY)
             + plate("-8,-15 4,-11 16,0 4,11 -8,15", RED), jet(FIRE, -62))
        save(f"letter_{frame}", "-100 -20 118 40",
             plate("-34,-14 2,-14 14,0 2,14 -34,14", IVORY) + groove("-34,-14 -12,0 -34,14", 2.5)
             + circle(-12, 0, 6, RED), jet(PLASMA, -36))


def beams():
    """48 high, so that the width of the image is the width of the beam."""
    def beam(name, colors, parts, frames=(1, 0.84, 0.93)):
        for frame, pulse in enumerate(frames):
            def draw(color, part):
                half = 24 * part * pulse
                return polygon([(0, 0), (4, -half * 0.6), (16, -half), (84, -half), (96, -half * 0.5),
                                (96, half * 0.5), (84, half), (16, half), (4, half * 0.6)], color)
            save(f"{name}_{frame}", "0 -24 96 48", glow=layered(colors, draw, parts), ends=24)

    beam("beam", FIRE, (1, 0.7, 0.36))
    beam("tube", (PLASMA[0], PLASMA[2], WHITE), (1, 0.8, 0.5))
    beam("prism", ("#a08aff", PLASMA[1], WHITE), (1, 0.62, 0.3))
    save("chimes", "0 -48 144 96", glow=line(bow(120, 0.33, -40), FIRE[1], 9)
         + line(bow(120, 0.3, -40), FIRE[2], 4))
    for frame in range(3):
        rng = Random(frame)
        save(f"glint_{frame}", "-48 -48 96 96", glow=layered(FIRE, lambda color, part: polygon(
            star(rng, 46 * part, 4 + frame, 0.34, turn=frame * 0.5), color), (1, 0.74, 0.48)))


def blades():
    def moon(radius, begin, end, thick, color):
        steps = [i / 24 for i in range(25)]
        angles = [begin + (end - begin) * s for s in steps]
        inner = [at(a, radius - thick * math.sin(math.pi * s ** 1.7)) for a, s in zip(angles, steps)]
        return polygon([at(a, radius) for a in angles] + inner[::-1], color)

    # From above to below, around the pivot; it reaches two units.
    for frame, (begin, end, thick) in enumerate(((-1.35, 0.1, 50), (-1.3, 1.15, 84), (-0.6, 1.35, 46),
                                                 (0.35, 1.42, 14))):
        save(f"slash_{frame}", "0 -196 200 392",
             glow=layered(FIRE, lambda color, part: moon(192, begin, end, thick * part, color)))
    for frame, (tail, tip, half) in enumerate(((10, 190, 20), (0, 300, 44), (110, 306, 24), (220, 308, 8))):
        save(f"thrust_{frame}", "0 -50 312 100", glow=layered(FIRE, lambda color, part: polygon(
            [(tip - (tip - tail) * part, 0), (tip - 70 * part, -half * part), (tip, 0),
             (tip - 70 * part, half * part)], color)))
    for frame in range(3):
        teeth = ""
        for i in range(9):
            angle = 2 * math.pi * (i + frame / 3) / 9
            teeth += polygon([at(angle - 0.5, 58), at(angle, 84), at(angle + 0.04, 58)], PLASMA[1])
        save(f"teeth_{frame}", "-88 -88 176 176", glow=circle(0, 0, 58, PLASMA[0], faint(0.22)) + teeth
             + hoop(58, PLASMA[0], 9) + hoop(59, PLASMA[2], 4))


def waves():
    """What hurts is drawn as its collider: true circles, of two units."""
    save("wave", "-200 -200 400 400", glow=circle(0, 0, 190, FIRE[0], faint(0.12)) + hoop(166, FIRE[0], 40, 0.22)
         + hoop(183, FIRE[0], 18) + hoop(186, FIRE[1], 10) + hoop(188, FIRE[2], 4))
    save("gong", "-200 -200 400 400", glow="".join(
        hoop(radius, FIRE[0], width + 7, 0.6) + hoop(radius, FIRE[1], width) + hoop(radius, FIRE[2], width * 0.4)
        for radius, width in ((182, 13), (136, 9), (92, 5))))
    save("ding", "0 -64 100 128", glow="".join(
        line(bow(radius, 0.66), PLASMA[0], 10) + line(bow(radius, 0.62), PLASMA[2], 4) for radius in (38, 64, 90)))
    ticks = "".join(line([at(i * math.pi / 2, 104), at(i * math.pi / 2, 160)], PLASMA[2], 7) for i in range(4))
    save("mark", "-168 -168 336 336", glow=circle(0, 0, 140, PLASMA[0], faint(0.14)) + hoop(140, PLASMA[1], 6) + ticks)
    for frame, pulse in enumerate((1, 0.9)):
        def shaft(color, part):
            half = 46 * part * pulse
            return (polygon([(-half * 0.7, -96), (half * 0.7, -96), (half, 0), (-half, 0)], color,
                            faint(1.25 - part * 0.85)))
        save(f"column_{frame}", "-48 -96 96 96", glow=layered((PLASMA[0], PLASMA[2], WHITE), shaft, (1, 0.7, 0.4)))
    for frame in range(4):
        rng = Random(frame)
        save(f"sun_{frame}", "-150 -150 300 300", glow=layered((PLASMA[0], PLASMA[2], WHITE), lambda color, part: polygon(
            star(rng, 146 * part, 14, 0.8, turn=frame * 0.11), color, faint(1.3 - part * 0.8)), (1, 0.76, 0.56)))


def flames():
    """The breath of a spout: tongues that roll outwards, 3.6 units far."""
    for frame in range(6):
        glow = ""
        for color, part, reach in zip(FIRE, (1, 0.68, 0.4), (1, 0.86, 0.56)):
            rng = Random(3)
            for i in range(22):
                t = (i + frame / 6 * 2) % 22 / 22
                size = (10 + 46 * t) * part * min(1, (1 - t) * 6)
                x, y = 10 + 310 * t * reach, rng.uniform(-1, 1) * 46 * t * part * math.cos(frame * 1.05 + i)
                glow += polygon([(x - size * 1.7, y), (x - size * 0.4, y - size * 0.9), (x + size * 0.5, y - size),
                                 (x + size * 0.6, y - size * 0.5), (x + size * 1.3, y - size * 0.2),
                                 (x + size * 0.7, y + size * 0.7), (x - size * 0.3, y + size * 0.9)], color)
        save(f"breath_{frame}", "-12 -96 384 192", glow=glow)


def popping():
    puffs = ((-9, 4, 11), (9, 5, 10), (0, -7, 12))
    save("popcorn", "-24 -24 48 44", "".join(circle(x, y, r, IVORY) for x, y, r in puffs) + circle(1, 4, 4, AMBER))
    for frame, (size, alpha) in enumerate(((0.5, 1), (0.95, 1), (1.05, 0.75), (1.12, 0.3))):
        rng = Random(8)
        balls = [(*at(i * 0.9, 62 * size), rng.uniform(30, 42) * size * (1 - frame * 0.16)) for i in range(7)]
        glow = "".join(circle(x, y, r + 6, FIRE[1], faint(alpha)) for x, y, r in balls)
        glow += "".join(circle(x, y, r, FIRE[2], faint(alpha)) for x, y, r in balls)
        if frame < 3:
            glow += polygon(star(rng, (70, 84, 44)[frame], 8, 0.55), FIRE[1]) + polygon(star(rng, (48, 52, 22)[frame], 8, 0.55), WHITE)
        save(f"pop_{frame}", "-120 -120 240 240", glow=glow)


def litter():
    save("envelope", "-18 -14 36 28", bar(-15, -10, 30, 20, IVORY, 1) + groove("-15,-10 0,2 15,-10", 2))
    save("stamp", "-14 -16 28 32", glow=bar(-11, -13, 22, 26, IVORY, 2) + bar(-6, -8, 12, 16, BLUE, 1))
    save("photo", "-18 -20 36 40", glow=bar(-14, -16, 28, 32, IVORY, 1) + bar(-9, -11, 18, 17, GLASS, 1))
    save("shaving", "-14 -12 28 24", plate("-11,6 -7,-6 4,-9 11,-2 5,-1 1,-4 -3,-1 -4,8", ASH))
    save("note", "-14 -24 32 38", glow=ellipse(-3, 5, 8, 6, FIRE[1]) + line([(4, 4), (4, -19), (13, -12)], FIRE[1], 4))


if __name__ == "__main__":
    bullets()
    mail()
    beams()
    blades()
    waves()
    flames()
    popping()
    litter()
