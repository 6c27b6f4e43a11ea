#pragma once

#include "engine/core/Component.h"

namespace Tests {

/// Writes down each time its object comes into view or leaves it.
class Lookout : public Component {
public:
    std::string seen;
    void OnBecameVisible() override { seen += "+"; }
    void OnBecameInvisible() override { seen += "-"; }
};

}  // namespace Tests
