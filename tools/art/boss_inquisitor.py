"""The judge of the dying desktop: a monitor in a wig of cable drums, its hands, and its court."""
from math import pi
from random import Random

from plates import AMBER, GLASS, GUNMETAL, IRON, STEEL, WINE, bar, groove, plate
from rig import EYE, EYE_CORE, bolt, cut_out, paint, shape
from svg import INK, at, both, circle, ellipse, line, polygon, rod, save, star

HULL, LOW, DECK = "#2f9f8f", "#1f6a70", "#66d0b6"
PAPER, SHADE, BRASS = "#c3cddc", "#8fa0b8", "#c98f35"
ROBE, ROBE_LOW, PINK = "#6a2f8f", "#47246e", "#ff5ab0"
CRASH, CRASH_LOW, CRASH_LIGHT = "#2446b8", "#1b327f", "#a9c4ff"


def part(name, plates, glow="", pivot=(0, 0)):
    cut_out(f"boss_inquisitor_{name}", f'<g stroke-width="4.5">{plates}</g>', glow, pivot)


def sided(side, points):
    return " ".join(f"{side * float(x)},{y}" for x, y in (point.split(",") for point in points.split()))


def rect(x, y, width, height, fill, more=""):
    return polygon([(x, y), (x + width, y), (x + width, y + height), (x, y + height)], fill, ' stroke="none"' + more)


def scales(x, y, size, color, width):
    """The sign of the court."""
    pan = lambda s: line([(x + s * size * .75, y - size * .5), (x + s * size * 1.05, y + size * .2),
                          (x + s * size * .45, y + size * .2), (x + s * size * .75, y - size * .5)], color, width)
    return (line([(x, y - size * .8), (x, y + size * .75)], color, width) + both(pan) +
            line([(x - size * .75, y - size * .5), (x + size * .75, y - size * .5)], color, width) +
            line([(x - size * .4, y + size * .75), (x + size * .4, y + size * .75)], color, width))


# ---- In court

part("bench",
     plate("-392,-128 -360,-176 360,-176 392,-128", DECK) + bar(-380, -118, 760, 118, LOW, 6) +
     both(lambda s: "".join(bar(s * x - 52, -96, 104, 68, HULL, 10) for x in (180, 304))) +
     bar(-410, -136, 820, 28, HULL, 6) + bar(-396, -18, 792, 20, IRON, 4) +
     plate("-96,-140 96,-140 96,-24 0,14 -96,-24", HULL) + circle(0, -68, 56, AMBER) + scales(0, -66, 38, INK, 6) +
     "".join(bar(-340 + lean, -166 - i * 20, 104, 20, fill, 3) for i, (lean, fill) in enumerate(((0, ROBE), (9, PAPER), (-4, BRASS)))) +
     rod("M318,-186 Q346,-176 318,-160", PAPER, 6) + bar(272, -198, 48, 50, PAPER, 6) + paint("276,-182 316,-182 316,-168 276,-168", ROBE))
part("robe",
     shape("M-300,-150 Q-318,-330 -190,-366 L190,-366 Q318,-330 300,-150 Z", ROBE) +
     both(lambda s: paint(sided(s, "196,-154 206,-290 226,-154"), ROBE_LOW) + plate(sided(s, "70,-366 150,-366 126,-150 56,-150"), HULL) +
          plate(sided(s, "176,-384 300,-366 356,-286 300,-268 196,-318"), HULL) + plate(sided(s, "176,-384 300,-366 318,-340 184,-358"), DECK) +
          bolt(s * 296, -306, 11, AMBER) + plate(sided(s, "4,-330 44,-330 58,-192 8,-198"), PAPER) +
          "".join(groove(sided(s, f"18,{y} 38,{y}"), 4, SHADE) for y in (-280, -258, -236, -214))), pivot=(0, -160))
