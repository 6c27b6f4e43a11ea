/*
 * Holds a handle of a shared counter from the end of the frame in which its object is enabled
 * until it is disabled.
 */
#include "parts/GameObjectEnableRefCounter.h"

namespace Framework::Custom {

void GameObjectEnableRefCounter::OnEnable() {
    StopRoutine(_wait);
    _wait = StartRoutine(TakeHandle());
}

Routine GameObjectEnableRefCounter::TakeHandle() {
    if (GetName() == "Menu Button Dad") co_return;  // it is there all the time
    co_await EndOfFrame{};
    if (_scriptableRefCounter) _handle = _scriptableRefCounter->GetHandle();
}

void GameObjectEnableRefCounter::OnDisable() {
    // A wait that still ran would take a handle after the object went off.
    StopRoutine(_wait);
    _handle.reset();
}

}  // namespace Framework::Custom
