// Short ways to write runs of colours and sets of layers.
#include "engine/content/FieldReader.h"
#include "engine/math/Gradient.h"
#include "engine/physics/Layers.h"

namespace Engine {

bool FieldReader::ReadShortForm(const JsonNode& node, const Type& type, void* record) {
    if (&type == &TypeOf<Gradient>() && node.kind == JsonNode::List) {
        auto& gradient = *static_cast<Gradient*>(record);
        gradient = {};
        float index = 0, color[4];
        const auto last = static_cast<float>(std::max(node.GetCount() - 1, 1));
        for (const JsonNode& item : node) {
            const float time = index++ / last;
            if (!ReadColor(item, color)) {
                Report(item, "This has to be a colour like \"#FF7F6B\"");
                continue;
            }
            gradient.colorKeys.push_back({{color[0], color[1], color[2]}, time});
            gradient.alphaKeys.push_back({color[3], time});
        }
        return true;
    }
    if (&type == &TypeOf<LayerMask>() && node.kind == JsonNode::List) {
        auto& mask = *static_cast<LayerMask*>(record);
        mask = 0;
        for (const JsonNode& item : node) {
            const int layer = Layers::Find(item.text);
            if (layer < 0)
                Report(item, "There is no layer of that name");
            else
                mask.bits |= LayerMask::Of(layer).bits;
        }
        return true;
    }
    return false;
}

}  // namespace Engine
