#pragma once

#include "engine/graphics/SpriteRenderer.h"
#include "rooms/Room.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// Lays what one socket holds into a neat pile: each thing a little higher, with the last one free to be taken. Masks
/// can cover the places that are filled.
class StackInSocket : public Behaviour {
public:
    Ref<Socket> socket;
    float yDistance = 0.05f;
    /// One for each place, from the bottom up.
    std::vector<Ref<SpriteRenderer>> maskRenderers;

    // Kept for saves: they say how the masks were laid out.
    bool setUpAutomatically = false;
    int32_t placesCount = 5;
    Ref<Sprite> maskSprite;
    float placeMaskOffset = 0;
    Ref<Transform> masksParent;

    void SetUpDraggablePositions();

    void OnCreate() override;
    void OnStart() override;

private:
    void HandleReceived(SocketBase*, SocketHandlerBase* handler);
    void HandleRemoved(SocketBase*, SocketHandlerBase*);
    void ShowMasks();
};

}  // namespace Framework::Custom
