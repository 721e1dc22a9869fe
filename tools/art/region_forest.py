#!/usr/bin/env python3
"""Draws the forest's rooms: a greenhouse that its plants have taken over."""
import math
from random import Random

from plates import AMBER, GLASS, IRON, bar, groove, plate
from scenery import *
from svg import BARE, INK, at, circle, curve, ellipse, faint, inked, line, path, polygon, rod, stroked

forest = Region("Forest")
LAWN, LAWN_LIGHT, LAWN_DARK, LAWN_SEAM = "#47603f", "#506a45", "#40583c", "#374c37"
LEAF, LEAF_LIGHT, LEAF_DARK = "#55904c", "#7fb45a", "#38684a"
BARK, BARK_LIGHT, BARK_DARK, HEARTWOOD = "#7a5a44", "#96724e", "#57423c", "#c9a470"
STONE, STONE_LIGHT, STONE_DARK = "#828c7c", "#a2aa92", "#5e6a62"
BRICK, BRICK_DARK, CLAY, CLAY_DARK = "#96624c", "#7a5046", "#c07a50", "#96563e"
FRAME, FRAME_DARK, PANE, ZINC, ZINC_DARK = "#92b09c", "#62887c", "#a8f0d8", "#8fa4a4", "#607478"
SOIL, NIGHT, LAMP, LAMP_CORE, BLOOM = "#4a3a38", "#0f1f22", "#ffd27a", "#fff6d8", "#d98a9c"


def leaf(x, y, degrees, length, color, vein=None):
    shape = path(f"M0,0 Q{length * 0.4:.0f},{-length * 0.42:.0f} {length:.0f},0 Q{length * 0.4:.0f},{length * 0.42:.0f} 0,0 z", color)
    return turned(degrees, x, y, shape + (line([(length * 0.12, 0), (length * 0.66, 0)], vein, 3) if vein else ""))


def bush(rng, x, y, rx, ry, color, more="", lobes=None):
    """A scalloped mass of leaves."""
    lobes = lobes or max(7, round((rx + ry) / 11))
    points = [(x + math.cos(a) * rx * far, y + math.sin(a) * ry * far)
              for a, far in (((i + rng.uniform(-0.2, 0.2)) * 2 * math.pi / lobes, rng.uniform(0.84, 0.95)) for i in range(lobes))]
    arcs = "".join(f" A{math.dist(a, b) * 0.6:.0f},{math.dist(a, b) * 0.6:.0f} 0 0 1 {b[0]:.0f},{b[1]:.0f}" for a, b in zip(points, points[1:] + points[:1]))
    return path(f"M{points[0][0]:.0f},{points[0][1]:.0f}{arcs} z", color, more)


def foliage(rng, x, y, rx, ry):
    shapes = bush(rng, x, y, rx, ry, LEAF_DARK) + bush(rng, x, y - ry * 0.2, rx * 0.84, ry * 0.7, LEAF, BARE)
    return shapes + bush(rng, x - rx * 0.12, y - ry * 0.44, rx * 0.46, ry * 0.32, LEAF_LIGHT, BARE)


def ivy(rng, x, y, length):
    sway = lambda down: x + 7 * math.sin(down / 22 + x)
    shapes = line([(sway(down), y + down) for down in range(0, length, 10)], INK, 4)
    return shapes + "".join(leaf(sway(down), y + down, 90 + (-1) ** i * rng.uniform(40, 65), rng.uniform(26, 34), rng.choice((LEAF, LEAF, LEAF_LIGHT)))
                            for i, down in enumerate(range(0, length, 17)))


def blossom(x, y):
    """Blue and without ink: a pink dot is a shot."""
    return "".join(circle(*at(i * 1.257, 6.5, x, y), 5, "#8fa8d8", BARE) for i in range(5))


def pot(x, y, size):
    return moved(x, y, plate("-17,0 -23,-34 23,-34 17,0", CLAY_DARK) + bar(-27, -46, 54, 15, CLAY, 3), size)


def courses(left, right, top, rows, rng, high=26):
    """Bricks; the same one is cut at both ends."""
    shapes = ""
    for row in range(rows):
        for x in range(left - row % 2 * 36, right, 72):
            color = rng.choice((BRICK, BRICK, BRICK_DARK, "#86705a")) if left <= x <= right - 72 else BRICK
            shapes += box(x, top + row * high, 72, high, color, stroked("#3e3234", 3))
    return shapes


# ---- Ground

def tuft(x, y, color, size=1.0):
    return "".join(line([(x + dx * 0.4 * size, y), (x + dx * size, y - high * size)], color, 4) for dx, high in ((-9, 10), (0, 15), (9, 9)))


def paving(number, rows):
    """Garden paths that the lawn is eating."""
    rng = Random(50 + number)
    left, top, shapes = -len(rows[0]) * 48, -len(rows) * 48, ""
    for row, letters in enumerate(rows):
        for column, letter in enumerate(letters):
            for part in range(2):
                if letter == " " or (letter == "x" and rng.random() < 0.4):
                    continue
                x, y = left + column * 96, top + row * 96
                x, y, wide, high = (x + part * 48, y, 48, 96) if (row + column) % 2 else (x, y + part * 48, 96, 48)
                brick = bar(-wide / 2 + 3, -high / 2 + 7, wide - 6, high - 7, LAWN_SEAM, 6) + bar(-wide / 2 + 3, -high / 2 + 3, wide - 6, high - 8, rng.choice(("#62644f", "#666450", "#5a624e", "#6a6350")), 6)
                shapes += turned(rng.uniform(-7, 7) if letter == "x" else 0, x + wide / 2, y + high / 2, brick)
    forest.save(f"decal_paving_{number}", (left - 8, top - 8, 16 - 2 * left, 16 - 2 * top), shapes)


