#pragma once

#include "engine/graphics/SpriteRenderer.h"
#include "rules/modules/ActionModule.h"

namespace Framework::ActionModules {

/// Finds the pictures of its target for the modules that change them.
class RECORD ActionModuleSpriteRenderer : public ActionModule {
public:
    /// All pictures of the target and below it, also of what is switched off; otherwise only the first one.
    bool recursive = false;
    /// Looks for them before each run, in case there are new ones.
    bool forceInit = false;

protected:
    void FindRenderers(Transform& target);
    /// Those that still belong to the target.
    template <class Act>
    void ForEachRenderer(const Act& act) const {
        for (size_t i = 0; i < _renderers.size(); ++i)
            if (_renderers[i] && _target && _renderers[i]->GetTransform().IsBelow(*_target)) act(*_renderers[i], i);
    }
    size_t GetRendererCount() const { return _renderers.size(); }
    Transform* GetTarget() const { return _target.Get(); }

private:
    Ref<Transform> _target;
    std::vector<Ref<SpriteRenderer>> _renderers;
};

/// Fades the colours of its target, once or without end: a burner that glows, a light that blinks. In the dark they are
/// darker, as everything is.
class RECORD ActionModuleSpriteTint : public ActionModuleSpriteRenderer {
public:
    // The numbers of both are stored.
    enum class Mode { ColorAndAlpha = 0, ColorOnly = 1, AlphaOnly = 2 };
    enum class LoopOptions {
        None = 0,
        Loop = 1,  // from the first colours again
        Yoyo = 2   // there and back
    };

    Mode mode = Mode::ColorAndAlpha;
    LoopOptions loopOptions = LoopOptions::None;
    Color executeValue{0, 1, 0, 1};
    Color revertValue{1, 1, 1, 1};
    /// The times of the last run, for those that follow by themselves.
    ActionBasicProperty actionBasicProperty;
    /// What the pictures looked like when it began.
    std::vector<Color> initialColors;

    using ActionModule::Execute;
    using ActionModule::Revert;
    void Execute(Transform* target, const ActionBasicProperty& property) override;
    void ExecuteEnd() override;
    void Revert(Transform* target, const ActionBasicProperty& property) override;
    void RevertEnd() override;
    /// Fades of lit pictures run on to their end.
    void Halt(bool finish = false) override;
    /// One that loops goes on from the way back too.
    void AfterLoad(Rooms::Room* room) override;

protected:
    const std::string& GetTypeName() const override { return TypeOf<ActionModuleSpriteTint>().fullName; }

private:
    void Tint(Transform& target, Color color, float duration, float delay);

    Tween _run;                    // its time; the colours follow
    std::vector<Tween> _tweeners;  // of unlit pictures
    bool _isAnyLit = false;
};

}  // namespace Framework::ActionModules
