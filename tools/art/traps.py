#!/usr/bin/env python3
"""Draws the traps of the four regions and the scenery beside them into content/art."""
import math
from random import Random

from plates import *
from svg import BARE, INK, at, circle, ellipse, faint, inked, line, path, polygon, ring, save, star

HAZARD, RUST, RUST_DARK = "#d9a83e", "#a8532a", "#6e3a30"
THREAT, THREAT_RIM, THREAT_CORE = "#ff4f5e", "#b02844", "#ffe6dc"
SLAB, SLAB_DARK, SLAB_LIGHT, VOID, PINK = "#4f4a92", "#3a3570", "#7a74c4", "#0d0b20", "#ff5ab0"
STONE, STONE_DARK, STONE_LIGHT, MOSS, MOSS_DARK = "#8b9482", "#616b5e", "#b0b7a2", "#7fae4a", "#557f3c"


def rect(x, y, width, height, fill, more=""):
    return f'<rect x="{x:g}" y="{y:g}" width="{width:g}" height="{height:g}" fill="{fill}"{more}/>\n'


def moved(shapes, x=0, y=0, turn=0, scale=1):
    return f'<g transform="translate({x:g},{y:g}) rotate({turn:g}) scale({scale:g})">{shapes}</g>\n'


def hoop(half, top, bottom, fill, bulge=11):
    """A piece of an upright cylinder."""
    return path(f"M{-half},{top} A{half},{bulge} 0 0 0 {half},{top} V{bottom} A{half},{bulge} 0 0 1 {-half},{bottom} Z", fill)


def hazard_ring(inner, outer, count, color=HAZARD):
    step = math.tau / count
    stripes = "".join(polygon([at(i * step, inner), at((i + 0.5) * step, inner), at((i + 0.75) * step, outer),
                               at((i + 0.25) * step, outer)], color) for i in range(count))
    return ring((inner + outer) / 2, "#2c2838", outer - inner) + stripes + ring(outer, INK, 4) + ring(inner, INK, 3)


def bolt(rng, start, end, joints, sway):
    (x0, y0), (x1, y1) = start, end
    return [start] + [(x0 + (x1 - x0) * i / joints + rng.uniform(0.3, 1) * sway * (-1) ** i,
                       y0 + (y1 - y0) * (i + rng.uniform(-0.3, 0.3)) / joints) for i in range(1, joints)] + [end]


def live(points, width):
    return line(points, THREAT_RIM, width) + line(points, THREAT, width * 0.65) + line(points, THREAT_CORE, width * 0.28)


# ---- Desert

def drum():
    def body(lid):
        flame = path("M0,-70 Q14,-54 11,-44 Q8,-35 0,-35 Q-9,-35 -11,-44 Q-12,-52 -5,-58 Q-3,-50 0,-52 Q3,-58 0,-70 Z", INK, BARE)
        return (hoop(39, -96, -10, "#d8642c") + hoop(39, -36, -10, RUST) + hoop(42, -86, -78, "#ec8a48") + hoop(42, -30, -22, "#c05a2c")
                + plate("0,-76 26,-49 0,-22 -26,-49", AMBER) + moved(flame, 0, 3) + lid)
    box = (-52, -150, 104, 158)
    lid = ellipse(0, -96, 39, 13, "#ec8a48") + ellipse(0, -96, 29, 8, RUST)
    save("trap_drum", box, inked(body(lid + bar(8, -107, 16, 12, STEEL, 3))))
    for frame in range(2):
        jet = star(Random(frame), 24 + 6 * frame, 7, 0.45, 16, -120, 0.7)
        save(f"trap_drum_lit_{frame}", box, inked(body(lid)),
             polygon(jet, FIRE) + polygon([(16 + (x - 16) * 0.6, -116 + (y + 120) * 0.6) for x, y in jet], YELLOW) + circle(16, -110, 5, "#fff6d8"))
    save("trap_drum_foot", (-46, -44, 92, 52), inked(
        ellipse(0, -14, 35, 11, "#3a2a30") + path("M-36,-26 L-26,-12 L-18,-28 L-6,-8 L6,-20 L16,-8 L26,-32 L36,-18 V-10 A36,10 0 0 1 -36,-10 Z", RUST_DARK)))
    save("trap_drum_lid", (-34, -20, 68, 40), inked(ellipse(0, 0, 30, 14, "#ec8a48") + ellipse(0, 0, 20, 8, RUST)))
    save("trap_drum_scrap", (-22, -18, 44, 36), inked(plate("-17,-8 -2,-14 3,-5 17,-9 12,12 -12,9", "#d8642c")))


