#include "menus/ContextMenuBase.h"

namespace Framework::Custom {

void ContextMenuBase::Tap() {
    tapped.Invoke();
    OnTap(this, index);
}

}  // namespace Framework::Custom
