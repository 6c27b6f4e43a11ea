#pragma once

#include "engine/audio/AudioClip.h"
#include "framework/core/Tags.h"
#include "framework/events/FrameworkEvent.h"
#include "parts/ParticleSystemEntity.h"
#include "parts/modules/LiquidModules.h"

namespace Framework::Custom {

/// What every container of liquid has: how much is in it and of which colour, how that is drawn, and what it tells.
class LiquidItemBase : public Behaviour {
public:
    /// The numbers are stored.
    enum class LiquidVolume { Small = 0, Medium = 1, Large = 2 };
    /// Tells the container, and where it pours to; none where it doesn't pour.
    using Delegate = Event<LiquidItemBase*, Transform*>;

    // A second.
    static constexpr float DRINKING_SPEED = 0.25f;
    static constexpr float POURING_SPEED = 0.25f;
    // What such containers hold.
    static constexpr float SMALL_VOLUME_VALUE = 0.25f;
    static constexpr float MEDIUM_VOLUME_VALUE = 0.5f;
    static constexpr float LARGE_VOLUME_VALUE = 1;

    // Each is told in code first and then to designers.
    Delegate OnPourStart, OnPourEnd, OnDrinkStart, OnDrinkEnd;
    Event<LiquidItemBase*> OnBecameEmpty, OnBecameFull;
    FrameworkEvent PouringStart, PouringEnd, DrinkingStart, DrinkingEnd, BecameEmpty, BecameFull;

    LiquidVolume contentVolume = LiquidVolume::Medium;
    /// How much it holds; with 0 its size says that.
    float maxVolume = 0;
    float amount = 1;
    /// A second; also when it fills or empties by itself.
    float pourSpeed = POURING_SPEED;
    /// How far its pictures tilt to pour, in degrees against the clock.
    float rotation = -90;
    Color currentColor = Color::white;
    /// That of what it holds when it comes back. None: as at its start.
    Color originalColor{0, 0, 0, 0};
    /// Where it can be poured out.
    std::vector<Ref<SocketTag>> pouringSocketTags;
    /// Kept for saves: it is drunk at mouths.
    std::vector<Ref<SocketTag>> drinkingSocketTags;
    /// The stream while it pours. It needs a `SortingGroup`.
    Ref<ParticleSystemEntity> pouringParticleEntity;

    // What draws it; a container may have any of them. -----------------------------------------------------------------

    /// A surface that stays level.
    ModuleLiquidLevels liqduiModuleLevels;
    /// A picture that rises.
    ModuleLiquidTransform liquidModuleTransform;
    /// Seen only while it is full.
    Ref<GameObject> topObject;
    /// As large as the container is full.
    Ref<GameObject> splashObject;
    // Whether they take the colour of the liquid.
    bool tintEntity = true;
    bool tintLevels = true;
    bool tintTransf = true;

    bool respawnFull = false;
    /// Nothing that is poured in changes its colour.
    bool constantColor = false;
    /// Where it stands to pour, from the middle of the other one's opening.
    Vector2 snapPoint;
    Ref<AudioClip> pouringSound, drinkingSound;
    UNSAVED bool isPouring = false;
    UNSAVED bool isDrinking = false;

    virtual float GetAmount() const = 0;
    virtual void SetAmount(float value) = 0;
    /// 0 empty, 1 full.
    virtual float GetPercent() = 0;
    virtual float GetVolume() const = 0;
    virtual void StartDrinking(bool silent) = 0;
    virtual void StopDrinking() = 0;
    virtual void ChangeColor(Color newColor) = 0;
    /// A frame of it. False where nothing was poured, or nothing is left.
    virtual bool Pour() = 0;
    virtual void StopPouring() = 0;

protected:
    void AutoSetContentVolume();
    void DispatchOnPourStartEvents(LiquidItemBase* item);
    void DispatchOnPurEndEvents(LiquidItemBase* item);
    void DispatchOnDrinkStartEvents(LiquidItemBase* item);
    void DispatchOnDrinkEndEvents(LiquidItemBase* item);
    void DispatchBecameFullEvents();
    void DispatchBecameEmptyEvents();

private:
    void Tell(const Delegate& event, const FrameworkEvent& wired, LiquidItemBase* item);
};

}  // namespace Framework::Custom
