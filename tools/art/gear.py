#!/usr/bin/env python3
"""Draws weapons, bodies, legs and cores into content/IconGroup, under the ids of their rows.

One picture is both the icon in a shop and the piece on the mecha: weapons have their pivot at the
grip and point along x, bodies stand on the hip, legs on the ground.
"""
import math
import re

import engines
from engines import PELVIS
from plates import *
from svg import ART, at, circle, ellipse, line, polygon


def save(group, number, box, plates, glow=""):
    write(f"IconGroup/{group}/{number}", svg(box, plates, glow))


def take_over(group, number, name):
    """What is drawn already."""
    text = (ART / f"{name}.svg").read_text()
    write(f"IconGroup/{group}/{number}", re.sub(r" *<!--.*?-->\n", "", text))


GRIP = plate("-8,0 8,0 4,20 -10,20", IRON)


def weapons():
    def weapon(number, plates, glow="", box="-60 -46 200 84"):
        save("WeaponGroup", number, box, plates, glow)

    take_over("WeaponGroup", 1000210, "weapon_rifle_longtooth")
    take_over("WeaponGroup", 1000310, "weapon_blade_arc")
    take_over("WeaponGroup", 1000410, "weapon_gatling_trio")

    # Doorbell: two short wide barrels, and the button
    weapon(1000510, plate("-52,-6 -20,-16 -20,6 -48,18", WOOD) + GRIP
           + bar(34, -24, 50, 16, STEEL) + bar(34, -6, 50, 16, GUNMETAL)
           + bar(76, -28, 16, 42, IRON) + plate("-24,-24 34,-26 44,-12 40,12 -20,10", IVORY)
           + plate("-10,-32 20,-32 24,-25 -14,-24", WOOD_DARK)
           + circle(8, -8, 12, AMBER) + circle(8, -8, 5, ORANGE),
           box="-58 -40 158 68")
    # Drawing Pin: a needle with a flat red head
    weapon(1000610, bar(-56, -30, 14, 46, RED, 6) + plate("-44,-12 -22,-14 -22,2 -44,0", GUNMETAL)
           + GRIP + plate("36,-14 124,-9 136,-6 124,-3 36,2", STEEL)
           + plate("-26,-18 34,-18 48,-6 38,8 -22,8", IVORY) + plate("22,-18 34,-18 48,-6 38,8 24,8", RED)
           + bar(-8, -34, 44, 12, IRON) + bar(30, -37, 12, 18, GUNMETAL, 3),
           plate("-14,-9 18,-9 18,-4 -14,-4", CYAN) + circle(40, -28, 3.5, CYAN),
           box="-62 -42 206 68")
    # Strip Light: the lamp of a corridor, tray and all
    weapon(1000710, GRIP + plate("-30,-8 112,-8 104,8 -24,8", GUNMETAL)
           + bar(-38, -30, 18, 34, IVORY) + bar(104, -30, 18, 34, IVORY)
           + plate("-20,-24 104,-24 104,-8 -20,-8", GLASS) + bar(16, 2, 40, 12, ORANGE),
           plate("-18,-23 102,-23 102,-10 -18,-10", RIM) + plate("-16,-20 100,-20 100,-14 -16,-14", CORE),
           box="-46 -38 176 66")
    # Firefly: a jar with holes in its lid
    weapon(1000810, GRIP + plate("-38,-6 -16,-12 -16,6 -36,10", GUNMETAL) + bar(44, -16, 26, 16, STEEL)
           + plate("-20,-14 50,-14 54,-4 46,8 -18,8", IVORY)
           + plate("0,-44 34,-44 40,-36 40,-12 -6,-12 -6,-36", GLASS) + bar(-4, -52, 42, 11, AMBER),
           "".join(circle(x, y, r, YELLOW) + circle(x, y, r * 0.45, CORE)
                   for x, y, r in ((6, -22, 6), (20, -32, 5), (30, -20, 6.5))),
           box="-46 -60 126 88")
    # Kettle: it points its spout
    weapon(1000910, GRIP + groove("-22,-30 -10,-48 26,-48 38,-30", 12) + groove("-22,-30 -10,-48 26,-48 38,-30", 6, WOOD)
           + plate("34,-4 78,-30 92,-26 86,-14 40,14", STEEL)
           + plate("-26,-26 -14,-34 32,-34 46,-22 48,4 36,14 -18,14 -30,2", RED)
           + plate("-30,2 48,4 36,14 -18,14", WINE) + bar(-14, -40, 46, 9, IRON, 3) + circle(8, -43, 5, AMBER)
           + circle(8, -11, 11, GLASS),
           plate("88,-26 108,-38 102,-24 116,-20 100,-14 88,-14", FIRE) + plate("90,-24 102,-28 98,-20 90,-16", YELLOW)
           + circle(8, -11, 6, FIRE),
           box="-40 -62 164 90")
    # Postman: a letter box with a rocket in it
    weapon(1001010, GRIP + bar(-52, -24, 20, 34, GUNMETAL) + plate("80,-26 110,-10 80,6", IVORY)
           + bar(-38, -34, 122, 46, RED, 8) + plate("-36,0 82,0 76,12 -30,12", WINE)
           + bar(-10, -24, 46, 8, GLASS, 3) + plate("52,-34 66,-34 66,12 52,12", AMBER)
           + bar(-6, -44, 30, 11, IRON, 3),
           box="-60 -52 178 80")
    # Popcorn: striped, and full
    weapon(1001110, GRIP + bar(36, -18, 48, 26, GUNMETAL) + bar(76, -23, 16, 36, IRON)
           + plate("-22,-16 40,-18 46,-6 42,12 -20,10", STEEL)
           + "".join(circle(x, y, 9, IVORY) for x, y in ((-10, -48), (4, -54), (18, -52), (32, -48)))
           + plate("-18,-46 40,-46 32,-12 -10,-12", IVORY)
           + plate("-8,-46 4,-46 5,-12 -3,-12", RED) + plate("17,-46 29,-46 24,-12 16,-12", RED),
           box="-30 -70 130 98")
    # Registered Post: pigeon holes, stamped
    weapon(1001210, GRIP + bar(-48, -20, 20, 28, GUNMETAL) + bar(-32, -42, 92, 54, IVORY, 8)
           + plate("-30,0 60,0 60,12 -24,12", ASH) + bar(52, -48, 30, 66, GUNMETAL, 6)
           + "".join(plate(f"82,{y - 6} 96,{y} 82,{y + 6}", RED) for y in (-37, -15, 7))
           + bar(8, -34, 26, 26, BLUE, 3) + plate("14,-14 21,-28 28,-14", IVORY) + circle(-12, -12, 12, RED)
           + groove("-17,-12 -13,-8 -7,-17", 3, IVORY),
           box="-56 -56 160 84")
    # Tin Opener: a wheel that bites
    teeth = [at(math.pi * i / 12, 38 if i % 2 else 28, 78, -6) for i in range(24)]
    weapon(1001310, GRIP + plate("-44,-8 -18,-14 -18,4 -42,10", GUNMETAL) + polygon(teeth, STEEL)
           + plate("-22,-20 40,-22 78,-12 78,4 36,10 -18,10", GREEN) + plate("-22,-6 70,-4 78,4 36,10 -18,10", "#4d7a4e")
           + circle(78, -4, 11, IRON) + circle(78, -4, 4, AMBER),
           box="-52 -52 176 92")
    # Bell Ringer: more bell than hammer
    weapon(1001410, plate("-50,-5 70,-7 70,5 -50,5", WOOD) + bar(-56, -9, 16, 18, IRON) + bar(-14, -9, 30, 18, WOOD_DARK, 3)
           + plate("62,-26 78,-30 96,-30 112,-26 112,24 96,28 78,28 62,24", AMBER)
           + plate("104,-40 122,-46 122,44 104,38", ORANGE) + plate("50,-16 64,-20 64,18 50,14", IRON)
           + groove("84,-28 84,26", 4, "#a8532a"),
           circle(128, -1, 7, YELLOW) + circle(128, -1, 3, CORE),
           box="-62 -54 202 106")
    # Closing Bell: the whole working day in one barrel
    weapon(1001510, GRIP + bar(-54, -26, 26, 38, GUNMETAL, 6) + plate("46,-22 86,-24 112,-40 122,-40 122,26 112,26 86,10 46,8", AMBER)
           + plate("112,-42 124,-42 124,28 112,28", ORANGE) + plate("-34,-30 48,-34 62,-22 62,8 48,16 -28,14", IVORY)
           + plate("-30,2 62,0 62,8 48,16 -28,14", ASH) + bar(-8, -44, 42, 12, IRON, 3)
           + circle(12, -9, 15, GLASS) + groove("12,-9 12,-18", 3, IVORY) + groove("12,-9 18,-5", 3, IVORY),
           plate("124,-26 132,-18 132,4 124,12", YELLOW) + plate("38,-20 52,-20 52,-2 38,-2", CYAN),
           box="-62 -52 202 80")
    # Say Cheese: bellows, a long lens and a flash
    bellows = "".join(bar(26 + 11 * i, -28 + 2 * i, 11, 38 - 4 * i, (WINE, RED)[i % 2], 2) for i in range(4))
    weapon(1001610, GRIP + bar(68, -22, 30, 26, GUNMETAL) + bar(94, -27, 16, 36, IRON) + bellows
           + bar(-34, -32, 62, 44, IVORY, 7) + plate("-34,-12 28,-12 28,2 -34,2", WOOD_DARK)
           + bar(-26, -40, 14, 9, RED, 2) + bar(2, -44, 8, 14, IRON, 2) + plate("-4,-56 22,-66 22,-38 -4,-46", STEEL),
           ellipse(110, -9, 4, 13, CYAN) + ellipse(23, -52, 4, 11, CORE), box="-42 -72 164 100")
    # Skylight: a remote control with one button that matters
    weapon(1001710, GRIP + plate("58,-14 96,-12 96,-7 58,-5", STEEL)
           + plate("72,-42 84,-38 76,-22 74,-10 76,2 84,18 72,22 62,6 60,-10 62,-26", AMBER)
           + bar(-38, -26, 98, 34, IVORY, 8) + plate("-38,-4 60,-4 60,0 52,8 -30,8 -38,0", ASH)
           + "".join(bar(x, -20, 11, 11, GUNMETAL, 2) for x in (-28, -12, 4)) + circle(38, -14, 11, RED),
           circle(102, -10, 8, RIM) + circle(102, -10, 4, CORE), box="-46 -50 164 78")
    # Hand Mirror
    weapon(1001810, bar(-34, -9, 14, 16, AMBER) + plate("-22,-6 36,-8 36,4 -22,4", WOOD)
           + plate("26,-14 44,-20 44,14 26,8", AMBER) + ellipse(72, -4, 36, 30, AMBER) + circle(110, -4, 6, RED)
           + ellipse(72, -4, 26, 21, BLUE),
           plate("56,4 74,-21 83,-20 62,10", CORE) + plate("70,13 90,-14 93,-9 76,14", CYAN), box="-42 -42 166 76")
    # Pressure Cooker: on its side, the lid ahead, and carried low so that the visor stays free
    weapon(1001910, bar(-36, -8, 34, 16, WOOD) + bar(51, -32, 10, 16, IRON, 2) + circle(56, -35, 11, IVORY)
           + groove("56,-35 62,-41", 3, RED) + bar(-8, -20, 92, 62, STEEL, 14)
           + plate("-8,20 84,20 84,28 70,42 6,42 -8,28", GUNMETAL) + bar(74, -26, 18, 74, IVORY, 5)
           + bar(92, 2, 14, 18, RED, 4) + bar(68, -28, 18, 10, IRON, 3) + bar(68, 40, 18, 10, IRON, 3),
           bar(14, -4, 34, 9, FIRE, 3) + bar(18, -2, 18, 5, YELLOW, 1), box="-44 -54 158 110")


