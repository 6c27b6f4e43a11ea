#include "characters/Outfit.h"

#include "characters/CharacterMannequin.h"
#include "engine/core/Copy.h"
#include "engine/physics/BoxCollider2D.h"
#include "framework/core/Debug.h"
#include "framework/core/SocketTagValues.h"
#include "framework/extensions/ComponentExtensions.h"
#include "lighting/FlatLightReceiver.h"
#include "lighting/FlatLightStatic.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

static bool IsWearerSeated(const CharacterBase& wearer) {
    return wearer.state == CharacterState::Sitting || wearer.state == CharacterState::SittingOnToilet;
}

static void SwitchClone(const Ref<SpriteRenderer>& clone, bool active) {
    if (clone && clone->GetGameObject().IsActiveSelf() != active) clone->GetGameObject().SetActive(active);
}

// Life ----------------------------------------------------------------------------------------------------------------

void Outfit::OnCreate() {
    OutfitBase::OnCreate();
    for (Layers* layers : GetAllLayers())
        for (OutfitSpriteLayer& layer : *layers) layer.Init();
    if (spriteSetsParent)
        spriteSetsParent->GetGameObject().SetActive(false);
    else
        Debug::LogWarning("Sprite Sets Parent not set for Outfit <b>" + GetName() + "</b>!", this);
    // It was saved while somebody wore it.
    if (character) FollowWearer();
}

void Outfit::OnEnable() { SetAllClonesState(true); }
void Outfit::OnDisable() { SetAllClonesState(false); }

void Outfit::OnDestroy() {
    OutfitBase::OnDestroy();
    Unequip();
    DraggableSocketHandler* handler = isPreview ? GetHandler() : nullptr;
    if (Socket* socket = handler ? handler->GetCurrentSocket() : nullptr) socket->DispatchRemovedEvent(handler);
}

void Outfit::FollowWearer() {
    character->onBodyStateChanged.Add(this, &Outfit::OnBodyStateChanged);
    character->onHandsStateChanged.Add(this, &Outfit::OnHandStateChanged);
}

// Being put on and taken off ------------------------------------------------------------------------------------------

void Outfit::Equip(CharacterBase* wearer, Socket* socket) {
    if (!socket && wearer) socket = wearer->socketData.outfit.Get();
    if (!wearer || !socket || !socket->HasTag(SocketTagValues::CHARACTER_OUTFIT())) return;
    if (character) Unequip();
    character = wearer;
    if (Draggable* owner = GetOwner()) owner->GetTransform().SetLocalPosition({});
    FollowWearer();
    CloneAllSprites();
    if (Cast<CharacterMannequin>(wearer)) SetMannequinColliderAndOffset();
    HideAndDisableDraggable();

    _updateOutfitClones = false;
    ChangeSprites(torsoClone, torso, IsWearerSeated(*character), true);
    OnBodyStateChanged(wearer, wearer->state);
    OnHandStateChanged(wearer, wearer->handRightFull, wearer->handLeftFull);
    UpdateVisualClones();
    _updateOutfitClones = true;
    SetOutfitsBasedOnType(*socket);
    SetShirtsAndJacketsState(true);
}

void Outfit::HideAndDisableDraggable() {
    if (foldedParent)
        foldedParent->GetGameObject().SetActive(false);
    else
        Debug::LogWarning("Folded Parent not set for Outift <b> " + GetName() + "</b>.", this);
    if (Draggable* owner = GetOwner(); owner && owner->draggableCollider) owner->draggableCollider->SetEnabled(false);
}

