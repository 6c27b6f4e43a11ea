#pragma once

#include "serializer/streams/InstanceProvider.h"

namespace FastSerializer {

/// Kinds that come back only as assets that the app ships: mixer groups, fonts, animation controllers.
class NonSerializableObjectsProvider : public InstanceProvider {
public:
    bool CanProvide(const Type& type) const override;
    int32_t GetOrder() const override { return 1; }
    bool SetupInstance(Object&, int32_t, SerializationTree&, bool) override { return false; }
    Provided GetInstance(DeserializationTree& tree, const Type& type, int32_t runtimeIdentifier,
                         int32_t flags) override;
};

class MaterialProvider : public NonSerializableObjectsProvider {
public:
    bool CanProvide(const Type& type) const override;
    int32_t GetOrder() const override { return 10; }
};

/// Textures: the app's own, or the copy on disk that another app left.
class Texture2DProvider : public InstanceProvider {
public:
    bool CanProvide(const Type& type) const override;
    int32_t GetOrder() const override { return 10; }
    bool SetupInstance(Object&, int32_t, SerializationTree&, bool) override { return false; }
    Provided GetInstance(DeserializationTree& tree, const Type& type, int32_t runtimeIdentifier,
                         int32_t flags) override;
};

/// Sounds: the same. One that was made at run time is not kept.
class AudioClipProvider : public InstanceProvider {
public:
    bool CanProvide(const Type& type) const override;
    int32_t GetOrder() const override { return 10; }
    bool SetupInstance(Object& object, int32_t runtimeIdentifier, SerializationTree& tree, bool isRoot) override;
    Provided GetInstance(DeserializationTree& tree, const Type& type, int32_t runtimeIdentifier,
                         int32_t flags) override;
};

/// Shaders are known by name.
class ShaderProvider : public InstanceProvider {
public:
    bool CanProvide(const Type& type) const override;
    int32_t GetOrder() const override { return 11; }
    bool SetupInstance(Object& object, int32_t runtimeIdentifier, SerializationTree& tree, bool isRoot) override;
    Provided GetInstance(DeserializationTree& tree, const Type& type, int32_t runtimeIdentifier,
                         int32_t flags) override;
};

/// Data assets: the app's own as it stands, or a new one with the saved name and fields.
class ScriptableObjectProvider : public InstanceProvider {
public:
    bool CanProvide(const Type& type) const override;
    int32_t GetOrder() const override { return 20; }
    bool SetupInstance(Object& object, int32_t runtimeIdentifier, SerializationTree& tree, bool isRoot) override;
    Provided GetInstance(DeserializationTree& tree, const Type& type, int32_t runtimeIdentifier,
                         int32_t flags) override;
};

}  // namespace FastSerializer
