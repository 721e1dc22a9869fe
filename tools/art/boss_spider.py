"""The Spider: a hanging basket that has let itself down, its spider plant, and the offshoots."""
import math
from random import Random

from boss_shared import EMBERS, heap
from plates import AMBER, GLASS, GREEN, GUNMETAL, IRON, STEEL, WOOD, WOOD_DARK, bar, groove, plate
from rig import BLADE, EYE, EYE_CORE, BossRig, Rig, bolt, cut_out, shape
from svg import at, circle, ellipse, line, polygon, rod, save

HULL, LOW, DECK, DARK = "#b478e0", "#7a48b0", "#d6aef5", "#573487"
LEAF, STRIPE, CLAY, CLAY_TOP, SILK = "#4f8f45", "#d9eeb0", "#c8734a", "#e29a68", "#e6e0f0"


def blade(x, y, dx, rise, droop, width, fill=GREEN):
    """A long leaf with a pale stripe, which arches over and hangs."""
    tip = f"{x + dx},{y - rise + droop}"
    def bend(by):
        return f"{x + dx * .35 + math.copysign(by, dx) * .6:.0f},{y - rise * 1.45 + by:.0f}"
    return (shape(f"M{x - width * .3},{y} Q{bend(-width)} {tip} Q{bend(width)} {x + width * .3},{y} Z", fill) +
            f'<path d="M{x},{y - 3} Q{bend(-width * .3)} {tip} Q{bend(width * .3)} {x},{y - 3} Z" fill="{STRIPE}" stroke="none"/>\n')


def tuft(y, size):
    return "".join(blade(side * x * size, y, side * dx * size, rise * size, droop * size, 13 * size ** .7, fill)
                   for x, dx, rise, droop, fill in ((4, 16, 44, 0, LEAF), (8, 46, 30, 16, GREEN)) for side in (-1, 1))


def limb(start, end, wide, narrow, fill):
    (x, y), (u, v) = start, end
    turn = math.atan2(v - y, u - x) + math.pi / 2
    return polygon([at(turn, wide, x, y), at(turn, narrow, u, v), at(turn, -narrow, u, v), at(turn, -wide, x, y)], fill)


def between(start, end, share):
    return tuple(a + (b - a) * share for a, b in zip(start, end))


def squint(x, y, width, height, slant):
    """A pair of eyes that frown towards the middle."""
    return "".join(polygon([(s * x, y + slant), (s * (x + width), y), (s * (x + width), y + height), (s * x, y + height)], EYE) +
                   polygon([(s * (x + 3), y + slant + 2), (s * (x + width * .45), y + slant * .55 + 3),
                            (s * (x + width * .45), y + height - 3), (s * (x + 3), y + height - 3)], EYE_CORE) for s in (-1, 1))


def links(x, y, u, v, count, size=1):
    places = [between((x, y), (u, v), (i + .5) / count) for i in range(count)]
    return rod(f"M{x},{y} L{u},{v}", GUNMETAL, 5 * size) + "".join(ellipse(*place, 8 * size, 12 * size, STEEL) for place in places)


