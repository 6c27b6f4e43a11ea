#include "app/ui/UIPopupNoSpace.h"

namespace Framework::UI {

void UIPopupNoSpace::Show() {
    UIPopup::Show();
    if (Exit) CloseOnClick(*Exit);
}

}  // namespace Framework::UI
