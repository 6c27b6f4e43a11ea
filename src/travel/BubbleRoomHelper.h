#pragma once

#include "framework/core/ComeToRest.h"
#include "rules/animators/ActionSpriteAnimator.h"
#include "touch/IKeepThings.h"

namespace Framework::Custom {

/// A picture book. The small one opens, and then the big one lies in the middle of the view, without any menus around
/// it. A tap on it closes it again, and so do the back key, a gift and whatever saves the room.
///
/// Scenes wire the steps: the small book begins to open, `DisableInputs`; it is open, the big one is shown and
/// `SetupBook`.
class BubbleRoomHelper : public Behaviour, public IComeToRest, public IKeepThings {
public:
    Ref<Transform> bigBook;
    Ref<Actions::ActionSpriteAnimator> smallBook;

    /// Fingers do nothing until the book is open.
    WIRED void DisableInputs();
    WIRED void SetupBook();
    /// The child has seen enough: the small one closes, too.
    WIRED void CloseBook();

    void OnStart() override;
    void OnUpdate() override;
    void ComeToRest() override;
    /// Whatever the open book covers.
    bool IsKeeping(const Draggable&) const override { return IsOpen(); }

private:
    void CenterBook();
    /// Menus and fingers are there again.
    void ResetBook();
    bool IsOpen() const { return bigBook && bigBook->GetGameObject().IsActiveSelf(); }

    bool _isOpening = false;  // fingers are off
};

}  // namespace Framework::Custom
