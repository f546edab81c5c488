#!/usr/bin/env python3
"""Makes the game tables from the sheets in assets/tables, whose README tells how they are written.

    tables.py SHEETS_FOLDER XML_FOLDER PACKED_FILE LIST_OF_FILES

Writes one XML file for each table, all of them again in one packed file in the order of order.txt, and a list
of the pictures, sounds and maps that they name.
"""
import re
import struct
import sys
import zlib
from pathlib import Path
from xml.sax.saxutils import escape, quoteattr

ROW_MARK = 0x1F83  # stands before each document in the packed file


class SheetError(Exception):
    pass


def value_of(text):
    """Cells are numbers where they look like one, so that formulas can use them."""
    for number in int, float:
        try:
            return number(text)
        except ValueError:
            pass
    return text


def text_of(value):
    if isinstance(value, float):
        return repr(round(value, 4)).removesuffix(".0")
    return str(value)


class Block:
    """Rows that were written under one header, and the columns of them that go into the table."""

    def __init__(self, rows):
        self.rows = rows
        self.columns = []

    def declare(self, name):
        """Makes a name a column of the table, unless it stands in brackets: then it only helps in formulas."""
        if not name.startswith("(") and name not in self.columns:
            self.columns.append(name)
        return name.strip("()")

    def repeat(self, name, values):
        name = self.declare(name)
        self.rows = [{**row, name: value} for row in self.rows for value in values]

    def join(self, key, row):
        """Adds the columns of a row to the one that has the same key."""
        found = [r for r in self.rows if r[key] == row[key]]
        if not found:
            raise SheetError(f"no row above has this {key}")
        for one in found:
            one.update(row)

    def compute(self, name, formula):
        name = self.declare(name)
        code = compile(formula, name, "eval")
        for number, row in enumerate(self.rows, 1):
            row[name] = eval(code, {"row": number}, row)

    def leave_unused(self, names):
        for name in names:
            self.declare(name)
            for row in self.rows:
                row[name] = "" if name.startswith("sz") else 0


class Table:
    def __init__(self, name):
        self.name = name
        self.blocks = []

    def rows(self):
        return [row for block in self.blocks for row in block.rows]

    def document(self):
        rows = "".join(row_element(block.columns, row) for block in self.blocks for row in block.rows)
        element = self.name.split(".")[0]
        head = "<?xml version='1.0' encoding='UTF-8'?>\n"
        return f"{head}<game><tables><{element}>\n{rows}</{element}></tables></game>\n"


def row_element(columns, row):
    """A column named "@x" is an attribute of the row, and one named "x[]" a list of elements."""
    attributes = "".join(f" {c[1:]}={quoteattr(text_of(row[c]))}" for c in columns if c[0] == "@")
    cells = "".join(cell_element(c, row[c]) for c in columns if c[0] != "@")
    return f"<row{attributes}>{cells}</row>\n"


def cell_element(column, value):
    text = escape(text_of(value))
    if not column.endswith("[]"):
        return f"<{column}>{text}</{column}>"
    name = column[:-2]
    values = text.split()
    return f'<{name} total="{len(values)}">' + "".join(f"<id>{v}</id>" for v in values) + f"</{name}>"


def cells_of(line):
    return [cell.strip() for cell in line.removesuffix("|")[1:].split("|")]


def is_header(cells):
    """Rows begin with an id, and headers with a name."""
    return re.fullmatch(r"[(@]?[A-Za-z]\w*(\[\])?\)?", cells[0])


class Sheets:
    """All sheets of a folder. One that takes rows `from` another has it read first."""

    def __init__(self, folder):
        self.tables = {}
        self.waiting = sorted(folder.glob("*.sheet"))
        while self.waiting:
            SheetReader(self).read(self.waiting.pop(0))

    def table(self, name):
        for path in list(self.waiting):
            if name not in self.tables and f"table {name}\n" in path.read_text(encoding="utf-8"):
                self.waiting.remove(path)
                SheetReader(self).read(path)
        if name not in self.tables:
            raise SheetError(f"no table {name} before this one")
        return self.tables[name]


