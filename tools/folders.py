#!/usr/bin/env python3
"""Refuses includes that lead down the list of folders in README.md.

    folders.py STAMP

A folder of src/ includes only those that stand above it there, so a change reaches no further than those below.
STAMP is written when all do.
"""
import pathlib
import re
import sys

PROJECT = pathlib.Path(__file__).parent.parent


def find_wrong_includes(order):
    source = PROJECT / "src"
    for file in sorted([*source.glob("*/**/*.h"), *source.glob("*/**/*.cpp")]):
        folder = file.relative_to(source).parts[0]
        for number, line in enumerate(file.read_text().split("\n"), 1):
            include = re.match(r'#include "([^"]+)"', line)
            if not include or (file.parent / include[1]).exists():
                continue
            other = include[1].split("/")[0]
            if other not in order or order.index(other) > order.index(folder):
                yield (f'{file}:{number}: error: {folder}/ may not include "{include[1]}": in the list of folders in '
                       f"README.md {other}/ doesn't stand above it")


def main(stamp):
    order = re.findall(r"`src/(\w+)/`", (PROJECT / "README.md").read_text().split("## A new component")[0])
    missing = {folder.name for folder in (PROJECT / "src").iterdir() if folder.is_dir()} - set(order)
    if missing:
        sys.exit(f"README.md: error: its list of folders lacks {', '.join(sorted(missing))}")
    wrong = list(find_wrong_includes(order))
    if wrong:
        sys.exit("\n".join(wrong) + "\nMove what both need up into the higher folder, or let that declare a small "
                 "interface or event which the lower one fills.")
    pathlib.Path(stamp).touch()


if __name__ == "__main__":
    main(*sys.argv[1:])
