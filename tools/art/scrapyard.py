#!/usr/bin/env python3
"""Draws the scrapyard of the desert: ground, walls, what lies around, and the range's own things."""
import math
from random import Random

from plates import AMBER, GLASS, GUNMETAL, IRON, STEEL, bar, groove, plate, svg, write
from scenery import MINT, blob, box, rivets, turned
from svg import BARE, INK, at, circle, document, ellipse, faint, inked, line, polygon, save

SAND, SAND_LIGHT, SAND_DARK, SAND_SEAM = "#977a56", "#a3865f", "#8c704f", "#7d6447"
SLAB, SLAB_LIGHT, SLAB_SEAM = "#857565", "#8e7e6d", "#6f6054"
ROCK = ["#c08a5c", "#a8704f", "#96604a", "#a87452", "#7f5145"]
RUST, RUST_DARK, TEAL, TEAL_DARK = "#a8603c", "#7c4636", "#5a8a84", "#42686a"
TIN, TIN_DARK, CREAM, CREAM_DARK = "#8b8a92", "#666678", "#bfb39a", "#948a7c"
RUBBER, RUBBER_TOP = "#453f52", "#5a5368"
GIANT, GIANT_LIGHT, GIANT_DARK = "#77708c", "#958aa0", "#565070"
NIGHT, JUNK = "#2a2036", ["#30253e", "#372a45", "#3f2f4b"]
LAMP, LAMP_CORE = "#ffb04a", "#fff0c8"


# ---- Ground

def ground():
    rng = Random(1)
    tile = box(0, 0, 576, 576, SAND)
    for _ in range(16):
        x, y, length = rng.uniform(50, 470), rng.uniform(20, 556), rng.uniform(30, 80)
        tile += line([(x + length * i / 4, y - 4 * math.sin(i * math.pi / 4)) for i in range(5)],
                     rng.choice((SAND_LIGHT, SAND_DARK)), 4, faint(0.7))
    for _ in range(14):
        tile += ellipse(rng.uniform(10, 566), rng.uniform(10, 566), rng.uniform(3, 5), 2.5, SAND_DARK)
    save("floor_yard", (0, 0, 576, 576), tile)

    for number in range(2):
        rng = Random(20 + number)
        outline = blob(rng, 290, 105, corners=44, rough=0.2)
        dune = polygon([(x + 4, y + 9) for x, y in outline], SAND_DARK) + polygon(outline, SAND_LIGHT)
        for row in range(4):
            begin = rng.uniform(-190, -90)
            dune += line([(begin + i * 24, -46 + row * 28 + 5 * math.sin(i * 0.9 + row)) for i in range(rng.randint(8, 13))], SAND, 5)
        save(f"decal_yard_dune_{number}", (-390, -150, 780, 310), dune)

    track = ""
    for i in range(46):
        t = i / 45
        x, y, slope = -430 + 860 * t, -70 * math.sin(t * math.pi) + 40 * t, -0.25 * math.cos(t * math.pi)
        for side in (-30, 30):
            track += turned(math.degrees(slope), x, y + side, box(-5, -10, 10, 20, SAND_SEAM, faint(round(0.75 * math.sin(t * math.pi) ** 0.6, 2))))
    save("decal_yard_track", (-450, -110, 900, 200), track)

    rng = Random(5)
    save("decal_yard_oil", (-90, -44, 180, 88), polygon(blob(rng, 56, 24), "#4a3a44", faint(0.42))
         + ellipse(66, 18, 10, 5, "#4a3a44", faint(0.42)) + line([(-24, -6), (-4, -10)], "#b89a9a", 4, faint(0.4)))


