#pragma once

#include "engine/text/TextMesh.h"
#include "touch/Clickable.h"

namespace Framework::Custom {

/// A sign that builders of a room put where something is still to be done. A long press shows its name, a tap removes it.
/// Children never see it: it is there in development builds only.
class DirtyGameObjectMarker : public Behaviour {
public:
    /// What the marker's name has behind the name of the thing that it marks.
    static constexpr const char* SUBSTRING_FLAG = "_dirtyMarker";

    /// Kept for saves; has no effect.
    Ref<Transform> originalParent;

    void OnStart() override;

private:
    void HandleDown(DownInputData);
    void HandleUp(UpInputData);
    void HandleTap(UpInputData);
    void ShowName();
    void ChangeTextColorToBlack();
    void HideName();

    Ref<TextMesh> _textMesh;
};

}  // namespace Framework::Custom
