"""A person is drawn whole, standing on (0, 0) and facing right, as parts that hang on each other.

    with Person("Kettle", top=170, face=(10, -110, 130)) as p:
        p.part("Pot", pot)                                       # back to front
        p.part("Lid", lid, on="Pot", pivot=(-30, -120))
        p.eyes("Pot", 14, -80)
        p.idle(4, Lid=turn("2:0 2.2:30 2.6:0"), Eyes=moods(blinks=[1]))
        p.talk(2, Lid=wave(turn, 0, 12, 6))

This writes the pictures of the parts, the portrait (the square around `face`), the template
People/Looks/Kettle and its controller People/Clips/Kettle. Keys are "seconds:value"; lengths are
those of the drawing, angles run counter-clockwise, and both count from the pose that was drawn.
"""
import json
import re
from dataclasses import dataclass

from plates import GLASS, svg, write
from rig import box_around, cut_out, shape
from svg import ART, BARE, circle, curve, ellipse, rod, save, stitches

TEAL, TEAL_DARK, TEAL_LIGHT = "#4f9a94", "#37706f", "#86c9bb"
PINE, CREAM, LINEN = "#d9a468", "#f0dcb4", "#c9ad84"
ROSE, BLUSH, PLUM, DENIM, NAVY = "#c85f5c", "#f0a090", "#8f5a68", "#5578b0", "#3c5384"
BRASS, BRASS_DARK, COPPER, SILVER, MOSS = "#e6b850", "#b0803a", "#c8734a", "#c3cddc", "#7fae4a"
MINT, MINT_CORE, EMBER, EMBER_CORE = "#6fe0ae", "#e6fff2", "#ffb04a", "#fff0c8"
UNIT = 96


# Shapes ------------------------------------------------------------------------------------------

def pad(x, y, width, height, fill, top=8, bottom=None, more=""):
    """A box with round corners, which may differ above and below."""
    right, foot, low = x + width, y + height, top if bottom is None else bottom
    return shape(f"M{x + top},{y} L{right - top},{y} Q{right},{y} {right},{y + top} L{right},{foot - low} "
                 f"Q{right},{foot} {right - low},{foot} L{x + low},{foot} Q{x},{foot} {x},{foot - low} "
                 f"L{x},{y + top} Q{x},{y} {x + top},{y} Z", fill).replace("/>", more + "/>")


def stitch(way, color, width=4):
    """A painted line."""
    return curve(way, color, width)


def patch(way, fill):
    """A painted area."""
    return shape(way, fill).replace("/>", BARE + "/>")


def dots(points, radius, fill, more=BARE):
    return "".join(circle(*map(float, point.split(",")), radius, fill, more) for point in points.split())


def visor(x, y, width=58, height=32):
    """Around the place of the eyes."""
    return pad(x - width / 2, y - height / 2, width, height, GLASS, height / 2)


def arm(way, sleeve, hand=CREAM, width=9):
    """It ends in a mitten."""
    return rod(way, sleeve, width) + dots(way.split()[-1].lstrip("LQ"), 11, hand, "")


def shoe(x, y, fill, length=34):
    """Its heel stands at x."""
    return shape(f"M{x},{y} L{x},{y - 14} Q{x + length},{y - 24} {x + length},{y} Z", fill)


# Movements: each is a list of tracks, so they add up -----------------------------------------------

@dataclass
class Track:
    field: str
    keys: list           # of (seconds, value)
    rest: object = 0     # before the first key; None keeps the first one
    ease: str = "InOutSine"
    isRelative: bool = False  # the keys count parts of the clip, not seconds


def keys_of(text, read=float):
    return [(float(time), read(value)) for time, value in (key.split(":") for key in text.split())]


def turn(keys, ease="InOutSine"):
    return [Track("+angle", keys_of(keys), ease=ease)]


def rise(keys, ease="InOutSine"):
    return [Track("+position.y", keys_of(keys, lambda far: round(float(far) / UNIT, 3)), ease=ease)]


def shift(keys, ease="InOutSine"):
    return [Track("+position.x", keys_of(keys, lambda far: round(float(far) / UNIT, 3)), ease=ease)]


def grow(keys):
    return [Track("scale", keys_of(keys, lambda size: [float(size)] * 2), [1, 1])]


def widen(keys):
    return [Track("scale.x", keys_of(keys), 1)]


