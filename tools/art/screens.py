"""Cells, tabs and furniture of the workshop, and of the windows that show finds and rewards."""
import math

from plates import (AMBER, ASH, BLUE, CYAN, FIRE, GLASS, GREEN, GUNMETAL, IRON, IVORY, ORANGE, RED,
                    STEEL, WINE, WOOD, YELLOW, bar, groove, plate, svg, write)
from svg import INK, at, circle, document, ellipse, inked, line, polygon, stroked

NIGHT, DUSK, WHITE, TEAL = "#1a1e31", "#2a3049", "#ffffff", "#4f9a94"


def flat(name, box, shapes, borders=0):
    write(f"UiScreens/hud_{name}", document(box, shapes, borders=borders))


def cut(inset, fill, more="", size=96, corner=14):
    """A square that lacks two corners, like all plates of the interface."""
    near, far = inset, size - inset
    return polygon([(near, near + corner), (near + corner, near), (far, near), (far, far - corner),
                    (far - corner, far), (near, far)], fill, more)


def fading(name, color, opacity, kind, place):
    return (f'<{kind}Gradient id="{name}" gradientUnits="userSpaceOnUse" {place}>'
            f'<stop offset="0" stop-color="{color}" stop-opacity="{opacity}"/>'
            f'<stop offset="1" stop-color="{color}" stop-opacity="0"/></{kind}Gradient>')


def cells():
    square = "0 0 96 96"
    flat("cell", square, cut(2, NIGHT, stroked(INK, 4)) + cut(5, "none", stroked("#2e3550", 2), corner=13), 24)
    flat("cell_frame", square, cut(5, WHITE, ' opacity=".14"', corner=13)
         + cut(5, "none", stroked(WHITE, 3), corner=13), 24)
    flat("cell_chosen", square, cut(5, "none", stroked(INK, 10), corner=17)
         + cut(5, "none", stroked(YELLOW, 6), corner=17), 28)
    flat("pips", "0 0 80 20", "".join(
        polygon([(x + 6, 2), (x + 18, 2), (x + 14, 18), (x + 2, 18)], WHITE, stroked(INK, 3))
        for x in range(0, 80, 20)))
    flat("pill", square, cut(2, INK, corner=10), 16)
    flat("price", square, cut(2, "#fffaf0", stroked(INK, 4), corner=10), 16)  # pale, so that red can be read on it
    flat("tab", square, cut(2, DUSK, stroked(INK, 4)) + groove("6,18 18,6 90,6", 2, IRON), 24)
    flat("tab_on", square, cut(2, "#56647f", stroked(INK, 4)) + cut(6, "none", stroked(AMBER, 3), corner=12)
         + plate("6,81 87,81 78,90 6,90", AMBER), 24)
    for name, color in (("cool", BLUE), ("heat", FIRE), ("electric", YELLOW), ("uav", GREEN),
                        ("none", NIGHT)):
        shine = "" if color == NIGHT else plate("15,7 23,7 21,15 13,15", WHITE, ' opacity=".6"')
        flat(f"tip_{name}", "0 0 32 44", plate("12,3 29,3 20,41 3,41", color, stroked(INK, 4)) + shine)


def signs():
    flat("weight", "-20 -20 40 40", circle(0, -10, 5.5, "none", stroked(STEEL, 4))
         + plate("-10,-5 10,-5 16,16 -16,16", STEEL))
    flat("tick", "-36 -36 72 72", circle(0, 0, 32, AMBER, stroked(INK, 5))
         + groove("-15,1 -5,12 16,-12", 9, INK))
    flat("help", "-32 -32 64 64", circle(0, 0, 29, IRON, stroked(INK, 4))
         + groove("-9,-9 -5,-16 5,-16 10,-9 8,-3 0,2 0,6", 6, IVORY) + circle(0, 17, 4, IVORY))
    flat("drone", "-32 -32 64 64", inked(
        bar(-22, -13, 5, 14, STEEL, 1) + bar(17, -13, 5, 14, STEEL, 1) + bar(-30, -19, 22, 7, IVORY, 2)
        + bar(8, -19, 22, 7, IVORY, 2) + bar(-24, -4, 48, 24, GREEN, 8) + bar(-10, 3, 20, 9, GLASS, 2)))


