#!/usr/bin/env python3
"""Draws the rooms of cyberspace: a desktop that is falling apart."""
import math
from random import Random

from plates import bar, groove, plate
from scenery import *
from svg import BARE, INK, at, circle, curve, ellipse, faint, inked, line, path, polygon, rod, stroked

cyber = Region("Cyber")
DESK, DESK_LIGHT, GRID = "#303250", "#393b60", "#3f406a"
CHROME, CHROME_LIGHT, CHROME_DARK = "#7c77a6", "#9c97c0", "#545084"
TITLE, TITLE_IDLE, PAPER, SCREEN = "#a04c86", "#5048a0", "#b0acc8", "#262250"
FOLDER, FOLDER_LIGHT, FOLDER_DARK = "#9c8460", "#b8a474", "#786250"
PINK, PINK_CORE, SKY, GRASS, OCHRE, VOID = "#ff7ac8", "#ffe0f4", "#6a8cd8", "#6aa068", "#d0ac54", "#0d0b20"


def cross(x, y, reach, color=INK, width=3.5):
    return line([(x - reach, y - reach), (x + reach, y + reach)], color, width) + line([(x + reach, y - reach), (x - reach, y + reach)], color, width)


def pixels(x, y, size, rows, colors):
    return "".join(box(x + column * size, y + row * size, size + 0.4, size + 0.4, colors[letter], BARE)
                   for row, letters in enumerate(rows) for column, letter in enumerate(letters) if letter != " ")


def text(rng, x, y, length, lines, color, high=7):
    return "".join(box(x, y + i * high * 2.2, length * (rng.uniform(0.5, 1) if i else 1), high, color, BARE) for i in range(lines))


def window(x, y, width, height, inside=PAPER, title=TITLE):
    """With a hole where it has no inside."""
    hole = f"M{x + 8},{y + 32} h{width - 16} v{height - 40} h{16 - width} z"
    shapes = path(f"M{x},{y} h{width} v{height} h{-width} z {hole}", CHROME, ' fill-rule="evenodd"') + (path(hole, inside) if inside else "") + box(x, y, width, 27, title)
    return shapes + box(x + 10, y + 10, width * 0.3, 7, PAPER, BARE) + box(x + width - 24, y + 5, 18, 17, CHROME_LIGHT, stroked(INK, 2.5)) + cross(x + width - 15, y + 13.5, 4, INK, 2.5)


def button(x, y, width, height=22):
    return box(x, y, width, height, CHROME_LIGHT) + box(x + width * 0.25, y + height / 2 - 2.5, width * 0.5, 5, CHROME_DARK, BARE)


def folder(x, y, size, color=FOLDER, light=FOLDER_LIGHT):
    return moved(x, y, plate("-30,0 -30,-48 -8,-48 -2,-41 30,-41 30,0", color) + plate("-30,0 -27,-32 33,-32 30,0", light), size)


def warning(x, y, size):
    return moved(x, y, plate("0,-20 22,18 -22,18", OCHRE) + groove("0,-6 0,4", 4) + circle(0, 11, 2.4, INK, BARE), size)


# ---- Ground

