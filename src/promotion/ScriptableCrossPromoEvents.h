#pragma once

#include "promotion/CrossPromoServices.h"
#include "promotion/IInstallTracker.h"
#include "promotion/ImpressionBatcher.h"

namespace Services {

/// Hears of every game that is seen or tapped in a view. A tap opens the game's app, or its page where it isn't
/// installed; the gate for grown-ups is passed by then. Derived classes report it all to somebody: this one only writes
/// it to the log.
class ScriptableCrossPromoEvents : public Behaviour {
public:
    Ref<CrossPromoCoreBehaviour> _coreBehaviour;
    Ref<Services::FileClientCore> _fileClientCore;
    /// The file with the games' short names.
    std::string _identifierShortnerKey = "BundleIdentifierShortner.json";
    /// The property with the link to a game's page: of the game in its group, of the group, or of all.
    std::string _urlPropertyKey = "click_url";

    void ListenGameClick(const GroupPointer& group, const ResolvedGameInfo& game, const Customizer& customizer);
    void ListenImpression(const GameInfo& game, const Customizer& customizer);

    void OnStart() override;
    void OnPause(bool isPaused) override;
    void OnDestroy() override;

protected:
    /// Whether reports can be sent. What was seen until then is forgotten otherwise.
    virtual Task<bool> WaitAnalyticsReady();
    virtual void SendClickEvent(const GameInfo& game, const std::string& sender, const Customizer& customizer);
    virtual void SendImpression(const BundledImpressionData& bundle);
    /// This app was opened soon after another one had led to its page.
    virtual void SendInstallEvent(const InstallTrackEntry& trackEntry);

private:
    using Tracker = std::shared_ptr<IInstallTracker>;
    using Names = std::shared_ptr<const BundleIdentifierShortner>;
    static Task<Names> LoadNames(IFileClient* client, std::string key, CancellationToken token);
    static Task<> Initialize(Ref<ScriptableCrossPromoEvents> self);
    static Task<> CheckInstall(Ref<ScriptableCrossPromoEvents> self, Tracker installTracker);
    static Task<> Redirect(Ref<ScriptableCrossPromoEvents> self, std::string link, ResolvedGameInfo game,
                           Customizer customizer);
    /// The first picture may be there before the names are.
    static Task<> AddImpression(Ref<ScriptableCrossPromoEvents> self, std::string identifier, std::string sender,
                                int abIndex);
    static Task<> SendBatchesAsync(Ref<ScriptableCrossPromoEvents> self);
    static Task<> QueueBatchSend(Ref<ScriptableCrossPromoEvents> self);

    CancellationSource _tokenSource;
    Task<Names> _identifierShortner;
    Tracker _installTracker;
    ImpressionBatcher _impressionBatcher;
    Task<> _sendBatch;
};

}  // namespace Services
