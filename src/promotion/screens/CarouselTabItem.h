#pragma once

#include "engine/ui/Button.h"
#include "framework/Namespaces.h"

namespace Services {

using namespace Framework;

/// A dot for each page. The one of the open page is marked.
class CarouselTabItem : public Behaviour {
public:
    Ref<GameObject> _activeGameObject;
    Ref<Button> _button;

    Event<CarouselTabItem*> Clicked;

    void SetMarked(bool isMarked) {
        if (_activeGameObject) _activeGameObject->SetActive(isMarked);
    }

    void OnStart() override {
        if (_button) _button->OnClick.Add(this, &CarouselTabItem::Click);
    }

private:
    void Click() { Clicked(this); }
};

}  // namespace Services
