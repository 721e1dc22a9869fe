"""The staff of the empty terminal, still on duty."""
from plates import AMBER, FIRE, GLASS, GUNMETAL, IRON, STEEL, WINE, YELLOW, bar, groove, plate
from rig import EYE, EYE_CORE, LAMP, LAMP_CORE, Rig, cut_out, eye, paint, shape
from svg import at, circle, ellipse, rod

HULL, LOW, DECK = "#ffa648", "#d87a34", "#ffd9a0"  # much lighter than the floor, for those who can't tell the hues
NAVY, NAVY_TOP, PALE, TEAL, PLUM = "#5c80cc", "#8cacec", "#c3cddc", "#4f9a94", "#8a5aa8"


def wheel(x, y, radius, tyre=IRON):
    return circle(x, y, radius, tyre) + circle(x, y, radius * .42, STEEL, ' stroke-width="3"')


def shoe(x, y, length, fill):
    return shape(f"M{x},{y} L{x},{y - 12} L{x + length * .5},{y - 13} Q{x + length},{y - 12} {x + length},{y} Z", fill)


with Rig("sweeper") as rig:  # the hall's own, gone bad: a disc behind a dustpan
    def brush(x, y, fill):
        return (plate(f"{x - 17},{y - 17} {x + 17},{y - 17} {x + 26},{y} {x - 26},{y}", fill) +
                "".join(groove(f"{x + dx * .7},{y - 12} {x + dx},{y}") for dx in (-14, 0, 14)))

    rig.part("duster", rod("M-46,-48 L-62,-78", STEEL, 6) +
             shape("M-60,-74 Q-88,-76 -96,-100 Q-82,-98 -78,-94 Q-88,-110 -80,-124 Q-70,-116 -67,-106 "
                   "Q-62,-120 -48,-122 Q-42,-94 -60,-74 Z", PLUM) + bar(-69, -82, 17, 11, AMBER, 3), pivot=(-46, -48))
    rig.part("brush", brush(-30, 0, AMBER), pivot=(-30, -17))
    rig.frame("brush_far", brush(24, -3, "#b98a30"), pivot=(24, -20))
    rig.part("hull",
             shape("M-62,-50 L62,-50 L62,-28 Q40,-12 0,-12 Q-40,-12 -62,-28 Z", LOW) +
             shape("M-62,-46 Q-62,-76 0,-76 Q62,-76 62,-46 Q40,-30 0,-30 Q-40,-30 -62,-46 Z", HULL) +
             shape("M-34,-62 Q-32,-98 4,-98 Q40,-98 44,-62 Q6,-50 -34,-62 Z", HULL) +
             shape("M-22,-88 Q-12,-98 4,-98 Q20,-98 31,-88 Q4,-91 -22,-88 Z", DECK) +
             plate("-2,-86 38,-79 42,-64 0,-63", GLASS) +
             "".join(groove(f"{x},{y} {x},{y + 9}") for x, y in ((-48, -34), (-37, -30), (-26, -27))),
             eye(7, -81, 28, 12, 5))
    rig.part("pan",
             plate("50,-54 62,-52 104,-8 104,-1 50,-4", STEEL) + plate("84,-29 104,-8 104,-1 84,-2", PALE) +
             plate("60,-45 70,-42 70,-4 60,-5", IRON) + circle(48, -36, 10, GUNMETAL), pivot=(48, -36))

with Rig("inspector") as rig:  # cap, moustache and a ticket punch
    rig.part("far", rod("M10,-36 L10,-14", IRON, 8) + shoe(2, -4, 30, IRON), pivot=(10, -36))
    rig.part("near", rod("M-12,-34 L-12,-10", GUNMETAL, 8) + shoe(-21, 0, 32, GUNMETAL), pivot=(-12, -34))
    rig.part("hull",
             shape("M-26,-84 L24,-84 Q38,-60 36,-28 L-38,-28 Q-38,-60 -26,-84 Z", HULL) +
             plate("-38,-42 36,-42 36,-28 -38,-28", LOW) + rod("M16,-82 L-30,-46", NAVY, 5) +
             bar(-54, -58, 30, 26, NAVY) + bar(-47, -68, 15, 13, PALE, 1) +
             circle(22, -66, 4, AMBER, ' stroke-width="2.5"') + circle(24, -52, 4, AMBER, ' stroke-width="2.5"'))
    rig.part("head",
             bar(-26, -122, 58, 42, HULL, 10) + plate("-4,-115 34,-115 34,-99 -4,-99", GLASS) +
             shape("M16,-98 Q2,-100 -4,-84 Q10,-84 17,-91 Q26,-84 42,-86 Q34,-100 16,-98 Z", PALE),
             eye(3, -112, 26, 9, 2), pivot=(0, -82))
    rig.part("cap",
             shape("M-28,-128 L-38,-146 Q4,-160 44,-154 L33,-128 Z", NAVY) +
             shape("M-38,-146 Q4,-160 44,-154 L41,-147 Q2,-150 -34,-140 Z", NAVY_TOP) +
             bar(-29, -131, 63, 12, AMBER, 2) + shape("M8,-123 L36,-123 Q52,-121 56,-112 L12,-116 Z", IRON) +
             circle(22, -139, 6, AMBER, ' stroke-width="3"'), pivot=(-26, -120))
    rig.part("punch",
             rod("M-2,-62 L24,-60", LOW, 11) + plate("26,-72 92,-72 96,-64 26,-62", STEEL) +
             plate("26,-58 84,-59 84,-51 40,-48", GUNMETAL) + plate("70,-66 108,-69 109,-55 71,-53", AMBER) +
             circle(98, -62, 3, GLASS, ' stroke="none"') + plate("26,-72 92,-72 94,-65 26,-63", STEEL) +
             circle(34, -61, 11, IRON) + circle(-2, -62, 12, HULL), pivot=(-2, -62))


