#!/usr/bin/env python3
"""Draws the nine places below the dungeon where somebody still keeps shop: for each a floor, and what stands on it.

Floors are dull and without ink; the furniture is duller than the people."""
import math
from random import Random

from plates import GLASS, GUNMETAL, IRON, STEEL, WOOD, WOOD_DARK, bar, groove, plate, write
from scenery import blob, box, disc, moved, on_floor, paired, ring, spread, turned
from svg import BARE, INK, at, circle, curve, document, ellipse, faint, inked, line, path, polygon, rod, stroked, view

SHADE, PAPER, LINEN = "#140f28", "#dcd2b8", "#c4b494"
TEAL, TEAL_DARK, PLUM, PLUM_DARK = "#4f9a94", "#3a7472", "#96587a", "#6e405c"
BRICK, BRICK_DARK, BRASS, BRASS_DARK = "#b0583a", "#843f2c", "#d8a848", "#a87c30"
SKY, NAVY, MOSS, CRUST, LAMP = "#6a94c0", "#3c5480", "#7a9a54", "#d09a54", "#ffe2a0"
CLOTHS = (TEAL, PLUM, BRASS, SKY, BRICK, MOSS)


def floor(name, shapes):
    write(f"Dungeon/Events/decal_{name}", document(view((-620, -350, 1240, 700)), shapes))


def prop(name, width, height, plates, glow=""):
    write(f"Dungeon/Events/prop_{name}", document(view((-width / 2 - 8, -height - 8, width + 16, height + 20)), inked(plates), glow))


def laid(width, height, color, cut=20):
    """A covering in the middle of the floor, with its shadow."""
    return f'<g{faint(0.25)}>{bar(-width / 2 - 8, -height / 2, width + 16, height + 14, SHADE, cut)}</g>' + bar(-width / 2, -height / 2, width, height, color, cut)


def dashed(color, width, dash="14 12"):
    return stroked(color, width) + f' stroke-dasharray="{dash}"'


def strewn(rng, count, draw, least=330, most=500):
    """Around the middle, where the person stands."""
    return "".join(turned(rng.uniform(-60, 60), *on_floor((i + rng.random()) * math.tau / count, rng.uniform(least, most)), draw(i)) for i in range(count))


def shelves(width, height, boards, color=WOOD_DARK, back="#3c3040"):
    """Things stand on its boards: each a height, and the shapes around 0."""
    plates = bar(-width / 2, -height, width, height, color, 6) + box(-width / 2 + 14, -height + 14, width - 28, height - 34, back)
    for y, things in boards:
        plates += moved(0, -y, things) + bar(-width / 2 + 6, -y, width - 12, 13, WOOD, 2)
    return plates


def table(width, height, color=WOOD):
    legs = paired(bar(width / 2 - 30, -height + 10, 18, height - 10, WOOD_DARK, 2))
    return legs + bar(-width / 2, -height - 34, width, 40, color, 6) + bar(-width / 2, -height, width, 16, WOOD_DARK, 3)


def cog(x, y, radius, color, hole=GLASS):
    teeth = [at((i + edge) * math.tau / 8, radius * reach, x, y) for i in range(8) for edge, reach in ((0, 0.76), (0.12, 1), (0.44, 1), (0.56, 0.76))]
    return polygon(teeth, color) + circle(x, y, radius * 0.3, hole)


def sack(x, color, mark, size=1.0):
    shapes = plate("-18,-112 -2,-104 20,-114 12,-88 -12,-88", color) + path("M-12,-90 H12 Q52,-62 46,-10 Q44,0 30,0 H-30 Q-44,0 -46,-10 Q-52,-62 -12,-90 z", color)
    return moved(x, 0, shapes + bar(-16, -94, 32, 11, WOOD_DARK, 3) + moved(0, -40, mark), size)


