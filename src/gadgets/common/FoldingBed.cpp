#include "gadgets/common/FoldingBed.h"

#include "rules/animators/ActionBaseAnimator.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

constexpr float kShelvesOutOfSight = 10;

void FoldingBed::OnStart() {
    if (mainClickable) mainClickable->onPointerDown.Add(this, &FoldingBed::Change);
    // It begins as a bed or as a shelf, and its shelves with it.
    if (!changeToBed) ShowShelves(false);
}

void FoldingBed::ShowPicture(size_t state) {
    if (mainSpriteRenderer && state < stateSprites.size()) mainSpriteRenderer->SetSprite(stateSprites[state]);
}

void FoldingBed::ShowShelves(bool isShown) {
    if (!shelfSockets || _areShelvesUp != isShown) return;
    Transform& place = shelfSockets->GetTransform();
    if (!isShown) _shelfHeight = place.GetLocalPosition().y;
    place.SetLocalY(isShown ? _shelfHeight : kShelvesOutOfSight);
    _areShelvesUp = !isShown;
}

template <class T>
static void SwitchAll(const std::vector<Ref<T>>& all, bool active) {
    for (const Ref<T>& one : Live(all)) {
        if constexpr (std::is_same_v<T, GameObject>)
            one->SetActive(active);
        else
            one->GetGameObject().SetActive(active);
    }
}

/// Whatever was opened on the doors is closed when they are seen again.
static void CloseAll(const GameObject& doors) {
    std::vector<Actions::ActionBaseAnimator*> animators;
    doors.GetComponents(animators);
    for (Actions::ActionBaseAnimator* animator : animators) animator->ResetAnimation(true);
}

void FoldingBed::Change() {
    if (_step != 0) return;  // it is on its way
    Begin();
    CallLater(&FoldingBed::FinishChange, frameTime);
    CallLater(&FoldingBed::FinishColliders, 2 * frameTime);
}

void FoldingBed::Begin() {
    _step = 1;
    if (mainCollider) mainCollider->SetEnabled(false);
    if (changeToBed) {
        if (mainCollider) mainCollider->SetOffset(bedCollOffset);
        SwitchAll(topLights, true);
        ShowShelves(false);
        if (doors) {
            CloseAll(*doors);
            doors->SetActive(false);
        }
    } else {
        // Sleepers get up first: nobody may be hidden with the bed.
        for (const Ref<Socket>& bed : sleepSockets) {
            const auto sleepers = bed ? bed->GetElements() : std::vector<Ref<SocketHandlerBase>>();
            for (const Ref<SocketHandlerBase>& sleeper : Live(sleepers)) {
                if (auto* body = sleeper->GetComponent<Rigidbody2D>()) body->SetSimulated(true);
                bed->TryToRemove(sleeper.Get(), true, false);
            }
        }
        SwitchAll(pillowSockets, false);
        SwitchAll(sleepSockets, false);
    }
    SwitchAll(blankets, false);
    ShowPicture(1);
}

void FoldingBed::FinishChange() {
    _step = 2;
    if (changeToBed) {
        SwitchAll(pillowSockets, true);
        SwitchAll(sleepSockets, true);
        ShowPicture(2);
    } else {
        if (mainCollider) mainCollider->SetOffset(shelfCollOffset);
        SwitchAll(topLights, false);
        if (doors) doors->SetActive(true);
        ShowShelves(true);
        ShowPicture(0);
    }
}

void FoldingBed::FinishColliders() {
    _step = 0;
    if (mainCollider) mainCollider->SetEnabled(true);
    changeToBed = !changeToBed;
}

/// A change that has begun is finished: half-way there is no place for anybody.
void FoldingBed::ComeToRest() {
    if (_step == 0) return;
    CancelCalls();
    if (_step == 1) FinishChange();
    FinishColliders();
}

bool FoldingBed::IsKeeping(const Draggable& thing) const {
    return !changeToBed && shelfSockets && thing.GetTransform().IsBelow(shelfSockets->GetTransform());
}

}  // namespace Framework::Custom
