"""The night shift of Garage Nine."""
from plates import AMBER, BLUE, GLASS, GUNMETAL, IRON, ORANGE, STEEL, WOOD, WOOD_DARK, plate
from puppet import *
from rig import paint
from svg import INK

# A stove that dozes on its spanner.
with Person("OldGu", top=200, face=(18, -140, 132), mat="straw") as p:
    p.part("Feet",
           shoe(4, -4, IRON, 38) + rod("M14,-30 L14,-20", NAVY, 16) + rod("M-38,-30 L-38,-16", DENIM, 16) + shoe(-52, 2, WOOD_DARK, 42))
    p.part("Spanner", pad(69, -168, 20, 140, STEEL, 2) + stitch("M79,-150 L79,-56", GUNMETAL, 6) + circle(79, -20, 21, STEEL) +
           plate("70,-20 74,-28 84,-28 88,-20 84,-12 74,-12", GLASS) +
           shape("M66,-158 Q46,-170 48,-194 Q50,-214 65,-223 L66,-194 L79,-185 L92,-194 L93,-223 "
                 "Q108,-214 110,-194 Q112,-170 92,-158 Z", SILVER) +
           pad(66, -116, 26, 40, ROSE, 4), pivot=(79, 0), angle=3)
    p.joint("Trunk", (-12, -24))
    p.part("Pipe", rod("M-50,-88 Q-72,-90 -72,-112 L-72,-156", GUNMETAL, 17) + pad(-85, -130, 26, 10, STEEL, 3) +
           plate("-92,-158 -72,-178 -52,-158", COPPER), pivot=(-54, -88), on="Trunk")
    p.puff("Smoke", "steam", (-72, -184), on="Trunk")
    p.part("Belly", ellipse(-12, -70, 54, 50, TEAL) + shape("M-65,-62 Q-12,-46 41,-62 Q36,-20 -12,-20 Q-60,-20 -65,-62 Z", DENIM) +
           rod("M-40,-58 Q-48,-90 -34,-112", DENIM, 7) + circle(-40, -56, 6, BRASS) + pad(-16, -76, 48, 42, IRON, 18, 7) +
           shape("M-58,-48 L-42,-44 L-46,-16 L-56,-22 L-64,-18 Z", ROSE),
           "".join(pad(x, -66 + abs(x - 4) / 3, 8, 24 - abs(x - 4) / 3, EMBER, 3) for x in (-8, 4, 16)), pivot=(-12, -24), on="Trunk")
    p.part("Arm", arm("M30,-84 Q52,-74 72,-96", TEAL_DARK, PINE, 11), pivot=(30, -84), on="Trunk")
    p.part("Head", pad(-22, -160, 78, 62, PINE, 22) + circle(-20, -126, 11, TEAL) + visor(24, -134, 58, 28), pivot=(0, -104), on="Trunk")
    p.eyes("Head", 24, -133, mood="half")
    p.part("Cap", shape("M-28,-150 Q-36,-184 8,-184 Q46,-182 62,-160 L58,-154 Z", PLUM) +
           stitch("M-8,-178 L-10,-158 M16,-178 L18,-160 M-24,-166 L46,-169", "#b47c84", 3) +
           shape("M24,-156 Q56,-166 76,-152 Q50,-146 24,-156 Z", "#6d4148") + shape("M-4,-146 Q6,-158 22,-149 L20,-143 Z", SILVER) +
           shape("M28,-149 Q44,-158 54,-146 L30,-143 Z", SILVER), pivot=(-20, -152), on="Head")
    p.part("Moustache",
           shape("M26,-119 Q-4,-122 -12,-90 L0,-95 L6,-87 L15,-95 L26,-90 L37,-95 L46,-87 L52,-95 L64,-90 Q56,-122 26,-119 Z", SILVER) +
           stitch("M10,-108 L6,-100 M26,-106 L26,-100 M42,-108 L46,-100", STEEL, 3) + ellipse(28, -117, 10, 8, COPPER), pivot=(26, -118),
           on="Head")
    p.idle(7,
           Trunk=wave(stretch, 1, 1.04, 3),
           Head=turn("0:-4 4.6:-20 4.8:7 5.6:3"),
           Cap=rise("4.65:0 4.85:13 5.1:0"),
           Moustache=wave(grow, 1, 1.12, 3),
           Spanner=turn("4.6:-4 4.8:3 5.1:0"),
           Arm=shift("4.6:5 4.8:-4 5.1:0"),
           Smoke=drift(1.1, 3.4, 5.7, aside=-14),
           Eyes=moods("0:shut 4.7:wide 5.2:half 6.6:shut", [5.7]))
    p.state("Waking", .7, {"Awake": "end"},
            Trunk=stretch(".12:1.12 .35:.96 .55:1"),
            Head=turn("0:-12 .12:12 .6:0"),
            Cap=rise(".2:26 .45:0") + turn(".2:14 .45:0"),
            Pipe=stretch(".12:1.2 .4:1"),
            Smoke=drift(0, seconds=.7, size=2),
            Eyes=moods("0:wide"))
    p.idle(5, "Awake",
           Trunk=wave(stretch, 1, 1.025, 3),
           Spanner=rise("2:0 2.25:14 2.35:0 2.6:14 2.7:0"),
           Arm=turn("2:0 2.25:16 2.35:0 2.6:16 2.7:0"),
           Moustache=turn(shake(3.6, 4.2, 8, -8, .12)),
           Smoke=drift(2.7),
           Eyes=moods("0:half", [1.2, 4.4]))
    p.talk(2.4, idle="Awake",
           Trunk=wave(stretch, 1, 1.025, 2),
           Head=turn(".5:5 1:-3 1.7:4"),
           Moustache=wave(stretch, 1, .76, 7),
           Cap=wave(turn, 0, 4, 2),
           Spanner=wave(turn, 0, -3, 1),
           Arm=wave(shift, 0, 4, 1),
           Smoke=drift(.6),
           Eyes=moods("0:open 1.3:half", [1.2]))
    p.on("OnActive", "Waking")
    p.on("OnDeactive", "Idle")

