#include "menus/MenuPrivacyPolicy.h"

#include "app/gate/CrossPromoHolder.h"
#include "engine/device/Device.h"
#include "engine/ui/Button.h"

namespace Framework::Custom {

void MenuPrivacyPolicy::OnStart() {
    if (auto* button = GetComponent<Button>()) button->OnClick.Add(this, &MenuPrivacyPolicy::Run);
}

Task<> MenuPrivacyPolicy::AskGrownUp(std::string address) {
    const CrossPromoHolder* holder = CrossPromoHolder::GetInstance();
    const auto gate = holder ? holder->GetParentalViewSystem() : nullptr;
    if (!gate || gate->IsVisible()) co_return;
    const bool isAllowed = co_await gate->Show();
    if (isAllowed) Device::Get().OpenLink(address);
}

}  // namespace Framework::Custom
