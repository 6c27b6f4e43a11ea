#pragma once

#include "rooms/sharing/Shareable.h"

namespace Tests {

class Person : public Behaviour,
               public Framework::Core::IShareableCategoryProvider,
               public Framework::Core::IShareableSaveEvents {
public:
    UNSAVED int saves = 0;
    int32_t GetShareableCategory() const override { return 3; }
    void BeforeSave() override { ++saves; }
    void AfterSave() override { saves += 10; }
};

}  // namespace Tests
