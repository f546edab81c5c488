#!/usr/bin/env python3
"""Draws the player's tanks from the front and above, one group of 1000 x 860 for each, and their turntable.

    hero-tanks.py > hero-tanks.svg

A tank is built of convex solids. x is forward, y the side that one sees, z up. They are drawn in the order in which
they are added, so what is nearer comes later. TANKS says what makes each tank another one: a new one is a line there,
and one in pictures.txt.
"""
from dataclasses import dataclass, replace
from math import cos, hypot, pi, radians, sin, sqrt

OUTLINE = '#081521'
STEEL = '#5d6d7e'
RUBBER = '#141c28'
GOLD = '#f6b92c'


# ---- where things are seen

TURN, PITCH = radians(38), radians(27)  # of the camera
FAR, ZOOM = 13, 1960
MIDDLE = 500, 432  # of the picture: what lies .95 above the ground
HEIGHT = .95


def camera(v):
    """Right, up and towards the viewer."""
    x, y, z = v
    ahead = x * cos(TURN) + y * sin(TURN)
    return -x * sin(TURN) + y * cos(TURN), z * cos(PITCH) - ahead * sin(PITCH), z * sin(PITCH) + ahead * cos(PITCH)


EYE = FAR * cos(TURN) * cos(PITCH), FAR * sin(TURN) * cos(PITCH), FAR * sin(PITCH) + HEIGHT


def zoom_at(v):
    return ZOOM / (FAR - camera(v)[2])


def point(v):
    """On the picture."""
    v = v[0], v[1], v[2] - HEIGHT
    right, up, _ = camera(v)
    return MIDDLE[0] + right * zoom_at(v), MIDDLE[1] - up * zoom_at(v)


def path(points):
    return 'M' + 'L'.join('%.1f %.1f' % p for p in points) + 'Z'


def hull_of(points):
    """The convex shape around points on the picture."""
    def chain(points):
        out = []
        for x, y in points:
            while len(out) > 1:
                (ax, ay), (bx, by) = out[-2:]
                if (bx - ax) * (y - ay) - (by - ay) * (x - ax) > 0:
                    break
                out.pop()
            out.append((x, y))
        return out[:-1]
    points = sorted({(round(x, 2), round(y, 2)) for x, y in points})
    return chain(points) + chain(points[::-1])


# ---- shapes

def circle(x, y, radius, corners):
    return [(x + radius * cos(t), y + radius * sin(t)) for t in (2 * pi * s / corners for s in range(corners))]


def octagon(x, y, cut):
    (x0, x1), (y0, y1) = x, y
    return [(x1 - cut, y0), (x1, y0 + cut), (x1, y1 - cut), (x1 - cut, y1),
            (x0 + cut, y1), (x0, y1 - cut), (x0, y0 + cut), (x0 + cut, y0)]


def disc(middle, axis, radius):
    """A round plate that looks along an axis."""
    x, y, z = middle
    turned = {'x': lambda a, b: (x, y + a, z + b), 'y': lambda a, b: (x + a, y, z + b),
              'z': lambda a, b: (x + a, y + b, z)}[axis]
    return [turned(a, b) for a, b in circle(0, 0, radius, 28)]


def colour(base, light):
    """Lighter towards the warm sun, darker towards the night: 1 to -1."""
    share = min(abs(light), .94)
    sun, night = (255, 244, 196), (14, 26, 58)
    towards = [c * share for c in sun] if light > 0 else [c * share * .55 for c in night]
    return '#' + ''.join('%02x' % round(int(base[i:i + 2], 16) * (1 - share) + c) for i, c in zip((1, 3, 5), towards))


