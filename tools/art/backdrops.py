#!/usr/bin/env python3
"""Draws what lies far away: the night sky, a ringed planet, a city that still has light."""
import math
from random import Random

from svg import circle, ellipse, line, polygon, save

LIGHTS = ("#ffd27a", "#ffb04a", "#ffe9b8", "#8fd8c0")


def shade(name, stops, vertical=True):
    end = 'x2="0%" y2="100%"' if vertical else 'x2="100%" y2="0%"'
    colors = "".join(f'<stop offset="{at}" stop-color="{color}" stop-opacity="{alpha}"/>'
                     for at, color, alpha in stops)
    return (f'<defs><linearGradient id="{name}" x1="0%" y1="0%" {end}>{colors}</linearGradient>'
            '</defs>\n')


def sky():
    stops = ((0, "#0d1230", 1), (0.34, "#1b2350", 1), (0.62, "#3d3a74", 1), (0.82, "#7d5480", 1),
             (0.94, "#c67a72", 1), (1, "#eda777", 1))
    save("back_sky", (0, -768, 64, 768), shade("s", stops) +
         '<rect x="-1" y="-769" width="66" height="770" fill="url(#s)"/>\n')


def stars():
    """Three sheets, so that they can twinkle out of step."""
    for sheet in range(3):
        rng = Random(sheet + 20)
        shapes = ""
        for _ in range(34):
            x, y = rng.uniform(10, 950), rng.uniform(-590, -10)
            size = rng.choice((1.3, 1.6, 2.0, 2.6))
            color = rng.choice(("#ffffff", "#cfe0ff", "#ffe6c4"))
            shapes += circle(x, y, size, color)
            if size > 2.5:
                shapes += polygon([(x - 9, y), (x, y - 1.1), (x + 9, y), (x, y + 1.1)], color)
                shapes += polygon([(x, y - 9), (x + 1.1, y), (x, y + 9), (x - 1.1, y)], color)
        save(f"back_stars_{sheet}", (0, -600, 960, 600), shapes)


def planet(name="back_planet", scale=1.0):
    """Broken apart long ago; its ring is what is missing from it."""
    radius = 210
    tilt = -16

    def ring(front):
        shapes = ""
        rng = Random(3)
        for far, width, color in ((330, 13, "#d9b7a0"), (304, 20, "#b78f94"), (278, 9, "#8f7090")):
            points = []
            for i in range(33):
                angle = math.pi * i / 32 + (0 if front else math.pi)
                points.append((math.cos(angle) * far, math.sin(angle) * far * 0.24))
            shapes += line(points, color, width)
        for _ in range(26):
            angle = rng.uniform(0, math.pi) + (0 if front else math.pi)
            far = rng.uniform(262, 352)
            x, y = math.cos(angle) * far, math.sin(angle) * far * 0.24
            size = rng.uniform(2, 7)
            shapes += polygon([(x - size, y), (x - size * 0.2, y - size * 0.8), (x + size, y - 1),
                               (x + size * 0.3, y + size * 0.7)], "#efd3b4")
        return shapes

    body = shade("p", ((0, "#f4d8b2", 1), (0.5, "#d59a86", 1), (1, "#6f4f80", 1)))
    body += f'<circle cx="0" cy="0" r="{radius}" fill="url(#p)"/>\n'
    for y, height, width, color in ((-120, 16, 0.8, "#f9e6c6"), (-62, 26, 0.93, "#c58a80"),
                                    (-6, 14, 0.98, "#e0ab8e"), (52, 30, 0.94, "#a8707e"),
                                    (122, 18, 0.76, "#805a80")):
        half = math.sqrt(radius ** 2 - y ** 2) * width
        body += ellipse(-(1 - width) * radius * 0.4, y, half, height / 2, color, ' opacity=".55"')
    for x, y, size in ((-70, -88, 26), (64, -26, 18), (-20, 64, 34), (96, 74, 14), (-120, 16, 13)):
        body += ellipse(x, y, size, size * 0.8, "#b57a7c", ' opacity=".7"')
        body += ellipse(x + size * 0.14, y + size * 0.16, size * 0.78, size * 0.6, "#dcab8e",
                        ' opacity=".7"')
    turn = f'<g transform="rotate({tilt})">'
    save(name, [n * scale for n in (-360, -250, 720, 500)],
         f'<g transform="scale({scale})">{turn}{ring(False)}</g>{body}{turn}{ring(True)}</g></g>\n')


