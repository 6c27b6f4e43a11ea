#pragma once

#include <optional>

#include "app/gate/IParentalGate.h"
#include "app/gate/PrefabProvider.h"

namespace Framework::Custom {

/// Several apps of the same makers, as far as the gate must know them.
class IParentalGroup {
public:
    virtual ~IParentalGroup() = default;
    /// A switch in the group's settings from afar; nothing where it has none of that name.
    virtual std::optional<bool> FindBoolean(const std::string& key) const = 0;
};

/// Whatever leads out of the game asks here first, and goes on only after a yes:
///
///     const bool isAllowed = co_await gate->Show();
///     if (isAllowed) Device::Get().OpenLink(address);
///
/// There is one gate at a time. It stays while rooms change, and is gone with its answer.
class ParentalViewSystem : public std::enable_shared_from_this<ParentalViewSystem> {
public:
    static constexpr const char* parentalGateKey = "parental_gate";

    explicit ParentalViewSystem(Ref<PrefabProvider> prefabProvider) : _prefabProvider(prefabProvider) {}

    /// A gate was made and is about to be shown. The second argument is none where its sounds can't be led elsewhere.
    Event<IParentalGate*, ICustomAudioMixer*> Instantiated;

    bool IsVisible() const { return !_showTask.IsDone(); }
    /// False at once while a gate is shown.
    Task<bool> Show();
    /// The same for what concerns a group of apps. Its settings can do without the gate.
    Task<bool> ShowParentalByGroup(const IParentalGroup& group);
    /// Lets go of the gate that is shown. Cancelled, it leaves, and its answer is no.
    void Dispose(bool cancel);

private:
    Task<bool> ShowInternal(CancellationToken token);

    Ref<PrefabProvider> _prefabProvider;
    Task<bool> _showTask;
    std::optional<CancellationSource> _cancellationTokenSource;
};

}  // namespace Framework::Custom
