#pragma once

#include <vector>

#include "engine/core/Transform.h"
#include "framework/core/ComeToRest.h"

namespace Framework::Custom {

/// Lets the loose parts of a puppet swing: arms, legs, ears, a tail. They lean back while it is carried, the more the
/// faster, and hang down again at rest. A limb can also reach for something.
///
/// All angles are degrees as seen in the room. A part that is set at rest by others stays so until the puppet moves.
class Limbs : public Behaviour, public IComeToRest {
public:
    /// Whose negative width tells that the puppet is mirrored.
    enum class FlipConsidering { Parent = 0, Self = 1, None = 2 };

    struct RECORD Module {
        bool active = true;
        Ref<Transform> transform;
        /// How it hangs at rest.
        float defaultRotation = 0;
        /// Kept by `CapturePose`.
        float capturedRotation = 0;
        // It never turns further than this.
        float lowerLimit = -45, upperLimit = 45;
        /// Spares the work where it is as good as there already.
        bool discreetUpdate = true;
        float rotationSpeed = 1;
        /// The side of the body, and by its size how far the limb is thrown up when the puppet is lowered.
        float horizontalBalance = 0;
        /// Swings the other way.
        bool mirrorInertia = false;
        /// Added to every angle, before the limits.
        float offset = 0;
        /// Points there while it is set.
        Ref<Transform> lookAtTransform;
        UNSAVED float lastAngle = 0;

        Module() = default;
        Module(Transform* transform, float defaultRotation, float lowerLimit, float upperLimit, float rotationSpeed,
               float horizontalBalance, bool mirrorInertia, bool discreetUpdate);

        /// One step towards the angle. False where there was nothing to do.
        bool Rotate(float speed, float angle, bool relativeInertia, bool flipped);
        /// The same towards its rest.
        bool Rotate(float speed, bool relativeInertia, bool flipped) {
            return Rotate(speed, defaultRotation, relativeInertia, flipped);
        }
        float SafeAngle(float angle, bool flipped) const;
        void SetAngle(float angle);
    };

    std::vector<Module> limbs;
    // How far the puppet goes in a thirtieth of a second to count as moving, and for the full swing.
    float minSpeedFactor = 0.1f, maxSpeedFactor = 3;
    Vector2 moveDelta;
    FlipConsidering considerFlip = FlipConsidering::Parent;

    bool IsFrozen() const { return _frozen; }
    /// Frozen limbs stay as they are.
    WIRED void SetFreeze(bool freeze) { _frozen = freeze; }
    bool IsFlipped() const;

    // All at once, also while frozen.
    void SetToDefaults(bool capturePose);
    void CapturePose();
    void SetFromCapture();

    bool IsModuleGlobalyFlipped(const Module& limb) const;

    void OnStart() override;
    void OnEnable() override;
    void OnUpdate() override;
    void ComeToRest() override;

private:
    SAVED bool _isSaved = false;  // it has hung down once; since then its pose is its own
    SAVED bool _isMoving = false;
    SAVED bool _frozen = false;
    float _angle = 0;
    Vector2 _lastPosition;
};

}  // namespace Framework::Custom
