#include "ads/Advertisement.h"

#include "app/gate/CrossPromoHolder.h"
#include "engine/core/World.h"
#include "engine/device/Device.h"
#include "framework/input/InputManager.h"

namespace Framework::Custom {

void Advertisement::OnStart() {
    if (picture) picture->OnClick.Add(this, &Advertisement::AskGrownUp);
    if (!cross) return;
    cross->OnClick.Add(this, &Advertisement::Close);
    // The room goes on below: what a child holds must not hang on its finger there.
    if (auto* input = FindManager<InputManager>()) input->DropAllInputs();
}

Task<> Advertisement::Visit(std::string address) {
    const CrossPromoHolder* holder = CrossPromoHolder::GetInstance();
    const auto gate = holder ? holder->GetParentalViewSystem() : nullptr;
    if (!gate) co_return;
    const bool isAllowed = co_await gate->Show();
    if (isAllowed) Device::Get().OpenLink(address);
}

void Advertisement::Close() {
    OnClosed();
    if (isScene)
        World::Get().scenes.Unload(GetScene());
    else
        Destroy(&GetGameObject());
}

}  // namespace Framework::Custom
