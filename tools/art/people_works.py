"""Those whom one meets in the Works: nobody has told them that the shop is closed."""
from plates import AMBER, BLUE, GLASS, GUNMETAL, IRON, ORANGE, STEEL, WOOD, WOOD_DARK, plate
from puppet import *
from rig import paint
from svg import INK, at, polygon

THIN = ' stroke-width="2.5"'
VIOLET, VIOLET_CORE = "#b878f0", "#f0e0ff"


def envelope(x, y):
    return (pad(x - 17, y - 12, 34, 24, CREAM, 3) + stitch(f"M{x - 14},{y - 9} L{x},{y + 2} L{x + 14},{y - 9}", WOOD_DARK, 3) +
            circle(x, y + 2, 4, ROSE, BARE))


def five_points(x, y, radius, fill):
    return polygon([at(i * .6283 - 1.571, radius * (.45 if i % 2 else 1), x, y) for i in range(10)], fill, BARE)


# A vending machine, long sold out.
with Person("Merchant", top=236, face=(2, -146, 150), mat="straw") as p:
    def panel(left, right, fill):
        return shape(f"M-60,-236 Q{-60 + left * .85:.0f},-232 {-60 + left},-190 Q{-60 + (left + right) // 2},-174 {-60 + right},-190 "
                     f"Q{-60 + right * .85:.0f},-232 -60,-236 Z", fill)

    p.part("Parasol", rod("M-60,-56 L-60,-204", WOOD, 6) + circle(-60, -240, 7, WOOD) + panel(-112, -70, TEAL) + panel(70, 112, TEAL) +
           panel(-70, -24, CREAM) + panel(24, 70, CREAM) + panel(-24, 24, TEAL), pivot=(-60, -80), angle=-17)
    p.part("Feet", shoe(14, -2, IRON, 30) + shoe(-38, 2, GUNMETAL, 32))
    p.part("Cabinet", pad(-46, -168, 96, 156, ROSE, 26, 8) + visor(8, -141, 62, 32) + pad(-37, -116, 56, 64, "#2d4a58", 6) +
           stitch("M-33,-85 L15,-85", STEEL, 4) +
           "".join(circle(x, y, 6, "none", f' stroke="{STEEL}" stroke-width="3"') for x in (-24, -8, 8) for y in (-95, -63)) +
           pad(26, -116, 17, 64, CREAM, 4) + stitch("M34,-107 L34,-95", INK) + dots("34,-80 34,-66", 4.5, TEAL) +
           pad(-28, -42, 64, 20, GLASS, 5), pivot=(0, -12))
    p.eyes("Cabinet", 8, -140)
    p.part("Flap", pad(-30, -44, 68, 23, BRASS, 5), pivot=(4, -44), on="Cabinet")
    p.part("Arm", arm("M-44,-70 Q-74,-66 -62,-90", GUNMETAL, CREAM, 7), pivot=(-44, -70), on="Cabinet")
    p.part("Neon", rod("M50,-150 L92,-150 M80,-150 L80,-140", GUNMETAL, 4) + pad(58, -140, 46, 46, GLASS, 10),
           stitch("M68,-118 L70,-105 L86,-105 L88,-118 L68,-118 M88,-116 Q99,-114 88,-108", EMBER, 3.5) +
           stitch("M74,-124 L76,-132 M82,-124 L84,-132", EMBER_CORE, 3), pivot=(50, -150))
    p.part("Moth", shape("M4,-30 Q-22,-56 -16,-30 Q-12,-16 4,-30 Q20,-16 24,-30 Q30,-56 4,-30 Z", CREAM), pivot=(4, -30), hidden=True)
    p.idle(7,
           Parasol=wave(turn, -2, 3, 2),
           Cabinet=turn(shake(2, 2.8, 3, -3)) + stretch("2.8:1 2.95:.94 3.2:1 5.6:1 6.1:.96 6.8:1"),
           Arm=turn(shake(2, 2.8, -8, 8)),
           Flap=lengthen("3.1:1 3.3:.25 4.2:.25 4.35:1"),
           Moth=show("3.3:0 3.4:1 5.3:1 5.6:0") + rise("3.4:0 4:36 4.3:28 5:100 5.6:150") + shift("3.4:0 4:56 4.6:104 5.1:84 5.6:120") +
                widen(shake(3.4, 5.6, .4, 1, .1, 1)),
           Eyes=moods("0:open 2:shut 3:glad 3.5:wide 5.4:half", [.7]) + shift("3.5:0 4.2:7 5.4:7 5.8:0"))
    p.talk(2.4,
           Flap=wave(lengthen, 1, .35, 7),
           Cabinet=wave(stretch, 1, 1.03, 3),
           Parasol=wave(turn, -3, 4, 2),
           Arm=wave(turn, 0, -6, 2),
           Eyes=moods("0:glad 1:open", [1.8]))
    p.state("Thanks", .8, {"Idle": "end"}, Cabinet=turn(".3:-9 .5:-9 .8:0"), Parasol=turn(".35:-12 .8:0"), Eyes=moods("0:glad"))
    p.state("Sorry", .8, {"Idle": "end"}, Cabinet=turn(shake(0, .7, 3, -3, .12)), Eyes=moods("0:half"))
    p.state("Idle", 5, {"Talk": "Talk"}, True, of="Neon", Neon=lengthen(shake(3, 3.3, .96, 1, .05, 1)) + wave(turn, -2, 2, 2))
    p.state("Talk", .6, {"Idle": "!Talk"}, True, of="Neon", Neon=wave(turn, -4, 4, 1))
    p.state("Swinging", .8, {"Idle": "end"}, of="Neon", Neon=turn(".15:16 .4:-10 .6:5 .8:0"))
    p.controller("Neon")["parameters"].update(Talk=False, PlayThanks=False, ActionFail=False)
    p.controller("Neon")["any"] = {"Swinging": ["PlayThanks", "ActionFail"]}
    p.on("PlayThanks", "Thanks", False)
    p.on("ActionFail", "Sorry", False)

