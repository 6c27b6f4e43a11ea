#pragma once

#include <vector>

#include "engine/reflection/Type.h"

namespace Engine {

/// Answers where a reference of the copy shall point, given the target of the original's: the same object, or its
/// counterpart inside the copy.
class Counterparts {
public:
    virtual ~Counterparts() = default;
    virtual Object* Find(Object* target) const = 0;
};

/// Copies the stored fields of one class or record. What there is to do is worked out once for each type; plain values
/// that lie side by side are moved in one go.
class FieldCopier {
public:
    static const FieldCopier& Of(const Type& type);

    void Copy(void* to, const void* from, const Counterparts& counterparts) const;

private:
    struct Step {
        enum Kind : uint8_t { Bytes, Whole, Deep, Property, DeepProperty } kind;
        uint32_t offset;
        uint32_t size;
        const Type* type;
        const Field* field;
    };

    explicit FieldCopier(const Type& type);
    void AddFields(const Type& type, uint32_t offset);

    std::vector<Step> _steps;
};

}  // namespace Engine