def tailor():
    """A quilt of everything that was left over, and shields on hangers."""
    rng = Random(1)
    patches = ("#6a5668", "#4e6c70", "#7c6c54", "#56607c", "#7c5850", "#62704f")
    shapes = laid(1000, 560, "#4a3e52")
    for row, y in enumerate(spread(5, 104)):
        for column, x in enumerate(spread(8, 120)):
            shapes += box(x - 58, y - 50, 116, 100, patches[(column + 2 * row) % 6])
            if rng.random() < 0.4:
                shapes += polygon([(x - 58, y - 50), (x + 58, y - 50), (x - 58, y + 50)], rng.choice(patches))
            shapes += box(x - 48, y - 40, 96, 80, "none", dashed(LINEN, 3, "9 9") + faint(0.35))
    tape = "M-590,190 C-470,90 -420,330 -260,290 S-40,250 120,306"
    shapes += curve(tape, "#a8945c", 22) + path(tape, "none", dashed("#5c4c38", 12, "3 17"))
    button = lambda i: circle(0, 3, 17, "#3c3444") + circle(0, 0, 17, "#94866c") + "".join(circle(x, y, 3, "#4a3e52") for x in (-5, 5) for y in (-5, 5))
    floor("tailor", shapes + strewn(rng, 6, button))

    def shield(x, color):
        return moved(x, 0, groove("0,-206 0,-184") + plate("0,-190 36,-170 -36,-170", WOOD) + plate("-38,-172 38,-172 38,-112 0,-66 -38,-112", color)
                     + turned(x / 6, 8, -132, box(-14, -14, 28, 28, LINEN) + groove("-20,0 -8,0 ") + groove("8,0 20,0") + groove("0,-20 0,-8") + groove("0,8 0,20")))
    stand = paired(bar(124, -214, 14, 206, GUNMETAL, 3) + bar(104, -14, 54, 14, IRON, 4))
    prop("shield_rail", 320, 220, stand + bar(-146, -218, 292, 14, STEEL, 4) + "".join(map(shield, spread(3, 80), (SKY, TEAL, PLUM))))

    def spool(x, y, color, size):
        thread = bar(-30, -70, 60, 58, color, 3) + "".join(groove(f"-28,{y} 28,{y - 7}", 2.5) for y in (-24, -38, -52))
        return moved(x, y, thread + bar(-40, -16, 80, 16, WOOD, 4) + bar(-40, -82, 80, 16, WOOD, 4), size)
    prop("spools", 170, 150, spool(-40, 0, PLUM, 1) + spool(42, 0, TEAL, 1) + spool(0, -82, BRASS, 0.8))

    pins = "".join(line([at(a, 20, 0, -130), at(a, 62, 0, -130)], STEEL, 4) + circle(*at(a, 64, 0, -130), 7, c) for a, c in zip((-2.7, -0.5, 0.2), CLOTHS))
    prop("dress_form", 150, 200, bar(-34, -14, 68, 14, WOOD_DARK, 5) + bar(-7, -76, 14, 64, WOOD_DARK, 2) + pins + bar(-11, -196, 22, 26, WOOD, 6)
         + plate("-48,-176 48,-176 54,-146 30,-106 40,-68 -40,-68 -30,-106 -54,-146", LINEN) + plate("-48,-176 -4,-176 -4,-112 -30,-106 -54,-146", GUNMETAL)
         + path("M14,-170 V-74", "none", dashed(INK, 3, "7 7")))


