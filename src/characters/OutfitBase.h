#pragma once

#include "characters/CharacterBase.h"
#include "touch/DraggableEventSubscriber.h"

namespace Framework::Custom {

/// Base of all clothes: what kind they are, and who may wear them. They lie about folded until they are dropped on
/// somebody.
class OutfitBase : public DraggableEventSubscriber {
public:
    // Nobody wears two of one kind.
    bool isShirt = false, isJacket = false, isPants = false;
    // The sleeves of a shirt are hidden by those of a jacket.
    bool jacketHasSleeves = false, shirtHasSleeves = false;
    // The left limb wears the same as the right one.
    bool mirrorArms = false, mirrorLegs = false;
    /// The folded thing's touch area while a clothes stand wears it: its offset, and the size of its box.
    Vector4 originalDraggableCollider;
    float yOffsetInHand = 0;
    /// It only shows how somebody would look, and takes nothing off for good.
    bool isPreview = false;
    /// Who wears it.
    Ref<CharacterBase> character;

    virtual void Equip(CharacterBase* character, Socket* socket) = 0;
    virtual void Unequip() = 0;
    virtual void OnBodyStateChanged(CharacterBase* character, CharacterState state) = 0;
    virtual void OnHandStateChanged(CharacterBase* character, bool right, bool left) = 0;
    virtual bool ShouldBeReceived(Socket* socket, const ZoneEventData* zone, const DraggableEventData* draggable);

    /// Something was put away or on. Reports of play listen here.
    static inline Event<const std::string&> OnReported;
    /// What they call it: "Outfit Red Dress (3)" is "red_dress".
    static std::string GetReportName(std::string objectName);

    void OnCreate() override;
    void OnDestroy() override;

protected:
    void OnSocketReceived(Socket* socket) override;
    void OnSocketRemove(Socket*) override { Unequip(); }

    /// Who would wear what is put into that socket. None for a shelf, or for somebody's hand.
    static const CharacterBase* FindWearer(const Socket* socket);
};

}  // namespace Framework::Custom
