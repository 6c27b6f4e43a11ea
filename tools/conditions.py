#!/usr/bin/env python3
"""Refuses conditions that wait.

    conditions.py FILE...

GCC 12 takes `if (co_await Ask())` without a word, and the program may crash there: it destroys what the condition made
for the wait at the wrong moment. `const bool isAllowed = co_await Ask();` in the line before is safe.
"""
import pathlib
import re
import sys


def find_waits(text):
    """The lines on which a condition waits."""
    for start in re.finditer(r"\b(?:if|while|switch)(?: constexpr)? \(", text):
        depth, end = 1, start.end()
        while depth and end < len(text):
            depth += {"(": 1, ")": -1}.get(text[end], 0)
            end += 1
        if re.search(r"\bco_await\b", text[start.end():end]):
            yield text.count("\n", 0, start.start()) + 1


def main(*files):
    found = [f"{file}:{line}" for file in files for line in find_waits(pathlib.Path(file).read_text())]
    for place in found:
        print(f"{place}: error: this condition waits: wait in the line before", file=sys.stderr)
    if found:
        sys.exit(1)


if __name__ == "__main__":
    main(*sys.argv[1:])
