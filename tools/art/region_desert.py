#!/usr/bin/env python3
"""Draws the desert's rooms, a scrapyard at dusk. What they share with the range is in scrapyard.py."""
import math
from random import Random

from plates import AMBER, GLASS, GUNMETAL, IRON, STEEL, WOOD, WOOD_DARK, bar, groove, plate
from scenery import *
from scrapyard import (CREAM, CREAM_DARK, GIANT, GIANT_DARK, GIANT_LIGHT, JUNK, LAMP, LAMP_CORE, NIGHT, ROCK, RUST, RUST_DARK, SAND,
                       SAND_DARK, SAND_LIGHT, SAND_SEAM, SLAB, SLAB_LIGHT, SLAB_SEAM, TEAL, TEAL_DARK, TIN, TIN_DARK, drift, heap, junk,
                       sheet_metal, tyre)
from svg import BARE, INK, at, circle, curve, ellipse, faint, inked, line, path, polygon, rod, stroked

desert = Region("Desert")
TIMBER, OCHRE, HOLE = "#6a4a3e", "#b8903c", "#241a2c"
PAINTS = [(RUST, RUST_DARK), ("#7d7484", "#565068"), (TEAL, TEAL_DARK), ("#a07c58", "#745444")]


# ---- Ground

def slabs(number, rows):
    """What the sand has left of a concrete yard."""
    rng = Random(40 + number)
    wide, high, shapes = 128, 96, ""
    left, top = -len(rows[0]) * wide / 2, -len(rows) * high / 2
    for row, letters in enumerate(rows):
        for column, letter in enumerate(letters):
            if letter == " ":
                continue
            x, y = left + column * wide, top + row * high
            worn = lambda: rng.uniform(12, 44) if letter == "x" else rng.choice((5, 5, 12))
            a, b, c, d = worn(), worn(), worn(), worn()
            corners = [(x + 3 + a, y + 3), (x + wide - 3 - b, y + 3), (x + wide - 3, y + 3 + b * 0.6), (x + wide - 3, y + high - 5 - c * 0.6),
                       (x + wide - 3 - c, y + high - 5), (x + 3 + d, y + high - 5), (x + 3, y + high - 5 - d * 0.6), (x + 3, y + 3 + a * 0.6)]
            shapes += polygon([(px, py + 5) for px, py in corners], SLAB_SEAM) + polygon(corners, rng.choice((SLAB, SLAB, SLAB_LIGHT)))
            if letter == "-":
                shapes += box(x + 26, y + 40, 76, 12, AMBER, faint(0.24))
            elif rng.random() < 0.3:
                begin = x + rng.uniform(44, 84)
                shapes += line([(begin, y + 6), (begin + 12, y + 26), (begin - 6, y + 42), (begin + 8, y + 62)], SLAB_SEAM, 4)
    desert.save(f"decal_slabs_{number}", (left, top, -2 * left, -2 * top + 4), shapes)


def ground():
    slabs(0, (" x##x ", "x####x", "x----#", "####x ", " x#x  "))
    slabs(1, ("x##x  ", "####x ", "x####x", " x####", "  x#x "))
    slabs(2, ("  xx#x", "x#####", "-----x", "x##x  "))
    rng = Random(7)
    cracks = polygon(blob(rng, 170, 82, rough=0.25), SAND_DARK, faint(0.8))
    for row in range(-2, 3):
        for column in range(-3, 4):
            x, y = column * 46 + row % 2 * 23, row * 30
            if (x / 165) ** 2 + (y / 78) ** 2 < 1:
                cracks += polygon(blob(rng, 21, 13, x, y, 6, 0.25), mix(SAND, SAND_LIGHT, rng.random()))
    desert.save("decal_dry_mud", (-230, -120, 460, 240), cracks)
    stones = "".join(polygon(blob(rng, r, r * 0.5, x, y + 4, 7), SAND_SEAM) + polygon(blob(rng, r, r * 0.62, x, y, 7), "#a8845e")
                     for x, y, r in ((-14, 0, 19), (22, 10, 11), (8, -16, 8), (-38, 14, 7)))
    desert.save("decal_stones", (-52, -30, 96, 56), stones)
    # The evening sun, between two heaps. Its edges are soft: three bands on top of each other.
    sun = "".join(plate(f"{left + soft},-384 {right - soft},-384 {right + 560 - soft},384 {left + 560 + soft},384", "url(#fade)", BARE)
                  for left, right in ((-560, -300), (-190, -50)) for soft in (0, 12, 24))
    desert.save("decal_sunset", (-576, -384, 1152, 768), gradient(((0, "#ffffff", 0), (0.25, "#ffffff", 0.5), (0.7, "#ffffff", 0.5), (1, "#ffffff", 0))) + sun)
    rng = Random(9)
    desert.save("back_top", (0, 0, 288, 288), box(0, 0, 288, 288, "#43314a") + wrapped(288, 288, [
        (rng.uniform(0, 288), rng.uniform(0, 288), junk(rng, 0, 0, rng.uniform(40, 64), rng.choice(("#5c4256", "#6e4c56", "#54465e")))) for _ in range(44)], 60))

    way = "".join(polygon([(x, -42), (x + 22, -42), (x + 52, 0), (x + 22, 42), (x, 42), (x + 30, 0)], AMBER, faint(0.26)) for x in (-132, -84))
    bank = [(144 - y / 16 + 8 * math.sin(y / 30) * (y > 60), y) for y in range(0, 577, 24)]
    way += turned(-90, 0, 0, gradient(((0, SAND, 1), (0.45, mix(SAND, JUNK[0], 0.7), 1), (1, JUNK[0], 0))) + polygon(bank + [(-x, y) for x, y in reversed(bank)], "url(#fade)"))
    for step in range(8):
        dark = min(1, (step + 0.5) / 7.5) ** 0.8
        way += turned(rng.uniform(-4, 4), 34 + step * 62, rng.uniform(-8, 8), bar(-20, -112, 44, 224, mix(TIMBER, NIGHT, dark)) + bar(-22, -114, 40, 224, mix("#9a6c48", JUNK[1], dark)))
    desert.passage(way)


