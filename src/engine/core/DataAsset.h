#pragma once

#include "engine/core/Object.h"

namespace Engine {

/// Data that designers fill in and objects share: a tag, a table of prices, the settings of a machine. What play
/// writes into one stays until the program ends. Fields, marks and hooks work as on components.
class DataAsset : public Object {
public:
    /// A new one, made at run time. It lives until it is destroyed.
    template <class T>
    static T& Make(std::string name = {}) {
        return static_cast<T&>(Make(TypeOf<T>(), std::move(name)));
    }
    static DataAsset& Make(const Type& type, std::string name = {});

    /// Once: after its fields are in place when it comes from content or from a copy.
    virtual void OnCreate() {}
    virtual void OnDestroy() {}

    /// Who does what scenes ask of this asset: the asset itself, or one that runs in its place.
    virtual DataAsset& GetActor() { return *this; }
    /// The same for any target of a wired call.
    static Object* ActorOf(Object* target) {
        auto* asset = Cast<DataAsset>(target);
        return asset ? &asset->GetActor() : target;
    }

    /// For those who make one and fill it themselves: runs the creation hook, once.
    void BeginLife();

protected:
    void Dispose() override;

private:
    bool _created = false;
};

}  // namespace Engine
