#!/usr/bin/env python3
"""Draws the hall where every run starts: floor, walls, launch pad and the stalls of its people."""
import math
import re
from random import Random

from plates import AMBER, GLASS, GUNMETAL, IRON, ORANGE, STEEL, WOOD, WOOD_DARK, bar
from svg import ART, INK, circle, ellipse, inked, line, polygon, save

FLOOR, FLOOR_DARK, FLOOR_LIGHT, SEAM = "#434c64", "#3d455c", "#4b556f", "#343b50"
WALL, WALL_DARK, CAP = "#6f7f9e", "#52607e", "#191d31"
NIGHT, NIGHT_LIGHT, NIGHT_DARK = "#2b3252", "#39426a", "#20253f"  # what only the moon shines on
BRICK = "#a8532a"
LEAF, LEAF_DARK = "#6f9f5a", "#4d7a4e"
LAMP, LAMP_CORE = "#ffb04a", "#fff0c8"
MINT, MINT_CORE = "#6fe0ae", "#e6fff2"


def box(x, y, width, height, fill, cut=6):
    """A plate with chamfered corners; x and y are its upper left one."""
    return bar(x, y, width, height, fill, cut)


def desk(x, y, width, depth, height, top, front, cut=8):
    """What one looks down upon: its upper side and its front. y is the ground."""
    deck = y - height - depth
    return (polygon([(x, y - height - 4), (x + width, y - height - 4), (x + width - 3, y),
                     (x + 3, y)], front) +
            polygon([(x + cut, deck), (x + width - cut, deck), (x + width + 4, deck + depth),
                     (x - 4, deck + depth)], top))


def rect(x, y, width, height, fill, more=""):
    return (f'<rect x="{x:.1f}" y="{y:.1f}" width="{width:.1f}" height="{height:.1f}" '
            f'fill="{fill}"{more}/>\n')


def lamp(x, y, width, height, color=LAMP, core=LAMP_CORE):
    return (rect(x, y, width, height, color) +
            rect(x + width * 0.15, y + height * 0.25, width * 0.7, height * 0.4, core))


def ring(rx, ry, corners=8, x=0.0, y=0.0):
    turn = math.pi / corners
    return [(x + math.cos(turn + 2 * math.pi * i / corners) * rx,
             y + math.sin(turn + 2 * math.pi * i / corners) * ry) for i in range(corners)]


def drawn(name, place, palette=()):
    """The plates of another picture, at another place and size."""
    text = (ART / f"{name}.svg").read_text()
    plates = re.search(r'<g stroke=[^>]*>(.*?)</g>', text, re.S).group(1)
    plates = re.sub(r"<!--.*?-->", "", plates)
    for old, new in palette:
        plates = plates.replace(old, new)
    return f'<g transform="{place}">{plates}</g>\n'


# Floor -------------------------------------------------------------------------------------

def floor():
    plates = rect(0, 0, 193, 193, FLOOR)
    for x, y in ((0, 0), (96, 0), (0, 96), (96, 96)):
        shade = FLOOR_LIGHT if x == y else FLOOR
        plates += polygon([(x + 3, y + 10), (x + 10, y + 3), (x + 93, y + 3), (x + 93, y + 86),
                           (x + 86, y + 93), (x + 3, y + 93)], shade,
                          f' stroke="{SEAM}" stroke-width="2"')
    save("floor_hangar", (0, 0, 192, 192), plates)

    lane = rect(0, 0, 97, 145, "#525d78")
    for y in (0, 134):
        lane += rect(0, y, 97, 10, "#3b4359")
    lane += line([(10, 5), (58, 5)], "#a98f4e", 5) + line([(10, 139), (58, 139)], "#a98f4e", 5)
    lane += line([(0, 72), (97, 72)], "#4a546d", 3)
    save("floor_hangar_lane", (0, 0, 96, 144), lane)


