#include "gadgets/common/DraggableLookAt.h"

#include "framework/core/Debug.h"
#include "framework/sound/SoundManager.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

void DraggableLookAt::OnStart() {
    const char* missing = nullptr;
    _draggableSocketHandler = GetComponent<DraggableSocketHandler>();
    if (!sprites) sprites = GetTransform().GetChild(0);
    if (!GetComponent<Draggable>())
        missing = " could not find a draggable component on ";
    else if (!_draggableSocketHandler)
        missing = " could not find a draggable socket handler component on ";
    else if (!sprites)
        missing = " could not find Sprites GO on ";
    if (missing) return Debug::LogWarning(GetType().fullName + missing + GetName(), this);
    _audioController = ReserveSoundAt(*this, sound);
    _lookAtModule.animateSpeed = animateSpeed;
    ToggleEvents(true);
}

void DraggableLookAt::ToggleEvents(bool add) {
    auto &drag = _draggableSocketHandler->onOverSocketDrag, &exit = _draggableSocketHandler->onOverSocketExit;
    if (add) {
        drag.Add(this, &DraggableLookAt::DraggableSocketHandler_OnOverSocketDrag);
        exit.Add(this, &DraggableLookAt::Draggable_OnOverSocketExit);
    } else {
        drag.RemoveOwner(this);
        exit.RemoveOwner(this);
    }
}

bool DraggableLookAt::OnlyHovers(SocketBase* base) {
    const auto* socket = Cast<Socket>(base);
    const SocketHandlerTagData* data = socket ? _draggableSocketHandler->HasTag(socket->tags) : nullptr;
    return data && data->hoverOnly;
}

void DraggableLookAt::DraggableSocketHandler_OnOverSocketDrag(SocketBase* socket, const ZoneEventData*,
                                                              const DraggableEventData*) {
    if (OnlyHovers(socket)) ExecuteModules(socket->GetTransform());
}

void DraggableLookAt::Draggable_OnOverSocketExit(SocketBase* socket, const ZoneEventData*, const DraggableEventData*) {
    if (OnlyHovers(socket)) StopModules();
}

void DraggableLookAt::ExecuteModules(const Transform& lookTarget) {
    if (!sprites) return;
    if (_audioController && !_audioController->IsPlaying()) _audioController->Play();
    if (particleEntity && !particleEntity->IsEmitting()) particleEntity->Play();
    _lookAtModule.LookAt(lookTarget, *sprites, {clampMinDegrees, clampMaxDegrees});
}

void DraggableLookAt::StopModules() {
    if (!_lookAtModule.isLookingAt) return;
    if (_audioController && _audioController->IsPlaying()) _audioController->Stop();
    if (particleEntity) particleEntity->Stop();
    _lookAtModule.StopLookAt();
}

}  // namespace Framework::Custom
