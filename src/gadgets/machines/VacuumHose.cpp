/*
 * Draws a sagging hose from a fixed end to the vacuum cleaner in the same scene, and lets a button
 * switch that cleaner. LookForCleaner refreshes the remembered cleaner on a timer, and FindCleaner
 * hands it out only while it is active. OnLateUpdate then brings the looks and the line up to
 * date.
 */
#include "gadgets/machines/VacuumHose.h"

#include "framework/extensions/SceneExtensions.h"

namespace Framework::Custom {

constexpr const char* kHandle = "handle";  // of the tube
constexpr int kBends = 12;
constexpr float kSecondsBetweenLooks = 0.5f;

void VacuumHose::OnStart() {
    if (button) button->onPointerTap.Add(this, &VacuumHose::Switch);
    LookForCleaner();
    CallRepeatedly(&VacuumHose::LookForCleaner, kSecondsBetweenLooks, kSecondsBetweenLooks);
}

void VacuumHose::LookForCleaner() {
    // The scene is searched only when the remembered cleaner is gone or has moved to another
    // scene.
    if (!_cleaner || _cleaner->GetScene() != GetScene()) _cleaner = FindComponent<VacumCleaner>(GetScene());
}

VacumCleaner* VacuumHose::FindCleaner() {
    const bool isHere = _cleaner && _cleaner->GetGameObject().IsActiveInHierarchy();
    return isHere ? _cleaner.Get() : nullptr;
}

void VacuumHose::Switch(UpInputData) {
    if (VacumCleaner* cleaner = FindCleaner()) cleaner->SetStarted(!cleaner->started);
}

void VacuumHose::Show(bool isRunning) {
    // _isShownRunning starts empty, which equals neither true nor false, so the first call always
    // sets the looks.
    if (_isShownRunning == isRunning) return;
    _isShownRunning = isRunning;
    for (const Ref<GameObject>& look : Live(awake)) look->SetActive(isRunning);
    for (const Ref<GameObject>& look : Live(asleep)) look->SetActive(!isRunning);
}

void VacuumHose::OnLateUpdate() {
    const VacumCleaner* cleaner = FindCleaner();
    Show(cleaner && cleaner->started);
    if (!line) return;
    line->SetEnabled(cleaner != nullptr);
    if (!cleaner) return;
    const Transform* handle = cleaner->GetTransform().FindChild(kHandle);
    const Vector3 from = line->GetTransform().GetPosition();
    const Vector3 to = (handle ? *handle : cleaner->GetTransform()).GetPosition();
    const std::vector<Vector3>& now = line->GetPositions();
    // The bends follow from the two ends and the slack, so comparing the ends is enough to spare
    // the rebuilding.
    if (!now.empty() && now.front() == from && now.back() == to) return;
    std::vector<Vector3> points;
    for (int i = 0; i <= kBends; ++i) {
        const float share = static_cast<float>(i) / kBends;
        Vector3 point = from + (to - from) * share;
        // A parabola that is zero at both ends and equals slack in the middle. With a slack of
        // 0.4, a share of 0.5 gives 4 * 0.4 * 0.25 = 0.4, and a share of 0.25 gives 0.3.
        point.y -= 4 * slack * share * (1 - share);
        points.push_back(point);
    }
    line->SetPositions(std::move(points));
}

}  // namespace Framework::Custom