def tower(x, width, height, color, rng, lights, glow):
    """A silhouette with a head of its own and some lit windows."""
    kind = rng.randrange(4)
    top = -height
    points = [(x, 20), (x, top), (x + width, top), (x + width, 20)]
    if kind == 1:
        points[1:3] = [(x, top + width * 0.5), (x + width * 0.4, top), (x + width, top)]
    if kind == 2:
        points[1:3] = [(x, top + 12), (x + width * 0.25, top + 12), (x + width * 0.25, top),
                       (x + width * 0.75, top), (x + width * 0.75, top + 18),
                       (x + width, top + 18)]
    shapes = polygon(points, color)
    if kind == 3:
        shapes += line([(x + width * 0.5, top), (x + width * 0.5, top - 26)], color, 3)
        shapes += circle(x + width * 0.5, top - 27, 2.6, "#ff9a5a")
    for row in range(int(height / 11)):
        for column in range(int(width / 9)):
            if rng.random() < lights:
                shapes += (f'<rect x="{x + 4 + column * 9:.0f}" y="{top + 22 + row * 11:.0f}" '
                           f'width="4" height="5" fill="{rng.choice(glow)}"/>\n')
    return shapes


def city():
    """Both repeat after their width."""
    for name, seed, color, least, most, lights in (("far", 5, "#4a4278", 24, 92, 0.1),
                                                   ("near", 9, "#26274f", 18, 128, 0.2)):
        rng = Random(seed)
        shapes, x = "", 0.0
        while x < 930:
            width = min(rng.uniform(26, 64), 960 - x)
            height = least + (most - least) * rng.random() ** 1.6
            shapes += tower(x, width + 1, height, color, rng, lights, LIGHTS)
            x += width + (rng.uniform(0, 18) if name == "near" else 0)
        shapes += f'<rect x="-1" y="-14" width="962" height="60" fill="{color}"/>\n'
        save(f"back_city_{name}", (0, -160, 960, 200), shapes)


def clouds():
    for number, seed in enumerate((1, 6)):
        rng = Random(seed)
        shapes = ""
        for color, rise in (("#8a5f8c", 0), ("#b97a88", -7)):
            for i in range(7):
                x = -220 + i * 74
                shapes += ellipse(x + rng.uniform(-14, 14), rise, rng.uniform(60, 110),
                                  rng.uniform(7, 15) * (1 - abs(i - 3) / 6), color,
                                  ' opacity=".5"')
        save(f"back_cloud_{number}", (-340, -32, 680, 64), shapes)


def launchway():
    """A ramp that leads out of the hall to the horizon; its lights run ahead."""
    for frame in range(4):
        shapes = polygon([(-240, 0), (240, 0), (240, -92), (60, -136), (-60, -136), (-240, -92)],
                         "#1d2044")
        shapes += polygon([(-170, 0), (170, 0), (17, -146), (-17, -146)], "#343a64")
        shapes += polygon([(-92, 0), (92, 0), (9, -146), (-9, -146)], "#454d7a")
        for i in range(9):
            scale = 1 - i / 10
            y = -16.2 * i
            shapes += line([(-168 * scale, y), (168 * scale, y)], "#272c52", 5 * scale + 0.6)
        for i in range(8):
            far = 1 - 0.68 ** i
            scale = 1 - far * 0.92
            y = -150 * far - 3
            isLit = i % 4 == frame
            for side in (-1, 1):
                color = "#fff0c8" if isLit else "#c9803c"
                shapes += ellipse(side * 152 * scale, y, 9 * scale + 1, 5 * scale + 0.8, color)
        save(f"back_launchway_{frame}", (-240, -150, 480, 150), shapes)


def traffic():
    """Who else is under way tonight: a ferry between the towers, a rocket at the horizon."""
    hull, lit = "#4b4a86", "#7a74b4"
    ferry = polygon([(-60, -4), (-44, -16), (26, -16), (58, -2), (44, 8), (-50, 8)], hull)
    ferry += polygon([(-44, -16), (-58, -32), (-40, -32), (-22, -16)], hull)
    ferry += line([(-42, -15), (26, -15)], lit, 3)
    glow = "".join(f'<rect x="{x}" y="-8" width="7" height="5" fill="#ffd08a"/>\n'
                   for x in range(-28, 32, 12))
    glow += polygon([(-60, -2), (-60, 5), (-92, 2)], "#ff9a5a")
    save("back_ferry", (-96, -36, 160, 48), ferry, glow)

    rocket = polygon([(0, -46), (9, -30), (9, 0), (-9, 0), (-9, -30)], lit)
    rocket += polygon([(9, -14), (17, 3), (9, 0)], hull) + polygon([(-9, -14), (-17, 3), (-9, 0)],
                                                                   hull)
    flame = polygon([(-8, 1), (8, 1), (3, 32), (0, 54), (-3, 32)], "#ff9a5a")
    flame += polygon([(-4, 1), (4, 1), (0, 30)], "#fff0c8")
    save("back_rocket", (-20, -50, 40, 110), rocket, flame)


if __name__ == "__main__":
    for draw in (sky, stars, planet, city, clouds, launchway, traffic):
        draw()
