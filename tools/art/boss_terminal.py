"""The Terminal: a check-in machine that has turned one-armed bandit. Batteries included."""
from random import Random

from boss_shared import EMBERS, heap
from plates import AMBER, GLASS, GUNMETAL, IRON, STEEL, YELLOW, bar, groove, plate
from rig import BLADE, EYE, EYE_CORE, LAMP, BossRig, bolt, cut_out, eye, paint, shape
from svg import INK, circle, line, polygon, rod, save

HULL, LOW, DECK = "#ec8434", "#a8532a", "#ffb566"
NAVY, NAVY_TOP, DULL, SPARK = "#35508f", "#4f70b8", "#566080", "#fff6d8"


def flash(x, y, size, fill):
    return polygon([(x + u * size, y + v * size) for u, v in ((.3, -1), (-.6, .18), (-.08, .18), (-.3, 1), (.6, -.24), (.08, -.24))], fill)


def pupil(y):
    return plate(f"-40,{y - 40} 40,{y - 40} 40,{y + 26} 26,{y + 40} -26,{y + 40} -40,{y + 26}", EYE) + bar(-11, y - 26, 22, 50, EYE_CORE)


def flaps(seed):
    """Two lines of departures."""
    rng = Random(seed)
    return "".join(bar(-186 + column * 31, -498 + row * 30, 25, 22, rng.choice((AMBER, AMBER, "#b98a30", IRON)) if column != 8 else GLASS, 2)
                   for row in range(2) for column in range(12))


with BossRig("terminal") as rig:
    rig.part("speaker", rod("M270,-330 L312,-366", IRON, 16) + plate("296,-392 372,-452 398,-368 312,-356", STEEL) +
             shape("M372,-452 Q404,-420 398,-368 Q366,-400 372,-452 Z", GLASS), pivot=(270, -330))
    rig.part("lever", rod("M318,-170 L352,-176 L366,-300", STEEL, 15) + circle(368, -316, 30, AMBER) + bar(290, -204, 44, 70, GUNMETAL, 9), pivot=(318, -170))
    rig.part("board", bar(-130, -440, 26, 50, IRON) + bar(104, -440, 26, 50, IRON) + bar(-214, -520, 428, 96, NAVY, 14) + bar(-196, -506, 392, 68, GLASS, 5),
             pivot=(0, -410))
    for frame in range(3):
        (rig.frame if frame else rig.part)(f"flaps_{frame}", "", flaps(frame), pivot=(0, -410))
    rig.part("hull",
             plate("-330,-70 330,-70 346,0 -346,0", IRON) +
             "".join(plate(f"{x + 16},-36 {x + 46},-36 {x + 30},-4 {x},-4", AMBER) for x in (-320, -260, -200, 154, 214, 274)) +
             plate("-300,-350 -256,-408 256,-408 300,-350 300,-56 -300,-56", HULL) + plate("-283,-372 -256,-408 256,-408 283,-372", DECK) +
             plate("-300,-150 300,-150 322,-84 322,-50 -322,-50 -322,-84", LOW) + plate("-300,-150 300,-150 322,-96 -322,-96", NAVY) +
             "".join(bar(side * x - 16, -138, 32, 28, fill, 5) for side in (-1, 1) for x, fill in ((184, BLADE), (226, STEEL), (268, BLADE))) +
             "".join(bar(x - 100, -356, 200, 184, GUNMETAL, 24) + bar(x - 86, -342, 172, 156, GLASS, 16) for x in (-128, 128)) +
             "".join(groove(f"{side * 248},{y} {side * 284},{y}", 6) for side in (-1, 1) for y in (-310, -284, -258, -232)) +
             bar(-14, -290, 28, 70, AMBER, 6) + groove("0,-276 0,-234", 7) +
             bar(-140, -144, 280, 78, GUNMETAL, 14) + bar(-124, -130, 248, 50, GLASS, 8) +
             "".join(plate(f"{x},-130 {x + 30},-130 {x + 24},-108 {x + 6},-108", BLADE) for x in range(-111, 100, 32)))
    rig.part("ticket", plate("-44,-102 44,-102 48,-12 32,-20 16,-10 0,-20 -16,-10 -32,-20 -48,-12", "#d8d2c0") +
             groove("-28,-82 28,-82", 5, DULL) + groove("-28,-64 10,-64", 5, DULL) + groove("-28,-46 22,-46", 5, DULL), pivot=(0, -102))
    rig.part("brow", plate("22,-362 236,-392 240,-356 28,-332", NAVY) + bolt(214, -371, 6), pivot=(128, -360))
    rig.frame("eye_active", "", pupil(0))
    rig.frame("eye_inactive", shape("M-52,-4 Q0,30 52,-4 L52,12 Q0,48 -52,12 Z", DULL))
    rig.frame("eye_sync", "", flash(0, 0, 62, YELLOW) + flash(0, 0, 30, SPARK))
    for frame, glow in enumerate((pupil(-24), flash(0, 12, 56, YELLOW), bar(-50, -26, 100, 18, STEEL) + bar(-36, 30, 72, 10, DULL, 2))):
        rig.frame(f"reel_{frame}", "", glow)
    rig.frame("wreck", heap(HULL, LOW) + plate("-150,-150 40,-176 52,-90 -138,-62", NAVY) + plate("-134,-138 28,-160 36,-102 -126,-80", GLASS) +
              groove("-70,-146 -50,-118 -66,-90", 4, STEEL) + rod("M110,-30 L176,-120", STEEL, 12) + circle(182, -132, 24, AMBER), EMBERS)

