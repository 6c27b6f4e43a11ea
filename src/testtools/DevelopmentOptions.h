#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

namespace Framework::FrameworkTests {

/// The page that tells which build this is, and lets the town speak each of its languages.
class DevelopmentOptions : public Behaviour {
public:
    Ref<Text> buildText;
    /// Gets a button for each language.
    Ref<Transform> languagesParent;
    /// With a text on it.
    Ref<Button> languagePrefab;

    void OnStart() override;
};

}  // namespace Framework::FrameworkTests
