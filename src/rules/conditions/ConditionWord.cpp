/*
 * Keeps the table of words that conditions can use and adds the general ones: object, renderer,
 * particle, socket, stacking, daylight, person and field questions. Constructing a ConditionWord
 * stores a kind and a reader under its name, so the static arrays below fill the table during
 * static initialisation. Find later hands out the entry, whose reader finds the component, asks it
 * and returns an Answer; an empty Answer means that there was nothing to ask. The kind tells how
 * that answer may be compared.
 */
#include "rules/conditions/ConditionWord.h"

#include <map>

#include "engine/core/Text.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/physics/Rigidbody2D.h"
#include "engine/reflection/Members.h"
#include "framework/core/Debug.h"
#include "lighting/EnvironmentManager.h"
#include "lighting/FlatLightStatic.h"
#include "parts/DraggableStackable.h"
#include "parts/ParticleSystemEntity.h"
#include "rules/ValueText.h"
#include "touch/Draggable.h"
#include "touch/sockets/ItemTraits.h"
#include "touch/sockets/Socket.h"

namespace Framework::Actions {
namespace {

// Words are added by static objects in several source files, and C++ doesn't fix the order in
// which those files are initialised. The local static is made at the first call, so the table
// exists before the first word arrives. std::less<> allows a search by string_view without
// building a string.
std::map<std::string, ConditionWord::Entry, std::less<>>& ConditionWords() {
    static std::map<std::string, ConditionWord::Entry, std::less<>> words;
    return words;
}

}  // namespace

// A word added twice keeps the later entry, without a report.
ConditionWord::ConditionWord(std::string_view word, Kind kind, Reader reader) {
    ConditionWords().insert_or_assign(std::string(word), Entry{kind, std::move(reader)});
}

// The pointer stays valid while other words are added, since a std::map doesn't move its nodes.
// ConditionLine relies on this and keeps it.
const ConditionWord::Entry* ConditionWord::Find(std::string_view word) {
    const auto found = ConditionWords().find(word);
    return found == ConditionWords().end() ? nullptr : &found->second;
}

std::vector<std::string> ConditionWord::All() {
    std::vector<std::string> all;
    for (const auto& [word, entry] : ConditionWords()) all.push_back(word);
    return all;
}

// What can be asked of any object, and of what lies below the rules ---------------------------------------------------

namespace {

using Custom::DraggableStackable;
using Word = ConditionWord;
using Search = ConditionSearch;

// The array is here for its constructors, which add the words. Where no kind is written, it
// follows from what the question returns: GetChildCount() > 0 is a bool, so has_child is a Boolean
// and is compared with is or is_not.
const Word words[] = {
    Word("name", [](const GameObject& object) { return object.GetName(); }),
    Word("gameobject_active", [](const GameObject& object) { return object.IsActiveSelf(); }),
    Word("has_child", [](const GameObject& object) { return object.GetTransform().GetChildCount() > 0; }),
    Word("is_first_component_found_enabled", [](const Behaviour& first) { return first.IsEnabled(); }),

    Word("renderer_spritename",
         [](const SpriteRenderer& renderer) {
             const Ref<Sprite> sprite = renderer.GetSprite();
             // Without a sprite there is no answer, so is_not doesn't hold either.
             return sprite ? std::optional(sprite->GetName()) : std::nullopt;
         }),
    Word("renderer_color", [](const SpriteRenderer& renderer) { return GetDayColor(renderer); }),
    Word("particles_color",
         [](const GameObject& object) -> std::optional<Color> {
             // An entity's generated system is asked before a ParticleSystem on the object itself;
             // of the start colour, only min is compared.
             if (auto* entity = object.GetComponent<Custom::ParticleSystemEntity>())
                 return entity->GetGeneratedParticleSystem().startColor.min;
             const auto* particles = object.GetComponent<ParticleSystem>();
             return particles ? std::optional(particles->startColor.min) : std::nullopt;
         }),
    Word("physics_weight", [](const Rigidbody2D& body) { return body.GetMass(); }),

    Word("socket_tag",
         [](const Socket& socket) {
             std::vector<std::string> names;
             for (const Ref<SocketTag>& tag : Live(socket.tags)) names.push_back(tag->GetName());
             return names;
         }),
    Word("socket_count", [](const Socket& socket) { return socket.GetCount(); }),
    Word("socket_enabled", [](const Socket& socket) { return socket.IsEnabled(); }),
    Word::Presence<Socket>("is_socket"),
    Word::Presence<Socket>("in_socket", Search::ObjectAndParents),
    Word::Presence<Socket>("has_socket", Search::ObjectAndChildren),
    Word::Presence<Draggable>("is_draggable"),

    Word::Presence<DraggableStackable>("is_stackable"),
    Word("stackable_is_in_stack", [](const DraggableStackable& thing) { return thing.IsInStack(); }),
    Word("stackable_has_item_in_stack", [](const DraggableStackable& thing) { return thing.HasItemInStack(); }),
    Word("stackable_can_stack_on_top_of_this",
         [](const DraggableStackable& thing) { return thing.CanStackOnTopOfThis(); }),

    Word("is_daytime",
         [](const GameObject&) -> std::optional<bool> {
             const auto* environment = FindManager<EnvironmentManager>();
             return environment ? std::optional(environment->IsDaytime()) : std::nullopt;
         }),
    Word("ambient_value",
         [](const GameObject&) -> std::optional<float> {
             const auto* environment = FindManager<EnvironmentManager>();
             // The ambient amount is turned round: 0.25 gives the answer 0.75.
             return environment ? std::optional(1 - environment->flatLightManager.GetRealAmbientAmount())
                                : std::nullopt;
         }),
};

// People: who the object is or belongs to ------------------------------------------------------------------------------

Word::Answer IsSomebody(GameObject& object, Transform*& found, bool isPerson) {
    // Find writes the transform of whatever it finds, so it gets a copy; found changes only if the
    // somebody is of the wanted sort.
    Transform* place = found;
    const auto* somebody = Word::Find<ICharacter>(object, Search::ObjectAndParents, place);
    // An object that belongs to nobody answers false, not nothing. So "target is_mannequin is_not"
    // holds for it, whereas "target char_sitting is_not" fails there, because its question gets no
    // component.
    if (!somebody || somebody->IsPerson() != isPerson) return false;
    found = place;
    return true;
}

const Word peopleWords[] = {
    Word(
        "char_gender", [](const ICharacter& who) { return who.GetGender(); }, Search::ObjectAndParents),
    Word(
        "char_age", [](const ICharacter& who) { return who.GetAge(); }, Search::ObjectAndParents),
    Word(
        "char_standing", [](const ICharacter& who) { return who.GetState() == CharacterState::Standing; },
        Search::ObjectAndParents),
    Word(
        "char_sitting", [](const ICharacter& who) { return who.GetState() == CharacterState::Sitting; },
        Search::ObjectAndParents),
    Word(
        "char_sleeping", [](const ICharacter& who) { return who.GetState() == CharacterState::Sleeping; },
        Search::ObjectAndParents),
    Word("is_character", Word::Kind::Presence,
         [](GameObject& object, const Word::Extra&, Transform*& found) { return IsSomebody(object, found, true); }),
    Word("is_mannequin", Word::Kind::Presence,
         [](GameObject& object, const Word::Extra&, Transform*& found) { return IsSomebody(object, found, false); }),
};

// Any public field, by the name of its component and its own -----------------------------------------------------------

struct AskedField {
    const Field* field = nullptr;
    Component* owner = nullptr;