class SheetReader:
    """Reads one sheet, line by line."""

    def __init__(self, sheets):
        self.sheets = sheets

    def read(self, path):
        for number, line in enumerate(path.read_text(encoding="utf-8").splitlines(), 1):
            line = line.strip()
            if not line or line.startswith("#"):
                continue
            try:
                self.read_line(line)
            except Exception as error:
                raise SystemExit(f"{path}:{number}: {error}\n    {line}") from error

    def read_line(self, line):
        if line.startswith("|"):
            self.read_cells(cells_of(line))
            return
        for pattern, read in self.STATEMENTS:
            if match := re.fullmatch(pattern, line):
                read(self, *match.groups())
                return
        raise SheetError("not understood")

    def read_cells(self, cells):
        if is_header(cells):
            self.is_joining, self.joins_next = self.joins_next, False
            if not self.is_joining:
                self.start_block([])
            self.header = [self.block.declare(name) for name in cells]
            return
        if len(cells) != len(self.header):
            raise SheetError(f"{len(cells)} cells under {len(self.header)} columns")
        row = {name: value_of(cell) for name, cell in zip(self.header, cells)}
        if self.is_joining:
            self.block.join(self.header[0], row)
        else:
            self.block.rows.append(row)

    def start_block(self, rows):
        self.block = Block(rows)
        self.table.blocks.append(self.block)

    def start_table(self, name):
        self.table = self.sheets.tables[name] = Table(name)
        self.block = None
        self.joins_next = False

    def take_from(self, name, condition):
        rows = self.sheets.table(name).rows()
        self.start_block([dict(row) for row in rows if eval(condition or "True", {}, row)])

    def join_next(self):
        self.joins_next = True

    def repeat(self, name, first, last):
        if not self.block:
            self.start_block([{}])
        self.block.repeat(name, range(int(first), int(last) + 1))

    def compute(self, name, formula):
        self.block.compute(name, formula)

    def leave_unused(self, names):
        self.block.leave_unused(names.split())

    STATEMENTS = [
        (r"table (\S+)", start_table),
        (r"from (\S+)(?: where (.+))?", take_from),
        (r"and", join_next),
        (r"for ([\w()]+) in (\d+)\.\.(\d+)", repeat),
        (r"unused (.+)", leave_unused),
        (r"([(@]?\w+(?:\[\])?\)?) = (.+)", compute),
    ]


def read_tables(folder):
    """All tables by name, in the order in which the game loads them."""
    tables = Sheets(folder).tables
    order = (folder / "order.txt").read_text(encoding="utf-8").split()
    if set(order) != set(tables):
        raise SystemExit(f"order.txt and the sheets disagree about {set(order) ^ set(tables)}")
    return {name: tables[name] for name in order}


def named_files(rules, tables):
    """Each file that the tables name: its kind and path, and what it shows."""

    def of(table, key):
        return next(row for row in tables[table].rows() if next(iter(row.values())) == key)

    files = {}
    lines = [line for line in rules.read_text(encoding="utf-8").splitlines() if line.startswith("|")]
    for kind, path, table, where, words in map(cells_of, lines[1:]):
        for row in tables[table].rows():
            if not eval(where or "True", {}, row):
                continue
            filled = [eval(f"f{text!r}", {"of": of}, row) for text in (path, words)]
            for one in expanded(filled[0]):
                files.setdefault((kind, one), filled[1])
    return files


def expanded(path):
    """A line for each number in <first..last>."""
    match = re.search(r"<(\d)\.\.(\d)>", path)
    if not match:
        return [path]
    return [path.replace(match[0], str(n)) for n in range(int(match[1]), int(match[2]) + 1)]


def main(sheets, xml_folder, packed_file, list_of_files):
    packed = b""
    Path(xml_folder).mkdir(parents=True, exist_ok=True)
    tables = read_tables(Path(sheets))
    for name, table in tables.items():
        document = table.document().encode()
        (Path(xml_folder) / name).write_bytes(document)
        packed += struct.pack(">hi", ROW_MARK, len(document)) + document
    Path(packed_file).parent.mkdir(parents=True, exist_ok=True)
    Path(packed_file).write_bytes(zlib.compress(packed, 9))
    files = named_files(Path(sheets) / "files.txt", tables)
    lines = ("\t".join((*file, words)) + "\n" for file, words in files.items())
    Path(list_of_files).write_text("".join(lines), encoding="utf-8")


if __name__ == "__main__":
    main(*sys.argv[1:])
