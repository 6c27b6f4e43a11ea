#pragma once

#include "characters/CharacterController.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/tween/Tween.h"
#include "framework/core/ComeToRest.h"
#include "framework/sound/AudioController.h"
#include "parts/ParticleSystemEntity.h"
#include "touch/Draggable.h"
#include "touch/IKeepThings.h"
#include "touch/sockets/DraggableSocketHandler.h"

namespace Framework::Core::Managers {
class RoomManager;
}

namespace Framework::Custom {

/// A balloon. Held to somebody's mouth it is blown up, breath by breath, until it is full; another breath is one too
/// many. A blower fills it with helium: then it has a string and rises, indoors to the ceiling. Who breathes the helium
/// in speaks in a high voice ever after. A tap bursts it, and a new one lies where it came from.
class Balloon : public Behaviour, public IComeToRest, public IKeepThings {
public:
    struct RECORD CharacterHandPosition {
        CharacterAge characterAge = CharacterAge::Adult;
        Vector2 inHandLocalPosition;
    };

    /// The flat one. A balloon without it comes with helium, and nobody blows it up.
    Ref<SpriteRenderer> mainSpriteRenderer;
    /// The full one, which grows. What is shown of the balloon is these three pictures.
    Ref<SpriteRenderer> inflatedSpriteRenderer;
    /// Only seen with helium.
    Ref<SpriteRenderer> stringSpriteRenderer;
    /// Flat, anywhere and on a blower.
    Ref<Sprite> defaultMainSprite, onBlowerSprite;
    // Each time it is blown up it takes one of these.
    std::vector<Ref<Sprite>> inflatedSprites;
    std::vector<Color> inflatedSpriteRendererColors;
    /// Where it is in somebody's hand when it holds helium.
    std::vector<CharacterHandPosition> characterHandPositions;
    /// Seen when it bursts.
    Ref<ParticleSystemEntity> particleSystemEntity;
    Ref<AudioClip> characterBlowSound, characterDeflateSound, machineBlowSound, popSound;
    /// How fast it grows, in its sizes a second. Blowers are twice as fast.
    float blowingSpeed = 1;
    /// Seconds between two breaths.
    float characterBlowDelay = 0.3f;
    int32_t characterBlowsNeeded = 2;
    /// Of the foot on which a full one bounces.
    Ref<PhysicsMaterial2D> bounceMaterial;

    // How it is -------------------------------------------------------------------------------------------------------

    bool inflatedWithHelium = false;
    bool inflatedWithBreath = false;
    /// Breaths that are missing: none when it is full, -1 when it is too full or a blower was at work.
    int32_t currentCharacterBlowsNeeded = 2;
    bool firstStart = true;
    /// It has burst.
    bool shouldBeDestroyed = false;

    bool IsInflated() const { return inflatedWithBreath || inflatedWithHelium; }

    // For blowers.
    WIRED void BlowByMachine();
    WIRED void SetOnBlowerSprite();

    void OnStart() override;
    /// Nobody sees it half-way to its next size.
    void ComeToRest() override { _blowing.Kill(KillMode::Complete); }
    /// Under the open sky it flies away.
    bool IsKeeping(const Draggable& thing) const override { return &thing == _draggable.Get() && _rising.IsActive(); }

private:
    bool FindParts();

    void ShowInflated();
    void ShowFlat();
    void ShowString(bool isShown);
    void HidePictures();
    void SetGravity();
    /// Gives its colliders the new size.
    void Fit() { _draggable->CalculateColliders(true, true); }

    void Handler_onOverSocketEnter(SocketBase* socket, const ZoneEventData*, const DraggableEventData*);
    void Handler_onOverSocketExit(SocketBase* socket, const ZoneEventData*, const DraggableEventData*);
    void BlowByCharacter();
    void BreathEnded();
    void DeflateByCharacter();
    void Deflated();
    void FilledByMachine();

    /// In a place, or on its way there.
    bool IsHeld() const { return GetComponentInParent<Socket>(Include::Inactive) != nullptr; }
    void RiseUp();
    void Catch();
    void SetSortingOrder();
    void FlownAway();

    void PointerUp(UpInputData data);
    void PointerTap(UpInputData);
    void Received(Socket* socket);
    void Removed(Socket*);
    Routine SetPositionWithDelay(CharacterHandPosition hand, Ref<CharacterController> holder);

    void PopBalloon();
    void DestroyDraggable();
    void Respawned();
    void ResetRuntimeSettings();

    Ref<Draggable> _draggable;
    Ref<DraggableSocketHandler> _handler;
    Ref<Managers::RoomManager> _rooms;
    /// Whose mouth it is held to.
    Ref<CharacterController> _character;
    bool _inPointer = false;
    Tween _blowing, _rising;
};

}  // namespace Framework::Custom
