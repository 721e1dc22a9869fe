"""The station's surveillance: one great eye on a rail, its drones, and its launch pad."""
from math import pi
from random import Random

from plates import AMBER, FIRE, GLASS, GUNMETAL, IRON, STEEL, WINE, YELLOW, bar, groove, plate
from rig import EYE, EYE_CORE, bolt, cut_out, paint, shape
from svg import at, both, circle, ellipse, line, polygon, rod, save, star

HULL, LOW, DECK, WHITE = "#e08a3c", "#a8532a", "#f2b266", "#c3cddc"
MIDDLE = (0, -270)


def part(name, plates, glow="", pivot=(0, 0)):
    cut_out(f"boss_dominator_{name}", f'<g stroke-width="4.5">{plates}</g>', glow, pivot)


def arc(inner, outer, begin, end, fill):
    """A piece of a ring around the eye; degrees, clockwise from the right."""
    angles = [pi * (begin + (end - begin) * i / 8) / 180 for i in range(9)]
    return polygon([at(a, outer, *MIDDLE) for a in angles] + [at(a, inner, *MIDDLE) for a in reversed(angles)], fill)


part("base", both(lambda s: plate(f"{s * 96},-96 {s * 176},-96 {s * 196},-10 {s * 84},-10", IRON) +
                  rod(f"M{s * 150},-150 L{s * 262},-104 L{s * 286},-20", GUNMETAL, 28) + bolt(s * 262, -104, 19, HULL) +
                  bar(s * 286 - 50, -28, 100, 30, STEEL, 9)) +
     bar(-170, -124, 340, 84, GUNMETAL, 20) + bar(-76, -60, 152, 56, IRON, 10) +
     "".join(plate(f"{x},-10 {x + 14},-40 {x + 30},-40 {x + 16},-10", AMBER) for x in (-62, -30, 2, 32)))
part("pipes", both(lambda s: rod(f"M{s * 170},-370 C{s * 310},-400 {s * 320},-200 {s * 170},-170", IRON, 26) +
                   bar(s * 276 - 26, -330, 52, 96, LOW, 12) + groove(f"{s * 276 - 14},-300 {s * 276 + 14},-300", 5) +
                   groove(f"{s * 276 - 14},-268 {s * 276 + 14},-268", 5)), pivot=MIDDLE)
part("circle", circle(*MIDDLE, 156, GLASS),
     "".join(line([at(pi * (i + t / 5) / 4, 132, *MIDDLE) for t in range(4)], EYE, 9) for i in range(8)), MIDDLE)
part("eye", circle(*MIDDLE, 116, WHITE) + "".join(
    line([at(a, 112, *MIDDLE), at(a + .12, 94, *MIDDLE), at(a, 80, *MIDDLE)], WINE, 4) for a in (.3, 1.2, 2.4, 3.3, 4.2, 5.5)), pivot=MIDDLE)
part("pupil", polygon([at(pi * (i + .5) / 4, 66) for i in range(8)], GLASS),
     polygon([at(pi * (i + .5) / 4, 52) for i in range(8)], EYE) + bar(-9, -36, 18, 72, EYE_CORE, 8))
part("pupil_dark", polygon([at(pi * (i + .5) / 4, 66) for i in range(8)], GLASS) + groove("-30,0 30,0", 12, GUNMETAL))
part("gate", shape("M-156,-270 C-156,-478 156,-478 156,-270 L40,-270 L0,-296 L-40,-270 Z", STEEL) +
     groove("-110,-330 110,-330", 5, GUNMETAL) + groove("-70,-376 70,-376", 5, GUNMETAL), pivot=(0, -426))
part("hull", "".join(arc(148, 210, a, a + 45, LOW if 0 < a < 130 else HULL) for a in (22.5 + 45 * i for i in range(8))) +
     arc(140, 158, 0, 180, IRON) + arc(140, 158, 180, 360, GUNMETAL) +
     "".join(bolt(*at(pi * i / 4, 184, *MIDDLE), 9, IRON) for i in range(8)))
part("brow", plate("-206,-432 -150,-488 150,-488 206,-432 120,-398 0,-372 -120,-398", HULL) +
     paint("-148,-484 148,-484 170,-462 -170,-462", DECK) + "".join(bar(x - 25, -452, 50, 34, GLASS, 7) for x in (-105, -35, 35, 105)) +
     bar(-30, -504, 60, 18, IRON, 3), shape("M-22,-506 Q-22,-548 0,-548 Q22,-548 22,-506 Z", AMBER), pivot=(0, -440))
