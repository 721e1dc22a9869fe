"""Enemies are drawn whole, standing on (0, 0) and facing right, and cut into parts that move.

    with Rig("mite") as rig:
        rig.part("leg", leg, pivot=(-14, -24))   # content/art/enemy_mite_leg.svg
        rig.part("hull", hull, glow=eye)         # back to front

With --show the script tells where each part belongs in a template, and leaves the whole enemy as
whole_NAME.svg in the folder for temporary files, for the picture sheet.
"""
import re
import sys
import tempfile
from pathlib import Path

from plates import STEEL, plate, svg, write
from svg import BARE, circle, path, view

EYE, EYE_CORE, LAMP, LAMP_CORE = "#ff4f5e", "#ffe6dc", "#7dff9a", "#eaffee"
BLADE = "#c3cddc"
NUMBER = r"(-?[\d.]+)"


def shape(way, fill):
    """A plate with curves: M, L, Q, C and Z, in capitals only."""
    return path(way, fill)


def paint(points, fill):
    """A patch on a plate, without ink around it."""
    return plate(points, fill, BARE)


def eye(x, y, width, height, slant=0, color=EYE, core=EYE_CORE):
    """A slit, for the glow. A slant lowers its front corner: it frowns."""
    right, bottom = x + width, y + height
    return (plate(f"{x},{y} {right},{y + slant} {right},{bottom} {x},{bottom}", color) +
            plate(f"{x + width * .5},{y + slant * .5 + 2} {right - 2},{y + slant + 1.5} "
                  f"{right - 2},{bottom - 2} {x + width * .5},{bottom - 2}", core))


def bolt(x, y, radius=5, fill=STEEL):
    return circle(x, y, radius, fill, ' stroke-width="3"')


def boot(x, y, length, fill):
    """Its heel stands at x."""
    return plate(f"{x},{y} {x},{y - 11} {x + length * .55},{y - 13} {x + length},{y - 5} {x + length},{y}", fill)


def box_around(text, margin=14):
    points = [(float(x), float(y)) for x, y in re.findall(f"{NUMBER},{NUMBER}", text)]
    for x, y, wide, high in re.findall(f'cx="{NUMBER}" cy="{NUMBER}" rx?="{NUMBER}"(?: ry="{NUMBER}")?', text):
        points += [(float(x) + side * float(wide), float(y) + side * float(high or wide)) for side in (-1, 1)]
    xs, ys = zip(*points)
    left, top = round(min(xs)) - margin, round(min(ys)) - margin
    return left, top, round(max(xs)) + margin - left, round(max(ys)) + margin - top


def cut_out(name, plates, glow="", pivot=(0, 0), stroke=3.5):
    """Saves a picture whose origin is the pivot."""
    left, top, width, height = box_around(plates + glow)
    shift = f'transform="translate({-pivot[0]} {-pivot[1]})"'
    def moved(text): # the glow may hold no group
        return text.replace("/>", f" {shift}/>") if any(pivot) else text
    write(f"art/{name}", svg(f"{left - pivot[0]} {top - pivot[1]} {width} {height}", moved(plates), moved(glow), stroke))


class Rig:
    kind, stroke = "enemy", 3.5

    def __init__(self, name):
        self.name, self.plates, self.glow = name, "", ""

    def __enter__(self):
        return self

    def part(self, name, plates, glow="", pivot=(0, 0)):
        self.frame(name, plates, glow, pivot)
        self.plates += plates
        self.glow += glow
        if "--show" in sys.argv:
            print(f'{self.name} {name}: "position": [{pivot[0] / 96:.2f}, {-pivot[1] / 96:.2f}]')

    def frame(self, name, plates, glow="", pivot=(0, 0)):
        """Another picture of a part, which the whole doesn't show."""
        cut_out(f"{self.kind}_{self.name}_{name}", plates, glow, pivot, self.stroke)

    def __exit__(self, *failure):
        if "--show" in sys.argv:
            box = view(box_around(self.plates + self.glow))
            Path(tempfile.gettempdir(), f"whole_{self.name}.svg").write_text(svg(box, self.plates, self.glow, self.stroke))


class BossRig(Rig):
    kind, stroke = "boss", 4.5
