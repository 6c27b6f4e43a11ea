#pragma once

#include "characters/CharacterBase.h"
#include "characters/CharacterFace.h"
#include "characters/CharacterSoundModules.h"
#include "framework/core/ComeToRest.h"
#include "framework/input/InputManager.h"
#include "menus/ContextMenu.h"
#include "parts/Limbs.h"
#include "rooms/sharing/Shareable.h"

namespace Framework::Custom {

/// Somebody of the town, whom a child carries to a chair, a bed or into someone's arms, dresses, and makes laugh or cry.
/// The place that takes the person decides whether it sits or sleeps; what it holds raises its arms, and they reach for
/// what is carried past.
class CharacterController final : public CharacterBase, public IShareableCategoryProvider, public IComeToRest {
public:
    /// How near something must be carried past for a hand to reach for it.
    static constexpr float HANDS_REACH_DISTANCE = 1;

    /// It was taken out of the character drawer, or put in.
    Event<CharacterController*> OnRemovedByDragFromMenu, OnAddedByDragToMenu;
    /// All its parts are there.
    Event<CharacterController*> OnInitialized;

    Ref<SpriteRenderer> underwearTorso, underwearPelvis, underwearLegRight, underwearLegLeft;
    Ref<Sprite> underwearLegStanding, underwearLegSitting;
    Ref<Sprite> underwearTorsoSprite, underwearPelvisSprite;
    /// The character drawer offers it.
    bool showInMenu = true;

    bool IsPerson() const override { return true; }
    bool IsSleeping() const { return state == CharacterState::Sleeping; }
    bool IsInSocket() const { return _socketHandler && _socketHandler->InSocket(); }
    CharacterFace* GetFace() const { return _face.Get(); }

    // What a place is for.
    static bool IsSittingSocket(const Socket* socket);
    static bool IsSleepingSocket(const Socket* socket);
    static bool IsLayingDownSocket(const Socket* socket);
    static bool IsSittingOnToiletSocket(const Socket* socket);

    void ChangeBodyState(CharacterState newState) override;

    // Hands ----------------------------------------------------------------------------------------------------------

    /// Hands hold anything, and babies; babies hold nobody.
    bool ShouldHandReceive(SocketHandlerBase* handler, const ZoneEventData*, const DraggableEventData*);
    /// The arm hangs down with it.
    static bool DraggableIsHeavy(SocketHandlerBase* handler);
    /// Raises the hands that hold something and lowers the others.
    void SetHandsToDefault();
    void DiscardElementsFromHands(bool discardLeft, bool discardRight);
    // Hands that are switched off take nothing.
    void DisableHandSockets(bool disableLeft, bool disableRight);
    void EnableHandSockets(bool enableLeft, bool enableRight);
    WIRED void EnableHandSockets() { EnableHandSockets(true, true); }
    /// A full mouth stays as it is, unless forced.
    WIRED void EnableMouthSocket(bool forced);
    WIRED void DisableMouthSocket();

    // Limbs: frozen ones neither swing nor reach. ----------------------------------------------------------------------

    WIRED void FreezeLimbs();
    WIRED void UnfreezeLimbs();
    /// Its own, and those of whom it carries.
    WIRED void SetLimbsToDefault();
    void LimbsSetActive(bool active, bool setToDefault);

    // The fan of emotions ------------------------------------------------------------------------------------------------

    void SetMenuActive(bool active);
    WIRED void EnableEmotionsMenu() { SetMenuActive(true); }
    WIRED void DisableEmotionsMenu() { SetMenuActive(false); }
    /// An open fan stays where it opened; this brings it back to the person.
    void ReparentEmotionsMenu();

    // The character drawer tells it. -----------------------------------------------------------------------------------

    void AddedToMenu();
    void RemovedFromMenu();
    int32_t GetShareableCategory() const override { return characterData ? characterData->GetMenuCategory() : 0; }

    void OnCreate() override;
    void OnStart() override;
    void OnEnable() override;
    void OnUpdate() override;
    void OnDestroy() override;
    void ComeToRest() override;

protected:
    void SocketReceived_HandRight(SocketBase* socket, SocketHandlerBase* handler) override;
    void SocketRemoved_HandRight(SocketBase* socket, SocketHandlerBase* handler) override;
    void SocketReceived_HandLeft(SocketBase* socket, SocketHandlerBase* handler) override;
    void SocketRemoved_HandLeft(SocketBase* socket, SocketHandlerBase* handler) override;
    void Socket_OutfitChange(SocketBase* socket, SocketHandlerBase* handler) override;

private:
    void ReceivedIntoSocket(Socket* socket);
    void RemovedFromSocket(Socket* socket);
    Vector2 OverrideSnappingOffsetForSleeping(Socket* socket, Vector2 offset);
    void PointerDown(DownInputData data);
    void PointerMoved(DragInputData data);
    void EmotionsContextMenu_OnMenuOpen();
    void EmotionsContextMenu_OnMenuClose() { ReparentEmotionsMenu(); }
    void FoldEmotionsMenu();

    // What is seen in each state.
    void SetSittingState();
    void SetSleepingState();
    void SetToLayingDownState();
    void SetToSittingOnToiletState();
    void SetToStandingState();
    void HandleBodyGameObjectActivation();
    void ShowBody(bool shown);
    void ShowLegUnderwear(const Ref<Sprite>& sprite);
    void SetupSnoringModule();
    void SetupFartingModule();

    void InitUnderwear();
    static void SetUnderwearRenderer(const Ref<SpriteRenderer>& renderer, bool hasIt);
    void EnableHandSocketsLater() { EnableHandSockets(); }

    Ref<Limbs> _limbs;
    Ref<CharacterFace> _face;
    Ref<InputManager> _inputManager;
    Ref<DraggableSocketHandler> _socketHandler;
    Ref<ContextMenu> _emotionsContextMenu;
    Vector3 _emotionsPlace, _emotionsSize;     // on the person
    int _emotionsStartIndexInContextMenu = 0;  // the first button that undresses
    std::unique_ptr<CharacterSnoringModule> _snoringModule;
    std::unique_ptr<CharacterFartingModule> _fartingModule;
};

}  // namespace Framework::Custom
