#pragma once

#include "engine/graphics/SpriteRenderer.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/tween/Tween.h"
#include "framework/core/ComeToRest.h"
#include "gadgets/paint/Blackboard.h"

namespace Framework::Custom {

/// A chalk or the sponge of a blackboard. A tap chooses it: it hops, and the next strokes are its own. Its own point is
/// the tip, and it is drawn upright.
class BlackboardChalk : public Behaviour, public IComeToRest {
public:
    Ref<Blackboard> board;
    /// The object and its place are filled in when it starts.
    Blackboard::Chalk chalk;
    /// How it lies in the tray, in degrees.
    Vector3 rotation;
    /// Falls from it while it draws.
    Ref<ParticleSystem> dust;

    SpriteRenderer* GetSprite() const { return _sprite.Get(); }

    /// It draws there, with this sorting order.
    void Follow(Vector2 place, int order);
    void GoBack();

    void OnStart() override;
    /// No room is saved with a chalk in the air.
    void ComeToRest() override;

private:
    void Choose();
    Routine Hop();
    void StopMoving();

    Ref<SpriteRenderer> _sprite;
    int _restOrder = 0;
    float _initialWorldYPos = 0;
    Tween _wayBack;
    RoutineHandle _hop;
};

}  // namespace Framework::Custom