def ground():
    rng = Random(1)
    grid = box(0, 0, 384, 384, DESK) + "".join(box(i - 1.5, 0, 3, 384, DESK_LIGHT) + box(0, i - 1.5, 384, 3, DESK_LIGHT) for i in range(0, 385, 96))
    grid += "".join(box(x - 9, y - 2, 18, 4, "#4a447e") + box(x - 2, y - 9, 4, 18, "#4a447e") for x in (96, 288) for y in (96, 288))
    cyber.save("floor_grid", (0, 0, 384, 384), grid)

    def lying(name, wide, high, content):
        left, top = -wide / 2, -high / 2
        shapes = box(left + 8, top + 8, wide, high, "#28244a") + box(left, top, wide, high, "#4a447e") + box(left + 6, top + 44, wide - 12, high - 50, DESK_LIGHT) + box(left + 6, top + 6, wide - 12, 32, "#54407e")
        shapes += box(left + 20, top + 17, 130, 10, "#66589a") + cross(-left - 26, top + 22, 7, "#7466a8", 4) + box(-left - 76, top + 26, 18, 4, "#7466a8")
        cyber.save(f"decal_{name}", (left, top, wide + 8, high + 8), shapes + moved(left + 6, top + 44, content))
    cells = "".join(box(0, y, 660, 3, "#47417a") for y in range(42, 330, 42)) + "".join(box(x, 0, 3, 334, "#47417a") for x in range(50, 660, 122)) + box(0, 0, 660, 42, GRID) + box(0, 0, 50, 334, GRID)
    lying("sheet", 672, 384, cells + "".join(box(64 + c * 122, 58 + r * 42, rng.uniform(30, 90), 10, "#4a447e") for c in range(5) for r in range(7) if rng.random() < 0.45))
    field = ""
    for column in range(9):
        for row in range(6):
            x, y = 9 + column * 50, 16 + row * 50
            if math.dist((column, row), (3, 3)) + rng.uniform(-0.7, 0.7) > 2.6:
                sunk = box(x + 2, y + 2, 46, 46, "#4c4682") + box(x + 6, y + 6, 42, 42, "#353060") + box(x + 6, y + 6, 38, 38, "#443e76")
                flag = plate(f"{x + 18},{y + 38} {x + 18},{y + 12} {x + 38},{y + 20} {x + 22},{y + 27} {x + 22},{y + 38}", "#6c4c8c")
                field += sunk + (flag if rng.random() < 0.12 else "")
            elif rng.random() < 0.5:
                field += pixels(x + 17, y + 12, 5, rng.choice(((" x ", "xx ", " x ", " x ", "xxx"), ("xxx", "  x", "xxx", "x  ", "xxx"))), {"x": "#545090"})
    lying("puzzle", 480, 384, field)
    lying("chart", 576, 384, "".join(box(40 + i * 62, 300 - high, 42, high, "#47417a") for i, high in enumerate((190, 240, 210, 160, 170, 96, 50, 14))) + box(24, 302, 516, 4, "#544e8c"))
    cyber.save("decal_selection", (-146, -98, 292, 196), box(-144, -96, 288, 192, "#6a8cd8", faint(0.07)) + box(-144, -96, 288, 192, "none", stroked("#545496", 4) + ' stroke-dasharray="14 12"'))
    cyber.save("decal_dead_pixels", (-48, -48, 96, 96), pixels(-48, -48, 24, ("ab  ", " aa ", "b ab", "  a "), {"a": "#282448", "b": "#484280"}))
    cyber.save("decal_file", (-48, -48, 96, 96), plate("-22,-38 10,-38 22,-26 22,18 -22,18", "#48427e") + text(rng, -13, -18, 26, 3, DESK, 5) + box(-30, 27, 60, 8, "#443e76"))
    cyber.save("decal_shortcut", (-48, -48, 96, 96), folder(0, 16, 1, "#443e76", "#4c4682") + box(-30, 27, 60, 8, "#443e76"))
    cyber.save("decal_trace", (-246, -16, 492, 32), line([(-228, 0), (228, 0)], "#504686", 5) + "".join(box(x - 10, -10, 20, 20, DESK, stroked("#504686", 5)) for x in (-230, 230)))
    cyber.save("decal_pulse", (-48, -4, 96, 8), "".join(box(-48 + i * 16, -3, 16, 6, "#ffffff", faint(round((i + 1) / 6, 2))) for i in range(6)))
    cyber.save("decal_bit", (-6, -6, 12, 12), box(-6, -6, 12, 12, "#ffffff"))

    way = "".join(pixels(x, -35, 14, ("x  ", "xx ", "xxx", "xx ", "x  "), {"x": "#6c4c94"}) for x in (-126, -66))
    for column in range(12):
        for row in range(6):
            if column < 4 or rng.random() > (column - 3) / 9 + abs(row - 2.5) * 0.08:
                shrink, dark = max(0, column - 3) * 1.6, column / 13
                way += box(column * 48 + shrink, -144 + row * 48 + shrink, 48.5 - 2 * shrink, 48.5 - 2 * shrink, mix(DESK_LIGHT if (row + column) % 2 else "#484280", "#181434", dark))
    cyber.passage(way)


