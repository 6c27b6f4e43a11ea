/*
 * Copies what a camera films into one texture and shows it on a list of screens. OnStart chooses
 * the source, either the given `renderTexture` or an own target from MakeTarget, builds the
 * texture with a sprite around it, and remembers the screens' first sprites. Tapped then starts or
 * cancels the repeated ShowLiveFeed. ComeToRest puts the remembered sprites back, and OnDestroy
 * frees what was created here, but not `renderTexture`.
 */
#include "gadgets/paint/StageCamera.h"

#include "touch/Clickable.h"

namespace Framework::Custom {

constexpr float kSecondsBetweenPictures = 0.2f;
constexpr float kScreenPixelsPerUnit = 100;

// Without a camera or a first screen `_target` stays null; OnStart then creates no texture and
// ShowLiveFeed does nothing.
void StageCamera::MakeTarget() {
    _camera = GetComponentInChildren<Camera>();
    const Sprite* screen =
        spriteRenderers.empty() || !spriteRenderers[0] ? nullptr : spriteRenderers[0]->GetSprite().Get();
    if (!_camera || !screen) return;
    // A first screen of 2 by 1.5 units gets a target of 200 by 150 pixels.
    const Vector2 size = screen->GetSize() * kScreenPixelsPerUnit;
    _target = RenderTarget::Create({static_cast<int>(size.x), static_cast<int>(size.y)}, "stage");
    if (!_target) return;
    _target->hideFlags = HideFlags::DontSave;
    _camera->target = _target;
    if (const Camera* view = Camera::GetMain()) _camera->nearClipPlane = view->nearClipPlane;
}

void StageCamera::OnStart() {
    if (!renderTexture) MakeTarget();
    const RenderTarget* filmed = renderTexture ? renderTexture.Get() : _target.Get();
    _createdTexture = filmed ? Texture2D::Create({filmed->GetWidth(), filmed->GetHeight()}) : nullptr;
    if (_createdTexture) {
        _createdTexture->hideFlags = HideFlags::DontSave;
        _createdSprite = Sprite::Create(_createdTexture.Get(), {0.5f, 0.5f}, kScreenPixelsPerUnit);
        _createdSprite->hideFlags = HideFlags::DontSave;
    }
    // A missing screen still adds an empty entry, so that both lists keep the same indices for
    // ComeToRest. This has to happen before ShowLiveFeed replaces the sprites.
    for (const Ref<SpriteRenderer>& screen : spriteRenderers)
        _blankScreens.push_back(screen ? screen->GetSprite() : nullptr);
    ShowScreens(false);
    if (clickable) clickable->onPointerTap.Add(this, &StageCamera::Tapped);
}

void StageCamera::OnDestroy() {
    for (Object* own : std::initializer_list<Object*>{_createdSprite.Get(), _createdTexture.Get(), _target.Get()})
        DestroyNow(own);
}

void StageCamera::ComeToRest() {
    for (size_t i = 0; i < std::min(_blankScreens.size(), spriteRenderers.size()); ++i)
        if (spriteRenderers[i]) spriteRenderers[i]->SetSprite(_blankScreens[i]);
}

void StageCamera::ShowScreens(bool isShown) {
    _isOn = isShown;
    for (const Ref<SpriteRenderer>& screen : Live(spriteRenderers)) screen->SetEnabled(isShown);
}

void StageCamera::Tapped() {
    ShowScreens(!_isOn);
    if (_isOn)
        CallRepeatedly(&StageCamera::ShowLiveFeed, kSecondsBetweenPictures, kSecondsBetweenPictures);
    else
        CancelCalls(&StageCamera::ShowLiveFeed);
}

void StageCamera::ShowLiveFeed() {
    if (!_createdTexture) return;
    // `_camera` is set by MakeTarget alone, so with a given `renderTexture` nothing is rendered
    // here.
    if (_camera) _camera->Render(Camera::BeforeDraw::Skip);
    // The sprite wraps this same texture, so new pixels are enough and no new sprite is needed.
    _createdTexture->TakeOver(renderTexture ? *renderTexture : *_target);
    for (const Ref<SpriteRenderer>& screen : Live(spriteRenderers)) screen->SetSprite(_createdSprite);
}

}  // namespace Framework::Custom
