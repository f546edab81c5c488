#!/usr/bin/env python3
"""Draws the pictures of one sheet of the game: SHEET.atf holds them all, SHEET.xml tells their names and places.

    draw_sheet.py LIST NAME SHEET DEPFILE

LIST is sheets.txt, whose head tells how a sheet is described. NAME is one of its sheets.
"""
import copy
import re
import sys
import xml.etree.ElementTree as xml
from pathlib import Path

import draw
from painter import paint

SVG = '{http://www.w3.org/2000/svg}'
xml.register_namespace('', SVG.strip('{}'))


def lines_of(path, name):
    """The lines of one sheet, its head first, and those with <1..9> once for each number."""
    current = None
    for line in Path(path).read_text().splitlines():
        words = line.split('#')[0] if line.startswith('#') else line
        if words.startswith('sheet '):
            current = words.split()[1]
            if current == name:
                yield words.split()[2:]
        elif words.strip() and current == name:
            numbers = re.search(r'<(\d+)\.\.(\d+)>', words)
            for number in range(int(numbers[1]), int(numbers[2]) + 1) if numbers else [0]:
                yield re.sub(r'<\d+\.\.\d+>', lambda found: f'{number:0{len(found[0].split("..")[1]) - 1}}', words).split()


class Drawing:
    """An SVG sheet whose groups can be drawn turned, in several frames and in other paints."""

    def __init__(self, path, files):
        self.path = path
        self.text = draw.load(path, files)
        drawing = xml.fromstring(self.text)
        self.groups = {group.get('id'): group for group in drawing.iter(SVG + 'g') if group.get('id')}
        # What the groups use: paints, patterns, single shapes, styles.
        self.shared = ''.join(xml.tostring(each, encoding='unicode') for each in drawing.iter()
                              if each.tag == SVG + 'style' or each.get('id') and each.tag != SVG + 'g')

    def filled(self, name, moving=True):
        """The group with what it uses in the place of each use: only so do the slopes know how they are turned."""
        group = copy.deepcopy(self.groups[name])
        for parent in list(group.iter()):
            for index, child in enumerate(list(parent)):
                target = child.get('href', '')[1:]
                if child.tag == SVG + 'use' and target in self.groups:
                    parent[index] = xml.Element(SVG + 'g', {key: child.get(key) for key in child.keys() if key != 'href'})
                    parent[index].append(self.filled(target, moving))
        for each in group.iter():
            each.attrib.pop('id', None)
            if not moving:
                each.attrib.pop('data-frames', None)
        return group

    def pictures(self, name, group, options):
        """The name, frame, size and SVG of each picture that a line of the list stands for."""
        x, y, width, height = draw.frame(self.path, self.text, group)
        size, turns, paints = [width, height], [0], {}
        filled = self.filled(group)
        for option in options:
            if option == 'turned':
                turns = range(8)
            elif option == 'still':
                filled = self.filled(group, moving=False)
            elif option == 'foe':
                paints.update([draw.FOE])
            elif '=' in option:
                paint, other = option.split('=')
                paints[f'url(#{paint}-'] = f'url(#{other}-'
            else:
                size = [int(number) for number in option.split('x')]
        count = max(len(each.get('data-frames', '').split('|')) for each in filled.iter())
        for turn in turns:
            for frame in range(count):
                picture = copy.deepcopy(filled)
                for parent in picture.iter():
                    for each in list(parent):
                        if each.get('class') == 'shadow':
                            each.set('transform', f'rotate({-45 * turn}) {each.get("transform")} rotate({45 * turn})')
                        places = each.attrib.pop('data-frames', '').split('|')
                        place = places[frame % len(places)]
                        if place == '-':
                            parent.remove(each)
                        elif place:
                            each.set('transform', place)
                text = xml.tostring(picture, encoding='unicode')
                for paint, other in paints.items():
                    text = text.replace(paint, other)
                full = name + (f'_{turn:02}' if len(turns) > 1 else '') + (f'_{frame:0{len(str(count - 1))}}' if count > 1 else '')
                yield full, (x, y, width, height), size, f'<g class="r{turn}" transform="rotate({45 * turn})">{text}</g>'


def main(path, name, sheet, depfile):
    files, drawings, pictures = [Path(path).resolve()], {}, {}
    (density, *_), *lines = [line or [1] for line in lines_of(path, name)]
    density = float(density)
    for picture, source, *options in lines:
        file, group = source.split('#')
        if file not in drawings:
            drawings[file] = Drawing(Path(path).resolve().parent / f'{file}.svg', files)
        for full, frame, size, text in drawings[file].pictures(picture, group, options):
            pictures[full] = frame, [round(length * density) for length in size], text
    places, width, height = draw.place({full: size for full, (_, size, _) in pictures.items()})
    defined = ''.join(drawing.shared for drawing in drawings.values())
    windows = [(*places[full], *size, frame, text) for full, (frame, size, text) in pictures.items()]
    description = ''.join(
        f'    <picture name="{full}" x="{places[full][0]}" y="{places[full][1]}" width="{w}" height="{h}"/>\n'
        for full, (_, (w, h), _) in pictures.items())
    for file in sheet, depfile:
        Path(file).parent.mkdir(parents=True, exist_ok=True)
    Path(f'{sheet}.atf').write_bytes(paint(width, height, defined, windows))
    Path(f'{sheet}.xml').write_text(f'<sheet density="{density:g}">\n{description}</sheet>\n')
    Path(depfile).write_text(f'{sheet}.atf: {" ".join(map(str, files))}\n')


if __name__ == '__main__':
    main(*sys.argv[1:])
