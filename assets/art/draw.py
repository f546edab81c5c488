#!/usr/bin/env python3
"""Draws one group of an SVG sheet into a picture file.

    draw.py SHEET GROUP PICTURE DEPFILE [WIDTHxHEIGHT] [PAINT=OTHER...] [density PIXELS]
            [stretch LEFT TOP RIGHT BOTTOM [repeat]]

A group begins with an empty rectangle, <rect width="88" height="88" fill="none"/>: that is the picture's frame, and
what lies outside is cut off. PAINT=OTHER draws it in other colours: each paint named PAINT-something becomes
OTHER-something. With a density, it has so many pixels for each unit: it stays sharp where it is shown enlarged. That
and the edges of a picture that stretches are written into the file, as texts.
DEPFILE tells the build which files the sheet includes.
(rsvg-convert can lift out a group by itself, but loses its translucent parts when it stands far from the corner.)
"""
import math
import re
import struct
import subprocess
import sys
import zlib
from pathlib import Path

FRAME = r'id="{}"[^>]*>\s*<rect((?: (?:x|y|width|height)="[-\d.]+")+) fill="none"/>'


def read(sheet, files):
    """The sheet's text with everything that it includes."""
    files.append(sheet)
    return re.sub(r'<xi:include href="([^"]+)"/>', lambda found: read(sheet.parent / found[1], files), sheet.read_text())


def load(sheet, files):
    """The same; stops the build when the sheet uses what is not there, since that would only be left out."""
    text = read(sheet, files)
    used = {group or paint for group, paint in re.findall(r'href="#([^"]+)"|url\(#([^)]+)\)', text)}
    missing = used - set(re.findall(r'\bid="([^"]+)"', text))
    if missing:
        sys.exit(f'{sheet} uses what it does not have: {", ".join(sorted(missing))}')
    return text


def with_text(png, name, text):
    """The same PNG with a text, which comes right after its head."""
    head = 33
    chunk = b'tEXt' + name.encode() + b'\0' + text.encode()
    return png[:head] + struct.pack('>I', len(chunk) - 4) + chunk + struct.pack('>I', zlib.crc32(chunk)) + png[head:]


def frame(sheet, text, group):
    """The frame of a group: x, y, width, height."""
    found = re.search(FRAME.format(re.escape(group)), text)
    if not found:
        sys.exit(f'{sheet}: no group "{group}" that begins with an empty rectangle')
    values = dict(re.findall(r'(\w+)="([-\d.]+)"', found[1]))
    return [float(values.get(name, 0)) for name in ('x', 'y', 'width', 'height')]


def place(sizes):
    """Puts pictures on a sheet, the highest first, each as high up as it finds room beneath those that are there:
    where each of them lies, and how large the sheet is."""
    widest, gap = 2048, 4
    skyline = [0] * (widest // gap)  # where free room begins, by columns of the gap's width
    places, width, height = {}, 0, 0
    for name, (w, h) in sorted(sizes.items(), key=lambda item: -item[1][1]):
        columns = math.ceil((w + gap) / gap)
        y, column = min((max(skyline[i:i + columns]), i) for i in range(max(len(skyline) - columns, 0) + 1))
        skyline[column:column + columns] = [y + math.ceil((h + gap) / gap) * gap] * columns
        places[name] = (column * gap, y)
        width, height = max(width, column * gap + w), max(height, y + h)
    return places, width, height


def main(sheet, group, picture, depfile, *options):
    files = []
    text = load(Path(sheet).resolve(), files)
    x, y, width, height = frame(sheet, text, group)
    box = f'{x:g} {y:g} {width:g} {height:g}'
    options, density = list(options), None
    while options and options[0] != 'stretch':
        option = options.pop(0)
        if option == 'density':
            density = options.pop(0)
        elif '=' in option:
            paint, other = option.split('=')
            text = text.replace(f'url(#{paint}-', f'url(#{other}-')
        else:
            width, height = option.split('x')
    pixels = [float(length) * float(density or 1) for length in (width, height)]
    page = (f'<svg xmlns="http://www.w3.org/2000/svg" width="{pixels[0]:g}" height="{pixels[1]:g}" viewBox="{box}"'
            f' preserveAspectRatio="none" font-family="WenQuanYi Micro Hei"><defs>{text}</defs><use href="#{group}"/></svg>')
    for file in picture, depfile:
        Path(file).parent.mkdir(parents=True, exist_ok=True)
    png = subprocess.run(['rsvg-convert'], input=page.encode(), stdout=subprocess.PIPE, check=True).stdout
    if density:
        png = with_text(png, 'density', density)
    if options:
        png = with_text(png, options[0], ' '.join(options[1:]))
    Path(picture).write_bytes(png)
    Path(depfile).write_text(f'{picture}: {" ".join(map(str, files))}\n')


if __name__ == '__main__':
    main(*sys.argv[1:])
