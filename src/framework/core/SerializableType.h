#pragma once

#include "engine/reflection/Type.h"
#include "framework/Namespaces.h"

namespace Framework::Utility {

/// A class that is chosen in content and saved with its owner. Content writes its name.
struct RECORD SerializableType {
    SerializableType() = default;
    SerializableType(const Type* type) { SetSerializedType(type); }

    /// None where there is no such class any more.
    const Type* GetSerializedType() const { return Type::Find(_typeId); }
    void SetSerializedType(const Type* type) { _typeId = type ? type->identifier : 0; }
    bool Parse(std::string_view text) {
        SetSerializedType(Type::Find(text));
        return _typeId != 0 || text.empty();
    }

private:
    SAVED int64_t _typeId = 0;
};

}  // namespace Framework::Utility
