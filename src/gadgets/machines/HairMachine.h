#pragma once

#include "characters/CharacterController.h"
#include "characters/CharacterHair.h"
#include "engine/graphics/SortingGroup.h"
#include "engine/physics/CircleCollider2D.h"
#include "framework/core/ComeToRest.h"
#include "gadgets/common/Scrollable.h"
#include "rules/animators/ActionBaseAnimator.h"
#include "touch/Clickable.h"

namespace Framework::Custom {

/// Gives whoever sits in its chair the hairstyle in the middle of a strip of heads. Babies have a strip of their own.
/// Hairstyles that people bring along join the strip. Beards stay with their men, and headscarves on.
class HairMachine : public Behaviour, public IComeToRest {
public:
    struct RECORD HairItem {
        /// On its head in the strip.
        Ref<CharacterHair> characterHair;
        /// Where it lay on the head that it was taken from.
        Vector2 hairLocalPos;
    };

    /// The hood comes down to the face, this far above it. Optional.
    Ref<Transform> hairChanger;
    float offsetFromFace = 0.25f;
    /// The chair.
    Ref<Socket> sittingSocket;
    Ref<Clickable> okClickable;
    Ref<Scrollable> adultScrollable, babyScrollable;
    Ref<Actions::ActionBaseAnimator> idleAnimator, workingAnimator;
    /// What a new hairstyle is shown on.
    Ref<GameObject> adultHead, babyHead;
    /// Seen while the chair is empty.
    Ref<GameObject> logo;
    /// What is in the strips, in their order.
    std::vector<HairItem> hairs, babyHairs;
    /// Felt only while somebody sits there and the machine is not at work.
    std::vector<Ref<CircleCollider2D>> colliders;
    bool babyScrollableIsOn = false;
    // Of a strip that is hidden behind the window's ground, and of one that is seen.
    int32_t defaultSortingOrder = -7, showingSortingOrder = -2;
    /// The new hair takes the colour of the old one.
    bool keepCharacterHairColor = false;
    /// Kept for saves; without effect.
    Ref<Transform> cloneParent;
    /// The height of the hood at rest.
    float hairChangerYPos = 0;

    void OnCreate() override;
    void OnStart() override;
    void ComeToRest() override;

private:
    void CharacterSat(SocketBase*, SocketHandlerBase*);
    void CharacterLeft(SocketBase*, SocketHandlerBase*);
    CharacterController* GetSitting() const;
    /// What can be cut and washed of whoever sits there, or none.
    CharacterHair* GetSittingHair() const;
    void ShowStrip(const CharacterController* character);
    void SetTouchable(bool isTouchable);
    float GetHoodHeight() const;

    std::vector<HairItem>& GetActiveHairs() { return babyScrollableIsOn ? babyHairs : hairs; }
    bool IsNew(const CharacterHair& hair);
    void AddHair(const CharacterHair& hair);

    void OkTapped(UpInputData);
    void WorkEnded(Actions::ActionBaseAnimator*, int, int);
    const HairItem* GetChosen();
    void ChangeHair(CharacterHair& hair, const HairItem& chosen);

    Tween _hood;
    bool _isWorking = false;
};

}  // namespace Framework::Custom
