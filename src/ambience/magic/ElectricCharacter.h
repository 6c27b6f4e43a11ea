#pragma once

#include "ambience/magic/ElectricSurface.h"
#include "framework/core/Tags.h"
#include "rules/actions/ActionAudioControl.h"
#include "touch/InputData.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// An electric fence: who lands on it is seen as a shocked double, bones and all, until a finger touches that.
/// Meanwhile the person waits, switched off, above the room.
class ElectricCharacter final : public ElectricSurface {
public:
    /// While it is true nobody gets a shock.
    Ref<Actions::DataHolderBool> isOnDHB;
    /// Templates of the doubles: woman, man, and then the same for teens, children and babies. Each has the `kTag`.
    std::vector<Ref<GameObject>> electricCharacters;
    /// Kept for saves; has no effect.
    Ref<Socket> socketToMoveCharactersTo;
    Ref<KeyTag> kTag;
    Ref<Actions::ActionAudioControl> zapSound;

    WIRED void TurnOnFeature();
    /// With `hasToSwitchInput` the fingers that hold doubles go on with the people.
    WIRED void TurnOffFeature(bool hasToSwitchInput);

    void ChangeToElectricCharacter(CharacterController* character);
    /// Others than its doubles are ignored.
    void ChangeBackToNormalCharacter(GameObject* electricCharacter, bool hasToSwitchInput);
    /// The place among the doubles.
    static int GetCharacterType(const CharacterController& character);

    void OnCollisionEnter(const Collision2D& collision) override;
    void OnCollisionExit(const Collision2D& collision) override;

protected:
    void SwitchOn() override { TurnOnFeature(); }
    void SwitchOff() override { TurnOffFeature(false); }

private:
    struct Shocked {
        Ref<GameObject> electricCharacter;
        Ref<CharacterController> character;
        bool wasInMenu;
    };

    Routine DelayElectrocution(Ref<CharacterController> character);
    void Double_OnPointerDown(DownInputData data);

    std::vector<Shocked> _shocked;
};

}  // namespace Framework::Custom
