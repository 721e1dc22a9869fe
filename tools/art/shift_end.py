"""What tells a victory from a defeat at the end of a run, and the corner in which the mecha spends a pause."""
import math
from random import Random

from plates import (AMBER, ASH, BLUE, GLASS, GUNMETAL, IRON, IVORY, ORANGE, RED, STEEL, WINE, WOOD,
                    WOOD_DARK, YELLOW, bar, groove, plate, svg, write)
from svg import INK, at, both, circle, document, ellipse, inked, line, path, polygon, rod

TEAL, BRASS, SMOKE = "#4f9a94", "#c98a22", "#8d8496"
FESTIVE = (RED, YELLOW, TEAL, IVORY, ORANGE, BLUE)


def flat(name, box, shapes):
    write(f"UiScreens/hud_{name}", document(box, shapes))


def star(x, y, radius, fill):
    return polygon([at(math.pi * (i / 5 - 0.5), radius * (1, 0.46)[i % 2], x, y) for i in range(10)], fill)


def sag(left, right, top, depth, count):
    """Points of a string that hangs between two nails."""
    return [(left + (right - left) * i / count, top + depth * 4 * i / count * (1 - i / count))
            for i in range(count + 1)]


def victory():
    def tail(side):
        return (polygon([(side * x, y) for x, y in ((300, -30), (452, -30), (416, 22), (452, 74), (300, 74))], ORANGE)
                + polygon([(side * x, y) for x, y in ((300, 74), (300, 50), (356, 50))], WINE))
    flat("ribbon", "-460 -80 920 160", inked(both(tail) + bar(-358, -68, 716, 122, YELLOW, 8), 6)
         + bar(-350, 32, 700, 16, AMBER, 3) + groove("-342,-56 342,-56", 5, "#fff6d8")
         + inked(both(lambda side: star(side * 306, -6, 30, IVORY)), 4))

    nails = sag(6, 514, 10, 44, 8)
    flat("bunting", "0 0 520 124", line(nails, INK, 6) + inked("".join(
        polygon([(x + 4, y), (next_x - 4, next_y), ((x + next_x) / 2, (y + next_y) / 2 + 60)], FESTIVE[i % 6])
        for i, ((x, y), (next_x, next_y)) in enumerate(zip(nails, nails[1:]))), 4))

    rng = Random(9)
    flat("confetti", "0 0 640 540", "".join(
        f'<g transform="translate({x + rng.uniform(16, 144):.0f} {y + rng.uniform(16, 164):.0f}) rotate({rng.randrange(180)})">'
        + bar(-10, -5, 20, 10, rng.choice(FESTIVE), 1) + "</g>"
        for x in range(0, 640, 160) for y in range(0, 540, 180)))

    # The cup is a kettle.
    write("UiScreens/trophy", svg(
        "-84 -186 168 194",
        rod("M-32,-128 C-40,-186 40,-186 32,-128", BRASS, 8)
        + plate("36,-88 54,-122 76,-130 68,-108 46,-66", AMBER) + bar(-12, -58, 24, 24, BRASS, 2)
        + path("M-50,-66 C-58,-146 58,-146 50,-66 L38,-54 H-38 Z", YELLOW) + bar(-24, -134, 48, 13, AMBER, 5)
        + circle(0, -141, 8, AMBER) + star(0, -88, 21, IVORY)
        + bar(-48, -38, 96, 40, WOOD_DARK, 6) + bar(-28, -27, 56, 18, AMBER, 2)))


def defeat():
    stripes = both(lambda side: "".join(
        polygon([(side * (x + dx), y) for dx, y in ((0, -52), (18, -52), (-6, 46), (-24, 46))], INK) for x in (284, 318)))
    flat("tow_sign", "-340 -80 680 160", inked(
        bar(-330, -56, 660, 106, AMBER, 6) + stripes + bar(-250, -56, 500, 106, IRON, 2), 6)
        + "".join(circle(x, y, 5, STEEL) for x in (-230, 230) for y in (-38, 32)))
    flat("smoke", "-50 -44 100 88", path("M-30,30 A21,21 0 0 1 -30,-10 A28,28 0 0 1 24,-16 A23,23 0 0 1 22,30 Z", SMOKE))
    write("UiScreens/plaster", svg("-46 -40 92 80", "".join(
        f'<g transform="rotate({turn})">' + bar(-42, -12, 84, 24, "#d9a468", 7) + "</g>" for turn in (35, -35))
        + '<g transform="rotate(-35)">' + bar(-13, -12, 26, 24, IVORY, 1) + "</g>"))
    write("UiScreens/bucket", svg(
        "-90 -76 150 92", ellipse(-34, 2, 52, 10, GLASS) + plate("-22,-54 46,-54 38,4 -14,4", STEEL)
        + ellipse(12, -54, 36, 11, ASH) + ellipse(12, -53, 26, 6, GLASS) + groove("-20,-46 -10,-24 34,-24 44,-46")
        + polygon([at(math.pi * i / 3, 13, -56, -8) for i in range(6)], STEEL) + circle(-56, -8, 4, GLASS)))


