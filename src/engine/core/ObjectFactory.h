#pragma once

#include "engine/core/Object.h"

namespace Engine {

/// Makes objects for the generated tables: each is told its type before its constructor runs.
class ObjectFactory {
public:
    template <class T>
    static Object* Make() {
        const Type* before = Begin(&TypeOf<T>());
        try {
            T* object = new T();
            Begin(before);
            return object;
        } catch (...) {
            Begin(before);
            throw;
        }
    }

private:
    static const Type* Begin(const Type* type);
};

}  // namespace Engine