def ground():
    rng = Random(1)
    forest.save("floor_lawn", (0, 0, 576, 576), box(0, 0, 576, 576, LAWN) + wrapped(576, 576, [
        (rng.uniform(0, 576), rng.uniform(0, 576), tuft(0, 0, rng.choice((LAWN_LIGHT, LAWN_DARK)), rng.uniform(0.8, 1.2))) for _ in range(34)], 30))
    paving(0, ("  x##x ", "x#####x", "x######", " x###x ", "  x#x  "))
    paving(1, ("x##x   ", "####xx ", "x######", "  x###x", "   x#x "))
    paving(2, ("   x#x ", "xx####x", "#####x ", "x##x   "))
    for number in range(2):
        moss = bush(rng, 0, 6, 220, 110, LAWN_DARK) + bush(rng, 0, 0, 214, 104, LAWN_LIGHT) + bush(rng, rng.uniform(-60, 60), -10, 100, 46, "#577248")
        forest.save(f"decal_moss_{number}", (-240, -130, 480, 266), moss + "".join(tuft(rng.uniform(-150, 150), rng.uniform(-50, 60), LAWN) for _ in range(7)))
    shore = blob(rng, 116, 54, rough=0.22)
    pad = lambda x, y, r: ellipse(x, y, r, r * 0.6, "#5a8050") + polygon([(x, y), (x + r + 2, y - 5), (x + r + 2, y + 4)], "#41666a")
    forest.save("decal_puddle", (-160, -84, 320, 168), polygon([(x * 1.08, y * 1.1) for x, y in shore], LAWN_SEAM) + polygon([(x, y + 2) for x, y in shore], "#41666a")
                + line([(-64, -14), (-20, -14)], "#5f8886", 5) + line([(-40, 0), (-22, 0)], "#5f8886", 5) + pad(52, 12, 20) + pad(22, 26, 13))
    forest.save("decal_ripple", (-44, -24, 88, 48), ellipse(0, 0, 40, 20, "none", stroked("#9fd0c8", 4)))
    forest.save("decal_fern", (-64, -66, 128, 80), ellipse(0, 0, 36, 10, LAWN_SEAM) + "".join(
        leaf(0, 0, -90 + lean, 60 - abs(lean) / 7, color, LAWN_DARK) for lean, color in ((-72, "#4e7a48"), (72, "#4e7a48"), (-38, "#5a864c"), (38, "#5a864c"), (0, "#668f50"))))
    forest.save("decal_grass", (-48, -40, 96, 52), tuft(-20, 0, "#668f50", 2) + tuft(18, 6, "#5a864c", 1.6))
    forest.save("decal_clover", (-64, -36, 128, 72), "".join(circle(*at(i * 2.09 + x, 7, x, y), 6.5, "#587a4a") for x, y in ((-40, 6), (-8, -16), (14, 14), (44, -4)) for i in range(3)))
    forest.save("decal_shards", (-64, -32, 128, 64), plate("-50,8 -24,-12 -16,14", "#5c7c6c") + plate("0,-20 34,-12 8,2", "#5c7c6c") + plate("26,10 52,6 40,24", "#557462"))
    forest.save("decal_hose", (-150, -70, 300, 140), curve("M-136,30 C-70,70 10,40 10,-10 C10,-60 -70,-56 -60,-10 C-50,40 70,50 118,-6", "#36483e", 11) + turned(-48, 120, -8, bar(-4, -8, 26, 16, "#7c7a54", 3)))
    dapple = "".join(leaf(*at(rng.uniform(0, 6.3), 150 * rng.random() ** 0.6), rng.uniform(0, 360), rng.uniform(34, 56), "#0c1c24").replace("/>", faint(0.1) + "/>") for _ in range(60))
    forest.save("decal_leaf_shadows", (-210, -210, 420, 420), dapple)
    forest.save("decal_leaf", (-16, -10, 32, 20), leaf(-14, 0, 0, 28, "#7fa050"))
    bars = "".join(polygon([(x + (y + 20) * 0.3, y), (x + 68 + (y + 20) * 0.3, y), (x + 68 + (y + 112) * 0.3, y + 92), (x + (y + 112) * 0.3, y + 92)], "#ffffff", faint(alpha))
                   for x in (-116, -36, 44) for y, alpha in ((20, 1), (124, 0.6), (228, 0.25)))
    forest.save("decal_window_light", (-120, 0, 350, 330), bars)

    way = box(0, -144, 70, 288, LAWN)
    for step in range(1, 9):
        way += bush(rng, 20 + step * 60, 0, 62, 150 - step * 5, mix(LAWN, "#16302c", min(1, step / 7) ** 0.8), faint(min(1, (9 - step) / 3)), 14)
    for step, x in enumerate(range(-100, 500, 84)):
        dark = max(0, x / 520) ** 0.8
        stone = blob(rng, 33, 52, x, 14 * (-1) ** step, 9, 0.1)
        way += polygon([(px, py + 5) for px, py in stone], mix(LAWN_SEAM, NIGHT, dark)) + polygon(stone, mix("#66725c", "#1c3430", dark))
    forest.passage(way)


def canopy():
    """A mixed wood from above: each kind of tree keeps to its stands, with glades between them."""
    rng = Random(31)
    width, height, shadow = 1536, 1152, "#0c191e"

    def crown(size, tint):
        shades = [mix(color, tint, share) for color, share in (("#122628", 0.12), ("#17322e", 0.26), ("#1d3e34", 0.42))]
        shapes = bush(rng, 0, 14, size, size * 0.74, shadow) + bush(rng, 0, 0, size, size * 0.72, shades[0]) + bush(rng, 0, -size * 0.14, size * 0.82, size * 0.52, shades[1])
        return shapes + "".join(bush(rng, rng.uniform(-0.4, 0.4) * size, -size * rng.uniform(0.2, 0.42), size * 0.28, size * 0.16, shades[2]) for _ in range(3))

    def fir(size):
        tier = lambda y, r, color: polygon([(0, y - r * 1.15)] + [(r * (1 - i / 3), y + (r * 0.3 - abs(i - 3) * r * 0.07) * (1, 0.3)[i % 2]) for i in range(7)], color)
        return "".join(tier(y * size + 9, r * size, shadow) + tier(y * size, r * size, color) for y, r, color in ((0.4, 0.85, "#142e34"), (-0.05, 0.66, "#193a3e"), (-0.5, 0.46, "#204848")))

    def birches(size):
        stem = lambda x, y: line([(x, y + 70), (x + 4, y - 40)], "#4a625c", 9) + "".join(box(x - 3, y + down, 7, 4, shadow) for down in (8, 30, 52))
        return "".join(stem(x, y) + moved(x, y - 50, crown(size * 0.5, "#5c8040")) for x, y in ((-46, -16), (44, 6)))

    def glade(size):
        ferns = "".join(leaf(x, y, -90 + lean, 40, "#265040") for x, y in ((-70, -10), (64, -34)) for lean in (-64, -24, 20, 62))
        stump = bar(-20, -44, 44, 34, "#2c302c") + ellipse(2, -44, 22, 11, "#4a4a3a")
        return bush(rng, 0, -20, size * 1.3, size * 0.9, "#183430") + ferns + (stump if rng.random() < 0.5 else polygon(blob(rng, 38, 24, 0, -40, 7), "#2c4244"))
    oak, beech, maple = (lambda size, tint=tint: crown(size, tint) for tint in ("#28584a", "#3c6a3c", "#7a6034"))
    kinds = {"o": oak, "b": beech, "m": maple, "f": fir, "i": birches, ".": glade}
    stands = ("offobmob", "ffo.ibbo", "foboiof.", "obmoboff", "i.oboofo", "iobff.ib", "boofooim", "om.obobo", "oobibffo")
    trees = [(column * 192 + row % 2 * 96 + rng.uniform(-34, 34), row * 128 + rng.uniform(-28, 28), letter)
             for row, letters in enumerate(stands) for column, letter in enumerate(letters)]
    layer = lambda letters: wrapped(width, height, [(x, y, kinds[letter](rng.uniform(96, 146))) for x, y, letter in trees if letter in letters], 210)
    thicket = wrapped(width, height, [(x, y, bush(rng, 0, 0, 110, 70, "#112426")) for x, y, _ in trees], 120)
    forest.save("back_canopy", (0, 0, width, height), box(0, 0, width, height, NIGHT) + thicket + layer(".") + layer("obmfi"))


