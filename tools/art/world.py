#!/usr/bin/env python3
"""Draws what the player can use in a room into content/World: boxes, portals, machines."""
import math

from plates import *
from svg import BARE, INK, circle, document, ellipse, line, polygon

PINK, PINK_LIGHT, PINK_DARK = "#e88fa0", "#f7b9bd", "#b05f80"
PLUM, PLUM_LIGHT, PLUM_DARK = "#8a55c8", "#b07ee6", "#5e3a9a"
GOLD_DARK, WARM, MINT, MINT_DARK, PIT = "#c8862b", "#fff6d8", "#7dff9a", "#3f9a62", "#1c1830"


def draw(name, box, plates, glow=""):
    write(f"World/{name}", svg(box, plates, glow))


def flat(name, box, shapes):
    write(f"World/{name}", document(box, shapes))


def moved(shapes, x=0, y=0, turn=0):
    return f'<g transform="translate({x:g},{y:g}) rotate({turn:g})">{shapes}</g>\n'


def oval(rx, ry, color, width, y=0, more=""):
    return ellipse(0, y, rx, ry, "none", f' stroke="{color}" stroke-width="{width}"{more}')


def around(count, rx, ry, turn=0.0):
    return [(math.cos(a) * rx, math.sin(a) * ry) for a in (math.tau * (i + turn) / count for i in range(count))]


def hazard_ring(rx, ry, width, color, count=20):
    outer, inner = around(count, rx, ry), around(count, rx - width, ry - width * ry / rx, 0.3)
    return "".join(polygon([outer[i], outer[i + 1], inner[i + 1], inner[i]], color, BARE) for i in range(0, count, 2))


# ---- Boxes

def piggy(name, eye, is_open=False):
    """Money comes in a piggy bank."""
    eyes = {"open": bar(27, -69, 10, 15, INK, 3), "shut": groove("25,-60 32,-57 39,-60", 4),
            "wide": circle(31, -63, 11, WARM) + circle(33, -63, 3, INK),
            "glad": groove("25,-58 32,-66 39,-58", 4)}
    hatch = (moved(bar(-3, -10, 48, 11, GUNMETAL, 3), -34, -88, -112) + bar(-34, -94, 46, 12, PIT, 3) if is_open
             else bar(-36, -99, 50, 15, GUNMETAL, 4))
    curl = "-56,-56 -69,-58 -73,-69 -65,-74 -62,-65 -76,-55"
    draw(name, "-88 -142 168 150",
         groove(curl, 11) + groove(curl, 5, PINK)
         + bar(-26, -28, 20, 24, PINK_DARK) + bar(26, -28, 20, 24, PINK_DARK) + plate("30,-82 48,-104 52,-72", PINK_DARK)
         + plate("-60,-62 -50,-80 -32,-90 24,-90 44,-80 55,-62 55,-38 44,-22 26,-15 -34,-15 -52,-24 -60,-40", PINK)
         + plate("-53,-70 -48,-78 -31,-87 23,-87 42,-78 46,-71 22,-76 -30,-76", PINK_LIGHT, BARE)
         + bar(-44, -26, 22, 27, PINK) + bar(10, -26, 22, 27, PINK) + bar(-44, -8, 22, 9, IRON, 3) + bar(10, -8, 22, 9, IRON, 3)
         + plate("10,-74 22,-106 36,-78", PINK_LIGHT) + bar(47, -61, 25, 31, PINK_LIGHT, 7)
         + groove("56,-49 56,-42", 4) + groove("64,-49 64,-42", 4) + eyes[eye]
         + circle(-18, -50, 17, AMBER) + plate("-18,-60 -11,-50 -18,-40 -25,-50", GOLD_DARK, BARE) + hatch,
         bar(-30, -93, 38, 8, YELLOW, 2) + bar(-24, -91, 26, 4, WARM, 1) if is_open else bar(-28, -94, 34, 5, YELLOW, 1))