part("wreck", plate("-290,-180 -230,-262 -120,-286 130,-290 250,-250 300,-180", IRON) + arc(148, 210, 170, 260, LOW) + arc(148, 210, 300, 372, LOW) +
     circle(10, -290, 104, STEEL) + groove("-16,-312 36,-262", 12) + groove("36,-312 -16,-262", 12) +
     plate("-210,-176 -190,-236 60,-216 90,-170", HULL) + rod("M150,-190 Q230,-290 310,-200", GUNMETAL, 22), pivot=(0, -190))
for frame in range(2):
    part(f"jet_{frame}", "", "".join(
        plate(f"{x - half},0 {x + half},0 {x + half * .6},{length * .55} {x},{length} {x - half * .6},{length * .55}", fill)
        for x, size in ((-140, 1 - .2 * frame), (140, 1 - .2 * frame), (0, 1 + .3 * frame))
        for half, length, fill in ((46, 170 * size, FIRE), (26, 110 * size, YELLOW))))

# A camera under a rotor. It hovers above its shadow.
CASE = (bar(-8, -146, 16, 30, IRON) + both(lambda s: bar(s * 62 - 22, -80, 44, 22, GUNMETAL, 4)) +
        bar(-50, -116, 100, 78, HULL, 16) + plate("-62,-104 -44,-126 44,-126 62,-104", DECK) + bar(-30, -94, 60, 40, GLASS, 10))
part("drone", CASE, bar(-21, -83, 42, 18, EYE, 4) + bar(-5, -81, 10, 14, EYE_CORE, 2))
part("drone_broken", CASE.replace(HULL, GUNMETAL).replace(DECK, STEEL) + groove("-14,-86 14,-62", 5, STEEL) + groove("14,-86 -14,-62", 5, STEEL))
part("rotor", ellipse(0, 0, 70, 8, STEEL) + bolt(0, 0, 8, AMBER))

for frame in range(2):  # the stare runs along x
    def band(half, fill, rng=Random(frame)):
        edge = [(x, half * min(1, .45 + x / 180) * rng.uniform(.92, 1.05)) for x in range(0, 1250, 78)]
        return polygon(edge + [(x, -y) for x, y in reversed(edge)], fill)
    cut_out(f"shot_dominator_stare_{frame}", "", band(104, "#b02844") + band(84, EYE) + band(44, EYE_CORE) +
            polygon(star(Random(frame), 110, 10, .7), EYE_CORE))
save("decal_dominator_dash", (-56, -56, 112, 112), polygon([(-50, -48), (50, -48), (50, 48), (-50, 48)], EYE, ' opacity=".28"') +
     both(lambda s: line([(-34, s * 48), (34, s * 48)], EYE, 7)))

# ---- Its room
save("decal_dominator_rail", (-900, -70, 1800, 140),
     bar(-890, -56, 1780, 112, "#3c4457", 20) + "".join(bar(x, -44, 22, 88, "#475161", 3) for x in range(-850, 860, 70)) +
     both(lambda s: bar(-880, s * 30 - 6, 1760, 12, "#6b7890", 3) + bar(s * 870 - 16, -60, 32, 120, "#a8894a", 6)))
# Where its stare doesn't reach.
save("decal_dominator_blind_spot", (-130, -330, 260, 660),
     '<g opacity=".35">' + "".join(line([(-100, y), (100, y - 70)], AMBER, 12) for y in range(-230, 320, 90)) +
     line([(-112, -312), (112, -312), (112, 312), (-112, 312), (-112, -312)], AMBER, 10) + "</g>")
part("screens", "".join(bar(x, y, 104, 76, IRON, 8) + bar(x + 10, y + 10, 84, 56, GLASS, 5) for x in (-162, -52, 58) for y in (-160, -80)),
     "".join(bar(x + 26 + shift, y + 26, 22, 20, "#6f9a90", 4) + bar(x + 29 + shift, y + 48, 16, 12, "#6f9a90", 2)  # the mecha, on all of them
             for x, y, shift in ((-162, -160, 0), (-52, -160, 30), (58, -160, 12), (-162, -80, 26), (-52, -80, 6), (58, -80, 32))))