# A crash-test dummy on a spring.
with Person("Tester", top=204, face=(0, -146, 136), mat="teal", relay="GenEventRoomNPCAnimEvent", sounds=["Ejection"]) as p:
    def target(x, y, r):
        return (circle(x, y, r, CREAM, THIN) +
                patch(f"M{x},{y} L{x + r},{y} Q{x + r},{y - r} {x},{y - r} Z M{x},{y} L{x - r},{y} Q{x - r},{y + r} {x},{y + r} Z", GUNMETAL))

    p.joint("Dummy")
    p.part("Spring", "".join(rod(f"M-26,{y} Q-8,{y + 10} 14,{y - 6}", SILVER, 5) for y in (-24, -38, -52, -66)) +
           shape("M-42,0 Q-40,-20 -6,-20 Q28,-20 30,0 Q-6,8 -42,0 Z", TEAL_DARK), on="Dummy")
    p.joint("Trunk", (-6, -64), on="Dummy")
    p.part("Chest", rod("M-6,-120 L-6,-136", GUNMETAL, 12) +
           shape("M-30,-66 Q-44,-100 -36,-124 L24,-124 Q32,-100 18,-66 Q-6,-58 -30,-66 Z", TEAL) +
           plate("-34,-124 -22,-124 22,-76 14,-66", CREAM) + target(-18, -86, 11), pivot=(-6, -64), on="Trunk")
    p.part("Head", shape("M-42,-164 Q-42,-204 -4,-204 Q38,-204 38,-164 Q38,-130 0,-130 Q-42,-130 -42,-164 Z", AMBER) +
           visor(9, -165, 54, 30) + target(-29, -166, 10) + stitch("M-12,-198 L10,-187 M8,-199 L-10,-186", BLUSH, 7) +
           stitch("M0,-142 Q9,-137 18,-143", INK, 3.5), pivot=(-6, -132), on="Trunk")
    p.eyes("Head", 9, -164)
    p.part("Sling", arm("M-36,-116 Q-58,-104 -54,-80", AMBER, CREAM, 9), pivot=(-36, -116), on="Trunk")
    p.joint("Arm", (22, -112), on="Trunk")
    p.part("Button", pad(70, -156, 12, 20, STEEL, 2) + pad(61, -166, 30, 14, ROSE, 5), pivot=(76, -140), on="Arm")
    p.part("Watch", circle(76, -96, 46, BRASS) + circle(76, -96, 36, CREAM) + patch("M76,-96 L76,-129 Q96,-128 105,-112 Z", BLUSH) +
           "".join(circle(*at(i * .785, 28, 76, -96), 2.6, WOOD_DARK, BARE) for i in range(8)) + arm("M22,-112 Q22,-88 36,-80", AMBER),
           pivot=(22, -112), on="Arm")
    p.part("Hand", "", stitch("M76,-90 L76,-122", TEAL_DARK, 5) + circle(76, -96, 5.5, TEAL_DARK), pivot=(76, -96), on="Arm")
    p.idle(6,
           Trunk=turn("0:-3 .8:3 1.6:-3 2.4:2 3:0 3.3:16 3.55:-12 3.8:8 4.1:-5 4.5:3 5.2:2") + rise("2.7:0 3:-14 3.2:10 3.5:-5 3.8:0"),
           Spring=lengthen("2.7:1 3:.8 3.2:1.15 3.5:.93 3.8:1"),
           Head=turn("1:-8 2.6:-10 3.4:20 3.65:-18 3.9:12 4.2:-7 4.6:0") + rise("3.1:0 3.3:22 3.55:0"),
           Hand=spin(-720),
           Button=rise("2.8:0 2.9:-9 3.1:0"),
           Sling=turn("3:0 3.3:-70 3.7:10 4:0"),
           Eyes=moods("0:half 3:wide 4.2:glad 5.4:open", [1.4]))
    p.talk(2,
           Trunk=wave(turn, -4, 4, 2) + wave(rise, -3, 4, 4),
           Spring=wave(lengthen, .96, 1.06, 4),
           Head=wave(turn, 6, -6, 3),
           Hand=spin(-720),
           Sling=wave(turn, -10, -50, 2),
           Eyes=moods("0:open 1.1:glad", [.6]))
    p.state("Leaving", 1.3, events={"0": ["BeforeLeave", "PlaySE 0"], "end": "OnLeaveComplete"},
            Button=rise(".1:-9"),
            Spring=lengthen(".45:.45 .6:1.3"),
            Trunk=rise(".45:-36 .6:20"),
            Head=turn(".45:-10 .6:18"),
            Sling=turn(".45:0 .6:-120"),
            Dummy=rise(".5:0 1.2:1300", "InSine") + turn(".55:0 1.2:200", "InSine"),
            Hand=spin(-1800),
            Shadow=show(".5:1 .9:0"),
            Light=show(".6:.35 1.25:0"),
            Mat=show(".9:1 1.25:0"),
            Eyes=moods("0:glad .3:shut .55:wide"))
    p.on("Leave", "Leaving", False)

# A sewing machine that darns shields.
with Person("ShieldSmith", top=200, face=(20, -148, 136), wide=True) as p:
    p.part("Table", rod("M-62,-62 Q-44,-34 -66,-5 M14,-62 Q-4,-34 18,-5", GUNMETAL, 8) + rod("M-52,-34 L4,-34", GUNMETAL, 5) +
           pad(-80, -76, 118, 16, WOOD, 5) + shape("M-14,-78 L26,-78 L30,-38 L18,-44 L8,-36 L-2,-44 L-12,-38 Z", ROSE) +
           dots("-2,-66 16,-64 7,-53", 3.5, CREAM))
    p.part("Treadle", pad(-46, -20, 44, 11, BRASS, 4), pivot=(-24, -14))
    p.part("Shield", shape("M40,-76 Q76,-92 112,-76 Q116,-20 76,0 Q36,-20 40,-76 Z", BLUE) +
           patch("M76,-81 Q94,-80 109,-74 Q112,-22 76,-4 Z", "#2f86b0") + plate("50,-62 76,-66 80,-38 54,-36", AMBER) +
           stitch("M60,-69 L61,-59 M47,-48 L57,-49 M66,-42 L67,-32 M73,-52 L83,-53", CREAM, 3) +
           stitch("M86,-34 L98,-24 M98,-36 L86,-22", CREAM, 3), pivot=(76, 0))
    p.joint("Machine", (-40, -76))
    p.part("Wheel",
           circle(-70, -134, 27, BRASS) + circle(-70, -134, 17, IRON) + stitch("M-70,-151 L-70,-117 M-87,-134 L-53,-134", BRASS, 5),
           pivot=(-70, -134), on="Machine")
    p.part("Thread", stitch("M-30,-186 Q20,-214 80,-196", ROSE, 4), pivot=(-30, -186), on="Machine")
    p.part("Spool", pad(-44, -196, 26, 30, ROSE, 2) + pad(-49, -202, 36, 9, PINE, 3) + pad(-49, -170, 36, 9, PINE, 3), pivot=(-31, -162),
           on="Machine")
    p.part("Neck",
           shape("M-64,-78 Q-56,-100 -60,-136 Q-60,-162 -34,-162 L10,-162 L10,-126 L-14,-126 Q-28,-124 -26,-104 Q-26,-88 -16,-78 Z", TEAL) +
           stitch("M-44,-96 Q-48,-146 -22,-146", BRASS, 4) + circle(-44, -92, 4.5, BRASS, BARE), pivot=(-40, -76), on="Machine")
    p.part("Needle", shape("M71,-200 Q80,-232 89,-200 L86,-110 L80,-68 L74,-110 Z", SILVER) + ellipse(80, -197, 2.5, 11, GLASS, BARE),
           pivot=(80, -140), on="Machine")
    p.part("Head", rod("M50,-128 L78,-128", BRASS, 7) + pad(68, -138, 24, 20, BRASS, 5) + rod("M16,-112 L16,-88 L28,-86", SILVER, 4) +
           pad(-16, -172, 76, 64, TEAL, 24) + visor(25, -143, 58, 30) + stitch("M16,-119 Q24,-115 32,-119", INK, 3.5) +
           rod("M12,-182 L6,-196 M30,-182 L36,-195", SILVER, 1) + dots("5,-198 37,-197", 5, AMBER, THIN) +
           shape("M0,-170 Q0,-188 22,-188 Q44,-188 44,-170 Z", PLUM), pivot=(-8, -140), on="Machine")
    p.eyes("Head", 25, -142)
    p.idle(6,
           Needle=rise(shake(.3, 3.1, -24, 6, .1) + " 3.5:26 5.4:26 5.8:0"),
           Wheel=turn(".3:0 3.2:-1440 6:-1440"),
           Treadle=turn(shake(.3, 3.1, 12, -12, .2)),
           Spool=turn(shake(.3, 3.1, 5, -5, .1)),
           Thread=turn(shake(.3, 3.1, -11, 2, .1) + " 3.5:12 5.4:12 5.8:0"),
           Shield=turn("1:3 2:-3 3.1:0 3.9:0 4.2:-9 5:-9 5.3:0"),
           Head=turn("0:-4 3.1:-4 3.6:5 5.4:5"),
           Eyes=moods("0:half 3.3:open 4.3:glad 5.5:half", [3.8]))
    p.talk(2.4,
           Machine=wave(turn, 0, 3, 2),
           Head=wave(turn, 5, -2, 6),
           Needle=wave(rise, 14, 0, 6),
           Thread=wave(turn, 7, 0, 6),
           Wheel=spin(-360),
           Treadle=wave(turn, 8, -8, 3),
           Eyes=moods(blinks=[1.3]))

