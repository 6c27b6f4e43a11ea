#pragma once

#include "framework/core/ComeToRest.h"
#include "rules/holders/DataHolderBool.h"

namespace Framework::Custom {

class CharacterController;

/// Something to stand on that does funny things to people who land on it, for as long as it is seen and not switched
/// off. All of it is undone before the room is written; who still stands there afterwards feels it again.
///
/// Only what falls touches a surface: it needs a `PlacementCollider` with an edge, but no area to put things down on.
class ElectricSurface : public Behaviour, public IComeToRest {
public:
    void OnStart() override;
    void OnBecameVisible() override;
    void OnBecameInvisible() override;
    void ComeToRest() override { SwitchOff(); }

protected:
    /// For those who stand on it.
    virtual void SwitchOn() = 0;
    virtual void SwitchOff() = 0;

    bool IsVisible() const { return _isVisible; }
    static bool IsTrue(const Ref<Actions::DataHolderBool>& holder);
    /// Those who are its children, and no further ones whom these carry. Who is still falling will touch it soon: in
    /// the air it would be too early.
    std::vector<CharacterController*> GetCharactersOnIt() const;

private:
    bool _isVisible = false;
};

}  // namespace Framework::Custom
