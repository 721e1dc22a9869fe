"""What the enemies of all regions have in common: warnings, the glint of an eye, wreckage."""
from random import Random

from plates import AMBER, GLASS, GREEN, GUNMETAL, IRON, STEEL, WOOD, WOOD_DARK, bar, groove, plate
from rig import EYE, EYE_CORE, cut_out, shape
from svg import INK, at, circle, ellipse, polygon, ring, rod, save, square, star

# Warnings are drawn for a radius of 2, or 0.8 if they are small: a border is as wide as the other. It has a light core,
# which tells it from the floor without its hue.
for name, radius in ("circle", 190), ("dot", 76):
    save(f"decal_warning_{name}", square(radius + 10),
         circle(0, 0, radius, EYE, ' opacity=".22"') + ring(radius - 1, INK, 17, ' opacity=".8"') +
         ring(radius - 1, EYE, 10) + ring(radius - 1, EYE_CORE, 4))
save("decal_warning_fill", (-200, -200, 400, 400), circle(0, 0, 186, EYE) + ring(182, EYE_CORE, 8))

save("decal_warning_strip", (0, -48, 96, 96), borders=16, plates="".join(
    f'<rect x="7" y="-41" width="82" height="82" {look}/>\n' for look in (
        f'fill="{EYE}" opacity=".22"', f'fill="none" stroke="{INK}" stroke-width="14" opacity=".8"',
        f'fill="none" stroke="{EYE}" stroke-width="9"', f'fill="none" stroke="{EYE_CORE}" stroke-width="4"')))
# What fills it ends in an edge with arrows behind it, which run the way of the blow.
save("decal_warning_run", (0, -48, 144, 96), borders=(0, 0, 100, 0), plates=
     f'<rect x="0" y="-42" width="144" height="84" fill="{EYE}" opacity=".5"/>\n' + "".join(
         polygon([(x, -24), (x + 13, -24), (x + 30, 0), (x + 13, 24), (x, 24), (x + 17, 0)], EYE_CORE, f' opacity="{light}"')
         for x, light in ((52, ".3"), (78, ".45"), (104, ".6"))) +
     f'<rect x="138" y="-42" width="6" height="84" fill="{EYE_CORE}"/>\n')

save("fx_glint", (-44, -34, 88, 68), glow=plate("-42,0 -7,-6 0,-32 7,-6 42,0 7,6 0,32 -7,6", "#ffffff"))
save("fx_charge", (-22, -22, 44, 44), glow=polygon(star(Random(3), 21, 6, .55), EYE) + polygon(star(Random(4), 11, 6, .6), EYE_CORE))

cut_out("shot_shell", plate("-30,-13 -14,-6 -14,6 -30,13", AMBER) +
        shape("M-18,-9 Q0,-22 18,-15 Q32,-8 32,0 Q32,8 18,15 Q0,22 -18,9 Z", IRON),
        shape("M4,-15 L14,-14 L14,14 L4,15 Z", EYE) + bar(7, -7, 5, 14, EYE_CORE, 1))

cog = [at(3.1416 * (i // 4 * 2 + (0, .25, .75, 1)[i % 4]) / 6, (11, 16, 16, 11)[i % 4]) for i in range(24)]
LEAF, BARK = "#4f8f45", "#6b4a3e"
WRECKAGE = {
    "cog": polygon(cog, STEEL) + circle(0, 0, 3.5, GLASS),
    "nut": polygon([at(3.1416 * i / 3, 11) for i in range(6)], AMBER) + circle(0, 0, 3, GLASS),
    "screw": bar(-8, -4, 24, 9, STEEL, 2) + bar(-15, -9, 10, 19, GUNMETAL, 2),
    "spring": rod("M-15,5 L-9,-6 L-3,6 L3,-6 L9,6 L15,-4", STEEL, 3),
    "sheet": plate("-24,-12 14,-17 26,-2 12,3 18,15 -20,14", GUNMETAL) + plate("-14,-13 -3,-15 -1,14 -12,14", AMBER),
    "pipe": rod("M-20,8 L2,8 L16,-10", GUNMETAL, 10) + bar(-27, -2, 10, 20, STEEL, 2),
    "socket": bar(-19, -14, 38, 28, GUNMETAL, 7) + bar(-11, -6, 22, 12, GLASS, 2),
    "leaf": shape("M-16,4 Q-4,-16 17,-6 Q8,14 -16,4 Z", GREEN),
    "dark_leaf": shape("M-13,-5 Q8,-13 14,6 Q-6,13 -13,-5 Z", LEAF),
    "twig": rod("M-15,5 L2,-1 L15,3", WOOD, 4) + rod("M0,0 L7,-11", WOOD, 3),
    "bark": plate("-24,-10 -4,-15 24,-11 17,0 25,12 -18,14", WOOD_DARK) + groove("-12,0 8,-2"),
    "root": rod("M-22,8 Q-6,-16 4,0 Q12,12 22,-6", BARK, 9),
}
for name, plates in WRECKAGE.items():
    cut_out(f"fx_wreck_{name}", plates)


def remain(name, seed, stain, crumbs):
    """A scorch with a puddle in it."""
    rng = Random(seed)
    def flat(points):
        return [(x, y * .55) for x, y in points]
    text = polygon(flat(star(rng, 118, 13, .62)), "#2a2030", ' opacity=".3"')
    text += polygon(flat(star(rng, 76, 10, .66)), "#1c1826", ' opacity=".4"')
    text += ellipse(rng.uniform(-12, 12), 4, 38, 17, stain, ' opacity=".6"')
    for _ in range(7):
        x, y = at(rng.uniform(0, 6.28), rng.uniform(45, 105))
        text += ellipse(x, y * .55, rng.uniform(5, 10), rng.uniform(3, 5), rng.choice(crumbs), ' opacity=".55"')
    save(f"decal_remain_{name}", (-124, -72, 248, 144), text)


remain("oil", 1, "#241f3d", (IRON, "#241f3d"))
remain("soot", 2, "#1c1826", (IRON, GUNMETAL))
remain("sap", 3, "#35502c", (LEAF, BARK))
remain("mixed", 4, "#2b3a34", (LEAF, IRON))
