#!/usr/bin/env python3
"""Paints the ground of a text map: paint_map.py MAP.txt GROUND.svg PICTURE.svg [SEASON]

GROUND.svg holds the tiles, plants and walls. The picture is drawn in units of which three make two map pixels,
like everything on the screen of a battle.
"""
import random
import re
import sys
from pathlib import Path

from maps import TextMap, rectangles
from outlines import UNIT, beside, outline

GROUND = set(".,:=~w")
SOFT = set(",~w^")  # what has slopes where the map has steps; what people made stays straight
BUILT = set(":=")  # hides where other ground ends
STANDS = set("#to^")
PLANTS = {"bush", "flowers", "pine", "t"}  # take the season's colours

# What lies and grows on a square without stopping anybody: its size, and how often it does.
LITTER = {
    ".": [("flowers", 0.55, 0.05), ("rocks", 0.14, 0.012), ("bush", 0.42, 0.012), ("crater", 0.5, 0.005)],
    ",": [("rocks", 0.14, 0.03), ("crater", 0.5, 0.006)],
    "^": [("pine", 0.3, 0.1), ("rocks", 0.2, 0.1), ("bush", 0.42, 0.1)],
}
SHELTERED = [("bush", 0.55, 0.16), ("flowers", 0.6, 0.12), ("rocks", 0.16, 0.06)]

WHEAT, STEP = 16, 60  # how high wheat stands, and each step of a mountain
BROAD = 2  # so many squares of mountain lie around those that carry a second step


def ground_of(text_map):
    """What lies under each square. Things and objects stand on what is around them. Walls between two kinds of
    ground stand on grass, so that a yard ends at its wall."""
    ground = [[letter if letter in GROUND else "" for letter in row.replace("b", "~")] for row in text_map.rows]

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


def stroke(path, colour, width, more=""):
    line = f'fill="none" stroke="{colour}" stroke-width="{width}" stroke-linejoin="round"'
    return f'<path d="{path}" {line} {more}/>'


def filled(path, paint, more=""):
    return f'<path d="{path}" fill="{paint}" {more}/>'


def shadow(path):
    """Falls to the lower right, and grows fainter towards its edge."""
    place = 'transform="translate(12,18)"'
    edge = [stroke(path, "#0a1020", width, f'stroke-opacity=".08" {place}') for width in (24, 16, 8)]
    return [*edge, filled(path, "#0a1020", f'fill-opacity=".24" {place}')]