def sandbags():
    def bag(x, y, turn=0, color="#c2a574", is_torn=False):
        shape = path("M-24,-11 Q0,-19 24,-11 L29,-15 L27,0 L29,13 L24,10 Q0,17 -24,10 L-29,13 L-27,0 L-29,-15 Z", color)
        mark = plate("-8,-7 2,-2 10,-8 7,6 -5,7", "#e6cf98") if is_torn else groove("-14,-2 -4,0 6,-1", 3, "#8f744e")
        return moved(shape + mark, x, y, turn)
    dark, patched = "#a08558", "#7f9a8c"
    back = bag(-22, -52, -3, dark) + bag(23, -52, 4, dark)
    foot = bag(-23, -14, 2, dark) + bag(23, -14, -2)
    spill = path("M-6,-14 Q8,-30 18,-12 L38,4 L-22,4 Z", "#d9bd86")
    stages = [back + bag(0, -90, 3, patched) + bag(-22, -70, -4) + bag(23, -70, 3) + foot + bag(-25, -36, -4) + bag(24, -36, 5, dark) + bag(0, -54, -2),
              back + bag(20, -68, 14, patched, True) + foot + bag(-25, -36, -4, is_torn=True) + bag(24, -36, 5, dark) + bag(-8, -56, -12),
              bag(10, -40, 8, dark) + foot + bag(-16, -34, -16, patched, True) + spill]
    for stage, shapes in enumerate(stages):
        save(f"trap_sandbags_{stage}", (-60, -112, 120, 122), inked(shapes))
    save("trap_sandbag", (-28, -18, 56, 36), inked(moved(bag(0, 0, is_torn=True), scale=0.8)))
    rng = Random(3)
    save("decal_sand_spilt", (-70, -40, 140, 80), "".join(
        polygon([(x, y * 0.55) for x, y in star(rng, reach, 8, 0.8)], color, faint(0.7)) for reach, color in ((64, "#b39868"), (38, "#d0b680"))))


def hammer():
    """A mallet from the fairground, with a washing machine's drum for a head."""
    save("trap_hammer_stand", (-56, -96, 112, 106), inked(
        bar(-50, -26, 100, 30, IRON, 6) + plate("-38,-24 -16,-78 16,-78 38,-24", "#4f9a94") + plate("-38,-24 -31,-42 31,-42 38,-24", "#3a7370")
        + polygon([at(math.tau * i / 24, 29 if i % 4 < 2 else 22, 0, -58) for i in range(24)], HAZARD) + circle(0, -58, 10, IRON)
        + circle(-38, -11, 5, STEEL) + circle(38, -11, 5, STEEL)))
    stripes = "".join(plate(f"{x},40 {x + 16},40 {x + 6},58 {x - 10},58", "#2c2838", BARE) for x in (158, 188, 218))
    save("trap_hammer_arm", (-62, -76, 316, 152), inked(
        bar(-56, -20, 36, 40, GUNMETAL, 8) + bar(-24, -10, 180, 20, WOOD, 4) + bar(50, -13, 14, 26, IRON, 3) + bar(128, -16, 22, 32, IRON, 4)
        + bar(146, -58, 92, 116, STEEL, 8) + rect(146, 38, 92, 20, HAZARD) + stripes + bar(140, 56, 104, 14, IRON, 4) + bar(140, -70, 104, 16, GUNMETAL, 4)
        + circle(192, -8, 30, GUNMETAL) + circle(192, -8, 20, GLASS) + path("M178,-4 Q186,-14 194,-6 T208,-8 Q206,10 192,10 Q180,8 178,-4 Z", "#c2476a", BARE)))
    dents = "".join(line([at(angle, 14), at(angle + 0.2, 40), at(angle, 62)], "#4a4258", 4) for angle in (0.4, 1.9, 3.3, 4.9))
    bolts = "".join(circle(*at(math.tau * i / 8, 88), 6, "#3d3848") for i in range(8))
    save("decal_anvil", (-136, -136, 272, 272), circle(0, 0, 128, "#6b6270") + hazard_ring(106, 130, 14) + ring(72, "#564e60", 6)
         + circle(0, 0, 30, "#564e60") + dents + bolts)


