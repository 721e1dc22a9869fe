#!/usr/bin/env python3
"""Draws the floor piece of each under-room. They lie in the cellars of all regions, under a fight: dull, and without ink."""
import math
from random import Random

from plates import bar, groove, plate
from scenery import FLAT, blob, box, disc, moved, on_floor, ring, sector, spread, turned
from svg import at, circle, ellipse, faint, line, path, polygon, save, stitches, stroked

SHADE, CHALK = "#140f28", "#e8dfc8"


def walk(way, steps, draw, straddle=16):
    """Prints along a curve of three points. A print is drawn heading right."""
    def place(t):
        return [(1 - t) ** 2 * a + 2 * t * (1 - t) * b + t * t * c for a, b, c in zip(*way)]

    prints = ""
    for step in range(steps):
        (x, y), (ahead_x, ahead_y) = place(step / steps), place((step + 0.1) / steps)
        prints += turned(math.degrees(math.atan2(ahead_y - y, ahead_x - x)), x, y, moved(0, straddle * (-1) ** step, draw))
    return prints


def doghouse():
    """As far as the chain reached, nothing is left of the floor. The postman came a step too near."""
    rng = Random(1)
    earth, trodden, dug, bone = "#66534a", "#715c50", "#4c3e3e", "#877862"
    shapes = polygon(blob(rng, 690, 420, 0, -60, 60, 0.05), SHADE, faint(0.2)) + polygon(blob(rng, 664, 398, 0, -64, 60, 0.05), earth)
    shapes += moved(0, -70, ring(520, trodden, 70) + ring(520, earth, 5, ' stroke-dasharray="150 60"'))

    def mat(grown, color):
        ends = "".join(ellipse(x, y, 74 + grown, 56 + grown, color) for x in (-210, 210) for y in (-44, 44))
        return ends + box(-210, -56 - grown, 420, 112 + 2 * grown, color)
    shapes += moved(0, 100, moved(0, 7, mat(6, dug)) + mat(6, bone) + mat(-8, trodden) + mat(-14, bone))

    paw = ellipse(0, 0, 12, 14, dug) + "".join(circle(*at(angle, 22), 6, dug) for angle in (-1, -0.35, 0.35, 1))
    shapes += walk(((-60, -310), (-480, -260), (-500, 60)), 9, paw) + walk(((70, -310), (260, -220), (560, -170)), 7, paw)
    for x, y in ((-250, -110), (330, -330), (-420, -320)):
        shapes += polygon(blob(rng, 62, 30, x + 16, y - 10), bone) + ellipse(x, y + 4, 44, 22, dug) + ellipse(x, y + 9, 32, 13, "#3c3238")

    postman = ("M-28,-62 L-84,-96 L-104,-70 L-42,-24 L-42,30 L-88,96 L-56,116 L0,50 L36,118 L72,104 L42,26 L42,-22 L106,-34 L102,-66 L28,-62 "
               "V-108 H58 V-122 H26 L20,-140 H-28 z")
    shapes += moved(60, 440, turned(70, 0, 0, path(postman, "none", stroked(CHALK, 7) + faint(0.4))), 1.15, 0.9)
    letter = bar(-26, -17, 52, 34, "#948a78", 2) + groove("-22,-13 0,4 22,-13", 3, trodden)
    shapes += "".join(turned(rng.uniform(-50, 50), x, y, letter) for x, y in ((230, 330), (220, 520), (-90, 300), (130, 270), (440, 190), (440, -90)))
    save("decal_quest_doghouse", (-740, -520, 1480, 1080), shapes)


def feeding_time():
    """A circus ring, laid for dinner. Whoever talks to the tester stands on the plate."""
    rng = Random(2)
    sawdust, seam, china, rim, steel = "#6c5c4c", "#54463f", "#787470", "#85817a", "#80848c"
    shapes = ellipse(0, 12, 690, 690 * FLAT, SHADE, faint(0.25)) + disc(676, seam)
    shapes += "".join(sector((i + 0.03) * math.tau / 28, (i + 0.97) * math.tau / 28, 620, 672, ("#7c5048", "#8a7e6c")[i % 2]) for i in range(28))
    shapes += disc(610, sawdust) + "".join(sector(i * math.tau / 16, (i + 1) * math.tau / 16, 0, 610, "#736250") for i in range(0, 16, 2))
    shapes += "".join(turned(rng.uniform(0, 180), *on_floor(rng.uniform(0, 6.3), rng.uniform(400, 590)), box(-12, -2, 24, 4, "#806e56")) for _ in range(50))
    shapes += disc(356, seam, 0, 12) + disc(350, rim) + ring(314, "#66747c", 9) + disc(262, "#686464") + disc(256, china, 0, 6)
    shapes += polygon([on_floor((i - 2.5) * math.pi / 5, 96 if i % 2 else 220) for i in range(10)], "#827c70")

    def fork(color):
        return ("".join(bar(x - 7, -200, 14, 110, color, 5) for x in spread(4, 24)) + path("M-43,-104 H43 Q43,-50 11,-40 L20,180 Q0,210 -20,180 L-11,-40 Q-43,-50 -43,-104 z", color))

    def knife(color):
        return path("M20,-206 Q-44,-150 -36,10 H-10 L-16,180 Q4,210 24,180 z", color)
    for x, draw in ((-416, fork), (416, knife)):
        shapes += moved(x, 9, draw(seam)) + moved(x, 0, draw(steel))
    save("decal_quest_feeding_time", (-700, -464, 1400, 940), shapes)


