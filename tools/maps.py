#!/usr/bin/env python3
"""Makes a map of the game from a text map in assets/maps, whose README tells how they are drawn.

    maps.py MAP.txt MAP_FILE                what the game and the servers read
"""
import re
import struct
import sys
from pathlib import Path

SQUARE = 48  # map pixels
MODES = ["none", "defence", "versus", "kill-ai", "alive", "happy"]
WALLS, WATER, OPEN = set("#to^"), set("~b"), set('.,:=w"')
STOPS_ALL, STOPS_TANKS = -1, -2  # kinds of blocks
SCRIPTS = {"glow": 1, "dim": 2, "stop": 3, "remove": 4, "dialog": 6, "close": 11, "start": 12}
FIRST_SLEEPING_ZONE = 10000


class MapError(Exception):
    pass


class TextMap:
    """The rows of a map, and the statements below them."""

    def __init__(self, path):
        head, _, rest = path.read_text(encoding="utf-8").partition("\nmap\n")
        rows, _, objects = rest.partition("\n\n")
        self.settings = dict(line.split(maxsplit=1) for line in statements(head))
        self.rows = rows.split("\n")
        self.width, self.height = len(self.rows[0]), len(self.rows)
        for number, row in enumerate(self.rows, 1):
            if len(row) != self.width:
                raise MapError(f"row {number} has {len(row)} squares, the first one {self.width}")
        self.objects = statements(objects)

    def places(self, letter):
        """The squares with this letter, row by row."""
        found = [(x, y) for y, row in enumerate(self.rows) for x, c in enumerate(row) if c == letter]
        if not found:
            raise MapError(f"there is no {letter} on the map")
        return found

    def letter(self, x, y):
        return self.rows[y][x] if 0 <= x < self.width and 0 <= y < self.height else ""


def statements(text):
    return [line.strip() for line in text.splitlines() if line.strip() and not line.startswith("#")]


