#pragma once

#include <string>
#include <vector>

#include "framework/events/FrameworkEvent.h"

// Small components that designers drop on an object for one job.

namespace Framework::Core {

/// Keeps its object when another scene is loaded.
class DontDestroyMe : public Behaviour {
public:
    void OnCreate() override;
};

/// Says which objects a kind of build leaves out. The town as it runs does nothing with it.
class DestroyObjectWithSymbol : public Behaviour {
public:
    enum class SymbolAction { DestroyWhenInvalid = 0, DestroyWhenValid = 1 };

private:
    SAVED SymbolAction _action = SymbolAction::DestroyWhenInvalid;
    SAVED std::vector<Ref<GameObject>> _toDestroy;
    SAVED std::vector<std::string> _defineConstraints;
};

/// Does something in apps that carry the advertising layer, which this one does.
class DoActionByAdsSymbols : public Behaviour {
public:
    FrameworkEvent eventsWhenAdsSymbolsExists;
    FrameworkEvent eventsWhenAdsSymbolsDontExists;

    WIRED void Process() { eventsWhenAdsSymbolsExists.Invoke(); }
    void OnCreate() override { Process(); }
};

/// Takes calls while designers try out their wiring. It reminds them to remove it.
class ActionDebug : public Behaviour {
public:
    WIRED void PrintMessage(const std::string& message);
    WIRED void PrintGameObject(GameObject* gameObjectToPrint);
    void OnStart() override;
};

/// Says of a sibling app whether tests should believe that it is there.
struct RECORD SimulatedAppData {
    int32_t gameId = 0;
    bool simulatedIsInstalled = false;
    bool simulatedInPublished = false;

    SimulatedAppData() = default;
    SimulatedAppData(int32_t id, bool installed, bool published)
        : gameId(id), simulatedIsInstalled(installed), simulatedInPublished(published) {}
};

}  // namespace Framework::Core
