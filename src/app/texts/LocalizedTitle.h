#pragma once

#include "app/texts/LocalizedText.h"

namespace Framework::UI {

/// A title that is drawn in its own language and written in all others.
class LocalizedTitle : public LocalizedText {
public:
    Ref<GameObject> OriginalTitleImage;
    /// The text whose picture that is.
    std::string OriginalTitle;

protected:
    void SetText(std::string value) override;
};

}  // namespace Framework::UI