WAIST = plate("-26,-18 28,-18 22,5 -20,5", IRON)


def visor(x=0, y=0):
    """Glass, and the light behind it."""
    socket = [(-2 + x, -82 + y), (46 + x, -84 + y), (51 + x, -60 + y), (4 + x, -56 + y), (-8 + x, -66 + y)]
    light = [(8 + x, -76 + y), (43 + x, -78 + y), (46 + x, -66 + y), (11 + x, -62 + y), (4 + x, -68 + y)]
    edge = [(12 + x, -74 + y), (42 + x, -76 + y), (43 + x, -72 + y), (14 + x, -70 + y)]
    return polygon(socket, GLASS), polygon(light, RIM) + polygon(edge, CORE)


def bodies():
    def body(number, plates, glow, box="-80 -136 160 146"):
        save("ArmorGroup", number, box, plates, glow)

    take_over("ArmorGroup", 2000210, "mecha_armor_hauler")

    glass, light = visor(6, 4)
    # Packsaddle: two loads and something between them
    body(2000310, bar(-76, -84, 34, 60, WOOD, 5) + groove("-76,-64 -42,-64", 4, WOOD_DARK) + groove("-76,-44 -42,-44", 4, WOOD_DARK)
         + WAIST + plate("-48,-70 -36,-100 -14,-112 28,-112 54,-92 60,-56 50,-22 26,-8 -28,-8 -46,-26", IVORY)
         + plate("-36,-98 -14,-112 28,-112 44,-98 22,-92 -22,-92", AMBER) + glass
         + plate("6,-46 58,-50 50,-22 26,-8 8,-14", STEEL)
         + bar(-44, -76, 42, 46, WOOD, 5) + plate("-30,-78 -18,-78 -18,-28 -30,-28", AMBER)
         + bar(-34, -132, 54, 22, RED, 6), light)
    # Firebox: a door with a fire behind it
    body(2000410, plate("-50,-96 -30,-104 -30,-128 -50,-128", GUNMETAL) + bar(-56, -134, 32, 10, IRON, 3) + WAIST
         + plate("-48,-64 -38,-94 -14,-108 28,-108 52,-88 56,-54 48,-24 26,-8 -28,-8 -46,-28", IVORY)
         + plate("-47,-48 55,-48 48,-24 26,-8 -28,-8 -46,-28", RED)
         + plate("-34,-92 -14,-108 28,-108 44,-92 22,-87 -18,-87", RED) + glass
         + bar(-34, -58, 46, 42, IRON, 7) + bar(-27, -50, 32, 26, GLASS, 4),
         light + bar(-25, -48, 28, 22, FIRE, 4) + plate("-20,-27 -15,-40 -10,-33 -4,-44 1,-27", YELLOW))
    # Padded Coat: quilted, with a button
    body(2000510, WAIST + plate("-60,-50 -46,-92 -14,-106 30,-106 54,-86 62,-48 54,-14 28,-4 -32,-4 -54,-16", IVORY)
         + plate("-60,-50 62,-48 54,-14 28,-4 -32,-4 -54,-16", BLUE)
         + groove("-52,-68 -6,-62") + groove("-56,-34 56,-32") + groove("-20,-102 -24,-8") + groove("18,-54 14,-8")
         + plate("-40,-96 -16,-116 30,-116 48,-94 26,-86 -24,-86", BLUE) + glass
         + circle(0, -44, 6, AMBER) + circle(-2, -20, 6, AMBER), light)
    # Strongbox: square, and not in the mood
    body(2000610, WAIST + bar(-60, -118, 118, 112, IVORY, 10) + plate("-60,-56 58,-56 58,-16 48,-6 -50,-6 -60,-16", GUNMETAL)
         + bar(-50, -108, 98, 20, STEEL, 6) + visor(4, 8)[0] + circle(-22, -42, 22, IRON) + circle(-22, -42, 13, AMBER)
         + groove("-22,-42 -22,-60", 4) + groove("-22,-42 -7,-33", 4) + groove("-22,-42 -37,-33", 4)
         + bar(48, -92, 14, 16, IRON, 3) + bar(48, -40, 14, 16, IRON, 3), visor(4, 8)[1])
    # Raincoat: a hood, and an umbrella on the back
    body(2000710, groove("-66,-128 -22,-20", 11) + groove("-66,-128 -22,-20", 5, WOOD) + plate("-70,-104 -48,-112 -18,-48 -34,-40", RED)
         + WAIST + plate("-42,-52 -34,-92 -10,-114 20,-118 46,-96 52,-60 44,-6 -38,-6", AMBER)
         + plate("-42,-58 51,-54 44,-6 -38,-6", IVORY) + plate("-14,-88 8,-104 40,-96 50,-60 8,-50 -14,-64", GLASS)
         + groove("4,-46 4,-8") + circle(14, -36, 4.5, ORANGE) + circle(14, -20, 4.5, ORANGE), visor(2, 0)[1])

    # Perch: a stand for the parrot, which is a picture of its own on the mecha
    perch = (bar(-52, -104, 14, 40, GUNMETAL, 3) + bar(-66, -112, 46, 11, WOOD, 4) + WAIST
             + plate("-50,-60 -36,-90 -8,-104 30,-104 54,-86 58,-52 48,-22 26,-8 -28,-8 -46,-26", IVORY)
             + plate("-30,-90 -8,-104 30,-104 44,-92 22,-87 -14,-85", GREEN) + glass
             + plate("8,-44 56,-46 48,-22 26,-8 10,-14", STEEL)
             + plate("-44,-62 -12,-66 -2,-50 -12,-24 -20,-34 -28,-20 -35,-34 -46,-28", GREEN) + plate("-44,-62 -12,-66 -4,-53 -45,-49", RED))
    write("art/mecha_armor_perch", svg("-80 -136 160 146", perch, light))
    for name, is_cannon in (("gun", False), ("cannon", True)):
        write(f"art/mecha_parrot_{name}", svg("-50 -56 130 66", *parrot(0, 0, is_cannon)))
    bird = parrot(-40, -112, False)
    body(2000810, perch + bird[0], light + bird[1], box="-92 -168 172 178")


