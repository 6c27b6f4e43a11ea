#pragma once

#include "engine/core/Component.h"
#include "rooms/ILoadingScreen.h"

namespace Framework::Core::App {

/// Makes the loading screen of this edition.
class LoadingScreenPrefabLoader : public Behaviour, public Rooms::ILoadingScreenLoader {
public:
    // Templates. A build has one of them.
    Ref<GameObject> KarrowLoading;
    Ref<GameObject> HalcyraLoading;

    void TrySetInstance() override;
    void OnCreate() override;

private:
    Ref<GameObject> _instance;
};

}  // namespace Framework::Core::App
