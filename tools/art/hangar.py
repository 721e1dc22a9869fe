#!/usr/bin/env python3
"""Draws the hall where every run starts: floor, walls, roofs and the launch pad."""
from random import Random

from hangar_kit import (BRICK, CAP, FLOOR, FLOOR_DARK, FLOOR_LIGHT, LAMP, LAMP_CORE, MINT,
    MINT_CORE, NIGHT, NIGHT_DARK, NIGHT_LIGHT, SEAM, WALL, WALL_DARK, box, desk, lamp, rect, ring)
from plates import AMBER, GLASS, GUNMETAL, IRON, ORANGE, STEEL
from svg import INK, circle, ellipse, inked, line, polygon, save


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


def porter():
    """An eye of the gate, and its pupil, which looks to the left."""
    save("prop_hangar_eye", (-28, -28, 56, 56), inked(circle(0, 0, 22, IRON) + circle(0, 0, 16, GLASS), 3))
    save("prop_hangar_pupil", (-16, -16, 32, 32), "", circle(0, 0, 6.5, MINT) + circle(-1.5, 0, 3, MINT_CORE))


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


for draw in (floor, decals, light, wall, gate, porter, side_wall, front_wall, roofs, girder, festoon,
             pad):
    draw()