def alley():
    """A piece of a back street, brought along for the atmosphere."""
    rng = Random(2)
    shapes = polygon(blob(rng, 560, 316, corners=50, rough=0.06), "#34324a")
    for row, y in enumerate(spread(12, 48)):
        for x in spread(14 + row % 2, 76):
            if (x / 520) ** 2 + (y / 292) ** 2 < rng.uniform(0.85, 1.05):
                shapes += bar(x - 34, y - 20, 68, 40, rng.choice(("#4c4a64", "#54516c", "#47455e", "#5a5670")), 11)
    for x, y, size in ((-280, 130, 1), (330, 60, 0.7)):
        shapes += polygon(blob(rng, 130 * size, 52 * size, x, y), "#3e5478") + line([(x - 50 * size, y - 6), (x + 20 * size, y - 6)], "#7c94b4", 6)
    half = lambda i: path("M-20,0 A20,20 0 0 1 20,0 z", ("#8c6478", "#5c8c88", "#a08c58")[i % 3]) + ellipse(0, 0, 20, 6, "#2c2a3e")
    floor("alley", shapes + strewn(rng, 11, half, 220, 480))

    prop("street_lamp", 110, 320, plate("-30,0 30,0 16,-26 12,-70 -12,-70 -16,-26", IRON) + bar(-7, -236, 14, 170, IRON, 2) + bar(-30, -216, 60, 11, IRON, 4)
         + turned(-6, 4, -150, bar(-26, -32, 52, 64, PAPER, 2) + plate("-17,-4 -9,-6 -8,-20 8,-20 9,-6 17,-4", IRON) + groove("-14,10 14,10") + groove("-14,20 6,20"))
         + plate("-22,-232 22,-232 36,-290 -36,-290", IRON) + plate("-46,-288 46,-288 0,-318", GUNMETAL),
         plate("-15,-240 15,-240 26,-283 -26,-283", LAMP))

    def capsule(x, y, color):
        return turned(rng.uniform(-70, 70), x, y, circle(0, 0, 23, PAPER) + path("M-23,0 A23,23 0 0 0 23,0 z", color))
    heap = "".join(capsule(x - 20, y, rng.choice(CLOTHS)) for y, count in ((-176, 2), (-144, 3), (-112, 4)) for x in spread(count, 46))
    crate = bar(-124, -108, 208, 108, WOOD_DARK, 4) + "".join(bar(-128, y, 216, 28, WOOD, 3) for y in (-106, -70, -34))
    arrow = plate("-30,-84 -10,-84 -10,-56 6,-56 -20,-26 -46,-56 -30,-56", BRICK_DARK, BARE)  # this side up
    prop("capsules", 290, 204, heap + crate + arrow + capsule(116, -22, PLUM))

    prop("dustbin", 110, 150, plate("-42,-96 42,-96 35,0 -35,0", GUNMETAL) + "".join(groove(f"{x},-84 {x * 0.85},-12") for x in (-20, 0, 20))
         + box(-38, -114, 76, 18, "#1c1c2c") + turned(-9, 0, -118, bar(-14, -24, 28, 16, IRON, 4) + bar(-50, -13, 100, 16, STEEL, 6)),
         box(4, -109, 8, 8, "#b8ffd8") + box(20, -109, 8, 8, "#b8ffd8"))