NECK = (0, -340)
part("head",
     shape("M-170,-540 Q-168,-650 0,-650 Q168,-650 170,-540 Z", PAPER) +
     "".join(groove(f"{x * .5},-636 {x},-596", 4, SHADE) for x in (-110, -55, 0, 55, 110)) +
     bar(-160, -592, 320, 236, HULL, 26) + paint("-134,-588 134,-588 148,-572 -148,-572", DECK) +
     bar(-132, -562, 264, 158, GLASS, 20) + bar(-110, -372, 220, 44, WINE, 6) +
     "".join(bar(x, -384, 30, 30, PAPER, 4) for x in range(-105, 100, 36)) + bolt(136, -384, 7, AMBER), pivot=NECK)
part("jaw", "".join(bar(x, -356, 30, 28, PAPER, 4) for x in range(-105, 100, 36)) +
     plate("-136,-338 136,-338 116,-292 -116,-292", HULL) + bar(-60, -324, 120, 18, PAPER, 4), pivot=NECK)
EYES = (0, -484)
part("eyes", "", both(lambda s: plate(sided(s, "20,-482 108,-522 108,-466 20,-456"), EYE) +
                      plate(sided(s, "34,-480 66,-494 66,-469 34,-465"), EYE_CORE)), EYES)
part("eyes_out", both(lambda s: groove(sided(s, "38,-512 92,-458"), 12, GUNMETAL) + groove(sided(s, "92,-512 38,-458"), 12, GUNMETAL)), pivot=EYES)
part("wig", "".join(bar(x, y, 112, 62, PAPER, 22) + paint(f"{x + 18},{y + 44} {x + 90},{y + 44} {x + 84},{y + 58} {x + 24},{y + 58}", SHADE) +
                    ellipse(x + 88, y + 31, 17, 24, SHADE) + ellipse(x + 88, y + 31, 5, 9, GLASS)
                    for x, y in ((164, -402), (158, -456), (148, -510), (134, -564), (112, -616))), pivot=(160, -590))
part("scales", both(lambda s: groove(sided(s, "322,-610 270,-694 218,-610"), 5, BRASS) +
                    shape(f"M{s * 206},-612 Q{s * 270},-556 {s * 334},-612 Z", AMBER)) +
     bar(-46 - 250, -648, 50, 36, PAPER, 3) + bar(248, -652, 44, 40, ROBE, 3) +
     plate("-282,-702 0,-712 282,-702 282,-686 -282,-686", BRASS) + bar(-12, -700, 24, 70, BRASS) + circle(0, -698, 24, AMBER), pivot=(0, -698))

hexagon = lambda x, y, radius: [at(pi * i / 3, radius, x, y) for i in range(7)]
save("decal_inquisitor_shield", (-470, -790, 940, 850),
     f'<path d="M-450,10 Q-470,-770 0,-770 Q470,-770 450,10 Q0,80 -450,10 Z" fill="{PINK}" fill-opacity=".1" stroke="{PINK}" stroke-width="8" stroke-opacity=".8"/>\n' +
     "".join(line(hexagon(s * x, y, 44), PINK, 4, ' opacity=".4"') for s in (-1, 1)
             for x, y in ((396, -50), (396, -126), (330, -88), (380, -390), (356, -500), (290, -620), (224, -658), (330, -12))))

# ---- Crashed

part("trunk", "".join(rod(f"M{x * .45},-340 Q{x * .2},-230 {x},-150", fill, 30)
                      for x, fill in ((-150, LOW), (150, LOW), (-80, ROBE), (80, ROBE), (0, IRON))))
part("cable", rod("M0,0 C90,70 200,70 240,-30 Q262,-90 320,-104", ROBE, 34) + rod("M122,50 L140,48", AMBER, 38) +
     bar(372, -130, 44, 14, BRASS) + bar(372, -98, 44, 14, BRASS) + bar(306, -146, 76, 80, HULL, 14) + groove("330,-128 330,-84", 5, LOW))