def bodies_with_tools():
    def body(number, plates, glow, box="-84 -150 168 160"):
        save("ArmorGroup", number, box, plates, glow)

    glass, light = visor(6, 4)
    # Apron: a carpenter's, with the pencil behind the ear
    body(2000910, WAIST + plate("-48,-66 -38,-96 -14,-110 28,-110 54,-90 58,-54 50,-22 26,-8 -28,-8 -46,-26", IVORY)
         + plate("-34,-96 -14,-110 28,-110 44,-96 22,-90 -20,-90", GREEN) + glass
         + plate("-30,-92 -18,-92 -8,-50 -22,-48", WOOD_DARK) + plate("-26,-52 58,-50 54,-6 -30,-2", WOOD)
         + plate("18,-52 26,-54 28,-30 20,-30", STEEL) + plate("0,-36 44,-36 40,-12 4,-12", WOOD_DARK)
         + plate("-52,-112 -46,-120 -6,-92 0,-80 -12,-84", AMBER), light)
    # Dovecote: a roof, a perch and a way out
    body(2001010, WAIST + plate("-52,-96 56,-96 58,-28 40,-8 -36,-8 -52,-28", IVORY)
         + plate("-52,-34 58,-34 58,-28 40,-8 -36,-8 -52,-28", ASH)
         + plate("-70,-88 -30,-132 32,-132 72,-90 56,-86 -54,-84", BLUE) + groove("-48,-108 50,-108", 3, BLUE_DARK)
         + bar(-34, -140, 70, 12, RED, 4) + visor(8, 10)[0] + plate("-40,-40 -40,-64 -26,-76 -12,-64 -12,-40", GLASS)
         + bar(-52, -42, 50, 10, WOOD, 3), visor(8, 10)[1] + circle(-30, -56, 3, YELLOW) + circle(-21, -56, 3, YELLOW))
    # Knife Block: three handles, and room for more
    handles = "".join(plate(f"{x},{y} {x - 22},{y - 36} {x - 8},{y - 44} {x + 14},{y - 8}", color) + circle(x - 10, y - 30, 3, IVORY, ' stroke="none"')
                      for x, y, color in ((-44, -76, IRON), (-26, -90, RED), (-4, -100, IRON)))
    body(2001110, handles + WAIST + plate("-56,-70 10,-114 40,-104 58,-78 58,-26 40,-8 -30,-8", WOOD)
         + plate("-56,-70 10,-114 24,-109 -48,-54", "#d9a468") + plate("-8,-92 44,-98 58,-78 58,-26 40,-8 6,-8 -14,-50", IVORY)
         + plate("-12,-46 58,-46 58,-34 -6,-34", RED) + glass, light)
    # Pedal Bin: never quite shut
    teeth = "".join(plate(f"{x - 9},-102 {x + 9},-102 {x},-86", IVORY) for x in (4, 24, 44))
    body(2001210, WAIST + plate("-54,-100 56,-100 46,-8 -44,-8", IVORY) + plate("-49,-42 50,-42 46,-8 -44,-8", GREEN)
         + "".join(groove(f"{x},-36 {x},-14", 3, "#4d7a4e") for x in (-24, -4, 16)) + plate("-50,-98 54,-112 54,-88 -50,-88", GLASS) + teeth
         + bar(-12, -146, 36, 16, IRON, 4) + plate("-60,-98 -44,-122 30,-138 60,-122 62,-106", GREEN) + circle(-56, -96, 9, AMBER)
         + visor(2, 10)[0] + bar(40, -20, 30, 11, IRON, 3), visor(2, 10)[1])


