#!/usr/bin/env python3
"""Draws what stands in the under-rooms: a kennel, circus cages and a parking meter."""
from plates import AMBER, GLASS, GUNMETAL, IRON, STEEL, WOOD_DARK, bar
from svg import INK, circle, ellipse, inked, line, polygon, save

DARK, EYE, IVORY = "#272a40", "#ff4f5e", "#e8dfc8"
BRICK, BRICK_DARK, TEAL, TEAL_DARK = "#a8532a", "#843f24", "#4f9a94", "#3a7472"
BRASS, BRASS_DARK, LAMP_CORE = "#f0b840", "#c08a2c", "#fff0c8"
OPENING = (0, 0.25, 0.65, 1)  # how far a door is open, frame by frame


def both_sides(points):
    """The right half of an outline, from top to bottom."""
    return list(points) + [(-x, y) for x, y in reversed(points)]


def eyes(x, y, size, blinks):
    """Somebody lurks in the dark."""
    height = 3 if blinks else 9 * size
    return "".join(polygon([(x + side * 5 * size, y), (x + side * 20 * size, y - height),
                            (x + side * 20 * size, y + 2), (x + side * 6 * size, y + 4)], EYE)
                   for side in (-1, 1))


def bone(x, y, length, fill):
    ends = "".join(circle(x + side * length / 2, y + up * 10, 13, fill)
                   for side in (-1, 1) for up in (-1, 1))
    return ends + bar(x - length / 2, y - 11, length, 22, fill, 2)


def kennel(name, opened, blinks=False):
    arch = both_sides([(44, -176), (84, -132), (84, 0)])
    plates = polygon(both_sides([(0, -352), (200, -236), (196, -160), (0, -200)]), BRICK_DARK)
    plates += polygon(both_sides([(0, -286), (168, -180), (162, 0)]), TEAL)
    for x in (-126, 126):
        plates += line([(x, -196), (x, -8)], TEAL_DARK, 5)
    plates += bar(-168, -30, 336, 32, GUNMETAL, 5)
    plates += polygon(both_sides([(52, -194), (102, -138), (102, 2)]), WOOD_DARK) + polygon(arch, DARK)

    foot = -opened * 150  # of the gate, which is drawn up into the gable
    for x in range(-64, 65, 32):
        top = -176 + max(0, abs(x) - 44)
        if foot > top + 10:
            plates += polygon([(x - 6, top), (x + 6, top), (x + 6, foot - 12), (x, foot),
                               (x - 6, foot - 12)], STEEL)
    if foot - 46 > -140:
        plates += bar(-84, foot - 46, 168, 15, IRON, 2)

    for side in (-1, 1):
        plates += polygon([(0, -306), (side * 206, -184), (side * 196, -152), (0, -268)], BRICK)
    plates += bone(0, -226, 74, IVORY)
    # The bowl is full of nuts, and the chain has not held.
    plates += "".join(circle(x, y, 11, STEEL) for x, y in ((188, -16), (212, -20), (234, -14)))
    plates += polygon([(174, -14), (248, -14), (260, 20), (162, 20)], AMBER)
    plates += "".join(ellipse(-128 - 21 * link, -44 + 20 * link - 1.6 * link * link, 14, 9, STEEL)
                      for link in range(6))

    lurkers = ((-48, -84, 0.62), (48, -70, 0.62), (0, -128, 1.2))
    glow = "" if opened == 1 else "".join(eyes(x, y, size, blinks and size > 1)
                                          for x, y, size in lurkers)
    save(name, (-268, -362, 536, 392), inked(plates), glow)


def cage(name, opened, blinks=False):
    plates = polygon(both_sides([(92, -250), (112, -196)]), BRICK)
    plates += bar(-104, -190, 208, 160, DARK, 2)
    for x in range(-72, 73, 36):
        top = -178 + opened * 128  # the bars sink into the wagon
        plates += bar(x - 6, top, 12, -36 - top, STEEL, 2)
    for x in (-112, 92):
        plates += bar(x, -196, 20, 164, BRASS_DARK, 4)
    for scallop in range(6):
        x = -120 + scallop * 40
        plates += polygon([(x, -206), (x + 40, -206), (x + 40, -180), (x + 20, -166), (x, -180)],
                          IVORY if scallop % 2 else BRICK)
    plates += bar(-120, -50, 240, 32, BRICK_DARK, 6)
    for x in (-74, 74):
        plates += circle(x, -20, 24, WOOD_DARK) + circle(x, -20, 9, BRASS)
    # Each of the four plays its part.
    plates += polygon([(4, -296), (36, -280), (34, -262), (16, -272), (16, -232), (4, -232)], BRASS)
    plates += ellipse(-4, -232, 20, 15, BRASS)

    glow = "" if opened == 1 else eyes(-18, -116, 0.85, blinks) + eyes(54, -80, 0.62, False)
    save(name, (-128, -304, 256, 316), inked(plates), glow)


def meter():
    """Its window is where the amount is shown."""
    plates = polygon([(-58, 0), (58, 0), (38, -28), (-38, -28)], GUNMETAL) + bar(-15, -130, 30, 108, STEEL, 2)
    for side in (-1, 1):
        plates += polygon([(side * 40, -306), (side * 66, -336), (side * 104, -322), (side * 114, -280)], BRASS)
    plates += bar(-9, -336, 18, 34, IRON, 3)
    plates += polygon(both_sides([(62, -310), (112, -266), (112, -168), (52, -104)]), TEAL)
    plates += bar(-88, -272, 176, 100, GLASS, 16)
    plates += bar(-34, -156, 68, 36, BRASS_DARK, 6) + line([(-18, -138), (18, -138)], INK, 7)
    save("prop_quest_meter", (-124, -346, 248, 354), inked(plates))


for draw in (kennel, cage):
    draw(f"prop_quest_{draw.__name__}_blink", 0, blinks=True)
    for number, share in enumerate(OPENING):
        draw(f"prop_quest_{draw.__name__}_{number}", share)
meter()
