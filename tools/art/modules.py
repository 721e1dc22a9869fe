"""The rack of the module window, and the presents beside the choice of an enhancement."""
from plates import (AMBER, GUNMETAL, IVORY, RED, STEEL, WOOD, WOOD_DARK, YELLOW, bar, groove, plate,
                    svg, write)
from svg import INK, circle, document, inked

NIGHT, WHITE = "#1a1e31", "#ffffff"
SHELF_HEIGHT, GRILLE_FRAMES = 158, 10


def flat(name, box, shapes, borders=0):
    write(f"ModuleGroup/Rack/hud_{name}", document(box, shapes, borders=borders))


def rack():
    flat("board", "0 0 96 18", bar(0, 0, 96, 18, INK, 0) + bar(0, 3, 96, 12, WOOD_DARK, 0)
         + bar(0, 3, 96, 6, WOOD, 0) + groove("14,6 40,6", 2, "#d9a468"))
    flat("post", "0 0 24 44", bar(0, 0, 24, 44, INK, 0) + bar(3, 0, 18, 44, GUNMETAL, 0)
         + bar(3, 0, 4, 44, STEEL, 0) + bar(9, 14, 8, 16, NIGHT, 2))
    flat("lamplight", "0 0 16 160",
         '<defs><linearGradient id="fall" gradientUnits="userSpaceOnUse" x1="0" y1="0" x2="0" y2="160">'
         f'<stop offset="0" stop-color="{WHITE}" stop-opacity="0.34"/>'
         f'<stop offset="1" stop-color="{WHITE}" stop-opacity="0.05"/></linearGradient></defs>\n'
         + bar(0, 0, 16, 160, "url(#fall)", 0) + bar(0, 0, 16, 4, WHITE, 0))


def grille():
    """One strip of it, from shut to rolled up."""
    for frame in range(GRILLE_FRAMES):
        foot = round(SHELF_HEIGHT * (1 - (frame / GRILLE_FRAMES) ** 1.6))
        flat(f"grille_{frame}", f"0 0 48 {SHELF_HEIGHT}",
             plate(f"0,0 48,0 48,{foot} 0,{foot}", "#0b0d16", ' opacity=".3"')
             + plate(f"22,0 26,0 26,{foot} 22,{foot}", STEEL, ' opacity=".16"')
             + bar(0, foot - 14, 48, 14, INK, 0)
             + plate(f"10,{foot - 11} 34,{foot - 11} 26,{foot - 2} 2,{foot - 2}", "#a8862f"))


def lights():
    """White, to be tinted. A shelf's row of lamps has round ends; a module has plain strokes, so that
    nobody counts them as lamps."""
    shapes = {"left": "2,10 10,2 34,2 34,30 10,30 2,22", "middle": "2,2 34,2 34,30 2,30",
              "right": "2,2 26,2 34,10 34,22 26,30 2,30"}
    for name, points in shapes.items():
        flat(f"light_{name}", "0 0 36 32", inked(plate(points, "#4a4a4a"), 4)
             + circle(18, 16, 10.5, "#d8d8d8") + circle(15, 13, 4.5, WHITE))
    flat("level", "0 0 36 14", inked(bar(2, 2, 32, 10, WHITE, 2), 4))


def signs():
    flat("padlock", "-32 -40 64 76", groove("-14,-6 -14,-22 -7,-31 7,-31 14,-22 14,-6", 14)
         + groove("-14,-6 -14,-22 -7,-31 7,-31 14,-22 14,-6", 6, STEEL)
         + inked(bar(-26, -10, 52, 42, AMBER, 7), 4) + circle(0, 6, 6, INK) + groove("0,8 0,20", 5))
    flat("rise", "-26 -26 52 52", inked(circle(0, 0, 23, AMBER), 4)
         + plate("0,-15 14,1 6,1 6,13 -6,13 -6,1 -14,1", INK))
    flat("arrow", "-16 -20 32 40", inked(plate("0,-17 14,0 6,0 6,16 -6,16 -6,0 -14,0", STEEL), 4))
    flat("flag", "-20 -24 40 48", inked(bar(-15, -21, 7, 42, STEEL, 1)
         + plate("-8,-20 17,-10 -8,1", RED), 4))


def presents():
    """What a cat brings home, for once in boxes."""
    def box(x, y, width, height, paper, ribbon, turn=0):
        middle = x + width / 2
        return (f'<g transform="rotate({turn} {middle} {y + height})">'
                + bar(x, y, width, height, paper, 6) + bar(x - 7, y - 4, width + 14, 30, paper, 6)
                + bar(middle - 12, y - 4, 24, height + 4, ribbon, 2) + "</g>")
    paw = circle(62, -50, 13, WOOD_DARK, ' stroke="none"') + "".join(
        circle(62 + x, -50 + y, 6, WOOD_DARK, ' stroke="none"') for x, y in ((-17, -13), (-6, -22), (7, -22), (18, -13)))
    write("UiScreens/presents", svg(
        "-124 -494 248 504",
        box(-104, -140, 208, 140, "#d9a468", RED) + paw + box(-84, -258, 160, 114, "#4f9a94", IVORY, -3)
        + box(-52, -360, 116, 96, "#a878d8", AMBER, 4)
        + plate("12,-366 -34,-406 -44,-372", AMBER) + plate("12,-366 58,-402 64,-368", AMBER) + circle(12, -368, 11, YELLOW)
        + groove("70,-236 96,-214", 4, IVORY)
        + plate("84,-218 102,-222 112,-190 104,-172 116,-156 92,-152 96,-170 84,-186", STEEL) + circle(96, -206, 3, INK)  # a fish
        , stroke=4.5))


rack()
grille()
lights()
signs()
presents()
