#include "ads/BlockGame.h"

#include "ads/AgeSignals.h"
#include "engine/core/Copy.h"
#include "engine/core/World.h"
#include "engine/device/Device.h"
#include "engine/reflection/Json.h"
#include "framework/core/Debug.h"
#include "framework/input/InputManager.h"

namespace Framework::Custom {
namespace {

constexpr const char* kGoogleLogPrefix = "[334] GOOGLE DATA ";

std::string SafeLog(const std::string& text) { return text.empty() ? "<empty>" : text; }

void LogAge(const std::string& text) { Debug::LogInfo(kGoogleLogPrefix + text); }
void WarnOfAge(const std::string& text) { Debug::LogWarning(kGoogleLogPrefix + text); }

/// How old a child is, and who, is nobody's business: only developers see it.
void LogWhatIsKnown(const AgeSignalsSuccessData& data) {
    std::string text =
        "parsed success | userStatus=" + SafeLog(data.userStatus) + ", userStatusCode=" + ToText(data.userStatusCode);
    if (Debug::isDebugBuild())
        text += ", ageLower=" + ToText(data.ageLower) + ", ageUpper=" + ToText(data.ageUpper) +
                ", installId=" + SafeLog(data.installId);
    LogAge(text + ", mostRecentApprovalDateMs=" + ToText(data.mostRecentApprovalDateMs));
}

bool DecideByStatus(const std::string& status) {
    if (status == "SUPERVISED_APPROVAL_DENIED" || status == "SUPERVISED_APPROVAL_PENDING") {
        WarnOfAge("policy decision: " + status + " -> block");
        return false;
    }
    if (status == "SUPERVISED" || status == "DECLARED" || status == "VERIFIED") return true;
    if (status == "UNKNOWN")
        WarnOfAge("policy decision: UNKNOWN -> fallback");
    else
        WarnOfAge("policy decision: empty/unrecognized status '" + SafeLog(status) + "' -> fallback");
    WarnOfAge("fallback rules applied -> allow");
    return true;
}

}  // namespace

std::string BlockGame::GetGoogleAgeSignalsErrorMeaning(int32_t code) {
    static const std::map<int32_t, std::string> meanings{{-1, "API_NOT_AVAILABLE"},
                                                         {-2, "PLAY_STORE_NOT_FOUND"},
                                                         {-3, "NETWORK_ERROR"},
                                                         {-4, "PLAY_SERVICES_NOT_FOUND"},
                                                         {-5, "CANNOT_BIND_TO_SERVICE"},
                                                         {-6, "PLAY_STORE_VERSION_OUTDATED"},
                                                         {-7, "PLAY_SERVICES_VERSION_OUTDATED"},
                                                         {-8, "CLIENT_TRANSIENT_ERROR"},
                                                         {-9, "APP_NOT_OWNED"},
                                                         {-10, "SDK_VERSION_OUTDATED"},
                                                         {-100, "INTERNAL_ERROR"}};
    const auto found = meanings.find(code);
    return found == meanings.end() ? "UNKNOWN_ERROR_CODE" : found->second;
}

bool BlockGame::Decide(const AgeAnswer& answer) {
    try {
        if (answer.isError) {
            if (const auto error = Json::Read<AgeSignalsErrorData>(answer.text))
                WarnOfAge("parsed error | errorCode=" + Engine::ToText(error->errorCode) + ", message=" +
                          SafeLog(error->message) + ", meaning=" + GetGoogleAgeSignalsErrorMeaning(error->errorCode));
            else
                WarnOfAge("parsed error data is null -> fallback");
            WarnOfAge("fallback rules applied -> allow");
            return true;
        }
        if (Debug::isDebugBuild()) LogAge("success raw json: " + answer.text);
        const auto data = Json::Read<AgeSignalsSuccessData>(answer.text);
        if (!data) {
            WarnOfAge("parsed success data is null -> allow");
            return true;
        }
        LogWhatIsKnown(*data);
        return DecideByStatus(data->userStatus);
    } catch (const std::exception& error) {
        // The error quotes the answer, and with it maybe the child's identifier.
        WarnOfAge(std::string(answer.isError ? "error" : "success") + " parse exception -> allow. " +
                  (Debug::isDebugBuild() ? error.what() : ""));
        return true;
    }
}

void BlockGame::OnStart() { Ask(this); }

Task<> BlockGame::Ask(Ref<BlockGame> self) {
    Debug::LogInfo("[334] COMMON BlockGame start");
    try {
        const int timeout = std::max(self->_googleTimeoutMs, 1);
        co_await Delay(std::max(self->_pollMs, 1) / 1000.0);
        if (!self) co_return;
        const Package package = Device::Get().GetPackage();
        LogAge("requesting age signals | packageName=" + SafeLog(package.identifier) +
               " installerPackage=" + SafeLog(package.installer));
        const Task<AgeAnswer> request = Device::Get().RequestAgeSignals();
        const std::vector<AnyTask> whateverComesFirst{request, Delay(timeout / 1000.0)};
        co_await FirstOf(whateverComesFirst);
        if (!self) co_return;
        if (!request.IsDone())
            WarnOfAge("timeout waiting for age signals after " + Engine::ToText(timeout) + "ms -> allow");
        else if (!Decide(request.GetResult()))
            co_return self->Block();
        LogAge("BlockGame: allowed.");
    } catch (const std::exception& error) {
        WarnOfAge(std::string("bridge call failed -> allow. ") + error.what());
    }
}

void BlockGame::Block() {
    WarnOfAge("BlockGame: blocking due to age signals result.");
    if (!_blockGamePrefab) WarnOfAge("Block(): there is no block prefab");
    if (_screen || !_blockGamePrefab) return;
    _screen = &Copy(*_blockGamePrefab);
    World::Get().scenes.Keep(*_screen);
    // The answer may take seconds, and the child play meanwhile: what it holds must not stay in its hand.
    if (auto* input = FindManager<InputManager>()) input->DropAllInputs();
}

}  // namespace Framework::Custom