def break_room():
    def glow(name, color, opacity, x, y, radius):
        return (f'<radialGradient id="{name}" gradientUnits="userSpaceOnUse" cx="{x}" cy="{y}" r="{radius}">'
                f'<stop offset="0" stop-color="{color}" stop-opacity="{opacity}"/>'
                f'<stop offset="1" stop-color="{color}" stop-opacity="0"/></radialGradient>')
    towers = "".join(bar(x, top, 34, 186 - top, "#2e2668", 0) + bar(x + 9, top + 12, 7, 7, AMBER, 0)
                     for x, top in ((704, 140), (740, 118), (790, 152), (850, 132), (890, 150)))
    bulbs = sag(8, 340, 12, 34, 6) + sag(340, 672, 12, 34, 6)[1:] + sag(672, 1000, 12, 18, 6)[1:]
    write("UiWindows/hud_break_room", document(
         "0 0 1008 330",
         "<defs>" + glow("lamp", "#ffcf80", 0.42, 250, 150, 240)
         + '<linearGradient id="dusk" gradientUnits="userSpaceOnUse" x1="0" y1="56" x2="0" y2="186">'
           '<stop offset="0" stop-color="#3b2a78"/><stop offset="1" stop-color="#e8807a"/></linearGradient></defs>\n'
         + bar(2, 2, 1004, 326, "#343b5e", 12) + "".join(groove(f"{x},4 {x},250", 3, "#2a3049") for x in range(84, 1000, 140))
         + plate("2,250 1006,250 1006,316 994,328 14,328 2,316", "#454a70") + groove("4,250 1004,250", 5)
         + inked(bar(688, 46, 252, 150, GUNMETAL, 10) + bar(700, 58, 228, 128, "url(#dusk)", 4), 4)
         + circle(866, 108, 32, "#f8d9a8") + groove("820,120 912,96", 4, "#d9a4a0") + towers
         + groove("814,58 814,186", 6) + inked(bar(676, 186, 276, 16, STEEL, 4), 4)
         + ellipse(500, 296, 270, 24, WINE) + ellipse(500, 296, 244, 17, "none", f' stroke="{WOOD}" stroke-width="3"')
         + plate("14,4 500,4 500,326 14,326", "url(#lamp)")
         + line(bulbs, INK, 3) + inked("".join(circle(x, y + 8, 7, YELLOW) for x, y in bulbs[1:-1]), 2.5)
         + inked(bar(245, 130, 10, 156, WOOD_DARK, 1) + bar(222, 280, 56, 14, WOOD_DARK, 5)
                 + plate("226,84 274,84 294,138 206,138", "#ffe6a8"), 4)
         + bar(2, 2, 1004, 326, "none", 12).replace("/>", f' stroke="{INK}" stroke-width="4"/>')))

    write("UiWindows/blanket", svg(
        "-104 -58 208 116", path("M-92,-22 Q-70,-50 -20,-40 Q40,-52 84,-26 L98,40 L60,50 L20,42 L-30,52 L-98,42 Z", TEAL)
        + bar(-58, -6, 34, 30, IVORY, 2) + bar(24, 2, 32, 28, AMBER, 2)
        + path("M-92,-22 Q-70,-50 -20,-40 Q40,-52 84,-26 L86,-12 Q40,-34 -20,-22 Q-66,-32 -94,-6 Z", IVORY)))
    write("UiWindows/hud_snore", document("0 0 110 100", "".join(
        line([(x, y), (x + size, y), (x, y + size), (x + size, y + size)], color, width)
        for color, width in ((INK, 12), (IVORY, 6)) for x, y, size in ((8, 74, 16), (36, 44, 22), (72, 10, 30)))))


victory()
defeat()
break_room()
