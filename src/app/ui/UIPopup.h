#pragma once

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
};

class UIPopupMessage : public UIPopup {};

/// Tells that the device is full.
class UIPopupNoSpace : public UIPopup {
public:
    Ref<Button> Exit;

    void Show() override;
};

}  // namespace Framework::UI
