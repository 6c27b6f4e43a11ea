#pragma once

#include "app/ui/WorkingBehaviour.h"
#include "engine/animation/Animator.h"
#include "engine/ui/Button.h"
#include "online/texts/TranslatedText.h"
#include "promotion/CrossPromoServices.h"

namespace Services {

class PromotionScreen;

/// Large pictures of the towns of one group, one fading into the next. It is busy until it knows them, and makes way
/// for the other groups where none of them is any news.
class PromotionScreenHeader : public Framework::UI::WorkingBehaviour {
public:
    /// One of the places that take turns in showing a town.
    struct RECORD AnimationEntry {
        std::string _isVisibleAnimatorKey = "IsVisible";
        Ref<Engine::Animator> Animator;
        Ref<RawImage> BannerImage, IconImage;
        UNSAVED PicturePointer banner, icon;

        void SetIsVisible(bool isVisible) const;
        void Show(PicturePointer newBanner, PicturePointer newIcon);
    };

    Ref<Button> _button;
    /// How long a town is shown, in seconds.
    float _changeDisplayedGameDelay = 4;
    std::vector<AnimationEntry> _entries;
    /// Hides the words for a moment, during which they change. Its trigger is "Execute".
    Ref<Animator> _gameInfoAnimator;
    Ref<Text> _titleText;
    Ref<TranslatedText> _translatedDescriptionText;
    /// The mark of towns that cost nothing; its switch is "IsVisible".
    Ref<GameObject> _isFreeGameObject;
    Ref<Animator> _isFreeGameObjectAnimator;
    // In the settings of the group, then of a town.
    std::string _randomizeItemsPropertyKey = "randomize_order", _orderNewGames = "order_new";
    std::string _titlePropertyKey = "game_name", _descriptionPropertyKey = "self_description";
    std::string _isFreePropertyKey = "is_free", _newGamePropertyKey = "new_game";

    /// With where it was shown.
    Event<PromotionScreenHeader*, const Customizer&> Clicked, Impression;

    void Initialize(PromotionScreen& screen, GroupPointer group);
    const GroupPointer& GetGroup() const { return _group; }
    /// The town that is shown, or none.
    const ResolvedGameInfo* GetActiveGame() const;

    void OnEnable() override { IterateGame(); }
    void OnStart() override;
    void OnDisable() override;

private:
    static Task<> LoadGames(Ref<PromotionScreenHeader> self, CrossPromoServices services);
    /// The other groups move up.
    void MakeWay();
    void IterateGame();
    void CancelIteration();
    static Task<> ShowGame(Ref<PromotionScreenHeader> self, size_t index, CrossPromoServices services,
                           CancellationToken token);
    void ProgressEntry(PicturePointer banner, PicturePointer icon);
    void UpdateBadge(const GameInfo& game);
    Routine WaitForInvisibleText(std::shared_ptr<const GameInfo> game);
    void UpdateGameInfoText(const GameInfo& game);
    void Click();

    Ref<PromotionScreen> _screen;
    GroupPointer _group;
    std::vector<ResolvedGameInfo> _gameInfos;
    std::optional<size_t> _activeGameIndex;
    size_t _activeAnimationEntry = 0;
    CancellationSource _tokenSource;
    std::vector<std::shared_ptr<const GameInfo>> _impressions;
};

}  // namespace Services
