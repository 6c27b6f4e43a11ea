#pragma once

#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// Takes people into its socket, whatever part of them it is handed.
class Karrow2WaterCharacterSocket : public Behaviour {
public:
    Ref<Socket> socket;

    /// The whole person that the object is a part of, or none.
    static GameObject* GetCharacterGameObject(const GameObject* characterGameObject);
    WIRED void TryToSetCharacterInSocket(GameObject* target);
};

}  // namespace Framework::Custom