def pits():
    """Each has the face of its far wall, which fades into the depth, and a rim for all four sides."""
    def fading(depth):
        return (f'<defs><linearGradient id="f" x1="0%" y1="0%" x2="0%" y2="100%"><stop offset=".1" stop-color="{depth}" stop-opacity=".15"/>'
                f'<stop offset=".97" stop-color="{depth}" stop-opacity="1"/></linearGradient></defs>' + rect(-336, 0, 672, 240, "url(#f)"))
    box, deep = (-336, 0, 672, 240), "#1c1424"
    rng, face = Random(8), rect(*box, "#a27458")
    for top, color in ((34, "#8a5f4c"), (66, "#9a6a50"), (98, "#74504a"), (142, "#8a5f4c"), (180, "#5e4246")):
        edge = [(x, top + (rng.uniform(-9, 9) if abs(x) < 336 else 0)) for x in range(-336, 337, 42)]
        face += polygon(edge + [(336, 240), (-336, 240)], color) + line(edge, "#3f3140", 3)
    face += "".join(line(bolt(rng, (x, 10), (x + 8, rng.randint(70, 170)), 4, 9), "#3f3140", 4) for x in (-190, -20, 120, 290))
    face += inked(bar(-290, 48, 52, 26, "#4f9a94") + ellipse(-238, 61, 9, 14, GLASS) + moved(ring(19, "#2c2838", 13), -96, 104)
                  + moved(bar(-24, -30, 48, 60, "#b9b1b4") + groove("-24,-8 24,-8") + groove("14,-22 14,-15"), 206, 88, 18), 3)
    face += "".join(line([(x, -4), (x, 168)], "#c9a878", 5) for x in (28, 64)) + "".join(line([(28, y), (64, y + 2)], "#c9a878", 5) for y in (24, 52, 80, 136))
    save("decal_pit_desert_face", box, face + fading(deep))
    save("decal_pit_desert_depth", (-144, -144, 288, 288), rect(-144, -144, 288, 288, deep) + "".join(
        polygon([(px, y + (py - y) * 0.5) for px, py in star(rng, reach, 5, 0.7, x, y)], "#241a2e")
        for x, y, reach in ((-80, -60, 34), (70, 30, 46), (-40, 100, 24), (90, -110, 20))))
    edge = [(-144, 6), (-118, 19), (-100, 3), (-62, 9), (-44, 0), (-8, 21), (16, 14), (30, 2), (76, 12), (104, 0), (144, 6)]
    cracks = "".join(line(points, "#5a4238", 3) for points in ([(-100, 2), (-106, -10), (-98, -21)], [(30, 1), (40, -9), (36, -18)], [(104, 0), (112, -14)]))
    save("decal_pit_desert_rim", (-144, -24, 288, 48), polygon(edge + [(144, -6), (-144, -6)], "#9a7855")
         + line([(x, y - 6) for x, y in edge], "#c2a070", 6) + line(edge, INK, 5) + cracks)

    # The desktop is one slab thick, and drips away in blocks.
    face = rect(*box, VOID)
    for x in range(-336, 336, 48):
        length = 40 + 32 * rng.choice((0, 0, 1, 1, 2, 3))
        face += rect(x, 0, 48, length, rng.choice((SLAB, SLAB_DARK, SLAB_DARK))) + rect(x, 0, 4, length, "#2a2558") + rect(x, length - 5, 48, 5, "#a8489a")
        face += rect(x + 12, length + rng.randint(18, 50), 22, 22, SLAB) if rng.random() < 0.5 else ""
    save("decal_pit_cyber_face", box, face + rect(-336, 0, 672, 26, SLAB) + rect(-336, 26, 672, 4, "#2a2558") + fading(VOID))
    save("decal_pit_cyber_depth", (-144, -144, 288, 288), rect(-144, -144, 288, 288, VOID) + "".join(
        rect(x, y, size, size, "#241f4c") for x, y, size in ((-110, -90, 14), (-30, 10, 8), (70, -50, 11), (100, 90, 6), (-80, 100, 10), (20, -120, 6))))
    steps = [(x + wide, y) for x, y in zip(range(-144, 144, 36), (2, 18, 18, 2, -8, 10, 20, 2)) for wide in (0, 36)]
    save("decal_pit_cyber_rim", (-144, -24, 288, 48), polygon([(-144, -14)] + steps + [(144, -14)], "#393b60")
         + line(steps, INK, 7) + line([(x, y - 5) for x, y in steps], "#b4aef0", 5))


