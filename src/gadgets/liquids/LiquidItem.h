#pragma once

#include <optional>

#include "characters/drawer/IRedrawable.h"
#include "framework/core/ComeToRest.h"
#include "framework/sound/AudioController.h"
#include "gadgets/liquids/LiquidItemBase.h"
#include "gadgets/liquids/LiquidStream.h"
#include "parts/modules/ModuleDraggableSnap.h"
#include "touch/Draggable.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// Holds something to drink: a cup, a jug, a sink. Carried over another one it pours, and the two liquids mix; at
/// somebody's mouth it is drunk, as long as a finger holds it there. Taps and machines fill it.
///
/// It pours into the container that the socket below it stands on. The first child holds the pictures, which tilt.
class LiquidItem : public LiquidItemBase, public IComeToRest, public IRedrawable {
public:
    // What is in it. All of these answer the change that was really made: 0 for a full or an empty one. A tint is the
    // colour of what is added, and mixes with the one that is there. -------------------------------------------------

    float AddAmount(float change, bool force = false) { return ChangeAmountInternal(change, {}, force); }
    /// So much a second, for this frame.
    float ChangeAmount(float change, std::optional<Color> tint = {}, bool force = false);
    float ChangeAmountInternal(float change, std::optional<Color> tint, bool force);

    float GetAmount() const override { return amount; }
    void SetAmount(float value) override;
    float GetPercent() override;
    float GetVolume() const override { return maxVolume; }
    Color GetColor() const { return currentColor; }
    WIRED void ChangeColor(Color newColor) override;
    void ChangeColorAndTint(Color color);

    // By itself, also after the room was left, until it is full or empty. ----------------------------------------------

    WIRED void StartAutoFill() { StartAutoChange(pourSpeed); }
    WIRED void StartAutoEmpty() { StartAutoChange(-pourSpeed); }
    WIRED void StartAutoChange(float rate);
    WIRED void StopAutoChange() { shouldAutoChangeAmount = false; }

    // In the hand ------------------------------------------------------------------------------------------------------

    WIRED void StartDrinking(bool silent) override;
    WIRED void StopDrinking() override;
    bool Pour() override;
    WIRED void StopPouring() override;

    /// The picture that shows how high the liquid stands, or none.
    SpriteRenderer* GetLevelSprite() const;

    void Redraw() override { OnUpdate(); }
    void ComeToRest() override;
    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    /// Whether two amounts count as the same.
    static bool AproximateToZero(float f1, float f2);
    void SnapAmount();
    void SetAmountsToPercent();
    void UpdateTopGameObject();
    void TintPictures();
    void PlaySound(AudioClip* clip);
    void StopSound();

    void Draggable_OnPointerHold(HoldInputData);
    void Draggable_OnBeforeRespawned(Draggable*);
    void Handler_OnOverSocketEnter(SocketBase* socket, const ZoneEventData*, const DraggableEventData*);
    void Handler_OnOverSocketStay(SocketBase* socket, const ZoneEventData*, const DraggableEventData*);
    void TryToPourInto(Socket& socket);
    void Handler_OnOverSocketExit(SocketBase* socket, const ZoneEventData*, const DraggableEventData*);
    void SnapModule_OnLockEnd(Transform*, Transform*);
    void SnapModule_OnUnlock(Transform*, Transform*);
    void BeginStream();
    void PutPsBackInSelf() { _stream.PutBack(); }

    SAVED bool shouldAutoChangeAmount = false;
    SAVED float autoChangeAmountBy = 0;

    /// What the last step changed without being seen: so close to empty or full, the amount stays there until several
    /// steps add up.
    float _unseen = 0;
    std::vector<Ref<SpriteRenderer>> _topRenderers, _splashRenderers;
    Ref<Draggable> _draggable;
    Ref<Transform> _firstChild;
    ModuleDraggableSnap _snapModule;
    Tween _tilt;
    Ref<AudioController> _audioController;
    Ref<LiquidItem> _targetLiquid;
    Ref<Socket> _targetSocket;
    bool _isBound = false;  // it has told that it pours
    LiquidStream _stream;
};

}  // namespace Framework::Custom
