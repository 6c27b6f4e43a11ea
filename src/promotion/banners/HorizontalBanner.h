#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "promotion/RotatingBanner.h"

namespace Services {

/// A wide picture on its own paper. A tap leads to the game, after a grown-up has agreed.
class HorizontalBanner : public RotatingBanner {
public:
    Ref<RawImage> rawImageBanner;
    /// Comes and goes with the picture.
    Ref<Image> backgroundImage;
    Ref<Button> smallBannerButton;

    void Clicked();

    void OnStart() override;

protected:
    bool ShouldShowGame(const GameInfoReference& reference, const GameInfo& info) override;
    void UseShownGames() override;
    void Deactivate() override;
    std::string GetPictureKey(const GameInfo& game) const override;
    Customizer GetCusomizer(const GameInfo& game) const override;
    void ProgressEntry(const PicturePointer& picture) override;

private:
    PicturePointer _picture;
};

}  // namespace Services
