#pragma once

#include "app/texts/LocalizedTextComponent.h"
#include "engine/text/TextMesh.h"
#include "engine/ui/Text.h"

namespace Framework::UI {

/// In the world.
class LocalizedTextMesh : public LocalizedTextComponent {
public:
    Ref<TextMesh> Text;

protected:
    void SetText(std::string value) override;
};

}  // namespace Framework::UI
