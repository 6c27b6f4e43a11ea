#include "gadgets/common/DirtyGameObjectMarker.h"

#include "framework/core/Debug.h"

namespace Framework::Custom {

constexpr float kLongPress = 1;
constexpr float kNameSeconds = 2;  // in each of its colours

void DirtyGameObjectMarker::OnStart() {
    if (!Debug::isDebugBuild()) return Destroy(&GetGameObject());
    _textMesh = GetComponentInChildren<TextMesh>(Include::Inactive);
    HideName();
    const size_t end = GetName().find(SUBSTRING_FLAG);
    if (_textMesh && end != std::string::npos) _textMesh->SetText(GetName().substr(0, end));
    auto* clickable = GetComponentInChildren<Clickable>(Include::Inactive);
    if (!clickable) return;
    clickable->onPointerDown.Add(this, &DirtyGameObjectMarker::HandleDown);
    clickable->onPointerUp.Add(this, &DirtyGameObjectMarker::HandleUp);
    clickable->onPointerTap.Add(this, &DirtyGameObjectMarker::HandleTap);
    clickable->GetGameObject().SetActive(true);
}

void DirtyGameObjectMarker::HandleDown(DownInputData) { CallLater(&DirtyGameObjectMarker::ShowName, kLongPress); }
void DirtyGameObjectMarker::HandleUp(UpInputData) { CancelCalls(&DirtyGameObjectMarker::ShowName); }
void DirtyGameObjectMarker::HandleTap(UpInputData) { Destroy(&GetGameObject()); }

void DirtyGameObjectMarker::ShowName() {
    if (!_textMesh) return;
    _textMesh->GetGameObject().SetActive(true);
    CallLater(&DirtyGameObjectMarker::ChangeTextColorToBlack, kNameSeconds);
}

void DirtyGameObjectMarker::ChangeTextColorToBlack() {
    if (_textMesh) _textMesh->SetColor(Color::black);
    CallLater(&DirtyGameObjectMarker::HideName, kNameSeconds);
}

void DirtyGameObjectMarker::HideName() {
    if (!_textMesh) return;
    _textMesh->GetGameObject().SetActive(false);
    _textMesh->SetColor(Color::white);
}

}  // namespace Framework::Custom