class Painter:
    def __init__(self, text_map, season):
        self.map = text_map
        self.season = season
        self.ground = ground_of(text_map)
        self.width, self.height = UNIT * text_map.width, UNIT * text_map.height
        self.chance = random.Random("".join(text_map.rows))
        self.clips = 0

    def picture(self):
        things = self.litter() + self.things()
        plants = [thing for name, thing in things if name in PLANTS]
        return [
            *self.in_season("meadow", self.meadow() + self.sand()),
            *self.wheat(),
            *self.in_season("water", self.water()),
            *self.quays(),
            *self.road(),
            *self.concrete(),
            *self.bridges(),
            *self.mountains(),
            *self.in_season("trees", plants),
            *[thing for name, thing in things if name not in PLANTS],
        ]

    def in_season(self, what, parts):
        return [f'<g filter="url(#{self.season}-{what})">', *parts, "</g>"] if self.season and parts else parts

    def clipped(self, path, parts):
        self.clips += 1
        name = f"clip-{self.clips}"
        clip = f'<clipPath id="{name}"><path d="{path}"/></clipPath>'
        return [clip, f'<g clip-path="url(#{name})">', *parts, "</g>"]

    def lies(self, kind, x, y):
        """Whether this kind of ground is there. What lies beyond the border is like the square before it."""
        x, y = min(max(x, 0), self.map.width - 1), min(max(y, 0), self.map.height - 1)
        return (self.map.rows if kind == "^" else self.ground)[y][x] == kind

    def goes_on_under(self, kind, x, y):
        """Sand and water end under what is built on them, and rivers flow under bridges. Roads end under concrete."""
        if kind == "=":
            return self.lies(":", x, y) and any(self.lies("=", i, j) for i, j in beside(x, y))
        if kind not in ",~" or self.ground[y][x] not in BUILT:
            return False

        def beyond(dx, dy):
            i, j = x, y
            while 0 <= i < self.map.width and 0 <= j < self.map.height:
                if self.ground[j][i] != "=":
                    return self.ground[j][i] == kind
                i, j = i + dx, j + dy
            return False

        is_near = any(self.lies(kind, i, j) for i, j in beside(x, y))
        return is_near or any(beyond(dx, dy) and beyond(-dx, -dy) for dx, dy in ((1, 0), (0, 1)))

    def outline(self, kind):
        is_inside = lambda x, y: self.lies(kind, x, y) or self.goes_on_under(kind, x, y)
        return outline(self.map.width, self.map.height, is_inside, kind in SOFT)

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
        path = self.outline(",")
        return [
            stroke(path, "#6f9440", 16, 'stroke-opacity=".8"'),
            filled(path, "url(#p-sand)", 'stroke="#f3dda8" stroke-width="6"'),
        ]

    def wheat(self):
        return self.raised(self.outline("w"), WHEAT, "#9a6a1e", "url(#p-wheat)", "#ffe9a0")

    def raised(self, path, height, side, top, edge):
        """What stands higher than the ground, with the side that faces the player. It ends where its squares do. Snow
        lies on top only."""
        if not path:
            return []
        cover = filled(path, top, f'stroke="{edge}" stroke-width="5" transform="translate(0,{-height})"')
        return [
            *shadow(path),
            filled(path, side, 'stroke="#3a2a18" stroke-width="8"'),
            *self.clipped(path, self.in_season("meadow", [cover])),
        ]

    def mountains(self):
        second = outline(self.map.width, self.map.height, lambda x, y: self.is_deep(x, y, BROAD), True)
        look = STEP, "url(#p-cliff)", "url(#p-rock)", "#cfc6b0"
        return self.raised(self.outline("^"), *look) + self.raised(second, *look)

    def is_deep(self, x, y, distance):
        """Whether the mountain goes on so far in every direction."""
        reach = range(-distance, distance + 1)
        return all(self.lies("^", x + dx, y + dy) for dx in reach for dy in reach)

    def water(self):
        path = self.outline("~")
        if not path:
            return []
        shallows = stroke(path, "#62c9df", 46, 'stroke-opacity=".6"')
        return [
            stroke(path, "#3c5a1e", 44, 'stroke-opacity=".3"'),
            stroke(path, "#ecd29b", 36),
            stroke(path, "#cda968", 14),
            filled(path, "url(#p-water)"),
            *self.clipped(path, [shallows]),
            stroke(path, "#f2ffff", 5),
        ]

    def concrete(self):
        path = self.outline(":")
        yellow_line = [stroke(path, "#f3b733", 84, 'stroke-opacity=".8"'), stroke(path, "url(#p-concrete)", 72)]
        return [
            stroke(path, "#0a1020", 14, 'stroke-opacity=".25" transform="translate(4,6)"'),
            filled(path, "url(#p-concrete)"),
            *self.clipped(path, yellow_line),
            stroke(path, "#5f6a6e", 10),
            stroke(path, "#cfd5d2", 4),
        ]

    def squares(self, kind):
        return [(x, y) for y, row in enumerate(self.ground) for x, one in enumerate(row) if one == kind]

    def quays(self):
        """Where water lies below concrete, one sees the wall between them."""
        return [self.put("quay-wall", x, y + 1) for x, y in self.squares(":") if self.lies("~", x, y + 1)]

    def road(self):
        path = self.outline("=")
        lines = [stroke(path, "#484c54", 10), stroke(path, "#5b6068", 8)]
        edges = [stroke(path, "#e9e4d2", 30, 'stroke-opacity=".85"'), stroke(path, "#5b6068", 22)]
        return [
            stroke(path, "#0a1020", 20, 'stroke-opacity=".18"'),
            stroke(path, "#c8b58a", 14),
            filled(path, "#5b6068"),
            *self.clipped(path, edges + lines + self.dashes()),
        ]

    def is_road(self, x, y):
        return 0 <= x < self.map.width and 0 <= y < self.map.height and self.ground[y][x] == "="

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

    def bridges(self):
        """Rails where a road runs beside water, and a broken end where it would go on into it."""
        parts = []
        for x, y in self.squares("="):
            runs_across = self.run(x, y, 1, 0) > self.run(x, y, 0, 1)
            rail, dx, dy = ("bridge-rail", 1, 0) if runs_across else ("bridge-rail-along", 0, 1)
            for turn, (i, j) in zip((270, 0, 90, 180), beside(x, y)):
                if (i == x) != runs_across:
                    if self.lies("~", i, j):
                        parts.append(self.put("bridge-broken", x + 0.5, y + 0.5, turn=turn))
                elif not self.is_road(i, j) and any(self.lies("~", i + n * dx, j + n * dy) for n in (-1, 0, 1)):
                    parts.append(self.put(rail, max(x, i), max(y, j)))  # it begins on land
        return parts

    def run(self, x, y, dx, dy):
        """How many squares of road lie in a line with this one."""
        length = 1
        for way in (1, -1):
            i, j = x + way * dx, y + way * dy
            while self.is_road(i, j):
                i, j, length = i + way * dx, j + way * dy, length + 1
        return length

    def litter(self):
        """Bushes and flowers where the map has them. More lies and grows there by itself, most of all where nobody
        drives."""
        parts = []
        for y in range(self.map.height):
            for x in range(self.map.width):
                letter = self.map.rows[y][x]
                if letter == '"':
                    plant = self.chance.choice(["bush", "bush", "flowers"])
                    parts.append((plant, self.put(plant, x + 0.5, y + 0.5, 0.6)))
                elif letter in LITTER and not self.is_taken(x, y):
                    kinds = SHELTERED if letter == "." and self.is_sheltered(x, y) else LITTER[letter]
                    chance = self.chance.random()
                    for name, scale, share in kinds:
                        chance -= share
                        if chance < 0:
                            scale *= self.chance.uniform(0.8, 1.15)
                            above, right, below, left = (0.2 * self.lies("~", i, j) for i, j in beside(x, y))
                            place = x + left - right, y + above - below  # banks are wide
                            place = [n + self.chance.uniform(0.2, 0.8) for n in place]
                            parts.append((name, self.put(name, *place, scale)))
                            break
        return parts

    def is_taken(self, x, y):
        """What is higher or lower takes the corner of a square that has it on two sides. Nothing grows on the edge of
        a mountain's step."""
        own, near = self.level(x, y), [self.level(i, j) for i, j in beside(x, y)]
        return sum(level != own for level in near) > 1 or own > 0 and min(near) < own

    def level(self, x, y):
        return self.is_deep(x, y, 0) + self.is_deep(x, y, BROAD) - self.lies("~", x, y)

    def is_sheltered(self, x, y):
        """Beside something that stands there, or beside water."""
        near = {self.map.letter(x + dx, y + dy) for dx in (-1, 0, 1) for dy in (-1, 0, 1)}
        return not near.isdisjoint(STANDS | {"~"})

    def things(self):
        """Walls, trees, rocks and boats with their letters. Four squares together make one big thing; of trees, only
        some do."""
        parts, taken = [], set()
        for y in range(self.map.height):
            for x in range(self.map.width):
                letter = self.map.rows[y][x]
                if letter not in "#tob" or (x, y) in taken:
                    continue
                four = {(x + dx, y + dy) for dx in (0, 1) for dy in (0, 1)}
                is_alike = all(self.map.letter(*at) == letter for at in four) and not four & taken
                is_big = is_alike and (letter in "#o" or letter == "t" and self.chance.random() < 0.45)
                taken |= four if is_big else {(x, y)}
                size = 2 if is_big else 1
                parts.append((letter, self.thing(letter, x + size / 2, y + size / 2, size)))
        return parts

    def thing(self, letter, x, y, size):
        if letter == "#":
            return self.put(self.wall(x, y, size), x, y, size * UNIT / 168)
        if letter == "o":
            return self.put("rocks", x, y, size * 0.38)
        if letter == "b":
            return self.put("boat", x, y, 0.95, self.chance.uniform(-25, 25))
        x, y = x + self.chance.uniform(-0.15, 0.15), y + self.chance.uniform(-0.15, 0.15)
        scale = self.chance.uniform(0.42, 0.52) if size == 1 else self.chance.uniform(0.72, 0.88)
        return self.put(self.chance.choice(["tree", "tree", "pine"]), x, y, scale)

    def wall(self, x, y, size):
        """Steel round concrete, bricks in the country."""
        rows = self.ground[max(int(y) - size, 0) : int(y) + size + 1]
        near = [letter for row in rows for letter in row[max(int(x) - size, 0) : int(x) + size + 1]]
        if ":" in near:
            return "steel-block"
        return self.chance.choice(["brick-wall"] * 4 + ["brick-wall-damaged"])

    def put(self, name, x, y, scale=1, turn=0):
        place = f"translate({x * UNIT:.0f},{y * UNIT:.0f})"
        place += f" rotate({turn:.0f})" * bool(turn) + f" scale({scale:.2f})" * (scale != 1)
        return f'<use href="#{name}" transform="{place}"/>'


def main(source, ground, picture, season=""):
    painter = Painter(TextMap(Path(source)), season)
    head, _, _ = Path(ground).read_text(encoding="utf-8").partition("</defs>")
    width, height = painter.width, painter.height
    size = f'width="{width * 2 // 3}" height="{height * 2 // 3}" viewBox="0 0 {width} {height}"'
    head = re.sub(r'width="\d+" height="\d+" viewBox="[^"]*"', size, head, count=1)
    Path(picture).write_text(head + "</defs>\n" + "\n".join(painter.picture()) + "\n</svg>\n", encoding="utf-8")


if __name__ == "__main__":
    main(*sys.argv[1:])