def case(frame, lid):
    """Equipment comes in a case; the lid is open by that part."""
    hinge, front = -84, -58 - 96 * lid  # the heights of its back and front edges
    wide = 70 + 4 * lid
    body = (bar(-62, -10, 26, 12, IRON, 3) + bar(36, -10, 26, 12, IRON, 3)
            + plate("-62,-82 62,-82 70,-56 -70,-56", PIT) + bar(-70, -58, 140, 54, AMBER, 6)
            + plate("-67,-22 67,-22 67,-11 63,-7 -63,-7 -67,-11", GOLD_DARK, BARE)
            + bar(-54, -58, 17, 54, GUNMETAL, 2) + bar(37, -58, 17, 54, GUNMETAL, 2)
            + bar(-79, -44, 12, 22, IRON, 3) + bar(67, -44, 12, 22, IRON, 3) + bar(-17, -52, 34, 28, IRON, 6))
    if front > hinge:  # seen from above
        top = hinge - 12
        cover = (plate(f"-62,{top} 62,{top} {wide},{front - 16} {-wide},{front - 16}", "#ffe08a")
                 + bar(-wide - 2, front - 18, 2 * wide + 4, 20, AMBER, 5)
                 + "".join(plate(f"{s * 33},{top} {s * 49},{top} {s * 54},{front - 18} {s * 54},{front + 6} "
                                 f"{s * 37},{front + 6} {s * 37},{front - 18}", STEEL) for s in (-1, 1))
                 + bar(-20, front - 13, 40, 9, IRON, 3))
        plates = body + cover
    else:  # its lining shows
        cover = (plate(f"-62,{hinge + 2} 62,{hinge + 2} {wide},{front} {-wide},{front}", GOLD_DARK)
                 + plate(f"-52,{hinge - 3} 52,{hinge - 3} {wide - 12},{front + 9} {12 - wide},{front + 9}", WINE)
                 + bar(-wide - 2, front - 11, 2 * wide + 4, 13, AMBER, 4)
                 + bar(-56, front - 15, 17, 17, STEEL, 3) + bar(39, front - 15, 17, 17, STEEL, 3))
        plates = cover + body
    glow = plate("0,-47 9,-38 0,-29 -9,-38", YELLOW) + plate("0,-42 4,-38 0,-34 -4,-38", WARM)
    if front <= hinge:
        glow += plate("-56,-79 56,-79 62,-61 -62,-61", YELLOW) + plate("-42,-76 42,-76 46,-64 -46,-64", WARM)
    elif lid:
        glow += bar(-34, front + 3, 68, -61 - front, YELLOW, 1)
    draw(f"prop_case_{frame}", "-86 -176 172 184", plates, glow)


def present(frame, lift, turn, peeks=False):
    """Nobody knows what is in a present. It has a look at who comes."""
    lid = (plate("0,-34 -14,-58 -36,-60 -40,-44 -26,-32", AMBER) + plate("0,-34 14,-58 36,-60 40,-44 26,-32", AMBER)
           + plate("-50,-38 50,-38 58,-18 -58,-18", PLUM_LIGHT) + bar(-59, -20, 118, 22, PLUM, 4)
           + plate("-9,-38 9,-38 11,-20 11,2 -11,2 -11,-20", AMBER) + bar(-10, -46, 20, 17, GOLD_DARK, 5))
    coils = " ".join(f"{(-16, 16)[i % 2] * (0 < i < 7)},{-72 - (lift - 6) * i / 7:.0f}" for i in range(8))
    spring = groove(coils, 11) + groove(coils, 5, STEEL) if lift > 30 else ""
    sign = "-13,-46 -8,-56 6,-57 13,-48 9,-39 0,-34 0,-28"
    draw(f"prop_present_{frame}", "-92 -232 184 240",
         plate("-44,-88 44,-88 51,-68 -51,-68", PIT) + spring + bar(-51, -70, 102, 71, PLUM, 6)
         + plate("-48,-18 48,-18 48,-6 44,-2 -44,-2 -48,-6", PLUM_DARK, BARE)
         + "".join(circle(x, y, 5, PLUM_LIGHT, BARE) for x, y in ((-38, -52), (-35, -28), (38, -52), (35, -28)))
         + bar(-23, -66, 46, 60, PLUM_DARK, 8) + moved(lid, 0, -70 - lift, turn),
         groove(sign, 7, YELLOW) + circle(0, -16, 4.5, YELLOW)
         + (bar(4, -81, 9, 9, WARM, 2) + bar(22, -82, 9, 10, WARM, 2) if peeks else ""))