def lengthen(keys):
    return [Track("scale.y", keys_of(keys), 1)]


def stretch(keys):
    """Taller and thinner, or lower and wider."""
    return [Track("scale", keys_of(keys, lambda tall: [round(float(tall) ** -.7, 3), float(tall)]), [1, 1])]


def show(keys):
    return [Track("color.a", keys_of(keys), None, "Linear")]


def frames(keys):
    return [Track("picture", keys_of(keys, str), None, None)]


def moods(keys="0:open", blinks=()):
    """Of the eyes: open, half, shut, glad or wide."""
    course = keys_of(keys, str)
    for time in blinks:
        course += [(time, "shut"), (round(time + .12, 2), [mood for since, mood in sorted(course) if since < time][-1])]
    return [Track("picture", sorted(course), None, None)]


def wave(move, first, second, times):
    """There and back, so often in the clip."""
    track, = move(" ".join(f"{i / (2 * times)}:{(first, second)[i % 2]}" for i in range(2 * times + 1)))
    track.isRelative = True
    return [track]


def spin(degrees):
    return [Track("+angle", [(0, 0), (1, degrees)], ease="Linear", isRelative=True)]


def shake(start, end, first, second, step=.08, rest=0):
    """Keys that rattle for a while."""
    count = round((end - start) / step)
    return " ".join(f"{start + i * step:.2f}:{rest if i in (0, count) else (second, first)[i % 2]}" for i in range(count + 1))


def drift(*starts, seconds=1.2, up=50, aside=0, size=1.4):
    """What rises, grows and fades, once from each start."""
    def keys(*course):
        return " ".join(f"{start + part * seconds:.2f}:{value}" for start in starts for part, value in course)
    return (show(keys((0, 0), (.12, 1), (.5, .8), (.96, 0))) + rise(keys((0, 0), (.96, up)), "OutQuad") +
            grow(keys((0, .5), (.96, size))) + (shift(keys((0, 0), (.96, aside))) if aside else []))


def twinkle(*starts):
    return (show(" ".join(f"{start:.2f}:0 {start + .05:.2f}:1 {start + .3:.2f}:1 {start + .35:.2f}:0" for start in starts)) +
            grow(" ".join(f"{start:.2f}:.2 {start + .12:.2f}:1.2 {start + .35:.2f}:.2" for start in starts)))


# People ------------------------------------------------------------------------------------------

@dataclass
class Part:
    path: str
    pivot: tuple
    node: dict
    place: str = ""  # how it is turned in the whole


def snake(name):
    return re.sub("(?<=.)(?=[A-Z])", "_", name).lower()


def flat(value):
    """As JSON on one line."""
    return re.sub(r"(?<=\d)\.0\b", "", json.dumps(value)).replace("{", "{ ").replace("}", " }").replace("{  }", "{}")


def lines(value, depth=0, member=""):
    """As JSON with a line for each track and for the components of each object."""
    if not isinstance(value, dict) or member in ("components", "parameters") or not any(isinstance(inner, dict) for inner in value.values()):
        return flat(value)
    if len(flat(value)) < 130 and "children" not in value:
        return flat(value)
    indent = "    " * (depth + 1)
    return "{\n" + ",\n".join(f'{indent}"{name}": {lines(inner, depth + 1, name)}' for name, inner in value.items()) + f"\n{indent[4:]}}}"


def write_json(place, value):
    path = ART.parent / "People" / f"{place}.json"
    path.parent.mkdir(parents=True, exist_ok=True)
    path.write_text(lines(value) + "\n")


