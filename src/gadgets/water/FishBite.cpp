#include "gadgets/water/FishBite.h"

#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "rules/events/TriggerEvents.h"
#include "rules/holders/DataHolderString.h"

namespace Framework::Custom {
namespace {

constexpr float kLongestWait = 10;
constexpr int kChanceEachSecond = 10;  // of 100
constexpr std::string_view kEverybodysBait = "specialbait";

Transform* FindFish(const Karrow15FishMovement& sea, const Socket& hook) {
    auto* bait = hook.GetComponent<Actions::DataHolderString>();
    if (!bait) return nullptr;
    const std::string kind = bait->GetValue();
    for (const auto& fish : sea.individualFishes) {
        auto* liked = fish.transform ? fish.transform->GetComponent<Actions::DataHolderString>() : nullptr;
        if (liked && (kind == kEverybodysBait || liked->GetValue() == kind)) return fish.transform.Get();
    }
    return nullptr;
}

}  // namespace

Routine LetFishBite(Ref<Karrow15FishMovement> sea, Ref<Socket> hook) {
    const float latest = Time::Now() + kLongestWait;
    bool isComing = false;
    Subscription leaving;
    while (true) {
        co_await Seconds{1};
        if (!sea || !hook || hook->GetCount() > 0) co_return;
        isComing = isComing || Time::Now() > latest || World::Get().random.Integer(0, 100) < kChanceEachSecond;
        Transform* fish = isComing ? FindFish(*sea, *hook) : nullptr;
        if (!fish) continue;
        // A socket takes nothing that another one holds.
        leaving = hook->onBeforeRecevingTry.Add([sent = Ref<Transform>(fish)](SocketBase*, SocketHandlerBase* thing) {
            if (thing && sent == &thing->GetTransform()) thing->DiscardFromCurrentSocket(false);
        });
        // Again each second: it may have been scared off.
        sea->FishGoTo(fish, hook->GetTransform().GetPosition());
        if (auto* eye = hook->GetComponent<Actions::TriggerEvents>()) eye->Clear();
    }
}

}  // namespace Framework::Custom
