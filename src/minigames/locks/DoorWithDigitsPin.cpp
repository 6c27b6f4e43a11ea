#include "minigames/locks/DoorWithDigitsPin.h"

#include "engine/graphics/SpriteRenderer.h"
#include "framework/core/Debug.h"

namespace Framework::Custom {

void DoorWithDigitsPin::Digit::SetDigitNumber(int32_t number) {
    _digitNumber = number;
    if (digitText) digitText->SetText(std::to_string(number));
}

void DoorWithDigitsPin::OnStart() {
    if (digits.empty()) return;
    if (digits.size() > kMostWheels)
        return Debug::LogError("A door can't have more than " + std::to_string(kMostWheels) + " wheels", this);
    for (Digit& digit : digits) {
        digit.SetDigitNumber(0);  // a save holds what the wheels showed, not where they stood
        if (digit.clickbale) digit.clickbale->onPointerTap.Add(this, &DoorWithDigitsPin::Tapped);
    }
    if (randomNumber) DrawNumber();
    if (digitPinText) digitPinText->SetText(AddSpacingToString(std::to_string(currentDigitPin)));
    if (randomNumber) RandomNumberGenerated.Invoke();
    dataHolderBool = GetComponent<DataHolderBool>();
    if (!dataHolderBool) Debug::LogError("Please Put a DahatHolderBool on this GameObject" + GetName(), this);
}

void DoorWithDigitsPin::DrawNumber() {
    int32_t lowest = 1;
    for (size_t i = 1; i < digits.size(); ++i) lowest *= 10;
    currentDigitPin = lowest + World::Get().random.Integer(0, 9 * lowest);
}

void DoorWithDigitsPin::Tapped(UpInputData data) {
    if (Digit* digit = GetClickable(data)) IncrementAndCheck(*digit);
}

auto DoorWithDigitsPin::GetClickable(const UpInputData& data) -> Digit* {
    const auto found = std::find_if(digits.begin(), digits.end(), [&](const Digit& digit) {
        return digit.clickbale && data.target == digit.clickbale.Get();
    });
    return found == digits.end() ? nullptr : &*found;
}

void DoorWithDigitsPin::IncrementAndCheck(Digit& digit) {
    digit.SetDigitNumber((digit.GetDigitNumber() + 1) % 10);
    CheckPin();
}

void DoorWithDigitsPin::CheckPin() {
    if (digits.size() > kMostWheels) return;
    int32_t shown = 0;
    for (const Digit& digit : digits) shown = 10 * shown + digit.GetDigitNumber();
    if (shown == currentDigitPin) {
        SetMatched(true);
        PinMatched.Invoke();
    } else if (IsMatched()) {
        SetMatched(false);
        PinRuined.Invoke();
    }
}

bool DoorWithDigitsPin::IsMatched() { return dataHolderBool ? dataHolderBool->GetValue() : _isMatched; }

void DoorWithDigitsPin::SetMatched(bool matched) {
    _isMatched = matched;
    if (dataHolderBool) dataHolderBool->SetValue(matched, 0, true);
}

void DoorWithDigitsPin::SetNoteVisible(bool visible) const {
    if (!digitPinText) return;
    digitPinText->SetEnabled(visible);
    if (digits.empty()) {
        if (Transform* first = digitPinText->GetTransform().GetChild(0)) first->GetGameObject().SetActive(visible);
    } else if (auto* paper = digitPinText->GetComponentInChildren<SpriteRenderer>(Include::Inactive)) {
        paper->SetEnabled(visible);
    }
}

void DoorWithDigitsPin::SetWheelsTouchable(bool touchable) const {
    for (const Digit& digit : digits)
        if (digit.clickbale && digit.clickbale->clickableCollider)
            digit.clickbale->clickableCollider->SetEnabled(touchable);
}

std::string DoorWithDigitsPin::AddSpacingToString(const std::string& text) {
    std::string spaced;
    for (const char character : text) {
        if (!spaced.empty()) spaced += ' ';
        spaced += character;
    }
    return spaced;
}

}  // namespace Framework::Custom
