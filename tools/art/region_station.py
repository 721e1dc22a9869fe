#!/usr/bin/env python3
"""Draws the station's rooms: a terminal from which nothing has left for a long time."""
import math
from random import Random

from plates import GLASS, GUNMETAL, IRON, STEEL, bar, groove, plate
from scenery import *
from svg import BARE, INK, at, circle, curve, ellipse, faint, inked, line, path, polygon, rod, stroked

station = Region("Station")
TILE, TILE_LIGHT, TILE_SEAM = "#464f5c", "#4b5562", "#3d4552"
CARPET, CARPET_LIGHT, CARPET_DARK = "#355659", "#3e6364", "#2e494e"
PANEL, PANEL_LIGHT, PANEL_DARK = "#b0a494", "#c8bea8", "#857a78"
BLUE, BLUE_LIGHT, BLUE_DARK, SIGN = "#4470ac", "#6090c8", "#34508a", "#d8b454"
PLUM, PLANT, PLANT_DARK = "#8a5f86", "#5a9a7c", "#3f7468"
SEAT, SEAT_LIGHT, SEAT_DARK, BRASS = "#96588a", "#b878a4", "#6a4070", "#6c6a58"
NIGHT, COLD, WARM = "#111528", "#dceeff", "#ffd27a"


def arrow(x, y, size, color, more=BARE):
    return moved(x, y, plate("-10,-4 1,-4 1,-10 12,0 1,10 1,4 -10,4", color, more), size)


def rocket(x, y, size, color):
    return moved(x, y, path("M0,-16 Q9,-6 6,7 L12,14 L3,11 H-3 L-12,14 L-6,7 Q-9,-6 0,-16 z", color, BARE), size)


def words(rng, x, y, length, high, color):
    """Too far away to be read."""
    shapes, end = "", x + length
    while x < end - high:
        wide = min(rng.uniform(1.5, 4) * high, end - x)
        shapes += box(x, y, wide, high, color, BARE)
        x += wide + high * 0.8
    return shapes


def case(x, y, width, height, color):
    return (curve(f"M{x - 11},{y - height} v-10 h22 v10", INK, 5) + bar(x - width / 2, y - height, width, height, color, 7)
            + "".join(box(x + side * width * 0.28 - 3, y - height + 2, 6, height - 4, mix(color, INK, 0.35), BARE) for side in (-1, 1)))


# ---- Ground

def ground():
    rng = Random(1)
    tiles = box(0, 0, 576, 576, TILE_SEAM)
    for row in range(3):
        for column in range(3):
            tiles += bar(column * 192 + 2, row * 192 + 2, 188, 188, mix(TILE, TILE_LIGHT, rng.random()), 12)
    tiles += "".join(line([(x, y), (x + 34, y - 34)], "#56616e", 5) + line([(x + 22, y), (x + 40, y - 18)], "#56616e", 4) for x, y in ((30, 70), (420, 262), (226, 452)))
    station.save("floor_tiles", (0, 0, 576, 576), tiles)

    stop = lambda x: circle(x, 0, 20, "#6c6a62") + circle(x, 0, 10, TILE)
    station.save("decal_guide", (-420, -22, 840, 44), box(-396, -6, 792, 12, "#6c6a62") + stop(-396) + stop(-130) + stop(130) + arrow(390, 0, 2.1, "#6c6a62"))
    station.save("decal_grille", (-84, -40, 168, 80), bar(-82, -38, 164, 76, "#5a6680", 8) + bar(-74, -30, 148, 60, "#3c455c", 5) + "".join(box(x, -30, 8, 60, "#525d76") for x in range(-62, 66, 19)))
    station.save("decal_arrows", (-130, -40, 260, 80), rocket(-90, 0, 2.2, "#606c86") + "".join(arrow(x, 0, 2.6, "#606c86") for x in (-10, 70)))
    station.save("decal_tickets", (-60, -36, 120, 72), "".join(turned(a, x, y, box(-17, -9, 34, 18, "#6e7890") + box(5, -9, 4, 18, TILE)) for a, x, y in ((20, -34, 6), (-30, 8, -14), (70, 36, 12))))
    station.save("decal_spill", (-70, -36, 140, 72), polygon(blob(rng, 40, 18, 14, 4), "#4a4654") + turned(70, -36, -2, plate("-9,14 -13,-14 13,-14 9,14", "#7c8498")))
    station.save("decal_scuffs", (-110, -50, 220, 100), curve("M-100,20 Q-10,-50 96,-6", TILE_SEAM, 5) + curve("M-92,40 Q0,-28 100,16", TILE_SEAM, 5))
    station.save("decal_window_light", (-130, 0, 380, 340), gradient(((0, "#ffffff", 1), (1, "#ffffff", 0)))
                 + plate("-116,16 -6,16 100,340 -20,340", "url(#fade)") + plate("8,16 118,16 240,340 116,340", "url(#fade)"))
    station.save("decal_light_bar", (-96, -96, 192, 192), gradient(((0, "#ffffff", 0), (0.2, "#ffffff", 1), (0.7, "#ffffff", 0.7), (1, "#ffffff", 0)))
                 + "".join(plate(f"{x},-96 {x + 26},-96 {x + 86},96 {x + 60},96", "url(#fade)") for x in (-90, -56, -22)))

    way = box(-34, -138, 22, 276, SIGN, faint(0.3)) + arrow(-90, 0, 3.4, "#6c7890")
    for step in range(9):
        dark = min(1, step / 8) ** 0.7
        solid = faint(min(1, (9 - step) / 3))
        way += box(step * 64, -168, 65, 336, mix(PANEL_DARK, "#1a2038", 0.3 + dark * 0.7), solid) + box(step * 64, -144, 65, 288, mix(TILE_SEAM, NIGHT, dark), solid) + box(step * 64 + 3, -108, 58, 216, mix("#5c6884", "#1a2038", dark), solid)
        way += "".join(box(step * 64 + 22, y, 20, 8, mix(COLD, "#1a2038", 0.3 + dark * 0.65), solid) for y in (-130, 122))
    station.passage(way)


