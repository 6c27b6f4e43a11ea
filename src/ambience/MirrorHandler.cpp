#include "ambience/MirrorHandler.h"

#include "engine/device/Device.h"

namespace Framework::Custom {

void MirrorHandler::OnStart() {
    if (Device::Get().GetMemoryMegabytes() >= kNeededMegabytes) {
        if (dummyObject) Destroy(dummyObject.Get());
        return;
    }
    if (reflection) Destroy(reflection.Get());
    if (dummyObject) dummyObject->SetActive(true);
}

}  // namespace Framework::Custom
