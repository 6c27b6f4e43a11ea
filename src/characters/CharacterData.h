#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/audio/AudioClip.h"
#include "engine/core/DataAsset.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/reflection/StoredMap.h"
#include "framework/core/Tags.h"
#include "touch/sockets/ItemTraits.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// How people of one build stand and sit: where the parts of their body are, and what arms and legs look like. People
/// sort their parts into a target map once and then take on one pose after another.
///
/// Arms know two poses too: an empty one hangs as listed for standing, a full one is raised as listed for sitting.
class CharacterData : public DataAsset {
public:
    /// Of a part that only moves. Content writes it as [x, y].
    struct RECORD ValuePosition {
        Vector2 position;

        ValuePosition() = default;
        explicit ValuePosition(const Transform& transform);
        void Apply(Transform& transform) const;
        bool ReadContent(const JsonNode& node, FieldReader& reader);
    };
    /// Of a part that also turns and has an area: a box, or a circle with its radius in `size.x`.
    struct RECORD ValueCollider {
        Vector2 position;
        float rotation = 0;
        Vector2 center, size;

        ValueCollider() = default;
        explicit ValueCollider(const Transform& transform);
        void Apply(Transform& transform) const;
    };
    /// For arms and for legs.
    struct RECORD StateSprites {
        Ref<Sprite> state1, state2;

        StateSprites() = default;
        StateSprites(Ref<Sprite> arm, Ref<Sprite> leg) : state1(arm), state2(leg) {}
        /// Either renderer may be missing.
        void Apply(SpriteRenderer* armRenderer, SpriteRenderer* legRenderer) const;
    };
    /// The parts of one person, by "P " and the name of those that only move, "C " and the name of the others.
    using Targets = std::vector<std::pair<std::string, Ref<Transform>>>;
    using Names = std::vector<std::string>;

    CharacterGender gender = CharacterGender::Male;
    CharacterAge age = CharacterAge::Adult;
    // Notes for those who draw people.
    float bodyScale = 1, headScale = 1, nonUniformBodyY = 0;

    /// By the names of the parts.
    DESIGNED StoredMap<std::string, ValuePosition> standingPositions, sittingPositions;
    DESIGNED StoredMap<std::string, ValueCollider> standingColliders, sittingColliders;

    /// A voice for each `CharacterEmotionType`.
    std::vector<Ref<AudioClip>> emotionsAudio = std::vector<Ref<AudioClip>>(6);
    StateSprites standingSprites, sittingSprites;
    /// Legs standing and sitting.
    StateSprites underwearSprites;

    // The maps as files hold them.
    std::vector<std::string> standingPositionsKeys;
    std::vector<ValuePosition> standingPositionsValues;
    std::vector<std::string> sittingPositionsKeys;
    std::vector<ValuePosition> sittingPositionsValues;
    std::vector<std::string> standingCollidersKeys;
    std::vector<ValueCollider> standingCollidersValues;
    std::vector<std::string> sittingCollidersKeys;
    std::vector<ValueCollider> sittingCollidersValues;

    /// The page of the character drawer, or -1.
    int GetMenuCategory() const;

    /// Finds the named parts below the root. What is held by one of the sockets, or belongs to another person, doesn't
    /// count. Names that were found leave the lists.
    static Targets LoadStateTargets(Transform& root, Names& positions, Names& colliders,
                                    const std::vector<Ref<Socket>>& excludeIfChildOfSockets);
    static bool LoadStateTarget_ExcludeSocketChild(const Transform* transform,
                                                   const std::vector<Ref<Socket>>& excludeIfChildOfSockets);

    // Puts the parts where they are in that state: all of them, all but some, or only some.
    void Load(const Targets& targets, CharacterState state) const { Load(targets, state, nullptr, nullptr); }
    void LoadWithBlacklist(const Targets& targets, CharacterState state, const Names& blacklist) const {
        Load(targets, state, &blacklist, nullptr);
    }
    void LoadWithWhitelist(const Targets& targets, CharacterState state, const Names& whitelist) const {
        Load(targets, state, nullptr, &whitelist);
    }
    void Load(const Targets& targets, CharacterState state, const Names* blacklist, const Names* whitelist) const;
    static bool CheckLoadValidity(const std::string& name, const Names* blacklist, const Names* whitelist);

    /// Either renderer may be missing.
    void LoadSprites(SpriteRenderer* armRenderer, SpriteRenderer* legRenderer, CharacterState state) const;

    void OnBeforeSerialize() override;
    void OnAfterDeserialize() override;
};

/// Finds the page of the character drawer: grown-ups are 0 (male) and 1, teens 2 and 3, children 4 and 5, babies 6. -1
/// for others.
namespace CharacterDataExtension {
int GetMenuCategory(CharacterGender gender, CharacterAge age);
/// Guessed from the words in the tag's name.
int GetMenuCategory(const ShareableTag& shareableTag);
}  // namespace CharacterDataExtension

}  // namespace Framework::Custom
