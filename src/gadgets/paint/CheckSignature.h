#pragma once

#include "framework/events/FrameworkEvent.h"
#include "gadgets/paint/RawImageDrawer.h"

namespace Framework::Actions {
class ActionAudioControl;
}

namespace Framework::Custom {

/// Takes a signature: while it is there, the first finger writes on it, wherever on the screen that is. Some seconds
/// after the last stroke it is finished.
class CheckSignature : public RawImageDrawer {
public:
    struct RECORD TextureEvent : FrameworkEventOf<Texture*> {};

    bool canDraw = false;
    /// Half the width of the strokes, as a share of the pad.
    float penWidth = 0.01f;
    Color penColor;
    /// Seconds from the last stroke to the end.
    float delay = 4;
    /// Somebody else shows it when it is wanted.
    bool hideAtStart = true;
    Ref<Actions::ActionAudioControl> drawSound;
    /// Goes along with the finger. It hangs on the lower left corner of the raw image.
    Ref<RectTransform> pen;

    Event<> OnFinished;
    /// Tells the signature, too.
    TextureEvent finished;

    /// Wipes it. With the countdown it is finished after 10 s, also when nobody writes.
    WIRED void CleanBoard(bool countdown);

    void OnStart() override;
    void OnUpdate() override;

private:
    void MakeSignature();
    Vector2 GetScreenToViewPosition(Vector2 screenPosition) const;
    void Write(Vector2 place);
    void Finished();

    Vector2 _oldPos;
};

}  // namespace Framework::Custom
