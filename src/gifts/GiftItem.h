#pragma once

#include "engine/ui/Graphic.h"
#include "framework/Namespaces.h"

namespace Framework::Custom {

/// A thing in the gift book: in its own colours once the child has it, and before that a shadow of it.
class GiftItem : public Behaviour {
public:
    Color disabledColor{0, 0, 0, 0.5f};

    void SetActive(bool active) const;
};

}  // namespace Framework::Custom