def walls():
    flat("pegboard", "0 0 48 48", bar(0, 0, 48, 48, "#171a2b", 0) + circle(24, 25, 4, "#20253b")
         + circle(24, 23.5, 4, "#0e101b"))
    flat("circuit", "0 0 240 240", "".join(groove(way, 4, "#2a304b") for way in (
        "0,40 50,40 80,70 80,110", "240,40 200,40 180,20 140,20", "120,0 120,60 150,90 200,90",
        "120,240 120,200 90,170 40,170", "0,210 30,210", "240,210 210,210 170,170 170,140"))
        + "".join(circle(x, y, 7, GLASS, stroked("#2a304b", 4)) for x, y in (
            (80, 110), (140, 20), (200, 90), (40, 170), (30, 210), (170, 140))))
    legs = "".join(bar(x, -92, 10, 184, IRON, 2) + bar(-92, x, 184, 10, IRON, 2)
                   for x in range(-53, 50, 24))
    flat("socket", "-96 -96 192 192", inked(legs + bar(-78, -78, 156, 156, NIGHT, 12), 4))


def cradle():
    """The feet of the mecha stand on the origin."""
    def post(x):
        rungs = "".join(groove(f"{x + 5},{y} {x + 25},{y + 26} {x + 5},{y + 52}", 4, NIGHT)
                        for y in range(-510, -40, 52))
        return inked(bar(x, -530, 30, 530, IRON, 3), 4) + rungs
    stripes = "".join(plate(f"{x},52 {x + 22},52 {x + 8},78 {x - 14},78", INK)
                      for x in range(-196, 200, 46))
    flat("cradle", "-250 -580 500 680",
         "<defs>" + fading("cone", "#ffe6a8", 0.42, "linear", 'x1="0" y1="-500" x2="0" y2="90"')
         + fading("air", "#2fc4ea", 0.22, "radial", 'cx="0" cy="-200" r="250"') + "</defs>\n"
         + circle(0, -200, 250, "url(#air)") + post(-238) + post(208)
         + groove("-208,-470 -180,-400 -176,-330 -190,-290 -208,-282", 12) + groove("-208,-470 -180,-400 -176,-330 -190,-290 -208,-282", 6, WINE)
         + groove("160,-530 160,-440", 5, GUNMETAL) + groove("160,-440 171,-430 171,-416 160,-410 150,-418", 6, STEEL)
         + inked(plate("-190,-38 190,-38 232,44 -232,44", GUNMETAL) + bar(-236, 44, 472, 42, AMBER, 6), 5)
         + stripes + ellipse(0, 2, 172, 32, STEEL, stroked(INK, 4)) + ellipse(0, 2, 152, 25, "none", stroked(CYAN, 3))
         + ellipse(0, 2, 112, 17, INK, ' opacity=".35"')
         + plate("-48,-498 48,-498 210,30 -210,30", "url(#cone)")
         + inked(bar(-246, -566, 492, 38, GUNMETAL, 6) + plate("-30,-530 30,-530 56,-498 -56,-498", IRON)
                 + bar(-48, -502, 96, 12, "#fff6d8", 4)
                 + bar(196, 8, 14, 16, "none", 4) + bar(172, 0, 28, 32, RED, 4), 4)  # somebody's tea
         + "".join(circle(x, -547, 4, NIGHT) for x in (-222, -120, 120, 222))
         + groove("182,-8 187,-18 182,-28", 3, ASH))


def rays():
    beams = "".join(polygon([(0, 0), at(turn - 0.11, 240), at(turn + 0.11, 240)], "url(#light)")
                    for turn in (i * math.pi / 6 for i in range(12)))
    flat("rays", "-240 -240 480 480",
         "<defs>" + fading("light", WHITE, 0.45, "radial", 'cx="0" cy="0" r="238"') + "</defs>\n"
         + circle(0, 0, 238, "url(#light)") + beams)


