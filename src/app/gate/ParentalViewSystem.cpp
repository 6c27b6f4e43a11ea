/*
 * Runs one gate from the loading of its template to its answer. Show refuses a second gate and
 * makes the cancellation source, ShowInternal loads, copies and shows, and Show then clears up and
 * turns a cancellation into false. Both hold a shared reference to the system, since its owner can
 * let go of it while they wait.
 */
#include "app/gate/ParentalViewSystem.h"

#include "engine/core/Copy.h"
#include "engine/core/World.h"
#include "framework/core/Debug.h"

namespace Framework::Custom {
namespace {

Task<bool> AnswerGateAtOnce(bool answer) { co_return answer; }

/// The gate's object goes with the one who waits for its answer, however that ends.
class ShownGate {
public:
    explicit ShownGate(GameObject& object) : _object(&object) {}
    ShownGate(const ShownGate&) = delete;
    ~ShownGate() {
        // The gate may have destroyed itself already, as the birth year gate does when closed.
        if (_object) Object::Destroy(_object.Get());
    }

private:
    Ref<GameObject> _object;
};

}  // namespace

Task<bool> ParentalViewSystem::Show() {
    const auto self = shared_from_this();  // the game may start anew meanwhile
    if (IsVisible()) co_return false;
    _cancellationTokenSource.emplace();
    _showTask = ShowInternal(_cancellationTokenSource->GetToken());
    const Task<bool> task = _showTask;
    bool isPassed = false;
    std::exception_ptr error;
    try {
        isPassed = co_await task;
    } catch (const TaskCancelled&) {
    } catch (const std::exception& failure) {
        Debug::LogInfo(failure.what());
        error = std::current_exception();
    }
    // Runs after a failure too; the error is thrown again only once the template and the source
    // are let go.
    if (_prefabProvider) _prefabProvider->Unload();
    Dispose(false);
    if (error) std::rethrow_exception(error);
    co_return isPassed;
}

Task<bool> ParentalViewSystem::ShowInternal(CancellationToken token) {
    const auto self = shared_from_this();
    Ref<GameObject> prefab;
    if (_prefabProvider) prefab = co_await _prefabProvider->LoadPrefabAsync(token);
    if (!prefab) {
        Debug::LogError("Could not load parental gate prefab!");
        co_return false;
    }
    Debug::LogFormat("Loaded from bundle {0}", _prefabProvider->LoadedFromBundle());

    GameObject& instance = Copy(*prefab);
    // Made right after the copy, so that the return for a missing gate removes the copy too.
    const ShownGate shown(instance);
    auto* gate = instance.GetComponentInChildren<IParentalGate>();
    if (!gate) {
        Debug::LogErrorFormat("Game object {0} does not have a {1} on it!", &instance, "IParentalGate");
        co_return false;
    }
    World::Get().scenes.Keep(instance);
    // Told before ShowAsync, which may play a sound at once, so that a listener can set the mixer
    // group in time.
    Instantiated(gate, instance.GetComponent<ICustomAudioMixer>());
    co_return co_await gate->ShowAsync(token);
}

Task<bool> ParentalViewSystem::ShowParentalByGroup(const IParentalGroup& group) {
    // Only a switch that is there and false skips the gate; a missing one doesn't equal false and
    // leads to Show.
    return group.FindBoolean(parentalGateKey) == false ? AnswerGateAtOnce(true) : Show();
}

void ParentalViewSystem::Dispose(bool cancel) {
    // A second call does nothing, nor does a cancel after Dispose(false).
    if (!_cancellationTokenSource) return;
    if (cancel) _cancellationTokenSource->Cancel();
    _cancellationTokenSource.reset();
}

}  // namespace Framework::Custom
