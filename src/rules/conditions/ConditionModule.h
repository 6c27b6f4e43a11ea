#pragma once

#include <optional>

#include "framework/core/Tags.h"
#include "touch/sockets/ItemTraits.h"

namespace Framework::Actions {

/// What an object must be like, chosen from lists in place of written conditions: a socket of certain kinds, a person of
/// a certain age. Only what is switched on is asked.
struct RECORD ConditionModule {
    struct RECORD CheckCharacterModule {
        bool checkAge = false;
        std::vector<CharacterAge> age;
        bool checkGender = false;
        std::vector<CharacterGender> gender;
        bool checkBodyState = false;
        std::vector<CharacterState> bodyState;
        bool checkRightHand = false, rightHandFUll = false;
        bool checkLeftHand = false, leftHandFUll = false;

        /// Nobody never passes.
        bool Check(const ICharacter* character) const;
    };

    bool checkTags = false;
    std::vector<Ref<SocketTag>> socketTags;
    std::optional<CheckCharacterModule> character;

    bool Check(const Component* target) const;
    /// Whether the target is a socket of one of the kinds.
    bool CheckSocketTags(const Component& target) const;
    /// Whether the person that the target is or belongs to passes.
    bool CheckCharacter(const Component& target) const;
};

}  // namespace Framework::Actions
