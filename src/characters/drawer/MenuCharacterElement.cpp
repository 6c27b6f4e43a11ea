#include "characters/drawer/MenuCharacterElement.h"

#include "characters/drawer/IRedrawable.h"
#include "engine/graphics/Camera.h"
#include "engine/tween/TransformTweens.h"
#include "engine/tween/TweenAnimation.h"
#include "engine/tween/TweenTrack.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/WidgetTweens.h"
#include "framework/extensions/GameObjectCapture.h"
#include "lighting/FlatLightReceiver.h"
#include "touch/Draggable.h"

namespace Framework::Custom {
namespace {
constexpr Vector3 kStudio{-9999, -9999, 0};
constexpr int kPixelsPerUnit = 2;  // of the canvas
constexpr float kFlyTime = 0.5f;

/// The person in daylight and with open eyes, for as long as the picture takes.
class Makeup {
public:
    explicit Makeup(CharacterController& character) {
        for (const FlatLightReceiver* receiver : character.GetGameObject().GetComponentsInChildren<FlatLightReceiver>())
            for (size_t i = 0; i < receiver->renderers.size(); ++i)
                if (SpriteRenderer* renderer = receiver->renderers[i].Get()) {
                    _colors.emplace_back(renderer, renderer->GetColor());
                    renderer->SetColor(receiver->originals[i]);
                }
        const CharacterFace* face = character.GetFace();
        if (!face || !face->visualData.eyes || face->visualData.eyes->GetSprite() != face->visualData.eyesClose) return;
        _eyes = face->visualData.eyes.Get();
        _closed = _eyes->GetSprite();
        _eyes->SetSprite(face->visualData.eyesOpen);
    }
    ~Makeup() {
        for (const auto& [renderer, color] : _colors) renderer->SetColor(color);
        if (_eyes) _eyes->SetSprite(_closed);
    }

private:
    std::vector<std::pair<SpriteRenderer*, Color>> _colors;
    SpriteRenderer* _eyes = nullptr;
    Ref<Sprite> _closed;
};
}  // namespace

void MenuCharacterElement::Init(CharacterController& character, Sprite* favOnSprite, Sprite* favOffSprite) {
    _character = &character;
    _scrollRect = GetComponentInParent<ScrollRect>(Include::Inactive);
    GetGameObject().SetActive(false);
    GetTransform().SetLocalScale({1, 1, 1});
    if (favouriteButton) favouriteButton->OnClick.Add(this, &MenuCharacterElement::ToggleFavourite);
    if (favOnImage) favOnImage->sprite = favOnSprite;
    if (favOffImage) favOffImage->sprite = favOffSprite;
    FadeHeart(0);
}

// The picture ---------------------------------------------------------------------------------------------------------

void MenuCharacterElement::Show(float scale, int index) {
    RestoreCharacter();
    StopAllRoutines();
    captureImage->color.a = 0;
    GetGameObject().SetActive(true);
    StartRoutine(IE_Show(scale, index));
}

Routine MenuCharacterElement::IE_Show(float scale, int index) {
    PrepareCharacter();
    // The person has a frame to dress and to stand up.
    co_await NextFrame{};
    Vector2 size;
    FreePicture();
    captureImage->sprite = CaptureCharacter(scale, size);
    captureImage->GetRectTransform().SetSize(size);
    TweenAlpha(*captureImage, 1, duration);
    GetTransform().SetSiblingIndex(index);
    FadeHeart(duration);
    auto* place = GetComponent<LayoutElement>();
    place->preferredWidth = 0;
    TweenValue(
        *place, [](const LayoutElement& p) { return p.preferredWidth; },
        [](LayoutElement& p, float width) { p.preferredWidth = width; }, size.x + Spacing, duration)
        .SetEase(Ease::QuadInOut);
}

void MenuCharacterElement::PrepareCharacter() {
    CharacterController& character = *_character;
    Transform& transform = character.GetTransform();
    _pose = Pose{transform.GetParent(),     transform.GetSiblingIndex(), transform.GetPosition(),
                 transform.GetLocalScale(), transform.GetRotation(),     character.GetGameObject().IsActiveSelf(),
                 character.GetState(),      character.handRightFull,     character.handLeftFull};
    transform.SetParent(nullptr);
    transform.SetPosition(kStudio);
    transform.SetRotation({});
    transform.SetLocalScale({1, 1, 1});
    character.GetGameObject().SetActive(true);
    if (character.GetState() != CharacterState::Standing) character.ChangeBodyState(CharacterState::Standing);
    LowerHands();
    for (ContextMenu* menu : character.GetGameObject().GetComponentsInChildren<ContextMenu>(Include::Inactive))
        menu->Close(0, true, true);
    for (IRedrawable* drink : character.GetGameObject().GetComponentsInChildren<IRedrawable>()) drink->Redraw();
}

/// What it holds hangs down with its arms.
void MenuCharacterElement::LowerHands() {
    _character->ChangeRightHandState(false);
    _character->ChangeLeftHandState(false);
}

Sprite* MenuCharacterElement::CaptureCharacter(float scale, Vector2& size) {
    if (!_pose || !_character) return nullptr;
    LowerHands();  // who has just come from the shared folder raised them at its start
    GameObject& object = _character->GetGameObject();
    for (Limbs* limbs : object.GetComponentsInChildren<Limbs>()) limbs->SetToDefaults(true);
    // Who was just saying hello has no speech bubble.
    for (const TweenAnimation* animation : object.GetComponentsInChildren<TweenAnimation>()) animation->Finish();
    Sprite* sprite = nullptr;
    {
        const Makeup makeup(*_character);
        const Rect view = GameObjectCapture::CalculateSpritesView(object);
        // Tall hats and fish tails are to fit into the drawer too.
        const float space = static_cast<RectTransform&>(GetTransform()).GetHeight() -
                            captureImage->GetRectTransform().GetAnchoredPosition().y;
        if (space > 0 && view.height * scale > space) scale = space / view.height;
        size = {std::floor(view.width * scale), std::floor(view.height * scale)};
        if (Texture2D* texture = GameObjectCapture().Capture(static_cast<int>(size.x) * kPixelsPerUnit,
                                                             static_cast<int>(size.y) * kPixelsPerUnit, object))
            sprite = Sprite::Create(texture);
    }
    RestoreCharacter();
    return sprite;
}

void MenuCharacterElement::RestoreCharacter() {
    const auto pose = std::exchange(_pose, {});
    if (!pose || !_character) return;
    CharacterController& character = *_character;
    Transform& transform = character.GetTransform();
    transform.SetPosition(pose->position);
    transform.SetRotation(pose->rotation);
    if (!pose->isActive) character.GetGameObject().SetActive(false);
    if (pose->parent) {
        transform.SetParent(pose->parent.Get());
        transform.SetSiblingIndex(pose->siblingIndex);
    }
    transform.SetLocalScale(pose->scale);
    if (pose->state != CharacterState::Standing) character.ChangeBodyState(pose->state);
    if (pose->handRightFull) character.ChangeRightHandState(true);
    if (pose->handLeftFull) character.ChangeLeftHandState(true);
}

void MenuCharacterElement::FreePicture() {
    const Sprite* sprite = captureImage ? captureImage->sprite.Get() : nullptr;
    if (!sprite) return;
    Texture* texture = sprite->GetTexture();
    Object::DestroyNow(captureImage->sprite.Get());
    Object::DestroyNow(texture);
}

void MenuCharacterElement::Hide(bool animate) {
    RestoreCharacter();
    StopAllRoutines();
    if (!GetGameObject().IsActiveInHierarchy()) return;
    if (!animate) return GetGameObject().SetActive(false);
    auto* place = GetComponent<LayoutElement>();
    TweenAlpha(*captureImage, 0, duration / 2);
    TweenValue(
        *place, [](const LayoutElement& p) { return p.preferredWidth; },
        [](LayoutElement& p, float width) { p.preferredWidth = width; }, 0.f, duration)
        .OnComplete(this, [this] { Object::Destroy(&GetGameObject()); });
}

void MenuCharacterElement::OnDestroy() {
    RestoreCharacter();
    FreePicture();
}

// The heart -----------------------------------------------------------------------------------------------------------

void MenuCharacterElement::SetFavorite(bool favourite, bool dispatchEvent) {
    _favourite = favourite;
    FadeHeart(duration);
    if (dispatchEvent) OnFavouriteSet(this);
}

void MenuCharacterElement::FadeHeart(float seconds) {
    const auto fade = [&](const Ref<Image>& image, float alpha) {
        if (!image) return;
        KillTweens(*image);
        if (seconds > 0)
            TweenAlpha(*image, alpha, seconds);
        else
            image->color.a = alpha;
    };
    fade(favOnImage, _favourite ? 1 : 0);
    fade(favOffImage, _favourite ? 0 : 1);
}

// Fingers -------------------------------------------------------------------------------------------------------------

void MenuCharacterElement::OnBeginDrag(const PointerEvent& event) {
    if (_scrollRect) _scrollRect->OnBeginDrag(event);
    _isDragged = CanInteract();
    _dragPoint = event.position;
}

void MenuCharacterElement::OnDrag(const PointerEvent& event) {
    if (_isDragged && event.position.y - _dragPoint.y > drag_delta) return Select(event);
    if (_scrollRect) _scrollRect->OnDrag(event);
}

void MenuCharacterElement::OnEndDrag(const PointerEvent& event) {
    if (_scrollRect) _scrollRect->OnEndDrag(event);
    _isDragged = false;
}

void MenuCharacterElement::Select(const PointerEvent& event) {
    _isDragged = false;
    if (_scrollRect) _scrollRect->OnEndDrag(event);
    RestoreCharacter();
    const Camera* camera = Camera::GetMain();
    auto* inputs = FindManager<InputManager>();
    if (!camera || !inputs || !_character) return;
    CharacterController& character = *_character;
    Transform& transform = character.GetTransform();
    const Vector2 finger = camera->ScreenToWorldPoint(event.position);
    auto* handler = character.GetComponent<DraggableSocketHandler>();
    if (handler) handler->DiscardFromCurrentSocket(true);
    transform.SetParent(nullptr);
    transform.SetPosition({finger.x, finger.y, 0});
    character.GetGameObject().SetActive(true);
    character.ChangeBodyState(CharacterState::Standing);
    auto* draggable = character.GetComponent<Draggable>();
    inputs->AddExplicitInput(draggable, finger, event.fingerId, 0);
    draggable->skipNextTap = true;

    // The person glides from its picture to the finger; a seat that takes it on the way has it at once.
    if (Transform* look = transform.GetChild(0)) {
        const Vector3 picture = captureImage->GetTransform().GetPosition();
        look->SetPosition({picture.x, picture.y, 0});
        const Tween flight = TweenLocalPosition(*look, {}, kFlyTime);
        if (handler) {
            handler->onReceivingBySocket.Add(look, [flight](Socket*) { flight.Kill(KillMode::Complete); });
            flight.OnKill(handler, [handler, look] { handler->onReceivingBySocket.RemoveLastOf(look); });
        }
    }
    Hide(true);
    OnElementRemoved(this);
}

}  // namespace Framework::Custom
