#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/math/AnimationCurve.h"
#include "engine/ui/Image.h"
#include "framework/Namespaces.h"

namespace Framework::Custom {

/// Shows off something new: it grows in front of turning rays, while all else gets darker, and flies to its place.
/// Nothing of it takes touches, so play goes on.
class GiftShow : public Behaviour {
public:
    /// A wheel of rays.
    struct RECORD Rotator {
        Ref<Transform> transform;
        /// Seconds for a whole turn.
        float duration = 1;

        void Rotate(float showoffTime, const AnimationCurve& scaleCurve) const;
        void Stop() const;
    };

    /// Carries the thing.
    Ref<Transform> itemParent;
    std::vector<Rotator> rotators;
    /// Where the thing lands, this gets larger and fades.
    Ref<Transform> enterEffect;
    /// How the rays and the thing grow, and how it gets to its place. They run from time 0 to 1.
    AnimationCurve scaleCurveRay, scaleCurveItem, positionCurve;
    float showoffTime = 2;
    Ref<AudioClip> audioClip;
    /// Over all that lies behind; the first image below this object where there is none.
    Ref<Image> darkBG;
    UNSAVED bool isPlaying = false;
    Event<> onShow, onHide;

    /// The thing becomes its own, and is gone at the end. It flies to this place in the world and arrives there in this
    /// size. On its way it turns about its middle; it lands on its pivot, or stays with its middle on the place.
    void Play(RectTransform& item, Vector3 position, float endScale, bool landsOnPivot);
    void Stop();

private:
    void Fly(float share);
    void EndEffect();
    Image* GetDarkBackground() const;

    Ref<RectTransform> _item;
    // In its own space: the view may move on meanwhile.
    Vector3 _start, _effectPosition;
    Vector2 _endPivot;
};

}  // namespace Framework::Custom
