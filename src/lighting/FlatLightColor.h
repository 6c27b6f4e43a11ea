#pragma once

#include "engine/tween/Tween.h"
#include "lighting/FlatLightBase.h"

namespace Framework::Core::FlatLight {

/// Lights pictures or widgets by their colour. It takes all that nobody below it lights.
template <class T>
class FlatLightColor : public FlatLightBase {
public:
    /// What it lights, and beside it the colours that it has by day.
    std::vector<Ref<T>> renderers;
    std::vector<Color> originals;
    /// Has looked for its renderers.
    bool inited = false;

    /// Lights more of them, at once. Answers their indexes; none, and an error, unless each has a colour.
    std::optional<std::vector<int>> AddTargets(const std::vector<Ref<T>>& targets, const std::vector<Color>& colors,
                                               bool suppressErrors = false);
    int AddTarget(T* target, Color color);
    /// By the indexes as they are before the call.
    void RemoveTargets(std::vector<int> indexes, bool suppressErrors = false);
    void RemoveTargets(const std::vector<Ref<T>>& targets, bool suppressErrors = false);
    /// Those of objects that go their own way from now on.
    void CleanRenderersAndChildren(const std::vector<Ref<GameObject>>& objects);

    bool IsControllingRenderer(const T* renderer) const { return RendererIndexInMyList(renderer) >= 0; }
    /// Clear for one that it doesn't light.
    Color GetOriginalColor(const T* renderer) const;
    /// Without a colour the one that it shows now.
    void SetOriginalColor(const T* renderer, std::optional<Color> color, bool refresh = true);

    /// Changes the daylight colour little by little. On an inactive object at once.
    void CallFadeOriginalColor(T* renderer, Color newColor, float duration, std::function<void()> callback = {},
                               float delay = 0);
    void StopFadeOriginalColorCoroutine(const T* renderer);

    /// Somebody else colours this one for a moment: light leaves it alone.
    void SetSuspended(const T* renderer, bool suspended);

    void Init(FlatLightController* controller) override;
    void OnLightChange(Color light) override;
    bool IsItMyRenderersTransform(const Transform& transform) const override;
    int RendererIndexInMyList(const Component* renderer) const override;

private:
    void FindRenderers();
    void CleanTargets();
    void RemoveAt(int index);

    std::vector<const T*> _suspended;
    std::vector<std::pair<const T*, Tween>> _fades;
};

}  // namespace Framework::Core::FlatLight
