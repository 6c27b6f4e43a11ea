#pragma once

#include "app/texts/LocalizedTextComponent.h"
#include "engine/ui/Text.h"

namespace Framework::UI {

/// On a widget.
class LocalizedText : public LocalizedTextComponent {
public:
    Ref<Engine::Text> Text;

protected:
    void SetText(std::string value) override;
};

}  // namespace Framework::UI
