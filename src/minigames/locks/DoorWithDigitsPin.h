#pragma once

#include "engine/text/TextMesh.h"
#include "rules/holders/DataHolderBool.h"
#include "touch/Clickable.h"

namespace Framework::Custom {

/// A door that opens at a number. Each tap on one of its wheels counts that wheel up by one, and from 9 back to 0. The
/// number that is wanted stands elsewhere in the room, on a note. Scenes wire the events to the door itself; the
/// `DataHolderBool` beside this component says whether it may be open.
class DoorWithDigitsPin : public Behaviour {
public:
    /// More wheels show numbers that no whole number holds.
    static constexpr size_t kMostWheels = 9;

    struct RECORD Digit {
        Ref<TextMesh> digitText;
        Ref<Clickable> clickbale;

        int32_t GetDigitNumber() const { return _digitNumber; }
        /// Also writes it to the wheel.
        void SetDigitNumber(int32_t number);

    private:
        int32_t _digitNumber = 0;
    };

    /// The first one counts most.
    std::vector<Digit> digits;
    int32_t currentDigitPin = 0;
    /// The note.
    Ref<TextMesh> digitPinText;
    /// Each visit has a number of its own.
    bool randomNumber = true;

    /// At each tap that finds the number.
    FrameworkEvent PinMatched;
    /// At the first tap that leads away from it.
    FrameworkEvent PinRuined;
    FrameworkEvent RandomNumberGenerated;
    UNSAVED Ref<DataHolderBool> dataHolderBool;

    // The note with its number, for a board that shows it only at times.
    WIRED void ShowDigits() { SetNoteVisible(true); }
    WIRED void HideDigits() { SetNoteVisible(false); }
    WIRED void EnableClickableColliders() { SetWheelsTouchable(true); }
    WIRED void DisableCLickableColliders() { SetWheelsTouchable(false); }
    WIRED void CheckPin();
    void IncrementAndCheck(Digit& digit);
    /// The wheel that was tapped, or none.
    Digit* GetClickable(const UpInputData& data);
    /// "1234" becomes "1 2 3 4".
    static std::string AddSpacingToString(const std::string& text);

    void OnStart() override;

private:
    void Tapped(UpInputData data);
    void DrawNumber();
    void SetNoteVisible(bool visible) const;
    void SetWheelsTouchable(bool touchable) const;
    bool IsMatched();
    void SetMatched(bool matched);

    bool _isMatched = false;  // where no holder keeps it
};

}  // namespace Framework::Custom
