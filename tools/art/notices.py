"""What is pinned up and pointed with: the missions' posters, and the marks and figures of the tutorial and its manual."""
import re

from plates import AMBER, FIRE, GREEN, IVORY, RED, STEEL, YELLOW, bar, groove, plate, write
from svg import ART, INK, at, circle, document, inked, polygon, ring

PAPER, PAPER_DARK = "#d9c9a3", "#c4b088"


def put(place, x=0, y=0, mirrored=False):
    """Plates and glow of another picture. The glow may hold no groups, so each of its shapes is moved."""
    text = (ART.parent / f"{place}.svg").read_text()
    plates, _, glow = re.sub(r"</?svg[^>]*>", "", text).partition('<g id="glow">')
    move = f"translate({x},{y})" + " scale(-1,1)" * mirrored
    glow = re.sub(r'<(\w+)( transform="([^"]*)")?', lambda shape: f'<{shape[1]} transform="{move} {shape[3] or ""}"', glow.replace("</g>", ""))
    return f'<g transform="{move}">{plates}</g>\n', glow


def figure(place, box, *parts):
    write(place, document(box, "".join(plates for plates, _ in parts), "".join(glow for _, glow in parts)))


def mite(x=0, y=0):
    return [put(f"art/enemy_mite_{part}", x + dx, y + dy)
            for part, dx, dy in (("far", 14, -30), ("near", -16, -26), ("chain", -46, -50), ("hull", 0, 0), ("jaw", -40, -60))]


def arrow_up(x, y, color):
    return plate(f"{x},{y - 34} {x + 26},{y - 4} {x + 12},{y - 4} {x + 12},{y + 26} {x - 12},{y + 26} {x - 12},{y - 4} {x - 26},{y - 4}", color)


def missions():
    figure("Missions/banana_bro", "-130 -165 270 240",
           put("art/boss_banana_head"), put("art/boss_banana_jaw", -26, 6), put("art/boss_banana_eyes", 31, -44))
    figure("Missions/inquisitor", "-296 -330 592 400",
           put("art/boss_inquisitor_head"), put("art/boss_inquisitor_jaw"), put("art/boss_inquisitor_eyes", 0, -144),
           put("art/boss_inquisitor_wig", -160, -250, True), put("art/boss_inquisitor_wig", 160, -250))
    figure("Missions/challenge", "-130 -160 270 180", *mite(),
           (inked(arrow_up(-96, -104, RED) + arrow_up(110, -120, FIRE) + arrow_up(112, -36, RED)), ""))

    rays = "".join(polygon([(196, 150), at(turn * 0.5236, 132, 196, 150), at(turn * 0.5236 + 0.26, 132, 196, 150)], PAPER_DARK) for turn in range(12))
    write("Missions/hud_poster", document("0 0 392 292",
          plate("10,14 388,12 390,290 12,288", INK, ' opacity=".5"')
          + inked(plate("4,10 384,6 386,250 354,282 6,284", PAPER) + plate("386,250 354,282 356,252", PAPER_DARK), 4) + rays
          + inked(circle(28, 30, 10, STEEL) + circle(360, 28, 10, STEEL))))
    write("Missions/hud_stamp", document("-84 -84 168 168",
          circle(0, 0, 78, GREEN, f' stroke="{INK}" stroke-width="6"') + ring(65, IVORY, 4, ' stroke-dasharray="10 7"')
          + groove("-34,2 -10,28 36,-28", 26) + groove("-34,2 -10,28 36,-28", 15, IVORY)))
    write("Missions/hud_clock", document("-20 -20 40 40", ring(15, STEEL, 3.5) + groove("0,-8 0,1 7,5", 3.5, STEEL)))


def marks():
    write("Tutorial/hud_ring", document("-104 -104 208 208", ring(96, INK, 15) + ring(96, YELLOW, 9)))
    write("Tutorial/hud_key", document("0 0 56 56", inked(bar(2, 2, 52, 52, STEEL, 7) + bar(5, 2, 46, 43, IVORY, 6), 3), borders=(14, 14, 14, 18)))
    outline = "3,15 15,3 69,3 69,57 57,69 3,69"
    write("Tutorial/hud_callout", document("0 0 72 72", plate(outline, "#1a1e31", f' stroke="{YELLOW}" stroke-width="4" stroke-linejoin="round"'), borders=20))
    write("Tutorial/hud_figure_rim", document("0 0 72 72", plate("6,6 66,6 66,66 6,66", "none", f' stroke="{INK}" stroke-width="6" stroke-linejoin="round"'), borders=20))
    body = '<rect x="-19" y="-26" width="38" height="52" rx="17" fill="{}"/>'
    write("Tutorial/hud_mouse", document("-28 -28 56 56", inked(
        body.format(IVORY) + f'<path d="M0,-26 H-2 A17,17 0 0 0 -19,-9 V-1 H0 Z" fill="{FIRE}"/>' + groove("0,-1 19,-1"), 3)))
    write("Tutorial/hud_arrow", document("-40 -30 80 60", inked(plate("-36,-11 4,-11 4,-26 36,0 4,26 4,11 -36,11", AMBER), 4)))


def figures():
    figure("Tutorial/mecha", "-92 -210 240 226",
           put("IconGroup/EngineGroup/3000210"), put("IconGroup/ArmorGroup/2000210", 0, -66), put("IconGroup/WeaponGroup/1000210", 0, -72))
    figure("Tutorial/mite", "-106 -126 200 140", *mite())


missions()
marks()
figures()
