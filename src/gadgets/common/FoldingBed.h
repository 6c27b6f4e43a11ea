#pragma once

#include "engine/graphics/SpriteRenderer.h"
#include "engine/physics/BoxCollider2D.h"
#include "framework/core/ComeToRest.h"
#include "touch/Clickable.h"
#include "touch/IKeepThings.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// A bed that folds up into the wall and is a shelf then. A press folds it, and the next one brings it down again.
/// Whoever sleeps in it falls out.
class FoldingBed : public Behaviour, public IComeToRest, public IKeepThings {
public:
    /// Seconds from one picture to the next.
    float frameTime = 0.1f;
    /// Kept for saves; has no effect.
    Vector2 moveShelvesHere;
    // Where the collider is in both forms.
    Vector2 bedCollOffset, shelfCollOffset;
    Ref<Clickable> mainClickable;
    Ref<BoxCollider2D> mainCollider;
    Ref<SpriteRenderer> mainSpriteRenderer;
    /// The shelf, half-way, and the bed.
    std::vector<Ref<Sprite>> stateSprites;
    /// Of the shelf.
    Ref<GameObject> doors;
    // Of the bed.
    std::vector<Ref<GameObject>> topLights, blankets;
    std::vector<Ref<Socket>> sleepSockets, pillowSockets;
    /// Holds the places of the shelf; out of sight while it is a bed.
    Ref<GameObject> shelfSockets;
    /// What the next press makes of it.
    bool changeToBed = false;

    WIRED void Change();

    void OnStart() override;
    void ComeToRest() override;
    /// While it is a bed, what lies on its shelves waits for the next press.
    bool IsKeeping(const Draggable& thing) const override;

private:
    void ShowPicture(size_t state);
    void ShowShelves(bool isShown);
    void Begin();
    void FinishChange();
    void FinishColliders();

    SAVED bool _areShelvesUp = false;
    SAVED float _shelfHeight = 0;  // of their holder, while it is a shelf
    int _step = 0;                 // of a change that is under way
};

}  // namespace Framework::Custom
