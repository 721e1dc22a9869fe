#!/usr/bin/env python3
"""Draws what abilities throw, raise and leave on the ground. Areas have a radius of 2 units."""
import math
from random import Random

from effects import arc
from plates import CORE, CYAN, FIRE, INK, IVORY, RIM, WOOD, YELLOW, groove, plate
from svg import at, circle, inked, line, polygon, save, star

RADIUS = 192
AREA = (-RADIUS - 20, -RADIUS - 20, 2 * RADIUS + 40, 2 * RADIUS + 40)
ICE, DEEP_ICE, MINT = "#bfe9f5", "#6fb8dc", "#7dff9a"


def soft_disc(color, middle, edge):
    return (f'<defs><radialGradient id="g"><stop offset="35%" stop-color="{color}" stop-opacity="{middle}"/>'
            f'<stop offset="94%" stop-color="{color}" stop-opacity="{edge}"/>'
            f'<stop offset="100%" stop-color="{color}" stop-opacity="0"/></radialGradient></defs>\n'
            + circle(0, 0, RADIUS + 8, "url(#g)"))


def frost_ring():
    """Icicles that point outwards, on a breath of rime."""
    rng, spikes = Random(3), ""
    for i in range(30):
        angle = 2 * math.pi * i / 30
        tip, half = RADIUS + (10 if i % 2 else -10) + rng.uniform(-5, 5), 0.075
        root, waist = tip - rng.uniform(62, 84), tip - 44
        spikes += polygon([at(angle, root), at(angle - half, waist), at(angle, tip), at(angle + half, waist)], DEEP_ICE)
        spikes += polygon([at(angle, root), at(angle - half, waist), at(angle, tip)], CORE if i % 2 else ICE)
    save("decal_frost_ring", AREA, soft_disc(ICE, 0.05, 0.4) + spikes)


def lightning():
    """It comes down on the pivot."""
    for frame, width in enumerate((0.5, 1.2, 0.8, 0.35)):
        rng = Random(21 + frame // 2)
        way = [(0.0, 0.0)] + [((-1) ** i * rng.uniform(12, 40), -i * 52.0 - rng.uniform(0, 20)) for i in range(1, 9)]
        fork = [way[4], (way[4][0] + 46, way[4][1] + 40), (way[4][0] + 34, way[4][1] + 76), (way[4][0] + 62, way[4][1] + 120)]
        glow = ""
        for color, part in ((RIM, 1.0), (CYAN, 0.62), (CORE, 0.32)):
            for i in range(8):  # thinner towards the sky
                glow += line(way[i:i + 2], color, 22 * width * part * (1 - i / 10))
            glow += line(fork, color, 9 * width * part)
            glow += polygon(star(Random(frame), 62 * width * part, 8, 0.45), color)
        save(f"fx_lightning_{frame}", (-84, -450, 200, 534), glow=glow)


def shots():
    for frame in range(3):
        rng = Random(frame)
        tail = [(4.0, 0.0)] + [(-12.0 * i, (-1) ** (i + frame) * rng.uniform(4, 9)) for i in range(1, 5)]
        glow = line(tail, RIM, 7) + line(tail[:4], CYAN, 4)
        glow += polygon(star(rng, 19, 4, 0.4, 6, 0, turn=frame * 0.5), CYAN) + circle(6, 0, 6, CORE)
        save(f"shot_spark_{frame}", (-56, -22, 86, 44), glow=glow)

        glow = ""
        for color, size in ((FIRE, 1.0), (YELLOW, 0.68), ("#fff6d8", 0.36)):
            lick = [rng.uniform(-8, 8) for _ in range(3)]
            shape = [(20, 0), (14, -14), (0, -19), (-36 + lick[0], -15), (-24, -7), (-66 + lick[1], 0),
                     (-26, 8), (-40 + lick[2], 16), (0, 19), (14, 14)]
            glow += polygon([(x * size + 4 * (1 - size), y * size) for x, y in shape], color)
        save(f"shot_fireball_{frame}", (-78, -24, 104, 48), glow=glow)

    save("shot_letter", (-64, -22, 94, 44),
         inked(plate("-24,-16 24,-16 24,16 -24,16", IVORY) + groove("-24,-16 0,5 24,-16") + circle(0, 5, 5, RIM)),
         line([(-58, -8), (-32, -8)], CYAN, 4) + line([(-50, 8), (-32, 8)], CYAN, 4))


def fence():
    """Garden pickets with a live wire. The far half is drawn behind the mecha, the near half before it."""
    for name, turns in (("far", range(13, 24)), ("near", range(0, 13))):
        feet = sorted((at(2 * math.pi * i / 24, RADIUS) for i in turns), key=lambda foot: foot[1])
        pickets = "".join(polygon([(x - 8, y), (x - 8, y - 40), (x, y - 52), (x + 8, y - 40), (x + 8, y)], IVORY)
                          + polygon([(x - 8, y), (x - 8, y - 9), (x + 8, y - 9), (x + 8, y)], WOOD) for x, y in feet)
        side = -1 if name == "far" else 1
        wire = [at(side * math.pi * i / 48, RADIUS + (3 if i % 2 else -3), 0, -26) for i in range(49)]
        top = -RADIUS - 60 if name == "far" else -60
        save(f"prop_fence_{name}", (-RADIUS - 16, top, 2 * RADIUS + 32, RADIUS + 68), inked(pickets),
             line(wire, RIM, 5) + line(wire, CORE, 2))
    save("decal_lawn", AREA, soft_disc("#6fb14a", 0.2, 0.42))


def repair_field():
    dashes = "".join(line([at(2 * math.pi * (i + k / 8) / 12, RADIUS) for k in range(6)], MINT, 8) for i in range(12))
    cross = plate("-20,-60 20,-60 20,-20 60,-20 60,20 20,20 20,60 -20,60 -20,20 -60,20 -60,-20 -20,-20", MINT, ' opacity="0.45"')
    save("decal_repair_field", AREA, soft_disc(MINT, 0.1, 0.3) + dashes + cross)


def mist():
    save("decal_mist", AREA, soft_disc(DEEP_ICE, 0.34, 0.42))
    save("decal_wisp", (-64, -64, 128, 128),
         '<defs><radialGradient id="g"><stop offset="20%" stop-color="#ffffff"/>'
         '<stop offset="100%" stop-color="#ffffff" stop-opacity="0"/></radialGradient></defs>\n' + circle(0, 0, 62, "url(#g)"))


def snowman():
    """Its hat is a bucket, as the works have no others."""
    dots = "".join(circle(x, y, r, INK, ' stroke="none"') for x, y, r in ((7, -78, 3.4), (22, -79, 3.4), (10, -48, 3), (10, -34, 3)))
    save("prop_snowman", (-52, -128, 104, 140),
         inked(line([(-28, -44), (-46, -62)], WOOD, 5) + line([(28, -44), (46, -58)], WOOD, 5) + circle(0, -28, 33, IVORY) + circle(0, -74, 23, IVORY)
               + plate("-21,-92 21,-92 15,-122 -15,-122", "#e0492f") + plate("13,-80 44,-69 13,-61", "#f08a3c")) + dots)
    save("shot_snowball", (-42, -16, 60, 32), inked(circle(0, 0, 10, CORE)), line([(-34, -4), (-14, -4)], ICE, 3) + line([(-28, 5), (-14, 5)], ICE, 3))


if __name__ == "__main__":
    frost_ring()
    lightning()
    arc("fx_current", 24, 4, 90)  # a unit high, as arcs between actors are drawn
    shots()
    fence()
    repair_field()
    mist()
    snowman()
