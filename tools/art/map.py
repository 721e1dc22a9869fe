#!/usr/bin/env python3
"""Draws the map's cells and icons, and the marks of doors, into content/UiMap. Units are pixels."""
from plates import *
from svg import BARE, INK, centred, circle, document, ellipse, inked

PAPER, DEEP, LINE, PINK, PLUM = "#f4f1e4", "#18233f", "#24365c", "#e88fa0", "#b07ee6"


def picture(name, width, height, shapes, borders=0):
    write(f"UiMap/hud_{name}", document(centred(width, height), shapes, borders=borders))


def icon(name, shapes):
    picture(name, 64, 64, inked(shapes, 4))


def dashed(shape, color):
    return shape.replace("/>", f' stroke="{color}" stroke-width="4" stroke-dasharray="13 9"/>')


SKULL = (plate("-26,-26 -13,-17 -22,-6", AMBER) + plate("26,-26 13,-17 22,-6", AMBER)
         + plate("-13,-21 13,-21 22,-11 22,8 14,14 14,25 -14,25 -14,14 -22,8 -22,-11", RED)
         + plate("-16,-7 -4,-1 -5,6 -15,4", INK, BARE) + plate("16,-7 4,-1 5,6 15,4", INK, BARE)
         + groove("-5,16 -5,24") + groove("5,16 5,24"))


def hole(color):
    return (ellipse(0, 10, 27, 17, color) + ellipse(0, 11, 17, 9, GLASS)
            + plate("-6,-26 6,-26 6,-10 15,-10 0,8 -15,-10 -6,-10", PAPER if color == PLUM else GUNMETAL))


picture("paper", 160, 160, bar(-80, -80, 160, 160, DEEP, 0)
        + "".join(bar(n - w / 2, -80, w, 160, LINE, 0) + bar(-80, n - w / 2, 160, w, LINE, 0)
                  for n, w in ((-80, 4), (-40, 1.5), (0, 1.5), (40, 1.5), (80, 4))))
picture("room", 136, 116, inked(bar(-64, -54, 128, 108, PAPER, 14), 6) + bar(-55, -45, 110, 90, BLUE_DARK, 9)
        + plate("-55,-28 -55,-36 -46,-45 46,-45 55,-36 55,-28", "#27547c"))
picture("room_unknown", 136, 116, dashed(bar(-60, -50, 120, 100, GLASS, 12), STEEL))
picture("room_here", 136, 116, inked(bar(-64, -54, 128, 108, AMBER, 14), 6) + bar(-55, -45, 110, 90, "#8a6a34", 9)
        + plate("-55,-28 -55,-36 -46,-45 46,-45 55,-36 55,-28", "#6e522c"))
picture("room_touched", 152, 132, bar(-71, -61, 142, 122, "none", 18).replace("/>", f' stroke="{CYAN}" stroke-width="7"/>'))
picture("corridor", 40, 40, bar(-20, -18, 40, 36, INK, 0) + bar(-20, -14, 40, 28, PAPER, 0) + bar(-20, -8, 40, 16, BLUE_DARK, 0))
picture("unknown", 64, 64, groove("-13,-11 -8,-21 7,-22 14,-12 10,-3 0,3 0,9", 8, STEEL) + circle(0, 22, 5, STEEL))

icon("you", plate("0,29 -13,10 13,10", AMBER) + plate("-16,-26 16,-26 25,-16 25,6 17,14 -17,14 -25,6 -25,-16", IVORY)
     + bar(-17, -14, 34, 15, GLASS, 4) + plate("-12,-10 12,-10 12,-3 -12,-3", CYAN, BARE))
icon("stop", circle(0, 0, 27, AMBER) + circle(0, 0, 20, BLUE_DARK)
     + groove("-10,-5 10,-5 4,-12", 4.5, CORE) + groove("10,5 -10,5 -4,12", 4.5, CORE))
icon("boss", SKULL)
icon("lift", bar(-23, -28, 46, 56, AMBER, 7) + bar(-15, -20, 30, 44, GLASS, 3) + plate("0,-15 12,0 5,0 5,16 -5,16 -5,0 -12,0", PAPER, BARE))
icon("box", bar(-26, -4, 52, 27, AMBER, 4) + plate("-20,-22 20,-22 27,-13 27,-2 -27,-2 -27,-13", "#ffe08a") + bar(-7, -8, 14, 17, IRON, 3))
icon("merchant", plate("-14,-26 14,-26 8,-12 -8,-12", WOOD) + plate("-9,-13 9,-13 25,6 22,25 -22,25 -25,6", WOOD) + circle(0, 8, 9, AMBER))
icon("hole", hole(PLUM))
icon("hole_done", hole(GUNMETAL) + groove("4,12 13,22 27,0", 12) + groove("4,12 13,22 27,0", 6, "#7dff9a"))

picture("small_plate", 64, 64, bar(-30, -30, 60, 60, DEEP, 12).replace("/>", f' fill-opacity=".72" stroke="{INK}" stroke-width="4"/>')
        + bar(-18, -28, 36, 3, STEEL, 0), borders=20)
picture("small_room", 56, 44, inked(bar(-25, -19, 50, 38, PAPER, 6), 4) + bar(-19, -13, 38, 26, BLUE_DARK, 3))
picture("small_unknown", 56, 44, inked(bar(-25, -19, 50, 38, STEEL, 6), 4) + bar(-20, -14, 40, 28, GLASS, 3)
        + groove("-5,-5 -3,-9 3,-9 5,-5 0,0 0,2", 3.5, PAPER) + circle(0, 8.5, 2.2, PAPER))
picture("small_here", 56, 44, inked(bar(-25, -19, 50, 38, AMBER, 6), 4) + inked(bar(-13, -10, 26, 20, IVORY, 5), 3) + bar(-8, -4, 16, 6, RIM, 1))
# Below ground: the room above, the ladder, and the earth around the player's own square.
picture("small_below", 216, 160, plate("-106,-30 106,-30 106,66 96,77 -96,77 -106,66", "#4a3548")
        + "".join(ellipse(x, y, 9, 5, "#6a4c58") for x, y in ((-82, -6), (-62, 52), (70, 0), (84, 48), (22, 62), (-24, 58)))
        + groove("-104,-30 104,-30", 5, WOOD) + bar(-14, -36, 28, 22, DEEP, 0) + bar(-46, -16, 92, 52, DEEP, 10)
        + inked(bar(-25, -73, 50, 38, PAPER, 6), 4) + bar(-19, -67, 38, 26, BLUE_DARK, 3)
        + "".join(groove(way, 3, AMBER) for way in ("-8,-52 -8,-18", "8,-52 8,-18", "-8,-45 8,-45", "-8,-36 8,-36", "-8,-27 8,-27")))

icon("mark_door", circle(0, 0, 27, GLASS) + plate("-13,16 -13,-9 -6,-17 6,-17 13,-9 13,16", PAPER) + plate("-6,16 -6,-6 0,-10 6,-6 6,16", YELLOW, BARE))
