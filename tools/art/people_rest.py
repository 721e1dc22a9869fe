"""The three of the safe room, who say nothing and have something for everybody."""
from plates import AMBER, BLUE, GLASS, IRON, ORANGE, WOOD, plate
from puppet import *
from svg import INK, at

LEAVES = {"relay": "SafeRoomNPCAnimEvent", "sounds": ["Lift"]}


def takes_leave(p, **moves):
    """A last gesture, then away like a picture on an old screen."""
    p.puff("Gone", "sparkle", (0, -120), on="Look")
    p.parts["Gone"].node["components"]["SpriteRenderer"]["m_order"] = 500
    p.state("CloseNPC", 1.2, events={"0": ["EnterClose", "PlaySE 0"], "end": "EndClose"},
            Body=widen(".55:1 .65:1.15 .85:0") + lengthen(".55:1 .65:.88 .85:1.5"),
            Gone=twinkle(.82),
            Shadow=show(".65:1 .85:0"),
            Light=show(".6:.35 .8:.8 1.2:0"),
            Mat=show(".85:1 1.2:0"), **moves)


# A coat stand, who attends the lift.
with Person("Yhoundeh", top=240, face=(0, -176, 180), light="#ffc070", **LEAVES) as p:
    p.part("Stand", rod("M-34,-4 Q-26,-24 -4,-28 Q18,-24 28,-4", WOOD, 8) + rod("M-4,-10 L-4,-40", WOOD, 9))
    p.joint("Trunk", (-4, -30))
    p.joint("Arm", (16, -118), on="Trunk")
    p.part("Lantern", circle(80, -128, 11, "none", f' stroke="{BRASS}" stroke-width="5"') +
           plate("50,-104 68,-120 92,-120 110,-104", BRASS) +
           shape("M54,-104 L106,-104 Q120,-70 104,-38 L56,-38 Q40,-70 54,-104 Z", BRASS_DARK) + pad(50, -40, 60, 13, BRASS, 4),
           shape("M59,-99 L101,-99 Q113,-70 100,-45 L60,-45 Q47,-70 59,-99 Z", EMBER) +
           plate("80,-94 99,-70 87,-70 87,-51 73,-51 73,-70 61,-70", "#fffaf0"), pivot=(80, -136), on="Arm")
    p.part("Sleeve", arm("M16,-118 Q52,-108 78,-138", TEAL_DARK, CREAM, 11), pivot=(16, -118), on="Arm")
    p.part("Coat", shape("M-26,-134 L18,-134 Q28,-90 38,-34 Q-4,-22 -46,-34 Q-36,-90 -26,-134 Z", TEAL) +
           stitch("M-41,-42 Q-4,-31 33,-42", BRASS, 4) + dots("-4,-110 14,-110 -4,-90 17,-90 -4,-70 20,-70", 4.5, BRASS) +
           arm("M-26,-122 Q-52,-96 -30,-80", TEAL_DARK, CREAM, 10) + pad(-40, -136, 26, 11, BRASS, 5) + pad(-18, -142, 34, 12, ROSE, 4),
           pivot=(-4, -30), on="Trunk")
    p.joint("Head", (-2, -138), on="Trunk")
    p.part("Antlers",
           rod("M-18,-186 Q-62,-190 -70,-226 M-40,-192 L-40,-224 M-58,-202 L-84,-200 M18,-186 "
               "Q58,-192 66,-228 M38,-193 L38,-224 M55,-204 L80,-204", WOOD, 7) +
           dots("-70,-228 -40,-226 -86,-200 66,-230 38,-226 82,-204", 7, BRASS, ""), pivot=(0, -186), on="Head")
    p.part("Scarf", shape("M-84,-206 L-68,-206 L-66,-150 L-86,-150 Z", ROSE) + stitch("M-82,-162 L-70,-162 M-82,-174 L-70,-174", CREAM),
           pivot=(-76, -204), on="Head")
    p.part("Ear", shape("M-26,-172 Q-44,-190 -58,-176 Q-44,-160 -26,-166 Z", PINE), pivot=(-28, -170), on="Head")
    p.part("Face", shape("M-32,-168 Q-32,-194 0,-194 Q32,-194 34,-166 Q56,-160 52,-146 Q48,-134 16,-136 Q-32,-134 -32,-168 Z", PINE) +
           visor(4, -169, 54, 26) + ellipse(46, -153, 7, 5.5, IRON) + stitch("M20,-145 Q28,-141 35,-144", INK, 3) +
           pad(-18, -214, 36, 24, ROSE, 5, 2) + stitch("M-15,-198 L15,-198", BRASS), pivot=(-2, -138), on="Head")
    p.eyes("Face", 4, -168)
    p.idle(7,
           Lantern=turn(".9:6 1.9:-6 2.9:5 3.6:-20 4.2:-8 4.7:-22 5.3:-8 6:5"),
           Arm=turn("3:0 3.6:16 5.2:16 5.9:0"),
           Head=turn("1:0 1.4:-7 2.4:-7 3:0 3.6:9 5.2:9 5.9:0"),
           Trunk=wave(stretch, 1, 1.02, 3),
           Scarf=turn("1:-4 1.6:11 2.4:4 3.7:-14 4.5:-6 5.2:-11 6.1:5"),
           Ear=turn(shake(1.7, 2.1, -24, 0, .1)),
           Light=show("3.4:.35 3.7:.6 5.2:.6 5.9:.35"),
           Eyes=moods("0:open 3.6:glad 5.6:open", [.7, 2.6]))
    p.talk(2.4,
           Head=wave(turn, 4, -4, 3),
           Lantern=wave(turn, -7, 7, 1),
           Scarf=wave(turn, -6, 8, 3),
           Ear=wave(turn, 0, -14, 2),
           Eyes=moods(blinks=[1.2]))
    takes_leave(p,
                Trunk=turn(".25:-14 .45:-14 .6:0"),
                Head=turn(".25:-16 .45:-16 .6:0"),
                Lantern=turn(".3:22 .6:-8"),
                Scarf=turn(".3:30 .6:-10"),
                Eyes=moods("0:glad"))

