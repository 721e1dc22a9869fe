#!/usr/bin/env python3
"""Draws the title: the name of the game, and a lone mecha in front of what it is going to enter."""
import math
import re
from random import Random

from backdrops import planet, shade
from plates import AMBER, GLASS, IVORY, RED, WINE
from svg import ART, INK, circle, inked, line, polygon, save


# The name --------------------------------------------------------------------------------

# Outline, holes and width of each letter, 100 high.
OCTAGON = ([(24, 0), (66, 0), (90, 24), (90, 76), (66, 100), (24, 100), (0, 76), (0, 24)],
           [[(35, 28), (55, 28), (62, 36), (62, 64), (55, 72), (35, 72), (28, 64), (28, 36)]], 90)
LETTERS = {
    "Z": ([(0, 0), (82, 0), (82, 30), (40, 72), (84, 72), (76, 100), (0, 100), (0, 70), (42, 28),
           (0, 28)], [], 82),
    "O": OCTAGON,
    "D": ([(0, 0), (60, 0), (86, 26), (86, 74), (60, 100), (0, 100)],
          [[(28, 28), (49, 28), (58, 37), (58, 63), (49, 72), (28, 72)]], 86),
    "I": ([(0, 0), (28, 0), (28, 100), (0, 100)], [], 28),
    "R": ([(0, 0), (62, 0), (82, 18), (82, 46), (66, 60), (88, 100), (55, 100), (38, 66), (28, 66),
           (28, 100), (0, 100)], [[(28, 25), (48, 25), (54, 31), (54, 37), (48, 43), (28, 43)]], 86),
    "V": ([(0, 0), (31, 0), (45, 60), (59, 0), (90, 0), (60, 100), (30, 100)], [], 90),
    "U": ([(0, 0), (28, 0), (28, 64), (36, 72), (50, 72), (58, 64), (58, 0), (86, 0), (86, 78),
           (64, 100), (22, 100), (0, 78)], [], 86),
}
HEIGHT = 1.75  # of a letter, in its units of 100
GAP, SPACE = 15, 46


def halved(points, line_at, above):
    """The part of an outline on one side of a slanted line."""
    def side(p):
        return (line_at(p[0]) - p[1]) * (1 if above else -1)

    part = []
    for a, b in zip(points, points[1:] + points[:1]):
        if side(a) >= 0:
            part.append(a)
        if side(a) * side(b) < 0:
            t = side(a) / (side(a) - side(b))
            part.append((a[0] + (b[0] - a[0]) * t, a[1] + (b[1] - a[1]) * t))
    return part


def outline(contours):
    return " ".join("M" + " L".join(f"{x:.1f},{y:.1f}" for x, y in points) + " Z"
                    for points in contours if len(points) > 2)


def name(text):
    """Each letter is cut by one blow that goes through the whole word."""
    width = sum(SPACE if c == " " else LETTERS[c][2] + GAP for c in text) - GAP
    x, shadow, upper, lower, lens = -width / 2, "", "", "", None

    def place(points, start, shift=0.0):
        return [((start + px + shift - (py - 50) * 0.13) * HEIGHT, (py - 50) * HEIGHT)
                for px, py in points]

    def cut(px):
        return (13 - px * 0.022) * HEIGHT

    for letter in text:
        if letter == " ":
            x += SPACE
            continue
        shape, holes, advance = LETTERS[letter]
        if letter == "O" and not lens:  # looks like a visor
            lens, holes = x + 45, []
        whole = [place(shape, x)] + [place(hole, x) for hole in holes]
        shadow += f'<path fill-rule="evenodd" d="{outline(whole)}"/>\n'
        top = [halved(points, lambda px: cut(px) - 3, True) for points in whole]
        foot = [halved(points, lambda px: cut(px) + 5, False) for points in whole]
        upper += f'<path fill-rule="evenodd" fill="{IVORY}" d="{outline(top)}"/>\n'
        lower += f'<path fill-rule="evenodd" fill="{RED}" d="{outline(foot)}"/>\n'
        x += advance + GAP

    half = width / 2 * HEIGHT
    blade = polygon([(-half - 60, cut(-half) + 112), (half * 0.96, cut(half) + 88),
                     (half + 86, cut(half) + 84), (half * 0.9, cut(half) + 106),
                     (-half + 20, cut(-half) + 126)], AMBER)
    socket = polygon(place([(28, 17), (62, 17), (76, 32), (76, 68), (62, 83), (28, 83), (14, 68),
                            (14, 32)], lens - 45), GLASS)
    plates = (f'<g stroke="{INK}" stroke-width="22" stroke-linejoin="round" fill="{INK}">\n'
              f'{shadow}{blade}</g>\n' + blade + upper + lower + socket)
    save("title_name", (-half - 110, -HEIGHT * 50 - 22, 2 * half + 240, HEIGHT * 100 + 90), plates)

    glow = polygon(place([(32, 30), (58, 30), (65, 38), (65, 62), (58, 70), (32, 70), (25, 62),
                          (25, 38)], lens - 45), "#2fc4ea")
    glow += polygon(place([(34, 34), (56, 34), (60, 39), (60, 46), (30, 46), (30, 39)],
                          lens - 45), "#e8ffff")
    middle = lens * HEIGHT
    save("title_lens", (middle - 60, -60, 120, 120), "", glow)


