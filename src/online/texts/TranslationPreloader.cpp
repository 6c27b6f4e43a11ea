#include "online/texts/TranslationPreloader.h"

#include "engine/device/Device.h"
#include "online/texts/Translator.h"

namespace Services {

Task<> TranslationPreloader::Preload() {
    Translator* translator = Translator::GetInstance();
    if (!translator) co_return;
    try {
        co_await translator->PreloadLanguageAsync(Device::Get().GetLanguage());
    } catch (const InternetNotReachableException&) {  // as it should be without any server
    }
}

}  // namespace Services