# The pane that it stands behind while it is up.
PANE = [(-400, 26), (-400, -400), (-290, -548), (290, -548), (400, -400), (400, 26)]
save("decal_terminal_pane", (-410, -558, 820, 594),
     polygon(PANE, AMBER, ' opacity="0.1"') + line(PANE + PANE[:1], YELLOW, 7, ' opacity="0.8"') +
     "".join(polygon([(x, 26), (x + width, 26), (x + width + 240, -548), (x + 240, -548)], SPARK, ' opacity="0.1"') for x, width in ((-370, 80), (-260, 26), (-30, 50))))

with BossRig("battery") as rig:  # it faces right
    rig.part("trolley", bar(-62, -22, 30, 30, IRON, 8) + bar(32, -22, 30, 30, IRON, 8) + plate("-70,-46 70,-46 80,-12 -80,-12", GUNMETAL) +
             bolt(-54, -28) + bolt(54, -28))
    rig.part("hull", bar(-22, -266, 44, 30, STEEL, 6) +
             shape("M-62,-226 Q0,-262 62,-226 L62,-50 Q0,-24 -62,-50 Z", NAVY) + shape("M-62,-226 Q0,-262 62,-226 L62,-148 Q0,-126 -62,-148 Z", HULL) +
             shape("M-62,-226 Q0,-262 62,-226 Q0,-204 -62,-226 Z", DECK) + plate("-14,-200 62,-204 62,-168 -14,-162", GLASS) +
             paint("-44,-196 -34,-196 -34,-186 -24,-186 -24,-176 -34,-176 -34,-166 -44,-166 -44,-176 -54,-176 -54,-186 -44,-186", AMBER) +
             bar(-50, -128, 40, 76, GLASS, 5))
    rig.part("lights", "", eye(0, -195, 54, 22, 8) + "".join(bar(-44, y, 28, 17, YELLOW, 2) for y in (-121, -99, -77)), pivot=(0, -140))
    rig.frame("horn", plate("20,-96 84,-120 96,-120 96,-40 84,-40 20,-64", STEEL) + bar(86, -126, 18, 92, AMBER) + circle(22, -80, 25, GUNMETAL) + bolt(22, -80, 8),
              pivot=(22, -80))
    rig.part("prong", bar(24, -92, 92, 24, STEEL, 3) + "".join(bar(x, -106 + i * 4, 13, 52 - i * 8, "#c8734a") for i, x in enumerate((52, 72, 92))) +
             circle(120, -80, 13, AMBER) + circle(22, -80, 25, GUNMETAL) + bolt(22, -80, 8), pivot=(22, -80))

cut_out("fx_recharging", bar(38, -12, 12, 24, STEEL, 2) + bar(-46, -30, 90, 60, BLADE, 8) + bar(-37, -21, 72, 42, GLASS, 3),
        bar(-32, -16, 19, 32, LAMP, 2) + bar(-9, -16, 19, 32, LAMP, 2))
cut_out("shot_volt", circle(0, 0, 21, "#96303a"), circle(0, 0, 18, EYE) + flash(0, 0, 15, EYE_CORE))

# The room. What carries current is drawn a second time in white, for its clips to colour.
RAIL = 3.1 * 96  # ends above the corners, where thumbs lie
save("decal_terminal_rail", (-70, -RAIL, 140, RAIL * 2),
     "".join(bar(-64, y, 128, 20, "#39405a") for y in range(-int(RAIL) + 16, int(RAIL) - 20, 64)) +
     "".join(line([(x, -RAIL + 12), (x, RAIL - 12)], color, width) for color, width in ((INK, 20), (GUNMETAL, 12)) for x in (-46, 46)) +
     line([(0, -RAIL + 12), (0, RAIL - 12)], INK, 16))
save("decal_terminal_rail_live", (-20, -RAIL, 40, RAIL * 2), "", line([(0, -RAIL + 14), (0, RAIL - 14)], "#ffffff", 7))
WIRE = [(0, 0), (110, 0), (150, 40), (330, 40), (370, 0), (690, 0), (740, 50), (740, 100)]
save("decal_terminal_wire", (-20, -20, 790, 140), line(WIRE, INK, 26) + line(WIRE, IRON, 17))
save("decal_terminal_wire_live", (-20, -20, 790, 140), "", line(WIRE, "#ffffff", 7))
save("decal_terminal_queue", (-250, -130, 500, 420),
     circle(0, 0, 118, "none", ' stroke="#c9a94e" stroke-width="12" stroke-dasharray="40 22" opacity="0.7"') +
     "".join(line([(-54, y + 34), (0, y), (54, y + 34)], "#c9a94e", 14, f' opacity="{alpha}"') for y, alpha in ((160, .55), (226, .35))))
