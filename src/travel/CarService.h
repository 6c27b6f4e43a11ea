#pragma once

#include "engine/animation/Animator.h"
#include "engine/content/Guid.h"
#include "engine/graphics/Sprite.h"
#include "engine/tween/Tween.h"
#include "framework/core/Tags.h"
#include "framework/sound/AudioController.h"
#include "gadgets/common/Scrollable.h"
#include "parts/ParticleSystemEntity.h"
#include "phone/vehicles/GarageVehicleTask.h"
#include "rooms/RoomManager.h"
#include "rules/actions/ActionGameObjectActivator.h"
#include "rules/actions/ActionTransform.h"
#include "rules/animators/ActionSpriteAnimator.h"
#include "touch/Clickable.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

class CarServiceSendToStreet;

/// A garage. Cars wait in a strip, each with a colour and faults of its own; a scanner calls the one that is shown onto
/// a lift, where buttons mend, clean and paint it, until it is sent out into the street.
///
/// The cars are vehicles of the toy phone, and the garage finds their parts by key tags in a `DataHolderKeyTag`. The
/// pictures of the faults are the children of one part, in the order of `spriteIssues`: a fault is mended when its
/// picture is switched off, by whatever tool.
class CarService final : public Behaviour {
public:
    static constexpr int SORTING_ORDER_STREET = 32000, SORTING_ORDER_IN_GARAGE = 1000;
    /// Of a car's own point; the second one on the lowered lift.
    static constexpr float Y_POSITION_ON_STREET = GarageVehicleTask::DEFAULT_Y_POSITION_ON_STREET,
                           Y_POSITION_IN_GARAGE = 3.56f;
    static constexpr float PLATFORM_HEIGHT = 0.9f;

    /// What is known of a car in the strip.
    struct RECORD CarProperties {
        int32_t carIndex = 0;
        int32_t wheelDecorationSpriteIndex = 0;
        std::vector<int32_t> issuesIndexesToActivate;  // its faults, in ascending order
        bool isChosen = false;                         // it has been in the garage: its colour stays
    };

    /// The tools. Two of them are known by the names "polishButton" and "blowerButton".
    std::vector<Ref<Clickable>> maincontrolButtons;
    Ref<Clickable> scanButton;
    /// Calls the car that is shown.
    Ref<Clickable> handScanButton;
    /// Its `ActionTransform` is on while the lift is up.
    Ref<Clickable> leverClickable;
    GuidReference CarServiceSendToStreetGUIDReference;
    Ref<KeyTag> wheelKeyTag, issueGameObjectKeyTag, paintingCarKeyTag, dirtySpotCarKeyTag;
    Ref<SocketTag> pumpSocketTag;
    std::vector<Ref<Sprite>> wheelSprites;
    int32_t maxNumberOfIssues = 0;
    Ref<Sprite> doneCarSprite;
    int32_t numberOfCars = 0;
    Ref<Actions::ActionSpriteAnimator> screenIssuesAnimation;
    // Each of these lists has a place for each car.
    std::vector<Ref<GameObject>> carPreviewGameObjects;
    Ref<Scrollable> vehiclesScrollable;
    std::vector<Ref<ShareableTag>> carsShareableTags;  // what the phone calls them
    /// Of what moves the strip.
    std::vector<Ref<Collider2D>> scrollableColliders;
    std::vector<Ref<Sprite>> spriteIssues;
    /// Plays "Scan", "Polish", "Mix" and "stop".
    Ref<Animator> carAnimator;
    std::vector<Ref<GameObject>> previewVehicles;  // none where a car is missing
    Ref<ParticleSystemEntity> carWipeShineEntity;
    Ref<AudioClip> liftSound, toolSound;
    Ref<Actions::ActionGameObjectActivator> chargerSequenceGameObjectActivator;
    std::vector<Ref<Socket>> pumpSockets;
    std::vector<CarProperties> previewCarsPropertiesList;
    /// The car that was called is still driving out of the strip.
    bool carWasCalled = false;

    /// The next car may come.
    void ResetService();
    void LowerPlatform();
    WIRED void RaisePlatform();
    /// Plays "Polish" or "Mix", and is heard.
    WIRED void Work(const std::string& state);
    /// For the car that is shown in the strip.
    WIRED void SetWheelByIndex(int32_t spriteIndex);

    void OnCreate() override;
    void OnStart() override;

private:
    void RoomManager_OnRoomLoaded();
    void RoomManager_OnRoomBeforeSave();
    void RoomManager_OnSimpleUnfocusFocus();

    // The strip
    void LoadPreviewCars();
    GameObject* LoadPreview(const ShareableTag& tag) const;
    void PlaceCarsInScrollable();
    void DestroyPreviews();
    void PutPreviewSlotsBack();
    void SetPreviewsPaintable(bool isPaintable);
    std::vector<int32_t> GenerateRandomIssuesList() const;
    void Show(const CarProperties& car);
    void ShowFaults(const GameObject* pictures, const std::vector<int32_t>& issues) const;
    void ShowWheels(const GameObject& car, int32_t spriteIndex) const;
    const GameObject* GetSlot(int32_t car) const;
    CarProperties* GetShownCar();

    // The car in the garage
    void HandScanButton_onPointerTap();
    void DriveCarToExitAction_OnExecuteEnd();
    void SendVehicleToBeServiced();
    void SaveRoom();
    void PrepareCar();
    void SetSortingOrder();
    void SetCarYPosition();
    void PutCarOnLift();
    void MoveCar(float height);
    void LetPreviewsReturn();
    void LeverClickable_onPointerTap();
    void CarService_onPointerTap(UpInputData data);
    void EnableAllMaincontrolClickables();
    void SetDirtDuration(float seconds) const;
    void SetToolsEnabled(bool enabled) const;
    void ScanButton_onPointerTap();
    void FixSpecificIssue(int32_t issue);
    void ActualizeIssuesList();
    void ShowOnScreen(const std::vector<Ref<Sprite>>& sprites) const;
    void SwitchLever(bool up) const;
    void SetControlsOfStrip(bool enabled) const;
    void Play(const char* state) const;

    SAVED std::vector<Ref<GameObject>> _previewVehiclesIssuesGameObjects;
    SAVED Ref<GameObject> _garageVehicleGameObject;
    SAVED std::vector<int32_t> _carIssues;
    SAVED Ref<GameObject> _issuesGameObjectOnCar;
    SAVED bool _carIsSentOutOfGarage = false;
    SAVED bool _platformIsUp = false;
    Ref<RoomManager> _roomManager;
    Ref<PhoneSystemManager> _phoneSystemManager;
    Ref<CarServiceSendToStreet> carServiceSendToStreet;
    Tween _lift;
    Ref<AudioController> _tools;
};

}  // namespace Framework::Custom
