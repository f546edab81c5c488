#!/usr/bin/env python3
"""Makes what the resource server hands out from the application package: the packs, in both qualities, with the lists
that tell of them, the updates since the first time, the game tables and the translations.

    packs.py build/app/res build/server pack_sheet

A map or tank that isn't needed in the first hours has a pack of its own, with the files that nothing earlier names. All
else is in a few large packs. When files have changed since the last time, a new version brings them to those who have
installed an older one. Nothing happens when no file has come, changed or gone."""

import json
import pathlib
import shutil
import struct
import subprocess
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

# Battles draw these twice as large in the low quality, from sheets of half the size.
HALVED_IN_LOW = 'tank/body/*', 'tank/bullet.*', 'icon/scene/sceneItem.*'

# There is an update from the start, so that everybody can see one arrive: it brings these files, and takes one away.
FIRST_UPDATE = 'zh_CN/UI/ui_1920x1080/loading/'
FIRST_DELETED = 'zh_CN/packs/tankAndMapPublic'


def extension_packs(resources, files):
    """The packs of the extension with all those that each needs beside itself, and in which of them a file lies that
    only its maps and tanks name."""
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
    homes = {file: min(names) for file, names in users.items() if '' not in names}
    needs = {pack: sorted({home for file, home in homes.items() if pack in users[file]} | {pack}) for pack in packs}
    return needs, homes


def files_of_packs(resources):
    """The paths of the files in each pack, and which packs those of the extension need."""
    files = [file for file in resources.glob('zh_CN/**/*') if file.is_file() and file.parent.name != 'xml']
    needs, homes = extension_packs(resources, files)
    packs = {name: [] for name in ['resPublic', 'mapPublic', 'tankPublic', 'tankAndMapPublic', *needs]}
    for file in sorted(files):
        path = file.relative_to(resources)
        common = {'map': 'mapPublic', 'tank': 'tankPublic'}.get(path.parts[1], 'resPublic')
        packs[homes.get(file, common)].append(str(path))
    return packs, needs


def halved_files(resources, pack_sheet, folder):
    """The sheets that are smaller in the low quality, by path."""
    sheets = {file.with_suffix('') for pattern in HALVED_IN_LOW for file in (resources / 'zh_CN').glob(pattern + '.atf')}
    contents = {}
    for sheet in sheets:
        half = folder / sheet.relative_to(resources)
        subprocess.run([pack_sheet, half, '--half', sheet], check=True)
        for suffix in '.atf', '.xml':
            contents[f'{sheet.relative_to(resources)}{suffix}'] = pathlib.Path(f'{half}{suffix}').read_bytes()
    return contents


def pack_of(contents):
    entries = ((path.encode(), content) for path, content in contents.items())
    pack = b''.join(struct.pack('>H', len(path)) + path + struct.pack('>I', len(content)) + content
                    for path, content in entries)
    # Clients take a pack of either length for a missing one: they would leave out an update that only deletes.
    return pack if len(pack) not in (0, 330) else pack_of(contents | {'zh_CN/packs/filler': b'-'})


def write_list(path, entries):
    path.parent.mkdir(parents=True, exist_ok=True)
    path.write_text(f'<root><list><entries>{"".join(entries)}</entries></list></root>\n', encoding='utf-8')


def write_install_packs(folder, packs, contents):
    shutil.rmtree(folder, ignore_errors=True)
    folder.mkdir(parents=True)
    sizes = []
    for name, paths in packs.items():
        # Clients take an empty pack for a missing one: what has no file of its own brings its name.
        pack = pack_of({path: contents[path] for path in paths} or {f'zh_CN/packs/{name}': b'-'})
        (folder / name).write_bytes(pack)
        sizes.append(f'<pack><key>{name}</key><value>{len(pack)}</value><crc32>{zlib.crc32(pack):x}</crc32></pack>')
    write_list(folder / 'packSizeInfo.xml', sizes)