class Drawing:
    """All shapes of one tank. `light` is where it comes from, as `camera` says it."""

    def __init__(self, light):
        self.light = light
        self.outline, self.parts, self.paints = [], [], {}

    def add(self, text):
        self.parts.append(text)

    def line(self, points, fill, stroke='none', width=2.5, opacity=1):
        """A flat shape on the picture."""
        faint = f' opacity="{opacity:g}"' if opacity < 1 else ''
        self.add(f'<path d="{path(points)}" fill="{fill}" stroke="{stroke}" stroke-width="{width}"'
                 f' stroke-linejoin="round"{faint}/>')

    def flat(self, points, *look, **more):
        """The same on a surface of the tank."""
        self.line([point(p) for p in points], *look, **more)

    def shade(self, points, paint):
        """A patch of camouflage."""
        self.flat(points, colour(paint, -.4), opacity=.5)

    def gradient(self, light, dark):
        name = 'f' + light[1:] + dark[1:]
        self.paints[name] = (f'<linearGradient id="{name}" x1="0" y1="0" x2=".55" y2="1">'
                             f'<stop offset="0" stop-color="{light}"/><stop offset="1" stop-color="{dark}"/>'
                             '</linearGradient>')
        return f'url(#{name})'

    def brightness(self, face, middle):
        """Of a face of the solid around that point; None when it looks away."""
        a, b, c = face[:3]
        u, v = [b[i] - a[i] for i in range(3)], [c[i] - b[i] for i in range(3)]
        normal = [u[1] * v[2] - u[2] * v[1], u[2] * v[0] - u[0] * v[2], u[0] * v[1] - u[1] * v[0]]
        size = sqrt(sum(i * i for i in normal)) or 1
        if sum(n * (p - m) for n, p, m in zip(normal, a, middle)) < 0:
            size = -size
        normal = [n / size for n in normal]
        if sum(n * (e - p) for n, e, p in zip(normal, EYE, a)) <= 0:
            return None
        lit = sum(p * q for p, q in zip(camera(normal), self.light)) - .36
        return lit * (.62 if lit > 0 else .66)

    def solid(self, faces, base, line=3, edge=.62):
        """A convex body of faces, each a list of points. Edges between two faces that one sees shine."""
        corners = [p for face in faces for p in face]
        middle = [sum(p[i] for p in corners) / len(corners) for i in range(3)]
        seen = [(face, light) for face in faces if (light := self.brightness(face, middle)) is not None]
        edges = {}
        for face, light in seen:
            fill = self.gradient(colour(base, light + .07), colour(base, light - .13))
            self.add(f'<path d="{path([point(p) for p in face])}" fill="{fill}"/>')
            for i, p in enumerate(face):
                ends = tuple(sorted(tuple(round(c, 3) for c in end) for end in (p, face[i - 1])))
                edges.setdefault(ends, []).append(light)
        bright = ''.join('M%.1f %.1fL%.1f %.1f' % (*point(p), *point(q)) for (p, q), lights in edges.items()
                         if len(lights) == 2 and abs(lights[0] - lights[1]) > .04)
        if bright:
            self.add(f'<path d="{bright}" fill="none" stroke="{colour(base, .72)}" stroke-width="2.6"'
                     f' stroke-opacity="{edge}" stroke-linecap="round"/>')
        shape = hull_of([point(p) for p in corners])
        self.outline.append(shape)
        self.line(shape, 'none', OUTLINE, line)

    def tower(self, low, high, bottom, top, base, **look):
        """From a shape of (x, y) to another one above it."""
        a, b = [(x, y, bottom) for x, y in low], [(x, y, top) for x, y in high]
        self.solid([a, b] + [[a[i - 1], a[i], b[i], b[i - 1]] for i in range(len(a))], base, **look)

    def beam(self, profile, near, far, base, **look):
        """A profile of (x, z), from one side to the other."""
        a, b = [(x, near, z) for x, z in profile], [(x, far, z) for x, z in profile]
        self.solid([a, b] + [[a[i - 1], a[i], b[i], b[i - 1]] for i in range(len(a))], base, **look)

    def box(self, x, y, z, base, **look):
        ground = [(x[0], y[0]), (x[1], y[0]), (x[1], y[1]), (x[0], y[1])]
        self.tower(ground, ground, *z, base, **look)

    def tube(self, a, b, radius_a, radius_b, base, line=3, cap=True):
        """A round bar from a forward to b."""
        shape = hull_of([point(p) for p in disc(a, 'x', radius_a) + disc(b, 'x', radius_b)])
        (x0, y0), (x1, y1) = point(a), point(b)
        long = hypot(x1 - x0, y1 - y0) or 1
        up = (y1 - y0) / long, -(x1 - x0) / long
        if up[1] > 0:
            up = -up[0], -up[1]
        radius = max(radius_a, radius_b) * ZOOM / FAR * 1.08
        name = f't{len(self.paints)}'
        stops = ''.join(f'<stop offset="{at}" stop-color="{colour(base, light)}"/>' for at, light in
                        ((0, .12), (.2, .62), (.36, .3), (.62, -.1), (.86, -.5), (1, -.36)))
        self.paints[name] = (f'<linearGradient id="{name}" gradientUnits="userSpaceOnUse"'
                             f' x1="{x0 + up[0] * radius:.1f}" y1="{y0 + up[1] * radius:.1f}"'
                             f' x2="{x0 - up[0] * radius:.1f}" y2="{y0 - up[1] * radius:.1f}">{stops}</linearGradient>')
        self.outline.append(shape)
        self.line(shape, f'url(#{name})', OUTLINE, line)
        if cap:
            self.flat(disc(b, 'x', radius_b * .97), colour(base, .06), colour(base, .55), 2)


