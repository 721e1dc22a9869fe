"""The Foreman, who runs the scrapyard's building site, and the site."""
from random import Random

from boss_shared import EMBERS, flat, heap
from plates import AMBER, FIRE, GLASS, GUNMETAL, IRON, IVORY, ORANGE, STEEL, WOOD, WOOD_DARK, YELLOW
from plates import bar, groove, plate
from rig import BLADE, EYE, EYE_CORE, BossRig, bolt, cut_out, eye, paint, shape
from scenery import turned
from svg import circle, ellipse, line, rod, save

HULL, LOW, DECK = "#5843b8", "#372c7c", "#8069dc"
CONCRETE, CONCRETE_TOP, RUST = "#8d8790", "#b4aeb0", "#b5622f"


def sided(points, side):
    return " ".join(f"{side * float(p.split(',')[0])},{p.split(',')[1]}" for p in points.split())


def both(points, fill):
    return plate(points, fill) + plate(sided(points, -1), fill)


def stripes(left, right, top, bottom, step=44):
    return "".join(paint(f"{x + 14},{top + 3} {x + 34},{top + 3} {x + 20},{bottom - 3} {x},{bottom - 3}", GLASS)
                   for x in range(left + 6, right - 32, step))


def hat(x, y):
    """Its brim lies at y."""
    return (shape(f"M{x - 72},{y - 14} Q{x - 70},{y - 76} {x},{y - 78} Q{x + 70},{y - 76} {x + 72},{y - 14} Z", AMBER) +
            plate(f"{x - 15},{y - 84} {x + 15},{y - 84} {x + 21},{y - 14} {x - 21},{y - 14}", ORANGE) +
            plate(f"{x - 96},{y - 18} {x + 96},{y - 18} {x + 88},{y + 4} {x - 88},{y + 4}", AMBER))


def cone(x, y, height=62):
    half = height * .3
    return (plate(f"{x - 5},{y - height} {x + 5},{y - height} {x + half},{y} {x - half},{y}", ORANGE) +
            paint(f"{x - half * .52},{y - height * .58} {x + half * .52},{y - height * .58} "
                  f"{x + half * .7},{y - height * .34} {x - half * .7},{y - height * .34}", BLADE) +
            bar(x - half - 6, y - 4, 2 * half + 12, 11, RUST, 2))


