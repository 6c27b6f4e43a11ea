#!/usr/bin/env python3
"""Reads the headers below a folder and writes the tables of their classes.

    reflect.py OUTPUT_FOLDER MODULE_TEXT FOLDER [INCLUDE_FOLDER ...]

Every class that derives from Engine::Object, every struct marked RECORD, every public enumeration and every interface
of those classes gets a table: name, bases, fields, operations, events. The marks are explained in
src/engine/Marks.h. OUTPUT_FOLDER.headers lists the files to write, each with the headers whose tables it holds. A file
is only written when its content changes.
"""
import collections
import pathlib
import re
import subprocess
import sys

import clang.cindex as clang
from clang.cindex import AccessSpecifier, CursorKind, TypeKind

VALUE_RECORDS = {"Engine::" + n for n in
                 "Vector2 Vector2Int Vector3 Vector3Int Vector4 Quaternion Rect RectInt Color Color32 Flag".split()}
NUMBERS = {getattr(TypeKind, n) for n in
           "BOOL CHAR_U UCHAR CHAR_S SCHAR CHAR16 USHORT SHORT INT UINT LONG ULONG LONGLONG ULONGLONG FLOAT DOUBLE".split()}
HOOKS = {"OnStart": "Start", "OnUpdate": "Update", "OnLateUpdate": "LateUpdate",
         "OnCollisionEnter": "Collision", "OnCollisionStay": "Stay", "OnCollisionExit": "Collision",
         "OnTriggerEnter": "Trigger", "OnTriggerStay": "Stay", "OnTriggerExit": "Trigger",
         "OnBecameVisible": "Visible", "OnBecameInvisible": "Visible", "OnFocus": "Focus", "OnPause": "Focus"}
CLASSES = (CursorKind.CLASS_DECL, CursorKind.STRUCT_DECL)


def stop(cursor, reason):
    sys.exit(f"{cursor.location.file}:{cursor.location.line}: error: {reason}")


def full_name(cursor):
    """The name with its namespaces, as C++ writes it."""
    names = []
    while cursor and cursor.kind != CursorKind.TRANSLATION_UNIT:
        if cursor.spelling:
            names.append(cursor.spelling)
        cursor = cursor.semantic_parent
    return "::".join(reversed(names))


def stored_name(cursor):
    """The name as saves know it: namespaces with dots, nested types with a plus sign."""
    parent = cursor.semantic_parent
    if parent.kind in CLASSES:
        return stored_name(parent) + "+" + cursor.spelling
    space = full_name(parent).replace("::", ".")
    return space + "." + cursor.spelling if space else cursor.spelling


def marks(cursor):
    return {c.spelling[5:] for c in cursor.get_children()
            if c.kind == CursorKind.ANNOTATE_ATTR and c.spelling.startswith("mark:")}


def is_reachable(cursor):
    """Whether code outside may write the type's name."""
    while cursor.semantic_parent.kind in CLASSES:
        if cursor.access_specifier != AccessSpecifier.PUBLIC:
            return False
        cursor = cursor.semantic_parent
    return True


def is_template(cursor):
    return cursor.get_num_template_arguments() > 0 or clang.conf.lib.clang_getSpecializedCursorTemplate(cursor)


def template_of(cursor):
    template = clang.conf.lib.clang_getSpecializedCursorTemplate(cursor)
    return template if template and template.kind != CursorKind.INVALID_FILE else cursor


def bases(cursor):
    """The declarations of the public bases, in order."""
    found = []
    for child in template_of(cursor).get_children():
        if child.kind == CursorKind.CXX_BASE_SPECIFIER and child.access_specifier == AccessSpecifier.PUBLIC:
            base = child.type.get_canonical()
            parameter = re.fullmatch(r"type-parameter-0-(\d+)", base.spelling)
            if parameter:  # what was made from the template names it
                base = cursor.type.get_template_argument_type(int(parameter[1])).get_canonical()
            declaration = base.get_declaration()
            found.append(declaration.get_definition() or declaration)
    return found


