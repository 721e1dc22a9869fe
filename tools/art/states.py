#!/usr/bin/env python3
"""Draws what buffs look like on an actor, and their icons in the player's row.

States are drawn for a small actor, around its middle; the larger ones scale them up.
"""
import math
from random import Random

from plates import AMBER, ASH, BLUE, CYAN, FIRE, GREEN, IVORY, ORANGE, RED, STEEL, YELLOW, bar, plate, svg, write
from svg import INK, at, circle, faint, inked, line, polygon, save

ICE, ICE_LIGHT, ICE_DARK, SNOW = "#8fd8f0", "#d8f6ff", "#4f9ad0", "#f4fdff"
MINT, VIOLET, VIOLET_CORE = "#7dff9a", "#c88cff", "#f6e8ff"
BOLT = [(3, -20), (-11, 3), (-2, 3), (-5, 20), (11, -5), (2, -5), (8, -20)]


def moved(points, x, y, scale=1.0):
    return [(x + px * scale, y + py * scale) for px, py in points]


def flake(x, y, radius, color, width):
    arms = [line([at(a, radius, x, y), at(a + math.pi, radius, x, y)], color, width)
            for a in (math.pi / 2, math.pi / 6, -math.pi / 6)]
    return "".join(arms)


def arc(radius, begin, end):
    return [at(math.radians(begin + (end - begin) * i / 10), radius) for i in range(11)]


def frost():
    """Crystals that have grown up from the ground around its feet."""
    shards = ""
    for x, y, height, lean in ((-46, 46, 30, -12), (44, 46, 34, 11), (-30, 54, 42, -7), (28, 55, 38, 8),
                               (-10, 59, 24, -2), (9, 60, 28, 3)):
        tip = (x + lean, y - height)
        shards += polygon([(x - 9, y), (x - 9 + lean * 0.6, y - height * 0.6), tip,
                           (x + 9 + lean * 0.6, y - height * 0.55), (x + 9, y)], ICE)
        shards += polygon([(x - 5, y - 3), (x - 6 + lean * 0.6, y - height * 0.58), (tip[0], tip[1] + 5),
                           (x, y - 3)], ICE_LIGHT, ' stroke="none"')
    save("fx_frost", (-72, 0, 144, 68), inked(shards, 3))
    save("fx_flake", (-14, -14, 28, 28), glow=flake(0, 0, 10, ICE_LIGHT, 2.5))


def ice():
    """A block that the actor is seen through."""
    outline = [(-58, 60), (-68, 4), (-52, -52), (-22, -70), (6, -62), (34, -76), (62, -40), (68, 14), (56, 60),
               (0, 68)]
    block = polygon(outline, ICE, faint(0.5))
    block += polygon([(-52, -52), (-22, -70), (6, -62), (34, -76), (62, -40), (24, -34), (-20, -40)], ICE_LIGHT, faint(0.75))
    block += polygon([(62, -40), (68, 14), (56, 60), (32, 63), (38, 8), (24, -34)], ICE_DARK, faint(0.5))
    block += polygon([(-58, 60), (-62, 36), (-20, 48), (34, 44), (32, 63), (0, 68)], ICE_LIGHT, faint(0.55))
    block += line(outline + outline[:1], ICE_LIGHT, 4)
    block += line([(-48, 10), (-34, -24)], SNOW, 6) + line([(-36, 14), (-31, 2)], SNOW, 5)
    save("decal_ice", (-76, -84, 152, 160), line(outline + outline[:1], INK, 9, faint(0.8)) + block)
    save("fx_ice_shard", (-12, -14, 24, 28), polygon([(-8, 8), (-2, -11), (8, -2), (4, 10)], ICE_LIGHT))


def bubble(name, rim, core):
    """For what takes damage, and for what takes none at all."""
    skin = (f'<defs><radialGradient id="b" cx="50%" cy="50%" r="50%"><stop offset="55%" stop-color="{rim}" '
            f'stop-opacity=".03"/><stop offset="100%" stop-color="{rim}" stop-opacity=".5"/></radialGradient></defs>\n'
            + circle(0, 0, 80, "url(#b)"))
    skin += circle(0, 0, 80, "none", f' stroke="{rim}" stroke-width="3.5"')
    skin += line(arc(68, 205, 250), core, 6, faint(0.85)) + line(arc(68, 259, 265), core, 6, faint(0.85))
    save(name, (-86, -86, 172, 172), skin)


def guard():
    """Plates that circle the actor, for a shield that counts hits."""
    plates = ""
    for begin in (0, 120, 240):
        plates += polygon(arc(84, begin, begin + 74) + arc(72, begin + 70, begin + 4), "#2fc4ea")
        plates += line(arc(79, begin + 8, begin + 66), "#e8ffff", 4)
    save("fx_guard", (-92, -92, 184, 184), glow=plates)


