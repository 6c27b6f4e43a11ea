#pragma once

#include "characters/OutfitBase.h"
#include "engine/physics/Layers.h"
#include "parts/HidingGroup.h"

namespace Framework::Custom {

/// One picture of a piece of clothing, in its two poses.
struct RECORD OutfitSpriteLayer {
    Ref<SpriteRenderer> renderer;
    /// Standing, or an empty hand.
    Ref<Sprite> spriteZeroAdult;
    /// Seated, or a full hand. The same as the first where it is missing.
    Ref<Sprite> spriteOneAdult;
    /// Otherwise tints leave it white.
    bool tintable = true;
    /// Which of the outfit's tints it takes; -1 is none.
    int32_t channel = -1;
    /// On the torso only layers with a number here have a seated pose.
    int32_t special = 0;
    // Where the whole group hangs; only the first layer's values count.
    Vector2 offset;
    float standingRotation = 0, sittingRotation = 0;

    OutfitSpriteLayer() = default;
    OutfitSpriteLayer(SpriteRenderer* renderer, Ref<Sprite> zero, Ref<Sprite> one, int32_t special)
        : renderer(renderer), spriteZeroAdult(zero), spriteOneAdult(one), special(special) {
        Init();
    }
    void Init() {
        if (!spriteOneAdult) spriteOneAdult = spriteZeroAdult;
    }
};

/// A piece of clothing. Its pictures for torso, arms and legs lie switched off inside of it; whoever puts it on gets
/// copies of them on the limbs, which bend with these, and the folded thing is hidden for as long.
class Outfit : public OutfitBase {
public:
    using Layers = std::vector<OutfitSpriteLayer>;
    using Clones = std::vector<Ref<SpriteRenderer>>;
    /// A picture of the folded thing that takes a tint.
    struct RECORD TintedRenderer {
        Ref<SpriteRenderer> renderer;
        bool tintable = true;
        int32_t channel = -1;
    };

    Layers torso, armRight, armLeft, legRight, legLeft;
    /// The copies on whoever wears it, each for the layer of the same number.
    Clones torsoClone, armRightClone, armLeftClone, legRightClone, legLeftClone;
    std::vector<TintedRenderer> folded;
    std::vector<Color> tintChannels;
    /// What is seen of the folded thing, and what holds the pictures of the layers.
    Ref<Transform> foldedParent, spriteSetsParent;

    void Equip(CharacterBase* character, Socket* socket) override;
    void Unequip() override;
    void OnBodyStateChanged(CharacterBase* character, CharacterState state) override;
    void OnHandStateChanged(CharacterBase* character, bool right, bool left) override;

    WIRED void TintLayers(int32_t channel, Color tint);
    void SetTorsoSprites(int32_t layerIndex, Ref<Sprite> firstSprite, Ref<Sprite> secondSprite);
    // While locked, the copies don't follow the person.
    WIRED void LockAutoClonesUpdate() { _updateOutfitClones = false; }
    WIRED void UnlockAutoClonesUpdate() { _updateOutfitClones = true; }
    /// The copies that are seen.
    std::vector<SpriteRenderer*> GetClonedRenderers(bool needTorso, bool needArms, bool needLegs,
                                                    bool needInactives) const;

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;

    /// Sleeves of shirts under jackets vanish, or come back.
    virtual void SetShirtsAndJacketsState(bool active);
    virtual void SetSpecificClonesState(const Clones& renderers, bool active);
    virtual void UpdateVisualClones();
    virtual void CloneAllSprites();
    virtual void SetAllClonesState(bool active);

protected:
    /// It covers everything, so nothing else is worn with it.
    virtual bool CoversEverything() const { return false; }
    std::array<Clones*, 5> GetAllClones() {
        return {&torsoClone, &armRightClone, &armLeftClone, &legRightClone, &legLeftClone};
    }
    std::array<Layers*, 5> GetAllLayers() { return {&torso, &armRight, &armLeft, &legRight, &legLeft}; }

    bool _updateOutfitClones = true;

private:
    Clones CloneSpriteLayer(const Layers& layers, Transform* anchor, const Layers* mirrorSource);
    void FollowWearer();
    void DestroyClones();
    static void ChangeSprites(const Clones& clones, const Layers& layers, bool poseOn, bool torso);
    void SetOutfitsBasedOnType(Socket& socket);
    void SetSleeveClones(bool active, Outfit& other);
    static void TintLayer(Layers& layers, int32_t channel, Color tint, const Layers& matching);
    void HideAndDisableDraggable();
    void SetMannequinColliderAndOffset();
    void ResetMannequinColliderAndOffset();

    std::vector<Ref<HidingGroup>> _hidingGroups;
};

}  // namespace Framework::Custom
