"""The gardeners of the greenhouse, long after the last visitor."""
import math

from plates import AMBER, ASH, GLASS, GREEN, GUNMETAL, IRON, ORANGE, STEEL, WOOD, WOOD_DARK
from plates import bar, groove, plate
from rig import BLADE, EYE, EYE_CORE, LAMP, LAMP_CORE, Rig, bolt, boot, cut_out, eye, paint, shape
from svg import circle, ellipse, rod

HULL, LOW, DECK = "#b478e0", "#7a48b0", "#d6aef5"
LEAF, CLAY = "#4f8f45", "#c8734a"


def leaf(x, y, dx, dy, fill=GREEN):
    """From its stalk to its tip."""
    mid_x, mid_y = x + dx / 2, y + dy / 2
    return shape(f"M{x},{y} Q{mid_x - dy * .5},{mid_y + dx * .5} {x + dx},{y + dy} "
                 f"Q{mid_x + dy * .5},{mid_y - dx * .5} {x},{y} Z", fill)


with Rig("pruner") as rig:  # more shears than body
    def legs(xs, y, fill):
        return "".join(rod(f"M{x},{y - 38} L{x - 9},{y - 20} L{x},{y - 7}", fill, 6) + boot(x - 7, y, 24, fill) for x in xs)

    rig.part("far", legs((-42, 4), -5, GUNMETAL), pivot=(-20, -42))
    rig.part("lower",
             rod("M8,-58 L-26,-84", LOW, 10) + rod("M-26,-84 Q-24,-112 -50,-112 Q-72,-106 -62,-88 Q-46,-74 -26,-84", LOW, 9) +
             shape("M4,-62 L104,-58 Q76,-30 10,-42 Z", STEEL), pivot=(12, -58))
    rig.part("near", legs((-52, -8), 0, LOW), pivot=(-30, -38))
    rig.part("hull",
             shape("M-66,-50 Q-66,-80 -30,-82 L8,-80 Q24,-60 10,-34 L-44,-30 Q-66,-32 -66,-50 Z", HULL) +
             shape("M-65,-44 L14,-46 L10,-34 L-44,-30 Q-62,-32 -65,-44 Z", LOW) +
             plate("-50,-77 -38,-81 -36,-46 -50,-45", AMBER) + leaf(-64, -56, -26, -18))
    rig.part("upper",
             shape("M6,-54 L114,-58 Q84,-98 8,-80 Z", BLADE) + paint("30,-57 108,-59 103,-65 30,-63", "#eef2f8") +
             plate("-20,-62 -14,-94 18,-98 38,-84 32,-56", HULL) + plate("-15,-88 -14,-94 18,-98 28,-91", DECK) +
             plate("-4,-86 31,-83 29,-70 -4,-72", GLASS) + circle(12, -56, 12, AMBER) + bolt(12, -56, 4, IRON),
             eye(3, -83, 24, 10, 4), pivot=(12, -58))

with Rig("sprinkler") as rig:  # three turning arms
    def arms(phase):
        ends = sorted(((math.cos(turn) * 62, math.sin(turn) * 24) for turn in
                       (math.tau * (arm + phase / 4) / 3 + .5 for arm in range(3))), key=lambda end: end[1])
        return "".join(rod(f"M0,-104 L{x:.0f},{y - 106:.0f}", STEEL if y > 0 else GUNMETAL, 7) +
                       bar(x - 10, y - 123, 20, 24, AMBER if y > 0 else ORANGE, 5) for x, y in ends) + \
            shape("M-15,-100 Q-15,-122 0,-122 Q15,-122 15,-100 Z", DECK)

    rig.part("hose", rod("M-38,-30 Q-70,-44 -66,-18 Q-62,-2 -88,-8", LEAF, 8) + bar(-100, -16, 15, 15, AMBER, 3), pivot=(-38, -30))
    rig.part("hull",
             circle(24, -18, 14, IRON) + bar(-8, -104, 16, 30, GUNMETAL, 2) +
             shape("M-46,-20 Q-50,-80 0,-82 Q50,-80 46,-20 Q0,-8 -46,-20 Z", HULL) +
             shape("M-46,-36 Q0,-26 46,-36 L46,-20 Q0,-8 -46,-20 Z", LOW) +
             shape("M-29,-72 Q-16,-82 0,-82 Q16,-82 29,-72 Q0,-68 -29,-72 Z", DECK) +
             shape("M-26,-66 Q-38,-48 -26,-43 Q-14,-48 -26,-66 Z", AMBER) + plate("2,-64 38,-61 43,-44 2,-44", GLASS) +
             circle(-18, -15, 15, GUNMETAL) + bolt(-18, -15),
             eye(9, -60, 27, 11, 4))
    rig.part("arms_0", arms(0), pivot=(0, -104))
    for phase in (1, 2, 3):
        rig.frame(f"arms_{phase}", arms(phase), pivot=(0, -104))