def apron(name, columns, rows, seed, paint):
    """Slabs of concrete, the outer ones broken or blown over."""
    rng = Random(seed)
    wide, high = 144, 112
    slabs = cracks = ""
    for row in range(rows):
        for column in range(columns):
            isOuter = (column in (0, columns - 1)) + (row == rows - 1)
            if isOuter == 2 or (isOuter and rng.random() < 0.25):
                continue
            x, y = (column - columns / 2) * wide, row * high
            shift = lambda: rng.uniform(-7, 7) * isOuter
            cut = rng.uniform(20, 54) if isOuter else rng.choice((6, 6, 18))
            corners = [(x + 3, y + 3), (x + wide - 3, y + 3), (x + wide - 3 + shift(), y + high - cut),
                       (x + wide - cut, y + high - 3 + shift()), (x + 3 + shift(), y + high - 3)]
            slabs += polygon([(px, py + 5) for px, py in corners], SLAB_SEAM) + polygon(corners, rng.choice((SLAB, SLAB, SLAB_LIGHT)))
            if rng.random() < 0.3:
                begin = x + rng.uniform(30, 110)
                cracks += line([(begin, y + 5), (begin + 12, y + 30), (begin - 6, y + 48), (begin + 8, y + 70)], SLAB_SEAM, 4)
    save(name, (-columns * wide / 2 - 12, 0, columns * wide + 24, rows * high + 20), slabs + paint + cracks)


def markings():
    worn = faint(0.3)
    ring = ellipse(0, 480, 150, 104, "none", f' stroke="{AMBER}" stroke-width="11" stroke-dasharray="74 26"{worn}')
    lanes = "".join(box(x, y, 11, 62, "#e9e4d4", faint(0.16)) for x in (-222, 211) for y in range(24, 380, 112))
    return ring + lanes


def litter():
    dull = "#6f5c50"
    nut = lambda x, y: polygon([at(i * math.pi / 3, 9, x, y) for i in range(6)], dull) + circle(x, y, 3.5, SAND)
    save("decal_yard_bolts", (-70, -36, 140, 72), nut(-44, 8) + nut(30, -18) + nut(52, 14)
         + turned(24, -6, 6, box(-16, -3, 32, 7, dull) + box(-20, -8, 8, 17, dull)))
    teeth = [at(i * math.pi / 16, 46 if i % 4 < 2 else 36) for i in range(32)]
    save("decal_yard_cog", (-60, -36, 120, 76), polygon([(x, y * 0.6 + 5) for x, y in teeth], "#5f4c48")
         + polygon([(x, y * 0.6) for x, y in teeth], "#86624c") + ellipse(0, 0, 14, 8, "#5f4c48") + ellipse(26, 20, 32, 14, SAND))
    sheet = box(-62, -30, 124, 64, "#5f5450") + box(-62, -34, 124, 62, "#7d7a70") + "".join(box(x, -34, 7, 62, "#6d6a64") for x in range(-50, 60, 20))
    save("decal_yard_sheet", (-90, -56, 190, 116), turned(-11, 0, 0, sheet) + ellipse(54, 22, 40, 26, SAND))
    rng = Random(3)
    blades = "".join(line([(x * 0.3, 0), (x * 0.7, -h * 0.6), (x * 1.3, -h)], rng.choice(("#b8a064", "#7f7c4c")), 4)
                     for x, h in ((-20, 20), (-11, 34), (-2, 42), (8, 36), (18, 24)))
    save("decal_yard_grass", (-34, -48, 68, 58), ellipse(0, 1, 20, 6, SAND_SEAM) + blades)


# ---- Walls

def rock():
    """Layers whose edges meet again at both ends of the tile."""
    rng = Random(8)
    def edge(height, rough):
        return [(0, -height)] + [(x + rng.uniform(-16, 16), -height + rng.uniform(-rough, rough)) for x in range(64, 768, 64)] + [(768, -height)]
    layers = ""
    for color, height, rough in zip(["#d9a670"] + ROCK, (216, 194, 152, 112, 72, 34), (9, 8, 8, 9, 8, 7)):
        layers += polygon([(-8, -height)] + edge(height, rough) + [(776, -height), (776, 8), (-8, 8)], color)
    for x, y in ((70, -150), (236, -108), (300, -190), (470, -148), (560, -70), (690, -188), (150, -68)):
        layers += groove(f"{x},{y + 4} {x + 7},{y + 18} {x + 1},{y + 34}", 3.5)
    save("wall_yard_rock", (0, -232, 768, 234), inked(layers))