with BossRig("foreman") as rig:
    def leg(side):
        return (rod(f"M{side * 120},-130 L{side * 206},-158", IRON, 30) +
                rod(f"M{side * 212},-110 L{side * 214},-30", BLADE, 20) +
                plate(sided("178,-176 226,-186 250,-156 242,-74 188,-74", side), HULL) +
                plate(sided("186,-100 245,-100 242,-74 188,-74", side), LOW) +
                circle(side * 212, -152, 18, AMBER) + bolt(side * 212, -152, 6, IRON) +
                plate(sided("160,2 172,-34 250,-34 268,2", side), GUNMETAL) +
                plate(sided("172,-34 182,-46 240,-46 250,-34", side), STEEL))

    def far_leg(side):
        return (plate(sided("84,-120 140,-120 134,-48 92,-48", side), LOW) +
                plate(sided("70,-26 80,-54 146,-54 158,-26", side), IRON))

    rig.part("far_left", far_leg(-1), pivot=(-112, -110))
    rig.part("far_right", far_leg(1), pivot=(112, -110))
    rig.part("left", leg(-1), pivot=(-120, -130))
    rig.part("right", leg(1), pivot=(120, -130))

    rig.part("mixer",  # a cement mixer, which serves as a mortar
             rod("M-120,-250 L-186,-276", IRON, 26) +
             shape("M-232,-262 Q-262,-300 -244,-346 L-226,-398 L-154,-398 L-136,-346 Q-118,-300 -148,-262 Z", ORANGE) +
             shape("M-245,-284 L-135,-284 Q-139,-272 -148,-262 L-232,-262 Q-241,-272 -245,-284 Z", RUST) +
             bar(-256, -338, 132, 20, GUNMETAL) + "".join(groove(f"{x},-336 {x},-320") for x in range(-238, -130, 19)) +
             ellipse(-190, -400, 44, 15, STEEL) + ellipse(-190, -401, 32, 8, GLASS) +
             shape("M-222,-390 L-204,-386 Q-204,-358 -212,-358 Q-220,-358 -222,-390 Z", CONCRETE_TOP),
             pivot=(-190, -272))

    def rack(cones):
        return (rod("M120,-250 L186,-276", IRON, 26) +
                "".join(cone(x, y) for x, y in ((176, -364), (222, -364), (158, -340), (204, -340))[:cones]) +
                plate("130,-336 254,-336 248,-264 138,-264", HULL) + plate("136,-286 250,-286 248,-264 138,-264", LOW) +
                bar(124, -342, 136, 16, DECK) + "".join(bar(x, -318, 18, 22, GLASS) for x in (146, 171, 196, 221)))

    rig.part("rack_4", rack(4), pivot=(190, -272))
    for left in range(4):
        rig.frame(f"rack_{left}", rack(left), pivot=(190, -272))

    rig.part("hull",
             both("84,-250 88,-318 116,-318 120,-250", GUNMETAL) + bar(82, -328, 40, 14, IRON) + bar(-122, -328, 40, 14, IRON) +
             plate("-152,-236 -116,-278 116,-278 152,-236 140,-112 -140,-112", HULL) +
             plate("-138,-252 -116,-278 116,-278 138,-252", DECK) +
             both("44,-276 112,-276 134,-226 126,-124 22,-124 22,-200", ORANGE) +  # the vest
             both("70,-274 90,-274 88,-176 68,-176", BLADE) + both("22,-176 130,-176 128,-156 22,-156", BLADE) +
             bar(94, -222, 28, 34, IVORY, 3) + groove("100,-210 116,-210") + groove("100,-199 112,-199") +
             plate("-132,-92 132,-92 100,-48 -100,-48", LOW) +
             bar(-156, -128, 312, 40, AMBER, 8) + stripes(-150, 156, -128, -88))

    rig.part("jaw",  # an excavator's bucket
             plate("-70,-302 70,-302 64,-258 42,-238 -42,-238 -64,-258", STEEL) +
             "".join(plate(f"{x - 11},-300 {x},-322 {x + 11},-300", IVORY) for x in (-52, -18, 18, 52)) +
             bar(-36, -268, 72, 14, GUNMETAL), pivot=(0, -300))
    rig.part("head",
             both("72,-378 98,-386 116,-368 116,-320 98,-304 72,-310", GUNMETAL) +
             both("84,-368 98,-372 106,-362 106,-326 98,-318 84,-322", AMBER) +
             bar(-58, -312, 116, 50, GLASS) +
             plate("-78,-388 78,-388 82,-324 68,-302 -68,-302 -82,-324", HULL) +
             plate("-64,-376 64,-376 58,-328 -58,-328", GLASS), pivot=(0, -280))
    rig.part("eyes", "", eye(-52, -364, 42, 24, 10) + plate("10,-354 52,-364 52,-340 10,-340", EYE) +
             plate("12,-352 30,-356 30,-342 12,-342", EYE_CORE), pivot=(0, -352))
    rig.part("hat", hat(0, -384), pivot=(0, -384))

    def gun(phase):  # a riveter with six barrels
        shades = (STEEL, GUNMETAL, BLADE)
        return ("".join(bar(30, -114 + 16 * i, 124, 16, shades[(i + phase) % 3], 2) for i in range(3)) +
                bar(98, -119, 14, 58, AMBER, 3) + bar(142, -120, 20, 60, IRON) +
                plate("-20,-128 54,-124 64,-110 64,-70 54,-56 -20,-52", GUNMETAL) +
                circle(0, -90, 42, IRON) + circle(0, -90, 26, HULL) + bolt(0, -90, 9, AMBER))

    rig.part("gun_0", gun(0), pivot=(0, -90))
    for turn in (1, 2):
        rig.frame(f"gun_{turn}", gun(turn), pivot=(0, -90))
    rig.frame("jet", "", shape("M-13,0 Q-20,-30 0,-62 Q20,-30 13,0 Z", FIRE) + shape("M-6,0 Q-10,-18 0,-34 Q10,-18 6,0 Z", YELLOW))
    rig.frame("wreck", heap(HULL, LOW) + cone(-176, 34) + f'<g transform="rotate(-12)">{hat(30, -62)}</g>', EMBERS)

cut_out("shot_foreman_cone",
        plate("34,-4 34,4 -16,16 -16,-16", EYE) + paint("16,-7 16,7 2,10 2,-10", EYE_CORE) + bar(-24, -22, 10, 44, RUST, 2),
        plate("-28,-9 -58,0 -28,9", FIRE) + plate("-28,-4 -42,0 -28,4", YELLOW))
cut_out("shot_foreman_brick", bar(-28, -20, 56, 40, CONCRETE, 9) + plate("-28,-8 -19,-20 19,-20 28,-8", CONCRETE_TOP),
        plate("-20,0 20,0 20,8 -20,8", EYE))

# ---- The site

cut_out("prop_site_pillar",
        "".join(rod(f"M{x},-170 L{x + lean},{top}", RUST, 5) for x, lean, top in ((-44, -8, -226), (-8, 2, -240), (38, 16, -216))) +
        plate("-76,0 -76,-140 76,-140 76,0", CONCRETE) + plate("-76,-140 -62,-188 10,-194 30,-178 64,-184 76,-140", CONCRETE_TOP) +
        groove("30,-140 18,-112 34,-92") + groove("-76,-96 -52,-88") +
        bar(-82, -52, 164, 34, "#c9a244", 3) + stripes(-80, 84, -52, -18, 40))
