#include "minigames/locks/CoralynSecondPuzzleKeys.h"

#include "engine/core/Text.h"
#include "framework/core/Debug.h"
#include "framework/extensions/SceneExtensions.h"
#include "touch/Draggable.h"
#include "touch/sockets/Socket.h"
#include "touch/sockets/SocketHandlerBase.h"

namespace Framework::Custom {

void CoralynSecondPuzzleKeys::OnStart() {
    if (keySocket) keySocket->onReceivedHandlerBase.Add(this, &CoralynSecondPuzzleKeys::KeyReceived);
}

void CoralynSecondPuzzleKeys::KeyReceived(SocketBase*, SocketHandlerBase* key) { SpawnPuzzle(key->GetName()); }

bool CoralynSecondPuzzleKeys::IsWaiting(const Draggable& piece) const {
    const auto* handler = piece.GetComponent<SocketHandlerBase>();
    const Socket* socket = handler ? handler->GetCurrentSocket() : nullptr;
    return socket &&
           (socket == coralynPuzzles.Get() || socket == skyladPuzzles.Get() || socket == rosehallPuzzles.Get());
}

bool CoralynSecondPuzzleKeys::IsKeeping(const Draggable& thing) const {
    const auto* place = puzzleGame ? puzzleGame->GetTarget(thing.GetName()) : nullptr;
    return place && (place->hasAccepted || IsWaiting(thing));
}

bool CoralynSecondPuzzleKeys::IsPieceUnderWay() const {
    for (const Draggable* thing : FindComponentsIterator<Draggable>(GetScene(), Include::ActiveOnly)) {
        const auto* place = puzzleGame->GetTarget(thing->GetName());
        if (place && !place->hasAccepted && !IsWaiting(*thing)) return true;
    }
    return false;
}

void CoralynSecondPuzzleKeys::SpawnPuzzle(const std::string& name) {
    if (!puzzleGame || !chestSocket) return;
    // Pieces may have gone to other rooms or come home without having been placed.
    puzzleGame->chestSocketCanAccept = !IsPieceUnderWay();
    if (!puzzleGame->chestSocketCanAccept) return;

    const std::pair<const char*, Socket*> themes[] = {
        {"Coralyn", coralynPuzzles.Get()}, {"Skylad", skyladPuzzles.Get()}, {"Rosehall", rosehallPuzzles.Get()}};
    for (const auto& [theme, waiting] : themes) {
        if (!ContainsIgnoringCase(name, theme)) continue;
        auto* piece = waiting ? waiting->GetComponentInChildren<Draggable>() : nullptr;
        if (!piece) return;
        const bool isRemoved = waiting->TryToRemove(piece, false, true);
        const ReceivingSetting atOnce = ReceivingSetting::DisableTweens();
        const bool isReceived = chestSocket->TryToReceive(&piece->GetGameObject(), nullptr, nullptr, &atOnce);
        for (const std::string& line : {piece->GetName(), Engine::ToText(isRemoved), Engine::ToText(isReceived)})
            Debug::LogInfo(line, this);
        if (!isReceived) return waiting->HoldMe(&piece->GetGameObject());
        puzzleGame->chestSocketCanAccept = false;
    }
}

}  // namespace Framework::Custom
