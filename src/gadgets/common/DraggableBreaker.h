#pragma once

#include "engine/graphics/SpriteRenderer.h"
#include "framework/core/ComeToRest.h"
#include "touch/DraggableEventSubscriber.h"
#include "touch/InputData.h"

namespace Framework::Custom {

/// Breaks a thing that a child drops from high enough: the pieces lie there for a while, fade, and the thing comes back
/// where it belongs, or is gone for good, as its `Draggable` says. Breakable things on it break along; what else it
/// carries falls.
class DraggableBreaker : public DraggableEventSubscriber, public IComeToRest {
public:
    /// What it looks like, and the same in pieces.
    Ref<GameObject> intactLook, brokenLook;
    float brokenDuration = 5;
    float fadeDuration = 0.3f;
    /// The lowest fall that breaks it.
    float minBreakDistance = 1;
    Ref<AudioClip> sound;
    FrameworkEvent BreakStarted, BreakEnded;
    Event<> OnBreakStarted, OnBreakEnded;
    /// A child has moved it, and it has not landed since.
    bool canBreak = false;
    /// It lies there in pieces.
    bool shouldBreak = false;

    void Break(bool ignoreMinDistance, bool playSound, bool brokenByParent);
    WIRED void Break() { Break(true, true, false); }

    void OnStart() override;
    void OnEnable() override { RememberHeight(); }
    /// No piece is saved half faded.
    void ComeToRest() override { StopFading(); }

protected:
    void OnPointerMoved(DragInputData) override { canBreak = true; }
    void OnSocketRemove(Socket*) override { RememberFall(); }
    void OnBegunFall() override { RememberFall(); }
    void OnDroppedInAir() override { RememberFall(); }
    void OnGroundDropped(const Collision2D& collision) override;

private:
    void RememberHeight();
    void RememberFall();
    void BreakCarriedThings();
    void ShowPieces(bool isBroken);
    void FadeOut();
    void StopFading();
    void End();

    float _originalY = 0;
    std::vector<std::pair<Ref<SpriteRenderer>, float>> _fading;  // pieces, and how opaque they were
};

}  // namespace Framework::Custom
