#include "lighting/FlatLightColor.h"

#include <numeric>

#include "engine/tween/TweenTrack.h"
#include "framework/core/Debug.h"
#include "lighting/FlatLightController.h"
#include "lighting/FlatLightReceiver.h"
#include "lighting/FlatLightReceiverUI.h"

namespace Framework::Core::FlatLight {

namespace {
Color GetShownColor(const SpriteRenderer& renderer) { return renderer.GetColor(); }
Color GetShownColor(const Graphic& graphic) { return graphic.color; }
void ShowColor(SpriteRenderer& renderer, Color color) { renderer.SetColor(color); }
void ShowColor(Graphic& graphic, Color color) { graphic.color = color; }

template <class T>
using ReceiverOf = std::conditional_t<std::is_same_v<T, SpriteRenderer>, FlatLightReceiver, FlatLightReceiverUI>;
}  // namespace

template <class T>
void FlatLightColor<T>::Init(FlatLightController* controller) {
    FlatLightPrimitive::Init(controller);
    CleanTargets();
    if (std::exchange(inited, true)) return;
    FindRenderers();
    for (const Ref<T>& renderer : renderers) originals.push_back(GetShownColor(*renderer));
}

template <class T>
void FlatLightColor<T>::FindRenderers() {
    std::vector<T*> found;
    if (recursive)
        GetGameObject().GetComponentsInChildren(found, Include::Inactive);
    else
        GetGameObject().GetComponents(found);
    for (T* renderer : found) {
        auto* owner = renderer->template GetComponentInParent<ReceiverOf<T>>(Include::Inactive);
        if (!recursive || owner == this) renderers.push_back(renderer);
    }
}

template <class T>
void FlatLightColor<T>::CleanTargets() {
    originals.resize(renderers.size());
    for (int i = static_cast<int>(renderers.size()); i-- > 0;)
        if (!renderers[i]) RemoveAt(i);
}

template <class T>
void FlatLightColor<T>::RemoveAt(int index) {
    renderers.erase(renderers.begin() + index);
    originals.erase(originals.begin() + index);
}

template <class T>
void FlatLightColor<T>::OnLightChange(Color light) {
    OnBeforeLightChange();
    BeforeLightChange.Invoke();
    const Color total = AddSources(light);
    for (size_t i = 0; i < renderers.size(); ++i) {
        T* renderer = renderers[i].Get();
        if (!renderer || std::find(_suspended.begin(), _suspended.end(), renderer) != _suspended.end()) continue;
        ShowColor(*renderer, Light(originals[i], total));
    }
    OnAfterLightChange();
    AfterLightChange.Invoke();
}

template <class T>
int FlatLightColor<T>::RendererIndexInMyList(const Component* renderer) const {
    const auto found = std::find_if(renderers.begin(), renderers.end(),
                                    [&](const Ref<T>& r) { return renderer && r.Get() == renderer; });
    return found == renderers.end() ? -1 : static_cast<int>(found - renderers.begin());
}

template <class T>
bool FlatLightColor<T>::IsItMyRenderersTransform(const Transform& transform) const {
    return std::any_of(renderers.begin(), renderers.end(),
                       [&](const Ref<T>& r) { return r && &r->GetTransform() == &transform; });
}

template <class T>
Color FlatLightColor<T>::GetOriginalColor(const T* renderer) const {
    const int index = RendererIndexInMyList(renderer);
    return index < 0 ? Color::clear : originals[index];
}

template <class T>
void FlatLightColor<T>::SetOriginalColor(const T* renderer, std::optional<Color> color, bool refresh) {
    bool isMine = false;
    for (size_t i = 0; i < renderers.size(); ++i)
        if (renderer && renderers[i] == renderer) {
            originals[i] = color.value_or(GetShownColor(*renderer));
            isMine = true;
        }
    if (!isMine || !refresh) return;
    Refresh();
    // Without a light there is nobody to show it.
    if (!GetManager() || !GetManager()->IsEnabled())
        for (size_t i = 0; i < renderers.size(); ++i)
            if (renderers[i] == renderer) ShowColor(*renderers[i], originals[i]);
}

template <class T>
std::optional<std::vector<int>> FlatLightColor<T>::AddTargets(const std::vector<Ref<T>>& targets,
                                                              const std::vector<Color>& colors, bool suppressErrors) {
    if (targets.empty() || targets.size() != colors.size()) {
        if (!suppressErrors)
            Debug::LogError(
                targets.empty() || colors.empty()
                    ? "The renderers array or the colors array was empty when tried to add targets on " + GetName()
                    : "The renderers and colors arrays had different lengths on " + GetName(),
                this);
        return {};
    }
    std::vector<int> indexes(targets.size());
    std::iota(indexes.begin(), indexes.end(), static_cast<int>(renderers.size()));
    renderers.insert(renderers.end(), targets.begin(), targets.end());
    originals.insert(originals.end(), colors.begin(), colors.end());
    if (IsActiveAndEnabled()) Refresh();
    return indexes;
}

template <class T>
int FlatLightColor<T>::AddTarget(T* target, Color color) {
    const auto indexes = AddTargets({target}, {color});
    return indexes ? indexes->front() : -1;
}

template <class T>
void FlatLightColor<T>::RemoveTargets(std::vector<int> indexes, bool suppressErrors) {
    if (indexes.empty() && !suppressErrors)
        Debug::LogError("The indexes array was null or empty when tried to remove Targets on " + GetName(), this);
    std::sort(indexes.begin(), indexes.end(), std::greater());
    const int count = static_cast<int>(renderers.size());
    for (const int index : indexes) {
        if (index >= 0 && index < count)
            RemoveAt(index);
        else if (!suppressErrors)
            Debug::LogError(
                "Trying to remove a target with a non-existant index of " + std::to_string(index) + " on " + GetName(),
                this);
    }
}

template <class T>
void FlatLightColor<T>::RemoveTargets(const std::vector<Ref<T>>& targets, bool suppressErrors) {
    for (size_t i = targets.size(); i-- > 0;) {
        const int index = RendererIndexInMyList(targets[i].Get());
        if (index >= 0)
            RemoveAt(index);
        else if (!suppressErrors)
            Debug::LogError((targets[i] ? "Trying to remove a target that is not in the list of targets on "
                                        : "Trying to remove a target that is null on ") +
                                GetName(),
                            this);
    }
}

template <class T>
void FlatLightColor<T>::CleanRenderersAndChildren(const std::vector<Ref<GameObject>>& objects) {
    std::vector<T*> found;
    for (const Ref<GameObject>& object : Live(objects)) object->GetComponentsInChildren(found);
    for (const T* renderer : found)
        if (const int index = RendererIndexInMyList(renderer); index >= 0) RemoveAt(index);
}

template <class T>
void FlatLightColor<T>::CallFadeOriginalColor(T* renderer, Color newColor, float duration,
                                              std::function<void()> callback, float delay) {
    if (!GetGameObject().IsActiveInHierarchy() || duration + delay <= 0) {
        SetOriginalColor(renderer, newColor);
        if (callback) callback();
        return;
    }
    const Ref<T> target = renderer;
    const Tween fade = TweenValue(
                           *this, [target](const FlatLightColor& self) { return self.GetOriginalColor(target.Get()); },
                           [target](FlatLightColor& self, Color color) { self.SetOriginalColor(target.Get(), color); },
                           newColor, duration)
                           .SetDelay(delay)
                           .SetEase(Ease::Linear);
    if (callback) fade.OnComplete(this, std::move(callback));
    std::erase_if(_fades, [&](const auto& known) { return known.first == renderer || !known.second.IsActive(); });
    _fades.emplace_back(renderer, fade);
}

template <class T>
void FlatLightColor<T>::StopFadeOriginalColorCoroutine(const T* renderer) {
    std::erase_if(_fades, [&](const auto& known) {
        if (known.first == renderer) known.second.Kill();
        return known.first == renderer;
    });
}

template <class T>
void FlatLightColor<T>::SetSuspended(const T* renderer, bool suspended) {
    std::erase(_suspended, renderer);
    if (suspended) _suspended.push_back(renderer);
}

template class FlatLightColor<SpriteRenderer>;
template class FlatLightColor<Graphic>;

}  // namespace Framework::Core::FlatLight
