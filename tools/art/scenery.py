"""What the scripts for the rooms of all regions share: shapes, and the measures of walls and doors.

Run by itself, it draws the shade along their walls and the gloom of their cellars."""
import math

from plates import CYAN, GLASS, bar, plate, write
from svg import BARE, INK, circle, document, ellipse, faint, inked, path, polygon, stroked, view

BAY, CREST, RIM, SKIRT = 288, 264, 60, 144  # CREST: the face of a wall with its top
DOOR_WIDTH, DOOR_HEIGHT, DOOR_FRAMES = 240, 204, 6
FLAT = 0.66  # the height of what is round and lies on the floor
MINT, REPAIR = "#b8ffd8", "#7dff9a"


def turned(degrees, x, y, shapes):
    return f'<g transform="translate({x:.1f} {y:.1f}) rotate({degrees:.1f})">\n{shapes}</g>\n'


def moved(x, y, shapes, wide=1.0, high=None):
    return f'<g transform="translate({x:.1f} {y:.1f}) scale({wide:.2f} {high or abs(wide):.2f})">\n{shapes}</g>\n'


def paired(shapes):
    """With their mirror image."""
    return shapes + moved(0, 0, shapes, -1)


def box(x, y, width, height, fill, more=""):
    return polygon([(x, y), (x + width, y), (x + width, y + height), (x, y + height)], fill, more)


def blob(rng, rx, ry, x=0, y=0, corners=28, rough=0.16):
    waves = [(k, rng.uniform(0, 6.3), rng.uniform(0.3, 1) * rough / (k - 1)) for k in (2, 3, 5)]
    points = []
    for i in range(corners):
        angle = 2 * math.pi * i / corners
        far = 1 + sum(size * math.sin(k * angle + phase) for k, phase, size in waves)
        points.append((x + math.cos(angle) * rx * far, y + math.sin(angle) * ry * far))
    return points


def rivets(points, color=INK):
    return "".join(circle(x, y, 2.6, color, BARE) for x, y in points)


def mix(color, other, share):
    parts = ((int(color[i:i + 2], 16), int(other[i:i + 2], 16)) for i in (1, 3, 5))
    return "#" + "".join(f"{round(a + (b - a) * share):02x}" for a, b in parts)


def gradient(stops, name="fade"):
    """The fill url(#name), from top to bottom. A stop is its place from 0 to 1, a colour and an opacity."""
    marks = "".join(f'<stop offset="{at}" stop-color="{color}" stop-opacity="{alpha}"/>' for at, color, alpha in stops)
    return f'<defs><linearGradient id="{name}" x1="0%" y1="0%" x2="0%" y2="100%">{marks}</linearGradient></defs>\n'


def fade(x, y, width, height, stops, name="fade"):
    return gradient(stops, name) + box(x, y, width, height, f"url(#{name})", BARE)


def wrapped(width, height, things, reach):
    """Things (x, y, shapes) on a tile, each again beyond the edges that it reaches. Lower ones lie in front."""
    places = [(y + dy, x + dx, shapes) for x, y, shapes in things for dx in (-width, 0, width) for dy in ((-height, 0, height) if height else (0,))
              if -reach < x + dx < width + reach and (not height or -reach < y + dy < height + reach)]
    return "".join(moved(x, y, shapes) for y, x, shapes in sorted(places))


def slab(columns, rows, top, front, face=58, cut=7):
    """Cover that fills so many cells, and stands on the middle of its front edge."""
    wide, high = columns * 96 - 4, rows * 96 + 16
    return bar(-wide / 2, -high, wide, high, front, cut) + bar(-wide / 2, -high, wide, high - face, top, cut)


def spread(count, step):
    """So many places around 0."""
    return [(i - (count - 1) / 2) * step for i in range(count)]


def ring(radius, color, width, more=""):
    """A circle on the floor."""
    return ellipse(0, 0, radius, radius * FLAT, "none", stroked(color, width) + more)


def disc(radius, color, x=0, y=0):
    return ellipse(x, y, radius, radius * FLAT, color)


def on_floor(angle, radius):
    return math.cos(angle) * radius, math.sin(angle) * radius * FLAT


def sector(begin, end, inner, outer, fill, more=""):
    angles = [begin + (end - begin) * i / 12 for i in range(13)]
    return polygon([on_floor(a, outer) for a in angles] + [on_floor(a, inner) for a in reversed(angles)], fill, more)


