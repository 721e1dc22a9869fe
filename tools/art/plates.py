"""Colours and plates that the scripts for gear and badges share."""
import re

from svg import ART, INK, document, inked, line, polygon

IVORY, ASH, RED, WINE = "#e9e4d4", "#b3b2b8", "#e0492f", "#96303a"
IRON, GUNMETAL, STEEL, GLASS = "#3d465c", "#5b6a84", "#8fa0b8", "#232840"
AMBER, ORANGE, WOOD, WOOD_DARK = "#f6c544", "#f08a2b", "#b98048", "#8a5f4c"
BLUE, BLUE_DARK, GREEN = "#3fa0c8", "#2f6f9a", "#6fb14a"
RIM, CYAN, CORE, YELLOW, FIRE = "#2fc4ea", "#5cf2ff", "#e8ffff", "#ffd84a", "#f0602b"


def plate(points, fill, more=""):
    return polygon([tuple(map(float, point.split(","))) for point in points.split()], fill, more)


def bar(x, y, width, height, fill, cut=4):
    """A box with cut corners."""
    right, bottom = x + width, y + height
    return polygon([(x + cut, y), (right - cut, y), (right, y + cut), (right, bottom - cut),
                    (right - cut, bottom), (x + cut, bottom), (x, bottom - cut), (x, y + cut)], fill)


def groove(points, width=3, color=INK):
    return line([tuple(map(float, point.split(","))) for point in points.split()], color, width)


def stroke(points, color, width=5):
    """A line with an ink edge."""
    return groove(points, width + 7) + groove(points, width, color)


def write(place, text):
    path = ART.parent / f"{place}.svg"
    path.parent.mkdir(parents=True, exist_ok=True)
    path.write_text(text)


def svg(box, plates, glow="", stroke=3.5):
    return document(box, inked(plates, stroke), glow)


def greyed(text):
    """What the player doesn't have yet."""
    def grey(color):
        r, g, b = (int(color[0][i:i + 2], 16) for i in (1, 3, 5))
        light = 0.3 * r + 0.59 * g + 0.11 * b
        return "#" + "".join(f"{round(light * 0.62 + tint):02x}" for tint in (8, 12, 24))
    return re.sub("#(?!12141f)[0-9a-f]{6}", grey, text)