# The hero: the parts that the game uses, drawn larger ----------------------------------------

SIZE = 2.1


def enlarged(source, target, box):
    """Every shape is enlarged by itself, since a glow may not hold groups."""
    text = re.sub(r"<!--.*?-->", "", (ART / f"{source}.svg").read_text())
    plates = re.search(r"<g stroke=[^>]*>(.*?)</g>", text, re.S).group(1)
    glow = re.search(r'<g id="glow">(.*?)</g>', text, re.S)
    turn = f'transform="scale({SIZE})"'
    shining = re.sub(r"<(path|circle)", rf"<\1 {turn}", glow.group(1)) if glow else ""
    save(target, [n * SIZE for n in box],
         f'<g {turn} stroke="{INK}" stroke-width="3" stroke-linejoin="round">{plates}</g>\n',
         shining)


def hero():
    enlarged("mecha_engine_strider", "title_hero_legs", (-60, -84, 120, 96))
    enlarged("mecha_armor_hauler", "title_hero_armor", (-78, -136, 156, 150))
    enlarged("weapon_rifle_longtooth", "title_hero_rifle", (-44, -30, 152, 56))
    enlarged("weapon_blade_arc", "title_hero_blade", (-60, -60, 190, 120))

    frames = 8
    for frame in range(frames):  # a torn scarf in the wind
        shapes = ""
        for color, lag, width in ((WINE, 0.5, 0.86), (RED, 0.0, 1.0)):
            top, foot = [], []
            for i in range(13):
                t = i / 12
                phase = 2 * math.pi * (frame / frames - t * 1.15 - lag * 0.2)
                x = -250 * t * (0.94 if lag else 1) + 8
                y = math.sin(phase) * 30 * t ** 0.8 - 22 * t + lag * 16
                half = (16 + 9 * t) * width
                top.append((x, y - half))
                foot.append((x + 6 * math.sin(phase), y + half))
            tail = [(top[-1][0] + 22, (top[-1][1] + foot[-1][1]) / 2)]
            shapes += polygon(top + tail + foot[::-1], color)
        knot = polygon([(-14, -22), (14, -26), (30, 0), (12, 22), (-16, 20)], RED)
        save(f"title_scarf_{frame}", (-280, -90, 330, 180), inked(shapes + knot, 4))


# The land ------------------------------------------------------------------------------------

def mesas():
    for name_, seed, color, light, height in (("far", 3, "#6d4a7c", "#8a5c86", 70),
                                              ("near", 8, "#47355f", "#5d4270", 96)):
        rng = Random(seed)
        shapes, x = "", 44.0
        while x < 1000:
            width = rng.uniform(110, 260)
            top = -height * rng.uniform(0.45, 1)
            slope = rng.uniform(18, 40)
            edge = min(x + width, 1108)
            shapes += polygon([(x - slope, 12), (x, top + 16), (x + 12, top), (edge - 18, top),
                               (edge, top + 20), (edge + slope, 12)], color)
            shapes += polygon([(x + 12, top), (edge - 18, top), (edge - 30, top + 9),
                               (x + 20, top + 9)], light)
            x += width + rng.uniform(-10, 70)
        shapes += f'<rect x="-1" y="0" width="1154" height="260" fill="{color}"/>\n'
        save(f"back_mesas_{name_}", (0, -110, 1152, 330), shapes)


