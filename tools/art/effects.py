#!/usr/bin/env python3
"""Draws the pictures of all visual effects into content/art.

Fire is drawn in three colours, which palettes replace for plasma, venom and the like.
"""
import math
from random import Random

from svg import INK, at, circle, ellipse, inked, line, polygon, save, star

RIM, FLAME, CORE = "#f0602b", "#ffd84a", "#fff6d8"
SMOKE = ["#4a4258", "#5b4a5c", "#7a5a58", "#8d7470"]
RED = "#ff4f5e"


def smooth(t):
    t = min(max(t, 0.0), 1.0)
    return t * t * (3 - 2 * t)


def cloud(balls, alpha):
    """Puffs of smoke (x, y, radius, shade). They have no outline, or they would pass for shots."""
    return "".join(circle(x, y, radius, SMOKE[shade + 1], f' opacity="{alpha:.2f}"')
                   for x, y, radius, shade in sorted(balls, key=lambda b: b[1]))


def explosion(name, radius, frames, balls, seed):
    """A flash, a star that bursts out of smoke, and the smoke that grows, rises and fades."""
    for frame in range(frames):
        t = frame / (frames - 1)
        rng = Random(seed)
        smoke, glow = [], ""
        spread = smooth(t * 1.3)
        for i in range(balls if frame else 0):
            isInner = i % 3 == 2
            angle = 2 * math.pi * i * 0.382 + rng.uniform(-0.4, 0.4)
            far = radius * (0.15 + 0.2 * spread if isInner else 0.3 + 0.42 * spread)
            size = radius * rng.uniform(0.22, 0.36) * (0.8 + 0.5 * t)
            end = rng.uniform(0.7, 1.12)  # some are gone before the others
            x, y = at(angle, far * rng.uniform(0.8, 1.1))
            if t < end + 0.1:
                smoke.append((x, y * 0.8 - radius * 0.35 * t, size, 0 if y < 0 else 1))
        burst = (0.86, 1.0, 0.92, 0.66, 0.36, 0.0, 0.0, 0.0)[frame]
        if burst:
            lift = -radius * 0.12 * t
            heat = Random(seed + frame)
            colors = (RIM, FLAME, CORE) if frame < 3 else ("#e0492f", "#f08a2b", FLAME)
            layers = zip(colors, (1.0, 0.72, 0.44)) if frame else ((FLAME, 1.0), (CORE, 0.86))
            for color, part in layers:
                glow += polygon(star(heat, radius * burst * part, 10, 0.6, 0, lift), color)
        for i in range(8 if frame >= 2 else 0):  # sparks fly on while the fire is dying
            angle = 2 * math.pi * (i + rng.uniform(0, 0.8)) / 8
            far = radius * rng.uniform(0.75, 1.1) * (0.55 + 0.55 * smooth(t))
            size = radius * 0.075 * (1.2 - t)
            x, y = at(angle, far)
            glow += polygon([(x - size, y), (x, y - size), (x + size, y), (x, y + size)], FLAME)
        edge = radius * 1.3
        save(f"{name}_{frame}", (-edge, -edge * 1.15, edge * 2, edge * 2.15),
             glow=cloud(smoke, 0.46 * (1 - 0.84 * smooth((t - 0.15) / 0.7))) + glow)


def muzzle(name, length, width, spikes, seed):
    """Three frames of fire in front of a barrel, along +x."""
    for frame, size in enumerate((0.8, 1.0, 0.55)):
        rng = Random(seed + frame)
        glow = ""
        for color, part in ((RIM, 1.0), (FLAME, 0.74), (CORE, 0.46)):
            tip = length * size * part
            corners = [(-6.0, 0.0)]
            for side in (-1, 1):
                fan = []
                for i in range(spikes):
                    angle = side * (0.28 + 1.0 * i / spikes)
                    far = tip * (0.62 - 0.3 * i / spikes) * rng.uniform(0.9, 1.1)
                    fan += [at(angle - side * 0.16, far * 0.55), at(angle, far)]
                fan = [(x, y * width) for x, y in fan]
                corners = corners + fan[::-1] + [(tip, 0.0)] if side < 0 else corners + fan
            glow += polygon(corners, color)
        save(f"{name}_{frame}", (-12, -length * 0.62, length + 18, length * 1.24), glow=glow)