with BossRig("spider") as rig:  # seen from the front; the legs of the left side are these, mirrored
    for name, hip, knee, foot, upper, lower in (
            ("hind", (70, -150), (196, -300), (268, -84), DARK, IRON),
            ("third", (80, -134), (246, -246), (322, -34), DARK, GUNMETAL),
            ("second", (80, -116), (212, -196), (250, 12), LOW, STEEL),
            ("front", (62, -98), (142, -150), (146, 40), HULL, BLADE)):
        rig.part(f"{name}_thigh", limb(hip, knee, 17, 13, upper), pivot=hip)
        cuff = between(knee, foot, .5)
        rig.part(f"{name}_shin", limb(between(knee, foot, .45), foot, 15, 1.5, lower) + limb(knee, cuff, 15, 21, upper) +
                 circle(*knee, 21, upper) + bolt(*knee, 8, lower), pivot=knee)

    rig.frame("chain", links(0, -1640, 0, -440, 34, 1.2), pivot=(0, -440))
    rig.part("hook", links(-112, -272, 0, -412, 5) + links(112, -272, 0, -412, 5) +
             rod("M0,-414 L0,-440 Q30,-446 26,-470 Q18,-494 -6,-488 Q-24,-482 -24,-466", STEEL, 10) + circle(0, -412, 15, GUNMETAL),
             pivot=(0, -272))
    rig.part("plant", "".join(blade(side * x, -262, side * dx, rise, droop, 34, fill) for x, dx, rise, droop, fill in (
        (10, 44, 128, 6, LEAF), (26, 116, 104, 26, GREEN), (52, 158, 66, 58, LEAF)) for side in (-1, 1)), pivot=(0, -262))
    rig.part("basket",
             shape("M-134,-254 Q-136,-112 0,-104 Q136,-112 134,-254 Z", HULL) +
             shape("M-122,-186 Q0,-150 122,-186 Q96,-110 0,-104 Q-96,-110 -122,-186 Z", LOW) +
             "".join(groove(f"{x},-240 {x * .93},-196 {x * .72},-150", 4) for x in (-98, -56, 56, 98)) +
             shape("M-146,-282 Q0,-250 146,-282 L142,-244 Q0,-212 -142,-244 Z", DECK) +
             plate("-25,-222 25,-222 6,-196 25,-170 -25,-170 -6,-196", AMBER) +
             bolt(-112, -256, 7) + bolt(112, -256, 7), pivot=(0, -130))
    rig.part("hull", shape("M-96,-128 Q0,-166 96,-128 L84,-88 Q0,-60 -84,-88 Z", IRON) + bolt(-76, -108, 9) + bolt(76, -108, 9))
    rig.part("fang", shape("M16,-72 L52,-80 Q66,-28 12,-2 Q30,-38 16,-72 Z", BLADE) + circle(35, -72, 15, LOW) + bolt(35, -72, 5), pivot=(35, -72))
    HEAD = (shape("M-74,-122 Q-66,-166 0,-168 Q66,-166 74,-122 L58,-76 Q0,-56 -58,-76 Z", HULL) +
            shape("M-50,-154 Q-30,-167 0,-168 Q30,-167 50,-154 Q0,-146 -50,-154 Z", DECK) +
            shape("M-64,-138 Q0,-128 64,-138 L54,-92 Q0,-80 -54,-92 Z", GLASS) + bar(-13, -78, 26, 18, IRON))
    rig.part("head", HEAD, pivot=(0, -110))
    rig.part("eyes", "", squint(7, -116, 36, 22, 9) + "".join(bar(x - 6, y, 12, 9, EYE, 2) for x, y in ((-50, -130), (-28, -127), (28, -127), (50, -130))),
             pivot=(0, -110))
    rig.frame("wreck", heap(HULL, LOW) + limb((-130, -30), (-196, -140), 14, 11, LOW) + limb((-196, -140), (-150, -196), 13, 1.5, STEEL) +
              circle(-196, -140, 17, LOW) + limb((120, -30), (190, -118), 14, 11, LOW) + limb((190, -118), (138, -176), 13, 1.5, STEEL) +
              circle(190, -118, 17, LOW) + tuft(-96, 1.9) + shape("M-78,-104 L78,-96 Q70,-18 -4,-16 Q-74,-24 -78,-104 Z", HULL) +
              groove("-10,-98 4,-72 -14,-54 2,-24", 5) + circle(4, -186, 13, SILK) + circle(4, -186, 5, AMBER), EMBERS)


def stilts(body, reach, height, width, fill, foot=0):
    """A leg to each side."""
    return "".join(rod(f"M{s * 10},{body} L{s * reach * .72},{body - height} L{s * reach},{foot}", fill, width) for s in (-1, 1))


with Rig("potling") as rig:  # an offshoot that was given a pot of its own
    rig.part("far", stilts(-52, 88, 42, 8, DARK, -12), pivot=(0, -52))
    rig.part("near", stilts(-42, 66, 26, 9, LOW, 2), pivot=(0, -42))
    rig.part("tuft", tuft(-106, 1.25), pivot=(0, -106))
    rig.part("hull", plate("-42,-96 42,-96 30,-26 -30,-26", HULL) + plate("-33,-44 33,-44 30,-26 -30,-26", LOW) +
             bar(-50, -112, 100, 22, DECK) + plate("-34,-82 34,-82 30,-56 -30,-56", GLASS) +
             plate("-18,-34 -6,-34 -9,-10", BLADE) + plate("18,-34 6,-34 9,-10", BLADE), squint(4, -77, 22, 16, 6))
    rig.frame("thread", groove("0,-1000 0,-110", 4, SILK), pivot=(0, -110))

