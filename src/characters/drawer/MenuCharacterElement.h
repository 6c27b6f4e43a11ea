#pragma once

#include "characters/CharacterController.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/PointerEvents.h"
#include "engine/ui/ScrollRect.h"

namespace Framework::Custom {

/// One person in the drawer: a picture, taken of the person itself, with a heart beside it. Pulled up, the person comes
/// out and is carried on.
///
/// For the picture the person has to stand upright far away from the room for a frame. Whatever happens in that frame,
/// `RestoreCharacter` puts everything back first.
class MenuCharacterElement : public Behaviour, public IDragHandler, public IComeToRest {
public:
    static constexpr float duration = 0.3f;
    /// Pixels upwards until the person comes out; sideways the drawer scrolls.
    static constexpr float drag_delta = 15;

    /// The heart was touched.
    Event<MenuCharacterElement*> OnFavouriteSet;
    Event<MenuCharacterElement*> OnElementRemoved;
    /// Whoever says no keeps the person in the drawer.
    Interogation<MenuCharacterElement*> CanInteractInterogation;

    Ref<Image> captureImage;
    Ref<Button> favouriteButton;
    Ref<Image> favOnImage, favOffImage;
    /// Between one person and the next, in units of the canvas.
    int32_t Spacing = 10;

    void Init(CharacterController& character, Sprite* favOnSprite, Sprite* favOffSprite);
    CharacterController* GetCharacter() const { return _character.Get(); }
    bool IsFavourite() const { return _favourite; }
    bool CanInteract() { return CanInteractInterogation.AllTrue(this); }

    /// Takes a new picture and makes room for it at that place in the row. The scale turns units of the world into those
    /// of the canvas.
    void Show(float scale, int index);
    /// With `animate` it shrinks away and is destroyed.
    void Hide(bool animate);
    void SetFavorite(bool favourite, bool dispatchEvent);

    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;
    void OnDisable() override { RestoreCharacter(); }
    void OnDestroy() override;
    void ComeToRest() override { RestoreCharacter(); }

private:
    /// How the person was before its picture.
    struct Pose {
        Ref<Transform> parent;
        int siblingIndex;
        Vector3 position, scale;
        Quaternion rotation;
        bool isActive;
        CharacterState state;
        bool handRightFull, handLeftFull;
    };

    Routine IE_Show(float scale, int index);
    void PrepareCharacter();
    void LowerHands();
    /// In half the pixels' size.
    Sprite* CaptureCharacter(float scale, Vector2& size);
    void RestoreCharacter();
    void Select(const PointerEvent& event);
    void ToggleFavourite() { SetFavorite(!_favourite, true); }
    void FadeHeart(float seconds);
    void FreePicture();

    Ref<CharacterController> _character;
    Ref<ScrollRect> _scrollRect;
    std::optional<Pose> _pose;
    Vector2 _dragPoint;
    bool _favourite = false, _isDragged = false;
};

}  // namespace Framework::Custom