# ---- a tank

@dataclass
class Tank:
    """Lengths and widths are halves: a width of 1.3 reaches from -1.3 to 1.3."""
    paint: str
    length: float
    width: float
    track: float    # how high
    turret: float
    gun: float      # its radius
    barrel: float   # its whole length
    muzzle: float = 1.6  # how many times as thick as the barrel
    skirts: int = 3      # plates along the side
    tall: float = .62    # the turret
    treads: float = .62  # how wide a track is
    load: tuple = ()     # boxes on the fender: x, y, z, colour
    turret_paint: str = None
    marks: str = '#2f93ea'
    pennant: str = '#35c3cc'
    rise: float = .1     # of the barrel
    # what only some have
    slots: bool = False   # in the muzzle
    rings: bool = False   # golden, around the barrel
    cross: bool = False   # on the turret
    cheeks: bool = False  # plates in the colour of the marks beside the turret
    blocks: bool = False  # thick skirts
    tusks: bool = False
    blade: bool = False
    eyes: bool = False
    dead: bool = False
    mirrored: bool = False  # will be: its light comes from the other side


def track(d, t, y0, y1, is_near):
    """With its wheels; the far one shows only its front and its top."""
    front, h = t.length, t.track
    profile = [(-front + .28, 0), (front - .5, 0), (front - .06, h * .36), (front + .04, h * .7),
               (front - .12, h * .94), (front - .36, h), (-front + .2, h), (-front - .02, h * .7),
               (-front + .02, h * .34)]
    d.beam(profile, y0, y1, '#333f50', edge=.3)
    bow = profile[1:6]
    for (xa, za), (xb, zb) in zip(bow, bow[1:]):  # its links
        count = max(2, round(hypot(xb - xa, zb - za) / .13))
        for s in range(count):
            at = (s + .5) / count
            x, z = xa + (xb - xa) * at, za + (zb - za) * at
            x1, z1 = x + (xb - xa) * .34 / count, z + (zb - za) * .34 / count
            d.flat([(x, y0 + .04, z), (x, y1 - .04, z), (x1, y1 - .04, z1), (x1, y0 + .04, z1)],
                   '#8795a5', OUTLINE, 1.4)
    if is_near:
        wheels = 5
        for s in range(wheels):
            x, r = -front + .42 + s * (2 * front - .98) / (wheels - 1), h * .37
            d.flat(disc((x, y1 + .005, r + .05), 'y', r), RUBBER, OUTLINE, 3)
            d.flat(disc((x, y1 + .02, r + .05), 'y', r * .74), colour(t.paint, -.12), colour(t.paint, .45), 2.2)
            d.flat(disc((x, y1 + .03, r + .05), 'y', r * .34), colour(t.paint, .2), OUTLINE, 2)


def fender(d, t, y0, y1):
    front, h = t.length, t.track
    d.box((-front + .02, front - .48), (y0, y1), (h - .03, h + .13), t.paint)


def bumper(d, t, y0, y1):
    """The fender's front end, in the colour of the marks."""
    front, h = t.length, t.track
    d.beam([(front - .5, h + .14), (front - .5, h + .01), (front + .02, h * .92), (front + .06, h)], y0, y1, t.marks,
           edge=.8)


def hull(d, t):
    """Between the tracks."""
    front, h, side = t.length, t.track, t.width - t.treads
    d.beam([(front - .5, .28), (front - .12, .5), (front - .34, h * .98), (front - .98, h + .3), (-front + .16, h + .3),
            (-front + .02, .5), (-front + .2, .28)], -side, side, t.paint)
    for y in (-side * .55, side * .55):  # towing hooks
        d.flat(disc((front - .13, y, .56), 'x', .085), 'none', colour('#ffb43a', -.1), 6)

    def bow(up, y):
        """On the slope in front."""
        return front - .34 - .64 * up + .012, side * y, h * .98 + (.3 + h * .02) * up + .012
    d.flat([bow(.08, -.42), bow(.08, .42), bow(.34, .42), bow(.34, -.42)], colour(t.paint, -.34), OUTLINE, 2)
    for s in range(5):  # its grille
        y = -.36 + s * .18
        d.flat([bow(.12, y), bow(.12, y + .08), bow(.3, y + .08), bow(.3, y)], '#101826')
    d.shade([bow(.5, -.95), bow(.98, -.98), bow(.98, -.3), bow(.74, -.36), bow(.62, -.6)], t.paint)
    d.shade([bow(.02, .5), bow(.3, .62), bow(.46, .98), bow(.02, .98)], t.paint)