# ---- Forest

def sap():
    reaches = (140, 132, 104, 112, 146, 138, 108, 122, 128, 100, 118, 150, 134, 106, 126, 142, 112, 98, 130, 124, 108, 120)
    edge = [at(math.tau * i / len(reaches), reach) for i, reach in enumerate(reaches)]

    def blob(scale, y=0):
        points = [(px * scale, py * scale + y) for px, py in edge]
        middles = [((a[0] + b[0]) / 2, (a[1] + b[1]) / 2) for a, b in zip(points, points[1:] + points[:1])]
        return f"M{middles[-1][0]:.0f},{middles[-1][1]:.0f} " + " ".join(
            f"Q{p[0]:.0f},{p[1]:.0f} {m[0]:.0f},{m[1]:.0f}" for p, m in zip(points, middles)) + " Z"
    drops = "".join(ellipse(*at(angle, reach), size * 1.3, size, "#96601c") for angle, reach, size in ((0.72, 142, 10), (2.55, 140, 12), (4.85, 134, 9), (5.7, 146, 7)))
    gloss = (line([(-84, -22), (-70, -48), (-44, -62)], "#e8c070", 8) + line([(-26, -68), (-20, -69)], "#e8c070", 8)
             + line([(28, 92), (44, 98), (56, 92)], "#d0a048", 6) + line([(96, -6), (112, -2)], "#d0a048", 6))
    pool = inked(path(blob(1), "#5e3818") + drops, 4) + path(blob(0.94, 5), "#96601c") + path("M-70,10 Q-50,-40 10,-30 Q70,-50 84,4 Q60,70 4,56 Q-60,74 -70,10 Z", "#a87020") + gloss
    boot = moved(plate("-12,-44 12,-44 11,-16 30,-10 30,0 -13,0", "#4f7a94") + bar(-15, -50, 30, 10, "#6f9ab4", 3), 44, 30, 14)
    stuck = ellipse(52, 33, 32, 10, "#6e4218") + inked(boot + path("M-72,40 Q-56,18 -34,34 Q-50,54 -72,40 Z", MOSS_DARK), 3)
    for frame in range(6):
        bubbles = ""
        for i, (x, y) in enumerate(((-48, -14), (18, -52), (-6, 66), (76, -24), (-4, 6))):
            age = (frame + i * 5) % 6
            if age < 4:
                size = 5 + age * 3.5
                bubbles += circle(x, y, size, "#c08c30", ' stroke="#5e3818" stroke-width="3"') + circle(x - size * 0.3, y - size * 0.35, size * 0.28, "#fff0c0")
            elif age == 4:
                bubbles += moved(ring(19, "#f6d890", 3, ' stroke-dasharray="8 7"'), x, y)
        save(f"decal_sap_{frame}", (-160, -160, 320, 320), pool + stuck + bubbles)


def sprayer():
    """A watering can that means it."""
    save("trap_sprayer", (-66, -122, 152, 132), inked(
        path("M-30,-88 Q-66,-92 -60,-56 Q-56,-30 -32,-26 L-32,-38 Q-47,-42 -49,-58 Q-51,-78 -30,-76 Z", GUNMETAL)
        + plate("28,-18 28,-42 62,-62 68,-48", "#3a7370") + plate("58,-64 74,-82 81,-34 64,-44", HAZARD)
        + hoop(35, -92, -10, "#4f9a94") + hoop(37, -22, -10, "#3a7370") + ellipse(0, -92, 35, 12, "#7cc0b4") + bar(-6, -112, 12, 20, STEEL, 2)
        + bar(-20, -118, 40, 11, WOOD, 3) + circle(0, -52, 16, "#e2dcc0") + bar(-8, -42, 16, 12, "#e2dcc0", 2)
        + circle(-6, -53, 4.5, INK, BARE) + circle(6, -53, 4.5, INK, BARE)))
    hose = [(40, 14), (70, 30), (96, 8), (122, 26), (150, 14), (176, 18)]
    for name, sunk in (("up", 0), ("down", 9)):
        save(f"decal_pedal_{name}", (-72, -72, 256, 144), line(hose, INK, 16) + line(hose, "#c9a23e", 9) + hazard_ring(50, 67, 9)
             + circle(0, 0, 50, "#243238") + inked(circle(0, 3, 42, "#3a7370") + circle(0, sunk - 7, 42, "#5aa89e" if not sunk else "#47877f"))
             + moved(path("M0,-26 Q20,0 17,10 Q13,23 0,23 Q-13,23 -17,10 Q-20,0 0,-26 Z", "#d8f0a0" if sunk else "#2c5552"), 0, sunk - 7))


