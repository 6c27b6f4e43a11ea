#pragma once

#include <memory>
#include <vector>

#include "engine/core/World.h"

namespace Engine {

/// Runs the hooks of all components: who is due to start, who wants a call each frame, who is to be destroyed.
class Lifecycle : public FrameSystem {
public:
    Lifecycle();
    ~Lifecycle() override;
    void Run(FramePhase phase) override;

    /// Tells components that their object came to life or changed its activity. The list is in hook order already.
    void Refresh(std::vector<Component*> components);
    /// Called by a component that begins or ceases to run.
    void Join(Component& component);
    void Leave(Component& component);

    void DestroyLater(Object& object, float delay);
    /// Memory of destroyed objects stays until no code can be running in it.
    void KeepUntilSafe(Object* object);

private:
    struct Doomed {
        int32_t id;
        double due;
    };
    /// Components that get one hook each frame, in hook order, then in order of joining. Leaving empties a place.
    struct HookList {
        std::vector<Component*> members;
        // While the list is being walked: who is called next, and before whom it ends.
        size_t next = 0, end = 0;
        bool hasEmpty = false;
        void Add(Component& component);
        void Remove(Component& component);
        void Tidy();
    };

    void StartAll();
    void DestroyDoomed();
    void CallHook(HookList& list, void (Component::*hook)(), const char* name);

    HookList _starting, _updating, _lateUpdating;
    /// Whose start hook runs, and whether it has joined the other lists meanwhile: it may switch itself off and on.
    const Component* _beingStarted = nullptr;
    bool _hasJoined = false;
    std::vector<Doomed> _doomed;
    std::vector<std::unique_ptr<Object>> _buried;
};

}  // namespace Engine
