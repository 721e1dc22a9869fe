"""The touch controls of the play field: sticks, round buttons, their light and their icons.
Also the tabs and arrows of the screens."""
from plates import (AMBER, BLUE, CORE, CYAN, GUNMETAL, IRON, IVORY, ORANGE, RED, STEEL, groove,
                    plate)
from svg import INK, circle, inked, line, polygon, save, square

SMALL, LARGE = 52, 74  # radii

ICONS = {
    "gun": (1.5, ["-28,-12 18,-14 18,-8 28,-8 28,-1 6,0 2,5 -6,5 -8,14 -18,14 -16,0 -28,2"]),
    "bolt": (1.1, ["8,-27 -17,5 -3,5 -8,27 17,-6 3,-6"]),
    "dash": (1.0, ["-25,-16 -9,0 -25,16 -13,16 5,0 -13,-16", "-3,-16 13,0 -3,16 9,16 25,0 9,-16"]),
    "swap": (1.0, ["-24,-4 -24,-12 6,-12 6,-21 24,-8 6,5 6,-4", "24,6 24,14 -6,14 -6,23 -24,10 -6,-3 -6,6"]),
    "vent": (1.0, ["-25,-4 -14,-22 -3,-4 -9,-4 -9,20 -19,20 -19,-4",
                   "3,4 3,-20 13,-20 13,4 19,4 8,22 -3,4"]),
    "hand": (1.0, ["-5,-25 4,-25 4,-8 19,-4 19,8 12,24 -8,24 -21,6 -14,1 -5,8"]),
    "lock": (1.0, ["-18,-4 18,-4 18,22 -18,22"]),
}


def ring(radius, width, color, more=""):
    return (f'<circle cx="0" cy="0" r="{radius:.1f}" fill="none" stroke="{color}" '
            f'stroke-width="{width:.1f}"{more}/>\n')


def scaled(points, scale):
    return [(float(x) * scale, float(y) * scale)
            for x, y in (point.split(",") for point in points.split())]


def button(name, radius, color):
    save(f"hud_touch_{name}", square(radius + 8),
         circle(0, 0, radius, INK, ' opacity=".62"')
         + circle(0, 0, radius - 11, color, ' opacity=".6"')
         + ring(radius - 3, 4, IVORY, ' opacity=".8"'))


def light(name, radius):
    """Lies over a button while a finger is on it."""
    glow = "".join(ring(radius - 3 + i * 1.6, 5, CYAN, f' opacity="{0.22 - i * 0.04:.2f}"')
                   for i in range(1, 5))
    save(f"hud_touch_{name}", square(radius + 12),
         circle(0, 0, radius - 11, IVORY, ' opacity=".22"') + glow + ring(radius - 3, 5, CORE))


def cooling(radius):
    save("hud_touch_cooling", square(radius + 8), ring(radius - 3, 7, IVORY))
    save("hud_touch_cover", square(radius + 8), circle(0, 0, radius - 6, INK, ' opacity=".72"'))
    for i in range(5):
        out = i / 4
        save(f"hud_touch_ready_{i}", square(radius + 28),
             ring(radius - 3 + 24 * out, 9 * (1 - out) + 1.5, CORE if i < 2 else CYAN,
                  f' opacity="{1 - 0.8 * out:.2f}"'))


def stick():
    arrows = "".join(
        polygon([(x * 98, y * 98), (x * 85 + y * 12, y * 85 + x * 12),
                 (x * 85 - y * 12, y * 85 - x * 12)], IVORY, ' opacity=".7"')
        for x, y in ((0, -1), (0, 1), (-1, 0), (1, 0)))
    save("hud_stick_ring", square(120),
         circle(0, 0, 108, INK, ' opacity=".42"') + ring(62, 2.5, IVORY, ' opacity=".16"')
         + ring(106, 4, IVORY, ' opacity=".6"') + arrows)
    save("hud_stick_knob", square(52),
         circle(0, 0, 47, INK, ' opacity=".5"') + circle(0, 0, 44, IVORY)
         + circle(0, 0, 33, STEEL) + circle(0, 2, 30, "#a4b2c6"))
    save("hud_stick_aim", square(120),
         circle(0, 0, 108, INK, ' opacity=".34"') + ring(106, 4, RED, ' opacity=".75"')
         + "".join(line([(x * 84, y * 84), (x * 98, y * 98)], RED, 5, ' opacity=".8"')
                   for x, y in ((0, -1), (0, 1), (-1, 0), (1, 0))))


def sight():
    """What the mouse aims with."""
    save("hud_sight", square(22),
         ring(16, 9, INK) + ring(16, 4, IVORY) + circle(0, 0, 5, INK) + circle(0, 0, 3, CYAN))


def icons():
    for name, (scale, shapes) in ICONS.items():
        plates = inked("".join(polygon(scaled(points, scale), "#f4f1e4") for points in shapes))
        if name == "lock":
            bow = [(-10, -4), (-10, -14), (-5, -21), (5, -21), (10, -14), (10, -4)]
            plates = (line(bow, INK, 12) + line(bow, "#f4f1e4", 5) + plates
                      + circle(0, 7, 4.5, INK))
        save(f"hud_icon_{name}", square(round(32 * max(scale, 1))), plates)
    save("hud_icon_aim", square(32),
         ring(17, 11, INK) + ring(17, 5, "#f4f1e4")
         + "".join(line([(x * 12, y * 12), (x * 25, y * 25)], INK, 11)
                   + line([(x * 12, y * 12), (x * 25, y * 25)], "#f4f1e4", 5)
                   for x, y in ((0, -1), (0, 1), (-1, 0), (1, 0)))
         + circle(0, 0, 4, AMBER))


def screens():
    shape = "4,16 16,4 92,4 92,60 4,60"
    save("hud_tab", (0, 0, 96, 64),
         inked(plate(shape, IRON), 4) + groove("7,18 17,8 89,8", 3, GUNMETAL), borders=20)
    save("hud_tab_chosen", (0, 0, 96, 64),
         inked(plate(shape, "#2b6f8c"), 4) + groove("7,18 17,8 89,8", 3, CYAN)
         + groove("8,56 88,56", 5, CORE), borders=20)
    save("hud_arrow", square(18), inked(plate("-14,-8 14,-8 0,11", IVORY)))


button("fire", LARGE, RED)
button("skill", SMALL, BLUE)
button("dash", SMALL, ORANGE)
button("plain", SMALL, GUNMETAL)
save("hud_touch_use", square(SMALL + 8), circle(0, 0, SMALL, INK) + circle(0, 0, SMALL - 8, "#e0a52e") + ring(SMALL - 5, 5, "#ffe9a8"))
light("light", SMALL)
cooling(SMALL)
stick()
sight()
icons()
screens()
