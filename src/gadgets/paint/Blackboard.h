#pragma once

#include "engine/physics/BoxCollider2D.h"
#include "framework/input/IBlocker.h"
#include "framework/input/IInput.h"
#include "gadgets/paint/RawImageDrawer.h"

namespace Framework::Actions {
class ActionAudioControl;
}

namespace Framework::Custom {

class BlackboardChalk;

/// A board to draw on. The chalk that was tapped last follows the finger and slides back into its tray afterwards; with
/// the sponge in its place the finger wipes. One finger draws at a time. Whoever puts the tablet aside finds the board
/// clean again.
///
/// Its own place is the middle of what can be drawn on, and its box is as large as that.
class Blackboard : public RawImageDrawer, public IInput, public IBlocker {
public:
    /// Something to draw or wipe with.
    struct RECORD Chalk {
        Ref<BlackboardChalk> obj;
        Color color = Color::white;
        /// Half the width of its strokes, as a share of the board.
        float scale = 0.002f;
        bool isSponge = false;
        /// Where it lies, from its parent.
        Vector3 ogPos;
    };

    Chalk currentChalk;
    /// The chalk's sorting order while it draws.
    int32_t chalkOrder = 31;
    Color boardColor = Color::black;
    int32_t textureWidth = 0, textureHeight = 0;
    Ref<Actions::ActionAudioControl> writeSound, eraseSound;

    /// Sends the chalk in use back into its tray.
    WIRED void CallYGoBack();
    WIRED void ResetRendererAndGL() { RawImageDrawer::ResetRendererAndGL(boardColor); }

    void PointerDown(Vector2 worldPosition, int32_t pointerID, int32_t pointerIndex) override;
    void PointerHold(Vector2 worldPosition, int32_t pointerID, int32_t pointerIndex) override;
    void PointerUp(Vector2 worldPosition, int32_t pointerID, int32_t pointerIndex, bool discarded) override;
    bool ShouldIgnoreBackground(Vector2, int32_t, int32_t) override { return true; }

    SortingGroup* GetSortingGroup() override;
    Collider2D* GetCollider() override;
    bool CanBlock(IBlocker*) override { return true; }
    bool CanBeBlockedBy(const std::vector<IBlocker*>&) override { return true; }
    bool IsValidBlocker() override { return IsEnabled(); }

    void OnStart() override;

private:
    Vector2 GetPositionWithinLimits(Vector2 position) const;
    void Draw(Vector2 place);
    void PlayDrawingSound();

    std::optional<int32_t> _finger;       // that draws
    std::optional<Vector2> _oldPosition;  // where its stroke has come to, from the lower left corner
    Vector2 _lastPosition;
    float _endTime = 0;  // when a sound was last started
};

}  // namespace Framework::Custom
