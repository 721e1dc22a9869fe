#!/usr/bin/env python3
"""The frames of all engines in motion; those of the Strider come from one drawing of a leg, moved
by its phase. And small things that parts bring along. Writes into content/art."""
import math

import engines
from plates import *
from svg import circle, ellipse, inked, polygon, save

# frames, how far a foot swings to either side, how high it is lifted
WALK, RUN = (6, 17, 13), (8, 31, 22)
NEAR = (GUNMETAL, IVORY, RED, STEEL)  # thigh, shin, knee, foot
FAR = (IRON, ASH, WINE, GUNMETAL)


def leg(x, ground, phase, colors, swing, height):
    step, lift = math.sin(phase) * swing, -max(0, math.cos(phase)) * height
    knee, rise = step * 0.45 + 4, lift * 0.6
    foot, sole = x + step, lift + ground
    shape = ((x - 14, -64), (x + 12, -64), (x + knee + 10, rise - 38), (x + knee - 14, rise - 36))
    shin = ((foot - 26, lift - 18), (x + knee - 26, rise - 42), (x + knee - 12, rise - 56),
            (x + knee + 18, rise - 54), (x + knee + 27, rise - 34), (foot + 18, lift - 8),
            (foot - 20, lift - 8))
    plate = ((x + knee + 2, rise - 55), (x + knee + 18, rise - 53), (x + knee + 26, rise - 36),
             (x + knee + 14, rise - 30), (x + knee + 1, rise - 40))
    shoe = ((foot - 30, sole + 4), (foot - 28, sole - 10), (foot - 16, sole - 16),
            (foot + 14, sole - 15), (foot + 34, sole - 4), (foot + 36, sole + 5))
    return "".join(polygon(points, color)
                   for points, color in zip((shape, shin, plate, shoe), colors))


def legs(frame, frames, *way):
    phase = 2 * math.pi * frame / frames
    ride = -3 * abs(math.cos(phase))
    pelvis = polygon([(x, y + ride) for x, y in ((-30, -76), (30, -76), (32, -60), (14, -44),
                                                 (-16, -44), (-32, -60))], IRON)
    buckle = polygon([(x, y + ride) for x, y in ((-2, -76), (22, -76), (18, -52), (8, -46),
                                                 (0, -54))], AMBER)
    return (leg(22, -6, phase + math.pi, FAR, *way) + pelvis + buckle +
            leg(-18, 0, phase, NEAR, *way))


for name, gait in (("walk", WALK), ("run", RUN)):
    for number in range(gait[0]):
        save(f"mecha_engine_strider_{name}_{number}", (-57 - gait[1], -86, 114 + 2 * gait[1], 98),
             inked(legs(number, *gait)))

for name, draw, count in (("horseshoe_trot", engines.horseshoe, 8), ("flue_hover", engines.flue, 4),
                          ("flue_fly", lambda phase: engines.flue(phase, True), 4),
                          ("tow_hook_roll", engines.tow_hook, 6), ("saucer_spin", engines.saucer, 6),
                          ("wheelbarrow_roll", engines.wheelbarrow, 6)):
    for number in range(count):
        plates, glow = draw(2 * math.pi * number / count)
        save(f"mecha_engine_{name}_{number}", (-96, -86, 208, 110), inked(plates), glow)

plates, glow = engines.lamp()
save("mecha_wheelbarrow_lamp", (-12, -20, 50, 40), inked(plates), glow)

# What parts bring along: the Saucer's thought, the Drain's plug, the parrot's seeds and nuts.
for number in range(3):
    dots = "".join(circle(x, -52, 5, IRON, ' stroke="none"') for x in (14, 30, 46)[:number + 1])
    save(f"mecha_thought_{number}", (-18, -84, 92, 94),
         inked(circle(-8, 0, 5, IVORY) + circle(2, -16, 8, IVORY) + ellipse(30, -52, 36, 23, IVORY) + dots))
save("shot_plug", (-44, -40, 92, 80),
     inked(groove("-18,0 -36,-10", 11) + groove("-18,0 -36,-10", 5, AMBER) + circle(-12, 0, 11, AMBER)
           + plate("-6,-32 8,-32 8,32 -6,32", STEEL) + plate("8,-27 30,-21 30,21 8,27", GUNMETAL)),
     ellipse(36, 0, 4, 19, CYAN))
save("shot_pip", (-34, -12, 56, 24), "", plate("-30,0 2,-7 14,-5 18,0 14,5 2,7", RIM) + plate("-10,0 6,-4 14,0 6,4", CORE))
save("shot_nut", (-48, -24, 76, 48), "", plate("-44,0 -6,-17 -6,17", RIM) + circle(2, 0, 19, RIM) + circle(4, 0, 13, CYAN) + circle(6, 0, 7, CORE))

# A stretch of a weapon's aim laser, which is repeated along +x: at rest, and two frames of a lock.
for frame, (half, alpha) in enumerate(((2, 0.7), (4.5, 0.95), (2.5, 0.8))):
    save(f"mecha_sight_{frame}", (0, -10, 48, 20), "", "".join(
        f'<rect x="-4" y="{-h:g}" width="56" height="{2 * h:g}" fill="{color}" opacity="{alpha}"/>'
        for h, color in ((half, RIM), (half * 0.4, CORE))))
