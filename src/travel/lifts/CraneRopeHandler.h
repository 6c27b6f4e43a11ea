#pragma once

#include <vector>

#include "engine/tween/Tween.h"
#include "framework/core/ComeToRest.h"
#include "framework/sound/AudioController.h"
#include "touch/Clickable.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// A crane. Each tap on its lever lowers the rope by a notch, down to the last one, and then raises it again. Whoever
/// hangs in the harness at its end goes along, and the harness fits itself to them.
class CraneRopeHandler final : public Behaviour, public IComeToRest {
public:
    static constexpr int32_t kTop = 4;  // the notch in which the rope is all up

    Ref<Clickable> leverClickable;
    /// Its own y scale is its length.
    Ref<Transform> rope;
    Ref<Transform> hook;
    /// The end of the rope, below it.
    Ref<Transform> ropePos;
    /// The lever's angle in each notch, from the lowest.
    std::vector<float> leverRotations;
    Ref<Socket> characterSocket;
    Ref<Transform> harnessTransform;
    /// Where the empty harness hangs.
    Vector2 harnessDefaultPos;
    Ref<AudioClip> audioClip;

    int32_t position = kTop;
    /// 0: the next tap lowers the rope; 1: it raises it.
    int32_t direction = 0;
    /// Not while the rope moves.
    bool canTap = true;

    void OnStart() override;
    void ComeToRest() override;

private:
    void PullLever();
    void FollowRope();
    void Arrive();
    void FitHarness(SocketBase* socket);
    void ResetHarness();

    Tween _tweener;
    Ref<AudioController> _audioController;
    float _soundTime = 0;  // when it began last
};

}  // namespace Framework::Custom