def decals():
    grille = polygon([(-84, -34), (84, -34), (84, 34), (-84, 34)], FLOOR_DARK,
                     f' stroke="{SEAM}" stroke-width="4"')
    for i in range(7):
        grille += line([(-66 + i * 22, -20), (-66 + i * 22, 20)], SEAM, 9)
    save("decal_hangar_grille", (-100, -56, 200, 112), grille)

    stain = Random(4)
    blots = ""
    for x, y, size in ((0, 0, 46), (38, 10, 26), (-44, 8, 22), (64, -8, 9), (-20, -22, 12)):
        blots += ellipse(x, y, size * stain.uniform(0.9, 1.1), size * 0.5, FLOOR_DARK)
    save("decal_hangar_oil", (-100, -56, 200, 112), blots)

    arrows = ""
    for i in range(3):
        x = -70 + i * 56
        arrows += polygon([(x, -26), (x + 18, -26), (x + 44, 0), (x + 18, 26), (x, 26),
                           (x + 26, 0)], "#5d6884")
    save("decal_hangar_arrows", (-100, -56, 200, 112), arrows)

    stripes = ""
    for i in range(9):
        x = -98 + i * 22
        stripes += polygon([(x, 10), (x + 16, -10), (x + 28, -10), (x + 12, 10)], "#8f7d48")
    save("decal_hangar_hazard", (-100, -12, 200, 24), stripes)

    cable = ""
    for shift, color in ((5, "#2c3347"), (0, "#5a4a4a")):
        cable += (f'<path d="M-190,{-18 + shift} C-120,{-40 + shift} -90,{30 + shift} '
                  f'-20,{10 + shift} S90,{-34 + shift} 190,{14 + shift}" fill="none" '
                  f'stroke="{color}" stroke-width="9" stroke-linecap="round"/>\n')
    save("decal_hangar_cable", (-200, -48, 400, 96), cable)

    rug = polygon([(-150, -62), (150, -62), (166, 62), (-166, 62)], "#6d4148")
    rug += polygon([(-134, -50), (134, -50), (147, 50), (-147, 50)], "#8a5550")
    rug += polygon([(-116, -38), (116, -38), (126, 38), (-126, 38)], "#7a4a4c")
    for x in (-64, 0, 64):
        rug += polygon([(x - 24, 0), (x, -22), (x + 24, 0), (x, 22)], "#b98a5c")
        rug += polygon([(x - 11, 0), (x, -10), (x + 11, 0), (x, 10)], "#6d4148")
    save("decal_hangar_rug", (-170, -66, 340, 132), rug)

    # What falls through a tall window, thinner the further it reaches into the hall.
    moonlight = ('<defs><linearGradient id="s" x1="0%" y1="0%" x2="0%" y2="100%">'
                 '<stop offset="0" stop-color="#ffffff" stop-opacity=".9"/>'
                 '<stop offset="1" stop-color="#ffffff" stop-opacity="0"/></linearGradient></defs>')
    for left, right in ((-104, -8), (8, 104)):
        moonlight += polygon([(left, 0), (right, 0), (right - 90, 250), (left - 90, 250)],
                             "url(#s)")
    save("decal_hangar_moonlight", (-210, 0, 320, 252), moonlight)

    # The evening comes in through the gate: small, and shown eight times as large, so it is soft.
    evening = ('<defs><linearGradient id="e" x1="0%" y1="0%" x2="0%" y2="100%">'
               '<stop offset="0" stop-color="#ffffff" stop-opacity=".8"/>'
               '<stop offset="1" stop-color="#ffffff" stop-opacity="0"/></linearGradient></defs>')
    for near, far in ((20, 30), (23, 36)):
        evening += polygon([(-near, 0), (near, 0), (far, 52), (-far, 52)], "url(#e)")
    save("decal_hangar_evening", (-42, 0, 84, 52), evening)

    # The sign of the hall, painted where everybody comes by, and walked upon for years.
    paint = "#67738f"
    sign = ellipse(0, 0, 152, 94, "#4a5670")
    sign += ellipse(0, 0, 150, 92, "none", f' stroke="{paint}" stroke-width="9"')
    sign += ellipse(0, 0, 128, 78, "none", f' stroke="{paint}" stroke-width="3"')
    for side in (-1, 1):
        for reach, y in ((108, -22), (84, -2), (58, 18)):
            sign += polygon([(side * x, v) for x, v in ((10, y - 4), (reach, y - 18),
                                                        (reach - 14, y + 1), (10, y + 12))], paint)
    for x, y, width in ((-128, 40, 40), (70, -66, 52), (104, 42, 30)):
        sign += line([(x, y), (x + width, y - 9)], "#4a5670", 5)  # worn off
    save("decal_hangar_sign", (-160, -100, 320, 200), sign)


def light():
    """All light and darkness on the floor in one picture, which is shown eight times as large."""
    width, height, small = 2938, 768, 8  # the floor, from its upper left corner
    warm, cool, mint, night = "#ffa458", "#8fa8ff", "#6fe0ae", "#0c1030"
    places = [  # middle seen from the centre of the hall, radii, colour, strength
        (-6.4, 0.65, 5.0, 2.8, warm, 0.5), (6.4, 0.7, 4.8, 2.8, mint, 0.3),
        (-11.6, 0.6, 4.6, 2.6, warm, 0.42), (11.6, 0.65, 4.4, 2.6, warm, 0.46),
        (-5.0, -4.6, 4.4, 2.5, mint, 0.32), (6, -4.5, 4.4, 2.4, warm, 0.44),
        (-13, -4.2, 4.4, 2.6, warm, 0.46), (12.2, -4.45, 3.6, 2.2, warm, 0.44),
        (0, 1.3, 5.4, 3.0, warm, 0.4), (0, -3.2, 5.0, 3.6, cool, 0.08),
        (-15, -6, 7, 6.5, night, 0.6), (15, -6, 7, 6.5, night, 0.6), (0, -6.6, 6, 4, night, 0.5),
        (-15.2, 1.5, 3.6, 3.6, night, 0.5), (15.2, 1.5, 3.6, 3.6, night, 0.5),
        (-4.4, -6.2, 3.4, 2.6, night, 0.45), (4.6, -6.2, 3.4, 2.6, night, 0.45)]
    places += [(x, y, 2.6, 1.5, warm, 0.5) for x in (-2.6, 2.6) for y in (-1.85, -5.6)]
    places += [(x, y, 2.2, 1.6, warm, 0.45) for x in (-15, 15) for y in (0, -2.6)]
    shapes = ""
    for i, (x, y, rx, ry, color, strength) in enumerate(places):
        stops = "".join(f'<stop offset="{at}" stop-color="{color}" '
                        f'stop-opacity="{strength * part:.3f}"/>'
                        for at, part in ((0, 1.25), (0.22, 0.78), (0.55, 0.24), (1, 0)))
        shapes += (f'<defs><radialGradient id="l{i}" cx="50%" cy="50%" r="50%">{stops}'
                   f'</radialGradient></defs><g transform="translate({(x + 15.3) * 96 / small:.1f},'
                   f'{(2 - y) * 96 / small:.1f}) scale({rx / 10:.3f},{ry / 10:.3f})">'
                   f'<circle cx="0" cy="0" r="{960 / small:.0f}" fill="url(#l{i})"/></g>\n')
    save("decal_hangar_light", (0, 0, width / small, height / small), shapes)


# Walls -------------------------------------------------------------------------------------

HEIGHT = 346  # of the back wall


