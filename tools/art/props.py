#!/usr/bin/env python3
"""Draws the things of a room that break, and what is left of them, into content/art."""
from random import Random

from plates import *
from svg import ellipse, inked, polygon, save, star

PALE_WOOD, CONCRETE, CONCRETE_TOP, CONCRETE_LOW, DULL_AMBER = "#d9a468", "#8d8796", "#b9b1b4", "#69657a", "#cfa348"


def heap(name, seed, reach, colors, shape, count):
    """Remains lie flat and are duller than anything that stands."""
    rng = Random(seed)
    body = polygon([(x, y * 0.5) for x, y in star(rng, reach, 9, 0.78)], "#1d1a2c", ' opacity="0.22"')
    for i in range(count):
        x, y, size = rng.uniform(-0.7, 0.7) * reach, rng.uniform(-0.3, 0.3) * reach, rng.uniform(0.7, 1.2)
        place = f' transform="translate({x:.0f},{y:.0f}) rotate({rng.uniform(-50, 50):.0f}) scale({size:.2f})"'
        body += plate(shape, colors[i % len(colors)], place + ' stroke="#2c2838" stroke-width="2.5" stroke-linejoin="round"')
    save(name, (-reach - 12, -reach * 0.5 - 22, reach * 2 + 24, reach + 44), body)


def lamp():
    """A standard lamp that somebody has carried out of a living room."""
    foot = ellipse(0, -4, 24, 10, IRON)
    save("prop_lamp", (-44, -150, 88, 162), inked(
        foot + bar(-5, -100, 10, 96, WOOD_DARK, 2) + bar(-9, -56, 18, 12, DULL_AMBER, 3)
        + plate("-20,-142 20,-142 38,-98 -38,-98", "#e2b877") + plate("-35,-106 35,-106 38,-96 -38,-96", "#b0683f")
        + groove("-8,-140 -14,-108", 3, "#b98048") + groove("8,-140 14,-108", 3, "#b98048") + groove("22,-94 22,-76", 3)),
        ellipse(0, -92, 17, 6, YELLOW) + ellipse(0, -92, 9, 3, "#fff6d8"))
    save("prop_lamp_stump", (-34, -52, 68, 64), inked(foot + plate("-5,-6 -5,-36 0,-28 5,-44 5,-6", WOOD_DARK)))
    save("prop_lamp_shade", (-36, -26, 72, 52), inked(plate("-16,-18 16,-18 30,18 -30,18", "#e2b877") + plate("-27,10 27,10 30,19 -30,19", "#b0683f")))


def bunker():
    """A concrete barrier: whole, cracked, and with little more than its irons left."""
    box = (-106, -128, 212, 138)
    feet = bar(-98, -22, 196, 24, CONCRETE_LOW, 5)

    def stripes(xs):
        return "".join(plate(f"{x + 12},-62 {x + 32},-62 {x + 20},-34 {x},-34", DULL_AMBER) for x in xs)

    def irons(*ways):
        return "".join(groove(way, 11) + groove(way, 5, "#a8653f") for way in ways)

    eyes = "-58,-98 -58,-116 -40,-116 -40,-98", "40,-98 40,-116 58,-116 58,-98"
    save("prop_bunker_0", box, inked(
        plate("-88,-78 88,-78 92,-18 -92,-18", CONCRETE) + plate("-80,-108 80,-108 88,-100 88,-74 -88,-74 -88,-100", CONCRETE_TOP)
        + stripes((-78, -37, 4, 45)) + feet) + irons(*eyes))
    save("prop_bunker_1", box, irons("52,-70 56,-100 70,-110") + inked(
        plate("-88,-78 44,-78 58,-62 76,-66 90,-50 92,-18 -92,-18", CONCRETE)
        + plate("-80,-108 26,-108 22,-94 44,-86 44,-74 -88,-74 -88,-100", CONCRETE_TOP) + stripes((-78, -37, 4)) + feet
        + groove("-14,-106 -22,-88 -8,-72 -18,-52 -10,-40") + groove("58,-60 48,-44 60,-26")) + irons(eyes[0]))
    save("prop_bunker_2", box, irons("52,-36 56,-78 74,-92", "14,-40 12,-84 2,-98", "-24,-50 -20,-92") + inked(
        plate("-88,-78 -42,-78 -28,-54 -6,-60 10,-40 34,-48 52,-32 74,-42 92,-18 -92,-18", CONCRETE)
        + plate("-74,-100 -56,-106 -54,-90 -40,-84 -42,-74 -88,-74 -88,-88", CONCRETE_TOP) + stripes((-78,)) + feet
        + groove("-28,-52 -36,-36 -26,-22 -32,0") + groove("34,-46 28,-30 40,-20 36,0")))
    heap("decal_rubble", 5, 96, (CONCRETE_LOW, CONCRETE, CONCRETE_LOW, "#a08a55"), "-14,-6 -2,-12 13,-7 15,5 -8,9", 14)


def pieces():
    def piece(name, plates):
        save(f"prop_{name}", (-32, -18, 64, 36), inked(plates, 3))

    piece("plank_0", plate("-26,-7 20,-7 14,-1 26,7 -26,7", PALE_WOOD))
    piece("plank_1", plate("-18,-6 -10,0 -20,6 18,6 18,-6", WOOD) + bar(8, -8, 12, 16, GUNMETAL, 2))
    piece("chunk_0", plate("-15,-6 -4,-13 13,-8 16,6 -7,12", CONCRETE))
    piece("chunk_1", plate("-11,-9 10,-10 12,3 0,10 -12,4", CONCRETE_TOP))
    piece("chunk_2", plate("-13,-8 14,-6 6,9 -10,8", DULL_AMBER))
    piece("shard", plate("-9,-6 11,-2 -4,8", "#ffe9a8"))
    save("prop_shell_brass", (-14, -9, 28, 18), inked(bar(-9, -4, 18, 8, AMBER, 1), 2))
    save("prop_shell_red", (-18, -11, 36, 22), inked(bar(-12, -6, 24, 12, WINE, 2) + bar(-13, -6.5, 8, 13, AMBER, 1), 2))


lamp()
bunker()
pieces()
heap("decal_splinters", 2, 52, (WOOD_DARK, "#a8703f"), "-22,-5 18,-5 12,0 22,5 -22,5", 6)
