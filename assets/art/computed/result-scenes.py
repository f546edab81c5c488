#!/usr/bin/env python3
"""Draws what the results of battles stand on: the harbour at dawn with two of the player's tanks, and the same
harbour in the rain with a wreck. The "high" ones are for screens whose lower half is a panel.

    result-scenes.py > result-scenes.svg

SCENES, near the end, are the land, which fills any screen. THINGS stand on it in pictures of their own, so that
they keep their shape.
"""
from math import cos, pi, sin
from random import Random

OUTLINE = '#081521'
dice = Random(7)  # another number moves drops, rain and grass


# ---- things

def hero(name, x, y, scale, flip=False):
    """A tank that stands at a point."""
    side = -1 if flip else 1
    return (f'<g transform="translate({x - 500 * scale * side:.0f},{y - 560 * scale:.0f}) scale({scale * side},{scale})">'
            f'<use href="#hero-{name}"/></g>')


def flag(x, y, scale):
    return f'<use href="#torn-flag" transform="translate({x},{y}) rotate(14) scale({scale})"/>'


def fire(x, y, size):
    return f'<use href="#small-fire" transform="translate({x},{y}) scale({size})"/>'


def smoke(x, y, size, lean, dark, light):
    """A column that widens as it rises, each puff lit from the left."""
    puffs = []
    for s in range(9):
        rise = s / 8
        aside = lean * rise * rise * size * 2.4 + size * (.16 if s % 2 else -.16)
        puffs.append((x + aside, y - size * 3.1 * rise, size * (.2 + .62 * rise)))
    text = [f'<circle cx="{a:.0f}" cy="{b:.0f}" r="{r + 5:.0f}" fill="#10151d" opacity=".9"/>' for a, b, r in puffs]
    text += [f'<circle cx="{a:.0f}" cy="{b:.0f}" r="{r:.0f}" fill="{dark}"/>' for a, b, r in puffs]
    text += [f'<path d="M{a - r * .94:.0f} {b + r * .1:.0f}A{r:.0f} {r:.0f} 0 0 1 {a + r * .3:.0f} {b - r * .9:.0f}'
             f'A{r * 1.3:.0f} {r * 1.3:.0f} 0 0 0 {a - r * .94:.0f} {b + r * .1:.0f}Z" fill="{light}" opacity=".8"/>'
             for a, b, r in puffs]
    return ''.join(text)


def burst(x, y, size, colour, light):
    """A firework: drops that fly outwards and fade towards the middle."""
    text = [f'<circle cx="{x}" cy="{y}" r="{size * 1.15:.0f}" fill="{colour}" opacity=".10"/>'
            f'<circle cx="{x}" cy="{y}" r="{size * .62:.0f}" fill="{light}" opacity=".12"/>']
    rings = (18, .42, 1, 5.5), (12, .2, .56, 4)  # how many drops, where they begin and end, how wide they are
    for ring, (count, begin, end, width) in enumerate(rings):
        for s in range(count):
            t = 2 * pi * (s + ring * .5) / count + dice.uniform(-.05, .05)
            far, near = size * end * dice.uniform(.9, 1.05), size * begin
            tip_x, tip_y = x + far * cos(t), y + far * sin(t) + far * far / size * .10
            side_x, side_y = -sin(t) * width, cos(t) * width
            text.append(f'<path d="M{x + near * cos(t):.0f} {y + near * sin(t):.0f}'
                        f'L{tip_x + side_x:.0f} {tip_y + side_y:.0f}L{tip_x - side_x:.0f} {tip_y - side_y:.0f}Z"'
                        f' fill="{colour}" opacity=".75"/>'
                        f'<circle cx="{tip_x:.0f}" cy="{tip_y:.0f}" r="{width * 1.25:.1f}" fill="{light}"/>')
    return ''.join(text)


# ---- the land

def hill(line, fill, edge):
    return (f'<path d="{line}V1100H-20Z" fill="{fill}" stroke="{OUTLINE}" stroke-width="7"/>'
            f'<path d="{line}" transform="translate(0,8)" fill="none" stroke="{edge}" stroke-width="9" opacity=".75"/>')


def far_hill(y, sides, fill, edge):
    """`sides`: how much it rises on the left and on the right."""
    return hill(f'M-20 {y + 20}C300 {y - sides[0]} 560 {y + 6} 960 {y + 12}S1640 {y - sides[1]} 1940 {y + 16}', fill, edge)


def near_hill(y, sides, hollow, fill, edge):
    return hill(f'M-20 {y - 14}C260 {y - sides[0]} 520 {y + 30} 960 {y + hollow}S1660 {y - sides[1]} 1940 {y - 20}',
                fill, edge)


def tufts(top, colour):
    """Grass in the 130 below."""
    places = [(dice.randint(20, 1900), dice.randint(top, top + 130)) for _ in range(26)]
    blades = ''.join(f'M{x} {y}q-4 -16 -12 -22M{x} {y}q0 -18 2 -28M{x} {y}q5 -14 13 -20' for x, y in places)
    return f'<path d="{blades}" fill="none" stroke="{colour}" stroke-width="5" stroke-linecap="round" opacity=".55"/>'