def wall():
    """One tall window with its parapet; the panes are holes through which the night is seen."""
    panes = "".join(f"M{x},-298 L{x + 104},-298 L{x + 112},-290 L{x + 112},-110 L{x},-110 Z "
                    for x in (24, 152))
    plates = (f'<path fill-rule="evenodd" fill="{WALL_DARK}" '
              f'd="M-3,-332 L291,-332 L291,0 L-3,0 Z {panes}"/>\n')
    for x in (24, 152):  # bars across the panes
        plates += rect(x, -178, 112, 8, GUNMETAL)
    plates += polygon([(12, -112), (276, -112), (282, -92), (6, -92)], STEEL)  # sill
    plates += box(14, -82, 124, 52, WALL) + box(150, -82, 124, 52, WALL)
    plates += line([(34, -64), (84, -64)], WALL_DARK, 5) + line([(170, -50), (240, -50)],
                                                                WALL_DARK, 5)
    plates += rect(-3, -22, 294, 22, IRON)
    plates += rect(-3, -346, 294, 28, WALL)
    save("wall_hangar_window", (0, -HEIGHT, 288, HEIGHT), inked(plates, 3))

    panel = rect(-3, -332, 294, 332, WALL_DARK) + box(10, -308, 268, 196, WALL, 12)
    panel += circle(92, -210, 66, IRON) + circle(92, -210, 54, "#1c2136")
    for y, color in ((-286, GUNMETAL), (-250, ORANGE), (-214, GUNMETAL)):
        panel += rect(186, y, 76, 22, color) + rect(186, y + 26, 76, 4, WALL_DARK)
    panel += box(14, -92, 260, 62, WALL, 8)
    for i in range(5):
        panel += rect(34 + i * 46, -78, 34, 34, WALL_DARK)
    panel += rect(-3, -22, 294, 22, IRON) + rect(-3, -346, 294, 28, WALL)
    save("wall_hangar_panel", (0, -HEIGHT, 288, HEIGHT), inked(panel, 3),
         lamp(196, -174, 14, 14, MINT, MINT_CORE) + lamp(222, -174, 14, 14))

    pillar = rect(-3, -332, 102, 332, WALL_DARK)
    pillar += polygon([(14, -334), (82, -334), (82, 4), (14, 4)], WALL)
    pillar += polygon([(26, -300), (70, -300), (70, -236), (26, -236)], GLASS)
    pillar += polygon([(26, -210), (70, -210), (70, -86), (26, -86)], WALL_DARK)
    pillar += rect(26, -176, 44, 14, ORANGE) + rect(26, -152, 44, 6, ORANGE)
    pillar += polygon([(6, -34), (90, -34), (96, 4), (0, 4)], IRON)
    pillar += polygon([(8, -346), (88, -346), (96, -316), (0, -316)], STEEL)
    save("wall_hangar_pillar", (0, -HEIGHT, 96, HEIGHT + 4), inked(pillar, 3),
         lamp(34, -290, 28, 42))


def gate():
    """The frame around the open way out. Its middle stands on the centre line."""
    plates = polygon([(-310, 0), (-310, -384), (310, -384), (310, 0), (200, 0), (200, -300),
                      (168, -332), (-168, -332), (-200, -300), (-200, 0)], WALL_DARK)
    for side in (-1, 1):
        plates += polygon([(side * x, y) for x, y in ((214, -318), (298, -318), (298, 6),
                                                      (214, 6))], GUNMETAL)
        plates += polygon([(side * x, y) for x, y in ((226, -300), (286, -300), (286, -180),
                                                      (226, -180))], WALL)
        plates += polygon([(side * x, y) for x, y in ((204, -304), (222, -304), (222, 4),
                                                      (204, 4))], STEEL)
        for i in range(4):  # hazard stripes on the foot of the posts
            y = -10 - i * 34
            plates += polygon([(side * x, v) for x, v in ((226, y), (286, y - 26), (286, y - 10),
                                                          (226, y + 14))], AMBER)
        plates += polygon([(side * x, y) for x, y in ((206, -22), (302, -22), (308, 8),
                                                      (200, 8))], IRON)
    plates += polygon([(-318, -404), (318, -404), (318, -352), (190, -336), (-190, -336),
                       (-318, -352)], STEEL)
    plates += polygon([(-96, -398), (96, -398), (78, -342), (-78, -342)], GLASS)
    glow = ""
    for side in (-1, 1):
        glow += lamp(side * 256 - 17, -282, 34, 74)
        glow += polygon([(side * x, y) for x, y in ((130, -382), (176, -382), (170, -366),
                                                    (124, -366))], LAMP)
    # The sign of the hall: a wing over a wheel.
    glow += polygon([(-58, -386), (-16, -386), (0, -372), (16, -386), (58, -386), (34, -366),
                     (0, -352), (-34, -366)], LAMP)
    glow += polygon([(-30, -380), (-18, -380), (0, -364), (18, -380), (30, -380), (0, -357)],
                    LAMP_CORE)
    save("wall_hangar_gate", (-320, -408, 640, 420), inked(plates, 3.5), glow)


def side_wall():
    """The left one, seen from above; the right one is its mirror image."""
    top = rect(-84, 0, 84, 193, INK) + rect(-80, 0, 76, 193, WALL_DARK)
    top += rect(-26, 0, 22, 193, WALL) + rect(-10, 0, 6, 193, STEEL) + rect(-29, 0, 3, 193, INK)
    for x, color, shine in ((-70, BRICK, "#c46a3a"), (-50, GUNMETAL, STEEL)):  # two pipes
        top += rect(x - 3, 0, 19, 193, INK) + rect(x, 0, 13, 193, color) + rect(x + 3, 0, 4, 193, shine)
    top += rect(-78, 84, 48, 20, INK) + rect(-75, 87, 42, 14, IRON)
    save("cap_hangar_side", (-84, 0, 84, 192), top)

    pier = desk(-60, 0, 120, 62, 132, WALL, WALL_DARK) + box(-38, -184, 76, 38, WALL_DARK, 8)
    pier += box(-22, -120, 44, 54, GLASS, 4) + rect(-44, -54, 88, 12, ORANGE)
    pier += polygon([(-62, -28), (62, -28), (68, 4), (-68, 4)], IRON)
    save("prop_hangar_pier", (-72, -200, 144, 208), inked(pier), lamp(-13, -111, 26, 36))

    shutter = box(-62, -250, 84, 256, IRON, 4)
    for i in range(6):
        y = -236 + i * 40
        shutter += polygon([(-50, y + 16), (10, y - 4), (10, y + 16), (-50, y + 36)], AMBER)
    shutter += box(-66, -104, 92, 22, STEEL, 4) + box(10, -116, 26, 30, BRICK, 5)  # bolt and lock
    save("prop_hangar_shutter", (-70, -254, 110, 264), inked(shutter))


