#pragma once

#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "engine/graphics/SpriteRenderer.h"
#include "framework/Namespaces.h"

namespace Framework::Custom {

/// Shows a whole number, a picture for each digit, and counts it down once a second. A component keeps one as a field.
class RECORD IntToSpritesConverter {
public:
    int32_t currentShowingNumber = 0;
    /// It has shown the 0 for a second.
    Event<> CountDownFinished;
    /// For the digits 0 to 9.
    std::vector<Ref<Sprite>> digitalNumberSprites;
    /// From right to left.
    std::vector<Ref<SpriteRenderer>> digitalNumberSpriteRenderers;
    /// Runs the countdown.
    Ref<Component> ownerComponent;

    IntToSpritesConverter() = default;
    IntToSpritesConverter(std::vector<Ref<Sprite>> numberSprites,
                          std::vector<Ref<SpriteRenderer>> numberSpriteRenderers, Component* ownerComponent)
        : digitalNumberSprites(std::move(numberSprites)),
          digitalNumberSpriteRenderers(std::move(numberSpriteRenderers)),
          ownerComponent(ownerComponent) {}

    /// A place without a digit of its own shows a 0. What is too long loses its first digits.
    void ShowNumber(int numberToShow);
    void StartCountDown(int time);
    /// Answers where it stands.
    int PauseCountDown();
    /// The number that it shows gets a whole second again.
    void ResumeCountDown() { StartCountDown(currentShowingNumber); }
    void ResetCountDown();

private:
    Routine CountDown(int time);

    RoutineHandle _countDown;
};

}  // namespace Framework::Custom