def outside():
    rng = Random(3)

    forest.save("back_top", (0, 0, 288, 288), box(0, 0, 288, 288, "#24483a") + wrapped(288, 288, [
        (column * 72 + row % 2 * 36 + rng.uniform(-10, 10), row * 48, bush(rng, 0, 6, 48, 36, "#1f3e36") + bush(rng, 0, 0, 46, 32, rng.choice(("#2f5a42", "#386648")))) for row in range(6) for column in range(4)], 60))

    forest.save("back_mist", (0, -768, 32, 768), fade(0, -768, 32, 768, ((0, "#0f2628", 1), (0.45, "#275a50", 1), (0.8, "#5c9c7c", 1), (1, "#a8cc90", 1))))

    def wood(name, color, count, thick, crown_height):
        trees = []
        for i in range(count):
            half, lean = rng.uniform(0.6, 1) * thick, rng.uniform(-30, 30)
            tree = path(f"M{-half * 2:.0f},0 Q{-half:.0f},-30 {-half:.0f},-140 L{lean - half * 0.7:.0f},-800 H{lean + half * 0.7:.0f} L{half:.0f},-140 Q{half:.0f},-30 {half * 2:.0f},0 z", color)
            side, fork = (-1) ** i, rng.uniform(300, 420)
            tree += curve(f"M{lean / 2:.0f},{-fork:.0f} q{side * 80},-30 {side * 110},-190", color, round(half * 0.7)) + bush(rng, side * 110, -fork - 190, 110, 56, color)
            trees.append(((i + rng.uniform(0.2, 0.8)) * 1152 / count, 0, tree + bush(rng, 0, -770, 190, crown_height, color) + bush(rng, 70, 0, 130, rng.uniform(60, 110), color)))
        forest.save(name, (0, -768, 1152, 868), wrapped(1152, 0, trees, 260) + box(0, -20, 1152, 120, color))
    wood("back_wood_far", "#3c7662", 8, 15, 250)
    wood("back_wood_middle", "#26524a", 5, 25, 190)
    wood("back_wood_near", "#163232", 3, 42, 120)
    forest.save("back_ray", (-150, -384, 300, 384), gradient(((0, "#ffffff", 0), (0.3, "#ffffff", 1), (1, "#ffffff", 0)))
                + "".join(plate(f"{x - 60},-384 {x - 60 + wide * 0.5},-384 {x + 50 + wide},0 {x + 50},0", "url(#fade)") for x, wide in ((-80, 40), (-20, 16), (20, 60))))
    forest.save("back_undergrowth", (0, -150, 576, 288), wrapped(576, 0, [(i * 96, 0, bush(rng, 0, -10, 84, rng.uniform(60, 120), "#17322e")) for i in range(6)], 100))

    def cap(x, y, r):
        stalk, hood = bar(x - r * 0.16, y - r, r * 0.32, r, "#2f5a52", 2), path(f"M{x - r},{y - r} a{r},{r * 0.8} 0 0 1 {2 * r},0 z", "#3f8a78")
        return stalk + hood + circle(x - r * 0.3, y - r * 1.4, r * 0.14, "#8fe0b8") + circle(x + r * 0.4, y - r * 1.25, r * 0.1, "#8fe0b8")
    forest.save("back_toadstools", (-120, -110, 240, 150), bush(rng, 0, 0, 116, 34, "#0c191e") + cap(-44, 0, 30) + cap(16, -4, 48) + cap(66, 12, 22))
    dome = path("M-150,0 a150,140 0 0 1 300,0 z", "#1f4842") + "".join(curve(f"M{x},0 Q{x},-110 0,-140", "#39705e", 6) for x in (-148, -90, -30, 30, 90, 148)) + curve("M-134,-60 Q0,-40 134,-60", "#39705e", 6)
    dome += plate("-26,-46 28,-46 30,-4 -30,-4", "#8a9a58") + bar(-8, -170, 16, 34, "#39705e") + "".join(bush(rng, x, 10, 70, 36, "#17322e") for x in (-120, -30, 110))
    forest.save("back_dome", (-200, -176, 400, 232), dome)


# ---- Walls

def coping(left, right):
    """The gutter on top of the wall."""
    return box(left - 8, -250, right - left + 16, 34, FRAME_DARK) + box(left - 8, -258, right - left + 16, 20, FRAME)


def walls():
    rng = Random(4)
    hedge = wrapped(864, 0, [(i * 72, 0, foliage(rng, 0, -244 + rng.uniform(0, 12), rng.uniform(40, 52), 20)) for i in (0, 1, 2, 5, 6, 9)], 60)
    forest.face(864, courses(0, 864, -234, 9, rng) + coping(0, 864) + hedge + "".join(bush(rng, x, 0, r, 24, LEAF_DARK) for x, r in ((90, 50), (380, 64), (700, 44))))

    def glazing(missing):
        arch = "M-122,-78 V-150 Q-122,-214 0,-214 Q122,-214 122,-150 V-78 z"
        shapes = "".join(box(x, y, 82, 70, PANE, BARE + faint(0.2)) + line([(x + 20, y + 48), (x + 44, y + 22)], "#e8fff0", 5, faint(0.4))
                         for i, (x, y) in enumerate((x, y) for y in (-216, -146) for x in (-123, -41, 41)) if i not in missing)
        for i in missing:
            x, y = -123 + i % 3 * 82, -216 + i // 3 * 70
            shapes += polygon([(x, y + 70), (x, y + 26), (x + 18, y + 52), (x + 34, y + 40), (x + 48, y + 62), (x + 82, y + 38), (x + 82, y + 70)], PANE, stroked("#e8fff0", 2.5) + faint(0.45))
        shapes += rod("M-41,-80 V-214 M41,-80 V-214 M-122,-146 H122", FRAME, 6) + path(f"M-152,-230 H152 V-70 H-152 z {arch}", FRAME_DARK, ' fill-rule="evenodd"')
        return shapes + courses(-144, 144, -78, 3, rng) + bar(-152, -88, 304, 16, STONE_LIGHT, 2) + coping(-144, 144)
    sprout = lambda x, size: leaf(x, -88 - 42 * size, -125, 30, LEAF) + leaf(x, -88 - 42 * size, -55, 34, LEAF_LIGHT) + pot(x, -86, size)
    forest.window("panes_0", glazing(()) + sprout(-84, 0.6) + sprout(-36, 0.75) + pot(70, -86, 0.55) + ivy(rng, 96, -236, 90))
    forest.window("panes_1", glazing((1, 2, 4)) + rod("M130,-200 Q60,-190 20,-150 T-50,-120", BARK, 15) + foliage(rng, -52, -124, 46, 30) + foliage(rng, 62, -204, 44, 26) + bush(rng, -70, 0, 50, 26, LEAF_DARK))
    forest.window("panes_2", glazing((3,)) + "".join(ivy(rng, x, -238, length) for x, length in ((-96, 70), (-52, 110), (30, 60), (84, 150))))

    def stone(x, y, width, deep, face, isMossy):
        shapes = bar(x, y, width, deep + face, STONE_DARK, 6) + bar(x, y, width, deep, rng.choice((STONE, STONE, "#8e967f")), 6)
        return shapes + (bush(rng, x + width / 2 + rng.uniform(-4, 4), y + deep * 0.5, width * 0.4, deep * 0.4, "#5f8c4c", BARE) if isMossy else "")
    forest.rims("".join(stone(2, i * 96 + 1, 56, 80, 14, i in (0, 2, 3)) for i in range(6)) + "".join(leaf(30, y, a, 27, LEAF_LIGHT) for y in (140, 470) for a in (200, 320, 80)),
                "".join(stone(i * 96 + 1, 2, 94, 44, 22, i in (1, 2, 4)) for i in range(6)) + "".join(leaf(x, 28, a, 27, LEAF_LIGHT) for x in (52, 330) for a in (200, 320, 80)),
                courses(0, 576, -2, 3, rng) + fade(0, 0, 576, 78, ((0, NIGHT, 0.45), (1, NIGHT, 0.95)), "dusk") + fade(0, 77, 576, 67, ((0, NIGHT, 1), (1, NIGHT, 0))))
    plinth = bar(-36, -30, 72, 72, STONE_DARK, 6) + bar(-36, -34, 72, 54, STONE_LIGHT, 6)
    forest.prop("post", 96, 66, plinth + foliage(rng, 0, -24, 36, 32), below=46)
    forest.prop("door_post", 84, 76, plinth + bar(-17, -46, 34, 44, IRON) + plate("-25,-44 0,-68 25,-44", FRAME_DARK), bar(-10, -38, 20, 27, LAMP, 3) + bar(-4, -31, 8, 14, LAMP_CORE, 2), 46)

    column = bar(-13, -262, 26, 200, FRAME) + groove("0,-220 0,-104", 3, FRAME_DARK) + bar(-22, -92, 44, 94, STONE) + bar(-26, -98, 52, 16, STONE_LIGHT) + bar(-20, -244, 40, 14, FRAME_DARK) + circle(0, -274, 13, FRAME)
    forest.prop("pier", 84, 292, column + ivy(rng, 4, -210, 130))
    forest.prop("pier_lamp", 64, 292, column + bar(-19, -196, 38, 50, IRON) + plate("-27,-194 0,-218 27,-194", FRAME_DARK), bar(-12, -188, 24, 33, LAMP, 3) + bar(-5, -180, 10, 18, LAMP_CORE, 2))


