#include "gadgets/food/IntToSpritesConverter.h"

namespace Framework::Custom {

void IntToSpritesConverter::ShowNumber(int numberToShow) {
    currentShowingNumber = numberToShow;
    int rest = std::max(numberToShow, 0);
    for (const Ref<SpriteRenderer>& place : digitalNumberSpriteRenderers) {
        const size_t digit = static_cast<size_t>(rest % 10);
        rest /= 10;
        if (place && digit < digitalNumberSprites.size()) place->SetSprite(digitalNumberSprites[digit]);
    }
}

void IntToSpritesConverter::StartCountDown(int time) {
    PauseCountDown();
    if (ownerComponent) _countDown = ownerComponent->StartRoutine(CountDown(time));
}

Routine IntToSpritesConverter::CountDown(int time) {
    for (; time >= 0; --time) {
        ShowNumber(time);
        co_await Seconds{1};
    }
    _countDown = {};  // it may be started anew
    CountDownFinished();
}

int IntToSpritesConverter::PauseCountDown() {
    if (ownerComponent) ownerComponent->StopRoutine(std::exchange(_countDown, {}));
    return currentShowingNumber;
}

void IntToSpritesConverter::ResetCountDown() {
    PauseCountDown();
    ShowNumber(0);
}

}  // namespace Framework::Custom
