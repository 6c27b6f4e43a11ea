#pragma once

#include <cstdint>

#include "engine/core/GameObject.h"
#include "engine/core/Log.h"

namespace FastSerializer {

class DeserializationTree;
class SerializationTree;

/// How a record of an object stream is to be materialised; the flags add up.
namespace DeserializeLoadFlags {
inline constexpr int32_t DoNotLoad = 1;       // only if it is there already
inline constexpr int32_t RootObjectLoad = 2;  // as a root: scene objects start switched off
inline constexpr int32_t DependencyLoad = 4;  // because a field refers to it
inline constexpr int32_t ForceLoad = 8;       // together with the object it belongs to
}  // namespace DeserializeLoadFlags

/// Knows how objects of some classes come back from a stream (made anew, found among the packaged assets, decoded from
/// the disk store) and writes what it needs for that in front of their fields.
class InstanceProvider {
public:
    struct Provided {
        Object* object = nullptr;
        bool shouldDeserialize = false;  // the fields that follow are to be read into it
        bool tryLater = false;           // something it belongs to is not there yet
    };

    virtual ~InstanceProvider() = default;
    virtual bool CanProvide(const Type& type) const = 0;
    /// Lower ones are asked first.
    virtual int32_t GetOrder() const = 0;
    /// The object for a record. It may read its part at the reader's position.
    virtual Provided GetInstance(DeserializationTree& tree, const Type& type, int32_t runtimeIdentifier,
                                 int32_t flags) = 0;
    /// Whether an object gets a record at all. `isRoot`: it belongs to the hierarchy that is written, and is not there
    /// only because a field refers to it.
    virtual bool ShouldWrite(Object&, int32_t /*runtimeIdentifier*/, SerializationTree&, bool /*isRoot*/) {
        return true;
    }
    /// Writes its part and answers whether the object's fields follow.
    virtual bool SetupInstance(Object& object, int32_t runtimeIdentifier, SerializationTree& tree, bool isRoot) = 0;
};

/// Makes a new object of any class; packaged assets answer for themselves.
class DefaultInstanceProvider : public InstanceProvider {
public:
    bool CanProvide(const Type&) const override { return true; }
    int32_t GetOrder() const override { return 999; }
    Provided GetInstance(DeserializationTree& tree, const Type& type, int32_t runtimeIdentifier,
                         int32_t flags) override;
    bool SetupInstance(Object&, int32_t, SerializationTree&, bool) override { return true; }
};

}  // namespace FastSerializer
