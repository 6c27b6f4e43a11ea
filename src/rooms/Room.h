#pragma once

#include <map>
#include <memory>

#include "engine/core/DataAsset.h"
#include "engine/core/Routine.h"
#include "engine/math/AnimationCurve.h"
#include "framework/core/ObjectPath.h"
#include "framework/managers/MenuPreset.h"
#include "rooms/RoomTooltip.h"
#include "rooms/SceneLoadUtils.h"

namespace Framework::Core {

/// Whether weather and daylight reach a room.
enum class EnvironmentType { Indoors = 0, Outdoors = 1, None = 2 };

namespace Managers {
class RoomManager;
class SaveManager;
}  // namespace Managers

namespace Rooms {
using namespace Managers;

class RoomSaver;

/// One place of the town. Its scenery never changes; everything that children can move stands in a scene of its own,
/// which comes from content at the first visit and from the room's file ever after.
class Room : public DataAsset {
public:
    enum class RoomTypes { Default = 0, MainMenu = 1, Entrance = 2, MiniGame = 3 };

    /// Rooms with lower numbers come first wherever rooms are listed.
    int32_t PlaceInList = 0;
    // How far the camera sees, in the world.
    float LeftLimit = 0;
    float RightLimit = 0;
    float LowerLimit = 0;
    float UpperLimit = 7.65f;
    /// Where rain and snow end, at the surface of a sea. Elsewhere they fall past the lower edge.
    float WeatherLowerLimit = 0;
    Rect GetArea() const { return {LeftLimit, LowerLimit, RightLimit - LeftLimit, UpperLimit - LowerLimit}; }
    /// Where the camera starts, from 0 at the left to 1 at the right limit.
    float CameraPositionInRoom = 0.5f;
    MenuPreset menuPreset = MenuPreset::GamePlay;
    RoomTypes RoomType = RoomTypes::Default;
    EnvironmentType environmentType = EnvironmentType::Indoors;
    bool disableSlide = false;
    bool enableVerticalSlide = false;
    RuntimeSceneReference SaveHierarchy;
    RuntimeSceneReference StaticHierarchy;
    /// The `ResourcesContainer` with everything that the room's objects refer to.
    Utility::ObjectPath ContainerNoRef;
    RoomTooltip tooltips;
    /// The camera's height follows a curve while it travels from left to right.
    bool useCurvesForCameraMovement = false;
    AnimationCurve cameraMoveCurve;

    Room();
    ~Room() override;

    /// Once, before any room is loaded. Without a save manager it is an error.
    virtual void InitializeRoom(RoomManager& roomManager);
    /// The same for every asset of this name: it names the room's files.
    int32_t GetRoomIdentifier() const { return GetInt32Hash(GetName()); }

    // Where in the room the camera is, as doors and saves know it. Rooms that show only a part of themselves convert.
    virtual float CalculateRealPositionPercentage(float percentage) const { return percentage; }
    virtual float CalculateRealPercentageFromPosition(float worldX) const {
        return (worldX - LeftLimit) / (RightLimit - LeftLimit);
    }

    // Coming and going -----------------------------------------------------------------------------------------------

    /// Brings in the scenery, then the room as it was left. Where that fails, it can be tried again.
    Routine Load();
    bool HasFailed() const { return _hasFailed; }
    bool IsLoaded() const { return SaveScene.IsLoaded(); }
    void Unload();
    /// Writes the room and sends home what was lost here. An error means that nothing was written.
    void SaveChanges();

    /// The scene with everything that can change. Invalid while the room is not loaded.
    Scene GetSaveScene() const { return SaveScene; }
    void SetSaveScene(Scene scene) { SaveScene = scene; }
    Rooms::RoomSaver& GetRoomSaver() const { return *_roomSaver; }

    // Things of other rooms that got lost here: at the next save they go back to where they come from. ----------------

    void AddToDestroyList(int32_t runtimeId, GameObject& object) { ItemsToRestore.emplace(runtimeId, &object); }
    void RemoveFromDestroyList(int32_t runtimeId) { ItemsToRestore.erase(runtimeId); }
    bool IsInDestroyList(int32_t runtimeId) const { return ItemsToRestore.contains(runtimeId); }
    bool IsInDestroyList(const GameObject& object) const;
    void RestoreQueuedObjects();

private:
    Routine LoadScenes();
    Routine LoadRoomContainer();

    Ref<SaveManager> _saveManager;
    Ref<RoomManager> _roomManager;
    Scene SaveScene;
    std::unique_ptr<Rooms::RoomSaver> _roomSaver;
    std::map<int32_t, Ref<GameObject>> ItemsToRestore;
    int32_t _containerInstanceId = 0;  // once it was loaded
    bool _hasFailed = false;
};

}  // namespace Rooms
using namespace Rooms;
}  // namespace Framework::Core