    AskedField(GameObject& object, std::string_view text) { Find(object, text); }
    void Find(GameObject& object, std::string_view text) {
        // The last plus divides type from member, so a type name may contain one itself:
        // Outer+Inner+size gives the type Outer+Inner and the member size.
        const size_t plus = text.rfind('+');
        const Type* type = plus == std::string_view::npos ? nullptr : Type::Find(text.substr(0, plus));
        // Without a plus or a known type, field stays null with no message; the readers then give
        // no answer.
        if (!type) return;
        if (!type->Is(TypeOf<Component>()))
            return Debug::LogError(type->name + " is not a subclass of Component!", &object);
        owner = object.FindComponent(*type);
        if (!owner) return Debug::LogError("Instance of " + type->name + " not found!", &object);
        const std::string member(text.substr(plus + 1));
        // field is set only after owner was found, so whoever sees a field can also call Read.
        field = FindPublicField(*type, member);
        if (!field)
            Debug::LogError(member + " is not a Field nor a Property on " + std::string(text.substr(0, plus)), &object);
    }
    bool IsOneOf(std::initializer_list<TypeKind> kinds) const {
        return field && std::find(kinds.begin(), kinds.end(), field->type->kind) != kinds.end();
    }
    Value Read() const { return ReadField(*field, *owner); }
};

// Serves _int and _enum alike: both take whole numbers and enumerations, and compare with == or <,
// not with is.
Word::Answer AskWholeNumber(GameObject& object, const Word::Extra& extra, Transform*&) {
    const AskedField asked(object, extra.text);
    if (!asked.IsOneOf({TypeKind::Byte, TypeKind::SByte, TypeKind::Int16, TypeKind::UInt16, TypeKind::Int32,
                        TypeKind::UInt32, TypeKind::Int64, TypeKind::UInt64, TypeKind::Enumeration}))
        return {};
    return asked.Read().As<int32_t>();
}

// These words get their field from the fifth word of the line, so the fourth must be there even
// where it isn't read: in "target _bool is x Zone+isBlocker", x only holds the place.
const Word fieldWords[] = {
    Word("_string", Word::Kind::Text,
         [](GameObject& object, const Word::Extra& extra, Transform*&) -> Word::Answer {
             const AskedField asked(object, extra.text);
             if (!asked.field || asked.IsOneOf({TypeKind::List, TypeKind::Record})) return {};
             return GetValueText(asked.Read());
         }),
    Word("_bool", Word::Kind::Boolean,
         [](GameObject& object, const Word::Extra& extra, Transform*&) -> Word::Answer {
             const AskedField asked(object, extra.text);
             if (!asked.IsOneOf({TypeKind::Boolean})) return {};
             return asked.Read().As<bool>();
         }),
    Word("_int", Word::Kind::Integer, AskWholeNumber),
    Word("_enum", Word::Kind::Integer, AskWholeNumber),
    Word("_float", Word::Kind::Float,
         [](GameObject& object, const Word::Extra& extra, Transform*&) -> Word::Answer {
             const AskedField asked(object, extra.text);
             if (!asked.IsOneOf({TypeKind::Single, TypeKind::Double})) return {};
             return asked.Read().As<float>();
         }),
    Word("_array_length", Word::Kind::Integer,
         [](GameObject& object, const Word::Extra& extra, Transform*&) -> Word::Answer {
             const AskedField asked(object, extra.text);
             if (!asked.IsOneOf({TypeKind::List})) return {};
             // Elements that can't be counted give a length of 0, which still is an answer and can
             // be compared.
             return static_cast<int32_t>(CountElements(*asked.field, *asked.owner).value_or(0));
         }),
};

}  // namespace
}  // namespace Framework::Actions