# A toaster, who will grow into his hat.
with Person("Rookie", top=180, face=(6, -110, 168), mat="teal") as p:
    p.part("Cord", rod("M-40,-48 Q-68,-52 -62,-26 Q-58,-6 -78,-10", IRON, 5) + rod("M-92,-14 L-102,-14 M-92,-6 L-102,-6", BRASS, 2) +
           pad(-94, -20, 20, 20, CREAM, 6), pivot=(-40, -48))
    p.part("FarLeg", rod("M18,-40 L18,-16", GUNMETAL, 6) + shoe(8, -4, WOOD_DARK, 38), pivot=(18, -38))
    p.part("NearLeg", rod("M-18,-40 L-18,-12", STEEL, 6) + shoe(-30, 2, WOOD, 42), pivot=(-18, -38))
    p.joint("Trunk", (0, -34))
    p.part("Toast", shape("M-24,-62 L-24,-94 Q-34,-112 -12,-114 L16,-114 Q38,-112 28,-94 L28,-62 Z", WOOD) +
           patch("M-16,-68 L-16,-96 Q-22,-106 -10,-106 L14,-106 Q26,-106 20,-96 L20,-68 Z", CREAM), pivot=(2, -80), on="Trunk")
    p.part("FarArm", arm("M48,-66 Q68,-62 68,-40", GUNMETAL, LINEN, 6), pivot=(48, -66), on="Trunk")
    p.part("Case", pad(-48, -118, 98, 84, TEAL_LIGHT, 28, 8) + pad(-48, -60, 98, 24, ORANGE, 2, 6) +
           paint("-46,-52 48,-52 48,-45 -46,-45", CREAM) + visor(13, -87, 62, 34) + dots("-20,-67 40,-66", 5, BLUSH) +
           stitch("M-35,-102 L-35,-76", INK, 5), pivot=(0, -34), on="Trunk")
    p.part("Lever", pad(-56, -104, 28, 11, ROSE, 5), pivot=(-36, -98), on="Trunk")
    p.eyes("Trunk", 13, -86)
    p.part("Hat", shape("M-60,-118 Q-60,-176 0,-176 Q60,-176 60,-118 Z", AMBER) +
           shape("M-14,-120 L-12,-180 Q2,-185 16,-180 L22,-120 Z", "#ffdc78") +
           shape("M-72,-112 Q-72,-124 -58,-124 L60,-124 Q86,-122 90,-110 Q10,-102 -72,-112 Z", "#e0a232") +
           plate("-44,-156 -34,-150 -34,-130 -44,-138", CREAM) + plate("-24,-156 -34,-150 -34,-130 -24,-138", MOSS), pivot=(0, -112),
           on="Trunk", angle=7)
    p.part("Arm", arm("M-40,-60 Q-60,-58 -58,-40", STEEL, CREAM, 6), pivot=(-40, -60), on="Trunk")
    p.idle(6.4,
           Trunk=stretch(".5:1.03 1:1 1.5:1.03 2:1 2.6:1.05 3:1 4.3:.9 4.42:1.14 4.7:.97 4.9:1 5.7:1.03") + turn(shake(3.7, 4.34, 2, -2)),
           Hat=rise("1:0 1.5:-24 2.3:-24 2.55:6 2.8:0 4.3:0 4.55:84 4.75:78 5:-8 5.15:0") +
               turn("1:0 1.5:-11 2.3:-11 2.55:6 2.8:0 4.3:0 4.65:22 5:-6 5.2:0"),
           FarArm=turn("1.8:0 2.25:85 2.55:105 3:0 4.3:0 4.5:85 5.1:0"),
           Arm=turn("4.3:0 4.5:-70 5.1:0"),
           Toast=rise("4.3:0 4.5:72 4.7:68 4.95:0") + turn("4.3:0 4.6:-14 4.95:0"),
           Lever=rise("3.1:0 3.4:-20 4.3:-20 4.36:0"),
           Cord=wave(turn, 0, -9, 4),
           Eyes=moods("0:open 3.7:shut 4.35:wide 5.3:open", [.5, 2.9, 5.9]))
    p.talk(2,
           Trunk=wave(stretch, .98, 1.05, 5),
           Hat=wave(turn, 3, -5, 3) + wave(rise, 3, -2, 5),
           FarArm=turn("0:30 .4:80 .8:40 1.3:90"),
           Arm=wave(turn, 0, -24, 2),
           NearLeg=wave(turn, 0, 12, 3),
           Cord=wave(turn, 4, -14, 5),
           Eyes=moods("0:open 1.2:glad 1.8:open", [.5]))

