#pragma once

#include "engine/graphics/Renderer.h"
#include "lighting/FlatLightBase.h"

namespace Framework::Core::FlatLight {

/// A renderer that is lit through a colour of its material. The material itself stays as it is.
struct MaterialTint {
    Ref<Renderer> renderer;
    /// By day.
    Color original = Color::white;
    std::string_view property = "_Color";

    MaterialTint() = default;
    /// Takes the last of "_Color", "_Tint" and "_TintColor" that the material has.
    explicit MaterialTint(Renderer& renderer);
    void Show(Color color) const;
};

/// Lights everything of one kind by its material: lines, and particles that are there from the start.
template <class T>
class FlatLightMaterial : public FlatLightBase {
public:
    UNSAVED std::vector<MaterialTint> modules;

    /// Lights one more, at once: those that come below it later are not noticed.
    void InitOne(T& renderer);
    void Init(FlatLightController* controller) override;
    void OnLightChange(Color light) override;
};

}  // namespace Framework::Core::FlatLight
