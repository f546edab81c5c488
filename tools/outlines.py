"""Finds the outlines of the squares of a map, as paths of a picture."""
import random

from maps import SQUARE

UNIT = SQUARE * 3 // 2  # edge of a square in the picture


def beside(x, y):
    """Above, right, below, left."""
    return [(x, y - 1), (x + 1, y), (x, y + 1), (x - 1, y)]


def outline(width, height, is_inside, is_soft):
    """A path round all squares that are inside, through the middle of each edge and round the corners. A soft one
    wanders, and has slopes where the map has steps.

    Beyond the border of the map the squares go on.
    """

    def goes_on(x, y):
        return is_inside(min(max(x, 0), width - 1), min(max(y, 0), height - 1))

    follows = {}  # corner: the next ones, with the region to the right
    for y in range(-1, height + 1):
        for x in range(-1, width + 1):
            if not goes_on(x, y):
                continue
            corners = [(x, y), (x + 1, y), (x + 1, y + 1), (x, y + 1)]
            for side, (i, j) in enumerate(beside(x, y)):
                is_frame = not (-1 <= i <= width and -1 <= j <= height)
                if is_frame or not goes_on(i, j):
                    follows.setdefault(corners[side], []).append(corners[(side + 1) % 4])

    return "".join(rounded(loop, is_soft) for loop in loops(follows))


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


def rounded(loop, is_soft):
    places = [moved(x, y, 0.22 if is_soft else 0) for x, y in loop]
    for _ in range(3 if is_soft else 0):
        places = relaxed(places)
    return smooth(places)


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