# An adding machine.
with Person("Accounts", top=216, face=(8, -160, 150), mat="teal", light="#8fe0b8") as p:
    p.part("Tape", plate("-96,-2 -84,-16 -50,-16 -60,-2", LINEN) + plate("-84,-16 -92,-32 -62,-32 -50,-16", CREAM) +
           shape("M-44,-122 Q-84,-122 -80,-80 Q-76,-50 -92,-32 L-62,-32 Q-48,-54 -52,-84 Q-52,-98 -42,-100 Z", CREAM) +
           stitch("M-70,-98 L-60,-98 M-72,-86 L-60,-86 M-66,-74 L-59,-74 M-72,-62 L-60,-62", WOOD_DARK, 3) +
           stitch("M-77,-46 L-63,-46", ROSE), pivot=(-42, -108))
    p.part("Legs",
           rod("M12,-44 L12,-14", IRON, 6) + shoe(4, -3, IRON, 30) + rod("M-12,-44 L-12,-10", GUNMETAL, 6) + shoe(-20, 2, GUNMETAL, 32))
    p.joint("Trunk", (0, -40))
    p.part("Crank",
           rod("M-36,-108 L-36,-128", BRASS, 5) + circle(-36, -108, 15, CREAM) + circle(-36, -108, 5, BRASS) + circle(-36, -130, 7, WOOD),
           pivot=(-36, -108), on="Trunk")
    p.part("Case", rod("M2,-116 L4,-140", STEEL, 7) + shape("M-24,-120 L24,-120 Q36,-90 42,-50 L-36,-50 Q-34,-90 -24,-120 Z", TEAL) +
           dots("-10,-96 6,-96 22,-96 -12,-80 5,-80 23,-80 -14,-64 4,-64", 5.5, CREAM, ' stroke-width="2.5"') +
           circle(24, -64, 6.5, ROSE, ' stroke-width="2.5"') + pad(-42, -54, 90, 20, WOOD, 5) +
           circle(6, -44, 4, BRASS, ' stroke-width="2.5"') + plate("4,-116 -14,-126 -14,-106", ROSE) +
           plate("4,-116 22,-126 22,-106", ROSE), pivot=(0, -40), on="Trunk")
    p.part("Arm", arm("M30,-100 Q46,-84 64,-94", NAVY, CREAM, 7) + pad(57, -84, 14, 12, WOOD, 2) + pad(48, -74, 32, 13, ROSE, 3),
           pivot=(30, -100), on="Trunk")
    p.joint("Head", (4, -134), on="Trunk")
    p.part("Total", pad(-14, -210, 38, 36, CREAM, 5) + stitch("M-4,-200 L14,-200 M-4,-190 L14,-190", TEAL_DARK, 5), pivot=(4, -180),
           on="Head")
    p.part("Skull", pad(-36, -214, 84, 90, PINE, 34, 26) + stitch("M4,-133 L18,-133", INK, 3) +
           shape("M-36,-192 Q0,-204 44,-198 L76,-200 Q60,-220 10,-212 Q-24,-210 -36,-192 Z", MOSS), pivot=(4, -134), on="Head")
    p.part("Spectacles",
           "".join(circle(x, -166, 31, BRASS) + circle(x, -166, 22, GLASS) for x in (-20, 42)) + pad(5, -174, 12, 9, BRASS, 3),
           pivot=(11, -166), on="Head")
    p.eyes("Spectacles", 11, -165, "large", "half")
    p.idle(6,
           Head=turn("0:-8 2.6:-8 3:2 5.4:2") + wave(rise, 0, -2, 4),
           Eyes=shift("0:-5 .7:6 .85:-5 1.6:6 1.75:-5 2.5:6 2.9:0 5.6:0") + moods("0:half 3.1:open 4.5:glad 5.4:half", [2.8]),
           Crank=spin(-1080),
           Tape=wave(turn, 2, -4, 6),
           Arm=turn("3.2:0 3.7:62 3.8:-22 4.1:-22 4.5:0"),
           Trunk=stretch("3.3:1 3.7:1.05 3.82:.92 4.1:1"),
           Total=rise("4.3:0 4.45:42 4.6:36 5.4:36 5.6:0"),
           Spectacles=rise("3.78:0 3.9:-9 4.9:-9 5.1:0"))
    p.state("LookingUp", .7, {"Attentive": "end"},
            Trunk=stretch(".15:1.1 .45:1"),
            Head=turn("0:-8 .2:8 .7:0"),
            Spectacles=grow(".2:1.2 .55:1"),
            Tape=turn(".2:-16 .6:0"),
            Eyes=moods("0:wide .5:open"))
    p.idle(4, "Attentive",
           Head=turn("1:6 2:6 2.4:-3 3.4:-3"),
           Arm=turn(shake(1, 2.2, 10, 0, .15)),
           Crank=spin(-360),
           Tape=wave(turn, 1, -3, 2),
           Eyes=moods(blinks=[1.5, 3.2, 3.5]))
    p.talk(2.4, idle="Attentive",
           Head=wave(rise, 0, 4, 6) + turn(".6:4 1.6:-4"),
           Spectacles=wave(turn, -2, 2, 3),
           Crank=spin(-1080),
           Tape=wave(turn, 3, -6, 6),
           Arm=turn("0:10 .5:44 .9:24 1.3:44"),
           Eyes=moods("0:open 1.4:half 2.1:open", [.7]))
    p.on("OnActive", "LookingUp")
    p.on("OnDeactive", "Idle")