def sheet_metal(x, width, height, lean, color, dark):
    sheet = box(0, -height, width, height, color)
    sheet += "".join(box(rib, -height + 3, 6, height - 6, dark, BARE) for rib in range(12, width - 8, 19))
    sheet += polygon([(2, -2), (2, -30), (width * 0.3, -18), (width * 0.55, -44), (width - 2, -22), (width - 2, -2)], RUST_DARK, BARE + faint(0.55))
    return turned(lean, x, 0, sheet + rivets([(10, -height + 14), (width - 10, -height + 14)]))


def fences():
    paints = [(TEAL, TEAL_DARK), (TIN, TIN_DARK), (RUST, RUST_DARK), (CREAM, CREAM_DARK)]
    for number, order in enumerate(((1, 0, 2, 0), (2, 1, 0, 3))):
        rng = Random(30 + number)
        sheets = "".join(bar(x, -236, 16, 236, "#6a4a3e", 3) for x in (-176, 0, 160))
        for i, paint in enumerate(order):
            sheets += sheet_metal(-186 + i * 92, 98, rng.randint(176, 218), rng.uniform(-2.5, 2.5), *paints[paint])
        sheets += turned(rng.uniform(-2, 2), 0, -138, bar(-190, 0, 380, 15, "#8a5f4c", 3) + rivets([(-168, 8), (8, 8), (168, 8)]))
        save(f"prop_yard_fence_{number}", (-200, -244, 400, 252), inked(sheets))


def low_walls():
    """Blocks of pressed scrap, seen from above."""
    paints = [(RUST, RUST_DARK), ("#7d7484", "#565068"), (TEAL, TEAL_DARK), ("#a07c58", "#745444")]
    def bale(rng, x, y, width, deep, paint, face):
        block = bar(x, y, width, deep + face, paint[1], 5) + bar(x, y, width, deep, paint[0], 5)
        for _ in range(2):
            px, py = x + rng.uniform(10, width - 34), y + rng.uniform(12, deep - 18)
            block += line([(px, py), (px + 12, py + 7), (px + 24, py - 1)], paint[1], 4)
        return block
    rng = Random(4)
    save("wall_yard_south", (0, -16, 576, 112), inked("".join(
        bale(rng, i * 96 + 1, -12 + rng.uniform(0, 7), 94, 54, paints[k], 44) for i, k in enumerate((0, 1, 3, 2, 1, 3)))))
    save("prop_yard_pillar", (-52, -282, 104, 290), inked("".join(
        bale(rng, -44 + rng.uniform(-4, 4), -86 - i * 62, 88, 26, paints[k], 62) for i, k in enumerate((3, 0, 1, 2)))))
    save("wall_yard_side", (0, 0, 72, 480), inked("".join(
        bale(rng, 3 + rng.uniform(0, 6), i * 80 - 2, 60, 68, paints[k], 18) for i, k in enumerate((1, 0, 3, 2, 1, 3)))))


def junk(rng, x, y, size, color):
    kind = rng.randrange(5)
    if kind == 0:
        return circle(x, y, size * 0.36, "none", f' stroke="{color}" stroke-width="{size * 0.26:.0f}"')
    if kind == 1:
        return polygon([at(i * math.pi / 12, size * (0.55 if i % 3 else 0.4), x, y) for i in range(24)], color) + circle(x, y, size * 0.14, NIGHT)
    if kind == 2:
        return turned(rng.uniform(-50, 50), x, y, bar(-size * 0.8, -size * 0.12, size * 1.6, size * 0.24, color, 3))
    return turned(rng.uniform(-25, 25), x, y, bar(-size / 2, -size * 0.35, size, size * 0.7, color, 6)
                  + box(-size * 0.3, -size * 0.2, size * 0.34, size * 0.24, NIGHT))