class Person:
    def __init__(self, name, top, face, mat="rose", light="#ffb05a", wide=False, relay=None, sounds=()):
        """The relay hears the events of its clips; "PlaySE 0" plays the first of the sounds. Who never
        talks has no face for a portrait."""
        self.name, self.face, self.plates, self.glow = name, face, "", ""
        self.controllers = {"": {"parameters": {"Talk": False}, "states": {}}}
        components = {"Animator": {"m_controller": f"People/Clips/{name}"}}
        if relay:
            components[relay] = {}
        if sounds:
            components["AdditSEAnimEvent"] = {"SEPreGroup": [f"@People/Sounds/{sound}" for sound in sounds]}
        self.root = {"parent": "People/Look",
                     "components": components,
                     "children": {"Light": {"components": {"SpriteRenderer": {"m_color": light + "58"}}},
                                  "Mat": {"components": {"SpriteRenderer": {"m_picture": f"art/decal_mat_{mat}"}}},
                                  "BubblePoint": {"position": [0, round(top / UNIT + .1, 2)]},
                                  "Body": {}}}
        if wide:
            self.root["children"]["Mat"]["scale"] = [1.45, 1.3]
            self.root["children"]["Shadow"] = {"scale": [1.8, .8]}
        self.parts = {name: Part(name, (0, 0), node) for name, node in self.root["children"].items()}
        self.parts["Shadow"] = Part("Shadow", (0, 0), {})
        self.parts["Look"] = Part("", (0, 0), self.root)
        self.series = {}  # of a part: what the keys of its pictures begin with

    def __enter__(self):
        return self

    def joint(self, name, pivot=(0, 0), on="Body", angle=0, **sprite):
        """A place that other parts hang on."""
        parent = self.parts[on]
        node = {"position": [round((pivot[0] - parent.pivot[0]) / UNIT, 3), round((parent.pivot[1] - pivot[1]) / UNIT, 3)]}
        if angle:
            node["angle"] = angle
        if sprite:
            node["components"] = {"SpriteRenderer": {f"m_{field}": value for field, value in sprite.items()}}
        parent.node.setdefault("children", {})[name] = node
        place = parent.place + (f" rotate({-angle} {pivot[0]} {pivot[1]})" if angle else "")
        self.parts[name] = Part(f"{parent.path}/{name}".lstrip("/"), pivot, node, place)

    def part(self, name, plates="", glow="", pivot=(0, 0), on="Body", angle=0, hidden=False):
        """A hidden one waits for a clip to show it."""
        picture = f"person_{snake(self.name)}_{snake(name)}"
        cut_out(picture, plates, glow, pivot)
        self.joint(name, pivot, on, angle, picture=f"art/{picture}", **({"color": "#ffffff00"} if hidden else {}))
        self.series[name] = f"art/{picture}_"
        if hidden or not self.face:
            return
        left, top, width, _ = box_around(plates + glow, 0)
        x, y, size = self.face
        if abs(left + width / 2 - x) < size / 2 and top < y + size / 2:
            self.add_to_portrait(plates, glow, self.parts[name].place)

    def frame(self, name, frame, plates, glow=""):
        """Another picture of a part."""
        cut_out(self.series[name][len("art/"):] + frame, plates, glow, self.parts[name].pivot)

    def puff(self, name, kind, pivot, on="Body"):
        """Steam or a sparkle, hidden."""
        self.joint(name, pivot, on, picture=f"art/{PUFFS[kind]}", color="#ffffff00")

    def eyes(self, on, x, y, kind="small", mood="open"):
        self.series["Eyes"] = f"art/person_eyes_{kind}_"
        self.joint("Eyes", (x, y), on, picture=self.series["Eyes"] + mood)
        if self.face:
            self.add_to_portrait("", pair_of_eyes(kind, mood), f"{self.parts[on].place} translate({x} {y})")

    def add_to_portrait(self, plates, glow, place):
        x, y, size = self.face
        where = f' transform="scale({PORTRAIT / size:.3f}) translate({-x} {-y}){place}"'
        self.plates += f"<g{where}>\n{plates}</g>\n" if plates else ""
        self.glow += glow.replace("/>", where + "/>")

    # Clips: each keyword names a part and its movements.

    def state(self, name, seconds, to=None, loops=False, events=None, of="", **moves):
        """`of` names a part that has an animator of its own."""
        clip = {"seconds": seconds, **({"loops": True} if loops else {})}
        for part, tracks in moves.items():
            path = self.parts[part].path[len(self.parts[of].path) + 1 if of else 0:]
            for track in tracks:
                sign = "+" if track.field.startswith("+") else ""
                clip[sign + f"{path}/{track.field.lstrip('+')}".lstrip("/")] = self.course(part, track, seconds, loops)
        if events:
            clip["events"] = events
        self.controller(of)["states"][name] = {**({"to": to} if to else {}), "clip": clip}

    def course(self, part, track, seconds, loops):
        keys = [(round(time * (seconds if track.isRelative else 1), 2), value) for time, value in track.keys]
        if track.field == "picture":
            keys = [(time, (self.series[part] + name).rstrip("_")) for time, name in keys]
        if keys[0][0] > 0 and track.rest is not None:
            keys.insert(0, (0, track.rest))
        if loops and track.ease and keys[-1][0] < seconds and keys[-1][1] != keys[0][1]:
            keys.append((seconds, keys[0][1]))
        return {**{f"{time:g}": value for time, value in keys}, **({"ease": track.ease} if track.ease not in (None, "Linear") else {})}

    def controller(self, of=""):
        if of not in self.controllers:
            self.controllers[of] = {"parameters": {}, "states": {}}
            self.parts[of].node.setdefault("components", {})["Animator"] = {"m_controller": f"People/Clips/{self.name}{of}"}
        return self.controllers[of]

    def on(self, parameter, state, kind="trigger", of=""):
        """It leads to that state from everywhere."""
        self.controller(of)["parameters"][parameter] = kind
        self.controller(of).setdefault("any", {})[state] = parameter

    def idle(self, seconds, name="Idle", talk="Talk", **moves):
        self.state(name, seconds, {talk: "Talk"}, True, **moves)

    def talk(self, seconds, name="Talk", idle="Idle", **moves):
        self.state(name, seconds, {idle: "!Talk"}, True, **moves)

    def __exit__(self, *failure):
        half = PORTRAIT // 2
        if self.face:
            write(f"art/portrait_{snake(self.name)}", svg(f"{-half} {-half} {PORTRAIT} {PORTRAIT}", self.plates, self.glow, 3))
        write_json(f"Looks/{self.name}.template", self.root)
        for part, controller in self.controllers.items():
            write_json(f"Clips/{self.name}{part}.controller", controller)


