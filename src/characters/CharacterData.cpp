#include "characters/CharacterData.h"

#include "characters/CharacterController.h"
#include "engine/content/FieldReader.h"
#include "engine/core/Text.h"
#include "engine/physics/BoxCollider2D.h"
#include "engine/physics/CircleCollider2D.h"
#include "framework/core/Debug.h"
#include "framework/extensions/ValueExtensions.h"

namespace Framework::Custom {

// The records ---------------------------------------------------------------------------------------------------------

static void MovePart(Transform& part, Vector2 position) { part.SetLocalPosition({position.x, position.y, 0}); }

CharacterData::ValuePosition::ValuePosition(const Transform& transform)
    : position(Simplify(Vector2(transform.GetLocalPosition()))) {}

void CharacterData::ValuePosition::Apply(Transform& transform) const { MovePart(transform, position); }

bool CharacterData::ValuePosition::ReadContent(const JsonNode& node, FieldReader& reader) {
    return reader.ReadValue(node, TypeOf<Vector2>(), &position);
}

CharacterData::ValueCollider::ValueCollider(const Transform& transform)
    : position(Simplify(Vector2(transform.GetLocalPosition()))), rotation(Simplify(transform.GetLocalEulerAngles().z)) {
    if (const auto* box = transform.GetComponent<BoxCollider2D>()) {
        center = Simplify(box->GetOffset());
        size = Simplify(box->GetSize());
    } else if (const auto* circle = transform.GetComponent<CircleCollider2D>()) {
        center = Simplify(circle->GetOffset());
        size.x = Simplify(circle->GetRadius());
    }
}

void CharacterData::ValueCollider::Apply(Transform& transform) const {
    MovePart(transform, position);
    transform.SetLocalEulerAngles({0, 0, rotation});
    if (auto* box = transform.GetComponent<BoxCollider2D>()) {
        box->SetOffset(center);
        box->SetSize(size);
    } else if (auto* circle = transform.GetComponent<CircleCollider2D>()) {
        circle->SetOffset(center);
        circle->SetRadius(size.x);
    }
}

void CharacterData::StateSprites::Apply(SpriteRenderer* armRenderer, SpriteRenderer* legRenderer) const {
    if (armRenderer) armRenderer->SetSprite(state1);
    if (legRenderer) legRenderer->SetSprite(state2);
}

// The parts of a person -----------------------------------------------------------------------------------------------

bool CharacterData::LoadStateTarget_ExcludeSocketChild(const Transform* transform,
                                                       const std::vector<Ref<Socket>>& excludeIfChildOfSockets) {
    if (!transform) return true;
    if (!transform->GetParent() || excludeIfChildOfSockets.empty()) return false;
    const Socket* holder = transform->GetParent()->GetComponentInParent<Socket>(Include::Inactive);
    return holder && std::any_of(excludeIfChildOfSockets.begin(), excludeIfChildOfSockets.end(),
                                 [=](const Ref<Socket>& socket) { return socket == holder; });
}

CharacterData::Targets CharacterData::LoadStateTargets(Transform& root, Names& positions, Names& colliders,
                                                       const std::vector<Ref<Socket>>& excludeIfChildOfSockets) {
    Targets targets;
    const auto* owner = root.GetComponent<CharacterController>();
    const auto take = [&](Transform& part, Names& names, const char* prefix) {
        const auto name = std::find(names.begin(), names.end(), part.GetName());
        if (name == names.end()) return false;
        if (LoadStateTarget_ExcludeSocketChild(&part, excludeIfChildOfSockets) ||
            part.GetComponentInParent<CharacterController>(Include::Inactive) != owner)
            return true;
        targets.emplace_back(prefix + *name, &part);
        names.erase(name);
        return true;
    };
    if (root.GetChildCount() == 0) return targets;
    for (Transform* part : root.GetHierarchy())
        if (!take(*part, positions, "P ")) take(*part, colliders, "C ");
    return targets;
}

bool CharacterData::CheckLoadValidity(const std::string& name, const Names* blacklist, const Names* whitelist) {
    const auto contains = [&](const Names& names) {
        return std::find(names.begin(), names.end(), name) != names.end();
    };
    return whitelist ? contains(*whitelist) : !blacklist || !contains(*blacklist);
}

static bool IsSeated(CharacterState state) {
    return state == CharacterState::Sitting || state == CharacterState::SittingOnToilet;
}

void CharacterData::Load(const Targets& targets, CharacterState state, const Names* blacklist,
                         const Names* whitelist) const {
    if (state != CharacterState::Standing && !IsSeated(state)) return;
    const auto& positions = IsSeated(state) ? sittingPositions : standingPositions;
    const auto& colliders = IsSeated(state) ? sittingColliders : standingColliders;
    for (const auto& [key, part] : targets) {
        const std::string name = key.substr(2);
        if (!part || !CheckLoadValidity(name, blacklist, whitelist)) continue;
        if (const ValuePosition* position = positions.Find(name))
            position->Apply(*part);
        else if (const ValueCollider* collider = colliders.Find(name))
            collider->Apply(*part);
    }
}

void CharacterData::LoadSprites(SpriteRenderer* armRenderer, SpriteRenderer* legRenderer, CharacterState state) const {
    if (IsSeated(state))
        sittingSprites.Apply(armRenderer, legRenderer);
    else if (state == CharacterState::Standing)
        standingSprites.Apply(armRenderer, legRenderer);
}

// Files ---------------------------------------------------------------------------------------------------------------

template <class Item>
static void SplitPoses(const StoredMap<std::string, Item>& map, std::vector<std::string>& keys,
                       std::vector<Item>& values) {
    keys.assign(map.GetCount(), {});
    values.assign(map.GetCount(), {});
    size_t next = 0;
    for (size_t i = 0; i < map.GetCount(); ++i) {
        if (map.m_keys[i].empty()) continue;
        keys[next] = map.m_keys[i];
        values[next++] = map.m_values[i];
    }
}

/// Content fills the map itself and leaves the lists empty.
template <class Item>
static void JoinPoses(StoredMap<std::string, Item>& map, std::vector<std::string>& keys, std::vector<Item>& values) {
    if (keys.empty()) return;
    map.Clear();
    for (size_t i = 0; i < std::min(keys.size(), values.size()); ++i)
        if (!keys[i].empty()) map[keys[i]] = values[i];
    keys.clear();
    values.clear();
}

void CharacterData::OnBeforeSerialize() {
    SplitPoses(standingPositions, standingPositionsKeys, standingPositionsValues);
    SplitPoses(sittingPositions, sittingPositionsKeys, sittingPositionsValues);
    SplitPoses(standingColliders, standingCollidersKeys, standingCollidersValues);
    SplitPoses(sittingColliders, sittingCollidersKeys, sittingCollidersValues);
}

void CharacterData::OnAfterDeserialize() {
    JoinPoses(standingPositions, standingPositionsKeys, standingPositionsValues);
    JoinPoses(sittingPositions, sittingPositionsKeys, sittingPositionsValues);
    JoinPoses(standingColliders, standingCollidersKeys, standingCollidersValues);
    JoinPoses(sittingColliders, sittingCollidersKeys, sittingCollidersValues);
}

// The pages of the drawer ---------------------------------------------------------------------------------------------

static int FindDrawerPage(CharacterGender gender, CharacterAge age) {
    if (gender != CharacterGender::Male && gender != CharacterGender::Female) return -1;
    return age == CharacterAge::Baby ? 6 : static_cast<int>(age) * 2 + static_cast<int>(gender);
}

int CharacterData::GetMenuCategory() const {
    const int page = FindDrawerPage(gender, age);
    if (page < 0) Debug::LogWarning(GetType().fullName + " can not set category for character!", this);
    return page;
}

int CharacterDataExtension::GetMenuCategory(CharacterGender gender, CharacterAge age) {
    const int page = FindDrawerPage(gender, age);
    if (page < 0) Debug::LogWarning(" can not get category for character!");
    return page;
}

int CharacterDataExtension::GetMenuCategory(const ShareableTag& shareableTag) {
    const std::string& name = shareableTag.GetName();
    const auto gender = ContainsIgnoringCase(name, "female") ? CharacterGender::Female : CharacterGender::Male;
    const auto age = ContainsIgnoringCase(name, "child")  ? CharacterAge::Child
                     : ContainsIgnoringCase(name, "teen") ? CharacterAge::Teen
                     : ContainsIgnoringCase(name, "baby") ? CharacterAge::Baby
                                                          : CharacterAge::Adult;
    return GetMenuCategory(gender, age);
}

}  // namespace Framework::Custom