# A capsule machine, incognito.
with Person("StrangeMerchant", top=214, face=(4, -150, 140), mat="straw", light="#c8a0ff") as p:
    def capsule(x, y, fill, r=10):
        return (circle(x, y, r, CREAM, THIN) +
                shape(f"M{x - r},{y} C{x - r},{y - r * 1.35} {x + r},{y - r * 1.35} {x + r},{y} Z", fill).replace("/>", THIN + "/>"))

    p.part("Shoes", shoe(6, -2, IRON, 38) + shoe(-30, 2, GUNMETAL, 38))
    p.joint("Trunk", (0, -12))
    p.part("Crank", rod("M-30,-78 L-76,-78", BRASS, 10) +
           shape("M-70,-78 Q-64,-128 -92,-128 Q-122,-124 -100,-78 Q-122,-32 -92,-28 Q-64,-28 -70,-78 Z", BRASS) +
           ellipse(-90, -106, 8, 10, GLASS) + ellipse(-90, -50, 8, 10, GLASS), pivot=(-40, -78), on="Trunk")
    p.part("Lining", plate("28,-112 104,-120 96,-26 36,-18", PLUM) +
           "".join(capsule(x, y, fill) for x, y, fill in
                   ((62, -96, AMBER), (86, -99, BLUE), (62, -68, MOSS), (85, -70, ORANGE), (62, -40, BLUE), (83, -42, AMBER))) +
           circle(102, -118, 10, IRON), pivot=(34, -70), on="Trunk", hidden=True)
    p.part("Globe", circle(4, -146, 44, "#5f8f9c") + capsule(-24, -132, AMBER) + capsule(-26, -152, ROSE) + capsule(-6, -118, BLUE) +
           capsule(16, -116, MOSS) + capsule(34, -126, ORANGE) + visor(17, -152, 56, 26), pivot=(4, -108), on="Trunk")
    p.eyes("Globe", 17, -153, mood="half")
    p.part("Hat", shape("M-30,-178 L-24,-212 Q-8,-220 4,-210 Q18,-220 30,-210 L38,-178 Z", WOOD_DARK) +
           plate("-30,-178 -28,-192 35,-192 38,-178", TEAL) +
           shape("M-58,-182 Q0,-188 68,-176 Q50,-162 4,-168 Q-40,-166 -58,-182 Z", WOOD_DARK), pivot=(4, -174), on="Globe", angle=-4)
    p.part("Coat", shape("M-36,-110 L40,-110 Q44,-60 54,-16 Q0,-4 -50,-16 Q-40,-60 -36,-110 Z", PINE) +
           stitch("M14,-96 L18,-14", INK, 3.5) + dots("2,-84 28,-84 2,-36 32,-36", 4, WOOD_DARK) + pad(-44, -68, 92, 14, WOOD_DARK, 3) +
           pad(6, -72, 22, 22, BRASS, 5) + stitch("M17,-66 L17,-56", INK) + plate("-52,-134 12,-94 -34,-98", LINEN) +
           plate("58,-130 12,-94 42,-98", LINEN), pivot=(0, -12), on="Trunk")
    p.idle(7,
           Crank=wave(lengthen, 1, -1, 2),
           Trunk=turn(".5:0 .8:5 1.5:5 1.8:-5 2.5:-5 2.9:0 3.3:4 5:4 5.3:0"),
           Globe=widen(".6:1 .75:-1 1.5:-1 1.65:1"),
           Lining=show("3:0 3.02:1 5.18:1 5.2:0") + widen("0:.1 3:.1 3.25:1.1 3.4:1 5:1 5.2:.1"),
           Hat=rise("3.2:0 " + shake(3.6, 4.3, 7, 0, .17)),
           Eyes=moods("0:half 3.3:glad 5:half", [2.6, 6.2]) + shift("1.7:0 1.9:5 2.5:5 2.7:0"))
    p.talk(2.4,
           Crank=wave(lengthen, 1, -1, 1),
           Trunk=wave(turn, -5, -2, 1),
           Globe=wave(rise, 0, 5, 6),
           Hat=wave(turn, 0, 5, 3),
           Lining=show("0:1") + wave(widen, .9, 1, 2),
           Eyes=moods("0:half 1.5:glad", [.8]) + shift(".3:-5 .7:-5 .9:4 1.4:4"))