def shrine():
    """Raked gravel, and a gate of pipes whose clock always says that it is time to go home."""
    rng = Random(3)
    gravel, furrow = "#746e6c", "#625c60"
    shapes = laid(1060, 590, "#54443e") + bar(-512, -277, 1024, 554, gravel, 12)
    shapes += "".join(curve(f"M-490,{y} q61,-14 122,0" + " t122,0" * 7, furrow, 6) for y in spread(17, 31))
    for x, y, radius in ((0, -60, 230), (-370, 150, 120), (380, 140, 105)):
        shapes += moved(x, y, disc(radius + 12, gravel) + "".join(ring(radius - step, furrow, 6) for step in (0, 36, 72)))
    for x, y in ((-370, 150), (380, 140)):
        shapes += moved(x, y, cog(0, 4, 44, "#4c4850", gravel) + cog(0, -4, 44, "#5c6458", "#4c4850"), 1, 0.7)
    for x, y in ((10, 130), (-24, 196), (14, 262)):
        shapes += polygon(blob(rng, 52, 25, x, y + 6), "#504a52") + polygon(blob(rng, 50, 24, x, y), "#8c8682")
    floor("shrine", shapes)

    post = bar(128, -300, 34, 300, BRICK, 4) + bar(118, -34, 54, 34, IRON, 5) + bar(122, -170, 46, 14, BRICK_DARK, 3)
    streamers = "".join(moved(x, -236 - abs(x) / 9, plate("-8,0 10,0 4,18 16,18 8,44 -10,44 -4,26 -16,26", PAPER)) for x in (-88, 88))
    clock = circle(0, -286, 37, BRASS) + circle(0, -286, 27, PAPER) + groove("0,-307 0,-286 8,-271", 5)
    prop("pipe_gate", 440, 350, paired(post) + bar(-186, -270, 372, 24, BRICK, 5) + streamers
         + path("M-214,-346 Q0,-312 214,-346 L204,-312 Q0,-284 -204,-312 z", BRICK_DARK) + clock)

    prop("stone_lantern", 110, 170, bar(-36, -18, 72, 18, GUNMETAL, 5) + bar(-15, -70, 30, 54, STEEL, 3) + bar(-38, -82, 76, 16, GUNMETAL, 5)
         + bar(-27, -126, 54, 46, STEEL, 3) + circle(0, -156, 10, STEEL) + plate("-54,-120 54,-120 16,-150 -16,-150", GUNMETAL), bar(-14, -114, 28, 26, LAMP, 3))

    slips = "".join(turned(rng.uniform(-24, 24), x + rng.uniform(-5, 5), y, bar(-7, -9, 14, 36, PAPER, 2)) for y in (-140, -92, -48) for x in spread(6, 28))
    prop("fortunes", 240, 200, paired(bar(90, -176, 16, 176, WOOD_DARK, 2)) + "".join(groove(f"-92,{y} 92,{y}", 4) for y in (-140, -92, -48)) + slips
         + plate("-120,-166 120,-166 96,-198 -96,-198", TEAL_DARK))


def kitchenette():
    """Nobody has done the dishes since the Company closed, and something has been out for a walk."""
    rng = Random(4)
    shapes = laid(1040, 580, "#484c54", 6)
    shapes += "".join(box(x - 42, y - 34, 84, 68, ("#7c7a6c", "#526864")[(row + column) % 2])
                      for row, y in enumerate(spread(8, 70)) for column, x in enumerate(spread(12, 85)) if rng.random() > 0.04)
    shapes += moved(0, -50, ring(270, "#a8944c", 24) + ellipse(0, 0, 270, 178, "none", dashed("#383440", 24, "30 34")))
    shapes += polygon(blob(rng, 170, 84, 20, -10), "#847838") + polygon(blob(rng, 110, 50, 30, -6), "#948440")
    shapes += "".join(ellipse(150 + 42 * i, 70 + 26 * i - 2.2 * i * i + 14 * (-1) ** i, 15, 9, "#948440") for i in range(10))
    floor("kitchenette", shapes)

    def mug(x, y, color):
        return turned(rng.uniform(-8, 8), x, y, circle(19, -16, 10, "none", stroked(INK, 5)) + bar(-17, -30, 34, 30, color, 4))
    doors = "".join(bar(x - 42, -86, 84, 74, TEAL, 4) + bar(x - 14, -76, 28, 8, STEEL, 2) for x in spread(3, 92))
    mugs = "".join(mug(x + rng.uniform(-5, 5), -118 - 29 * i, rng.choice(CLOTHS + (PAPER,))) for x, count in ((-108, 4), (-62, 2), (116, 3)) for i in range(count))
    prop("sink", 310, 240, bar(-144, -100, 288, 100, TEAL_DARK, 4) + doors + bar(-152, -134, 304, 40, LINEN, 6) + bar(-26, -127, 104, 25, GUNMETAL, 8)
         + rod("M56,-130 V-176 Q56,-194 36,-194 Q18,-194 18,-172", STEEL, 10) + mugs)

    prop("water_cooler", 90, 200, bar(-34, -112, 68, 112, LINEN, 6) + bar(-20, -92, 40, 42, IRON, 4) + bar(-7, -92, 14, 16, SKY, 2)
         + path("M-12,-112 L-36,-132 V-184 Q-36,-198 -20,-198 H20 Q36,-198 36,-184 V-132 L12,-112 z", SKY)
         + plate("-18,-156 -4,-166 10,-158 20,-166 20,-146 10,-153 -4,-146", BRASS) + circle(-10, -158, 2, INK, BARE))


