#include "engine/graphics/RenderTarget.h"

#include "engine/core/Log.h"
#include "engine/graphics/gpu/Gpu.h"

namespace Engine {

RenderTarget* RenderTarget::Create(Vector2Int size, std::string name, int depthBits) {
    const int limit = Gpu::IsReady() ? Gpu::LargestTexture() : INT16_MAX;
    if (size.x <= 0 || size.y <= 0 || size.x > limit || size.y > limit) {
        Log::Error("No render target \"" + name + "\" of " + std::to_string(size.x) + " x " + std::to_string(size.y) +
                   " pixels can be made");
        return nullptr;
    }
    RenderTarget* target = Object::Create<RenderTarget>();
    target->_size = size;
    target->_depthBits = depthBits;
    target->SetName(std::move(name));
    return target;
}

GpuTexture* RenderTarget::Prepare() {
    if (!Gpu::IsReady()) return nullptr;
    if (!_gpu.Exists() && !_gpu.Create(_size, _depthBits > 0, GetName())) return nullptr;
    _gpu.GetTexture().SetOnlyCopy(true);
    _gpu.GetTexture().ForgetSaved();
    _gpu.GetTexture().SetSampling(sampling);
    return &_gpu.GetTexture();
}

std::optional<DrawingInto> RenderTarget::Use() {
    if (!Prepare()) return std::nullopt;
    return std::optional<DrawingInto>(std::in_place, _gpu);
}

void RenderTarget::Clear(Color color) {
    if (const auto scope = Use()) DrawingInto::Clear(color);
}

}  // namespace Engine
