#include "characters/drawer/MenuCharacter.h"

#include "characters/drawer/IMenuCharacterElementProvider.h"
#include "engine/core/Copy.h"
#include "engine/graphics/Camera.h"
#include "engine/physics/Rigidbody2D.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/WidgetTweens.h"
#include "framework/core/Debug.h"
#include "framework/extensions/ComponentExtensions.h"
#include "framework/extensions/SceneExtensions.h"
#include "menus/MenuManager.h"
#include "rooms/MainCameraController.h"
#include "rooms/RoomManager.h"
#include "rooms/RoomSaver.h"
#include "rooms/sharing/ClonesHandler.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

void MenuCharacter::Init(MenuManager& menuManager) {
    if (_roomManager) return;
    _inputManager = FindManager<InputManager>();
    _roomManager = FindManager<RoomManager>();
    _menuMain = menuManager.GetMenuMain();
    if (_inputManager) _inputManager->pointerDown.Add(this, &MenuCharacter::PointerDown);
    if (_menuMain) _menuMain->OnMenuClose.Add(this, [this] { Hide(-1, false); });
    _roomManager->OnRoomBeforeSave.Add(this, [this](Room*) { HideInstant(true); });
    _roomManager->OnRoomLoaded.Add(this, [](Room*) { ClonesHandler::HandleClones(); });
    if (auto* zone = GetComponent<Zone>()) zone->onDraggableDrop.Add(this, &MenuCharacter::Dropped);
    SetTakesPeople(false);
    GameObject& holder = GameObject::Create("ComponentsHolder");
    holder.SetActive(false);
    World::Get().scenes.MoveToScene(holder, GetScene());
    _characterHolder = &holder.GetTransform();
}

// Opening and closing -------------------------------------------------------------------------------------------------

void MenuCharacter::Show(int32_t index, bool force) {
    // A child taps twice.
    if (!IsEnabled() || _slide.IsActive()) return;
    if (!force && !shouldOpen.AllTrue()) return;
    if (isOpen && (!force || index != _currentCategory)) return Hide(index == _currentCategory ? -1 : index, force);
    _currentCategory = index;
    UnloadCharacters();
    LoadCharactersForCurrentCategory();
    for (const auto& character : _loadedCharacters)
        if (IsOnThisPage(*character)) CreateElement(*character);
    Slide(true, showHideDuration);
    isOpen = true;
    SetTakesPeople(true);
    _roomManager->GetGameCameraController().isMenuCharacterOpen = true;
    OnOpened(_currentCategory);
    StartRoutine(ShowElements());
}

void MenuCharacter::Hide(int32_t reopenIndex, bool force) {
    if (!isOpen || _isClosing || (!force && !shouldClose.AllTrue())) return;
    _isClosing = true;
    _nextCategory = reopenIndex;
    StopAllRoutines();
    Slide(false, showHideDuration);
    _slide.OnComplete(this, &MenuCharacter::EndClosing);
}

void MenuCharacter::HideInstant(bool force) {
    if (!isOpen || (!force && !shouldClose.AllTrue())) return;
    StopAllRoutines();
    _isClosing = true;  // the menus answer when the view stops, and would close it once more
    Slide(false, 0);
    _nextCategory = -1;
    EndClosing();
}

void MenuCharacter::EndClosing() {
    _slide = {};
    _isClosing = false;
    isOpen = false;
    SetTakesPeople(false);
    _roomManager->GetGameCameraController().isMenuCharacterOpen = false;
    OnClosed(_currentCategory);
    UnloadCharacters();
    if (const int32_t next = std::exchange(_nextCategory, -1); next >= 0) Show(next, false);
}

void MenuCharacter::Slide(bool open, float seconds) {
    auto& rect = static_cast<RectTransform&>(GetTransform());
    const Vector2 place{0, open ? rect.GetHeight() : 0};
    _slide.Kill();
    auto& camera = _roomManager->GetGameCameraController();
    // It stays for as long as the drawer is open: somebody who is carried to the edge moves the view sideways only.
    camera.CameraMovementOffset = {0, open ? maineCameraYSlideOffset : 0};
    const Vector2 view = camera.GetPositionWithoutOffset();
    if (seconds > 0) {
        _slide = TweenAnchoredPosition(rect, place, seconds).SetEase(Ease::QuadInOut);
        camera.TweenCamera(view.x, view.y, MainCameraController::Events::Silent, seconds).SetEase(Ease::QuadInOut);
    } else {
        rect.SetAnchoredPosition(place);
        camera.StopTweenCamera();
        camera.MoveCamera(view.x, view.y);
    }
}

void MenuCharacter::SetTakesPeople(bool takes) {
    const auto* zone = GetComponent<Zone>();
    if (zone && zone->zoneCollider) zone->zoneCollider->SetEnabled(takes);
}

// Who is in it --------------------------------------------------------------------------------------------------------

bool MenuCharacter::IsOnThisPage(const CharacterController& character) const {
    if (!IsFavoriteCategoryOpened()) return character.GetShareableCategory() == _currentCategory;
    const auto* shareable = character.GetComponent<Shareable>();
    return shareable && shareable->GetFavorite() == 1;
}