def parrot(x, y, is_cannon):
    """The shoulder gun, on its feet. As a cannon it has its beak wide open and its crest up."""
    if is_cannon:
        crest = plate("-8,-36 -18,-52 -4,-46 0,-54 8,-44 16,-50 16,-36", RED)
        beak = bar(14, -35, 40, 24, GUNMETAL) + plate("40,-42 60,-42 72,-32 44,-30", AMBER) + plate("44,-16 66,-14 58,-5 40,-5", ORANGE)
    else:
        crest = plate("-6,-36 -20,-44 0,-44 12,-38", RED)
        beak = bar(16, -28, 48, 10, GUNMETAL, 2) + plate("16,-35 32,-33 40,-22 34,-13 30,-19 16,-16", AMBER)
    plates = (plate("-14,-24 -44,-10 -40,-2 -8,-10", BLUE) + bar(-8, -9, 18, 11, IRON, 3) + crest + beak
              + plate("-20,-22 -10,-38 12,-40 22,-30 20,-12 8,-5 -12,-6", GREEN) + plate("-20,-22 0,-22 2,-12 -12,-6 -26,-8", RED)
              + circle(9, -28, 6.5, GLASS))
    return [part.replace("/>", f' transform="translate({x},{y})"/>') for part in (plates, circle(9, -28, 4, CYAN))]


