#include "lighting/FlatLightBase.h"

#include "engine/math/Numbers.h"
#include "lighting/FlatLightController.h"

namespace Framework::Core::FlatLight {

FlatLightBase* FlatLightBase::GetReceiver(const Transform& transform) {
    if (auto* own = transform.GetComponent<FlatLightBase>()) return own;
    const Transform* parent = transform.GetParent();
    auto* above = parent ? parent->GetComponentInParent<FlatLightBase>(Include::Inactive) : nullptr;
    return above && above->IsItMyRenderersTransform(transform) ? above : nullptr;
}

void FlatLightBase::SetSelfLight(float share) {
    selfLight = share;
    Refresh();
}

void FlatLightBase::Refresh() {
    if (GetManager() && GetManager()->IsEnabled()) OnLightChange(GetManager()->GetLight(ambientOverride));
}

void FlatLightBase::Register(FlatLightController& controller) {
    controller.receivers.Add(*this);
    UpdateSources();
    Refresh();
}

void FlatLightBase::Unregister(FlatLightController& controller) {
    controller.receivers.Remove(*this);
    _sources.clear();
}

void FlatLightBase::UpdateSource(const FlatLightSource& source) {
    if (receiveSources == 0) return;
    const auto weight = source.GetWeight(GetPivot());
    const auto known =
        std::find_if(_sources.begin(), _sources.end(), [&](const Link& l) { return l.source == &source; });
    if (known == _sources.end() && !weight) return;
    _hasNewSources = true;
    if (known == _sources.end())
        _sources.push_back({&source, *weight});
    else if (weight)
        known->weight = *weight;
    else
        _sources.erase(known);
}

void FlatLightBase::UpdateSources() {
    for (const FlatLightSource* source : GetManager()->sources) UpdateSource(*source);
}

void FlatLightBase::RemoveSource(const FlatLightSource& source) {
    if (std::erase_if(_sources, [&](const Link& l) { return l.source == &source; })) _hasNewSources = true;
}

Color FlatLightBase::AddSources(Color light, float factor) {
    _hasNewSources = false;
    if (receiveSources != 0)
        for (const Link& link : _sources) light = light + link.source->GetShine() * (link.weight * factor);
    return light;
}

Color FlatLightBase::Light(Color original, Color total) const {
    const Color lit = original * total;
    return selfLight > 0 ? Blend(lit, original, std::min(selfLight, 1.f)) : lit;
}

}  // namespace Framework::Core::FlatLight