# There is always soup.
with Person("AuntieMei", top=200, face=(6, -132, 146)) as p:
    p.part("Skirt", shoe(6, 0, WOOD_DARK, 30) + shoe(-28, 3, WOOD, 30) +
           shape("M-36,-90 Q-66,-60 -60,-14 Q0,0 56,-14 Q62,-60 36,-90 Z", PLUM) +
           shape("M-50,-66 Q-80,-88 -78,-64 Q-78,-46 -50,-62 Z", CREAM) +
           shape("M-16,-84 L34,-84 Q52,-56 48,-26 Q40,-14 30,-20 Q20,-10 10,-18 Q-2,-10 -10,-20 Q-24,-16 -26,-28 Q-28,-56 -16,-84 Z", CREAM) +
           pad(-2, -54, 30, 22, TEAL_LIGHT, 2, 10) + arm("M-40,-78 Q-62,-56 -34,-48", PLUM, PINE, 11))
    p.joint("Arm", (40, -72))
    p.part("Ladle", rod("M70,-52 L70,-186 Q70,-212 88,-208 Q98,-204 96,-192", SILVER, 7) + pad(62, -176, 16, 62, WOOD, 7) +
           shape("M52,-54 Q52,-10 90,-10 Q128,-10 128,-54 Z", SILVER) + ellipse(90, -54, 38, 12, STEEL) +
           ellipse(91, -53, 29, 7, ORANGE, BARE) + dots("82,-54 102,-52", 3.5, MOSS) + rod("M68,-64 L70,-90", SILVER, 7), pivot=(70, -92),
           on="Arm", angle=-3)
    p.puff("Smell", "steam", (98, -70), on="Ladle")
    p.part("Hand", arm("M40,-72 Q62,-68 70,-92", PLUM, PINE, 11), pivot=(40, -72), on="Arm")
    p.part("Pot", rod("M-46,-126 Q-68,-128 -66,-114 Q-64,-102 -46,-106", BRASS, 5) + ellipse(0, -142, 47, 9, ORANGE) +
           shape("M-48,-142 Q0,-130 48,-142 Q62,-80 0,-80 Q-62,-80 -48,-142 Z", TEAL) + visor(12, -114, 60, 30) +
           ellipse(-22, -99, 8, 5.5, BLUSH, BARE) + ellipse(39, -97, 6, 5, BLUSH, BARE) + stitch("M4,-93 Q12,-86 20,-93", INK, 3.5),
           pivot=(0, -82))
    p.eyes("Pot", 12, -113, mood="glad")
    p.puff("Steam", "steam", (34, -152), on="Pot")
    p.part("Lid", shape("M-4,-174 Q-38,-204 -34,-180 Q-28,-168 -4,-174 Z", ROSE) +
           shape("M0,-174 Q22,-210 30,-188 Q28,-172 0,-174 Z", ROSE) + shape("M-50,-140 Q-44,-174 0,-174 Q44,-174 50,-140 Z", ROSE) +
           dots("-30,-152 -12,-163 4,-150 22,-162 34,-149", 4.5, CREAM) + circle(-2, -176, 8, ROSE) + pad(-56, -144, 112, 11, BRASS, 5),
           pivot=(-50, -138), on="Pot")
    p.idle(7,
           Skirt=wave(stretch, 1, 1.025, 4),
           Pot=turn(".9:4 1.8:-3 2.7:4 3.5:-7 4.6:-7 5:3 6:-2") + stretch("4.7:1 5:.93 5.2:1.07 5.5:1"),
           Ladle=turn("2.8:0 3.6:-8 4.2:-8 4.5:4 5.1:0") + rise("2.8:0 3.6:44 4.5:44 5.1:0"),
           Arm=wave(turn, 0, 3, 2),
           Smell=drift(.2, 1.6, 3.3, aside=8, up=36, size=1.1),
           Lid=turn("5:0 5.2:24 5.7:20 " + shake(5.9, 6.4, 5, 0)),
           Steam=drift(5.1, aside=14, up=64, size=1.9),
           Eyes=moods("0:glad 2.7:open 3.7:shut 5:wide 5.5:glad", [3.1]))
    p.talk(2.4,
           Skirt=wave(stretch, 1, 1.03, 3),
           Pot=wave(turn, -3, 5, 2),
           Lid=turn(".15:11 .3:0 .45:7 .6:0 .8:15 1:0 1.3:0 1.45:9 1.6:0 1.75:13 1.95:0 2.1:6 2.25:0"),
           Arm=wave(turn, -4, 9, 2),
           Steam=drift(.7, aside=12),
           Smell=drift(1.2, up=36, size=1.1),
           Eyes=moods("0:open 1.2:glad", [.5]))

