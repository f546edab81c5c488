#!/usr/bin/env python3
"""Makes what the resource server hands out from the application package: the packs, in both qualities, with the lists
that tell of them, and the files that every start asks for.
    packs.py build/app/res build/server VERSION

A map or tank that isn't needed in the first hours has a pack of its own, with the files that nothing earlier names. All
else is in a few large packs. Nothing happens when no file has changed."""

import pathlib
import shutil
import struct
import sys
import xml.etree.ElementTree as xml
import zlib

# As in src/resources/update/ResourceCheckDefine.cpp.
FIRST = {
    'map': {100, 2011, 2012, 2013, 2014, 2015, 116, 202, 205, 203, 206,
            52011, 52012, 52013, 52014, 52015, 5116, 5202, 5205, 5203, 5206},
    'tank': {100003, 100008, 100010, 100016, 100001, 100004, 100006, 100007, 100005},
}
TABLES = {'map': ('MapTemplate_table.xml', 'nMapId'), 'tank': ('TankBaseTemplate_table.xml', 'nTankId')}


def extension_packs(resources, files):
    """The packs of the extension, and in which of them a file lies that only its maps and tanks name."""
    by_stem = {}
    for file in files:
        by_stem.setdefault(file.stem, []).append(file)
    users, packs = {}, []
    for kind, (table, key) in TABLES.items():
        for row in xml.parse(resources / 'zh_CN/xml' / table).iter('row'):
            number = int(row.findtext(key))
            pack = '' if number in FIRST[kind] else f'{kind}{number}'
            if pack:
                packs.append(pack)
            names = {name for cell in row for name in (cell.text or '').replace(',', '|').split('|') if name}
            for file in {file for name in names for file in by_stem.get(pathlib.Path(name).stem, [])}:
                users.setdefault(file, set()).add(pack)
    return packs, {file: min(names) for file, names in users.items() if '' not in names}


def entry(path, content):
    return struct.pack('>H', len(path.encode())) + path.encode() + struct.pack('>I', len(content)) + content


def pack_of(resources, files):
    return b''.join(entry(str(file.relative_to(resources)), file.read_bytes()) for file in sorted(files))


def settings(path, entries):
    path.write_text(f'<root><list><entries>{"".join(entries)}</entries></list></root>\n', encoding='utf-8')


def main(resources, server, version):
    resources, server = pathlib.Path(resources), pathlib.Path(server)
    stamp = server / 'res/resConfig.cub'  # written last
    files = [file for file in resources.glob('*/**/*') if file.is_file()]
    if stamp.exists() and max(file.stat().st_mtime for file in [*files, pathlib.Path(__file__)]) < stamp.stat().st_mtime:
        return

    files = [file for file in files if file.is_relative_to(resources / 'zh_CN') and file.parent.name != 'xml']
    names, homes = extension_packs(resources, files)
    packs = {name: [] for name in ['resPublic', 'mapPublic', 'tankPublic', 'tankAndMapPublic', *names]}
    for file in files:
        common = {'map': 'mapPublic', 'tank': 'tankPublic'}.get(file.relative_to(resources / 'zh_CN').parts[0], 'resPublic')
        packs[homes.get(file, common)].append(file)

    # Clients take an empty pack for a missing one: what has no file of its own brings its name.
    contents = {name: pack_of(resources, files) or entry(f'zh_CN/packs/{name}', b'-') for name, files in packs.items()}
    sizes = [f'<pack><key>{name}</key><value>{len(content)}</value><crc32>{zlib.crc32(content):x}</crc32></pack>'
             for name, content in contents.items()]
    for quality in ('HD', 'LOW'):
        folder = server / quality / 'InstallPacker'
        shutil.rmtree(folder, ignore_errors=True)
        folder.mkdir(parents=True)
        for name, content in contents.items():
            (folder / name).write_bytes(content)
        settings(folder / 'packSizeInfo.xml', sizes)
        settings(server / quality / 'updateList.cub', [f'<update folderName="first" version="{version}" size="0"/>'])

    shutil.copytree(resources / 'vi_VN', server / 'res/mo', dirs_exist_ok=True)
    settings(stamp, [f'<moVersion>{version}</moVersion>', '<xmlPack>tables.dat</xmlPack>'])


if __name__ == '__main__':
    main(*sys.argv[1:])
