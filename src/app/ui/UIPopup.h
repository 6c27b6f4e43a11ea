#pragma once

#include <functional>
#include <string>

#include "app/ui/UIObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

namespace Framework::UI {

/// A small window with a message.
class UIPopup : public UIObject {
public:
    Ref<Text> Message;

    /// The key of a text, where the label has a `LocalizedText`; else the text itself.
    virtual void SetMessage(const std::string& message);

protected:
    /// Whatever the button did before, now it closes the popup.
    void CloseOnClick(Button& exit, std::function<void()> then = {});
};

}  // namespace Framework::UI