def heap(rng, x, y):
    """The last light lies on the upper edges."""
    wide, high = rng.uniform(150, 215), rng.uniform(110, 200)
    shapes = ellipse(x, y + 6, wide * 1.1, 34, "#231a2e") + polygon([(x - wide, y + 8), (x - wide * 0.15, y - high), (x + wide * 0.2, y - high), (x + wide, y + 8)], JUNK[0])
    for i in range(17):
        up = 1 - i / 16
        px, py, size, kind = x + rng.uniform(-1, 1) * wide * (0.92 - 0.8 * up), y - up * high, rng.uniform(44, 84), rng.random()
        shapes += junk(Random(kind), px, py - 4, size, "#664460" if up > 0.55 else "#493456").replace(NIGHT, JUNK[0])
        shapes += junk(Random(kind), px, py, size, JUNK[2 if up > 0.55 else 1])
    return shapes


def outside():
    rng = Random(11)
    size = 960
    heaps = box(0, 0, size, size, NIGHT)
    places = [(column * 320 + row % 2 * 160 + rng.uniform(-50, 50), row * 240 + rng.uniform(-30, 30), rng.random())
              for row in range(4) for column in range(3)]
    # Each one again beyond the edges of the tile, and those below in front.
    for x, y, seed in sorted(((x + dx, y + dy, seed) for x, y, seed in places for dx in (-size, 0, size) for dy in (-size, 0, size)
                              if -260 < x + dx < size + 260 and -60 < y + dy < size + 260), key=lambda place: place[1]):
        heaps += heap(Random(seed), x, y)
    save("back_yard_heaps", (0, 0, size, size), heaps)

    rng = Random(12)
    dark = "#3a2a4c"
    skyline = box(0, 0, 1536, 200, dark)
    for middle, wide, high in ((170, 160, 84), (560, 210, 120), (930, 130, 60), (1310, 200, 104)):
        skyline += polygon([(middle - wide, 2), (middle - wide * 0.25, -high), (middle + wide * 0.2, -high * 0.94), (middle + wide, 2)], dark)
        for i in range(11):
            dx = i / 5 - 1
            skyline += junk(rng, middle + dx * wide * 0.8, -high * (1 - abs(dx) * 0.85), rng.uniform(26, 46), dark).replace(NIGHT, dark)
    skyline += line([(780, 0), (780, -240)], dark, 13) + line([(720, -214), (1010, -262)], dark, 10) + line([(720, -214), (780, -276), (1010, -262)], dark, 4)
    skyline += line([(780, -276), (780, -240)], dark, 6) + bar(706, -222, 40, 34, dark) + line([(990, -258), (990, -170)], dark, 4) + bar(964, -174, 52, 20, dark)
    save("back_yard_skyline", (0, -290, 1536, 490), skyline)


def gate():
    frame = bar(-150, -214, 300, 214, GLASS)
    for side in (-1, 1):
        left = 3 if side > 0 else -131
        frame += bar(left, -204, 128, 204, TEAL_DARK) + bar(left + 12, -190, 104, 122, TEAL)
        frame += groove(f"{left + 16},-186 {left + 112},-72", 3.5) + groove(f"{left + 112},-186 {left + 16},-72", 3.5)
        frame += box(left + 3, -52, 122, 26, "#b8903c")
        frame += "".join(plate(f"{x},-27 {x + 14},-51 {x + 28},-51 {x + 14},-27", IRON, BARE) for x in range(left + 6, left + 100, 29))
        frame += bar(side * 150 - 22, -250, 44, 250, GUNMETAL) + bar(side * 150 - 28, -40, 56, 42, IRON) + rivets([(side * 150, y) for y in (-70, -120, -170)])
    frame += bar(-182, -268, 364, 58, RUST) + bar(-182, -276, 364, 18, "#c07c50") + rivets([(x, -234) for x in (-164, -110, 110, 164)])
    frame += bar(-76, -292, 152, 92, IRON, 10) + bar(-64, -281, 128, 70, GLASS, 6)
    frame += bar(-20, -128, 40, 30, IRON) + "".join(bar(x - 17, -300, 34, 26, IRON, 8) for x in (-140, 140))
    save("prop_yard_gate", (-190, -306, 380, 314), inked(frame))
    save("fx_yard_beacon", (-20, -20, 40, 40), glow=bar(-11, -9, 22, 16, LAMP, 5) + bar(-5, -5, 10, 8, LAMP_CORE, 2))


# ---- The giant