# ---- Walls

def strata(left, length, heights, rng):
    """Layers of rock, whose edges lie at their own heights again at both ends."""
    shapes = ""
    for color, height in zip((["#d9a670"] + ROCK)[-len(heights):], heights):
        edge = [(left + x + rng.uniform(-14, 14), -height + rng.uniform(-8, 8)) for x in range(48, length - 20, 60)]
        shapes += polygon([(left - 8, -height), (left, -height)] + edge + [(left + length, -height), (left + length + 8, -height), (left + length + 8, 8), (left - 8, 8)], color)
    return shapes


def bale(rng, x, y, width, deep, paint, face):
    """Pressed scrap."""
    block = bar(x, y, width, deep + face, paint[1], 5) + bar(x, y, width, deep, paint[0], 5)
    for _ in range(2):
        px, py = x + rng.uniform(8, width - 32), y + rng.uniform(10, deep - 16)
        block += line([(px, py), (px + 12, py + 7), (px + 24, py - 1)], paint[1], 4)
    return block


def walls():
    rng = Random(8)
    rock = strata(0, 864, (250, 214, 168, 124, 80, 38), rng)
    rock += "".join(groove(f"{x},{y + 4} {x + 7},{y + 18} {x + 1},{y + 34}", 3.5) for x, y in ((70, -166), (236, -120), (330, -208), (470, -164), (560, -76), (690, -206), (150, -74), (790, -120)))
    desert.face(864, rock)
    order = (0, 1, 3, 2, 1, 3)
    desert.rims("".join(bale(rng, 2, i * 96 + 1, 56, 76, PAINTS[k], 18) for i, k in enumerate(order)),
                "".join(bale(rng, i * 96 + 1, 2, 94, 44, PAINTS[k], 24) for i, k in enumerate(order)),
                fade(0, 0, 576, SKIRT, ((0, "#140f20", 1), (0.6, "#140f20", 0.7), (1, "#140f20", 0)))
                + "".join(bar(i * 96 + 3, -8, 90, 40, mix(PAINTS[k][1], NIGHT, 0.25)) for i, k in enumerate(order))
                + "".join(bar(i * 96 - 45, 36, 90, 44, mix(PAINTS[k][1], NIGHT, 0.72)) for i, k in enumerate(order + order[:1])))
    drum = lambda color, dark: (path("M-35,-14 v38 a35,17 0 0 0 70,0 v-38 z", dark) + curve("M-35,8 a35,17 0 0 0 70,0", INK, 3)
                                + ellipse(0, -14, 35, 21, color) + ellipse(13, -17, 7, 4, IRON))
    desert.prop("post", 80, 40, drum("#8a8296", "#565068"), below=46)
    desert.prop("door_post", 80, 56, drum("#cfa348", "#8f6a34") + bar(-15, -46, 30, 34, IRON, 8), bar(-10, -41, 20, 20, LAMP, 5) + bar(-5, -36, 10, 9, LAMP_CORE, 2), 46)

    post = bar(-13, -270, 26, 272, TIMBER) + groove("-3,-230 -3,-170") + groove("4,-110 4,-50") + "".join(bar(-17, y, 34, 14, GUNMETAL, 3) for y in (-250, -36))
    desert.prop("pier", 44, 276, post)
    desert.prop("pier_lamp", 84, 276, post + bar(-7, -236, 14, 30, IRON, 2) + plate("-34,-186 -16,-212 16,-212 34,-186", TEAL),
                ellipse(0, -180, 18, 10, LAMP) + ellipse(0, -181, 10, 5, LAMP_CORE))

    mesh = "".join(line([(x, -84), (x + lean * 144, -228)], "#3a2a44", 3.5) for x in range(-288, 289, 36) for lean in (-1, 1))
    bank = paired(plate("150,-250 128,-246 116,-200 122,-160 100,-120 70,-70 150,-70", ROCK[0]) + plate("150,-168 121,-164 100,-120 70,-70 150,-70", ROCK[2]))
    desert.window("gap", mesh + bar(-144, -236, 288, 12, TIN_DARK, 2) + bank + strata(-144, 288, (80, 38), rng)
                  + turned(-9, -26, -176, plate("0,-30 32,26 -32,26", OCHRE) + plate("3,-12 -8,8 0,8 -3,20 9,2 1,2", INK, BARE)))


