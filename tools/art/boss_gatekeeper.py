"""The Gatekeeper, a kennel with a barrier for an arm; its traps, its dogs and its lawn."""
from boss_shared import EMBERS, flat, heap
from plates import AMBER, FIRE, GLASS, GUNMETAL, IRON, IVORY, ORANGE, STEEL, WINE, WOOD, WOOD_DARK, YELLOW
from plates import bar, groove, plate
from rig import BLADE, EYE, EYE_CORE, BossRig, Rig, bolt, boot, cut_out, eye, paint, shape
from svg import circle, ellipse, rod

HULL, LOW, DECK, ROOF = "#b478e0", "#7a48b0", "#d2a4f2", "#4d3a86"
MOSS, MINT = "#6fb14a", "#8ff0c8"


def bone(x, y, half, fill=IVORY):
    knob = half * .3
    return ("".join(circle(x + sx * half, y + sy * knob * .8, knob, fill) for sx in (-1, 1) for sy in (-1, 1)) +
            bar(x - half, y - knob * .8, 2 * half, knob * 1.6, fill, 0) +
            paint(f"{x - half - 4},{y - knob * .6} {x + half + 4},{y - knob * .6} {x + half + 4},{y + knob * .6} {x - half - 4},{y + knob * .6}", fill))


def barrier(x, y, length):
    """It lies to the right of its hinge."""
    return (bar(x - 62, y - 24, 50, 48, GUNMETAL, 8) + bar(x, y - 14, length, 28, IVORY, 6) +
            "".join(paint(f"{x + dx + 12},{y - 11} {x + dx + 38},{y - 11} {x + dx + 26},{y + 11} {x + dx},{y + 11}", ORANGE)
                    for dx in range(36, length - 40, 54)) +
            circle(x, y, 28, AMBER) + bolt(x, y, 9, IRON))