# A dispenser of fortune slips.
with Person("Miko", top=214, face=(-2, -150, 140)) as p:
    p.part("Skirt", shoe(0, 0, CREAM, 24) + shoe(-30, 2, CREAM, 24) +
           shape("M-30,-76 L20,-76 Q34,-44 42,-10 Q-4,0 -52,-10 Q-44,-44 -30,-76 Z", ROSE) +
           stitch("M-18,-60 L-26,-12 M-4,-60 L-4,-10 M10,-60 L18,-12", "#96404a", 3.5))
    p.joint("Trunk", (-4, -70))
    p.part("Slip", pad(-10, -212, 24, 66, CREAM, 2) + circle(2, -201, 5.5, ROSE, BARE) + stitch("M2,-188 L2,-162", WOOD_DARK, 3.5),
           pivot=(-2, -160), on="Trunk")
    p.part("Jacket", pad(-30, -112, 52, 42, CREAM, 12, 2) + stitch("M-16,-108 L0,-86 L12,-108", ROSE, 4) + pad(-33, -78, 58, 11, ROSE, 4),
           pivot=(-4, -70), on="Trunk")
    p.part("Head", shape("M-36,-160 Q-66,-140 -56,-92 Q-40,-104 -34,-130 Z", NAVY) +
           plate("-38,-172 -22,-180 22,-180 38,-172 38,-114 22,-106 -22,-106 -38,-114", PINE) +
           paint("-36,-170 -22,-176 -22,-109 -36,-115", WOOD) + visor(7, -138, 54, 28) + dots("-14,-118 28,-118", 4.5, BLUSH) +
           shape("M-42,-124 Q-50,-188 0,-188 Q46,-188 42,-154 L20,-156 L16,-166 L10,-156 L-24,-156 L-26,-124 Z", NAVY) +
           pad(-16, -193, 36, 11, BRASS, 4) + circle(-30, -128, 11, BRASS) + stitch("M-35,-128 L-25,-128", INK, 3) +
           plate("-40,-172 -64,-188 -62,-160", ROSE) + plate("-40,-172 -28,-200 -16,-180", ROSE), pivot=(-4, -108), on="Trunk")
    p.eyes("Head", 7, -137)
    p.part("Bell", circle(-41, -171, 10, BRASS) + stitch("M-41,-169 L-41,-163", INK, 3), pivot=(-40, -180), on="Head")
    p.joint("Arms", (0, -98), on="Trunk")
    p.part("Broom", rod("M56,-206 L56,-66", MOSS, 8) + stitch("M51,-176 L61,-176 M51,-140 L61,-140", INK, 3) +
           shape("M45,-74 L67,-74 Q92,-44 104,-2 L88,-8 L78,2 L66,-6 L54,3 L42,-6 L30,2 L22,-8 L10,-2 Q20,-44 45,-74 Z", BRASS) +
           stitch("M48,-52 L36,-16 M57,-52 L56,-16 M65,-52 L78,-16", BRASS_DARK, 3.5) + pad(40, -76, 32, 13, ROSE, 4), pivot=(56, -98),
           on="Arms")
    p.part("Sleeve",
           shape("M-8,-106 L42,-104 L40,-66 Q14,-58 8,-84 Z", CREAM) + stitch("M34,-98 L33,-72", ROSE, 3.5) + circle(53, -98, 10, PINE),
           pivot=(0, -98), on="Arms")
    p.part("Leaf", shape("M100,-4 Q104,-24 128,-18 Q124,2 100,-4 Z", ORANGE), pivot=(114, -10))
    p.idle(7,
           Broom=turn(".4:-18 .8:5 1.3:-18 1.7:5 2.2:-18 2.6:7 3.2:0"),
           Arms=shift(".4:-4 .8:12 1.3:-4 1.7:12 2.2:-4 2.6:14 3.2:0"),
           Trunk=turn(".4:2 .8:-5 1.3:2 1.7:-5 2.2:2 2.6:-6 3.2:0"),
           Skirt=wave(stretch, 1, 1.02, 4),
           Leaf=rise("2.5:0 3:90 3.5:64 4:40 4.5:0") + shift("2.5:0 3:22 3.5:-4 4:18 4.5:0") +
                turn("2.5:0 3:200 3.5:150 4:330 4.5:360 7:360"),
           Head=turn("2.7:0 3.1:12 4.4:-6 4.8:0 " + shake(4.9, 5.5, 7, -7, .1)),
           Bell=turn(shake(4.9, 5.9, 30, -30, .1)),
           Slip=rise("5.4:0 5.6:36 6.5:32 6.8:0"),
           Eyes=moods("0:glad 2.7:open 4.4:half 4.9:shut 5.6:open 6.1:glad", [3.6]))
    p.talk(2.4,
           Head=wave(turn, 6, -5, 2),
           Trunk=wave(turn, 0, -4, 1),
           Bell=wave(turn, -22, 22, 4),
           Slip=wave(rise, 0, 14, 6),
           Broom=wave(turn, 0, 4, 1),
           Eyes=moods("0:open 1.2:glad", [.6]))

# The office fridge.
with Person("CurseBox", top=196, face=(-4, -140, 156), mat="teal", light="#a8d8ff", sounds=["Fridge"]) as p:
    p.joint("Glow", (0, -8), on="Look", picture="art/fx_light", color="#b878f070", isLight=True, order=-9)
    p.part("Feet", shoe(16, -2, IRON, 28) + shoe(-42, 2, GUNMETAL, 28))
    p.part("Case", pad(-54, -186, 106, 174, TEAL, 30, 8) + pad(-38, -118, 80, 96, "#7fa4b4", 5) +
           paint("-36,-24 -24,-36 40,-36 40,-24", "#c8e4e8") + paint("-36,-68 -24,-80 40,-80 40,-68", "#c8e4e8") +
           pad(14, -108, 16, 34, CREAM, 7, 2) + pad(-44, -182, 96, 56, TEAL_LIGHT, 26, 5) + visor(6, -153, 60, 30) +
           pad(41, -158, 7, 24, SILVER, 3) + pad(-34, -204, 24, 20, COPPER, 2, 6) +
           shape("M-22,-204 Q-30,-226 -46,-208 Q-34,-212 -22,-204 Q-10,-222 0,-204 Q-12,-210 -22,-204 Z", MOSS), pivot=(0, -12))
    p.eyes("Case", 6, -152, mood="half")
    p.part("Lunch", pad(-24, -56, 52, 30, PLUM, 6) + pad(-28, -64, 60, 13, VIOLET, 5) + dots("-10,-46 4,-40 16,-45", 4, VIOLET),
           pivot=(2, -28), on="Case")
    p.part("Something", shape("M26,-58 Q60,-50 62,-72 Q62,-104 86,-104 Q100,-102 96,-88 Q88,-96 82,-88 Q80,-36 26,-38 Z", VIOLET) +
           dots("56,-49 68,-59 73,-74", 3, VIOLET_CORE), pivot=(30, -50), on="Case", hidden=True)
    p.part("Door", pad(-44, -122, 96, 106, TEAL_LIGHT, 5, 8) + pad(41, -112, 7, 40, SILVER, 3) + circle(34, -30, 6, ORANGE, THIN),
           pivot=(-44, -70), on="Case")
    p.frame("Door", "open",
            pad(-44, -122, 96, 106, CREAM, 5, 8) + pad(-30, -112, 26, 30, MOSS, 8, 2) + pad(8, -106, 26, 24, ROSE, 4) +
            pad(-40, -86, 88, 12, STEEL, 2) + pad(-40, -44, 88, 12, STEEL, 2))
    p.part("Note", shape("M-62,-118 L32,-118 L32,-48 Q30,-30 12,-26 L-66,-26 Q-60,-70 -62,-118 Z", "#f6dc6c") +
           shape("M32,-48 Q22,-42 12,-46 L12,-26 Q30,-30 32,-48 Z", BRASS) + pad(-30, -74, 28, 24, WOOD_DARK, 3, 11, BARE) +
           stitch("M-27,-72 L-28,-86 M-19,-72 L-20,-91 M-12,-72 L-12,-91 M-5,-72 L-4,-86 M-28,-58 L-37,-68", WOOD_DARK, 5.5) +
           circle(-17, -71, 32, "none", f' stroke="{ROSE}" stroke-width="6"') + stitch("M-39,-93 L5,-49", ROSE, 6) +
           circle(-15, -116, 7, BLUE), pivot=(-15, -116), on="Case", angle=-5)
    p.puff("Cold", "steam", (54, -30))
    p.idle(7,
           Case=shift(shake(.4, 1.6, 1.2, -1.2, .06)) + turn("2.4:0 2.5:-4 2.7:0 2.9:0 3:-5 3.2:0") + stretch("5.2:1 5.3:.95 5.5:1"),
           Door=widen("3.2:1 3.6:.84 5.1:.84 5.25:1"),
           Something=show("3.4:0 3.5:1 5.1:1 5.15:0") + shift("0:-10 3.5:-10 3.9:0 4.9:0 5.1:-10") +
                     grow("0:.2 3.5:.2 3.9:1 4.9:1 5.1:.2") + turn(shake(3.9, 4.9, 16, -10, .25)),
           Note=turn("2.5:0 2.6:6 3:-5 3.3:0 5.25:0 5.4:9 5.7:-4 6:0"),
           Cold=drift(5.2, up=8, aside=34),
           Glow=wave(grow, .9, 1.2, 3),
           Eyes=moods("0:half 2.5:wide 3.3:open 5.2:shut 5.6:half", [1.9]) + shift("3.6:0 3.9:6 5:6 5.3:0"))
    p.talk(2.4,
           Door=wave(widen, 1, .88, 6),
           Note=wave(turn, -3, 4, 3),
           Case=wave(stretch, 1, 1.02, 2),
           Cold=drift(.2, up=8, aside=34),
           Glow=wave(grow, 1, 1.3, 2),
           Eyes=moods("0:open 1.4:half", [.8]))
    p.state("Opening", 1.4, {"Emptied": "end"}, events={"0.1": "PlaySE 0"},
            Case=stretch(".15:.92 .3:1.07 .55:1"),
            Door=widen(".15:1 .4:-.62 .55:-.5") + frames("0: .27:open"),
            Note=rise(".2:0 .5:50 1.3:-112") + shift(".2:0 .6:-50 .9:-30 1.3:-64") + turn(".2:0 .6:30 .9:-16 1.3:8") +
                 lengthen(".9:1 1.3:.32"),
            Lunch=rise(".5:0 .9:70") + shift(".5:0 1.1:60") + show(".9:1 1.15:0"),
            Cold=drift(.3, seconds=1.1, up=10, aside=50, size=2.6),
            Eyes=moods("0:wide"))
    p.state("Emptied", 5, loops=True,
            Case=wave(stretch, 1, 1.015, 2),
            Door=wave(widen, -.5, -.42, 1) + frames("0:open"),
            Note=rise("0:-112") + shift("0:-64") + turn("0:8") + lengthen("0:.32"),
            Lunch=show("0:0"),
            Eyes=moods("0:glad 3:open", [4]))
    p.on("GotTreasure", "Opening")