def front_wall():
    """Its lit top, and below that the house as the street sees it."""
    plates = rect(-3, 40, 390, 196, NIGHT) + rect(-3, 204, 390, 32, NIGHT_DARK)
    plates += rect(-3, -6, 390, 50, WALL_DARK) + rect(-3, -6, 390, 20, WALL)
    plates += box(-3, 44, 34, 192, NIGHT_LIGHT, 2) + box(16, 0, 70, 34, STEEL, 6)
    plates += box(96, 78, 220, 84, NIGHT_DARK, 8) + rect(86, 162, 240, 14, NIGHT_LIGHT)
    panes = "".join(rect(108 + i * 68, 90, 60, 60, "#6e4a3c") + rect(108 + i * 68, 90, 60, blind, "#96603c")
                    for i, blind in enumerate((18, 40, 26)))
    save("wall_hangar_front", (0, -8, 384, 246), inked(plates, 3), panes)

    plates = box(-168, -18, 336, 258, NIGHT_LIGHT, 10) + box(-120, 62, 240, 176, NIGHT_DARK, 4)
    for i in range(6):
        plates += rect(-110, 70 + i * 26, 220, 26, ("#4a5480", "#414a74")[i % 2])
    plates += rect(-110, 212, 220, 24, "#8f7d48") + box(-22, 186, 44, 12, IRON, 3)
    plates += box(-176, -26, 352, 62, STEEL, 10) + box(-112, -16, 224, 40, IRON, 6)
    for i in range(6):
        x = -102 + i * 35
        plates += polygon([(x + 12, -12), (x + 30, -12), (x + 18, 20), (x, 20)], AMBER)
    # Somebody has hung a note on it, and the milk has come.
    plates += polygon([(30, 104), (84, 110), (80, 154), (26, 148)], "#c9ad84")
    plates += line([(40, 122), (72, 126)], BRICK, 4) + line([(38, 136), (60, 138)], BRICK, 4)
    for x in (-152, -130):
        plates += polygon([(x - 4, 212), (x + 4, 212), (x + 9, 228), (x + 9, 256), (x - 9, 256),
                           (x - 9, 228)], "#b3b2b8")
    save("prop_hangar_front_gate", (-180, -30, 360, 292), inked(plates),
         lamp(-154, 76, 22, 40) + lamp(132, 76, 22, 40))

    street = rect(0, 0, 193, 193, CAP)
    for x, y, width in ((4, 4, 120), (132, 4, 56), (4, 100, 56), (68, 100, 120)):
        street += box(x, y, width, 88, "#1e233c", 8)
    save("floor_hangar_street", (0, 0, 192, 192), street)


def roofs():
    """Of the sheds that lean against the hall."""
    sheet = rect(0, 0, 193, 193, NIGHT_DARK)
    for x in range(0, 192, 32):
        sheet += rect(x + 4, 0, 16, 184, "#262c49") + rect(x + 4, 0, 4, 184, NIGHT)
    save("cap_hangar", (0, 0, 192, 192), sheet + rect(0, 184, 193, 9, CAP))

    skylight = desk(-84, 0, 168, 104, 20, NIGHT_LIGHT, NIGHT)
    panes = "".join(rect(x, y, 44, 36, color) for x in (-72, -22, 28)
                    for y, color in ((-112, "#96603c"), (-70, "#6e4a3c")))
    save("prop_hangar_skylight", (-92, -128, 184, 134), inked(skylight), panes)

    vent = desk(-68, 0, 136, 116, 34, NIGHT_LIGHT, NIGHT) + circle(0, -92, 50, CAP)
    vent += "".join(line([(x, -26), (x, -10)], CAP, 6) for x in range(-44, 45, 22))
    save("prop_hangar_vent", (-76, -154, 152, 160), inked(vent))

    for frame, wind in enumerate((0, 5, 9, 5)):
        washing = "".join(box(x - 6, -150, 12, 152, NIGHT_LIGHT, 3) for x in (-140, 140))
        washing += line([(-140, -140), (-50, -126), (50, -126), (140, -140)], "#5b6a84", 3)
        for x, width, height, color in ((-112, 62, 74, "#6d4148"), (-34, 22, 44, "#8f7d48"),
                                        (-4, 22, 44, "#8f7d48"), (40, 70, 60, "#3b626c")):
            y = -128 - abs(x + width / 2) / 16
            washing += polygon([(x, y), (x + width, y), (x + width + wind, y + height - wind / 2),
                                (x + wind, y + height)], color)
        save(f"prop_hangar_washing_{frame}", (-150, -154, 300, 160), inked(washing, 3))


def girder():
    """So near to the eye that no light falls on it."""
    shapes = line([(-48, 88), (48, 8), (144, 88), (240, 8)], "#0d1022", 15)
    for y in (0, 76):
        shapes += rect(0, y, 193, 20, "#0d1022") + rect(0, y, 193, 3, NIGHT)
    save("back_hangar_girder", (0, 0, 192, 96), shapes)


def festoon():
    """Bulbs on a cable, hung up by someone who stays here longer than planned."""
    hang = [(x, -70 + 44 * (1 - ((x - 192) / 192) ** 2)) for x in range(0, 385, 16)]
    plates = line(hang, "#2a2f45", 4)
    glow = ""
    for i in range(1, 8):
        x = i * 48
        y = -70 + 44 * (1 - ((x - 192) / 192) ** 2)
        plates += rect(x - 4, y, 8, 9, IRON)
        glow += circle(x, y + 15, 8, LAMP) + circle(x, y + 14, 4.5, LAMP_CORE)
    save("prop_hangar_festoon", (-4, -76, 392, 76), plates, glow)