def near_side(d, t):
    """What lies on the near fender, and the plates that hang from it."""
    front, side, h, inner = t.length, t.width, t.track, t.width - t.treads
    on_top = h + .142
    for x0, x1 in ((front - 1.5, front - 1.02), (-front + .5, -front + 1.05)):
        d.shade([(x0, inner + .06, on_top), (x1, inner + .04, on_top), (x1 - .08, side - t.treads * .42, on_top),
                 (x1 + .1, side - .02, on_top), (x0 + .12, side - .02, on_top),
                 (x0 + .04, side - t.treads * .5, on_top)], t.paint)
    d.flat([(x, inner + y, on_top) for x, y in ((front - .56, .06), (front - 1.3, .06), (front - 1.3, .1),
                                                (front - .56, .1))], '#fff', opacity=.5)
    for *place, paint in t.load:
        d.box(*place, paint, line=2.8)
    long = (2 * front - .5) / t.skirts
    out = side + (.14 if t.blocks else .06)
    for s in range(t.skirts):
        x0 = -front + .04 + s * long
        x1, x2 = x0 + .05, x0 + long
        d.beam([(x1, h * .52), (x2, h * .52), (x2, h + .1), (x1, h + .1)], side, out, t.paint, line=2.6)
        for x, z in ((x1 + .09, h + .01), (x2 - .09, h + .01), (x1 + .09, h * .59), (x2 - .09, h * .59)):  # rivets
            d.flat(disc((x, out + .005, z), 'y', .028), colour(t.paint, -.55))
        if s % 2 == 0:
            d.flat([(x, out + .004, z * h) for x, z in ((x0 + .14, .98), (x0 + long * .62, 1.06), (x0 + long * .5, .78),
                                                        (x0 + long * .74, .6), (x0 + .2, .66))],
                   colour(t.paint, -.38), opacity=.55)


def stripes(d, t):
    """White, on both bumpers."""
    front, side, h = t.length, t.width, t.track

    def on(down, y):
        return front - .5 + .56 * down, y, h + .14 - .14 * down + .012
    near, far = side - t.treads, -side
    d.flat([on(.18, near + .12), on(.18, near + .26), on(.86, side - .06), on(.86, side - .2)], '#ffffff', opacity=.92)
    d.flat([on(.18, far + .1), on(.18, far + .24), on(.86, far + t.treads - .08), on(.86, far + t.treads - .22)],
           '#ffffff', opacity=.92)


def lamps(d, t):
    front, h, side = t.length, t.track, t.width - t.treads
    for y in (-side + .16, side - .16):
        end = front - .36, y, h + .2
        d.tube((front - .62, y, h + .22), end, .13, .15, STEEL, 2.6)
        glass = disc((end[0] + .01, y, end[2]), 'x', .118)
        if t.dead:
            d.flat(glass, '#10161f', '#2a3340', 3)
        else:
            d.flat(glass, '#fff6cf', '#ffd76a', 3)
            d.add('<circle cx="%.1f" cy="%.1f" r="46" fill="url(#hero-glow)"/>' % point(end))


def tusks(d, t):
    for y in (-t.width + t.treads * .5, t.width - t.treads * .5):
        x, z = t.length - .32, t.track + .2
        d.tower(circle(x - .02, y, .25, 12), circle(x, y, .2, 12), z - .14, z + .02, STEEL)
        steps = [s / 24 for s in range(25)]
        rings = []  # thinner and thinner
        for s in steps:
            v = x + .62 * s - .1 * s * s, y, z + .5 * s * s + .34 * s
            rings.append(circle(*point(v), (.165 * (1 - s) ** .75 + .01) * zoom_at(v), 16))
        pieces = [hull_of(a + b) for a, b in zip(rings, rings[1:])]
        d.outline += pieces
        shape = ''.join(path(p) for p in pieces)
        d.add(f'<path d="{shape}" fill="{OUTLINE}" stroke="{OUTLINE}" stroke-width="7" stroke-linejoin="round"/>'
              f'<path d="{shape}" fill="url(#tusk-hero)"/>')
        light = ' '.join(f'{(r[8][0] * .74 + r[0][0] * .26):.1f} {((r[12][1] + r[4][1]) / 2):.1f}'
                         for r in rings[5:21:3])
        d.add(f'<polyline points="{light}" fill="none" stroke="#fff" stroke-width="6" stroke-linecap="round"'
              ' stroke-linejoin="round"/>')


