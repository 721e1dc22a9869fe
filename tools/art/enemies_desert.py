"""What lives in the scrapyard, and the Pilferer, who lives off it."""
from plates import AMBER, FIRE, GLASS, GUNMETAL, IRON, ORANGE, STEEL, WINE, WOOD, WOOD_DARK, YELLOW
from plates import bar, groove, plate
from rig import BLADE, LAMP, LAMP_CORE, Rig, bolt, boot, eye, paint, shape
from svg import circle, ellipse, rod

HULL, LOW, DECK = "#5843b8", "#372c7c", "#8069dc"
RUST = "#b5622f"


def teeth(xs, root, tip, half=9):
    return "".join(plate(f"{x - half},{root} {x + 1},{tip} {x + half},{root}", BLADE) for x in xs)


with Rig("mite") as rig:  # a mantrap on feet
    def leg(x, y, fill):
        return rod(f"M{x},{y - 26} L{x - 8},{y - 16} L{x},{y - 8}", IRON, 6) + boot(x - 10, y, 34, fill)

    rig.part("far", leg(14, -4, GUNMETAL), pivot=(14, -30))
    rig.part("chain", rod("M-46,-50 L-62,-44", GUNMETAL, 5) +
             rod("M-62,-44 Q-66,-58 -78,-54 Q-88,-48 -82,-37 Q-72,-28 -62,-44", STEEL, 4), pivot=(-46, -50))
    rig.part("near", leg(-16, 0, STEEL), pivot=(-16, -26))
    rig.part("hull",
             shape("M-34,-52 Q-34,-80 -14,-76 Q4,-70 12,-52 Z", WINE) +
             teeth((2, 22, 42), -50, -71) +
             shape("M-46,-54 L58,-54 Q56,-24 12,-21 L-22,-21 Q-46,-26 -46,-54 Z", HULL) +
             shape("M-41,-35 L49,-35 Q36,-23 12,-21 L-22,-21 Q-35,-24 -41,-35 Z", LOW) +
             bar(-48, -57, 110, 10, GUNMETAL, 3))
    rig.part("jaw",
             teeth((12, 32, 52), -68, -48) +
             shape("M-44,-66 Q-40,-106 6,-106 Q52,-104 66,-68 Z", HULL) +
             shape("M-28,-96 Q-14,-106 6,-106 Q28,-105 42,-97 Q6,-100 -28,-96 Z", DECK) +
             plate("-24,-98 -10,-104 -12,-68 -28,-68", AMBER) +
             plate("10,-95 46,-89 52,-77 12,-77", GLASS) +
             bar(-46, -73, 116, 10, GUNMETAL, 3) + circle(-40, -60, 14, AMBER) + bolt(-40, -60, 5, IRON),
             eye(18, -91, 28, 11, 5), pivot=(-40, -60))

with Rig("crawler") as rig:  # treads and a long barrel
    def treads(phase):
        cleats = "".join(groove(f"{x},-42 {x},-37") + groove(f"{-x},-5 {-x},0")
                         for x in range(-44 + phase * 6, 48, 18))
        return (shape("M-50,-42 L50,-42 Q72,-40 68,-20 Q62,0 44,0 L-44,0 Q-62,0 -68,-20 Q-72,-40 -50,-42 Z", GUNMETAL) +
                cleats + shape("M-48,-35 L48,-35 Q62,-33 59,-20 Q55,-7 42,-7 L-42,-7 Q-55,-7 -59,-20 Q-62,-33 -48,-35 Z", GLASS) +
                "".join(circle(x, -21, 12, STEEL) + bolt(x + (4, -2, -2)[phase], -21 + (0, 4, -4)[phase], 1.5, IRON)
                        for x in (-42, -14, 14, 42)))

    rig.part("scope", rod("M-14,-84 L-14,-112", GUNMETAL, 9) +
             plate("-28,-124 -20,-132 18,-130 22,-106 -28,-106", HULL) +
             plate("-8,-125 26,-124 24,-108 -8,-110", GLASS) + plate("-14,-134 32,-131 30,-123 -14,-126", DECK),
             eye(-2, -121, 22, 9, 2), pivot=(-14, -84))
    rig.part("treads_0", treads(0))
    for phase in (1, 2):
        rig.frame(f"treads_{phase}", treads(phase))
    rig.part("hull",
             rod("M-46,-56 L-60,-62 L-62,-84", RUST, 8) +
             shape("M-50,-46 Q-50,-94 -6,-94 Q40,-94 46,-46 Z", HULL) +
             shape("M-36,-83 Q-24,-94 -6,-94 Q14,-94 27,-83 Q-4,-87 -36,-83 Z", DECK) +
             plate("-40,-78 -28,-84 -30,-48 -44,-48", AMBER) +
             plate("-68,-38 -58,-52 56,-52 72,-38 66,-33 -64,-33", LOW) + bolt(-48, -43, 3) + bolt(50, -43, 3))
    rig.part("barrel",
             bar(8, -73, 76, 16, STEEL, 2) + bar(8, -77, 30, 24, GUNMETAL) + bar(52, -75, 9, 20, AMBER, 2) +
             plate("78,-75 98,-80 98,-50 78,-55", IRON) + circle(2, -65, 17, LOW) + bolt(2, -65, 6),
             pivot=(2, -65))