def outside():
    rng = Random(2)
    deep = box(0, 0, 768, 768, VOID) + "".join(box(i, 0, 2, 768, "#171334") + box(0, i, 768, 2, "#171334") for i in range(0, 768, 64))
    cyber.save("back_void", (0, 0, 768, 768), deep + "".join(box(rng.randrange(12) * 64 + 2, rng.randrange(12) * 64 + 2, 62, 62, rng.choice(("#13102c", "#1a1238"))) for _ in range(26)))
    digits = {"0": ("xxx", "x x", "x x", "x x", "xxx"), "1": (" x ", "xx ", " x ", " x ", "xxx")}
    rain = [(x, y + i * 36, pixels(0, 0, 5, digits[rng.choice("01")], {"x": mix("#171334", "#4a2c74", i / 8)})) for x, y in ((i * 128 + rng.uniform(0, 70), rng.uniform(0, 768)) for i in range(6)) for i in range(9)]
    cyber.save("back_rain", (0, 0, 768, 768), wrapped(768, 768, [(x, y % 768, shapes) for x, y, shapes in rain], 40))

    def ghost(wide, high):
        shapes = box(0, 0, wide, high, "#282254") + box(4, 24, wide - 8, high - 28, "#181438") + box(4, 4, wide - 8, 17, rng.choice(("#4a2660", "#302a70"))) + cross(wide - 14, 12, 4, "#5c5690", 3)
        shapes += text(rng, 18, 42, wide - 60, int(high / 26) - 2, "#282254", 8)
        return shapes + "".join(box(wide - 20 + rng.randrange(-2, 4) * 20, high - 20 + rng.randrange(-2, 4) * 20, 16, 16, rng.choice(("#282254", VOID))) for _ in range(9))
    stack = ghost(220, 140)
    frozen = moved(70, 80, ghost(300, 200)) + "".join(moved(760 + i * 26, 130 + i * 24, stack) for i in range(4))
    below = moved(420, 520, ghost(200, 260)) + moved(980, 660, ghost(260, 160)) + folder(170, 760, 1.6, "#282254", "#322a64")
    cyber.save("back_windows", (0, 0, 1344, 960), frozen + below)
    cyber.save("back_top", (0, 0, 96, 96), box(0, 0, 96, 96, "#262250") + box(0, 0, 48, 48, "#1c1840") + box(48, 48, 48, 48, "#1c1840"))

    # The wallpaper, as much as is left of it.
    picture = ""
    for column in range(48):
        hill = 2.6 + 1.5 * math.sin(column * math.pi / 24) + 0.8 * math.sin(column * math.pi / 8)
        for row in range(19):
            if rng.random() < (row - 9) / 9 or rng.random() < 0.012:
                continue
            color = mix("#1c1a4c", "#2c3a78", row / 4) if row < hill else mix("#b85c94", "#221c58", min(1, row / 13))
            picture += box(column * 32, -32 - row * 32, 32.5, 32.5, color)
        picture += "".join(box(column * 32, row * 32, 32.5, 32.5, "#1c1a4c", faint(1 - row / 4)) for row in range(4) if rng.random() > row / 4)
    cyber.save("back_wallpaper", (0, -608, 1536, 736), picture)
    cyber.save("back_spinner", (-110, -110, 220, 220), "".join(turned(i * 36, 0, 0, bar(50, -11, 54, 22, mix("#6a4aa8", "#ffe0f4", i / 9), 8)) for i in range(10)))


# ---- Walls

def trim(left, right):
    """A menu bar above, a lit edge below."""
    menus = "".join(box(x + 22, -231, 50, 7, CHROME_DARK, BARE) for x in range(left, right, 96))
    return box(left - 8, -260, right - left + 16, 46, CHROME) + box(left - 8, -260, right - left + 16, 19, CHROME_LIGHT) + menus + box(left - 8, -22, right - left + 16, 30, "#332e60") + box(left - 8, -14, right - left + 16, 5, PINK, BARE)


def walls():
    rng = Random(3)
    slabs = box(-8, -220, 592, 220, "#463e8a") + "".join(box(x, y, 48, 48, rng.choice(("#4c4494", "#403880")), BARE) for x in range(0, 576, 48) for y in range(-214, -30, 48) if rng.random() < 0.4)
    cyber.face(576, slabs + trim(0, 576))
    wall = lambda hole: path(f"M-152,-220 H152 V0 H-152 z {hole}", "#463e8a", ' fill-rule="evenodd"')
    cyber.window("view", wall("M-118,-176 H118 V-40 H-118 z") + window(-124, -206, 248, 174, None, TITLE_IDLE) + trim(-144, 144))
    breach = wall("M-72,-196 h96 v24 h48 v24 h48 v48 h-24 v24 h-48 v24 h-96 v-24 h-48 v-48 h-24 v-24 h48 z")
    cyber.window("breach", breach + "".join(box(x, y, 22, 22, color) for x, y, color in ((-40, -160, "#463e8a"), (50, -116, "#4c4494"), (-66, -110, TITLE), (90, -196, SCREEN), (-118, -62, SCREEN))) + trim(-144, 144))

    track = box(2, -8, 56, 592, CHROME_DARK) + box(2, -8, 9, 592, TITLE)
    thumb = bar(15, 98, 39, 188, CHROME, 3) + "".join(groove(f"25,{y} 44,{y}", 3, CHROME_DARK) for y in (180, 192, 204))
    scrollbar = track + thumb + "".join(box(31, y, 7, 7, CHROME, BARE) for y in (44, 332, 428, 524))
    tasks = "".join(box(x + 8, 19, 176, 34, color) + box(x + 18, 27, 18, 18, icon, BARE) + box(x + 46, 32, wide, 8, CHROME_DARK, BARE) for x, color, icon, wide in ((0, CHROME, OCHRE, 96), (192, CHROME, SKY, 70), (384, "#726ca4", TITLE, 110)))
    skirt = "".join(box(x, row * 24, 24, 24, mix("#3c3478", "#1a1540", row / 5 + rng.uniform(0, 0.15))) for x in range(0, 576, 24) for row in range(6) if rng.random() > (row - 1.5) / 4.5)
    cyber.rims(scrollbar, box(-8, 2, 592, 56, CHROME_DARK) + box(-8, 2, 592, 10, TITLE) + tasks, skirt)
    key = bar(-36, -30, 72, 70, CHROME_DARK, 4) + bar(-36, -36, 72, 60, CHROME_LIGHT, 4)
    cyber.prop("post", 84, 42, key + box(-14, -19, 28, 26, "none") + box(-14, -19, 28, 7, INK, BARE), below=46)
    cyber.prop("door_post", 84, 42, key + box(-22, -25, 44, 38, SCREEN), box(-14, -18, 28, 24, PINK) + box(-6, -11, 12, 10, PINK_CORE), 46)
    slider = box(-13, -264, 26, 266, CHROME_DARK) + box(-18, -270, 36, 34, CHROME_LIGHT) + plate("0,-262 9,-246 -9,-246", INK, BARE) + box(-18, -32, 36, 34, CHROME_LIGHT) + plate("0,-7 9,-23 -9,-23", INK, BARE)
    cyber.prop("pier", 48, 276, slider + box(-13, -130, 26, 62, CHROME))
    cyber.prop("pier_lamp", 48, 276, slider, box(-6, -222, 12, 176, PINK) + box(-2, -216, 4, 164, PINK_CORE))


