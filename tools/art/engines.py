"""The engines that came after the Strider, each drawn for a phase of its motion (0 to 2 pi), or
standing for None. Each gives its plates and its glow; gear.py makes icons of them, mecha.py frames."""
import math

from plates import *
from svg import at, circle, ellipse, line, polygon

PELVIS = plate("-30,-76 30,-76 32,-60 14,-44 -16,-44 -32,-60", IRON) + plate("-2,-76 22,-76 18,-52 8,-46 0,-54", AMBER)


def horseshoe(phase=None):
    """Four legs are better than two. It trots: the legs that stand crosswise go together."""
    def hoof(x, y, offset, thigh, shin, shoe):
        step, lift = (0, 0) if phase is None else (math.sin(phase + offset) * 20, -max(0, math.cos(phase + offset)) * 15)
        knee, foot, sole = x + step * 0.55, x + step, y + lift
        bend = y + lift * 0.7
        return (polygon([(x - 10, -58), (x + 10, -58), (knee + 14, bend - 30), (knee - 14, bend - 30)], thigh)
                + polygon([(knee - 16, bend - 36), (knee + 14, bend - 36), (foot + 18, sole - 12), (foot - 18, sole - 12)], shin)
                + polygon([(foot - 22, sole + 4), (foot - 17, sole - 14), (foot + 17, sole - 14), (foot + 24, sole + 4)], shoe))

    far, near = (IRON, ASH, GUNMETAL), (GUNMETAL, IVORY, AMBER)
    return (hoof(-14, -8, math.pi, *far) + hoof(62, -8, 0, *far) + PELVIS
            + plate("-58,-72 64,-72 72,-58 60,-48 -54,-48 -66,-58", WOOD) + plate("-30,-72 -16,-72 -16,-48 -30,-48", AMBER)
            + plate("20,-72 34,-72 34,-48 20,-48", AMBER) + hoof(-46, 2, 0, *near) + hoof(32, 2, math.pi, *near)), ""


def flue(phase=None, trailing=False):
    """It stands on its own smoke; on its way the pipes swing back and the flames grow."""
    def pipe(x, offset, plates):
        flicker = 0 if phase is None else math.sin(phase + offset)
        long = (30 if trailing else 16) + flicker * (8 if trailing else 4)
        flame = [(-16, 0), (16, 0), (8, long * (0.7 - 0.2 * flicker)), (2, long * 0.4), (-4 + 4 * flicker, long), (-9, long * 0.4)]
        heart = [(-9, 0), (9, 0), (-1 + 2 * flicker, long * 0.56)]
        turn = f' transform="rotate({32 if trailing else 0} {x} -50)"'
        fire = "".join(polygon([(x + dx, dy - 6) for dx, dy in shape], color) for shape, color in ((flame, FIRE), (heart, YELLOW)))
        return plates.replace("/>", turn + "/>"), fire.replace("/>", turn + "/>")

    far = pipe(32, 2, bar(18, -48, 28, 34, ASH, 5) + bar(14, -22, 36, 16, GUNMETAL, 4))
    near = pipe(-25, 0, bar(-44, -56, 38, 42, RED, 6) + bar(-49, -26, 48, 18, IRON, 5) + groove("-44,-42 -6,-42", 4, WINE))
    return far[0] + PELVIS + near[0], far[1] + near[1]


def wheel(x, y, radius, hub, phase, studs=3):
    """One round of the phase turns it on by one stud."""
    angles = [((phase or 0) + 2 * math.pi * i) / studs for i in range(studs)]
    return (circle(x, y, radius, IRON)
            + "".join(line([at(angle, radius * 0.55, x, y), at(angle, radius * 0.84, x, y)], STEEL, radius * 0.24) for angle in angles)
            + circle(x, y, radius * 0.44, hub))


def tow_hook(phase=None):
    """Wheels, and a hook in front that nods as it goes."""
    nod = 0 if phase is None else round(3 * math.sin(phase))
    hook = f"40,-56 78,{-56 + nod} 78,{-34 + nod} 68,{-30 + nod} 64,{-38 + nod}"
    return ("".join(wheel(x, -24, 22, GUNMETAL, phase) for x in (50, -8)) + groove(hook, 13) + groove(hook, 6, STEEL) + PELVIS
            + plate("-66,-40 -52,-58 50,-58 58,-40 50,-28 -60,-28", IVORY) + plate("-30,-58 -16,-58 -20,-28 -34,-28", ORANGE)
            + plate("8,-58 22,-58 18,-28 4,-28", ORANGE) + "".join(wheel(x, -16, 24, AMBER, phase) for x in (28, -42))), ""


def saucer(phase=None):
    """The cup is missing. Its lights go round."""
    angles = [math.pi * (i + (0.5 if phase is None else 1 - phase / 2 / math.pi)) / 5 for i in range(5)]
    lights = "".join(circle(66 * math.cos(angle), -29 + 18 * math.sin(angle), 2.5 + 2.5 * math.sin(angle), CYAN) for angle in angles)
    return (PELVIS + ellipse(0, -26, 74, 20, ASH) + ellipse(0, -34, 74, 20, IVORY) + ellipse(0, -38, 42, 10, BLUE)
            + ellipse(0, -39, 26, 6, IVORY) + plate("-14,-62 16,-62 12,-40 -10,-40", IRON),
            lights + ellipse(0, 2, 34 + 4 * math.sin(phase or 0), 5, RIM))


def wheelbarrow(phase=None):
    """One wheel, and the handles that nobody holds."""
    handle = "-24,-58 -62,-64 -76,-74"
    return (groove(handle, 13) + groove(handle, 6, WOOD) + wheel(2, -27, 33, IVORY, phase, 4) + PELVIS
            + plate("-46,-68 52,-68 40,-46 24,-50 -20,-50 -34,-44", GREEN) + plate("-6,-54 12,-54 9,-26 -4,-26", STEEL)
            + circle(2, -27, 7, AMBER)), ""


def lamp(x=0, y=0):
    """That of the wheelbarrow, with its pivot at the clamp."""
    return (circle(x, y, 7, IRON) + polygon([(x + 2, y - 7), (x + 24, y - 14), (x + 24, y + 14), (x + 2, y + 7)], IVORY),
            ellipse(x + 26, y, 5, 13, YELLOW) + ellipse(x + 27, y, 2.5, 8, CORE))