def time_is_money():
    """A coin that is a clock, at five to twelve. It is cracked, and its small change rolls down the drain."""
    rng = Random(3)
    brass, light, dark, dial = "#7c6c48", "#8a7a50", "#524838", "#5c5c5a"
    shapes = ellipse(0, 30, 664, 664 * FLAT, SHADE, faint(0.25)) + disc(650, dark, 0, 20)
    shapes += "".join(line([(x, y), (x, y + 18)], brass, 5) for x, y in (on_floor(i * math.pi / 48, 646) for i in range(1, 48)))
    shapes += disc(650, brass) + ring(616, light, 9) + disc(580, dark) + disc(574, dial, 0, 4) + ring(380, "#666460", 6)
    shapes += sector(-math.tau / 3, -math.tau / 4, 0, 570, "#6c5450")
    shapes += "".join(line([on_floor(i * math.tau / 60, 536), on_floor(i * math.tau / 60, 560)], "#74726a", 6) for i in range(60))

    def coin(x, y, size):
        return disc(size, dark, x, y + 5) + disc(size, brass, x, y) + box(x - size * 0.26, y - size * 0.18, size * 0.52, size * 0.36, dark)
    for hour in range(12):
        x, y = on_floor(hour * math.tau / 12, 464)
        shapes += disc(44, "#505050", x, y) if hour in (0, 1, 2) else coin(x, y, 44)

    def hand(angle, length, width):
        corners = ((-70, 0.5), (length - 110, 0.4), (length - 110, 1.5), (length, 0))
        outline = [(along, side * width) for along, side in corners] + [(along, -side * width) for along, side in reversed(corners)]
        return moved(0, 0, turned(angle, 0, 0, polygon(outline, light, stroked(dark, 6))), 1, FLAT)
    shapes += hand(-120, 410, 26) + hand(-92, 290, 34) + coin(0, 0, 52)
    shapes += groove("250,60 330,130 380,128 440,210 500,224 520,262", 7, "#403c3c") + groove("380,128 430,100", 5, "#403c3c")
    shapes += disc(76, "#585860", 740, 400) + disc(62, "#2c2a34", 740, 400) + "".join(box(740 + x - 5, 400 - high, 10, high * 2, "#585860") for x, high in ((-36, 34), (-12, 41), (12, 41), (36, 34)))
    shapes += "".join(coin(x + rng.uniform(-6, 6), y, 20) for x, y in ((548, 300), (570, 346), (622, 340), (650, 384)))
    save("decal_quest_time_is_money", (-676, -440, 1504, 920), shapes)


def pickpockets():
    """The carpet of a treasury with a mat for each box, and the tracks of somebody who has measured it all on tiptoe."""
    plum, pile, braid, hole = "#5a4058", "#634860", "#80704e", "#241e2e"

    def carpet(grown, color):
        mats = "".join(bar(x - 150 - grown, -350 - grown, 300 + 2 * grown, 220 + 2 * grown, color, 40) for x in (-720, 720))
        return (mats + box(-600, -300 - grown, 1200, 120 + 2 * grown, color) + box(-130 - grown, -540 - grown, 260 + 2 * grown, 1080 + 2 * grown, color)
                + ellipse(0, 110, 440 + grown, 290 + grown, color))
    shapes = "".join(box(x - 3, 550, 6, 32, braid) for x in spread(16, 18))
    shapes += moved(0, 7, carpet(20, "#3a2e40")) + carpet(18, plum) + carpet(4, braid) + carpet(-4, plum)
    shapes += moved(0, 110, disc(370, pile) + stitches(370, 370 * FLAT, braid, 5, 42))
    key = ring(62, braid, 26) + box(60, -11, 330, 22, braid) + box(320, 0, 22, 58, braid) + box(366, 0, 24, 46, braid) + box(96, -24, 16, 48, braid)
    shapes += moved(-166, 236, key, 1, 0.9)
    shapes += "".join(polygon([(x - 110, y), (x, y - 66), (x + 110, y), (x, y + 66)], pile, stroked(braid, 5)) for x, y in ((-720, -240), (0, -154), (720, -240)))

    # The way in was sawn from below, and the saw is still there.
    shapes += disc(88, "#6a6260", -400, -450) + disc(80, hole, -400, -446) + moved(-560, -470, disc(80, "#3a3440", 0, 9) + disc(80, "#6a6260"))
    shapes += plate("-372,-420 -340,-540 -312,-534 -322,-516 -316,-504 -330,-490 -326,-476 -340,-464 -336,-450 -350,-424", "#80848c")
    toe = ellipse(8, 0, 15, 10, SHADE, faint(0.35)) + circle(-17, 0, 6, SHADE, faint(0.35))
    for way, steps in ((((-450, -380), (-520, -280), (-620, -230)), 4), (((-700, -130), (-560, 120), (-130, -110)), 10), (((130, -110), (560, 130), (700, -130)), 10),
                       (((620, -350), (300, -480), (-320, -430)), 13)):
        shapes += walk(way, steps, toe, 13)
    save("decal_quest_pickpockets", (-900, -570, 1800, 1160), shapes)


doghouse()
feeding_time()
time_is_money()
pickpockets()
