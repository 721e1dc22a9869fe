#!/usr/bin/env python3
"""Draws the badges of abilities and enhancements: one small thing on a disc of its category.

Abilities have a second, grey one for as long as they aren't installed.
"""
from plates import *
from svg import circle, ellipse, line

ICE = "#bfe9f5"
DISCS = {"21": ("#2f6f9a", "#24506f"), "22": ("#a8442f", "#7c2f27"), "23": ("#8a6a1f", "#64491a"),
         "24": ("#4d7a4e", "#385a3c"), "25": ("#5b6a84", "#3d465c"), "20": ("#6a4a86", "#4b3463")}


def flame(x, y, size, outer=FIRE, inner=YELLOW):
    def at(*points):
        return " ".join(f"{x + size * px:.1f},{y + size * py:.1f}" for px, py in points)
    return (plate(at((-0.7, 0.2), (-0.5, -0.5), (-0.2, -0.2), (0.1, -1.1), (0.45, -0.45), (0.6, -0.6), (0.75, 0.2),
                     (0.4, 0.75), (-0.35, 0.75)), outer)
            + plate(at((-0.3, 0.3), (0.05, -0.4), (0.35, 0.3), (0.15, 0.6), (-0.15, 0.6)), inner, ' stroke="none"'))


def bolt(x, y, size, fill=AMBER):
    points = ((0.25, -1), (-0.6, 0.15), (-0.08, 0.15), (-0.25, 1), (0.6, -0.2), (0.08, -0.2))
    return plate(" ".join(f"{x + size * px:.1f},{y + size * py:.1f}" for px, py in points), fill)


def stroke(points, color, width=5):
    """A line with an ink edge."""
    return groove(points, width + 7) + groove(points, width, color)


def flake(x, y, size, color=ICE):
    arms = [f"{x - a * size:.1f},{y - b * size:.1f} {x + a * size:.1f},{y + b * size:.1f}"
            for a, b in ((1, 0), (0.5, 0.87), (-0.5, 0.87))]
    return "".join(groove(arm, 11) for arm in arms) + "".join(groove(arm, 4, color) for arm in arms)


def clock(x, y, radius, face=IVORY):
    return (circle(x, y, radius, face) + groove(f"{x},{y} {x},{y - radius * 0.6}", 4)
            + groove(f"{x},{y} {x + radius * 0.45},{y + radius * 0.2}", 4))


def drone(x, y, size):
    return (stroke(f"{x - 15 * size},{y - 9 * size} {x + 15 * size},{y - 9 * size}", STEEL, 3)
            + plate(" ".join(f"{x + size * a},{y + size * b}" for a, b in ((-12, -4), (12, -4), (15, 4), (7, 12), (-7, 12), (-15, 4))), IVORY)
            + circle(x + 3 * size, y + 3 * size, 5 * size, GLASS) + circle(x + 3 * size, y + 3 * size, 2 * size, RIM, ' stroke="none"'))


