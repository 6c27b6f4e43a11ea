#pragma once

#include "framework/events/FrameworkEvent.h"

namespace Framework::Core {

/// Does something in apps that carry the advertising layer, which this one does.
class DoActionByAdsSymbols : public Behaviour {
public:
    FrameworkEvent eventsWhenAdsSymbolsExists;
    FrameworkEvent eventsWhenAdsSymbolsDontExists;

    WIRED void Process() { eventsWhenAdsSymbolsExists.Invoke(); }
    void OnCreate() override { Process(); }
};

}  // namespace Framework::Core