def hit(name, radius, rays, seed):
    """Where a shot lands: a star that flies apart into needles."""
    for frame in range(4):
        rng = Random(seed)
        glow = ""
        t = frame / 3
        if frame < 3:
            flash = radius * (0.55, 0.62, 0.34)[frame]
            for color, part in ((RIM, 1.0), (FLAME, 0.7), (CORE, 0.42)):
                glow += polygon(star(rng, flash * part, 6, 0.42), color)
        needles = Random(seed + 1)
        for i in range(rays):
            angle = 2 * math.pi * (i + needles.uniform(-0.35, 0.35)) / rays
            begin = radius * (0.2 + 0.6 * t) * needles.uniform(0.8, 1.1)
            end = begin + radius * (0.42 - 0.3 * t) * needles.uniform(0.7, 1.2)
            if frame:
                side = angle + math.pi / 2
                middle = at(angle, begin * 0.4 + end * 0.6)
                thick = 5.5 - 3.2 * t
                glow += polygon([at(angle, begin), at(side, thick, *middle), at(angle, end),
                                 at(side, -thick, *middle)], FLAME if i % 2 else CORE)
        save(f"{name}_{frame}", (-radius * 1.2, -radius * 1.2, radius * 2.4, radius * 2.4),
             glow=glow)


def slash_hit():
    """A cut: a thin moon that opens and closes."""
    for frame, (opening, thick) in enumerate(((0.5, 10), (1.0, 16), (1.0, 7), (0.8, 2.5))):
        reach = 1.15 * opening
        back = frame * 0.18
        glow = ""
        for color, part in ((RIM, 1.0), (FLAME, 0.62), (CORE, 0.3)):
            outer = [at(-reach + back + 2 * reach * i / 14, 78) for i in range(15)]
            inner = []
            for i in range(15):
                s = 1 - abs(i / 7 - 1) ** 2
                inner.append(at(-reach + back + 2 * reach * i / 14, 78 - thick * 2 * part * s))
            glow += polygon([(x - 62, y) for x, y in outer + inner[::-1]], color)
        save(f"fx_hit_slash_{frame}", (-52, -92, 96, 184), glow=glow)


def ring():
    """A wave that runs over the ground."""
    for frame in range(5):
        t = frame / 4
        radius, thick = 36 + 118 * smooth(t * 0.9 + 0.1), 20 * (1 - t) + 2.5
        glow = ""
        for color, part in ((RIM, 1.0), (FLAME, 0.55), (CORE, 0.22)):
            glow += ellipse(0, 0, radius, radius * 0.62, "none",
                            f' stroke="{color}" stroke-width="{thick * part:.1f}"')
        save(f"fx_ring_{frame}", (-170, -112, 340, 224), glow=glow)


def dust(name, puffs, reach, size, seed):
    """Sand that is thrown up and settles. It has no body, so it is left unbaked."""
    for frame in range(5):
        t = frame / 4
        rng = Random(seed)
        body = ""
        for i in range(puffs):
            angle = 2 * math.pi * (i + rng.uniform(-0.3, 0.3)) / puffs
            far = reach * (0.3 + 0.7 * smooth(t * 0.8 + 0.2)) * rng.uniform(0.85, 1.15)
            x, y = at(angle, far)
            radius = size * rng.uniform(0.7, 1.1) * (0.75 + 0.5 * t)
            alpha = 0.75 * (1 - smooth(t * 0.95))
            if alpha > 0.02:
                color = "#f2e4c8" if i % 2 else "#e8d6b4"
                body += circle(x, y * 0.5 - radius * 0.6, radius, color, f' opacity="{alpha:.2f}"')
        edge = reach * 1.2 + size * 1.3
        save(f"{name}_{frame}", (-edge, -edge * 0.75, edge * 2, edge * 1.25), body)


def teleport():
    """Spears of light. Frames 0 to 5 open them, played backwards they close."""
    for frame in range(6):
        t = (frame + 1) / 6
        width, height = 14 + 56 * smooth(t), 250 * smooth(t * 1.5)
        glow = ellipse(0, 0, width * 1.25, width * 0.5, RIM, ' opacity="0.7"')
        for color, part in ((RIM, 1.0), (FLAME, 0.66), (CORE, 0.4)):
            rng = Random(5)
            for i in range(7):
                x = (i - 3 + rng.uniform(-0.25, 0.25)) / 3.4
                tall = height * (1 - abs(x) * 0.55) * rng.uniform(0.7, 1.0) * (0.5 + 0.5 * part)
                half = width * 0.29 * part * rng.uniform(0.7, 1.1)
                foot = math.sqrt(1 - x * x) * width * 0.3
                x *= width
                if color != CORE or i in (1, 3, 4):  # a few are white-hot
                    glow += polygon([(x - half, -tall * 0.7), (x, -tall), (x + half, -tall * 0.78),
                                     (x + half, foot), (x - half, foot)], color)
        rng = Random(7)
        for i in range(10):  # bits of the traveller, on their way
            x = rng.uniform(-1.35, 1.35) * width
            y = -((rng.uniform(0, 1) + t * 0.9) % 1.0) * 240 - 10
            size = rng.uniform(4, 9)
            glow += polygon([(x, y - size * 1.6), (x + size * 0.6, y), (x, y + size * 1.6),
                             (x - size * 0.6, y)], FLAME)
        save(f"fx_teleport_{frame}", (-110, -268, 220, 304), glow=glow)


