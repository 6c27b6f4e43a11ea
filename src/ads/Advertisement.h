#pragma once

#include "engine/core/Component.h"
#include "engine/core/Task.h"
#include "engine/ui/Button.h"
#include "framework/Namespaces.h"

namespace Framework::Custom {

/// An advertisement as children see it. The cross takes it away; everything else leads to grown-ups.
class Advertisement : public Behaviour {
public:
    /// Opens the link, past the gate.
    Ref<Button> picture;
    /// A banner has none.
    Ref<Button> cross;
    std::string link;
    /// It is all that its scene has: with it, the scene goes.
    bool isScene = false;

    Event<> OnClosed;

    void OnStart() override;

private:
    void AskGrownUp() { Visit(link); }
    static Task<> Visit(std::string address);
    void Close();
};

}  // namespace Framework::Custom
