#pragma once

#include "engine/core/Component.h"
#include "engine/core/Task.h"
#include "engine/device/AgeAnswer.h"
#include "framework/Namespaces.h"

namespace Framework::Custom {

/// Asks the store whether the child's parents have said yes to the app. Where they have said no, or nothing yet, a
/// screen lies over the game until the program ends. Any other answer, an error and none let the child play.
class BlockGame : public Behaviour {
public:
    /// A template.
    Ref<GameObject> _blockGamePrefab;
    /// Milliseconds before the question, and as long as an answer may take.
    int32_t _pollMs = 50;
    int32_t _googleTimeoutMs = 10000;

    /// What an error of the store means.
    static std::string GetGoogleAgeSignalsErrorMeaning(int32_t code);
    /// Whether the child may play.
    static bool Decide(const AgeAnswer& answer);

    void OnStart() override;

private:
    static Task<> Ask(Ref<BlockGame> self);
    void Block();

    static inline Ref<GameObject> _screen;  // stays while the game starts anew
};

}  // namespace Framework::Custom
