#pragma once

#include "serializer/streams/SerializationMappings.h"

namespace FastSerializer {

/// The saved state of scene objects and of their transforms, which carry the tree.
namespace SceneObjectSerialization {

void Register();

}  // namespace SceneObjectSerialization

}  // namespace FastSerializer