def lost_property():
    """The best-kept carpet of the Works, between all that nobody came back for."""
    rng = Random(5)
    shapes = laid(1040, 570, "#3e4660") + bar(-498, -263, 996, 526, "#525c7c", 10)
    shapes += "".join(polygon([(x - 52, 250), (x, -250), (x + 52, 250)], "#5c6788") for x in spread(9, 108))
    shapes += path("M-520,150 H-180 M180,150 H520", "none", dashed("#a89c6c", 12, "44 26"))
    shapes += paired(ellipse(24, 140, 15, 26, "#a89c6c") + ellipse(24, 180, 12, 11, "#a89c6c"))
    sock = lambda i: (path("M-10,-30 H10 V4 L32,12 Q38,30 18,28 L-10,16 z", ("#8c6478", "#5c8c88", "#a08c58")[i % 3]) + box(-10, -30, 20, 9, "#a8a090")
                      if i % 2 else plate("-22,-11 12,-11 24,0 12,11 -22,11", "#a8a090") + circle(11, 0, 3, "#525c7c"))
    floor("lost_property", shapes + strewn(rng, 10, sock, 400, 540))

    def tag(x, y):
        return turned(20, x, y, groove("0,-10 0,2", 2.5) + plate("0,0 8,7 8,24 -8,24 -8,7", PAPER))
    hat = bar(-22, -40, 44, 34, IRON, 7) + bar(-36, -11, 72, 11, IRON, 4) + tag(26, -26)
    head = groove("0,-40 0,-52", 4) + bar(-28, -42, 56, 42, STEEL, 8) + groove("-17,-22 -7,-22", 4) + groove("7,-22 17,-22", 4) + tag(28, -24)
    boot = plate("-22,-50 6,-50 6,-24 32,-16 32,0 -22,0", BRASS_DARK) + tag(-20, -34)
    bear = paired(circle(15, -50, 8, WOOD)) + ellipse(0, -13, 21, 14, WOOD) + circle(0, -36, 17, WOOD) + paired(circle(6, -38, 2.5, INK, BARE))
    case = lambda color: bar(-12, -50, 24, 14, IRON, 3) + bar(-38, -42, 76, 42, color, 6) + paired(groove("22,-41 22,-1"))
    row = lambda *things: "".join(moved(x, 0, thing) for x, thing in zip(spread(3, 86), things))
    prop("lost_shelves", 290, 250, shelves(290, 244, ((172, row(hat, bear, boot)), (98, row(case(TEAL), head, hat)), (24, row(boot, case(PLUM), case(SKY))))))

    def umbrella(angle, color):
        return turned(angle, angle * 0.9, -40, rod("M0,-70 V-116 q0,-14 12,-14 q11,0 11,12", WOOD, 5) + plate("-15,-88 0,-80 15,-88 4,10 -4,10", color))
    prop("umbrellas", 150, 180, umbrella(-17, PLUM) + umbrella(16, SKY) + umbrella(0, MOSS) + bar(-36, -70, 72, 70, BRASS_DARK, 6) + bar(-41, -76, 82, 14, BRASS, 4))