def padlock(name, lift, turn, behind=""):
    bow = "0,0 0,-22 7,-33 25,-33 32,-22 32,-8"
    draw(name, "-80 -84 160 124",
         behind + moved(groove(bow, 16) + groove(bow, 9, STEEL), -16, -10 - lift, turn) + bar(-29, -16, 58, 46, RED, 9)
         + plate("-26,16 26,16 26,21 19,27 -19,27 -26,21", WINE, BARE)
         + circle(0, 1, 6, INK) + plate("-2,2 2,2 4,17 -4,17", INK))


def chains():
    return "".join(moved(bar(-10, -6, 20, 12, STEEL, 5) if i % 2 else bar(-11, -3, 22, 7, GUNMETAL, 2),
                          i * 15, i * 6 * side, 22 * side) for side in (-1, 1) for i in (-3, -1, 1, 3, -4, -2, 2, 4))


def repair_kit():
    spanner = groove("-9,-14 5,-28", 7, MINT) + groove("3,-38 1,-30 7,-24 15,-26", 6, MINT)
    draw("prop_repair_kit", "-54 -84 108 92",
         groove("-15,-60 -13,-72 13,-72 15,-60", 11) + groove("-15,-60 -13,-72 13,-72 15,-60", 5, STEEL)
         + plate("-36,-62 36,-62 44,-46 -44,-46", "#6fd08c") + bar(-44, -48, 88, 48, MINT_DARK, 6)
         + bar(-22, -44, 46, 38, GLASS, 7) + moved(bar(-15, -7, 30, 14, "#e2b877", 4) + bar(-5, -7, 10, 14, WARM, 0), -34, -50, -35),
         spanner)


def shield_kit():
    """As if somebody had packed up a bell jar."""
    dome = [(math.cos(a) * 37, -38 - math.sin(a) * 36) for a in (math.pi * i / 10 for i in range(11))]
    crest = moved(plate("-13,-12 0,-16 13,-12 13,2 8,10 0,15 -8,10 -13,2", CYAN), 0, -50)
    draw("prop_shield_kit", "-54 -92 108 100",
         bar(-8, -84, 16, 12, STEEL, 4) + polygon(dome, BLUE_DARK) + groove("-26,-46 -22,-58 -13,-66", 5, CYAN)
         + bar(-45, -38, 90, 14, BLUE, 5) + bar(-40, -24, 80, 24, BLUE_DARK, 5)
         + "".join(bar(x - 6, -34, 12, 22, STEEL, 3) for x in (-27, 27)),
         crest)


def small_change():
    draw("prop_chip", "-18 -18 36 36", bar(-11, -11, 22, 22, AMBER, 5), plate("0,-6 6,0 0,6 -6,0", WARM))
    pins = "".join(bar(x - 2.5, -16, 5, 32, AMBER, 1) for x in (-6, 6))
    draw("prop_chip_data", "-18 -20 36 40", pins + bar(-12, -11, 24, 22, BLUE, 3), bar(-5, -5, 10, 10, CORE, 2))
    flat("decal_beam", "-60 -320 120 330",
         '<linearGradient id="up" x1="0%" y1="100%" x2="0%" y2="0%"><stop offset="0" stop-color="#ffffff" stop-opacity=".3"/>'
         '<stop offset="1" stop-color="#ffffff" stop-opacity="0"/></linearGradient>\n'
         + "".join(f'<path d="M{-w},0 L{-w * 1.2},-{h} L{w * 1.2},-{h} L{w},0 Q0,{w * 0.36} {-w},0Z" fill="url(#up)"/>\n'
                   for w, h in ((48, 320), (38, 270), (22, 220))))