# A beckoning cat, great-aunt of the one in the hall.
with Person("Bast", top=176, face=None, wide=True, mat="teal", **LEAVES) as p:
    p.part("Cushion",
           shape("M-74,-26 Q-20,-38 36,-26 Q44,-12 38,2 Q-20,10 -76,2 Q-82,-12 -74,-26 Z", PLUM) + dots("-78,0 40,0", 7, BRASS, ""))
    p.part("Tail", rod("M-50,-34 Q-92,-36 -86,-72 Q-82,-92 -94,-102", ORANGE, 10), pivot=(-50, -34))
    p.part("Ball", rod("M70,-6 Q100,4 112,-8", BLUE, 5) + circle(70, -42, 42, BLUE) +
           stitch("M34,-58 Q70,-70 100,-18 M30,-42 Q62,-52 88,-8 M46,-74 Q88,-74 110,-36 M40,-16 "
                  "Q44,-30 54,-38 M56,-6 Q58,-18 68,-28", NAVY, 4),
           pivot=(70, -42))
    p.part("Plug", rod("M128,-14 L138,-14 M128,-5 L138,-5", BRASS, 2) + pad(110, -20, 20, 20, CREAM, 6), pivot=(110, -10))
    p.joint("Trunk", (-20, -22))
    p.part("Paw", rod("M8,-78 Q36,-82 38,-116", PINE, 17) + ellipse(42, -124, 16, 14, CREAM) +
           stitch("M44,-118 L46,-112 M52,-122 L55,-116", INK, 2.5), pivot=(8, -78), on="Trunk", angle=-10)
    p.part("Belly", shape("M-46,-96 Q-72,-50 -58,-22 L18,-22 Q30,-50 8,-96 Z", PINE) + ellipse(-12, -50, 20, 24, CREAM, BARE) +
           ellipse(-44, -24, 17, 10, CREAM) + ellipse(6, -24, 16, 10, CREAM) + rod("M-44,-80 Q-46,-58 -30,-54", PINE, 13),
           pivot=(-20, -22), on="Trunk")
    p.joint("Head", (-18, -92), on="Trunk")
    p.part("Ear", shape("M-58,-136 L-56,-178 L-24,-154 Z", TEAL) + patch("M-51,-150 L-50,-166 L-38,-156 Z", BLUSH), pivot=(-44, -146),
           on="Head")
    p.part("Face", shape("M-6,-154 L22,-178 L26,-136 Z", ORANGE) + pad(-62, -158, 92, 68, PINE, 30) +
           patch("M-59,-128 Q-58,-155 -30,-155 Q-30,-134 -59,-128 Z", TEAL) + visor(-10, -128, 58, 28) +
           stitch("M-20,-106 Q-14,-99 -8,-107 Q-2,-99 4,-106", INK, 3) + stitch("M-44,-110 L-70,-114 M-44,-103 L-68,-98", CREAM, 3) +
           rod("M-46,-90 Q-16,-80 12,-90", ROSE, 6), pivot=(-18, -92), on="Head")
    p.eyes("Face", -10, -127, mood="glad")
    p.part("Bell", circle(-12, -74, 10, BRASS) + stitch("M-12,-72 L-12,-66", INK, 3), pivot=(-12, -84), on="Head")
    p.idle(7,
           Paw=turn(shake(0, 3, -26, 0, .5) + " 3.9:-4 4.1:-66 4.4:-56 4.9:0"),
           Ball=turn("4.1:0 4.7:-34 5.6:8 6.1:0") + shift("4.1:0 4.7:22 5.6:-4 6.1:0"),
           Plug=shift("4.1:0 4.7:14 5.6:0"),
           Head=turn("3:0 3.3:-12 5.2:-12 5.6:0"),
           Trunk=stretch("3.3:1 3.9:.92 4.1:1.06 4.5:1"),
           Tail=wave(turn, -8, 12, 4),
           Ear=turn(shake(1.4, 1.8, 18, 0, .1)),
           Bell=turn(shake(4.1, 5, 22, -22, .15)),
           Eyes=moods("0:glad 3.1:open 3.6:wide 4.9:half 5.9:glad", [5.3]))
    p.talk(2.4,
           Paw=wave(turn, 0, -26, 4),
           Head=wave(turn, 5, -5, 2),
           Tail=wave(turn, -8, 12, 2),
           Bell=wave(turn, -15, 15, 2),
           Eyes=moods("0:open 1:glad", [.5]))
    takes_leave(p, Paw=turn(shake(0, .6, -30, 0, .1)), Eyes=moods("0:glad"))

