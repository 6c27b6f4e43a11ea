#include "travel/MetroAdvertisment.h"

#include "engine/graphics/Sortable.h"
#include "engine/tween/TransformTweens.h"

namespace Framework::Custom {

constexpr int32_t kLeavingOrder = -26;
constexpr int32_t kComingOrder = -25;

void MetroAdvertisment::OnStart() {
    if (advertisment.size() < 2) return;
    Move(0, posOutOfScene, kLeavingOrder);
    ShowNext();
}

void MetroAdvertisment::ChangeAd() {
    const size_t count = advertisment.size();
    if (Transform* gone = advertisment[(_index + count - 1) % count].Get()) gone->SetLocalY(startPosY);
    Move(_index, posOutOfScene, kLeavingOrder);
    _index = (_index + 1) % count;
    ShowNext();
}

void MetroAdvertisment::ShowNext() { Move(_index, endPosY, kComingOrder).OnComplete(this, &MetroAdvertisment::Wait); }

void MetroAdvertisment::Wait() { CallLater(&MetroAdvertisment::ChangeAd, onBoardTime); }

Tween MetroAdvertisment::Move(size_t poster, float height, int32_t order) {
    Transform* moved = advertisment[poster].Get();
    if (!moved) return {};
    if (auto* picture = moved->GetComponent<Sortable>()) picture->SetSortingOrder(order);
    return TweenLocalY(*moved, height, animationDuration).SetEase(Ease::SineInOut);
}

}  // namespace Framework::Custom