# A vacuum cleaner that keeps the lost property.
with Person("WeaponSeller", top=204, face=(6, -76, 124), wide=True, mat="straw", sounds=["Suction"]) as p:
    p.part("Banner", rod("M-84,-30 L-84,-190", WOOD, 5) + circle(-84, -194, 6, BRASS) +
           plate("-82,-184 -26,-180 -38,-160 -26,-140 -82,-138", ROSE) +
           circle(-66, -161, 7, "none", f' stroke="{CREAM}" stroke-width="4"') + stitch("M-58,-161 L-44,-161 M-47,-161 L-47,-154", CREAM),
           pivot=(-84, -30))
    p.joint("Box", (-82, 0))
    p.part("Finds", rod("M-104,-40 L-112,-92 Q-114,-106 -124,-100", TEAL, 5) + plate("-92,-40 -96,-96 -88,-112 -80,-96 -80,-40", SILVER) +
           plate("-74,-40 -66,-100 -54,-98 -58,-40", GUNMETAL) + pad(-69, -108, 19, 13, ORANGE, 3), pivot=(-82, -40), on="Box")
    p.part("Carton",
           pad(-116, -52, 68, 52, PINE, 3) + plate("-116,-52 -130,-36 -104,-38 -96,-52", WOOD) + pad(-94, -32, 30, 18, CREAM, 2, more=THIN),
           pivot=(-82, 0), on="Box")
    p.joint("Trunk", (0, -14))
    p.part("Hose", rod("M-10,-104 Q-24,-196 40,-198 Q84,-198 86,-166", GUNMETAL, 14) +
           stitch("M-18,-132 L-4,-132 M-13,-156 L0,-152 M-2,-179 L9,-170 M18,-198 L23,-187 M44,-204 L44,-192 M70,-196 L64,-186", STEEL, 3.5),
           pivot=(-10, -104), on="Trunk")
    p.joint("Hook", (86, -168), on="Hose")
    p.part("Spoon", rod("M60,-84 L102,-84", SILVER, 4) + ellipse(112, -84, 14, 8, SILVER), pivot=(86, -84), on="Hook")
    p.part("Magnet",
           shape("M44,-92 L44,-128 Q44,-172 86,-172 Q128,-172 128,-128 L128,-92 L102,-92 L102,-128 "
                 "Q102,-146 86,-146 Q70,-146 70,-128 L70,-92 Z", ROSE) +
           pad(44, -110, 26, 20, SILVER, 2) + pad(102, -110, 26, 20, SILVER, 2), pivot=(86, -168), on="Hook")
    p.puff("Spark", "sparkle", (86, -96), on="Hook")
    p.part("Drum", circle(34, -9, 10, IRON) + shape("M-46,-24 Q-54,-106 -2,-106 Q46,-106 52,-52 Q54,-16 30,-16 L-30,-14 Z", TEAL) +
           shape("M-47,-42 L53,-40 Q50,-16 30,-16 L-30,-14 Q-46,-16 -47,-42 Z", CREAM) + visor(14, -72, 58, 30) +
           stitch("M16,-34 L16,-23 M26,-34 L26,-23 M36,-34 L36,-24", INK, 3.5), pivot=(0, -14), on="Trunk")
    p.eyes("Drum", 14, -71)
    p.part("Cap", shape("M-16,-100 Q-18,-130 10,-130 Q38,-130 36,-100 Z", NAVY) + pad(-16, -110, 52, 9, BRASS, 1) +
           pad(-27, -103, 76, 10, NAVY, 5), pivot=(10, -98), on="Drum", angle=-7)
    p.part("Wheel", circle(-22, -22, 24, WOOD) + circle(-22, -22, 8, BRASS) + dots("-22,-38 -22,-6 -38,-22 -6,-22", 3, WOOD_DARK),
           pivot=(-22, -22))
    p.idle(6.5,
           Drum=stretch(".8:1.03 1.6:1 2.4:1.03 3.2:1 3.9:1.12 4.1:.92 4.4:1 5.4:1.03"),
           Hose=turn("1:3 2.2:-3 3.2:-6 4:-6 4.15:8 4.6:0"),
           Hook=turn("1.2:-7 2.3:8 3.3:4 4.1:0 4.3:-16 4.8:9 5.4:-4"),
           Spoon=rise("2.2:0 2.5:-66 3.2:-58 3.9:-52 4.05:0") + turn("2.2:0 2.5:14 " + shake(3.2, 3.95, 12, -12)),
           Spark=twinkle(4.03),
           Cap=rise("4.05:0 4.2:14 4.45:0"),
           Eyes=moods("0:open 2.5:half 3.3:shut 4.1:glad 5.6:open", [1.1]))
    p.talk(2.4,
           Drum=wave(stretch, 1, 1.06, 6),
           Cap=wave(turn, 0, 7, 3),
           Hose=wave(turn, -3, 4, 2),
           Hook=wave(turn, 9, -9, 2),
           Eyes=moods("0:open 1.3:half 2.1:open", [.7]))
    p.state("Collecting", 1.4, {"Content": "end"}, events={"0": "PlaySE 0"},
            Hose=turn(".25:14 .45:-14 .9:-14 1.3:0"),
            Hook=turn(".25:-20 .45:84 " + shake(.5, .9, 76, 90, .06, 84) + " 1.3:0"),
            Spark=twinkle(.45, .85),
            Drum=stretch(".4:.9 .9:1.16 1.1:.94 1.3:1"),
            Cap=rise(".9:0 1.05:24 1.3:0"),
            Eyes=moods("0:wide .9:glad"))
    p.state("Content", 4, loops=True,
            Drum=wave(stretch, .95, 1, 2),
            Hose=wave(turn, -5, -3, 1),
            Hook=wave(turn, 2, 7, 1),
            Cap=turn("0:-14"),
            Eyes=moods("0:shut"))
    p.on("GotWeapon", "Collecting")
    p.state("Flying", 3, loops=True, of="Banner", Banner=wave(turn, -1.5, 1.5, 1) + wave(widen, 1, .88, 2))
    p.state("Lowered", .6, of="Banner", Banner=rise(".6:-24") + turn(".6:14"))
    p.on("GotWeapon", "Lowered", of="Banner")
    p.state("Full", 5, loops=True, of="Box", Finds=turn(shake(1, 1.5, 3, -3)))
    p.state("Emptied", .9, of="Box", Finds=rise(".2:-8 .55:90") + show(".45:1 .65:0"), Carton=stretch(".2:.85 .35:1.15 .6:1"))
    p.on("GotWeapon", "Emptied", of="Box")