def marks():
    """As many bolts as the mark has layers; the ring closes with the third."""
    for level in (1, 2, 3):
        for frame in (0, 1):
            rng = Random(level * 7 + frame)
            glow = bolts = ""
            for i in range(level):
                middle = -90 + 360 * i / level
                reach = (34, 46, 38)[level - 1]
                for side in (-1, 1):
                    way = [at(math.radians(middle + side * (22 + reach * k / 5)), 64 + rng.uniform(-5, 5)) for k in range(6)]
                    glow += line(way, YELLOW, 4)
                x, y = at(math.radians(middle), 64)
                bolts += polygon(moved(BOLT, x, y, 1.35), YELLOW)
            save(f"fx_mark_{level}_{frame}", (-96, -96, 192, 192), inked(bolts, 2), glow)


def alternator():
    """A ball of lightning that hangs over its enemy."""
    for frame in range(3):
        rng = Random(frame)
        glow = ""
        for i in range(5):
            angle = 2 * math.pi * (i + rng.random()) / 5
            glow += line([at(angle + rng.uniform(-0.3, 0.3), far) for far in (14, 24, 32, 42)], VIOLET, 4)
        save(f"fx_alternator_{frame}", (-50, -50, 100, 100),
             glow=glow + circle(0, 0, 20, VIOLET) + polygon(moved(BOLT, 0, 0, 0.75), VIOLET_CORE))


def small_things():
    cross = [(-4, -11), (4, -11), (4, -4), (11, -4), (11, 4), (4, 4), (4, 11), (-4, 11), (-4, 4), (-11, 4),
             (-11, -4), (-4, -4)]
    save("fx_repair", (-16, -16, 32, 32), glow=polygon(cross, MINT))
    chevron = [(-12, 4), (0, -8), (12, 4), (12, 11), (0, 0), (-12, 11)]
    save("fx_rising", (-16, -12, 32, 28), glow=polygon(chevron, "#ffffff"))
    power = line(arc(13, -50, 230), INK, 11) + line([(0, -17), (0, -3)], INK, 11)
    save("decal_power_off", (-22, -26, 44, 48), power + line(arc(13, -50, 230), CYAN, 5) + line([(0, -17), (0, -3)], CYAN, 5))


SHIELD = "-17,-17 0,-22 17,-17 17,4 0,22 -17,4"
ICONS = {
    "Damage": plate("-20,20 -12,-2 8,-20 21,-21 20,-8 2,12", ORANGE) + plate("-20,20 -12,-2 2,12", IVORY),
    "Speed": plate("-21,-17 -9,-17 4,0 -9,17 -21,17 -8,0", IVORY) + plate("-3,-17 9,-17 22,0 9,17 -3,17 10,0", CYAN),
    "AttackSpeed": "".join(plate(f"{x - 6},19 {x - 6},-8 {x},-20 {x + 6},-8 {x + 6},19", AMBER) for x in (-14, 0, 14)),
    "Critical": polygon([at(math.pi * i / 4 - math.pi / 2, 9 if i % 2 else 23) for i in range(8)], YELLOW),
    "Armor": plate(SHIELD, STEEL) + plate("0,-22 17,-17 17,4 0,22", IVORY),
    "Vulnerable": plate("-19,-17 -2,-22 -7,-4 1,2 -3,21 -19,4", RED) + plate("3,-22 19,-17 19,4 3,21 7,0 -1,-6", RED),
    "Electricity": polygon(moved(BOLT, 0, 0, 1.15), YELLOW),
    "Cooling": flake(0, 0, 18, INK, 12) + flake(0, 0, 18, ICE, 5.5),
    "Heat": plate("0,-23 8,-9 14,-14 18,6 10,20 -10,20 -18,6 -11,-10 -7,-4", FIRE) + plate("0,0 8,12 4,20 -4,20 -8,12", YELLOW),
    "Skill": plate("0,-22 19,-2 8,-2 8,8 -8,8 -8,-2 -19,-2", CYAN) + bar(-10, 12, 20, 9, BLUE, 2),
    "Automata": bar(-18, -8, 36, 24, IVORY) + bar(-22, -20, 44, 7, ASH, 2) + bar(-10, -1, 20, 9, CYAN, 2),
    "Aim": circle(0, 0, 19, IVORY) + circle(0, 0, 10, RED),
    "Slow": plate("-19,18 -12,-8 12,-8 19,18", STEEL) + circle(0, -14, 7, STEEL),
    "Repair": plate("-7,-20 7,-20 7,-7 20,-7 20,7 7,7 7,20 -7,20 -7,7 -20,7 -20,-7 -7,-7", GREEN),
}

frost()
ice()
bubble("decal_bubble", CYAN, "#e8ffff")
bubble("decal_bubble_gold", YELLOW, "#fff6d8")
guard()
marks()
alternator()
small_things()
for name, plates in ICONS.items():
    write(f"IconGroup/BuffGroup/{name}", svg("-26 -26 52 52", plates))
