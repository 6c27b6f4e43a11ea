#pragma once

#include "ambience/magic/ElectricSurface.h"
#include "characters/CharacterHair.h"
#include "touch/InputData.h"

namespace Framework::Custom {

/// Lets the hair of everybody who lands on it stand on end, until a finger takes them away.
class ElectricHair final : public ElectricSurface {
public:
    /// The template of the hair that stands. It takes the colour of the person's own.
    Ref<CharacterHair> staticHairNew;
    /// From what the hair grows on.
    Vector2 staticHairOffset{0, 0.56f}, babyStaticHairOffset{0, 0.45f};
    /// While it is true the hair lies as it should.
    Ref<Actions::DataHolderBool> isOnDHB;

    WIRED void TurnOn();
    /// Whatever `isOnDHB` says.
    WIRED void ForceTurnOn();
    WIRED void TurnOff();

    void MakeHairStaticNew(CharacterController* character);
    void MakeHairNormalNew(CharacterController* character);

    void OnCollisionEnter(const Collision2D& collision) override;
    void OnCollisionExit(const Collision2D& collision) override;

protected:
    void SwitchOn() override { TurnOn(); }
    void SwitchOff() override { TurnOff(); }

private:
    struct Standing {
        Ref<CharacterController> character;
        Ref<CharacterHair> own, standing;
    };
    void Character_OnPointerDrag(DragInputData data);

    std::vector<Standing> _standing;
};

}  // namespace Framework::Custom
