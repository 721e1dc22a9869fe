"""What all bosses leave behind."""
from random import Random

from plates import AMBER, FIRE, GUNMETAL, IRON, STEEL, YELLOW, bar, plate
from rig import BossRig, bolt, box_around
from svg import circle, polygon, rod, save, star

SOOT = "#2c2a3e"


def heap(hull, low):
    """Plates of that colour on a burnt patch. A boss lays what it was known by on top."""
    return (polygon([(x, y * .42 - 14) for x, y in star(Random(4), 250, 13, .78)], SOOT, ' stroke="none" opacity="0.55"') +
            rod("M-150,-40 L-186,-78 L-170,-104", IRON, 12) + rod("M96,-60 L140,-96 L176,-88", GUNMETAL, 9) +
            plate("-176,4 -140,-52 -60,-78 70,-74 150,-42 186,8 90,30 -84,32", IRON) +
            plate("-150,-4 -128,-56 -58,-64 -44,-2 -92,18", low) + plate("50,-66 132,-50 160,0 84,16", hull) +
            plate("-66,-70 20,-88 60,-40 -30,-20", hull) + plate("-30,0 54,-20 78,18 -12,32", low) +
            bar(-226, 6, 44, 20, low) + plate("196,18 232,4 244,28 206,36", AMBER) + bar(120, 38, 36, 16, GUNMETAL) +
            circle(-128, 40, 17, STEEL) + bolt(-128, 40, 6, IRON) + bolt(108, -26) + bolt(-96, -30))


def flat(name, shapes):
    """Something on the floor, without ink."""
    save(f"decal_{name}", box_around(shapes), shapes)


EMBERS = "".join(circle(x, y, 5, FIRE) + circle(x, y, 2.5, YELLOW) for x, y in ((-40, -10), (70, -14), (-112, 16)))

if __name__ == "__main__":
    with BossRig("shared") as rig:
        rig.part("wreck", heap(GUNMETAL, "#4a5268"), EMBERS)
