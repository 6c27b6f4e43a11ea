#pragma once

#include "engine/graphics/LineRenderer.h"
#include "gadgets/machines/VacumCleaner.h"
#include "touch/Clickable.h"

namespace Framework::Custom {

/// What a vacuum cleaner's tube is joined to. It finds the tube that is in its room, so a child may carry that away and
/// bring it back; without one nothing sucks. The button switches it.
class VacuumHose : public Behaviour {
public:
    Ref<LineRenderer> line;
    /// How far the middle of the hose hangs below its ends.
    float slack = 0.4f;
    Ref<Clickable> button;
    /// What is seen while it runs, and while it rests.
    std::vector<Ref<GameObject>> awake, asleep;

    void OnStart() override;
    void OnLateUpdate() override;

private:
    void Switch(UpInputData);
    void Show(bool isRunning);
    /// The tube that is here, or none.
    VacumCleaner* FindCleaner();
    void LookForCleaner();

    Ref<VacumCleaner> _cleaner;
    std::optional<bool> _isShownRunning;
};

}  // namespace Framework::Custom