def limb(joints, width, last=GIANT):
    """Plates from joint to joint, each narrower than the one before."""
    shapes = ""
    for i, (begin, end) in enumerate(zip(joints, joints[1:])):
        length, half = math.dist(begin, end), width / 2 - i * 3
        angle = math.degrees(math.atan2(end[1] - begin[1], end[0] - begin[0]))
        isLast = i == len(joints) - 2
        piece = circle(0, 0, half - 5, IRON) + bar(7, -half, length - (0 if isLast else 14), half * 2, last if isLast else GIANT, 13 if isLast else 8)
        shapes += turned(angle, *begin, piece + box(18, -half + 7, length - 40, 7, GIANT_LIGHT, BARE))
    return shapes


def drift(rx, high):
    """Sand that has gathered around something."""
    top = [(rx * (i / 6 - 1), 6 - high * math.sin(i * math.pi / 12) * (1 + 0.25 * math.sin(i * 1.7))) for i in range(13)]
    ripples = "".join(line([(x * rx, y), ((x + 0.14) * rx, y - 3), ((x + 0.3) * rx, y)], SAND, 4) for x, y in ((-0.5, -2), (0.1, -high * 0.3)))
    return polygon(top + [(rx * 0.5, 16), (-rx * 0.5, 16)], "#b4966c") + ripples


def giant():
    hand = limb([(-88, -176), (-132, -248), (-150, -306), (-132, -352)], 46, GIANT_DARK)
    hand += limb([(-40, -200), (-62, -296), (-58, -370), (-24, -420)], 54)
    hand += limb([(16, -206), (22, -310), (46, -386), (94, -424)], 56)
    hand += limb([(68, -190), (104, -280), (152, -336), (212, -350)], 54)
    hand += bar(-72, -70, 150, 76, IRON) + "".join(bar(x, -66, 16, 66, STEEL, 3) for x in (-50, -6, 38))
    hand += plate("-96,-62 -120,-170 -70,-214 40,-222 102,-190 112,-110 84,-54", GIANT)
    hand += plate("-120,-170 -70,-214 40,-222 102,-190 104,-168 38,-196 -62,-190 -114,-150", GIANT_LIGHT)
    hand += plate("-96,-62 -103,-94 -40,-76 50,-74 98,-84 84,-54", GIANT_DARK)
    hand += circle(-6, -134, 42, GIANT_DARK) + circle(-6, -134, 27, GLASS) + groove("-20,-150 -6,-134 -10,-116", 3, GIANT_DARK)
    hand += plate("-108,-140 -84,-150 -70,-120 -84,-96 -100,-104", RUST, BARE) + plate("46,-190 84,-176 72,-152 56,-164", RUST, BARE)
    hand += limb([(92, -98), (168, -132), (214, -190)], 58)
    save("prop_yard_hand", (-190, -460, 450, 484), inked(hand, 4.5) + inked(drift(150, 34), 2))

    def along(t, across):
        """On the arc of a rib, which narrows towards its tip."""
        return at(math.radians(166 + 88 * t), 270 + across * (30 - 19 * t), 262, -66)
    def band(begin, end, inner, outer, fill, more=""):
        steps = [begin + (end - begin) * i / 12 for i in range(13)]
        return polygon([along(t, outer) for t in steps] + [along(t, inner) for t in reversed(steps)], fill, more)
    rib = band(0, 1, -1, 1, GIANT) + band(0.01, 0.99, 0.35, 0.85, GIANT_LIGHT, BARE) + band(0.01, 0.99, -0.9, -0.5, GIANT_DARK, BARE)
    rib += band(0.14, 0.24, -0.9, 0.2, RUST, BARE) + band(0.42, 0.48, -1.25, 1.25, GIANT_DARK)
    rib += "".join(circle(*along(t, 0), 10 - 6 * t, GLASS) for t in (0.3, 0.58, 0.7, 0.82))
    save("prop_yard_rib", (-70, -346, 280, 370), inked(rib, 4) + inked(drift(60, 18), 2))

    sag = lambda t: (t * 330, 70 * t + 46 * math.sin(t * math.pi))
    for frame in range(4):
        washing = line([sag(i / 12) for i in range(13)], INK, 4)
        things = [(0.2, plate("-10,0 10,0 10,36 26,44 22,56 -10,50", "#c9788a") + box(-10, 0, 20, 11, CREAM)),
                  (0.37, plate("-10,0 10,0 10,36 26,44 22,56 -10,50", "#7fa86a") + box(-10, 0, 20, 11, CREAM)),
                  (0.66, plate("-34,0 34,0 40,50 8,52 0,26 -8,52 -40,50", "#8aa0c8") + box(-34, 0, 68, 11, CREAM)
                   + "".join(circle(x, y, 4.5, CREAM, BARE) for x, y in ((-22, 24), (-20, 40), (20, 22), (26, 40))))]
        for i, (t, thing) in enumerate(things):
            washing += inked(turned(-7 + 8 * math.sin(frame * math.pi / 2 + i * 1.4), *sag(t), thing), 3)
        save(f"prop_yard_washing_{frame}", (-8, -8, 350, 172), washing)