def wrapper():
    """Of a card to choose: a lit upper half, a band for the name, and crimped like a sweet's."""
    crimp = " ".join(f"{x},{346 + 10 * (i % 2)}" for i, x in enumerate(range(432, 7, -26)))
    flat("wrapper", "0 0 440 620",
         "<defs>" + fading("shine", BLUE, 0.55, "radial", 'cx="220" cy="130" r="250"') + "</defs>\n"
         + "".join(plate("8,22 22,8 432,8 432,250 8,250", fill) for fill in ("#2b3560", "url(#shine)"))
         + plate(f"8,248 432,248 {crimp} 8,346", NIGHT) + groove("9,248 431,248", 4, AMBER))


def dispenser():
    """Abilities come from a chewing gum machine."""
    colors = (BLUE, FIRE, YELLOW, GREEN, ORANGE, IVORY, BLUE)
    places = [(x + 19 * (row % 2), -262 - 33 * row) for row, xs in enumerate(
        ((-38, 0, 38), (-76, -38, 0, 38), (-76, -38, 0, 38, 76), (-76, -38, 38))) for x in xs]
    chips = "".join(f'<g transform="translate({x} {y}) rotate({i * 37 % 50 - 25})">'
                    + bar(-18, -18, 36, 36, colors[i % 7], 5) + bar(-7, -7, 14, 14, GLASS, 2) + "</g>"
                    for i, (x, y) in enumerate(places))
    write("UiScreens/dispenser", svg(
        "-124 -494 248 504",
        circle(0, -340, 114, "#35506e") + chips + bar(-14, -488, 28, 24, AMBER, 6)
        + plate("-62,-432 -44,-466 44,-466 62,-432", RED) + plate("-78,-236 78,-236 100,-24 -100,-24", RED)
        + bar(-88, -252, 176, 28, STEEL, 6) + bar(-112, -28, 224, 32, IRON, 8)
        + bar(-48, -206, 96, 88, IVORY, 10) + circle(0, -162, 28, STEEL) + bar(-36, -170, 72, 16, ASH, 5)
        + bar(-38, -100, 76, 58, GLASS, 10) + bar(-17, -74, 34, 32, YELLOW, 5) + bar(-46, -48, 92, 12, STEEL)
        + plate("56,-150 92,-156 98,-106 62,-100", WOOD) + groove("66,-136 86,-139") + groove("68,-121 82,-123")
        + line([at(math.radians(a), 94, 0, -340) for a in range(196, 246, 8)], "#cfe8ff", 8), stroke=4.5))