def suitcase(x, y, width, height, fill):
    """Its lower left corner stands at (x, y)."""
    middle, top = x + width / 2, y - height
    return (rod(f"M{middle - 9},{top} L{middle - 7},{top - 6} L{middle + 7},{top - 6} L{middle + 9},{top}", IRON, 3) +
            bar(x, top, width, height, fill, 5) +
            "".join(bar(x + width * part - 4, top, 8, height, AMBER, 1) for part in (.22, .78)))


with Rig("cart") as rig:  # a stack that shrinks
    rig.part("wheel", wheel(-36, -14, 14) + groove("-36,-26 -36,-20"), pivot=(-36, -14))
    rig.part("low", suitcase(-50, -46, 74, 32, TEAL), pivot=(-13, -46))
    rig.part("middle", suitcase(-44, -78, 60, 28, PLUM), pivot=(-14, -78))
    rig.part("high", suitcase(-42, -106, 46, 24, NAVY_TOP), pivot=(-19, -106))
    rig.part("hull",
             rod("M-58,-40 L-62,-104 L-78,-108", STEEL, 6) + bar(-90, -115, 20, 13, IRON) +
             shape("M26,-44 L26,-84 Q28,-92 40,-92 Q66,-88 74,-44 Z", HULL) +
             shape("M26,-82 Q28,-92 40,-92 Q52,-90 58,-81 Z", DECK) + plate("36,-76 63,-72 69,-55 36,-55", GLASS) +
             bar(-66, -48, 144, 26, HULL, 7) + plate("-66,-31 78,-31 72,-20 -60,-20", LOW) +
             "".join(paint(f"{x},-45 {x + 9},-45 {x + 2},-33 {x - 7},-33", IRON) for x in (-44, -26, -8)),
             eye(41, -71, 21, 11, 3))
cut_out("shot_suitcase", suitcase(-30, 12, 60, 40, HULL) + rod("M22,-28 Q30,-44 40,-40", PALE, 2),
        circle(0, -8, 11, EYE) + circle(0, -8, 5.5, EYE_CORE) + circle(42, -40, 6, YELLOW))

with Rig("signal") as rig:  # a pole with three lights
    def lights(lit):
        """From the top: stop, wait, go."""
        colors = ((EYE, EYE_CORE), (YELLOW, "#fff6d8"), (LAMP, LAMP_CORE))
        y = -158 + lit * 31
        return bar(-9, y, 28, 20, colors[lit][0], 4) + bar(1, y + 5, 14, 10, colors[lit][1], 2)

    head = (bar(-26, -170, 56, 106, HULL, 9) + plate("-26,-161 -17,-170 -14,-170 -14,-64 -17,-64 -26,-73", LOW) +
            shape("M-22,-170 Q2,-190 26,-170 Z", DECK) +
            "".join(bar(-12, y - 2, 34, 24, GLASS, 5) + plate(f"-12,{y - 6} 40,{y - 6} 46,{y + 3} -12,{y - 1}", IRON)
                    for y in (-158, -127, -96)))
    rig.part("far", rod("M4,-30 L14,-14", IRON, 6) + shoe(6, -4, 28, IRON), pivot=(4, -30))
    rig.part("near", rod("M-4,-28 L-14,-10", GUNMETAL, 6) + shoe(-24, 0, 30, GUNMETAL), pivot=(-4, -28))
    rig.part("paddle", rod("M-20,-84 L-50,-92", GUNMETAL, 6) + circle(-64, -96, 17, PALE) + circle(-64, -96, 10, TEAL),
             pivot=(-20, -84))
    rig.part("hull", bar(-8, -70, 18, 40, PALE, 2) + paint("-6,-58 8,-64 8,-54 -6,-48", IRON) +
             shape("M-22,-22 Q-20,-42 1,-42 Q22,-42 24,-22 Z", HULL))
    rig.part("head_0", head, lights(0), pivot=(1, -64))
    for light in (1, 2):
        rig.frame(f"head_{light}", head, lights(light), pivot=(1, -64))

