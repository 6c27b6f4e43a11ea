#pragma once

#include "characters/CharacterBase.h"
#include "engine/math/AnimationCurve.h"
#include "menus/ContextMenu.h"
#include "touch/IKeepThings.h"
#include "touch/Wobble.h"

namespace Framework::Custom {

class CharacterController;
class CoralynManager;
class Outfit;

/// Worn in place of legs. Whoever has one floats up and down in the water while nothing holds it, sinks slowly, and keeps
/// its trousers on.
///
/// Rooms never save a tail, since other rooms and apps know people with legs only: it gives back all that it has changed
/// when its person comes to rest, and takes hold again in the next frame that is played.
class CharacterFishTail final : public Behaviour, public IComeToRest, public IKeepThings {
public:
    /// The button of the moods' fan that takes the trousers off.
    static constexpr int CHARACTER_OUTFIT_HIDE = 9;
    static constexpr float TAU = 6.2831855f;

    /// A part that swings, such as the flukes.
    struct RECORD SpriteLayer {
        Ref<SpriteRenderer> renderer;
        // Zero is for swimming, one for sitting: where it hangs, at which angle, and how far it swings to each side.
        Vector2 offsetZero, offsetOne;
        float rotationZero = 0, rotationOne = 0;
        /// Its swing, from -1 to 1, over one rise and fall of the person.
        AnimationCurve pattern;
        float strength = 0, strengthOne = 0;
        UNSAVED bool isOne = false;

        void SetPose(bool isSitting);
        void Swing(float phase) const;
    };

    /// The least height at which its person floats.
    float baseOffset = 0.35f;
    /// Of one rise and fall, in radians a second.
    float hoverSpeed = 0.5f;
    /// The person rises by one to three times this.
    float hoverHeight = 0.25f;
    /// Its trunk, which hangs from the hips.
    Ref<SpriteRenderer> mainRenderer;
    Ref<Sprite> mainSpriteZero, mainSpriteOne;
    std::vector<SpriteLayer> layers;

    void Init(CoralynManager* manager, CharacterController* character);
    /// Puts it on. One that is switched off only when forced.
    void EquipAndSetup(bool forced);
    /// Gives the legs back, and is gone at once.
    void UnequipAndDestroy();
    void RemoveEventListeners();
    /// Hides what a baby's clothes have over the legs, or shows it again. Without an outfit, of what it wears.
    void SetOutfitDisablePantsArea(bool setTo, Outfit* outfit);

    void OnUpdate() override;
    void OnDestroy() override;
    void ComeToRest() override;
    /// Its person stays within reach.
    bool IsKeeping(const Draggable&) const override { return false; }
    bool IsLifting(const Draggable& thing) const override;

private:
    void RefreshState(CharacterBase* character, CharacterState state);
    void ReceivingOutfit(SocketBase* socket, SocketHandlerBase* handler, ReceiveData* data);
    void RemovedOutfit(SocketBase* socket, SocketHandlerBase* handler);
    /// Changes the person for life under water, also what others have changed back since the last frame.
    void TakeHold();
    void LetGo();
    /// The water moves hair and arms.
    void LetDrift();
    void HidePantsButton();
    bool IsFloating() const;
    /// Fingers find somebody where it is seen.
    void RaiseTouchArea(float height);

    Ref<CoralynManager> _coralynManager;
    Ref<CharacterController> _character;
    Ref<Rigidbody2D> _rigidBody;
    Ref<Draggable> _draggable;
    Ref<ContextMenu> _menu;
    Ref<Transform> _body;  // what floats
    bool _equiped = false, _isHolding = false;
    std::vector<Ref<Wobble>> _drifting;

    // As it was before.
    float _savedDrag = 0;
    bool _savedMenuEnabledPants = false;
    Color _savedMenuDisableColor;
    ContextMenuModule::TintUsage _savedMenuDisableUsage{};
    float _raisedBy = 0;
    float _restedFrom = 0;  // where it floated when it came to rest
};

}  // namespace Framework::Custom
