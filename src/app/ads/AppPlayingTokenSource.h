#pragma once

#include "engine/core/Cancellation.h"
#include "engine/core/World.h"
#include "framework/Namespaces.h"

namespace Framework {

/// Tells work on other threads that the game has ended: nobody waits for it any more.
class AppPlayingTokenSource : public FrameSystem {
public:
    /// It can be cancelled by itself, too.
    static CancellationSource Create() {
        return CancellationSource({World::Get().GetSystem<AppPlayingTokenSource>()._source.GetToken()});
    }

    AppPlayingTokenSource() : FrameSystem({}) {}
    void Run(FramePhase) override {}
    void OnWorldEnd() override { _source.Cancel(); }

private:
    CancellationSource _source;
};

}  // namespace Framework
