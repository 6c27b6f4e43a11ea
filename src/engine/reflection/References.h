#pragma once

#include <functional>
#include <unordered_map>

#include "engine/reflection/Type.h"

namespace Engine {

/// Finds what the stored fields of objects refer to, in lists and records as well.
class References {
public:
    /// Fields that can't lead to an object of this class are passed over.
    explicit References(const Type& wanted) : _wanted(wanted) {}

    /// Of the owner, which is an object or a record of that type.
    void ForEach(const Type& type, void* owner, const std::function<void(Object&)>& visit);

private:
    bool MayLeadThere(const Type& type);
    void VisitValue(const Type& type, void* value, const std::function<void(Object&)>& visit);

    const Type& _wanted;
    std::unordered_map<const Type*, bool> _known;
};

}  // namespace Engine