void MenuCharacter::LoadCharactersForCurrentCategory() {
    const bool isAnyPage = IsFavoriteCategoryOpened();
    if (Room* room = _roomManager->GetCurrentRoom())
        TakeIn(room->GetRoomSaver().LoadCharactersForCategory(_currentCategory, isAnyPage), isAnyPage);
}

void MenuCharacter::LoadCharactersFromBinaryFiles() {
    UnloadCharacters();
    if (Room* room = _roomManager->GetCurrentRoom()) TakeIn(room->GetRoomSaver().LoadCharacters(), true);
}

void MenuCharacter::ReloadCharacters() {
    UnloadCharacters();
    LoadCharactersForCurrentCategory();
}

void MenuCharacter::TakeIn(const std::vector<GameObject*>& fromSharedFolder, bool fromAllPages) {
    _loadedCharacters.clear();
    for (GameObject* object : fromSharedFolder) {
        object->GetTransform().SetParent(_characterHolder.Get());
        auto* character = object->GetComponent<CharacterController>();
        if (!character) continue;
        CharacterLoaded(character);
        if (character->showInMenu)
            AddWithThoseCarried(*object);
        else
            Object::DestroyNow(object);
    }
    for (CharacterController* character :
         FindComponentsIterator<CharacterController>(_roomManager->GetCurrentRoom()->GetSaveScene()))
        if (character->showInMenu && (fromAllPages || IsOnThisPage(*character)))
            AddWithThoseCarried(character->GetGameObject());
    ClonesHandler::HandleClones();
    std::erase_if(_loadedCharacters, [](const auto& character) { return !character; });
    OnMenuCharactersLoaded(_loadedCharacters);
}

void MenuCharacter::AddWithThoseCarried(GameObject& object) {
    for (CharacterController* character : object.GetComponentsInChildren<CharacterController>(Include::Inactive))
        if (std::find(_loadedCharacters.begin(), _loadedCharacters.end(), character) == _loadedCharacters.end())
            _loadedCharacters.push_back(character);
}

bool MenuCharacter::IsCharacterVisible(const CharacterController& character) {
    const Camera* camera = Camera::GetMain();
    if (!camera || !character.GetGameObject().IsActiveInHierarchy()) return false;
    const Rect looks = CalculateBoundsFromRenderers(character);
    const float width = 2 * camera->orthographicSize * camera->GetAspect();
    const float left = camera->GetTransform().GetPosition().x - width / 2;
    return looks.x + looks.width > left && looks.x < left + width;
}

MenuCharacterElement& MenuCharacter::CreateElement(CharacterController& character) {
    std::erase_if(_elements, [&](const auto& element) {
        const bool isOld = element && element->GetCharacter() == &character;
        if (isOld) Object::DestroyNow(&element->GetGameObject());
        return isOld || !element;
    });
    auto* provider = character.GetComponent<IMenuCharacterElementProvider>();
    auto& element = provider ? provider->GetInstance(*elementsParent)
                             : *Copy(*elementSample, *elementsParent).GetComponent<MenuCharacterElement>();
    element.GetGameObject().SetName("Element: " + character.GetName());
    element.Init(character, favOnSprite.Get(), favOffSprite.Get());
    const auto* shareable = character.GetComponent<Shareable>();
    element.SetFavorite(shareable && shareable->GetFavorite() == 1, false);
    element.OnFavouriteSet.Add(this, &MenuCharacter::FavouriteSet);
    element.OnElementRemoved.Add(this, &MenuCharacter::TakenOut);
    _elements.push_back(&element);
    return element;
}

float MenuCharacter::GetUnitsPerWorldUnit() const { return 1 / Canvas::FindAbove(*this)->GetRoot().GetScaleFactor(); }

Routine MenuCharacter::ShowElements() {
    int index = 0;
    for (size_t i = 0; i < _elements.size(); ++i) {  // others may come meanwhile
        const Ref<MenuCharacterElement> element = _elements[i];
        if (!element || element->GetGameObject().IsActiveSelf() || !element->GetCharacter() ||
            IsCharacterVisible(*element->GetCharacter()))
            continue;
        element->Show(GetUnitsPerWorldUnit(), index++);
        co_await Seconds{elementShowDelay};
    }
    OnMenuCharacterElementsRefreshed(_currentCategory);
}

void MenuCharacter::DestroyMenuCharacterElements() {
    for (const auto& element : Live(std::exchange(_elements, {}))) Object::DestroyNow(&element->GetGameObject());
}

void MenuCharacter::UnloadCharacters() {
    const Scene room = _roomManager->GetCurrentRoom() ? _roomManager->GetCurrentRoom()->GetSaveScene() : Scene();
    DestroyMenuCharacterElements();
    bool isAnyGone = false;
    for (const auto& character : Live(std::exchange(_loadedCharacters, {}))) {
        if (character->GetScene() == room || !character->GetTransform().IsBelow(*_characterHolder)) continue;
        Object::DestroyNow(&character->GetGameObject());
        isAnyGone = true;
    }
    if (isAnyGone) _roomManager->CleanInstancesCache();
}