def blade(d, t):
    """In front of it all, with stripes."""
    front, side = t.length, t.width
    for y in (-(side - t.treads) * .8, (side - t.treads) * .8):
        d.box((front - .1, front + .2), (y - .07, y + .07), (.34, .5), STEEL)
    d.beam([(front + .16, .08), (front + .3, .08), (front + .3, .74), (front + .16, .84)], -side - .02, side + .02,
           GOLD)
    stripes_on_it = 8
    wide = side / stripes_on_it
    for s in range(stripes_on_it):
        y, x = -side + .02 + 2 * s * wide, front + .312
        d.flat([(x, y, .1), (x, y + wide, .1), (x, min(y + wide + .16, side), .73), (x, min(y + .16, side), .73)],
               '#221a0a')
    x = front + .315
    d.flat([(x, -side, .66), (x, side, .66), (x, side, .73), (x, -side, .73)], '#fff', opacity=.45)


def turret(d, t, x, bottom, top):
    """Around x, with what is tied to its back and painted on its side."""
    r, paint = t.turret, t.turret_paint or t.paint
    ring = octagon((x - r * .74, x + r * .74), (-r * .7, r * .7), r * .3)
    d.tower(ring, ring, bottom - .08, bottom + .01, '#2b3645', edge=.3)
    d.box((x - r * 1.42, x - r * .9), (-r * .62, r * .62), (bottom + .06, bottom + .4), colour(paint, -.22))
    d.box((x - r * 1.36, x - r * .98), (r * .1, r * .54), (bottom + .38, bottom + .56), '#a9763c')
    d.tower(octagon((x - r * 1.08, x + r * 1.06), (-r * .94, r * .94), r * .42),
            octagon((x - r * .84, x + r * .7), (-r * .66, r * .66), r * .3), bottom, top, paint)

    def side(along, up):
        return x + r * along, r * (.94 - .28 * up) + .012, bottom + (top - bottom) * up
    if t.cheeks:
        d.tower([(x + r * u, r * v) for u, v in ((-.5, .82), (.5, .82), (.5, 1.06), (-.5, 1.06))],
                [(x + r * u, r * v) for u, v in ((-.4, .62), (.4, .62), (.4, .82), (-.4, .82))],
                bottom + .08, top - .08, t.marks, edge=.9)
        d.flat([(x - r * .43, r, bottom + .2), (x - r * .3, r, bottom + .2), (x + r * .3, r * .86, top - .12),
                (x + r * .14, r * .86, top - .12)], '#fff', opacity=.3)
    elif t.cross:
        d.flat([side(-.44, .14), side(.28, .14), side(.26, .86), side(-.4, .86)], '#ffffff', OUTLINE, 2.5)
        d.flat([side(-.2, .24), side(.04, .24), side(.04, .76), side(-.18, .76)], '#e8382a')
        d.flat([side(-.34, .4), side(.18, .4), side(.17, .62), side(-.33, .62)], '#e8382a')
    else:
        d.flat([side(-.62, .12), side(.56, .12), side(.52, .3), side(-.6, .3)], t.marks, opacity=.95)
        for s in range(3):  # smoke pots
            pot = x + r * (.2 + .17 * s), r * .8 + .09, bottom + .4
            d.flat(disc(pot, 'y', .075), '#202a38', OUTLINE, 2)
            d.flat(disc((pot[0], pot[1] + .01, pot[2]), 'y', .035), '#070c14')
    for s in range(6):  # rivets
        d.flat(disc((x - r * .6 + r * 1.18 * (s + .5) / 6, r * .92, bottom + .05), 'y', .022), colour(paint, -.6))


