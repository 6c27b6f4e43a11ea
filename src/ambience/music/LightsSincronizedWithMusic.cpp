#include "ambience/music/LightsSincronizedWithMusic.h"

#include "lighting/FlatLightStatic.h"

namespace Framework::Custom {

constexpr int kTapThatEnds = 4;
constexpr float kLoud = 4;
/// So many places of the palette stand for what is too quiet to flash.
constexpr int kQuietPlaces = 3;

void LightsSincronizedWithMusic::OnStart() {
    if (musicClickable)
        musicClickable->onPointerTap.Add(this, &LightsSincronizedWithMusic::MusicClickable_onPointerTap);
    // A room that was left in the middle of the music is silent when the child comes back.
    Switch(false);
}

void LightsSincronizedWithMusic::Switch(bool on) {
    for (const auto& system : Live(particles)) on ? system->Play() : system->Stop();
    for (const auto& light : Live(lights)) light->GetGameObject().SetActive(on);
}

void LightsSincronizedWithMusic::MusicClickable_onPointerTap(UpInputData) {
    if (!source || musics.empty()) return;
    if (clickCounter++ == 0) Switch(true);
    if (clickCounter == kTapThatEnds) return SwitchOff();
    source->SetClip(musics[ReturnMusicIndex()]);
    Execute();
}

void LightsSincronizedWithMusic::SwitchOff() {
    if (source) source->SetClip({});
    clickCounter = 0;
    Switch(false);
}

int LightsSincronizedWithMusic::ReturnMusicIndex() {
    if (++musicIndex >= static_cast<int>(musics.size())) musicIndex = 0;
    return musicIndex;
}

void LightsSincronizedWithMusic::Execute() {
    if (!source) return;
    clip = source->GetClip();
    source->Play();
    StopRoutine(_flashing);
    _flashing = StartRoutine(ExecuteEnum());
}

Routine LightsSincronizedWithMusic::ExecuteEnum() {
    while (source && source->IsPlaying()) {
        co_await Seconds{waitTime};
        if (GetLoudness() * speedMultiplyer > kLoud) CalcColor();
    }
}

float LightsSincronizedWithMusic::GetLoudness() {
    const Loudness* loudness = clip && source ? clip->GetLoudness() : nullptr;
    return loudness ? loudness->GetMean(source->GetSamplePosition(), sampleDataLength) : 0;
}

void LightsSincronizedWithMusic::CalcColor() {
    const int place = static_cast<int>(std::floor(GetLoudness() * speedMultiplyer));
    ChangeColor(place < static_cast<int>(colors.size()) ? place - kQuietPlaces : 0);
}

void LightsSincronizedWithMusic::ChangeColor(int colorIndex) {
    if (colors.empty()) return;
    for (size_t i = 0; i < lights.size(); ++i) {
        if (!lights[i]) continue;
        const int place = colorIndex + static_cast<int>(i % 2);
        const Color color = colors[place >= 0 && place < static_cast<int>(colors.size()) ? place : 0];
        // It stays when the light of the room changes.
        FlatLight::SetDayColor(*lights[i], color);
    }
}

}  // namespace Framework::Custom