void Outfit::Unequip() {
    if (Cast<CharacterMannequin>(character.Get())) ResetMannequinColliderAndOffset();
    DestroyClones();
    for (const Ref<HidingGroup>& group : Live(_hidingGroups)) group->Remove(&GetTransform());
    _hidingGroups.clear();
    if (foldedParent) foldedParent->GetGameObject().SetActive(true);
    if (Draggable* owner = GetOwner(); owner && owner->draggableCollider) owner->draggableCollider->SetEnabled(true);
    if (!character) return;
    SetShirtsAndJacketsState(false);
    character->onBodyStateChanged.RemoveOwner(this);
    character->onHandsStateChanged.RemoveOwner(this);
    character = nullptr;
}

void Outfit::SetOutfitsBasedOnType(Socket& socket) {
    _hidingGroups.clear();
    for (auto* other : socket.GetGameObject().GetComponentsInChildren<Outfit>(Include::Inactive)) {
        const bool isConflict = (isShirt && other->isShirt) || (isJacket && other->isJacket) ||
                                (isPants && other->isPants) || CoversEverything();
        if (other == this || !isConflict) continue;
        if (isPreview) {
            _hidingGroups.emplace_back(
                &HidingGroup::AddTransformToHidingGroup(other->GetGameObject(), &GetTransform()));
        } else if (!other->isPreview) {
            other->GetGameObject().SetActive(true);
            socket.TryToRemove(other->GetHandler(), true, false);
        }
    }
}

// The copies on the person --------------------------------------------------------------------------------------------

void Outfit::CloneAllSprites() {
    const CharacterBase::OutfitData& anchors = character->outfitData;
    torsoClone = CloneSpriteLayer(torso, anchors.GetByIndex(0), nullptr);
    armRightClone = CloneSpriteLayer(armRight, anchors.GetByIndex(1), nullptr);
    armLeftClone = CloneSpriteLayer(armLeft, anchors.GetByIndex(2), mirrorArms ? &armRight : nullptr);
    legRightClone = CloneSpriteLayer(legRight, anchors.GetByIndex(3), nullptr);
    legLeftClone = CloneSpriteLayer(legLeft, anchors.GetByIndex(4), mirrorLegs ? &legRight : nullptr);
}

Outfit::Clones Outfit::CloneSpriteLayer(const Layers& own, Transform* anchor, const Layers* mirrorSource) {
    const Layers& layers = mirrorSource ? *mirrorSource : own;
    if (layers.empty() || !anchor || !layers[0].renderer) return {};
    Transform& copy = Copy(layers[0].renderer->GetTransform(), *anchor);
    std::string name = copy.GetName();
    if (const size_t at = name.find("(Clone)"); at != std::string::npos) name.replace(at, 7, "(Outfit Clone)");
    copy.SetName(name);
    const bool isSeated = IsWearerSeated(*character);
    if (isSeated || character->state == CharacterState::Standing) {
        copy.SetLocalPosition({layers[0].offset.x, layers[0].offset.y, 0});
        copy.SetLocalAngle(isSeated ? layers[0].sittingRotation : layers[0].standingRotation);
    }
    copy.SetLocalScale({1, 1, 1});

    const auto renderers = copy.GetGameObject().GetComponentsInChildren<SpriteRenderer>(Include::Inactive);
    if (renderers.size() != layers.size()) {
        std::string names, copies;
        for (const OutfitSpriteLayer& layer : layers)
            names += (names.empty() ? "" : ", ") + (layer.renderer ? layer.renderer->GetName() : "<i>NULL</i>");
        for (const SpriteRenderer* renderer : renderers) copies += (copies.empty() ? "" : ", ") + renderer->GetName();
        Debug::LogError("Cloning Outfit SpriteRenderers got an Unexpected Error on <b>" + GetName() +
                            "</b>.\nParent: <b>" + anchor->GetName() + "</b>, Lengths: <b>" +
                            std::to_string(renderers.size()) + "</b>/<b>" + std::to_string(layers.size()) +
                            "</b> (See description below.)\n" + names + "\n" + copies,
                        this);
    }
    Clones clones(renderers.begin(), renderers.end());
    // They are lit like whoever wears them.
    auto* receiver = Cast<FlatLightReceiver>(FlatLightBase::GetReceiver(character->GetTransform()));
    if (receiver && receiver->inited) {
        std::vector<Color> colors;
        for (size_t i = 0; i < clones.size(); ++i)
            colors.push_back(i < layers.size() && layers[i].renderer ? GetDayColor(*layers[i].renderer) : Color::white);
        receiver->AddTargets(clones, colors, true);
        receiver->Refresh();
    }
    return clones;
}

