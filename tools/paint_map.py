#!/usr/bin/env python3
"""Paints the ground of a text map: paint_map.py MAP.txt GROUND.svg PICTURE.svg [SEASON]

GROUND.svg holds the tiles, trees and walls. The picture is drawn in units of which three make two map pixels,
like everything on the screen of a battle.
"""
import random
import re
import sys
from pathlib import Path

from maps import SQUARE, TextMap, rectangles

UNIT = SQUARE * 3 // 2  # edge of a square in the picture
GROUND = set(".,:=~")
WILD = set(",~")

# What lies and grows on a square without stopping anybody: its size, and how often it does.
LITTER = {
    ".": [("flowers", 0.55, 0.05), ("rocks", 0.14, 0.012), ("bush", 0.42, 0.012), ("crater", 0.5, 0.005)],
    ",": [("rocks", 0.14, 0.03), ("crater", 0.5, 0.006)],
}
SHELTERED = [("bush", 0.55, 0.16), ("flowers", 0.6, 0.12), ("rocks", 0.16, 0.06)]


def ground_of(text_map):
    """What lies under each square. Things and objects stand on what is around them. Walls between two kinds of
    ground stand on grass, so that a yard ends at its wall."""
    ground = [[letter if letter in GROUND else "" for letter in row] for row in text_map.rows]

    def around(x, y):
        near = [ground[j][i] for i, j in beside(x, y) if 0 <= i < text_map.width and 0 <= j < text_map.height]
        kinds = [kind for kind in near if kind]
        most = max(kinds, key=kinds.count, default="")
        is_border = text_map.letter(x, y) == "#" and kinds.count(most) < max(len(kinds), 2)
        return "" if is_border or kinds.count(most) < 2 else most

    open_squares = [(x, y) for y, row in enumerate(ground) for x, kind in enumerate(row) if not kind]
    has_changed = True
    while has_changed:
        has_changed = False
        for x, y in open_squares:
            if not ground[y][x] and around(x, y):
                ground[y][x] = around(x, y)
                has_changed = True
    return [[kind or "." for kind in row] for row in ground]


def runs_under(ground, kind, x, y):
    """The same wild ground on both sides of a road goes on under it: rivers have bridges."""

    def beyond_road(dx, dy):
        at_x, at_y = x, y
        while 0 <= at_y < len(ground) and 0 <= at_x < len(ground[0]):
            if ground[at_y][at_x] != "=":
                return ground[at_y][at_x] == kind
            at_x, at_y = at_x + dx, at_y + dy
        return False

    return any(beyond_road(dx, dy) and beyond_road(-dx, -dy) for dx, dy in ((1, 0), (0, 1)))


def outline(ground, kind):
    """A path round all squares of a kind, through the middle of each edge and round the corners. Wild ground
    gets slopes where the map has steps; what people made stays straight.

    Beyond the border of the map the squares go on.
    """
    height, width = len(ground), len(ground[0])

    def is_inside(x, y):
        x, y = min(max(x, 0), width - 1), min(max(y, 0), height - 1)
        if kind == "=" and ground[y][x] == ":":  # a road ends under the concrete
            return any(ground[j][i] == "=" for i, j in beside(x, y) if 0 <= i < width and 0 <= j < height)
        return ground[y][x] == kind or kind in WILD and ground[y][x] == "=" and runs_under(ground, kind, x, y)

    follows = {}  # corner: the next ones, with the region to the right
    for y in range(-1, height + 1):
        for x in range(-1, width + 1):
            corners = [(x, y), (x + 1, y), (x + 1, y + 1), (x, y + 1)]
            for side, (i, j) in enumerate(beside(x, y)):
                is_frame = not (-1 <= i <= width and -1 <= j <= height)
                if is_inside(x, y) and (is_frame or not is_inside(i, j)):
                    follows.setdefault(corners[side], []).append(corners[(side + 1) % 4])

    return "".join(rounded(loop, kind in WILD) for loop in loops(follows))


def loops(follows):
    """Closed ways from corner to corner, each once."""
    while follows:
        loop = [next(iter(follows))]
        while len(loop) == 1 or loop[-1] != loop[0]:
            ways = follows[loop[-1]]
            if len(ways) == 1:
                del follows[loop[-1]]
            loop.append(ways.pop())
        yield loop[:-1]


def rounded(loop, is_wild):
    places = [moved(x, y, 0.22 if is_wild else 0) for x, y in loop]
    for _ in range(3 if is_wild else 0):
        places = relaxed(places)
    return smooth(places)