bool MenuCharacter::IsCharacterInMenu(const CharacterController* character) const {
    return std::any_of(_elements.begin(), _elements.end(), [&](const auto& element) {
        return element && element->GetGameObject().IsActiveSelf() && element->GetCharacter() == character;
    });
}

MenuCharacterElement* MenuCharacter::GetMenuCharacterElementByTag(const ShareableTag& tag) const {
    for (const auto& element : _elements) {
        const auto* shareable =
            element && element->GetCharacter() ? element->GetCharacter()->GetComponent<Shareable>() : nullptr;
        if (shareable && shareable->shareableTag == &tag) return element.Get();
    }
    return nullptr;
}

// Putting away --------------------------------------------------------------------------------------------------------

void MenuCharacter::Dropped(ZoneEventData&, DraggableEventData& data) {
    if (!isOpen || !data.draggable) return;
    if (auto* character = data.draggable->GetComponent<CharacterController>())
        PutAway(*character, character->GetTransform().GetPosition().x);
}

void MenuCharacter::AddCharacter(Draggable& draggable) {
    auto* character = draggable.GetComponent<CharacterController>();
    if (isOpen && character) PutAway(*character, -1000);
}

void MenuCharacter::PutAway(CharacterController& character, float worldX) {
    int place = 0;
    for (const auto& element : Live(_elements))
        if (element->GetGameObject().IsActiveSelf() && element->GetTransform().GetPosition().x < worldX)
            place = std::max(place, element->GetTransform().GetSiblingIndex() + 1);
    if (auto* handler = character.GetComponent<DraggableSocketHandler>()) {
        handler->DiscardFromCurrentSocket(false);
        handler->SetEnabled(false);
    }
    character.GetTransform().SetParent(nullptr);
    World::Get().scenes.MoveToScene(character.GetGameObject(), _roomManager->GetCurrentRoom()->GetSaveScene());
    character.GetGameObject().SetActive(false);
    if (std::find(_loadedCharacters.begin(), _loadedCharacters.end(), &character) == _loadedCharacters.end())
        _loadedCharacters.push_back(&character);
    MenuCharacterElement& element = CreateElement(character);
    element.Show(GetUnitsPerWorldUnit(), place);
    OnCharacterAdded(&character);
    character.AddedToMenu();
    if (IsFavoriteCategoryOpened()) element.SetFavorite(true, true);
    ResetAutoClose();
}

// Taking out ----------------------------------------------------------------------------------------------------------

void MenuCharacter::PointerDown(Vector2, int32_t, int32_t) {
    if (!isOpen) return;
    for (IInput* input : _inputManager->GetInputs()) {
        auto* draggable = dynamic_cast<Draggable*>(input);
        auto* character = draggable ? draggable->GetComponent<CharacterController>() : nullptr;
        if (!character) continue;
        if (IsCharacterInMenu(character)) {
            OnCharacterRemoved(character);
            character->RemovedFromMenu();
            draggable->onPointerUp.Add(this, &MenuCharacter::Released);
        }
        return ResetAutoClose();
    }
    Hide(-1, false);
}

void MenuCharacter::TakenOut(MenuCharacterElement* element) {
    std::erase_if(_elements, [&](const auto& other) { return other == element; });
    CharacterController& character = *element->GetCharacter();
    World::Get().scenes.MoveToScene(character.GetGameObject(), _roomManager->GetCurrentRoom()->GetSaveScene());
    character.GetGameObject().SetActive(true);
    // At once: the room may be saved before the finger lets go.
    if (auto* handler = character.GetComponent<DraggableSocketHandler>()) handler->SetEnabled(true);
    if (auto* body = character.GetComponent<Rigidbody2D>()) body->SetBodyType(BodyType::Dynamic);
    if (IsFavoriteCategoryOpened()) KeepFavourite(character, false);
    ResetAutoClose();
}

void MenuCharacter::Released(UpInputData data) {
    auto* draggable = dynamic_cast<Draggable*>(data.target);
    if (!draggable) return;
    draggable->onPointerUp.Remove(this, &MenuCharacter::Released);
    if (auto* shareable = draggable->GetComponent<Shareable>())
        if (auto* tag = Cast<CharacterTag>(shareable->shareableTag.Get())) _roomManager->AddCharacterToLoadedList(*tag);
}

// Favourites ----------------------------------------------------------------------------------------------------------

void MenuCharacter::FavouriteSet(MenuCharacterElement* element) {
    if (element->GetCharacter()) KeepFavourite(*element->GetCharacter(), element->IsFavourite());
    OnFavouriteSet(element);
    ResetAutoClose();
}

void MenuCharacter::KeepFavourite(CharacterController& character, bool favourite) {
    auto* shareable = character.GetComponent<Shareable>();
    if (!shareable) return;
    shareable->SetFavorite(favourite ? 1 : 0);
    // At once: who is only shown here is not written with the room.
    _roomManager->GetCurrentRoom()->GetRoomSaver().SaveFavoriteToDisk(character.GetGameObject());
}

void MenuCharacter::ResetAutoClose() {
    if (_menuMain) _menuMain->ResetAutoClose();
}

}  // namespace Framework::Custom