with Rig("compost") as rig:  # a bin that bulges
    rig.part("far", boot(8, -4, 30, GUNMETAL) + bar(12, -26, 13, 14, IRON, 2), pivot=(18, -26))
    rig.part("near", bar(-24, -24, 13, 16, IRON, 2) + boot(-30, 0, 32, STEEL), pivot=(-18, -24))
    rig.part("hull",
             leaf(-20, -94, -34, -16) + leaf(22, -94, 34, -12, LEAF) + ellipse(0, -94, 38, 11, WOOD_DARK) +
             shape("M-38,-92 Q-68,-56 -36,-20 Q0,-10 36,-20 Q68,-56 38,-92 Q0,-82 -38,-92 Z", HULL) +
             shape("M-48,-40 Q0,-26 48,-40 Q44,-28 36,-20 Q0,-10 -36,-20 Q-44,-28 -48,-40 Z", LOW) +
             groove("-30,-78 -37,-58 -32,-44") + groove("-12,-76 -15,-56 -13,-42") +
             plate("4,-72 47,-73 50,-54 4,-53", GLASS) +
             shape("M-30,-90 Q-50,-88 -50,-64 Q-42,-74 -36,-76 Q-34,-66 -26,-62 Q-22,-78 -30,-90 Z", AMBER),
             eye(10, -68, 14, 11, 4) + eye(30, -66, 14, 9, -2))
    rig.part("lid",
             bar(-11, -132, 22, 20, GLASS, 5) + shape("M-44,-100 Q-30,-118 0,-118 Q30,-118 44,-100 Z", DECK) +
             bar(-48, -104, 96, 11, STEEL, 4),
             bar(-6, -128, 12, 10, EYE, 2), pivot=(-44, -98))

with Rig("pollinator") as rig:  # a bee with a spray can
    def wings(lift):
        return (shape(f"M-4,-112 Q-2,{-158 + lift} -26,{-152 + lift} Q-36,{-134 + lift} -4,-112 Z", STEEL) +
                shape(f"M-8,-112 Q-32,{-160 + lift * 1.6} -54,{-142 + lift * 1.6} Q-54,{-120 + lift} -8,-112 Z", BLADE))

    rig.part("wings_0", wings(0), pivot=(-6, -112))
    rig.frame("wings_1", wings(16), pivot=(-6, -112))
    rig.part("hull",
             plate("-46,-92 -68,-80 -46,-72", BLADE) + rod("M24,-112 Q26,-132 42,-134", IRON, 4) + circle(44, -134, 6, AMBER) +
             ellipse(0, -84, 50, 37, HULL) +
             shape("M-34,-111 Q-46,-84 -34,-57 L-20,-50 Q-32,-84 -20,-118 Z", AMBER) +
             shape("M-6,-121 Q-18,-84 -6,-47 L7,-47 Q-5,-84 7,-121 Z", LOW) +
             plate("14,-102 46,-98 50,-80 14,-80", GLASS),
             eye(20, -97, 25, 12, 3))
    rig.part("can",
             bar(34, -82, 12, 14, ASH, 2) + shape("M27,-64 Q27,-74 40,-74 Q53,-74 53,-64 Z", STEEL) +
             bar(26, -65, 28, 44, ORANGE, 3) + bar(26, -52, 28, 15, ASH, 1) +
             rod("M6,-54 L14,-42 L32,-44", LOW, 6), pivot=(8, -54))