def stockroom():
    """What the stockkeeper has behind it, before a piece is chosen."""
    def shelf(x, y, width):
        return (plate(f"{x + 14},{y + 12} {x + 24},{y + 12} {x + 14},{y + 40}", IRON)
                + plate(f"{x + width - 14},{y + 12} {x + width - 24},{y + 12} {x + width - 14},{y + 40}", IRON)
                + bar(x, y, width, 14, WOOD, 3))

    def carton(x, y, width, height, fill="#c9935a"):
        return (bar(x, y - height, width, height, fill, 3) + bar(x + width / 2 - 7, y - height, 14, height, "#e2bd86", 0)
                + bar(x + 8, y - 24, 22, 14, IVORY, 1))

    def jar(x, y, fill):
        return bar(x, y - 44, 34, 44, "#4a6a86", 6) + bar(x + 4, y - 26, 26, 22, fill, 4) + bar(x + 3, y - 52, 28, 10, ASH, 2)

    wheel = circle(76, 260, 37, GUNMETAL) + circle(76, 260, 19, ASH) + circle(76, 260, 7, GLASS)
    kettle = (groove("497,97 497,74 537,74 537,97", 13) + groove("497,97 497,74 537,74 537,97", 6, IRON)
              + plate("545,104 564,86 570,92 549,126", RED) + bar(488, 92, 60, 48, RED, 10) + bar(506, 84, 24, 10, AMBER, 3))
    flat("stockroom", "0 0 580 600",
         "<defs>" + fading("bulb", "#ffcf80", 0.5, "radial", 'cx="290" cy="96" r="330"') + "</defs>\n"
         + bar(2, 2, 576, 596, "#343b5e", 14) + "".join(groove(f"{x},4 {x},470", 3, "#2a3049") for x in range(58, 580, 116))
         + plate("2,470 578,470 578,584 564,598 16,598 2,584", "#454a70") + groove("4,470 576,470", 5)
         + inked(shelf(18, 140, 168) + shelf(18, 298, 150) + shelf(404, 140, 158) + shelf(424, 298, 138)
                 + carton(30, 140, 74, 58) + carton(44, 82, 50, 40, "#b5804a") + jar(118, 140, GREEN)
                 + wheel + jar(122, 298, AMBER) + jar(414, 140, BLUE) + kettle
                 + carton(438, 298, 104, 46, "#b5804a") + carton(452, 252, 62, 50)
                 + carton(26, 548, 88, 76) + bar(470, 492, 84, 62, GUNMETAL, 6) + bar(478, 500, 68, 12, IRON, 3)
                 + bar(504, 520, 16, 12, AMBER, 2), 4)
         + ellipse(290, 552, 176, 32, WINE) + ellipse(290, 552, 156, 24, "none", stroked("#c98a5a", 3))
         + plate("4,4 576,4 576,470 4,470", "url(#bulb)") + groove("290,2 290,40", 5)
         + inked(plate("268,38 312,38 336,72 244,72", TEAL) + bar(272, 70, 36, 10, "#fff6d8", 4), 4)
         + bar(2, 2, 576, 596, "none", 14).replace("/>", stroked(INK, 4) + "/>"))


def solderer():
    """Where abilities are fitted: a chip under the magnifying lamp, and the iron that waits for it."""
    pins = "".join(bar(x, y, 12, 20, AMBER, 1) for x in (-66, -36, -6, 24, 54) for y in (-86, 2))
    coil = "".join(ellipse(122 + i * 7, -66 - i * 15, 17, 10, "none", stroked(color, width))
                   for i in range(4) for color, width in ((INK, 9), (STEEL, 4)))
    write("UiScreens/solderer", svg(
        "-190 -420 380 450",
        plate("-176,-10 176,-10 188,20 -188,20", WOOD) + bar(-188, 18, 376, 10, "#8a5a36", 2)
        + plate("-124,-24 100,-24 112,4 -136,4", TEAL)
        + bar(-172, -34, 66, 30, IRON, 6) + groove("-140,-30 -168,-190 -92,-320", 18) + groove("-140,-30 -168,-190 -92,-320", 10, ASH)
        + circle(-168, -190, 13, STEEL) + circle(-92, -320, 13, STEEL)
        + pins + bar(-76, -72, 152, 80, GUNMETAL, 8) + bar(-60, -60, 120, 52, GLASS, 8)
        + bar(98, -32, 78, 26, IRON, 6) + coil
        + plate("108,-52 118,-56 148,-120 132,-126", ASH) + plate("126,-118 154,-106 190,-196 162,-208", RED)
        + ellipse(0, -300, 112, 62, IRON) + ellipse(0, -292, 92, 46, "#bfe6f2") + ellipse(-30, -304, 34, 12, "#f4fbff", ' stroke="none"'),
        polygon([(-60, -262), (60, -262), (104, -76), (-104, -76)], "#ffe6a8", ' opacity=".2"')
        + ellipse(-24, -34, 10, 14, "#7dffb2") + ellipse(24, -34, 10, 14, "#7dffb2"), stroke=4.5))


cells()
signs()
walls()
cradle()
rays()
wrapper()
dispenser()
stockroom()
solderer()
