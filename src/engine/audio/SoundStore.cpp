// The link between clips and the town's baked sounds.
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioStream.h"
#include "engine/content/BakedContent.h"
#include "engine/core/Ref.h"

namespace Engine {
namespace {

/// Makes each clip once, when it is first asked for.
class SoundStore {
public:
    AudioClip* Find(std::string_view name) {
        const BakedSound* sound = _content ? _content->FindSound(name) : nullptr;
        if (!sound) return nullptr;
        Ref<AudioClip>& clip = _clips[sound - _content->Sounds().data()];
        if (!clip) {
            const Object::StoredContentScope stored;
            clip = &AudioClip::Create(
                sound->name, {sound->channels, sound->sampleRate, static_cast<int>(sound->frames), sound->variation},
                [this, sound] { return _content->LoadSound(*sound); });
            if (sound->isPacked) clip->SetStream([this, sound] { return _content->OpenSound(*sound); });
        }
        return clip.Get();
    }

private:
    const std::optional<BakedContent>& _content = BakedContent::GetTown();
    std::vector<Ref<AudioClip>> _clips{_content ? _content->Sounds().size() : 0};
};

}  // namespace

AudioClip* AudioClip::Find(std::string_view name) {
    static SoundStore& store = *new SoundStore;
    return store.Find(name);
}

}  // namespace Engine