def trunk(half, high, roots):
    shapes = path(f"M{-roots},4 Q{-half},-14 {-half},-90 L{-half + 6},{-high} H{half - 6} L{half},-90 Q{half},-14 {roots},4 L{half * 0.6},-2 L{half * 0.2},10 L{-half * 0.4},-2 z", BARK)
    shapes += box(half * 0.45, -high + 4, half * 0.4, high - 40, BARK_DARK, BARE + faint(0.6))
    return shapes + "".join(curve(f"M{x * half},{-y * high} q6,24 0,{high * 0.22}", BARK_DARK, 5) for x, y in ((-0.6, 0.9), (-0.1, 0.95), (-0.66, 0.45), (0.2, 0.32)))


def bays():
    rng = Random(6)
    crown = foliage(rng, -84, -296, 84, 50) + foliage(rng, 84, -300, 84, 52) + foliage(rng, 0, -326, 104, 62)
    fungus = lambda x, y: path(f"M{x - 22},{y} a22,14 0 0 1 44,0 z", "#d0a060")
    forest.prop("owl_tree", 360, 400, trunk(62, 280, 112) + ellipse(-4, -150, 36, 46, BARK_LIGHT) + ellipse(-4, -148, 26, 36, "#241c22") + fungus(62, -96) + fungus(56, -70) + crown, below=16)
    hive = "".join(bar(-r, y, r * 2, 22, "#cfa348", 9) for y, r in ((-136, 24), (-152, 36), (-170, 40), (-188, 33), (-204, 20))) + circle(0, -142, 8, "#241c22")
    forest.prop("hive_tree", 360, 400, moved(-62, 0, trunk(40, 280, 72)) + rod("M-40,-200 Q10,-240 104,-226", BARK, 15) + moved(62, -16, hive) + crown, below=16)
    forest.save("prop_eyes", (-22, -12, 44, 24), "", paired(bar(3, -8, 14, 16, "#e8e090", 5) + box(8, -3, 5, 7, INK)))
    forest.prop("bee", 36, 22, ellipse(-2, -10, 6, 8, "#d8f0f0") + ellipse(0, 0, 12, 8, "#cfa348") + groove("-1,-7 -1,7", 4), below=14)

    bench = paired(bar(92, -70, 14, 72, BARK_DARK)) + bar(-120, -84, 240, 18, BARK_LIGHT) + bar(-112, -184, 150, 13, BARK_LIGHT) + pot(-60, 0, 0.8) + pot(-60, -12, 0.8) + bar(10, -48, 64, 50, "#a89a70", 12) + leaf(30, -18, -40, 30, LEAF)
    bench += "".join(leaf(x, -212, -120, 14 + i * 9, LEAF) + leaf(x, -212, -60, 16 + i * 9, LEAF_LIGHT) + pot(x, -182, 0.65) for i, x in enumerate((-86, -38, 10)))
    bench += rod("M96,-132 q30,10 0,36", ZINC_DARK, 5) + rod("M48,-100 L10,-136", ZINC, 8) + turned(45, 6, -140, bar(-5, -13, 11, 26, ZINC_DARK, 2)) + bar(44, -140, 56, 58, ZINC, 6) + box(46, -118, 52, 9, ZINC_DARK, BARE)
    bench += plate("-92,-82 -92,-130 -62,-130 -62,-104 -40,-98 -40,-82", "#c9a040") + leaf(-77, -130, -110, 30, LEAF) + blossom(-66, -150)
    forest.prop("potting_bench", 260, 256, bench)

    # It has had the gardener.
    stems = rod("M0,-60 Q-30,-100 -6,-140", LEAF_DARK, 11) + leaf(-6, -60, -160, 76, LEAF, LEAF_DARK) + leaf(6, -60, -24, 80, LEAF, LEAF_DARK) + pot(0, 0, 1.5)
    forest.prop("snapper_pot", 250, 156, stems + ellipse(84, -8, 34, 9, "#d0b070") + plate("66,-10 70,-30 98,-30 102,-10", "#d0b070") + box(68, -18, 32, 6, BRICK, BARE))
    for frame, gape in enumerate((6, 20, 36)):
        jaw = plate("14,0 22,13 30,0 40,13 48,0 58,13 66,0", "#e0dcc0") + path("M-14,0 Q-10,-44 36,-42 Q74,-38 78,0 z", LEAF) + bar(4, -7, 76, 9, BLOOM, 3) + circle(22, -26, 5, LEAF_LIGHT, BARE) + circle(46, -24, 6, LEAF_LIGHT, BARE)
        forest.prop(f"snapper_{frame}", 184, 92, turned(-14, 0, 0, turned(gape * 0.6, 0, 0, moved(0, 0, jaw, 0.92, -0.7)) + turned(-gape, 0, 0, jaw)), below=56)

    well = path("M-84,0 V-140 a84,78 0 0 1 168,0 V0 z", STONE) + path("M-62,0 V-138 a62,58 0 0 1 124,0 V0 z", "#41565a") + circle(0, -146, 32, STONE_LIGHT) + paired(groove("7,-158 19,-154", 4)) + ellipse(0, -132, 10, 9, GLASS)
    well += bar(-104, -66, 208, 30, STONE_LIGHT, 10) + ellipse(0, -54, 88, 9, "#5f9c9c") + bar(-98, -42, 196, 44, STONE_DARK, 6) + bush(rng, -62, -206, 34, 18, LEAF) + bush(rng, 70, -4, 36, 18, LEAF_DARK)
    well += ellipse(54, -66, 17, 11, "#cfa348") + circle(44, -82, 10, "#cfa348") + plate("36,-85 24,-81 36,-77", CLAY) + rivets([(44, -84)])
    forest.prop("fountain", 224, 232, well, below=18)
    for frame in range(3):
        forest.save(f"decal_spout_{frame}", (-24, -134, 48, 88), box(-6, -130, 12, 76, "#8fcfc4") + "".join(box(-6 + i % 2 * 6, -130 + (i * 24 + frame * 8) % 66, 6, 12, "#d8fff0") for i in range(3))
                    + "".join(circle(side * (9 + frame * 4), -58 - frame % 2 * 7, 5 - frame, "#d8fff0") for side in (-1, 1)))

    lattice = "".join(rod(f"M{x - 36},-20 L{x + 36},-206 M{x + 36},-20 L{x - 36},-206", HEARTWOOD, 5) for x in (-72, -24, 24, 72))
    climbers = "".join(foliage(rng, x, y, 34, 26) + blossom(x + 8, y - 2) for x, y in ((-78, -170), (-40, -126), (-82, -70), (50, -180), (76, -104), (20, -52)))
    forest.prop("trellis", 250, 216, lattice + climbers)
    forest.prop("snail", 84, 54, path("M-34,0 H26 Q36,-4 34,-24 H22 V-12 H-20 z", "#b4b48c") + groove("24,-24 20,-38") + groove("32,-24 37,-38") + circle(-6, -26, 21, CLAY) + curve("M-6,-26 a5,5 0 0 1 9,2 a11,11 0 0 1 -21,0", INK, 3))

    # The rake has struck root.
    tools = bar(-122, -190, 244, 20, BARK_LIGHT) + rod("M-84,-204 V-90", HEARTWOOD, 7) + path("M-106,-96 h44 v36 q-22,30 -44,0 z", ZINC) + rod("M-20,-204 V-96", HEARTWOOD, 7) + rod("M-38,-50 v-34 q18,-22 36,0 v34 M-20,-96 v46", ZINC, 5)
    rake = rod("M56,2 Q50,-90 60,-196", BARK, 9) + rod("M24,-222 v22 h72 v-22 M48,-222 v22 M72,-222 v22", ZINC, 5)
    shoots = leaf(54, -90, -30, 44, LEAF) + leaf(54, -126, -150, 40, LEAF_LIGHT) + leaf(54, -50, -156, 40, LEAF)
    tools += rake + shoots + bush(rng, 58, -4, 34, 14, LEAF_DARK)
    forest.prop("tools", 256, 232, tools, below=16)
    toadstool = lambda x, y, r: bar(x - r * 0.25, y - r, r * 0.5, r, "#c8d0b0", 2) + path(f"M{x - r},{y - r} a{r},{r * 0.85} 0 0 1 {2 * r},0 z", "#4f9a8c")
    caps = ((-74, -152, 22), (-34, -152, 15), (20, -152, 27), (76, -152, 17), (-66, -68, 17), (-22, -68, 25), (62, -68, 23))
    rack = paired(bar(102, -190, 14, 192, BARK_DARK)) + "".join(toadstool(*cap) for cap in caps) + "".join(bar(-120, y, 240, 24, BARK) for y in (-154, -70))
    rack += path("M-30,0 l-4,-16 l12,2 l0,-18 l12,8 l8,-14 l8,14 l12,-6 l0,14 l26,16 z", ZINC_DARK) + groove("22,-8 30,-8")
    forest.prop("mushroom_rack", 256, 212, rack, "".join(ellipse(x + r * 0.2, y - r * 1.4, r * 0.26, r * 0.18, "#c8ffc0") for x, y, r in caps))

    arch = path("M-112,0 V-140 Q-112,-216 0,-216 Q112,-216 112,-140 V0 z", STONE) + path("M-90,0 V-136 Q-90,-194 0,-194 Q90,-194 90,-136 V0 z", "#22382e")
    forest.prop("blind", 260, 226, arch + "".join(foliage(rng, x, y, 52, 40) for x, y in ((-38, -150), (40, -144), (-46, -92), (42, -86), (-40, -32), (44, -28))), below=18)


