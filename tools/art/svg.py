"""Shapes that the picture scripts share. 96 units are one world unit, (0, 0) is the pivot."""
import math
from pathlib import Path
from random import Random

INK = "#12141f"
ART = Path(__file__).resolve().parents[2] / "content" / "art"


def save(name, box, plates="", glow="", borders=0):
    """The glow is drawn last and shines. Borders stay as they are when the picture is stretched."""
    x, y, width, height = (round(n) for n in box)
    frame = f' data-borders="{borders} {borders} {borders} {borders}"' if borders else ""
    text = (f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="{x} {y} {width} {height}"{frame}>\n'
            f"{plates}")
    if glow:
        text += f'<g id="glow">{glow}</g>\n'
    (ART / f"{name}.svg").write_text(text + "</svg>\n")


def inked(shapes, width=3.5):
    return f'<g stroke="{INK}" stroke-width="{width}" stroke-linejoin="round">\n{shapes}</g>\n'


def polygon(points, fill, more=""):
    line = " ".join(f"{x:.1f},{y:.1f}" for x, y in points)
    return f'<polygon points="{line}" fill="{fill}"{more}/>\n'


def circle(x, y, radius, fill, more=""):
    return f'<circle cx="{x:.1f}" cy="{y:.1f}" r="{radius:.1f}" fill="{fill}"{more}/>\n'


def ellipse(x, y, rx, ry, fill, more=""):
    return f'<ellipse cx="{x:.1f}" cy="{y:.1f}" rx="{rx:.1f}" ry="{ry:.1f}" fill="{fill}"{more}/>\n'


def line(points, color, width, more=""):
    way = " ".join(f"{x:.1f},{y:.1f}" for x, y in points)
    return (f'<polyline points="{way}" fill="none" stroke="{color}" stroke-width="{width:.1f}" '
            f'stroke-linecap="round" stroke-linejoin="round"{more}/>\n')


def at(angle, radius, x=0.0, y=0.0):
    """The point in that direction: radians, as seen on the screen."""
    return x + math.cos(angle) * radius, y + math.sin(angle) * radius


def star(rng: Random, radius, points=9, inner=0.5, x=0.0, y=0.0, stretch=1.0, turn=0.0):
    """A jagged one: no two of its points are alike."""
    corners = []
    for i in range(points * 2):
        far = radius * (rng.uniform(0.82, 1.0) if i % 2 == 0 else inner * rng.uniform(0.85, 1.1))
        corner_x, corner_y = at(turn + math.pi * (i + rng.uniform(-0.12, 0.12)) / points, far)
        corners.append((x + corner_x * stretch, y + corner_y))
    return corners
