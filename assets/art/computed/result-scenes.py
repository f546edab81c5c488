#!/usr/bin/env python3
"""Draws the scenes behind the results of battles: scene-won-high, scene-won, scene-lost-high and scene-lost.

    result-scenes.py > result-scenes.svg
"""
from math import cos, pi, sin
from random import Random

OUTLINE = '#081521'
dice = Random(7)


def burst(x, y, size, colour, light):
    """A firework: drops that fly outwards and fade towards the middle."""
    text = [f'<circle cx="{x}" cy="{y}" r="{size * 1.15:.0f}" fill="{colour}" opacity=".10"/><circle cx="{x}" cy="{y}" r="{size * .62:.0f}" fill="{light}" opacity=".12"/>']
    for ring, (count, a, b, width) in enumerate(((18, .42, 1, 5.5), (12, .2, .56, 4))):
        for s in range(count):
            t = 2 * pi * (s + ring * .5) / count + dice.uniform(-.05, .05)
            far = size * b * dice.uniform(.9, 1.05)
            near, droop = size * a, far * far / size * .10
            nx, ny = -sin(t) * width, cos(t) * width
            ex, ey = x + far * cos(t), y + far * sin(t) + droop
            text.append(f'<path d="M{x + near * cos(t):.0f} {y + near * sin(t):.0f}L{ex + nx:.0f} {ey + ny:.0f}L{ex - nx:.0f} {ey - ny:.0f}Z" fill="{colour}" opacity=".75"/>'
                        f'<circle cx="{ex:.0f}" cy="{ey:.0f}" r="{width * 1.25:.1f}" fill="{light}"/>')
    return ''.join(text)


def rays(x, y, count, far):
    wedge = pi / count
    return ''.join(f'M{x} {y}L{x + far * cos(t):.0f} {y + far * sin(t):.0f}L{x + far * cos(t + wedge):.0f} {y + far * sin(t + wedge):.0f}Z' for t in (2 * pi * s / count + .05 for s in range(count)))


def hero(name, x, y, scale, flip=False):
    """A tank that stands at a point."""
    return f'<g transform="translate({x + (500 if flip else -500) * scale:.0f},{y - 560 * scale:.0f}) scale({-scale if flip else scale},{scale})"><use href="#hero-{name}"/></g>'


def smoke(x, y, size, lean, dark, light):
    """A column that widens as it rises, each puff lit from the left."""
    text, low = [], []
    for s in range(9):
        f = s / 8
        r = size * (.2 + .62 * f)
        low.append((x + lean * f * f * size * 2.4 + (size * .16 if s % 2 else -size * .16), y - size * 3.1 * f, r))
    text.append(''.join(f'<circle cx="{a:.0f}" cy="{b:.0f}" r="{r + 5:.0f}" fill="#10151d" opacity=".9"/>' for a, b, r in low))
    for a, b, r in low:
        text.append(f'<circle cx="{a:.0f}" cy="{b:.0f}" r="{r:.0f}" fill="{dark}"/>')
    for a, b, r in low:
        text.append(f'<path d="M{a - r * .94:.0f} {b + r * .1:.0f}A{r:.0f} {r:.0f} 0 0 1 {a + r * .3:.0f} {b - r * .9:.0f}A{r * 1.3:.0f} {r * 1.3:.0f} 0 0 0 {a - r * .94:.0f} {b + r * .1:.0f}Z" fill="{light}" opacity=".8"/>')
    return ''.join(text)


def fire(x, y, size):
    flame = lambda k, fill, more='': f'<path transform="translate({x},{y}) scale({size * k:.2f})" d="M0 0C-40 0 -52 -30 -36 -56C-30 -42 -22 -40 -20 -46C-24 -78 0 -92 4 -122C28 -96 20 -76 30 -62C36 -68 36 -76 34 -82C58 -54 50 0 0 0Z" fill="{fill}"{more}/>'
    return f'<circle cx="{x}" cy="{y - 50 * size:.0f}" r="{190 * size:.0f}" fill="url(#blaze-far)"/>' + flame(1, '#e8451a', f' stroke="{OUTLINE}" stroke-width="7" stroke-linejoin="round"') + flame(.72, '#ff9a22') + flame(.42, '#ffe27a')


def grass(line, fill, edge):
    return f'<path d="{line}V1100H-20Z" fill="{fill}" stroke="{OUTLINE}" stroke-width="7"/><path d="{line}" transform="translate(0,8)" fill="none" stroke="{edge}" stroke-width="9" opacity=".75"/>'


