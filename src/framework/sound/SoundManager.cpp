#include "framework/sound/SoundManager.h"

#include "engine/core/Copy.h"
#include "engine/core/World.h"
#include "framework/core/Debug.h"
#include "framework/managers/ManagerRunner.h"
#include "framework/sound/SoundManagerData.h"

namespace Framework::Core::Managers {
namespace {

// How a sound with a place of its own fades.
constexpr float kDefaultMinDistance = 1, kDefaultMaxDistance = 15, kDefaultSpread = 1;
constexpr int kDefaultRolloffMode = 2;

template <class Data, class SoundType>
const Data* FindType(const std::vector<Data>& table, SoundType type) {
    const auto found = std::find_if(table.begin(), table.end(), [=](const Data& data) { return data.type == type; });
    return found == table.end() ? nullptr : &*found;
}

template <class SoundType>
std::string NameOf(SoundType type) {
    return TypeOf<SoundType>().GetEnumeratorText(static_cast<int64_t>(type));
}

}  // namespace

AudioClip* SoundManager::ConsumeData::GetClip() const {
    return clips.empty() ? nullptr : World::Get().random.Pick(clips).Get();
}

// Life --------------------------------------------------------------------------------------------------------------

void SoundManager::HandleAwake(ManagerRunner& runner) {
    ManagerBase::HandleAwake(runner);
    _controllers.clear();
}

void SoundManager::HandleStart(ManagerRunner& runner) {
    ManagerBase::HandleStart(runner);
    GetListener();
}

AudioListener* SoundManager::GetListener() {
    if (!_listener) _listener = World::Get().scenes.FindFirst<AudioListener>();
    return _listener.Get();
}

// Controllers -------------------------------------------------------------------------------------------------------

AudioController& SoundManager::CreateController(AudioClip* clip) {
    Transform& parent = managerRunner->GetTransform();
    if (!_instanceExample) {
        GameObject& example = GameObject::Create("instanceExample", &parent);
        example.AddComponent<AudioSource>().dopplerLevel = 0;
        _instanceExample = &example.AddComponent<AudioController>();
    }
    AudioController& controller = Copy(*_instanceExample, parent);
    controller.SetName(clip ? "sound_" + clip->GetName() : "empty_sound");
    controller.GetSource()->SetClip(clip);
    return controller;
}

AudioController& SoundManager::GetControllerFromDictionary(AudioClip& clip) {
    std::vector<Ref<AudioController>>& controllers = _controllers[&clip];
    std::erase_if(controllers, [](const Ref<AudioController>& controller) { return !controller; });
    for (const Ref<AudioController>& controller : controllers)
        if (!controller->IsPlaying()) {
            controller->SetPitch(1);  // the last user may have changed it
            // What it hung on may be hidden by now: nothing is heard from there.
            if (const Transform* place = controller->GetParent();
                !place || !place->GetGameObject().IsActiveInHierarchy())
                controller->SetParent(&managerRunner->GetTransform());
            return *controller;
        }
    return *controllers.emplace_back(&CreateController(&clip));
}

void SoundManager::LockAudio(const AudioClip* clip) { _controllers.erase(const_cast<AudioClip*>(clip)); }

bool SoundManager::Attach(AudioController& controller, Transform* target) {
    const Transform* parent = controller.GetParent();
    if (!target || !parent || !parent->GetGameObject().IsActiveInHierarchy() ||
        !target->GetGameObject().IsActiveInHierarchy())
        return false;
    controller.SetMinDistance(kDefaultMinDistance);
    controller.SetMaxDistance(kDefaultMaxDistance);
    controller.SetRolloff(kDefaultRolloffMode);
    controller.SetSpread(kDefaultSpread);
    controller.SetParent(target);
    return true;
}

AudioController* SoundManager::Allocate(AudioClip* clip, bool lockController, bool is3D, Transform* target) {
    AudioController& controller = clip ? GetControllerFromDictionary(*clip) : CreateController(nullptr);
    if (clip && lockController) std::erase(_controllers[clip], &controller);
    if (Attach(controller, target)) controller.Set3D(is3D);
    return &controller;
}

void SoundManager::Prepare(AudioController& controller, float volume, bool loop, bool is3D, Transform* target,
                           float distance) {
    if (Attach(controller, target)) controller.SetMinDistance(distance);
    controller.Set3D(is3D);
    controller.SetLoop(loop);
    controller.SetVolume(volume);
}

AudioController* SoundManager::Get(AudioClip* clip, float volume, float, bool loop, bool is3D, Transform* target,
                                   float distance) {
    if (!clip) return nullptr;
    AudioController& controller = GetControllerFromDictionary(*clip);
    Prepare(controller, volume, loop, is3D, target, distance);
    return &controller;
}

// Playing -----------------------------------------------------------------------------------------------------------

AudioController* SoundManager::Play(AudioClip* clip, float volume, float delay, bool loop, bool is3D, Transform* target,
                                    bool fadeIn, bool fadeOut, float distance) {
    if (!clip) return nullptr;
    AudioController& controller = GetControllerFromDictionary(*clip);
    // It may still hang on something that has been switched off meanwhile.
    if (target) controller.SetParent(&managerRunner->GetTransform());
    Prepare(controller, volume, loop, is3D, target, distance);
    if (fadeIn == fadeOut)
        controller.Play(delay);
    else if (fadeIn)
        controller.FadeIn(1);
    else
        controller.FadeOut(1);
    return &controller;
}

AudioController* SoundManager::Play(DefaultConsumeSounds type, float volume, float delay, bool loop, bool is3D,
                                    Transform* target, bool fadeIn, bool fadeOut, float distance) {
    if (const ConsumeData* data = GetFoodSoundData(type))
        return Play(data->GetClip(), volume < 0 ? data->volume : data->volume * volume, delay, loop, is3D, target,
                    fadeIn, fadeOut, distance);
    Debug::LogWarning("ConsumeSound not found: " + NameOf(type), this);
    return nullptr;
}

AudioController* SoundManager::Play(DefaultDropSounds type, float volume, float delay, bool loop, bool is3D,
                                    Transform* target, bool fadeIn, bool fadeOut, float distance) {
    if (const DropData* data = GetDropData(type))
        return Play(data->clip.Get(), volume < 0 ? data->volume : data->volume * volume, delay, loop, is3D, target,
                    fadeIn, fadeOut, distance);
    Debug::LogWarning("Dropsound not found: " + NameOf(type), this);
    return nullptr;
}

// Tables ------------------------------------------------------------------------------------------------------------

const SoundManager::DropData* SoundManager::GetDropData(DefaultDropSounds type) const {
    return soundManagerData ? FindType(soundManagerData->dropSounds, type) : nullptr;
}

const SoundManager::ConsumeData* SoundManager::GetFoodSoundData(DefaultConsumeSounds type) const {
    return soundManagerData ? FindType(soundManagerData->consumingSounds, type) : nullptr;
}

std::vector<SoundManager::SnoreSoundData> SoundManager::GetSnoreSoundData(SnoringSoundType type) const {
    std::vector<SnoreSoundData> found;
    if (soundManagerData)
        for (const SnoreSoundData& data : soundManagerData->snoringSounds)
            if (data.type == type) found.push_back(data);
    return found;
}

SoundManager::FartingSoundData SoundManager::GetFartingSoundData() const {
    return soundManagerData ? soundManagerData->fartingSound : FartingSoundData();
}

}  // namespace Framework::Core::Managers

namespace Framework::Core {

AudioController* PlaySoundAt(const Component& from, const Ref<AudioClip>& clip, float volume) {
    auto* sounds = clip ? FindManager<SoundManager>() : nullptr;
    return sounds ? sounds->Play(clip.Get(), volume, 0, false, true, &from.GetTransform()) : nullptr;
}

AudioController* PlayEverywhere(const Ref<AudioClip>& clip, float volume) {
    auto* sounds = clip ? FindManager<SoundManager>() : nullptr;
    return sounds ? sounds->Play(clip.Get(), volume) : nullptr;
}

AudioController* ReserveSoundAt(const Component& from, const Ref<AudioClip>& clip, bool loops) {
    auto* sounds = clip ? FindManager<SoundManager>() : nullptr;
    if (!sounds) return nullptr;
    AudioController* sound = sounds->Allocate(clip.Get(), true, true, &from.GetTransform());
    sound->SetParent(&from.GetTransform());  // hidden or not: it ends with that object
    sound->SetLoop(loops);
    return sound;
}

}  // namespace Framework::Core
