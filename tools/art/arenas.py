#!/usr/bin/env python3
"""Draws the floors on which the bosses fight. They lie under shots and warnings: dull, without ink, and never red."""
import math
from random import Random

from plates import bar, groove, plate
from scenery import blob, box, mix, moved, paired, spread, turned
from svg import at, circle, curve, faint, line, path, polygon, ring, save, star, stroked

SHADE = "#140f28"


def wedges(count, inner, outer, colors, gap=0.0):
    """A ring of so many, whose colours take turns."""
    def wedge(i):
        angles = [(i + gap + (1 - 2 * gap) * step / 4) * math.tau / count for step in range(5)]
        return polygon([at(a, outer) for a in angles] + [at(a, inner) for a in reversed(angles)], colors[i % len(colors)])
    return "".join(map(wedge, range(count)))


def outline(x, y, width, height, color, thickness, radius=0, more=""):
    return f'<rect x="{x}" y="{y}" width="{width}" height="{height}" rx="{radius}" fill="none"{stroked(color, thickness)}{more}/>\n'


def diamond(x, y, wide, high, fill):
    return polygon([(x - wide, y), (x, y - high), (x + wide, y), (x, y + high)], fill)


def strewn(rng, heaps, draw):
    """A heap is its place, its reach and how many lie in it."""
    return "".join(turned(rng.uniform(0, 360), x + rng.gauss(0, reach / 2), y + rng.gauss(0, reach / 3.5), draw())
                   for x, y, reach, count in heaps for _ in range(count))


def floor(name, width, height, shapes):
    """Its origin is the room's middle. It is kept at half its size, and shown at a scale of 2."""
    save(f"decal_arena_{name}", (-width / 4, -height / 4, width / 2, height / 2), moved(0, 0, shapes, 0.5))


def gym():
    """A running track round the mat. He takes its corners on his knuckles."""
    rng = Random(1)
    sand, cinder, chalk, dent = "#977a56", "#86654e", "#ab9672", "#6e5644"
    lane = lambda grown, color, width, more="": outline(-900 - grown, -430 - grown, 1800 + 2 * grown, 860 + 2 * grown, color, width, 430 + grown, more)
    shapes = lane(70, dent, 226) + lane(70, cinder, 212) + "".join(lane(grown, chalk, 7) for grown in (-26, 38, 102, 166))
    shapes += "".join(box(420 + column * 32, 406 + row * 32, 32, 32, (chalk, dent)[(row + column) % 2]) for column in range(2) for row in range(6))
    shapes += "".join(line([(x, y - 16), (x + 22, y), (x, y + 16)], chalk, 9) for i, y in enumerate((436, 500, 564)) for x in (-420 + i * 70, -380 + i * 70))
    for x, y, size in ((-1010, 230, 130), (-640, -560, 150), (880, -400, 120), (760, 520, 140)):
        shapes += polygon(blob(rng, size, size * 0.42, x, y), sand) + curve(f"M{x - size * 0.5},{y} q{size * 0.5},-14 {size},4", "#8c704f", 5)
    fist = lambda color: "".join(bar(x - 15, -44 + abs(x) * 0.3, 30, 62, color, 10) for x in spread(4, 35)) + bar(-60, 26, 76, 26, color, 10)
    for x, y, heading in ((-1010, -60, -8), (-900, -260, 24), (-760, -470, 52), (900, 330, 220), (1030, 130, 190), (940, -110, 170)):
        shapes += turned(heading, x, y + 5, fist(chalk)) + turned(heading, x, y, fist("#5f4a40"))
    floor("gym", 2240, 1280, shapes)