# ---- Cover

def tyre(x, y, radius=50):
    shapes = (f'<path d="M{x - radius},{y - 26} v22 a{radius},{radius * 0.42} 0 0 0 {radius * 2},0 v-22 z" fill="{RUBBER}"/>\n'
              + "".join(groove(f"{x + dx * radius},{y - 14 + 16 * (1 - dx * dx)} {x + dx * radius + 4},{y - 4 + 16 * (1 - dx * dx)}") for dx in (-0.7, -0.35, 0, 0.35, 0.7)))
    return shapes + ellipse(x, y - 26, radius, radius * 0.42, RUBBER_TOP) + ellipse(x, y - 26, radius * 0.52, radius * 0.2, GLASS)


def cover():
    save("prop_yard_tyres", (-104, -132, 208, 146), inked(
        tyre(-40, -26) + tyre(-44, -52) + tyre(-38, -78) + tyre(48, -8) + tyre(44, -34)))

    def pipe(x, y, length, color, dark):
        return (f'<path d="M{x},{y - 54} h{length} v54 h-{length} a16,27 0 0 1 0,-54 z" fill="{color}"/>\n'
                + box(x, y - 16, length, 14, dark, BARE) + bar(x + 36, y - 57, 16, 60, dark, 3)
                + ellipse(x + length, y - 27, 18, 27, dark) + ellipse(x + length + 1, y - 27, 10, 18, GLASS))
    save("prop_yard_pipes", (-156, -122, 312, 132), inked(
        pipe(-112, -26, 236, TIN, TIN_DARK) + pipe(-124, -60, 216, TEAL, TEAL_DARK) + pipe(-134, 0, 240, RUST, RUST_DARK)))

    washer = bar(-48, -118, 96, 118, CREAM_DARK) + bar(-48, -118, 96, 30, CREAM) + circle(0, -44, 30, TIN_DARK) + circle(0, -44, 20, GLASS)
    washer += line([(-10, -48), (-2, -56)], STEEL, 4) + circle(32, -78, 5, IRON) + plate("-46,-4 -46,-30 -34,-20 -26,-3", RUST, BARE)
    stove = bar(-42, -88, 84, 88, TEAL_DARK) + bar(-42, -88, 84, 32, TEAL) + bar(-28, -44, 56, 30, GLASS) + ellipse(-19, -73, 13, 7, IRON) + ellipse(19, -73, 13, 7, IRON)
    save("prop_yard_appliances", (-104, -130, 208, 142), inked(turned(-3, -44, -2, washer) + turned(4, 50, 2, stove)))

    fridge = bar(-52, -196, 104, 196, CREAM_DARK, 10) + bar(-52, -204, 104, 26, CREAM, 10) + bar(-40, -170, 80, 152, "#5f8f88")
    fridge += box(-40, -122, 80, 8, CREAM) + box(-40, -70, 80, 8, CREAM)
    fridge += bar(-26, -152, 20, 30, AMBER, 3) + plate("4,-70 4,-96 10,-108 18,-108 24,-96 24,-70", "#6fb14a")
    fridge += plate("-52,-182 -108,-166 -108,18 -52,-4", CREAM) + bar(-100, -100, 9, 40, TIN_DARK, 2) + plate("-86,-146 -64,-152 -64,-124 -86,-118", AMBER)
    save("prop_yard_fridge", (-116, -212, 176, 238), inked(fridge), bar(12, -166, 20, 9, MINT, 2))