def roof(d, t, x, z):
    """The badge with its star, and the hatch with its gun."""
    r, badge = t.turret, t.turret * .45
    bx, by = x + r * .06, -r * .14
    d.tower(octagon((bx - badge, bx + badge), (by - badge, by + badge), badge * .58),
            octagon((bx - badge * .92, bx + badge * .92), (by - badge * .92, by + badge * .92), badge * .54),
            z, z + .05, t.marks, edge=.85)
    star = []
    for s in range(10):
        far, turn = badge * .78 * (1 if s % 2 == 0 else .42), pi / 2 + s * pi / 5
        star.append((bx + far * sin(turn), by - far * cos(turn), z + .06))
    d.flat(star, '#ffffff')
    hx, hy = x - r * .52, r * .44
    d.tower(circle(hx, hy, .17, 10), circle(hx, hy, .14, 10), z, z + .11, t.turret_paint or t.paint, line=2.6)
    if not t.cheeks and not t.eyes:
        d.box((hx - .1, hx + .16), (hy - .07, hy + .07), (z + .1, z + .25), STEEL, line=2.6)
        d.tube((hx + .1, hy + .04, z + .18), (hx + .62, hy + .1, z + .27), .045, .04, '#4d5b6b', 2.6)


def holes(d, t, x, z):
    """Where it has been hit."""
    edge = (60, -44), (70, 16), (80, -26), (34, 52), (-50, 48), (-90, -8), (-60, 22)
    for v, size in (((x + t.turret * .2, -t.turret * .1, z + .05), .3),
                    ((.9, t.width - t.treads * .5, t.track + .15), .26)):
        px, py = point(v)
        steps = ' '.join(f'{dx * size:.1f} {dy * size:.1f}' for dx, dy in edge)
        d.add(f'<path d="M{px - 120 * size:.1f} {py:.1f}l{steps}Z" fill="#05070b" stroke="#8d8073" stroke-width="3"/>')


def aerial(d, t, x, z):
    """With its pennant."""
    ax, ay = point((x - t.turret * .72, -t.turret * .46, z))
    d.outline.append([(ax, ay), (ax + 22, ay - 150), (ax + 24, ay - 150)])
    rod = f'd="M{ax:.1f} {ay:.1f}Q{ax + 4:.1f} {ay - 80:.1f} {ax + 24:.1f} {ay - 150:.1f}" fill="none"'
    d.add(f'<path {rod} stroke="{OUTLINE}" stroke-width="7" stroke-linecap="round"/>'
          f'<path {rod} stroke="#cfd9e2" stroke-width="2.6"/>'
          f'<path d="M{ax + 18:.1f} {ay - 154:.1f}q28 -16 52 -2t44 -6l-12 20l16 18q-24 12 -48 2t-44 4Z" fill="{t.pennant}"'
          f' stroke="{OUTLINE}" stroke-width="5" stroke-linejoin="round"/>'
          f'<path d="M{ax + 24:.1f} {ay - 150:.1f}q24 -10 44 0" stroke="#d4fbff" stroke-width="4" fill="none"'
          ' stroke-linecap="round"/>')


def gun(d, t, x, z):
    """From the front of the turret."""
    r, paint = t.gun, t.turret_paint or t.paint
    d.tower([(x - .02, -.36), (x + .3, -.27), (x + .3, .27), (x - .02, .36)],
            [(x - .1, -.3), (x + .2, -.22), (x + .2, .22), (x - .1, .3)], z - .24, z + .24, paint)

    def along(part):
        return x + .2 + t.barrel * part, 0, z + t.rise * part
    d.tube(along(0), along(.26), r * 1.42, r * 1.3, paint)
    d.tube(along(.24), along(.9), r, r * .92, paint, cap=False)
    for at in (.5, .6) if t.rings else ():
        d.tube(along(at), along(at + .06), r * 1.16, r * 1.16, '#ffc02e', 2.6, False)
    d.tube(along(.84), along(1), r * t.muzzle, r * t.muzzle, paint)
    for at in (.88, .93) if t.slots else ():
        d.tube(along(at), along(at + .02), r * t.muzzle * 1.02, r * t.muzzle * 1.02, RUBBER, 2, False)
    x, _, z = along(1)
    d.flat(disc((x + .004, 0, z), 'x', r * t.muzzle * .62), '#05090f', colour(paint, -.5), 3)


def eyes(d, t, x, z):
    for y in (-.44, .44):
        front = x + t.turret * .88
        d.tube((x + t.turret * .52, y, z - .06), (front, y, z - .04), .3, .3, '#3a2c52')
        d.flat(disc((front + .01, y, z - .04), 'x', .24), '#ffd936', OUTLINE, 3)
        d.flat(disc((front + .02, y - .03, z - .03), 'x', .11), '#120a20')
        ex, ey = point((front, y - .07, z + .04))
        d.add(f'<circle cx="{ex:.1f}" cy="{ey:.1f}" r="5" fill="#fff"/>'
              f'<circle cx="{ex + 4:.1f}" cy="{ey + 5:.1f}" r="62" fill="url(#hero-glow)"/>')


