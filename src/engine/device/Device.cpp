#include "engine/device/Device.h"

#include <cassert>

#include "engine/core/Guard.h"
#include "engine/core/World.h"
#include "engine/reflection/Hook.h"

namespace Engine {
namespace {

Device* current = nullptr;

void Tell(Event<bool>& event, void (Component::*hook)(bool), bool value) {
    Guarded(nullptr, "A handler of the device failed", [&] { event(value); });
    if (!World::Exists()) return;
    std::vector<Ref<Component>> listeners;
    for (Component* component : World::Get().scenes.FindAll<Component>())
        if (component->GetType().hooks & Hook::Focus) listeners.emplace_back(component);
    // One of them may destroy the next.
    for (const Ref<Component>& listener : listeners)
        if (Component* component = listener.Get())
            Guarded(component, "Coming or going failed", [&] { (component->*hook)(value); });
}

}  // namespace

Device::Device() {
    assert(!current && "There is one device at a time");
    current = this;
}
Device::~Device() { current = nullptr; }
Device& Device::Get() {
    assert(current);
    return *current;
}
bool Device::Exists() { return current != nullptr; }

void Device::OpenLink(const std::string& address) {
    if (address.starts_with("https://") || address.starts_with("market://"))
        ShowLink(address);
    else
        Log::Error("This is no address that the app may open: " + address);
}

void Device::SendFocus(bool hasFocus) { Tell(OnFocusChanged, &Component::OnFocus, hasFocus); }
void Device::SendPause(bool isPaused) {
    Tell(OnPauseChanged, &Component::OnPause, isPaused);
    if (isPaused) GetPreferences().Flush();
}

}  // namespace Engine
