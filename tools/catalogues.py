#!/usr/bin/env python3
"""Writes the translation catalogues (GNU MO) of a language.

    catalogues.py assets/texts/texts.inc assets/texts/vi_VN build/app/res/vi_VN

assets/texts/README.md tells how the texts are written."""

import pathlib
import re
import struct
import sys


def plain(text):
    text = text[1:-1] if text[:1] == text[-1:] == '"' else text
    return text.replace('\\n', '\n')


def read_translations(path, found):
    """Adds the translations of a text file, by their sources. Each source has one, wherever it is used."""
    for number, line in enumerate(path.read_text(encoding='utf-8').splitlines(), 1):
        if not line or line.startswith('#'):
            continue
        source, equals, translation = line.partition(' = ')
        if not equals or found.setdefault(plain(source), plain(translation)) != plain(translation):
            sys.exit(f'{path}:{number}: no translation, or a second one: {line}')


def catalogue(texts):
    """Head, table of sources, table of translations, texts. Each text ends with a zero that its length leaves out."""
    head = 7 * 4
    pairs = sorted((source.encode(), translation.encode()) for source, translation in texts.items())
    tables, content = [b'', b''], b''
    for pair in pairs:
        for table, text in enumerate(pair):
            tables[table] += struct.pack('<II', len(text), head + 16 * len(pairs) + len(content))
            content += text + b'\0'
    return struct.pack('<7I', 0x950412de, 0, len(pairs), head, head + 8 * len(pairs), 0, head + 16 * len(pairs)) \
        + b''.join(tables) + content


def main(sources, language, folder):
    language, folder = pathlib.Path(language), pathlib.Path(folder)
    notes = f'Content-Type: text/plain; charset=UTF-8\nLanguage: {language.name}\n'
    catalogues = {name: {'': notes} for name in ('data_a', 'data_b', 'data_c', 'data_d', 'game', 'ui')}

    names = re.findall(r'^TEXT\((\w+), "(.*)"\)$', pathlib.Path(sources).read_text(encoding='utf-8'), re.MULTILINE)
    labels = {plain(source) for name, source in names if name.startswith(('CONTROL_TEXT', 'UI_'))}
    translations = {}
    read_translations(language / 'game.txt', translations)
    own = set(translations)
    for path in sorted(language.glob('*.txt')):
        read_translations(path, translations)
    for number, (source, translation) in enumerate(translations.items()):
        name = f'data_{"abcd"[number % 4]}' if source not in own else 'ui' if source in labels else 'game'
        catalogues[name][source] = translation

    folder.mkdir(parents=True, exist_ok=True)
    for name, texts in catalogues.items():
        (folder / f'{name}.mo').write_bytes(catalogue(texts))


if __name__ == '__main__':
    main(*sys.argv[1:])
