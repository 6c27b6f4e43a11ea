#pragma once

#include "rules/modules/ActionModuleSpriteTint.h"
#include "rules/modules/ActionModuleTransform.h"

// What actions that take their time share, whether a designer's call switches them (`TweenAction`) or what happens to a
// carried thing (`DraggableTweenAction`).

namespace Framework::Actions {

/// Gives `Switch` a module that works for a while. Who derives runs it in `Execute` and `Revert`.
template <class Switch>
class TweenActionOf : public Switch {
public:
    ActionBasicProperty property;

    WIRED void Halt(bool finish) {
        if (this->IsEnabled()) GetModule().Halt(finish);
    }
    /// The next run, from its start to its end, is silent.
    WIRED void NoEventsNextRound() { GetModule().noEventsNextRound = true; }
    WIRED void SetDuration(float duration) { property.duration = duration; }
    WIRED void SetRandomDuration(float min, float max) { property.SetRandomDuration(min, max); }
    void SetProperties(const ActionBasicProperty& newProperty) { property = newProperty; }

    void OnCreate() override {
        Switch::OnCreate();
        GetModule().SetDebugObject(this->GetGameObject());
        GetModule().InitSaveLoad();
    }
    void OnDestroy() override {
        GetModule().UninitSaveLoad();
        Switch::OnDestroy();
    }

protected:
    virtual ActionModule& GetModule() = 0;
};

/// Changes the colours of its target.
template <class Tween>
class SpriteTintActionOf : public Tween {
public:
    ActionModuleSpriteTint tint;

    WIRED void SetExecuteColor(Color color) { tint.executeValue = color; }
    WIRED void SetRevertColor(Color color) { tint.revertValue = color; }

protected:
    ActionModule& GetModule() override { return tint; }
};

/// Moves, turns and resizes its target.
template <class Tween>
class TransformActionOf : public Tween {
public:
    ActionModuleTransform m_transform;

    WIRED void SetExecutePositionValue(Vector2 value) { m_transform.position.offset = value; }
    WIRED void SetRevertPositionValue(Vector2 value) { m_transform.position.origin = value; }
    WIRED void SetExecuteRotationValue(float degrees) { m_transform.rotation.rotation = degrees; }
    WIRED void SetRevertRotationValue(float degrees) { m_transform.rotation.origin = degrees; }
    WIRED void SetExecuteScaleValue(float scale) { SetExecuteScaleValue(Vector2(scale, scale)); }
    WIRED void SetExecuteScaleValue(Vector2 scale) { m_transform.scale.scale = scale; }
    WIRED void SetRevertScaleValue(float scale) { SetRevertScaleValue(Vector2(scale, scale)); }
    WIRED void SetRevertScaleValue(Vector2 scale) { m_transform.scale.origin = scale; }

protected:
    ActionModule& GetModule() override { return m_transform; }
};

}  // namespace Framework::Actions