with Rig("plantlet") as rig:
    rig.part("far", stilts(-26, 48, 22, 4, DARK, -6), pivot=(0, -26))
    rig.part("near", stilts(-20, 36, 14, 5, LOW, 0), pivot=(0, -20))
    rig.part("hull", tuft(-46, .75) + ellipse(0, -31, 27, 22, HULL) + bar(-20, -40, 40, 18, GLASS, 5) +
             plate("-12,-15 -3,-14 -6,0", BLADE) + plate("12,-15 3,-14 6,0", BLADE), squint(2, -37, 15, 12, 4))

with Rig("nest") as rig:  # a seed tray, spun over
    rig.part("sac", tuft(-104, .8) + shape("M-50,-34 Q-66,-104 0,-112 Q66,-104 50,-34 Z", DECK) +
             groove("-50,-72 0,-62 46,-86", 4, LOW) + groove("-38,-96 10,-86 52,-56", 4, LOW) +
             shape("M-26,-34 Q-24,-66 0,-66 Q24,-66 26,-34 Z", GLASS), squint(3, -54, 14, 11, 4), pivot=(0, -34))
    rig.part("hull", plate("-66,-34 66,-34 56,4 -56,4", LOW) + bar(-73, -42, 146, 16, HULL) +
             groove("-30,-20 -28,-4") + groove("0,-20 0,-4") + groove("30,-20 28,-4") +
             groove("54,-42 60,-66", 5, WOOD_DARK) + plate("46,-86 80,-80 77,-58 43,-64", AMBER))


def web(radius, spokes, rings, color, width, first=0.0, sweep=math.tau, rng=None, more=""):
    """Threads that sag between their spokes."""
    turns = [first + sweep * i / spokes + (rng.uniform(-.07, .07) if rng and 0 < i < spokes else 0) for i in range(spokes + 1)]
    text = "".join(line([(0, 0), at(turn, radius)], color, width, more) for turn in turns)
    for ring in range(1, rings + 1):
        far = radius * ring / (rings + .4)
        way = "M{:.0f},{:.0f}".format(*at(turns[0], far))
        for a, b in zip(turns, turns[1:]):
            way += " Q{:.0f},{:.0f} {:.0f},{:.0f}".format(*at((a + b) / 2, far * .84), *at(b, far))
        text += f'<path d="{way}" fill="none" stroke="{color}" stroke-width="{width}"{more}/>\n'
    return text


cut_out("shot_web", web(40, 6, 2, SILK, 4), circle(0, 0, 17, EYE) + circle(0, 0, 9, EYE_CORE))
cut_out("shot_flowerpot", tuft(-60, .7) + plate("-26,-50 26,-50 18,0 -18,0", CLAY) + bar(-32, -62, 64, 16, CLAY_TOP),
        plate("-22,-36 22,-36 20,-22 -20,-22", EYE) + bar(-8, -33, 16, 8, EYE_CORE, 1))
save("decal_spider_snare", (-84, -84, 168, 168), web(80, 8, 3, SILK, 4))

# The room: a web over the floor, others in its corners, and baskets that are still only baskets.
save("decal_spider_web", (-330, -330, 660, 660), web(320, 14, 7, SILK, 2.5, .1, rng=Random(3)))
save("decal_spider_corner", (-6, -6, 312, 312), web(300, 5, 5, SILK, 4, 0, math.pi / 2, Random(5)))
cut_out("prop_spider_basket", links(0, 0, 0, 90, 3, .7) + rod("M-40,160 L0,90 L40,160", GUNMETAL, 3) + tuft(160, 1.2) +
        shape("M-46,160 Q-44,212 0,214 Q44,212 46,160 Z", WOOD_DARK) + bar(-52, 152, 104, 15, WOOD))
cut_out("prop_spider_cocoon", groove("0,0 0,120", 4, SILK) + plate("-16,204 16,204 2,246", "#96303a") +
        shape("M0,110 Q40,130 30,186 Q20,214 0,214 Q-20,214 -30,186 Q-40,130 0,110 Z", "#bdb6cc") +
        groove("-28,146 28,160") + groove("-30,178 30,168") + groove("-24,196 24,190") + bar(-20, 100, 16, 20, WOOD_DARK) + bar(4, 100, 16, 20, WOOD_DARK))