def bays():
    rng = Random(4)
    error = lambda x, y: window(x, y, 160, 104) + warning(x + 36, y + 60, 0.85) + text(rng, x + 66, y + 42, 74, 2, CHROME_DARK, 6) + button(x + 76, y + 72, 54, 18)
    for frame in range(5):
        cyber.prop(f"errors_{frame}", 260, 220, "".join(error(-122 + i * 21, -210 + i * 19) for i in range(frame + 1)), below=-20)

    cyber.prop("copying", 260, 206, window(-122, -198, 244, 158) + folder(-76, -108, 0.9) + folder(74, -108, 0.9) + box(-102, -88, 204, 28, SCREEN) + "".join(box(-97 + i * 18, -83, 14, 18, SKY, BARE) for i in range(10)), below=-30)
    cyber.prop("page", 36, 22, plate("-11,-15 4,-15 11,-8 11,15 -11,15", "#e4e0f4"), below=22)

    face = pixels(-92, -158, 10, ("     x", "xx  x ", "    x ", "    x ", "xx  x ", "     x"), {"x": PAPER})
    cyber.prop("crash", 260, 212, window(-122, -204, 244, 172, "#3c54b8", TITLE_IDLE) + face + text(rng, -10, -152, 104, 4, "#9cacec") + text(rng, -92, -78, 180, 2, "#9cacec"), below=-24)

    cyber.prop("tennis", 260, 212, window(-122, -204, 244, 172, SCREEN) + "".join(box(-2, y, 4, 10, CHROME_DARK, BARE) for y in range(-166, -44, 20)), below=-24)
    cyber.save("decal_bat", (-4, -20, 8, 40), box(-4, -20, 8, 40, PAPER))

    cat = ("x     x   ", "xx   xx   ", "xxxxxxx  x", "xoxxxox  x", "xxxpxxx x ", " xxxxxxxx ", " xxxxxxx  ", " xx xx x  ")
    swatches = "".join(box(-108 + i % 2 * 20, -164 + i // 2 * 24, 17, 20, color, stroked(INK, 2.5)) for i, color in enumerate((TITLE, SKY, OCHRE, GRASS, SCREEN, FOLDER, CHROME_DARK, PINK)))
    portrait = pixels(-40, -152, 12, cat, {"x": "#b87c58", "o": SCREEN, "p": TITLE})
    landscape = circle(92, -150, 12, OCHRE, BARE) + curve("M-54,-52 q20,-12 40,0 t40,0 t40,0 t36,0", GRASS, 6)
    cyber.prop("painting", 260, 212, window(-122, -204, 244, 172) + swatches + portrait + landscape, below=-24)

    letter = plate("60,-140 60,-192 88,-192 100,-180 100,-140", PAPER) + text(rng, 68, -174, 24, 2, CHROME_DARK, 5)
    mail = bar(-110, -98, 60, 42, PAPER, 2) + groove("-108,-96 -80,-74 -52,-96") + circle(-52, -98, 12, TITLE)
    icons = folder(-80, -140, 1) + folder(0, -140, 1) + letter + mail
    icons += turned(24, 10, -26, folder(0, 0, 1)) + box(-28, -100, 56, 44, "none", stroked(CHROME, 3) + ' stroke-dasharray="7 7"') + circle(80, -78, 26, CHROME_LIGHT) + circle(80, -78, 7, SCREEN)
    cyber.prop("icons", 250, 200, icons + "".join(box(x - 26, y, 52, 7, PAPER, BARE) for x, y in ((-80, -130), (0, -130), (80, -130), (-80, -46), (80, -42))))

    for frame in range(4):
        levels = "".join(box(-102 + i * 26, -56 - k * 15, 21, 11, mix(SKY, PINK, k / 6)) for i in range(8) for k in range(rng.randint(1, 7)))
        cyber.save(f"decal_levels_{frame}", (-104, -150, 208, 108), levels)
    cyber.prop("player", 260, 212, window(-122, -204, 244, 172, SCREEN, TITLE_IDLE), below=-24)

    missing = "".join(box(-96 + c * 48, -192 + r * 48, 48, 48, "#8a3c84" if (r + c) % 2 else SCREEN, BARE) for c in range(4) for r in range(4))
    cyber.prop("blind", 230, 212, box(-106, -204, 212, 206, CHROME_DARK) + missing + plate("-26,-66 -26,-132 10,-132 26,-116 26,-98 8,-92 12,-78 -6,-66", PAPER) + cross(-4, -106, 9, TITLE, 6))


def doors():
    panel = box(1, -210, 128, 214, TITLE_IDLE) + "".join(box(24, y, 82, 8, "#6a5cc0", BARE) for y in range(-186, -10, 26))
    shackle = rod("M0,-166 a26,26 0 0 1 26,26 v16", CHROME_LIGHT, 9)
    padlock = plate("0,-126 42,-126 42,-62 0,-62", OCHRE) + plate("0,-108 9,-100 4,-92 7,-76 0,-76", INK, BARE)
    leaf = panel + shackle + padlock
    cyber.doors(leaf, box(1, 4, 150, 52, SCREEN) + "".join(box(x, 12, 22, 36, "#e068b0", BARE) for x in range(22, 150, 30)) + box(0, 2, 14, 56, CHROME_LIGHT))
    frame = plate("-166,2 -166,-268 166,-268 166,2 120,2 120,-204 -120,-204 -120,2", CHROME) + box(-166, -276, 332, 44, TITLE) + box(-150, -260, 110, 11, PAPER, BARE) + box(-150, -225, 300, 14, PAPER)
    frame += "".join(box(x, -268, 28, 28, CHROME_LIGHT) for x in (60, 94, 128)) + groove("67,-248 81,-248") + box(101, -261, 14, 14, "none") + cross(142, -254, 6) + paired(box(132, -186, 22, 150, SCREEN) + box(116, -22, 54, 24, CHROME_DARK))
    cyber.prop("gate", 350, 284, frame, "".join(box(x, y, 12, 20, PINK) for x in (-149, 137) for y in range(-180, -44, 29)))
    beyond = box(-124, -208, 248, 208, VOID) + "".join(line([(x * 0.2, -104 + y * 0.2), (x, -104 + y)], "#4a2c74", 3) for x, y in ((-124, -104), (124, -104), (-124, 104), (124, 104), (-42, 104), (42, 104)))
    cyber.save("back_beyond", (-124, -208, 248, 208), beyond + "".join(box(-124 * s, -104 - 104 * s, 248 * s, 208 * s, "none", stroked(mix(PINK, "#3a2464", s), 4)) for s in (0.2, 0.34, 0.54, 0.82)))


# ---- What stands in the rooms

def blocks():
    def stack(colors, mark=""):
        shapes = ""
        for i, (color, light) in enumerate(colors):
            x, y = (-46, -48, -45)[i], -22 - i * 21
            shapes += bar(x, y, 93, 22, mix(color, INK, 0.22), 3) + box(x + 7, y + 6, 82, 7, PAPER, BARE)
        return shapes + plate("-45,-62 -45,-126 -12,-126 -4,-116 48,-116 48,-62", color) + box(-36, -111, 74, 14, PAPER) + plate("-45,-62 -45,-104 48,-104 48,-62", light) + mark
    tan, blue, plum = (FOLDER, FOLDER_LIGHT), ("#5c6cb0", "#8090d0"), ("#8c5c9c", "#b080b8")
    cyber.block(0, stack((tan, tan, tan)))
    cyber.block(1, stack((plum, tan, blue), box(-22, -88, 48, 9, PAPER, BARE)))
    cyber.block(2, stack((tan, blue, tan), box(-4, -104, 12, 26, CHROME_DARK) + bar(-8, -84, 20, 16, CHROME_LIGHT, 3)))
    cyber.block(3, stack((blue, tan, tan), box(-22, -88, 48, 9, FOLDER_DARK, BARE)))
    cyber.block(4, stack((tan, tan, plum), curve("M-6,-86 v-5 a8,8 0 0 1 16,0 v5", INK, 4) + box(-11, -86, 26, 18, OCHRE)))

    front, top = box(-42, -60, 84, 60, "#5890d8"), box(-42, -94, 84, 34, "#a0ccf0")
    grain = pixels(-40, -58, 20, ("a  b", " b  ", "b  a"), {"a": "#80b4e8", "b": "#4470b8"}).replace("20.4", "18")
    cube = front + top + grain + box(-42, -60, 84, 60, "none") + box(-18, -84, 36, 14, "#e0f0fc", BARE)
    cyber.crates(cube + paired(box(32, -12, 12, 13, "#e0f0fc") + box(32, -66, 12, 13, "#e0f0fc") + box(32, -96, 12, 11, "#e0f0fc")), 32)
    cyber.wreck("#4cc8a4")
    for number, color in enumerate(("#5890d8", "#a0ccf0")):
        cyber.prop(f"voxel_{number}", 32, 16, box(-10, -10, 20, 20, color), below=16)
    cyber.save("decal_voxels", (-48, -24, 96, 48), pixels(-48, -24, 16, (" a  b ", "b aa  ", "  b  a"), {"a": "#4c4288", "b": "#282448"}))


def props():
    rng = Random(6)
    socket = bar(-30, -22, 60, 24, CHROME_DARK) + box(-30, -34, 60, 16, CHROME_LIGHT)
    pole = box(-6, -110, 12, 80, CHROME) + box(-16, -128, 32, 24, CHROME_DARK)
    glass = plate("-16,-128 -16,-140 -36,-156 -36,-196 -18,-212 18,-212 36,-196 36,-156 16,-140 16,-128", TITLE)
    bulb = socket + pole + glass
    cyber.prop("hint", 90, 220, bulb, pixels(-20, -202, 10, (" xx ", "x  x", "   x", "  x ", "    ", "  x "), {"x": PINK_CORE}))
    pin = turned(12, 0, -6, plate("-5,-46 5,-46 0,4", CHROME_LIGHT) + path("M-38,-44 Q-34,-74 -16,-78 V-112 H16 V-78 Q34,-74 38,-44 z", TITLE_IDLE) + bar(-30, -134, 60, 24, "#7a6cd0", 9))
    cyber.prop("pin", 120, 148, plate("-46,-30 38,-36 48,14 -26,20 -42,6", "#b8a468") + groove("-28,-14 -10,-16", 3, FOLDER_DARK) + groove("-24,2 30,-3", 3, FOLDER_DARK) + pin, below=26)

    # Never emptied.
    ball = lambda x, y, r: polygon(blob(rng, r, r, x, y, 9, 0.3), PAPER) + groove(f"{x - r * 0.5},{y - 4} {x},{y + 5} {x + r * 0.3},{y - r * 0.5}", 3, CHROME)
    rubbish = ellipse(0, -236, 128, 32, SCREEN) + turned(-18, -60, -290, window(-60, -50, 120, 110)) + turned(20, 66, -236, folder(0, 0, 1.7)) + ball(0, -262, 38) + ball(-84, -240, 28) + ball(14, -318, 27)
    rubbish += path("M-128,-236 Q0,-176 128,-236 L100,-16 Q0,22 -100,-16 z", CHROME) + "".join(line([(x, -192), (x * 0.82, -28)], CHROME_DARK, 9) for x in (-96, -66, 66, 96)) + rod("M-128,-236 Q0,-176 128,-236", CHROME_LIGHT, 15)
    rubbish += ball(-126, -20, 26) + ball(132, -14, 21) + circle(0, -106, 52, SCREEN)
    cyber.save("prop_bin", (-170, -372, 340, 392), inked(rubbish, 4))
    cyber.save("prop_recycling", (-48, -48, 96, 96), "", "".join(line([at(i * 2.094 + k * 0.3, 28) for k in range(5)], PINK, 9) + polygon([at(i * 2.094 + 1.15, 42), at(i * 2.094 + 1.75, 28), at(i * 2.094 + 1.15, 14)], PINK) for i in range(3)))

    # The machine that dreams all this.
    desk = bar(-138, -78, 276, 80, CHROME_DARK, 6) + bar(-138, -104, 276, 38, CHROME, 6)
    drive = box(30, -48, 84, 12, SCREEN) + circle(-104, -34, 13, CHROME_LIGHT) + "".join(groove(f"{x},-50 {x},-18") for x in (-66, -50, -34))
    computer = desk + drive + bar(-50, -122, 100, 34, CHROME_DARK)
    computer += bar(-128, -336, 256, 222, CHROME, 16) + bar(-128, -352, 256, 36, CHROME_LIGHT, 14) + bar(-106, -302, 212, 154, SCREEN, 20) + turned(8, 96, -146, box(-22, -20, 44, 42, OCHRE) + text(rng, -14, -8, 28, 2, FOLDER_DARK, 5))
    computer += turned(-14, -30, -352, bar(-56, -30, 112, 32, "#7fb4d8", 14) + bar(-10, -44, 22, 16, CHROME_DARK))
    cyber.save("prop_computer", (-150, -408, 300, 418), inked(computer, 4))
    for frame, rows in enumerate((("xx    xx", "xx    xx", "        ", "  xxxx  ", " x    x "), ("        ", "xxx  xxx", "        ", "  xxxx  ", " x    x "), ("x x  x x", " x    x ", "x x  x x", "        ", " xxxxxx "))):
        cyber.save(f"prop_sick_face_{frame}", (-76, -48, 152, 96), "", pixels(-72, -45, 18, rows, {"x": PINK}))


def cover():
    rng = Random(21)

    def key(columns, rows, sign):
        half, high = columns * 48 - 2, rows * 96 + 16
        cap = plate(f"{-half},0 {-half},{26 - high} {12 - half},{-high} {half - 12},{-high} {half},{26 - high} {half},0", "#645e88") + plate(f"{-half},0 {12 - half},-42 {half - 12},-42 {half},0", "#7c769c")
        return cap + bar(12 - half, -high, half * 2 - 24, high - 42, "#a49cb4", 7) + moved(0, -21 - high / 2, sign)
    cyber.cover("space", 3, 1, key(3, 1, groove("-50,-8 -50,8 50,8 50,-8", 6, CHROME_DARK) + ellipse(92, 0, 20, 14, "none", stroked(FOLDER, 4))))
    cyber.cover("back", 2, 1, key(2, 1, groove("40,0 -30,0", 7, CHROME_DARK) + plate("-48,0 -24,-16 -24,16", CHROME_DARK, BARE)))
    cyber.cover("enter", 1, 2, key(1, 2, groove("14,-40 14,22 -8,22", 7, CHROME_DARK) + plate("-24,22 -4,8 -4,36", CHROME_DARK, BARE)))

    def drawer(rows):
        high = rows * 96 + 16
        files = "".join(moved(0, y, plate("-36,16 -36,-16 36,-16 36,16", color) + bar(rng.choice((-34, -13, 8)), -25, 26, 11, color, 2))
                        for y in range(22 - high, -62, 24) for color in [rng.choice((FOLDER_LIGHT, FOLDER_LIGHT, FOLDER, "#8090d0", "#b080b8"))])
        return slab(1, rows, CHROME_LIGHT, CHROME, cut=3) + box(-37, 8 - high, 74, high - 70, SCREEN) + files + bar(-46, -62, 92, 62, CHROME_LIGHT, 3) + box(-18, -50, 36, 15, PAPER) + groove("-16,-24 -16,-16 16,-16 16,-24", 5)
    cyber.cover("drawer", 1, 3, drawer(3))
    cyber.cover("chart", 1, 3, "".join(moved(0, -row * 96, box(-44, -high - 52, 88, high + 52, mix(color, INK, 0.25)) + box(-44, -high - 52, 88, 56, color)) for row, high, color in ((2, 84, "#b080b8"), (1, 66, FOLDER_LIGHT), (0, 48, "#8090d0"))))

    cyber.cover("progress", 3, 1, slab(3, 1, CHROME_LIGHT, CHROME, 68, 3) + text(rng, -124, -100, 120, 2, CHROME_DARK) + box(-130, -56, 260, 44, SCREEN), "".join(box(-124 + i * 25, -50, 19, 32, "#7a9cf0") for i in range(9)))
    battery = bar(76, -74, 18, 44, CHROME_LIGHT) + bar(-94, -112, 174, 112, CHROME, 9) + bar(-94, -112, 174, 40, CHROME_LIGHT, 9) + box(-82, -62, 150, 50, SCREEN) + plate("6,-58 -14,-34 -2,-34 -8,-16 14,-42 2,-42", CHROME_LIGHT, BARE)
    cyber.cover("battery", 2, 1, battery, box(-76, -56, 22, 38, "#f0c060"))


def centrepieces():
    rng = Random(22)
    shine = ("#44507c", "#40587c", "#4c4c80", "#5a4a7c", "#4c4c80", "#464a76")
    record = disc(496, "#262648", 0, 10) + disc(496, "#565a88") + "".join(sector(i * math.pi / 12, (i + 1.04) * math.pi / 12, 170, 484, shine[i % 6] if i % 12 < 6 else "#42466e") for i in range(24))
    cyber.centrepiece("disc", record + ring(330, "#4e5280", 3) + disc(160, "#383a60") + ring(110, "#565a88", 6) + disc(60, DESK) + line([on_floor(0.9, 210), on_floor(1.1, 330), on_floor(1.05, 440)], "#62669a", 4))

    # A game of patience that has come out.
    card = lambda x, y, color: bar(x - 44, y - 56, 88, 112, "#2a3250", 8) + bar(x - 41, y - 53, 82, 106, "#4e567c", 7) + plate(f"{x},{y - 22} {x + 17},{y} {x},{y + 22} {x - 17},{y}", color)
    table = box(-472, -282, 960, 580, "#262648") + box(-480, -290, 960, 580, "#4a4c7e") + box(-472, -246, 944, 528, "#303c5e") + box(-472, -282, 944, 30, "#54407e") + cross(452, -267, 7, "#7466a8", 4)
    table += "".join(bar(x - 42, -226, 84, 108, "#38466c", 8) for x in (-400, -290, 180, 290, 400))
    cyber.centrepiece("patience", table + "".join(card(390 - i * 30, 216 - abs(math.cos(i * 0.2)) * 380 * 0.955 ** i, "#6c5484") for i in range(27)))

    maze = "".join(line([(x - 32, y - 24 * way), (x + 32, y + 24 * way)], mix("#343e6a", "#44386a", (x + 480) / 960), 13) for x in spread(14, 64) for y in spread(11, 48) for way in [rng.choice((-1, 1))])
    cyber.centrepiece("maze", box(-472, -282, 960, 580, "#262648") + box(-480, -290, 960, 580, "#4a4c7e") + box(-472, -282, 944, 564, "#2c2e54") + maze)

    # A first picture, never saved.
    frame = box(-472, -282, 960, 580, "#262648") + box(-480, -290, 960, 580, "#4a4c7e") + box(-472, -282, 944, 30, "#54407e") + cross(452, -267, 7, "#7466a8", 4)
    crayon = lambda way, color: curve(way, color, 11, ' stroke-linejoin="round"')
    drawing = frame + box(-384, -246, 856, 528, "#384068") + path("M-384,170 Q-160,90 40,160 T472,140 V282 H-384 z", "#38585c")
    drawing += "".join(box(-466 + i % 2 * 40, -236 + i // 2 * 40, 34, 34, color) for i, color in enumerate(("#7c6c58", "#7c5068", "#38585c", "#4c609c", "#6c6c94", "#2c2e54") * 2))
    rays = "".join(line([at(i * math.tau / 9, 74, 340, -140), at(i * math.tau / 9 + 0.06, 98, 340, -140)], "#7c6c58", 10) for i in range(9))
    smile = curve("M316,-128 q24,26 48,0 M322,-156 v4 M358,-156 v4", "#384068", 8)
    drawing += circle(340, -140, 54, "#7c6c58") + rays + smile
    drawing += plate("-280,140 -286,-20 -70,-28 -76,136", "#54507c") + plate("-318,-14 -184,-160 -40,-26", "#7c5068") + box(-250, 14, 56, 50, "#7c6c58") + box(-156, 44, 52, 94, "#384068") + crayon("M-110,-130 q-24,-30 8,-46 t20,-44", "#54587c")
    drawing += "".join(moved(x, 150, crayon("M-44,-150 h88 v70 h-88 z M-20,-122 h44 M-22,-80 l-8,80 M22,-80 l10,80 M-44,-100 l-40,30 M44,-100 l40,30 M20,-150 v-30", "#70709c"), size) for x, size in ((90, 1), (226, 0.62)))
    cyber.centrepiece("drawing", drawing)

    # The disk is being put in order. It has been at it for years.
    def sector_of_disk(column, row):
        if row * 22 + column < 96:
            return "#3c5088"
        return rng.choice(("#34385e",) * 5 + ("#3c5088", "#3c6068", "#3c6068", "#644878", "#6c6058"))
    blocks = "".join(box(x - 18, y - 39, 36, 34, mix(sector_of_disk(column, row), "#2c2e54", 0.45)) for column, x in enumerate(spread(22, 42)) for row, y in enumerate(spread(11, 40)))
    cyber.centrepiece("sectors", frame + box(-472, -246, 944, 528, "#2c2e54") + moved(0, 8, blocks) + box(-440, 228, 880, 34, "#3f406a") + "".join(box(x, 233, 20, 24, "#64649c") for x in range(-434, -100, 26)))


def inbox():
    """Nobody reads them."""
    letter = lambda a, x, y: turned(a, x, y, bar(-44, -28, 88, 56, "#c4bcc8", 2) + groove("-42,-26 0,6 42,-26"))
    post = bar(-24, -150, 48, 150, CHROME_DARK) + path("M-130,-130 V-250 a70,70 0 0 1 70,-70 H70 V-130 z", "#5c6cb0") + path("M10,-130 V-252 a62,68 0 0 1 124,0 V-130 z", "#8090d0") + path("M24,-140 V-250 a48,54 0 0 1 96,0 V-140 z", SCREEN)
    post += letter(-24, 78, -236) + letter(12, 92, -190) + letter(40, 118, -140) + "".join(letter(*place) for place in ((-14, -50, -72), (20, 46, -76), (8, -100, -30), (-12, 102, -32), (-4, 0, -28)))
    nines = "".join(pixels(-134 + i * 26, -344, 7, ("xxx", "x x", "xxx", "  x", "xxx"), {"x": PINK_CORE}) for i in range(3))
    cyber.save("prop_inbox", (-164, -366, 344, 380), inked(post + bar(-152, -358, 110, 62, TITLE, 20), 4), nines)


def underground():
    """The board below the desktop."""
    rng = Random(14)
    wires = chips = ""
    for x, y in ((column * 256 + 128, row * 256 + 128) for column in range(3) for row in range(3)):
        half = rng.choice((36, 48, 60))
        for way in (-24, 0, 24):
            wires += box(x - 128, y + way - 2, 256, 4, "#262058") + box(x + way - 2, y - 128, 4, 256, "#262058")
        chips += bar(x - half - 8, y - 34, half * 2 + 16, 68, "#38307a") + bar(x - half, y - 46, half * 2, 92, "#1a1640", 6) + circle(x - half + 16, y - 28, 5, rng.choice(("#7a3878", "#38307a")))
        chips += "".join(circle(x + 70 + i * 20, y + 84, 7, VOID, stroked("#262058", 4)) for i in range(rng.randint(0, 3)))
    cyber.save("back_underground", (0, 0, 768, 768), box(0, 0, 768, 768, "#110e2a") + wires + chips)


ground()
underground()
outside()
walls()
bays()
doors()
blocks()
props()
cover()
centrepieces()
inbox()
