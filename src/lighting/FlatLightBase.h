#pragma once

#include "lighting/FlatLightPrimitive.h"
#include "rooms/Room.h"

namespace Framework::Core::FlatLight {

class FlatLightSource;

/// Somebody or something that is lit: keeps the colours that its pictures have in full daylight, and shows them in the
/// light that there is. Whoever wants to recolour a lit picture changes that daylight colour: see `FlatLightStatic.h`.
class FlatLightBase : public FlatLightPrimitive {
public:
    Event<> OnBeforeLightChange, OnAfterLightChange;
    FrameworkEvent BeforeLightChange, AfterLightChange;

    /// With everything below, or only what is on the object itself.
    bool recursive = true;
    /// In the light of outside or inside, wherever it is.
    EnvironmentType ambientOverride = EnvironmentType::None;
    /// At 0 lamps don't reach it.
    float receiveSources = 1;
    /// From 0 to 1: how much it keeps its daylight colours.
    float selfLight = 0;
    /// The point that lamps shine at, from where the object stands.
    Vector2 pivotOffset;

    Vector2 GetPivot() const { return Vector2(GetTransform().GetPosition()) + pivotOffset; }
    void SetSelfLight(float share);

    /// On the object itself, else the nearest one above that lights it, or none.
    static FlatLightBase* GetReceiver(const Transform& transform);
    virtual bool IsItMyRenderersTransform(const Transform&) const { return true; }
    /// -1 for what it doesn't light.
    virtual int RendererIndexInMyList(const Component*) const { return -1; }

    /// Lights it anew at once.
    void Refresh();
    /// The light has changed, or that of its lamps has.
    virtual void OnLightChange(Color light) = 0;

    // What the lamps tell it.
    void UpdateSource(const FlatLightSource& source);
    void UpdateSources();
    void RemoveSource(const FlatLightSource& source);
    void ClearSources() { _sources.clear(); }
    bool HasNewSources() const { return _hasNewSources; }

protected:
    void Register(FlatLightController& controller) override;
    void Unregister(FlatLightController& controller) override;
    bool CaresForPlace() const override { return receiveSources != 0; }

    /// The light with that of all lamps in reach, each taken this often.
    Color AddSources(Color light, float factor = 1);
    /// What something looks like that has this colour by day.
    Color Light(Color original, Color total) const;

private:
    struct Link {
        const FlatLightSource* source;
        float weight;
    };
    std::vector<Link> _sources;  // in reach
    bool _hasNewSources = false;
};

}  // namespace Framework::Core::FlatLight