def fence(rng, order):
    sheets = "".join(sheet_metal(-138 + i * 90, 96, rng.randint(190, 232), rng.uniform(-2.5, 2.5), *paint) for i, paint in enumerate(order))
    return sheets + turned(rng.uniform(-2, 2), 0, -150, bar(-140, 0, 280, 15, WOOD_DARK, 3) + rivets([(-118, 8), (0, 8), (118, 8)]))


def bays():
    rng = Random(31)
    tin, teal, rust, cream = (TIN, TIN_DARK), (TEAL, TEAL_DARK), (RUST, RUST_DARK), (CREAM, CREAM_DARK)
    hubcap = lambda x, y, r: circle(x, y, r, STEEL) + circle(x, y, r * 0.36, TIN_DARK) + rivets([at(i * 1.257, r * 0.68, x, y) for i in range(5)])
    desert.prop("fence_0", 300, 244, fence(rng, (tin, teal, rust)))
    desert.prop("fence_1", 300, 244, fence(rng, (rust, cream, teal)) + hubcap(-72, -96, 30) + hubcap(-4, -84, 22) + hubcap(66, -100, 27))

    # Somebody lives in the drain.
    desert.prop("culvert", 220, 196, circle(0, -96, 88, TIN_DARK) + circle(0, -96, 76, TIN) + circle(0, -96, 62, HOLE)
                + rivets([at(i * math.pi / 5, 69, 0, -96) for i in range(10)]) + plate("-46,-52 46,-52 60,2 -60,2", WOOD_DARK) + groove("-50,-34 50,-34") + groove("-55,-16 55,-16")
                + bar(68, -34, 18, 34, CREAM, 4) + bar(72, -44, 10, 12, CREAM_DARK, 2))
    desert.save("prop_eyes", (-26, -12, 52, 24), "", bar(-19, -7, 12, 14, MINT, 3) + bar(7, -7, 12, 14, MINT, 3))

    bone, bones = "#d8c4a0", ""
    for i in range(5):
        x, reach = -52 + i * 26, 46 - abs(i - 1) * 8
        bones += rod(f"M{x + 10},{-reach} Q{x - 12},0 {x + 10},{reach}", bone, 8)
    bones += rod("M-70,0 H92", bone, 9) + plate("86,0 120,-36 112,0 120,36", bone) + plate("-60,-42 -104,-30 -126,-4 -98,4 -120,18 -96,36 -60,42", bone)
    bones += circle(-88, -16, 9, HOLE) + rod("M-4,-44 v-24", STEEL, 7) + circle(-18, -74, 13, STEEL) + circle(10, -74, 13, STEEL) + rivets([(-18, -74), (10, -74)])
    desert.prop("fossil", 280, 220, turned(-7, 0, -112, bones))

    poster = bar(-96, -110, 14, 112, TIMBER) + bar(82, -110, 14, 112, TIMBER) + bar(-128, -252, 256, 164, CREAM_DARK) + box(-116, -240, 232, 140, "#7fb0b0")
    poster += box(-114, -150, 228, 48, "#4f86a0", BARE) + circle(62, -196, 26, "#f0cc78", BARE) + plate("-114,-102 -114,-140 -50,-146 20,-102", "#e2c690", BARE)
    poster += curve("M-70,-134 q-4,-40 14,-70", TIMBER, 9) + "".join(curve(f"M-56,-204 q{x / 2},-20 {x},{y}", "#4f8a5c", 10) for x, y in ((-42, 8), (44, 12), (-26, -18), (30, -16)))
    poster += "".join(curve(f"M{x},{y} q9,-8 18,0 q9,8 18,0", CREAM, 4) for x, y in ((0, -134), (50, -122)))
    poster += plate("116,-240 66,-240 116,-184", RUST_DARK) + plate("66,-240 116,-184 72,-192", CREAM)
    desert.prop("poster", 270, 260, poster)

    car = bar(-100, -46, 40, 48, "#453f52", 8) + bar(60, -46, 40, 48, "#453f52", 8) + plate("-88,-118 -68,-190 68,-190 88,-118", TEAL)
    car += plate("-72,-124 -58,-176 58,-176 72,-124", GLASS) + groove("20,-174 8,-152 26,-144 14,-126", 3, STEEL) + bar(-112, -124, 224, 88, TEAL, 16)
    car += plate("30,-122 80,-122 66,-104 44,-110", RUST, BARE) + bar(-46, -94, 92, 38, IRON) + "".join(box(x, -90, 6, 30, STEEL, BARE) for x in range(-35, 36, 16))
    car += circle(-78, -84, 20, TIN) + circle(78, -84, 20, HOLE) + rod("M78,-84 q16,14 8,34", TIN_DARK, 3) + circle(86, -44, 13, CREAM) + turned(5, 0, -44, bar(-118, -6, 180, 18, STEEL))
    desert.prop("car", 270, 214, polygon(blob(rng, 126, 98, 0, -104, 14, 0.08), "#5a3a3c") + turned(-5, 0, -4, car), circle(-85, -81, 13, LAMP) + circle(-85, -81, 7, LAMP_CORE))

    desert.prop("duct", 220, 220, bar(-100, -212, 200, 196, RUST_DARK, 14) + bar(-100, -212, 200, 20, RUST, 8) + circle(0, -108, 80, TIN_DARK) + circle(0, -108, 70, "#d08a48")
                + circle(0, -108, 46, "#f0b060", BARE) + rivets([(x, y) for x in (-84, 84) for y in (-176, -32)]))
    desert.prop("fan", 148, 74, "".join(turned(i * 72, 0, 0, plate("0,-8 56,-30 68,-4 60,16 0,8", IRON)) for i in range(5)) + circle(0, 0, 17, GUNMETAL), below=74)

    def telly(x, y, width, height, paint):
        return bar(x, y, width, height, paint, 7) + bar(x + 9, y + 9, width - 36, height - 18, GLASS, 9) + rivets([(x + width - 14, y + 20), (x + width - 14, y + 36)])
    sets = rod("M-4,-168 l-30,-46 M-4,-168 l36,-40", STEEL, 3) + telly(-124, -76, 112, 78, WOOD_DARK) + telly(-8, -84, 126, 86, TIN_DARK) + telly(-70, -170, 128, 92, CREAM_DARK)
    sets += groove("40,-72 30,-52 48,-40 36,-12", 3, STEEL) + "".join(box(-110 + i * 17, -62, 17, 50, color, BARE) for i, color in enumerate(("#8a8468", "#5a8a84", "#8a5a78", "#5a5a8c")))
    desert.prop("tellies", 264, 226, sets)
    for frame in range(3):
        snow = "".join(box(-40 + rng.uniform(0, 50), -28 + row * 10, rng.uniform(14, 30), 5, "#d8fff0") for row in range(6))
        desert.save(f"prop_snow_{frame}", (-48, -40, 96, 80), "", bar(-44, -35, 88, 70, "#5f9f94", 9) + snow)

    boards = bar(-104, -206, 208, 208, HOLE) + paired(bar(92, -214, 26, 216, TIMBER)) + bar(-130, -228, 260, 30, WOOD_DARK)
    boards += "".join(turned(lean, 0, y, bar(-112, -14, 224, 28, color) + rivets([(-100, 0), (100, 0)])) for lean, y, color in ((5, -164, WOOD), (-7, -112, "#a8703f"), (3, -44, WOOD), (14, -86, WOOD_DARK)))
    desert.prop("blind", 280, 236, boards)


