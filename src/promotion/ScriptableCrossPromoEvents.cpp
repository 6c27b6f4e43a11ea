#include "promotion/ScriptableCrossPromoEvents.h"

#include "engine/device/Device.h"
#include "framework/core/Debug.h"
#include "online/files/FileClientExtensions.h"
#include "online/games/AppRedirectHandler.h"
#include "promotion/AndroidFileInterfaceInstallTracker.h"
#include "promotion/CrossPromoCoreBehaviour.h"

namespace Services {
namespace {

constexpr double kSecondsBetweenReports = 6;
/// A grown-up who has passed the gate waits no longer for a note to the other app.
constexpr double kMostSecondsForEntry = 2;

Task<size_t> NoteWay(IInstallTracker& tracker, const InstallTrackEntry& entry) {
    return FirstOf({tracker.AddInstallTrackEntry(entry), Delay(kMostSecondsForEntry)});
}

}  // namespace

void ScriptableCrossPromoEvents::OnStart() {
    if (!_fileClientCore) {
        Debug::LogError("Null file client!", this);
        return;
    }
    _identifierShortner = LoadNames(&_fileClientCore->GetFileClient(), _identifierShortnerKey, _tokenSource.GetToken());
    Initialize(this);
}
void ScriptableCrossPromoEvents::OnPause(bool isPaused) {
    if (isPaused) SendBatchesAsync(this);
}
void ScriptableCrossPromoEvents::OnDestroy() {
    _tokenSource.Cancel();
    SendBatchesAsync(this);
}

Task<ScriptableCrossPromoEvents::Names> ScriptableCrossPromoEvents::LoadNames(IFileClient* client, std::string key,
                                                                              CancellationToken token) {
    try {
        co_return co_await LoadObjectFromJsonAsync<BundleIdentifierShortner>(*client, key, token);
    } catch (const TaskCancelled&) {
        throw;
    } catch (const InternetNotReachableException&) {  // the log has a line from those who asked for the configuration
    } catch (const std::exception& error) {
        Debug::LogWarningCat("The short names of other towns can't be had: ", error.what());
    }
    co_return nullptr;
}

Task<> ScriptableCrossPromoEvents::Initialize(Ref<ScriptableCrossPromoEvents> self) {
    co_await self->_identifierShortner;
    if (!self) co_return;
    self->_installTracker = std::make_shared<AndroidFileInterfaceInstallTracker>();
    CheckInstall(self, self->_installTracker);
}

Task<> ScriptableCrossPromoEvents::CheckInstall(Ref<ScriptableCrossPromoEvents> self, Tracker installTracker) {
    const bool isReady = co_await self->WaitAnalyticsReady();
    if (!isReady) co_return;
    const std::optional<InstallTrackEntry> entry = co_await installTracker->TryGetInstallTrackEntry();
    if (!entry) {
        Debug::LogInfo("Null track entry ");
        co_return;
    }
    Debug::LogInfo("This app installed from " + entry->SenderApplication);
    if (self) self->SendInstallEvent(*entry);
}

// Taps ---------------------------------------------------------------------------------------------------------------

void ScriptableCrossPromoEvents::ListenGameClick(const GroupPointer& group, const ResolvedGameInfo& game,
                                                 const Customizer& customizer) {
    if (TryOpenApp(*game.Info)) return;
    const ConfigurationPointer configuration = _coreBehaviour ? _coreBehaviour->GetConfiguration() : nullptr;
    const auto* link = TryGetProperty<StringDynamicProperty>(game.Reference, _urlPropertyKey);
    if (!link) link = TryGetProperty<StringDynamicProperty>(*group, _urlPropertyKey);
    if (!link && configuration) link = TryGetProperty<StringDynamicProperty>(*configuration, _urlPropertyKey);
    if (link) {
        Redirect(this, GameData::AppRedirectHandler::FillGaps(link->Value, *game.Info, customizer), game, customizer);
        return;
    }
    Debug::LogError("Group " + group->GroupKey + " and crosspromoconfig " +
                        (configuration ? configuration->PublicName : "") + " is missing property: " + _urlPropertyKey,
                    this);
}

Task<> ScriptableCrossPromoEvents::Redirect(Ref<ScriptableCrossPromoEvents> self, std::string link,
                                            ResolvedGameInfo game, Customizer customizer) {
    const std::string sender = customizer.FullPath();
    const std::string& target = game.Info->BundleIdentifier;
    Debug::LogInfo("Click sender:" + sender + " Game:" + target);
    if (self->_installTracker)
        co_await NoteWay(*self->_installTracker, CrossPromoUtils::CreateTrackEntry(target, customizer));
    Debug::LogInfo("URL: " + link);
    Device::Get().OpenLink(link);
    if (!self) co_return;
    SendBatchesAsync(self);
    self->SendClickEvent(*game.Info, sender, customizer);
}

// What was seen ------------------------------------------------------------------------------------------------------

void ScriptableCrossPromoEvents::ListenImpression(const GameInfo& game, const Customizer& customizer) {
    const std::string sender = customizer.FullPath();
    const int abIndex = CrossPromoUtils::GetABIndex(customizer.GetFullCustomizations(), sender);
    AddImpression(this, game.BundleIdentifier, sender, abIndex);
}

Task<> ScriptableCrossPromoEvents::AddImpression(Ref<ScriptableCrossPromoEvents> self, std::string identifier,
                                                 std::string sender, int abIndex) {
    Names names;
    if (!self->_identifierShortner.IsEmpty()) names = co_await self->_identifierShortner;
    if (!self) co_return;
    if (!names) {
        Debug::LogError("Null identifier shortner!", self.Get());
        co_return;
    }
    if (const std::string* name = names->TryGetShortIdentifier(identifier))
        self->_impressionBatcher.AddImpression(sender, abIndex, *name);
    else
        Debug::LogError("Could not get short id for: " + identifier + " !", self.Get());
    if (self->_sendBatch.IsDone()) self->_sendBatch = QueueBatchSend(self);
}

Task<> ScriptableCrossPromoEvents::QueueBatchSend(Ref<ScriptableCrossPromoEvents> self) {
    co_await Delay(kSecondsBetweenReports);
    if (self) SendBatchesAsync(self);
}

Task<> ScriptableCrossPromoEvents::SendBatchesAsync(Ref<ScriptableCrossPromoEvents> self) {
    if (self->_impressionBatcher.IterateImpressions().empty()) co_return;
    const bool isReady = co_await self->WaitAnalyticsReady();
    if (!self) co_return;
    const ImpressionBatcher batcher = std::exchange(self->_impressionBatcher, {});
    if (!isReady) co_return;
    for (const BundledImpressionData& bundle : batcher.IterateImpressions()) self->SendImpression(bundle);
}

// Nobody is told here ------------------------------------------------------------------------------------------------

Task<bool> ScriptableCrossPromoEvents::WaitAnalyticsReady() { co_return true; }
void ScriptableCrossPromoEvents::SendClickEvent(const GameInfo&, const std::string&, const Customizer&) {
    Debug::LogInfo("You should send click event to analytics!");
}
void ScriptableCrossPromoEvents::SendImpression(const BundledImpressionData&) {
    Debug::LogInfo("You should send impression bunlde to analytics!");
}
void ScriptableCrossPromoEvents::SendInstallEvent(const InstallTrackEntry&) {
    Debug::LogInfo("You should send install event to analytics!");
}

}  // namespace Services