with Rig("stilt") as rig:  # a mortar on legs twice its body
    def stilt(x, y, knee, fill, joint):
        return (rod(f"M{x},-134 L{x + knee},-80", joint, 9) + rod(f"M{x + knee},-80 L{x + knee * .4},{y - 10}", fill, 6) +
                circle(x + knee, -80, 10, AMBER if fill == STEEL else RUST) +
                plate(f"{x + knee * .4 - 16},{y} {x + knee * .4 - 4},{y - 15} {x + knee * .4 + 6},{y - 15} "
                      f"{x + knee * .4 + 22},{y}", joint))

    rig.part("far", stilt(14, -5, 22, GUNMETAL, LOW), pivot=(14, -134))
    rig.part("tube",
             plate("-24,-166 -22,-222 12,-222 10,-166", GUNMETAL) + bar(-26, -204, 39, 11, AMBER, 2) +
             plate("-22,-218 -31,-238 21,-238 12,-218", STEEL) + ellipse(-5, -238, 26, 8, GLASS),
             pivot=(-6, -166))
    rig.part("near", stilt(-14, 0, -24, STEEL, HULL), pivot=(-14, -134))
    rig.part("hull",
             shape("M-46,-150 Q-46,-186 -4,-186 Q34,-186 44,-160 L62,-148 L42,-138 Q30,-120 -4,-120 Q-46,-120 -46,-150 Z", HULL) +
             shape("M-44,-140 L44,-140 Q30,-120 -4,-120 Q-38,-120 -44,-140 Z", LOW) +
             shape("M-34,-176 Q-22,-186 -4,-186 Q16,-186 29,-177 Q-2,-180 -34,-176 Z", DECK) +
             plate("42,-162 70,-147 42,-138", AMBER) + plate("4,-170 36,-166 38,-148 4,-148", GLASS) +
             circle(-20, -150, 11, GUNMETAL) + bolt(-20, -150, 3),
             eye(10, -165, 23, 12, 5))

with Rig("hornet") as rig:  # it hangs in the air, and its shadow lies on the ground
    def wings(is_up):
        reach = ((-52, -150), (-8, -158)) if is_up else ((-70, -122), (-44, -140))
        return "".join(shape(f"M-2,-100 Q{x - 22},{y + 26} {x},{y} Q{x + 30},{y - 2} -2,-100 Z", fill)
                       for (x, y), fill in zip(reach[::-1], (STEEL, BLADE)))

    def gun(x, y, fill):
        return bar(x, y - 6, 50, 12, fill, 2) + bar(x + 42, y - 8, 13, 16, IRON, 2) + bar(x - 8, y - 10, 26, 20, LOW)

    rig.part("wings_0", wings(True), pivot=(-2, -100))
    rig.frame("wings_1", wings(False), pivot=(-2, -100))
    rig.part("tail",
             plate("-66,-58 -88,-28 -54,-46", BLADE) +
             shape("M-16,-88 Q-46,-108 -66,-84 Q-78,-64 -64,-46 Q-30,-44 -14,-70 Z", AMBER) +
             shape("M-34,-96 L-48,-96 Q-44,-70 -34,-53 L-24,-60 Q-32,-76 -34,-96 Z", LOW) +
             shape("M-60,-90 L-68,-80 Q-62,-60 -54,-47 L-44,-49 Q-56,-68 -60,-90 Z", LOW), pivot=(-16, -80))
    rig.part("hull",
             shape("M-24,-82 Q-22,-108 4,-106 Q24,-104 26,-82 Q22,-58 0,-58 Q-22,-60 -24,-82 Z", HULL) +
             shape("M-21,-72 L23,-72 Q16,-58 0,-58 Q-15,-59 -21,-72 Z", LOW) +
             rod("M34,-104 Q40,-124 58,-124", IRON, 4) +
             plate("14,-98 28,-110 50,-104 62,-84 50,-66 22,-70", HULL) + plate("16,-99 28,-110 50,-104 53,-99", DECK) +
             plate("28,-95 55,-92 59,-84 54,-77 30,-79", GLASS),
             eye(33, -92, 22, 11, 5))
    rig.part("guns", gun(12, -60, GUNMETAL) + gun(2, -46, STEEL), pivot=(4, -54))

