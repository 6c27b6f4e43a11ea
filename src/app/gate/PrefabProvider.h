#pragma once

#include "engine/core/DataAsset.h"
#include "engine/core/GameObject.h"
#include "engine/core/Task.h"
#include "framework/Namespaces.h"

namespace Framework::Custom {

/// Loads a template when it is first needed, once for all who ask.
class PrefabProvider : public DataAsset {
public:
    struct RECORD EntryData {
        /// The template's name.
        std::string ResourcesKey = "ExampleName";
    };
    EntryData _fallbackSetup;
    /// Kept for content: every template comes with the app.
    std::string BundleLoadLocation;
    bool LoadedFromBundle() const { return false; }

    /// None where there is no such template. Cancelled by whoever began the load, it ends so for all who wait; the next
    /// one to ask begins anew.
    Task<Ref<GameObject>> LoadPrefabAsync(CancellationToken token);
    /// Forgets the load.
    void Unload();

private:
    static Task<Ref<GameObject>> Load(std::string key, CancellationToken token);

    Task<Ref<GameObject>> _task;
};

}  // namespace Framework::Custom
