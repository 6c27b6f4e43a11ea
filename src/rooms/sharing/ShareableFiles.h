#pragma once

#include <string>
#include <vector>

#include "engine/core/GameObject.h"
#include "rooms/sharing/Shareable.h"
#include "serializer/database/RuntimeAssetDatabase.h"
#include "serializer/format/OpenTable.h"
#include "serializer/format/SerializationReader.h"
#include "serializer/format/SerializationWriter.h"

namespace Framework::Core::Sharing {

using FastSerializer::NonZeroIntSet;
using FastSerializer::RuntimeAssetDatabase;

/// What stands in front of the objects in a shared file, so that readers can choose without loading them.
struct ShareableHeader {
    // Categories of what is no character. Characters have the page of the drawer, from 0 on.
    static constexpr int32_t PhoneCalled = -3;
    static constexpr int32_t ToTransfer = -2;
    static constexpr int32_t Plain = -1;

    int32_t roomIdentifier = 0;  // the room that wrote it
    int32_t rootIdentifier = 0;
    int32_t category = Plain;
    uint32_t favorite = 0;
    bool hasTag = false;
    std::string tag;

    /// The reader stands behind it afterwards.
    static ShareableHeader Read(FastSerializer::SerializationReader& reader);
};

/// The files in the shared folder, through the current file layer.
namespace ShareableFiles {

/// Names come from files that other apps write. Only a plain file name may become part of a path.
bool IsFileName(const std::string& name);

/// Each shareable of the trees gets a file; one inside another is part of the outer one's.
void SaveShareables(const std::string& folder, const std::vector<GameObject*>& roots, int32_t roomIdentifier,
                    FastSerializer::SerializationWriter& writer, RuntimeAssetDatabase& database);
/// The file of one object. Nothing happens for one inside another shareable.
void SaveShareable(const std::string& folder, Shareable& shareable, int32_t roomIdentifier,
                   FastSerializer::SerializationWriter& writer, RuntimeAssetDatabase& database);

/// Changes the mark in the header and in the record of the `Shareable`, and answers the room that the file belongs to.
int32_t SetFavorite(const std::string& path, int32_t shareableIdentifier, uint32_t favorite);
/// The same in a room's own files.
void SetFavoriteInRoom(const std::string& roomFile, int32_t shareableIdentifier, uint32_t favorite);

void DeleteShareablesBelongingToRoom(const std::string& folder, int32_t roomIdentifier);
/// The file goes with its root; of other objects only the records are blanked.
void DeleteIdentifiersFromShareableFile(const std::string& path, const NonZeroIntSet& identifiers);
/// The objects now stand in another room's file. Whoever takes one from the shared folder must find it there.
void ChangeRoom(const std::string& folder, const NonZeroIntSet& identifiers, const std::string& roomFile);

}  // namespace ShareableFiles
}  // namespace Framework::Core::Sharing