with BossRig("gatekeeper") as rig:
    def paw(x, y, fill, leg):
        return (bar(x - 24, y - 86, 48, 60, leg, 6) +
                shape(f"M{x - 48},{y} Q{x - 50},{y - 46} {x},{y - 46} Q{x + 50},{y - 46} {x + 48},{y} Z", fill) +
                groove(f"{x - 16},{y - 20} {x - 16},{y}", 4) + groove(f"{x + 16},{y - 20} {x + 16},{y}", 4))

    rig.part("tail", rod("M-140,-130 Q-214,-140 -212,-226", GUNMETAL, 14) + circle(-212, -238, 20, AMBER), pivot=(-140, -130))
    rig.part("far_paws", paw(-62, -20, GUNMETAL, IRON) + paw(62, -20, GUNMETAL, IRON), pivot=(0, -90))
    rig.part("left", paw(-122, 2, STEEL, LOW), pivot=(-122, -70))
    rig.part("right", paw(122, 2, STEEL, LOW), pivot=(122, -70))
    rig.part("hull",
             plate("-156,-70 -156,-300 0,-430 156,-300 156,-70", HULL) +
             "".join(groove(f"-156,{y} 156,{y}") for y in (-250, -200, -150)) +
             plate("-156,-110 156,-110 156,-70 -156,-70", LOW) +
             shape("M-96,-66 L-96,-180 Q-94,-266 0,-268 Q94,-266 96,-180 L96,-66 Z", GUNMETAL) +
             shape("M-78,-66 L-78,-178 Q-76,-248 0,-250 Q76,-248 78,-178 L78,-66 Z", GLASS) +
             "".join(plate(f"{x - 12},{y} {x},{y + 28} {x + 12},{y}", IVORY) for x, y in ((-52, -230), (-18, -246), (18, -246), (52, -230))) +
             plate("-92,-340 92,-340 104,-288 -104,-288", GLASS) +
             bar(-172, -78, 344, 28, IRON, 8) + "".join(bolt(x, -64, 6) for x in (-146, -100, 100, 146)) +
             bar(150, -190, 44, 116, GUNMETAL, 6) + "".join(bolt(x, y, 4, LOW) for x in (-134, 130) for y in (-226, -176, -130)))
    rig.part("core", "", circle(0, -146, 50, FIRE) + circle(0, -146, 38, AMBER) + bone(0, -146, 19, "#fff6d8"), pivot=(0, -146))
    rig.part("door",  # it rolls up
             shape("M-80,-78 L-80,-178 Q-78,-250 0,-252 Q78,-250 80,-178 L80,-78 Z", STEEL) +
             "".join(groove(f"{-half},{y} {half},{y}") for y, half in ((-222, 64), (-194, 78), (-138, 80), (-110, 80))) +
             bar(-80, -96, 160, 20, GUNMETAL, 2) + bone(0, -166, 34, AMBER), pivot=(0, -252))
    rig.part("eyes", "", eye(-78, -330, 58, 30, 14) + plate("20,-316 78,-330 78,-300 20,-300", EYE) +
             plate("22,-314 48,-320 48,-302 22,-302", EYE_CORE), pivot=(0, -314))
    for name, side in (("ear_left", -1), ("ear_right", 1)):
        rig.part(name, plate(f"{side * 70},-410 {side * 146},-496 {side * 150},-350", LOW) +
                 plate(f"{side * 100},-408 {side * 134},-452 {side * 136},-380", DECK), pivot=(side * 112, -384))
    rig.part("roof",
             bar(-24, -492, 48, 26, IRON) + shape("M-18,-492 Q-18,-526 0,-526 Q18,-526 18,-492 Z", AMBER) +
             plate("-204,-286 0,-472 204,-286 170,-262 0,-410 -170,-262", ROOF) +
             "".join(groove(f"{side * x},{-472 + x * .912} {side * (x - 22)},{-472 + x * .912 + 38}") for side in (-1, 1) for x in (60, 110, 160)) +
             shape("M-112,-372 L-44,-434 Q-30,-410 -54,-402 Q-58,-372 -80,-376 Q-92,-346 -112,-372 Z", MOSS) +
             shape("M128,-358 L180,-310 Q168,-284 152,-304 Q126,-318 128,-358 Z", MOSS) +
             plate("-22,-392 0,-402 22,-392 18,-364 0,-352 -18,-364", AMBER), circle(0, -506, 7, YELLOW), pivot=(0, -400))
    rig.part("barrier", barrier(176, -176, 290), pivot=(176, -176))
    rig.frame("wreck", heap(HULL, LOW) + plate("-150,-30 -40,-150 110,-70 84,-44 -34,-104 -118,-12", ROOF) +
              f'<g transform="rotate(-8)">{barrier(-10, 22, 230)}</g>', EMBERS)
    rig.frame("bowl", plate("-52,0 -40,-34 40,-34 52,0", STEEL) + ellipse(0, -34, 40, 12, GLASS) + bone(0, -40, 22))


def dog(rig, hull, low, eyes):
    """Hull and head. All dogs walk on the same legs."""
    rig.part("hull", plate("-52,-62 -38,-76 30,-82 42,-66 38,-34 -44,-36", hull) + plate("-47,-48 39,-48 38,-34 -44,-36", low) +
             plate("22,-84 36,-86 44,-44 30,-40", AMBER))
    rig.part("head", plate("44,-66 92,-66 88,-52 48,-48", low) + "".join(plate(f"{x},-72 {x + 5},-60 {x + 10},-72", BLADE) for x in (66, 80)) +
             plate("32,-104 62,-110 72,-94 98,-90 98,-70 36,-64", hull) + plate("30,-100 30,-130 52,-108", low) +
             bar(88, -96, 14, 14, GLASS) + plate("48,-100 68,-98 70,-84 48,-84", GLASS), eyes, pivot=(40, -72))


class GatekeeperRig(Rig):
    kind = "boss_gatekeeper"


