#include "engine/ui/Toggle.h"

namespace Engine {

void Toggle::SetOn(bool isOn) {
    if (isOn == _isOn) return;
    _isOn = isOn;
    ShowMark();
    const Ref<Toggle> self = this;
    WiredCall::RunAll(changeCalls, isOn);
    if (self) OnChanged(isOn);
}

void Toggle::ShowMark() {
    if (mark) mark->SetEnabled(_isOn);
}

void Toggle::OnPointerClick(const PointerEvent&) {
    if (interactable) SetOn(!_isOn);
}
void Toggle::OnEnable() { ShowMark(); }

}  // namespace Engine