# The Employee of the Month, of every month.
with Person("EvilStatue", top=222, face=(0, -174, 150), light="#ffd060") as p:
    p.part("Plinth", pad(-36, -76, 68, 64, TEAL_DARK, 2) + pad(-48, -18, 92, 20, TEAL, 5) + pad(-46, -86, 88, 14, TEAL, 5) +
           pad(-24, -62, 44, 34, CREAM, 4) + five_points(-2, -44, 14, BRASS_DARK))
    p.joint("Bust", (-2, -86))
    p.part("Suit", shape("M-24,-86 Q-52,-96 -50,-118 Q-44,-134 -2,-134 Q40,-134 46,-118 Q48,-96 20,-86 Z", BRASS_DARK) +
           plate("-18,-133 18,-133 2,-92", CREAM) + plate("-4,-128 8,-128 6,-120 12,-92 3,-78 -7,-92 -2,-120", ROSE), pivot=(-2, -86),
           on="Bust")
    p.part("Head", shape("M-34,-176 Q-34,-200 0,-200 Q38,-200 38,-176 L40,-144 Q38,-128 6,-128 Q-34,-128 -34,-150 Z", BRASS) +
           visor(9, -168, 54, 26) + shape("M-10,-149 L30,-150 Q26,-134 10,-135 Q-6,-135 -10,-149 Z", "#fff6e0") +
           stitch("M3,-147 L3,-138 M16,-147 L16,-138", LINEN, 2.5) +
           shape("M-36,-172 Q-44,-210 0,-210 Q30,-220 50,-210 Q50,-186 22,-188 Q-10,-184 -24,-188 Z", BRASS_DARK) +
           "".join(shape(f"M{x},{y} Q{x - 14},{y - 8} {x - 4},{y - 22} Q{x + 10},{y - 12} {x},{y} Z", MOSS)
                   for x, y in ((-16, -184), (-28, -174), (-35, -158))),
           pivot=(0, -130), on="Bust")
    p.eyes("Head", 9, -168, mood="half")
    p.puff("Smile", "sparkle", (30, -146), on="Head")
    p.part("Pigeon", plate("-8,-222 -30,-234 -24,-214", GUNMETAL) +
           shape("M-20,-220 Q-10,-232 4,-228 Q4,-244 16,-242 Q26,-240 22,-224 Q18,-206 0,-207 Q-14,-208 -20,-220 Z", STEEL) +
           plate("23,-237 34,-232 23,-229", ORANGE, THIN) + circle(15, -235, 2.5, INK, BARE), pivot=(0, -208), on="Head")
    p.joint("Shoulder", (38, -108), on="Bust")
    p.part("Cup", rod("M58,-150 Q38,-150 44,-132 Q48,-120 64,-116 M110,-156 Q138,-160 128,-134 Q122,-120 102,-116", BRASS, 5) +
           pad(75, -104, 14, 34, BRASS, 2) + shape("M52,-166 L112,-166 Q116,-100 82,-98 Q48,-100 52,-166 Z", AMBER) +
           ellipse(82, -166, 33, 8, BRASS_DARK) + five_points(82, -132, 15, CREAM) + pad(58, -74, 48, 16, WOOD_DARK, 4), pivot=(78, -87),
           on="Shoulder", angle=-6)
    p.part("Arm", arm("M38,-108 Q50,-80 78,-87", BRASS_DARK, BRASS, 11), pivot=(38, -108), on="Shoulder")
    p.puff("Shine", "sparkle", (106, -160), on="Cup")
    p.idle(7,
           Shoulder=turn("1:0 1.5:52 3:52 3.5:0"),
           Cup=turn("1:0 1.5:-58 3:-58 3.5:0"),
           Bust=stretch("1:1 1.5:1.06 3:1.06 3.5:1"),
           Head=turn("1:0 1.5:10 3:10 3.5:0 " + shake(5.4, 5.9, 6, -6)),
           Smile=twinkle(1.9),
           Shine=twinkle(2.4),
           Pigeon=turn(shake(4, 5, -42, 0, .16)) + rise("5.4:0 5.7:26 6.2:0"),
           Eyes=moods("0:half 1.4:glad 3.4:half 4.2:wide 5.4:shut 6:half", [.5]) + rise("4.2:0 4.4:3 5.3:3 5.4:0"))
    p.talk(2.4,
           Head=wave(turn, 7, 0, 6),
           Bust=wave(turn, 2, -3, 1),
           Shoulder=wave(turn, 0, 18, 2),
           Cup=wave(turn, 0, -20, 2),
           Pigeon=wave(turn, -10, 8, 3),
           Smile=twinkle(1.6),
           Eyes=moods("0:half 1.4:glad", [.6]))