def tufts(y0, y1, colour, count=26):
    return '<path d="' + ''.join(f'M{x} {y}q-4 -16 -12 -22M{x} {y}q0 -18 2 -28M{x} {y}q5 -14 13 -20' for x, y in ((dice.randint(20, 1900), dice.randint(y0, y1)) for _ in range(count))) + f'" fill="none" stroke="{colour}" stroke-width="5" stroke-linecap="round" opacity=".55"/>'


def won(sun, base, ground, near, tanks):
    line = f'M-20 {ground + 20}C300 {ground - 56} 560 {ground + 6} 960 {ground + 12}S1640 {ground - 60} 1940 {ground + 16}'
    low = f'M-20 {near - 14}C260 {near - 60} 520 {near + 30} 960 {near + 44}S1660 {near - 66} 1940 {near - 20}'
    return f'''      <rect width="1920" height="1080" fill="none"/>
      <rect width="1920" height="1080" fill="url(#dawn)"/>
      <path d="{rays(960, sun, 18, 1700)}" fill="#fff6cf" opacity=".17"/>
      <ellipse cx="960" cy="{sun}" rx="980" ry="560" fill="url(#dawn-sun)"/>
      <g transform="translate(0,{base})"><use href="#far-base"/></g>
      <g transform="translate(1960,{base - 6}) scale(-1,1)"><use href="#far-fortress"/></g>
      <rect y="{base + 300}" width="1920" height="500" fill="url(#dawn-haze)"/>
      {grass(line, 'url(#meadow-far)', '#f7e58a')}
      {grass(low, 'url(#meadow-near)', '#e4f29a')}{tufts(near + 60, near + 190, '#2f5424')}
      <rect width="1920" height="1080" fill="url(#scene-edge)"/>
      {''.join(tanks)}'''


def lost(base, ground, near, parts):
    line = f'M-20 {ground + 20}C300 {ground - 40} 560 {ground + 6} 960 {ground + 12}S1640 {ground - 50} 1940 {ground + 16}'
    low = f'M-20 {near - 14}C260 {near - 50} 520 {near + 30} 960 {near + 40}S1660 {near - 56} 1940 {near - 20}'
    rain = ''.join(f'M{x} {y}l-{w} {w * 4}' for x, y, w in ((dice.randint(0, 1960), dice.randint(-40, 1060), dice.randint(9, 20)) for _ in range(170)))
    cloud = lambda x, y, s, fill: f'<path transform="translate({x},{y}) scale({s},{-s:.2f})" d="M-260 40C-300 0 -250 -50 -196 -38C-186 -92 -96 -110 -56 -66C-26 -124 80 -120 100 -58C146 -92 226 -62 218 -10C276 -6 280 40 240 50Z" fill="{fill}"/>'
    clouds = ''.join(cloud(x, y + 12, s, '#131a24') + cloud(x, y, s, '#2b3644') + cloud(x - 16 * s, y - 16, s * .84, '#3d4b5c') for x, y, s in ((1060, -34, 1.0), (560, -46, 1.1), (150, -8, 1.3), (1330, 0, 1.1), (1800, -20, 1.4)))
    return f'''      <rect width="1920" height="1080" fill="none"/>
      <rect width="1920" height="1080" fill="url(#storm)"/>
      <g transform="translate(60,{base})"><use href="#far-fortress"/></g><rect y="{base + 360}" width="1920" height="400" fill="url(#storm-haze)"/>
      <path d="M1330 60L1268 190L1312 184L1262 286L1296 280L1234 {base + 620}L1350 262L1310 268L1372 162L1326 168L1376 60Z" fill="#fff3b8" stroke="#ffffff" stroke-width="4" stroke-linejoin="round"/><ellipse cx="1310" cy="150" rx="420" ry="260" fill="url(#flash-far)"/>
      {clouds}
      {smoke(420, base + 560, 62, .9, '#333c48', '#5a6672')}{smoke(1620, base + 640, 54, .8, '#2e3742', '#525e6a')}
      {grass(line, '#2f3238', '#7d7468')}
      {grass(low, 'url(#ash)', '#9a8d7c')}{tufts(near + 50, near + 180, '#14161a')}
      <rect width="1920" height="1080" fill="url(#scene-edge)"/>
      {''.join(parts)}
      <path d="{rain}" stroke="#a9bccd" stroke-width="3" stroke-linecap="round" opacity=".38"/>'''


def flag(x, y, k):
    return f'<g transform="translate({x},{y}) rotate(14) scale({k})"><path d="M0 0V-250" stroke="{OUTLINE}" stroke-width="18" stroke-linecap="round"/><path d="M0 0V-250" stroke="#9a7a54" stroke-width="9" stroke-linecap="round"/><path d="M6 -244C50 -262 90 -226 136 -244L122 -206L140 -178L110 -170L118 -140C80 -128 50 -158 6 -142Z" fill="#1f8f9f" stroke="{OUTLINE}" stroke-width="8" stroke-linejoin="round"/><path d="M14 -232C50 -246 84 -216 122 -230" stroke="#6fdce6" stroke-width="6" fill="none" stroke-linecap="round" opacity=".7"/></g>'


