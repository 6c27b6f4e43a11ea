#pragma once

#include "framework/core/ComeToRest.h"
#include "pets/PetBase.h"
#include "touch/sockets/DraggableSocketHandler.h"

namespace Framework::Custom {

/// An animal that stands, sits, sleeps or is carried. Places, fingers and taps lead it from one to the other, and now
/// and then it does something by itself. Kinds of pets say what each of its abilities is made of.
class Pet : public PetBase, public IComeToRest {
public:
    void ChangeState(StateType newState) override;
    virtual void SetToSittingState();
    virtual void SetToStandingState();
    /// It lets fall what it has in its mouth.
    virtual void SetToSleepingState();
    void SetToDraggedState();

    void StartMovement() override;
    void StopMovement() override;
    void StartMovementAnimation() override;
    void StopMovementAnimation() override;
    void CalculateColliders() override;

    IPetMovementBehaviour* GetPetMovementBehaviour() const { return petMovementBehaviour.get(); }

    void OnCreate() override;
    void OnEnable() override;
    void OnStart() override;
    void OnDestroy() override;
    void ComeToRest() override;

protected:
    // Its abilities, made in this order when it is created.
    virtual std::unique_ptr<IPetMovementBehaviour> GetMovementBehaviour() = 0;
    virtual std::unique_ptr<IPetAnimationBehaviour> GetMovementAnimationBehaviour() = 0;
    virtual std::unique_ptr<IPetStateBehaviour> GetStateBehaviour() = 0;
    virtual std::unique_ptr<IPetDirtBehaviour> GetDirtBehaviour() = 0;
    virtual std::unique_ptr<IPetBlinkBehaviour> GetBlinkBehaviour() = 0;
    virtual std::unique_ptr<IPetAnimationBehaviour> GetMouthAnimationBehaviour() = 0;
    virtual std::unique_ptr<IPetTricksBehaviour> GetTricksBehaviour() = 0;
    virtual std::unique_ptr<IPetSocketBehaviour> GetSocketBehaviour() = 0;
    virtual std::unique_ptr<IPetDraggableBehaviour> GetDraggableBehaviour() = 0;
    /// What only this kind of pet has.
    virtual void CreateSpecificBehaviours() = 0;

    Ref<DraggableSocketHandler> socketHandler;

private:
    /// It was in a place already when the room was entered.
    void ChangeStateBasedOnSocketType();
    void DecideOnRandomAnimation();
    void OpenMouthSockets();
    void CloseMouthSockets();
    void ShowDirt();
    void TellState();

    Vector3 _mouthPlace;
};

}  // namespace Framework::Custom
