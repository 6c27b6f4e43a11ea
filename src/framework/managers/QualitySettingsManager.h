#pragma once

#include "framework/managers/ManagerBase.h"

namespace Framework::Core::Managers {

/// How smoothly the town runs.
class QualitySettingsManager : public ManagerBase {
public:
    /// Frames a second.
    int32_t TargetFramerate = 30;

    int32_t GetOrder() const override { return ManagerOrder::QUALITY_MANAGER; }
    void HandleAwake(ManagerRunner& runner) override;
};

}  // namespace Framework::Core::Managers