def legs():
    take_over("EngineGroup", 3000210, "mecha_engine_strider")
    for number, draw, width in ((3000310, engines.horseshoe, 178), (3000410, engines.flue, 168),
                                (3000510, engines.tow_hook, 178), (3000710, engines.saucer, 168)):
        save("EngineGroup", number, f"-84 -90 {width} 102", *draw())
    barrow, lamp = engines.wheelbarrow(), engines.lamp(46, -56)
    save("EngineGroup", 3000810, "-84 -90 168 102", barrow[0] + lamp[0], lamp[1])


def legs_for_the_house():
    def slipper(x, y, leg, cloth, bobble):
        return (plate(f"{x - 24},-58 {x + 6},-58 {x},{y - 10} {x - 26},{y - 10}", leg) + groove(f"{x - 11},-52 {x - 13},{y - 16}", 6, BLUE)
                + plate(f"{x - 32},{y - 8} {x + 42},{y - 8} {x + 42},{y + 4} {x - 32},{y + 4}", WOOD_DARK)
                + plate(f"{x - 16},{y - 7} {x - 10},{y - 30} {x + 16},{y - 28} {x + 38},{y - 18} {x + 42},{y - 7}", cloth)
                + circle(x + 18, y - 31, 11, bobble))

    # Slippers: nobody hears it come. It shuffles.
    def slippers(step):
        return (slipper(30 - step, -8 - max(0, -step) * 0.3, ASH, WINE, ASH) + PELVIS
                + slipper(-18 + step, 2 - max(0, step) * 0.3, IVORY, RED, AMBER))

    save("EngineGroup", 3000910, "-76 -90 174 102", slippers(0))
    for frame, step in enumerate((0, 12, 18, 12, 0, -12, -18, -12)):
        write(f"art/mecha_engine_slippers_{frame}", svg("-76 -90 174 102", slippers(step)))
    # Flatiron: it leaves the floor without a crease
    save("EngineGroup", 3001010, "-78 -90 170 104",
         groove("-56,-40 -70,-52 -66,-70", 11) + groove("-56,-40 -70,-52 -66,-70", 5, RED) + PELVIS
         + plate("-62,-12 -56,-52 20,-54 56,-38 78,-12", IVORY) + plate("-62,-12 -60,-28 66,-26 78,-12", RED)
         + plate("-66,-14 80,-14 86,-4 70,2 -64,2", STEEL) + circle(-28, -38, 11, AMBER) + groove("-28,-38 -22,-45"),
         plate("-56,1 68,1 60,7 -50,7", FIRE) + circle(30, -37, 5, CYAN))


