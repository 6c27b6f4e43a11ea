#include "travel/MetroCanvas.h"

#include "engine/ui/Canvas.h"
#include "framework/core/Debug.h"

namespace Framework::Custom {

constexpr float kSeenOfLine = 0.5f;  // fingers touch the line, not the rectangle around it
constexpr float kPaleLine = 0.5f;

void MetroCanvas::OnStart() {
    for (const Line& line : lines) SetupLine(line);
}

void MetroCanvas::SetupLine(const Line& line) {
    if (!line.lineButton || !line.markersParent) return;
    line.lineButton->OnClick.Add(
        this, [this, stations = Ref<GameObject>(line.markersParent)] { LineClicked(stations.Get()); });
    auto* picture = line.lineButton->GetComponent<Image>();
    if (picture) picture->touchableOpacity = kSeenOfLine;
    // Where no app is installed, no train goes.
    if (line.markersParent->GetComponentInChildren<MetroGameMarker>()) return;
    line.lineButton->SetEnabled(false);
    if (picture) picture->color.a *= kPaleLine;
}

void MetroCanvas::SetOpen(bool isOpen) {
    if (auto* canvas = GetComponent<Canvas>()) canvas->SetEnabled(isOpen);
}

void MetroCanvas::EnableCanvas() {
    ToggleButtons(true);
    SetOpen(true);
    if (!currentMarker)
        for (MetroGameMarker* marker : GetGameObject().GetComponentsInChildren<MetroGameMarker>(Include::Inactive))
            marker->SetupMarker();
    if (currentMarker)
        currentMarker->PutOutOfLine();
    else
        Debug::LogInfo("current marker is still null, data is broken", this);
    for (const Line& line : lines)
        if (line.markersParent) line.markersParent->SetActive(false);
}

void MetroCanvas::DisableCanvas() { SetOpen(false); }

void MetroCanvas::ToggleButtons(bool activate) {
    const auto toggle = [activate](const Button& button) {
        if (auto* picture = button.GetComponent<Image>()) picture->takesTouches = activate;
    };
    for (const Line& line : lines) {
        if (line.lineButton) toggle(*line.lineButton);
        if (!line.markersParent) continue;
        for (const Button* button : line.markersParent->GetComponentsInChildren<Button>()) toggle(*button);
    }
}

void MetroCanvas::LineClicked(const GameObject* markersParent) {
    if (currentMarker) currentMarker->PutBackInLine();
    for (const Line& line : lines)
        if (line.markersParent) line.markersParent->SetActive(line.markersParent.Get() == markersParent);
    if (!markersParent) return;
    for (MetroGameMarker* marker : markersParent->GetComponentsInChildren<MetroGameMarker>()) marker->LoadIcon();
}

void MetroCanvas::DestinationChecked(int32_t gameId, const std::string& metroRoomName) {
    ToggleButtons(false);
    OnDestinationChecked(gameId, metroRoomName);
}

}  // namespace Framework::Custom
