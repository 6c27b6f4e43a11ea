#pragma once

#include <array>
#include <vector>

#include "app/texts/LocalizedText.h"
#include "engine/animation/Animator.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "framework/sound/SoundManager.h"

namespace Framework::Custom {

class DailyGiftManager;

/// Shows seven days side by side: those whose gifts have been collected, today's, which opens with a jump, and those
/// that still sleep. Then the child answers "now" or "later". Its first child holds all of it.
class DailyGiftMenu : public Behaviour {
public:
    // The pictures of a day, as they stand below it. All others, and its words, are part of the first one.
    static constexpr int ICON_BG_INDEX = 0, ICON_FX_INDEX = 1, ICON_IMAGE_INDEX = 2, ICON_CHECK_INDEX = 3;
    static constexpr float SHOW_SCALE_SPEED = 0.7f, SHOWOFF_SPEED = 1.3f;
    static constexpr const char* LOCALIZATION_KEY = "daily_gifts_label_today";
    static constexpr int DAYS_COUNT = 7;

    class Icon {
    public:
        Ref<Text> text;
        Ref<UI::LocalizedText> localization;
        std::vector<Ref<Image>> images;
        /// What flies off the box while it opens; may be none.
        Ref<Animator> opening;

        Icon() = default;
        explicit Icon(Transform& day);
        bool IsEmpty() const { return images.empty(); }
        Image* GetImage(int index) const;
        /// In the picture's own size.
        void SetSprite(Sprite* sprite, int index, float scale = 1) const;
        void SetKey(const std::string& key) const;
    };

    // Behind today's gift, and behind those to come; without the latter they look like the ones before.
    Ref<Sprite> currentIconBG, lockedIconBG;
    UNSAVED bool isShown = false;
    /// Its first seven children are the days.
    Ref<Transform> giftParent;
    Ref<Button> collectButton, collectLaterButton;

    /// Ticks off the days up to this one. Nothing while it is open.
    void Show(int32_t index);
    void Hide();
    void HideImmediate();
    void Collect();
    void CollectLater();

    void OnStart() override;

private:
    void FindIcons();
    void ShowDay(int day, int32_t lastTicked);
    void ShowGift();
    void ShowFinished();
    void SetButtons(bool areOn);
    void StopTweens();
    void Close();
    static void IconSetActive(const Icon& icon, bool active);
    const Icon* GetToday() const;

    std::array<Icon, DAYS_COUNT> _icons;
    Ref<Sprite> _iconSprite, _backgroundSprite;  // of the first day, as they were drawn
    float _iconScale = 0;
    float _maxAlpha = 0;
    Ref<DailyGiftManager> _dailyGiftManager;
    Ref<SoundManager> _soundManager;
    Ref<Image> _backgroundImage;
    Ref<Transform> _contentTransform;
    Ref<Transform> _showGiftTransform;  // today's gift while it jumps
};

}  // namespace Framework::Custom