def portal_mark():
    """Announces on the ground where somebody will arrive."""
    for frame in range(4):
        turn = frame * math.pi / 8
        glow = ellipse(0, 0, 72, 43, RIM, ' opacity="0.3"')
        for i in range(4):
            arc = [(x, y * 0.6) for x, y in (at(turn + i * math.pi / 2 + k * 0.11, 72) for k in range(11))]
            glow += line(arc, RIM, 12) + line(arc, CORE, 4)
            arc = [at(-turn + i * math.pi / 2 + k * 0.13, 42) for k in range(6)]
            glow += line([(x, y * 0.6) for x, y in arc], FLAME, 6)
        save(f"fx_portal_{frame}", (-86, -56, 172, 112), glow=glow)


def areas():
    """Warnings on the ground. Frames of them keep the width of their borders."""
    def rect(inset, size, more):
        return (f'<rect x="{inset}" y="{inset - size / 2}" width="{size - 2 * inset}" '
                f'height="{size - 2 * inset}" {more}/>\n')

    save("fx_area_rect", (0, -48, 96, 96),  # it begins at the pivot and leads along +x
         rect(2, 96, f'fill="{RED}" opacity="0.2"') +
         rect(4, 96, f'fill="none" stroke="{RED}" stroke-width="8"') +
         rect(4, 96, 'fill="none" stroke="#ffe6dc" stroke-width="3"'), borders=12)
    save("fx_area_fill", (0, -8, 16, 16), rect(0, 16, 'fill="#ff9a94" opacity="0.45"'))  # lighter than any floor
    save("fx_area_circle", (-256, -256, 512, 512),
         circle(0, 0, 250, RED, ' opacity="0.2"') +
         circle(0, 0, 250, "none", f' stroke="{RED}" stroke-width="10"') +
         circle(0, 0, 250, "none", ' stroke="#ffe6dc" stroke-width="4"'))
    save("fx_area_disc", (-256, -256, 512, 512), circle(0, 0, 250, RED))


def aim_line():
    """A stretch of the line along which somebody aims; it is repeated along +x."""
    for frame, (width, alpha) in enumerate(((7, 0.8), (11, 0.95), (7, 0.8))):
        save(f"fx_aim_{frame}", (0, -10, 48, 20),
             line([(-4, 0), (52, 0)], RED, width, f' opacity="{alpha}"') +
             line([(-4 if frame else 14, 0), (52 if frame else 34, 0)], "#ffe6dc", width * 0.45))


def arc(name, height, frames, seed):
    """Electricity between two ends. The pieces fit together when they are repeated."""
    for frame in range(frames):
        rng = Random(seed + frame)
        points = [(0.0, 0.0)]
        points += [(x, rng.uniform(-1, 1) * height) for x in range(14, 96, 14)]
        points += [(96.0, 0.0)]
        glow = line(points, RIM, 9) + line(points, FLAME, 5.5) + line(points, CORE, 2.2)
        fork = points[2 + frame % 3]
        end = (fork[0] + 16, fork[1] + (height if fork[1] > 0 else -height) * 0.8)
        save(f"{name}_{frame}", (0, -height * 2, 96, height * 4), glow=glow + line([fork, end], FLAME, 3))


def flame():
    """Burns on somebody who was set on fire; a loop, its foot at the pivot."""
    for frame in range(6):
        phase = frame / 6
        glow = ""
        for color, part in ((RIM, 1.0), (FLAME, 0.68), (CORE, 0.36)):
            for x, size, shift in ((-20, 0.72, 0.35), (20, 0.78, 0.7), (0, 1.0, 0.0)):
                beat = math.sin(2 * math.pi * (phase + shift))
                sway = math.sin(2 * math.pi * (phase + shift + 0.25)) * 7
                h, w = 66 * size * part * (1 + 0.16 * beat), 17 * size * part
                glow += (f'<path d="M{x - w:.1f},-6 Q{x - w * 1.15:.1f},{-h * 0.45:.1f} '
                         f'{x + sway:.1f},{-h:.1f} Q{x + w * 1.2:.1f},{-h * 0.4:.1f} {x + w:.1f},-6 '
                         f'Q{x:.1f},{w * 0.5:.1f} {x - w:.1f},-6 Z" fill="{color}"/>\n')
        save(f"fx_flame_{frame}", (-46, -86, 92, 98), glow=glow)


