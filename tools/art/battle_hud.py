"""What hangs above actors and at the edge of the screen in a fight. Units are pixels at 1080p."""
from plates import AMBER, CORE, CYAN, GLASS, IRON, IVORY, ORANGE, RED, STEEL, YELLOW, bar, plate, write
from svg import INK, centred, circle, document, inked

GOOD, BAD = "#7dff9a", "#d88cf0"

STATS = {
    "atk": ["-13,13 -9,4 6,-13 13,-14 12,-6 -4,9", "-13,2 -2,13 -5,15 -15,5"],
    "avoid": ["0,-14 12,-9 11,4 0,14 -11,4 -12,-9"],
    "spd": ["-14,-11 -6,-11 3,0 -6,11 -14,11 -5,0", "-2,-11 6,-11 15,0 6,11 -2,11 7,0"],
    "atk_spd": ["4,-15 -11,3 -2,3 -5,15 11,-4 2,-4"],
    "crit": ["0,-15 4,-4 15,0 4,4 0,15 -4,4 -15,0 -4,-4"],
}


def picture(name, width, height, shapes, borders=0):
    write(f"UiBattle/hud_{name}", document(centred(width, height), shapes, borders=borders))


def box(x, y, width, height, fill):
    return f'<rect x="{x}" y="{y}" width="{width}" height="{height}" fill="{fill}"/>\n'


def fill(name, color, light):
    picture(f"fill_{name}", 72, 10, box(-36, -5, 72, 10, color) + box(-36, -5, 72, 4, light))


def sign(name, shapes):
    """On a disc of ink, so that it can be read on any floor."""
    picture(name, 44, 44, circle(0, 0, 21, INK) + shapes)


def stat(name, shapes):
    figure = "".join(plate(shape, IVORY) for shape in shapes)
    for way, color, arrow in (("up", GOOD, "11,0 20,15 2,15"), ("down", BAD, "11,17 20,2 2,2")):
        sign(f"stat_{name}_{way}", f'<g transform="translate(-2,-2)">{figure}</g>' + inked(plate(arrow, color), 4))


def pointer(name, color):
    picture(f"pointer_{name}", 48, 36, inked(plate("0,-14 20,13 0,6 -20,13", color), 4))


picture("groove", 24, 16, bar(-12, -8, 24, 16, INK, 3) + box(-9, -5, 18, 10, GLASS), borders=6)
fill("struct", RED, "#f5866c")
fill("friend", "#cfc9b6", "#fffaea")
fill("shield", "#3fb8dc", "#a8f6ff")
fill("quest", AMBER, "#fff0b0")
picture("shield_strip", 78, 12,
        bar(-39, -6, 78, 12, INK, 3) + box(-36, -3, 72, 6, "#3fb8dc") + box(-36, -3, 72, 2.5, "#a8f6ff"))
picture("shield_break", 64, 44, inked(plate("-5,-18 -26,-12 -23,7 -8,19 -3,4 -11,-3", CYAN)
                                      + plate("4,-18 26,-12 23,7 6,19 9,3 0,-4", CYAN), 3))
sign("flame_pip", plate("2,-17 12,2 9,14 -9,14 -12,2 -6,-7 -3,-1", ORANGE) + plate("0,1 5,12 -5,12", YELLOW))

for stat_name, stat_shapes in STATS.items():
    stat(stat_name, stat_shapes)
sign("stat_unstop", plate("-15,-11 15,-11 15,-4 6,1 6,6 12,13 -12,13 -6,6 -6,0 -12,-3", AMBER))
sign("stat_invincible", plate("0,-16 14,-10 12,6 0,16 -12,6 -14,-10", YELLOW)
     + plate("0,-9 3,-3 9,0 3,3 0,9 -3,3 -9,0 -3,-3", "#fff6d8"))

pointer("enemy", "#ff4f5e")
pointer("place", YELLOW)
picture("mark_enemy", 48, 48, inked(bar(-18, -15, 36, 30, "#4a3aa0", 8), 4) + box(-11, -4, 22, 7, "#ff4f5e"))
picture("mark_place", 48, 48, inked(circle(0, 0, 17, GLASS), 4) + circle(0, 0, 8, YELLOW))
picture("key", 64, 64, inked(bar(-28, -28, 56, 56, STEEL, 8) + bar(-23, -25, 46, 44, IVORY, 6), 4))
picture("aim", 32, 40, inked(plate("-10,-16 12,0 -10,16 -3,0", CYAN), 3) + plate("0,-4 7,0 0,4 2,0", CORE))


def boss_frame(name, height, outline, gauge):
    """It hangs before a busy wall: a dark halo and a light rim set it off."""
    picture(name, 840, height,
            "".join(f'<polygon points="-392,-42 380,-42 392,-30 {outline}" fill="{INK}" stroke="{color}" stroke-width="{width}" '
                    f'stroke-opacity="{opacity}" stroke-linejoin="round"/>\n'
                    for color, width, opacity in ((INK, 44, 0.2), (INK, 30, 0.3), (INK, 16, 1), (IVORY, 5, 1))) +
            box(-380, -34, 760, 14, GLASS) + box(-380, -16, 760, 34, GLASS) + box(*gauge, IRON))


boss_frame("boss_frame", 144, "392,16 382,26 222,26 208,48 -208,48 -222,26 -392,26", (-200, 24, 400, 16))
# The upright one is shown smaller, so its gauge is wider.
boss_frame("boss_frame_upright", 200, "392,16 382,26 352,26 332,74 -332,74 -352,26 -392,26", (-320, 28, 640, 36))
picture("boss_notches", 760, 34, "".join(box(x - 1.5, -17, 3, 34, INK) for x in (-190, 0, 190)))
picture("boss_badge", 88, 88,
        inked(plate("0,-41 36,-21 36,21 0,41 -36,21 -36,-21", GLASS) +
              plate("-22,-10 -24,-28 -11,-19 0,-31 11,-19 24,-28 22,-10", AMBER) +
              plate("-23,-10 23,-10 23,12 14,26 -14,26 -23,12", STEEL) + box(-18, -4, 36, 14, INK), 4) +
        plate("-15,-2 -3,2 -3,7 -15,7", "#ff4f5e") + plate("15,-2 3,2 3,7 15,7", "#ff4f5e") +
        "".join(box(x, 16, 3, 9, INK) for x in (-8, -1.5, 5)))