def doors():
    leaf = bar(1, -210, 128, 214, TEAL_DARK) + bar(14, -190, 96, 122, TEAL) + groove("18,-186 106,-72", 3.5) + groove("106,-186 18,-72", 3.5) + box(4, -52, 122, 26, OCHRE)
    leaf += "".join(plate(f"{x},-27 {x + 14},-51 {x + 28},-51 {x + 14},-27", IRON, BARE) for x in range(8, 100, 29)) + bar(0, -136, 18, 40, IRON)
    barrier = bar(1, 4, 150, 54, TEAL_DARK) + box(1, 4, 150, 38, "#cfa348") + "".join(plate(f"{x},40 {x + 20},6 {x + 38},6 {x + 18},40", IRON, BARE) for x in range(14, 130, 38)) + bar(0, 2, 14, 56, GUNMETAL, 3)
    desert.doors(leaf, barrier)
    frame = paired(bar(120, -230, 44, 230, GUNMETAL) + bar(116, -40, 54, 42, IRON) + rivets([(142, y) for y in (-70, -120, -170)]) + bar(125, -288, 34, 30, IRON, 8))
    frame += bar(-172, -256, 344, 52, RUST) + bar(-172, -266, 344, 18, "#c07c50") + rivets([(x, -226) for x in (-154, -100, 100, 154)])
    frame += paired(rod("M24,-246 q50,4 52,-40", CREAM, 11)) + plate("-30,-262 30,-262 26,-222 14,-196 -14,-196 -26,-222", CREAM) + paired(plate("6,-240 21,-244 18,-228 8,-228", HOLE, BARE)) + groove("-5,-212 -5,-200") + groove("5,-212 5,-200")
    desert.prop("gate", 356, 300, frame, "".join(bar(x - 11, -283, 22, 15, LAMP, 5) + bar(x - 5, -279, 10, 7, LAMP_CORE, 2) for x in (-142, 142)))
    beyond = box(-124, -208, 248, 208, HOLE) + fade(-124, -120, 248, 120, ((0, HOLE, 1), (1, SAND_SEAM, 1)))
    for i in range(3):
        wide, foot, color = 104 - i * 26, -26 - i * 28, mix(TIMBER, HOLE, 0.2 + i * 0.25)
        beyond += paired(box(wide - 12, foot - 166 + i * 44, 14, 166 - i * 44, color)) + box(-wide, foot - 166 + i * 44, wide * 2, 13, color)
    desert.save("back_beyond", (-124, -208, 248, 208), beyond + circle(0, -128, 16, LAMP, faint(0.2)) + circle(0, -128, 6, LAMP))


# ---- What stands in the rooms

