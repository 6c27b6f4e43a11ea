#include "app/ui/SplashAnimation.h"

#include "engine/device/Device.h"
#include "engine/graphics/Screen.h"
#include "rooms/RoomManager.h"

namespace Framework::UI {

constexpr int kSplashDepthBits = 16;

void SplashAnimation::OnCreate() {
    if (_logo && Device::Get().GetPackage().identifier.find("halcyra") != std::string::npos)
        _logo->sprite = _halcyraLogo;
    for (TweenAnimation* animation : GetGameObject().GetComponentsInChildren<TweenAnimation>(Include::Inactive)) {
        animation->autoplay = false;
        _animations.emplace_back(animation);
    }
    RoomManager::shouldWaitWithRooms.Add(this, &SplashAnimation::MustRoomsWait);
}

bool SplashAnimation::MustRoomsWait() {
    if (playsAtStart && !std::exchange(_hasBeenAsked, true)) {
        const auto* rooms = FindManager<RoomManager>();
        if (std::exchange(_isProgramStart, false) && rooms && rooms->IsInMainMenu())
            Play();
        else
            Destroy(&GetGameObject());
    }
    return IsPlaying();
}

void SplashAnimation::Play() {
    _camera = Camera::GetMain();
    if (!_renderTexture) {
        _renderTexture = RenderTarget::Create(Screen::Get().size, "splash", kSplashDepthBits);
        if (_rawImage) _rawImage->texture = _renderTexture.Get();
        for (const Ref<TweenAnimation>& animation : Live(_animations)) animation->Play();
        if (_completedAnimation)
            for (size_t i = 0; i < _completedAnimation->movements.size(); ++i) {
                if (_completedAnimation->movements[i].loops < 0) continue;
                ++_count;
                _completedAnimation->GetTweens()[i].OnComplete(this, &SplashAnimation::TweenComplete);
            }
    }
    if (_camera) _camera->target = _renderTexture;
}

void SplashAnimation::TweenComplete() {
    if (--_count > 0) return;
    Event<> finished = std::move(FinishedAnimation);
    DestroyNow(&GetGameObject());
    finished();
}

void SplashAnimation::OnDestroy() {
    if (!_renderTexture) return;
    if (_camera) _camera->target = nullptr;
    if (_rawImage) _rawImage->texture = nullptr;
    Destroy(_renderTexture.Get());
    _renderTexture = nullptr;
}

}  // namespace Framework::UI
