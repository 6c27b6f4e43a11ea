#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/content/ContentFiles.h"
#include "engine/content/JsonDocument.h"
#include "engine/core/Ref.h"
#include "engine/core/World.h"

// Data assets, templates and texts come from the text files of content/; other folders add loaders for their own kinds.

namespace Engine {

/// A load that is under way. Ask once a frame, or await `NextFrame` until it is done.
template <class T>
class ResourceRequest {
public:
    bool IsDone() const { return _state->done; }
    /// None while it is not done, and where there is no such asset.
    T* GetAsset() const { return Cast<T>(_state->asset.Get()); }

private:
    friend class Resources;
    struct State {
        const Type* type;
        std::string path;
        bool done = false;
        Ref<Object> asset;
    };
    std::shared_ptr<State> _state = std::make_shared<State>();
};

/// Everything that rooms are made of, by class and name: data assets, templates of objects, texts, pictures, sounds.
/// An asset is loaded once and shared by all who ask for it; what play changes in it stays until the program ends.
class Resources : public FrameSystem {
public:
    static Resources& Get() { return World::Get().GetSystem<Resources>(); }

    /// By name, or by a path that ends with the name, without extension. None where there is no such asset or it is of
    /// another class. A component class gives the template's component.
    template <class T>
    T* Load(std::string_view path) {
        return Cast<T>(Load(TypeOf<T>(), path));
    }
    Object* Load(const Type& type, std::string_view path);
    /// Only what is there already.
    Object* FindLoaded(const Type& type, std::string_view name) const;
    /// The same as `Load`, some frames later.
    template <class T>
    ResourceRequest<T> LoadLater(std::string path) {
        ResourceRequest<T> request;
        request._state->type = &TypeOf<T>();
        request._state->path = std::move(path);
        _waiting.push_back([this, state = request._state] {
            state->asset = Load(*state->type, state->path);
            state->done = true;
        });
        return request;
    }
    /// Destroys the asset. Who asks for it again gets a new one as content has it.
    void Release(Object& asset);

    /// Enters an asset that was made in another way. Content refers to it by its name.
    void Add(Object& asset);

    /// Loads an asset of the wanted class by its name or path. None where there is none.
    using Loader = std::function<Object*(const Type& wanted, const std::string& path)>;
    /// Tells how assets of a class, and of classes derived from it, are loaded. It counts for every world, so any time
    /// before the first load will do.
    static void SetLoader(const Type& type, Loader loader);

    const ContentFiles& GetFiles() const { return *_files; }
    /// For work on other threads, which may outlast a change of folder.
    std::shared_ptr<const ContentFiles> ShareFiles() const { return _files; }
    /// Looks for files elsewhere from now on. For tests and tools.
    void SetFolder(std::filesystem::path folder);

    /// A file in assets/ that is named like a class and holds several data assets of it, by their names.
    struct ClassFile {
        const Type* type;
        std::string file;
        std::unique_ptr<JsonDocument> document;
    };
    const std::vector<ClassFile>& GetClassFiles();

    Resources();
    ~Resources() override;
    void Run(FramePhase phase) override;
    void OnWorldEnd() override;

private:
    static void SetMediaLoaders();

    std::shared_ptr<const ContentFiles> _files;
    std::optional<std::vector<ClassFile>> _classFiles;
    std::multimap<std::string, Ref<Object>, std::less<>> _assets;  // by name
    std::vector<std::function<void()>> _waiting;
};

}  // namespace Engine