def blocks():
    rng = Random(5)

    def cube(paint, trim):
        shapes = bale(rng, -47, -122, 94, 58, paint, 64) + groove("-40,-44 -22,-38 -8,-48") + groove("6,-22 22,-28 40,-18") + trim
        return shapes + "".join(box(x, -122, 9, 122, IRON, stroked(INK, 2.5)) for x in (-30, 21))
    desert.block(0, tyre(0, -14, 47) + tyre(-2, -42, 47) + tyre(1, -70, 47))
    desert.block(1, cube(PAINTS[0], circle(-4, -30, 13, TIN) + circle(-4, -30, 5, IRON)))
    ends = "".join(bar(x - 23, y - 62, 46, 62, paint[0], 9) + circle(x, y, 23, paint[1]) + circle(x, y, 13, GLASS)
                   for x, y, paint in ((-24, -23, (TIN, TIN_DARK)), (24, -23, PAINTS[0]), (0, -62, PAINTS[2])))
    desert.block(2, ends + paired(bar(42, -70, 11, 72, TIMBER, 2)))
    desert.block(3, cube(PAINTS[2], bar(-16, -54, 32, 18, CREAM, 2)))
    desert.block(4, bar(-47, -122, 94, 122, CREAM_DARK, 7) + bar(-47, -122, 94, 48, "#ada28e", 7) + circle(0, -36, 27, TIN_DARK) + circle(0, -36, 18, GLASS)
                 + plate("-4,-36 8,-36 8,-14 20,-10 17,0 -4,-4", "#c9788a") + plate("-45,-4 -45,-30 -34,-20 -28,-3", RUST, BARE) + plate("14,-120 44,-120 44,-98 30,-108", RUST, BARE) + rivets([(32, -64), (-32, -64)]))

    crate = bar(-44, -94, 88, 94, "#a8703f", 3) + bar(-44, -94, 88, 32, "#d9a468", 3) + groove("-42,-78 42,-78", 3, "#a8703f") + plate("-36,-4 -36,-16 26,-60 36,-60 36,-48 -26,-4", "#d9a468")
    desert.crates(crate + paired(bar(32, -64, 13, 64, WOOD, 2)) + rivets([(x, y) for x in (-38.5, 38.5) for y in (-54, -10)]), 34)
    desert.wreck("#5843b8")


def props():
    green, dark = "#6f9468", "#4e7058"
    cactus = rod("M0,-70 h-32 v-40", dark, 20) + rod("M0,-92 h32 v-40", dark, 20) + bar(-18, -166, 36, 140, green, 13) + groove("-5,-148 -5,-50", 3, dark) + groove("7,-140 7,-50", 3, dark)
    pot = tyre(0, -8, 40) + bar(-18, -52, 36, 22, green, 2)
    hat = ellipse(0, -160, 40, 9, WOOD) + plate("-18,-162 -13,-186 13,-186 18,-162", WOOD) + box(-17, -171, 34, 7, RUST_DARK, BARE)
    cactus += bar(-21, -104, 42, 11, TIN_DARK, 2) + circle(32, -146, 10, "#c9788a") + pot + hat
    desert.prop("cactus", 112, 194, cactus, below=14)

    # The giant's head has a tenant. It is three units wide, since it may stand in a corner.
    chimney = rod("M76,-280 v-56 h26 v-34", TIN_DARK, 17) + plate("82,-368 122,-368 102,-390", RUST)
    antenna = plate("-92,-250 -138,-352 -110,-364 -54,-284", GIANT_DARK)
    skull = (plate("-132,0 -140,-170 -100,-268 -16,-304 80,-286 130,-200 134,0", GIANT)
             + plate("-140,-170 -100,-268 -16,-304 80,-286 130,-200 116,-190 70,-254 -14,-270 -86,-240 -121,-164", GIANT_LIGHT)
             + plate("-134,-84 134,-92 134,0 -132,0", GIANT_DARK)
             + "".join(bar(x, -76, 18, 56, GIANT, 4) for x in (-116, -88, 38, 66, 94)))
    wear = (plate("83,-236 113,-195 111,-150 94,-176", RUST, BARE) + plate("-131,-140 -107,-124 -114,-92 -130,-90", RUST, BARE)
            + groove("-62,-250 -76,-214 -58,-196 -74,-160"))
    curtains = (path("M-28,-186 a50,50 0 0 1 36,-38 q0,44 -32,66 z", "#b0606a")
                + path("M68,-186 a50,50 0 0 0 -36,-38 q0,44 32,66 z", "#b0606a"))
    flowers = bar(-30, -134, 100, 20, WOOD_DARK) + "".join(circle(x, -140, 10, "#6f9468") for x in (-12, 20, 52))
    window = circle(20, -176, 66, GIANT_DARK) + circle(20, -176, 50, "#d8964c") + curtains + flowers
    door = (path("M-56,0 v-56 a36,36 0 0 1 72,0 v56 z", TEAL) + groove("-32,-86 -32,0") + groove("-8,-86 -8,0")
            + circle(5, -40, 4, AMBER))
    sand = moved(-104, 0, drift(46, 24)) + moved(88, 0, drift(54, 28))
    desert.save("prop_head", (-200, -398, 400, 424),
                inked(chimney + antenna + skull + wear + window + door, 4.5) + inked(sand, 2) + inked(bar(-54, 2, 68, 16, "#a8703f")),
                circle(20, -178, 13, LAMP) + circle(20, -178, 7, LAMP_CORE))


