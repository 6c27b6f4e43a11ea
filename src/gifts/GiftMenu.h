#pragma once

#include "engine/ui/Button.h"
#include "gifts/GiftPage.h"
#include "gifts/GiftShow.h"
#include "menus/GiftMenuBase.h"

namespace Framework::Core::Managers {
class RoomManager;
}

namespace Framework::Custom {

class MenuManager;

/// A picture book with a page for each game of the series. Each game adds a thing to its own page once a day, by the
/// device's calendar; the others are seen as shadows.
class GiftMenu : public GiftMenuBase {
public:
    /// Of the day on which the last thing came, as "2026-12-24".
    static constexpr const char* KEY_GIFT_TIMER = "gifttimer";

    enum class Availability { Installed = 0, Uninstalled = 1, ComingSoon = 2 };
    struct RECORD ItemSet {
        /// As in `SharingInfo`.
        std::string gameName;
        Availability availability = Availability::Installed;
        Ref<GiftPage> page;
        /// In the order in which they come.
        std::vector<Ref<GiftItem>> items;
        /// The last one that the child has got, or -1.
        int32_t current = -1;
    };

    /// Seconds from the start of the game to the first look at the calendar.
    float delayAfterStart = 15;
    /// How much smaller than the book its pages are.
    float margin = 1;
    std::vector<ItemSet> itemSets;
    Ref<Button> butNext, butPrev;
    Ref<AudioClip> bookOpen, bookClose, bookStick, butAudio;
    /// How large the arrows get when they bounce.
    float buttonScaleStrength = 0;
    Color inactiveColor{1, 1, 1, 0.5f};
    /// On the pages of games that nobody can play yet.
    Ref<GameObject> comingSoon;
    UNSAVED bool isOpen = false;
    /// The page that is seen, and that of the game that is played.
    UNSAVED int32_t pageIndex = 0, gameIndex = -1;
    UNSAVED Ref<GiftShow> showoff;

    void Init(MenuMain& menuMain, const GameObject* showoffPrefab) override;
    void OnUpdate() override;
    void OpenBook(bool silent) override;
    WIRED void CloseBook(bool silent);
    void CloseBookInstant();
    void Next();
    void Previous();
    WIRED void PageChanged(int32_t newPage);

    // What this game's page holds, and since when.
    void Add();
    void Remove();
    void Clear();
    void Save() const;
    void Load();

private:
    void StartGiftTimer();
    bool IsInRoomToPlay() const;
    void ShowOff(const GiftItem& item);
    void AutoFlipPageToGame();
    void RefreshAfterAdd();
    void Refresh();
    void Rescale();
    void SetArrow(Button& arrow, bool isOn) const;
    void Bounce(Button& arrow) const;
    ItemSet* GetOwnSet();
    std::string GetProgressKey() const { return "gift_" + _gameName; }

    std::string _gameName;
    Vector2 _size;  // of the book, when the pages were fitted into it
    Ref<MenuMain> _menuMain;
    Ref<Transform> _giftButton;  // in the menu's fan
    Ref<RoomManager> _roomManager;
    Ref<MenuManager> _menuManager;
};

}  // namespace Framework::Custom
