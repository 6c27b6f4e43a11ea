#pragma once

#include "app/ui/TimeSlicer.h"
#include "app/ui/WorkingBehaviour.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "promotion/CrossPromoServices.h"

namespace Services {

/// One town: its sign, its name and a few words. It is busy while it finds out about them.
class PromotionScreenGameElement : public Framework::UI::WorkingBehaviour {
public:
    Ref<RawImage> _rawImage;
    Ref<Button> _button;
    /// Marks of towns that cost nothing, that are on this device, and of those that nothing could be found out about.
    Ref<GameObject> _isFreeGameObject, _isInstalledGameObject, _noInternetGameObject;
    Ref<Text> _titleText, _descriptionText;
    // In the town's settings.
    std::string _isFreePropertyKey = "is_free", _gameNamePropertyKey = "game_name";
    std::string _gameDescriptionPropertyKey = "game_description";

    /// With where it was shown. It is seen once, when it first comes onto the screen.
    Event<PromotionScreenGameElement*, const Customizer&> Clicked, Impression;

    /// Waits for its turn first.
    void Initialize(std::shared_ptr<Framework::UI::TimeSlicer> slicer, GameInfoReference gameReference,
                    CrossPromoServices services);
    /// Without an `Info` until it has come.
    const ResolvedGameInfo& GetGameData() const { return _gameData; }

    void OnStart() override;
    void OnDestroy() override { _loadSource.Cancel(); }

private:
    static Task<> Load(Ref<PromotionScreenGameElement> self, std::shared_ptr<Framework::UI::TimeSlicer> slicer,
                       GameInfoReference gameReference, CrossPromoServices services, CancellationToken token);
    void Click();
    void ShowMarks(const GameInfo* game);
    void UpdateTitle(const GameInfo& game);
    /// This very app is no neighbour.
    void MakeWay();
    Routine SendImpressionWhenVisible();

    ResolvedGameInfo _gameData;
    PicturePointer _picture;
    CancellationSource _loadSource;
};

}  // namespace Services