# ---- The transport machine: a stop, whose sign rises for whoever waits there

def stop():
    draw("prop_stop_plate", "-112 -70 224 146",
         ellipse(0, 7, 102, 60, IRON) + ellipse(0, 0, 102, 60, GUNMETAL) + hazard_ring(99, 58, 15, "#a88c48", 24)
         + ellipse(0, 0, 80, 46, IRON)
         + "".join(line([(0, 0), end], INK, 3) for end in around(6, 78, 45, 0.5)) + ellipse(0, 0, 15, 9, GUNMETAL))
    for frame in range(6):
        waves = "".join(oval(r, r * 0.57, RIM, 4, more=f' opacity="{1 - r / 80:.2f}"')
                        for r in (8 + (frame / 6 + i) * 22 for i in range(3)))
        draw(f"prop_stop_light_{frame}", "-92 -56 184 112", ellipse(0, 0, 78, 45, "#1f4a6e"),
             oval(72, 41, CYAN, 5) + waves + ellipse(0, 0, 9, 5, CORE))
    for frame, height in enumerate((44, 70, 104, 134, 150)):
        y = -height - 22
        draw(f"prop_stop_sign_{frame}", "-44 -212 88 224",
             ellipse(0, -3, 22, 11, IRON) + bar(-5, -height, 10, height - 4, STEEL, 2) + bar(-9, -34, 18, 30, GUNMETAL, 3)
             + (bar(-20, y + 38, 40, 36, IVORY, 3) + "".join(groove(f"-11,{y + row} 11,{y + row}", 3, GUNMETAL) for row in (47, 56, 65))
                if height > 120 else "")
             + circle(0, y, 31, AMBER) + circle(0, y, 22, BLUE_DARK),
             groove(f"-11,{y - 6} 11,{y - 6} 4,{y - 13}", 4.5, CORE) + groove(f"11,{y + 6} -11,{y + 6} -4,{y + 13}", 4.5, CORE))


# ---- Down a manhole, up a ladder

def ladder(top, bottom, half, steps):
    rungs = "".join(bar(-half, top + (bottom - top) * (i + 0.4) / steps, 2 * half, 9, AMBER, 2) for i in range(steps))
    return rungs + "".join(bar(x - 5, top, 10, bottom - top, STEEL, 3) for x in (-half, half))


def manhole(kind, color, core):
    for frame in range(6):
        arms = "".join(line([(math.cos(a) * r, 10 + math.sin(a) * r * 0.46)
                             for a, r in ((math.tau * (arm + frame / 6) / 3 + step * 0.36, 8 + step * 6) for step in range(9))],
                            color, 5) for arm in range(3))
        draw(f"prop_manhole_{kind}_{frame}", "-98 -92 196 160",
             ellipse(0, 6, 88, 53, IRON) + ellipse(0, 0, 88, 53, STEEL) + ellipse(0, 0, 72, 41, PLUM_DARK) + ellipse(0, 9, 64, 32, PIT)
             + ladder(-84, -14, 20, 3), arms + ellipse(0, 10, 10, 5, core))


def manhole_cover():
    studs = "".join(ellipse(x, y, 6, 4, IRON, BARE) for x, y in around(10, 50, 28))
    draw("prop_manhole_cover", "-84 -50 168 106",
         ellipse(0, 6, 74, 42, IRON) + ellipse(0, 0, 74, 42, GUNMETAL) + studs + plate("-10,-16 10,-16 10,-2 22,-2 0,17 -22,-2 -10,-2", AMBER))


def way_up():
    draw("prop_ladder", "-44 -330 88 340", ladder(-320, 0, 28, 9) + bar(-39, -10, 22, 13, IRON, 3) + bar(17, -10, 22, 13, IRON, 3))
    draw("prop_ladder_mat", "-92 -52 184 108",
         ellipse(0, 4, 82, 44, IRON) + ellipse(0, 0, 82, 44, GUNMETAL) + ellipse(0, 0, 66, 34, GLASS),
         plate("0,-2 20,14 9,14 9,26 -9,26 -9,14 -20,14", YELLOW))