class Reader:
    def __init__(self, folder, module):
        self.folder, self.module = folder, module
        self.object_classes = {"Engine::Object": True}
        self.interfaces = {}
        self.manual = []  # what scenes can set and call, class by class
        self.needed = collections.defaultdict(set)  # header -> what its tables need beside it

    def is_object(self, cursor):
        name = full_name(cursor)
        if is_template(cursor):
            return any(self.is_object(b) for b in bases(cursor))
        if name not in self.object_classes:
            self.object_classes[name] = False
            self.object_classes[name] = any(self.is_object(b) for b in bases(cursor))
        return self.object_classes[name]

    def is_storable(self, type_):
        """Whether a field of the type has a place in the tables."""
        type_ = type_.get_canonical()
        if type_.kind in NUMBERS:
            return True
        if type_.kind == TypeKind.POINTER:
            return type_.spelling == "const Engine::Type *"
        declaration = type_.get_declaration()
        if type_.kind == TypeKind.ENUM:
            return is_reachable(declaration)
        if type_.kind != TypeKind.RECORD:
            return False
        name = full_name(declaration)
        if name in VALUE_RECORDS or type_.spelling.startswith("std::basic_string<char>") \
                or type_.spelling.startswith("std::__cxx11::basic_string<char"):
            return True
        if name == "std::vector":
            item = type_.get_template_argument_type(0)
            return item.get_canonical().kind != TypeKind.BOOL and self.is_storable(item)
        if name == "Engine::Ref":
            return True
        if name == "std::optional":
            record = type_.get_template_argument_type(0).get_canonical().get_declaration()
            return full_name(record) not in VALUE_RECORDS and "RECORD" in marks(record.get_definition() or record)
        if name == "Engine::StoredMap":
            return all(self.is_storable(type_.get_template_argument_type(i)) for i in (0, 1))
        declaration = declaration.get_definition() or declaration
        if "RECORD" in marks(declaration):
            return True
        # A class that derives from a list is stored like that list.
        lists = [c.type for c in template_of(declaration).get_children() if c.kind == CursorKind.CXX_BASE_SPECIFIER
                 and full_name(c.type.get_canonical().get_declaration()) == "std::vector"]
        return bool(lists) and self.is_storable(lists[0])

    def need(self, cursor, type_):
        """The tables call the member, so they have to know the classes in its type, not only their names."""
        type_ = type_.get_canonical()
        while type_.kind in (TypeKind.POINTER, TypeKind.LVALUEREFERENCE, TypeKind.RVALUEREFERENCE):
            type_ = type_.get_pointee()
        for i in range(type_.get_num_template_arguments()):
            self.need(cursor, type_.get_template_argument_type(i))
        for argument in type_.argument_types() if type_.kind == TypeKind.FUNCTIONPROTO else ():
            self.need(cursor, argument)
        definition = type_.get_declaration().get_definition()
        if definition and definition.location.file:
            self.needed[cursor.location.file.name].add(definition.location.file.name)

    # What a class holds ----------------------------------------------------------------------------------------

    def member(self, owner_cursor, cursor, expression, exposed):
        """How the tables write a pointer to the member: private ones have to be carried out of their class."""
        if cursor.access_specifier == AccessSpecifier.PUBLIC:
            return expression
        owner = re.sub(r"\W+", "_", full_name(owner_cursor))
        tag = f"Member_{owner}_{len(exposed)}"
        exposed.append(f"namespace Engine {{\nstruct {tag} {{\n    friend constexpr auto MemberOf({tag});\n}};\n"
                       f"template struct Expose<{tag}, {expression}>;\n}}\n")
        return f"MemberOf({tag}())"

    def fields(self, owner_cursor, cursors, exposed, base=None):
        """The lines of the fields; `base` is the class made from a template that they stand in."""
        owner = base.type.get_canonical().spelling if base else full_name(owner_cursor)
        lines = []
        for cursor in cursors:
            if cursor.kind != CursorKind.FIELD_DECL:
                continue
            marked = marks(cursor)
            is_public = cursor.access_specifier == AccessSpecifier.PUBLIC
            if not is_public and not marked & {"SAVED", "DESIGNED"}:
                continue
            if re.match(r"(Engine::Callback|Framework::Core::Interogation|std::function)<", cursor.type.get_canonical().spelling):
                if is_public and cursor.type.get_canonical().spelling.startswith("Engine::Callback<void ("):
                    self.need(owner_cursor, cursor.type)
                    lines.append(f'table.AddEvent<&{owner}::{cursor.spelling}>("{cursor.spelling}");')
                continue
            if cursor.type.get_canonical().spelling == "Engine::Value::Enumeration":
                continue  # its holder keeps it by name
            if not self.is_storable(cursor.type):
                if "UNSAVED" not in marked:
                    stop(cursor, f"{cursor.spelling} can't be stored: {cursor.type.spelling} is neither a value, a Ref, "
                                 "a public enumeration, a struct RECORD, an optional one nor a list of these. Mark it "
                                 "UNSAVED if it lives only in memory")
                continue
            use = ["Public"] if is_public else []
            if "UNSAVED" not in marked:
                use += ["Designed"] if "DESIGNED" in marked else ["Designed", "Saved"]
            self.need(owner_cursor, cursor.type)
            place = self.member(owner_cursor, cursor, f"&{owner}::{cursor.spelling}", exposed)
            uses = " | ".join("Field::" + u for u in use) or "0"
            lines.append(f'table.AddField("{cursor.spelling}", {place}, {uses});')
        return lines

    def operations(self, owner_cursor, cursors, exposed, base=None):
        owner = base.type.get_canonical().spelling if base else full_name(owner_cursor)
        # In a template its parameters stand for what the class fills in.
        given = [base.type.get_template_argument_type(i).get_canonical().spelling
                 for i in range(base.type.get_num_template_arguments())] if base else []

        def spell(type_):
            return re.sub(r"type-parameter-0-(\d+)", lambda m: f"std::type_identity_t<{given[int(m[1])]}>",
                          type_.get_canonical().spelling)

        lines = []
        for cursor in cursors:
            if cursor.kind != CursorKind.CXX_METHOD:
                continue
            marked = marks(cursor)
            if "DESIGNED" in marked:
                stem = re.sub(r"^(Get|Is)(?=[A-Z])", "", cursor.spelling)
                if stem == cursor.spelling:
                    stop(cursor, f"A property is read by GetName or IsName, not by {cursor.spelling}")
                lines.append(f"table.AddProperty<&{owner}::{cursor.spelling}, &{owner}::Set{stem}>"
                             f'("{stem[0].lower() + stem[1:]}", Field::Public | Field::Designed);')
            if "WIRED" in marked:
                arguments = ", ".join(spell(a.type) for a in cursor.get_arguments())
                self.need(owner_cursor, cursor.result_type)
                for argument in cursor.get_arguments():
                    self.need(owner_cursor, argument.type)
                result = spell(cursor.result_type)
                scope = "" if cursor.is_static_method() else f"{owner}::"
                constant = " const" if cursor.is_const_method() else ""
                expression = f"static_cast<{result} ({scope}*)({arguments}){constant}>(&{owner}::{cursor.spelling})"
                place = self.member(owner_cursor, cursor, expression, exposed)
                is_public = "true" if cursor.access_specifier == AccessSpecifier.PUBLIC else "false"
                lines.append(f'table.AddOperation<{place}>("{cursor.spelling}", {is_public});')
        return lines

    def check_names(self, cursor):
        """Two fields of one name would share their place in scenes and saves."""
        def public_fields(owner):
            return [f for f in owner.type.get_fields() if f.access_specifier == AccessSpecifier.PUBLIC]
        own = {f.spelling: f for f in public_fields(cursor)}
        above = bases(cursor)
        while above:
            base = above.pop()
            for field in public_fields(base):
                if field.spelling in own:
                    stop(own[field.spelling], f"{field.spelling} hides a field of {full_name(base)}")
            above += bases(base)

    def describe(self, cursor, members):
        """Notes what scenes can set and call."""
        def spell(type_):
            return re.sub(r"\b(Engine|Framework|Core|Custom|std|Sockets|Managers)::|const | [&*]$|\bRef<(\w+)>", r"\2",
                          type_.spelling).strip()
        fields, calls = [], []
        for member in members:
            marked = marks(member)
            if member.kind == CursorKind.FIELD_DECL and "UNSAVED" not in marked \
                    and member.access_specifier == AccessSpecifier.PUBLIC and self.is_storable(member.type):
                fields.append(f"{member.spelling}: {spell(member.type)}")
            if member.kind == CursorKind.CXX_METHOD and "DESIGNED" in marked:
                name = re.sub(r"^(Get|Is)(?=[A-Z])", "", member.spelling)
                fields.append(f"{name[0].lower() + name[1:]}: {spell(member.result_type)}")
            if member.kind == CursorKind.CXX_METHOD and "WIRED" in marked and member.access_specifier == AccessSpecifier.PUBLIC:
                arguments = ", ".join(f"{spell(a.type)} {a.spelling}".strip() for a in member.get_arguments())
                calls.append(f"{member.spelling}({arguments})")
        if fields or calls:
            above = bases(cursor)
            while above and is_template(above[0]):
                above = bases(above[0])
            lines = [f"    {line}" for line in fields] + [f"    .{line}" for line in calls]
            self.manual.append("\n".join([f"{cursor.spelling}, a {above[0].spelling}" if above else cursor.spelling, *lines]))

    # Tables ----------------------------------------------------------------------------------------------------

    def name_line(self, cursor):
        module = "Engine" if full_name(cursor).startswith("Engine::") else self.module
        return f'table.SetName("{module}", "{stored_name(cursor)}");'

    def table(self, cursor):
        """The code that writes the type's table, or none where it has none."""
        name = full_name(cursor)
        lines, exposed = [self.name_line(cursor)], []
        if cursor.kind == CursorKind.ENUM_DECL:
            lines.append("table.SetEnumeration();")
            lines += [f'table.AddEnumerator("{c.spelling}", {name}::{c.spelling});'
                      for c in cursor.get_children() if c.kind == CursorKind.ENUM_CONSTANT_DECL]
            return self.code(cursor, name, lines, exposed)

        children = list(cursor.get_children())
        if self.is_object(cursor):
            is_final = any(c.kind == CursorKind.CXX_FINAL_ATTR for c in children)
            lines.append(f"table.SetClass({'true' if is_final else 'false'});")
            if bases(cursor) and not self.is_object(bases(cursor)[0]):
                stop(cursor, "The engine class comes first among the bases: the tables count fields from its start")
            for base in bases(cursor):
                if not self.is_object(base):
                    self.interfaces[full_name(base)] = base
                    lines.append(f"table.AddInterface<{full_name(base)}>();")
        elif "RECORD" in marks(cursor):
            lines.append("table.SetRecord();")
        else:
            if re.match("I[A-Z]", cursor.spelling) and cursor.is_abstract_record():
                self.interfaces[name] = cursor  # even if only classes elsewhere implement it
            return None

        self.check_names(cursor)
        lines += self.fields(cursor, children, exposed)
        lines += self.operations(cursor, children, exposed)
        described = list(children)
        hooks = {HOOKS[c.spelling] for c in children if c.kind == CursorKind.CXX_METHOD and c.spelling in HOOKS}
        # A base that is made from a template has no table of its own: its members count as the class's.
        inherited = [b for b in bases(cursor) if self.is_object(b) or "RECORD" in marks(b) or is_template(b)]
        while inherited and is_template(inherited[0]):
            base = inherited[0]
            members = list(template_of(base).get_children())
            described += [*base.type.get_fields(), *(m for m in members if m.kind != CursorKind.FIELD_DECL)]
            lines += self.fields(cursor, [f for f in base.type.get_fields()], exposed, base)
            lines += self.operations(cursor, members, exposed, base)
            hooks |= {HOOKS[c.spelling] for c in members if c.kind == CursorKind.CXX_METHOD and c.spelling in HOOKS}
            for interface in bases(base) if self.is_object(cursor) else []:
                if not self.is_object(interface):
                    self.interfaces[full_name(interface)] = interface
                    lines.append(f"table.AddInterface<{full_name(interface)}>();")
            inherited = [b for b in bases(base) if self.is_object(b) or "RECORD" in marks(b)]
        if self.is_object(cursor):
            self.describe(cursor, described)
        if inherited:
            lines.append(f"table.SetBase<{full_name(inherited[0])}>();")
        if hooks and name != "Engine::Component":
            lines.append("table.SetHooks(" + " | ".join("Hook::" + h for h in sorted(hooks)) + ");")
        return self.code(cursor, name, lines, exposed)

    def code(self, cursor, name, lines, exposed):
        body = "\n    ".join(lines)
        return ("".join(exposed) + f"template <>\nvoid Engine::FillType<{name}>(Type& type) {{\n"
                f"    TypeTable<{name}> table(type);\n    {body}\n}}\ntemplate Engine::Type Engine::TypeHolder<{name}>::type;\n")

    def walk(self, cursor, visit):
        for child in cursor.get_children():
            if child.location.file is None or self.folder not in pathlib.Path(child.location.file.name).parents:
                continue
            if child.kind in (CursorKind.NAMESPACE, CursorKind.LINKAGE_SPEC):
                self.walk(child, visit)
            elif child.kind in (*CLASSES, CursorKind.ENUM_DECL) and child.is_definition() and child.spelling:
                if is_reachable(child):
                    visit(child)
                if child.kind in CLASSES:
                    self.walk(child, visit)