def column():
    def shaft(top):
        flutes = "".join(groove(f"{x},-36 {x},{max(y for _, y in top) + 14}", 4, STONE_DARK) for x in (-16, 0, 16))
        return polygon([(-31, -26)] + top + [(31, -26)], STONE) + flutes
    foot = bar(-47, -24, 94, 27, STONE_DARK, 5) + bar(-40, -36, 80, 16, STONE, 5)
    leaves = lambda places: "".join(moved(path("M0,0 Q10,-14 22,-2 Q10,10 0,0 Z", MOSS if i % 2 else MOSS_DARK), x, y, turn) for i, (x, y, turn) in enumerate(places))
    ivy = leaves([(-44, -22, -50), (-30, -44, 200), (-24, -52, -20), (-8, -68, -70)])
    head = (bar(-40, -158, 80, 18, STONE, 5) + bar(-46, -184, 92, 28, STONE_LIGHT, 5)
            + path("M-46,-176 L-40,-186 L18,-186 Q20,-170 6,-172 Q0,-156 -12,-170 Q-30,-160 -46,-168 Z", MOSS))
    stages = [shaft([(-29, -144), (29, -144)]) + foot + head + ivy + leaves([(8, -86, 10), (16, -106, -80), (26, -122, -10)]),
              shaft([(-29, -140), (-14, -150), (-2, -128), (14, -134), (30, -112)]) + plate("-29,-140 -14,-150 -2,-128 14,-134 30,-112 4,-116 -16,-124", STONE_LIGHT)
              + foot + groove("4,-116 -6,-98 6,-86", 4) + ivy + leaves([(8, -86, 10)]),
              shaft([(-30, -66), (-16, -84), (0, -70), (18, -92), (30, -72)]) + plate("-30,-66 -16,-84 0,-70 18,-92 30,-72 6,-58", STONE_LIGHT)
              + foot + groove("6,-58 -2,-44 8,-30 2,-10", 4) + leaves([(-44, -22, -50), (-30, -44, 200)])]
    for stage, shapes in enumerate(stages):
        save(f"trap_column_{stage}", (-58, -194, 116, 204), inked(shapes))
    save("trap_column_chunk", (-22, -18, 44, 36), inked(plate("-16,-6 -4,-14 16,-8 13,10 -10,13", STONE) + plate("-16,-6 -4,-14 16,-8 0,-2", MOSS)))
    save("decal_column_foot", (-56, -44, 112, 56), inked(
        bar(-44, -30, 88, 31, "#566052", 6) + plate("-28,-14 -20,-28 6,-32 28,-22 22,-8 -12,-6", "#77806f"), 3))


def lantern():
    """A jam jar full of fireflies, on a crook."""
    stake = ellipse(0, -3, 17, 7, STONE_DARK)
    crook = path("M-5,-4 V-112 Q-5,-140 20,-140 Q42,-140 42,-118 H33 Q33,-130 20,-130 Q5,-130 5,-112 V-4 Z", WOOD_DARK)
    jar = bar(16, -106, 44, 52, "#4a6a54", 10) + bar(20, -118, 36, 14, "#c9a23e", 3)
    for frame in range(3):
        rng = Random(frame + 4)
        save(f"trap_lantern_{frame}", (-24, -148, 92, 158), inked(stake + crook + jar),
             "".join(circle(x + rng.uniform(-4, 4), y + rng.uniform(-5, 5), 4.5, "#d8ff8a") for x, y in ((29, -90), (47, -86), (32, -70), (46, -67))))
    save("trap_lantern_stump", (-24, -48, 48, 58), inked(stake + plate("-5,-4 -5,-34 0,-28 5,-42 5,-4", WOOD_DARK)))


# ---- Station

