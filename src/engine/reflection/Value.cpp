/*
 * Finds the runtime type of a held value by visiting the variant, with one compile-time branch for
 * each kind.
 */
#include "engine/reflection/Value.h"

namespace Engine {

const Type* Value::GetType() const {
    // A held const Type* answers with the descriptor of Type itself, not with the type it points
    // to.
    return std::visit(
        [](const auto& held) -> const Type* {
            using Held = std::decay_t<decltype(held)>;
            if constexpr (std::is_same_v<Held, std::monostate>)
                return nullptr;
            else if constexpr (std::is_same_v<Held, Enumeration>)
                return held.type;
            else if constexpr (std::is_same_v<Held, Ref<Object>>)
                return held ? &held->GetType() : nullptr;
            else if constexpr (std::is_same_v<Held, const Type*>)
                return &TypeOf<Type>();
            else
                return &TypeOf<Held>();
        },
        _content);
}

}  // namespace Engine