def doors():
    rng = Random(7)
    leaf_ = box(1, -210, 128, 130, PANE, BARE + faint(0.3)) + rod("M44,-210 V-70 M86,-210 V-70 M0,-150 H128", FRAME, 6) + bar(1, -78, 128, 82, FRAME_DARK) + bar(26, -60, 78, 44, FRAME)
    leaf_ += bar(0, -210, 14, 214, FRAME, 2) + path("M0,-146 Q52,-116 0,-66 z", LEAF_LIGHT) + groove("2,-96 16,-110")
    pickets = rod("M2,22 H150 M2,44 H150", BARK_DARK, 6) + "".join(plate(f"{x},58 {x},14 {x + 11},3 {x + 22},14 {x + 22},58", "#b8b08c") for x in range(3, 150, 29))
    forest.doors(leaf_, pickets)
    frame = path("M-166,0 V-236 Q0,-318 166,-236 V0 H120 V-170 Q120,-204 86,-204 H-86 Q-120,-204 -120,-170 V0 z", FRAME) + path("M-92,-218 Q0,-300 92,-218 z", "#5f9c84")
    lantern = bar(125, -190, 36, 48, IRON) + plate("118,-188 143,-210 168,-188", FRAME_DARK)
    plinth = bar(116, -84, 54, 86, STONE) + bar(112, -92, 62, 16, STONE_LIGHT)
    frame += "".join(groove(f"0,-218 {x},{y}", 4) for x, y in ((-52, -246), (0, -258), (52, -246))) + paired(plinth + lantern)
    frame += foliage(rng, -120, -256, 52, 26) + foliage(rng, 128, -250, 42, 22) + ivy(rng, -92, -240, 56) + blossom(-134, -258) + blossom(122, -254)
    forest.prop("gate", 360, 296, frame, "".join(bar(x - 11, -182, 22, 31, LAMP, 3) + bar(x - 4, -174, 8, 16, LAMP_CORE, 2) for x in (-143, 143)))
    beyond = fade(-124, -208, 248, 208, ((0, "#12302e", 1), (0.55, "#5a9c78", 1), (0.62, "#24483a", 1), (1, LAWN_DARK, 1))) + plate("-14,-84 14,-84 70,0 -70,0", "#5a624e")
    beyond += "".join(bush(rng, side * x, y, r, r * 1.2, color) for x, y, r, color in ((62, -120, 40, "#24483a"), (112, -70, 52, "#17322e"), (96, -180, 62, "#122628")) for side in (-1, 1))
    forest.save("back_beyond", (-124, -208, 248, 208), beyond)


# ---- What stands in the rooms

def blocks():
    rng = Random(8)
    trough = bar(-47, -100, 94, 100, STONE_DARK, 5) + bar(-48, -104, 96, 60, STONE_LIGHT, 6) + bar(-37, -95, 74, 41, SOIL, 5) + bar(-30, -34, 60, 22, STONE, 4)
    forest.block(0, trough + foliage(rng, 0, -92, 44, 36))
    log = lambda x, y, r: bar(x - r, y - 62, r * 2, 62, BARK, 10) + groove(f"{x - 6},{y - 52} {x - 6},{y - 32}", 3, BARK_DARK) + circle(x, y, r, HEARTWOOD) + circle(x, y, r * 0.48, "none", stroked(BARK_LIGHT, 3.5))
    forest.block(1, log(-24, -24, 24) + log(24, -24, 24) + log(0, -62, 24) + bush(rng, 4, -112, 20, 12, LEAF))
    forest.block(2, trough + "".join(leaf(0, -70, a, 52, color, LEAF_DARK) for a, color in ((-160, LEAF), (-20, LEAF), (-125, LEAF_LIGHT), (-55, LEAF_LIGHT), (-90, LEAF))))
    forest.block(3, trough + foliage(rng, 0, -92, 44, 36) + blossom(-20, -94) + blossom(18, -84) + blossom(6, -110))
    forest.block(4, trough + leaf(-10, -66, 170, 40, LEAF) + ellipse(0, -88, 38, 30, "#b8a04c") + ellipse(0, -88, 17, 30, "#ccb45c") + bar(-5, -128, 11, 15, LEAF_DARK, 2))

    jar = path("M-24,0 Q-56,-44 -30,-74 H30 Q56,-44 24,0 z", CLAY) + path("M-24,-2 Q-34,-14 -38,-26 H38 Q34,-14 24,-2 z", CLAY_DARK, BARE) + ellipse(0, -80, 36, 15, "#d8966a") + ellipse(0, -80, 24, 8, SOIL)
    forest.crates(jar + line([(-34 + i * 11.3, -50 + i % 2 * 10) for i in range(7)], "#e8c898", 4), 38)
    forest.wreck("#b478e0")
    for number, corners in enumerate(("-16,-8 14,-12 8,10 -8,8", "-12,-10 16,0 -8,11")):
        forest.prop(f"sherd_{number}", 44, 18, plate(corners, (CLAY, CLAY_DARK)[number]), below=18)
    forest.save("decal_sherds", (-60, -34, 120, 68), polygon(blob(rng, 42, 20), SOIL, faint(0.6)) + plate("-44,2 -24,-12 -18,8", "#86583e") + plate("6,-16 32,-12 16,0", "#96623e") + plate("16,10 46,6 32,22", "#7a5040"))


