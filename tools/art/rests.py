#!/usr/bin/env python3
"""Draws the rooms without a fight: the rests between two sub-levels, and the sites where the cabin lands."""
import math
from random import Random

from plates import AMBER, GLASS, GUNMETAL, IRON, STEEL, WOOD, WOOD_DARK, bar, groove, plate
from scenery import *
from svg import BARE, INK, at, circle, curve, ellipse, inked, line, path, polygon, rod, stitches, stroked

rest, landing = Region("Rest"), Region("Landing")
desert, forest, station, cyber = (Region(name) for name in ("Desert", "Forest", "Station", "Cyber"))
CLOTH, LAMP, LAMP_CORE, DARK, TEAL, LEAF = "#d8c8a4", "#ffc060", "#fff0c8", "#3a2630", "#4f9a94", "#5f9a54"


# ---- Rests

def floors():
    rng = Random(1)
    shade = lambda color: mix(color, rng.choice(("#000000", "#ffd8a0")), rng.uniform(0, 0.06))

    def boards(color, seam):
        planks = [(rng.uniform(0, 40) + row % 3 * 90 + i * 288, row * 48, box(0, 2, 290, 44, shade(color)) + box(0, 0, 5, 48, seam) + rivets([(16, 14), (16, 34)], seam)) for row in range(12) for i in range(2)]
        return box(0, 0, 576, 576, seam) + "".join(box(0, row * 48 + 2, 576, 44, color) for row in range(12)) + wrapped(576, 0, planks, 300)
    desert.save("floor_rest", (0, 0, 576, 576), boards("#75553f", "#5e4436"))
    forest.save("floor_rest", (0, 0, 384, 384), box(0, 0, 384, 384, "#55503c") + "".join(bar(x + 2, y + 2, 92, 92, shade("#7c5842"), 16) for x in range(0, 384, 96) for y in range(0, 384, 96)))
    block = lambda: "".join(box(-47, -47 + i * 32, 94, 30, shade("#705040")) for i in range(3))
    station.save("floor_rest", (0, 0, 384, 384), box(0, 0, 384, 384, "#584038") + "".join(turned((x + y) // 96 % 2 * 90, x, y, block()) for x in range(48, 384, 96) for y in range(48, 384, 96)))
    cyber.save("floor_rest", (0, 0, 384, 384), "".join(box(x, y, 24.5, 24.5, "#604434" if y % 96 == 72 or (x + y // 96 * 168) % 384 == 0 else shade("#74543a")) for x in range(0, 384, 24) for y in range(0, 384, 24)))


def kettle(x, y):
    return moved(x, y, curve("M-16,-34 q16,-26 32,0", INK, 5) + rod("M20,-14 L38,-32", TEAL, 7) + path("M-26,0 Q-30,-38 0,-38 Q30,-38 26,0 z", TEAL))


def jar(x, y, color, high=30):
    return bar(x - 11, y - high, 22, high, color, 5) + bar(x - 8, y - high - 7, 16, 8, CLOTH, 2)


def furniture(region, color, goods):
    """Every rest has the same stall, sofa and rug, each in the colour of its region."""
    dark, light = mix(color, INK, 0.3), mix(color, "#fff0d0", 0.25)
    back = box(-150, -250, 300, 190, DARK) + box(-146, -232, 292, 160, "#8a5a38", BARE) + bar(-146, -164, 292, 11, WOOD, 2)
    jars = ((-116, AMBER, 30), (-86, LEAF, 22), (84, CLOTH, 26), (114, TEAL, 32))
    stall = back + "".join(jar(x, -164, mix(color, other, 0.6), high) for x, other, high in jars)
    stall += paired(bar(144, -260, 16, 200, WOOD)) + bar(-164, -76, 328, 78, WOOD_DARK) + "".join(groove(f"{x},-60 {x},-2", 3) for x in spread(5, 56)) + bar(-172, -98, 344, 36, "#d9a468", 6) + moved(0, -78, goods)
    for i in range(8):
        left, top = -184 + i * 46, -152 + i * 38
        stall += path(f"M{top},-316 h38 L{left + 46},-250 v12 a23,18 0 0 1 -46,0 v-12 z", (color, CLOTH)[i % 2])
    region.prop("stall", 384, 324, stall + groove("0,-222 0,-206"), ellipse(0, -196, 12, 13, LAMP) + circle(0, -196, 6, LAMP_CORE))

    sofa = paired(bar(104, -14, 18, 16, WOOD_DARK)) + bar(-126, -140, 252, 90, dark, 22) + "".join(bar(x - 54, -128, 108, 62, color, 14) + circle(x, -98, 3, INK, BARE) for x in (-55, 55)) + bar(-126, -46, 252, 36, dark, 6)
    sofa += "".join(bar(x - 54, -74, 108, 40, light, 10) for x in (-55, 55)) + paired(bar(106, -94, 36, 84, color, 13)) + turned(-16, -78, -88, bar(-24, -22, 48, 44, CLOTH, 9)) + turned(8, 70, -56, box(-13, -9, 26, 18, dark, stroked(INK, 2.5)))
    region.prop("sofa", 296, 148, sofa)

    wool, deep = mix(color, DARK, 0.35), mix(color, DARK, 0.58)
    rug = "".join(box(-312, y - 3, 624, 6, "#a8946c") for y in spread(22, 17)) + box(-294, -190, 588, 380, deep) + box(-274, -170, 548, 340, wool, stroked("#a8946c", 6)) + box(-230, -126, 460, 252, deep)
    diamond = lambda x, y, r, fill: polygon([(x - r * 1.4, y), (x, y - r), (x + r * 1.4, y), (x, y + r)], fill)
    rug += "".join(diamond(x, y, 10, "#a8946c") for x in spread(11, 48) for y in (-148, 148)) + diamond(0, 0, 112, wool) + diamond(0, 0, 70, "#94805c") + diamond(0, 0, 56, deep)
    region.save("decal_rug", (-314, -192, 628, 384), rug)


def hearths():
    stones = lambda angles: "".join(bar(x - 17, y - 40, 34, 26, "#8e8088", 9) for x, y in (on_floor(a, 52) for a in angles))
    fire = stones((3.5, 4.3, 5.1, 5.9)) + ellipse(0, -26, 44, 22, DARK) + rod("M-30,-20 L28,-36 M30,-20 L-26,-36", WOOD_DARK, 10) + stones((2.8, 0.35, 2, 1.15))
    desert.prop("hearth", 190, 190, rod("M-72,-16 L-66,-164 M72,-16 L66,-164", WOOD_DARK, 7) + rod("M-82,-154 H82", IRON, 5) + kettle(0, -104) + fire, below=24)

    stove = paired(bar(26, -16, 12, 18, IRON)) + path("M-34,-12 Q-70,-70 -22,-112 L-16,-156 H16 L22,-112 Q70,-70 34,-12 z", "#c07a50") + bar(-23, -166, 46, 15, "#d8966a") + path("M-30,-26 Q-36,-88 0,-90 Q36,-88 30,-26 z", DARK)
    forest.prop("hearth", 190, 176, stove + bar(50, -34, 40, 36, WOOD_DARK) + ellipse(70, -34, 20, 8, "#d9a468") + moved(70, -34, kettle(0, 0), 0.6))

    heater = paired(bar(40, -14, 14, 16, IRON)) + bar(-66, -104, 132, 94, "#857a78", 12) + bar(-66, -120, 132, 30, "#c8bea8", 10) + bar(-50, -86, 100, 64, DARK, 8) + curve("M66,-24 q26,4 18,22", INK, 4)
    station.prop("hearth", 190, 180, heater + kettle(0, -106))

    screen = bar(-44, -16, 88, 18, "#545084") + bar(-70, -128, 140, 116, "#9c97c0", 6) + box(-70, -128, 140, 22, "#a04c86") + box(-58, -98, 116, 76, DARK) + box(-40, -34, 80, 10, WOOD_DARK, BARE) + box(50, -123, 13, 12, CLOTH, stroked(INK, 2.5))
    cyber.prop("hearth", 190, 186, screen + kettle(0, -128))

    for frame in range(3):
        rng = Random(frame)
        tongues = [(-24, 0)] + [(x + rng.uniform(-3, 3), -high * rng.uniform(0.75, 1.1)) for x, high in ((-22, 34), (-11, 22), (0, 54), (10, 24), (20, 38))] + [(24, 0), (0, 5)]
        rest.save(f"prop_flame_{frame}", (-34, -66, 68, 76), "", polygon(tongues, "#ff9a3c") + polygon([(x * 0.5, y * 0.55) for x, y in tongues], LAMP_CORE))


def mats():
    """The one in the middle of the room is home-made, and each region has its own."""
    def save(region, shapes):
        region.save("decal_mat", (-360, -396, 720, 490), moved(0, -154, shapes))

    colors = ("#8a5848", "#a88c64", "#a88c64", "#5c7468", "#a88c64", "#8a5848", "#a88c64", "#a88c64", "#5c7468")
    save(desert, disc(342, DARK, 0, 6) + "".join(disc(radius, color) + stitches(radius - 17, (radius - 17) * FLAT, mix(color, DARK, 0.2), 9, radius // 6) for radius, color in zip(range(340, 30, -36), colors)))

    petals = lambda color, turn, reach: "".join(turned(turn + i * 22.5, 0, 0, path(f"M140,0 Q230,-84 {reach},0 Q230,84 140,0 z", color, stroked("#6e5636", 5))) for i in range(16))
    seeds = "".join(circle(*at(i * 2.4, 15.5 * math.sqrt(i)), 8, "#7a6444") for i in range(1, 96))
    save(forest, moved(0, 0, petals("#5c7448", 11, 352) + petals("#a88c4c", 0, 330) + circle(0, 0, 172, "#54423a") + seeds, 1, FLAT))

    stars = "".join(moved(x, y, plate("0,-20 6,-6 20,0 6,6 0,20 -6,6 -20,0 -6,-6", "#a89868")) for x, y in ((-250, -120), (-150, -150), (240, 130), (130, 150), (-270, 130), (270, -140)))
    hoop = lambda way: turned(-14, 0, 0, curve(way, "#a89868", 20))
    planet = hoop("M-230,0 a230,56 0 0 1 460,0") + ellipse(0, 0, 140, 116, "#96706c") + curve("M-112,-40 Q0,-30 96,-66 M-118,10 Q0,22 122,-22", "#80606a", 18) + hoop("M-230,0 a230,56 0 0 0 460,0")
    save(station, bar(-340, -204, 680, 420, DARK, 50) + bar(-340, -210, 680, 420, "#8a7c60", 50) + bar(-322, -192, 644, 384, "#404868", 42) + stars + planet)

    heart = ("  ooo   ooo  ", " oxxxo oxxxo ", "oxllxxoxxxxxo", "oxlxxxxxxxxxo", "oxxxxxxxxxxxo", " oxxxxxxxxxo ", "  oxxxxxxxo  ", "   oxxxxxo   ", "    oxxxo    ", "     oxo     ", "      o      ")
    wool = {"o": "#484470", "x": "#86587c", "l": "#b090a0"}
    knot = lambda color: box(0, 0, 50.5, 40.5, color) + groove("14,12 25,28 36,12", 5, mix(color, DARK, 0.2))
    save(cyber, "".join(moved(column * 50 - 325, row * 40 - 200, knot(wool[letter])) for row, letters in enumerate(heart) for column, letter in enumerate(letters) if letter != " "))


def rests():
    spanner = turned(-24, -70, -16, bar(-52, -7, 92, 14, STEEL) + path("M36,-20 h34 v12 h-18 v16 h18 v12 h-34 z", STEEL))
    furniture(desert, "#b8583c", spanner + bar(50, -44, 76, 46, TEAL, 6) + circle(72, -21, 13, GLASS) + groove("96,-30 116,-30") + groove("96,-16 116,-16") + groove("112,-44 128,-76"))
    basket = lambda x, color: "".join(circle(x + dx, y, 13, color) for dx, y in ((-18, -28), (18, -28), (0, -36))) + plate(f"{x - 38},-26 {x + 38},-26 {x + 30},2 {x - 30},2", WOOD)
    furniture(forest, "#c8a040", basket(-108, LEAF) + basket(108, "#8a6ab0"))
    bowl = lambda x: path(f"M{x - 22},-20 a22,22 0 0 0 44,0 z", CLOTH) + groove(f"{x},-20 {x + 20},-46", 3)
    furniture(station, "#3f8a94", bar(-140, -56, 76, 58, STEEL, 7) + bar(-146, -64, 88, 13, GUNMETAL) + bowl(66) + bowl(120))
    cookie = lambda x, y: circle(x, y, 19, "#d0a060") + rivets([(x - 7, y - 5), (x + 8, y - 2), (x - 1, y + 9)], DARK)
    furniture(cyber, "#5c80c8", cookie(-124, -16) + cookie(-86, -16) + cookie(-105, -46) + bar(60, -40, 76, 42, "#9c97c0", 3) + groove("82,-20 93,-10 114,-30", 6, "#3f7468"))

    rest.prop("table", 130, 110, bar(-8, -50, 16, 46, WOOD_DARK) + ellipse(0, -4, 28, 9, WOOD_DARK) + ellipse(0, -52, 56, 24, WOOD) + ellipse(0, -59, 56, 24, "#d9a468")
              + "".join(box(-24 + column * 12, -74 + row * 9, 12, 9, (DARK, CLOTH)[(row + column) % 2], BARE) for column in range(4) for row in range(3)) + bar(30, -78, 16, 20, TEAL, 3))
    cushion = lambda color: bar(-36, -20, 72, 48, mix(color, DARK, 0.5), 12) + bar(-36, -26, 72, 46, color, 12) + circle(0, -3, 3.5, mix(color, DARK, 0.5))
    slippers = "".join(turned(a, x, 4, ellipse(0, 0, 11, 22, "#b8a888") + path("M-12,0 a12,23 0 0 1 24,0 z", "#a86860")) for a, x in ((-12, 240), (24, 274)))
    rest.save("decal_cushions", (-50, -50, 350, 110), turned(-9, 0, -12, cushion("#b8a080")) + turned(12, 104, 16, cushion("#5f8a84")) + slippers)
    tail, body = rod("M30,-10 q22,2 12,12 h-40", STEEL, 7), path("M-34,0 Q-36,-42 4,-40 Q40,-38 36,0 z", STEEL)
    head = plate("-50,-28 -48,-48 -36,-36 -22,-36 -12,-48 -10,-28 -12,-2 -48,-2", "#b0bccc")
    cat = tail + body + head + groove("-42,-18 -35,-16", 3) + groove("-25,-16 -18,-18", 3)
    rest.prop("cat", 120, 56, cat + groove("6,-38 6,-24", 3, GUNMETAL) + groove("18,-35 18,-22", 3, GUNMETAL), below=14)

    sag = lambda x: 34 * math.sin(x % 240 / 240 * math.pi)
    wire = line([(x, sag(x)) for x in range(0, 721, 12)], INK, 4)
    flags = "".join(moved(x, sag(x), plate("-13,0 13,0 0,30", ("#c8705c", TEAL, CLOTH)[i % 3])) for i, x in enumerate(range(60, 720, 60)))
    rest.save("prop_garland", (-8, -10, 736, 84), wire + inked(flags, 3), "".join(circle(x, sag(x) + 8, 8, LAMP) + circle(x, sag(x) + 8, 4, LAMP_CORE) for x in range(30, 720, 60)))


# ---- Landing sites

def crater(rng, x, y, size, rim, pit):
    return polygon(blob(rng, size, size * 0.58, x, y, 14), rim) + polygon(blob(rng, size * 0.74, size * 0.38, x, y - 2, 12), pit)


def pads():
    rng = Random(5)
    target = "".join(ring(radius, color, 54) for radius, color in ((390, "#b8a688"), (290, "#9c5c44"), (190, "#b8a688"))) + disc(110, "#9c5c44")
    target += "".join(polygon(blob(rng, 70, 26, *on_floor(a, 380)), "#977a56") for a in (0.9, 3.5, 5))
    desert.centrepiece("pad", target + "".join(crater(rng, x, y, size, "#ad9068", "#66503f") for x, y, size in ((-410, 230, 92), (400, -230, 80), (330, 190, 62))))

    # It was the pride of the greenhouse.
    bed = disc(424, "#374c37", 0, 8) + "".join(sector(i * math.tau / 30 + 0.01, (i + 1) * math.tau / 30 - 0.01, 384, 420, rng.choice(("#8e967f", "#828c7c"))) for i in range(30)) + disc(380, "#54423a")
    for radius, count, color in ((336, 30, "#8fa8d8"), (262, 24, "#d8c8a0"), (188, 17, "#b088c0"), (114, 10, "#8fa8d8")):
        for x, y in (on_floor(i * math.tau / count, radius) for i in range(count)):
            bed += ellipse(x, y + 7, 25, 13, "#4e7a48") + "".join(circle(*at(k * 1.257, 9, x, y), 7, color) for k in range(5)) + circle(x, y, 4.5, "#c8a040")
    forest.centrepiece("pad", bed)

    teeth = "".join(sector(i * math.pi / 16, (i + 1) * math.pi / 16, 396, 432, "#b09850") for i in range(0, 32, 2))
    target = disc(384, "#5a6470") + ring(290, "#98a0a4", 12, ' stroke-dasharray="70 40"') + disc(200, "#3d4552") + ring(200, "#98a0a4", 8)
    bay = disc(440, "#30363f") + teeth + target
    station.centrepiece("pad", bay + plate("-74,70 74,70 92,346 -92,346", "#b09850") + plate("-64,70 64,70 81,346 -81,346", "#7c4468"))

    zone = bar(-420, -280, 840, 560, "#3c4c88", 40) + f'<rect x="-420" y="-280" width="840" height="560" rx="44" fill="none"{stroked("#8ca4e8", 12)} stroke-dasharray="48 30"/>\n'
    zone += paired(plate("270,-150 330,-150 330,-40 376,-40 300,44 224,-40 270,-40", "#566cb4") + line([(220, 50), (220, 90), (380, 90), (380, 50)], "#566cb4", 16))
    cyber.centrepiece("pad", zone + box(-300, 190, 600, 44, "#262250") + "".join(box(-292 + i * 28, 198, 22, 28, "#7a9cf0") for i in range(20)))


def landings():
    pads()
    landing.prop("beacon", 56, 44, ellipse(0, -4, 22, 10, IRON) + bar(-12, -30, 24, 26, GUNMETAL, 7), bar(-7, -26, 14, 14, LAMP, 4), 12)
    for frame in range(3):
        joints = [(10 + i * 27, -214 + i * i * (1.2, 2.6, 1.8)[frame] + 4 * math.sin(i * 1.6 + frame * 2.1) * (i > 0), 24 - i * 3.4) for i in range(5)]
        sock = "".join(polygon([(x, y - r), (nx, ny - nr), (nx, ny + nr), (x, y + r)], ("#d0803c", CLOTH)[i % 2]) for i, ((x, y, r), (nx, ny, nr)) in enumerate(zip(joints, joints[1:])))
        x, y, _ = joints[-1]  # it is a real one
        toe = moved(x, y, plate("0,-11 24,-8 30,26 12,32 6,12 0,11", "#d0803c"))
        landing.prop(f"windsock_{frame}", 310, 256, ellipse(0, -6, 28, 12, IRON) + bar(-6, -246, 12, 240, STEEL, 2) + toe + sock, below=12)

    cabin = plate("0,-36 14,-22 20,12 28,24 -28,24 -20,12 -14,-22", IRON, BARE)
    landing.prop("sign", 120, 204, bar(-6, -110, 12, 112, STEEL, 2) + turned(6, 0, -144, circle(0, 0, 52, "#b85c48") + circle(0, 0, 40, CLOTH, BARE) + moved(0, 2, cabin, 0.85) + line([(-29, -29), (29, 29)], "#b85c48", 9)))

    # The one before came down the other way round.
    hull, shaded = "#7c8498", "#646c84"
    wreck = paired(plate("88,-214 136,-248 156,-300 104,-284", GUNMETAL) + plate("128,-302 170,-306 174,-322 122,-320", IRON)) + plate("-44,-300 -58,-338 58,-338 44,-300", IRON)
    wreck += plate("-62,10 -106,-76 -120,-210 -106,-286 0,-298 106,-286 120,-210 106,-76 62,10", hull) + plate("0,10 0,-296 104,-284 118,-210 104,-76 60,10", shaded, BARE) + plate("-116,-170 -120,-212 120,-212 116,-170", "#b0703c")
    wreck += bar(-48, -150, 96, 66, GLASS, 10) + groove("-10,-148 4,-120 -14,-106 0,-86", 3, STEEL) + plate("50,-280 96,-276 104,-236 76,-250", "#8a5a48", BARE) + plate("-100,-110 -70,-96 -66,-50 -84,-44", "#8a5a48", BARE)
    rng = Random(7)
    rubble = "".join(polygon(blob(rng, r, r * 0.66, x, y, 7), color) for x, y, r, color in ((-96, -14, 36, "#6a6070"), (84, -16, 42, "#6a6070"), (-36, -6, 42, "#82788a"), (30, -2, 34, "#82788a"), (128, 0, 20, "#82788a"), (-134, 2, 17, "#82788a")))
    landing.save("prop_wreck", (-170, -380, 420, 416), inked(turned(11, -6, -14, wreck) + rubble, 4))


floors()
hearths()
mats()
rests()
landings()