def centre(place):
    return [SQUARE * n + SQUARE // 2 for n in place]


def rectangles(text_map, is_meant):
    """Covers the squares that are meant with few rectangles: runs in a row, joined with equal ones below."""
    done = []
    growing = {}  # (left, right) of the runs in the row above: where the rectangle began
    for y in range(text_map.height + 1):
        kinds = "".join("x" if is_meant(x, y) else " " for x in range(text_map.width))
        runs = {match.span() for match in re.finditer("x+", kinds)}
        done += [(left, top, right, y) for (left, right), top in growing.items() if (left, right) not in runs]
        growing = {run: growing.get(run, y) for run in runs}
    return sorted(done)


class Objects:
    """What the statements place on the map, as the parts of a map file."""

    STATEMENT = re.compile(r"(\w) (npc|start|rebirth|airdrop|score|flag|prop|enemies|sleeping zone|zone)\b(.*)")

    def __init__(self, text_map):
        self.map = text_map
        self.ids = {}  # letter of an object or a zone: its ids
        self.npcs, self.starts, self.rebirths, self.airdrops, self.scores = [], [], [], [], []
        self.flags, self.props, self.enemies, self.zones, self.waves = [], [], [], [], []
        named = [match.groups() for line in text_map.objects if (match := self.STATEMENT.fullmatch(line))]
        for letter in set("".join(text_map.rows)) - WALLS - WATER - OPEN - {letter for letter, _, _ in named}:
            raise MapError(f"nothing says what {letter} is")
        self.number(named)
        for letter, kind, rest in named:
            for number, place in enumerate(text_map.places(letter)):
                self.add(letter, kind, rest, number, *centre(place))
        for line in text_map.objects:
            if match := re.fullmatch(r"wave (\d+): (.*)", line):
                self.waves.append(ints(int(match[1])) + self.scripts(match[2]))
            elif not self.STATEMENT.fullmatch(line):
                raise MapError(f"not understood: {line}")

    def number(self, named):
        """Scripts may name what is placed further below: all get their ids first."""
        next_id = {"npc": 1, "zone": 1, "sleeping zone": FIRST_SLEEPING_ZONE}
        for letter, kind, _ in named:
            if kind in next_id:
                count = len(self.map.places(letter)) if kind == "npc" else 1
                self.ids[letter] = list(range(next_id[kind], next_id[kind] + count))
                next_id[kind] += count

    def add(self, letter, kind, rest, number, x, y):
        camp = number_after("camp", rest)
        if kind == "npc":
            template = int(rest.split()[0])
            _, _, scripts = rest.partition("dies:")
            self.npcs.append(ints(self.ids[letter][number], template, x, y, camp, 0) + self.scripts(scripts))
        elif kind == "start":
            self.starts.append(ints(camp, x, y))
        elif kind == "rebirth":
            self.rebirths.append(ints(camp, x, y, len(self.rebirths)))
        elif kind == "airdrop":
            self.airdrops.append(ints(camp, x, y))
        elif kind == "score":
            self.scores.append(ints(camp, x, y))
        elif kind == "flag":
            self.flags.append(ints(len(self.flags), x, y, camp, 0, number_after("seconds", rest)))
        elif kind == "prop":
            self.props.append(ints(len(self.props) + 1, int(rest.split()[0]), camp, x, y))
        elif kind == "enemies":
            kinds = [int(n) for n in re.match(r"[ \d]*", rest)[0].split()]
            times, first, pause = (number_after(word, rest) for word in ("times", "from", "every"))
            point = len(self.enemies) + 1
            rule = ints(point, x, y, max(times, 1), camp, first, pause, 0, number_after("wave", rest))
            self.enemies.append(rule + int_list(kinds))
        elif number == 0:
            self.zones.append(self.zone(letter, rest))

    def zone(self, letter, rest):
        places = self.map.places(letter)
        left, top = (min(place[axis] for place in places) for axis in (0, 1))
        right, bottom = (max(place[axis] for place in places) + 1 for axis in (0, 1))
        box = [SQUARE * n for n in (left, top, right - left, bottom - top)]
        return ints(self.ids[letter][0], *box) + self.scripts(rest.partition(":")[2])

    def scripts(self, text):
        """ "dialog 5, glow A" as the file has it; a letter stands for all objects with it."""
        steps = []
        for step in filter(None, map(str.strip, text.split(","))):
            word, what = step.split()
            steps += [(SCRIPTS[word], one) for one in ([int(what)] if what.isdigit() else self.ids[what])]
        return ints(len(steps)) + b"".join(ints(*step) for step in steps)


def number_after(word, text):
    match = re.search(rf"\b{word} (\d+)", text)
    return int(match[1]) if match else 0


def ints(*values):
    return struct.pack(f"<{len(values)}i", *values)


def int_list(values):
    return ints(len(values), *values)


def records(parts):
    return ints(len(parts)) + b"".join(parts)


def blocks(text_map):
    """What stops tanks. The game shows waves on water where a block has room for them: not beneath a boat, which is
    longer than its square."""
    is_wall = lambda x, y: text_map.letter(x, y) in WALLS
    is_water = lambda x, y: text_map.letter(x, y) in WATER
    is_boat = lambda x, y: is_water(x, y) and "b" in (text_map.letter(x, y + n) for n in (-1, 0, 1))
    boxes = [(box, STOPS_ALL) for box in rectangles(text_map, is_wall)]
    boxes += [(box, STOPS_TANKS) for box in rectangles(text_map, lambda x, y: is_water(x, y) and not is_boat(x, y))]
    for left, top, right, bottom in rectangles(text_map, is_boat):
        middle = (left + right) / 2
        boxes += [((left, top, middle, bottom), STOPS_TANKS), ((middle, top, right, bottom), STOPS_TANKS)]
    width, height, thin = text_map.width, text_map.height, 0.5
    frame = [(-thin, -thin, width + thin, 0), (-thin, height, width + thin, height + thin)]
    frame += [(-thin, 0, 0, height), (width, 0, width + thin, height)]
    boxes += [(box, STOPS_TANKS) for box in frame]  # nobody drives half out of sight
    return [block(*box, kind) for box, kind in boxes]


def block(left, top, right, bottom, kind):
    """With its middle and its size in map pixels."""
    box = (left + right) / 2, (top + bottom) / 2, right - left, bottom - top
    return ints(*(int(SQUARE * n) for n in box), kind)


def map_file(text_map):
    objects = Objects(text_map)
    chunks = {
        1: records(blocks(text_map)),
        2: records(objects.npcs),
        3: records(objects.starts),
        4: records(objects.rebirths),
        5: records(objects.airdrops),
        7: ints(0) + records(objects.flags),
        8: records(objects.zones),
        9: ints(0, 0) + records(objects.enemies),  # no paths: opponents find their own way
        10: records(objects.waves),
        11: records(objects.props),
        12: records(objects.scores),
    }
    settings = text_map.settings
    size = [SQUARE * text_map.width, SQUARE * text_map.height]
    rules = [int(settings["seconds"]), MODES.index(settings["mode"]), int(settings["kills"])]
    head = ints(1, 0, *size, 0, len(chunks), *rules)
    return head + b"".join(ints(tag, len(body)) + body for tag, body in chunks.items())


def main(source, target):
    try:
        content = map_file(TextMap(Path(source)))
    except MapError as error:
        raise SystemExit(f"{source}: {error}") from error
    except (KeyError, ValueError) as error:
        raise SystemExit(f"{source}: {error!r}") from error
    Path(target).parent.mkdir(parents=True, exist_ok=True)
    Path(target).write_bytes(content)


if __name__ == "__main__":
    main(*sys.argv[1:])
