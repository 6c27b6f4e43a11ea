#pragma once

#include "rules/conditions/RawConditions.h"
#include "touch/DraggableEventSubscriber.h"
#include "touch/InputData.h"

namespace Framework::Custom {

/// Looks different wherever it is: an umbrella opens in the hand, a coat hangs on its hook and lies folded on the
/// floor. Each module stands for one kind of place and says what is switched on there.
class DraggableContextualObject : public DraggableEventSubscriber {
public:
    struct RECORD Module {
        enum class Type {
            Default = 0,
            InHand = 1,
            OverSocket = 2,
            InSocket = 3,
            OnFloor = 4,
            OnNonFloor = 5,
            InAir = 6,
            Special = 7
        };
        Type type = Type::Default;
        /// Objects, or single components of them.
        std::vector<Ref<Component>> target;
        /// The kinds of sockets that count; none means any.
        std::vector<Ref<SocketTag>> socketTags;
        /// Asked with the thing as the source and the socket, if there is one, as the target.
        Actions::RawConditions::Block conditions;
        /// Where fingers touch it then.
        Ref<Collider2D> draggableCollider;
        Ref<AudioClip> audio;
        FrameworkEvent events;
    };
    /// All that suit count; where two name the same target, the first of them.
    std::vector<Module> modules;

    WIRED void RefreshModules();
    void RefreshModules(Module::Type type, SocketBase* socket);
    /// Makes one of the modules count, whatever the place. With `force` it is told again.
    WIRED void SetContext(int index, bool force);

    void OnCreate() override;

protected:
    void OnPointerUp(UpInputData) override { _isDragged = false; }
    void OnPointerDrag(DragInputData) override;
    void OnSocketEnter(SocketBase* socket, const ZoneEventData*, const DraggableEventData*) override;
    void OnSocketExit(SocketBase*, const ZoneEventData*, const DraggableEventData*) override { RefreshLoose(); }
    void OnSocketReceived(Socket* socket) override;
    void OnSocketRemove(Socket*) override { RefreshLoose(); }
    void OnTryBeforeReceiving(Socket* socket) override;
    void OnGroundDropped(const Collision2D& collision) override;
    void OnGroundPlaced(PlacementCollider* placement) override;
    void OnDroppedInAir() override;

private:
    void HandleRespawned(Draggable*);
    void RefreshLoose();
    void RefreshGround(const GameObject& ground);
    int GetDefault();
    void Switch(const std::vector<int>& counting, bool force);

    std::vector<int> _current;  // the modules that count
    bool _isDragged = false;
    bool _firstAct = true;  // which is silent
};

}  // namespace Framework::Custom