class Region:
    """Writes pictures into the region's folder."""

    def __init__(self, name):
        self.folder = f"Regions/{name}"

    def save(self, name, frame, shapes, glow=""):
        write(f"{self.folder}/{name}", document(view(frame), shapes, glow))

    def prop(self, name, width, height, plates, glow="", below=8):
        """Stands on the middle of its foot."""
        self.save(f"prop_{name}", (-width / 2, -height, width, height + below), inked(plates), glow)

    def block(self, number, plates, glow=""):
        self.prop(f"block_{number}", 112, 136, plates, glow, 6)

    def cover(self, name, columns, rows, plates, glow=""):
        self.prop(f"cover_{name}", columns * 96 + 24, rows * 96 + 76, plates, glow, 14)

    def centrepiece(self, name, shapes):
        """Lies in the middle of a room, on 11 x 7 cells."""
        self.save(f"decal_{name}", (-528, -348, 1056, 696), shapes)

    def crates(self, plates, mark_height):
        """The one with the green cross repairs the structure, the one with the cyan crest the shield."""
        self.prop("crate", 104, 104, plates)
        cross = box(-15, -mark_height - 5.5, 30, 11, REPAIR) + box(-5.5, -mark_height - 15, 11, 30, REPAIR)
        self.prop("repair_crate", 104, 104, plates + bar(-23, -mark_height - 23, 46, 46, GLASS, 8), cross)
        frame = plate("-24,-21 0,-28 24,-21 24,4 16,18 0,28 -16,18 -24,4", GLASS)
        crest = plate("-14,-13 0,-18 14,-13 14,2 9,11 0,17 -9,11 -14,2", CYAN)
        self.prop("shield_crate", 104, 104, plates + moved(0, -mark_height, frame), moved(0, -mark_height, crest))

    def wreck(self, hull):
        """The torn plate that flies off the region's enemies."""
        self.prop("hull_plate", 48, 20, plate("-16,-8 10,-13 17,2 4,11 -13,8", hull), below=20)

    def face(self, length, plates, glow=""):
        self.save("wall_face", (0, -CREST, length, CREST), inked(plates), glow)

    def window(self, name, plates, glow=""):
        """A bay with holes, in place of the face."""
        self.save(f"wall_{name}", (-BAY / 2, -CREST, BAY, CREST), inked(plates), glow)

    def rims(self, side, south, skirt, length=576):
        """The side wall has the room on its left."""
        self.save("wall_side", (0, 0, RIM, length), inked(side))
        self.save("wall_south", (0, 0, length, RIM), inked(south))
        self.save("back_skirt", (0, 0, length, SKIRT), skirt)

    def doors(self, leaf, barrier):
        """Both are the right half of a shut door, and slide into the wall. The barrier is seen from above."""
        for frame in range(DOOR_FRAMES):
            share = frame / (DOOR_FRAMES - 1)
            self.save(f"wall_door_up_{frame}", (-DOOR_WIDTH / 2, -DOOR_HEIGHT, DOOR_WIDTH, DOOR_HEIGHT),
                      inked(paired(moved(share * (DOOR_WIDTH / 2 - 12), 0, leaf))))
            halves = paired(moved(share * (BAY / 2 - 14), 0, barrier))
            self.save(f"wall_door_down_{frame}", (-BAY / 2, 0, BAY, RIM), inked(halves))
            self.save(f"wall_door_side_{frame}", (0, -BAY / 2, RIM, BAY), inked(turned(-90, 0, 0, halves)))

    def passage(self, shapes):
        """The way from a mouth out into the dark, towards the right, and the mark on the floor before it."""
        self.save("decal_passage", (-144, -168, 720, 336), shapes)


if __name__ == "__main__":
    # What a wall leaves on the floor below it. Both ends are half as wide as the shade is deep.
    depth, end = 144, 92
    stops = "".join(f'<stop offset="{1 - (i / 24) ** 0.7:.3f}" stop-color="#140f28" stop-opacity="{1 - 0.966 ** i:.3f}"/>'
                    for i in range(24, -1, -1))
    gradients = (f'<defs><linearGradient id="below" gradientUnits="userSpaceOnUse" x1="0" y1="0" x2="0" y2="{depth}">{stops}</linearGradient>'
                 f'<radialGradient id="around" gradientUnits="userSpaceOnUse" cx="0" cy="0" r="{depth}">{stops}</radialGradient></defs>\n')
    ends = "".join(f'<g transform="translate({side * (depth - end)} 0) scale({side * end / depth:.4f} 1)">'
                   + path(f"M0,0 h{depth} a{depth},{depth} 0 0 1 -{depth},{depth} z", "url(#around)") + "</g>\n" for side in (-1, 1))
    middle = box(end - depth, 0, 2 * (depth - end), depth, "url(#below)")
    write("Regions/decal_shade", document("-144 0 288 144", gradients + middle + ends, borders=(112, 0, 112, 0)))
    write("Regions/decal_gloom", document("-64 -64 128 128", box(-64, -64, 128, 128, "#140f28", faint(0.3))))