# A bulb on a pair of compasses.
with Person("Engineer", top=212, face=(-8, -156, 132), mat="teal") as p:
    p.part("Point", plate("-14,-88 0,-84 -34,-16 -44,-20", STEEL) + plate("-44,-20 -34,-16 -46,3", SILVER), pivot=(-10, -86))
    p.part("Lead", plate("-18,-84 -4,-88 22,-34 10,-30", SILVER) + plate("6,-36 24,-42 32,-18 16,-12", AMBER) +
           plate("16,-12 32,-18 30,3", CREAM) + rod("M-34,-56 L14,-56", BRASS, 3), pivot=(-10, -86))
    p.joint("Trunk", (-10, -86))
    p.part("Socket", pad(-30, -124, 40, 32, BRASS, 3, 12) + stitch("M-28,-113 L8,-116 M-28,-103 L8,-106", BRASS_DARK, 3.5) +
           circle(-10, -86, 13, TEAL) + circle(-10, -86, 4, BRASS, BARE), pivot=(-10, -86), on="Trunk")
    glass = "M-28,-122 Q-30,-134 -42,-144 Q-58,-160 -52,-182 Q-42,-212 -10,-212 Q22,-212 32,-182 Q38,-160 22,-144 Q10,-134 8,-122 Z"
    filament = "M-24,-180 L-22,-196 L-15,-186 L-8,-198 L-1,-186 L6,-196 L8,-180"
    p.part("Bulb", shape(glass, "#a8ccc8") + stitch(filament, BRASS_DARK, 3.5) + stitch("M-44,-176 Q-42,-192 -32,-199", CREAM, 5) +
           visor(-3, -162, 56, 28) + stitch("M-12,-138 L0,-139", INK, 3.5), pivot=(-10, -122), on="Trunk")
    p.frame("Bulb", "lit", shape(glass, "#ffe08a") + visor(-3, -162, 56, 28) + ellipse(-6, -137, 5, 5, GLASS, BARE),
            stitch(filament, "#ffffff", 5) +
            stitch("M-10,-222 L-10,-238 M-46,-208 L-58,-220 M26,-208 L38,-220 M-62,-176 L-78,-178 M42,-176 L58,-178", EMBER, 6))
    p.eyes("Bulb", -3, -161)
    p.part("Plan", shape("M36,-146 L122,-152 Q116,-90 124,-34 L38,-28 Q30,-90 36,-146 Z", DENIM) +
           stitch("M58,-68 Q50,-108 78,-108 Q104,-108 98,-68 L58,-68 M100,-84 L112,-100 M64,-106 "
                  "Q78,-130 92,-106 M68,-68 L64,-50 L72,-50 M88,-68 L90,-50 L98,-50 M74,-90 L92,-90", "#dcecff", 3.5) +
           pad(30, -160, 98, 18, "#86a6d8", 9) + pad(32, -38, 98, 16, "#86a6d8", 8) + arm("M6,-104 Q18,-88 36,-98", TEAL, CREAM, 7),
           pivot=(8, -104), on="Trunk")
    p.part("Arm", arm("M-28,-104 Q-56,-98 -52,-76", TEAL, CREAM, 7), pivot=(-28, -104), on="Trunk")
    p.idle(7,
           Bulb=turn("0:-8 1.2:-14 2.4:-6 3.6:-12 3.9:6 5.4:6") + frames("0: 3.4:lit 3.47: 3.8:lit 5.5: 5.6:lit 5.66:") +
                stretch("3.7:1 3.9:1.12 4.2:1"),
           Plan=turn("1:4 2:-4 3:2 3.9:-8 5.4:-8"),
           Arm=turn(".8:0 1.2:-118 " + shake(1.3, 2.7, -104, -122, .14, -118) + " 3.1:0 3.7:0 3.9:-90 5.3:-90 5.8:0"),
           Lead=turn(shake(4.3, 5.5, 14, 0, .15)),
           Trunk=rise("3.75:0 3.95:10 4.2:0"),
           Light=show("3.75:.35 3.9:.7 5.5:.7 5.7:.35"),
           Eyes=moods("0:half 3.8:wide 4.5:glad 5.6:open", [1.9, 6.3]))
    p.talk(2.4,
           Bulb=wave(turn, 5, -4, 3) + frames("0:lit .9: 1.2:lit 2.1:"),
           Arm=wave(turn, -20, -80, 2),
           Plan=wave(turn, -3, 4, 2),
           Lead=wave(turn, 0, 9, 4),
           Eyes=moods("0:open 1.2:glad", [.9]))

# A postbox with a mortar: air mail.
with Person("CannonOperator", top=180, face=(-44, -104, 132), wide=True, mat="straw") as p:
    p.joint("Mortar", (44, -40), angle=-20)
    p.part("Letter", envelope(44, -170), pivot=(44, -170), on="Mortar", hidden=True)
    p.puff("Smoke", "steam", (44, -190), on="Mortar")
    p.part("Barrel", shape("M8,-60 L12,-164 L76,-164 L80,-60 Q80,-18 44,-18 Q8,-18 8,-60 Z", TEAL) + pad(7, -128, 74, 20, CREAM, 2) +
           "".join(paint(f"{x},-110 {x + 8},-126 {x + 18},-126 {x + 10},-110", fill) for x, fill in ((11, ROSE), (35, DENIM), (59, ROSE))) +
           pad(3, -178, 82, 20, BRASS, 8) + ellipse(44, -178, 39, 11, BRASS) + ellipse(44, -178, 27, 6, GLASS), pivot=(44, -40),
           on="Mortar")
    p.part("Carriage", plate("2,-2 22,-44 70,-44 96,-2", WOOD_DARK) + circle(48, -32, 33, PINE) + circle(48, -32, 22, WOOD_DARK) +
           stitch("M48,-53 L48,-11 M30,-43 L66,-21 M30,-21 L66,-43", PINE, 6) + circle(48, -32, 8, BRASS))
    p.part("Boots", shoe(-46, -1, IRON, 30) + shoe(-78, 3, GUNMETAL, 30))
    p.joint("Post", (-50, -12))
    p.part("Arm", arm("M-22,-64 Q-6,-56 6,-68", PLUM, CREAM, 7), pivot=(-22, -64), on="Post")
    p.part("Pillar", pad(-84, -130, 68, 112, ROSE, 4) + pad(-89, -28, 78, 16, IRON, 5) + visor(-44, -104, 52, 28) +
           pad(-62, -56, 34, 20, CREAM, 3, more=THIN) + stitch("M-55,-49 L-35,-49 M-55,-43 L-43,-43", WOOD_DARK, 2.5), pivot=(-50, -12),
           on="Post")
    p.eyes("Post", -44, -103)
    p.part("Slot", pad(-65, -82, 42, 16, BRASS, 5) + stitch("M-57,-74 L-31,-74", INK, 5), pivot=(-44, -74), on="Post")
    p.part("Muffs", shape("M-88,-130 Q-84,-156 -50,-156 Q-16,-156 -12,-130 Z", ROSE) + pad(-93, -134, 86, 11, ROSE, 5) +
           circle(-50, -160, 7, BRASS) + rod("M-88,-116 Q-92,-150 -66,-154", GUNMETAL, 5) + ellipse(-88, -104, 16, 22, AMBER) +
           ellipse(-92, -104, 7, 12, BRASS_DARK, BARE), pivot=(-50, -126), on="Post")
    p.idle(7,
           Arm=turn("1.4:0 1.8:50 2.4:50 2.55:-30 3:0"),
           Post=stretch(".7:1.03 1.4:1 2:.88 2.7:.88 2.85:1.12 3.2:1") + turn("1.6:0 2:8 2.8:10 3.2:0"),
           Muffs=rise("2.7:0 2.9:22 3.15:0"),
           Barrel=stretch("2.3:1 2.65:.8 2.75:1.16 3:.96 3.2:1"),
           Smoke=drift(2.7, size=2.6, up=36),
           Letter=show("2.7:0 2.72:1 5.8:1 5.9:0") + rise("2.7:0 3.1:90 3.9:66 4.7:40 5.4:16 5.9:-6") +
                  shift("3.1:0 3.7:-30 4.4:16 5.1:-16 5.7:0") + turn("2.7:0 3.1:40 3.7:-10 4.4:44 5.1:0 5.7:20"),
           Eyes=moods("0:open 1.9:shut 3:wide 3.8:open 5.9:half", [.8]) + shift("3:0 3.3:4 5.8:4 6.2:0") + rise("3:0 3.3:4 5.8:0"))
    p.talk(2.4,
           Slot=wave(lengthen, 1, 1.7, 7),
           Post=wave(stretch, 1, 1.05, 4),
           Muffs=wave(turn, -3, 4, 4),
           Arm=wave(turn, 0, 40, 3),
           Barrel=wave(turn, 0, 2, 1),
           Eyes=moods("0:wide 1:open", [1.7]))

