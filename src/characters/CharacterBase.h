#pragma once

#include "characters/CharacterData.h"
#include "touch/sockets/DraggableSocketHandler.h"

namespace Framework::Custom {

/// Somebody made of parts, at the root of them all: what playable people and clothes stands have in common. It finds its
/// parts by their names, brings body and hands into their poses, tints the skin and takes clothes off.
///
/// The look of a limb stands on the parent of its socket, and the clothes hang on that one's first child with "outfit"
/// in its name. content/templates/people/README.md shows the whole tree.
class CharacterBase : public Behaviour, public ICharacter {
public:
    /// The places for what a person wears and holds.
    struct RECORD SocketData {
        Ref<Socket> outfit, neck, hat, wig, mouth, face, handRight, handLeft, shoeRight, shoeLeft, gloveRight,
            gloveLeft;

        std::vector<Ref<Socket>> GetAllSockets() const;
        /// Those whose things are drawn among the parts of the body. The mouth is only one of them on a person.
        std::vector<Ref<Socket>> GetSocketsForSubscription(const CharacterBase& component) const;
    };
    /// Where the pictures of worn clothes hang.
    struct RECORD OutfitData {
        Ref<Transform> torso, armRight, armLeft, legRight, legLeft;

        /// In this order, from 0; none for any other number.
        Transform* GetByIndex(int index) const;
    };

    Event<CharacterBase*, CharacterState> onBodyStateChanged;
    /// Tells whether the right and the left hand are full, also when that is as before.
    Event<CharacterBase*, bool, bool> onHandsStateChanged;

    std::vector<std::string> syncTargets;
    bool inited = false;
    Ref<CharacterData> characterData;
    CharacterState state = CharacterState::Standing;
    bool handRightFull = false, handLeftFull = false;
    Color skinColor;
    std::vector<std::string> handsTargets;
    OutfitData outfitData;
    SocketData socketData;

    // The looks of the body. None where a part is missing.
    SpriteRenderer* Head() const { return headRenderer.Get(); }
    SpriteRenderer* Torso() const { return torsoRenderer.Get(); }
    SpriteRenderer* ArmRight() const { return armRightRenderer.Get(); }
    SpriteRenderer* ArmLeft() const { return armLeftRenderer.Get(); }
    SpriteRenderer* LegRight() const { return legRightRenderer.Get(); }
    SpriteRenderer* LegLeft() const { return legLeftRenderer.Get(); }

    // Somebody without data is a grown man.
    CharacterGender GetGender() const override { return characterData ? characterData->gender : CharacterGender::Male; }
    CharacterAge GetAge() const override { return characterData ? characterData->age : CharacterAge::Adult; }
    CharacterState GetState() const override { return state; }
    bool IsRightHandFull() const override { return handRightFull; }
    bool IsLeftHandFull() const override { return handLeftFull; }
    bool IsPerson() const override { return false; }

    /// Finds the parts; the looks and the places of clothes only once, unless forced.
    void Init(bool force);

    // Poses. The hands don't follow the body. Without data nothing happens.

    virtual void ChangeBodyState(CharacterState newState);
    virtual void ChangeRightHandState(bool full);
    virtual void ChangeLeftHandState(bool full);

    // Colours ------------------------------------------------------------------------------------------------------

    /// Only a saved colour is one to come back to.
    void SetSkinColor(Color color, bool save);
    WIRED void ResetSkinColor() { SetSkinColor(skinColor, false); }
    void SetRendererColor(SpriteRenderer* renderer, Color color);

    // Undressing: what is taken off falls in front of the person. ----------------------------------------------------

    WIRED void RemoveOutfitShirt() { RemoveOutfit(true, false, false, false); }
    WIRED void RemoveOutfitJacket() { RemoveOutfit(false, true, false, false); }
    WIRED void RemoveOutfitPants() { RemoveOutfit(false, false, true, false); }
    WIRED void RemoveOutfitBaby() { RemoveOutfit(false, false, false, true); }
    WIRED void RemoveOutfitAll() { RemoveOutfit(true, true, true, true); }
    void RemoveOutfit(bool isShirt, bool isJacket, bool isPants, bool isBaby);

    // Derived classes that override these call them.
    void OnCreate() override { Init(true); }
    void OnStart() override;

protected:
    CharacterBase() = default;

    // The hands' sockets receive and lose things.
    virtual void SocketReceived_HandRight(SocketBase*, SocketHandlerBase*) {}
    virtual void SocketRemoved_HandRight(SocketBase*, SocketHandlerBase*) {}
    virtual void SocketReceived_HandLeft(SocketBase*, SocketHandlerBase*) {}
    virtual void SocketRemoved_HandLeft(SocketBase*, SocketHandlerBase*) {}
    /// Something was put on or taken off.
    virtual void Socket_OutfitChange(SocketBase*, SocketHandlerBase*) {}
    // Hats, glasses and the like are drawn among the parts of the body while they are worn.
    virtual void SocketReceived(SocketBase* socket, SocketHandlerBase* handler);
    virtual void SocketRemoved(SocketBase* socket, SocketHandlerBase* handler);

    CharacterData::Targets stateTargets;
    CharacterData::Names _rightHandComponents{"Arm Right", "Arm Right Upper", "Arm Right Lower", "Hand Right Socket",
                                              "Glove Right Socket"};
    CharacterData::Names _leftHandComponents{"Arm Left", "Arm Left Upper", "Arm Left Lower", "Hand Left Socket",
                                             "Glove Left Socket"};
    CharacterData::Names _bothHandsComponents;
    Ref<SpriteRenderer> headRenderer, torsoRenderer, armRightRenderer, armLeftRenderer, legRightRenderer,
        legLeftRenderer;

private:
    void InitRendererInParent(const Socket* socket, Ref<SpriteRenderer>& renderer, Ref<Transform>& anchor);
    void ChangeHandState(bool full, const CharacterData::Names& parts, SpriteRenderer* arm, SpriteRenderer* fingers,
                         bool& isFull);

    /// Before what the hand holds; seen while it is full.
    Ref<SpriteRenderer> _fingersRight, _fingersLeft;
};

}  // namespace Framework::Custom
