/*
 * Pins photographs to a socket and removes the pins again. The socket's events drive it: a
 * received photograph leads to a delayed SpawnNewPin, a removed one to DestroyPin, and
 * photoPinPairs remembers which pin belongs to which. The handlers are added in OnCreate, so that
 * they are in place when OnStart hangs up the photographs anew.
 */
#include "gadgets/paint/PhotoPinSpawner.h"

#include "engine/core/Copy.h"
#include "engine/graphics/SortingGroup.h"
#include "framework/extensions/ComponentExtensions.h"
#include "gadgets/common/SelfDestroyer.h"

namespace Framework::Custom {

/// A photograph that is still growing gets its pin once it is as large as it will be.
constexpr float kSecondsUntilPin = 0.01f, kSecondsUntilGrown = 0.3f;

void PhotoPinSpawner::OnCreate() {
    _photoFrameSocket = GetComponent<Socket>();
    if (!_photoFrameSocket) return;
    _photoFrameSocket->onReceivedHandlerBase.Add(this, &PhotoPinSpawner::HandleReceived);
    _photoFrameSocket->onRemovedHandlerBase.Add(this, &PhotoPinSpawner::HandleRemoved);
}

void PhotoPinSpawner::OnStart() {
    if (discardOnAwake) ReceiveAllPhotos();
}

void PhotoPinSpawner::ReceiveAllPhotos() {
    if (!_photoFrameSocket) return;
    _photoFrameSocket->TryToRemoveAll(false, false);
    const ReceivingSetting atOnce = ReceivingSetting::DisableTweens();
    // The sound is taken out while the photographs are hung up, so that they don't all play it,
    // and put back afterwards.
    const Ref<AudioClip> sound = std::exchange(_photoFrameSocket->receiveData.receiveSound, nullptr);
    const std::vector<Transform*> children = GetTransform().GetChildren();
    for (Transform* child : children)
        if (auto* photo = child->GetComponent<SocketHandlerBase>())
            _photoFrameSocket->TryToReceive(photo, nullptr, nullptr, &atOnce);
    _photoFrameSocket->receiveData.receiveSound = sound;
}

void PhotoPinSpawner::HandleReceived(SocketBase*, SocketHandlerBase* photo) {
    if (!photo) return;
    Destroy(photo->GetComponent<SelfDestroyer>());
    const Transform& place = photo->GetTransform();
    // The pin's place comes from the photograph's bounds, so it must have its final size by then.
    // One whose first child has the scale 1 waits 0.01 seconds, any other 0.3, also one without
    // children.
    const bool isGrown = place.GetChildCount() > 0 && place.GetChild(0)->GetLocalScale() == Vector3(1, 1, 1);
    CallLater(&PhotoPinSpawner::SpawnNewPin, Ref<SocketHandlerBase>(photo),
              isGrown ? kSecondsUntilPin : kSecondsUntilGrown);
}

bool PhotoPinSpawner::HasPin(const SocketHandlerBase* photo) const {
    return std::any_of(photoPinPairs.begin(), photoPinPairs.end(),
                       [&](const PaperPinData& pair) { return pair.socketHandlerBase == photo; });
}

/// By then it may have been taken off again.
void PhotoPinSpawner::SpawnNewPin(Ref<SocketHandlerBase> photo) {
    // A photograph that is taken off and hung up again within the delay has two calls waiting.
    // HasPin stops the second, so it gets one pin.
    if (pinPrefabs.empty() || !photo || !_photoFrameSocket->HasElement(photo.Get()) || HasPin(photo.Get())) return;
    const auto& pinPrefab = World::Get().random.Pick(pinPrefabs);
    if (!pinPrefab) return;
    const std::vector<SpriteRenderer*> renderers = photo->GetGameObject().GetComponentsInChildren<SpriteRenderer>();
    const Rect bounds = CalculateBoundsFromRenderers(*photo, renderers);
    GameObject& pin = Copy(*pinPrefab, {bounds.x, bounds.y + bounds.height / 2}, {}, &GetTransform());
    // The pin takes the photograph's sorting order, if both have a group.
    const auto* front = photo->GetComponent<SortingGroup>();
    if (auto* group = pin.GetComponent<SortingGroup>(); group && front)
        group->SetSortingOrder(front->GetSortingOrder());
    photoPinPairs.push_back({&pin, photo});
}

void PhotoPinSpawner::DestroyPin(const SocketHandlerBase* photo) {
    const auto pair = std::find_if(photoPinPairs.begin(), photoPinPairs.end(),
                                   [&](const PaperPinData& data) { return data.socketHandlerBase == photo; });
    // There is no pair yet if the photograph goes before its pin has come.
    if (pair == photoPinPairs.end()) return;
    Destroy(pair->pin.Get());
    photoPinPairs.erase(pair);
}

}  // namespace Framework::Custom
