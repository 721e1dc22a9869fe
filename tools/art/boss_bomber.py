"""The Bomber: the last plane of the day, which gets rid of the luggage."""
import math
from random import Random

from boss_shared import EMBERS, SOOT, heap
from plates import AMBER, FIRE, GLASS, GUNMETAL, IRON, STEEL, YELLOW, bar, groove, plate
from rig import BLADE, EYE, EYE_CORE, BossRig, Rig, cut_out, eye, shape
from svg import INK, at, circle, ellipse, line, polygon, rod, save, star

HULL, LOW, DECK = "#ec8434", "#a8532a", "#ffb566"
NAVY, NAVY_TOP, TEAL, PLUM = "#35508f", "#4f70b8", "#4f9a94", "#8a5aa8"


def rotor(x, y, radius, phase, blades=3):
    """Seen from above at a slant; three phases make a third of a turn."""
    def tip(turn, far):
        return x + math.cos(turn) * far, y + math.sin(turn) * far * .3
    turns = [math.tau * (blade + phase / 3) / blades + .3 for blade in range(blades)]
    return ("".join(polygon([(x, y), tip(turn - .26, radius), tip(turn + .26, radius)], BLADE) for turn in turns) +
            ellipse(x, y - 2, radius * .16, radius * .11, AMBER))


def case(x, y, width, height, fill):
    """Around (x, y)."""
    top = y - height / 2
    return (rod(f"M{x - 11},{top} L{x - 9},{top - 9} L{x + 9},{top - 9} L{x + 11},{top}", IRON, 4) +
            bar(x - width / 2, top, width, height, fill, 6) +
            "".join(bar(x + side * width * .3 - 5, top, 10, height, AMBER, 1) for side in (-1, 1)))


CAP = (shape("M-62,-262 L-84,-298 Q0,-330 84,-298 L62,-262 Z", NAVY) + shape("M-84,-298 Q0,-330 84,-298 Q0,-304 -84,-298 Z", NAVY_TOP) +
       bar(-66, -272, 132, 16, AMBER, 3) + shape("M-68,-258 L68,-258 Q56,-232 0,-232 Q-56,-232 -68,-258 Z", IRON) +
       plate("-30,-294 0,-288 30,-294 14,-278 -14,-278", AMBER))

with BossRig("bomber") as rig:  # seen from the front; the left wing is the right one, mirrored
    rig.part("tail", plate("-14,-240 -8,-372 8,-372 14,-240", LOW) + plate("-118,-356 0,-368 118,-356 112,-338 -112,-338", HULL) +
             plate("84,-359 118,-356 112,-338 84,-338", NAVY) + plate("-84,-359 -118,-356 -112,-338 -84,-338", NAVY), pivot=(0, -240))
    rig.part("gear", rod("M62,-80 L92,-30", STEEL, 11) + bar(68, -44, 22, 46, IRON, 8) + bar(96, -44, 22, 46, IRON, 8), pivot=(62, -80))
    rig.part("wing",
             plate("80,-196 300,-200 322,-184 300,-160 80,-118", HULL) + plate("80,-146 310,-172 300,-160 80,-118", LOW) +
             plate("128,-197 150,-197 150,-154 128,-151", NAVY) + plate("296,-200 316,-246 330,-246 322,-184", NAVY) +
             bar(208, -236, 20, 30, GUNMETAL, 2) + shape("M174,-208 Q218,-226 262,-208 L254,-140 Q218,-120 182,-140 Z", HULL) +
             shape("M174,-208 Q218,-226 262,-208 Q218,-192 174,-208 Z", DECK) + bar(194, -184, 48, 36, GLASS, 8) +
             groove("206,-176 206,-156", 4, GUNMETAL) + groove("218,-176 218,-156", 4, GUNMETAL) + groove("230,-176 230,-156", 4, GUNMETAL) +
             bar(142, -134, 22, 36, GUNMETAL, 3), bar(316, -252, 14, 10, YELLOW, 2), pivot=(84, -160))
    rig.part("rotor_0", rotor(218, -238, 104, 0), pivot=(218, -238))
    for phase in (1, 2):
        rig.frame(f"rotor_{phase}", rotor(218, -238, 104, phase), pivot=(218, -238))
    rig.part("turret", bar(168, -104, 66, 15, STEEL, 2) + bar(168, -87, 66, 15, GUNMETAL, 2) + bar(222, -109, 18, 42, IRON, 3) +
             circle(153, -88, 30, NAVY) + circle(153, -88, 13, NAVY_TOP), pivot=(153, -88))
    rig.part("hold", case(-24, -50, 56, 40, TEAL) + case(26, -46, 50, 36, PLUM), pivot=(0, -60))
    rig.part("hull",
             shape("M-116,-150 Q-116,-268 0,-270 Q116,-268 116,-150 Q112,-52 0,-50 Q-112,-52 -116,-150 Z", HULL) +
             shape("M-112,-122 Q0,-92 112,-122 Q96,-52 0,-50 Q-96,-52 -112,-122 Z", LOW) +
             shape("M-116,-146 Q0,-118 116,-146 L112,-122 Q0,-92 -112,-122 Z", NAVY) +
             shape("M-92,-222 Q0,-236 92,-222 L98,-176 Q0,-190 -98,-176 Z", GLASS) + groove("0,-229 0,-184", 6) +
             shape("M-62,-100 Q0,-88 62,-100 L52,-66 Q0,-54 -52,-66 Z", GLASS) +
             ellipse(0, -146, 38, 32, AMBER) + ellipse(-10, -157, 11, 7, "#fff0b0", ' stroke="none"'))
    rig.part("hatch", shape("M-64,-98 Q0,-86 64,-98 L54,-62 Q0,-48 -54,-62 Z", STEEL) +
             "".join(groove(f"{x},-88 {x * .9},-62", 4) for x in (-36, -12, 12, 36)), pivot=(0, -58))
    rig.part("eyes", "", "".join(polygon([(s * 14, -206), (s * 82, -218), (s * 86, -188), (s * 14, -192)], EYE) +
                                 polygon([(s * 20, -203), (s * 46, -208), (s * 46, -194), (s * 20, -195)], EYE_CORE) for s in (-1, 1)), pivot=(0, -200))
    rig.part("cap", CAP, pivot=(0, -256))
    rig.frame("wreck", heap(HULL, LOW) + plate("-110,-40 -200,-170 -168,-188 -56,-60", HULL) + plate("-184,-146 -200,-170 -168,-188 -150,-167", NAVY) +
              case(150, -8, 62, 44, TEAL) + case(-150, 22, 54, 38, PLUM) + CAP.replace("/>", ' transform="translate(-40 196) rotate(12)"/>'), EMBERS)

