#pragma once

#include <string>

#include "engine/core/World.h"
#include "framework/Namespaces.h"

namespace Services {

using namespace Framework;

/// Base of services that are there once for the whole program: the first component of its class. It outlives scenes.
template <class T>
class BaseManager : public Behaviour {
public:
    static T* GetInstance() { return _instance.Get(); }

    UNSAVED bool IsInitialized = false;
    /// What its log lines begin with.
    UNSAVED std::string Tag;

    void OnCreate() override {
        if (_instance) return;
        if (!GetTransform().GetParent()) World::Get().scenes.Keep(GetGameObject());
        _instance = static_cast<T*>(this);
    }
    virtual void Initialize() {
        IsInitialized = false;
        Tag = GetType().name + ": ";
    }

private:
    static inline Ref<T> _instance;
};

}  // namespace Services