# The launch pad -----------------------------------------------------------------------------

def pad():
    for frame in range(4):
        plates = polygon(ring(196, 108, 8, 0, 16), IRON) + polygon(ring(196, 108), GUNMETAL)
        corners = ring(182, 99, 24)
        inner = ring(152, 82, 24)
        for i in range(24):
            a, b = i, (i + 1) % 24
            if i % 2:
                plates += polygon([corners[a], corners[b], inner[b], inner[a]], AMBER)
        plates += polygon(ring(150, 81), WALL_DARK)  # darker than whoever stands on it
        plates += polygon(ring(118, 62), "#47536d")
        plates += line([(0, -58), (0, 58)], INK, 4)
        for side in (-1, 1):
            plates += polygon([(side * x, y) for x, y in ((14, -34), (70, -34), (92, 0), (70, 34),
                                                          (14, 34))], WALL_DARK)
            plates += polygon([(side * x, y) for x, y in ((26, -16), (58, -16), (70, 0),
                                                          (58, 16), (26, 16))], FLOOR_DARK)
        glow = ""
        for i, (x, y) in enumerate(ring(190, 104, 8)):
            lit = i % 4 == frame
            glow += ellipse(x, y, 11, 7, LAMP if lit else BRICK)
            if lit:
                glow += ellipse(x, y - 1, 7, 4, LAMP_CORE)
        save(f"prop_hangar_pad_{frame}", (-204, -116, 408, 248), inked(plates), glow)


def cabin():
    """Two shells close around whoever stands on the pad; then the engine is lit."""
    for frame, (gap, rise, fire) in enumerate(((74, 90, 0), (60, 40, 0), (34, 0, 0), (0, 0, 0),
                                               (0, 0, 1), (0, 0, 1.3))):
        plates, glow = "", ""
        top = -250 + rise
        for side, tone, stripe in ((-1, STEEL, ORANGE), (1, "#7f90aa", "#d0701f")):
            near = side * gap
            shape = ((0, top), (42, top + 30), (78, top + 96), (84, -60), (70, -14), (0, -8))
            plates += polygon([(near + side * x, y) for x, y in shape], tone)
            plates += polygon([(near + side * x, y) for x, y in ((0, -96), (84, -100), (83, -76),
                                                                 (0, -70))], stripe)
            plates += polygon([(near + side * x, y) for x, y in ((60, -50), (96, -28), (108, 4),
                                                                 (74, -8))], GUNMETAL)
        if gap == 0:
            plates += polygon([(-40, -176), (40, -176), (48, -136), (34, -120), (-34, -120),
                               (-48, -136)], GLASS)
            glow += polygon([(-34, -170), (34, -170), (39, -150), (-39, -150)], LAMP)
            plates += line([(0, -112), (0, -12)], INK, 3)
        if fire:
            glow += polygon([(-44, -6), (44, -6), (30, 40 * fire), (12, 30 * fire),
                             (0, 78 * fire), (-12, 30 * fire), (-30, 40 * fire)], "#f0602b")
            glow += polygon([(-30, -6), (30, -6), (14, 30 * fire), (0, 54 * fire),
                             (-14, 30 * fire)], "#ffd84a")
            glow += polygon([(-16, -6), (16, -6), (0, 30 * fire)], "#fff6d8")
        save(f"prop_hangar_cabin_{frame}", (-190, -262, 380, 372), inked(plates), glow)


# Stalls and machines: each has its pivot on the ground, in the middle ----------------------

def arms_dealer():
    plates = box(-148, -212, 296, 170, IRON, 10) + box(-136, -200, 272, 136, WALL_DARK, 8)
    for x in (-68, 0, 68):
        plates += line([(x, -196), (x, -70)], "#465270", 4)
    plates += drawn("weapon_rifle_longtooth", "translate(-66,-164) scale(.95)")
    plates += drawn("weapon_gatling_trio", "translate(-34,-106) scale(.8)")
    plates += drawn("weapon_blade_arc", "translate(84,-84) rotate(-78) scale(.72)")
    plates += polygon([(-160, -238), (160, -238), (172, -204), (-172, -204)], ORANGE)
    for i in range(4):
        x = -128 + i * 80
        plates += polygon([(x, -238), (x + 32, -238), (x + 34, -204), (x - 2, -204)], "#f0dcb4")
    plates += desk(-134, 0, 268, 26, 48, WOOD, WOOD_DARK)
    plates += box(-118, -42, 72, 34, WOOD, 4) + box(-36, -42, 72, 34, WOOD, 4)
    plates += box(46, -42, 72, 34, WOOD, 4)
    plates += box(-104, -84, 40, 20, GUNMETAL, 3) + box(70, -88, 28, 24, "#7fae4a", 3)
    plates += circle(-4, -26, 10, AMBER) + circle(-4, -26, 3.5, IRON)
    glow = ""
    for x in (-90, 0, 90):
        glow += ellipse(x, -199, 15, 7, LAMP) + ellipse(x, -200, 9, 4, LAMP_CORE)
    save("prop_hangar_arms", (-176, -242, 352, 248), inked(plates), glow)


