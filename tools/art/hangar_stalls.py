#!/usr/bin/env python3
"""Draws what stands in the hall: the stalls of its people, their furniture and small machines."""
import math

from hangar_kit import (BRICK, LAMP, LAMP_CORE, LEAF, LEAF_DARK, MINT, MINT_CORE, WALL, WALL_DARK,
    box, desk, drawn, lamp, rect, ring)
from plates import AMBER, GLASS, GUNMETAL, IRON, ORANGE, STEEL, WOOD, WOOD_DARK
from svg import INK, circle, ellipse, inked, line, polygon, save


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


for draw in (cabin, arms_dealer, mecha_seller, module_technician, gear_lockers, furniture, machines):
    draw()
for picture in range(4):
    for draw in (mission_centre, terminal):
        draw(picture)
for picture in range(8):
    machine_lab(picture)
