"""Colours and shapes of the hall where every run starts."""
import math
import re

from plates import bar
from svg import ART, polygon

FLOOR, FLOOR_DARK, FLOOR_LIGHT, SEAM = "#434c64", "#3d455c", "#4b556f", "#343b50"
WALL, WALL_DARK, CAP = "#6f7f9e", "#52607e", "#191d31"
NIGHT, NIGHT_LIGHT, NIGHT_DARK = "#2b3252", "#39426a", "#20253f"  # what only the moon shines on
BRICK = "#a8532a"
LEAF, LEAF_DARK = "#6f9f5a", "#4d7a4e"
LAMP, LAMP_CORE = "#ffb04a", "#fff0c8"
MINT, MINT_CORE = "#6fe0ae", "#e6fff2"


def box(x, y, width, height, fill, cut=6):
    """A plate with chamfered corners; x and y are its upper left one."""
    return bar(x, y, width, height, fill, cut)


def desk(x, y, width, depth, height, top, front, cut=8):
    """What one looks down upon: its upper side and its front. y is the ground."""
    deck = y - height - depth
    return (polygon([(x, y - height - 4), (x + width, y - height - 4), (x + width - 3, y),
                     (x + 3, y)], front) +
            polygon([(x + cut, deck), (x + width - cut, deck), (x + width + 4, deck + depth),
                     (x - 4, deck + depth)], top))


def rect(x, y, width, height, fill, more=""):
    return (f'<rect x="{x:.1f}" y="{y:.1f}" width="{width:.1f}" height="{height:.1f}" '
            f'fill="{fill}"{more}/>\n')


def lamp(x, y, width, height, color=LAMP, core=LAMP_CORE):
    return (rect(x, y, width, height, color) +
            rect(x + width * 0.15, y + height * 0.25, width * 0.7, height * 0.4, core))


def ring(rx, ry, corners=8, x=0.0, y=0.0):
    turn = math.pi / corners
    return [(x + math.cos(turn + 2 * math.pi * i / corners) * rx,
             y + math.sin(turn + 2 * math.pi * i / corners) * ry) for i in range(corners)]


def drawn(name, place, palette=()):
    """The plates of another picture, at another place and size."""
    text = (ART / f"{name}.svg").read_text()
    plates = re.search(r'<g stroke=[^>]*>(.*?)</g>', text, re.S).group(1)
    plates = re.sub(r"<!--.*?-->", "", plates)
    for old, new in palette:
        plates = plates.replace(old, new)
    return f'<g transform="{place}">{plates}</g>\n'