def outside():
    rng = Random(2)
    plates = ["#1a2038", "#1d243e", "#171c33"]
    hull = box(0, 0, 960, 768, NIGHT)
    for row in range(4):
        x = 0
        for wide in rng.sample((192, 288, 192, 96, 192), 5):
            y = row * 192
            hull += bar(x + 4, y + 4, wide - 8, 184, "#262f4e", 12) + bar(x + 4, y + 9, wide - 8, 179, rng.choice(plates), 12)
            kind = rng.randrange(5)
            if wide == 288:
                panes = "".join(box(x + 26 + i * 48, y + 32 + k * 44, 43, 39, "#22346a" if (i + k) % 4 else "#2a4280") for i in range(5) for k in range(3))
                tanks = "".join(bar(x + 30, y + 40 + k * 40, 228, 26, "#262f4e", 10) for k in range(3))
                hull += panes if row % 2 else tanks
            elif kind == 0:
                hull += "".join(box(x + 26, y + 46 + k * 22, wide - 52, 9, NIGHT) for k in range(5))
            elif kind == 1 and wide > 96:
                hull += circle(x + 96, y + 96, 54, "#262f4e") + circle(x + 96, y + 100, 42, NIGHT) + box(x + 66, y + 95, 60, 10, "#262f4e")
            elif kind == 2:
                hull += "".join(bar(x + 22 + k * 30, y + 140, 20, 14, rng.choice(("#7a6a48", "#2c3658", "#2c3658")), 3) for k in range(wide // 48))
            x += wide
    station.save("back_hull", (0, 0, 960, 768), hull)
    station.save("back_top", (0, 0, 192, 192), box(0, 0, 192, 192, "#1a2038") + "".join(bar(x + 3, y + 3, 90, 90, "#262f4e", 8) + "".join(box(x + 20, y + 24 + k * 18, 56, 8, "#1a2038") for k in range(3 * (x == y))) for x in (0, 96) for y in (0, 96)))
    station.save("back_space", (0, -768, 32, 768), fade(0, -768, 32, 768, ((0, "#0a0c20", 1), (0.55, "#1c1c4c", 1), (1, "#3c3478", 1))))
    steel, lit = "#141830", "#424c80"
    truss = box(0, -34, 1152, 134, "#1a2038") + box(0, -34, 1152, 6, lit)
    truss += line([(130, -30), (130, -400)], steel, 14) + "".join(box(x, y, 84, 40, "#2a4280") + box(x, y, 84, 5, "#5a78b8") for x in (36, 140) for y in (-400, -352, -304))
    truss += bar(560, -330, 56, 300, steel) + bar(510, -392, 156, 72, steel, 22) + box(532, -392, 112, 6, lit) + "".join(box(528 + i * 25, -366, 18, 18, "#c8a860" if i != 3 else lit) for i in range(5)) + line([(588, -392), (588, -460)], steel, 6)
    truss += line([(930, -30), (930, -300)], steel, 12) + turned(-28, 930, -310, path("M-70,-24 Q0,50 70,-24 z", steel) + box(-70, -27, 140, 6, lit) + line([(0, -24), (0, -70)], steel, 6))
    station.save("back_masts", (0, -470, 1152, 570), truss)
    foot = ellipse(0, 0, 70, 22, NIGHT) + plate("-36,0 -12,-70 12,-70 36,0", "#2c3658")
    dish = path("M-92,-16 Q0,64 92,-16 z", "#333e64") + ellipse(0, -16, 92, 22, "#465280") + line([(0, -14), (0, -58)], "#232a4c", 7)
    station.save("back_dish", (-110, -150, 220, 180), foot + turned(24, 0, -84, dish))
    ship = ellipse(0, 22, 220, 96, "none", stroked("#5a5438", 8) + ' stroke-dasharray="44 30"') + plate("-150,-76 -90,-76 -20,0 -90,86 -150,86 -120,0", "#2c3658") + path("M-160,-34 H70 Q170,-24 190,8 Q170,40 70,46 H-160 z", "#3a4670")
    ship += path("M-160,-34 H70 Q130,-28 160,-12 H-160 z", "#4a5886") + "".join(bar(x, 2, 20, 14, "#1a2038", 4) for x in range(-110, 80, 34)) + plate("110,-6 156,-2 166,12 110,14", "#1a2038") + turned(14, 134, -4, box(-10, -16, 20, 28, "#a8985c"))
    station.save("back_shuttle", (-230, -90, 460, 220), ship)


# ---- Walls

def trim(left, right):
    """Cornice and skirting."""
    length = right - left + 16
    return (box(left - 8, -260, length, 46, GUNMETAL) + box(left - 8, -260, length, 26, PANEL_DARK) + box(left - 8, -26, length, 34, IRON)
            + box(left - 8, -54, length, 28, BLUE) + box(left - 8, -44, length, 6, SIGN, BARE))


def walls():
    rng = Random(3)
    panels = "".join(box(x, -216, 144, 170, PANEL) + rivets([(x + 14, -200), (x + 130, -200)], PANEL_DARK) + box(x + 2, -84, 140, 30, PANEL_DARK, BARE + faint(0.4)) for x in (0, 144))
    station.face(288, panels + trim(0, 288))
    hole = "M-100,-206 H100 L124,-182 V-84 L104,-64 H-104 L-124,-84 V-182 z"
    glazed = path(hole, "#9cc8ff", BARE + faint(0.08)) + line([(-92, -120), (-44, -180)], COLD, 9, faint(0.16)) + line([(-70, -118), (-42, -152)], COLD, 5, faint(0.16))
    glazed += path(f"M-152,-220 H152 V-40 H-152 z {hole}", PANEL, ' fill-rule="evenodd"') + trim(-144, 144)
    station.window("panorama", glazed)

    # The window cleaner's line is all that holds him.
    cleaner = curve("M-20,10 Q-70,30 -60,110", "#c4cfdc", 4) + bar(-40, -12, 22, 44, GUNMETAL) + rod("M-8,34 l-8,24 M12,34 l12,20", PANEL_DARK, 9) + bar(-24, -6, 48, 46, "#4f9a94", 10) + rod("M18,6 L48,-12", PANEL_DARK, 8)
    cleaner += turned(-25, 52, -14, bar(-4, -24, 10, 48, SIGN, 2)) + circle(0, -26, 25, PANEL_LIGHT) + bar(-16, -37, 34, 22, GLASS, 7)
    station.prop("cleaner", 150, 58, cleaner, box(-8, -31, 7, 9, MINT) + box(5, -31, 7, 9, MINT), 116)
    station.prop("lost_case", 80, 36, case(0, 22, 60, 44, PLUM) + circle(4, 0, 7, PANEL_LIGHT, BARE), below=30)

    rail = "".join(bar(2, y + 1, 56, 190, GUNMETAL, 3) + box(2, y + 1, 16, 190, PANEL_LIGHT) + box(33, y + 40, 10, 110, IRON, BARE) for y in (0, 192, 384))
    ledge = "".join(bar(x + 1, 2, 190, 62, GUNMETAL, 3) + box(x + 1, 2, 190, 17, PANEL_LIGHT) + box(x + 40, 34, 110, 10, IRON, BARE) for x in (0, 192, 384))
    skirt = box(0, 0, 576, 76, "#2c3652") + "".join(box(x, 0, 8, 76, "#1a2038") + bar(x + 34, 20, 36, 22, rng.choice(("#b89c5c", "#1a2038", "#5a78b8")), 7) for x in range(0, 576, 96))
    station.rims(rail, ledge, skirt + fade(0, 0, 576, 76, ((0, NIGHT, 0.1), (1, NIGHT, 0.7)), "dusk") + fade(0, 75, 576, 69, ((0, "#090b18", 1), (1, "#090b18", 0))))
    cap = bar(-37, -30, 74, 72, GUNMETAL, 10) + bar(-37, -36, 74, 60, PANEL, 12)
    station.prop("post", 84, 42, cap + bar(-17, -20, 34, 28, PANEL_DARK, 7), below=46)
    station.prop("door_post", 84, 42, cap + bar(-23, -25, 46, 38, IRON, 9), bar(-15, -18, 30, 24, WARM, 6) + bar(-7, -11, 14, 10, "#fff6d8", 3), 46)
    rib = plate("-28,-266 28,-266 17,-214 17,-60 24,-44 24,2 -24,2 -24,-44 -17,-60 -17,-214", PANEL_LIGHT) + bar(-24, -30, 48, 32, GUNMETAL, 2)
    station.prop("pier", 64, 272, rib + groove("0,-200 0,-80", 4, PANEL_DARK))
    station.prop("pier_lamp", 64, 272, rib + bar(-10, -208, 20, 124, IRON), bar(-5, -202, 10, 112, COLD, 3))


def bays():
    rng = Random(4)
    snacks = bar(-112, -214, 132, 216, PLUM, 8) + bar(-112, -222, 132, 20, "#a87ca0", 6) + bar(-100, -190, 80, 128, "#d8c898") + bar(-96, -46, 72, 26, GLASS) + bar(-12, -176, 22, 46, IRON) + circle(-1, -110, 7, SIGN)
    for row in range(3):
        snacks += box(-100, -152 + row * 41, 80, 6, IRON, BARE) + "".join(bar(-93 + i * 24, -178 + row * 41, 18, 26, rng.choice((BLUE, PLANT, "#b0683f")), 3) for i in range(3) if rng.random() < 0.6)
    snacks += turned(32, -50, -112, bar(-9, -13, 18, 26, SIGN, 3))  # stuck, of course
    snacks += bar(38, -96, 66, 98, PANEL_LIGHT, 6) + bar(52, -76, 38, 34, IRON) + bar(44, -166, 54, 70, "#7fb4d8", 16) + circle(62, -130, 5, COLD, BARE) + ellipse(76, -120, 11, 7, "#d89a4c") + plate("85,-120 94,-127 94,-113", "#d89a4c")
    station.prop("snacks", 240, 228, snacks)

    dial = lambda x, y, r: circle(x, y, r, IRON) + circle(x, y, r - 7, "#dfe4e4") + rivets([at(i * math.pi / 2, r - 15, x, y) for i in range(4)]) + bar(x - 22, y + r + 8, 44, 13, BLUE_DARK, 2)
    station.prop("clocks", 260, 206, dial(-86, -146, 34) + groove("-86,-166 -86,-146 -74,-138", 4) + dial(0, -150, 46) + groove("0,-150 -18,-160", 5) + dial(86, -146, 34) + curve("M86,-146 q10,10 2,20 q-6,14 2,30", INK, 4), below=-70)
    station.save("decal_clock_hand", (-6, -36, 12, 42), line([(0, 0), (0, -31)], INK, 4))

    mouth = lambda x: bar(x - 34, -150, 68, 100, GUNMETAL, 8) + "".join(box(x - 26 + i * 13, -140, 13, 84, "#30364c") for i in range(4))
    rollers = bar(-126, -70, 252, 26, IRON, 8) + "".join(circle(x, -24, 10, GUNMETAL) for x in range(-100, 101, 40))
    sign = bar(-44, -206, 88, 46, BLUE_DARK) + case(0, -168, 34, 22, PANEL_LIGHT)
    station.prop("belt", 270, 214, bar(-126, -62, 252, 64, PANEL_DARK, 6) + rollers + sign)
    station.prop("belt_hatches", 270, 156, mouth(-94) + mouth(94), below=-44)

    kiosk = bar(-116, -204, 232, 150, BLUE_DARK, 8) + box(-102, -188, 204, 118, "#d8b878") + "".join(box(-102, y, 204, 15, STEEL) for y in range(-188, -120, 15)) + bar(-124, -74, 248, 18, PANEL_LIGHT) + bar(-112, -58, 224, 60, BLUE)
    kiosk += bar(-46, -110, 56, 36, "#4f9a94", 9) + groove("-34,-92 -24,-92", 4) + groove("-12,-92 -2,-92", 4) + path("M52,-76 a15,15 0 0 1 30,0 z", SIGN) + rocket(0, -28, 1.3, PANEL_LIGHT)
    kiosk += groove("30,-166 52,-184 74,-166") + turned(6, 52, -150, bar(-34, -17, 68, 34, "#dfe4e4") + words(rng, -24, -4, 48, 8, PLUM))
    station.prop("kiosk", 260, 212, kiosk)
    station.save("decal_snore", (-12, -12, 24, 24), line([(-7, -7), (7, -7), (-7, 7), (7, 7)], COLD, 4))

    def poster(x, sky, art):
        return bar(x - 54, -204, 108, 138, IRON) + box(x - 46, -196, 92, 122, sky, BARE) + moved(x, -136, art) + words(rng, x - 36, -92, 72, 8, "#dfe4e4")
    dunes = circle(14, -18, 20, "#f0cc78", BARE) + plate("-46,62 -46,10 -24,-6 -4,14 22,4 46,20 46,62", "#7a4a58", BARE)
    trees = "".join(plate(f"{x},{y} {x + 24},{y + 62} {x - 24},{y + 62}", color, BARE) for x, y, color in ((-20, -36, PLANT), (20, -24, PLANT_DARK))) + box(-46, 24, 92, 38, "#2f5a52", BARE)
    station.prop("posters", 250, 210, poster(-62, "#c8845c", dunes) + poster(62, "#a8cfa8", trees), below=-56)

    pipes = rod("M-96,-230 V-130 Q-96,-104 -70,-104 H104", STEEL, 22) + rod("M-48,-230 V-176 Q-48,-160 -30,-160 H60 Q80,-160 80,-180 V-230", BLUE_LIGHT, 13) + "".join(bar(x, -122, 14, 36, GUNMETAL, 2) for x in (-50, 98))
    bandage = box(-18, -17, 36, 34, "#dfe4e4") + groove("-6,-16 -6,16", 3, PANEL_DARK) + groove("6,-16 6,16", 3, PANEL_DARK)
    gauge = circle(0, -160, 22, IRON) + circle(0, -160, 15, "#dfe4e4") + groove("0,-160 9,-168")
    bucket = plate("28,0 24,-40 76,-40 72,0", SIGN) + ellipse(50, -40, 26, 7, BLUE_LIGHT)
    pipes += turned(12, 50, -104, bandage) + gauge + bucket
    station.prop("pipes", 250, 244, pipes)

    # Left luggage; one piece would like to be collected.
    lockers = bar(-120, -208, 240, 210, GUNMETAL, 6)
    for column in range(3):
        for row in range(2):
            x, y = -110 + column * 75, -198 + row * 97
            door = bar(x, y, 70, 91, (PLANT_DARK, PLANT)[(row + column) % 2]) + "".join(groove(f"{x + 16},{y + k} {x + 54},{y + k}") for k in (16, 27)) + bar(x + 50, y + 48, 10, 20, PANEL_LIGHT, 2)
            lockers += door if (column, row) != (1, 0) else bar(x, y, 70, 91, NIGHT) + plate(f"{x},{y} {x + 20},{y + 10} {x + 20},{y + 101} {x},{y + 91}", PLANT)
    station.prop("lockers", 252, 214, lockers)

    shutter = bar(-116, -208, 232, 210, GUNMETAL, 8) + "".join(box(-100, y, 200, 24, PANEL_DARK) for y in range(-192, 0, 24)) + circle(0, -122, 32, BLUE_DARK) + box(-20, -128, 40, 12, "#dfe4e4", BARE)
    station.prop("blind", 250, 214, shutter + curve("M-84,-56 Q0,-14 84,-56", INK, 14) + curve("M-84,-56 Q0,-14 84,-56", PLUM, 8) + paired(bar(80, -64, 10, 64, SIGN, 2) + circle(85, -68, 9, SIGN) + bar(70, -8, 30, 10, SIGN, 3)))


def doors():
    stripes = box(1, -54, 128, 28, BLUE) + box(3, -44, 126, 6, SIGN, BARE)
    porthole = path("M0,-176 a52,52 0 0 1 0,104 z", GUNMETAL) + path("M0,-164 a40,40 0 0 1 0,80 z", "#2c4478")
    leaf = bar(1, -210, 128, 214, PANEL_LIGHT) + stripes + porthole + box(0, -210, 8, 214, IRON) + arrow(88, -124, 1.5, PANEL_DARK)
    station.doors(leaf, bar(1, 4, 150, 54, BLUE_DARK) + box(1, 4, 150, 40, BLUE_LIGHT) + "".join(arrow(x, 24, 1.4, "#dfe4e4") for x in (46, 100)) + bar(0, 2, 16, 56, SIGN, 3))
    frame = plate("-168,2 -168,-226 -132,-266 132,-266 168,-226 168,2 120,2 120,-180 96,-204 -96,-204 -120,-180 -120,2", GUNMETAL) + paired(bar(116, -44, 56, 46, IRON) + bar(134, -190, 20, 124, IRON))
    frame += bar(-92, -286, 184, 70, PANEL_LIGHT, 10) + bar(-82, -277, 164, 52, GLASS, 6)
    caption = rocket(-50, -250, 1.25, WARM) + box(-22, -262, 50, 9, WARM) + box(-22, -246, 32, 8, WARM)
    onwards = plate("54,-266 70,-248 60,-248 60,-235 48,-235 48,-248 38,-248", WARM)
    lights = bar(-149, -184, 10, 112, COLD, 3) + bar(139, -184, 10, 112, COLD, 3)
    station.prop("gate", 356, 294, frame, caption + onwards + lights)
    beyond = box(-124, -208, 248, 208, TILE_SEAM)
    for i in range(5):
        half, foot, high = 122 - i * 20, -6 - i * 17, 204 - i * 33
        ring = bar(-half, foot - high, half * 2, high, mix(PANEL_DARK, NIGHT, 0.3 + i * 0.15), 26 - i * 4)
        hole = bar(9 - half, foot - high + 9, half * 2 - 18, high - 9, mix("#39445f", NIGHT, i * 0.24), 22 - i * 4)
        beyond += ring + hole + box(-half * 0.3, foot - high + 12, half * 0.6, 5, mix(COLD, NIGHT, 0.2 + i * 0.15))
    station.save("back_beyond", (-124, -208, 248, 208), beyond)


# ---- What stands in the rooms

def bench(seats):
    half = seats * 46
    shapes = bar(-half, -34, half * 2, 34, IRON, 3) + bar(10 - half, -22, half * 2 - 20, 12, GUNMETAL, 2)
    shapes += "".join(moved(x, 0, bar(-44, -124, 88, 66, SEAT_DARK, 14) + bar(-34, -114, 68, 44, SEAT, 9) + bar(-44, -68, 88, 38, SEAT_LIGHT, 9)) for x in spread(seats, 90))
    return shapes + paired(bar(half - 8, -80, 12, 52, PANEL_LIGHT, 4))


def fronds(x, y):
    return "".join(turned(a, x, y, path("M0,0 Q-17,-26 0,-52 Q17,-26 0,0 z", color)) for a, color in ((-62, PLANT_DARK), (62, PLANT_DARK), (-30, PLANT), (30, PLANT), (0, PLANT)))


def blocks():
    seat = bench(1)
    station.block(0, seat)
    station.block(1, seat + turned(-10, 0, -54, box(-24, -15, 48, 28, "#c4c8c8") + box(-18, -9, 16, 16, PANEL_DARK, BARE) + groove("4,-6 18,-6", 3, GUNMETAL) + groove("4,3 18,3", 3, GUNMETAL)))
    cabinet = bar(-47, -120, 94, 120, PANEL_DARK, 8) + bar(-47, -120, 94, 60, PANEL, 8) + box(-45, -16, 90, 14, IRON, BARE)
    station.block(2, cabinet + bar(-30, -108, 60, 34, GLASS) + arrow(0, -91, 1.2, "#7fc8a0") + circle(0, -38, 12, IRON) + "".join(rod(f"M0,-38 l{x},{y}", PANEL_LIGHT, 5) for x, y in ((34, -6), (-26, -14), (-10, 26))) + circle(0, -38, 7, SIGN))
    station.block(3, seat)
    station.block(4, bar(-47, -104, 94, 104, PANEL_DARK, 8) + bar(-47, -108, 94, 56, PANEL, 8) + bar(-35, -98, 70, 36, IRON, 6) + box(-45, -36, 90, 14, BLUE, BARE) + fronds(0, -80))

    shell, lid = "#566a8c", "#7b8fae"
    trunk = bar(-44, -92, 88, 92, shell, 9) + bar(-44, -92, 88, 36, lid, 9) + curve("M-12,-74 h24", INK, 6) + paired(box(20, -92, 11, 92, "#b4bccb", stroked(INK, 2.5)) + bar(17, -62, 17, 14, SIGN, 2))
    station.crates(trunk + turned(18, -2, -28, bar(-12, -9, 24, 18, SIGN, 3)), 34)
    station.wreck("#ffa648")
    station.prop("case_lid", 60, 20, bar(-24, -12, 48, 24, lid, 6) + bar(4, -6, 10, 14, PANEL_LIGHT, 2), below=20)
    station.prop("sock", 44, 26, plate("-10,-20 6,-20 6,4 17,9 13,19 -10,14", "#c9788a") + box(-10, -20, 16, 8, "#dfe4e4"), below=26)
    towel = bar(-34, -20, 68, 40, "#3e4a66", 8) + bar(-27, -14, 54, 28, "#566684", 5)
    shirt = plate("-12,-14 12,-14 24,-4 17,3 12,-1 12,16 -12,16 -12,-1 -17,3 -24,-4", "#75708c")
    station.save("decal_laundry", (-64, -36, 128, 72), turned(-12, -20, 0, towel) + turned(20, 30, 4, shirt))


def props():
    rng = Random(6)
    pole = ellipse(0, -6, 30, 13, GUNMETAL) + bar(-6, -200, 12, 194, PANEL, 2) + plate("-6,-166 44,-166 58,-152 44,-138 -6,-138", BLUE) + plate("6,-130 -44,-130 -58,-116 -44,-102 6,-102", SIGN)
    pole += words(rng, 4, -156, 40, 8, "#dfe4e4") + words(rng, -42, -120, 40, 8, IRON) + circle(0, -212, 25, PANEL_DARK) + turned(-18, 0, -212, ellipse(0, 0, 42, 10, "none", stroked(PANEL_LIGHT, 5)))
    station.prop("signpost", 130, 244, pole, circle(0, -213, 18, WARM) + circle(0, -214, 10, "#fff6d8"), 12)
    mop = rod("M28,-40 L46,-150", "#b98048", 6) + plate("2,-4 -2,-48 56,-48 52,-4", BLUE) + ellipse(27, -48, 29, 9, BLUE_LIGHT) + plate("-52,2 -42,-104 -4,-104 8,2", SIGN) + bar(-32, -97, 18, 8, IRON, 2)
    station.prop("wet_floor", 124, 160, mop + circle(-30, -68, 6, INK, BARE) + groove("-26,-58 -18,-42 -4,-46", 5) + groove("-18,-42 -30,-28", 5) + groove("-40,-52 -24,-56 -12,-66", 4) + groove("-40,-16 -6,-16", 4))

    board = paired(bar(74, -130, 26, 110, PANEL) + groove("87,-110 87,-56", 4, PANEL_DARK)) + bar(-134, -46, 268, 48, PANEL_DARK, 10) + bar(-134, -66, 268, 36, PANEL_LIGHT, 10) + case(-20, -44, 56, 40, PLUM) + case(34, -42, 36, 28, PLANT_DARK)
    board += bar(-176, -346, 352, 228, GUNMETAL, 16) + bar(-176, -354, 352, 56, BLUE, 14) + bar(-162, -292, 324, 162, GLASS, 6) + turned(50, -136, -326, rocket(0, 0, 1.3, "#dfe4e4")) + words(rng, -106, -334, 130, 14, "#dfe4e4")
    board += circle(120, -340, 36, IRON) + circle(120, -340, 28, "#dfe4e4") + groove("120,-360 120,-340 134,-332", 4)
    station.save("prop_board", (-184, -384, 368, 394), inked(board, 4))
    for frame in range(4):  # one row after the other turns, and is cancelled again
        rows = ""
        for row in range(4):
            y, flaps = 6 + row * 38, Random(row)
            for i in range(10):
                isTurning = row == frame - 1 and frame
                rows += box(i * 24, y, 21, 30, "#323a58") + (box(i * 24 + 4, y + (11 if isTurning else 6), 13, 7 if isTurning else 18, COLD if i < 3 else "#e8c468") if i != 3 and flaps.random() < 0.85 else "") + box(i * 24, y + 14, 21, 2, GLASS)
            rows += line([(264, y + 6), (282, y + 24)], "#c9788a", 6) + line([(282, y + 6), (264, y + 24)], "#c9788a", 6)
        station.save(f"decal_departures_{frame}", (0, 0, 300, 156), rows)

    # A coin for a ride: the only rocket here that still moves.
    station.prop("ride_foot", 300, 160, bar(-20, -120, 40, 80, IRON) + "".join(bar(-30, y, 60, 14, GUNMETAL, 5) for y in (-108, -92, -76)) + bar(-134, -46, 268, 48, BLUE_DARK, 12) + bar(-134, -70, 268, 42, BLUE_LIGHT, 12)
                 + bar(96, -116, 12, 66, PANEL, 2) + bar(82, -152, 42, 46, SIGN, 6) + groove("103,-140 103,-120", 5) + "".join(circle(x, -14, 6, WARM) for x in range(-100, 101, 40)))
    ride = plate("-150,-130 -104,-130 -50,-70 -120,-60", PLUM) + plate("-128,-66 -176,-78 -160,-52 -186,-40 -160,-28 -172,-6 -128,-16", SIGN) + bar(-134, -74, 26, 66, GUNMETAL)
    ears = circle(-32, -138, 11, "#b98048") + circle(14, -138, 11, "#b98048")
    bear = bar(-36, -136, 54, 50, "#b98048", 14) + ears + rivets([(-18, -116), (2, -116), (-8, -105)])
    ride += bear + path("M-112,-76 Q-70,-100 -52,-98 Q-10,-72 36,-98 Q112,-90 146,-42 Q94,22 -10,14 Q-70,12 -112,-6 z", PANEL_LIGHT)
    ride += path("M98,-82 Q132,-66 146,-42 Q130,-18 98,-4 Q82,-42 98,-82 z", PLUM) + circle(50, -42, 24, GUNMETAL) + circle(50, -42, 15, BLUE_LIGHT) + plate("-140,30 -100,30 -36,-30 -106,-30", PLUM) + plate("38,-98 52,-134 76,-90", "#7fb4d8")
    station.save("prop_ride", (-194, -156, 368, 194), inked(ride, 4))


def cover():
    rng = Random(21)
    station.cover("bench", 2, 1, bench(2) + case(44, -44, 50, 38, BLUE))
    # He has been waiting for some time.
    body = bar(-66, -86, 124, 40, "#7f90aa", 14) + bar(-112, -92, 48, 42, GUNMETAL, 9)
    newspaper = turned(-12, -88, -92, plate("-32,8 0,-10 32,8 30,16 0,0 -30,16", "#dfe4e4"))
    eyes = groove("-100,-68 -92,-68", 4, MINT) + groove("-84,-68 -76,-68", 4, MINT)
    sleeper = body + newspaper + bar(56, -88, 16, 36, IRON) + eyes
    station.cover("bench_long", 3, 1, bench(3) + sleeper + groove("-30,-84 -30,-48", 3, GUNMETAL) + groove("14,-84 14,-48", 3, GUNMETAL))

    def counter(columns):
        half = columns * 48 - 2
        return slab(columns, 1, PANEL, PANEL_DARK, 62) + box(2 - half, -46, half * 2 - 4, 22, BLUE, BARE) + box(2 - half, -38, half * 2 - 4, 5, SIGN, BARE)
    lamp = lambda x: ellipse(x, -84, 16, 7, IRON) + bar(x - 4, -126, 8, 42, IRON, 1) + plate(f"{x - 28},-122 {x - 16},-148 {x + 16},-148 {x + 28},-122", PLANT_DARK)
    desk = counter(3) + lamp(-92) + bar(-20, -134, 68, 52, GUNMETAL, 6) + bar(-12, -126, 52, 34, GLASS) + groove("0,-116 26,-100", 4, SEAT_LIGHT) + groove("26,-116 0,-100", 4, SEAT_LIGHT) + path("M84,-80 a15,15 0 0 1 30,0 z", SIGN)
    station.cover("desk", 3, 1, desk, ellipse(-92, -118, 18, 6, WARM))
    cups = "".join(bar(x, -96, 18, 20, "#dfe4e4", 3) for x in (-10, 14)) + bar(-82, -146, 58, 68, STEEL, 7) + bar(-72, -116, 38, 32, GLASS) + circle(-53, -131, 6, SIGN)
    station.cover("coffee", 2, 1, counter(2) + cups + lamp(60), ellipse(60, -118, 18, 6, WARM))

    def planter(rows):
        high = rows * 96 + 16
        return slab(1, rows, PANEL_LIGHT, PANEL_DARK, 52) + bar(-35, 10 - high, 70, high - 72, IRON, 6) + box(-44, -36, 88, 14, BLUE, BARE) + "".join(fronds(rng.uniform(-6, 6), y) for y in range(40 - high, -70, 48))
    station.cover("planter_long", 1, 3, planter(3))
    station.cover("planter_short", 1, 2, planter(2))
    cart = paired(bar(22, -18, 20, 20, IRON)) + bar(-46, -290, 92, 276, GUNMETAL, 6) + bar(-46, -290, 92, 254, STEEL, 6)
    cart += "".join(case(rng.uniform(-4, 4), y, rng.uniform(66, 80), 58, color) for y, color in ((-250, BLUE), (-200, PLUM), (-150, PANEL), (-100, BLUE_DARK), (-50, SEAT)))
    station.cover("cart", 1, 3, cart)


def carpets():
    """What lies beside the middle of a room, on 8 x 5 cells."""
    rng = Random(24)
    frame = (-384, -240, 768, 480)
    planet = lambda x, y, color: circle(x, y, 14, color) + turned(-20, x, y, ellipse(0, 0, 26, 7, "none", stroked(color, 4)))

    # The lounge's. Somebody has swept everything under one corner.
    outline = lambda inset: f"{inset - 320},{inset - 184} {320 - inset},{inset - 184} {320 - inset},{60 - inset} {196 - inset},{184 - inset} {inset - 320},{184 - inset}"
    rug = "".join(box(side * 328 - 12, y, 24, 6, BRASS) for side in (-1, 1) for y in range(-176, 60 if side > 0 else 180, 16))
    rug += plate(outline(0), CARPET_DARK) + plate(outline(14), "#7c6a58") + plate(outline(22), CARPET)
    rug += "".join(planet(x, y, CARPET_LIGHT) if (row + column) % 2 else turned(40, x, y, rocket(0, 0, 1.4, CARPET_LIGHT)) for column, x in enumerate(spread(6, 96)) for row, y in enumerate(spread(3, 96)))
    rug += polygon(blob(rng, 62, 34, 280, 146), "#3a404e") + "".join(turned(rng.uniform(0, 180), x, y, box(-15, -8, 30, 16, "#767c8e")) for x, y in ((262, 150), (300, 124), (310, 166)))
    station.save("decal_carpet_0", frame, rug + plate("320,60 196,184 186,54", CARPET_DARK) + plate("320,60 196,184 202,70", "#746a6c"))

    # The children's corner: hopscotch to the moon.
    chalk = stroked("#7c8490", 6)
    squares = ((-280, 0), (-184, 0), (-88, -42), (-88, 42), (8, 0), (104, -42), (104, 42))
    game = "".join(box(x - 48, y - 42, 96, 84, ("#56546c", "#48626a", "#66625c")[i % 3], chalk) + "".join(circle(x + dx, y, 6, "#7c8490") for dx in spread(i % 3 + 1, 22)) for i, (x, y) in enumerate(squares))
    game += ellipse(256, 0, 96, 84, "#68685e", chalk) + "".join(ellipse(x, y, size, size * 0.85, "#585a58") for x, y, size in ((226, -28, 20), (290, 10, 26), (238, 42, 12)))
    station.save("decal_carpet_1", frame, turned(-8, 0, 0, game + turned(80, -200, -120, rocket(0, 0, 3.4, "#646c7c")) + "".join(planet(x, y, "#646c7c") for x, y in ((20, -140), (-220, 120), (170, 140)))))

    # A pane in the floor, for those who like to see how far down it is.
    pane = bar(-300, -170, 600, 340, TILE_SEAM, 70) + bar(-292, -164, 584, 326, "#646c7c", 66) + bar(-272, -146, 544, 290, "#343858", 56)
    pane += path("M-130,144 Q20,-30 272,-6 V88 L216,144 z", "#5c4c68") + curve("M-50,130 Q80,24 262,40", "#6c566c", 16) + curve("M70,132 Q150,84 250,88", "#504462", 12)
    pane += "".join(circle(rng.uniform(-240, 0) + far, -rng.uniform(20, 124), rng.uniform(2, 4), "#7c84a8") for far in (0, 0, 230) * 7)
    pane += "".join(box(x - 7, -146, 14, 290, "#646c7c") for x in (-92, 92)) + "".join(groove(f"{x},-70 {x + 50},-120", 7, "#485078") + groove(f"{x + 4},-48 {x + 34},-78", 5, "#485078") for x in (-230, -60, 124))
    station.save("decal_carpet_2", frame, pane + "".join(turned(angle, -180, 64, box(-48, -11, 96, 22, "#80785e")) for angle in (32, -38)))

    # Parking for trolleys. One of them has left in a hurry.
    paint = "#787460"
    trolley = lambda x: curve(f"M{x - 44},-76 h14 l16,66 h54", paint, 8) + box(x - 10, -66, 48, 42, paint) + circle(x - 6, 10, 9, paint) + circle(x + 32, 10, 9, paint)
    bays = box(-300, -150, 600, 240, "#404856") + "".join(box(x - 5, -150, 10, 240, paint) for x in spread(4, 200)) + box(-305, -155, 610, 10, paint) + "".join(trolley(x) for x in spread(3, 200))
    station.save("decal_carpet_3", frame, bays + "".join(curve(f"M{x},40 C{x},{170 + wide} 40,{110 + wide} -130,{166 + wide}", "#383f4c", 9) for x, wide in ((176, 0), (224, 34))))


def centrepieces():
    rng = Random(22)
    night = disc(500, BRASS) + disc(488, "#5a6068") + disc(452, BRASS) + disc(444, "#363e58")
    orbits = night + "".join(ring(radius, "#5c5e60", 5) for radius in (150, 260, 370)) + polygon([on_floor(i * math.pi / 12, 100 - i % 2 * 30) for i in range(24)], BRASS)
    orbits += "".join(disc(size, color, *on_floor(angle, radius)) for angle, radius, size, color in ((3.9, 150, 24, "#74605c"), (0.5, 260, 40, "#48686a"), (2.6, 370, 52, "#64587c"), (5.2, 370, 30, "#4c5c84")))
    station.centrepiece("orbits", orbits + "".join(disc(5, "#565e78", *on_floor(rng.uniform(0, 6.3), rng.uniform(120, 430))) for _ in range(30)))

    rose = disc(480, BRASS) + disc(470, CARPET_DARK) + "".join(sector(i * math.pi / 16, (i + 1) * math.pi / 16, 410, 450, "#5a6468") for i in range(0, 32, 2)) + disc(396, CARPET) + ring(250, CARPET_LIGHT, 10)
    for i in (1, 3, 5, 7, 0, 2, 4, 6):
        angle = i * math.pi / 4
        rose += "".join(polygon([(0, 0), on_floor(angle, 250 if i % 2 else 390), on_floor(angle + side * math.pi / 4, 70)], color) for side, color in ((-1, "#6c7068"), (1, "#505c60")))
    station.centrepiece("compass", rose + disc(34, BRASS))

    # The queue, without anybody in it.
    queue = bar(-480, -290, 960, 580, BRASS, 44) + bar(-472, -282, 944, 564, "#3c4660", 40) + curve("M-400,200 H330 a66,66 0 0 0 0,-132 H-330 a66,66 0 0 1 0,-132 H330 a66,66 0 0 0 0,-132 H-330", "#4a5672", 76)
    feet = lambda x, y: ellipse(x, y - 12, 17, 8, "#6c6c64") + ellipse(x, y + 12, 17, 8, "#6c6c64")
    station.centrepiece("queue", queue + "".join(feet(x, y) for y in (200, 68, -64, -196) for x in spread(5, 140)) + rocket(-400, -196, 3, BRASS))

    # All lines of the network. The one that leads home goes round in a circle.
    lines = (("M-420,150 H-220 L-60,0 H160 L300,-140 H420", "#806050"), ("M-420,-170 H-200 L-60,-40 V120 L30,200 H400", "#4c6c94"), ("M-330,220 V-40 L-150,-220 H90 L160,-150 V90 H420", "#4c7868"))
    network = bar(-480, -290, 960, 580, BRASS, 44) + bar(-472, -282, 944, 564, "#585c64", 40) + bar(-452, -262, 904, 524, "#4e525c", 30) + "".join(curve(way, color, 20, ' stroke-linejoin="round"') for way, color in lines)
    stops = ((-420, 150), (-330, 150), (-60, 0), (160, 0), (420, -140), (-420, -170), (-200, -170), (30, 200), (400, 200), (90, -220), (420, 90), (300, -140))
    network += ellipse(330, -26, 62, 46, "none", stroked("#7c5c80", 16)) + "".join(circle(x, y, 19, "#3a3e4a") + circle(x, y, 12, "#84848a") + words(rng, x - 40, y + 28, 70, 9, "#6a6e76") for x, y in stops)
    station.centrepiece("network", network + plate("330,-52 356,-28 348,-28 348,-6 312,-6 312,-28 304,-28", "#84848a"))

    # The great clock, which has stopped at twenty past eight.
    dial = disc(490, "#7c7058") + disc(476, "#40404e") + disc(446, "#7c7058") + disc(438, "#605c5e") + "".join(sector(i * math.tau / 24, (i + 1) * math.tau / 24, 90, 290, "#686260") for i in range(0, 24, 2)) + ring(296, "#7c7058", 6)
    dial += "".join(line([on_floor(i * math.tau / 60, 400 if i % 5 else 330), on_floor(i * math.tau / 60, 420)], "#464450", 5 if i % 5 else 20) for i in range(60))
    hand = lambda angle, long: polygon([on_floor(angle, -70), on_floor(angle - 0.3, 90), on_floor(angle, long), on_floor(angle + 0.3, 90)], "#403e4c")
    station.centrepiece("clock", dial + hand(math.radians(160), 270) + hand(math.radians(30), 390) + disc(30, "#7c7058"))


def neighbourhood():
    rng = Random(23)
    steel, lit = "#262f4e", "#465280"
    deck = bar(-260, -130, 520, 280, NIGHT, 60) + bar(-254, -140, 508, 272, lit, 58) + bar(-238, -126, 476, 244, "#30405c", 50) + bar(-190, -80, 270, 150, "#5a7890", 22) + bar(-180, -70, 250, 130, "#2c6c8c", 18)
    deck += "".join(curve(f"M{x},{y} q10,-8 20,0 t20,0", "#4a90a8", 4) for x, y in ((-150, -30), (-10, 30), (-130, 30))) + ellipse(-50, -20, 26, 18, "none", stroked("#a8985c", 11))
    deck += "".join(bar(120, y, 84, 34, "#6a5a80", 6) + box(180, y, 5, 34, steel) for y in (-76, -20, 36)) + line([(-200, 60), (-110, -110)], COLD, 16, faint(0.07)) + "".join(box(x, -134, 8, 260, lit) for x in (-90, 92))
    station.save("back_lido", (-264, -144, 528, 298), deck)

    hole = blob(rng, 220, 120, corners=15, rough=0.3)
    breach = polygon([(x * 1.1, y * 1.14) for x, y in hole], lit) + polygon([(x * 1.03, y * 1.03) for x, y in hole], steel) + polygon([(x, y * 0.94 + 6) for x, y in hole], "#0a0c20")
    breach += "".join(circle(rng.uniform(-150, 150), rng.uniform(-60, 70), rng.uniform(1.5, 3), "#9ca8d8") for _ in range(22)) + circle(70, 26, 34, "#5a4a78") + turned(-20, 70, 26, ellipse(0, 0, 58, 11, "none", stroked("#7a6a90", 5)))
    breach += "".join(turned(a, -110, 0, bar(-150, -20, 300, 40, "#6a6050", 16) + box(-36, -14, 72, 28, "#847860")) for a in (64, 112))
    station.save("back_breach", (-320, -190, 640, 380), breach)


def luggage_mountain():
    """Somebody has been to the top."""
    rng = Random(24)
    heap = rod("M6,-270 V-356", STEEL, 4) + plate("8,-358 66,-340 8,-320", SIGN)
    for row, count in reversed(list(enumerate((4, 3, 3, 2, 1)))):
        heap += "".join(turned(rng.uniform(-9, 9), x + rng.uniform(-8, 8), -row * 56, case(0, 0, rng.uniform(74, 92), rng.uniform(56, 68), rng.choice((PLUM, BLUE, PANEL, BLUE_DARK, SEAT, STEEL)))) for x in spread(count, 76 - row * 3))
    station.save("prop_luggage", (-176, -366, 352, 386), inked(heap + turned(24, 120, -70, rod("M0,60 V-70 a12,12 0 0 1 24,0", IRON, 5) + plate("0,62 -14,-30 14,-30", PLANT_DARK)), 4))


def underground():
    """Where all the lost luggage went."""
    rng = Random(14)
    racks = box(0, 0, 768, 576, NIGHT)
    for shelf in range(4):
        y, x = 128 + shelf * 144, 18
        while x < 690:
            wide = rng.uniform(50, 84)
            racks += case(x + wide / 2, y, wide, rng.uniform(44, 96), mix(rng.choice((PLUM, BLUE, PLANT, SIGN, STEEL)), NIGHT, 0.8))
            x += wide + rng.choice((6, 6, 40))
        racks += box(0, y, 768, 14, "#262f4e")
    station.save("back_underground", (0, 0, 768, 576), racks + box(0, 0, 12, 576, "#262f4e") + box(384, 0, 12, 576, "#262f4e"))


ground()
underground()
outside()
walls()
bays()
doors()
blocks()
props()
cover()
carpets()
centrepieces()
neighbourhood()
luggage_mountain()