with Rig("mechanic") as rig:  # a welding mask and a bottle
    def leg(x, y, fill):
        return bar(x - 8, y - 36, 17, 28, LOW) + boot(x - 12, y, 36, fill)

    rig.part("far", leg(12, -4, GUNMETAL), pivot=(12, -36))
    rig.part("near", leg(-12, 0, STEEL), pivot=(-12, -32))
    rig.part("hull",
             bar(-55, -142, 14, 20, STEEL, 2) + bar(-60, -164, 24, 24, GLASS, 6) +
             shape("M-66,-38 L-66,-110 Q-66,-128 -48,-128 Q-30,-128 -30,-110 L-30,-38 Q-48,-30 -66,-38 Z", RUST) +
             bar(-68, -100, 40, 12, AMBER, 2) + bar(-68, -62, 40, 9, IRON, 2) +
             shape("M-34,-34 Q-42,-92 -4,-96 Q34,-94 34,-34 Q0,-22 -34,-34 Z", HULL) +
             shape("M-35,-48 Q0,-40 34,-48 L34,-34 Q0,-22 -34,-34 Z", LOW) +
             plate("2,-80 28,-80 34,-36 4,-30", WOOD_DARK) + bar(11, -58, 16, 14, WOOD, 2) +
             circle(4, -110, 22, LOW) + bar(6, -117, 20, 12, GLASS, 2),
             bar(-55, -159, 14, 14, LAMP, 3) + bar(-51, -156, 6, 6, LAMP_CORE, 1))
    rig.part("mask",
             shape("M-14,-132 Q10,-148 36,-134 L44,-100 Q38,-78 14,-80 L-6,-96 Z", HULL) +
             shape("M-14,-132 Q10,-148 36,-134 L37,-128 Q10,-136 -13,-126 Z", DECK) +
             plate("8,-125 43,-123 47,-103 10,-103", STEEL) + plate("14,-120 40,-118 42,-108 15,-108", GLASS) +
             circle(-8, -114, 9, AMBER),
             eye(18, -117, 21, 7, 1), pivot=(-8, -114))
    rig.part("arm",
             rod("M-12,-76 L-4,-52 L26,-54", GUNMETAL, 10) + rod("M30,-54 L56,-58 L66,-70", AMBER, 5) +
             circle(30, -54, 10, STEEL) + circle(-12, -76, 12, DECK),
             plate("64,-76 82,-90 73,-69", FIRE) + plate("66,-74 76,-83 71,-71", YELLOW), pivot=(-12, -76))

with Rig("turret") as rig:  # what the Mechanic welds together from a bucket and a pipe
    rig.part("hull",
             rod("M4,-38 L14,-8", GUNMETAL, 6) + rod("M-6,-38 L-32,-4", STEEL, 7) + rod("M6,-38 L36,-3", STEEL, 7) +
             bar(-44, -8, 24, 9, IRON, 2) + bar(24, -7, 24, 9, IRON, 2) +
             rod("M-22,-88 Q0,-122 22,-88", STEEL, 4) +
             plate("-31,-90 31,-90 24,-34 -24,-34", HULL) + plate("-26,-48 26,-48 24,-34 -24,-34", LOW) +
             bar(-35, -96, 70, 11, DECK, 3) + bar(-2, -84, 28, 15, GLASS, 2) + plate("-24,-85 -14,-85 -12,-48 -20,-48", AMBER),
             eye(3, -81, 19, 9, 2))
    rig.part("barrel", bar(4, -61, 54, 14, RUST, 2) + bar(52, -64, 12, 20, IRON, 2) + bar(24, -63, 8, 18, STEEL, 2) +
             circle(0, -54, 12, GUNMETAL), pivot=(0, -54))