part("skull",
     both(lambda s: plate(sided(s, "120,-560 176,-690 196,-590 250,-626 206,-470"), LOW)) +
     plate("-216,-560 -176,-606 -40,-606 -14,-570 20,-620 176,-606 216,-560 216,-300 170,-252 -170,-252 -216,-300", HULL) +
     paint("-172,-601 -44,-601 -32,-584 -188,-584", DECK) + paint("26,-614 172,-601 188,-584 14,-588", DECK) +
     bar(-184, -566, 368, 256, CRASH, 24) + "".join(rect(-160, y, width, 7, CRASH_LIGHT) for y, width in ((-544, 70), (-528, 44), (-346, 56), (-330, 90))) +
     groove("180,-540 132,-512 144,-486 104,-470", 5) + groove("132,-512 112,-544", 4) + groove("-182,-380 -140,-396 -124,-380", 5) +
     shape("M-150,-438 Q0,-572 150,-438 Q0,-304 -150,-438 Z", GLASS) +
     bar(-130, -276, 260, 64, WINE, 8) + "".join(plate(f"{x},-286 {x + 40},-286 {x + 20},-238", PAPER) for x in range(-130, 110, 44)),
     pivot=(0, -300))
part("pupil", "", plate("0,-62 52,0 0,62 -52,0", EYE) + plate("0,-44 13,0 0,44 -13,0", EYE_CORE))
part("fangs", "".join(plate(f"{x},-210 {x + 40},-210 {x + 20},-252", PAPER) for x in range(-108, 90, 44)) +
     plate("-160,-222 160,-222 124,-164 -124,-164", HULL) + bar(-64, -204, 128, 20, PAPER, 4), pivot=(0, -300))


def window(x, y):
    return (bar(x - 56, y - 40, 112, 80, SHADE, 4) + bar(x - 56, y - 40, 112, 22, CRASH, 4) +
            plate(f"{x - 22},{y - 8} {x - 2},{y + 28} {x - 42},{y + 28}", AMBER) + groove(f"{x + 10},{y + 2} {x + 42},{y + 2}", 5, IRON) +
            groove(f"{x + 10},{y + 18} {x + 32},{y + 18}", 5, IRON))


part("halo", "".join(window(*at(2 * pi * i / 9, 340)) for i in range(9)))


# ---- Hands: they hang from a cuff with the fingers down, the thumb to the right

def cuff(y):
    return (shape(f"M-84,{y} Q-100,{y - 70} -60,{y - 96} L60,{y - 96} Q100,{y - 70} 84,{y} Z", ROBE) +
            ellipse(0, y - 92, 58, 14, ROBE_LOW) + bar(-92, y - 14, 184, 38, PAPER, 10) + bolt(56, y + 5, 10, AMBER))


def back(y):
    return (plate(f"-72,{y} 72,{y} 98,{y + 60} 92,{y + 112} -92,{y + 112} -98,{y + 60}", HULL) +
            bar(-46, y + 30, 92, 36, GLASS, 8))


def back_light(y):
    return bar(-36, y + 40, 72, 16, EYE, 3) + bar(-12, y + 43, 24, 10, EYE_CORE, 2)


def finger(x, y, length, fill=HULL):
    return bar(x - 22, y, 44, length, fill, 13) + groove(f"{x - 12},{y + length * .5} {x + 12},{y + length * .5}", 4, LOW)


THUMB = plate("84,-176 132,-150 142,-96 108,-84 84,-122", LOW)
part("gun_hand", THUMB + back(-226) + "".join(finger(x, -132, 62) for x in (-70, -36, 62)) + cuff(-232) +
     "".join(bar(-124 - i * 3, -214 + i * 22, 42, 19, BRASS, 6) for i in range(5)) + circle(0, -86, 40, IRON), back_light(-226))
part("gun_finger", "".join(bar(70, y, 84, 16, STEEL, 3) for y in (-25, 9, -8)) + bar(-26, -30, 110, 60, HULL, 16) +
     groove("30,-18 30,18", 4, LOW) + bar(128, -31, 18, 62, AMBER, 4))
part("coil_hand", back(-266) + cuff(-272) + "".join(
    rod(f"M{s * x},-166 Q{s * (x + 44)},-110 {s * (x + tip)},-62", HULL, 30) + circle(s * (x + tip), -54, 18, BRASS)
    for s in (-1, 1) for x, tip in ((76, 4), (34, 6))), back_light(-266))
part("drill_hand", THUMB + back(-250) + cuff(-256) + bar(-128, -150, 256, 40, BRASS, 16) +
     "".join(finger(x, -164, 72) for x in (-69, -23, 23, 69)), back_light(-250))


