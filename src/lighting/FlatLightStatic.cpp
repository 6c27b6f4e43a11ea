/*
 * Reads and writes the daylight colour of pictures, through the receiver that controls the
 * renderer, or on the renderer itself where there is none. FlatLightTweenUpdate joins a foreign
 * tween to the receiver: before each update the renderer gets its daylight colour back, and once
 * the tween has written, the suspension is lifted and the receiver's original colour is set anew.
 */
#include "lighting/FlatLightStatic.h"

#include "engine/tween/TweenTrack.h"
#include "framework/managers/ManagerRunner.h"
#include "lighting/FlatLightReceiver.h"

namespace Framework::Core::FlatLight {

namespace {

FlatLightReceiver* FindLitBy(const SpriteRenderer& renderer) {
    // A receiver found for the transform counts only if it controls this very renderer; otherwise
    // callers treat the picture as unlit.
    auto* receiver = Cast<FlatLightReceiver>(FlatLightBase::GetReceiver(renderer.GetTransform()));
    return receiver && receiver->IsControllingRenderer(&renderer) ? receiver : nullptr;
}

/// Stands between a tween and the light while the tween runs.
struct LitTween {
    Tween tween;
    Ref<FlatLightReceiver> receiver;
    Ref<SpriteRenderer> renderer;
    float delayEnds;
    Subscription beforeUpdate;

    /// The tween goes on from the colour by day, not from the one that is seen.
    void Before() {
        // While the tween waits, the light keeps the picture: with a delay of 2 seconds, set up at
        // time 10, nothing is suspended before 12.
        if (!receiver || !renderer || Time::Now() < delayEnds) return;
        receiver->SetSuspended(renderer.Get(), true);
        renderer->SetColor(receiver->GetOriginalColor(renderer.Get()));
    }
    void After() {
        if (!receiver || !renderer) return;
        receiver->SetSuspended(renderer.Get(), false);
        receiver->SetOriginalColor(renderer.Get(), {});
    }
    void End() {
        // Ends the runner's callback first, since that holds only a bare pointer to this object.
        beforeUpdate.End();
        if (!receiver) return;
        receiver->SetSuspended(renderer.Get(), false);
        receiver->Refresh();
    }
};

}  // namespace

void SetDayColor(SpriteRenderer& renderer, Color color) {
    if (auto* receiver = FindLitBy(renderer))
        receiver->SetOriginalColor(&renderer, color);
    else
        renderer.SetColor(color);
}

Color GetDayColor(const SpriteRenderer& renderer) {
    const auto* receiver = FindLitBy(renderer);
    return receiver ? receiver->GetOriginalColor(&renderer) : renderer.GetColor();
}

void SetDayAlpha(SpriteRenderer& renderer, float alpha) {
    // Starts from the daylight colour; the lit one would store the present light as part of the
    // picture.
    SetDayColor(renderer, GetDayColor(renderer).WithAlpha(alpha));
}

Tween TweenDayColor(SpriteRenderer& renderer, Color color, float seconds) {
    // Reads and writes by way of the daylight colour, so a change of light in between doesn't leak
    // into the tween.
    return TweenValue(renderer, &GetDayColor, &SetDayColor, color, seconds);
}

Tween TweenDayAlpha(SpriteRenderer& renderer, float alpha, float seconds) {
    return TweenValue(
        renderer, [](const SpriteRenderer& r) { return GetDayColor(r).a; }, &SetDayAlpha, alpha, seconds);
}

SpriteRenderer* FlatLightSpriteRendererSetColor(SpriteRenderer* renderer, Color color) {
    FlatLightBase* lit = renderer ? FlatLightBase::GetReceiver(renderer->GetTransform()) : nullptr;
    if (!lit) return nullptr;
    if (auto* receiver = Cast<FlatLightReceiver>(lit)) receiver->SetOriginalColor(renderer, color);
    return renderer;
}

SpriteRenderer* FlatLightSpriteRendererSetAlpha(SpriteRenderer* renderer, float alpha) {
    return renderer ? FlatLightSpriteRendererSetColor(renderer, GetDayColor(*renderer).WithAlpha(alpha)) : nullptr;
}

void FlatLightTweenUpdate(Tween tween, SpriteRenderer& renderer) {
    FlatLightReceiver* receiver = FindLitBy(renderer);
    ManagerRunner* runner = ManagerRunner::FindManagerRunner();
    if (!receiver || !runner || !tween.IsActive()) return;
    auto lit = std::make_shared<LitTween>(
        LitTween{tween, receiver, &renderer, Time::Now() + tween.GetDelay(), Subscription()});
    // The tween may write before the runner's next call, so the daylight colour is put in place
    // now.
    lit->Before();
    // A shared pointer here would make the object own itself, as the subscription is stored inside
    // it. The two callbacks of the tween keep it alive instead.
    lit->beforeUpdate = runner->OnBeforeUpdate.Add([lit = lit.get()] { lit->Before(); });
    tween.OnUpdate(&renderer, [lit] { lit->After(); });
    tween.OnKill(&renderer, [lit] { lit->End(); });
}

}  // namespace Framework::Core::FlatLight