def write_groups(folder, needs):
    """For those who want a single map: a table of the packs that it needs, named by the map's id."""
    groups = []
    for pack, needed in needs.items():
        if pack.startswith('map'):
            number = pack.removeprefix('map')
            groups.append(f'<group><nId>{number}</nId><szName>{pack}</szName><szFileList>{number}</szFileList></group>')
            write_list(folder / 'PackerTable' / number, [
                f'<pack><path>InstallPacker/{name}</path><md5Path/><size>{(folder / name).stat().st_size}</size></pack>'
                for name in needed])
    write_list(folder / 'PackerTable/groups.xml', groups)


def write_update(folder, contents, deleted):
    folder.mkdir(parents=True, exist_ok=True)
    (folder / 'update').write_bytes(pack_of(contents))
    rows = ''.join(f'<file value="{path}"/>' for path in deleted)
    (folder / 'deleteConfig.xml').write_text(f'<root><files>{rows}</files></root>\n', encoding='utf-8')


def write_versions(quality, versions):
    rows = []
    for version in versions:
        file = quality / 'UpdatePacker' / version / 'update'
        pack = file.read_bytes() if file.exists() else b''
        rows.append(f'<update folderName="{version}" version="{version}" size="{len(pack)}" crc32="{zlib.crc32(pack):x}"/>')
    write_list(quality / 'updateList.cub', rows)


def write_tables_and_translations(resources, server):
    """A name or version that the client doesn't know yet tells it to come for the new ones."""
    tables = (server / 'res/xml/tables.dat').read_bytes()
    name = f'tables-{zlib.crc32(tables):08x}.dat'
    (server / 'res/xml' / name).write_bytes(tables)
    texts = b''
    for catalogue in sorted(resources.glob('*/*.mo')):
        copy = server / 'mo' / catalogue.relative_to(resources)
        copy.parent.mkdir(parents=True, exist_ok=True)
        texts += catalogue.read_bytes()
        shutil.copyfile(catalogue, copy)
    write_list(server / 'res/resConfig.cub',
               [f'<moVersion>{zlib.crc32(texts):08x}</moVersion><xmlPack>{name}</xmlPack>'])


def main(resources, server, pack_sheet):
    resources, server = pathlib.Path(resources), pathlib.Path(server)
    history = server / 'history.json'  # written last
    sources = [*resources.glob('**/*'), pathlib.Path(__file__)]  # folders too: theirs is the time of a deletion
    if history.exists() and max(file.stat().st_mtime for file in sources) < history.stat().st_mtime:
        return

    packs, needs = files_of_packs(resources)
    files = {path: (resources / path).read_bytes() for paths in packs.values() for path in paths}
    sums = {path: zlib.crc32(content) for path, content in files.items()}
    last = json.loads(history.read_text()) if history.exists() else None
    if last:
        versions, before = last['versions'], last['sums']
        changed = [path for path in files if before.get(path) != sums[path]]
        deleted = [path for path in before if path not in files]
    else:
        versions = ['1.0.000']
        changed, deleted = [path for path in files if path.startswith(FIRST_UPDATE)], [FIRST_DELETED]
    if changed or deleted:
        versions.append(f'1.0.{len(versions):03}')  # versions are compared as texts

    for quality in 'HD', 'LOW':
        folder = server / quality
        contents = files
        if quality == 'LOW':
            contents = files | halved_files(resources, pack_sheet, server / 'halved')
        write_install_packs(folder / 'InstallPacker', packs, contents)
        write_groups(folder / 'InstallPacker', needs)
        if changed or deleted:
            write_update(folder / 'UpdatePacker' / versions[-1], {path: contents[path] for path in changed}, deleted)
        write_versions(folder, versions)
    write_tables_and_translations(resources, server)
    history.write_text(json.dumps({'versions': versions, 'sums': sums}))


if __name__ == '__main__':
    main(*sys.argv[1:])
