/*
 * Looks up socket tags by key in one data asset, which the first successful call loads and later
 * calls reuse.
 */
#include "framework/core/SocketTagValues.h"

#include "engine/content/Resources.h"
#include "framework/core/Debug.h"

namespace Framework::Core {

SocketTag* SocketTagValues::GetSocketTag(std::string_view key) {
    if (!instance) instance = Resources::Get().Load<SocketTagValues>("SocketTagValues");
    if (!instance) {
        Debug::LogError("SocketTagValues not found! Call a Framework developer NOW!");
        return nullptr;
    }
    // The first module with the key decides, even if its value is empty.
    for (const SocketTagModule& module : instance->tags)
        if (module.Key == key) return module.Value.Get();
    return nullptr;
}

}  // namespace Framework::Core