def cores():
    case = "".join(polygon([at(math.pi * (i + 0.5) / 3, radius) for i in range(6)], color)
                   for radius, color in ((52, IRON), (41, GLASS)))

    def core(number, plates, glow=""):
        save("CoreGroup", number, "-56 -58 112 116", case + plates, glow)

    # Courier
    core(4000210, plate("-28,-16 28,-16 28,20 -28,20", IVORY) + groove("-28,-16 0,6 28,-16") + circle(0, 8, 7, RED)
         + plate("-28,-10 -50,-26 -46,-10 -52,-2 -28,6", STEEL) + plate("28,-10 50,-26 46,-10 52,-2 28,6", STEEL))
    # Spare Battery
    core(4000310, bar(-8, -36, 16, 10, STEEL, 2) + bar(-20, -28, 40, 60, GREEN, 6) + bar(-20, 8, 40, 24, IRON, 6),
         plate("4,-24 -10,-2 -1,-2 -5,14 11,-8 2,-8", YELLOW))
    # Toolbox
    core(4000410, groove("-14,-10 -14,-24 14,-24 14,-10", 11) + groove("-14,-10 -14,-24 14,-24 14,-10", 5, STEEL)
         + bar(-34, -14, 68, 40, RED, 5) + plate("-34,2 34,2 34,8 -34,8", WINE) + bar(-8, -4, 16, 16, AMBER, 3))
    # Scrap Collector
    core(4000510, plate("-29,-30 -13,-30 -13,4 0,14 13,4 13,-30 29,-30 29,8 10,32 -10,32 -29,8", RED)
         + bar(-29, -32, 16, 12, STEEL, 1) + bar(13, -32, 16, 12, STEEL, 1),
         circle(0, -22, 5, YELLOW) + circle(0, -8, 4, YELLOW))
    # Extinguisher
    core(4000610, groove("2,-26 22,-28 26,-8", 9) + groove("2,-26 22,-28 26,-8", 4, STEEL) + bar(-10, -36, 18, 14, IRON, 3)
         + bar(-18, -24, 34, 58, RED, 8) + bar(-18, -4, 34, 18, IVORY, 2) + plate("20,-10 32,-10 36,4 18,4", IRON))
    # Solo
    core(4000710, groove("12,18 12,-30 30,-20", 10) + groove("12,18 12,-30 30,-20", 5, AMBER) + ellipse(0, 20, 15, 11, AMBER))
    # Practised Hand
    core(4000810, bar(-20, -32, 11, 36, ORANGE, 4) + bar(-8, -38, 11, 42, ORANGE, 4) + bar(4, -36, 11, 40, ORANGE, 4)
         + bar(16, -28, 11, 32, ORANGE, 4) + plate("-20,-4 27,-4 27,16 16,26 -10,26 -32,4 -26,-4", ORANGE) + bar(-14, 24, 34, 14, IVORY, 3))
    # Paper Plane
    core(4000910, plate("-38,-8 40,-26 2,28 -8,8", ASH) + plate("-38,-8 40,-26 -8,8", IVORY) + plate("-8,8 40,-26 0,14 2,28", STEEL))
    # Matchbox
    core(4001010, groove("-16,12 20,-24", 9) + groove("-16,12 20,-24", 4, WOOD) + bar(-34, 2, 56, 28, BLUE, 4) + plate("-34,18 22,18 22,26 -30,26", BLUE_DARK)
         + circle(-6, 12, 8, AMBER), plate("14,-22 16,-40 24,-32 30,-44 34,-24 24,-14", FIRE) + plate("19,-22 24,-32 29,-22 24,-17", YELLOW))
    # Second Breakfast
    core(4001110, groove("12,12 38,38", 14) + groove("12,12 38,38", 7, WOOD) + circle(-4, -4, 31, GUNMETAL)
         + plate("-24,-10 -14,-24 2,-21 14,-26 20,-12 14,-2 19,10 4,18 -8,13 -22,14 -27,2", IVORY)
         + circle(-6, -5, 9, AMBER))
    # Coffee Break
    core(4001210, groove("18,-4 32,-4 32,14 16,16", 11) + groove("18,-4 32,-4 32,14 16,16", 5, IVORY) + plate("-28,-12 22,-12 18,24 8,32 -14,32 -24,24", IVORY)
         + ellipse(-3, -12, 25, 7, WOOD_DARK) + plate("-20,4 18,4 17,12 -21,12", RED),
         line([(-12, -22), (-8, -29), (-12, -36)], CORE, 4) + line([(4, -22), (8, -29), (4, -36)], CORE, 4))
    # Drain
    swirl = [at(i * 0.35, 31 - i * 0.84) for i in range(34)]
    core(4001310, circle(0, 0, 36, BLUE_DARK) + circle(0, 0, 9, GLASS), line(swirl, RIM, 6) + line(swirl[4:], CORE, 2.5))
    # Return to Sender
    turn = "-20,18 12,18 26,8 26,-6 12,-16 -8,-16"
    core(4001410, groove(turn, 17) + groove(turn, 10, IVORY) + plate("-4,-34 -32,-16 -4,2", RED) + bar(-30, 9, 14, 18, BLUE, 2))
    # Midnight Oil
    core(4001510, plate("-14,-2 -20,-16 -10,-36 10,-36 20,-16 14,-2", BLUE_DARK) + bar(-16, -4, 32, 9, STEEL, 2)
         + plate("-12,5 12,5 28,16 22,30 -22,30 -28,16", AMBER) + plate("-27,19 27,19 22,30 -22,30", ORANGE),
         plate("-8,-12 0,-32 8,-12 0,-5", FIRE) + plate("-4,-12 0,-22 4,-12 0,-8", YELLOW))
    # Paperweight
    core(4001610, plate("-38,20 30,14 38,30 -30,34", IVORY) + circle(0, -24, 11, STEEL) + circle(0, -24, 4, GLASS)
         + plate("-16,-16 16,-16 28,22 -28,22", STEEL) + plate("-22,6 22,6 28,22 -28,22", GUNMETAL))
    # Hot Potato
    core(4001710, plate("-34,14 -28,-4 -8,-12 18,-10 34,2 32,18 14,30 -18,30", WOOD) + plate("-18,2 -4,-4 16,-2 22,6 2,12", AMBER)
         + circle(-18, 18, 2, WOOD_DARK) + circle(16, 20, 2, WOOD_DARK),
         "".join(line([(x, -16), (x + 4, -23), (x, -29), (x + 3, -35)], FIRE, 5) for x in (-14, -1, 12)))
    # Strong Tea
    core(4001810, groove("-4,-12 0,-30 20,-26", 7) + groove("-4,-12 0,-30 20,-26", 3, IVORY) + bar(14, -30, 18, 16, RED, 2)
         + plate("-16,-14 8,-14 18,-2 18,32 -26,32 -26,-2", IVORY) + plate("-26,12 18,8 18,32 -26,32", WOOD_DARK))
    # Relay Baton
    core(4001910, plate("-34,16 18,-32 34,-16 -18,32", IVORY) + plate("-34,16 -18,1 -2,17 -18,32", RED) + plate("2,-17 18,-32 34,-16 18,-1", BLUE))
    # Pool Cue
    core(4002010, groove("-36,28 2,-2", 13) + groove("-36,28 2,-2", 6, WOOD) + groove("-3,2 2,-2", 6, IVORY)
         + circle(17, -13, 16, RED) + circle(19, -15, 7, IVORY), line([(4, 16), (16, 30), (32, 12)], CYAN, 4))
    # Marching Orders
    core(4002110, plate("-24,-32 12,-34 26,-20 28,30 -22,33", "#f2a0b4") + plate("12,-34 13,-19 26,-20", IVORY)
         + groove("-14,-18 4,-19") + groove("-14,-8 16,-9") + groove("-8,4 12,22", 6, WINE) + groove("12,3 -8,23", 6, WINE))