with GatekeeperRig("dog") as rig:
    def legs(dx, y, fill):
        return "".join(rod(f"M{x + dx},{y - 40} L{x + dx - 6},{y - 22} L{x + dx},{y - 8}", IRON, 7) + boot(x + dx - 8, y, 26, fill) for x in (-32, 18))

    rig.part("far", legs(12, -4, GUNMETAL), pivot=(0, -40))
    rig.part("tail", rod("M-46,-62 L-66,-92", GUNMETAL, 7) + circle(-68, -96, 8, AMBER), pivot=(-46, -62))
    rig.part("near", legs(0, 0, STEEL), pivot=(0, -40))
    dog(rig, HULL, LOW, eye(51, -96, 16, 9, 3))

with GatekeeperRig("puppy") as rig:
    dog(rig, "#d9a468", "#a87444", circle(59, -92, 6, MINT))

with GatekeeperRig("trap") as rig:  # a bone on a plate, between two jaws
    for name, side in (("left", -1), ("right", 1)):
        rig.part(name, "".join(plate(f"{side * (x - 9)},-22 {side * x},-48 {side * (x + 9)},-22", BLADE) for x in (44, 66, 88)) +
                 plate(f"{side * 22},-26 {side * 100},-26 {side * 92},-6 {side * 22},-4", HULL), pivot=(side * 24, -14))
    rig.part("hull", plate("-44,4 -34,-30 34,-30 44,4", LOW) + ellipse(0, -30, 34, 11, GUNMETAL) + bar(-14, -15, 28, 13, GLASS, 2),
             bar(-10, -12, 20, 7, EYE, 1))
    rig.part("bait", rod("M0,-32 L-8,-42 L8,-50 L0,-62", STEEL, 4) + bone(0, -72, 22, AMBER), pivot=(0, -32))

cut_out("shot_gatekeeper_bar", "",
        "".join(shape(f"M{x - 16},-88 Q{x + 40},0 {x - 16},88 Q{x + 6},0 {x - 16},-88 Z", EYE) for x in (-56, -24)) +
        shape("M-6,-100 Q84,0 -6,100 Q26,0 -6,-100 Z", EYE) + shape("M12,-56 Q56,0 12,56 Q32,0 12,-56 Z", EYE_CORE))

# ---- The lawn

cut_out("prop_lawn_hydrant",
        bar(-36, -78, 72, 22, GUNMETAL) + plate("-22,0 -22,-92 22,-92 22,0", "#c9a244") + bar(-32, -14, 64, 16, GUNMETAL) +
        shape("M-24,-96 Q-22,-126 0,-126 Q22,-126 24,-96 Z", "#c9a244") + bar(-30, -102, 60, 12, GUNMETAL) + bolt(0, -66, 10))
cut_out("prop_lawn_sign",  # keep off
        rod("M0,0 L0,-90", WOOD_DARK, 10) + circle(0, -124, 50, WOOD) + circle(0, -124, 39, "#cfc9b6") +
        plate("-22,-106 -22,-146 -2,-146 0,-124 24,-116 24,-106", IRON) + groove("-27,-151 27,-97", 9, WINE))

flat("lawn_mown", "".join(plate(f"{x},-330 {x + 96},-330 {x + 96},330 {x},330", "#b8e890", ' opacity="0.09"') for x in range(-624, 600, 192)))
flat("lawn_bone", bone(0, 0, 26, "#a8ae94"))
flat("lawn_hole", ellipse(0, 4, 62, 32, "#5a4a38") + ellipse(0, 0, 44, 20, "#2e2a28") +
     "".join(ellipse(x, y, 12, 7, "#5a4a38") for x, y in ((84, -12), (108, -26), (92, 14))))
flat("trap_range", f'<circle cx="0" cy="0" r="144" fill="none" stroke="{AMBER}" stroke-width="6" stroke-dasharray="26 19.2" opacity="0.7"/>\n' +
     circle(0, 0, 144, AMBER, ' opacity="0.08"'))