# A chest of drawers that counts itself.
with Person("Stockkeeper", top=212, face=(10, -166, 124), mat="straw", light="#8fe0b8") as p:
    def drawer(y, fill):
        return pad(-42, y, 84, 30, fill, 5) + pad(-32, y + 8, 22, 13, CREAM, 2, more=' stroke-width="2.5"') + circle(12, y + 15, 6, BRASS)

    p.part("Castors", "".join(circle(x, -10, 12, IRON) + circle(x, -10, 4, BRASS, BARE) for x in (-36, 36)))
    p.joint("Trunk", (0, -16))
    p.joint("Periscope", (-4, -128), on="Trunk")
    p.part("Neck", pad(-13, -170, 18, 84, STEEL, 2) + stitch("M-12,-150 L4,-150 M-12,-140 L4,-140", INK, 3), pivot=(-4, -128),
           on="Periscope")
    p.part("Head", shape("M-24,-156 L-24,-180 Q-24,-204 4,-204 L42,-204 L42,-160 L14,-160 L14,-156 Z", TEAL) +
           pad(-12, -206, 70, 50, BRASS, 20) + visor(23, -181, 58, 34) + shape("M-26,-196 Q-22,-222 8,-220 Q30,-220 34,-206 Z", DENIM) +
           rod("M-24,-197 L-42,-192", NAVY, 5), pivot=(-4, -160), on="Periscope")
    p.eyes("Head", 23, -180)
    p.part("Chest", pad(-52, -126, 104, 110, WOOD, 6, 12) + "".join(pad(-40, y, 80, 26, GLASS, 3) for y in (-116, -84, -52)) +
           pad(-59, -134, 118, 14, PINE, 6) + pad(-56, -152, 26, 18, BLUE, 4) + pad(-48, -147, 10, 8, GLASS, 2, more=BARE),
           pivot=(0, -16), on="Trunk")
    p.part("Low", drawer(-54, PINE), pivot=(0, -40), on="Trunk")
    p.part("Middle", drawer(-86, TEAL), pivot=(0, -72), on="Trunk")
    p.part("High", drawer(-118, PINE), pivot=(0, -104), on="Trunk")
    p.part("Sock", shape("M-12,-116 L12,-116 L12,-96 Q34,-96 30,-82 L-2,-80 Q-14,-82 -12,-116 Z", ROSE) +
           stitch("M-8,-108 L8,-108 M-8,-100 L8,-100", CREAM), pivot=(0, -80), on="Trunk", hidden=True)
    p.part("Arm", rod("M50,-96 Q62,-76 80,-88", GUNMETAL, 7) + plate("70,-40 83,-4 96,-40", CREAM) + plate("78,-17 83,-4 88,-17", IRON) +
           pad(70, -166, 26, 128, AMBER, 1) + stitch("M83,-162 L83,-42", "#d99a2c", 8) + pad(70, -194, 26, 24, BLUSH, 10, 1) +
           pad(68, -174, 30, 13, SILVER, 2) + circle(74, -88, 11, CREAM), pivot=(80, -88), on="Trunk", angle=-9)
    p.idle(7,
           Periscope=rise("1:0 1.3:2 3.6:2 3.9:22 5.6:22 6:0") + shift("1:0 1.3:8 3.6:8 3.9:0"),
           Head=turn("1:0 1.3:-26 2:-32 2.8:-38 3.6:-38 3.9:6 4.4:0") + widen("4.5:1 4.65:-1 5.2:-1 5.35:1"),
           High=rise("1.3:0 1.45:-9 1.8:-9 1.9:0") + grow("1.3:1 1.45:1.12 1.8:1.12 1.9:1"),
           Low=rise("1.9:0 2.05:-9 2.4:-9 2.5:0") + grow("1.9:1 2.05:1.12 2.4:1.12 2.5:1"),
           Middle=rise("2.6:0 2.75:-10 3.9:-10 4:0") + grow("2.6:1 2.75:1.12 3.9:1.12 4:1"),
           Sock=show("2.7:0 2.75:1 3.9:1 3.95:0") + rise("2.75:0 3:16 3.2:4 3.7:4 3.9:0") + grow("2.7:.2 2.9:1 3.75:1 3.95:.2") +
                turn(shake(3, 3.7, 14, -14, .14)),
           Arm=turn(shake(1.6, 2.6, 6, -3, .12) + " " + shake(5.9, 6.7, 8, -5, .1)),
           Trunk=stretch("3.9:1 4.05:.95 4.3:1"),
           Eyes=moods("0:open 1.3:half 3:wide 4:open", [.5, 5.7]))
    p.talk(2.4,
           Periscope=wave(rise, 0, 10, 2),
           Head=wave(turn, 4, -6, 3),
           High=wave(rise, 0, -7, 7) + wave(grow, 1, 1.08, 7),
           Arm=wave(turn, 5, -6, 2),
           Trunk=wave(turn, -1, 1, 1),
           Eyes=moods(blinks=[1.1]))