def runway():
    """Runway 13. The Bomber has practised on it."""
    rng = Random(2)
    tar, seam, paint, amber = "#343b50", "#2c3246", "#566178", "#7c704c"
    shapes = "".join(curve(f"M{s * 1100},{y} H{s * 520} Q{s * 250},{y} {s * 250},{y * 0.4}", amber, 10) for s in (-1, 1) for y in (-540, 500))
    shapes += box(-1160, -398, 2320, 700, seam) + box(-1160, -388, 2320, 680, tar)
    shapes += "".join(bar(x, y, wide, high, "#394157", 10) for x, y, wide, high in ((-620, -330, 260, 150), (380, 70, 320, 160), (-420, 130, 150, 100), (470, -340, 170, 110)))
    shapes += "".join(box(-1160, y, 2320, 12, paint) for y in (-362, 254))
    shapes += paired("".join(box(900, y - 48 - 17, 220, 34, paint) for y in (-250, -180, -110, 110, 180, 250)) + "".join(box(400, y - 66, 150, 36, "#485268") for y in (-190, 190)))
    thirteen = curve("M-96,-40 L-60,-66 V66 M10,-66 H90 L44,-12 Q96,-12 96,28 Q96,66 50,66 Q20,66 8,50", paint, 24)
    shapes += moved(-720, 130, thirteen) + turned(180, 720, -226, thirteen)
    shapes += "".join(curve(f"M{-1000 + rng.uniform(0, 200):.0f},{y} q500,{rng.uniform(-30, 30):.0f} {rng.uniform(900, 1700):.0f},{rng.uniform(-40, 40):.0f}", SHADE, 15, faint(0.16)) for y in (-150, -120, 20, 50))
    for x, y, size in ((-800, -420, 110), (640, 330, 130), (-330, 440, 80), (930, -470, 70)):
        shapes += moved(x, y, polygon(star(rng, size * 1.4, 11, 0.55), SHADE, faint(0.3)) + polygon(blob(rng, size * 0.5, size * 0.5, corners=9), seam), 1, 0.7)
    shirt = "M-14,-24 L-40,-12 L-32,4 L-20,-2 V28 H20 V-2 L32,4 L40,-12 L14,-24 Q0,-12 -14,-24 z"
    sock = "M-8,-24 H8 V8 L24,14 Q26,28 10,26 L-8,18 z"
    shapes += strewn(rng, ((-800, -420, 220, 5), (640, 380, 280, 7), (-330, 460, 200, 4)), lambda: path(rng.choice((shirt, sock)), rng.choice(("#5c587c", "#4c6874", "#5e6878"))))
    floor("runway", 2320, 1260, shapes)


def gaming_table():
    """The check-in hall is laid with baize, and the switch is the hub of the wheel."""
    rng = Random(3)
    baize, deep, chalk, wood, brass, plum, slate = "#2f5458", "#29484e", "#527a78", "#4e4048", "#85744c", "#574060", "#2c3246"
    shapes = outline(-850, -380, 1700, 880, SHADE, 64, 150, faint(0.25)) + bar(-846, -386, 1692, 872, baize, 80) + outline(-850, -390, 1700, 880, wood, 48, 150) + outline(-822, -362, 1644, 824, brass, 6, 124)
    pips = ([(0, 0)], [(-1, -1), (1, 1)], [(-1, -1), (0, 0), (1, 1)], [(-1, -1), (1, 1), (-1, 1), (1, -1)])
    for side in (-1, 1):
        for row, y in enumerate(spread(4, 140)):
            for column, x in enumerate((side * 520, side * 670)):
                shapes += box(x - 75, y - 22, 150, 140, (deep, "#424a5e")[(row + column) % 2], stroked(chalk, 6))
                shapes += "".join(circle(x + u * 26, y + 48 + v * 26, 12, chalk) for u, v in pips[(row + column * 2 + side) % 4])
    wheel = circle(0, 14, 396, SHADE, faint(0.3)) + circle(0, 0, 390, wood) + ring(356, brass, 7) + wedges(24, 240, 340, (plum, slate), 0.03) + ring(232, brass, 7)
    wheel += wedges(8, 0, 224, ("#584a50", wood)) + "".join(turned(a, 0, 0, diamond(373, 0, 9, 20, brass)) for a in range(0, 360, 45)) + circle(0, 0, 120, slate)
    shapes += moved(0, 48, wheel, 1, 0.86)
    ticket = lambda: bar(-30, -16, 60, 32, "#6c7c7c", 3) + groove("-18,-5 18,-5", 4, deep) + groove("-18,6 4,6", 4, deep)
    shapes += strewn(rng, ((-300, -320, 240, 9), (330, -330, 200, 7), (560, 400, 160, 3)), ticket)
    floor("table", 1800, 1100, shapes)


