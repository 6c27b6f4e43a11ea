#pragma once

#include "menus/ContextMenuBase.h"

namespace Framework::Custom {

/// A button in the room, beside its `Clickable`.
class ContextMenuClickable : public ContextMenuBase {
public:
    Ref<Clickable> clickable;
    UNSAVED bool inited = false;

    Bounds GetBounds() const override;
    void SetActive(bool active) override;
    void OnCreate() override { Init(); }

private:
    void Init();
};

}  // namespace Framework::Custom
