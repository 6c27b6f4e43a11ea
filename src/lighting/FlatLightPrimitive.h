#pragma once

#include "engine/core/Transform.h"
#include "framework/events/FrameworkEvent.h"

namespace Framework::Core::FlatLight {

class FlatLightController;

/// Base of everything that has to do with light: what shines, what is lit, what darkens a room. While it is switched
/// on, the light controller knows it and hears of its movements.
class FlatLightPrimitive : public Behaviour, private TransformWatcher {
public:
    Event<FlatLightPrimitive*> OnEnabled, OnDisabled;
    FrameworkEventTransform Enabled, Disabled;
    Event<> onDestroyed;

    /// Takes the controller that it is given, or looks for the town's own.
    virtual void Init(FlatLightController* controller = nullptr);
    /// None where the game has no lighting.
    FlatLightController* GetManager() const { return _manager; }

    void OnCreate() override { Init(); }
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override { onDestroyed(); }

protected:
    /// Enters the controller's lists and leaves them again.
    virtual void Register(FlatLightController& controller) = 0;
    virtual void Unregister(FlatLightController& controller) = 0;
    bool IsRegistered() const { return _place >= 0; }
    /// Whether its light depends on where it stands.
    virtual bool CaresForPlace() const { return true; }

private:
    friend class FlatLightController;
    template <class T>
    friend class LightList;

    void OnPlaceChanged() override;
    /// True, once, after it has moved.
    bool TakeMoved();

    FlatLightController* _manager = nullptr;
    int _place = -1;  // in the controller's list
    bool _hasMoved = false;
};

/// What is switched on at the moment, without an order of its own.
template <class T>
class LightList {
public:
    void Add(T& item) {
        if (item._place >= 0) return;
        item._place = static_cast<int>(_items.size());
        _items.push_back(&item);
    }
    void Remove(T& item) {
        if (item._place < 0) return;
        _items[item._place] = _items.back();
        _items[item._place]->_place = item._place;
        _items.pop_back();
        item._place = -1;
    }
    void Clear() {
        for (T* item : _items) item->_place = -1;
        _items.clear();
    }
    bool IsEmpty() const { return _items.empty(); }
    size_t GetCount() const { return _items.size(); }
    auto begin() const { return _items.begin(); }
    auto end() const { return _items.end(); }

private:
    std::vector<T*> _items;
};

}  // namespace Framework::Core::FlatLight