def giant():
    """A machine as large as a mountain, long fallen. There is still light in its eye."""
    body, edge, deep = "#33284f", "#6d4a6c", "#251d3f"
    shapes = polygon([(-420, 10), (-392, -150), (-330, -214), (-236, -226), (-190, -150),
                      (-176, 10)], body)  # a shoulder
    shapes += polygon([(-392, -150), (-330, -214), (-236, -226), (-244, -206), (-322, -196),
                       (-376, -142)], edge)
    shapes += polygon([(-356, -120), (-300, -166), (-250, -150), (-250, -60), (-340, -50)], deep)
    shapes += polygon([(-200, 10), (-196, -96), (-120, -140), (190, -118), (220, 10)], deep)
    shapes += polygon([(-176, 10), (-186, -196), (-130, -318), (-30, -380), (96, -372),
                       (188, -300), (226, -178), (212, 10)], body)  # the head
    shapes += polygon([(-186, -196), (-130, -318), (-30, -380), (96, -372), (188, -300),
                       (174, -288), (90, -352), (-24, -360), (-114, -304), (-168, -192)], edge)
    shapes += polygon([(40, -376), (64, -470), (84, -486), (92, -470), (80, -374)], body)
    shapes += polygon([(64, -470), (84, -486), (92, -470), (88, -440), (80, -462)], edge)
    shapes += polygon([(-106, -322), (-140, -412), (-128, -430), (-120, -418), (-108, -434), (-58, -346)], body)
    for x, y, width in ((-128, -96, 70), (-112, -64, 60), (-104, -32, 52), (140, -90, 50)):
        shapes += line([(x, y), (x + width, y - 6)], deep, 11)
    shapes += circle(40, -206, 92, deep) + circle(40, -206, 74, "#1a1430")
    shapes += line([(-170, -150), (-120, -190), (-138, -236), (-96, -272)], deep, 7)  # a crack
    rng = Random(5)
    for _ in range(26):  # somebody has moved in
        x, y = rng.uniform(-340, 190), rng.uniform(-70, -6)
        shapes += f'<rect x="{x:.0f}" y="{y:.0f}" width="4" height="5" fill="#ffb04a"/>\n'
    shapes += polygon([(-520, 30), (-420, -10), (-300, -34), (-160, -14), (-20, -40), (120, -16),
                       (250, -30), (380, 0), (460, 30), (460, 130), (-520, 130)], "#47355f")
    save("back_giant", (-520, -490, 980, 620), shapes)

    eye = circle(40, -206, 50, "#f0602b") + circle(40, -206, 36, "#ffb04a")
    eye += circle(38, -214, 17, "#fff0c8")
    save("title_eye", (-40, -286, 160, 160), "", eye)


def ground():
    rng = Random(12)
    edge = [(-1300, 70), (-1000, 34), (-820, 44), (-640, 0), (-560, -4), (-330, -4), (-250, 12),
            (-120, 60), (60, 104), (300, 128), (560, 118), (800, 138), (1020, 120), (1300, 140)]
    shapes = polygon(edge + [(1300, 540), (-1300, 540)], "#231b3a")
    lit = edge + [(x, y + 9 + 6 * math.sin(x * 0.02)) for x, y in reversed(edge)]
    shapes += polygon(lit, "#a8646c")
    for _ in range(46):
        x, y = rng.uniform(-1280, 1280), rng.uniform(150, 340)
        size = rng.uniform(14, 60)
        shapes += polygon([(x - size, y), (x - size * 0.5, y - size * 0.22),
                           (x + size * 0.6, y - size * 0.18), (x + size, y)], "#2c2346")
    # Wider than one page of pictures may be: two halves.
    for number, start in enumerate((-1300, 0)):
        save(f"back_ridge_{number}", (start, -20, 1301, 540), shapes)

    for number in range(2):
        rng = Random(number + 3)
        blades = ""
        for i in range(11):
            x = -30 + i * 6
            lean = x * 0.9 + rng.uniform(-10, 10)
            high = rng.uniform(34, 74)
            blades += polygon([(x * 0.5 - 3, 4), (lean, -high), (x * 0.5 + 4, 4)],
                              ("#1b1530", "#3a2a48")[i % 2])
        save(f"back_tuft_{number}", (-60, -80, 120, 86), blades)


def road():
    """Ground that passes by below someone who walks; it repeats after its width."""
    rng = Random(31)
    top = [0, 4, 9, 6, 0, -5, -3, 2, 5, 2]
    edge = [(i * 96, top[i % 10]) for i in range(11)]
    shapes = polygon([(-1, 0)] + edge[1:-1] + [(961, 0), (961, 420), (-1, 420)], "#1c1936")
    shapes += polygon(edge + [(x, y + 7) for x, y in reversed(edge)], "#5d4a7c")
    for _ in range(26):
        x, y = rng.uniform(50, 900), rng.uniform(30, 330)
        size = rng.uniform(8, 40)
        shapes += polygon([(x - size, y), (x - size * 0.5, y - size * 0.3),
                           (x + size * 0.5, y - size * 0.25), (x + size, y)], "#28234a")
    save("back_road", (0, -12, 960, 420), shapes)


def dusk():
    stops = ((0, "#141238", 1), (0.3, "#2a2258", 1), (0.56, "#5d3a74", 1), (0.76, "#a95a78", 1),
             (0.9, "#e88a6c", 1), (1, "#ffc07f", 1))
    save("back_dusk", (0, -768, 64, 768), shade("s", stops) +
         '<rect x="-1" y="-769" width="66" height="770" fill="url(#s)"/>\n')
    haze = shade("h", ((0, "#ffb27a", 0), (1, "#ffb27a", 0.75)))
    save("back_haze", (0, -96, 64, 96), haze +
         '<rect x="-1" y="-97" width="66" height="98" fill="url(#h)"/>\n')


if __name__ == "__main__":
    planet("back_planet_large", 1.35)
    name("ZO DIROVU")
    hero()
    mesas()
    giant()
    ground()
    road()
    dusk()