with Rig("nurse") as rig:  # a drip stand with a cap
    def drip(is_full):
        plates = rod("M-46,-76 Q-44,-52 -8,-58", ASH, 3) + groove("-46,-134 -46,-124", 5) + bar(-63, -126, 34, 52, GLASS, 9)
        top = -119 if is_full else -90
        return plates, bar(-57, top, 22, -80 - top, LAMP, 4) + (bar(-52, -114, 6, 22, LAMP_CORE, 1) if is_full else "")

    rig.part("drip_full", *drip(True), pivot=(-46, -134))
    rig.frame("drip_empty", *drip(False), pivot=(-46, -134))
    rig.part("hull",
             circle(6, -14, 8, IRON) + rod("M-32,-16 L0,-28 L34,-16", STEEL, 6) +
             circle(-34, -9, 9, GUNMETAL) + circle(36, -9, 9, GUNMETAL) +
             rod("M0,-28 L0,-110", STEEL, 7) + rod("M0,-104 Q-14,-142 -46,-136", STEEL, 4) +
             plate("-13,-98 13,-98 31,-42 -29,-42", HULL) + plate("-26,-53 28,-53 31,-42 -29,-42", LOW) +
             plate("1,-92 12,-92 22,-56 1,-56", BLADE))
    rig.part("head",
             bar(-20, -136, 52, 38, HULL, 11) + bar(0, -124, 34, 16, GLASS, 3) +
             plate("-16,-132 -23,-160 6,-166 35,-160 28,-132", BLADE) +
             paint("2,-158 10,-158 10,-152 16,-152 16,-144 10,-144 10,-138 2,-138 2,-144 -4,-144 -4,-152 2,-152", LEAF),
             eye(6, -120, 24, 8, 0), pivot=(2, -100))

with Rig("bigone") as rig:  # a planter that has grown fists, and the gnome who steers it
    def leg(x, y, fill):
        return bar(x - 15, y - 52, 30, 38, IRON) + plate(f"{x - 24},{y} {x - 20},{y - 26} {x + 22},{y - 26} {x + 30},{y}", fill)

    def arm(x, upper, fist):
        return (rod(f"M{x},-128 L{x - 8},-88 L{x + 20},-66", upper, 20) +
                plate(f"{x + 8},-90 {x + 62},-94 {x + 54},-34 {x + 16},-32", fist) +
                bar(x + 2, -102, 66, 18, fist, 4) + circle(x, -128, 22, upper))

    rig.part("far_arm", arm(46, LOW, WOOD_DARK), pivot=(46, -128))
    rig.part("far", leg(26, -6, IRON), pivot=(26, -56))
    rig.part("near", leg(-30, 0, GUNMETAL), pivot=(-30, -50))
    rig.part("hull",
             leaf(-46, -166, -36, -30) + leaf(-40, -168, -6, -40, LEAF) + leaf(48, -166, 30, -24) +
             ellipse(0, -166, 72, 14, WOOD_DARK) +
             plate("-70,-146 70,-146 52,-44 -52,-44", HULL) + plate("-57,-72 57,-72 52,-44 -52,-44", LOW) +
             shape("M-78,-166 Q0,-148 78,-166 L76,-138 Q0,-122 -76,-138 Z", DECK) +
             plate("4,-120 63,-124 60,-100 4,-99", GLASS) + groove("20,-72 28,-82 22,-90"),
             eye(14, -116, 40, 11, 3))
    rig.part("near_arm", arm(-44, LOW, CLAY) + circle(-44, -128, 9, AMBER), pivot=(-44, -128))

with Rig("littleone") as rig:
    rig.part("far", boot(4, -3, 24, GUNMETAL) + bar(6, -22, 10, 10, IRON, 1), pivot=(10, -24))
    rig.part("near", bar(-13, -22, 10, 12, IRON, 1) + boot(-16, 0, 26, WOOD), pivot=(-8, -22))
    rig.part("hull",
             shape("M-24,-20 Q-28,-58 0,-58 Q28,-58 24,-20 Q0,-12 -24,-20 Z", LOW) +
             bar(-19, -72, 44, 24, GLASS, 5) + shape("M-10,-52 L28,-52 Q28,-32 10,-22 Q-10,-34 -10,-52 Z", BLADE) +
             shape("M-26,-68 Q-18,-104 -28,-122 Q14,-108 30,-68 Z", HULL) + bar(-29, -74, 62, 10, AMBER, 3),
             eye(2, -62, 20, 8, 2))

