#include "travel/MetroGameMarker.h"

#include "travel/MetroCanvas.h"

namespace Framework::Custom {

void MetroGameMarker::OnCreate() {
    _metroCanvas = GetComponentInParent<MetroCanvas>(Include::Inactive);
    SetupMarker();
}

void MetroGameMarker::SetupMarker() {
    const auto* apps = FindManager<AppManager>();
    if (!apps || !_metroCanvas) return;
    const bool isOwn = apps->IsActiveGame(destinationGameId);
    if (frameImage) frameImage->color = isOwn ? currentGameColor : destinationGameColor;
    if (checkDestinationButton) checkDestinationButton->SetEnabled(!isOwn);
    if (youAreHere) youAreHere->SetActive(isOwn);
    if (isOwn) {
        _metroCanvas->currentMarker = this;
        _parentLine = GetTransform().GetParent();
        LoadIcon();
    } else if (checkDestinationButton && !std::exchange(_hearsClicks, true)) {
        checkDestinationButton->OnClick.Add(this, &MetroGameMarker::CheckDestinationButtonClicked);
    }
    const bool isThere = isOwn || apps->IsAppInstalled(destinationGameId);
    if (lockImage) lockImage->SetEnabled(!isThere);
    if (!isThere) ShowThatItIsMissing(apps->IsAppPublished(destinationGameId));
}

void MetroGameMarker::ShowThatItIsMissing(bool isPublished) {
    GetGameObject().SetActive(false);
    if (isPublished) return;
    if (checkDestinationButton) checkDestinationButton->SetEnabled(false);
    if (iconImage) iconImage->color.a = 0.5f;
}

void MetroGameMarker::LoadIcon() {
    if (_iconLoader) return;
    _iconLoader.emplace(FindManager<AppManager>());
    App::ShowIcon(iconImage, _iconLoader->LoadIconAsync(destinationGameId));
}

void MetroGameMarker::PutOutOfLine() {
    GetTransform().SetParent(&_metroCanvas->GetTransform());
    GetTransform().SetLocalScale({0.9f, 0.9f, 0.9f});
}

void MetroGameMarker::PutBackInLine() {
    if (_parentLine && GetTransform().GetParent() != _parentLine.Get()) GetTransform().SetParent(_parentLine.Get());
}

void MetroGameMarker::CheckDestinationButtonClicked() {
    if (lockImage && lockImage->IsEnabled()) return;
    _metroCanvas->DestinationChecked(destinationGameId, destiantionMetroRoomName);
}

}  // namespace Framework::Custom
