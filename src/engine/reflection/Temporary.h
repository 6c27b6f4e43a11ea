#pragma once

#include <cstddef>

#include "engine/reflection/Type.h"

namespace Engine {

/// A value of a type known only at run time, for as long as a step needs it. Small ones cost no allocation.
class Temporary {
public:
    explicit Temporary(const Type& type)
        : _type(type), _place(type.size <= sizeof(_buffer) ? _buffer : ::operator new(type.size)) {
        _type.construct(_place);
    }
    ~Temporary() {
        _type.destroy(_place);
        if (_place != _buffer) ::operator delete(_place);
    }
    Temporary(const Temporary&) = delete;
    Temporary& operator=(const Temporary&) = delete;

    void* Get() const { return _place; }

private:
    const Type& _type;
    void* _place;
    alignas(std::max_align_t) std::byte _buffer[64];
};

}  // namespace Engine
