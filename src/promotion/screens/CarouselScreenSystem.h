#pragma once

#include "framework/core/Debug.h"
#include "promotion/screens/CarouselScreen.h"
#include "promotion/screens/PromotionScreenSystem.h"

namespace Services {

/// Opens the book with a page for each town of a list.
class CarouselScreenSystem : public PromotionScreenSystem<CarouselScreen> {
public:
    using PromotionScreenSystem::PromotionScreenSystem;

    /// What the next one shows, and which page first. Call it before `ShowAsync`.
    void SetConfigForScreen(GroupPointer group, std::shared_ptr<const GameInfo> targetGame,
                            std::vector<ResolvedGameInfo> list) {
        _carouselTargetGroup = std::move(group);
        _carouselTargetGame = std::move(targetGame);
        _carouselTargetList = std::move(list);
    }

protected:
    void InstanceCreated(CarouselScreen& screen) override {
        if (!_carouselTargetGroup || _carouselTargetList.empty())
            Debug::LogError("Please call SetConfigForScreen before showing CarouselScreen");
        screen.Setup(_carouselTargetGroup, _carouselTargetList, _carouselTargetGame);
    }

private:
    GroupPointer _carouselTargetGroup;
    std::shared_ptr<const GameInfo> _carouselTargetGame;
    std::vector<ResolvedGameInfo> _carouselTargetList;
};

}  // namespace Services