# ---- the weather

def rays(x, y, count, far):
    wedge, text = pi / count, ''
    for s in range(count):
        t = 2 * pi * s / count + .05
        text += (f'M{x} {y}L{x + far * cos(t):.0f} {y + far * sin(t):.0f}'
                 f'L{x + far * cos(t + wedge):.0f} {y + far * sin(t + wedge):.0f}Z')
    return f'<path d="{text}" fill="#fff6cf" opacity=".17"/>'


def cloud(x, y, size):
    """Three layers, the lightest in front."""
    layers = (x, y + 12, size, '#131a24'), (x, y, size, '#2b3644'), (x - 16 * size, y - 16, size * .84, '#3d4b5c')
    return ''.join(f'<use href="#storm-cloud" transform="translate({a},{b}) scale({s},{-s:.2f})" fill="{fill}"/>'
                   for a, b, s, fill in layers)


def rain():
    drops = [(dice.randint(0, 1960), dice.randint(-40, 1060), dice.randint(9, 20)) for _ in range(170)]
    lines = ''.join(f'M{x} {y}l-{w} {w * 4}' for x, y, w in drops)
    return f'<path d="{lines}" stroke="#a9bccd" stroke-width="3" stroke-linecap="round" opacity=".38"/>'


# ---- the scenes: where the harbour's upper edge lies, where the hills begin, and what stands on them

def won(sun, harbour, far, near):
    return f'''
      <rect width="1920" height="1080" fill="none"/>
      <rect width="1920" height="1080" fill="url(#dawn)"/>
      {rays(960, sun, 18, 1700)}
      <ellipse cx="960" cy="{sun}" rx="980" ry="560" fill="url(#dawn-sun)"/>
      <g transform="translate(0,{harbour})"><use href="#far-base"/></g>
      <g transform="translate(1960,{harbour - 6}) scale(-1,1)"><use href="#far-fortress"/></g>
      <rect y="{harbour + 300}" width="1920" height="500" fill="url(#dawn-haze)"/>
      {far_hill(far, (56, 60), 'url(#meadow-far)', '#f7e58a')}
      {near_hill(near, (60, 66), 44, 'url(#meadow-near)', '#e4f29a')}
      {tufts(near + 60, '#2f5424')}
      <rect width="1920" height="1080" fill="url(#scene-edge)"/>'''


def lost(harbour, far, near):
    clouds = (1060, -34, 1.0), (560, -46, 1.1), (150, -8, 1.3), (1330, 0, 1.1), (1800, -20, 1.4)
    falling = rain()
    return f'''
      <rect width="1920" height="1080" fill="none"/>
      <rect width="1920" height="1080" fill="url(#storm)"/>
      <g transform="translate(60,{harbour})"><use href="#far-fortress"/></g>
      <rect y="{harbour + 360}" width="1920" height="400" fill="url(#storm-haze)"/>
      <path d="M1330 60L1268 190L1312 184L1262 286L1296 280L1234 {harbour + 620}L1350 262L1310 268L1372 162L1326 168L1376 60Z"
            fill="#fff3b8" stroke="#ffffff" stroke-width="4" stroke-linejoin="round"/>
      <ellipse cx="1310" cy="150" rx="420" ry="260" fill="url(#flash-far)"/>
      {''.join(cloud(*each) for each in clouds)}
      {smoke(420, harbour + 560, 62, .9, '#333c48', '#5a6672')}
      {smoke(1620, harbour + 640, 54, .8, '#2e3742', '#525e6a')}
      {far_hill(far, (40, 50), '#2f3238', '#7d7468')}
      {near_hill(near, (50, 56), 40, 'url(#ash)', '#9a8d7c')}
      {tufts(near + 50, '#14161a')}
      <rect width="1920" height="1080" fill="url(#scene-edge)"/>
      {falling}'''


def picture(width, height, *things):
    return f'''
      <rect width="{width}" height="{height}" fill="none"/>
      {''.join(things)}'''


SCENES = {
    'scene-won-high': won(250, -262, 420, 452),
    'scene-won': won(230, -212, 560, 640),
    'scene-lost-high': lost(-226, 430, 462),
    'scene-lost': lost(-150, 560, 640),
}
THINGS = {
    'won-left': picture(420, 400, hero('hammer-mirrored', 210, 270, .52, flip=True)),
    'won-right': picture(420, 400, hero('hammer', 210, 270, .52)),
    'lost-left': picture(420, 320, flag(240, 220, .8), fire(90, 220, .5)),
    'lost-right': picture(
        420, 460, fire(220, 320, .9), hero('wreck', 210, 340, .5), fire(170, 242, .62),
        smoke(188, 180, 44, .6, '#3a434f', '#66727e')),
}