def belt():
    """It runs to the right. Rails and rollers lie along their x axis."""
    slats = "".join(rect(x, -48, 3, 96, "#1b1f30") + rect(x + 3, -48, 3, 96, "#3a4258") for x in range(-48, 48, 24))
    save("decal_belt", (-48, -48, 96, 96), rect(-48, -48, 96, 96, "#2b3145") + slats + plate("-20,-24 -4,-24 20,0 -4,24 -20,24 4,0", "#5c80b4"))
    save("decal_belt_rail", (-48, -12, 96, 24), rect(-48, -12, 96, 24, INK) + rect(-48, -8, 96, 16, "#74849e") + rect(-48, -8, 96, 5, "#9aabc2") + circle(0, 1, 3.5, IRON))
    save("decal_belt_end", (-48, -16, 96, 32), rect(-48, -16, 96, 32, INK) + rect(-48, -12, 96, 24, "#2c2838")
         + "".join(plate(f"{x + 12},-12 {x + 36},-12 {x + 24},12 {x},12", "#8c8468") for x in (-44, 4)))


def generator():
    copper, copper_dark = "#c98548", "#8f5636"
    case = (bar(-46, -16, 92, 19, IRON, 5) + bar(-42, -62, 84, 50, GUNMETAL, 6) + bar(-42, -74, 84, 18, STEEL, 6)
            + plate("0,-53 21,-18 -21,-18", AMBER) + plate("3,-44 -7,-30 -1,-30 -3,-21 7,-34 1,-34", INK, BARE))

    def coil(count):
        return bar(-8, -76 - count * 17, 16, count * 17 + 8, IRON, 2) + "".join(
            bar(-29 + i * 4, -88 - i * 17, 58 - i * 8, 14, copper if i % 2 == 0 else copper_dark, 6) for i in range(count))
    ball = circle(0, -146, 22, STEEL) + bar(-26, -150, 52, 9, GUNMETAL, 3)
    cracks = groove("-42,-48 -30,-42 -34,-28", 4) + groove("22,-74 28,-58 22,-50", 4)
    wires = groove("-6,-104 -20,-122 -32,-116", 5, copper) + groove("4,-104 10,-128 24,-130", 5, MOSS)
    box = (-56, -180, 112, 190)
    save("trap_generator_0", box, inked(case + coil(3) + ball))
    save("trap_generator_1", box, inked(case + cracks + coil(3) + moved(moved(ball, 0, 126), 4, -124, 24)))
    for frame in range(2):
        save(f"trap_generator_2_{frame}", box, inked(case + cracks + plate("24,-46 42,-52 42,-20 30,-24", GLASS) + wires + coil(2)),
             live(bolt(Random(frame), (-32, -118), (24, -132 - 14 * frame), 4, 9), 8))
    save("trap_generator_foot", (-52, -50, 104, 60), inked(bar(-42, -16, 84, 17, "#2f3548", 5) + plate("-38,-14 -36,-40 -20,-26 -4,-34 12,-22 36,-42 38,-14", IRON)))
    for frame in range(3):
        rng = Random(frame + 11)
        trunk = bolt(rng, (0, 0), (0, -284), 9, 24)
        forks = "".join(live(bolt(rng, trunk[i], (rng.choice((-40, 40)), trunk[i][1] - 44), 2, 6), 8) for i in (2, 5))
        save(f"trap_current_{frame}", (-48, -288, 96, 288), glow=forks + live(trunk, 17))
        save(f"trap_crackle_{frame}", (-64, -210, 128, 128), glow="".join(
            live(bolt(rng, at(angle, 20, 0, -146), at(angle, 54, 0, -146), 3, 7), 8) for angle in (frame * 0.7 + i * 1.6 for i in range(4))))


def vent():
    slots = "".join(rect(-half, y - 6, half * 2, 13, "#141828", ' rx="6"') + rect(-half + 4, y + 7, half * 2 - 8, 3, "#8fa0b8")
                    for y in range(-72, 73, 24) for half in [round(math.sqrt(90 ** 2 - y * y)) - 6])
    save("decal_vent", (-136, -136, 272, 272), circle(0, 0, 128, GUNMETAL) + hazard_ring(108, 130, 14) + ring(98, IRON, 5) + slots + rect(-6, -94, 12, 188, GUNMETAL))