def currencies():
    # The general icon, a crate with a question; secret data; emblems.
    save("", "Anything", "-44 -44 88 88", bar(-36, -36, 72, 72, GUNMETAL, 8) + bar(-26, -26, 52, 52, IRON, 5)
         + groove("-11,-10 -9,-18 2,-20 10,-13 8,-5 0,0 0,7", 7, AMBER) + circle(0, 18, 5, AMBER))
    save("", "SecrectData", "-30 -30 60 60", "".join(groove(f"{x},-24 {x},24", 5, AMBER) for x in (-11, 0, 11))
         + bar(-19, -17, 38, 34, BLUE, 5) + bar(-9, -8, 18, 16, GLASS, 3), bar(-5, -4, 10, 8, CYAN, 2))
    save("", "DizedevEmblem", "-30 -30 60 60", plate("-20,-16 0,-25 20,-16 20,6 0,24 -20,6", RED)
         + plate("-11,-10 0,-15 11,-10 11,3 0,13 -11,3", AMBER))


def skins():
    """The same pieces in other colours."""
    def skin(group, number, look, colors, more=""):
        text = (ART.parent / "IconGroup" / group / f"{number}.svg").read_text()
        text = re.sub("#[0-9a-f]{6}", lambda color: colors.get(color[0], color[0]), text)
        write(f"IconGroup/{group}/{number + look}", text.replace("</g>", more + "</g>", 1))

    # A rota, an old advert, wellingtons
    note = plate("-14,-15 8,-16 9,-1 -13,0", IVORY) + groove("-9,-11 3,-11", 2) + groove("-9,-6 0,-6", 2)
    skin("WeaponGroup", 1000210, 1, {ORANGE: GREEN, IVORY: STEEL, CYAN: IVORY}, note)
    skin("ArmorGroup", 2000210, 1, {RED: BLUE, IVORY: "#d9c9a0", STEEL: WOOD})
    skin("EngineGroup", 3000210, 1, {STEEL: AMBER, GUNMETAL: ORANGE, RED: IVORY})

    # A pencil, a butter knife, a watermelon, pyjamas
    pink, flesh = "#f0a0a8", "#f0808a"
    rubber = plate("-40,-10 -26,-12 -26,7 -40,8", pink)
    skin("WeaponGroup", 1000210, 2, {IVORY: AMBER, GUNMETAL: "#d9a468", ORANGE: GREEN}, rubber)
    skin("WeaponGroup", 1000310, 1, {IRON: WOOD, AMBER: IVORY}, plate("62,-14 96,-16 112,-7 92,-1 78,-7 66,-1", "#ffe27a"))
    seeds = "".join(circle(x, y, 3, INK) for x, y in ((-58, -62), (-50, -48), (-57, -34), (-44, -24)))
    skin("ArmorGroup", 2000210, 2, {RED: GREEN, STEEL: flesh}, seeds)
    skin("EngineGroup", 3000210, 2, {IVORY: "#b9cdf0", ASH: "#8fa6cf", RED: IVORY, STEEL: pink, GUNMETAL: "#c4788a"})


