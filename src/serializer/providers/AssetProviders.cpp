/*
 * Decides, type by type, how objects such as textures, clips, shaders and data assets are found
 * again on loading instead of being rebuilt from their fields alone. CanProvide picks the types,
 * SetupInstance writes what is needed to identify the object, and GetInstance uses that or the
 * runtime identifier to answer with an instance. Whatever SetupInstance writes, GetInstance has to
 * read in the same form from the tree's reader.
 */
#include "serializer/providers/AssetProviders.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioMixerGroup.h"
#include "engine/core/DataAsset.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Texture2D.h"
#include "serializer/database/RuntimeAssetDatabase.h"
#include "serializer/streams/DeserializationTree.h"
#include "serializer/streams/SerializationTree.h"

namespace FastSerializer {
namespace {

using Provided = InstanceProvider::Provided;

/// The app's own asset, else the copy on disk that another app left.
Provided FindAsset(DeserializationTree& tree, int32_t runtimeIdentifier) {
    if (Object* local = tree.AssetDatabase.GetLocalAsset(runtimeIdentifier)) return {local};
    return {tree.AssetDatabase.GetCachedDiskAsset(runtimeIdentifier)};
}

}  // namespace

// The mixer group is matched by the address of its type object, so a type derived from it does not
// match.
bool NonSerializableObjectsProvider::CanProvide(const Type& type) const {
    // By name: fonts and animation controllers belong to folders that know nothing of saving.
    return &type == &TypeOf<AudioMixerGroup>() || type.fullName == "Engine.Font" ||
           type.fullName == "Engine.AnimatorController";
}
Provided NonSerializableObjectsProvider::GetInstance(DeserializationTree& tree, const Type&, int32_t runtimeIdentifier,
                                                     int32_t) {
    // Asks only for the app's own asset; unlike FindAsset, it does not turn to the copy on disk.
    return {tree.AssetDatabase.GetLocalAsset(runtimeIdentifier)};
}

bool MaterialProvider::CanProvide(const Type& type) const { return &type == &TypeOf<Material>(); }

bool Texture2DProvider::CanProvide(const Type& type) const { return &type == &TypeOf<Texture2D>(); }
Provided Texture2DProvider::GetInstance(DeserializationTree& tree, const Type&, int32_t runtimeIdentifier, int32_t) {
    // Needs nothing from the reader: the identifier alone leads to the texture.
    return FindAsset(tree, runtimeIdentifier);
}

bool AudioClipProvider::CanProvide(const Type& type) const { return &type == &TypeOf<AudioClip>(); }
bool AudioClipProvider::SetupInstance(Object& object, int32_t runtimeIdentifier, SerializationTree& tree, bool) {
    // Being written gives every object an identifier; only an asset's is negative.
    const bool isKnown = runtimeIdentifier < 0;
    // One byte tells loading whether a lookup makes sense: identifier -5 writes 1, identifier 12
    // writes 0.
    tree.writer.WriteByte(isKnown);
    if (!isKnown)
        Engine::Log::Info("Clip " + object.ToText() +
                          " was not in the asset database and was generated, skipping serialization!");
    return false;
}
Provided AudioClipProvider::GetInstance(DeserializationTree& tree, const Type&, int32_t runtimeIdentifier, int32_t) {
    // The order of the tests matters: identifier 0 gives an empty answer without touching the
    // reader, while any other consumes the flag byte, even when it is 0.
    return runtimeIdentifier != 0 && tree.reader.ReadByte() != 0 ? FindAsset(tree, runtimeIdentifier) : Provided();
}

bool ShaderProvider::CanProvide(const Type& type) const { return &type == &TypeOf<Shader>(); }
bool ShaderProvider::SetupInstance(Object& object, int32_t, SerializationTree& tree, bool) {
    // The name is the only key to a shader, as the identifier is ignored both here and in
    // GetInstance.
    tree.writer.WriteString(object.GetName());
    return false;
}
Provided ShaderProvider::GetInstance(DeserializationTree& tree, const Type&, int32_t, int32_t) {
    return {Shader::Find(tree.reader.ReadString())};
}

bool ScriptableObjectProvider::CanProvide(const Type& type) const { return type.Is(TypeOf<DataAsset>()); }
bool ScriptableObjectProvider::SetupInstance(Object& object, int32_t, SerializationTree& tree, bool) {
    tree.writer.WriteString(object.GetName());
    return true;
}
// Tries the app's own asset first, then gives an empty answer for types whose serializer has
// StaysOutside set, and only then makes a new object. The name is read on that last path alone;
// the earlier returns leave the reader where it was.
Provided ScriptableObjectProvider::GetInstance(DeserializationTree& tree, const Type& type, int32_t runtimeIdentifier,
                                               int32_t) {
    if (Object* local = tree.AssetDatabase.GetLocalAsset(runtimeIdentifier)) return {local};
    if (SerializationMappings::GetObjectSerializer(type)->StaysOutside) return {};
    // The object is made with the requested type, not plain DataAsset, and takes its saved name.
    // The second value, true, sets it apart from assets that were merely found.
    return {&DataAsset::Make(type, tree.reader.ReadString()), true};
}

}  // namespace FastSerializer
