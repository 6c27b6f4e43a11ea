#pragma once

#include <string>
#include <vector>

#include "engine/Marks.h"
#include "engine/core/Component.h"

namespace Framework::Core {

/// Says which objects a kind of build leaves out. The town as it runs does nothing with it.
class DestroyObjectWithSymbol : public Behaviour {
public:
    enum class SymbolAction { DestroyWhenInvalid = 0, DestroyWhenValid = 1 };

private:
    SAVED SymbolAction _action = SymbolAction::DestroyWhenInvalid;
    SAVED std::vector<Ref<GameObject>> _toDestroy;
    SAVED std::vector<std::string> _defineConstraints;
};

}  // namespace Framework::Core