with Rig("cabinbag") as rig:  # hand luggage, unattended
    rig.part("rotor_0", rotor(0, -140, 50, 0, 2), pivot=(0, -140))
    for phase in (1, 2):
        rig.frame(f"rotor_{phase}", rotor(0, -140, 50, phase, 2), pivot=(0, -140))
    rig.part("hull", rod("M-14,-108 L-14,-130 L14,-130 L14,-108", STEEL, 4) + circle(-22, -36, 9, IRON) + circle(22, -36, 9, IRON) +
             bar(-38, -112, 76, 74, HULL, 14) + plate("-38,-60 38,-60 38,-52 24,-38 -24,-38 -38,-52", LOW) + bar(-26, -100, 56, 28, GLASS, 5) +
             plate("-40,-78 -58,-64 -50,-46 -36,-56", AMBER), eye(-18, -94, 17, 15, 5) + eye(5, -89, 17, 10, -5))

with Rig("steward") as rig:  # a tray, and under its cover no dinner
    rig.part("barrel", bar(10, -82, 58, 16, GUNMETAL, 2) + bar(58, -86, 15, 24, IRON, 3), pivot=(10, -74))
    rig.part("hull", plate("-26,-62 26,-62 14,-40 -14,-40", LOW) + bar(-56, -70, 108, 13, STEEL) + bar(-32, -96, 64, 28, GLASS, 4) +
             plate("0,-50 -18,-60 -18,-38", NAVY) + plate("0,-50 18,-60 18,-38", NAVY), eye(-2, -88, 28, 12, 4))
    rig.part("cover", bar(-4, -150, 8, 24, STEEL, 1) + shape("M-46,-90 Q-44,-132 0,-132 Q44,-132 46,-90 Z", HULL) +
             shape("M-30,-121 Q-18,-132 0,-132 Q18,-132 30,-121 Q0,-124 -30,-121 Z", DECK) + bar(-50, -96, 100, 10, LOW, 3), pivot=(-46, -90))

cut_out("shot_luggage", case(0, -26, 74, 52, PLUM), bar(-11, -36, 22, 20, EYE) + bar(-5, -31, 10, 10, EYE_CORE, 1))

# The room: a pad, before and after, and the lamps around the apron.
PAINT, TAR = "#c9a94e", "#39405a"
PAD = (circle(0, 0, 330, TAR, ' opacity="0.75"') + circle(0, 0, 300, "none", f' stroke="{PAINT}" stroke-width="16" opacity="0.7"') +
       circle(0, 0, 262, "none", ' stroke="#8fa0b8" stroke-width="7" stroke-dasharray="46 36" opacity="0.5"') +
       polygon([(-110, -140), (-62, -140), (-62, -24), (62, -24), (62, -140), (110, -140), (110, 140), (62, 140), (62, 24), (-62, 24), (-62, 140), (-110, 140)],
               "#8fa0b8", ' opacity="0.5"'))
rng = Random(7)
CRACKS = "".join(line([at(turn + rng.uniform(-.16, .16), far) for far in (60, 140, 210, rng.uniform(260, 330))], INK, 7)
                 for turn in (math.tau * i / 9 for i in range(9)))
save("decal_bomber_pad", (-340, -340, 680, 680), PAD)
save("decal_bomber_crater", (-340, -340, 680, 680), PAD + polygon(star(rng, 300, 13, .62), SOOT, ' opacity="0.8"') + CRACKS,
     "".join(circle(*at(rng.uniform(0, 7), rng.uniform(70, 220)), 5, FIRE) for _ in range(9)))
save("decal_bomber_kerb", (-96, -20, 192, 40), polygon([(-96, -18), (96, -18), (96, 18), (-96, 18)], TAR, ' opacity="0.8"') +
     "".join(polygon([(x + 16, -18), (x + 46, -18), (x + 30, 18), (x, 18)], PAINT, ' opacity="0.65"') for x in (-90, -26, 38)))
save("decal_bomber_lamp", (-40, -44, 80, 88), "", line([(18, -34), (-18, 0), (18, 34)], PAINT, 12))
for frame, (sag, flap) in enumerate(((0, 0), (7, 9), (3, 20))):
    cut_out(f"prop_bomber_windsock_{frame}", bar(-18, -12, 36, 14, IRON) + rod("M0,-10 L0,-190", STEEL, 6) +
            plate(f"6,-196 50,{-192 + sag} 50,{-156 + sag} 6,-148", "#c8734a") + plate(f"50,{-192 + sag} 88,{-184 + sag + flap} 86,{-158 + sag + flap} 50,{-156 + sag}", "#b3b2b8") +
            plate(f"88,{-184 + sag + flap} 124,{-172 + flap * 2} 120,{-156 + flap * 2} 86,{-158 + sag + flap}", "#c8734a"))
