/*
 * Takes a plant from sowing through growth to fruit, and back to empty earth. SetupPlant stores
 * what was sown, StartGrowth has ChangeState called at intervals, and each call advances the
 * animator until its OnAnimationEnd marks the plant as grown and hangs the fruit. A picked fruit
 * puts its placement into queuedPositions, and a delayed CreateFruitInvoke takes one out again.
 * ResetPlant empties the earth and tells the seeds. The flags and the queue hold the progress, and
 * Resume starts timers and listeners again from them.
 */
#include "gadgets/toys/SeedPlant.h"

#include "engine/core/Copy.h"
#include "framework/core/Debug.h"
#include "framework/core/SocketTagValues.h"
#include "framework/sound/SoundManager.h"
#include "gadgets/toys/Seed.h"
#include "rules/animators/ActionGameObjectAnimator.h"
#include "rules/animators/ActionSpriteAnimator.h"
#include "rules/conditions/ConditionWord.h"
#include "touch/Clickable.h"

namespace Framework::Custom {
namespace {

// Conditions that rules can ask about a plant. A grown one still answers yes to plant_growing,
// since growing to the end leaves isGrowing set.
const Actions::ConditionWord plantWords[] = {
    {"plant_growing", [](const SeedPlant& plant) { return plant.isGrowing; }},
    {"plant_grown", [](const SeedPlant& plant) { return plant.grown; }},
    {"plant_set", [](const SeedPlant& plant) { return plant.hasBeenSetup; }},
    Actions::ConditionWord::Presence<SeedPlant>("is_plant", Actions::ConditionSearch::ObjectAndChildren),
};

constexpr float kSecondsToRipen = 0.3f;

void DropFruit(Draggable& fruit) {
    // It leaves the plant first: as a child it would be destroyed when the plant is cleared.
    fruit.GetTransform().SetParent(nullptr);
    fruit.TransformRotate(0, fruit.resetScaleAndRotationDuration);
    fruit.TransformScale(1, fruit.resetScaleAndRotationDuration);
    fruit.BeginFall();
}

}  // namespace

// Its life ------------------------------------------------------------------------------------------------------------

void SeedPlant::OnStart() {
    if (auto* handler = GetComponent<DraggableSocketHandler>()) {
        handler->onReceivingBySocket.Add(this, &SeedPlant::Handler_OnReceiving);
        handler->onRemovedFromSocket.Add(this, &SeedPlant::Handler_OnRemoved);
    }
    if (!draggable) draggable = GetComponent<Draggable>();
    // Earth that is itself destroyed is cleared as after a tap, but without the particles.
    if (draggable) draggable->onDestroyed.Add(this, &SeedPlant::ResetPlant);
    if (destroyOnTap) ListenToTaps();
    _audioController = ReserveSoundAt(*this, growSound, true);
    // A plant that was sown but not started stays hidden; StartGrowth shows it.
    if (hasBeenSetup && !hasStartedGrowing) ShowPlant(false);
    // Comes last, because GrowOn plays the sound that is reserved above.
    Resume();
}

void SeedPlant::ListenToTaps() {
    if (draggable)
        draggable->onPointerTap.Add(this, &SeedPlant::Draggable_OnPointerTap);
    else if (auto* clickable = GetComponent<Clickable>())
        clickable->onPointerTap.Add(this, &SeedPlant::Draggable_OnPointerTap);
    else
        Debug::LogWarning(GetType().fullName + " Destroy on tap checked but no draggable!", this);
}

/// Goes on from where the room was left.
void SeedPlant::Resume() {
    if (isGrowing && !grown) return GrowOn();
    if (!grown) return;
    // FruitPicked clears ignoreGravity, so the flag tells fruit that still hangs from fruit that
    // was already picked.
    for (Draggable* hanging : GetFruits())
        if (hanging->ignoreGravity)
            hanging->onPointerDown.Add(this, &SeedPlant::FruitPicked);
        else
            DropFruit(*hanging);  // a finger lay on it
    // The queue is emptied before the fruit is made. Without autoGrowFruits each entry gets its
    // own call, all with the same delay from now: three entries come back together, after 10
    // seconds by default.
    if (autoGrowFruits)
        CreateFruits(std::exchange(queuedPositions, {}));
    else
        for (size_t i = 0; i < queuedPositions.size(); ++i)
            CallLater(&SeedPlant::CreateFruitInvoke, generateItemsInterval);
}

void SeedPlant::OnDestroy() {
    CancelInvokes();
    RemoveEvents();
    if (_audioController) Destroy(&_audioController->GetGameObject());
}

void SeedPlant::CancelInvokes() {
    CancelCalls(&SeedPlant::ChangeState);
    CancelCalls(&SeedPlant::CreateFruitInvoke);
}

void SeedPlant::RemoveEvents() {
    if (draggable) draggable->onPointerTap.Remove(this, &SeedPlant::Draggable_OnPointerTap);
    if (auto* clickable = GetComponent<Clickable>())
        clickable->onPointerTap.Remove(this, &SeedPlant::Draggable_OnPointerTap);
    if (animator) animator->OnAnimationEnd.Remove(this, &SeedPlant::ActionSpriteAnimator_OnAnimationEnd);
    if (auto* handler = GetComponent<DraggableSocketHandler>()) {
        handler->onReceivingBySocket.Remove(this, &SeedPlant::Handler_OnReceiving);
        handler->onRemovedFromSocket.Remove(this, &SeedPlant::Handler_OnRemoved);
    }
}

// Nothing is sown in the bin.

void SeedPlant::Handler_OnReceiving(Socket* socket) {
    // While disabled, the plant refuses SetupPlant and StartGrowth.
    if (socket->HasTag(SocketTagValues::SANITARY_TRASHCAN())) SetEnabled(false);
}

void SeedPlant::Handler_OnRemoved(Socket* socket) {
    if (socket->HasTag(SocketTagValues::SANITARY_TRASHCAN())) SetEnabled(true);
}

// Sowing --------------------------------------------------------------------------------------------------------------

void SeedPlant::SetupPlant(const std::vector<Ref<Sprite>>& states, GameObject* newFruit,
                           const std::vector<FruitSetup>& positions) {
    if (!IsEnabled()) return;
    plantSpriteStates = states;
    // An animator of another kind gets no pictures, but the rest is stored and the plant still
    // counts as set up; TakeOver only logs a warning.
    auto* pictures = Cast<Actions::ActionSpriteAnimator>(animator.Get());
    if (pictures) pictures->sprites = states;
    TakeOver(newFruit, positions, pictures != nullptr);
}

void SeedPlant::SetupPlant(const std::vector<Ref<GameObject>>& states, GameObject* newFruit,
                           const std::vector<FruitSetup>& positions) {
    if (!IsEnabled()) return;
    plantGameObjectStates = states;
    ShowPlant(true);
    auto* objects = Cast<Actions::ActionGameObjectAnimator>(animator.Get());
    if (objects) objects->gameObjects = states;
    TakeOver(newFruit, positions, objects != nullptr);
}

void SeedPlant::TakeOver(GameObject* newFruit, const std::vector<FruitSetup>& positions, bool isRightAnimator) {
    if (!isRightAnimator) Debug::LogWarning(GetType().fullName + " wrong parameter type for current animator.", this);
    if (newFruit) fruit = newFruit;
    // A copy, so the plant does not depend on the seed or bag that sowed it.
    fruitPositions = positions;
    hasBeenSetup = true;
}

void SeedPlant::ShowPlant(bool isShown) {
    if (plantSpriteRenderer) plantSpriteRenderer->GetGameObject().SetActive(isShown);
}

// Growing -------------------------------------------------------------------------------------------------------------

void SeedPlant::StartGrowth() {
    // A second call must not get through, or GrowOn would add its listener and its repeated call
    // twice.
    if (!IsEnabled() || isGrowing || grown) return;
    ShowPlant(true);
    // After StopGrowth the animator is not set back, so growth goes on from the look that it had
    // reached.
    if (animator && !hasStoppedGrowing) animator->Display(0, 1);
    hasStoppedGrowing = false;
    isGrowing = hasStartedGrowing = true;
    GrowOn();
    OnStartGrowing();
    StartGrowing.Invoke();
}

void SeedPlant::GrowOn() {
    if (animator) animator->OnAnimationEnd.Add(this, &SeedPlant::ActionSpriteAnimator_OnAnimationEnd);
    // The first step comes after one interval, not at once: by default at 2, 4 and 6 seconds.
    CallRepeatedly(&SeedPlant::ChangeState, stateChangeInterval, stateChangeInterval);
    PlayGrowSound();
}

void SeedPlant::ChangeState() {
    if (animator) animator->Execute();
    OnStateChange();
    StateChange.Invoke();
}

void SeedPlant::ActionSpriteAnimator_OnAnimationEnd() {
    animator->OnAnimationEnd.Remove(this, &SeedPlant::ActionSpriteAnimator_OnAnimationEnd);
    // isGrowing stays true; grown is what marks the end. The repeated call has to be cancelled
    // below, or the animator would go on stepping.
    grown = true;
    CancelCalls(&SeedPlant::ChangeState);
    CreateFruits(fruitPositions);
    StopGrowSound();
    OnStopGrowing();
    StopGrowing.Invoke();
}

void SeedPlant::StopGrowth() {
    CancelInvokes();
    if (animator) animator->OnAnimationEnd.Remove(this, &SeedPlant::ActionSpriteAnimator_OnAnimationEnd);
    StopGrowSound();
    hasStoppedGrowing = true;
    isGrowing = false;
}

void SeedPlant::PlayGrowSound() {
    if (_audioController && !_audioController->IsPlaying()) _audioController->Play();
}

void SeedPlant::StopGrowSound() {
    if (_audioController) _audioController->Stop();
}

// Fruit ---------------------------------------------------------------------------------------------------------------

std::vector<Draggable*> SeedPlant::GetFruits() const {
    const Transform* holder = GetFruitHolder();
    return holder ? holder->GetGameObject().GetComponentsInChildren<Draggable>(Include::Inactive)
                  : std::vector<Draggable*>();
}

void SeedPlant::CreateFruits(const std::vector<FruitSetup>& positions) {
    if (!fruit) return;
    // Growth passes fruitPositions itself, and a listener told by CreateFruit may sow anew and
    // change it, so the loop runs over a copy.
    for (const FruitSetup& position : std::vector(positions)) CreateFruit(position);
}

void SeedPlant::CreateFruit(const FruitSetup& fruitSetup) {
    Transform* holder = GetFruitHolder();
    if (!fruit || !holder) return;
    if (auto* handler = fruit->GetComponent<SocketHandlerBase>()) handler->DiscardFromCurrentSocket(false);
    GameObject& object = Copy(*fruit, *holder);
    Transform& place = object.GetTransform();
    place.SetLocalPosition({fruitSetup.fruitPosition.x, fruitSetup.fruitPosition.y, 0});
    place.SetLocalAngle(fruitSetup.fruitRotation);
    place.SetLocalScale({fruitSetup.fruitMaxScale.x, fruitSetup.fruitMaxScale.y, 1});
    object.SetActive(true);
    if (auto* thing = object.GetComponent<Draggable>()) {
        // Keeps the fruit hanging where it was placed, until FruitPicked takes the flag away.
        thing->ignoreGravity = true;
        thing->destroyForever = true;
        thing->onPointerDown.Add(this, &SeedPlant::FruitPicked);
        if (thing->draggableRigidbody2D) thing->draggableRigidbody2D->SetSimulated(true);
        const Vector3 size = place.GetLocalScale();
        // It ripens from a tenth: a full scale of 1 starts at 0.1 and gets to 1 in 0.3 seconds.
        place.SetLocalScale(size * 0.1f);
        thing->TransformScale(size, kSecondsToRipen);
    } else {
        Debug::LogWarning(GetType().fullName + " no draggable on fruit from plant: " + GetName(), this);
    }
    OnFruitCreated();
    FruitCreated.Invoke();
}

void SeedPlant::FruitPicked(DownInputData data) {
    auto* picked = dynamic_cast<Draggable*>(data.target);
    if (!picked) return;
    // One fruit counts once: grabbing it again must not queue another.
    picked->onPointerDown.Remove(this, &SeedPlant::FruitPicked);
    picked->onPointerUp.Add(this, &SeedPlant::FruitLetGo);
    picked->ignoreGravity = false;
    // A fruit that is a seed itself must not be sent away when this plant is cleared later.
    if (auto* seed = picked->GetComponent<Seed>()) seed->LeavePlant();
    // Has to come before the scale is read. A fruit picked while it ripens would otherwise be
    // queued at, say, 0.4 of its size and grow back small.
    picked->CompleteTransforms();
    const Transform& place = picked->GetTransform();
    queuedPositions.push_back(
        {Vector2(place.GetLocalPosition()), Vector2(place.GetLocalScale()), place.GetLocalEulerAngles().z});
    CallLater(&SeedPlant::CreateFruitInvoke, generateItemsInterval);
    OnFruitRemoved();
    FruitRemoved.Invoke();
}

/// Where the finger has only touched it, it would hang on beside the one that grows back.
void SeedPlant::FruitLetGo(UpInputData data) {
    auto* picked = dynamic_cast<Draggable*>(data.target);
    if (!picked) return;
    picked->onPointerUp.Remove(this, &SeedPlant::FruitLetGo);
    if (!picked->WasDragged()) DropFruit(*picked);
}

void SeedPlant::CreateFruitInvoke() {
    if (queuedPositions.empty()) return;
    // The last one picked comes back first: after A and then B, the first call brings B and the
    // second A. The entry leaves the queue before CreateFruit tells its listeners, who may change
    // the queue.
    const FruitSetup last = queuedPositions.back();
    queuedPositions.pop_back();
    CreateFruit(last);
}

// Clearing ------------------------------------------------------------------------------------------------------------

void SeedPlant::Draggable_OnPointerTap(UpInputData) {
    if (destroyParticleEntity) destroyParticleEntity->Play();
    ResetPlant();
}

void SeedPlant::ResetPlant() {
    // Pending calls go first, so that nothing steps or grows back on cleared earth.
    CancelInvokes();
    for (Draggable* hanging : GetFruits()) Object::DestroyNow(&hanging->GetGameObject());
    // An empty pot stays empty when the animator starts anew.
    ShowPlant(false);
    if (animator) {
        animator->OnAnimationEnd.Remove(this, &SeedPlant::ActionSpriteAnimator_OnAnimationEnd);
        animator->ResetAnimation(animator->GetAnimationStatesCount() > 0);
    }
    if (plantSpriteRenderer) plantSpriteRenderer->SetSprite(nullptr);
    queuedPositions.clear();
    // The fruit and its positions are kept. The next sowing replaces the positions, and the fruit
    // only if it brings one.
    plantSpriteStates.clear();
    // Cleared before the events, so that a listener may sow again at once: StartGrowth refuses
    // while isGrowing or grown is set.
    hasStartedGrowing = hasStoppedGrowing = isGrowing = grown = hasBeenSetup = false;
    StopGrowSound();
    OnDestroyed();
    Destroyed.Invoke();
    // A seed that was hidden when the room was opened hears nothing.
    for (Seed* seed : GetGameObject().GetComponentsInChildren<Seed>(Include::Inactive)) seed->SeedPlant_OnDestroyed();
}

}  // namespace Framework::Custom