def props():
    rng = Random(9)
    cap = lambda x, y, r: path(f"M{x - r},{y} a{r},{r * 0.8} 0 0 1 {2 * r},0 q{-r},12 {-2 * r},0 z", "#4f9a8c")
    stalks = rod("M-6,-4 Q-18,-60 -4,-116", "#c8d0b0", 17) + rod("M20,-2 Q34,-24 32,-52", "#c8d0b0", 10) + cap(-4, -116, 50) + cap(33, -52, 26) + groove("-40,-110 -40,-80") + circle(-40, -76, 5, AMBER) + bush(rng, 2, -4, 38, 14, LEAF_DARK)
    forest.prop("toadstool", 130, 166, stalks, "".join(ellipse(x, y, r, r * 0.75, "#c8ffc0") for x, y, r in ((-26, -128, 8), (0, -142, 7), (22, -125, 9), (30, -62, 6))), 14)
    gnome = paired(bar(4, -14, 26, 16, BARK_DARK)) + bar(-28, -62, 56, 52, "#4f7a9a", 10) + rod("M26,-40 L52,-122", BARK_LIGHT, 4) + line([(52, -122), (58, -66)], "#c8d0b0", 2.5) + plate("52,-68 64,-68 64,-48 72,-44 70,-36 52,-40", "#c9a040")
    gnome += bar(-24, -94, 48, 32, ZINC, 6) + plate("-25,-70 25,-70 16,-42 0,-30 -16,-42", "#c8d0c0") + plate("-30,-92 30,-92 6,-146 -12,-152 -6,-136", BRICK) + bush(rng, -16, -98, 14, 8, LEAF)
    forest.prop("gnome", 156, 160, gnome, box(-14, -86, 8, 8, MINT) + box(6, -86, 8, 8, MINT))

    # The tree has won.
    hull, hull_light, hull_dark = "#78846a", "#98a07c", "#566252"
    tank = moved(-6, -150, trunk(34, 190, 52)) + rod("M0,-290 Q60,-300 90,-350", BARK, 16) + rod("M-16,-280 Q-70,-290 -96,-336", BARK, 14)
    tank += turned(-14, 50, -146, bar(0, -13, 140, 26, hull_dark) + bar(126, -18, 28, 36, hull)) + plate("-84,-108 -72,-164 -44,-176 -30,-154 -6,-168 14,-152 34,-176 62,-166 78,-108", hull) + bar(-52, -142, 44, 14, GLASS)
    tank += plate("-146,-60 -128,-116 122,-116 152,-60", hull_light) + plate("-150,-52 -140,-86 140,-86 156,-52", hull) + bar(-148, -60, 300, 62, IRON, 26)
    tank += "".join(circle(x, -29, 20, hull_dark) + circle(x, -29, 7, hull_light) for x in range(-112, 120, 57)) + plate("70,-110 112,-110 122,-90 90,-94", BRICK, BARE)
    tank += rod("M-20,-160 Q-70,-130 -72,-80 T-96,0", BARK, 13) + rod("M16,-156 Q44,-120 36,-74 T58,2", BARK, 15) + bush(rng, -116, -112, 32, 14, LEAF) + bush(rng, 128, -4, 40, 20, LEAF_DARK)
    tank += leaf(200, -186, -70, 26, LEAF) + "".join(circle(*at(i * 1.257, 11, 214, -190), 8, BLOOM) for i in range(5)) + circle(214, -190, 6, AMBER)
    forest.save("prop_tank", (-170, -372, 410, 394), inked(tank, 4))
    forest.prop("crown", 380, 142, foliage(rng, -96, -20, 82, 48) + foliage(rng, 92, -26, 86, 50) + foliage(rng, -4, -66, 112, 66) + "".join(circle(x, y, 9, "#cfa348") for x, y in ((-104, -12), (-30, -52), (44, -84), (104, -20))), below=38)

    # First prize, and nobody to carry it home.
    gourd = "".join(ellipse(x, -118, rx, ry, color) for x, rx, ry, color in ((-88, 62, 92, "#a87838"), (88, 62, 92, "#a87838"), (-48, 62, 104, "#c08c40"), (48, 62, 104, "#c08c40"), (0, 46, 108, "#d0a04c")))
    gourd = bar(-140, -30, 280, 32, BARK_DARK) + bar(-146, -40, 292, 18, BARK_LIGHT) + gourd + rod("M0,-220 q-4,-40 30,-52", LEAF_DARK, 20) + rod("M10,-232 q60,-30 76,0 q4,22 -16,16", LEAF, 4) + leaf(-8, -226, -170, 100, LEAF, LEAF_DARK)
    ribbons = plate("44,-130 30,-70 48,-78 58,-64 62,-126", "#3f6f9a") + plate("62,-126 74,-66 84,-82 100,-78 80,-132", "#3f6f9a")
    rosette = polygon([at(i * math.pi / 10, 34 - i % 2 * 7, 62, -146) for i in range(20)], "#5a8cb8") + circle(62, -146, 17, "#e0dcc0")
    gourd += ribbons + rosette + groove("57,-151 63,-156 63,-137", 4)
    gourd += turned(14, -150, 0, rod("M0,0 V-190 M36,0 V-190 " + " ".join(f"M0,{y} h36" for y in range(-26, -190, -36)), HEARTWOOD, 5))
    forest.save("prop_pumpkin", (-170, -296, 340, 316), inked(gourd, 4))