def mecha_seller():
    """A machine for sale hangs in its cradle."""
    plates = polygon([(-150, -26), (150, -26), (162, 2), (-162, 2)], IRON)
    plates += polygon([(-138, -46), (138, -46), (150, -26), (-150, -26)], GUNMETAL)
    for side in (-1, 1):
        plates += polygon([(side * x, y) for x, y in ((104, -300), (138, -300), (142, -30),
                                                      (100, -30))], WALL)
        plates += polygon([(side * x, y) for x, y in ((110, -160), (132, -160), (132, -60),
                                                      (110, -60))], AMBER)
        plates += polygon([(side * x, y) for x, y in ((110, -138), (132, -120), (132, -104),
                                                      (110, -122))], IRON)
    plates += box(-150, -322, 300, 34, STEEL, 8)
    plates += line([(-20, -290), (-14, -228)], INK, 9) + line([(-20, -290), (-14, -228)],
                                                              GUNMETAL, 4)
    plates += line([(26, -290), (20, -228)], INK, 9) + line([(26, -290), (20, -228)], GUNMETAL, 4)
    olive = (("#e9e4d4", "#7f9a86"), ("#b3b2b8", "#5f7a70"), ("#e0492f", AMBER),
             ("#96303a", "#b98048"))
    plates += drawn("mecha_engine_strider", "translate(0,-44) scale(1.1)", olive)
    plates += drawn("mecha_armor_hauler", "translate(0,-116) scale(1.1)", olive)
    for side in (-1, 1):
        plates += polygon([(side * x, y) for x, y in ((114, -196), (114, -172), (72, -160),
                                                      (60, -170), (70, -184))], GUNMETAL)
    glow = lamp(-134, -314, 24, 14) + lamp(110, -314, 24, 14)
    save("prop_hangar_cradle", (-166, -326, 332, 334), inked(plates), glow)


def mission_centre(frame):
    """The way to the next target lights up room by room."""
    plates = box(-150, -238, 300, 150, IRON, 12) + box(-138, -226, 276, 126, GLASS, 8)
    plates += rect(-110, -92, 24, 40, GUNMETAL) + rect(86, -92, 24, 40, GUNMETAL)
    plates += desk(-142, 0, 284, 30, 44, GUNMETAL, IRON)
    for x in (-108, -36, 36):
        plates += box(x, -70, 62, 20, GLASS, 3)
    plates += box(-120, -36, 240, 24, WALL_DARK, 5)
    plates += box(112, -92, 20, 24, ORANGE, 3)  # a mug
    glow = ""
    rooms = ((-104, -196), (-62, -196), (-62, -160), (-20, -160), (22, -160), (22, -196),
             (64, -160), (64, -124))
    for a, b in zip(rooms, rooms[1:]):
        glow += line([(a[0] + 13, a[1] + 10), (b[0] + 13, b[1] + 10)], "#3f9c80", 4)
    for i, (x, y) in enumerate(rooms):
        isOnTheWay = i // 2 == frame
        glow += rect(x, y, 26, 20, LAMP if i == 7 else MINT)
        if isOnTheWay:
            glow += rect(x + 6, y + 5, 14, 10, MINT_CORE)
    for i, widths in enumerate(((36, 48, 30, 42), (52, 34, 44, 58), (24, 40, 52, 30))):
        glow += rect(-112, -150 + i * 13, widths[frame], 6, "#3f9c80")
    for x in (-98, -26, 46):
        glow += rect(x, -65, 42, 8, MINT)
    save(f"prop_hangar_missions_{frame}", (-156, -244, 312, 250), inked(plates), glow)


def module_technician():
    plates = box(-132, -196, 264, 118, WALL_DARK, 8)
    for row, y in enumerate((-184, -134)):
        plates += rect(-122, y + 38, 244, 8, STEEL)
        for i, color in enumerate(("#3fa0c8", AMBER, "#8fa0b8", "#b04ad0", "#7fae4a",
                                   ORANGE)[row::1][:5]):
            x = -110 + i * 46
            plates += box(x, y + 8, 32, 30, color, 5) + box(x + 9, y + 16, 14, 14, GLASS, 3)
    plates += desk(-140, 0, 280, 32, 46, STEEL, GUNMETAL)
    for x in (-124, -34, 56):
        plates += box(x, -40, 68, 28, WALL_DARK, 4) + rect(x + 22, -30, 24, 6, STEEL)
    # An arm that holds a module under a lens.
    plates += polygon([(84, -78), (112, -78), (108, -92), (88, -92)], IRON)
    plates += line([(98, -88), (120, -138), (66, -160)], INK, 19)
    plates += line([(98, -88), (120, -138), (66, -160)], ORANGE, 12)
    plates += circle(120, -138, 10, IRON) + polygon([(52, -170), (76, -166), (72, -142),
                                                     (48, -146)], IRON)
    plates += box(36, -92, 46, 22, "#3fa0c8", 5)
    plates += box(-112, -84, 52, 16, IRON, 3) + box(-40, -86, 24, 18, AMBER, 3)
    glow = polygon([(52, -144), (70, -141), (78, -96), (40, -96)], "#4d8a78")
    glow += ellipse(59, -94, 13, 5, MINT_CORE)
    save("prop_hangar_modules", (-146, -202, 292, 208), inked(plates), glow)


def machine_lab(frame):
    """A core grows in its tank, and rises and sinks a little."""
    lift = 4 * math.cos(math.pi * frame / 4) - 4
    plates = ""
    for side in (-1, 1):
        pipe = [(side * 50, -190), (side * 108, -190), (side * 112, -40)]
        plates += line(pipe, INK, 25) + line(pipe, GUNMETAL, 18)
        plates += box(side * 112 - 28, -70, 56, 66, WALL, 8)
        plates += circle(side * 112, -40, 14, GLASS)
    plates += polygon([(-84, -40), (84, -40), (98, 2), (-98, 2)], IRON)
    plates += polygon([(-72, -58), (72, -58), (84, -36), (-84, -36)], STEEL)
    plates += polygon([(-62, -220), (62, -220), (66, -52), (-66, -52)], "#2d4a58")
    plates += polygon([(-50, -212), (-34, -212), (-36, -62), (-54, -62)], "#4f7f88")
    plates += polygon([(-78, -250), (78, -250), (72, -212), (-72, -212)], STEEL)
    plates += polygon([(-40, -272), (40, -272), (50, -250), (-50, -250)], ORANGE)
    middle = -132 + lift
    glow = polygon(ring(30, 38, 6, 4, middle), "#3f9c80")
    glow += polygon(ring(21, 28, 6, 4, middle), MINT) + polygon(ring(10, 14, 6, 1, middle - 6),
                                                                MINT_CORE)
    for i, (x, size) in enumerate(((-26, 4), (34, 5), (-40, 3), (42, 3))):
        glow += circle(x, -66 - (frame * 17 + i * 41) % 136, size, MINT)
    for side in (-1, 1):
        glow += line([(side * 112, -40), (side * 112 + 6, -48)], LAMP, 4)
    save(f"prop_hangar_lab_{frame}", (-146, -276, 292, 282), inked(plates), glow)


