#pragma once

#include "TestFolder.h"
#include "characters/BabyOutfit.h"
#include "characters/CharacterController.h"
#include "characters/CharacterMannequin.h"
#include "engine/content/Resources.h"
#include "engine/core/Copy.h"
#include "engine/device/DesktopDevice.h"
#include "touch/TouchFixture.h"

namespace Framework::Custom {

/// There before the world, and after it.
struct HomeOfPeople {
    TestFolder folder;
    DesktopDevice device{folder.path};
};

/// The town's own people and clothes, on a floor of their own.
class PeopleFixture : private HomeOfPeople, public TouchFixture {
protected:
    template <class T = CharacterController>
    T& Spawn(const std::string& name, Vector2 place, Transform* parent = nullptr) {
        GameObject& object =
            Copy(*Resources::Get().Load<GameObject>(name), place, {}, parent ? parent : &floor.GetTransform());
        object.SetName(name);
        world.StepFrames(2);
        while (world.TakeLog("no room manager found")) {  // nobody is saved here
        }
        return *object.GetComponent<T>();
    }
    /// Puts a thing into a place at once.
    static bool Put(const Component& thing, Socket& socket) {
        const ReceivingSetting atOnce = ReceivingSetting::DisableTweens();
        return socket.TryToReceive(thing.GetComponent<SocketHandlerBase>(), nullptr, nullptr, &atOnce);
    }
    Socket& SpawnPlace(std::vector<const char*> tags, Vector2 place = {}) {
        auto& socket = world.Spawn<Socket>("place", place);
        for (const char* tag : tags) socket.tags.push_back(Resources::Get().Load<SocketTag>(tag));
        socket.receiveData.snapTransform = &socket.GetTransform();
        return socket;
    }
    static bool IsShown(const Ref<SpriteRenderer>& renderer) {
        return renderer && renderer->GetGameObject().IsActiveSelf();
    }
};

}  // namespace Framework::Custom
