#pragma once

#include "engine/animation/Animator.h"
#include "engine/ui/Button.h"
#include "promotion/RotatingBanner.h"

namespace Services {

/// A postcard in the corner. It shows the games of its group in turn, one picture fading into the next, and takes on the
/// shape of each. A tap leads to the game, after a grown-up has agreed.
class CornerBanner : public RotatingBanner {
public:
    /// One of the places that take turns in showing pictures.
    struct RECORD AnimationEntry {
        Ref<Engine::Animator> Animator;
        Ref<RawImage> Image;
        std::string _isVisibleAnimatorKey = "IsVisible";
        UNSAVED PicturePointer picture;

        void SetIsVisible(bool isVisible) const;
        void Show(PicturePointer newPicture);
    };

    /// Moves the whole banner. It stands below the banner's own object, since it is switched off with nothing to show.
    Ref<Animator> _animator;
    Ref<Button> _bufferOneButton, _bufferTwoButton;
    /// The property with the picture. The same with "_German" behind it is for devices in that language.
    std::string _abTextureProperty = "corner_icon";
    std::vector<AnimationEntry> _entries;
    /// A picture of so many pixels has the size that the banner begins with; others change that, up to a limit.
    float _defaultRezolutionWidth = 300, _defaultRezolutionHeight = 300;
    float _maxWidth = 1000, _maxHeight = 1000;
    Ref<RectTransform> _rectToScale;

    void Clicked();

    void OnStart() override;
    void OnDestroy() override;

protected:
    bool ShouldShowGame(const GameInfoReference& reference, const GameInfo& info) override;
    Task<> PrepareAsync(GroupPointer group, CancellationToken token) override;
    void Activate() override;
    void Deactivate() override;
    virtual void HandleClicked(const ResolvedGameInfo& game);
    /// What reports call the banner.
    virtual std::string GetAnalyticsKey() const { return "cornerbanner"; }

    Customizer GetCusomizer(const GameInfo& game) const override;

private:
    /// Empty where it has none.
    std::string GetPictureKey(const GameInfo& game) const override;
    std::string GetLanguageKey() const;
    void ProgressEntry(const PicturePointer& picture) override;
    void DisposeOldBannerData(bool destroyCurrent);
    void SetVisibleAnimated(bool isVisible);
    Routine ResizeTargetRectTransform(Vector2 targetScale);
    static Task<> Visit(Ref<CornerBanner> self, ResolvedGameInfo game);

    size_t _activeAnimationEntry = 0;
    Vector2 _defaultSize;
    RoutineHandle _resizing;
};

}  // namespace Services
