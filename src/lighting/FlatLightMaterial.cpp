/*
 * Tints renderers through their property blocks, so a shared material keeps its own colours. Init
 * gathers the child renderers and InitOne adds a single one; each change of light is then worked
 * out from the stored original colour, not from the last one shown.
 */
#include "lighting/FlatLightMaterial.h"

#include "engine/graphics/LineRenderer.h"
#include "engine/particles/ParticleSystem.h"

namespace Framework::Core::FlatLight {

MaterialTint::MaterialTint(Renderer& lit) : renderer(&lit) {
    const Material* material = lit.GetSharedMaterial();
    if (!material) return;
    // The last match wins: a material with both "_Color" and "_TintColor" is tinted through
    // "_TintColor".
    for (const std::string_view name : {"_Color", "_Tint", "_TintColor"})
        if (material->HasColor(name)) {
            property = name;
            original = material->GetColor(name);
        }
}

void MaterialTint::Show(Color color) const {
    // Starts from the renderer's present block, so other properties set there are kept.
    MaterialPropertyBlock block = renderer->GetPropertyBlock();
    block.colors.Set(property, color);
    renderer->SetPropertyBlock(block);
}

template <class T>
void FlatLightMaterial<T>::Init(FlatLightController* controller) {
    FlatLightPrimitive::Init(controller);
    // A second Init must not collect the same children twice.
    if (!modules.empty()) return;
    std::vector<T*> found;
    GetGameObject().GetComponentsInChildren(found, Include::Inactive);
    for (T* renderer : found) modules.emplace_back(*renderer);
}

template <class T>
void FlatLightMaterial<T>::InitOne(T& renderer) {
    modules.emplace_back(renderer);
    if (IsActiveAndEnabled()) Refresh();
}

template <class T>
void FlatLightMaterial<T>::OnLightChange(Color light) {
    OnBeforeLightChange();
    BeforeLightChange.Invoke();
    const Color total = AddSources(light, receiveSources);
    for (const MaterialTint& module : modules)
        if (module.renderer) module.Show(Light(module.original, total));
    OnAfterLightChange();
    AfterLightChange.Invoke();
}

// The template bodies are in this file, so each renderer type has to be instantiated here to link.
template class FlatLightMaterial<LineRenderer>;
template class FlatLightMaterial<ParticleSystem>;

}  // namespace Framework::Core::FlatLight