def gear_lockers():
    plates = box(-140, -186, 280, 186, IRON, 8)
    for i, color in enumerate((GUNMETAL, WALL, GUNMETAL)):
        x = -130 + i * 88
        plates += box(x, -176, 84, 128, color, 6) + box(x + 14, -166, 56, 52, GLASS, 5)
        plates += rect(x + 60, -96, 8, 26, AMBER)
    plates += circle(-88, -140, 19, STEEL) + circle(-88, -140, 8, IRON)  # a wheel
    plates += polygon([(-22, -126), (0, -156), (24, -150), (10, -126)], ORANGE)  # a wing
    plates += polygon([(68, -156), (104, -156), (98, -124), (74, -124)], "#7fae4a")  # a plate
    plates += polygon([(-148, -44), (148, -44), (160, -16), (-160, -16)], GUNMETAL)
    for i in range(7):
        plates += line([(-128 + i * 42, -42), (-132 + i * 44, -18)], IRON, 6)
    plates += polygon([(-160, -18), (160, -18), (156, 4), (-156, 4)], IRON)
    plates += box(-70, -76, 52, 40, WOOD, 4) + rect(-70, -60, 52, 7, WOOD_DARK)
    glow = ""
    for i in range(3):
        glow += rect(-116 + i * 88, -110, 24, 6, (LAMP, MINT, LAMP)[i])
    save("prop_hangar_lockers", (-164, -190, 328, 198), inked(plates), glow)


def terminal(frame):
    """Where the one sits who knows how everything works."""
    plates = desk(-92, 0, 184, 28, 44, WOOD, WOOD_DARK)
    plates += box(-74, -38, 60, 32, WOOD, 4) + box(14, -38, 60, 32, WOOD, 4)
    plates += rect(-16, -84, 20, 16, IRON) + box(-66, -152, 116, 72, STEEL, 8)
    plates += box(-56, -144, 96, 54, GLASS, 5)
    plates += polygon([(58, -76), (84, -76), (80, -104), (62, -104)], BRICK)  # a plant
    for x, y in ((50, -138), (66, -152), (84, -144), (94, -124)):
        plates += polygon([(71, -104), (x - 8, y + 10), (x, y), (x + 7, y + 12)], LEAF)
    glow = ""
    for i, width in enumerate((56, 34, 68, 44, 60, 28, 50)[frame:frame + 4]):
        glow += rect(-46, -136 + i * 11, width, 5, MINT)
    save(f"prop_hangar_terminal_{frame}", (-98, -160, 204, 166), inked(plates), glow)


# Small things --------------------------------------------------------------------------------

def furniture():
    sofa = polygon([(-96, -66), (96, -66), (104, -28), (-104, -28)], "#7a4a5c")
    sofa += box(-88, -92, 176, 34, "#8f5a68", 10)
    sofa += polygon([(-92, -50), (-2, -50), (-2, -26), (-98, -26)], "#a86d72")
    sofa += polygon([(92, -50), (2, -50), (2, -26), (98, -26)], "#a86d72")
    sofa += polygon([(-104, -28), (104, -28), (100, -4), (-100, -4)], "#6a3f52")
    sofa += box(-118, -70, 26, 68, "#8f5a68", 8) + box(92, -70, 26, 68, "#8f5a68", 8)
    sofa += polygon([(36, -76), (70, -84), (78, -52), (44, -46)], AMBER)  # a cushion
    save("prop_hangar_sofa", (-124, -98, 248, 102), inked(sofa))

    table = desk(-44, 0, 88, 26, 20, WOOD, WOOD_DARK)
    table += box(-22, -52, 16, 18, "#f0dcb4", 3) + box(6, -42, 30, 12, "#3fa0c8", 2)
    save("prop_hangar_table", (-52, -56, 104, 62), inked(table))

    plant = polygon([(-24, -34), (24, -34), (17, 2), (-17, 2)], BRICK)
    plant += polygon([(-28, -42), (28, -42), (26, -30), (-26, -30)], "#c46a3a")
    for i, (x, y) in enumerate(((-46, -74), (44, -80), (-24, -108), (26, -112), (0, -126))):
        plant += polygon([(-6, -40), (x - 11, y + 20), (x, y), (x + 12, y + 18), (8, -40)],
                         (LEAF_DARK, LEAF)[i % 2])
    save("prop_hangar_plant", (-62, -130, 124, 136), inked(plant))

    barrel = polygon([(-32, -70), (32, -70), (32, -4), (20, 4), (-20, 4), (-32, -4)], "#4f7f88")
    barrel += polygon([(-32, -50), (32, -50), (32, -38), (-32, -38)], "#3b626c")
    barrel += ellipse(0, -72, 32, 14, "#6d9ea4") + ellipse(10, -72, 7, 3.5, IRON)
    save("prop_hangar_barrel", (-38, -90, 76, 98), inked(barrel))

    cart = desk(-60, -12, 120, 24, 50, ORANGE, "#c26a22")
    for y in (-54, -34):
        cart += box(-50, y, 100, 16, ORANGE, 3) + rect(-16, y + 5, 32, 5, IRON)
    cart += circle(-42, -6, 10, IRON) + circle(42, -6, 10, IRON)
    cart += line([(-38, -82), (-2, -74)], INK, 11) + line([(-38, -82), (-2, -74)], STEEL, 6)
    cart += box(16, -90, 26, 14, GLASS, 3)
    save("prop_hangar_cart", (-68, -96, 136, 104), inked(cart))

    post = polygon([(-15, -34), (15, -34), (20, 4), (-20, 4)], GUNMETAL)
    post += polygon([(-14, -52), (14, -52), (22, -36), (-22, -36)], IRON)
    save("prop_hangar_post", (-26, -56, 52, 64), inked(post), lamp(-12, -32, 24, 14))