def hall_of_honour():
    """A red carpet, and the portraits of all who were ever Employee of the Month."""
    gold = "#9c8448"
    shapes = laid(1060, 570, "#3c3848", 60) + bar(-510, -265, 1020, 530, "#56505e", 52)
    shapes += "".join(polygon([(x - 56, y), (x, y - 40), (x + 56, y), (x, y + 40)], "#625c6a") for y in spread(6, 80) for x in spread(8, 112))
    shapes += box(-112, -40, 224, 380, gold) + moved(0, -70, disc(262, gold) + disc(248, "#743844")) + box(-100, -40, 200, 380, "#743844")
    leaves = "".join(turned(math.degrees(a) - 90 + lean, *on_floor(a, 196 + lean / 2.4), ellipse(0, 0, 22, 8, gold))
                     for a in (1.2 - i * 0.27 for i in range(9)) for lean in (-32, 32))
    floor("hall_of_honour", shapes + moved(0, -70, paired(leaves)) + "".join(box(x - 3, 338, 6, 12, gold) for x in spread(14, 16)))

    face = plate("-34,40 -26,18 26,18 34,40", BRASS_DARK) + bar(-22, -30, 44, 48, BRASS, 11) + paired(groove("6,-12 13,-12", 4)) + bar(-13, 0, 26, 9, PAPER, 3)
    prop("portrait", 130, 220, paired(plate("6,-216 18,-216 52,0 38,0", WOOD_DARK)) + bar(-58, -198, 116, 134, BRASS_DARK, 8) + box(-44, -184, 88, 104, PLUM_DARK)
         + moved(0, -120, face) + bar(-64, -68, 128, 13, WOOD, 3))

    post = bar(52, -12, 44, 12, BRASS_DARK, 4) + bar(68, -84, 12, 74, BRASS, 2) + circle(74, -92, 13, BRASS)
    prop("rope", 200, 110, rod("M-72,-76 Q0,-8 72,-76", "#96404c", 11) + paired(post))


def drawing_office():
    """One plan has outgrown the table, and the basket those that came before."""
    rng = Random(6)
    blue, faded, chalk = "#3c5684", "#476292", "#93a8c8"
    shapes = laid(1020, 570, blue, 4) + "".join(line([(x, -280), (x, 280)], faded, 3) for x in spread(17, 60)) + "".join(line([(-505, y), (505, y)], faded, 3) for y in spread(10, 60))
    shapes += box(-486, -261, 972, 522, "none", stroked(chalk, 4)) + box(290, 180, 196, 81, blue, stroked(chalk, 4)) + groove("308,206 440,206", 6, chalk) + groove("308,234 390,234", 6, chalk)
    kettle = "M-70,60 L-54,-40 H54 L70,60 z M-40,-40 Q0,-110 40,-40 M62,10 L116,-40 L122,-24 L68,40 M-40,60 L-56,110 H-26 M40,60 L56,110 H86"
    shapes += moved(-310, 90, path(kettle, "none", stroked(chalk, 5)) + groove("-110,-76 -110,110", 3, chalk) + groove("-122,-76 -98,-76", 3, chalk) + groove("-122,110 -98,110", 3, chalk))
    shapes += f'<g{stroked(chalk, 5)}>{cog(300, 50, 72, "none", "none")}{cog(404, -14, 50, "none", "none")}</g>'
    shapes += moved(0, -60, ellipse(0, 0, 210, 138, "none", dashed(chalk, 4, "22 14"))) + moved(90, 190, ring(42, "#6c6060", 8))
    shapes += "".join(bar(x - 17, -300, 34, 600, "#50699a", 12) for x in (-516, 516))
    ball = lambda i: polygon(blob(rng, 20, 16, 0, 5, 8, 0.4), "#30405e") + polygon(blob(rng, 19, 17, 0, 0, 8, 0.5), "#aaa694") + groove("-8,-5 2,1 -2,9", 2, "#7c7a70")
    floor("drawing_office", shapes + strewn(rng, 9, ball, 400, 500))

    sums = (curve("M-108,-190 q10,-22 20,0 t20,0 t20,0 M-30,-196 h22 M-30,-184 h22 M-108,-150 h50 M-84,-166 v-2 M-104,-128 q20,-18 40,0 M-40,-140 h50 l-12,-10 m12,10 l-12,10", PAPER, 4)
            + curve("M34,-150 h72 q-4,40 -36,40 q-32,0 -36,-40 M54,-164 q-8,-12 0,-22 t0,-20 M84,-164 q-8,-12 0,-22 t0,-20", PAPER, 4))  # the answer is soup
    prop("blackboard", 300, 240, paired(bar(104, -90, 16, 82, WOOD_DARK, 2) + bar(84, -13, 56, 13, WOOD_DARK, 4)) + bar(-144, -236, 288, 156, WOOD, 6)
         + box(-130, -222, 260, 126, "#34504c") + sums + bar(-150, -88, 300, 12, WOOD_DARK, 3))

    prop("drawing_board", 230, 230, paired(plate("50,-70 66,-70 84,0 66,0", GUNMETAL)) + plate("-92,-170 92,-170 108,-60 -108,-60", WOOD) + plate("-74,-158 60,-158 70,-76 -84,-76", NAVY)
         + curve("M-50,-96 v-40 h44 l24,40 z", PAPER, 3) + rod("M86,-168 L100,-212 L40,-216", GUNMETAL, 6) + plate("48,-228 22,-226 2,-194 56,-192", TEAL),
         ellipse(29, -189, 15, 6, LAMP))

    paper = "".join(polygon(blob(rng, 21, 19, x, y, 8, 0.5), PAPER) for x, y in ((4, -128), (-14, -104), (20, -102), (-26, -78), (0, -80), (28, -76)))
    prop("waste_basket", 110, 156, paper + plate("-42,-72 42,-72 32,0 -32,0", GUNMETAL) + "".join(groove(f"{x},-62 {x * 0.8},-10") for x in spread(4, 17)))


