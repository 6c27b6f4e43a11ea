/*
 * Writes, patches and deletes the files through which objects are shared between rooms. Each file
 * starts with a header of room, root, category, favorite mark and tag, followed by the records of
 * the object's tree; ShareableHeader::Read and SaveShareable must keep to the same order. Favorite
 * mark and room are changed by overwriting bytes in place, at offsets that follow from this
 * layout, without loading any object.
 */
#include "rooms/sharing/ShareableFiles.h"

#include <charconv>
#include <filesystem>

#include "engine/core/Guard.h"
#include "framework/core/Debug.h"
#include "rooms/saving/SaveManager.h"
#include "serializer/files/FileInterfaceExtensions.h"
#include "serializer/streams/DeserializationTree.h"
#include "serializer/streams/SerializationTree.h"

namespace Framework::Core::Sharing {
namespace {

using namespace FastSerializer;

IFileInterface& Store() { return *AppFileInterface::GetFileInterface(); }

std::vector<std::string> ListShareables(const std::string& folder) {
    return Store().GetFiles(folder, SaveManager::ShareablesExtension, SearchOption::TopDirectoryOnly);
}

template <class Interface>
Interface* FindInterface(const GameObject& object) {
    for (Component* component : object.GetComponents())
        if (auto* found = Cast<Interface>(component)) return found;
    return nullptr;
}

int32_t GetCategory(const Shareable& shareable) {
    switch (shareable.ShareOptions) {
        case ShareableFlags::PhoneCalledShareable:
            return ShareableHeader::PhoneCalled;
        case ShareableFlags::ItemToTransfer:
            return ShareableHeader::ToTransfer;
        case ShareableFlags::Character:
            if (const auto* provider = FindInterface<IShareableCategoryProvider>(shareable.GetGameObject()))
                return provider->GetShareableCategory();
            // A character without a provider is still shared, on page 0 of the drawer.
            Debug::LogError("No IShareableCategoryProvider", &shareable);
            return 0;
        default:
            return ShareableHeader::Plain;
    }
}

bool IsInsideAnother(const Shareable& shareable) {
    // Starts at the parent, because a search from the object itself would find this very
    // shareable.
    const Transform* parent = shareable.GetTransform().GetParent();
    return parent && parent->GetGameObject().GetComponentInParent<Shareable>(Include::Inactive);
}

}  // namespace

ShareableHeader ShareableHeader::Read(SerializationReader& reader) {
    ShareableHeader header;
    header.roomIdentifier = reader.ReadInt();
    header.rootIdentifier = reader.ReadInt();
    header.category = reader.ReadInt();
    header.favorite = reader.ReadUInt();
    // The tag starts with an int that is negative when there is none. It is only looked at here:
    // going back 4 bytes lets ReadString read it again as part of the string.
    header.hasTag = reader.ReadInt() >= 0;
    if (header.hasTag) {
        reader.OfsetPosition(-4);
        header.tag = reader.ReadString();
    }
    return header;
}

namespace ShareableFiles {

bool IsFileName(const std::string& name) {
    // The length 3 is given because the set ends in a null character, which would otherwise end
    // the literal and not be searched for. So "a/b" and ".." fail, while "12.x" passes.
    return !name.empty() && name != "." && name != ".." &&
           name.find_first_of(std::string_view("/\\\0", 3)) == name.npos;
}

void SaveShareables(const std::string& folder, const std::vector<GameObject*>& roots, int32_t roomIdentifier,
                    SerializationWriter& writer, RuntimeAssetDatabase& database) {
    for (auto root = roots.rbegin(); root != roots.rend(); ++root)
        for (Shareable* shareable : (*root)->GetComponentsInChildren<Shareable>(Include::Inactive))
            if (shareable->GetGameObject().IsSaved())
                SaveShareable(folder, *shareable, roomIdentifier, writer, database);
}

void SaveShareable(const std::string& folder, Shareable& shareable, int32_t roomIdentifier, SerializationWriter& writer,
                   RuntimeAssetDatabase& database) {
    if (IsInsideAnother(shareable)) return;
    GameObject& object = shareable.GetGameObject();
    const std::string name = shareable.GetNameAndExtensionOnDisk();
    if (!IsFileName(name)) {
        Debug::LogErrorCat("No file can be named ", name, ": the object is not shared");
        return;
    }
    // The same writer serves one file after another, so what is left in it must go before this
    // header starts.
    writer.Clear();
    writer.WriteInt(roomIdentifier);
    writer.WriteInt(database.GetIdentifier(object.GetInstanceId()));
    writer.WriteInt(GetCategory(shareable));
    writer.WriteUInt(shareable.GetFavorite());
    writer.WriteString(shareable.shareableTag ? shareable.shareableTag->GetName() : "None");
    const auto stream = Store().CreateFile(folder + "/" + name);
    // The header must be in the stream before the tree uses the same writer. It also precedes
    // BeforeSave, so a favorite mark or category changed there no longer reaches the header.
    writer.FlushContent(*stream);
    auto* events = FindInterface<IShareableSaveEvents>(object);
    if (events) events->BeforeSave();
    const auto count = static_cast<int32_t>(object.GetTransform().GetHierarchy().size());
    SerializationTree(writer, database).WriteObject(*stream, object, 4 * count, true);
    if (events) events->AfterSave();
    stream->Close();
}

namespace {

/// Looks through the records behind the reader for that of the component, and overwrites its field.
bool SetFavoriteInRecords(SerializationReader& reader, uint8_t* buffer, int32_t shareableIdentifier,
                          uint32_t favorite) {
    static const int32_t field = TypeOf<Shareable>().FindField("_favorite")->identifier;
    reader.ReadUInt();
    while (reader.GetPosition() < reader.GetLength()) {
        const int32_t identifier = reader.ReadInt();
        reader.ReadLong();
        const int32_t end = reader.BeginField();
        if (identifier == shareableIdentifier && reader.ReadByte() == 0) {
            reader.ReadInt();  // its owner
            while (reader.InObject(end)) {
                const bool isWanted = reader.ReadInt() == field;
                // The value starts 4 bytes after the field's identifier and must be exactly 4
                // bytes long to be overwritten. With the reader at 104, place is 108 and
                // IgnoreField has to end at 112; a field of another size is passed over.
                const int32_t place = reader.GetPosition() + 4;
                reader.IgnoreField();
                if (!isWanted || reader.GetPosition() != place + 4) continue;
                std::memcpy(buffer + place, &favorite, 4);
                return true;
            }
        }
        // Goes on to the next record from wherever reading stopped, be it in another object's
        // record or in a match without the field.
        reader.SetPosition(end);
    }
    return false;
}

}  // namespace

int32_t SetFavorite(const std::string& path, int32_t shareableIdentifier, uint32_t favorite) {
    std::vector<uint8_t> content = FileInterfaceExtensions::ReadAllBytes(Store(), path);
    SerializationReader reader(content.data(), static_cast<int32_t>(content.size()));
    const ShareableHeader header = ShareableHeader::Read(reader);
    // The favorite mark stands at byte 12, behind three ints of 4 bytes each: room, root and
    // category.
    std::memcpy(&content[12], &favorite, 4);
    SetFavoriteInRecords(reader, content.data(), shareableIdentifier, favorite);
    FileInterfaceExtensions::WriteAllBytes(Store(), path, content);
    return header.roomIdentifier;
}

void SetFavoriteInRoom(const std::string& roomFile, int32_t shareableIdentifier, uint32_t favorite) {
    for (const bool isVisited : {true, false}) {
        const std::string path =
            isVisited ? roomFile : roomFile.substr(0, roomFile.rfind('.')) + SaveManager::RoomAppendedObjectsExtension;
        if (!Store().FileExists(path)) continue;
        std::vector<uint8_t> content = FileInterfaceExtensions::ReadAllBytes(Store(), path);
        SerializationReader reader(content.data(), static_cast<int32_t>(content.size()));
        // The room's own file has a list of ints in front of the records; the file of appended
        // objects starts with the records.
        if (isVisited) reader.ReadIntList();
        if (SetFavoriteInRecords(reader, content.data(), shareableIdentifier, favorite))
            FileInterfaceExtensions::WriteAllBytes(Store(), path, content);
    }
}

void DeleteShareablesBelongingToRoom(const std::string& folder, int32_t roomIdentifier) {
    for (const std::string& path : ListShareables(folder)) {
        // One that can't be read keeps nobody in the room.
        Guarded(nullptr, "A shared file is left alone", [&] {
            int32_t writer = 0;
            // The room is the first int of the header, so 4 bytes are enough, and a shorter file
            // is kept. The stream is a temporary of this condition and is let go before the file
            // is deleted.
            if (Store().OpenFile(path)->Read(&writer, 4) == 4 && writer == roomIdentifier) Store().DeleteFile(path);
        });
    }
}

void DeleteIdentifiersFromShareableFile(const std::string& path, const NonZeroIntSet& identifiers) {
    if (!Store().FileExists(path)) return;
    Guarded(nullptr, "Objects could not be taken out of a shared file", [&] {
        std::vector<uint8_t> content = FileInterfaceExtensions::ReadAllBytes(Store(), path);
        SerializationReader reader(content.data(), static_cast<int32_t>(content.size()));
        const ShareableHeader header = ShareableHeader::Read(reader);
        // The loader asks for a tree by its root, so a file without it would be of no use.
        // Otherwise the file is written back only if RemoveObjects answers true.
        if (identifiers.Contains(header.rootIdentifier))
            Store().DeleteFile(path);
        else if (DeserializationTree::RemoveObjects(reader, content.data(), identifiers))
            FileInterfaceExtensions::WriteAllBytes(Store(), path, content);
    });
}

void ChangeRoom(const std::string& folder, const NonZeroIntSet& identifiers, const std::string& roomFile) {
    const std::string name = std::filesystem::path(roomFile).stem().string();
    int32_t room = 0;
    // The room's identifier is the number in its file's name: 12 for a file with the stem 12. A
    // name that doesn't start with a number changes nothing.
    if (std::from_chars(name.data(), name.data() + name.size(), room).ec != std::errc()) return;
    for (const std::string& path : ListShareables(folder)) {
        Guarded(nullptr, "A shared file is left alone", [&] {
            const auto stream = Store().OpenFile(path);
            int32_t head[2]{};
            // The two ints are room and root. Only a file whose root has moved and that still
            // names another room is rewritten.
            if (stream->Read(head, 8) != 8 || !identifiers.Contains(head[1]) || head[0] == room) return;
            stream->Seek(0);
            stream->Write(&room, 4);
            stream->Close();
        });
    }
}

}  // namespace ShareableFiles
}  // namespace Framework::Core::Sharing
