#pragma once

#include "framework/core/ComeToRest.h"
#include "framework/sound/AudioController.h"
#include "gadgets/liquids/LiquidStream.h"
#include "touch/Clickable.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

class LiquidItem;

/// Pours juice into cups. Each of its taps has a button, a place for a cup, and a juice of its own; it runs for a while,
/// or until the cup is full.
class LiquidPouringMachine : public Behaviour, public IComeToRest {
public:
    struct RECORD JuiceTap {
        Ref<Clickable> clickable;
        Ref<Socket> socket;
        /// The stream. It needs a `SortingGroup`.
        Ref<ParticleSystemEntity> particleSystem;
        Color color;
        bool isOn = false;
        // Heard all the time while it runs.
        Ref<AudioClip> withoutCupPouringSound, withCupPouringSound;
        // Each is told to designers first and then in code.
        FrameworkEvent BeginPouring, EndPouring;
        Event<JuiceTap*> OnBeginPouring, OnEndPouring;
        Ref<LiquidPouringMachine> owner;

        void TogglePouring();

        UNSAVED Ref<AudioController> soundAC;
        UNSAVED RoutineHandle fillCoroutine, workCoroutine;
        UNSAVED LiquidStream stream;
    };
    std::vector<JuiceTap> juiceTaps;
    /// A second.
    float fillingSpeed = 0;
    /// Seconds that a tap runs.
    float workDuration = 5;

    void StartTap(JuiceTap& juiceTap);
    void StopTap(JuiceTap& juiceTap);
    void ToggleTap(JuiceTap& juiceTap);
    WIRED void StartTap(int32_t index);
    WIRED void StopTap(int32_t index);
    WIRED void StartAllTaps();
    WIRED void StopAllTaps();

    /// Of the juice and of its stream.
    WIRED void SetJuiceTapColor(int32_t index, Color newColor);
    /// Only of the streams.
    WIRED void SetEveryJuiceTapColor(Color newColor);

    void OnStart() override;
    void ComeToRest() override;

private:
    Routine Fill(JuiceTap& juiceTap);
    Routine MachineWorking(JuiceTap& juiceTap);
    void StartFilling(JuiceTap& juiceTap);
    void StopFilling(JuiceTap& juiceTap);
    void PutPsInside(JuiceTap& juiceTap);
    static void PlaySound(const JuiceTap& juiceTap);
    void Pressed(DownInputData data);
    void SocketReceived(SocketBase* socket, SocketHandlerBase* item);
    void SocketRemoved(SocketBase* socket, SocketHandlerBase* item);
    JuiceTap* FindTap(int32_t index);
};

}  // namespace Framework::Custom