def beside(x, y):
    """Above, right, below, left."""
    return [(x, y - 1), (x + 1, y), (x, y + 1), (x - 1, y)]


def moved(x, y, wobble):
    """Moves a corner a little: always the same way, whoever asks."""
    chance = random.Random(1000 * x + y)
    return tuple((n + chance.uniform(-wobble, wobble)) * UNIT for n in (x, y))


def relaxed(places):
    """Each place moves towards its neighbours: steps become slopes."""
    neighbours = zip(places[-1:] + places[:-1], places, places[1:] + places[:1])
    return [tuple((a + 2 * b + c) / 4 for a, b, c in zip(*three)) for three in neighbours]


def smooth(corners):
    middles = [((ax + bx) / 2, (ay + by) / 2) for (ax, ay), (bx, by) in zip(corners, corners[1:] + corners[:1])]
    steps = [f"Q{cx:.0f} {cy:.0f} {mx:.0f} {my:.0f}" for (cx, cy), (mx, my) in zip(corners, middles)]
    return f"M{middles[-1][0]:.0f} {middles[-1][1]:.0f}" + "".join(steps) + "Z"


def stroke(path, colour, width, more=""):
    line = f'fill="none" stroke="{colour}" stroke-width="{width}" stroke-linejoin="round"'
    return f'<path d="{path}" {line} {more}/>'


def filled(path, paint, more=""):
    return f'<path d="{path}" fill="{paint}" {more}/>'