SCENES = {
    'scene-won-high': won(250, -262, 420, 452, [hero('hammer-mirrored', 250, 478, .52, True), hero('hammer', 1670, 478, .52)]),
    'scene-won': won(230, -212, 560, 640, [hero('hammer-mirrored', 290, 1000, .42, True), hero('hammer', 1630, 1000, .42)]),
    'scene-lost-high': lost(-226, 430, 462, [fire(1650, 470, .9), hero('wreck', 1640, 490, .5), fire(1600, 392, .62), smoke(1618, 330, 44, .6, '#3a434f', '#66727e'), flag(300, 540, .8), fire(150, 540, .5)]),
    'scene-lost': lost(-150, 560, 640, [hero('wreck', 1640, 1000, .45), fire(1600, 912, .56), smoke(1616, 860, 44, .6, '#3a434f', '#66727e'), flag(330, 1040, .8), fire(150, 1020, .5)]),
}

print('''<!--
  Behind the results of battles: the harbour at dawn with the player's tanks, and the same harbour in the rain. "high" ones are for the screens whose lower half is a panel.
-->
<svg xmlns="http://www.w3.org/2000/svg" xmlns:xi="http://www.w3.org/2001/XInclude" width="1920" height="1080" viewBox="0 0 1920 1080">
  <defs><xi:include href="login.svg"/></defs>
  <defs><xi:include href="hero-tanks.svg"/></defs>
  <defs>
    <linearGradient id="dawn" x1="0" y1="0" x2="0" y2=".62"><stop offset="0" stop-color="#17427e"/><stop offset=".42" stop-color="#5b7fc0"/><stop offset=".7" stop-color="#f3a27e"/><stop offset="1" stop-color="#ffd98a"/></linearGradient>
    <radialGradient id="dawn-sun"><stop offset="0" stop-color="#fffbe0"/><stop offset=".3" stop-color="#ffe48e" stop-opacity=".75"/><stop offset="1" stop-color="#ffb45a" stop-opacity="0"/></radialGradient>
    <linearGradient id="dawn-haze" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="#ffd98a" stop-opacity="0"/><stop offset=".5" stop-color="#ffd98a" stop-opacity=".55"/><stop offset="1" stop-color="#ffd98a" stop-opacity=".2"/></linearGradient>
    <linearGradient id="meadow-far" x1="0" y1="0" x2="0" y2=".5"><stop offset="0" stop-color="#8fb552"/><stop offset="1" stop-color="#4e7a3a"/></linearGradient>
    <linearGradient id="meadow-near" x1="0" y1="0" x2="0" y2=".6"><stop offset="0" stop-color="#76a544"/><stop offset="1" stop-color="#2b5230"/></linearGradient>
    <linearGradient id="storm" x1="0" y1="0" x2="0" y2=".7"><stop offset="0" stop-color="#151d2a"/><stop offset=".6" stop-color="#44546a"/><stop offset="1" stop-color="#8a7a72"/></linearGradient>
    <linearGradient id="storm-haze" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="#4a586a" stop-opacity="0"/><stop offset=".3" stop-color="#4a586a" stop-opacity=".35"/><stop offset="1" stop-color="#6e6a6c" stop-opacity=".85"/></linearGradient>
    <linearGradient id="ash" x1="0" y1="0" x2="0" y2=".6"><stop offset="0" stop-color="#4c4a48"/><stop offset="1" stop-color="#1d2026"/></linearGradient>
    <radialGradient id="flash-far"><stop offset="0" stop-color="#e8f2ff" stop-opacity=".55"/><stop offset="1" stop-color="#9ab4d8" stop-opacity="0"/></radialGradient>
    <radialGradient id="blaze-far"><stop offset="0" stop-color="#ffb04a" stop-opacity=".6"/><stop offset="1" stop-color="#ff6a1a" stop-opacity="0"/></radialGradient>
    <radialGradient id="scene-edge" cx=".5" cy=".45" r=".8"><stop offset=".55" stop-color="#020812" stop-opacity="0"/><stop offset="1" stop-color="#020812" stop-opacity=".6"/></radialGradient>''')
for name, text in SCENES.items():
    print(f'    <g id="{name}">\n{text}\n    </g>')
print(f'''    <!-- A firework, which the game tints. -->
    <g id="burst">
      <rect width="280" height="280" fill="none"/>
      {burst(140, 136, 116, '#d2d2d2', '#ffffff')}
    </g>''')
print('  </defs>\n  <use href="#scene-won-high"/>\n</svg>')