# An oven: one never knows what comes out.
with Person("RandomSmith", top=220, face=(-22, -150, 146), wide=True, mat="straw", light="#ff9040", relay="RandomBlackSmithAnimEvent",
            sounds=["Mallet", "Timer"]) as p:
    p.joint("EffectPos", (104, -70), on="Look")
    p.joint("DropPos", (150, 120), on="Look")
    p.part("Anvil", pad(78, -26, 50, 28, WOOD, 4) +
           shape("M66,-60 L150,-60 Q142,-42 118,-40 L122,-26 L82,-26 L86,-40 Q68,-42 66,-60 Z", GUNMETAL) +
           paint("70,-58 144,-58 140,-53 72,-53", STEEL))
    p.part("Loaf", shape("M80,-61 Q80,-82 103,-82 Q126,-82 126,-61 Z", COPPER),
           stitch("M92,-66 L96,-74 M102,-66 L106,-75 M112,-66 L115,-73", EMBER_CORE), pivot=(103, -60))
    p.part("Feet", shoe(-8, -2, IRON, 32) + shoe(-66, 2, GUNMETAL, 34))
    p.joint("Trunk", (-24, -12))
    p.part("Oven", pad(-78, -116, 108, 104, TEAL, 30, 8) + dots("-46,-98 -22,-98 2,-98", 6.5, CREAM, THIN) +
           pad(-58, -80, 76, 56, IRON, 10) + rod("M-48,-82 L8,-82", BRASS, 4), pivot=(-24, -12), on="Trunk")
    p.part("Fire", "",
           shape("M-46,-32 Q-54,-48 -42,-62 Q-38,-50 -32,-52 Q-30,-66 -18,-72 Q-18,-54 -8,-52 Q-6,-58 0,-62 Q14,-46 6,-32 Z", "#f0802b") +
           shape("M-34,-32 Q-36,-46 -20,-54 Q-18,-44 -8,-42 L-6,-32 Z", "#ffd84a"), pivot=(-20, -32), on="Trunk")
    p.part("Head", pad(-56, -164, 70, 50, PINE, 18) + visor(-16, -143, 54, 26) +
           shape("M-14,-126 Q-26,-134 -36,-124 Q-44,-122 -46,-132 Q-50,-112 -32,-113 "
                 "Q-20,-114 -14,-120 Q-8,-114 4,-113 Q22,-112 18,-132 Q16,-122 8,-124 Q-2,-134 -14,-126 Z", WOOD_DARK),
           pivot=(-22, -114), on="Trunk")
    p.eyes("Head", -16, -143)
    p.part("Hat",
           shape("M-48,-170 L-50,-186 Q-74,-192 -62,-210 Q-54,-220 -42,-214 Q-24,-234 -4,-214 "
                 "Q10,-220 18,-208 Q26,-190 6,-186 L4,-170 Z", CREAM) +
           stitch("M-34,-176 L-36,-194 M-10,-176 L-8,-194", LINEN, 3.5) + pad(-52, -174, 60, 14, CREAM, 3), pivot=(-22, -162), on="Head",
           angle=6)
    p.part("Mitt", rod("M-74,-88 Q-96,-80 -90,-60", TEAL_DARK, 11) + ellipse(-78, -50, 7, 9, ROSE) + pad(-104, -60, 26, 34, ROSE, 4, 13) +
           pad(-106, -66, 30, 10, CREAM, 3), pivot=(-74, -88), on="Trunk")
    p.part("Mallet", rod("M34,-102 L100,-116", WOOD, 9) +
           plate("78,-82 84,-70 92,-80 100,-70 108,-80 116,-70 124,-80 128,-70 132,-82", SILVER) + pad(76, -156, 58, 76, PINE, 8) +
           pad(74, -146, 62, 10, STEEL, 2) + pad(74, -98, 62, 14, STEEL, 2) + rod("M22,-88 L40,-100", TEAL_DARK, 12) +
           ellipse(46, -104, 14, 13, ROSE), pivot=(22, -88), on="Trunk", angle=30)
    p.puff("Sparks", "sparkle", (132, -70))
    p.puff("Steam", "steam", (104, -84))

    def blows(times, lift, rests=False):
        """The mallet comes down at each of these times, and may rest there at last."""
        def keys(before, hit, after):
            return " ".join(f"{time - .12:.2f}:{before} {time:.2f}:{hit} {time + .1:.2f}:{after}" for time in times)
        back = f" {times[-1] + .5:.2f}:"
        return dict(Mallet=turn(keys(lift, -27, -24) + back + ("-33" if rests else "0")),
                    Trunk=turn(keys(lift / 5, -4, -3) + back + "0"), Sparks=twinkle(*times),
                    Loaf=stretch(keys(1, .45, .5) + back + (".5" if rests else "1")), Hat=rise(keys(0, 0, lift / 2) + back + "0"))

    p.idle(6, **blows((2, 2.6), 10),
           Fire=wave(stretch, .9, 1.1, 11),
           Mitt=turn(shake(4, 5.2, -50, -20, .15)),
           Head=turn("3:0 3.4:-10 4.2:-10 4.6:4"),
           Steam=drift(3.2),
           Eyes=moods("0:open 1.6:half 3.4:open 4.4:glad", [.7]))
    p.talk(2.4,
           Head=wave(rise, 0, 5, 6) + wave(turn, 4, -3, 2),
           Hat=wave(turn, -4, 5, 3),
           Mitt=wave(turn, -10, -60, 2),
           Mallet=wave(turn, 0, 8, 2),
           Fire=wave(stretch, .85, 1.2, 6),
           Eyes=moods("0:glad 1:open", [1.8]))
    p.state("NormalWork", 2.4, {"Idle": "end"},
            events={"0": "StartNormalWork", "0.5": "PlaySE 0", "0.95": "PlaySE 0", "1.4": ["PlaySE 0", "SpawnSmoke"],
                    "1.8": ["PlaySE 1", "SpawnLoot"], "end": "NormalWorkComplete"},
            **blows((.5, .95, 1.4), 20),
            Fire=wave(stretch, 1, 1.4, 8),
            Mitt=turn("1.6:0 1.85:-110 2.2:-110 2.4:0"),
            Eyes=moods("0:half 1.7:glad"))
    p.state("FinalWork", 3.2, {"Spent": "end"},
            events={"0": "StartFinalWork", "0.4": "PlaySE 0", "0.8": "PlaySE 0", "1.2": "PlaySE 0", "2.3": ["PlaySE 0", "SpawnFinalSmoke"],
                    "2.6": ["PlaySE 1", "SpawnLoot"], "end": "FinalWorkComplete"},
            **blows((.4, .8, 1.2, 2.3), 30, rests=True),
            Fire=grow(shake(0, 2.4, 1.45, 1.1, .12, 1) + " 3.2:.4"),
            DropPos=shift("0:-300"),  # the first box may still stand on the other side
            Head=turn("2.5:0 3.2:-12"),
            Oven=shift(shake(1.4, 2.2, 2, -2, .05)),
            Mitt=turn("1.3:0 1.7:-120 2.3:-120 2.6:0"),
            Steam=drift(2.3, seconds=.9, size=3),
            Eyes=moods("0:half 1.4:wide 2.3:shut"))
    p.state("Spent", 4, loops=True,
            Mallet=turn("0:-33"),
            Loaf=stretch("0:.5"),
            Fire=wave(grow, .4, .5, 4),
            Head=wave(turn, -12, -8, 1),
            Trunk=wave(stretch, 1, .96, 1),
            Eyes=moods("0:shut"))