class Painter:
    def __init__(self, text_map, season):
        self.map = text_map
        self.season = season
        self.ground = ground_of(text_map)
        self.width, self.height = UNIT * text_map.width, UNIT * text_map.height
        self.chance = random.Random("".join(text_map.rows))
        self.clips = 0

    def picture(self):
        things = self.things()
        return [
            *self.in_season("meadow", self.meadow() + self.sand()),
            *self.in_season("water", self.water()),
            *self.road(),
            *self.concrete(),
            *self.in_season("trees", self.undergrowth() + [thing for letter, thing in things if letter == "t"]),
            *[thing for letter, thing in things if letter != "t"],
        ]

    def in_season(self, what, parts):
        return [f'<g filter="url(#{self.season}-{what})">', *parts, "</g>"] if self.season else parts

    def clipped(self, path, parts):
        self.clips += 1
        name = f"clip-{self.clips}"
        clip = f'<clipPath id="{name}"><path d="{path}"/></clipPath>'
        return [clip, f'<g clip-path="url(#{name})">', *parts, "</g>"]

    def meadow(self):
        parts = [f'<rect width="{self.width}" height="{self.height}" fill="url(#p-grass)"/>']
        for _ in range(self.width * self.height // 300000):
            x, y = self.chance.uniform(0, self.width), self.chance.uniform(0, self.height)
            rx, ry = self.chance.uniform(220, 420), self.chance.uniform(150, 260)
            light = self.chance.choice(["sunspot", "shade", "shade"])
            place = f'cx="{x:.0f}" cy="{y:.0f}" rx="{rx:.0f}" ry="{ry:.0f}"'
            parts.append(f'<ellipse {place} fill="url(#{light})"/>')
        return parts

    def sand(self):
        path = outline(self.ground, ",")
        return [
            stroke(path, "#6f9440", 16, 'opacity=".8"'),
            filled(path, "url(#p-sand)", 'stroke="#f3dda8" stroke-width="6"'),
        ]

    def water(self):
        path = outline(self.ground, "~")
        shallows = stroke(path, "#62c9df", 46, 'opacity=".6"')
        return [
            stroke(path, "#3c5a1e", 44, 'opacity=".3"'),
            stroke(path, "#ecd29b", 36),
            stroke(path, "#cda968", 14),
            filled(path, "url(#p-water)"),
            *self.clipped(path, [shallows]),
            stroke(path, "#f2ffff", 5),
        ]

    def concrete(self):
        path = outline(self.ground, ":")
        yellow_line = [stroke(path, "#f3b733", 84, 'opacity=".8"'), stroke(path, "url(#p-concrete)", 72)]
        return [
            stroke(path, "#0a1020", 14, 'opacity=".25" transform="translate(4,6)"'),
            filled(path, "url(#p-concrete)"),
            *self.clipped(path, yellow_line),
            stroke(path, "#5f6a6e", 10),
            stroke(path, "#cfd5d2", 4),
        ]

    def road(self):
        path = outline(self.ground, "=")
        lines = [stroke(path, "#484c54", 10), stroke(path, "#5b6068", 8)]
        edges = [stroke(path, "#e9e4d2", 30, 'opacity=".85"'), stroke(path, "#5b6068", 22)]
        return [
            stroke(path, "#0a1020", 20, 'opacity=".18"'),
            stroke(path, "#c8b58a", 14),
            filled(path, "#5b6068"),
            *self.clipped(path, edges + lines + self.dashes()),
        ]

    def is_road(self, x, y):
        return y < self.map.height and self.ground[y][x] == "="

    def dashes(self):
        """Along the middle of each straight piece of road."""
        parts = []
        for left, top, right, bottom in rectangles(self.map, self.is_road):
            wide, high = right - left, bottom - top
            if max(wide, high) < 4 or min(wide, high) < 2 or max(wide, high) < 1.5 * min(wide, high):
                continue
            x, y = UNIT * (left + right) / 2, UNIT * (top + bottom) / 2
            line = f"M{UNIT * left} {y}H{UNIT * right}" if wide > high else f"M{x} {UNIT * top}V{UNIT * bottom}"
            parts.append(stroke(line, "#f6c548", 6, 'stroke-dasharray="48 48" stroke-dashoffset="-24"'))
        return parts

    def undergrowth(self):
        """Bushes and flowers where the map has them. More grow by themselves, most of all where nobody drives."""
        parts = []
        for y in range(self.map.height):
            for x in range(self.map.width):
                letter = self.map.rows[y][x]
                if letter == '"':
                    plant = self.chance.choice(["bush", "bush", "flowers"])
                    parts.append(self.put(plant, x + 0.5, y + 0.5, 0.6))
                elif letter in LITTER:
                    kinds = SHELTERED if letter == "." and self.is_sheltered(x, y) else LITTER[letter]
                    chance = self.chance.random()
                    for name, scale, share in kinds:
                        chance -= share
                        if chance < 0:
                            scale *= self.chance.uniform(0.8, 1.15)
                            place = [n + self.chance.uniform(0.2, 0.8) for n in (x, y)]
                            parts.append(self.put(name, *place, scale))
                            break
        return parts

    def is_sheltered(self, x, y):
        """Beside something that stands there, or beside water."""
        return any(self.map.letter(x + dx, y + dy) in "#to~" for dx in (-1, 0, 1) for dy in (-1, 0, 1))

    def things(self):
        """Walls, trees and rocks with their letters. Four squares together make one big thing."""
        parts, taken = [], set()
        for y in range(self.map.height):
            for x in range(self.map.width):
                letter = self.map.rows[y][x]
                if letter not in "#to" or (x, y) in taken:
                    continue
                four = {(x + dx, y + dy) for dx in (0, 1) for dy in (0, 1)}
                is_alike = all(self.map.letter(*at) == letter for at in four)
                is_big = letter in "#o" and is_alike and not four & taken
                taken |= four if is_big else {(x, y)}
                size = 2 if is_big else 1
                parts.append((letter, self.thing(letter, x + size / 2, y + size / 2, size)))
        return parts

    def thing(self, letter, x, y, size):
        if letter == "#":
            return self.put(self.wall(x, y, size), x, y, size * UNIT / 168)
        if letter == "o":
            return self.put("rocks", x, y, size * 0.38)
        x, y = x + self.chance.uniform(-0.15, 0.15), y + self.chance.uniform(-0.15, 0.15)
        return self.put(self.chance.choice(["tree", "tree", "pine"]), x, y, self.chance.uniform(0.42, 0.52))

    def wall(self, x, y, size):
        """Steel round concrete, bricks in the country."""
        rows = self.ground[max(int(y) - size, 0) : int(y) + size + 1]
        near = [letter for row in rows for letter in row[max(int(x) - size, 0) : int(x) + size + 1]]
        if ":" in near:
            return "steel-block"
        return self.chance.choice(["brick-wall", "brick-wall", "brick-wall-damaged"])

    def put(self, name, x, y, scale):
        return f'<use href="#{name}" transform="translate({x * UNIT:.0f},{y * UNIT:.0f}) scale({scale:.2f})"/>'


def main(source, ground, picture, season=""):
    painter = Painter(TextMap(Path(source)), season)
    head, _, _ = Path(ground).read_text(encoding="utf-8").partition("</defs>")
    width, height = painter.width, painter.height
    size = f'width="{width * 2 // 3}" height="{height * 2 // 3}" viewBox="0 0 {width} {height}"'
    head = re.sub(r'width="\d+" height="\d+" viewBox="[^"]*"', size, head, count=1)
    Path(picture).write_text(head + "</defs>\n" + "\n".join(painter.picture()) + "\n</svg>\n", encoding="utf-8")


if __name__ == "__main__":
    main(*sys.argv[1:])