BADGES = {
    # Cool
    210100: stroke("-24,-8 8,-8 15,-15 8,-22 1,-17", IVORY) + stroke("-20,4 20,4 26,11 20,18 13,14", IVORY) + stroke("-22,16 -2,16", IVORY),
    210101: stroke("-20,-10 18,-10", AMBER) + plate("14,-22 30,-10 14,2", AMBER) + stroke("20,12 -18,12", ICE) + plate("-14,0 -30,12 -14,24", ICE),
    210102: clock(0, 0, 25, ICE),
    210200: bar(-22, -26, 28, 52, WOOD, 3) + circle(-2, 2, 3, AMBER) + stroke("12,-12 28,-12", ICE, 4) + stroke("12,0 24,0", ICE, 4) + stroke("12,12 28,12", ICE, 4),
    210201: flake(0, 0, 26),
    210202: bar(-20, -30, 40, 60, IVORY, 5) + plate("-20,-8 20,-8 20,-4 -20,-4", STEEL) + stroke("-12,-20 -12,-14", STEEL, 3) + flake(4, 13, 9, RIM),
    211100: circle(0, -8, 18, STEEL) + bar(-9, 8, 18, 16, STEEL, 3) + groove("-9,16 9,16") + stroke("-24,22 24,-26", RED),
    211101: clock(-6, 6, 20) + circle(-20, -14, 7, AMBER) + circle(8, -14, 7, AMBER) + stroke("14,-26 26,-26 14,-12 26,-12", ICE, 4),
    211200: plate("-22,4 -8,-6 14,-2 20,14 4,26 -18,22", ICE) + stroke("-2,4 22,-26", WOOD) + plate("-10,14 -6,-4 6,4", STEEL),
    211201: "".join(ellipse(x, y, 13, 9, "none", f' stroke="{INK}" stroke-width="11"') + ellipse(x, y, 13, 9, "none", f' stroke="{c}" stroke-width="5"')
                    for x, y, c in ((-14, -12, ICE), (0, 2, STEEL), (14, 16, ICE))),
    # Heat
    220100: bar(-20, -22, 9, 28, ORANGE, 3) + bar(-9, -28, 9, 34, ORANGE, 3) + bar(2, -26, 9, 32, ORANGE, 3) + bar(13, -18, 9, 24, ORANGE, 3)
            + plate("-20,0 22,0 20,18 10,28 -10,28 -28,6", ORANGE) + flame(0, 12, 10),
    220101: clock(-4, 4, 23) + flame(16, -14, 14),
    220102: plate("-26,-2 -16,-20 0,-28 16,-20 26,-2", AMBER) + plate("-9,-2 0,-28 9,-2", RED) + stroke("0,-2 0,26", WOOD, 4) + plate("-26,26 26,26 22,18 -22,18", "#d9a468"),
    220200: "".join(plate(f"{x},{y - r} {x + r * .3},{y - r * .3} {x + r},{y} {x + r * .3},{y + r * .3} {x},{y + r} {x - r * .3},{y + r * .3} {x - r},{y} {x - r * .3},{y - r * .3}", c)
                    for x, y, r, c in ((-8, 6, 20, YELLOW), (16, -14, 13, ORANGE), (16, 18, 9, IVORY))),
    220201: flame(0, -8, 20) + stroke("-22,12 22,26", WOOD, 7) + stroke("22,12 -22,26", WOOD_DARK, 7),
    220202: flame(0, -12, 15) + plate("-26,0 26,0 16,18 -16,18", IRON) + stroke("24,2 34,-6", WOOD, 5) + plate("-10,18 10,18 14,26 -14,26", FIRE),
    221100: flame(-14, 4, 19) + flame(15, 4, 19, "#2f6fd0", RIM),
    221105: plate("0,-30 30,24 -30,24", AMBER) + flame(0, 8, 13, FIRE, IVORY),
    221200: circle(-4, 8, 20, IRON) + stroke("8,-8 16,-18 24,-16", WOOD, 4) + circle(-10, 2, 4, STEEL, ' stroke="none"') + flame(26, -20, 8),
    221201: "".join(circle(x, y, 11, WOOD) + circle(x, y, 5, "#d9a468") for x, y in ((-14, 16), (14, 16), (0, -4))) + stroke("16,-24 16,-8", IVORY, 4) + stroke("8,-16 24,-16", IVORY, 4),
    # Electric
    230100: plate("-14,-22 -6,-18 6,-18 14,-22 30,-10 24,2 16,-2 16,24 -16,24 -16,-2 -24,2 -30,-10", RED) + groove("-14,12 14,12", 3, IVORY) + bolt(0, -2, 11),
    230101: stroke("-18,-12 -12,-28 12,-28 18,-12", STEEL, 3) + plate("-24,-12 24,-12 16,26 -16,26", STEEL) + ellipse(0, -12, 24, 6, RIM) + bolt(0, 9, 11),
    230102: bar(-16, -22, 32, 48, IVORY, 5) + bolt(0, 4, 14, GREEN) + bar(-6, -30, 12, 9, STEEL, 2),
    230109: plate("0,-30 30,24 -30,24", AMBER) + bolt(0, 6, 15, IRON),
    230200: bar(-28, -16, 50, 32, IRON, 5) + bar(22, -7, 8, 14, IRON, 2) + "".join(bar(x, -9, 11, 18, GREEN, 2) for x in (-22, -9, 4)),
    230201: plate("-18,-28 18,-28 18,26 12,20 6,26 0,20 -6,26 -12,20 -18,26", IVORY) + groove("-10,-18 10,-18") + groove("-10,-10 4,-10") + bolt(0, 6, 11, ORANGE),
    231101: stroke("0,-28 0,2", AMBER) + stroke("-22,4 22,4", AMBER) + stroke("-14,15 14,15", AMBER, 4) + stroke("-6,25 6,25", AMBER, 4),
    231104: circle(0, 0, 25, STEEL) + circle(0, 0, 16, GLASS) + bolt(0, 0, 13, YELLOW) + bar(-6, -34, 12, 11, IRON, 2),
    231105: stroke("0,-18 -20,16", YELLOW, 4) + stroke("0,-18 20,16", YELLOW, 4) + stroke("-20,16 20,16", YELLOW, 4)
            + "".join(circle(x, y, 10, STEEL) + circle(x, y, 4, RIM) for x, y in ((0, -18), (-20, 16), (20, 16))),
    231200: circle(0, 2, 23, IVORY) + circle(0, 2, 13, GLASS) + stroke("0,-26 0,-2", IVORY) + stroke("-22,24 22,-22", RED),
    # Drones and turrets
    241100: drone(0, 0, 1.6),
    241101: drone(-9, -12, 1.05) + drone(10, 12, 1.05),
    241102: stroke("-10,28 -10,-20 8,-20", STEEL) + plate("2,-24 26,-24 20,-10 8,-10", AMBER) + bar(-20, 20, 20, 10, IRON, 2) + plate("8,-10 20,-10 26,10 0,10", YELLOW, ' stroke="none" opacity="0.6"'),
    241103: plate("-20,0 -8,-12 12,-10 24,4 18,20 -2,26 -20,16", WOOD) + circle(4, 6, 6, GLASS) + circle(5, 6, 2.5, RED, ' stroke="none"')
            + stroke("0,-10 2,-22", GREEN, 4) + plate("2,-20 16,-30 14,-16", GREEN) + plate("2,-20 -12,-28 -8,-14", GREEN),
    241104: bar(-20, -26, 40, 54, WOOD, 4) + bar(-14, -18, 28, 40, IVORY, 2) + bar(-8, -32, 16, 11, STEEL, 2) + stroke("-9,14 -2,4 3,8 10,-8", RED, 3),
    # Fortress
    251100: "".join(plate(f"{x - 10},-22 {x + 4},-22 {x + 5},8 {x + 16},16 {x + 16},26 {x - 11},26", c) for x, c in ((12, ASH), (-12, IVORY))),
    251101: plate("-26,-24 26,-24 26,24 -26,24", BLUE) + groove("-9,-24 -9,24") + groove("9,-24 9,24") + groove("-26,-8 26,-8") + groove("-26,8 26,8")
            + plate("-26,-24 -9,-24 -9,-8 -26,-8", IVORY) + plate("9,-8 26,-8 26,8 9,8", IVORY) + plate("-9,8 9,8 9,24 -9,24", IVORY),
    251102: plate("-24,-24 24,-24 24,-13 7,-13 7,13 24,13 24,24 -24,24 -24,13 -7,13 -7,-13 -24,-13", ORANGE),
    251103: stroke("-30,-18 -18,-18 -8,14 24,14", STEEL) + bar(-10, -18, 32, 26, WOOD, 3) + circle(-6, 22, 7, IRON) + circle(18, 22, 7, IRON),
    251104: circle(0, -18, 10, "none", f' stroke="{INK}" stroke-width="11"') + circle(0, -18, 10, "none", f' stroke="{STEEL}" stroke-width="4"')
            + plate("-14,-12 14,-12 26,26 -26,26", IRON) + groove("-8,10 8,10", 5, IVORY),
}

