#!/usr/bin/env python3
"""Draws the badges of abilities, enhancements and modules: one small thing on a disc of its category.

Abilities and modules have a second, grey one for as long as the player hasn't got them.
"""
from plates import *
from svg import circle, ellipse

ICE = "#bfe9f5"
PINK, TAN = "#f0a0a8", "#d9a468"
# Rim and ground, light enough for dark things and for the small row below the bars.
DISCS = {"21": ("#7fd4f5", "#3a84b8"), "22": ("#ff9a62", "#b04a34"), "23": ("#f6d05a", "#a87a26"),
         "24": ("#9ade84", "#4c8a52"), "25": ("#c4d0e4", "#6c7fa3"), "20": ("#c79cf0", "#7650a0")}


def flame(x, y, size, outer=FIRE, inner=YELLOW):
    def at(*points):
        return " ".join(f"{x + size * px:.1f},{y + size * py:.1f}" for px, py in points)
    return (plate(at((-0.7, 0.2), (-0.5, -0.5), (-0.2, -0.2), (0.1, -1.1), (0.45, -0.45), (0.6, -0.6), (0.75, 0.2),
                     (0.4, 0.75), (-0.35, 0.75)), outer)
            + plate(at((-0.3, 0.3), (0.05, -0.4), (0.35, 0.3), (0.15, 0.6), (-0.15, 0.6)), inner, ' stroke="none"'))


def bolt(x, y, size, fill=AMBER):
    points = ((0.25, -1), (-0.6, 0.15), (-0.08, 0.15), (-0.25, 1), (0.6, -0.2), (0.08, -0.2))
    return plate(" ".join(f"{x + size * px:.1f},{y + size * py:.1f}" for px, py in points), fill)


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


def sparkle(x, y, r, fill):
    return plate(f"{x},{y - r} {x + r * .3},{y - r * .3} {x + r},{y} {x + r * .3},{y + r * .3} {x},{y + r} "
                 f"{x - r * .3},{y + r * .3} {x - r},{y} {x - r * .3},{y - r * .3}", fill)


def star(x, y, r, fill):
    points = ((0, -1), (.26, -.36), (.95, -.31), (.42, .14), (.59, .81), (0, .45), (-.59, .81), (-.42, .14), (-.95, -.31), (-.26, -.36))
    return plate(" ".join(f"{x + a * r:.1f},{y + b * r:.1f}" for a, b in points), fill)


def envelope(x, y, size, fill=IVORY):
    w, h = 14 * size, 9.5 * size
    return (plate(f"{x - w},{y - h} {x + w},{y - h} {x + w},{y + h} {x - w},{y + h}", fill)
            + groove(f"{x - w},{y - h} {x},{y + h * .3} {x + w},{y - h}"))


def sheet(x, y, width, height, fill=IVORY):
    return plate(f"{x},{y} {x + width - 7},{y} {x + width},{y + 7} {x + width},{y + height} {x},{y + height}", fill)


