#pragma once

#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/reflection/Type.h"

namespace Engine {

/// Plain records as JSON, for files that other apps and servers write too. Members are named like the fields; the
/// marks of a record decide which of them are stored. Any thread may read and write records without references.
namespace Json {

/// The text is no JSON. Says where it breaks off.
class Error : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

std::string Write(const Type& type, void* value);
/// Members that the text has replace the record's, lists as a whole; those that it lacks, or has as null, stay. Unknown
/// ones are ignored. False, and no change, for an empty text or the text null. After an error the record may be
/// changed in part.
bool Read(std::string_view text, const Type& type, void* value);

/// Compact, in the order of declaration, with enumerations as numbers and assets by name.
template <class T>
std::string Write(T& record) {
    return Write(TypeOf<T>(), const_cast<std::remove_const_t<T>*>(&record));
}
/// A new record. None for an empty text or the text null.
template <class T>
std::optional<T> Read(std::string_view text) {
    std::optional<T> record(std::in_place);
    if (!Read(text, TypeOf<T>(), &*record)) record.reset();
    return record;
}
/// The same over a record that is there. An error leaves it as it was.
template <class T>
bool ReadOver(std::string_view text, T& record) {
    T changed = record;
    if (!Read(text, TypeOf<T>(), &changed)) return false;
    record = std::move(changed);
    return true;
}

/// Who finds the asset of a class by its name: set by those who keep the assets, before the program begins.
using AssetFinder = Object* (*)(const Type& type, const std::string& name);
void SetAssetFinder(AssetFinder finder);

}  // namespace Json
}  // namespace Engine
