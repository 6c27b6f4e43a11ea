#!/usr/bin/env python3
"""Refuses names that two source files of one folder keep for themselves.

    doubles.py STAMP FILE...

Such files may be compiled as one, and then see each other's names: those in anonymous namespaces, static ones and
constants.
STAMP is written when there are none.
"""
import collections
import pathlib
import re
import sys


def own_names(text):
    """The file's own names with their lines. Sources are formatted, so what a namespace holds begins its line."""
    is_anonymous = False
    statement = ""
    for number, line in enumerate(text.split("\n"), 1):
        if re.match(r"namespace \{", line):
            is_anonymous = True
        elif re.match(r"\}( +// namespace)?$", line):
            is_anonymous = False
        elif statement or re.match(r"(?!namespace|using namespace|public:|protected:|private:)[A-Za-z]", line):
            statement += line + " "
            # Up to its arguments, value or body; `=` and brackets inside of a type's <> don't count.
            head = re.sub(r"<[^<>]*>", "", re.sub(r"<[^<>]*>", "", statement)).removeprefix("template ")
            end = re.search(r"[({;=\[]", head)
            if not end:
                continue
            head, statement = head[:end.start()], ""
            name = re.search(r"(?:^|[\s&*])(\w+)(?: final)?(?: : .*)?\s*$", head)
            is_own = is_anonymous or head.startswith(("static ", "constexpr "))
            if name and is_own and name[1] not in ("TEST", "TEST_F", "TEST_P"):
                yield name[1], number


def main(stamp, *files):
    places = collections.defaultdict(list)
    for file in map(pathlib.Path, files):
        for name, number in dict(reversed(list(own_names(file.read_text())))).items():
            places[file.parent, name].append(f"{file}:{number}")
    doubles = {key: found for key, found in places.items() if len(found) > 1}
    for (_, name), found in doubles.items():
        print(f"{found[0]}: error: `{name}` also stands in {', '.join(found[1:])}", file=sys.stderr)
    if doubles:
        sys.exit("Files of one folder are compiled together: give these names of their own.")
    pathlib.Path(stamp).touch()


if __name__ == "__main__":
    main(*sys.argv[1:])