def cloud(x, y, size, fill):
    balls = [(x + size * a, y + size * b, size * r) for a, b, r in ((-14, 3, 10), (0, -3, 14), (15, 3, 10), (0, 5, 9))]
    return "".join(circle(*ball, fill) for ball in balls) + "".join(circle(a, b, r - 1.8, fill, ' stroke="none"') for a, b, r in balls)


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
    211102: ellipse(0, 22, 27, 8, STEEL) + plate("0,-22 -24,-16 -24,20 0,26", ICE) + plate("0,-22 24,-26 24,16 0,26", BLUE) + stroke("0,-28 0,26", AMBER, 4),
    211103: plate("-24,-22 24,-22 24,14 12,26 -24,26", YELLOW) + plate("24,14 12,14 12,26", ORANGE) + clock(-2, 3, 15) + circle(0, -23, 6, RED),
    211202: plate("-22,14 -20,-2 -10,-12 10,-12 20,-2 22,14", ICE) + bar(-28, 14, 56, 10, IRON, 3) + bar(-6, -24, 12, 10, STEEL, 2) + flake(0, 2, 7, RIM),
    211203: circle(10, -14, 13, AMBER) + cloud(-2, -2, 1.05, ICE) + stroke("-24,18 6,18", IVORY, 4) + stroke("-6,27 18,27", IVORY, 4),
    211104: circle(16, -16, 11, AMBER) + circle(21, -20, 9, DISCS["21"][1], ' stroke="none"')
            + plate("-28,18 -27,8 -12,-16 0,-16 15,8 16,18 10,26 -22,26", IVORY) + bar(-15, 9, 18, 17, IRON, 1),
    211105: stroke("6,8 18,25", WOOD, 6) + circle(-4, -8, 22, IVORY) + groove("6,8 -20,-20") + groove("6,8 -4,-28") + groove("6,8 -25,-4")
            + groove("6,8 12,-21") + groove("6,8 -16,9") + circle(-8, -12, 7, RED, ' stroke="none"'),
    211106: plate("-24,-4 -10,-26 24,-26 28,-4 28,26 -24,26", RED) + plate("-15,-4 -6,-20 18,-20 20,-4", GLASS) + plate("-15,-4 -13,-9 19,-9 20,-4", ICE)
            + bar(8, 5, 13, 6, STEEL, 2) + stroke("-33,-20 -20,-20", IVORY, 3) + stroke("-35,-10 -25,-10", IVORY, 3),
    211107: bar(-27, -26, 54, 50, GREEN, 4) + bar(-20, -13, 40, 30, IVORY, 2) + groove("-12,2 -4,10 12,-6", 6, GREEN) + bar(-11, -32, 22, 10, STEEL, 2),
    211204: circle(0, 13, 17, IVORY) + circle(0, -9, 12, IVORY) + bar(-10, -30, 20, 12, IRON, 2) + bar(-15, -20, 30, 5, IRON, 2)
            + plate("1,-8 15,-5 1,-3", ORANGE) + circle(-5, -11, 1.8, INK, ' stroke="none"') + circle(4, -12, 1.8, INK, ' stroke="none"')
            + circle(0, 8, 2, INK, ' stroke="none"') + circle(0, 16, 2, INK, ' stroke="none"') + stroke("-16,8 -29,-4", WOOD, 3),
    211205: bar(-28, -22, 56, 42, IVORY, 3) + bar(-28, -22, 56, 13, BLUE, 3) + groove("-18,2 8,2", 3, ASH) + groove("-18,11 0,11", 3, ASH)
            + circle(18, 14, 14, RED) + groove("12,8 24,20", 5, IVORY) + groove("24,8 12,20", 5, IVORY),
    211108: "".join(stroke(ray, YELLOW, 4) for ray in ("0,-30 0,-24", "-21,-21 -17,-17", "21,-21 17,-17")) + circle(0, 4, 17, YELLOW)
            + plate("-31,6 -18,2 -6,8 6,3 19,8 31,4 27,26 -27,26", ICE) + flake(0, 17, 7, RIM),
    # Heat
    220100: bar(-20, -22, 9, 28, ORANGE, 3) + bar(-9, -28, 9, 34, ORANGE, 3) + bar(2, -26, 9, 32, ORANGE, 3) + bar(13, -18, 9, 24, ORANGE, 3)
            + plate("-20,0 22,0 20,18 10,28 -10,28 -28,6", ORANGE) + flame(0, 12, 10),
    220101: clock(-4, 4, 23) + flame(16, -14, 14),
    220102: plate("-26,-2 -16,-20 0,-28 16,-20 26,-2", AMBER) + plate("-9,-2 0,-28 9,-2", RED) + stroke("0,-2 0,26", WOOD, 4) + plate("-26,26 26,26 22,18 -22,18", "#d9a468"),
    220200: sparkle(-8, 6, 20, YELLOW) + sparkle(16, -14, 13, ORANGE) + sparkle(16, 18, 9, IVORY),
    220201: flame(0, -8, 20) + stroke("-22,12 22,26", WOOD, 7) + stroke("22,12 -22,26", WOOD_DARK, 7),
    220202: flame(0, -12, 15) + plate("-26,0 26,0 16,18 -16,18", IRON) + stroke("24,2 34,-6", WOOD, 5) + plate("-10,18 10,18 14,26 -14,26", FIRE),
    221100: flame(-14, 4, 19) + flame(15, 4, 19, "#2f6fd0", RIM),
    221105: plate("0,-30 30,24 -30,24", AMBER) + flame(0, 8, 13, FIRE, IVORY),
    221106: "".join(circle(x, y, 3, IVORY) for x, y in ((-26, 10), (-24, -10), (-10, -25), (10, -25), (24, -10)))
            + circle(0, 3, 20, IVORY) + stroke("0,3 11,-9", RED, 5) + flame(22, 16, 9),
    221200: circle(-4, 8, 20, IRON) + stroke("8,-8 16,-18 24,-16", WOOD, 4) + circle(-10, 2, 4, STEEL, ' stroke="none"') + flame(26, -20, 8),
    221201: "".join(circle(x, y, 11, WOOD) + circle(x, y, 5, "#d9a468") for x, y in ((-14, 16), (14, 16), (0, -4))) + stroke("16,-24 16,-8", IVORY, 4) + stroke("8,-16 24,-16", IVORY, 4),
    221101: stroke("-30,-2 30,-2", IRON, 4) + bar(-22, -8, 44, 26, IVORY, 6) + plate("-24,-8 -12,-18 12,-18 24,-8", STEEL) + circle(0, -22, 5, RED) + flame(0, 24, 9),
    221102: plate("-28,10 16,10 10,24 -22,24", IRON) + stroke("16,13 30,8", WOOD, 5) + flame(-18, -8, 9) + flame(0, -18, 12) + flame(19, -12, 8),
    221103: bar(-25, -26, 50, 42, IVORY, 4) + bar(-18, -12, 36, 26, GLASS, 2) + flame(0, 3, 13) + plate("-22,14 22,14 29,27 -29,27", STEEL)
            + "".join(circle(x, -19, 2.5, INK, ' stroke="none"') for x in (-12, 0, 12)),
    221202: flame(-15, 4, 14) + flame(16, 4, 14) + plate("-27,12 27,12 18,27 -18,27", IRON) + plate("0,-32 11,-12 8,-3 0,0 -8,-3 -11,-12", RIM),
    221203: "".join(f'<g transform="rotate({turn} 0 26)">' + bar(-7, -12, 14, 38, RED, 3) + bar(-7, -4, 14, 7, AMBER, 1) + groove("0,-12 0,-20", 3, IVORY) + "</g>"
                    for turn in (-26, 26, 0)) + sparkle(2, -23, 11, YELLOW),
    221204: flame(4, -16, 14) + circle(-11, -5, 9, IRON) + circle(11, -4, 9, IRON) + circle(0, -2, 8, FIRE) + plate("-28,-8 -16,0 22,0 17,26 -15,26", STEEL) + groove("-17,10 19,10"),
    221104: plate("-24,-8 12,-8 8,24 -20,24", IVORY) + stroke("13,0 24,0 24,13 11,14", IVORY, 4) + ellipse(-6, -8, 18, 5, "#5a3a30")
            + stroke("-13,-18 -9,-23 -13,-29", RIM, 3) + stroke("1,-18 5,-23 1,-29", RIM, 3),
    221205: plate("-18,-12 18,-12 13,28 -13,28", ICE) + groove("-2,-12 4,2 -5,10 2,20", 4) + groove("4,2 12,6") + groove("-5,10 -13,8") + flame(0, -20, 12),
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
    231201: plate("-16,0 16,0 16,16 0,22 -16,16", IRON) + plate("0,-20 32,-6 0,8 -32,-6", GUNMETAL) + stroke("0,-6 23,2 23,14", AMBER, 3) + bolt(23, 20, 9, YELLOW),
    231202: "".join(stroke(f"{x},-18 {x},18", IVORY, 4) for x in (-18, -6, 6, 18)) + stroke("-27,12 27,-12", AMBER, 4),
    231203: stroke("-26,24 -22,10 -10,6", RED, 6) + stroke("2,-8 10,-16", STEEL, 3) + stroke("8,0 16,-8", STEEL, 3) + plate("-14,2 -2,-14 14,4 -4,14", IVORY) + bolt(20, -18, 12, CYAN),
    231204: bolt(2, 13, 19, YELLOW) + cloud(0, -12, 1.15, STEEL),
    231205: envelope(-4, 6, 1.65) + sparkle(18, -14, 15, CYAN),
    231206: sheet(-4, -29, 28, 36, "#f0a0a8") + sheet(-14, -19, 28, 36, YELLOW) + sheet(-24, -9, 28, 36) + bolt(-10, 10, 10, RIM),
    231207: plate("-22,14 28,14 22,27 -28,27", RED) + plate("-14,-26 2,-26 3,-4 18,2 18,13 -14,13", IVORY) + plate("-14,-26 2,-26 2,-17 -14,-17", BLUE) + sparkle(-23, 2, 10, CYAN) + sparkle(21, -12, 11, CYAN),
    231102: star(-7, 3, 24, "#d8ff8a") + star(19, -17, 13, "#d8ff8a") + star(18, 20, 9, IVORY),
    231208: bar(-28, -12, 50, 32, IRON, 5) + bar(22, -3, 8, 14, IRON, 2) + bar(-22, -5, 9, 18, RED, 2)
            + plate("-4,8 0,-14 20,-28 22,-8 10,6", GREEN) + groove("-4,8 14,-18"),
    231209: stroke("-4,18 -4,29 -17,29", IRON, 4) + bar(-14, -32, 28, 54, IVORY, 6)
            + "".join(circle(0, y, 8, ASH) + circle(-3, y, 1.8, INK, ' stroke="none"') + circle(3, y, 1.8, INK, ' stroke="none"') for y in (-20, 0))
            + bar(-6, 12, 12, 6, RED, 1) + bolt(24, -16, 13, YELLOW),
    231210: bar(-24, -10, 48, 36, TAN, 4) + bar(-28, -18, 56, 12, RED, 3) + plate("0,-18 -16,-32 -20,-20", RED) + plate("0,-18 16,-32 20,-20", RED)
            + stroke("-6,2 -4,-2 4,-2 6,3 0,8 0,12", IVORY, 4) + circle(0, 20, 2.6, IVORY),
    231211: plate("-26,-8 -14,-18 6,-18 14,-10 14,12 4,20 -18,20 -26,10", RED) + plate("14,-8 26,-6 26,10 14,12", IVORY) + groove("-14,2 2,2")
            + groove("33,-20 33,22", 4, YELLOW) + stroke("-12,-28 0,-32", IVORY, 3),
    231212: "".join(bar(x, -18, 10, 36, IVORY, 4) for x in (-30, -17, -4)) + groove("-30,-9 6,-9", 3, ASH) + groove("-30,9 6,9", 3, ASH)
            + bolt(20, 2, 22, YELLOW),
    # Drones and turrets
    241100: drone(0, 0, 1.6),
    241101: drone(-9, -12, 1.05) + drone(10, 12, 1.05),
    241102: stroke("-10,28 -10,-20 8,-20", STEEL) + plate("2,-24 26,-24 20,-10 8,-10", AMBER) + bar(-20, 20, 20, 10, IRON, 2) + plate("8,-10 20,-10 26,10 0,10", YELLOW, ' stroke="none" opacity="0.6"'),
    241103: plate("-20,0 -8,-12 12,-10 24,4 18,20 -2,26 -20,16", WOOD) + circle(4, 6, 6, GLASS) + circle(5, 6, 2.5, RED, ' stroke="none"')
            + stroke("0,-10 2,-22", GREEN, 4) + plate("2,-20 16,-30 14,-16", GREEN) + plate("2,-20 -12,-28 -8,-14", GREEN),
    241104: bar(-20, -26, 40, 54, WOOD, 4) + bar(-14, -18, 28, 40, IVORY, 2) + bar(-8, -32, 16, 11, STEEL, 2) + stroke("-9,14 -2,4 3,8 10,-8", RED, 3),
    241105: drone(-12, -14, 0.95) + drone(-12, 14, 0.95) + stroke("12,-11 27,-11", CYAN, 4) + stroke("12,17 27,17", CYAN, 4),
    241106: drone(0, 8, 1.4) + ellipse(0, -20, 16, 6, "none", f' stroke="{INK}" stroke-width="11"') + ellipse(0, -20, 16, 6, "none", f' stroke="{YELLOW}" stroke-width="4"'),
    241107: bar(-26, -21, 30, 14, GUNMETAL, 3) + bar(2, -18, 20, 8, STEEL, 2) + bar(-22, -9, 9, 10, IRON, 2) + sparkle(25, -14, 9, YELLOW)
            + bar(-24, 5, 30, 14, IVORY, 3) + bar(4, 8, 20, 8, STEEL, 2) + bar(-20, 17, 9, 10, IRON, 2),
    241108: stroke("-20,20 6,-6", STEEL, 7) + plate("-2,-14 6,-26 16,-27 10,-16 17,-9 27,-15 26,-5 14,3 4,0", STEEL)
            + plate("10,8 18,8 18,14 24,14 24,22 18,22 18,28 10,28 10,22 4,22 4,14 10,14", "#7dff9a"),
    241109: plate("-27,-18 -9,-24 -9,20 -27,26", IVORY) + plate("-9,-24 9,-18 9,26 -9,20", ASH) + plate("9,-18 27,-24 27,20 9,26", IVORY)
            + groove("-20,14 -14,0 0,6 14,-4", 4, BLUE) + circle(18, -8, 6, RED),
    241110: drone(0, 9, 1.5) + plate("-11,-6 11,-6 0,-32", RED) + circle(0, -32, 4, YELLOW) + groove("-6,-13 7,-12", 3, YELLOW),
    241111: "".join(f'<g transform="rotate({turn})">{bar(-31, -10, 62, 20, TAN, 8)}{bar(-9, -9, 18, 18, IVORY, 2)}</g>' for turn in (45, -45)),
    241112: drone(-14, -16, 0.9) + drone(14, -16, 0.9) + envelope(0, 14, 1.5) + circle(0, 12, 7, YELLOW),
    # What the automata and their gizmos do
    221150: plate("-24,-24 24,-24 24,10 10,24 -24,24", YELLOW) + plate("24,10 10,24 10,10", ORANGE) + circle(-3, 2, 11, IRON) + stroke("3,-8 9,-16", WOOD, 3) + circle(12, -18, 5, RED),
    241150: plate("-14,-10 -20,-30 10,-32 12,-10", IVORY) + bar(-28, -12, 56, 30, ASH, 5) + bar(-18, -4, 36, 9, RIM, 2) + plate("-14,12 14,12 20,30 -20,30", IVORY),
    241151: stroke("-30,-20 -15,-11 0,-9 15,-11 30,-20", IRON, 3)
            + "".join(ellipse(x, y + 14, 8, 12, c) + bar(x - 5, y - 4, 10, 9, IVORY, 2) for x, y, c in ((-20, -10, AMBER), (0, -4, CYAN), (20, -10, RED))),
    241152: stroke("0,-2 0,-16", GREEN, 4) + "".join(circle(x, y, 7, IVORY) for x, y in ((-8, -20), (8, -20), (0, -28), (0, -14))) + circle(0, -21, 4, AMBER)
            + plate("-16,6 16,6 11,30 -11,30", ORANGE) + bar(-20, -2, 40, 11, RED, 2) + stroke("-27,-22 -27,-6", IVORY, 3) + stroke("27,-18 27,-2", IVORY, 3),
    251150: plate("-28,-18 8,-24 22,-4 8,22 -28,18", BLUE) + groove("-16,-19 -16,18", 5, IVORY) + groove("-4,-21 -4,20", 5, IVORY) + bar(12, -13, 20, 20, STEEL, 6),
    251151: "".join(circle(x, y, r, c) + "".join(circle(x + a * r / 3.6, y + b * r / 3.6, r / 7, INK, ' stroke="none"') for a in (-1, 1) for b in (-1, 1))
                    for x, y, r, c in ((14, -13, 14, RIM), (-7, 7, 21, IVORY))),
    251152: bar(-9, -22, 18, 14, RED, 4) + plate("-26,10 -18,-6 0,-12 18,-6 26,10", IVORY) + bar(-31, 7, 62, 10, STEEL, 3)
            + stroke("-22,-14 -28,-22", CYAN, 3) + stroke("22,-14 28,-22", CYAN, 3) + stroke("0,24 0,31", CYAN, 3),
    # Fortress
    251100: "".join(plate(f"{x - 10},-22 {x + 4},-22 {x + 5},8 {x + 16},16 {x + 16},26 {x - 11},26", c) for x, c in ((12, ASH), (-12, IVORY))),
    251101: plate("-26,-24 26,-24 26,24 -26,24", BLUE) + groove("-9,-24 -9,24") + groove("9,-24 9,24") + groove("-26,-8 26,-8") + groove("-26,8 26,8")
            + plate("-26,-24 -9,-24 -9,-8 -26,-8", IVORY) + plate("9,-8 26,-8 26,8 9,8", IVORY) + plate("-9,8 9,8 9,24 -9,24", IVORY),
    251102: plate("-24,-24 24,-24 24,-13 7,-13 7,13 24,13 24,24 -24,24 -24,13 -7,13 -7,-13 -24,-13", ORANGE),
    251103: stroke("-30,-18 -18,-18 -8,14 24,14", STEEL) + bar(-10, -18, 32, 26, WOOD, 3) + circle(-6, 22, 7, IRON) + circle(18, 22, 7, IRON),
    251104: circle(0, -18, 10, "none", f' stroke="{INK}" stroke-width="11"') + circle(0, -18, 10, "none", f' stroke="{STEEL}" stroke-width="4"')
            + plate("-14,-12 14,-12 26,26 -26,26", IRON) + groove("-8,10 8,10", 5, IVORY),
    251105: sheet(-17, -27, 34, 54) + circle(0, 0, 9, GLASS) + stroke("-30,0 -21,0", CYAN, 4) + stroke("0,0 22,0", CYAN, 4) + plate("20,-9 33,0 20,9", CYAN),
    251106: envelope(0, 10, 1.65) + stroke("20,-6 20,-20 -6,-20", RED) + plate("-4,-31 -20,-20 -4,-9", RED),
    251107: plate("-28,18 28,18 24,27 -24,27", GREEN) + bar(-28, -4, 56, 9, WOOD, 2) + "".join(plate(f"{x - 6},-14 {x},-25 {x + 6},-14 {x + 6},20 {x - 6},20", IVORY) for x in (-17, 0, 17)),
    251108: stroke("-9,-14 -9,-25 9,-25 9,-14", IRON, 3) + plate("-26,-10 0,-16 26,-10 29,6 26,22 0,27 -26,22 -29,6", WOOD)
            + groove("-13,-12 -13,24", 5, WOOD_DARK) + groove("13,-12 13,24", 5, WOOD_DARK) + plate("-6,2 6,0 9,16 1,20 -4,12", RED),
    251109: bar(-20, -27, 40, 54, IVORY, 4) + bar(-14, -21, 28, 14, GREEN, 2)
            + "".join(circle(x, y, 3.5, RED if (x, y) == (10, 18) else IRON, ' stroke="none"') for x in (-10, 0, 10) for y in (3, 18)),
    251110: plate("-23,12 -21,-6 -10,-18 10,-18 21,-6 23,12", AMBER) + bar(-6, -23, 12, 26, YELLOW, 3) + bar(-30, 10, 60, 10, AMBER, 4),
    251111: stroke("14,0 25,0 25,10 12,14", IVORY, 4) + plate("-20,-6 16,-6 11,20 -15,20", IVORY) + bar(-26, 19, 48, 8, BLUE, 3) + ellipse(-2, -6, 18, 5, ORANGE)
            + stroke("-9,-17 -6,-22 -9,-27", ICE, 3) + stroke("5,-17 8,-22 5,-27", ICE, 3),
    251112: plate("-14,-30 6,-30 8,0 26,10 28,22 22,26 -18,26 -16,0", TAN) + groove("14,25 15,18") + groove("5,25 5,18") + sparkle(23, 10, 13, RED),
    251113: bar(-7, -22, 14, 20, GREEN, 2) + plate("-7,-6 7,-6 18,8 18,30 -18,30 -18,8", GREEN) + bar(-11, 11, 22, 12, IVORY, 1) + bar(-6, -32, 12, 11, TAN, 2)
            + "".join(circle(x, y, 2.5, CORE, ' stroke="none"') for x, y in ((-3, 3), (5, 6), (0, -5))) + stroke("-26,-24 -16,-22", YELLOW, 3) + stroke("26,-24 16,-22", YELLOW, 3),
    251114: plate("-16,-32 -4,-32 4,-10 -6,-4", RED) + plate("16,-32 4,-32 -4,-10 6,-4", RED) + circle(0, 10, 19, AMBER) + clock(0, 10, 12),
    251115: '<g transform="rotate(-32 0 -4)">' + bar(-20, -24, 34, 20, WOOD, 3) + bar(-23, -27, 7, 26, AMBER, 2) + bar(10, -27, 7, 26, AMBER, 2)
            + bar(-7, -4, 8, 34, WOOD, 3) + "</g>" + bar(-30, 20, 30, 9, WOOD_DARK, 3) + sparkle(-16, 10, 9, YELLOW),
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

