#pragma once

#include "engine/core/Component.h"
#include "framework/Namespaces.h"

namespace FastSerializer {
class RuntimeAssetDatabase;
}

namespace Framework::Core {

/// A reference to a component that outlives its room: saved by the target's runtime identifier, it finds the target
/// again once that has been loaded, even when it comes later than the reference.
struct RECORD RComponent {
    RComponent() = default;
    explicit RComponent(Component* component) : _component(component) {}

    void SetStoredComponent(Component* component);
    /// The component, or none. A reference that came from a save needs the database to find a target that was not
    /// saved along with it.
    Component* FindStoredComponent(FastSerializer::RuntimeAssetDatabase* assetDatabase = nullptr);
    template <class T>
    T* FindStoredComponent(FastSerializer::RuntimeAssetDatabase* assetDatabase = nullptr) {
        return Cast<T>(FindStoredComponent(assetDatabase));
    }

    /// Whether it refers to anything, be it loaded or not.
    bool HasIdentifier() const { return _runtimeIdentifier || _component; }
    /// 0 until the reference has been saved once.
    int32_t GetRuntimeIdentifier() const { return _runtimeIdentifier; }

    /// Content writes it like any reference: "shelf:Socket".
    bool ReadContent(const JsonNode& node, FieldReader& reader);

private:
    friend struct RComponentSerialization;
    SAVED Ref<Component> _component;
    SAVED int32_t _runtimeIdentifier = 0;
};

}  // namespace Framework::Core
