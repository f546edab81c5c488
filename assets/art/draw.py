#!/usr/bin/env python3
"""Draws groups of an SVG sheet into picture files.

    draw.py SHEET LIST FOLDER DEPFILE

LIST holds the lines of pictures.txt about this sheet: its head tells how they are written.

A group begins with an empty rectangle, <rect width="88" height="88" fill="none"/>: that is the picture's frame, and
what lies outside is cut off. With a density, a picture has so many pixels for each unit: it stays sharp where it is
shown enlarged. That and the edges of a picture that stretches are written into the file, as texts.
DEPFILE tells the build which files the sheet includes.
"""
import math
import re
import struct
import subprocess
import sys
import zlib
from pathlib import Path

from painter import paint

FRAME = r'id="{}"[^>]*>\s*<rect((?: (?:x|y|width|height)="[-\d.]+")+) fill="none"/>'
FOE = '#2ea8ff', '#ff4430'  # the marks of a tank: the player's side, and the enemy's


def read(sheet, files):
    """The sheet's text with everything that it includes. Sheets that are computed have a program in their place."""
    program = sheet.parent / 'computed' / f'{sheet.stem}.py'
    if program.exists():
        files.append(program)
        text = subprocess.run([sys.executable, program], check=True, stdout=subprocess.PIPE, encoding='utf-8').stdout
    else:
        files.append(sheet)
        text = sheet.read_text()
    return re.sub(r'<xi:include href="([^"]+)"/>', lambda found: read(sheet.parent / found[1], files), text)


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


def draw(sheet, text, group, options):
    """The picture of a group, as a PNG file."""
    box, options, density = frame(sheet, text, group), list(options), None
    width, height = box[2:]
    while options and options[0] != 'stretch':
        option = options.pop(0)
        if option == 'density':
            density = options.pop(0)
        elif option == 'foe':
            text = text.replace(*FOE)
        elif '=' in option:
            name, other = option.split('=')
            text = text.replace(f'url(#{name}-', f'url(#{other}-')
        else:
            width, height = map(float, option.split('x'))
    width, height = width * float(density or 1), height * float(density or 1)
    png = paint(round(width), round(height), text, [(0, 0, width, height, box, f'<use href="#{group}"/>')])
    if density:
        png = with_text(png, 'density', density)
    return with_text(png, options[0], ' '.join(options[1:])) if options else png


def main(sheet, pictures, folder, depfile):
    files = []
    text = load(Path(sheet).resolve(), files)
    lines = [line.split() for line in Path(pictures).read_text().splitlines()]
    for path, source, *options in lines:
        picture = Path(folder, path)
        picture.parent.mkdir(parents=True, exist_ok=True)
        picture.write_bytes(draw(sheet, text, source.split('#')[1], options))
    Path(depfile).write_text(f'{Path(folder, lines[0][0])}: {" ".join(map(str, files))}\n')


if __name__ == '__main__':
    main(*sys.argv[1:])