def main():
    output, module, folder, *includes = sys.argv[1:]
    output, folder = pathlib.Path(output), pathlib.Path(folder).resolve()
    output.mkdir(parents=True, exist_ok=True)
    places = {}  # name of the written file -> its headers
    for line in pathlib.Path(f"{output}.headers").read_text().splitlines():
        name, *names = line.split()
        places[name] = [folder / n for n in names]
    headers = sorted(h for group in places.values() for h in group)

    version = subprocess.run(["g++", "-dumpversion"], capture_output=True, text=True).stdout.strip()
    arguments = ["-x", "c++", "-std=c++20", "-DPLAYROOM_REFLECT", "-D__cpp_impl_coroutine=201902L", "-w",
                 f"-I{folder}", *("-I" + i for i in includes if i), "-isystem", f"/usr/lib/gcc/x86_64-linux-gnu/{version}/include"]
    text = "".join(f'#include "{h}"\n' for h in headers)
    unit = clang.Index.create().parse(
        "all.cpp", arguments, [("all.cpp", text)], clang.TranslationUnit.PARSE_SKIP_FUNCTION_BODIES)
    errors = [d for d in unit.diagnostics if d.severity >= clang.Diagnostic.Error]
    if errors:
        sys.exit("\n".join(f"{d.location.file}:{d.location.line}: error: {d.spelling}" for d in errors[:20]))

    reader = Reader(folder, module)
    tables = collections.defaultdict(list)  # by header

    def visit(cursor):
        table = reader.table(cursor)
        if table:
            tables[pathlib.Path(cursor.location.file.name).resolve()].append(table)

    reader.walk(unit.cursor, visit)
    for name, cursor in reader.interfaces.items():
        header = pathlib.Path(cursor.location.file.name).resolve()
        if folder in header.parents and not is_template(cursor):
            lines = [reader.name_line(cursor), "table.SetInterface();"]
            tables[header].append(reader.code(cursor, name, lines, []))

    # A list for those who write content: `build/tables/town_tables.txt`.
    manual = ("What scenes can set, and after a point what they can call, class by class. What the base can do comes on "
              "top.\n\n" + "\n\n".join(sorted(reader.manual)) + "\n")
    pathlib.Path(f"{output}.txt").write_text(manual)
    roots = {folder, *(pathlib.Path(i).resolve() for i in includes if i)}
    for name, group in places.items():
        described = [h for h in group if h in tables]
        needed = {pathlib.Path(n).resolve() for h in described for n in (h, *reader.needed[str(h)])}
        included = sorted(str(h.relative_to(r)) for h in needed for r in roots if r in h.parents)
        content = ("// Written by tools/reflect from the headers. Do not edit.\n"
                   '#include "engine/reflection/TypeTable.h"\n'
                   + "".join(f'#include "{i}"\n' for i in included)
                   + "\n" + "\n".join(t for h in described for t in tables[h]))
        target = output / (name + ".cpp")
        if not target.exists() or target.read_text() != content:
            target.write_text(content)


main()
