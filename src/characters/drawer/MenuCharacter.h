#pragma once

#include "characters/drawer/MenuCharacterElement.h"
#include "menus/MenuCharacterBase.h"
#include "touch/Zone.h"

namespace Framework::Custom {

class MenuMain;

/// The drawer that slides up from below with everybody who is not seen in the room: a person dropped onto it is put
/// away, one that is pulled up out of it comes into the room. It has a page for each gender and age, and one for the
/// favourites.
///
/// People who were put away in this room are still there, switched off. The others come from the shared folder while
/// the drawer shows them, and go again unless they were taken out.
class MenuCharacter : public MenuCharacterBase {
public:
    /// The pages in their order; behind them come the favourites.
    static constexpr std::string_view keys[] = {"Male Adult", "Female Adult", "Male Teen", "Female Teen",
                                                "Male Child", "Female Child", "Baby"};
    static constexpr int kFavourites = std::size(keys);

    Ref<Transform> elementsParent;
    Ref<GameObject> elementSample;
    /// Seconds of the slide, and between one person and the next.
    float showHideDuration = 0.5f, elementShowDelay = 0.15f;
    /// How far the view glides down to make room for the drawer.
    float maineCameraYSlideOffset = -2.74f;

    /// Whoever says no keeps it as it is.
    Interogation<> shouldOpen, shouldClose;
    /// All people of the page are shown.
    Event<int32_t> OnMenuCharacterElementsRefreshed;
    Event<MenuCharacterElement*> OnFavouriteSet;
    Event<const std::vector<Ref<CharacterController>>&> OnMenuCharactersLoaded;
    Event<CharacterController*> OnCharacterAdded, OnCharacterRemoved;
    /// Came from the shared folder to be shown.
    Event<CharacterController*> CharacterLoaded;

    const std::vector<Ref<CharacterController>>& GetLoadedCharacters() const { return _loadedCharacters; }
    bool IsFavoriteCategoryOpened() const { return _currentCategory >= kFavourites; }
    bool IsCharacterInMenu(const CharacterController* character) const;
    MenuCharacterElement* GetMenuCharacterElementByTag(const ShareableTag& tag) const;
    /// As if it had been dropped onto the first place. Nothing while the drawer is closed.
    void AddCharacter(Draggable& draggable);

    void Init(MenuManager& menuManager) override;
    using MenuCharacterBase::Show;
    void Show(int32_t index, bool force) override;
    void Hide() override { Hide(-1, false); }
    /// Closes it, and opens it again on another page if one is given.
    void Hide(int32_t reopenIndex, bool force);
    void HideInstant(bool force) override;

    // For those who look for people themselves. Whom they load stays until the drawer opens or closes. ------------------

    /// Everybody in the town, whatever the page. They come without pictures.
    void LoadCharactersFromBinaryFiles();
    /// The people of the page anew, without pictures.
    void ReloadCharacters();
    /// Takes all pictures away, and those who have only come to be shown.
    void UnloadCharacters();
    /// The pictures alone.
    void DestroyMenuCharacterElements();

private:
    void LoadCharactersForCurrentCategory();
    /// These from the shared folder, and those in the room who are on this page, or on any.
    void TakeIn(const std::vector<GameObject*>& fromSharedFolder, bool fromAllPages);
    void AddWithThoseCarried(GameObject& character);
    bool IsOnThisPage(const CharacterController& character) const;
    /// Whether the child sees it in the room anyway.
    static bool IsCharacterVisible(const CharacterController& character);
    MenuCharacterElement& CreateElement(CharacterController& character);
    Routine ShowElements();
    void Slide(bool open, float seconds);
    void EndClosing();
    /// Closed, it is no place to drop anything.
    void SetTakesPeople(bool takes);

    void PointerDown(Vector2 position, int32_t pointerID, int32_t pointerIndex);
    void Dropped(ZoneEventData& zone, DraggableEventData& data);
    void PutAway(CharacterController& character, float worldX);
    void TakenOut(MenuCharacterElement* element);
    void FavouriteSet(MenuCharacterElement* element);
    void KeepFavourite(CharacterController& character, bool favourite);
    void Released(UpInputData data);
    float GetUnitsPerWorldUnit() const;
    void ResetAutoClose();

    int32_t _currentCategory = 0, _nextCategory = -1;
    std::vector<Ref<MenuCharacterElement>> _elements;
    std::vector<Ref<CharacterController>> _loadedCharacters;
    Ref<Transform> _characterHolder;  // switched off: nobody below it is seen
    Ref<RoomManager> _roomManager;
    Ref<InputManager> _inputManager;
    Ref<MenuMain> _menuMain;
    Tween _slide;
    bool _isClosing = false;
};

}  // namespace Framework::Custom
