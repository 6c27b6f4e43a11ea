#pragma once

#include "framework/managers/DailyGiftManagerBase.h"

/// Gifts that tests collect.
class TestGifts : public Framework::Core::Managers::DailyGiftManagerBase {
public:
    void ShowCurrentDayGiftWindow() override {}
    void Collect() {
        ++giftIndex;
        OnCollected();
    }
};