FAVOURS = {
    2001: plate("-28,-2 28,-2 18,22 -18,22", RED) + ellipse(0, -2, 28, 8, AMBER) + stroke("-8,-14 -4,-20 -8,-27", IVORY, 3) + stroke("8,-14 12,-20 8,-27", IVORY, 3),
    2002: stroke("0,0 0,20 7,26 13,20", WOOD, 4) + plate("-30,2 -18,-18 0,-26 18,-18 30,2 15,-3 0,2 -15,-3", BLUE),
    2003: plate("-22,-26 -8,-26 -4,2 22,10 26,22 -20,22 -24,10", IVORY) + plate("-20,22 26,22 26,28 -20,28", RED) + groove("-8,-14 2,-12") + groove("-6,-5 4,-4"),
    2004: stroke("-30,-6 -24,-2", WOOD, 4) + stroke("30,-6 24,-2", WOOD, 4) + stroke("-4,0 4,0", WOOD, 4) + circle(-14, 2, 12, ICE) + circle(14, 2, 12, ICE),
    2005: plate("-14,26 -16,-10 -8,-24 8,-24 16,-12 16,26", ORANGE) + plate("14,0 24,-10 30,-2 16,16", ORANGE) + bar(-18, 16, 38, 13, IVORY, 3),
    2006: stroke("16,-2 28,-2 28,12 16,14", IVORY) + plate("-22,-10 18,-10 14,22 -18,22", IVORY) + ellipse(-2, -10, 20, 6, GREEN) + plate("-2,-10 -2,8 4,8 4,-10", AMBER),
    2007: plate("-28,-18 28,-18 28,20 -28,20", RED) + groove("-28,-18 0,4 28,-18") + circle(0, 4, 9, AMBER),
    2008: plate("-20,-28 12,-28 20,-20 20,28 -20,28", IVORY) + plate("-4,-16 4,-16 4,-8 12,-8 12,0 4,0 4,8 -4,8 -4,0 -12,0 -12,-8 -4,-8", RED) + groove("-10,18 10,18"),
    2009: plate("-28,-14 28,-14 28,22 -28,22", IVORY) + groove("-28,-14 0,8 28,-14") + plate("12,-32 26,-32 23,-12 15,-12", RED) + circle(19, -4, 5, RED),
}


def badge(number, plates):
    rim, ground = DISCS[str(number)[:2]]
    return svg("-50 -50 100 100", circle(0, 0, 45, rim) + circle(0, 0, 37, ground) + plates)


for number, plates in BADGES.items():
    write(f"AbilityGroup/IconGroup/{number}", badge(number, plates))
    write(f"AbilityGroup/GrayIconGroup/{number}", greyed(badge(number, plates)))
for number, plates in FAVOURS.items():
    write(f"LevelEnhancementGroup/Icons/{number}", badge(number, plates))
