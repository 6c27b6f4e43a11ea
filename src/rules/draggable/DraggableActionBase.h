#pragma once

#include "rules/conditions/RawConditions.h"
#include "touch/DraggableEventSubscriber.h"
#include "touch/InputData.h"

namespace Framework::Actions {

/// Does something when something happens to the thing that it stands on or below: a toy that squeaks while it is held,
/// a lid that opens on a plate. The happening switches it on, and its counterpart off again.
class DraggableActionBase : public DraggableEventSubscriber {
public:
    /// What switches it on, and off. The numbers are stored.
    enum class TriggerType {
        PointerDownUp = 0,        // a finger on the thing
        TapToggle = 10,           // a tap, and the next one
        SimpleTap = 15,           // every tap; it is never off
        ZoneEnterExit = 20,       // carried into a zone, and out
        SocketEnterExit = 30,     // held over a socket that would take it
        SocketSnapUnsnap = 35,    // the same, where it shows how it would sit
        SocketReceiveRemove = 40  // lies in a socket
    };

    /// Whom it works on: the thing's first child, which holds its pictures, or its own object when it stands below.
    Ref<Transform> target;
    TriggerType triggerType = TriggerType::PointerDownUp;
    /// When there are any, only sockets of these kinds count.
    std::vector<Ref<SocketTag>> triggeringSocketTags;
    bool isOn = false;
    /// Whether the happening that switched it on still lasts, for conditions.
    bool isActivated = false;
    /// Shows again at the start what it was like. Only sounds ask for it.
    bool updateOnStart = true;
    /// Must hold for zones and sockets: the source is the thing, the target what it has met.
    RawConditions::Block rawConditions;
    /// Tells the zone or socket, just before it is switched.
    FrameworkEventTransform SendDynamicTarget;

    WIRED virtual void Execute() { isOn = true; }
    WIRED virtual void Revert() { isOn = false; }
    Transform* GetTarget();

protected:
    void OnPointerDown(DownInputData data) override;
    void OnPointerUp(UpInputData data) override;
    void OnPointerTap(UpInputData data) override;
    void OnZoneEnter(ZoneEventData& zone, DraggableEventData& thing) override;
    void OnZoneExit(ZoneEventData& zone, DraggableEventData& thing) override;
    void OnSocketEnter(SocketBase* socket, const ZoneEventData* zone, const DraggableEventData* thing) override;
    void OnSocketExit(SocketBase* socket, const ZoneEventData* zone, const DraggableEventData* thing) override;
    void OnSocketReceived(Socket* socket) override;
    void OnSocketRemove(Socket* socket) override;
    void OnSnappedToSocket(Transform* anchor) override;

private:
    bool FitsTags(const SocketBase* socket) const;
    /// Switches it, if the conditions hold for what it has met.
    void Switch(Component* met, bool on);
};

}  // namespace Framework::Actions
