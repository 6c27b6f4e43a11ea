#pragma once

#include "framework/input/IInput.h"
#include "touch/sockets/Socket.h"

namespace Framework::Core {

/// Lets fingers pass through some things, where those lie over certain areas, to what is behind them: the handle of a
/// full basket can still be reached.
class ClickIgnorer : public Behaviour {
public:
    /// Through what sockets hold, or through everything below an object.
    enum class OperationMode { Socket, Children };

    std::vector<Ref<Collider2D>> colliders;
    OperationMode operationMode = OperationMode::Socket;
    Ref<Sockets::Socket> socket;
    std::vector<Ref<Sockets::Socket>> sockets;
    /// Its own object when unset. The socket is looked for here too.
    Ref<Transform> parent;

    bool ShouldIgnoreInput(IInput* input, Vector2 worldPosition);
    WIRED void UpdateInputsFromChildren();

    void OnStart() override;

private:
    void UpdateInputs();
    void CollectInputs(const GameObject& root);

    std::vector<Ref<IInput>> inputs;
};

}  // namespace Framework::Core
