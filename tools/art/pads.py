"""What there is to press on a game controller, as captions show it."""
from plates import IVORY, IRON, STEEL, write
from svg import INK, circle, curve, document, inked, line, path, polygon, square

BOX = square(28)
LETTERS = {
    "A": "M-8,10 L0,-10 L8,10 M-5,4 H5",
    "B": "M-7,0 H1 A5,5 0 0 0 1,-10 H-7 V10 H2 A5,5 0 0 0 2,0",
    "X": "M-8,-10 L8,10 M8,-10 L-8,10",
    "Y": "M-8,-10 L0,0 L8,-10 M0,0 V10",
    "L": "M-6,-10 V10 H7",
    "R": "M-7,10 V-10 H1 A5.5,5.5 0 0 1 1,1 H-7 M1,1 L8,10",
    "T": "M-8,-10 H8 M0,-10 V10",
    "3": "M-6,-10 H6 L0,-2 A6,6 0 1 1 -7,6",
}
WAYS = {"Up": (0, -1), "Down": (0, 1), "Left": (-1, 0), "Right": (1, 0)}


def letter(name, color, x=0.0, y=0.0, size=1.0, width=4.5):
    return (f'<g transform="translate({x:.1f},{y:.1f}) scale({size})">\n'
            f'{curve(LETTERS[name], color, round(width / size, 1))}</g>\n')


def show(name, *shapes):
    write(f"Controls/Pad/hud_{name}", document("-28 -28 56 56", "".join(shapes)))


def disc(color, radius=24):
    return circle(0, 0, radius + 2, INK) + circle(0, 0, radius, color)


def arrow(x, y, far, size, color):
    """Its tip is that far out."""
    return polygon([(x * far, y * far), (x * (far - size) + y * size, y * (far - size) + x * size),
                    (x * (far - size) - y * size, y * (far - size) - x * size)], color)


def faces():
    for name, color in (("A", "#8fd14a"), ("B", "#ff6a55"), ("X", "#4fb4f0"), ("Y", "#ffd84a")):
        show(f"{name}_Xbox", disc(IRON), letter(name, color))
        show(f"{name}_NS", disc(IVORY), letter(name, INK))
    show("Select_Xbox", disc(IRON, 20),
         inked(f'<rect x="-10" y="-9" width="12" height="11" fill="{IVORY}"/>'
               f'<rect x="-3" y="-2" width="12" height="11" fill="{IVORY}"/>', 2.5))
    show("Start_Xbox", disc(IRON, 20), *(line([(-8, y), (8, y)], IVORY, 3.5) for y in (-7, 0, 7)))
    show("Plus_NS", line([(-16, 0), (16, 0)], INK, 15), line([(0, -16), (0, 16)], INK, 15),
         line([(-16, 0), (16, 0)], IVORY, 8), line([(0, -16), (0, 16)], IVORY, 8))
    show("Minus_NS", line([(-16, 0), (16, 0)], INK, 15), line([(-16, 0), (16, 0)], IVORY, 8))


def shoulders():
    for x, side in ((1, "L"), (-1, "R")):
        bumper = f"M{-26 * x},14 V-2 Q{-24 * x},-14 {-10 * x},-15 H{26 * x} V14 Z"
        trigger = f"M{-22 * x},25 V-8 Q{-20 * x},-25 {-2 * x},-26 H{14 * x} Q{22 * x},-26 {22 * x},-16 V25 Z"
        for name, shape, y in (("B", bumper, 0), ("T", trigger, 2)):
            show(f"{side}{name}_Xbox", inked(path(shape, IVORY), 3),
                 letter(side, INK, -9, y, 0.85, 4), letter(name, INK, 9, y, 0.85, 4))


def sticks():
    well = circle(0, 0, 26, INK) + circle(0, 0, 24, IRON)
    for side in "LR":
        cap = circle(0, 0, 15, INK) + circle(0, 0, 13.5, IVORY) + letter(side, INK, 0, 0, 0.72, 3.5)
        out = {way: arrow(x, y, 23, 6, IVORY) for way, (x, y) in WAYS.items()}
        show(f"{side}Strick", well, *out.values(), cap)
        for way, shape in out.items():
            show(f"{side}_{way}", well, shape, cap)
        show(f"{side}_Hor", well, out["Left"], out["Right"], cap)
        show(f"{side}_Vert", well, out["Up"], out["Down"], cap)
        show(f"{side}3", disc(IVORY), letter(side, INK, -7, 0, 0.8, 4), letter("3", INK, 8, 0, 0.8, 4))


def crosses():
    outline = "-8,-24 8,-24 8,-8 24,-8 24,8 8,8 8,24 -8,24 -8,8 -24,8 -24,-8 -8,-8"
    cross = inked(polygon([tuple(map(float, corner.split(","))) for corner in outline.split()], STEEL), 3)
    for way, (x, y) in WAYS.items():
        arm = [(x * 8 + y * 7, y * 8 + x * 7), (x * 23 + y * 7, y * 23 + x * 7),
               (x * 23 - y * 7, y * 23 - x * 7), (x * 8 - y * 7, y * 8 - x * 7)]
        show(f"DPad_{way}", cross, polygon(arm, "#ffd84a"))


faces()
shoulders()
sticks()
crosses()
