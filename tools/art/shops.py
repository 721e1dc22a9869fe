"""What makes the two shops of the hall a stall and a garage."""
import math

from plates import (AMBER, ASH, CYAN, GUNMETAL, IRON, IVORY, ORANGE, STEEL, WINE, WOOD,
                    WOOD_DARK, bar, groove, plate, write)
from svg import INK, at, circle, document, ellipse, faint, inked, path, polygon


def flat(name, box, shapes, borders=0):
    write(f"UiShops/hud_{name}", document(box, shapes, borders=borders))


def stall():
    def flap(x, cloth, fold):
        return (path(f"M{x},14 h56 v30 a28,20 0 0 1 -56,0 z", cloth)
                + path(f"M{x + 2},16 h52 v12 h-52 z", fold, ' stroke="none"'))
    shadow = "".join(ellipse(x + 28, 54, 28, 20, INK, faint(0.5)) for x in range(4, 560, 56))
    flat("awning", "0 0 568 76", shadow + inked(
        "".join(flap(4 + 56 * i, *((ORANGE, "#a8532a"), (IVORY, ASH))[i % 2]) for i in range(10))
        + bar(2, 2, 564, 16, WOOD, 4), 4))
    flat("shelf", "0 0 240 44", plate("8,18 232,18 226,40 14,40", INK, faint(0.45)) + inked(
        plate("28,14 52,14 28,38", IRON) + plate("212,14 188,14 212,38", IRON)
        + bar(3, 3, 234, 16, WOOD, 3), 4) + groove("20,12 70,12", 2, WOOD_DARK)
        + groove("150,10 214,10", 2, WOOD_DARK))
    for name, paper, seam in (("tag", INK, AMBER), ("tag_dear", IVORY, ASH)):  # its red price wants a light ground
        flat(name, "0 0 136 56", inked(plate("3,28 22,3 133,3 133,53 22,53", paper), 4)
             + groove("9,28 24,8 128,8 128,48 24,48 9,28", 2, seam) + circle(21, 28, 4, seam))
    flat("stamp", "0 0 200 64", inked(bar(3, 3, 194, 58, WINE, 6), 4)
         + groove("14,10 186,10 190,14 190,50 186,54 14,54 10,50 10,14 14,10", 2, IVORY))
    flat("parcel", "-36 -36 72 72", inked(
        plate("-30,-14 -18,-28 32,-28 20,-14", "#d9a468") + plate("20,-14 32,-28 32,16 20,30", WOOD_DARK)
        + plate("-30,-14 20,-14 20,30 -30,30", WOOD) + plate("-11,-14 1,-28 13,-28 1,-14 1,4 -11,4", IVORY), 3))


def garage():
    # Its lower right corner, which is not stretched, holds the drawing of a cog.
    chalk = ' stroke="#2d4a78" stroke-width="4" stroke-linejoin="round"'
    teeth = [at(math.tau * (i + shift) / 10, radius, 270, 270)
             for i in range(10) for shift, radius in ((0, 76), (0.15, 98), (0.45, 98), (0.6, 76))]
    flat("blueprint", "0 0 400 400", inked(bar(2, 2, 396, 396, "#1c2c50", 12), 4)
         + bar(10, 10, 380, 380, "none", 8).replace("/>", f"{chalk}/>") + polygon(teeth, "none", chalk)
         + circle(270, 270, 50, "none", chalk) + circle(270, 270, 22, "none", chalk)
         + groove("160,270 380,270", 2, "#2d4a78") + groove("270,160 270,380", 2, "#2d4a78"), (30, 30, 250, 250))
    flat("lock", "-24 -24 48 48", groove("-9,-2 -9,-12 -4,-17 4,-17 9,-12 9,-2", 10)
         + groove("-9,-2 -9,-12 -4,-17 4,-17 9,-12 9,-2", 5, STEEL)
         + inked(bar(-16, -4, 32, 25, GUNMETAL, 4), 3) + groove("0,5 0,12", 5))
    flat("key", "-24 -24 48 48", '<g transform="rotate(40)">' + inked(
        plate("-4,-4 4,-4 4,8 11,8 11,14 4,14 4,17 11,17 11,23 -4,23", AMBER)
        + circle(0, -12, 11, AMBER), 3) + circle(0, -13, 4, INK) + "</g>")
    stripes = "".join(plate(f"{x},20 {x + 16},20 {x + 6},38 {x - 10},38", INK) for x in range(-128, 140, 34))
    flat("turntable", "-170 -290 340 336",
         '<defs><linearGradient id="cone" gradientUnits="userSpaceOnUse" x1="0" y1="-270" x2="0" y2="70">'
         '<stop offset="0" stop-color="#ffe6a8" stop-opacity=".5"/>'
         '<stop offset="1" stop-color="#ffe6a8" stop-opacity="0"/></linearGradient></defs>\n'
         + inked(plate("-128,-26 128,-26 156,16 -156,16", GUNMETAL) + bar(-160, 15, 320, 28, AMBER, 5), 4)
         + stripes + inked(ellipse(0, -5, 116, 19, STEEL), 3)
         + ellipse(0, -5, 102, 14, "none", f' stroke="{CYAN}" stroke-width="2"')
         + plate("-36,-262 36,-262 150,10 -150,10", "url(#cone)")
         + groove("0,-290 0,-280", 6, GUNMETAL)
         + inked(plate("-20,-282 20,-282 40,-262 -40,-262", ORANGE) + bar(-32, -265, 64, 9, "#fff6d8", 3), 3))


stall()
garage()
