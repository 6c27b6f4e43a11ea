#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "framework/Namespaces.h"

namespace Framework::Core::App {

/// Brings assets along with its scene that nothing else there names.
class DependenciesBehaviour : public Behaviour {
public:
    std::vector<Ref<Object>> Dependencies;
};

}  // namespace Framework::Core::App
