#!/usr/bin/env python3
"""Draws the eight player tanks as heroes, seen from the front and above: one group of 1000 x 860 for each.

    hero-tanks.py > hero-tanks.svg

x is forward, y the side that one sees, z up. Solids are convex and are drawn in the order in which they are said,
so what is nearer comes later. Light comes from the top left.
"""
from math import cos, hypot, pi, radians, sin, sqrt

OUTLINE = '#081521'
TURN, PITCH, FAR, ZOOM = radians(38), radians(27), 13, 1960
MIDDLE = (500, 432)
LIGHT = (-.5, .74, .45)


def camera(v):
    """Right, up and towards the viewer."""
    x, y, z = v
    ahead = x * cos(TURN) + y * sin(TURN)
    return (-x * sin(TURN) + y * cos(TURN), z * cos(PITCH) - ahead * sin(PITCH), z * sin(PITCH) + ahead * cos(PITCH))


def point(v):
    right, up, near = camera((v[0], v[1], v[2] - .95))
    zoom = ZOOM / (FAR - near)
    return MIDDLE[0] + right * zoom, MIDDLE[1] - up * zoom


def colour(base, k):
    """Lighter towards the warm sun, darker towards the night."""
    to, k, dark = (255, 244, 196) if k > 0 else (14, 26, 58), min(abs(k), .94), k < 0
    return '#%02x%02x%02x' % tuple(round(int(base[i:i + 2], 16) * (1 - k) + to[i // 2] * k * (.55 if dark else 1)) for i in (1, 3, 5))


def path(points):
    return 'M' + 'L'.join('%.1f %.1f' % p for p in points) + 'Z'


def around(points):
    """The convex shape around points on the screen."""
    points = sorted(set((round(x, 2), round(y, 2)) for x, y in points))
    half = lambda ps: [p for p in ps]
    def chain(ps):
        out = []
        for p in ps:
            while len(out) > 1 and (out[-1][0] - out[-2][0]) * (p[1] - out[-2][1]) - (out[-1][1] - out[-2][1]) * (p[0] - out[-2][0]) <= 0:
                out.pop()
            out.append(p)
        return out[:-1]
    return chain(points) + chain(points[::-1])


class Drawing:
    def __init__(self):
        self.outline, self.parts, self.paints = [], [], {}

    def gradient(self, a, b):
        name = 'f' + a[1:] + b[1:]
        self.paints[name] = f'<linearGradient id="{name}" x1="0" y1="0" x2=".55" y2="1"><stop offset="0" stop-color="{a}"/><stop offset="1" stop-color="{b}"/></linearGradient>'
        return f'url(#{name})'

    def add(self, text):
        self.parts.append(text)

    def solid(self, faces, base, line=3, edge=.62, shift=0):
        """A convex body of faces, each a list of points."""
        everything = [p for face in faces for p in face]
        middle = [sum(p[i] for p in everything) / len(everything) for i in range(3)]
        seen, edges = [], {}
        for face in faces:
            a, b, c = face[:3]
            u, v = [b[i] - a[i] for i in range(3)], [c[i] - b[i] for i in range(3)]
            n = [u[1] * v[2] - u[2] * v[1], u[2] * v[0] - u[0] * v[2], u[0] * v[1] - u[1] * v[0]]
            size = sqrt(sum(i * i for i in n)) or 1
            n = [i / size for i in n]
            if sum(n[i] * (a[i] - middle[i]) for i in range(3)) < 0:
                n = [-i for i in n]
            # the eye stands at FAR along the line of sight
            eye = (FAR * cos(TURN) * cos(PITCH), FAR * sin(TURN) * cos(PITCH), FAR * sin(PITCH) + .95)
            if sum(n[i] * (eye[i] - a[i]) for i in range(3)) <= 0:
                continue
            lit = sum(p * q for p, q in zip(camera(n), LIGHT))
            k = (lit - .36) * (.62 if lit > .36 else .66) + shift
            seen.append((face, k))
            for i, p in enumerate(face):
                q = face[i - 1]
                key = tuple(sorted((tuple(round(c, 3) for c in p), tuple(round(c, 3) for c in q))))
                edges.setdefault(key, []).append(k)
        for face, k in seen:
            self.add(f'<path d="{path([point(p) for p in face])}" fill="{self.gradient(colour(base, k + .07), colour(base, k - .13))}"/>')
        bright = ''.join('M%.1f %.1fL%.1f %.1f' % (*point(p), *point(q)) for (p, q), ks in edges.items() if len(ks) == 2 and abs(ks[0] - ks[1]) > .04)
        if bright and edge:
            self.add(f'<path d="{bright}" fill="none" stroke="{colour(base, .72)}" stroke-width="2.6" stroke-opacity="{edge}" stroke-linecap="round"/>')
        shape = around([point(p) for p in everything])
        self.outline.append(shape)
        if line:
            self.add(f'<path d="{path(shape)}" fill="none" stroke="{OUTLINE}" stroke-width="{line}" stroke-linejoin="round"/>')

    def prism(self, profile, axis, low, high, base, **options):
        """A profile pushed along an axis: 'y' takes points of (x, z), 'z' of (x, y), 'x' of (y, z)."""
        at = {'y': lambda p, t: (p[0], t, p[1]), 'z': lambda p, t: (p[0], p[1], t), 'x': lambda p, t: (t, p[0], p[1])}[axis]
        a, b = [at(p, low) for p in profile], [at(p, high) for p in profile]
        sides = [[a[i - 1], a[i], b[i], b[i - 1]] for i in range(len(a))]
        self.solid([a, b] + sides, base, **options)

    def tower(self, low, high, z0, z1, base, **options):
        """From a shape on the ground to another one above it."""
        a, b = [(x, y, z0) for x, y in low], [(x, y, z1) for x, y in high]
        self.solid([a, b] + [[a[i - 1], a[i], b[i], b[i - 1]] for i in range(len(a))], base, **options)

    def box(self, x, y, z, base, **options):
        self.prism([(x[0], y[0]), (x[1], y[0]), (x[1], y[1]), (x[0], y[1])], 'z', *z, base, **options)

    def flat(self, points, fill, stroke='none', width=2.5, more=''):
        self.add(f'<path d="{path([point(p) for p in points])}" fill="{fill}" stroke="{stroke}" stroke-width="{width}" stroke-linejoin="round" {more}/>')

    def disc(self, middle, axis, radius, fill, stroke='none', width=2.5, more=''):
        """A round plate that looks along an axis."""
        u, v = {'x': ((0, 1, 0), (0, 0, 1)), 'y': ((1, 0, 0), (0, 0, 1)), 'z': ((1, 0, 0), (0, 1, 0))}[axis]
        ring = [[middle[i] + radius * (u[i] * cos(t) + v[i] * sin(t)) for i in range(3)] for t in (2 * pi * s / 28 for s in range(28))]
        self.flat(ring, fill, stroke, width, more)
        return [point(p) for p in ring]

    def tube(self, a, b, ra, rb, base, line=3, cap=True):
        """A round bar from a to b, which lie one before the other along x."""
        ring = lambda m, r: [(m[0], m[1] + r * cos(t), m[2] + r * sin(t)) for t in (2 * pi * s / 28 for s in range(28))]
        shape = around([point(p) for p in ring(a, ra) + ring(b, rb)])
        (x0, y0), (x1, y1) = point(a), point(b)
        far = hypot(x1 - x0, y1 - y0) or 1
        nx, ny = (y1 - y0) / far, -(x1 - x0) / far
        if ny > 0:
            nx, ny = -nx, -ny
        r = max(ra, rb) * ZOOM / FAR * 1.08
        name = f't{len(self.paints)}'
        stops = ''.join(f'<stop offset="{o}" stop-color="{colour(base, k)}"/>' for o, k in ((0, .12), (.2, .62), (.36, .3), (.62, -.1), (.86, -.5), (1, -.36)))
        self.paints[name] = f'<linearGradient id="{name}" gradientUnits="userSpaceOnUse" x1="{x0 + nx * r:.1f}" y1="{y0 + ny * r:.1f}" x2="{x0 - nx * r:.1f}" y2="{y0 - ny * r:.1f}">{stops}</linearGradient>'
        self.outline.append(shape)
        self.add(f'<path d="{path(shape)}" fill="url(#{name})" stroke="{OUTLINE}" stroke-width="{line}" stroke-linejoin="round"/>')
        if cap:
            front = a if a[0] > b[0] else b
            self.disc(front, 'x', (ra if front is a else rb) * .97, colour(base, .06), colour(base, .55), 2)

    def horn(self, way, radii):
        """Round, thinner and thinner, along a way."""
        rings = []
        for v, r in zip(way, radii):
            (x, y), r = point(v), r * ZOOM / (FAR - camera(v)[2])
            rings.append([(x + r * cos(t), y + r * sin(t)) for t in (2 * pi * s / 16 for s in range(16))])
        pieces = [around(a + b) for a, b in zip(rings, rings[1:])]
        self.outline += pieces
        self.add(f'<path d="{"".join(path(p) for p in pieces)}" fill="{OUTLINE}" stroke="{OUTLINE}" stroke-width="7" stroke-linejoin="round"/><path d="{"".join(path(p) for p in pieces)}" fill="url(#tusk-hero)"/>')
        light = ' '.join(f'{(p[8][0] * .74 + p[0][0] * .26):.1f} {((p[12][1] + p[4][1]) / 2):.1f}' for p in rings[5:21:3])
        self.add(f'<polyline points="{light}" fill="none" stroke="#fff" stroke-width="6" stroke-linecap="round" stroke-linejoin="round"/>')

    def star(self, middle, size, fill, up, across):
        ring = []
        for s in range(10):
            r, t = size * (1 if s % 2 == 0 else .42), pi / 2 + s * pi / 5
            ring.append([middle[i] + r * (across[i] * cos(t) + up[i] * sin(t)) for i in range(3)])
        self.flat(ring, fill)


def octagon(x, y, cut):
    (x0, x1), (y0, y1) = x, y
    return [(x1 - cut, y0), (x1, y0 + cut), (x1, y1 - cut), (x1 - cut, y1), (x0 + cut, y1), (x0, y1 - cut), (x0, y0 + cut), (x0 + cut, y0)]


TEAM = '#2f93ea'
STEEL = '#5d6d7e'


def track(d, t, y0, y1, near):
    """A track with its wheels; the far one shows only its front and its top."""
    L, h = t['length'], t['track']
    profile = [(-L + .28, 0), (L - .5, 0), (L - .06, h * .36), (L + .04, h * .7), (L - .12, h * .94), (L - .36, h), (-L + .2, h), (-L - .02, h * .7), (-L + .02, h * .34)]
    d.prism(profile, 'y', y0, y1, '#333f50', edge=.3)
    ends = profile[1:6]
    for (xa, za), (xb, zb) in zip(ends, ends[1:]):        # the links on the front
        steps = max(2, round(hypot(xb - xa, zb - za) / .13))
        for s in range(steps):
            f = (s + .5) / steps
            x, z = xa + (xb - xa) * f, za + (zb - za) * f
            d.flat([(x, y0 + .04, z), (x, y1 - .04, z), (x + (xb - xa) * .34 / steps, y1 - .04, z + (zb - za) * .34 / steps), (x + (xb - xa) * .34 / steps, y0 + .04, z + (zb - za) * .34 / steps)], '#8795a5', OUTLINE, 1.4)
    if not near:
        return
    wheels = t.get('wheels', 5)
    for s in range(wheels):
        x = -L + .42 + s * (2 * L - .98) / (wheels - 1)
        r = h * .37
        z = r + .05
        d.disc((x, y1 + .005, z), 'y', r, '#141c28', OUTLINE, 3)
        d.disc((x, y1 + .02, z), 'y', r * .74, colour(t['paint'], -.12), colour(t['paint'], .45), 2.2)
        d.disc((x, y1 + .03, z), 'y', r * .34, colour(t['paint'], .2), OUTLINE, 2)


def tank(t):
    global LIGHT
    LIGHT = (abs(LIGHT[0]) * (1 if t.get('mirrored') else -1), *LIGHT[1:])
    d = Drawing()
    paint, L, W, h = t['paint'], t['length'], t['width'], t['track']
    tw = t.get('treads', .62)
    team = t.get('team', TEAM)
    # the far side first
    track(d, t, -W, -W + tw, False)
    d.box((-L + .02, L - .48), (-W - .03, -W + tw + .02), (h - .03, h + .13), paint)
    d.prism([(L - .5, h + .14), (L - .5, h + .01), (L + .02, h * .92), (L + .06, h * 1.0)], 'y', -W - .03, -W + tw + .02, team, edge=.8)
    # the hull between the tracks
    i = W - tw
    d.prism([(L - .5, .28), (L - .12, .5), (L - .34, h * .98), (L - .98, h + .3), (-L + .16, h + .3), (-L + .02, .5), (-L + .2, .28)], 'y', -i, i, paint)
    for y in (-i * .55, i * .55):                        # towing hooks
        d.disc((L - .13, y, .56), 'x', .085, 'none', colour('#ffb43a', -.1), 6)
    glacis = lambda f, y, lift=.012: (L - .34 - .64 * f + lift, y, h * .98 + (.3 + h * .02) * f + lift)
    d.flat([glacis(.08, -i * .42), glacis(.08, i * .42), glacis(.34, i * .42), glacis(.34, -i * .42)], colour(paint, -.34), OUTLINE, 2)
    for s in range(5):
        y = -i * .36 + s * i * .18
        d.flat([glacis(.12, y), glacis(.12, y + i * .08), glacis(.3, y + i * .08), glacis(.3, y)], '#101826')
    d.flat([glacis(.5, -i * .95), glacis(.98, -i * .98), glacis(.98, -i * .3), glacis(.74, -i * .36), glacis(.62, -i * .6)], colour(paint, -.4), more='opacity=".5"')
    d.flat([glacis(.02, i * .5), glacis(.3, i * .62), glacis(.46, i * .98), glacis(.02, i * .98)], colour(paint, -.4), more='opacity=".5"')
    # the near side
    track(d, t, W - tw, W, True)
    skirts, gap = t.get('skirts', 3), .05
    d.box((-L + .02, L - .48), (W - tw - .02, W + .03), (h - .03, h + .13), paint)
    fender = lambda x, y: (x, y, h + .142)
    for x0, x1 in ((L - 1.5, L - 1.02), (-L + .5, -L + 1.05)):
        d.flat([fender(x0, W - tw + .06), fender(x1, W - tw + .04), fender(x1 - .08, W - tw * .42), fender(x1 + .1, W - .02), fender(x0 + .12, W - .02), fender(x0 + .04, W - tw * .5)], colour(paint, -.4), more='opacity=".5"')
    d.add(f'<path d="{path([point(fender(x, y)) for x, y in ((L - .56, W - tw + .06), (L - 1.3, W - tw + .06), (L - 1.3, W - tw + .1), (L - .56, W - tw + .1))])}" fill="#fff" opacity=".5"/>')
    for box in t.get('load', ()):
        d.box(*box[:3], box[3], line=2.8)
    long = (2 * L - .5) / skirts
    for s in range(skirts):
        x0 = -L + .04 + s * long
        y = W + (.06 if not t.get('blocks') else .14)
        d.prism([(x0 + gap, h * .52), (x0 + long, h * .52), (x0 + long, h + .1), (x0 + gap, h + .1)], 'y', W + .0, y, paint, line=2.6)
        for x, z in ((x0 + gap + .09, h + .01), (x0 + long - .09, h + .01), (x0 + gap + .09, h * .59), (x0 + long - .09, h * .59)):
            d.disc((x, y + .005, z), 'y', .028, colour(paint, -.55))
        if s % 2 == t.get('facet', 0):                   # a piece of camouflage
            d.flat([(x0 + .14, y + .004, h * .98), (x0 + long * .62, y + .004, h * 1.06), (x0 + long * .5, y + .004, h * .78), (x0 + long * .74, y + .004, h * .6), (x0 + .2, y + .004, h * .66)], colour(paint, -.38), more='opacity=".55"')
    d.prism([(L - .5, h + .14), (L - .5, h + .01), (L + .02, h * .92), (L + .06, h * 1.0)], 'y', W - tw - .02, W + .03, team, edge=.8)
    s0 = lambda f, y: (L - .5 + .56 * f, y, h + .14 - .14 * f + .012)
    d.flat([s0(.18, W - tw + .12), s0(.18, W - tw + .26), s0(.86, W - .06), s0(.86, W - .2)], '#ffffff', more='opacity=".92"')
    d.flat([s0(.18, -W + .1), s0(.18, -W + .24), s0(.86, -W + tw - .08), s0(.86, -W + tw - .22)], '#ffffff', more='opacity=".92"')
    # head lamps
    if not t.get('eyes'):
        for y in (-i + .16, i - .16):
            a, b = (L - .62, y, h + .22), (L - .36, y, h + .2)
            d.tube(a, b, .13, .15, STEEL, 2.6)
            x, z = point(b)
            d.disc((b[0] + .01, b[1], b[2]), 'x', .118, '#10161f' if t.get('dead') else '#fff6cf', '#2a3340' if t.get('dead') else '#ffd76a', 3)
            if not t.get('dead'):
                d.add(f'<circle cx="{x:.1f}" cy="{z:.1f}" r="46" fill="url(#hero-glow)"/>')
    if t.get('tusks'):
        for y in (-W + tw * .5, W - tw * .5):
            d.tower([(L - .34 + .25 * cos(q), y + .25 * sin(q)) for q in (2 * pi * s / 12 for s in range(12))], [(L - .32 + .2 * cos(q), y + .2 * sin(q)) for q in (2 * pi * s / 12 for s in range(12))], h + .06, h + .22, STEEL)
            d.horn([(L - .32 + .62 * f - .1 * f * f, y, h + .2 + .5 * f * f + .34 * f) for f in (q / 24 for q in range(25))], [.165 * (1 - q / 24) ** .75 + .01 for q in range(25)])
    if t.get('blade'):
        for y in (-i * .8, i * .8):
            d.box((L - .1, L + .2), (y - .07, y + .07), (.34, .5), STEEL)
        d.prism([(L + .16, .08), (L + .3, .08), (L + .3, .74), (L + .16, .84)], 'y', -W - .02, W + .02, '#f6b92c')
        n = 8
        for s in range(n):
            y0 = -W + .02 + s * 2 * W / n
            d.flat([(L + .312, y0, .1), (L + .312, y0 + W / n, .1), (L + .312, min(y0 + W / n + .16, W), .73), (L + .312, min(y0 + .16, W), .73)], '#221a0a')
        d.flat([(L + .315, -W, .66), (L + .315, W, .66), (L + .315, W, .73), (L + .315, -W, .73)], '#fff', more='opacity=".45"')
    # the turret
    paint = t.get('top', paint)
    r, top = t['turret'], h + .3
    x = t.get('back', -.12)
    d.tower(octagon((x - r * .74, x + r * .74), (-r * .7, r * .7), r * .3), octagon((x - r * .74, x + r * .74), (-r * .7, r * .7), r * .3), top, top + .09, '#2b3645', edge=.3)
    facet = lambda u, v, out=.012: (x + r * (1.06 - .36 * v) + out, r * u * (1 - .3 * v), z0 + (z1 - z0) * v)
    low = octagon((x - r * 1.08, x + r * 1.06), (-r * .94, r * .94), r * .42)
    high = octagon((x - r * .84, x + r * .7), (-r * .66, r * .66), r * .3)
    z0, z1 = top + .08, top + .08 + t.get('tall', .62)
    if t.get('pack', True):                              # what is tied to its back
        d.box((x - r * 1.42, x - r * .9), (-r * .62, r * .62), (z0 + .06, z0 + .4), colour(paint, -.22))
        d.box((x - r * 1.36, x - r * .98), (r * .1, r * .54), (z0 + .38, z0 + .56), '#a9763c')
    d.tower(low, high, z0, z1, paint)
    if t.get('cheeks'):
        for side in (1,):
            d.tower([(x - r * .5, r * .82), (x + r * .5, r * .82), (x + r * .5, r * 1.06), (x - r * .5, r * 1.06)], [(x - r * .4, r * .62), (x + r * .4, r * .62), (x + r * .4, r * .82), (x - r * .4, r * .82)], z0 + .08, z1 - .08, team, edge=.9)
            d.flat([(x - r * .43, r * 1.0 - .0, z0 + .2), (x - r * .3, r * 1.0, z0 + .2), (x + r * .3, r * .86, z1 - .12), (x + r * .14, r * .86, z1 - .12)], '#fff', more='opacity=".3"')
    side = lambda u, v, out=.012: (x + r * u, r * (.94 - .28 * v) + out, z0 + (z1 - z0) * v)
    if t.get('cross'):
        d.flat([side(-.44, .14), side(.28, .14), side(.26, .86), side(-.4, .86)], '#ffffff', OUTLINE, 2.5)
        d.flat([side(-.2, .24), side(.04, .24), side(.04, .76), side(-.18, .76)], '#e8382a')
        d.flat([side(-.34, .4), side(.18, .4), side(.17, .62), side(-.33, .62)], '#e8382a')
    elif not t.get('cheeks'):
        d.flat([side(-.62, .12), side(.56, .12), side(.52, .3), side(-.6, .3)], team, more='opacity=".95"')
        for s in range(3):                               # smoke pots
            a = (x + r * (.2 + .17 * s), r * .8, z0 + .4)
            d.disc((a[0], a[1] + .09, a[2]), 'y', .075, '#202a38', OUTLINE, 2)
            d.disc((a[0], a[1] + .1, a[2]), 'y', .035, '#070c14')
    for s in range(6):
        f = (s + .5) / 6
        d.disc((x - r * .6 + r * 1.18 * f, r * .92, z0 + .05), 'y', .022, colour(paint, -.6))
    # the badge on its roof, and the hatch
    roof = z1 + .012
    badge = r * .45
    bx, by = x + r * .06, -r * .14
    d.tower(octagon((bx - badge, bx + badge), (by - badge, by + badge), badge * .58), octagon((bx - badge * .92, bx + badge * .92), (by - badge * .92, by + badge * .92), badge * .54), z1, z1 + .05, team, edge=.85)
    d.star((bx, by, z1 + .06), badge * .78, '#ffffff', (1, 0, 0), (0, -1, 0))
    hx, hy = x - r * .52, r * .44
    d.tower([(hx + .17 * cos(a), hy + .17 * sin(a)) for a in (2 * pi * s / 10 for s in range(10))], [(hx + .14 * cos(a), hy + .14 * sin(a)) for a in (2 * pi * s / 10 for s in range(10))], z1, z1 + .11, paint, line=2.6)
    if not t.get('cheeks') and not t.get('eyes'):
        d.box((hx - .1, hx + .16), (hy - .07, hy + .07), (z1 + .1, z1 + .25), STEEL, line=2.6)
        d.tube((hx + .1, hy + .04, z1 + .18), (hx + .62, hy + .1, z1 + .27), .045, .04, '#4d5b6b', 2.6)
    if t.get('dead'):
        for v, size in (((x + r * .2, -r * .1, z1 + .05), .3), ((.9, W - tw * .5, h + .15), .26)):
            px, pz = point(v)
            d.add(f'<path d="M{px - 120 * size:.1f} {pz:.1f}l{60 * size:.1f} {-44 * size:.1f} {70 * size:.1f} {16 * size:.1f} {80 * size:.1f} {-26 * size:.1f} {34 * size:.1f} {52 * size:.1f} {-50 * size:.1f} {48 * size:.1f} {-90 * size:.1f} {-8 * size:.1f} {-60 * size:.1f} {22 * size:.1f}Z" fill="#05070b" stroke="#8d8073" stroke-width="3"/>')
    ax, az = point((x - r * .72, -r * .46, z1))
    if not t.get('dead'):
        d.outline.append([(ax, az), (ax + 22, az - 150), (ax + 24, az - 150)])
        d.add(f'<path d="M{ax:.1f} {az:.1f}Q{ax + 4:.1f} {az - 80:.1f} {ax + 24:.1f} {az - 150:.1f}" fill="none" stroke="{OUTLINE}" stroke-width="7" stroke-linecap="round"/><path d="M{ax:.1f} {az:.1f}Q{ax + 4:.1f} {az - 80:.1f} {ax + 24:.1f} {az - 150:.1f}" fill="none" stroke="#cfd9e2" stroke-width="2.6"/>'
              f'<path d="M{ax + 18:.1f} {az - 154:.1f}q28 -16 52 -2t44 -6l-12 20l16 18q-24 12 -48 2t-44 4Z" fill="{t.get("flag", "#35c3cc")}" stroke="{OUTLINE}" stroke-width="5" stroke-linejoin="round"/><path d="M{ax + 24:.1f} {az - 150:.1f}q24 -10 44 0" stroke="#d4fbff" stroke-width="4" fill="none" stroke-linecap="round"/>')
    # the gun
    g, gz = t['gun'], z0 + t.get('tall', .62) * .46
    gx = x + r * .78
    d.tower([(gx - .02, -.36), (gx + .3, -.27), (gx + .3, .27), (gx - .02, .36)], [(gx - .1, -.3), (gx + .2, -.22), (gx + .2, .22), (gx - .1, .3)], gz - .24, gz + .24, paint)
    length, rise = t['barrel'], t.get('rise', .1)
    at = lambda f: (gx + .2 + length * f, 0, gz + rise * f)
    d.tube(at(0), at(.26), g * 1.42, g * 1.3, paint)
    d.tube(at(.24), at(.9), g, g * .92, paint, cap=False)
    if t.get('rings'):
        d.tube(at(.5), at(.56), g * 1.16, g * 1.16, '#ffc02e', 2.6, False)
        d.tube(at(.6), at(.66), g * 1.16, g * 1.16, '#ffc02e', 2.6, False)
    m = t.get('muzzle', 1.6)
    d.tube(at(.84), at(1), g * m, g * m, paint)
    if t.get('slots'):
        for f in (.88, .93):
            d.tube(at(f), at(f + .02), g * m * 1.02, g * m * 1.02, '#141c28', 2, False)
    end = at(1)
    d.disc((end[0] + .004, end[1], end[2]), 'x', g * m * .62, '#05090f', colour(paint, -.5), 3)
    if t.get('eyes'):
        for y in (-.44, .44):
            a = (x + r * .52, y, z1 - .06)
            b = (x + r * .88, y, z1 - .04)
            d.tube(a, b, .3, .3, '#3a2c52')
            d.disc((b[0] + .01, y, b[2]), 'x', .24, '#ffd936', OUTLINE, 3)
            d.disc((b[0] + .02, y - .03, b[2] + .01), 'x', .11, '#120a20')
            ex, ez = point((b[0], y - .07, b[2] + .08))
            d.add(f'<circle cx="{ex:.1f}" cy="{ez:.1f}" r="5" fill="#fff"/><circle cx="{ex + 4:.1f}" cy="{ez + 5:.1f}" r="62" fill="url(#hero-glow)"/>')
    ground = around([point((x, y, 0)) for x in (-L + .1, L - .3) for y in (-W, W + .1)])
    shadow = ''.join(f'<path d="{path(ground)}" fill="#050d18" fill-opacity=".06" stroke="#050d18" stroke-opacity=".06" stroke-width="{w}" stroke-linejoin="round"/>' for w in range(92, 4, -7))
    outline = ''.join(path(s) for s in d.outline)
    return shadow, outline, d


TANKS = {
    'hammer': dict(paint='#74953c', length=1.75, width=1.34, track=.84, turret=.92, gun=.15, barrel=1.62, muzzle=1.62, skirts=2, tall=.62,
                   load=[((-1.35, -.75), (.92, 1.28), (.97, 1.2), '#a9713a')]),
    'dove': dict(paint='#d5dde4', length=1.72, width=1.2, track=.74, turret=.82, gun=.115, barrel=1.95, muzzle=1.35, skirts=3, tall=.58, cross=True, treads=.54,
                 load=[((-1.2, -.5), (.84, 1.16), (.87, 1.12), '#e8382a')]),
    'northwind': dict(paint='#6f8cae', length=1.82, width=1.52, track=.92, turret=1.0, gun=.17, barrel=1.5, muzzle=1.55, slots=True, skirts=4, blocks=True, cheeks=True, tall=.66, treads=.72),
    'fox': dict(paint='#d9a54e', length=1.78, width=1.16, track=.74, turret=.78, gun=.115, barrel=2.05, muzzle=1.3, rings=True, skirts=3, tall=.56, treads=.52,
                load=[((-1.25, -.8), (.76, 1.1), (.87, 1.2), '#6f8a3a'), ((-.7, -.1), (.78, 1.1), (.87, 1.07), '#b8793a')]),
    'popgun': dict(paint='#e2a22c', length=1.6, width=1.28, track=.8, turret=.98, gun=.2, barrel=1.12, muzzle=1.45, slots=True, skirts=2, cheeks=True, tall=.72),
    'mole': dict(paint='#9c6536', length=1.7, width=1.36, track=.84, turret=.9, gun=.15, barrel=1.5, muzzle=1.5, skirts=2, blade=True, tall=.58),
    'rhino': dict(paint='#8b949b', length=1.86, width=1.58, track=.98, turret=1.06, gun=.2, barrel=1.42, muzzle=1.5, slots=True, skirts=4, blocks=True, cheeks=True, tusks=True, tall=.7, treads=.76),
    'owl': dict(paint='#775ea6', length=1.74, width=1.2, track=.78, turret=.86, gun=.12, barrel=1.9, muzzle=1.4, slots=True, skirts=3, eyes=True, tall=.62, treads=.54),
}
TANKS['hammer-gold'] = dict(TANKS['hammer'], top='#e0aa2e')
TANKS['hammer-snow'] = dict(TANKS['hammer'], paint='#c3d3de')
TANKS['hammer-mirrored'] = dict(TANKS['hammer'], mirrored=True)
TANKS['hammer-foe'] = dict(TANKS['hammer'], team='#ff4430', flag='#ff6a4a')
TANKS['wreck'] = dict(TANKS['hammer'], paint='#4b4a48', team='#3d4a58', dead=True, rise=-.34)


def stand():
    """The turntable that they stand on, seen as they are."""
    ring = lambda r, z, n=72, off=0: [point((r * cos(t), r * sin(t), z)) for t in (2 * pi * (s + off) / n for s in range(n))]
    far, low = 2.42, -.3
    wall = path(around(ring(far, low) + ring(far, -.02)))
    text = ['    <g id="hero-stand">', '      <rect x="90" y="380" width="820" height="490" fill="none"/>',
            f'      <path d="{path(ring(far + .3, low - .08))}" fill="#030a14" opacity=".4"/>',
            f'      <path d="{wall}" fill="url(#stand-wall)" stroke="{OUTLINE}" stroke-width="9" stroke-linejoin="round"/>',
            f'      <path d="{path(ring(far, -.02))}" fill="#16222f" stroke="#7be8f2" stroke-width="4"/>']
    n = 40
    for s in range(0, n, 2):
        a, b = 2 * pi * s / n, 2 * pi * (s + 1) / n
        text.append(f'      <path d="{path([point((r * cos(t), r * sin(t), -.02)) for r, t in ((far - .07, a), (far - .07, b), (far - .34, b + .03), (far - .34, a + .03))])}" fill="#f6b92c"/>')
    text.append(f'      <path d="{path(ring(far - .42, -.02))}" fill="url(#stand-floor)" stroke="{OUTLINE}" stroke-width="5"/>')
    text.append(f'      <path d="{path(ring(far - .5, -.02))}" fill="none" stroke="#7be8f2" stroke-width="3" opacity=".7"/>')
    for s in range(12):
        t = 2 * pi * s / 12
        (x0, y0), (x1, y1) = point((.9 * cos(t), .9 * sin(t), -.02)), point(((far - .52) * cos(t), (far - .52) * sin(t), -.02))
        text.append(f'      <path d="M{x0:.1f} {y0:.1f}L{x1:.1f} {y1:.1f}" stroke="#24384a" stroke-width="3" opacity=".6"/>')
    for s in range(16):
        t = 2 * pi * s / 16
        v = (far * cos(t), far * sin(t), (low - .02) / 2)
        if cos(t - TURN) > .12:
            x, y = point(v)
            text.append(f'      <ellipse cx="{x:.1f}" cy="{y:.1f}" rx="{9 + 9 * cos(t - TURN):.1f}" ry="8" fill="#fff3b0" stroke="{OUTLINE}" stroke-width="4"/>')
    return '\n'.join(text + ['    </g>'])


def main():
    paints, groups = {}, []
    for name, t in TANKS.items():
        shadow, outline, d = tank(t)
        rename = {old: f'{name}-{old}' for old in d.paints if old[0] == 't'}
        body = '\n'.join('      ' + part for part in d.parts)
        for old, new in rename.items():
            body = body.replace(f'url(#{old})', f'url(#{new})')
        for old, text in d.paints.items():
            paints[rename.get(old, old)] = text.replace(f'id="{old}"', f'id="{rename.get(old, old)}"')
        groups.append(f'    <g id="hero-{name}">\n      <rect x="100" y="40" width="800" height="780" fill="none"/>\n      {shadow}\n'
                      f'      <path d="{outline}" fill="{OUTLINE}" stroke="{OUTLINE}" stroke-width="14" stroke-linejoin="round"/>\n{body}\n    </g>')
    print('<!--\n  The player\'s tanks as heroes: for the garage, a new tank, the gift and the results.\n-->')
    print('<svg xmlns="http://www.w3.org/2000/svg" width="4000" height="2580" viewBox="0 0 4000 2580">\n  <defs>')
    print('    <radialGradient id="hero-glow"><stop offset="0" stop-color="#fffbe0" stop-opacity=".85"/><stop offset=".35" stop-color="#ffe9a0" stop-opacity=".35"/><stop offset="1" stop-color="#ffd76a" stop-opacity="0"/></radialGradient>')
    print('    <linearGradient id="tusk-hero" x1="0" y1=".3" x2="1" y2=".6"><stop offset=".2" stop-color="#fffaf0"/><stop offset=".55" stop-color="#e3dccb"/><stop offset=".9" stop-color="#8f867c"/></linearGradient>')
    print('    <linearGradient id="stand-wall" x1="0" x2="1"><stop offset="0" stop-color="#8fa6ba"/><stop offset=".4" stop-color="#52687c"/><stop offset="1" stop-color="#233446"/></linearGradient>')
    print('    <radialGradient id="stand-floor" cx=".42" cy=".36" r=".7"><stop offset="0" stop-color="#a9c0d0"/><stop offset=".6" stop-color="#6c8599"/><stop offset="1" stop-color="#42586b"/></radialGradient>')
    for text in paints.values():
        print('    ' + text)
    print('\n'.join(groups))
    print(stand() + '\n  </defs>')
    for i, name in enumerate(TANKS):
        print(f'  <use href="#hero-{name}" x="{i % 4 * 1000}" y="{i // 4 * 860}"/>')
    print('</svg>')


main()