def screw(top, tip, half, turn):
    """A cone with a thread; it is turned by a third for each frame."""
    edge = lambda t: (half * (1 - t), top + (tip - top) * t)
    threads = [(edge(t), edge(t + .13)) for t in ((i + turn / 3) / 4.6 for i in range(4))]
    return (polygon([(-half, top), (half, top), (0, tip)], STEEL) +
            "".join(line([(-a[0], a[1]), b], INK, 13) + line([(-a[0], a[1]), b], AMBER, 6) for a, b in threads))


for turn in range(3):
    part(f"bit_{turn}", screw(0, 124, 46, turn))
    part(f"drill_{turn}", screw(-58, -196, 50, turn) + bar(-58, -66, 116, 62, HULL, 12) + bar(-34, -48, 68, 24, GLASS, 4),
         bar(-27, -42, 54, 12, EYE, 2) + bar(-8, -40, 16, 8, EYE_CORE, 1))
part("drill_hole", ellipse(0, -4, 76, 26, GLASS) + "".join(
    plate(f"{x - 24},10 {x - 10},{-high} {x + 24},8", "#4f4a92") for x, high in ((-62, 26), (60, 30), (-14, 10), (26, 8))))
part("shoulder", bar(-30, -130, 60, 74, STEEL, 4) + "".join(bar(-54, y, 108, 18, BRASS, 8) for y in (-128, -104, -80)) +
     back(-232) + cuff(-238), back_light(-232))
# The fist flies to the right, gavel first.
part("fist", bar(-166, -142, 50, 124, ROBE, 14) + bar(-128, -152, 34, 144, PAPER, 8) +
     plate("-96,-140 -40,-166 50,-160 50,-14 -50,-8 -96,-26", HULL) + bar(-70, -104, 60, 30, GLASS, 6) +
     bar(30, -214, 34, 230, BRASS, 8) + "".join(bar(6, y, 84, 36, HULL, 13) for y in (-152, -118, -84, -50)) +
     bar(-34, -270, 162, 84, BRASS, 12) + bar(-46, -278, 30, 100, AMBER, 7) + bar(110, -278, 30, 100, AMBER, 7),
     bar(-63, -96, 46, 14, EYE, 2), pivot=(0, -80))

# ---- What they throw

for frame in range(3):
    rng = Random(frame)
    cut_out(f"shot_inquisitor_ball_{frame}", circle(0, 0, 50, WINE),
            polygon(star(rng, 70, 11, .62, turn=frame), EYE) + circle(0, 0, 30, EYE_CORE) +
            "".join(line([at(a, 14), at(a + .5, 32), at(a, 50)], WINE, 5) for a in (frame + pi * 2 * i / 3 for i in range(3))))
    cut_out(f"shot_inquisitor_flame_{frame}", "", "".join(
        bar(x - 13, -high, 26, high + 14, EYE, 3) + bar(x - 6, -high * .5, 12, high * .5 + 8, EYE_CORE, 2) + bar(x - 7, -high - 26, 14, 14, EYE, 2)
        for x, high in ((x, rng.uniform(16, 62)) for x in (-44, -15, 15, 44))))
cut_out("shot_inquisitor_stamp", bar(-104, -34, 208, 40, WINE, 8) + bar(-112, -70, 224, 46, BRASS, 10) +
        shape("M-26,-70 Q-12,-120 -34,-150 L34,-150 Q12,-120 26,-70 Z", PAPER) + circle(0, -182, 48, PAPER))
save("decal_inquisitor_denied", (-130, -130, 260, 260),
     circle(0, 0, 108, "none", f' stroke="{WINE}" stroke-width="16"') + line([(-74, 74), (74, -74)], WINE, 16))
zigzag = [(i * 48, (-1) ** i * 30 * (0 < i < 14)) for i in range(15)]
cut_out("shot_inquisitor_crack", "", line(zigzag, EYE, 44) + line(zigzag, EYE_CORE, 12))
cut_out("shot_inquisitor_thorn", ellipse(0, 0, 66, 24, GLASS) + bar(-52, -46, 104, 50, WINE, 12),
        both(lambda s: plate(sided(s, "4,-44 26,-134 48,-44"), EYE) + plate(sided(s, "18,-48 26,-98 34,-48"), EYE_CORE)))