cut_out("prop_site_cone", cone(0, -6, 54))
cut_out("prop_site_sign",  # days without an accident
        rod("M-70,0 L-70,-120", WOOD_DARK, 10) + rod("M70,0 L70,-120", WOOD_DARK, 10) +
        bar(-104, -190, 208, 118, WOOD, 6) + bar(-94, -180, 188, 98, "#3f6b5a", 3) +
        shape("M-76,-118 Q-74,-158 -44,-158 Q-14,-158 -12,-118 Z", "#c9a244") + bar(-84, -120, 80, 12, "#c9a244", 2) +
        f'<g transform="rotate(7 44 -130)">{bar(14, -170, 60, 78, "#cfc9b6", 3)}{ellipse(44, -131, 15, 25, GLASS)}'
        f'{ellipse(44, -131, 4, 14, "#cfc9b6")}</g>')

flat("site_slab",  # freshly poured, and somebody has walked through it
     plate("-400,-240 400,-240 400,250 -400,250", "#6b5a50") + plate("-386,-226 386,-226 386,228 -386,228", "#8a7f7c") +
     "".join(groove(f"{x},-226 {x},228", 4, "#7b706e") for x in (-129, 129)) + groove("-386,0 386,0", 4, "#7b706e") +
     "".join(paint(f"{x + 20},{y} {x + 50},{y} {x + 30},{y + 20} {x},{y + 20}", "#a89058")
             for x in range(-380, 340, 60) for y in (-222, 204)) +
     "".join(ellipse(-330 + i * 62, 150 - i * 44 + (i % 2) * 30, 15, 9, "#716665") for i in range(8)))


def foundations():
    """The house that never gets built: footings from pillar to pillar, one bay of mesh and one of bricks, and its plan."""
    rng = Random(5)
    trench, footing, chalk = "#80624c", "#8c7c70", "#b89c78"
    outline = "M-672,-288 H672 V288 H-672 Z"
    text = "".join(f'<path d="{outline}" fill="none" stroke="{color}" stroke-width="{width}" stroke-linejoin="round"/>'
                    for color, width in ((trench, 92), (footing, 56)))
    text += "".join(groove(f"{x},{y - 26} {x},{y + 26}", 4, trench) for x in range(-480, 481, 192) for y in (-288, 288))
    text += "".join(groove(f"{x},-220 {x},220", 5, trench) for x in range(-600, -420, 42))
    text += "".join(groove(f"-616,{y} -416,{y}", 5, trench) for y in range(-200, 201, 40))
    text += "".join(bar(418 + column * 66 + row % 2 * 14, -228 + row * 35, 61, 30, rng.choice(("#96664c", "#8c6048", "#9c7054")), 3)
                    for row in range(13) for column in range(3) if row + column * 2 < rng.uniform(9, 13))
    text += turned(-8, -672, 0, "".join(bar(-100 + shift, y, 200, 34, "#6b5a50") + bar(-100 + shift, y, 200, 28, "#a07c54") for shift, y in ((0, -36), (14, 2))))
    save("decal_site_footings", (-784, -340, 1512, 680), text)

    # The wing has only been pegged out, and its door opens onto the fence.
    pegs = ((730, -288), (1120, -288), (1120, 60), (930, 60), (930, 288), (730, 288))
    text = line(pegs, chalk, 5) + "".join(bar(x - 7, y - 22, 14, 28, WOOD_DARK, 2) for x, y in pegs)
    text += f'<path d="M1120,-190 H1240 A120,120 0 0 1 1120,-70" fill="none" stroke="{chalk}" stroke-width="5" stroke-dasharray="16 12"/>'
    save("decal_site_wing", (716, -316, 532, 616), text)

    text = "".join(f'<path d="M-1240,{y} Q-900,{y + 30} -860,{y + 240} T-330,{y + 470}" fill="none" stroke="{trench}" stroke-width="30" '
                   f'stroke-dasharray="12 14" opacity="0.55"/>' for y in (40, 130))
    house = groove("-70,50 -70,-10 0,-56 70,-10 70,50 -70,50", 5, "#93a0ac") + groove("-14,50 -14,8 16,8 16,50", 5, "#93a0ac")
    sheet = bar(-130, -84, 260, 168, "#5c6c84") + bar(116, -90, 30, 180, "#6c7c94", 8) + f'<g transform="rotate(180)">{house}</g>'
    text += turned(-9, -1000, -230, sheet + circle(-92, 46, 22, "none", ' stroke="#6b5a50" stroke-width="5"'))  # upside down, under a mug
    save("decal_site_plan", (-1270, -350, 960, 980), text)


foundations()
flat("site_guard", circle(0, 0, 320, AMBER, ' opacity="0.13"') +  # barrier tape, while nothing can hurt him
     f'<circle cx="0" cy="0" r="320" fill="none" stroke="{AMBER}" stroke-width="16"/>\n'
     f'<circle cx="0" cy="0" r="320" fill="none" stroke="{GLASS}" stroke-width="16" stroke-dasharray="36 47.8"/>\n')
