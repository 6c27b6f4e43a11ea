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
            Debug::LogError("No IShareableCategoryProvider", &shareable);
            return 0;
        default:
            return ShareableHeader::Plain;
    }
}

bool IsInsideAnother(const Shareable& shareable) {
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
    header.hasTag = reader.ReadInt() >= 0;
    if (header.hasTag) {
        reader.OfsetPosition(-4);
        header.tag = reader.ReadString();
    }
    return header;
}

namespace ShareableFiles {

bool IsFileName(const std::string& name) {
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
    writer.Clear();
    writer.WriteInt(roomIdentifier);
    writer.WriteInt(database.GetIdentifier(object.GetInstanceId()));
    writer.WriteInt(GetCategory(shareable));
    writer.WriteUInt(shareable.GetFavorite());
    writer.WriteString(shareable.shareableTag ? shareable.shareableTag->GetName() : "None");
    const auto stream = Store().CreateFile(folder + "/" + name);
    writer.FlushContent(*stream);
    auto* events = FindInterface<IShareableSaveEvents>(object);
    if (events) events->BeforeSave();
    const auto count = static_cast<int32_t>(object.GetTransform().GetHierarchy().size());
    SerializationTree(writer, database).WriteObject(*stream, object, 4 * count, true);
    if (events) events->AfterSave();
    stream->Close();
}

void DeleteShareablesBelongingToRoom(const std::string& folder, int32_t roomIdentifier) {
    for (const std::string& path : ListShareables(folder)) {
        int32_t writer = 0;
        if (Store().OpenFile(path)->Read(&writer, 4) == 4 && writer == roomIdentifier) Store().DeleteFile(path);
    }
}

void DeleteIdentifiersFromShareableFile(const std::string& path, const NonZeroIntSet& identifiers) {
    if (!Store().FileExists(path)) return;
    Guarded(nullptr, "Objects could not be taken out of a shared file", [&] {
        std::vector<uint8_t> content = FileInterfaceExtensions::ReadAllBytes(Store(), path);
        SerializationReader reader(content.data(), static_cast<int32_t>(content.size()));
        const ShareableHeader header = ShareableHeader::Read(reader);
        if (identifiers.Contains(header.rootIdentifier))
            Store().DeleteFile(path);
        else if (DeserializationTree::RemoveObjects(reader, content.data(), identifiers))
            FileInterfaceExtensions::WriteAllBytes(Store(), path, content);
    });
}

void ChangeRoom(const std::string& folder, const NonZeroIntSet& identifiers, const std::string& roomFile) {
    const std::string name = std::filesystem::path(roomFile).stem().string();
    int32_t room = 0;
    if (std::from_chars(name.data(), name.data() + name.size(), room).ec != std::errc()) return;
    for (const std::string& path : ListShareables(folder)) {
        const auto stream = Store().OpenFile(path);
        int32_t head[2]{};
        if (stream->Read(head, 8) != 8 || !identifiers.Contains(head[1]) || head[0] == room) continue;
        stream->Seek(0);
        stream->Write(&room, 4);
        stream->Close();
    }
}

}  // namespace ShareableFiles
}  // namespace Framework::Core::Sharing
