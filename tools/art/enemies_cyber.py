"""What still runs on the dying desktop."""
from math import pi
from random import Random

from plates import AMBER, FIRE, GLASS, GUNMETAL, IRON, ORANGE, STEEL, WINE, YELLOW
from plates import bar, groove, plate
from rig import EYE, EYE_CORE, LAMP, LAMP_CORE, Rig, cut_out, eye, paint, shape
from svg import INK, at, circle, ellipse, line, polygon, rod, save

HULL, LOW, DECK = "#4cc8a4", "#2f9488", "#a0f0d0"  # much lighter than the floor, for those who can't tell the hues
PAPER, BRASS = "#c3cddc", "#c98f35"


def teeth(xs, root, tip, half=8):
    return "".join(plate(f"{x - half},{root} {x},{tip} {x + half},{root}", PAPER) for x in xs)


def leg(x, y, height, fill, width=6, length=28):
    """A stick in a square shoe; it stands on (x, y)."""
    return rod(f"M{x},{y - height} L{x},{y - 6 - width // 2}", IRON, width) + bar(x - length // 3, y - 12, length, 12, fill, 2)


def cross(x, y, reach):
    return "".join(groove(f"{x - reach},{y - side * reach} {x + reach},{y + side * reach}", 4.5) for side in (-1, 1))


def flame(x, y, width, height, lean, lies=False):
    """For the glow. It stands on (x, y), or lies there with its tip to the right."""
    def tongue(wide, high, fill):
        outline = [(side * wide + lean * up * up, up * high) for side, up in (
            (-.7, 0), (-1, .3), (-.7, .68), (-.3, .5), (0, 1), (.5, .48), (.85, .6), (1, .25), (.7, 0))]
        return polygon([(x + up, y + side) if lies else (x + side, y - up) for side, up in outline], fill)
    return tongue(width, height, FIRE) + tongue(width * .55, height * .58, YELLOW)


with Rig("cursor") as rig:  # an arrow, whose point opens
    rig.part("tail", plate("-14,-77 -84,-77 -84,-41 -14,-41", PAPER) + paint("-14,-70 -77,-70 -77,-48 -14,-48", HULL) +
             paint("-66,-70 -54,-70 -54,-48 -66,-48", AMBER), pivot=(-18, -60))
    rig.part("jaw", plate("-20,-60 -12,-84 16,-58", WINE) + teeth((8, 28), -55, -72) +
             plate("-20,-60 70,-57 -48,-2", PAPER) + paint("-17,-57 48,-55 -35,-16", LOW), pivot=(-18, -60))
    rig.part("hull", teeth((18, 38), -62, -46) + plate("-20,-58 76,-58 -48,-120", PAPER) +
             paint("-18,-61 53,-61 -35,-105", HULL) + plate("-14,-90 18,-76 16,-66 -10,-67", GLASS),
             eye(-9, -84, 22, 14, 9), pivot=(-18, -60))

with Rig("popup") as rig:  # a window with a cross, and something to tell you
    rig.part("far", leg(14, -4, 32, GUNMETAL), pivot=(14, -36))
    rig.part("near", leg(-24, 0, 32, STEEL), pivot=(-24, -32))
    rig.part("hull",
             bar(-66, -136, 100, 88, LOW, 3) + bar(-66, -136, 100, 16, GUNMETAL, 3) +
             bar(-56, -122, 108, 94, HULL, 3) + bar(-56, -122, 108, 26, DECK, 3) +
             groove("-45,-109 -12,-109", 5, LOW) + bar(-16, -88, 58, 24, GLASS, 2) +
             plate("-36,-89 -20,-58 -52,-58", AMBER) + groove("-36,-77 -36,-70", 4) + groove("-36,-64 -36,-63.5", 4) +
             bar(-46, -50, 34, 14, PAPER, 2),
             eye(-9, -83, 18, 14, 4) + eye(17, -83, 18, 14, 4))
    rig.part("cross", bar(22, -126, 34, 32, ORANGE, 3) + cross(39, -110, 7), pivot=(39, -110))
    rig.part("horn",
             bar(12, -55, 26, 20, GUNMETAL) + plate("34,-54 78,-72 78,-18 34,-36", STEEL) +
             plate("54,-62 65,-67 65,-23 54,-28", AMBER) + ellipse(79, -45, 9, 28, PAPER) + ellipse(81, -45, 4, 18, GLASS),
             pivot=(20, -45))

with Rig("popup_small") as rig:  # the same in small print
    rig.part("far", leg(9, -3, 22, GUNMETAL, 4, 20), pivot=(9, -25))
    rig.part("near", leg(-15, 0, 22, STEEL, 4, 20), pivot=(-15, -22))
    rig.part("hull", bar(-38, -82, 72, 62, HULL, 3) + bar(-38, -82, 72, 19, DECK, 3) + bar(-18, -58, 44, 19, GLASS, 2),
             eye(-13, -54, 14, 11, 3) + eye(7, -54, 14, 11, 3))
    rig.part("cross", bar(13, -87, 25, 24, ORANGE, 3) + cross(25.5, -75, 4.5), pivot=(25, -75))
    rig.part("horn", plate("20,-34 52,-46 52,-12 20,-24", STEEL) + ellipse(53, -29, 6, 18, AMBER), pivot=(20, -29))

with Rig("wisp") as rig:  # an hourglass with a tail
    def tail(sway):
        return (shape(f"M24,-56 Q26,-14 -14,{-12 + sway} Q-50,{-10 + sway} -76,{-42 - sway * 2} "
                      f"Q-48,{-30 - sway} -34,-42 Q-26,-48 -26,-58 Z", HULL) +
                shape(f"M14,-26 Q4,-14 -14,{-12 + sway} Q-50,{-10 + sway} -76,{-42 - sway * 2} Q-36,{-14 + sway} 14,-26 Z", LOW) +
                bar(-94, -62 - sway * 3, 13, 13, DECK, 1))

    def glass(left):
        """How much of the sand is still above, from 0 to 1. Empty and turned over, it is full again."""
        def heap(side, share, fill=AMBER):
            return paint(f"-3,{-94 + side * 2} 3,{-94 + side * 2} {4 + 20 * share},{-94 + side * 26 * share} "
                         f"{-4 - 20 * share},{-94 + side * 26 * share}", fill)
        fallen = (1 - left) * 26
        return (shape("M-29,-130 L29,-130 Q30,-106 6,-94 Q30,-82 29,-58 L-29,-58 Q-30,-82 -6,-94 Q-30,-106 -29,-130 Z", DECK) +
                (heap(-1, left) if left else "") + (groove("0,-94 0,-64", 4, AMBER) if 0 < left < 1 else "") +
                (paint(f"-26,-60 -23,{-60 - fallen * .45} 0,{-60 - fallen} 23,{-60 - fallen * .45} 26,-60", AMBER) if left < 1 else "") +
                bar(-40, -132, 9, 76, LOW, 1) + bar(31, -132, 9, 76, LOW, 1) +
                bar(-46, -142, 92, 15, HULL) + bar(-46, -61, 92, 15, HULL))

    rig.part("tail_0", tail(0), pivot=(0, -52))
    rig.frame("tail_1", tail(5), pivot=(0, -52))
    rig.frame("tail_2", tail(-4), pivot=(0, -52))
    rig.part("glass_1", glass(.7), pivot=(0, -94))
    for number, left in ((0, 1), (2, .4), (3, 0)):
        rig.frame(f"glass_{number}", glass(left), pivot=(0, -94))
    rig.part("hull", shape("M-32,-142 Q-32,-176 4,-176 Q38,-174 40,-142 Z", HULL) +
             shape("M-20,-168 Q2,-184 27,-168 Q4,-171 -20,-168 Z", DECK) + plate("-8,-164 35,-162 39,-146 -8,-146", GLASS),
             eye(-3, -160, 15, 11, 4) + eye(18, -159, 15, 10, 3))

with Rig("backup") as rig:  # a disk, with a shutter for a mouth
    rig.part("far", leg(20, -4, 32, GUNMETAL), pivot=(20, -36))
    rig.part("near", leg(-20, 0, 32, STEEL), pivot=(-20, -32))
    rig.part("lamp", rod("M-36,-134 L-36,-156", GUNMETAL, 5) + bar(-49, -180, 26, 26, GLASS, 6),
             bar(-44, -175, 16, 16, LAMP, 3) + bar(-40, -172, 7, 7, LAMP_CORE, 1), pivot=(-36, -136))
    rig.part("hull",
             plate("-62,-134 -54,-142 -54,-28 -62,-34", LOW) + plate("-54,-142 56,-142 56,-44 40,-28 -54,-28", HULL) +
             bar(-36, -142, 76, 58, PAPER, 2) + bar(-36, -142, 76, 13, AMBER, 2) + bar(-16, -123, 52, 20, GLASS, 2) +
             groove("-27,-93 -19,-96 -13,-91 -5,-96 2,-92 20,-93", 3.5, GUNMETAL) + bar(43, -134, 9, 11, GLASS, 1) +
             bar(-44, -72, 78, 44, LOW, 2) + bar(-8, -67, 38, 35, GLASS, 2),
             eye(-10, -119, 16, 12, 0) + eye(14, -119, 16, 12, 0))
    rig.part("shutter", bar(-18, -73, 52, 46, STEEL, 2) + bar(-9, -65, 13, 30, IRON, 2), pivot=(8, -50))

with Rig("firewall") as rig:  # bricks, a stove door and a chimney
    def course(y, left, right, first, odd=None):
        edges = [left] + list(range(left + first, right - 14, 58)) + [right]
        return "".join(bar(x, y, end - x, 31, AMBER if i == odd else LOW if y > -70 or (i * 2 + y) % 5 == 0 else HULL, 3)
                       for i, (x, end) in enumerate(zip(edges, edges[1:])))

    rig.part("far", leg(64, -4, 36, GUNMETAL, 20, 66), pivot=(64, -40))
    rig.part("near", leg(-72, 0, 36, STEEL, 20, 66), pivot=(-72, -36))
    for phase in range(3):
        rng = Random(phase)
        flames = "".join(flame(x, -168, 24, rng.uniform(52, 78), rng.uniform(-12, 12)) for x in (-44, 0, 44, 88))
        (rig.frame if phase else rig.part)(f"flames_{phase}", "", flames, pivot=(0, -168))
    rig.part("hull",
             bar(-116, -204, 40, 50, LOW) + bar(-123, -216, 54, 17, DECK) +
             course(-59, -145, 145, 58) + course(-90, -145, 145, 29, 1) + course(-121, -145, 145, 58) +
             course(-152, -145, 145, 29) + "".join(bar(x, -170, 58, 19, DECK, 3) for x in range(-145, 145, 58)) +
             bar(10, -143, 112, 29, GLASS, 3) + bar(22, -100, 88, 56, GLASS, 8),
             eye(19, -137, 38, 17, 8) + eye(74, -137, 38, 17, 8) + flame(50, -50, 17, 34, 3) + flame(82, -50, 17, 38, -4))
    rig.part("door", bar(16, -105, 100, 64, GUNMETAL, 8) + "".join(bar(x, -92, 11, 34, GLASS, 2) for x in (30, 51, 72, 93)),
             "".join(bar(x + 2, -80, 7, 20, ORANGE, 1) for x in (30, 51, 72, 93)), pivot=(66, -43))

with Rig("watchdog") as rig:  # an alarm clock with jaws
    def paw(x, y, fill, thigh):
        return (rod(f"M{x},{y - 58} L{x - 12},{y - 30} L{x},{y - 10}", thigh, 13) +
                shape(f"M{x - 13},{y} L{x - 11},{y - 17} Q{x + 24},{y - 22} {x + 26},{y} Z", fill))

    def bell(x, y, lean):
        return (rod(f"M{x - lean},{y + 20} L{x},{y}", STEEL, 6) + circle(x + lean * 1.4, y - 30, 6, STEEL) +
                shape(f"M{x - 30},{y - lean} Q{x - 24 + lean * 2},{y - 32 - lean} {x + lean * 1.4},{y - 28} "
                      f"Q{x + 24 + lean * 2},{y - 32 + lean} {x + 30},{y + lean} Z", AMBER))

    rig.part("hind", paw(-28, -5, GUNMETAL, IRON) + paw(-50, 0, STEEL, LOW), pivot=(-40, -58))
    rig.part("fore", paw(42, -5, GUNMETAL, IRON) + paw(18, 0, STEEL, LOW), pivot=(28, -58))
    rig.part("key", rod("M-70,-104 L-98,-112", BRASS, 8) + ellipse(-110, -130, 13, 16, AMBER) + ellipse(-103, -98, 13, 16, AMBER) +
             circle(-110, -131, 4, GLASS) + circle(-103, -97, 4, GLASS), pivot=(-72, -104))
    rig.part("bells", rod("M-10,-168 L-10,-196", STEEL, 5) + bar(-21, -206, 22, 13, GUNMETAL) + bell(-52, -172, -10) + bell(32, -172, 10),
             pivot=(-10, -130))
    rig.part("jaw", plate("20,-104 84,-92 84,-64 20,-64", WINE) + teeth((62, 84), -70, -90) + teeth((106,), -68, -100, 10) +
             shape("M10,-76 L120,-72 Q120,-42 88,-40 L30,-42 Q10,-50 10,-76 Z", LOW), pivot=(24, -72))
    rig.part("hull",
             circle(-10, -108, 68, HULL) + shape("M-70,-78 Q-10,-44 50,-78 Q32,-40 -10,-40 Q-52,-40 -70,-78 Z", LOW) +
             circle(-18, -110, 45, PAPER) +
             "".join(line([at(i * pi / 2, 32, -18, -110), at(i * pi / 2, 39, -18, -110)], IRON, 5) for i in range(4)) +
             groove("-18,-110 -36,-122", 6) + teeth((72, 94), -94, -76) +
             shape("M30,-146 Q60,-150 70,-126 L108,-122 Q118,-108 112,-90 L34,-88 Q40,-118 30,-146 Z", HULL) +
             plate("70,-126 108,-122 110,-114 72,-116", DECK) + bar(98, -130, 23, 19, IRON, 6) +
             plate("34,-143 68,-131 68,-114 37,-116", GLASS),
             eye(40, -135, 24, 16, 8))
    rig.part("hand", plate("-23,-108 -18,-148 -13,-108", WINE) + circle(-18, -110, 6, AMBER), pivot=(-18, -110))

with Rig("compiler") as rig:  # a mincer: pages go in at the top, and a line comes out
    def page(x, y, lean):
        return (plate(f"{x},{y + 56} {x + lean},{y} {x + 40 + lean},{y + lean * .5} {x + 40},{y + 56}", PAPER) +
                "".join(groove(f"{x + lean * .8 + indent},{y + row + lean * .2} {x + lean * .7 + 30},{y + row + lean * .4}", 3.5, GUNMETAL)
                        for row, indent in ((11, 8), (20, 16), (29, 16))))

    rig.part("far", leg(36, -5, 36, GUNMETAL, 14, 46), pivot=(36, -40))
    rig.part("near", leg(-42, 0, 36, STEEL, 14, 46), pivot=(-42, -36))
    rig.part("pages", page(-62, -238, -12) + page(-22, -244, 10), pivot=(-20, -190))
    rig.part("crank", rod("M-80,-92 L-102,-92 L-102,-134 L-112,-134", STEEL, 7) + bar(-138, -143, 30, 18, AMBER, 6), pivot=(-84, -92))
    rig.part("hull",
             plate("-76,-198 36,-198 4,-156 -44,-156", STEEL) + bar(-82, -206, 124, 13, GUNMETAL) +
             bar(-88, -164, 164, 134, HULL, 16) + plate("-88,-58 76,-58 76,-46 60,-30 -72,-30 -88,-46", LOW) +
             plate("-88,-148 -72,-164 60,-164 76,-148", DECK) + bar(-79, -143, 146, 30, GLASS, 3) +
             "".join(groove(f"-72,{y} -48,{y}", 5) for y in (-96, -84, -72)) + plate("-36,-113 -24,-113 -24,-58 -36,-58", AMBER) +
             rod("M50,-164 L50,-176", GUNMETAL, 9) + bar(40, -198, 46, 26, HULL) + bar(52, -193, 36, 17, GLASS, 2),
             eye(57, -190, 26, 11, 4))
    for done in range(1, 9):
        blocks = "".join(bar(-73 + 17 * i, -137, 14, 18, EYE_CORE if done == 8 else AMBER, 1) for i in range(done))
        (rig.part if done == 5 else rig.frame)(f"bar_{done}", "", blocks)
    rig.part("barrel",
             bar(20, -87, 104, 26, STEEL, 2) + "".join(bar(x, -92, 11, 36, LOW, 2) for x in (46, 66, 86)) +
             bar(112, -97, 24, 46, AMBER, 5) + bar(133, -89, 9, 30, IRON, 2) + circle(16, -74, 25, GUNMETAL) + circle(16, -74, 9, STEEL),
             pivot=(16, -74))

# ---- What they shoot and leave

cut_out("shot_spinner", "", "".join(circle(*at(i * pi / 4, 34), 2.5 + i * .7, EYE) for i in range(1, 8)))

for phase in range(3):  # seen from above, as large as what it stops; the flames lick outwards
    rng = Random(phase + 7)
    tongues = "".join(flame(8, y, 27, rng.uniform(58, 84), rng.uniform(-14, 14), lies=True) for y in range(-160, 161, 40))
    cut_out(f"shot_firewall_{phase}",
            "".join(bar(x, y, 28, min(64, 192 - y), WINE if (y // 32 + x) % 3 else EYE, 3)
                    for x, start in ((-50, -192), (-22, -160)) for y in range(start, 160, 64)) +
            bar(-22, -192, 28, 32, WINE, 3) + bar(-22, 160, 28, 32, WINE, 3),
            tongues)

cut_out("fx_mainspring", rod("M-58,-6 Q-56,22 0,20 Q60,14 52,-16", BRASS, 6) + rod("M-50,-30 Q-50,-2 0,-4 Q52,-10 46,-38", AMBER, 6) +
        rod("M-58,-6 Q-74,-4 -72,-20", BRASS, 6))

save("fx_leash", (0, -48, 48, 96), "".join(line([(-12, 12), (12, -12), (36, 12), (60, -12)], color, width) for color, width in ((INK, 14), (AMBER, 7))))
cut_out("fx_caret", "", "".join(bar(-3 - rim, -112, 6 + 2 * rim, 112, color, 1) + "".join(bar(-20 - rim, y - 3 - rim, 40 + 2 * rim, 6 + 2 * rim, color, 2) for y in (-112, 0))
                               for rim, color in ((5, EYE), (0, EYE_CORE))))

cut_out("fx_wreck_pixel", bar(-8, -8, 16, 16, DECK, 1))
cut_out("fx_wreck_pixels", plate("-18,-16 0,-16 0,0 18,0 18,16 -18,16", HULL))
cut_out("fx_wreck_key", bar(-17, -16, 34, 32, STEEL) + bar(-12, -15, 24, 22, PAPER, 3) + cross(0, -4, 4))
cut_out("fx_wreck_brick", bar(-25, -14, 50, 28, HULL, 3))
