#pragma once

#include "online/analytics/AnalyticsEventPipe.h"
#include "promotion/ScriptableCrossPromoEvents.h"

namespace Services {

/// Reports what was seen and tapped, and which app led to this one.
class CrossPromoEventsHandler : public ScriptableCrossPromoEvents {
public:
    void OnCreate() override { _analyticsEventPipe = std::make_unique<AnalyticsEventPipe>(); }

protected:
    void SendClickEvent(const GameInfo& game, const std::string& sender, const Customizer& customizer) override;
    void SendImpression(const BundledImpressionData& bundle) override;
    void SendInstallEvent(const InstallTrackEntry& trackEntry) override;

private:
    std::unique_ptr<AnalyticsEventPipe> _analyticsEventPipe;
};

}  // namespace Services