def outside():
    rng = Random(13)
    desert.save("back_heaps", (0, -196, 960, 240), wrapped(960, 0, [(i * 240 + rng.uniform(-30, 30), 0, moved(0, 0, heap(rng, 0, 0), 0.8)) for i in range(4)], 200))
    dark, lit = "#3c2c4a", "#6a4660"
    hut = bar(-110, -110, 220, 96, dark, 22) + bar(-100, -114, 200, 10, lit, 4) + circle(-50, -12, 22, "#1d1628") + bar(40, -88, 40, 74, NIGHT) + line([(110, -30), (150, -20)], dark, 7)
    hut += bar(-84, -88, 46, 32, "#c88444") + bar(-28, -88, 46, 32, "#a86a3c") + line([(-60, -114), (-60, -160)], dark, 5) + line([(-80, -150), (-40, -156)], lit, 4)
    desert.save("back_caravan", (-160, -170, 330, 200), ellipse(10, 0, 150, 26, "#1d1628") + hut)
    fire = plate("-16,-62 -10,-92 -2,-78 6,-104 18,-62", "#e08a3c") + plate("-6,-62 3,-84 9,-62", "#ffd080") + bar(-24, -64, 48, 62, dark) + box(-24, -64, 48, 7, "#a8603c")
    fire += paired(bar(52, -52, 44, 48, "#5a4a6c", 10) + bar(54, -86, 36, 30, "#5a4a6c", 8) + box(52, -48, 5, 36, "#a8603c") + box(58, -76, 7, 7, MINT) + box(72, -76, 7, 7, MINT) + line([(52, -36), (22, -84)], lit, 4))
    desert.save("back_campfire", (-130, -110, 260, 140), ellipse(0, 0, 126, 26, "#43293a") + fire)


def cover():
    rng = Random(21)

    def container(columns, rows, paint, mark=""):
        half, high = columns * 48 - 2, rows * 96 + 16
        ribs = "".join(groove(f"{x},-48 {x},-12", 3.5, mix(paint[1], INK, 0.45)) for x in spread(columns * 4 - 1, 23))
        ribs += "".join(groove(f"{14 - half},{y} {half - 14},{y}", 4, paint[1]) for y in range(18 - high, -66, 20))
        corners = "".join(paired(bar(half - 14, y, 16, 16, IRON, 2)) for y in (-high - 2, -66, -15))
        sand = polygon(blob(rng, 26, 11, rng.uniform(-0.4, 0.4) * half, 34 - high), "#b4966c", BARE)
        return slab(columns, rows, *paint, cut=3) + ribs + sand + corners + mark
    desert.cover("container", 3, 1, container(3, 1, PAINTS[2], bar(36, -46, 64, 30, CREAM, 3) + groove("48,-31 88,-31", 6, TEAL_DARK)))
    desert.cover("container_long", 1, 3, container(1, 3, PAINTS[0], groove("0,-56 0,-2")))
    desert.cover("container_short", 1, 2, container(1, 2, PAINTS[2], groove("0,-56 0,-2")))
    desert.cover("tyres", 1, 3, "".join(tyre(rng.uniform(-3, 3), -14 - row * 68 - k * 27, 47) for row, high in ((3, 2), (2, 3), (1, 2), (0, 2)) for k in range(high)))

    # On bricks, with its light left on.
    car = paired(bar(62, -26, 50, 28, RUST_DARK, 2)) + plate("-96,-78 -70,-134 40,-134 78,-78", CREAM_DARK) + bar(-72, -144, 114, 20, CREAM, 6) + plate("-78,-84 -62,-118 -20,-118 -20,-84", GLASS) + plate("-8,-84 -8,-118 34,-118 56,-84", GLASS)
    car += bar(-140, -88, 280, 68, CREAM_DARK, 14) + bar(-140, -92, 64, 22, CREAM, 8) + bar(66, -92, 74, 22, CREAM, 8) + bar(-14, -80, 70, 56, TEAL, 3) + plate("-70,-24 -64,-52 -40,-44 -28,-24", RUST, BARE)
    car += paired(path("M60,-20 a29,29 0 0 1 58,0 z", HOLE)) + bar(-146, -38, 22, 14, STEEL) + bar(124, -38, 22, 14, STEEL)
    desert.cover("car", 3, 1, car, circle(130, -58, 10, LAMP) + circle(131, -58, 5, LAMP_CORE))

    stove = bar(-92, -84, 112, 86, WOOD_DARK, 3) + bar(-92, -108, 112, 44, WOOD, 3) + groove("-90,-42 18,-42") + groove("-90,-20 18,-20") + bar(-70, -122, 24, 32, TIN, 5) + bar(-36, -110, 18, 20, CREAM, 3)
    stove += path("M20,-92 v76 a37,17 0 0 0 74,0 v-76 z", TIN_DARK) + curve("M20,-62 a37,17 0 0 0 74,0 M20,-36 a37,17 0 0 0 74,0", INK, 3) + ellipse(57, -92, 37, 18, TIN) + ellipse(57, -92, 28, 12, HOLE)
    desert.cover("brazier", 2, 1, stove, plate("36,-88 40,-116 50,-104 58,-136 68,-108 76,-118 78,-88 57,-82", LAMP) + plate("49,-87 58,-110 66,-87", LAMP_CORE))


