#include "phone/buttons/SantaButton.h"

#include "phone/PhoneUI.h"

namespace Framework::Custom {

void SantaButton::OnPointerClick(const PointerEvent& event) {
    PhoneSystemUIButton::OnPointerClick(event);
    PhoneUI* phone = GetPhone();
    if (!phone || !CanStartTask()) return;
    if (_analyticsEventPipe) _analyticsEventPipe->InvokeCustomEvent("phone", "task", SANTA_TASK_ID);
    phone->SetCurrentTaskId(SANTA_TASK_ID);
    phone->RunCurrentTask(KAR1_BUNDLE_ID, this);
    phone->Hide();
}

}  // namespace Framework::Custom