def cover():
    rng = Random(21)

    def bed(columns, rows, rim, front):
        half, high = columns * 48 - 2, rows * 96 + 16
        joints = "".join(groove(f"{x},-38 {x},-4", 3) for x in spread(columns - 1, 96))
        return slab(columns, rows, rim, front, 42) + bar(11 - half, 10 - high, half * 2 - 22, high - 62, SOIL, 5) + joints

    def hedge(columns, rows):
        tops = [(x, y) for y in range(-rows * 96 + 4, -70, 42) for x in spread(columns * 2 - 1, 48)]
        mass = lambda lift, size, color, more: "".join(bush(rng, x, y - lift, 44 * size, 38 * size, color, more) for x, y in tops)
        return bed(columns, rows, STONE_LIGHT, STONE) + mass(-6, 1, LEAF_DARK, "") + mass(2, 0.84, LEAF, BARE) + mass(10, 0.5, LEAF_LIGHT, BARE) + "".join(blossom(x + rng.uniform(-14, 14), y) for x, y in tops[::2])
    forest.cover("hedge", 2, 1, hedge(2, 1))
    forest.cover("hedge_long", 1, 3, hedge(1, 3))
    forest.cover("hedge_short", 1, 2, hedge(1, 2))

    cabbage = lambda x, y: bush(rng, x, y, 32, 25, "#4f8a78") + circle(x, y - 5, 16, "#a0cc98") + curve(f"M{x - 8},{y - 16} q12,8 6,24", "#4f8a78", 3)
    forest.cover("cabbages", 3, 1, bed(3, 1, HEARTWOOD, BARK_LIGHT) + "".join(cabbage(x, -84) for x in (-102, -34, 102)) + ellipse(34, -76, 22, 10, "#241c22")
                 + moved(34, -74, paired(turned(10, 0, 0, bar(3, -52, 13, 52, "#c8c0b0", 6)))))
    forest.cover("cabbages_long", 1, 3, bed(1, 3, HEARTWOOD, BARK_LIGHT) + "".join(cabbage(0, y) for y in (-272, -210, -148, -86)))

    log = path("M-124,-100 H120 V0 H-124 a20,50 0 0 1 0,-100 z", BARK_LIGHT) + box(-126, -28, 240, 26, BARK, BARE) + groove("-110,-62 -40,-62", 4, BARK_DARK) + groove("-10,-44 84,-44", 4, BARK_DARK)
    log += ellipse(120, -50, 25, 50, HEARTWOOD) + ellipse(121, -50, 14, 33, "#241c22") + bush(rng, -50, -96, 62, 16, LEAF)
    caps = ((20, -96, 22), (58, -94, 14), (-104, -40, 13))
    log += "".join(bar(x - 5, y - r, 10, r, "#c8d0b0", 2) + path(f"M{x - r},{y - r} a{r},{r * 0.85} 0 0 1 {2 * r},0 z", "#4f9a8c") for x, y, r in caps)
    forest.cover("log", 3, 1, log, "".join(ellipse(x, y - r * 1.4, r * 0.36, r * 0.22, "#c8ffc0") for x, y, r in caps))

    frame = slab(2, 1, FRAME, BRICK, 40, 4) + groove("-92,-20 92,-20", 3, BRICK_DARK)
    forest.cover("cold_frame", 2, 1, frame + "".join(box(x - 25, -102, 50, 52, "#c8b068") + leaf(x, -56, -125, 26, LEAF_DARK) + leaf(x, -56, -60, 32, LEAF_DARK) for x in spread(3, 59)),
                 "".join(box(x - 16, -98, 32, 7, LAMP) for x in spread(3, 59)))


def centrepieces():
    rng = Random(22)
    grown = lambda places: "".join(bush(rng, x, y, rx, rx * 0.5, LAWN) + tuft(x, y, LAWN_LIGHT, 1.4) for x, y, rx in places)

    court = disc(496, LAWN_SEAM, 0, 5)
    for inner, count in ((420, 30), (344, 26), (150, 12), (76, 8)):
        for i in range(count):
            if rng.random() > 0.06:
                court += sector((i + 0.04) * math.tau / count, (i + 0.96) * math.tau / count, inner, inner + 70, rng.choice(("#77644e", "#70604e", "#7c6c54")))
    court += "".join(sector(i * math.tau / 8 + 0.02, (i + 1) * math.tau / 8 - 0.02, 228, 336, ("#5c6c58", "#66745c")[i % 2]) for i in range(8)) + disc(68, "#807a54")
    forest.centrepiece("rondel", court + grown(((-390, 190, 110), (350, -220, 120), (120, 300, 80))))

    # The gardeners' enemy, laid in tiles.
    def tile(x, y):
        far, angle = math.hypot(x + 50, (y + 36) * 1.15), math.atan2(y + 36, x + 50)
        if far < 190:
            return "#584838" if (far / 76 - angle / math.tau) % 1 < 0.36 else "#927048"
        isFoot, isNeck, isHorn = 120 < y < 184 and -150 - (y - 120) * 3 < x < 270, 190 < x < 290 and -40 < y < 150, -150 < y < 0 and abs(abs(x - 240) - 36) < 12
        return "#8a8862" if isFoot or isNeck or isHorn else "#56624e"
    mosaic = bar(-486, -284, 972, 578, LAWN_SEAM, 60) + bar(-480, -288, 960, 572, "#77644e", 56) + bar(-444, -254, 888, 504, "#465240", 40)
    mosaic += "".join(box(x - 11, y - 11, 22, 22, mix(tile(x, y), LAWN, rng.uniform(0, 0.22))) for x in spread(35, 24) for y in spread(20, 24) if rng.random() > 0.02)
    forest.centrepiece("mosaic", mosaic + box(241, 1, 22, 22, LAWN_SEAM) + grown(((-400, 250, 116), (390, -250, 120), (-290, -270, 84), (460, 160, 56))))

    # Draughts, of which the moss has taken most.
    board = bar(-484, -284, 968, 580, LAWN_SEAM, 20) + bar(-480, -290, 960, 578, "#70604e", 18) + box(-452, -262, 904, 524, LAWN_SEAM)
    board += "".join(bar(x - 54, y - 41, 108, 82, mix("#70785e" if (column + row) % 2 else "#4c5c48", LAWN, rng.uniform(0, 0.3)), 7) for column, x in enumerate(spread(8, 112)) for row, y in enumerate(spread(6, 86)))
    man = lambda x, y, color: disc(40, LAWN_SEAM, x, y + 5) + disc(40, color, x, y) + disc(26, mix(color, LAWN_SEAM, 0.3), x, y)
    board += "".join(man(column * 112 - 392, row * 86 - 215, "#84624a" if column < 4 else "#848466") for column, row in ((0, 2), (1, 1), (1, 3), (3, 3), (2, 4), (5, 1), (6, 2), (7, 3)))
    forest.centrepiece("chessboard", board + grown(((-400, -250, 120), (390, 240, 130), (120, -280, 84), (-150, 280, 96))))

    # Three beds of carrots, and the way that the mole took.
    beds = ""
    for y in spread(3, 184):
        beds += bar(-460, y - 72, 920, 150, LAWN_SEAM, 30) + bar(-456, y - 74, 912, 144, "#5e5240", 28) + "".join(curve(f"M-420,{y + dy} H420", "#52483a", 12) for dy in (-22, 44))
        for x, dy in ((x, dy) for x in spread(11, 76) for dy in (-32, 34)):
            isEaten = abs(y + dy - 190 * math.sin(x / 190)) < 70
            beds += disc(15, "#443c34", x, y + dy) if isEaten else disc(11, "#8c6844", x, y + dy) + "".join(leaf(x, y + dy - 2, angle, 28, "#5a7c4a") for angle in (-140, -90, -40))
    forest.centrepiece("beds", beds + disc(54, "#6c5c46", 452, 100) + disc(26, "#3a342e", 452, 94) + grown(((-420, -240, 80), (-330, 262, 90))))

    # Nobody came back for the picnic but the ants.
    cloth = box(-336, -204, 680, 420, LAWN_SEAM) + box(-340, -210, 680, 420, "#7c7a60")
    cloth += "".join(box(x - 34, -210, 68, 420, "#7c5444", faint(0.5)) for x in spread(5, 136)) + "".join(box(-340, y - 30, 680, 60, "#7c5444", faint(0.5)) for y in spread(3, 120))
    dish = lambda x, y: disc(66, "#5c5444", x, y + 5) + disc(66, "#8c9078", x, y) + disc(44, "#7c846e", x, y)
    cloth += dish(-190, -80) + dish(180, 90) + dish(150, -110) + moved(150, -110, sector(0.9, 5.9, 0, 46, "#94784c")) + polygon(blob(rng, 56, 26, -150, 120), "#644c44")
    ants = "".join(circle(x + dx, -110 - (x - 220) * 0.4 + 20 * math.sin(x / 36), 4.5, "#2c3028") for x in range(226, 480, 36) for dx in (-7, 0, 7))
    forest.centrepiece("picnic", turned(7, 0, 0, cloth + ants) + grown(((-340, 170, 100), (-300, -240, 76), (320, 250, 84))))


