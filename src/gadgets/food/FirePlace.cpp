#include "gadgets/food/FirePlace.h"

#include "engine/core/Time.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

void FirePlace::OnStart() {
    if (clickable) clickable->onPointerTap.Add(this, &FirePlace::Tapped);
    if (!socket) return;
    socket->onReceivedHandlerBase.Add(this, &FirePlace::SocketReceive);
    socket->onRemovedHandlerBase.Add(this, &FirePlace::SocketOnRemoved);
    for (const Ref<SocketHandlerBase>& log : Live(socket->GetElements())) ListenToTaps(*log, true);
    if (fireIsOn) StartBurningLogs();
}

void FirePlace::ComeToRest() {
    for (Log& log : logs) StopBurning(log);
}

void FirePlace::Tapped(UpInputData) {
    if (workingWhenFull) return;
    if (socket && socket->GetCount() > 0)
        ToggleFire();
    else
        fireIsOn = false;
}

/// Whoever taps the fire mostly meets a log.
void FirePlace::ListenToTaps(const SocketHandlerBase& item, bool isInside) {
    auto* log = item.GetComponent<Draggable>();
    if (!log || !clickable) return;
    log->onPointerTap.Remove(this, &FirePlace::Tapped);
    if (isInside) log->onPointerTap.Add(this, &FirePlace::Tapped);
}

void FirePlace::ToggleFire() {
    if (fireIsOn) {
        Extinguish();
        for (Log& log : logs) StopBurning(log);
        onFireOff.Invoke();
        return;
    }
    fireIsOn = true;
    SetFire(0, true);
    if (fireAudioControl) fireAudioControl->Execute();
    StartBurningLogs();
    onFireOn.Invoke();
}

void FirePlace::Extinguish() {
    fireIsOn = false;
    SetFire(0, false);
    SetFire(1, false);
    if (fireAudioControl) fireAudioControl->Revert();
}

void FirePlace::SetFire(size_t entry, bool burns) {
    if (entry >= firePsControl.size() || !firePsControl[entry]) return;
    if (burns)
        firePsControl[entry]->Execute();
    else
        firePsControl[entry]->Revert();
}

void FirePlace::SocketReceive(SocketBase*, SocketHandlerBase* item) {
    auto* log = item->GetComponent<Draggable>();
    if (!log) return;
    ListenToTaps(*item, true);
    // What lay on it rolls off.
    auto* handler = Cast<DraggableSocketHandler>(item);
    if (handler && !handler->snapModules.empty() && handler->snapModules[0].transform)
        for (Draggable* thing :
             handler->snapModules[0].transform->GetGameObject().GetComponentsInChildren<Draggable>()) {
            if (thing->draggableRigidbody2D) thing->draggableRigidbody2D->SetBodyType(BodyType::Dynamic);
            thing->BeginFall();
        }
    if (fireIsOn) {
        SetFire(1, true);
        StartBurningLog(*log);
    }
    if (workingWhenFull && !fireIsOn && socket->GetCount() == socket->maxAcceptedItems) ToggleFire();
}

void FirePlace::SocketOnRemoved(SocketBase*, SocketHandlerBase* item) {
    ListenToTaps(*item, false);
    if (Log* log = FindLog(item->GetComponent<Draggable>())) StopBurning(*log);
    if (!fireIsOn) return;
    if (workingWhenFull) {
        ToggleFire();
        if (auto* particles = item->GetComponent<Actions::ActionParticleSystemControl>()) particles->Execute();
    } else if (socket->GetCount() == 0) {
        Extinguish();
    }
}

// Logs ----------------------------------------------------------------------------------------------------------------

FirePlace::Log* FirePlace::FindLog(const Draggable* draggable) {
    const auto found = std::find_if(logs.begin(), logs.end(),
                                    [&](const Log& log) { return draggable && log.draggable.Get() == draggable; });
    return found == logs.end() ? nullptr : &*found;
}

void FirePlace::StartBurningLogs() {
    for (Draggable* log : socket->GetGameObject().GetComponentsInChildren<Draggable>()) StartBurningLog(*log);
}

void FirePlace::StartBurningLog(Draggable& draggable) {
    Log* log = FindLog(&draggable);
    if (!log) log = &logs.emplace_back(Log{&draggable, 0, destroyDelayTime, {}});
    StopBurning(*log);
    log->startTime = Time::Now();
    log->destroyCoroutine = StartRoutine(Burn(&draggable, log->remainingTime));
}

void FirePlace::StopBurning(Log& log) {
    if (!log.destroyCoroutine.IsRunning()) return;
    log.remainingTime -= Time::Now() - log.startTime;
    StopRoutine(std::exchange(log.destroyCoroutine, {}));
}

Routine FirePlace::Burn(Ref<Draggable> draggable, float seconds) {
    co_await Seconds{seconds};
    std::erase_if(logs, [&](const Log& log) { return log.draggable == draggable; });
    if (draggable) draggable->DestroyMe(false, false, true);
    if (workingWhenFull || socket->GetCount() == 0) Extinguish();
}

}  // namespace Framework::Custom