def checkpoint():
    """Every line of the floor leads to the eye, and the floor looks back."""
    dark, ray, seam, pale, amber = "#333a52", "#3b445e", "#2a3046", "#59657e", "#85744c"
    left, top, bottom = -920, -380, 490
    shapes = box(left - 14, top, -2 * left + 28, bottom - top + 14, seam) + box(left, top, -2 * left, bottom - top, dark)

    def edge(slope):
        """Of a ray, from the rail to the side or the foot of the floor."""
        y = min(bottom, -left / abs(slope) - 620)
        return [(slope * (top + 620), top), (slope * (y + 620), y)]
    for near, far in ((0.08, 0.24), (0.42, 0.62), (0.83, 1.15), (1.55, 2.2)):
        shapes += paired(polygon(edge(near) + edge(far)[::-1], ray))
    shapes += outline(left + 24, top - 20, -2 * left - 48, bottom - top - 4, amber, 7, 0, ' stroke-dasharray="60 30"')
    lid = "M-620,0 Q0,-600 620,0 Q0,600 -620,0 z"
    lashes = "".join(turned(x / 13, x, -300 * (1 - (x / 620) ** 2), plate("-20,6 0,-70 20,6", seam)) for x in spread(7, 140))
    eye = lashes + path(lid, "#4b566e", stroked(seam, 26)) + circle(0, 0, 256, seam) + wedges(28, 180, 240, ("#63584c", "#585048"), 0.05) + wedges(18, 116, 172, ("#6e6048", "#63584c"), 0.05)
    shapes += moved(0, 90, eye + circle(0, 0, 104, seam) + bar(-96, -104, 64, 52, pale, 14))
    soles = paired(bar(8, -44, 36, 56, pale, 14) + bar(10, 18, 32, 26, pale, 9)) + outline(-70, -66, 140, 132, pale, 6, 16)
    shapes += "".join(moved(x, y, soles, 0.9) for x in (-740, 740) for y in (-170, 330))
    floor("checkpoint", 1880, 1020, shapes)


def court():
    """Marble, and the files of all who were tried before."""
    rng = Random(5)
    slate, marble, vein, brass = "#282a48", "#343658", "#3f4168", "#6e604c"
    shapes = box(-1200, -528, 2400, 1056, slate)
    for x, y in ((x, y) for x in spread(10, 240) for y in spread(6, 176)):
        shapes += diamond(x, y, 118, 86, mix(marble, vein, rng.uniform(0, 0.5)))
        if rng.random() < 0.4:
            shapes += line([(x - 60, y + rng.uniform(-20, 20)), (x - 10, y + rng.uniform(-30, 30)), (x + 56, y + rng.uniform(-20, 20))], slate, 4, faint(0.5))
    shapes += outline(-1170, -560, 2340, 1058, "#22233e", 60) + outline(-1136, -560, 2272, 1024, brass, 6)
    for x, y in ((-900, 250), (820, 330), (1010, -160), (-560, -250)):  # where the desktop has given out
        shapes += "".join(box(x + 44 * round(rng.gauss(0, 1.2)), y + 44 * round(rng.gauss(0, 0.8)), 44, 44, rng.choice(("#1c1c36", "#1c1c36", "#27346e"))) for _ in range(11))

    def file():
        lines = "".join(box(-20, y, rng.uniform(24, 40), 5, marble) for y in (-20, -8, 4))
        return plate("-30,-38 14,-38 30,-22 30,38 -30,38", "#494a70", stroked(slate, 3)) + lines + circle(10, 22, 9, "none", stroked("#54386c", 4))
    shapes += strewn(rng, ((-960, -300, 220, 8), (900, -310, 240, 8), (-640, 340, 240, 4), (560, 120, 160, 2)), file)
    floor("court", 2400, 1056, shapes)


def lair():
    """The round bed of the palm house. Nothing has grown in it since the Spider was hung above it."""
    rng = Random(6)
    soil, kerb, seam, straw = "#3d4038", "#626e5a", "#374c37", "#5e5c40"
    paths = paired("".join(bar(x, y, 92, 70, mix(kerb, seam, rng.uniform(0.1, 0.6)), 12) for x in range(800, 1100, 100) for y in (-114, -36, 42) if rng.random() < 0.85))
    bed = circle(0, 12, 800, seam) + wedges(44, 730, 790, [mix(kerb, seam, rng.uniform(0, 0.4)) for _ in range(44)], 0.04) + circle(0, 0, 722, soil)
    bed += "".join(ring(radius, "#373a34", 26) for radius in (600, 440, 280)) + polygon(blob(rng, 170, 170), "#31342f")
    shapes = paths + moved(0, 0, bed, 1, 0.68)
    shapes += "".join(polygon(blob(rng, size, size * 0.5, x, y, rough=0.3), "#47603f") for x, y, size in ((-620, 330, 150), (560, -370, 130), (690, 260, 110), (-470, -420, 90)))
    leaf = lambda: path("M-34,0 Q0,-26 34,0 Q0,26 -34,0 z", rng.choice((straw, "#56503c", "#4c5a3c"))) + groove("-42,0 20,0", 3, soil)
    shapes += strewn(rng, ((-520, -160, 260, 10), (420, 260, 300, 12), (300, -330, 220, 6), (-260, 380, 200, 5)), leaf)
    floor("lair", 2240, 1140, shapes)


for draw in (gym, runway, gaming_table, checkpoint, court, lair):
    draw()