with Rig("stump") as rig:  # a hollow trunk
    def root(x, reach, fill):
        return shape(f"M{x - 18},-52 Q{x - 14 + reach * .3},-14 {x + reach},0 L{x + reach * .2},0 "
                     f"Q{x + 22},-16 {x + 18},-52 Z", fill)

    rig.part("far", root(38, 56, LOW) + root(-20, -30, LOW), pivot=(10, -48))
    rig.part("hull",
             rod("M-54,-118 L-84,-140 L-88,-166", LOW, 17) + ellipse(-88, -170, 13, 6, WOOD) +
             shape("M-68,-22 Q-54,-90 -60,-168 L-40,-182 L-28,-172 L34,-176 L46,-196 L62,-166 Q56,-90 70,-22 Q0,-4 -68,-22 Z", HULL) +
             shape("M-62,-54 Q0,-36 64,-54 L70,-22 Q0,-4 -68,-22 Z", LOW) +
             ellipse(0, -166, 58, 19, WOOD) + ellipse(0, -167, 42, 12, GLASS) +
             groove("-38,-140 -34,-104 -42,-70", 4) + groove("-14,-136 -16,-112", 4) + groove("-12,-88 -8,-56", 4) + groove("38,-78 42,-58", 4) +
             shape("M2,-112 Q28,-134 58,-116 Q58,-92 30,-90 Q6,-92 2,-112 Z", GLASS) +
             shape("M-52,-86 Q-84,-104 -90,-76 Z", AMBER) + shape("M-56,-66 Q-76,-78 -80,-58 Z", ORANGE) +
             shape("M-61,-160 Q-40,-144 -16,-147 Q-20,-130 -32,-138 Q-42,-122 -48,-138 Q-58,-130 -61,-160 Z", LEAF),
             eye(14, -115, 36, 13, 5))
    rig.part("near", root(-44, -52, HULL) + root(16, 34, HULL), pivot=(-14, -46))
    rig.part("sprout", rod("M52,-150 Q70,-156 72,-178", LEAF, 5) + leaf(72, -176, 30, -14) + leaf(71, -178, -10, -30), pivot=(54, -150))

# The Pollinator's alarm, and the seed that it calls down.
cut_out("fx_alarm", plate("-13,-64 13,-64 7,-22 -7,-22", EYE) + bar(-9, -15, 18, 17, EYE, 4),
        plate("-5,-58 5,-58 2,-30 -2,-30", EYE_CORE))
cut_out("shot_acorn", rod("M-20,0 Q-30,-2 -35,5", WOOD_DARK, 6) +
        shape("M-6,-17 Q26,-20 36,0 Q26,20 -6,17 Z", WOOD) + shape("M0,-22 Q-24,-22 -24,0 Q-24,22 0,22 Z", WOOD_DARK),
        shape("M6,-16 L16,-14 L16,14 L6,16 Z", EYE) + bar(9, -7, 5, 14, EYE_CORE, 1))
# What the Stump does underground, and what comes up.
cut_out("decal_root_mound", shape("M-46,4 Q-34,-20 0,-22 Q34,-20 46,4 Q0,14 -46,4 Z", WOOD_DARK) +
        shape("M-24,-6 Q-16,-18 0,-19 Q16,-18 24,-6 Q0,2 -24,-6 Z", WOOD) + leaf(8, -18, 14, -18) + leaf(2, -18, -16, -14, LEAF))
cut_out("shot_roots", "".join(
    shape(f"M{x - w},6 Q{x - w},{-h * .5} {x + lean},{-h} Q{x + w * .6 + lean * .4},{-h * .45} {x + w},6 Z", fill)
    for x, w, h, lean, fill in ((-62, 13, 62, -26, LOW), (58, 13, 66, 28, LOW), (-28, 16, 104, -16, HULL), (30, 16, 92, 20, HULL), (0, 18, 122, 4, DECK))) +
        leaf(-44, -100, -22, -12) + leaf(50, -88, 24, -12))
cut_out("shot_seed", leaf(0, -62, -30, -30) + leaf(0, -62, 30, -30) + leaf(0, -62, 0, -42, LEAF) +
        shape("M0,0 Q-34,-40 -14,-66 L14,-66 Q34,-40 0,0 Z", WOOD_DARK),
        shape("M-17,-42 L17,-42 L13,-30 L-13,-30 Z", EYE) + bar(-7, -39, 14, 6, EYE_CORE, 1))