void Outfit::DestroyClones() {
    for (Clones* clones : GetAllClones()) {
        if (character && !clones->empty())
            if (auto* receiver = Cast<FlatLightReceiver>(FlatLightBase::GetReceiver(character->GetTransform())))
                receiver->RemoveTargets(*clones, true);
        if (!clones->empty() && clones->front()) Object::Destroy(&clones->front()->GetGameObject());
        clones->clear();
    }
}

void Outfit::ChangeSprites(const Clones& clones, const Layers& layers, bool poseOn, bool torso) {
    for (size_t i = 0; i < std::min(clones.size(), layers.size()); ++i)
        if (clones[i] && (!torso || layers[i].special != 0))
            clones[i]->SetSprite(poseOn ? layers[i].spriteOneAdult : layers[i].spriteZeroAdult);
}

void Outfit::OnBodyStateChanged(CharacterBase*, CharacterState) {
    if (!character) return;
    const bool isSeated = IsWearerSeated(*character);
    ChangeSprites(legRightClone, legRight, isSeated, false);
    ChangeSprites(legLeftClone, mirrorLegs ? legRight : legLeft, isSeated, false);
    ChangeSprites(torsoClone, torso, isSeated, true);
    if (_updateOutfitClones) UpdateVisualClones();
}

void Outfit::OnHandStateChanged(CharacterBase*, bool right, bool left) {
    ChangeSprites(armRightClone, armRight, right, false);
    ChangeSprites(armLeftClone, mirrorArms ? armRight : armLeft, left, false);
    if (_updateOutfitClones) UpdateVisualClones();
}

void Outfit::UpdateVisualClones() {
    if (isShirt) return;
    const auto show = [](const Clones& clones, bool shown) {
        for (const Ref<SpriteRenderer>& clone : clones) SwitchClone(clone, shown);
    };
    show(torsoClone, true);
    show(armRightClone, isJacket || CoversEverything());
    show(armLeftClone, isJacket || CoversEverything());
    show(legRightClone, isPants || CoversEverything());
    show(legLeftClone, isPants || CoversEverything());
}

void Outfit::SetSpecificClonesState(const Clones& clones, bool active) {
    for (const Ref<SpriteRenderer>& clone : clones) SwitchClone(clone, active);
}

void Outfit::SetAllClonesState(bool active) {
    if (_updateOutfitClones)
        for (Clones* clones : GetAllClones())
            for (const Ref<SpriteRenderer>& clone : *clones) SwitchClone(clone, active);
    if (active) SetShirtsAndJacketsState(true);
}

void Outfit::SetShirtsAndJacketsState(bool active) {
    Socket* socket = character ? character->socketData.outfit.Get() : nullptr;
    if (!socket || (!isShirt && !isJacket)) return;
    for (auto* other : socket->GetGameObject().GetComponentsInChildren<Outfit>(Include::Inactive))
        if (other != this) SetSleeveClones(active, *other);
}

void Outfit::SetSleeveClones(bool active, Outfit& other) {
    const auto show = [active](Outfit& shirt) {
        shirt.SetSpecificClonesState(shirt.armRightClone, !active);
        shirt.SetSpecificClonesState(shirt.armLeftClone, !active);
    };
    if (isJacket && jacketHasSleeves && other.isShirt && other.shirtHasSleeves) show(other);
    if (isShirt && shirtHasSleeves && other.isJacket && other.jacketHasSleeves) show(*this);
}