def cat(name, tail, isBlinking=False):
    """Built from what was left over; it found the warmest crate by itself."""
    cream, shade = "#f0dcb4", "#c9ad84"
    plates = drawn("prop_crate", "translate(0,0)")
    plates += line([(-16, -76), *tail], INK, 13) + line([(-16, -76), *tail], ORANGE, 6.5)
    plates += polygon([(-24, -70), (-20, -92), (-4, -106), (14, -100), (20, -70)], cream)
    plates += polygon([(-24, -70), (-22, -84), (-8, -84), (-2, -70)], shade)
    plates += polygon([(6, -70), (8, -88), (18, -88), (22, -70)], cream)
    for x in (-9, 19):  # ears
        plates += polygon([(x - 7, -126), (x - 3 + (x > 0) * 5, -144), (x + 8, -126)], ORANGE)
    plates += box(-20, -130, 52, 34, cream, 9) + box(-9, -122, 38, 19, GLASS, 5)
    eyes = ""
    for x in (1, 19):
        eyes += (rect(x - 4, -113, 8, 2.5, MINT) if isBlinking else
                 circle(x, -112.5, 4.6, MINT) + circle(x, -113.5, 2.2, MINT_CORE))
    save(f"prop_hangar_cat_{name}", (-64, -150, 116, 156), inked(plates), eyes)


def machines():
    """What moves by itself."""
    lying = [(-34, -72), (-48, -80), (-52, -92)]
    cat("0", lying)
    cat("1", [(-36, -78), (-46, -92), (-44, -108)])
    cat("2", [(-34, -82), (-40, -100), (-32, -116)])
    cat("blink", lying, True)

    blades = ""
    for i in range(5):
        a = 2 * math.pi * i / 5
        blades += polygon([(math.cos(a + s) * r, math.sin(a + s) * r)
                           for s, r in ((0, 8), (-0.12, 42), (0.5, 42), (0.75, 10))], STEEL)
    save("prop_hangar_fan", (-46, -46, 92, 92), inked(blades + circle(0, 0, 11, IRON), 3))

    trolley = box(-54, -26, 108, 32, AMBER, 6)
    for i in range(3):
        trolley += polygon([(-40 + i * 32, -26), (-24 + i * 32, -26), (-34 + i * 32, 6),
                            (-50 + i * 32, 6)], IRON)
    trolley += circle(-34, -28, 9, GUNMETAL) + circle(34, -28, 9, GUNMETAL)
    trolley += line([(0, 6), (0, 92)], INK, 8) + line([(0, 6), (0, 92)], STEEL, 3)
    trolley += polygon([(-12, 88), (12, 88), (16, 108), (-16, 108)], GUNMETAL)
    hook = [(0, 108), (0, 126), (2, 138), (-4, 149), (-16, 152), (-27, 146), (-30, 134)]
    trolley += line(hook, INK, 15) + line(hook, STEEL, 8)
    save("prop_hangar_crane", (-60, -42, 120, 202), inked(trolley))

    rail = rect(-4, -9, 104, 18, GUNMETAL) + rect(-4, -9, 104, 6, STEEL)
    save("lip_hangar_rail", (0, -12, 96, 24), inked(rail, 3))

    for frame, reach in enumerate((24, 13)):
        drone = polygon([(-26, -14), (-14, -26), (18, -26), (32, -10), (24, 14), (-14, 14)],
                        "#f0dcb4")
        drone += polygon([(-26, -14), (-14, -26), (18, -26), (24, -18), (-20, -12)], ORANGE)
        drone += circle(14, -4, 11, GLASS)
        for side in (-1, 1):
            drone += line([(side * 22, -18), (side * 38, -32)], INK, 9)
            drone += line([(side * 22, -18), (side * 38, -32)], GUNMETAL, 4)
            drone += ellipse(side * 38, -36, reach, 4.5, STEEL)
        save(f"prop_hangar_drone_{frame}", (-66, -46, 132, 66), inked(drone, 3),
             circle(15, -4, 6, MINT) + circle(16, -6, 2.6, MINT_CORE))

    for frame, swing in enumerate((-7, 7)):
        sweeper = line([(-22, -40), (-34 - swing / 2, -74)], WOOD, 6)  # a feather duster for a tail
        sweeper += polygon(ring(12, 17, 6, -36 - swing / 2, -84), "#a86d72")
        sweeper += circle(-18, -8, 11, IRON) + circle(-18, -8, 4, STEEL)
        sweeper += polygon([(16, -18), (40, -18), (54 + swing, 2), (12 + swing, 2)], WOOD)
        sweeper += "".join(line([(x, -12), (x + 3 + swing, 0)], WOOD_DARK, 3) for x in (22, 34))
        sweeper += polygon([(-36, -14), (-34, -38), (-18, -52), (20, -52), (38, -36), (42, -14)],
                           "#4f9a94")
        sweeper += box(-38, -22, 82, 10, "#3b626c", 3) + box(0, -44, 36, 18, GLASS, 5)
        save(f"prop_hangar_sweeper_{frame}", (-58, -104, 124, 112), inked(sweeper, 3),
             circle(11, -35, 4, MINT) + circle(26, -35, 4, MINT))


for draw in (floor, decals, light, wall, gate, side_wall, front_wall, roofs, girder, festoon, pad, cabin,
             arms_dealer, mecha_seller, module_technician, gear_lockers, furniture, machines):
    draw()
for picture in range(4):
    for draw in (mission_centre, terminal):
        draw(picture)
for picture in range(8):
    machine_lab(picture)
