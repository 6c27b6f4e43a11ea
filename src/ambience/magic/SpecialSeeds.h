#pragma once

#include "gadgets/food/FoodItem.h"
#include "touch/IKeepThings.h"

namespace Framework::Custom {

class CharacterController;

/// Magic. On a seed, a thing with a `FoodItem`, it says what becomes of whoever eats that: somebody floats, is small or
/// has another colour for a while. Then another one of these stands on the body of that person, and runs the effect.
///
/// The effect undoes itself, at its end or as soon as the drawer opens or the room is written.
class SpecialSeeds : public Behaviour, public IComeToRest, public IKeepThings {
public:
    enum class SpecialEffects { none = 0, floating = 1, minimizing = 2, tinting = 3 };

    SpecialEffects effect = SpecialEffects::none;
    Color tintColor;
    /// The mouth that eats the seed, or the person with the effect.
    Ref<Transform> target;

    /// Not for those who have an effect already, or carry a fairy.
    WIRED void AddEffectToCharacter(Transform* characterTransform);
    /// Who sits or lies somewhere has nothing of it.
    void StartEffect();
    void ResetEffects();

    void OnStart() override;
    void OnDisable() override;
    void ComeToRest() override;
    /// Somebody floats, and will come down.
    bool IsKeeping(const Draggable& thing) const override;

private:
    struct Shape {
        Vector2 size, offset;
    };

    void Consumed();
    /// What a person is at its end, whenever that comes.
    void Undo();
    void End();

    Routine FloatEffect();
    Routine MinimizeEffect();
    Routine TintEffect();
    Routine Resize(float from, float to);

    void SetFloating(bool isFloating);
    void SetSmall(bool isSmall);
    void RiseFromFeet();
    /// Of the picture and its shadow.
    void SetSize(float size);

    SpecialEffects _running = SpecialEffects::none;
    bool _isEffect = false;
    Ref<CharacterController> _character;
    Ref<Draggable> _thing;
    Vector3 _toMiddle;           // from the person's own point, about which nobody would like to turn
    std::vector<Shape> _shapes;  // of its colliders in full size
    Vector3 _shadowSize;
    float _sunk = 0;  // how far its own point came down, so that the feet stay where they are
};

}  // namespace Framework::Custom