# A pot plant that waters itself in its sleep.
with Person("Vulthoom", top=204, face=None, mat="straw", light="#b8e880", **LEAVES) as p:
    p.joint("Stem", (-16, -54))
    p.part("Stalk", rod("M-16,-54 Q-34,-86 -14,-116", MOSS, 9), pivot=(-16, -54), on="Stem")
    p.part("Leaf", shape("M-24,-78 Q-52,-112 -84,-78 Q-54,-58 -24,-78 Z", MOSS) + stitch("M-32,-79 L-66,-82", TEAL_DARK, 3),
           pivot=(-24, -78), on="Stem")
    p.part("Bloom", "".join(circle(*at(i * .785 + .3, 38, -12, -142), 17, BLUSH) for i in range(8)) + circle(-12, -142, 35, AMBER) +
           visor(-8, -144, 54, 26) + ellipse(-6, -120, 4, 4.5, GLASS, BARE), pivot=(-14, -112), on="Stem")
    p.eyes("Bloom", -8, -145, mood="shut")
    p.part("Cap", shape("M-44,-164 Q-54,-182 -74,-164 Q-72,-212 -24,-208 Q10,-204 18,-170 Z", DENIM) +
           stitch("M-46,-198 L-38,-176 M-20,-201 L-14,-180", CREAM, 6) + rod("M-44,-163 Q-14,-178 18,-168", CREAM, 8) +
           circle(-75, -158, 10, CREAM), pivot=(-12, -168), on="Bloom")
    p.part("Pot", plate("-50,-46 18,-46 8,0 -40,0", COPPER) + pad(-57, -60, 82, 18, COPPER, 5) +
           stitch("M-42,-22 L-32,-30 L-22,-20 L-12,-30 L-2,-20 L8,-28", CREAM))
    p.part("Vine", rod("M6,-58 Q44,-66 44,-120 Q46,-172 84,-150", MOSS, 5), pivot=(6, -58))
    p.part("Can", rod("M66,-116 Q86,-170 108,-116", TEAL_DARK, 6) + rod("M66,-66 L36,-92", TEAL, 9) +
           plate("20,-92 36,-112 46,-94 36,-84", BRASS) + shape("M62,-116 L112,-116 L120,-46 Q88,-36 56,-46 Z", TEAL) +
           ellipse(87, -116, 25, 7, TEAL_DARK) + stitch("M61,-62 Q88,-53 115,-62", TEAL_LIGHT, 5) +
           shape("M72,-154 Q92,-168 102,-142 Q82,-132 72,-154 Z", MOSS), pivot=(86, -146), on="Vine")
    p.part("Drops", "", dots("14,-72 2,-64 18,-58", 4, "#a8d8ff", ""), pivot=(12, -66), hidden=True)
    p.idle(7,
           Stem=turn("2.8:12 3.9:14 4.6:-3 5.6:0") + stretch("2.8:.9 3.9:.9 4.5:1.12 5.2:1"),
           Bloom=turn("2.8:16 3.9:18 4.6:-5 5.6:0") + wave(grow, 1, 1.04, 3),
           Leaf=turn("2.8:30 3.9:32 4.6:-20 5.6:0"),
           Cap=turn("2.8:8 4.4:8 4.7:-10 5.3:0"),
           Vine=turn("2.4:0 3:18 4.2:18 4.8:0"),
           Can=turn("2.4:0 3:14 4.2:14 4.8:0"),
           Drops=drift(3, 3.4, 3.8, seconds=.4, up=-14, size=1),
           Eyes=moods("0:shut 4.4:half 4.9:glad 5.9:shut"))
    p.talk(2.4,
           Stem=wave(turn, 3, -3, 1),
           Bloom=wave(grow, 1, 1.06, 4),
           Leaf=wave(turn, 8, -14, 2),
           Cap=wave(turn, -3, 4, 2),
           Eyes=moods("0:half", [.8, 1.9]))
    takes_leave(p, Stem=stretch(".3:1.15 .55:.85"), Leaf=turn(".3:-40 .55:20"), Eyes=moods("0:half .3:shut"))