# Rim and ground by what a module is good for.
STRUCTURE, SHIELD, SPEED = ("#ff9a82", "#a8443c"), ("#7fe4f5", "#2f7fa0"), ("#9ade84", "#4c8a52")
ATTACK, SUPPLY, SUMMIT = ("#ffb862", "#b0682c"), ("#c79cf0", "#7650a0"), ("#ffe27a", "#b08a26")


def steam(*places):
    return "".join(stroke(f"{x},{y} {x + 3},{y - 5} {x},{y - 10}", IVORY, 3) for x, y in places)


def nut(x, y, r, fill):
    return circle(x, y, r, fill) + circle(x, y, r / 3, INK, ' stroke="none"')


MODULES = {
    101: (STRUCTURE, plate("-26,-22 20,-27 26,20 -21,26", STEEL) + plate("-8,-8 28,-12 30,22 -4,27", TAN)
          + groove("0,0 22,-3 23,16 2,19 0,0", 2.5, WOOD_DARK) + nut(-17, -14, 4.5, IVORY) + nut(-14, 17, 4.5, IVORY)),
    102: (SHIELD, '<g transform="rotate(-32) translate(0 2)">' + bar(-8, -26, 16, 14, RED, 4) + plate("-27,6 -21,-8 -9,-15 9,-15 21,-8 27,6", IVORY)
          + bar(-32, 4, 64, 10, STEEL, 3) + "</g>" + sparkle(-22, -24, 9, YELLOW)),
    103: (SUPPLY, circle(0, -23, 9, YELLOW) + bar(-18, 12, 10, 15, PINK, 2) + bar(6, 12, 10, 15, PINK, 2) + ellipse(-2, 3, 26, 19, PINK)
          + plate("6,-12 16,-22 19,-7", PINK) + bar(20, -3, 12, 14, "#e07888", 4) + circle(13, -1, 2.5, INK, ' stroke="none"') + groove("-11,-9 1,-9", 4)),
    201: (SPEED, stroke("-20,2 -29,4 -29,16 -20,19", STEEL, 3) + stroke("4,4 24,-22", STEEL, 4) + bar(-13, -14, 12, 14, IRON, 2)
          + plate("-24,26 -21,2 -13,-4 0,-4 8,2 12,26", RED) + plate("26,-12 31,-1 26,4 21,-1", YELLOW)),
    202: (ATTACK, bar(-23, -28, 44, 54, IVORY, 4) + bar(-23, -28, 10, 54, IRON, 3) + circle(4, -2, 11, "none", f' stroke="{RED}" stroke-width="4"')
          + groove("4,-18 4,14", 3, RED) + groove("-10,-2 18,-2", 3, RED) + stroke("28,4 16,28", AMBER, 4)),
    203: (SUPPLY, '<g transform="rotate(-38 0 -4)">' + bar(4, -14, 30, 9, STEEL, 2) + bar(-20, -18, 32, 17, IVORY, 3) + "</g>"
          + plate("-25,0 25,0 22,27 -22,27", TAN) + plate("-25,0 -33,10 -14,10 -10,0", WOOD) + bar(0, 9, 16, 11, IVORY, 1)),
    301: (ATTACK, stroke("14,0 26,0 26,13 13,16", IVORY, 4) + plate("-22,-8 16,-8 13,26 -19,26", IVORY) + ellipse(-3, -8, 19, 6, "#5a3a30")
          + bolt(-3, 12, 10, ORANGE) + steam((-11, -19), (3, -19))),
    302: (STRUCTURE, plate("-4,12 32,12 27,17 32,21 27,27 -4,27", ASH) + circle(-4, 1, 26, STEEL) + circle(-4, 1, 15, TAN) + circle(-4, 1, 10, GLASS)),
    303: (SUPPLY, sheet(-6, -29, 30, 40) + sheet(-15, -20, 30, 40, BLUE_DARK) + sheet(-25, -11, 30, 40)
          + groove("-18,2 -4,2", 3, BLUE) + groove("-18,10 -2,10", 3, BLUE) + groove("-18,18 -9,18", 3, BLUE)),
    401: (SHIELD, "".join(bar(-28 + inset, y, 56 - 2 * inset, 18, c, 7) + groove(f"-12,{y + 2} -12,{y + 16}", 2.5) + groove(f"10,{y + 2} 10,{y + 16}", 2.5)
                          for y, inset, c in ((8, 0, RED), (-8, 1, IVORY), (-24, 4, PINK)))),
    402: (SPEED, plate("-16,-28 2,-28 4,-8 24,-2 28,10 -18,10", IVORY) + bar(-20, 8, 50, 8, RED, 2) + nut(-9, 22, 8, AMBER) + nut(18, 22, 8, AMBER)
          + groove("-6,-18 2,-18") + groove("-5,-10 4,-10") + stroke("-32,-12 -25,-12", CYAN, 3) + stroke("-34,0 -26,0", CYAN, 3)),
    403: (SUPPLY, bar(-26, -14, 52, 40, TAN, 4) + bar(-4, -14, 8, 40, RED, 1) + plate("0,-14 -18,-29 -20,-15", RED) + plate("0,-14 18,-29 20,-15", RED)
          + nut(15, 12, 7, STEEL) + groove("-20,14 -10,14")),
    501: (STRUCTURE, plate("-14,-8 14,-8 25,26 -25,26", IVORY) + nut(0, 11, 10, AMBER)
          + plate("-30,-6 -27,-19 -14,-26 14,-26 27,-19 30,-6 15,-6 13,-15 -13,-15 -15,-6", GREEN)),
    502: (SUMMIT, stroke("-31,0 31,0", IRON, 4) + bar(-24, -8, 48, 34, RED, 8) + ellipse(0, -8, 24, 6, YELLOW) + steam((-11, -20), (0, -22), (11, -20))
          + "".join(circle(x, 11, 6, "none", f' stroke="{IVORY}" stroke-width="4"') for x in (-6.5, 6.5))),
}


def chip(colors, plates):
    """Square, as a module is no ability."""
    rim, ground = colors
    return svg("-50 -50 100 100", bar(-45, -45, 90, 90, rim, 14) + bar(-39, -39, 78, 78, ground, 11).replace("/>", ' stroke="none"/>') + plates)


def badge(number, plates):
    rim, ground = DISCS[str(number)[:2]]
    return svg("-50 -50 100 100", circle(0, 0, 46, rim) + circle(0, 0, 39, ground, ' stroke="none"') + plates)


for number, plates in BADGES.items():
    write(f"AbilityGroup/IconGroup/{number}", badge(number, plates))
    write(f"AbilityGroup/GrayIconGroup/{number}", greyed(badge(number, plates)))
for number, plates in FAVOURS.items():
    write(f"LevelEnhancementGroup/Icons/{number}", badge(number, plates))
for number, module in MODULES.items():
    write(f"ModuleGroup/Icons/{number}", chip(*module))
    write(f"ModuleGroup/GrayIcons/{number}", greyed(chip(*module)))