def draw(t):
    """All of it, from the far side to the near one."""
    d = Drawing(light=(.5 if t.mirrored else -.5, .74, .45))
    side, inner = t.width, t.width - t.treads
    track(d, t, -side, -inner, False)
    fender(d, t, -side - .03, -inner + .02)
    bumper(d, t, -side - .03, -inner + .02)
    hull(d, t)
    track(d, t, inner, side, True)
    fender(d, t, inner - .02, side + .03)
    near_side(d, t)
    bumper(d, t, inner - .02, side + .03)
    stripes(d, t)
    if not t.eyes:
        lamps(d, t)
    if t.tusks:
        tusks(d, t)
    if t.blade:
        blade(d, t)
    x, bottom = -.12, t.track + .38
    top = bottom + t.tall
    turret(d, t, x, bottom, top)
    roof(d, t, x, top)
    if t.dead:
        holes(d, t, x, top)
    else:
        aerial(d, t, x, top)
    gun(d, t, x + t.turret * .78, bottom + t.tall * .46)
    if t.eyes:
        eyes(d, t, x, top)
    return d


def shadow(t):
    """Soft: many edges, one within the other."""
    corners = [(x, y, 0) for x in (-t.length + .1, t.length - .3) for y in (-t.width, t.width + .1)]
    ground = path(hull_of([point(p) for p in corners]))
    return ''.join(f'<path d="{ground}" fill="#050d18" fill-opacity=".06" stroke="#050d18" stroke-opacity=".06"'
                   f' stroke-width="{width}" stroke-linejoin="round"/>' for width in range(92, 4, -7))


HAMMER = Tank('#74953c', length=1.75, width=1.34, track=.84, turret=.92, gun=.15, barrel=1.62, muzzle=1.62, skirts=2,
              load=[((-1.35, -.75), (.92, 1.28), (.97, 1.2), '#a9713a')])
TANKS = {
    'hammer': HAMMER,
    'dove': Tank('#d5dde4', length=1.72, width=1.2, track=.74, turret=.82, gun=.115, barrel=1.95, muzzle=1.35, tall=.58,
                 treads=.54, cross=True, load=[((-1.2, -.5), (.84, 1.16), (.87, 1.12), '#e8382a')]),
    'northwind': Tank('#6f8cae', length=1.82, width=1.52, track=.92, turret=1, gun=.17, barrel=1.5, muzzle=1.55,
                      skirts=4, tall=.66, treads=.72, slots=True, blocks=True, cheeks=True),
    'fox': Tank('#d9a54e', length=1.78, width=1.16, track=.74, turret=.78, gun=.115, barrel=2.05, muzzle=1.3, tall=.56,
                treads=.52, rings=True, load=[((-1.25, -.8), (.76, 1.1), (.87, 1.2), '#6f8a3a'),
                                              ((-.7, -.1), (.78, 1.1), (.87, 1.07), '#b8793a')]),
    'popgun': Tank('#e2a22c', length=1.6, width=1.28, track=.8, turret=.98, gun=.2, barrel=1.12, muzzle=1.45, skirts=2,
                   tall=.72, slots=True, cheeks=True),
    'mole': Tank('#9c6536', length=1.7, width=1.36, track=.84, turret=.9, gun=.15, barrel=1.5, muzzle=1.5, skirts=2,
                 tall=.58, blade=True),
    'rhino': Tank('#8b949b', length=1.86, width=1.58, track=.98, turret=1.06, gun=.2, barrel=1.42, muzzle=1.5, skirts=4,
                  tall=.7, treads=.76, slots=True, blocks=True, cheeks=True, tusks=True),
    'owl': Tank('#775ea6', length=1.74, width=1.2, track=.78, turret=.86, gun=.12, barrel=1.9, muzzle=1.4, treads=.54,
                slots=True, eyes=True),
    # coats
    'hammer-gold': replace(HAMMER, turret_paint='#e0aa2e'),
    'hammer-snow': replace(HAMMER, paint='#c3d3de'),
    # for the results of battles, and rooms
    'hammer-foe': replace(HAMMER, marks='#ff4430', pennant='#ff6a4a'),
    'hammer-mirrored': replace(HAMMER, mirrored=True),
    'wreck': replace(HAMMER, paint='#4b4a48', marks='#3d4a58', dead=True, rise=-.34),
}


# ---- the turntable