def neighbourhood():
    rng = Random(23)
    shore = blob(rng, 250, 130, rough=0.2)
    pond = polygon([(x * 1.06, y * 1.1 - 4) for x, y in shore], "#0c191e") + polygon(shore, "#1f4c52") + "".join(bar(-50 - wide / 2, y, wide, 9, "#7aa898") for y, wide in ((-56, 40), (-42, 72), (-28, 84), (-14, 64), (0, 30)))
    pond += "".join(ellipse(x, y, 24, 13, "#2f6a50") for x, y in ((-160, 30), (-116, 62), (150, -50))) + plate("20,40 160,40 140,74 44,74", "#4a4038") + bar(84, 0, 36, 42, "#39605a", 8) + bar(86, -26, 30, 24, "#39605a", 6)
    pond += box(90, -18, 6, 6, MINT) + line([(86, 16), (10, -34)], "#6a6a50", 4) + line([(10, -34), (8, 44)], "#4a7a70", 2.5) + bar(130, 14, 16, 24, "#d0b060")
    forest.save("back_pond", (-330, -190, 660, 380), pond + "".join(bush(rng, x, y, 80, 40, "#17322e") for x, y in ((-200, 110), (-70, 140), (210, 110))))

    trunk = bar(-22, -60, 44, 130, "#2a2c2a") + bar(-110, -70, 220, 16, "#4a4038")
    cabin = box(-80, -170, 160, 102, "#3a3a34") + plate("-108,-164 0,-244 108,-164", "#39605a")
    porthole, door = circle(-30, -124, 22, "#c8a858") + box(-32, -146, 4, 44, "#3a3a34"), box(20, -144, 38, 76, NIGHT)
    hut = trunk + cabin + porthole + door
    hut += line([(76, -56), (76, 60)], "#4a4038", 4) + line([(100, -56), (100, 60)], "#4a4038", 4) + "".join(box(76, y, 24, 4, "#4a4038") for y in range(-36, 60, 20))
    forest.save("back_tree_house", (-220, -270, 440, 400), bush(rng, 0, -130, 200, 126, "#0c191e") + bush(rng, 0, -140, 186, 116, "#1d3e34") + hut + "".join(bush(rng, x, 76, 84, 42, "#17322e") for x in (-70, 70)))

    clearing = lambda: bush(rng, 0, 0, 186, 104, "#0c191e") + bush(rng, 0, 4, 174, 94, "#1d3e34")
    verge = lambda: "".join(bush(rng, x, 92, 70, 32, "#17322e") for x in (-110, 100))
    crow = lambda x, y: ellipse(x, y - 12, 16, 12, "#0c191e") + circle(x + 11, y - 27, 8, "#0c191e") + plate(f"{x + 17},{y - 31} {x + 30},{y - 26} {x + 17},{y - 23}", "#8a7a48")
    scarecrow = "".join(line([(-130, y), (130, y)], "#2c302c", 14) + "".join(tuft(x, y, "#39705e", 1.4) for x in spread(6, 46)) for y in (-10, 24, 58))
    scarecrow += box(-5, -90, 10, 110, "#4a4038") + box(-92, -86, 184, 10, "#4a4038") + plate("-56,-94 56,-94 56,-66 28,-66 34,-16 12,-28 -4,-12 -32,-22 -28,-66 -56,-66", "#5a4c50")
    scarecrow += bar(-22, -134, 44, 40, "#4a6a64", 6) + box(-13, -120, 8, 8, "#8fe0b8") + box(5, -120, 8, 8, "#8fe0b8") + plate("-44,-130 -18,-140 -10,-164 16,-160 20,-140 44,-132", "#6a6040")
    forest.save("back_scarecrow", (-200, -176, 400, 316), clearing() + scarecrow + crow(-74, -86) + crow(70, -86) + verge())

    hive = lambda x, y, color: box(x - 24, y - 6, 48, 16, "#2a2c2a") + box(x - 32, y - 62, 64, 58, color) + box(x - 32, y - 36, 64, 4, "#2a2c2a") + bar(x - 39, y - 78, 78, 20, "#39605a") + box(x - 12, y - 18, 24, 7, "#c8a858")
    forest.save("back_hives", (-200, -130, 400, 270), clearing() + hive(-92, 10, "#5c5a3c") + hive(0, -14, "#46585c") + hive(90, 22, "#5c4c44") + verge())


def watering_can():
    """Has watered the same spot for years."""
    rng = Random(24)
    can = rod("M-96,-236 q-84,-10 -78,70 q4,70 70,96", ZINC_DARK, 17) + rod("M70,-70 L176,-226", ZINC, 28) + turned(34, 182, -236, plate("-16,14 -38,-20 38,-20 16,14", ZINC_DARK) + ellipse(0, -20, 38, 10, ZINC))
    can += path("M-100,-250 L-116,-18 Q-10,22 100,-18 L84,-250 z", ZINC) + curve("M-112,-66 Q-10,-30 96,-66 M-103,-196 Q-10,-164 88,-196", ZINC_DARK, 12) + ellipse(-8, -250, 92, 26, ZINC_DARK) + ellipse(-8, -248, 76, 17, SOIL)
    can += plate("30,-150 62,-160 70,-110 44,-96", BRICK, BARE) + foliage(rng, -14, -278, 70, 40) + ivy(rng, -66, -246, 130) + blossom(-30, -290) + blossom(20, -274) + bush(rng, -84, -4, 52, 22, LEAF_DARK) + bush(rng, 88, -2, 40, 18, LEAF)
    forest.save("prop_watering_can", (-196, -330, 440, 356), inked(can, 4))


def underground():
    rng = Random(14)

    def root(x, y, heading, width):
        if width < 3:
            return ""
        end = at(heading, width * 3 + 24, x, y)
        forks = (rng.uniform(-0.4, 0.4),) if rng.random() < 0.5 else (rng.uniform(-0.8, -0.3), rng.uniform(0.3, 0.8))
        return line([(x, y), end], "#35302c", width) + "".join(root(*end, heading + turn, width * 0.68) for turn in forks)
    worm = curve("M-36,0 q12,-20 24,0 t24,0 t24,0", "#5c4048", 9)
    things = [(rng.uniform(0, 768), i * 128, root(0, 0, rng.uniform(1.2, 1.9), 22) + polygon(blob(rng, 50, 34, corners=9), "#262c2e")) for i in range(6)]
    things += [(rng.uniform(0, 768), i * 32, polygon(blob(rng, 22, 14, corners=7), "#22282a") if i % 8 else worm) for i in range(24)]
    forest.save("back_underground", (0, 0, 768, 768), box(0, 0, 768, 768, "#181a1c") + wrapped(768, 768, things, 340))


ground()
underground()
canopy()
outside()
walls()
bays()
doors()
blocks()
props()
cover()
centrepieces()
neighbourhood()
watering_can()
