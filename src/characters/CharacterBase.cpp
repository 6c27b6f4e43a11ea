#include "characters/CharacterBase.h"

#include "characters/BabyOutfit.h"
#include "engine/core/Text.h"
#include "engine/graphics/SortingGroup.h"
#include "framework/core/Debug.h"
#include "lighting/FlatLightStatic.h"

namespace Framework::Custom {

// The records ---------------------------------------------------------------------------------------------------------

std::vector<Ref<Socket>> CharacterBase::SocketData::GetAllSockets() const {
    return {outfit, neck, hat, wig, mouth, face, handRight, handLeft, shoeRight, shoeLeft, gloveRight, gloveLeft};
}

std::vector<Ref<Socket>> CharacterBase::SocketData::GetSocketsForSubscription(const CharacterBase& component) const {
    if (component.IsPerson()) return {neck, hat, wig, mouth, face, shoeRight, shoeLeft};
    return {neck, hat, wig, face, shoeRight, shoeLeft};
}

Transform* CharacterBase::OutfitData::GetByIndex(int index) const {
    const Ref<Transform>* all[] = {&torso, &armRight, &armLeft, &legRight, &legLeft};
    return index >= 0 && index < 5 ? all[index]->Get() : nullptr;
}

// Finding the parts ---------------------------------------------------------------------------------------------------

static SpriteRenderer* FindFingers(const SpriteRenderer* arm) {
    const Transform* fingers = arm ? arm->GetTransform().FindChild("Fingers") : nullptr;
    return fingers ? fingers->GetComponent<SpriteRenderer>() : nullptr;
}

void CharacterBase::Init(bool force) {
    CharacterData::Names positions{"Head", "Neck Socket"};
    CharacterData::Names colliders{"Torso Socket",      "Arm Right Upper",   "Arm Right Lower",  "Arm Left Upper",
                                   "Arm Left Lower",    "Leg Right Upper",   "Leg Right Lower",  "Leg Left Upper",
                                   "Leg Left Lower",    "Hand Right Socket", "Hand Left Socket", "Glove Right Socket",
                                   "Glove Left Socket", "Arm Right",         "Arm Left",         "Leg Right",
                                   "Leg Left",          "Shoe Right Socket", "Shoe Left Socket"};
    syncTargets = {"Head", "Neck Socket", "Torso Socket"};
    stateTargets = CharacterData::LoadStateTargets(GetTransform(), positions, colliders, socketData.GetAllSockets());
    if (inited && !force) return;
    inited = true;

    headRenderer = nullptr;
    for (auto* renderer : GetGameObject().GetComponentsInChildren<SpriteRenderer>(Include::Inactive)) {
        if (!ContainsIgnoringCase(renderer->GetName(), "head")) continue;
        headRenderer = renderer;
        break;
    }
    const struct {
        const char* name;
        const Ref<Socket>& socket;
        Ref<SpriteRenderer>& renderer;
        Ref<Transform>& anchor;
    } limbs[] = {{"outfit", socketData.outfit, torsoRenderer, outfitData.torso},
                 {"handRight", socketData.handRight, armRightRenderer, outfitData.armRight},
                 {"handLeft", socketData.handLeft, armLeftRenderer, outfitData.armLeft},
                 {"shoeRight", socketData.shoeRight, legRightRenderer, outfitData.legRight},
                 {"shoeLeft", socketData.shoeLeft, legLeftRenderer, outfitData.legLeft}};
    for (const auto& limb : limbs) {
        if (limb.socket)
            InitRendererInParent(limb.socket.Get(), limb.renderer, limb.anchor);
        else
            Debug::LogError("socketData." + std::string(limb.name) + " is null in " + GetTransform().ToText(), this);
    }
    _fingersRight = FindFingers(ArmRight());
    _fingersLeft = FindFingers(ArmLeft());
    // Whoever stands in front is dressed first.
    for (const Ref<Socket>& socket : Live(socketData.GetAllSockets()))
        if (socket->zone && !socket->zone->sortingGroup) socket->zone->sortingGroup = GetComponent<SortingGroup>();
    _bothHandsComponents = _rightHandComponents;
    _bothHandsComponents.insert(_bothHandsComponents.end(), _leftHandComponents.begin(), _leftHandComponents.end());
}

void CharacterBase::InitRendererInParent(const Socket* socket, Ref<SpriteRenderer>& renderer, Ref<Transform>& anchor) {
    const std::string search = "outfit";
    const Transform* limb = socket->GetTransform().GetParent();
    renderer = limb ? limb->GetComponent<SpriteRenderer>() : nullptr;
    if (!renderer)
        return Debug::LogWarningFormat("Renderer not found on {0}! Searching {1} in outfit {2}. Character: {3}.",
                                       socket->GetName(), search, anchor.Get(), GetName());
    for (Transform* child : limb->GetChildren()) {
        if (!ContainsIgnoringCase(child->GetName(), search)) continue;
        anchor = child;
        break;
    }
}

void CharacterBase::OnStart() {
    SetSkinColor(skinColor, false);
    const auto listen = [this](const Ref<Socket>& socket, auto received, auto removed) {
        if (!socket) return;
        socket->onReceivedHandlerBase.Add(this, received);
        socket->onRemovedHandlerBase.Add(this, removed);
    };
    listen(socketData.handRight, &CharacterBase::SocketReceived_HandRight, &CharacterBase::SocketRemoved_HandRight);
    listen(socketData.handLeft, &CharacterBase::SocketReceived_HandLeft, &CharacterBase::SocketRemoved_HandLeft);
    listen(socketData.outfit, &CharacterBase::Socket_OutfitChange, &CharacterBase::Socket_OutfitChange);
    const auto sockets = socketData.GetSocketsForSubscription(*this);
    for (size_t i = 0; i < sockets.size(); ++i) {
        if (!sockets[i]) Debug::LogWarningFormat("{0} is setup wrong. Missing socketData @ index {1}", GetName(), i);
        listen(sockets[i], &CharacterBase::SocketReceived, &CharacterBase::SocketRemoved);
    }
}

static void SortByItself(SocketHandlerBase* handler, bool alone) {
    if (auto* group = handler ? handler->GetComponent<SortingGroup>() : nullptr) group->SetEnabled(alone);
}
void CharacterBase::SocketReceived(SocketBase*, SocketHandlerBase* handler) { SortByItself(handler, false); }
void CharacterBase::SocketRemoved(SocketBase*, SocketHandlerBase* handler) { SortByItself(handler, true); }

// Poses ---------------------------------------------------------------------------------------------------------------

void CharacterBase::ChangeBodyState(CharacterState newState) {
    state = newState;
    if (characterData) {
        characterData->LoadWithBlacklist(stateTargets, state, _bothHandsComponents);
        characterData->LoadSprites(nullptr, LegRight(), state);
        characterData->LoadSprites(nullptr, LegLeft(), state);
    }
    onBodyStateChanged(this, state);
}

void CharacterBase::ChangeHandState(bool full, const CharacterData::Names& parts, SpriteRenderer* arm,
                                    SpriteRenderer* fingers, bool& isFull) {
    if (fingers) fingers->GetGameObject().SetActive(full);
    if (characterData) {
        const CharacterState pose = full ? CharacterState::Sitting : CharacterState::Standing;
        characterData->LoadWithWhitelist(stateTargets, pose, parts);
        characterData->LoadSprites(arm, nullptr, pose);
    }
    isFull = full;
    onHandsStateChanged(this, handRightFull, handLeftFull);
}
void CharacterBase::ChangeRightHandState(bool full) {
    ChangeHandState(full, _rightHandComponents, ArmRight(), _fingersRight.Get(), handRightFull);
}
void CharacterBase::ChangeLeftHandState(bool full) {
    ChangeHandState(full, _leftHandComponents, ArmLeft(), _fingersLeft.Get(), handLeftFull);
}

// Skin and clothes ----------------------------------------------------------------------------------------------------

void CharacterBase::SetSkinColor(Color color, bool save) {
    if (save) skinColor = color;
    for (SpriteRenderer* part :
         {Head(), Torso(), ArmRight(), ArmLeft(), LegRight(), LegLeft(), _fingersRight.Get(), _fingersLeft.Get()})
        SetRendererColor(part, color);
}

void CharacterBase::SetRendererColor(SpriteRenderer* renderer, Color color) {
    if (renderer) SetDayColor(*renderer, color);
}

void CharacterBase::RemoveOutfit(bool isShirt, bool isJacket, bool isPants, bool isBaby) {
    Socket* socket = socketData.outfit.Get();
    for (int i = socket ? socket->GetCount() : 0; i-- > 0;) {
        SocketHandlerBase* element = socket->ElementAt(i);
        const auto* outfit = element ? element->GetComponent<Outfit>() : nullptr;
        if (!outfit) continue;
        if ((isShirt && outfit->isShirt) || (isJacket && outfit->isJacket) || (isPants && outfit->isPants) ||
            (isBaby && element->GetComponent<BabyOutfit>()))
            socket->TryToRemove(element, true, false);
    }
}

}  // namespace Framework::Custom