def lamp():
    post = bar(-22, -24, 44, 26, IRON) + bar(-7, -268, 14, 248, "#6a4a3e", 3) + bar(-14, -266, 84, 12, "#6a4a3e", 3) + groove("6,-216 44,-256", 6, INK)
    post += groove("56,-254 56,-240", 4) + plate("30,-218 42,-240 70,-240 82,-218", TEAL)
    save("prop_yard_lamp", (-30, -276, 124, 286), inked(post), ellipse(56, -213, 15, 9, LAMP) + ellipse(56, -214, 8, 5, LAMP_CORE))


def wind_pump():
    legs = "".join(line([(side * 8, -190), (side * 40, 0)], "#4a3550", 9) for side in (-1, 1))
    legs += line([(-34, -30), (26, -84), (-18, -134), (12, -170)], "#4a3550", 5) + plate("0,-196 70,-196 104,-222 104,-166 70,-188 0,-188", "#5c4058")
    save("back_yard_pump", (-50, -228, 160, 232), legs)
    vanes = "".join(polygon([at(a - 0.1, 16), at(a - 0.2, 72), at(a + 0.16, 72), at(a + 0.1, 16)], "#7a5060" if i % 2 else "#a8686a")
                    for i, a in ((i, i * math.pi / 5) for i in range(10)))
    save("back_yard_vanes", (-76, -76, 152, 152), circle(0, 0, 46, "none", ' stroke="#4a3550" stroke-width="5"') + vanes + circle(0, 0, 13, "#4a3550"))


def vulture():
    """Made of an umbrella. It has seen better fighters."""
    for frame, (x, y) in enumerate(((26, -74), (34, -56), (26, -74))):
        bird = groove("-6,-14 -6,0", 5) + groove("8,-14 8,0", 5) + groove(f"10,-44 {x - 14},{y + 2} {x},{y}", 11) + groove(f"10,-44 {x - 14},{y + 2} {x},{y}", 5, STEEL)
        bird += plate("-42,-4 -28,-42 -2,-58 20,-44 22,-16 8,-22 -4,-10 -18,-18", "#5a4468") + groove("-2,-56 -16,-22") + groove("-2,-56 7,-26")
        bird += plate(f"{x + 6},{y - 7} {x + 28},{y - 2} {x + 27},{y + 12} {x + 6},{y + 7}", AMBER) + circle(x, y, 12, TIN)
        save(f"prop_yard_vulture_{frame}", (-50, -94, 120, 100), inked(bird, 3), box(x - 3, y - 4, 8, 2 if frame == 2 else 7, MINT))


def tumbleweed():
    rng = Random(2)
    wire = "".join(turned(i * 36, 0, 0, ellipse(rng.uniform(-3, 3), 0, 25, rng.uniform(9, 20), "none", f' stroke="{"#6a4a3e" if i % 2 else "#c09a64"}" stroke-width="3.5"')) for i in range(5))
    save("decal_yard_tumbleweed", (-32, -32, 64, 64), wire)


# ---- The range

def wave_plate():
    rim = ellipse(0, 8, 112, 70, "#4a3f48") + ellipse(0, 0, 112, 70, IRON, f' stroke="{INK}" stroke-width="4"')
    rim += ellipse(0, 0, 100, 61, "none", ' stroke="#b8903c" stroke-width="13" stroke-dasharray="26 25"')
    save("decal_yard_plate", (-118, -76, 236, 160), rim + ellipse(0, 0, 86, 50, GLASS, f' stroke="{INK}" stroke-width="4"'))
    swords = "".join(turned(side * 52, 0, -12, polygon([(-6, 26), (-6, -38), (0, -48), (6, -38), (6, 26)], "#7a4a20") + box(-15, 20, 30, 8, "#7a4a20") + box(-4, 26, 8, 16, "#7a4a20")) for side in (-1, 1))
    button = f'<path d="M-78,-12 v12 a78,45 0 0 0 156,0 v-12 z" fill="#c08a2c"/>\n' + ellipse(0, -12, 78, 45, AMBER)
    save("prop_yard_button", (-84, -62, 168, 114), inked(button) + swords)
    save("prop_yard_arrow", (-30, -52, 60, 58), inked(plate("-11,-46 11,-46 11,-26 24,-26 0,0 -24,-26 -11,-26", AMBER)))