FLAME = 'M0 0C-40 0 -52 -30 -36 -56C-30 -42 -22 -40 -20 -46C-24 -78 0 -92 4 -122C28 -96 20 -76 30 -62C36 -68 36 -76 34 -82C58 -54 50 0 0 0Z'
PAINTS = '''
    <linearGradient id="dawn" x2="0" y2=".62">
      <stop offset="0" stop-color="#17427e"/><stop offset=".42" stop-color="#5b7fc0"/>
      <stop offset=".7" stop-color="#f3a27e"/><stop offset="1" stop-color="#ffd98a"/>
    </linearGradient>
    <radialGradient id="dawn-sun">
      <stop offset="0" stop-color="#fffbe0"/><stop offset=".3" stop-color="#ffe48e" stop-opacity=".75"/>
      <stop offset="1" stop-color="#ffb45a" stop-opacity="0"/>
    </radialGradient>
    <linearGradient id="dawn-haze" x2="0" y2="1">
      <stop offset="0" stop-color="#ffd98a" stop-opacity="0"/><stop offset=".5" stop-color="#ffd98a" stop-opacity=".55"/>
      <stop offset="1" stop-color="#ffd98a" stop-opacity=".2"/>
    </linearGradient>
    <linearGradient id="meadow-far" x2="0" y2=".5">
      <stop offset="0" stop-color="#8fb552"/><stop offset="1" stop-color="#4e7a3a"/>
    </linearGradient>
    <linearGradient id="meadow-near" x2="0" y2=".6">
      <stop offset="0" stop-color="#76a544"/><stop offset="1" stop-color="#2b5230"/>
    </linearGradient>
    <linearGradient id="storm" x2="0" y2=".7">
      <stop offset="0" stop-color="#151d2a"/><stop offset=".6" stop-color="#44546a"/><stop offset="1" stop-color="#8a7a72"/>
    </linearGradient>
    <linearGradient id="storm-haze" x2="0" y2="1">
      <stop offset="0" stop-color="#4a586a" stop-opacity="0"/><stop offset=".3" stop-color="#4a586a" stop-opacity=".35"/>
      <stop offset="1" stop-color="#6e6a6c" stop-opacity=".85"/>
    </linearGradient>
    <linearGradient id="ash" x2="0" y2=".6">
      <stop offset="0" stop-color="#4c4a48"/><stop offset="1" stop-color="#1d2026"/>
    </linearGradient>
    <radialGradient id="flash-far">
      <stop offset="0" stop-color="#e8f2ff" stop-opacity=".55"/><stop offset="1" stop-color="#9ab4d8" stop-opacity="0"/>
    </radialGradient>
    <radialGradient id="blaze-far">
      <stop offset="0" stop-color="#ffb04a" stop-opacity=".6"/><stop offset="1" stop-color="#ff6a1a" stop-opacity="0"/>
    </radialGradient>
    <radialGradient id="scene-edge" cx=".5" cy=".45" r=".8">
      <stop offset=".55" stop-color="#020812" stop-opacity="0"/><stop offset="1" stop-color="#020812" stop-opacity=".6"/>
    </radialGradient>'''
SHAPES = f'''
    <g id="small-fire">
      <circle cy="-50" r="190" fill="url(#blaze-far)"/>
      <path d="{FLAME}" fill="#e8451a" stroke="{OUTLINE}" stroke-width="7" stroke-linejoin="round"/>
      <path d="{FLAME}" transform="scale(.72)" fill="#ff9a22"/><path d="{FLAME}" transform="scale(.42)" fill="#ffe27a"/>
    </g>
    <g id="torn-flag">
      <path d="M0 0V-250" stroke="{OUTLINE}" stroke-width="18" stroke-linecap="round"/>
      <path d="M0 0V-250" stroke="#9a7a54" stroke-width="9" stroke-linecap="round"/>
      <path d="M6 -244C50 -262 90 -226 136 -244L122 -206L140 -178L110 -170L118 -140C80 -128 50 -158 6 -142Z" fill="#1f8f9f"
            stroke="{OUTLINE}" stroke-width="8" stroke-linejoin="round"/>
      <path d="M14 -232C50 -246 84 -216 122 -230" stroke="#6fdce6" stroke-width="6" fill="none" stroke-linecap="round" opacity=".7"/>
    </g>
    <path id="storm-cloud" d="M-260 40C-300 0 -250 -50 -196 -38C-186 -92 -96 -110 -56 -66C-26 -124 80 -120 100 -58C146 -92 226 -62 218 -10C276 -6 280 40 240 50Z"/>'''
GROUPS = '\n'.join(f'    <g id="{name}">{scene}\n    </g>' for name, scene in (SCENES | THINGS).items())

print(f'''<svg xmlns="http://www.w3.org/2000/svg" xmlns:xi="http://www.w3.org/2001/XInclude" width="1920" height="1080" viewBox="0 0 1920 1080">
  <defs><xi:include href="login.svg"/></defs>
  <defs><xi:include href="hero-tanks.svg"/></defs>
  <defs>{PAINTS}{SHAPES}
{GROUPS}
    <!-- A firework, which the game tints. -->
    <g id="burst">
      <rect width="280" height="280" fill="none"/>
      {burst(140, 136, 116, '#d2d2d2', '#ffffff')}
    </g>
  </defs>
  <use href="#scene-won-high"/>
</svg>''')