def centrepieces():
    rng = Random(22)
    blown = lambda places: "".join(polygon(blob(rng, rx, rx * 0.42, x, y), SAND) for x, y, rx in places)

    # The giant came this way.
    sole = bar(-250, -130, 420, 260, "@", 70) + bar(-440, -104, 160, 208, "@", 44) + "".join(bar(196, y - 44, long, 88, "@", 30) for y, long in ((-104, 170), (0, 230), (104, 170)))
    tread = "".join(plate(f"{x},-92 {x + 30},-92 {x + 62},6 {x + 30},104 {x},104 {x + 32},6", SAND_DARK) for x in range(-200, 100, 64)) + circle(-360, 8, 46, SAND_DARK)
    desert.centrepiece("footprint", turned(-12, 0, 0, moved(0, 6, sole.replace("@", "#ad9068"), 1.04, 1.1) + sole.replace("@", "#6c5644") + moved(0, 14, sole.replace("@", SAND_SEAM), 0.99, 0.94) + tread))

    road = disc(500, SLAB_SEAM, 0, 6) + disc(494, "#756860") + ring(360, "#a89878", 11, ' stroke-dasharray="60 52"') + disc(222, SLAB_SEAM, 0, 6)
    road += "".join(sector(i * math.pi / 10, (i + 1) * math.pi / 10, 190, 220, ("#a0947c", "#8a6450")[i % 2]) for i in range(20)) + disc(190, SAND_LIGHT)
    road += "".join(line([on_floor(a, 490), on_floor(a + 0.06, 430), on_floor(a - 0.03, 390), on_floor(a + 0.05, 300)], "#62564e", 5) for a in (0.7, 2.2, 3.6, 5.3))
    desert.centrepiece("roundabout", road + blown(((-370, 190, 130), (330, -230, 150), (-230, -290, 100), (430, 110, 80))))

    chalk = stroked("#a8a088", 8)
    court = bar(-480, -284, 960, 580, SLAB_SEAM, 24) + bar(-480, -290, 960, 578, "#6e7868", 24) + paired(box(280, -84, 164, 168, "#8a6a54", chalk) + path("M444,-210 H390 a230,210 0 0 0 0,420 H444", "none", chalk))
    court += box(-444, -256, 888, 512, "none", chalk) + box(-4, -256, 8, 512, "#a8a088") + ellipse(0, 0, 96, 72, "#8a6a54", chalk)
    desert.centrepiece("court", court + blown(((-360, -262, 150), (350, 262, 160), (-60, 284, 110), (440, -200, 74), (-450, 170, 64))))

    # A fish, from when this was a sea. It had swallowed a key.
    bone, bed = "#ad9c7c", "#7a624c"
    fish = polygon(blob(rng, 480, 250, 0, 6, rough=0.08), "#a88c64") + polygon(blob(rng, 466, 236, rough=0.08), bed) + curve("M-330,10 Q-40,-30 220,0", bone, 20)
    fish += "".join(curve(f"M{x - 34},{-high} Q{x + 30},-10 {x - 34},{high - 14}", bone, 15) for x, high in ((-220, 70), (-150, 104), (-80, 134), (-10, 152), (60, 160), (130, 150)))
    fish += "".join(curve(f"M-320,10 L{x},{y}", bone, 14) for x, y in ((-410, -84), (-410, -26), (-406, 40), (-400, 98))) + path("M190,-140 Q350,-130 420,-20 L310,14 L400,60 Q320,136 190,126 Q230,0 190,-140 z", bone)
    fish += circle(300, -58, 26, bed) + "".join(plate(f"{x},{y} {x + 22},{y - 7} {x + 16},{y + 20}", bone) for x, y in ((340, 2), (372, -8)))
    fish += turned(70, 36, 50, circle(0, 0, 15, "none", stroked("#b09048", 8)) + curve("M15,0 H70 v16 M54,0 v12", "#b09048", 8))
    desert.centrepiece("fish", fish + blown(((-300, 200, 130), (240, -226, 120))))

    # A call for help, laid out in sheets of tin. The last letter ran out of them.
    letters = ("### ### ###", "#   # # #  ", "### # # ###", "  # # #   ?", "### ### ???")
    call = ""
    for y, row in zip(spread(5, 84), letters):
        for x, letter in zip(spread(11, 84), row):
            paint = mix(rng.choice(PAINTS)[0], SAND, 0.5)
            if letter == "#":
                call += turned(rng.uniform(-7, 7), x, y, box(-42, -36, 86, 82, SAND_SEAM) + box(-42, -41, 84, 80, paint) + "".join(box(dx - 3, -41, 6, 80, mix(paint, SAND_SEAM, 0.6)) for dx in spread(4, 21)))
            elif letter == "?":
                call += "".join(disc(15, SAND_SEAM, x + dx, y + dy + 4) + disc(14, "#ad9c7c", x + dx, y + dy) for dx, dy in ((-22, rng.uniform(-12, 12)), (20, rng.uniform(-12, 12))))
    desert.centrepiece("call", turned(-5, 0, 0, call) + blown(((-420, 230, 80), (60, -226, 70))))