def sparks():
    """Electricity that crawls over somebody; a loop."""
    for frame in range(4):
        rng = Random(40 + frame)
        glow = ""
        for i in range(3):
            angle = 2 * math.pi * (i / 3 + frame * 0.13)
            points = [at(angle + (0.35 if k % 2 else -0.2) * rng.uniform(0.6, 1.3), 12 + 11 * k)
                      for k in range(5)]
            glow += line(points, RIM, 10) + line(points, FLAME, 6) + line(points, CORE, 2.6)
        save(f"fx_shock_{frame}", (-60, -60, 120, 120), glow=glow)


def healing():
    """Crosses that rise and fade."""
    for frame in range(6):
        t = frame / 5
        rng = Random(12)
        glow = ""
        for i in range(5):
            y = -100 * ((rng.uniform(0, 0.5) + t * 0.6)) + 6
            x, size = -44 + 22 * i + rng.uniform(-5, 5), rng.uniform(7, 12) * (1 - 0.65 * t)
            arm = size * 0.36
            for color, grow in ((RIM, 2.6), (CORE, 0)):
                a, s = arm + grow, size + grow
                glow += polygon([(x - a, y - s), (x + a, y - s), (x + a, y - a), (x + s, y - a),
                                 (x + s, y + a), (x + a, y + a), (x + a, y + s), (x - a, y + s),
                                 (x - a, y + a), (x - s, y + a), (x - s, y - a), (x - a, y - a)], color)
        save(f"fx_heal_{frame}", (-66, -130, 132, 150), glow=glow)


def scorch():
    """What an explosion leaves on the ground."""
    rng = Random(60)

    def blot(radius, color, alpha):
        shape = star(rng, radius, 11, 0.74)
        return polygon([(x, y * 0.62) for x, y in shape], color, f' opacity="{alpha}"')

    body = blot(84, "#1d1a2c", 0.35) + blot(62, "#1d1a2c", 0.45) + blot(34, INK, 0.5)
    for i in range(7):
        angle = 2 * math.pi * (i + rng.uniform(-0.3, 0.3)) / 7
        x, y = at(angle, rng.uniform(52, 88))
        body += ellipse(x, y * 0.62, rng.uniform(3, 7), rng.uniform(2, 4), "#1d1a2c", ' opacity="0.5"')
    save("fx_trace", (-100, -64, 200, 128), body)


def wreckage():
    """Torn plates that fly off when a machine dies. Each region adds one of its enemies' colour."""
    shapes = (
        [(-16, -8), (10, -13), (17, 2), (4, 11), (-13, 8)],
        [(-12, -12), (14, -6), (9, 9), (-4, 13)],
        [(-19, -4), (17, -8), (19, 0), (-15, 7)],
    )
    for variant, (shape, color) in enumerate(zip(shapes, ("#8fa0b8", "#5b6a84", "#f6c544"))):
        save(f"fx_wreck_{variant}", (-24, -20, 48, 40), inked(polygon(shape, color)))


def courier():
    """The small flyer that carries equipment away. It hovers with its claw above the pivot."""
    for frame in range(2):
        body = polygon([(-8, -66), (8, -66), (5, -46), (-5, -46)], "#3d465c")
        body += polygon([(-16, -48), (-10, -38), (-14, -26), (-22, -38)], "#5b6a84")
        body += polygon([(16, -48), (10, -38), (14, -26), (22, -38)], "#5b6a84")
        body += polygon([(-30, -96), (-22, -104), (22, -104), (30, -96), (24, -70), (-24, -70)], "#8fa0b8")
        body += polygon([(-30, -96), (-22, -104), (22, -104), (30, -96)], "#f6c544")
        span = (34, 22)[frame]
        for side in (-1, 1):
            x = side * 38
            body += polygon([(x - 4, -104), (x + 4, -104), (x + 3, -88), (x - 3, -88)], "#3d465c")
            body += ellipse(x, -107, span, 5, "#e9e4d4", ' stroke-width="2" opacity="0.8"')
        save(f"fx_courier_{frame}", (-78, -122, 156, 126), inked(body),
             circle(0, -84, 8, RIM) + circle(0, -84, 4, CORE))


if __name__ == "__main__":
    explosion("fx_blast_small", 62, 6, 9, 3)
    explosion("fx_blast", 104, 7, 14, 11)
    explosion("fx_blast_big", 168, 8, 22, 29)
    muzzle("fx_muzzle_light", 84, 0.9, 2, 2)
    muzzle("fx_muzzle_heavy", 124, 1.1, 3, 5)
    muzzle("fx_muzzle_scatter", 92, 1.5, 3, 9)
    hit("fx_hit", 46, 7, 4)
    hit("fx_hit_big", 78, 10, 6)
    slash_hit()
    ring()
    dust("fx_dust_step", 3, 16, 12, 1)
    dust("fx_dust_land", 11, 74, 18, 8)
    teleport()
    portal_mark()
    areas()
    aim_line()
    arc("fx_arc", 11, 4, 70)
    flame()
    sparks()
    healing()
    scorch()
    wreckage()
    courier()