def post_office():
    """An envelope for a floor, scorched where the post leaves."""
    rng = Random(7)
    paper, fold = "#827a6c", "#6e665c"
    shapes = laid(1040, 580, paper, 6)
    for i, x in enumerate(spread(13, 78)):
        shapes += "".join(polygon([(x - 18, y), (x + 32, y), (x + 18, y + 26), (x - 32, y + 26)], ("#84504c", "#4c6084")[i % 2]) for y in (-286, 260))
    for i, y in enumerate(spread(7, 72)):
        shapes += "".join(polygon([(x, y - 14), (x + 26, y - 28), (x + 26, y + 14), (x, y + 28)], ("#84504c", "#4c6084")[i % 2]) for x in (-516, 490))
    shapes += groove("-484,-254 0,70 484,-254", 7, fold) + groove("-484,254 -150,-30", 7, fold) + groove("484,254 150,-30", 7, fold)
    stamp = box(-66, -56, 132, 112, "#9c9482", dashed(paper, 12, "10 10")) + box(-50, -40, 100, 80, "#567472") + circle(-2, 8, 22, "#3c4450") + curve("M10,-10 q6,-20 24,-18", "#9c9482", 5)
    shapes += turned(7, 360, 140, stamp) + moved(270, 170, ring(64, "#504a50", 5)) + "".join(curve(f"M60,{y} q24,-14 48,0 t48,0 t40,0", "#504a50", 5) for y in (150, 172, 194))
    shapes += polygon([on_floor(i * math.pi / 13, rng.uniform(210, 280) if i % 2 else 150) for i in range(26)], SHADE, faint(0.22) + ' transform="translate(0 -60)"')
    letter = lambda i: bar(-26, -17, 52, 34, "#a8a08c", 2) + groove("-22,-13 0,4 22,-13", 3, fold)
    floor("post_office", shapes + strewn(rng, 8, letter, 380, 560))

    def holes():
        mail = "".join(turned(rng.uniform(-12, 12), x + 6 * i, -17, bar(-17, -16, 34, 32, rng.choice((PAPER, LINEN)), 1)) for x in spread(4, 65) for i in range(rng.randrange(3)))
        return mail + "".join(bar(x - 5, -46, 10, 46, WOOD, 1) for x in spread(3, 65))
    pigeon = plate("-38,-22 -16,-26 -16,-8", GUNMETAL) + ellipse(0, -17, 24, 17, STEEL) + plate("26,-42 40,-36 26,-32", BRASS) + circle(17, -37, 13, STEEL) + circle(20, -39, 2.5, INK, BARE)
    prop("pigeonholes", 290, 270, shelves(286, 212, [(y, holes()) for y in (152, 88, 24)]) + moved(70, -212, pigeon))

    def parcel(x, y, width, height, color):
        return moved(x, y, curve(f"M0,{-height} q-4,-18 14,-22", LINEN, 5) + bar(-width / 2, -height, width, height, color, 4)
                     + groove(f"0,{-height} 0,0", 4, WOOD_DARK) + groove(f"{-width / 2},{-height / 2} {width / 2},{-height / 2}", 4, WOOD_DARK) + box(9, -height + 7, 18, 13, PAPER, BARE))
    prop("parcels", 190, 170, parcel(-42, 0, 96, 74, WOOD) + parcel(50, 0, 80, 56, CRUST) + parcel(-30, -74, 72, 60, CRUST), circle(-14, -157, 6, LAMP))
    prop("parcel", 80, 90, parcel(0, 0, 72, 60, CRUST), circle(16, -83, 7, LAMP))
    prop("mail_sack", 110, 120, sack(0, SKY, bar(-20, -14, 40, 28, PAPER, 2) + groove("-17,-11 0,3 17,-11", 2.5)))


