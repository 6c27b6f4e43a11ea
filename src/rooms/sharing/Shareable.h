#pragma once

#include <string>

#include "engine/core/Component.h"
#include "framework/core/Tags.h"
#include "framework/managers/ManagerRunner.h"

namespace Framework::Core {
namespace Managers {
class RoomManager;
}

namespace Sharing {

/// What a shared object is, for those who look for some.
enum class ShareableFlags { WriteToSharedFolder = 0, Character = 1, ItemToTransfer = 2, PhoneCalledShareable = 3 };

/// Makes its object known outside of its room: each save of the room also writes the object, with all below it, to a
/// file of its own. Other rooms and the other apps of the group can load it from there.
class Shareable : public Behaviour {
public:
    ShareableFlags ShareOptions = ShareableFlags::WriteToSharedFolder;
    SAVED int32_t _characterCategory = 0;
    SAVED uint32_t _favorite = 0;
    /// Names what this object is.
    Ref<ShareableTag> shareableTag;

    uint32_t GetFavorite() const { return _favorite; }
    void SetFavorite(uint32_t favorite) { _favorite = favorite; }

    /// Of its file in the shared folder.
    virtual std::string GetNameAndExtensionOnDisk();

    void OnCreate() override;

protected:
    Managers::RoomManager* GetRoomManager();

private:
    Ref<Managers::RoomManager> _roomManager;
};

/// Says on which page of the character drawer its object stands.
class IShareableCategoryProvider {
public:
    virtual ~IShareableCategoryProvider() = default;
    virtual int32_t GetShareableCategory() const = 0;
};

/// Is told when its object is written to the shared folder.
class IShareableSaveEvents {
public:
    virtual ~IShareableSaveEvents() = default;
    virtual void BeforeSave() = 0;
    virtual void AfterSave() = 0;
};

/// Knows which app its object comes from: one whose app is gone is no longer offered.
class IAppStatus {
public:
    virtual ~IAppStatus() = default;
    virtual bool IsAppInstalled() const = 0;
};

}  // namespace Sharing
using namespace Sharing;
}  // namespace Framework::Core
