#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "engine/reflection/Type.h"

namespace Engine {

/// Flags of objects that are not ordinary content.
namespace HideFlags {
inline constexpr int32_t None = 0;
/// All three bits together: the object is never saved.
inline constexpr int32_t DontSave = 52;
}  // namespace HideFlags

/// Base of everything that the engine keeps by identity: scene objects, components, data assets, pictures, sounds.
/// Hold on to one with `Ref<T>` only; a raw pointer lives no longer than the call it was passed to.
class Object {
public:
    UNSAVED int32_t hideFlags = HideFlags::None;

    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    virtual ~Object();

    /// Never 0 and never used again within a run: positive for stored content, negative for what play makes.
    int32_t GetInstanceId() const { return _instanceId; }
    const Type& GetType() const { return *_type; }
    /// A component answers the name of its object.
    virtual const std::string& GetName() const { return _name; }
    virtual void SetName(std::string name) { _name = std::move(name); }
    /// False from the moment of its destruction on, while code that is still running may yet touch its memory.
    bool IsAlive() const { return _alive; }
    /// Its destruction is under way: last hooks run, and it can still be read.
    bool IsEnding() const { return _disposing; }
    /// Whether saves keep it. What goes at the end of the frame is left out already.
    bool IsSaved() const { return !_dying && (hideFlags & HideFlags::DontSave) != HideFlags::DontSave; }
    /// "name (full type name)", for log lines.
    std::string ToText() const;

    /// First step of writing and last step of reading, for saves, scene content and copies alike.
    virtual void OnBeforeSerialize() {}
    virtual void OnAfterDeserialize() {}

    /// The live object with this identifier, or none.
    static Object* Find(int32_t instanceId);
    static bool IsAlive(int32_t instanceId) { return Find(instanceId) != nullptr; }
    /// Whether events and questions still reach the object: until its own `OnDestroy` has run.
    static bool IsListening(int32_t instanceId) {
        const Object* object = Find(instanceId);
        return object && !object->_ended;
    }
    /// An identifier that no object has or will ever have.
    static int32_t ReserveInstanceId();
    /// Everything of the class that is loaded, templates and switched-off things included, stored content first. Slow:
    /// every object is looked at.
    template <class T>
    static std::vector<T*> FindEverywhere();
    /// Makes an object of a class known only at run time. None for an abstract one.
    static Object* Create(const Type& type);
    template <class T>
    static T* Create() {
        return static_cast<T*>(Create(TypeOf<T>()));
    }

    /// Destroys the object at the end of the frame. Until then it stays in its place and is found by look-ups.
    static void Destroy(Object* object, float delay = 0);
    /// Destroys the object now: its hooks have run when the call returns.
    static void DestroyNow(Object* object);

    /// While one of these lives, objects that are made count as stored content and get positive identifiers.
    class StoredContentScope {
    public:
        StoredContentScope();
        ~StoredContentScope();

    private:
        bool _before;
    };

protected:
    static void VisitAll(const std::function<void(Object&)>& visit);
    Object();
    /// What ends with the object (children, hooks, native things). Runs once; the memory goes later.
    virtual void Dispose();
    /// Takes the object out of the registry: from here on every reference to it reads as destroyed.
    void Bury();

private:
    friend class Component;
    friend class DataAsset;
    friend class GameObject;
    friend class Lifecycle;
    int32_t _instanceId = 0;
    bool _alive = true;
    bool _disposing = false;  // its destruction is under way
    bool _dying = false;      // it goes at the end of the frame
    bool _ended = false;      // its destroy hook has run
    const Type* _type = nullptr;
    std::string _name;
};

/// The object as a T, or none where it is of another class. Works for interfaces too.
template <class T>
T* Cast(Object* object) {
    if constexpr (std::is_base_of_v<Object, T>)
        return object && object->GetType().Is(TypeOf<T>()) ? static_cast<T*>(object) : nullptr;
    else
        return dynamic_cast<T*>(object);
}
template <class T>
const T* Cast(const Object* object) {
    return Cast<T>(const_cast<Object*>(object));
}

template <class T>
std::vector<T*> Object::FindEverywhere() {
    std::vector<T*> found;
    VisitAll([&](Object& object) {
        if (T* wanted = Cast<T>(&object)) found.push_back(wanted);
    });
    return found;
}

}  // namespace Engine

// The engine's names are the vocabulary of all game code.
using namespace Engine;