def moved(place, x, y):
    """The plates and the glow of a picture, somewhere else."""
    text = (ART.parent / "IconGroup" / f"{place}.svg").read_text()
    plates, _, glow = text.partition('<g id="glow">')
    shapes = [re.findall(r"<(?:path|polygon|polyline|circle|ellipse)[^>]*/>", part) for part in (plates, glow)]
    return ["\n".join(shape.replace(" ", f' transform="translate({x},{y})" ', 1) for shape in part)
            for part in shapes]


def mechas():
    """Whole figures, from the pieces that they come with."""
    hip = -66
    for number, body, legs_of_it in ((1000, 2000210, 3000210), (1001, 2000310, 3000310), (1003, 2000410, 3000410),
                                     (1008, 2000210, 3000410), (1009, 2000410, 3000210), (1010, 2000310, 3000210)):
        layers = [moved(f"EngineGroup/{legs_of_it}", 0, 0), moved(f"ArmorGroup/{body}", 0, hip)]
        figure = svg("-100 -206 200 222", "".join(plates for plates, _ in layers),
                     "".join(glow for _, glow in layers))
        write(f"MechaGroup/Pictures/{number}", figure)
        write(f"MechaGroup/Pictures/{number}_grey", greyed(figure))

    # Those that are only announced are still under their tarpaulins.
    feet = moved("EngineGroup/3000210", 0, 0)[0]
    sheet = (plate("-62,-24 -58,-120 -30,-182 6,-196 40,-180 62,-118 74,-30 52,-16 34,-28 12,-14 -10,-28 -34,-14", BLUE)
             + plate("-62,-24 -58,-120 -30,-182 -24,-120 -34,-14", BLUE_DARK) + groove("6,-194 14,-110 12,-16") + groove("38,-178 40,-100 52,-18")
             + groove("-60,-78 70,-70", 9) + groove("-60,-78 70,-70", 4, AMBER) + bar(-20, -150, 44, 30, IVORY, 3)
             + groove("-12,-140 16,-140") + groove("-12,-131 6,-131"))
    icicles = "".join(plate(f"{x - 6},-72 {x + 6},-72 {x},{tip}", IVORY) for x, tip in ((-36, -44), (-18, -54), (40, -40)))
    scorch = plate("22,-62 34,-68 48,-60 52,-44 38,-36 24,-44", GLASS) + plate("32,-56 42,-56 44,-46 34,-44", FIRE)
    for number, light, dark, more in ((1005, BLUE, BLUE_DARK, ""), (1006, "#a8dce8", "#6aa4c0", icicles),
                                      (1007, ORANGE, "#a8532a", scorch)):
        figure = svg("-100 -206 200 222", feet + sheet.replace(BLUE, light).replace(BLUE_DARK, dark) + more)
        write(f"MechaGroup/Pictures/{number}", figure)
        write(f"MechaGroup/Pictures/{number}_grey", greyed(figure))


weapons()
bodies()
bodies_with_tools()
legs()
legs_for_the_house()
cores()
skins()
currencies()
mechas()
