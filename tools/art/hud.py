"""The gauges of the mecha, on the screen and around itself, and the bracket that revives it."""
import math

from plates import (AMBER, ASH, CYAN, FIRE, GLASS, IRON, IVORY, RED, STEEL, WOOD,
                    bar, groove, plate)
from svg import INK, at, circle, ellipse, inked, line, polygon, save, square

PAPER = "#f4f1e4"


def ring(radius, width, color, more=""):
    return (f'<circle cx="0" cy="0" r="{radius}" fill="none" stroke="{color}" '
            f'stroke-width="{width}"{more}/>\n')


def band(start, end, inner, outer, fill, more=""):
    """A piece of the dial above the mecha: 0 is its left end, 1 its right one."""
    angles = [math.radians(-126 + 72 * (start + (end - start) * i / 12)) for i in range(13)]
    points = [at(a, outer, 0, 108) for a in angles] + [at(a, inner, 0, 108) for a in angles[::-1]]
    return polygon(points, fill, more)


def heat_dial():
    cells = [(i / 10 + 0.009, (i + 1) / 10 - 0.009) for i in range(10)]
    def cell(i, fill):  # they grow towards the red
        return band(*cells[i], 108, 119 + i * 0.9, fill)
    save("hud_heat_back", (-84, -30, 168, 60),
         "".join(band(a - 0.024, b + 0.024, 104, 123 + i * 0.9, INK) for i, (a, b) in enumerate(cells))
         + "".join(cell(i, "#6a2a34" if i >= 7 else IRON) for i in range(10)))
    save("hud_heat_fill", (-76, -30, 152, 60), "".join(cell(i, "#ffffff") for i in range(10)))


def frames():
    save("hud_bar", (0, 0, 32, 24), bar(0, 0, 32, 24, INK, 5) + bar(4, 4, 24, 16, GLASS, 2), borders=8)
    save("hud_figures", (0, 0, 88, 63), plate("0,0 78,0 88,10 88,53 78,63 0,63", INK, ' opacity=".75"'))
    save("hud_portrait", square(56),
         inked(plate("-52,-38 -38,-52 52,-52 52,38 38,52 -52,52", STEEL), 5)
         + plate("-46,-35 -35,-46 46,-46 46,35 35,46 -46,46", GLASS)
         + plate("-46,22 46,22 46,35 35,46 -46,46", IRON))
    save("hud_buff", square(26), inked(bar(-23, -23, 46, 46, GLASS, 6), 4))
    save("hud_touch_ring", square(84), ring(78, 8, "#ffffff"))
    save("hud_touch_groove", square(84), ring(78, 12, INK, ' opacity=".6"'))
    save("decal_mecha_ring", (-58, -36, 116, 72),
         ellipse(0, 0, 53, 32, "none", f' stroke="{IVORY}" stroke-width="5"'))


def icons():
    blades = "".join(
        f'<g transform="rotate({turn})">{plate("-3,-5 -11,-18 -5,-27 9,-26 14,-18 4,-5", PAPER)}</g>'
        for turn in range(0, 360, 90))
    save("hud_icon_fan", square(32), inked(blades + circle(0, 0, 7, CYAN)))
    save("hud_icon_flame", square(32),
         inked(plate("2,-28 12,-10 17,-16 22,6 16,21 0,27 -16,21 -22,6 -14,-13 -8,-6", FIRE))
         + plate("1,-3 10,11 7,20 0,23 -8,20 -10,11", AMBER))
    save("hud_icon_raise", square(32),
         inked(plate("0,-26 22,-8 22,3 0,-14 -22,3 -22,-8", CYAN)
               + plate("0,-4 22,14 22,25 0,8 -22,25 -22,14", PAPER)))
    save("hud_icon_cross", square(32),
         inked(plate("0,-8 15,-23 23,-15 8,0 23,15 15,23 0,8 -15,23 -23,15 -8,0 -23,-15 -15,-23", PAPER)))
    save("hud_icon_warning", square(32),
         inked(plate("-3,-26 3,-26 28,19 25,24 -25,24 -28,19", AMBER), 5)
         + plate("-4,-10 4,-10 2.5,8 -2.5,8", INK) + circle(0, 15, 3.6, INK))
    save("hud_icon_crossed", square(32), line([(-22, 22), (22, -22)], INK, 12)
         + line([(-22, 22), (22, -22)], RED, 6))


def bracket():
    """Second breakfast is served under a toaster."""
    save("prop_reborn_toaster", (-112, -214, 224, 236), inked(
        bar(-78, -2, 34, 16, IRON) + bar(44, -2, 34, 16, IRON)
        + plate("-92,-160 -70,-206 70,-206 92,-160", IVORY)
        + bar(-56, -197, 112, 12, IRON) + bar(-62, -178, 124, 12, IRON)
        + plate("-92,-160 92,-160 96,-22 -96,-22", ASH)
        + plate("-72,-152 -52,-152 -66,-30 -80,-30", IVORY, ' stroke="none"')
        + bar(-99, -28, 198, 30, RED, 7) + bar(90, -120, 19, 16, IRON)
        + bar(-38, -128, 92, 56, GLASS, 8) + circle(60, -48, 11, AMBER))
        + groove("60,-48 65,-55"),
        "".join(groove(f"-26,{y} -12,{y - 5} 2,{y} 16,{y - 5} 30,{y} 42,{y - 5}", 4, FIRE)
                for y in (-109, -86)))
    save("prop_reborn_toast", (-32, -34, 64, 66), inked(
        plate("-22,26 -22,-6 -27,-12 -27,-22 -18,-29 18,-29 27,-22 27,-12 22,-6 22,26", WOOD))
        + plate("-16,20 -16,-9 -21,-15 -21,-19 -16,-23 16,-23 21,-19 21,-15 16,-9 16,20", "#f0d9a0"))


heat_dial()
frames()
icons()
bracket()
