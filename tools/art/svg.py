"""Shapes that the picture scripts share. 96 units are one world unit, (0, 0) is the pivot."""
import math
from pathlib import Path
from random import Random

INK = "#12141f"
BARE = ' stroke="none"'
ART = Path(__file__).resolve().parents[2] / "content" / "art"


def document(box, shapes, glow="", borders=0):
    """The glow is drawn last and shines. Borders, one number or four, stay as they are when the picture is stretched."""
    sides = borders if isinstance(borders, tuple) else (borders,) * 4
    frame = f' data-borders="{" ".join(map(str, sides))}"' if any(sides) else ""
    shine = f'<g id="glow">{glow}</g>\n' if glow else ""
    return f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="{box}"{frame}>\n{shapes}{shine}</svg>\n'


def view(box):
    return " ".join(str(round(n)) for n in box)


def save(name, box, plates="", glow="", borders=0):
    (ART / f"{name}.svg").write_text(document(view(box), plates, glow, borders))


def centred(width, height):
    return f"{-width // 2} {-height // 2} {width} {height}"


def square(radius):
    return -radius, -radius, 2 * radius, 2 * radius


def faint(opacity):
    return f' opacity="{opacity}"'


def both(draw):
    """Its left half and its right one."""
    return draw(-1) + draw(1)


def inked(shapes, width=3.5):
    return f'<g stroke="{INK}" stroke-width="{width}" stroke-linejoin="round">\n{shapes}</g>\n'


def polygon(points, fill, more=""):
    line = " ".join(f"{x:.1f},{y:.1f}" for x, y in points)
    return f'<polygon points="{line}" fill="{fill}"{more}/>\n'


def circle(x, y, radius, fill, more=""):
    return f'<circle cx="{x:.1f}" cy="{y:.1f}" r="{radius:.1f}" fill="{fill}"{more}/>\n'


def ellipse(x, y, rx, ry, fill, more=""):
    return f'<ellipse cx="{x:.1f}" cy="{y:.1f}" rx="{rx:.1f}" ry="{ry:.1f}" fill="{fill}"{more}/>\n'


def ring(radius, color, width, more=""):
    return circle(0, 0, radius, "none", f' stroke="{color}" stroke-width="{width}"{more}')


def path(way, fill, more=""):
    return f'<path d="{way}" fill="{fill}"{more}/>\n'


def line(points, color, width, more=""):
    way = " ".join(f"{x:.1f},{y:.1f}" for x, y in points)
    return (f'<polyline points="{way}" fill="none" stroke="{color}" stroke-width="{width:.1f}" '
            f'stroke-linecap="round" stroke-linejoin="round"{more}/>\n')


def stroked(color, width):
    return f' stroke="{color}" stroke-width="{width}" stroke-linejoin="round"'


def curve(way, color, width, more=""):
    return path(way, "none", f' stroke="{color}" stroke-width="{width}" stroke-linecap="round"{more}')


def rod(way, color, width):
    """A bent pipe or limb, with ink around it."""
    return curve(way, INK, width + 7) + curve(way, color, width)


def stitches(rx, ry, color, width, count, share=0.5):
    """Around an ellipse. With a dash array the rasteriser draws stray spikes there now and then."""
    def on(turn):
        return math.cos(math.tau * turn / count) * rx, math.sin(math.tau * turn / count) * ry
    way = " ".join("M{:.1f},{:.1f} L{:.1f},{:.1f}".format(*on(i), *on(i + share)) for i in range(count))
    return path(way, "none", f' stroke="{color}" stroke-width="{width}"')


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
