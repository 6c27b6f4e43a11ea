/*
 * Carries objects and pictures between rooms and the shared folder. The Save methods write inside
 * a sandbox, so a failure leaves the stored files as they were. The object loaders list files by
 * extension and give ShareableLoader a filter that decides by the header which trees are built.
 * They share LoadedShareableObjects, which the next room save uses to cut what has settled in the
 * room out of its old files.
 */
#include "engine/core/Guard.h"
#include "engine/core/World.h"
#include "engine/device/Files.h"
#include "framework/core/ComeToRest.h"
#include "framework/core/Debug.h"
#include "rooms/RoomFiles.h"
#include "rooms/RoomSaver.h"
#include "rooms/saving/SaveManager.h"
#include "rooms/sharing/ShareableFiles.h"
#include "rooms/sharing/ShareableLoader.h"
#include "serializer/database/TextureEncoder.h"
#include "serializer/files/FileInterfaceSandbox.h"
#include "touch/Draggable.h"

// What a room gives to the shared folder and takes from it.

namespace Framework::Core::Rooms {
namespace {

using namespace FastSerializer;

constexpr size_t MAX_SIZE_IN_BYTES = 500000;  // first size of the buffer for a texture

std::vector<std::string> List(const std::string& folder, const char* extension) {
    return Store().GetFiles(folder, extension, SearchOption::TopDirectoryOnly);
}

/// Reports a file whose tag is missing: nobody can know what it is.
bool HasTag(const ShareableHeader& header, const char* where) {
    if (!header.hasTag) Sharing::ShareableLoader::Report(where);
    return header.hasTag;
}

// Null where no file passed the filter. Of three matches the third is returned, and the other two
// are not destroyed here.
GameObject* LastOf(const std::vector<GameObject*>& objects) { return objects.empty() ? nullptr : objects.back(); }

Texture2D* LoadTexture(const std::string& path) {
    Texture2D* texture = nullptr;
    // A failure ends in the guard and leaves the texture null, so one unreadable picture does not
    // stop a caller that loads several.
    Guarded(nullptr, "$$$ A shared picture could not be read", [&] {
        const auto stream = Store().OpenFile(path);
        std::vector<uint8_t> buffer(MAX_SIZE_IN_BYTES);
        texture = TextureEncoder::Deserialize(*stream, stream->GetLength(), buffer);
    });
    return texture;
}

}  // namespace

// Writing -----------------------------------------------------------------------------------------------------------

void RoomSaver::SaveShareableToDisk(GameObject& object) {
    auto* shareable = object.GetComponent<Shareable>();
    if (!shareable) {
        Debug::LogError("Only a shareable object can be written to the shared folder", &object);
        return;
    }
    // Done before the writer sees the object, so that it is stored at rest and not in the middle
    // of a movement.
    BringToRest(object);
    // No room file changes here. Unlike Change, this neither asks for the database lock nor raises
    // the save index.
    FileInterfaceSandbox::Run([&] {
        SerializationWriter writer(20000);
        ShareableFiles::SaveShareable(_saveManager.GetSharablesPath(), *shareable, _roomIdentifier, writer, _database);
    });
}

void RoomSaver::SaveFavoriteToDisk(GameObject& object) {
    auto* shareable = object.GetComponent<Shareable>();
    if (!shareable) {
        Debug::LogError("Only a shareable object can be a favourite", &object);
        return;
    }
    const std::string path = Files::Join({_saveManager.GetSharablesPath(), shareable->GetNameAndExtensionOnDisk()});
    if (!Store().FileExists(path)) return;
    // The mark is found by the identifier of the Shareable component, not by that of its
    // GameObject, which DeleteShareableFile uses.
    const int32_t identifier = _database.GetIdentifier(shareable->GetInstanceId());
    Change([&] {
        // Must come first: the shared file tells which room the object belongs to, and that room's
        // file is changed next. Both calls stand in one Change, so the two marks can't differ
        // after a failure.
        const int32_t room = ShareableFiles::SetFavorite(path, identifier, shareable->GetFavorite());
        ShareableFiles::SetFavoriteInRoom(_saveManager.GetRoomFilePath(room), identifier, shareable->GetFavorite());
    });
}

void RoomSaver::SaveTextureToDisk(const Texture2D& texture) {
    // The name becomes part of a path, so it is checked before anything is created.
    if (!ShareableFiles::IsFileName(texture.GetName())) {
        Debug::LogErrorCat("No file can be named ", texture.GetName(), ": the picture is not shared");
        return;
    }
    FileInterfaceSandbox::Run([&] {
        const auto stream = Store().CreateFile(Files::Join(
            {_saveManager.GetSharablesPath(), texture.GetName() + SaveManager::ShareableTaskTextureExtension}));
        std::vector<uint8_t> buffer(MAX_SIZE_IN_BYTES);
        TextureEncoder::Serialize(texture, *stream, buffer);
        stream->Close();
    });
}

void RoomSaver::DeleteShareableFile(GameObject& object) {
    const int32_t identifier = _database.GetIdentifier(object.GetInstanceId());
    // The file is named after the identifier of the root GameObject: 1234 gives "1234" and the
    // extension.
    const std::string path =
        Files::Join({_saveManager.GetSharablesPath(), std::to_string(identifier) + SaveManager::ShareablesExtension});
    if (Store().FileExists(path)) Store().DeleteFile(path);
    // Only the record goes, the object itself stays. With the record left, the next room save
    // could try to cut identifiers out of a file that is gone.
    std::erase_if(LoadedShareableObjects, [&](const LoadedShareableData& d) { return d.OriginalFile == path; });
}

// Reading -----------------------------------------------------------------------------------------------------------

GameObject* RoomSaver::LoadShareable(const ShareableTag& tag) {
    ShareableLoader loader(_database, LoadedShareableObjects);
    return LastOf(loader.Load(
        List(_saveManager.GetSharablesPath(), SaveManager::ShareablesExtension), [&](const ShareableHeader& header) {
            // Category 0 passes and 1 does not. Files without a tag are passed over silently here,
            // while the task loaders report them.
            return !loader.IsOnStage(header) && header.category < 1 && header.hasTag && header.tag == tag.GetName();
        }));
}

void RoomSaver::BringBackVisitors(Scene saveScene) {
    const NonZeroIntSet first =
        RoomFiles::LoadInitialIdentifiers(_saveManager.GetInitialIdentifiersFilePath(_roomIdentifier));
    // Several objects of the new scene may carry the same tag, hence a multimap. The Ref shows
    // later whether a copy is still alive, as it may have been destroyed together with a parent.
    std::multimap<std::string, Ref<GameObject>> fresh;
    for (const Shareable* shareable : SceneManager::FindAllIn<Shareable>(saveScene, Include::Inactive))
        if (shareable->shareableTag) fresh.emplace(shareable->shareableTag->GetName(), &shareable->GetGameObject());
    const std::string parcels = _saveManager.GetAppendedObjectsFilePath(_roomIdentifier);

    ShareableLoader loader(_database, LoadedShareableObjects);
    // This filter also changes the scene: for a file that belongs to another room it may destroy a
    // fresh copy, although it then returns false.
    const std::vector<GameObject*> visitors = loader.Load(
        List(_saveManager.GetSharablesPath(), SaveManager::ShareablesExtension), [&](const ShareableHeader& header) {
            const auto copy = fresh.find(header.tag);
            // With a list of first identifiers, the root's identifier decides. Without one, a tag
            // that also occurs in the new scene has to do. If the list holds 41, a file with root
            // 41 is from here and one with root 52 is a visitor.
            const bool isFromHere = first.GetCount() ? first.Contains(header.rootIdentifier) : copy != fresh.end();
            // Somebody from here already stands in the new scene, and one with a parcel comes in
            // through the ".append" file. Loading either would make a second one.
            if (header.roomIdentifier == _roomIdentifier)
                return !isFromHere && !loader.IsOnStage(header) &&
                       !RoomFiles::HasParcel(parcels, header.rootIdentifier);
            // Somebody from here is in another room now, so the fresh copy has to go. This is done
            // only by a known identifier, since an equal tag alone does not prove that it is the
            // same one.
            if (isFromHere && first.GetCount() && copy != fresh.end()) {
                if (copy->second) Object::DestroyNow(copy->second.Get());
                // Each file uses up one copy, so a second file with this tag meets the next copy
                // and not the destroyed one.
                fresh.erase(copy);
            }
            return false;
        });
    for (GameObject* visitor : visitors) {
        // Loaded trees stand in the active scene. Only in the room's own scene are they among the
        // roots that its save writes.
        World::Get().scenes.MoveToScene(*visitor, saveScene);
        // The chair that held somebody begins anew, too.
        if (auto* draggable = visitor->GetComponent<Draggable>()) draggable->BeginFall();
    }
}

GameObject* RoomSaver::LoadShareableTask(const std::string& taskId, bool printFilesInFolder) {
    const std::string folder = _saveManager.GetSharablesPath();
    if (printFilesInFolder)
        for (const std::string& file : List(folder, "")) Debug::LogInfo(file);
    if (!ShareableFiles::IsFileName(taskId)) {
        Debug::LogErrorCat("A phone task can't be named ", taskId);
        return nullptr;
    }
    const std::string path = Files::Join({folder, taskId + SaveManager::ShareableTasksExtension});
    if (!Store().FileExists(path)) return nullptr;
    // The path already names the one file wanted, so only the tag is asked for, and neither
    // category nor IsOnStage keeps it out.
    return LastOf(ShareableLoader(_database, LoadedShareableObjects).Load({path}, [](const ShareableHeader& header) {
        return HasTag(header, "saveTag is null in in LoadShareableTask");
    }));
}

std::vector<GameObject*> RoomSaver::LoadShareableTasks() {
    ShareableLoader loader(_database, LoadedShareableObjects);
    return loader.Load(List(_saveManager.GetSharablesPath(), SaveManager::ShareableTasksExtension),
                       [&](const ShareableHeader& header) {
                           // HasTag stands last because it reports: a file that is not wanted
                           // anyway causes no message.
                           return !loader.IsOnStage(header) && header.category < 1 &&
                                  HasTag(header, "saveTag is null in in LoadShareableTasks");
                       });
}

Texture2D* RoomSaver::LoadShareableTaskTexture(const std::string& taskId) {
    if (!ShareableFiles::IsFileName(taskId)) {
        Debug::LogErrorCat("A phone task can't be named ", taskId);
        return nullptr;
    }
    const std::string path =
        Files::Join({_saveManager.GetSharablesPath(), taskId + SaveManager::ShareableTaskTextureExtension});
    // Null may mean a bad name, a missing file or an unreadable picture; a missing file is not
    // reported.
    return Store().FileExists(path) ? LoadTexture(path) : nullptr;
}

std::vector<Texture2D*> RoomSaver::LoadShareableTasksTextures() {
    std::vector<Texture2D*> textures;
    for (const std::string& path : List(_saveManager.GetSharablesPath(), SaveManager::ShareableTaskTextureExtension))
        if (Texture2D* texture = LoadTexture(path)) textures.push_back(texture);
    return textures;
}

GameObject* RoomSaver::LoadCharacter(const std::string& characterTag) {
    ShareableLoader loader(_database, LoadedShareableObjects);
    return LastOf(loader.Load(
        List(_saveManager.GetSharablesPath(), SaveManager::ShareablesExtension), [&](const ShareableHeader& header) {
            // The tag's presence is tested before its text, so an untagged character is reported
            // whichever name is looked for.
            return !loader.IsOnStage(header) && header.category != ShareableHeader::Plain &&
                   HasTag(header, "tag is null in in LoadCharacter") && header.tag == characterTag;
        }));
}

std::vector<GameObject*> RoomSaver::LoadCharacters(const CharacterTag* tag) {
    ShareableLoader loader(_database, LoadedShareableObjects);
    std::vector<GameObject*> characters = loader.Load(
        List(_saveManager.GetSharablesPath(), SaveManager::ShareablesExtension), [&](const ShareableHeader& header) {
            return !loader.IsOnStage(header) && header.category >= 0 && header.hasTag &&
                   (!tag || header.tag == tag->GetName());
        });
    // Characters that depend on an app which is not installed are removed for good, with their
    // shared file. Only components on the root itself are asked, and the first one that says no
    // decides.
    std::erase_if(characters, [&](GameObject* character) {
        for (Component* component : character->GetComponents()) {
            const auto* status = Cast<IAppStatus>(component);
            if (!status || status->IsAppInstalled()) continue;
            // The file's path comes from the identifier of the living object, so this must precede
            // DestroyNow. The return right after it matters too, because the components being
            // looped over are gone by then.
            DeleteShareableFile(*character);
            Object::DestroyNow(character);
            return true;
        }
        return false;
    });
    return characters;
}

std::vector<GameObject*> RoomSaver::LoadCharactersForCategory(int32_t category, bool loadFavorites) {
    ShareableLoader loader(_database, LoadedShareableObjects);
    return loader.Load(
        List(_saveManager.GetSharablesPath(), SaveManager::ShareablesExtension), [&](const ShareableHeader& header) {
            // Favourites ignore the category argument: one of category 4 comes even when 2 was
            // passed. Otherwise only an equal category counts, and asking for Plain gives nothing.
            const bool isWanted = loadFavorites
                                      ? header.favorite != 0
                                      : header.category != ShareableHeader::Plain && header.category == category;
            return isWanted && header.hasTag && !loader.IsOnStage(header);
        });
}

}  // namespace Framework::Core::Rooms