def neighbourhood():
    dark, lit = "#3c2c4a", "#6a4660"
    screen = paired(box(96, -110, 14, 110, dark)) + bar(-170, -290, 340, 190, dark) + box(-158, -278, 316, 166, "#86789c") + circle(70, -226, 30, "#b8a8b8") + box(-158, -150, 316, 38, "#66587c")
    screen += moved(-40, -150, paired(turned(-8, 0, 0, bar(14, -52, 40, 56, dark, 8) + bar(8, -88, 40, 32, dark, 8)))) + path("M-40,-244 l-14,-14 a8,8 0 0 1 14,-8 a8,8 0 0 1 14,8 z", "#a8688c")
    cars = "".join(moved(x, y, bar(-34, -58, 68, 34, dark, 10) + box(-24, -52, 48, 18, "#86789c") + paired(circle(11, -38, 8, NIGHT) + box(26, -6, 16, 14, NIGHT)) + bar(-48, -32, 96, 32, lit, 8) + paired(box(30, -22, 11, 7, "#a8603c")))
                   for x, y in ((-150, 70), (0, 56), (146, 76), (-70, 130)))
    desert.save("back_cinema", (-270, -296, 540, 480), polygon(blob(Random(3), 240, 104, 0, 56), "#2e2238") + screen + cars)

    bus = bar(-220, -150, 440, 136, "#5a4058", 22) + bar(-210, -160, 420, 20, lit, 8) + box(-220, -66, 440, 12, dark) + paired(circle(130, -12, 30, "#1d1628"))
    bus += "".join(bar(-196 + i * 66, -126, 54, 46, color) for i, color in enumerate(("#c88444", NIGHT, "#a86a3c", "#c88444", NIGHT, NIGHT))) + circle(28, -94, 13, dark) + plate("16,-100 18,-116 28,-106 38,-116 40,-100", dark)
    bus += line([(-120, -160), (-120, -210)], dark, 14) + line([(150, -160), (150, -230), (-114, -196)], dark, 4) + "".join(box(x, -222 + (150 - x) * 0.13, 26, 32, lit) for x in (-50, 10, 70))
    desert.save("back_bus", (-270, -250, 540, 300), ellipse(0, 4, 260, 36, "#1d1628") + turned(-3, 0, 0, bus))


def boot():
    """The giant's, with what is left of his leg."""
    foot = rod("M-70,-290 q-20,-50 -56,-30", RUST, 7) + rod("M-30,-300 q10,-56 50,-44", TEAL, 7) + bar(-62, -336, 26, 70, STEEL, 3) + plate("-122,-130 -128,-290 -90,-272 -60,-300 -24,-270 16,-292 12,-130", GIANT)
    foot += box(-112, -258, 22, 110, GIANT_LIGHT, BARE) + plate("-20,-250 10,-262 8,-196 -10,-210", RUST, BARE) + plate("-140,-20 -140,-140 30,-150 70,-108 140,-88 160,-20", GIANT)
    foot += plate("30,-150 70,-108 140,-88 146,-68 62,-88 20,-130", GIANT_LIGHT) + groove("62,-88 56,-24") + groove("106,-78 104,-24") + circle(-56, -130, 44, GIANT_DARK) + circle(-56, -130, 22, IRON) + bar(-148, -36, 314, 38, GIANT_DARK, 8)
    foot += turned(14, 96, -60, box(-16, -20, 32, 42, OCHRE) + groove("-8,-8 8,-8") + groove("-8,4 4,4"))  # a parking ticket
    desert.save("prop_boot", (-200, -364, 400, 390), inked(foot, 4.5) + inked(moved(-120, 0, drift(70, 26)) + moved(120, 0, drift(64, 18)), 2))


def underground():
    """Layer upon layer of what was thrown away."""
    rng = Random(14)
    layers = box(0, 0, 768, 768, "#2a1e30")
    for row in range(8):
        edge = [(x, row * 96 + 30 + 14 * math.sin(x * math.pi / 192 + row * 2.1) + 6 * math.sin(x * math.pi / 96 + row)) for x in range(0, 769, 24)]
        layers += polygon(edge + [(x, y + 34 + row % 3 * 6) for x, y in reversed(edge)], ("#33243a", "#3a2838", "#241a2c")[row % 3])
    bone = lambda: turned(rng.uniform(-50, 50), 0, 0, box(-26, -5, 52, 10, "#54445a") + "".join(circle(x, y, 8, "#54445a") for x in (-27, 27) for y in (-6, 6)))
    finds = [(rng.uniform(0, 768), i * 35, junk(rng, 0, 0, rng.uniform(40, 70), "#46344e") if i % 4 else bone()) for i in range(22)]
    desert.save("back_underground", (0, 0, 768, 768), layers + wrapped(768, 768, finds, 70))


ground()
underground()
walls()
bays()
doors()
blocks()
props()
outside()
cover()
centrepieces()
neighbourhood()
boot()
