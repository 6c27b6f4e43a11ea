#include "engine/core/Object.h"

#include <cassert>
#include <memory>
#include <vector>

#include "engine/core/Lifecycle.h"
#include "engine/core/Log.h"
#include "engine/core/ObjectFactory.h"

namespace Engine {
namespace {

/// Finds live objects by identifier. Identifiers are handed out in order and never again, so they index pages of
/// pointers; a page whose objects have all died is dropped.
class Registry {
public:
    int32_t Add(Object* object) {
        const int32_t number = static_cast<int32_t>(_next++);
        const size_t page = number / kPageSize;
        if (page >= _pages.size()) _pages.push_back(std::make_unique<Page>());
        _pages[page]->objects[number % kPageSize] = object;
        ++_pages[page]->live;
        return number;
    }
    void Remove(int32_t number) {
        auto& page = _pages[number / kPageSize];
        page->objects[number % kPageSize] = nullptr;
        const bool isFull = number / kPageSize < static_cast<int32_t>(_next / kPageSize);
        if (--page->live == 0 && isFull) page.reset();
    }
    Object* Find(int32_t number) const {
        const size_t page = static_cast<size_t>(number) / kPageSize;
        return page < _pages.size() && _pages[page] ? _pages[page]->objects[number % kPageSize] : nullptr;
    }

    void VisitAll(const std::function<void(Object&)>& visit) const {
        for (size_t page = 0; page < _pages.size(); ++page)
            for (int32_t i = 0; _pages[page] && i < kPageSize; ++i)
                if (Object* object = _pages[page]->objects[i]) visit(*object);
    }

private:
    static constexpr int32_t kPageSize = 1024;
    struct Page {
        Object* objects[kPageSize] = {};
        int live = 0;
    };
    std::vector<std::unique_ptr<Page>> _pages;
    uint32_t _next = 1;
};

// Never destroyed: objects with static life may outlast it otherwise.
Registry& stored = *new Registry;
Registry& made = *new Registry;
bool makingStoredContent = false;
const Type* typeInTheMaking = nullptr;

}  // namespace

const Type* ObjectFactory::Begin(const Type* type) { return std::exchange(typeInTheMaking, type); }

Object::StoredContentScope::StoredContentScope() : _before(std::exchange(makingStoredContent, true)) {}
Object::StoredContentScope::~StoredContentScope() { makingStoredContent = _before; }

Object::Object() : _type(std::exchange(typeInTheMaking, nullptr)) {
    assert(_type && "Engine objects are made with Object::Create, never as plain variables");
    _instanceId = makingStoredContent ? stored.Add(this) : -made.Add(this);
}

Object::~Object() {
    if (_alive) Bury();
}

void Object::Bury() {
    if (!_alive) return;
    _alive = false;
    if (_instanceId > 0)
        stored.Remove(_instanceId);
    else
        made.Remove(-_instanceId);
}

void Object::Dispose() {}

Object* Object::Find(int32_t instanceId) {
    return instanceId > 0 ? stored.Find(instanceId) : instanceId < 0 ? made.Find(-instanceId) : nullptr;
}

int32_t Object::ReserveInstanceId() {
    const int32_t number = made.Add(nullptr);
    made.Remove(number);
    return -number;
}

void Object::VisitAll(const std::function<void(Object&)>& visit) {
    stored.VisitAll(visit);
    made.VisitAll(visit);
}

Object* Object::Create(const Type& type) {
    Type::BuildTables();
    if (!type.create) {
        Log::Error("No object can be made of the class " + type.fullName);
        return nullptr;
    }
    return type.create();
}

std::string Object::ToText() const { return GetName() + " (" + _type->fullName + ")"; }

void Object::Destroy(Object* object, float delay) {
    if (!object || !object->_alive || object->_disposing) return;
    if (delay <= 0) object->_dying = true;
    World::Get().GetSystem<Lifecycle>().DestroyLater(*object, delay);
}

void Object::DestroyNow(Object* object) {
    if (!object || !object->_alive || object->_disposing) return;
    object->_disposing = true;
    object->Dispose();
    object->Bury();
    if (World::Exists())
        World::Get().GetSystem<Lifecycle>().KeepUntilSafe(object);
    else
        delete object;
}

}  // namespace Engine
