#pragma once

#include <vector>

#include "engine/content/Guid.h"
#include "engine/core/Component.h"
#include "framework/Namespaces.h"

namespace Framework::Core {

/// A component that any code finds by an identity given in content, as long as it lives.
class StaticReference : public Behaviour {
public:
    /// None where nothing has that identity.
    static StaticReference* Find(const Guid& guid);

    DESIGNED Guid GetGuid() const;
    void SetGuid(Guid guid);

    void OnCreate() override;
    void OnDestroy() override;

private:
    /// The identity as the 16 bytes that saves keep, or nothing.
    SAVED std::vector<uint8_t> serializedGuid;
};

}  // namespace Framework::Core