std::vector<SpriteRenderer*> Outfit::GetClonedRenderers(bool needTorso, bool needArms, bool needLegs,
                                                        bool needInactives) const {
    std::vector<SpriteRenderer*> found;
    const std::pair<bool, const Clones&> groups[] = {{needTorso, torsoClone},
                                                     {needArms, armRightClone},
                                                     {needArms, armLeftClone},
                                                     {needLegs, legRightClone},
                                                     {needLegs, legLeftClone}};
    for (const auto& [isWanted, clones] : groups)
        for (const Ref<SpriteRenderer>& clone : clones)
            if (isWanted && clone && (needInactives || clone->IsEnabled()) && clone->GetGameObject().IsActiveSelf())
                found.push_back(clone.Get());
    return found;
}

// On a clothes stand --------------------------------------------------------------------------------------------------

void Outfit::SetMannequinColliderAndOffset() {
    Draggable* owner = GetOwner();
    Collider2D* collider = owner ? owner->draggableCollider.Get() : nullptr;
    if (!collider) return;
    auto* box = Cast<BoxCollider2D>(collider);
    if (originalDraggableCollider == Vector4()) {
        const Vector2 offset = collider->GetOffset(), size = box ? box->GetSize() : Vector2();
        originalDraggableCollider = {offset.x, offset.y, size.x, size.y};
    }
    const Rect area = CalculateBoundsFromRenderers(*this, GetClonedRenderers(true, false, true, false));
    const Vector2 place = collider->GetTransform().GetPosition();
    collider->SetOffset(Vector2(area.x, area.y) - place);
    if (box) box->SetSize({area.width, area.height});
    yOffsetInHand = std::exchange(owner->yOffsetInHand, 0.f);
}

void Outfit::ResetMannequinColliderAndOffset() {
    Draggable* owner = GetOwner();
    Collider2D* collider = owner ? owner->draggableCollider.Get() : nullptr;
    if (!collider || originalDraggableCollider == Vector4()) return;
    const Vector4 original = std::exchange(originalDraggableCollider, Vector4());
    collider->SetOffset({original.x, original.y});
    if (auto* box = Cast<BoxCollider2D>(collider)) box->SetSize({original.z, original.w});
    owner->yOffsetInHand = yOffsetInHand;
}

// Tints ---------------------------------------------------------------------------------------------------------------

void Outfit::SetTorsoSprites(int32_t layerIndex, Ref<Sprite> firstSprite, Ref<Sprite> secondSprite) {
    if (layerIndex < 0 || layerIndex >= static_cast<int32_t>(torso.size())) return;
    torso[layerIndex].spriteZeroAdult = firstSprite;
    torso[layerIndex].spriteOneAdult = secondSprite;
    if (character) ChangeSprites(torsoClone, torso, IsWearerSeated(*character), true);
}

void Outfit::TintLayers(int32_t channel, Color tint) {
    if (channel < 0 || channel >= static_cast<int32_t>(tintChannels.size())) return;
    for (const TintedRenderer& part : folded)
        if (part.channel == channel && part.renderer) SetDayColor(*part.renderer, tint);
    TintLayer(torso, channel, tint, torso);
    TintLayer(armRight, channel, tint, armRight);
    TintLayer(armLeft, channel, tint, mirrorArms ? armRight : armLeft);
    TintLayer(legRight, channel, tint, legRight);
    TintLayer(legLeft, channel, tint, mirrorLegs ? legRight : legLeft);
    tintChannels[channel] = tint;
}

void Outfit::TintLayer(Layers& layers, int32_t channel, Color tint, const Layers& matching) {
    for (size_t i = 0; i < std::min(layers.size(), matching.size()); ++i)
        if (matching[i].channel == channel && layers[i].renderer)
            SetDayColor(*layers[i].renderer, layers[i].tintable ? tint : Color::white);
}

}  // namespace Framework::Custom
