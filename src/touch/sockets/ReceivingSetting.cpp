#include "touch/sockets/ReceivingSetting.h"

namespace Framework::Core::Sockets {

ReceivingSetting ReceivingSetting::FullSilent() {
    ReceivingSetting setting;
    setting.ignoreMaxLimit = true;
    setting.sendElementEvent = false;
    setting.addToElementList = false;
    setting.setAsCurrentSocket = false;
    return setting;
}

ReceivingSetting ReceivingSetting::IgnoreMaxLimit() {
    ReceivingSetting setting;
    setting.ignoreMaxLimit = true;
    return setting;
}

ReceivingSetting ReceivingSetting::DisableTweens() {
    ReceivingSetting setting;
    setting.disableTweens = true;
    return setting;
}

ReceivingSetting ReceivingSetting::SkipFrame() {
    ReceivingSetting setting;
    setting.overrideTweenDuration = 0.01f;
    return setting;
}

}  // namespace Framework::Core::Sockets