def bakery():
    """Tiles under flour, and the night's batch cooling."""
    rng = Random(8)
    flour = "#b0a898"
    shapes = laid(1040, 580, "#4e3a38", 30)
    for row, y in enumerate(spread(10, 55)):
        shapes += "".join(bar(x - 47, y - 24, 94, 48, rng.choice(("#7c5444", "#845c48", "#744e42")), 6) for x in spread(10 - row % 2, 100))
    for x, y, size in ((0, -40, 1.5), (-350, 130, 0.8), (340, -120, 0.7)):
        shapes += polygon(blob(rng, 190 * size, 104 * size, x, y), flour, faint(0.22)) + polygon(blob(rng, 130 * size, 70 * size, x, y), flour, faint(0.26))
    shapes += "".join(ellipse(-250 + 52 * i, 170 + 9 * i + 15 * (-1) ** i, 17, 10, flour, faint(0.5 - i * 0.04)) for i in range(11))
    floor("bakery", shapes + strewn(rng, 6, lambda i: moved(0, 0, cog(0, 0, 20, "#a47c4c", "#744e42"), 1, 0.75), 380, 480))

    loaf = path("M-36,0 Q-42,-38 0,-38 Q42,-38 36,0 z", CRUST) + "".join(groove(f"{x - 4},-18 {x + 4},-30", 3.5, WOOD_DARK) for x in spread(3, 17))
    helmet = path("M-30,0 V-22 Q-30,-50 0,-50 Q30,-50 30,-22 V0 z", CRUST) + bar(-12, -30, 42, 13, GLASS, 3)
    bolt = turned(-14, 0, -17, bar(-22, -9, 58, 18, CRUST, 4) + bar(-38, -17, 22, 34, CRUST, 5) + "".join(groove(f"{x},-8 {x + 4},8") for x in (0, 11, 22)))
    ring_cake = cog(0, -27, 28, CRUST)
    row = lambda *things: "".join(moved(x, 0, thing) for x, thing in zip(spread(3, 86), things))
    awning = "".join(path(f"M{x - 22},-268 h44 v30 q-22,22 -44,0 z", (PAPER, BRICK)[i % 2]) for i, x in enumerate(spread(7, 44)))
    prop("bread_rack", 310, 270, shelves(290, 244, ((164, row(loaf, ring_cake, loaf)), (94, row(helmet, bolt, helmet)), (24, row(ring_cake, loaf, bolt)))) + awning)

    prop("kneading_table", 230, 150, table(220, 62) + moved(-36, -82, cog(0, 0, 46, PAPER, WOOD), 1, 0.45)
         + turned(-16, 52, -96, bar(-54, -5, 108, 10, WOOD_DARK, 4) + bar(-36, -12, 72, 24, CRUST, 6)))
    prop("flour", 170, 120, sack(-34, LINEN, cog(0, 0, 19, TEAL_DARK, LINEN)) + sack(42, PAPER, cog(0, 0, 19, TEAL_DARK, PAPER), 0.78))


for place in (tailor, alley, shrine, kitchenette, lost_property, hall_of_honour, drawing_office, post_office, bakery):
    place()