# What all of them share --------------------------------------------------------------------------

PORTRAIT = 192
PUFFS = {"steam": "decal_person_steam", "sparkle": "person_sparkle"}
EYES = {"small": (13, 7), "large": (31, 14)}  # half the way between them, and their radius


def pair_of_eyes(kind, mood):
    apart, r = EYES[kind]

    def eye(x):
        def lid(bend):
            return stitch(f"M{x - r},{-bend / 4} Q{x},{bend} {x + r},{-bend / 4}", MINT, round(r * .3 + 2.6, 1))
        return {"open": ellipse(x, 0, r, r * 1.25, MINT) + circle(x + r * .2, -r * .35, r * .5, MINT_CORE),
                "wide": ellipse(x, 0, r * 1.35, r * 1.55, MINT) + circle(x, 0, r * .8, MINT_CORE),
                "half": shape(f"M{x - r - 1},{-r * .3:.1f} L{x + r + 1},{-r * .3:.1f} Q{x + r},{r * 1.2:.1f} {x},{r * 1.2:.1f} "
                              f"Q{x - r},{r * 1.2:.1f} {x - r - 1},{-r * .3:.1f} Z", MINT) + circle(x + r * .2, r * .2, r * .4, MINT_CORE),
                "shut": lid(r), "glad": lid(-r * 1.5)}[mood]
    return eye(-apart) + eye(apart)


def draw_shared():
    for kind in EYES:
        for mood in ("open", "wide", "half", "shut", "glad"):
            cut_out(f"person_eyes_{kind}_{mood}", "", pair_of_eyes(kind, mood))
    cut_out("person_sparkle", "", shape("M0,-24 Q3,-3 20,0 Q3,3 0,24 Q-3,3 -20,0 Q-3,-3 0,-24 Z", EMBER_CORE))
    save("decal_person_steam", (-26, -22, 52, 42),
         shape("M-14,14 Q-28,8 -18,-4 Q-18,-20 -2,-16 Q12,-24 16,-8 Q30,2 16,12 Q2,22 -14,14 Z", "#e8e4f0").replace("/>", ' opacity=".8"/>'))
    # Whoever stands on a rag rug is no enemy.
    for name, rings in {"rose": ("#6d4148", "#b98a5c", "#8a5550"), "teal": ("#2f5558", "#a89a74", "#44706e"),
                        "straw": ("#6e5638", "#5a6a80", "#9a7c4c")}.items():
        rug = ellipse(0, 2, 96, 36, "#1c1a2c") + "".join(
            ellipse(0, 0, 93 - i * 11, 33 - i * 4.4, rings[ring]) for i, ring in enumerate((0, 1, 2, 0, 2, 1)))
        rug += stitches(77, 26.5, rings[0], 4, 20, 0.3)
        save(f"decal_mat_{name}", (-106, -46, 212, 96), rug)


if __name__ == "__main__":
    draw_shared()
