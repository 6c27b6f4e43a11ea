#pragma once

// Marks in a header say what becomes of a class's fields and operations. The compiler does not see them; the
// generator in tools/reflect reads them and writes the tables that saving, scene content and copying walk.
//
//   a public field                 set in scenes, kept by copies, saved with rooms
//   SAVED    on a private field    the same
//   UNSAVED  on a public field     lives only in memory
//   DESIGNED on a field            set in scenes and kept by copies, but not saved with rooms
//   DESIGNED on `GetMass() const`  the same for a property "mass" with the setter `SetMass`
//   WIRED    on an operation       scenes, saves and animation clips may call it by name; a private one only for
//                                  its own object (delayed calls, animation marks)
//   struct RECORD Name             a plain struct that is stored inside others
//
// Fields can be stored whose type is a number, a text, a vector or another plain value, a public enumeration, a `Ref`, a
// struct RECORD, a `std::optional` of one, a `StoredMap`, or a `std::vector` of these (`std::vector<Flag>` for yes and
// no). Any other public field has to be marked UNSAVED, or the build stops. Events, questions and functions need no mark,
// also in records that stand in lists. A public field may not hide one of a base class.
//
// In a class template all this works as well: its members count as those of the classes that derive from it.

#ifdef PLAYROOM_REFLECT
#define PLAYROOM_MARK(name) __attribute__((annotate("mark:" #name)))
#else
#define PLAYROOM_MARK(name)
#endif

#define SAVED PLAYROOM_MARK(SAVED)
#define UNSAVED PLAYROOM_MARK(UNSAVED)
#define DESIGNED PLAYROOM_MARK(DESIGNED)
#define WIRED PLAYROOM_MARK(WIRED)
#define RECORD PLAYROOM_MARK(RECORD)
