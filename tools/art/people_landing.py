"""Whoever waves the cabin in: a laundry basket with a tea towel, and with something white."""
from plates import WOOD, WOOD_DARK
from puppet import *
from rig import paint

WICKER, WICKER_DARK = "#e0b074", "#b07f45"
SITE = (-385, 130)  # where it ends up, seen from the cross


def weave(top, bottom):
    return "".join(stitch(f"M{-49 + (y - top) * .12:.0f},{y} Q0,{y + 10} {49 - (y - top) * .12:.0f},{y}", WICKER_DARK, 4)
                   for y in range(top, bottom, 17))


def stick(x, top, bottom):
    return rod(f"M{x},{bottom} L{x},{top}", WOOD, 7)


def leg(y, toe):
    """It lies on its back, in a striped sock."""
    return (rod(f"M-120,{y} L-222,{y}", CREAM, 13) +
            stitch("".join(f"M{x},{y - 6} L{x},{y + 6} " for x in (-162, -180, -198)), ROSE, 7) +
            shape(f"M-214,{y + 10} L-214,{y - 18} Q-214,{y - 28 - toe} -234,{y - 26 - toe} Q-246,{y - 22 - toe} -242,{y + 10} Z", WOOD_DARK))


with Person("PoorRob", top=190, face=None, relay="OriRoomPoorRobAnimEvent", sounds=["Tumble", "Hubcap"]) as p:
    p.joint("Whole", (0, -84))
    p.part("Feet", rod("M-18,-26 L-18,-14 M20,-26 L20,-18", DENIM, 12) + shoe(10, -4, WOOD_DARK, 36) + shoe(-30, 2, WOOD_DARK, 38), on="Whole")
    p.joint("Trunk", (0, -16), on="Whole")
    p.part("Flag", stick(70, -262, -66) +
           shape("M74,-258 Q112,-272 144,-256 Q170,-246 194,-256 L190,-172 Q168,-164 142,-174 Q112,-186 74,-174 Z", CREAM) +
           stitch("M100,-262 L100,-182 M126,-260 L126,-180 M152,-250 L150,-174 M176,-250 L174,-170", ROSE, 8) +
           stitch("M76,-236 Q112,-248 144,-234 Q170,-226 190,-234 M76,-206 Q112,-216 144,-204 Q170,-196 190,-204", ROSE, 8) +
           arm("M36,-92 Q58,-84 70,-104", DENIM, CREAM, 11), pivot=(38, -92), on="Trunk")
    p.part("Laundry", shape("M-46,-114 Q-52,-142 -24,-140 Q-14,-156 8,-146 Q30,-156 38,-138 Q52,-132 46,-114 Z", CREAM) +
           paint("-10,-116 -2,-143 14,-143 24,-116", DENIM) + stitch("M-30,-136 Q-24,-126 -28,-116", LINEN, 4), pivot=(0, -114), on="Trunk")
    p.part("Basket", shape("M-52,-112 L52,-112 L42,-18 Q0,-8 -42,-18 Z", WICKER) + weave(-94, -20) +
           pad(-58, -124, 116, 18, PINE, 8) + visor(12, -78, 66, 36), pivot=(0, -16), on="Trunk")
    p.eyes("Basket", 12, -77)
    p.part("Sock", shape("M-46,-118 L-28,-118 L-27,-84 Q-26,-70 -44,-68 Q-60,-66 -58,-78 Q-56,-84 -46,-86 Z", TEAL) +
           stitch("M-45,-106 L-29,-106", CREAM, 5), pivot=(-36, -118), on="Trunk")
    p.part("Lid", shape("M-54,-138 Q-44,-166 0,-168 Q44,-166 54,-138 Q0,-126 -54,-138 Z", WICKER) +
           stitch("M-42,-146 Q0,-136 42,-146 M-28,-157 Q0,-150 28,-157", WICKER_DARK, 4) + circle(0, -172, 9, BRASS), pivot=(0, -140), on="Trunk")
    p.part("Arm", arm("M-40,-90 Q-62,-78 -50,-54", DENIM, CREAM, 11), pivot=(-40, -90), on="Trunk")

    # All that is seen of whoever is below the cabin.
    p.part("Legs", leg(-24, 2) + leg(6, 8), pivot=(-120, -8))
    p.part("Pants", stick(-170, -226, 0) +
           shape("M-166,-222 L-276,-227 L-298,-112 L-248,-105 L-227,-170 L-213,-107 L-166,-112 Z", "#f4eee0") +
           stitch("M-168,-208 L-274,-213", DENIM, 6) + paint("-272,-146 -253,-148 -251,-129 -270,-127", BLUSH), pivot=(-170, 0))
    p.joint("Hubcap", (-130, -10), picture="art/person_poor_rob_lid")
    for part in ("Legs", "Pants", "Hubcap"):
        p.parts[part].node["scale"] = 0

    p.controller()["parameters"] = {"Below": False}
    # The cabin comes down on him at the end of it, and its shadow tells him.
    p.state("Waving", .64, {"Crushed": "end & Below", "Flying": "end"}, events={"0": "PlayCabinFallingSE"},
            Flag=turn("0:34 .17:-30 .34:30 .42:16 .64:70"),
            Trunk=stretch("0:1 .44:1 .54:.78 .64:1.12"),
            Shadow=[Track("scale", [(0, [1.1, .65]), (.3, [1.3, .8]), (.64, [4.2, 2])], None)],
            Eyes=moods("0:glad .38:wide"))
    p.state("Flying", 2.6, {"Proud": "end"}, events={"0": "PlaySE 0"},
            Look=shift(f"0:0 .62:{SITE[0]}", "Linear") + rise(f"0:0 .62:{SITE[1]}", "Linear"),
            Body=rise("0:0 .16:150 .31:190 .46:150 .62:0 .7:24 .78:0", "Linear"),
            Whole=turn("0:0 .62:350 .72:368 .84:360"),
            Trunk=stretch("0:1.15 .6:1.1 .66:.62 .8:1.14 .95:.96 1.05:1"),
            Flag=turn("0:60 .6:80 .7:-20 .9:30 1.1:0 1.7:0 1.85:-30 2.1:30 2.35:-30 2.6:0"),
            Lid=rise("0:0 .3:30 .62:60 .85:150 1.2:0 1.26:14 1.32:0") + turn("0:0 .62:20 1.2:360 1.32:360"),
            Sock=turn("0:0 .3:80 .62:100 .75:-20 1:0"),
            Arm=turn("0:60 .6:90 .8:0 1.4:0 1.55:-130 1.65:-110 1.75:-130 1.9:0"),
            Eyes=moods("0:wide .64:shut .9:half 1.22:wide 1.6:shut 1.85:glad"))
    p.state("Proud", 7, loops=True,
            Look=shift(f"0:{SITE[0]}") + rise(f"0:{SITE[1]}"),
            Flag=turn("0:0 .25:-28 .6:28 .95:-28 1.3:28 1.6:0 3.1:0 3.3:70 4.6:70 5:0"),
            Trunk=stretch("3.1:1 3.3:.72 4.6:.72 4.9:1.06 5.2:1"),
            Lid=rise("3.1:0 3.2:10 3.3:0") + turn("3.4:0 3.5:5 3.6:-5 3.7:5 3.8:-5 3.9:0"),
            Sock=wave(turn, -6, 8, 4),
            Eyes=moods("0:glad 1.8:open 2.9:wide 3.4:shut 4.3:half 4.9:open 6.4:glad", [2.3]))
    gone, there = grow("0:0"), grow("0:1")
    p.state("Crushed", 1.9, {"Sorry": "end"}, events={"0": "PlaySE 1"}, Whole=gone, Shadow=gone,
            Legs=there + turn("0:-30 .12:8 .24:-8 .4:0 .9:0 1:-6 1.1:0"),
            Hubcap=there + shift("0:0 .5:-210 .62:-222", "Linear") + rise("0:0 .12:60 .26:0 .36:20 .46:0") +
            turn("0:0 .5:700 .58:742 .66:704 .74:732 .82:710 .9:726 .98:714 1.05:720", "Linear"),
            Pants=grow("0:0 1:0 1.02:1") + turn("0:-80 1:-80 1.3:24 1.5:-6 1.72:26 1.9:0"))
    p.state("Sorry", 4.2, loops=True, Whole=gone, Shadow=gone,
            Legs=there + turn("2.6:0 2.7:-6 2.8:4 2.9:-5 3:0"),
            Hubcap=there + shift("0:-222"),
            Pants=there + turn("0:0 .3:26 .6:0 .9:26 1.2:0 1.5:26 1.8:0 2.4:-8 3.6:-8 4.2:0"))

write_json("Clips/PoorRobBelow.controller", {"parent": "People/Clips/PoorRob", "parameters": {"Below": True}})
