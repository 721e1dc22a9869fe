#!/usr/bin/env python3
"""Draws the hall's cabin as it is met in the dungeon: falling, shut, and with its door let down."""
from random import Random

from plates import AMBER, GLASS, GUNMETAL, IRON, ORANGE, STEEL, bar
from svg import INK, at, circle, ellipse, inked, line, polygon, save, star

SHADED, STRIPE_SHADED, SOOT = "#7f90aa", "#d0701f", "#5b6a84"
INSIDE, CUSHION = "#2c3147", "#7a4a34"
LAMP, LAMP_CORE, MINT = "#ffb04a", "#fff0c8", "#6fe0ae"
BOX = (-200, -420, 400, 570)
SILL, DOOR_HALF, DOOR_HEIGHT = -14, 80, 222


def mirrored(points, side):
    return [(side * x, y) for x, y in points]


def hull():
    plates = bar(-7, -402, 14, 50, IRON, 3)
    for side, tone, stripe in ((-1, STEEL, ORANGE), (1, SHADED, STRIPE_SHADED)):
        for points, fill in (
                (((0, -368), (58, -330), (112, -236), (128, -92), (112, -14), (0, -4)), tone),
                (((0, -368), (58, -330), (74, -302), (0, -294)), SOOT),
                (((0, -126), (124, -134), (128, -92), (126, -88), (0, -82)), stripe),
                (((98, -84), (146, -50), (168, 8), (114, -8)), GUNMETAL),
                (((140, -6), (182, -2), (186, 14), (134, 12)), IRON)):
            plates += polygon(mirrored(points, side), fill)
    return plates


def door_outline(height, spread):
    """Seen from its hinge, which lies at the pivot. What leans forward is shorter and wider."""
    top, shoulder = DOOR_HALF * spread, 0.82
    half = ((DOOR_HALF, 0), (top, -height * shoulder), (top - 30, -height))
    return list(half) + mirrored(half, -1)[::-1]


def door_outside(height, spread, lit):
    def band(half, low, high, fill):
        return polygon([(-half, -height * low), (half, -height * low),
                        (half * spread - 6, -height * high), (6 - half * spread, -height * high)],
                       fill)

    plates = polygon(door_outline(height, spread), STEEL)
    plates += polygon([(-DOOR_HALF, -height * 0.31), (DOOR_HALF, -height * 0.31),
                       (DOOR_HALF * (1 + spread) / 2, -height * 0.5),
                       (-DOOR_HALF * (1 + spread) / 2, -height * 0.5)], ORANGE)
    plates += band(54, 0.6, 0.88, GLASS)
    if height > 150:
        plates += bar(-26, -height * 0.2, 52, 16, GUNMETAL, 4)
    return plates, band(45, 0.74, 0.85, LAMP_CORE if lit else LAMP)


def door_inside(length):
    """A ramp with treads."""
    plates = polygon(door_outline(-length, 1.08), GUNMETAL)
    for step in range(1, 4):
        plates += bar(-58, length * step / 4.4 - 6, 116, max(8, length / 10), SOOT, 3)
    for side in (-1, 1):
        plates += polygon(mirrored(((66, 4), (80, 0), (86, length * 0.82), (70, length * 0.82)),
                                   side), AMBER)
    return plates


def on_sill(shapes):
    return f'<g transform="translate(0 {SILL})">{shapes}</g>\n'


def beacon(color):
    return circle(0, -404, 11, color) + circle(0, -405, 5, "#ffffff")


def shut(lit):
    plates, window = door_outside(DOOR_HEIGHT, 1, lit)
    return inked(hull() + on_sill(plates)), window.replace("/>", f' transform="translate(0 {SILL})"/>')


def flame(rng):
    glow = ""
    for half, length, color in ((96, 140, "#f0602b"), (66, 100, "#ffd84a"), (34, 58, "#fff6d8")):
        tongues = [(half * (1 - i / 3), length * rng.uniform(0.85, 1) * (1 - abs(3 - i) / 4.5) *
                    (1 if i % 2 else 0.55)) for i in range(1, 6)]
        glow += polygon([(-half, -4), (half, -4)] + tongues, color)
    return glow


def bodies():
    for frame in range(2):
        plates, window = shut(frame)
        save(f"prop_cabin_fall_{frame}", BOX, plates, window + flame(Random(frame)))
        save(f"prop_cabin_shut_{frame}", BOX, plates, window + beacon(MINT if frame else LAMP))

        room = polygon(door_outline(DOOR_HEIGHT, 1), INSIDE)
        room += bar(-48, -178, 96, 132, CUSHION, 16) + bar(-30, -196, 60, 34, CUSHION, 10)
        room += line([(-44, -160), (44, -70)], IRON, 9) + bar(-11, -124, 22, 18, AMBER, 3)
        room += polygon([(-80, 0), (80, 0), (64, -40), (-64, -40)], IRON)
        # Somebody has hung a little fir tree from the ceiling.
        room += line([(58, -196), (58, -176)], INK, 3)
        room += polygon([(58 + 3 * frame, -180), (73 + 5 * frame, -146), (45 + 5 * frame, -144)],
                        "#6f9f5a")
        ceiling = polygon([(-34, -230), (34, -230), (28, -220), (-28, -220)], LAMP_CORE)
        save(f"prop_cabin_open_{frame}", BOX, inked(hull() + on_sill(room)),
             ceiling + (beacon(MINT) if frame else ""))


def doors():
    box = (-110, -232, 220, 380)
    for frame, (height, spread) in enumerate(((DOOR_HEIGHT, 1), (186, 1.06), (96, 1.14))):
        plates, window = door_outside(height, spread, True)
        save(f"prop_cabin_door_{frame}", box, inked(plates), window)
    for frame, length in ((3, 70), (4, 132)):
        save(f"prop_cabin_door_{frame}", box, inked(door_inside(length)))


def ground():
    rng = Random(5)
    soot = ' opacity="0.3"'
    crater = polygon(star(rng, 130, 13, 0.72, stretch=2), "#140f28", soot)
    crater += ellipse(0, 0, 180, 72, "#140f28", ' opacity="0.4"')
    for crack in range(9):
        angle = crack * 0.7 + rng.uniform(-0.15, 0.15)
        way = [at(angle + rng.uniform(-0.12, 0.12), far) for far in (150, 195, 235, 275)]
        crater += line([(x, y * 0.52) for x, y in way], "#140f28", 5, ' opacity="0.5"')
    save("decal_cabin_crater", (-290, -156, 580, 312), crater)

    rocks = ""
    for x, y, size, fill in ((6, -10, 30, "#6a6474"), (-30, 6, 19, "#7d7786"), (24, 18, 14, "#7d7786")):
        rocks += polygon(star(rng, size, 3, 0.85, x, y, 1.2, rng.random()), fill)
    save("prop_cabin_rocks", (-60, -46, 120, 86), inked(rocks))

    chevron = [(0, -34), (44, 4), (44, 30), (0, -4), (-44, 30), (-44, 4)]
    save("prop_cabin_arrow", (-54, -44, 108, 84), inked(polygon(chevron, MINT)),
         polygon([(x * 0.86, y * 0.8 - 2) for x, y in chevron], MINT))


for draw in (bodies, doors, ground):
    draw()