with Rig("bulwark") as rig:  # a slab, and somebody behind it
    def leg(x, y, fill, thigh):
        return plate(f"{x - 20},{y - 62} {x + 18},{y - 62} {x + 14},{y - 16} {x - 16},{y - 16}", thigh) + \
            plate(f"{x - 26},{y} {x - 24},{y - 22} {x + 18},{y - 24} {x + 34},{y - 9} {x + 34},{y}", fill)

    rig.part("far", leg(10, -6, IRON, LOW), pivot=(10, -62))
    rig.part("near", leg(-42, 0, GUNMETAL, HULL), pivot=(-42, -58))
    rig.part("hull",
             bar(-80, -196, 20, 60, RUST) + bar(-84, -204, 28, 13, IRON) +
             bar(-54, -208, 20, 60, RUST) + bar(-58, -216, 28, 13, IRON) +
             plate("-92,-132 -68,-172 10,-178 42,-146 38,-70 14,-48 -64,-48 -90,-78", HULL) +
             plate("-90,-84 38,-84 38,-70 14,-48 -64,-48 -90,-78", LOW) +
             plate("-82,-149 -68,-172 10,-178 32,-156", DECK) +
             "".join(groove(f"-80,{y} -60,{y}", 5) for y in (-128, -116, -104)) +
             plate("-6,-180 2,-204 40,-204 54,-190 52,-160 -2,-156", HULL) + plate("-4,-195 2,-204 40,-204 49,-195", DECK) +
             plate("10,-191 53,-189 52,-172 10,-172", GLASS),
             eye(17, -187, 31, 11, 4))
    rig.part("slab",
             rod("M-28,-128 L-14,-86 L30,-88", GUNMETAL, 20) +
             plate("-54,-140 -38,-158 -8,-154 0,-124 -18,-106 -48,-112", AMBER) + bolt(-27, -132, 7, IRON) +
             plate("20,-150 34,-166 46,-160 46,-6 22,-14", GUNMETAL) +
             plate("34,-166 104,-160 116,-144 116,-16 104,-2 34,-6", STEEL) +
             plate("46,-148 104,-144 104,-62 46,-64", HULL) +
             plate("62,-132 75,-120 88,-131 88,-112 75,-100 62,-113", AMBER) +
             plate("62,-104 75,-92 88,-103 88,-90 75,-78 62,-91", AMBER) +
             plate("34,-50 116,-48 116,-16 104,-2 34,-6", AMBER) +
             "".join(paint(f"{x + 14},-48 {x + 27},-48 {x + 13},-6 {x},-7", GLASS) for x in (37, 62, 87)) +
             bolt(41, -157, 3, IRON) + bolt(106, -152, 3, IRON), pivot=(-28, -128))

with Rig("pilferer") as rig:  # a sack, and who carries it
    def leg(x, y, fill):
        return rod(f"M{x},{y - 36} L{x + 9},{y - 22} L{x},{y - 8}", IRON, 6) + \
            shape(f"M{x - 8},{y} L{x - 7},{y - 12} L{x + 12},{y - 9} Q{x + 24},{y - 8} {x + 28},{y - 18} "
                  f"Q{x + 32},{y} {x + 14},{y} Z", fill)

    rig.part("sack",
             plate("2,-108 22,-140 26,-122 40,-124 16,-98", WOOD_DARK) +
             shape("M8,-108 Q-10,-178 -66,-176 Q-128,-168 -126,-100 Q-122,-40 -60,-40 Q-6,-44 8,-108 Z", WOOD) +
             shape("M-124,-84 Q-70,-56 -2,-82 Q-20,-42 -60,-40 Q-112,-40 -124,-84 Z", WOOD_DARK) +
             groove("0,-112 -30,-138") + groove("-2,-106 -34,-108") +
             plate("-104,-138 -74,-146 -66,-116 -98,-108", "#4f9a94") + groove("-92,-148 -88,-136") + groove("-84,-117 -80,-106") +
             plate("-72,-92 -44,-98 -52,-78", GLASS) + rod("M4,-120 L14,-100", AMBER, 5),
             circle(-55, -90, 7, YELLOW), pivot=(8, -108))
    rig.part("far", leg(18, -4, GUNMETAL), pivot=(18, -40))
    rig.part("near", leg(-2, 0, STEEL), pivot=(-2, -36))
    rig.part("hull",
             shape("M-16,-36 Q-22,-84 14,-88 Q42,-82 34,-36 Q10,-26 -16,-36 Z", BLADE) +
             shape("M-15,-68 Q10,-60 35,-68 L36,-57 Q10,-49 -17,-57 Z", LOW) +
             shape("M-17,-46 Q10,-38 35,-46 L34,-36 Q10,-26 -16,-36 Z", LOW) +
             shape("M10,-98 Q12,-126 38,-126 Q60,-124 64,-104 L80,-94 L60,-84 Q40,-72 22,-80 Q10,-86 10,-98 Z", HULL) +
             plate("10,-110 65,-111 66,-94 12,-94", GLASS) +
             shape("M8,-113 Q10,-142 38,-140 Q60,-138 64,-120 L80,-113 Z", LOW),
             eye(30, -107, 13, 9, 2) + eye(49, -106, 12, 8, 0))
    rig.part("arm", rod("M10,-68 L26,-52 L46,-58", HULL, 8) +
             rod("M40,-42 L66,-84 Q74,-94 84,-84", ORANGE, 5) + circle(49, -58, 8, STEEL), pivot=(10, -68))
