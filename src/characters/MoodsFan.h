#pragma once

#include "characters/CharacterFace.h"
#include "engine/graphics/SortingGroup.h"
#include "menus/ContextMenu.h"

namespace Framework::Custom {

/// Stands beside the fan of moods. A ring marks the mood that the face has, and near the edge of the screen the view
/// makes room for the whole fan. Its paper stays below the buttons also when the person moves on; it folds when a taxi
/// takes the person away. Before a door the person steps in front of its arrow, which would lie on the paper. A finger
/// that misses the buttons touches nothing behind the paper.
class MoodsFan : public Behaviour {
public:
    Ref<CharacterFace> face;
    /// Moves onto the button of the mood.
    Ref<Transform> ring;
    /// From the middle of the fan to the edge of its paper.
    float reach = 1.95f;

    void OnStart() override;
    void OnLateUpdate() override;

private:
    void MarkMood();
    /// Beside the end of the room and above the screen there is nothing to show.
    void StepInwards();
    void BringIntoView() const;
    void StepBeforeArrows();
    void StayBeforeArrows();
    void StepBack();
    bool IsArrowBehind() const;
    SortingGroup* GetPerson() const;
    bool IsBehindPaper(IInput* thing, Vector2 finger) const;

    bool _isOpen = false;
    float _start = 0;           // where the person was when it opened
    Ref<SortingGroup> _person;  // while it stands before an arrow
    int _usualOrder = 0;
};

}  // namespace Framework::Custom