def targets():
    """Scarecrows of kitchen things, in the colours of the enemy."""
    hull, low = "#5a48b0", "#3a2f80"
    rings = lambda y, radius: circle(0, y, radius, CREAM) + circle(0, y, radius * 0.64, "#c9604a") + circle(0, y, radius * 0.28, CREAM)
    spring = lambda high: groove(" ".join(f"{12 * (-1) ** i},{-10 - i * high / 4}" for i in range(5)), 9) + groove(" ".join(f"{12 * (-1) ** i},{-10 - i * high / 4}" for i in range(5)), 4, STEEL)
    eyes = lambda y, apart: "".join(groove(f"{x - 5},{y - 5} {x + 5},{y + 5}", 4) + groove(f"{x + 5},{y - 5} {x - 5},{y + 5}", 4) for x in (-apart, apart))

    bucket = bar(-30, -14, 60, 16, IRON) + spring(22) + bar(-50, -72, 100, 11, "#8a5f4c", 3) + bar(-34, -92, 68, 62, hull, 9) + rings(-60, 23)
    bucket += plate("-24,-92 -18,-126 18,-126 24,-92", TIN) + eyes(-108, 9)
    barrel = bar(-38, -16, 76, 18, IRON) + spring(22) + bar(-44, -124, 88, 94, hull, 12) + box(-42, -50, 84, 12, low) + rings(-82, 28)
    barrel += f'<path d="M-32,-124 a32,36 0 0 1 64,0 z" fill="{STEEL}"/>\n' + bar(-42, -130, 84, 10, TIN_DARK, 3) + eyes(-142, 11)
    barrel += ellipse(-52, -72, 18, 38, STEEL) + ellipse(-56, -72, 7, 11, IRON)
    boiler = bar(-66, -26, 34, 28, IRON) + bar(32, -26, 34, 28, IRON) + bar(-96, -132, 30, 84, low, 9) + bar(66, -132, 30, 84, low, 9)
    boiler += bar(-72, -160, 144, 140, hull, 20) + box(-70, -58, 140, 16, low) + rings(-102, 40) + rivets([(x, y) for x in (-56, 56) for y in (-138, -76)])
    boiler += bar(-34, -206, 68, 48, TIN, 8) + bar(-25, -198, 50, 30, CREAM_DARK) + eyes(-183, 11) + bar(44, -190, 18, 32, RUST, 3)
    write("Range/prop_target_bucket", svg("-58 -134 116 142", bucket))
    write("Range/prop_target_barrel", svg("-78 -168 134 176", barrel))
    write("Range/prop_target_boiler", svg("-104 -214 208 222", boiler))

    spanner = turned(45, 0, 0, plate("-6,26 -6,-4 -15,-12 -15,-24 -7,-30 -6,-17 6,-17 7,-30 15,-24 15,-12 6,-4 6,26", "#f4f1e4"))
    write("Range/hud_desk", document("-48 -48 96 96", circle(0, 0, 44, INK, faint(0.62))
          + circle(0, 0, 34, GUNMETAL, faint(0.6)) + circle(0, 0, 41, "none", ' stroke="#e9e4d4" stroke-width="4"' + faint(0.8)) + inked(spanner)))


if __name__ == "__main__":
    ground()
    apron("decal_yard_apron", 8, 6, 6, markings())
    apron("decal_yard_slabs", 4, 3, 9, "")
    litter()
    rock()
    fences()
    low_walls()
    outside()
    gate()
    giant()
    cover()
    lamp()
    wind_pump()
    vulture()
    tumbleweed()
    wave_plate()
    targets()