# A ring binder on a music stand.
with Person("SafetyManual", top=216, face=(-2, -146, 160), mat="teal") as p:
    p.part("Stand", rod("M0,-30 L8,-10", WOOD_DARK, 7) + rod("M-34,-4 Q-26,-26 0,-30 Q26,-26 36,-4", WOOD, 8) +
           rod("M0,-30 L0,-66", WOOD, 9) + circle(0, -44, 9, BRASS))
    p.joint("Book", (0, -62))
    p.part("Paddle", rod("M44,-92 Q60,-78 78,-90", GUNMETAL, 6) + rod("M80,-66 L80,-150", WOOD, 7) +
           shape("M72,-218 Q80,-230 88,-218 L122,-156 Q127,-144 114,-144 L46,-144 Q33,-144 38,-156 Z", AMBER) +
           stitch("M80,-202 L80,-178", IRON, 11) + circle(80, -160, 6.5, IRON, BARE) + circle(78, -90, 10, CREAM), pivot=(50, -90),
           on="Book", angle=-12)
    p.part("Pages", "".join(pad(44, y, 20, 14, fill, 4) for y, fill in ((-152, ROSE), (-132, BLUE), (-112, MOSS))) +
           pad(-44, -170, 98, 102, TEAL_DARK, 8) + pad(-42, -166, 92, 94, CREAM, 5) +
           stitch("M4,-146 L38,-146 M4,-132 L38,-132 M4,-118 L38,-118 M4,-104 L38,-104 M4,-90 L30,-90", LINEN), pivot=(0, -62), on="Book")
    p.part("Cover", pad(-52, -160, 92, 98, TEAL, 9) + pad(-52, -160, 20, 98, TEAL_DARK, 9) + pad(-32, -90, 72, 17, AMBER, 1) +
           "".join(paint(f"{x},-75 {x + 9},-88 {x + 19},-88 {x + 10},-75", IRON) for x in (-28, -6, 16)) + visor(5, -128, 58, 32) +
           stitch("M-4,-102 L14,-102", INK, 3.5), pivot=(-48, -110), on="Book")
    p.eyes("Cover", 5, -127)
    p.part("Rings",
           "".join(rod(f"M-42,{y} Q-66,{y - 8} -60,{y + 6}", SILVER, 4) for y in (-144, -116, -88)) + pad(-60, -68, 120, 12, WOOD, 5),
           pivot=(0, -62), on="Book")
    p.part("Ribbon", plate("20,-58 34,-58 34,-26 27,-34 20,-26", ROSE), pivot=(27, -58), on="Book")
    p.part("Cone", shape("M-28,-170 L-12,-216 Q-6,-222 0,-216 L16,-170 Z", ORANGE) + plate("-22,-186 -17,-200 5,-200 10,-186", CREAM) +
           pad(-38, -174, 64, 10, ORANGE, 4), pivot=(-6, -166), on="Book", angle=8)
    p.idle(6.5,
           Book=turn(".6:0 1:7 1.7:7 2.1:-7 2.8:-7 3.2:0") + stretch("4:1 4.2:.93 4.4:1.06 4.7:1"),
           Eyes=shift(".6:0 .8:-7 1.7:-7 1.9:6 2.8:6 3:0") + moods("0:open .7:half 3:open 4.3:wide 5.4:open", [3.4, 6]),
           Paddle=turn("4:0 4.2:-12 4.45:14 4.7:-8 4.95:12 5.2:-4 5.5:0") + rise("4.1:0 4.4:12 5.2:12 5.6:0"),
           Cone=rise("4.25:0 4.45:20 4.7:0") + turn("1:0 1.3:8 2.1:0 2.4:-16 3.2:0"),
           Cover=widen(shake(4.3, 5.1, .86, .98, .1, 1)),
           Ribbon=wave(turn, -9, 9, 3))
    p.talk(2.4,
           Cover=widen(".15:.8 .3:1 .45:.87 .6:1 .8:.72 1:1 1.3:1 1.45:.84 1.6:1 1.75:.76 1.95:1 2.1:.88 2.25:1"),
           Book=wave(turn, 2, -3, 2),
           Paddle=wave(turn, -5, 7, 3),
           Cone=wave(turn, 3, -6, 4),
           Ribbon=wave(turn, -12, 12, 3),
           Eyes=moods("0:open 1.3:half 2.1:open", [1.1]))