def signs():
    """Three posters: a kettle, a holiday on the ringed planet, and a cat that is missing."""
    stand = bar(-44, -12, 88, 15, IRON, 4) + bar(-30, -34, 12, 26, GUNMETAL, 2) + bar(18, -34, 12, 26, GUNMETAL, 2) + bar(-52, -168, 104, 140, STEEL, 8)
    cream = "#ddd2b4"
    posters = [
        ("#3f7f86", path("M-14,-118 Q0,-146 14,-118", "none", ' stroke-width="5"') + plate("16,-98 34,-116 36,-108 22,-84", cream)
         + path("M-24,-80 Q-28,-120 0,-120 Q28,-120 24,-80 Z", cream) + bar(-24, -88, 48, 10, RUST, 3)),
        ("#343a70", circle(0, -110, 23, "#d99a5c") + moved(path("M-22,-6 Q-52,4 -30,9 Q0,13 30,9 Q52,4 22,-6 Q30,1 0,3 Q-30,1 -22,-6 Z", cream), 0, -108, -16, 0.92)),
        ("#c9b078", plate("-25,-92 -25,-138 -10,-124 10,-124 25,-138 25,-92 14,-82 -14,-82", GUNMETAL)
         + rect(-15, -112, 9, 10, "#a8f0d0", BARE) + rect(6, -112, 9, 10, "#a8f0d0", BARE) + groove("-5,-94 0,-97 5,-94"))]
    for index, (ground, motif) in enumerate(posters):
        ink = IRON if index == 2 else cream
        save(f"trap_billboard_{index}", (-60, -176, 120, 186), inked(
            stand + bar(-43, -159, 86, 122, ground, 4) + motif + rect(-30, -68, 60, 8, ink, BARE) + rect(-20, -55, 40, 6, ink, BARE)))

    board = ellipse(0, -4, 26, 9, IRON) + bar(-5, -84, 10, 82, GUNMETAL, 2) + bar(-50, -176, 100, 98, "#2a2f48", 12)
    bowl = [(-34, -122), (34, -122), (26, -102), (12, -92), (-12, -92), (-26, -102), (-34, -122)]
    tube = lambda points, color: line(points, color, 7) + line(points, "#fff6e8", 2.5)
    for frame in range(3):
        noodles = "".join(tube([(x + 4 * (-1) ** i, -128 - i * (6 + frame * 3)) for i in range(3)], "#ffd0a0") for x in (-14, 0))
        save(f"trap_neon_{frame}", (-58, -184, 116, 194), inked(board),
             tube(bowl, ORANGE) + noodles + tube([(-24, -142 - frame * 7), (36, -152 - frame * 6)], "#7dff9a"))
    save("trap_neon_off", (-58, -184, 116, 194), inked(board) + line(bowl, "#6a5048", 6))


# ---- Cyberspace

def lasers():
    """The plate is a key that one shouldn't press."""
    for name, sunk in (("up", 0), ("down", 10)):
        sign = THREAT if sunk else "#e4e0ff"
        power = path("M-13,-15 A20,20 0 1 0 13,-15", "none", f' stroke="{sign}" stroke-width="7" stroke-linecap="round"') + line([(0, -24), (0, -2)], sign, 7)
        save(f"decal_key_{name}", (-72, -72, 144, 144), inked(bar(-66, -62, 132, 128, HAZARD, 14) + bar(-57, -53, 114, 110, "#151330", 9)
             + bar(-50, -40, 100, 90, SLAB_DARK, 9) + bar(-50, -58 + sunk, 100, 94, SLAB if sunk else SLAB_LIGHT, 9)) + moved(power, 0, sunk - 10))
    save("decal_socket", (-44, -34, 88, 68), inked(bar(-38, -27, 76, 54, SLAB, 14) + bar(-27, -18, 54, 36, "#151330", 9)) + plate("0,-10 11,8 -11,8", HAZARD))
    for frame, height in enumerate((14, 40, 66)):
        post = bar(-24, -height, 48, height + 14, SLAB_LIGHT, 7) + bar(-27, -height - 18, 54, 26, "#b4aef0", 8)
        lens = bar(-16, -48, 32, 28, GLASS, 5) if frame == 2 else ""
        save(f"trap_pylon_{frame}", (-36, -92, 72, 114), inked(post + lens), rect(-10, -40, 20, 12, THREAT) if lens else "")
    dashes = "".join(rect(x, -3, 24, 6, "#c8508a", faint(0.75)) for x in (6, 54))
    save("decal_beam_stud", (-24, -24, 48, 48), inked(bar(-19, -19, 38, 38, SLAB_LIGHT, 10) + bar(-9, -9, 18, 18, "#151330", 5)))
    save("decal_beam_track", (0, -6, 96, 12), dashes)

    scanner = (bar(-42, -20, 84, 23, SLAB_DARK, 5) + bar(22, -68, 26, 42, IRON, 4) + bar(-38, -84, 68, 68, SLAB_LIGHT, 9) + bar(-38, -98, 68, 22, "#b4aef0", 8)
               + bar(-27, -68, 46, 42, GLASS, 4) + "".join(rect(x, -61, width, 28, "#e4e0ff", BARE) for x, width in ((-21, 4), (-14, 7), (-4, 3), (2, 3), (8, 6))))
    save("trap_scanner", (-50, -106, 110, 116), inked(scanner + bar(42, -62, 10, 30, "#5a2a48", 2)))
    save("trap_scanner_lit", (-50, -106, 110, 116), inked(scanner), rect(42, -62, 11, 30, THREAT) + rect(45, -56, 5, 18, THREAT_CORE))