def stand():
    def ring(radius, z):
        return [point((x, y, z)) for x, y in circle(0, 0, radius, 72)]

    def spoke(radius, turn):
        return point((radius * cos(turn), radius * sin(turn), top))
    far, low, top = 2.42, -.3, -.02
    d = Drawing(light=None)
    for s in range(12, 0, -1):  # its soft shadow
        d.add(f'<path d="{path(ring(far + .026 * s, low - .08))}" fill="#030a14" opacity=".045"/>')
    d.line(hull_of(ring(far, low) + ring(far, top)), 'url(#stand-wall)', OUTLINE, 9)
    d.line(ring(far, top), '#16222f', '#7be8f2', 4)
    fields = 40
    for s in range(0, fields, 2):  # every other one is yellow
        a, b = 2 * pi * s / fields, 2 * pi * (s + 1) / fields
        d.line([spoke(far - .07, a), spoke(far - .07, b), spoke(far - .34, b + .03), spoke(far - .34, a + .03)], GOLD)
    d.line(ring(far - .42, top), 'url(#stand-floor)', OUTLINE, 5)
    d.line(ring(far - .5, top), 'none', '#7be8f2', 3, opacity=.7)
    for s in range(12):
        d.line([spoke(.9, pi * s / 6), spoke(far - .52, pi * s / 6)], 'none', '#24384a', 3, opacity=.6)
    for turn in (pi * s / 8 for s in range(16)):  # lamps on the side that one sees
        towards = cos(turn - TURN)
        if towards > .12:
            x, y = point((far * cos(turn), far * sin(turn), (low + top) / 2))
            d.add(f'<ellipse cx="{x:.1f}" cy="{y:.1f}" rx="{9 + 9 * towards:.1f}" ry="8" fill="#fff3b0"'
                  f' stroke="{OUTLINE}" stroke-width="4"/>')
    return d.parts


# ---- the sheet

PAINTS = '''\
    <radialGradient id="hero-glow"><stop offset="0" stop-color="#fffbe0" stop-opacity=".85"/>\
<stop offset=".35" stop-color="#ffe9a0" stop-opacity=".35"/>\
<stop offset="1" stop-color="#ffd76a" stop-opacity="0"/></radialGradient>
    <linearGradient id="tusk-hero" x1="0" y1=".3" x2="1" y2=".6"><stop offset=".2" stop-color="#fffaf0"/>\
<stop offset=".55" stop-color="#e3dccb"/><stop offset=".9" stop-color="#8f867c"/></linearGradient>
    <linearGradient id="stand-wall" x1="0" x2="1"><stop offset="0" stop-color="#8fa6ba"/>\
<stop offset=".4" stop-color="#52687c"/><stop offset="1" stop-color="#233446"/></linearGradient>
    <radialGradient id="stand-floor" cx=".42" cy=".36" r=".7"><stop offset="0" stop-color="#a9c0d0"/>\
<stop offset=".6" stop-color="#6c8599"/><stop offset="1" stop-color="#42586b"/></radialGradient>'''


def group(name, frame, parts):
    lines = '\n'.join('      ' + part for part in parts)
    return f'    <g id="hero-{name}">\n      <rect {frame} fill="none"/>\n{lines}\n    </g>'


def main():
    paints, groups = {}, []
    for name, t in TANKS.items():
        d = draw(t)
        outline = ''.join(path(shape) for shape in d.outline)
        text = group(name, 'x="100" y="40" width="800" height="780"', [
            shadow(t),
            f'<path d="{outline}" fill="{OUTLINE}" stroke="{OUTLINE}" stroke-width="14" stroke-linejoin="round"/>',
            *d.parts])
        for paint, drawn in d.paints.items():
            own = f'{name}-{paint}' if paint[0] == 't' else paint  # those of tubes belong to one tank
            text = text.replace(f'url(#{paint})', f'url(#{own})')
            paints[own] = drawn.replace(f'id="{paint}"', f'id="{own}"')
        groups.append(text)
    groups.append(group('stand', 'x="90" y="380" width="820" height="490"', stand()))
    print('<svg xmlns="http://www.w3.org/2000/svg" width="4000" height="2580" viewBox="0 0 4000 2580">\n  <defs>')
    print('\n'.join([PAINTS, *('    ' + text for text in paints.values()), *groups]) + '\n  </defs>')
    for i, name in enumerate(TANKS):
        print(f'  <use href="#hero-{name}" x="{i % 4 * 1000}" y="{i // 4 * 860}"/>')
    print('</svg>')


main()