# ---- The court

WIDE, HIGH = 25 * 48, 11 * 48  # half of its floor
PILE, BRAID = "#40285c", "#80684c"
LAUREL = both(lambda s: "".join(f'<g transform="translate(0 60) scale({s} .75) rotate({turn})">{ellipse(300, 0, 13, 30, "#5c4458")}{ellipse(330, 14, 11, 26, "#5c4458")}</g>'
                                for turn in range(-60, 84, 13)))
save("decal_inquisitor_carpet", (-420, -HIGH, 840, 2 * HIGH),
     rect(-180, -HIGH, 360, 2 * HIGH, "#1e1a36") + rect(-170, -HIGH, 340, 2 * HIGH, PILE) + both(lambda s: rect(s * 146 - 5, -HIGH, 10, 2 * HIGH, BRAID)) +
     ellipse(0, 64, 412, 312, "#1e1a36") + ellipse(0, 60, 400, 300, PILE) + ellipse(0, 60, 376, 279, "none", f' stroke="{BRAID}" stroke-width="10"') +
     LAUREL + ellipse(0, 60, 262, 196, "#36224e") + scales(0, 66, 180, "#66504e", 20))
part("juror", bar(-38, -96, 76, 70, GUNMETAL, 8) + bar(-27, -85, 54, 42, GLASS, 5) + bar(-28, -28, 56, 28, ROBE_LOW, 6),
     both(lambda s: bar(s * 12 - 5, -72, 10, 14, "#b07ad0", 2)))
part("jury_box", bar(-230, -70, 460, 70, "#3a3570", 6) + bar(-242, -84, 484, 22, "#4f4a92", 5) +
     "".join(bar(x, -48, 84, 32, "#2c294d", 6) for x in (-204, -96, 12, 120)))


def crashed_floor():
    rng = Random(7)
    text = rect(-WIDE, -HIGH, 2 * WIDE, 2 * HIGH, CRASH_LOW)
    for y in range(-HIGH + 70, HIGH - 40, 78):  # lines of a message that nobody reads
        x = -WIDE + 90
        while (end := x + rng.uniform(60, 240)) < WIDE - 90:
            if abs(x) > 420 or abs(y - 60) > 260: text += rect(x, y, end - x - 30, 22, "#233d92")
            x = end
    text += both(lambda s: rect(s * 110 - 32, -90, 64, 96, "#2f4fae"))
    text += '<path d="M-190,230 Q0,50 190,230" fill="none" stroke="#2f4fae" stroke-width="52"/>\n'
    for side in (-1, 1):  # its ends have broken off
        steps = [(WIDE - 240 + rng.choice((0, 16, 32)), y) for y in range(-HIGH, HIGH, 96)]
        edge = [(side * x, y + down) for x, y in steps for down in (0, 96)]
        text += polygon(edge + [(side * WIDE, HIGH), (side * WIDE, -HIGH)], "#0d0b20") + line(edge, CRASH_LIGHT, 7)
        text += "".join(rect(side * rng.uniform(WIDE - 170, WIDE - 50) - size / 2, rng.uniform(-HIGH, HIGH - 50), size, size, CRASH_LOW)
                        for size in (rng.choice((16, 28, 44)) for _ in range(16)))
    return text


save("floor_inquisitor_crashed", (-WIDE / 2, -HIGH / 2, WIDE, HIGH), f'<g transform="scale(.5)">{crashed_floor()}</g>')  # shown twice as large
save("hud_caution_sign", (-150, -140, 300, 270),
     polygon([(0, -120), (134, 112), (-134, 112)], AMBER, f' stroke="{INK}" stroke-width="14" stroke-linejoin="round"') +
     line([(0, -36), (0, 36)], INK, 26) + circle(0, 78, 15, INK))
save("hud_caution_tape", (0, 0, 1536, 48), rect(0, 0, 1536, 48, INK) + "".join(
    polygon([(x + 32, 0), (x + 64, 0), (x + 32, 48), (x, 48)], AMBER) for x in range(0, 1536, 64)))
