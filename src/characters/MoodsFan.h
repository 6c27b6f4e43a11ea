#pragma once

#include "characters/CharacterFace.h"
#include "menus/ContextMenu.h"

namespace Framework::Custom {

/// Stands beside the fan of moods. A ring marks the mood that the face has.
class MoodsFan : public Behaviour {
public:
    Ref<CharacterFace> face;
    /// Moves onto the button of the mood.
    Ref<Transform> ring;

    void OnStart() override;

private:
    void MarkMood();
};

}  // namespace Framework::Custom