def tiles():
    """Nine bad sectors."""
    def field(fill, edge, mark):
        cells = "".join(moved(rect(-42, -42, 84, 84, fill, f' stroke="{edge}" stroke-width="4"') + line([(-14, -14), (14, 14)], mark, 8)
                              + line([(-14, 14), (14, -14)], mark, 8), x, y) for x in (-94, 0, 94) for y in (-94, 0, 94))
        return rect(-144, -144, 288, 288, INK) + cells
    box = (-144, -144, 288, 288)
    save("decal_sectors_off", box, field("#2e2046", "#6a3466", "#6a3466"))
    save("decal_sectors_due", box, field("#2e2046", THREAT, "#b0406a"))
    save("decal_sectors_on_0", box, field("#8c2040", THREAT, "#ff8a90"))
    save("decal_sectors_on_1", box, field("#7c1c3c", THREAT, THREAT))


def bin_():
    """The desktop's waste basket, which isn't sure that it exists."""
    def basket(body, paper):
        return (plate("-22,-92 -14,-116 4,-108 10,-90", paper) + plate("0,-90 12,-112 30,-104 26,-88", paper)
                + plate("-36,-84 36,-84 28,0 -28,0", body) + bar(-41, -94, 82, 16, "#b4aef0", 5)
                + "".join(groove(f"{x},-66 {x * 0.8},-16", 5, SLAB_DARK) for x in (-18, 0, 18)))
    box = (-70, -124, 140, 134)
    save("trap_bin_0", box, inked(basket(SLAB_LIGHT, "#cfcbe8")))
    for frame in (1, 2):
        rng = Random(frame)
        ghost = moved(plate("-38,-92 38,-92 28,0 -28,0", PINK if frame == 1 else "#2f9f8f"), 14 * (-1) ** frame)
        tears = "".join(rect(rng.randint(-62, 10), y, rng.randint(30, 54), 9, rng.choice((PINK, "#cfcbe8", SLAB))) for y in range(-100, -10, 26))
        save(f"trap_bin_{frame}", box, ghost + inked(moved(basket(SLAB_LIGHT, "#cfcbe8"), -5 * (-1) ** frame)) + tears)


# ---- Anywhere

def parcel():
    for frame in range(2):
        hand = at(-1.1 + frame * 1.6, 12, 0, -30)
        save(f"trap_parcel_{frame}", (-48, -104, 96, 112), inked(
            bar(-40, -58, 80, 60, WOOD, 4) + bar(-43, -72, 86, 20, "#d9a468", 4) + rect(-7, -72, 14, 74, "#7a56c8")
            + plate("0,-72 -26,-94 -28,-72", "#9a78e0") + plate("0,-72 26,-94 28,-72", "#9a78e0") + circle(0, -74, 7, "#7a56c8")
            + circle(0, -30, 19, THREAT if frame else "#e2dcc0") + line([(0, -42), (0, -30), hand], INK, 4)))


for draw in (drum, sandbags, hammer, pits, sap, sprayer, column, lantern, belt, generator, vent, signs, lasers, tiles, bin_, parcel):
    draw()
