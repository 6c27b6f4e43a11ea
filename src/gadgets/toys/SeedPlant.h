#pragma once

#include "engine/graphics/SpriteRenderer.h"
#include "framework/sound/AudioController.h"
#include "gadgets/toys/SeedBase.h"
#include "parts/ParticleSystemEntity.h"
#include "rules/animators/ActionBaseAnimator.h"
#include "touch/Draggable.h"

namespace Framework::Core::Sockets {
class Socket;
}

namespace Framework::Custom {

/// Earth in which something grows, look by look, until it bears fruit. What is picked grows back. What is sown says what
/// becomes of it: a `Seed` that is put into the socket beside it, or a `SeedBag`. A tap clears the earth.
///
/// Fruit hangs below its first child.
class SeedPlant : public Behaviour {
public:
    using FruitSetup = SeedBase::FruitSetup;

    /// Itself, if it can be carried.
    Ref<Draggable> draggable;
    // Seconds from one look to the next, and until a picked fruit is back.
    float stateChangeInterval = 2;
    float generateItemsInterval = 10;
    Ref<SpriteRenderer> plantSpriteRenderer;
    /// Shows the looks, one a step: an `ActionSpriteAnimator` pictures, an `ActionGameObjectAnimator` objects.
    Ref<Actions::ActionBaseAnimator> animator;
    Ref<AudioClip> growSound;
    bool destroyOnTap = true;
    /// What was picked is back when the room is entered.
    bool autoGrowFruits = true;
    /// Seen when a tap clears it.
    Ref<ParticleSystemEntity> destroyParticleEntity;

    // How far it is ---------------------------------------------------------------------------------------------------

    UNSAVED bool hasStoppedGrowing = false;
    /// Also when it is grown.
    bool isGrowing = false;
    bool grown = false;
    /// Something was sown.
    bool hasBeenSetup = false;
    bool hasStartedGrowing = false;
    // What was sown says these.
    std::vector<Ref<Sprite>> plantSpriteStates;
    std::vector<Ref<GameObject>> plantGameObjectStates;
    Ref<GameObject> fruit;
    std::vector<FruitSetup> fruitPositions;
    /// Where fruit is to grow back.
    std::vector<FruitSetup> queuedPositions;

    // Each is told in code first and then to designers.
    Event<> OnStartGrowing, OnStateChange, OnStopGrowing, OnDestroyed, OnFruitCreated, OnFruitRemoved;
    FrameworkEvent StartGrowing, StateChange, StopGrowing, Destroyed, FruitCreated, FruitRemoved;

    // -----------------------------------------------------------------------------------------------------------------

    /// Says what grows. The fruit that it knows stays if none is given.
    void SetupPlant(const std::vector<Ref<Sprite>>& states, GameObject* newFruit,
                    const std::vector<FruitSetup>& positions);
    void SetupPlant(const std::vector<Ref<GameObject>>& states, GameObject* newFruit,
                    const std::vector<FruitSetup>& positions);
    WIRED virtual void StartGrowth();
    /// Until it is told to grow on.
    WIRED void StopGrowth();
    /// Clears the earth. What was sown is sent home.
    WIRED virtual void ResetPlant();
    virtual void CreateFruits(const std::vector<FruitSetup>& positions);
    virtual void CreateFruit(const FruitSetup& fruitSetup);

    void OnStart() override;
    void OnDestroy() override;

protected:
    virtual void RemoveEvents();
    virtual void CancelInvokes();
    virtual void ActionSpriteAnimator_OnAnimationEnd();
    virtual void Draggable_OnPointerTap(UpInputData);
    virtual void CreateFruitInvoke();

private:
    void ListenToTaps();
    void Resume();
    void GrowOn();
    void ChangeState();
    void PlayGrowSound();
    void StopGrowSound();
    void ShowPlant(bool isShown);
    void TakeOver(GameObject* newFruit, const std::vector<FruitSetup>& positions, bool isRightAnimator);

    Transform* GetFruitHolder() const { return GetTransform().GetChildCount() ? GetTransform().GetChild(0) : nullptr; }
    std::vector<Draggable*> GetFruits() const;
    void FruitPicked(DownInputData data);
    void FruitLetGo(UpInputData data);

    void Handler_OnReceiving(Socket* socket);
    void Handler_OnRemoved(Socket* socket);

    Ref<AudioController> _audioController;
};

}  // namespace Framework::Custom