with Rig("ironball") as rig:  # somebody small in a shell that is not
    def around(angle, radius):
        return "{:.1f},{:.1f}".format(*at(angle, radius, 0, -96))

    studs = "".join(plate(f"{around(a - .17, 82)} {around(a - .09, 104)} {around(a + .09, 104)} {around(a + .17, 82)}", STEEL)
                    for a in (i * .7854 + .39 for i in range(8)))
    segments = "".join(
        shape(f"M{around(a, 48)} L{around(a, 88)} Q{around(a + .5236, 101)} {around(a + 1.047, 88)} L{around(a + 1.047, 48)} Z", fill) +
        circle(*at(a + .5236, 70, 0, -96), 5, IRON, ' stroke-width="2"')
        for a, fill in zip((i * 1.047 for i in range(6)), (HULL, LOW) * 3))
    rig.frame("far", rod("M12,-52 L22,-32 L12,-12", IRON, 5) + shoe(4, -4, 28, IRON), pivot=(12, -52))
    rig.frame("near", rod("M-12,-50 L-2,-30 L-12,-8", GUNMETAL, 5) + shoe(-21, 0, 30, GUNMETAL), pivot=(-12, -50))
    rig.frame("bare",
              rod("M-34,-92 L-58,-104 L-62,-128", GUNMETAL, 5) + circle(-62, -133, 8, STEEL) +
              rod("M34,-92 L58,-102 L64,-126", GUNMETAL, 5) + circle(65, -131, 8, STEEL) +
              circle(0, -90, 42, DECK) + shape("M-39,-74 L39,-74 Q30,-46 0,-46 Q-30,-46 -39,-74 Z", PALE) +
              "".join(circle(x, y, 4, WINE, ' stroke="none"') for x, y in ((-22, -65), (-6, -57), (8, -66), (22, -62))) +
              bar(-16, -116, 52, 28, GLASS, 6), eye(-9, -111, 15, 18) + eye(14, -111, 15, 18), pivot=(0, -90))
    rig.part("shell", studs + segments, pivot=(0, -96))
    rig.part("hatch", circle(0, -96, 52, GUNMETAL) + circle(0, -96, 41, STEEL) +
             plate("-24,-114 44,-108 44,-84 -24,-84", GLASS) + plate("-30,-124 48,-114 47,-105 -30,-112", IRON) +
             "".join(groove(f"{x},-76 {x},-65") for x in (-6, 6, 18)), eye(-8, -106, 44, 16, 5), pivot=(0, -96))
cut_out("enemy_ironball_piece", shape("M-22,16 L-42,-16 Q0,-40 42,-16 L22,16 Z", HULL) + plate("-14,-26 -8,-46 8,-46 14,-26", STEEL))

with Rig("firedog") as rig:  # an extinguisher on four legs
    def legs(xs, y, fill):
        return "".join(rod(f"M{x},-62 L{x - 12},-36 L{x},{y - 12}", fill, 10) + shoe(x - 11, y, 34, fill) for x in xs)

    rig.part("far_hind", legs((-36,), -6, IRON), pivot=(-36, -62))
    rig.part("far_fore", legs((52,), -6, IRON), pivot=(52, -62))
    rig.part("tail", rod("M-80,-98 Q-112,-104 -106,-142", IRON, 8) + plate("-116,-164 -94,-162 -100,-138 -112,-139", STEEL),
             pivot=(-80, -98))
    rig.part("hull",
             shape("M-62,-128 L38,-128 Q70,-124 72,-90 Q70,-54 38,-50 L-62,-50 Q-86,-54 -86,-90 Q-86,-124 -62,-128 Z", HULL) +
             shape("M-83,-70 L68,-70 Q60,-52 38,-50 L-62,-50 Q-78,-52 -83,-70 Z", LOW) +
             shape("M-78,-117 Q-72,-127 -62,-128 L38,-128 Q52,-126 60,-117 Z", DECK) + bar(-68, -130, 13, 82, IRON, 2) +
             bar(-40, -110, 50, 36, PALE) + shape("M-15,-105 Q-1,-92 -6,-83 Q-15,-75 -24,-83 Q-27,-91 -19,-95 Z", FIRE) +
             plate("34,-124 58,-138 78,-104 62,-84", NAVY) + circle(66, -84, 11, PALE) + groove("66,-84 71,-89"))
    rig.part("near_hind", legs((-54,), 0, GUNMETAL) + circle(-54, -64, 13, STEEL), pivot=(-54, -62))
    rig.part("near_fore", legs((32,), 0, GUNMETAL) + circle(32, -64, 13, STEEL), pivot=(32, -62))
    rig.part("pin", rod("M44,-156 L30,-162", STEEL, 3) + rod("M30,-162 Q26,-180 12,-174 Q2,-164 12,-154 Q24,-150 30,-162", AMBER, 4),
             pivot=(30, -162))
    rig.part("head",
             plate("58,-168 22,-206 38,-210 78,-170", IRON) + plate("74,-168 56,-214 72,-214 92,-168", GUNMETAL) +
             bar(44, -174, 62, 54, HULL, 13) + plate("50,-167 57,-174 93,-174 100,-167", DECK) +
             plate("70,-162 106,-155 106,-140 70,-140", GLASS) + plate("92,-140 132,-146 132,-112 92,-120", STEEL) +
             ellipse(134, -129, 7, 19, IRON), eye(76, -158, 25, 13, 5), pivot=(62, -124))
