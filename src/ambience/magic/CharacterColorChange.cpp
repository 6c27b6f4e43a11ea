#include "ambience/magic/CharacterColorChange.h"

#include "characters/CharacterBase.h"
#include "characters/CharacterController.h"
#include "lighting/FlatLightStatic.h"

namespace Framework::Custom {

/// For skin that is darker than all shades.
constexpr Color kOnlyShade{0.6784f, 0.3528f, 0.1568f, 1};

float CharacterColorChange::GetColorBrigthness(Color color) {
    return (299 * color.r + 587 * color.g + 114 * color.b) / 1000;
}

void CharacterColorChange::OnStart() {
    if (!socket) return;
    socket->onReceivedHandlerBase.Add(this, &CharacterColorChange::Received);
    if (socket->GetCount() > 0) Received(socket.Get(), socket->ElementAt(0));
}

// The shades ----------------------------------------------------------------------------------------------------------

void CharacterColorChange::Received(SocketBase*, SocketHandlerBase* item) {
    const auto* character = item ? item->GetComponent<CharacterController>() : nullptr;
    if (character) SetupColors(GetColorDifference(character->skinColor, blackCheck) <= 0, character->skinColor);
}

void CharacterColorChange::SetupColors(bool isBlack, Color carColor) {
    _tempColors.clear();
    for (const Color& color : isBlack ? colorsBlack : colorsWhite)
        if (GetColorDifference(carColor, color) >= 0) _tempColors.push_back(color);
    if (_tempColors.empty()) _tempColors.push_back(kOnlyShade);
    _currentIndex = 0;
    ShowShade();
}

void CharacterColorChange::Step(int way) {
    // What was put in first may not have been a person.
    if (!socket || socket->GetCount() == 0 || _tempColors.empty()) return;
    _currentIndex = (_currentIndex + _tempColors.size() + way) % _tempColors.size();
    ShowShade();
}

void CharacterColorChange::ShowShade() {
    if (colorSprite) SetDayColor(*colorSprite, _tempColors[_currentIndex]);
}

// The tan -------------------------------------------------------------------------------------------------------------

void CharacterColorChange::SetupCharacter() {
    auto* character = socket ? socket->GetComponentInChildren<CharacterController>() : nullptr;
    if (!character) return;
    auto change = std::ranges::find_if(_changes, [&](const Change& one) { return one.character == character; });
    if (change == _changes.end()) change = _changes.insert(change, {character, {}});
    StopRoutine(change->routine);
    const size_t place = change - _changes.begin();
    const RoutineHandle routine = StartRoutine(ChangeColor(character));
    if (place < _changes.size()) _changes[place].routine = routine;
}

Routine CharacterColorChange::ChangeColor(Ref<CharacterController> character) {
    onColorChangeStart.Invoke();
    co_await Seconds{colorChangeTime};
    onColorChangeEnd.Invoke();
    if (character && !_tempColors.empty()) character->SetSkinColor(_tempColors[_currentIndex], false);
    co_await Seconds{colorResetTime};
    if (character) character->ResetSkinColor();
    std::erase_if(_changes, [&](const Change& one) { return !one.character || one.character == character; });
}

void CharacterColorChange::ComeToRest() {
    StopAllRoutines();
    for (const Change& change : std::exchange(_changes, {}))
        if (change.character) change.character->ResetSkinColor();
    onColorChangeCanceled.Invoke();
}

}  // namespace Framework::Custom
