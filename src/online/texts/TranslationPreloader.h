#pragma once

#include "engine/core/Component.h"
#include "engine/core/Task.h"
#include "framework/Namespaces.h"

namespace Services {

using namespace Framework;

/// Has the texts from the server ready before somebody wants to see them.
class TranslationPreloader : public Behaviour {
public:
    void OnStart() override { Preload(); }

private:
    static Task<> Preload();
};

}  // namespace Services