# ---- The gate to a boss has teeth

def boss_gate():
    def jaw(edge, base, tip, xs):
        return "".join(plate(f"{x - 20},{edge} {x + 20},{edge} {x},{edge + tip}", IVORY) for x in xs) \
            + bar(-124, min(edge, base), 248, abs(edge - base), GUNMETAL, 0)

    for frame in range(5):
        gap = frame / 4
        upper, lower = -124 - 72 * gap, -84 + 78 * gap
        frame_plates = "".join(
            plate(f"{s * 150},-262 {s * 186},-318 {s * 192},-262 {s * 170},-232", IVORY)
            + bar(s * 146 - 28, -232, 56, 232, IRON, 6) + bar(s * 146 - 33, -34, 66, 38, GLASS, 6)
            + "".join(plate(f"{s * 146 - 18},{y} {s * 146 + 18},{y - 18} {s * 146 + 18},{y} {s * 146 - 18},{y + 18}", AMBER, BARE)
                      for y in (-170, -128, -86)) for s in (-1, 1))
        brow = (plate("-150,-290 150,-290 176,-264 176,-222 156,-204 -156,-204 -176,-222 -176,-264", WINE)
                + plate("-148,-287 148,-287 166,-268 -166,-268", RED, BARE)
                + "".join(plate(f"{s * 30},-240 {s * 112},-262 {s * 104},-222 {s * 40},-218", PIT) for s in (-1, 1))
                + plate("0,-238 11,-214 -11,-214", PIT))
        eyes = "".join(plate(f"{s * 42},{-226 - 9 * gap} {s * 102},{-233 - 19 * gap} {s * 98},-227 {s * 46},-223", FIRE if frame < 3 else YELLOW)
                       for s in (-1, 1))
        throat = bar(-124, -210, 248, 210, PIT, 0) + "".join(
            bar(-w, -w * 1.5 - 8, 2 * w, w * 1.5 + 6, color, w // 3).replace("/>", BARE + "/>")
            for w, color in ((104, "#3a1830"), (78, "#6a2034"), (52, "#b03a30"), (28, ORANGE)))
        draw(f"prop_boss_gate_{frame}", "-200 -326 400 338",
             throat + jaw(lower, 0, -36, range(-80, 81, 40)) + jaw(upper, -210, 36, range(-100, 101, 40)) + frame_plates + brow, eyes)


def switch():
    draw("prop_switch", "-76 -56 152 106",
         ellipse(0, 8, 66, 36, IRON) + ellipse(0, -2, 66, 36, GLASS) + moved(hazard_ring(63, 34, 16, AMBER, 16), 0, -2)
         + ellipse(0, -4, 43, 22, GUNMETAL) + ellipse(0, -5, 32, 15, WINE))
    draw("prop_switch_button", "-52 -70 104 84",
         bar(-20, -30, 40, 30, STEEL, 6) + ellipse(0, -28, 42, 21, WINE) + ellipse(0, -38, 42, 22, RED), ellipse(0, -44, 18, 7, "#ffb09a"))


piggy("prop_piggy", "open")
piggy("prop_piggy_blink", "shut")
piggy("prop_piggy_startled", "wide")
piggy("prop_piggy_open", "glad", True)
for number, part in enumerate((0, 0.12, 0.5, 1, 0.9)):
    case(number, part)
for number, pose in enumerate(((0, 0), (15, -6, True), (40, 8), (92, -10), (70, 9), (78, -4))):
    present(number, *pose)
padlock("prop_lock", 0, 0, chains())
padlock("prop_lock_open", 12, -32)
repair_kit()
shield_kit()
small_change()
stop()
manhole("battle", FIRE, YELLOW)
manhole("event", "#c88cff", WARM)
manhole_cover()
way_up()
boss_gate()
switch()
