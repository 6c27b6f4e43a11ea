#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/core/GameObject.h"
#include "engine/math/Color.h"
#include "framework/Namespaces.h"

namespace Framework::Actions {

/// Where the component stands that a condition asks about.
enum class ConditionSearch {
    Object,            // on the object itself
    ObjectAndParents,  // there, or the nearest one above
    ObjectAndChildren  // there, or the first one below
};

/// One word of the language in which designers write conditions, such as "food_cooked". The owner of a component adds
/// the words that ask about it, in the component's source file:
///
///     static const ConditionWord foodFull("food_full", [](const FoodItem& food) { return food.IsFull(); });
///     static const ConditionWord isFood = ConditionWord::Presence<FoodItem>("is_fooditem");
///
/// The question takes the component, or the object itself, and maybe the index that the line ends with. What it answers
/// decides how it is compared: bool, int32_t, float, Color, a text, a list of texts of which any may fit, or an
/// enumeration, which is compared by its number. Where the object has no such component, the line doesn't hold; nor
/// where an optional answer is missing.
class ConditionWord {
public:
    /// How answers are compared; see `RawConditions`.
    enum class Kind { Text, Integer, Float, Color, Boolean, Presence, Enumeration };

    /// What a line adds to its question.
    struct Extra {
        std::string_view text;  // its fifth word
        int32_t index = 0;      // the same as a number
    };
    using Answer = std::variant<std::monostate, bool, int32_t, float, Color, std::string, std::vector<std::string>>;
    /// Sets the transform to that of the component that was found.
    using Reader = std::function<Answer(GameObject& object, const Extra& extra, Transform*& found)>;

    template <class Question>
    ConditionWord(std::string_view word, Question question, ConditionSearch search = ConditionSearch::Object)
        : ConditionWord(word, KindOf<std::decay_t<typename Asked<Question>::Result>>(),
                        Asked<Question>::MakeReader(std::move(question), search)) {}
    ConditionWord(std::string_view word, Kind kind, Reader reader);

    /// Asks only whether there is such a component.
    template <class T>
    static ConditionWord Presence(std::string_view word, ConditionSearch search = ConditionSearch::Object) {
        return ConditionWord(word, Kind::Presence, [search](GameObject& object, const Extra&, Transform*& found) {
            return Answer(Find<T>(object, search, found) != nullptr);
        });
    }

    /// The component where the search says, and its transform; that of the object itself where there is none.
    template <class T>
    static T* Find(GameObject& object, ConditionSearch search, Transform*& found) {
        const Type& type = TypeOf<T>();
        Component* component = object.FindComponent(type);
        if (!component && search == ConditionSearch::ObjectAndParents) component = object.FindComponentInParent(type);
        if (!component && search == ConditionSearch::ObjectAndChildren)
            component = object.FindComponentInChildren(type);
        if (!component) return nullptr;
        found = &component->GetTransform();
        return GameObject::Convert<T>(component);
    }

    struct Entry {
        Kind kind;
        Reader reader;
    };
    /// None for a word that nobody has added.
    static const Entry* Find(std::string_view word);
    /// All words, for those who look for one.
    static std::vector<std::string> All();

private:
    template <class Result>
    static constexpr Kind KindOf() {
        if constexpr (requires { typename Result::value_type; } && !std::is_same_v<Result, std::string> &&
                      !std::is_same_v<Result, std::string_view>)
            return KindOf<typename Result::value_type>();
        else if constexpr (std::is_same_v<Result, bool>)
            return Kind::Boolean;
        else if constexpr (std::is_enum_v<Result>)
            return Kind::Enumeration;
        else if constexpr (std::is_integral_v<Result>)
            return Kind::Integer;
        else if constexpr (std::is_same_v<Result, float>)
            return Kind::Float;
        else if constexpr (std::is_same_v<Result, Color>)
            return Kind::Color;
        else
            return Kind::Text;
    }
    template <class Result>
    static Answer ToAnswer(const Result& result) {
        if constexpr (requires { result.has_value(); })
            return result ? ToAnswer(*result) : Answer();
        else if constexpr (std::is_enum_v<Result> || (std::is_integral_v<Result> && !std::is_same_v<Result, bool>))
            return static_cast<int32_t>(result);
        else if constexpr (std::is_convertible_v<const Result&, std::string_view>)
            return std::string(result);
        else
            return result;
    }

    template <class Question>
    struct Asked : Asked<decltype(&Question::operator())> {};
    template <class Type, class Owner, class... Index>
    struct AskedOf {
        using Result = Type;
        template <class Question>
        static Reader MakeReader(Question question, ConditionSearch search) {
            return [question, search](GameObject& object, const Extra& extra, Transform*& found) -> Answer {
                if constexpr (std::is_same_v<Owner, GameObject>) {
                    return ToAnswer(std::invoke(question, object));
                } else {
                    Owner* owner = ConditionWord::Find<Owner>(object, search, found);
                    if (!owner) return {};
                    if constexpr (sizeof...(Index) > 0)
                        return ToAnswer(std::invoke(question, *owner, extra.index));
                    else
                        return ToAnswer(std::invoke(question, *owner));
                }
            };
        }
    };
    template <class Type, class Question, class Owner, class... Index>
    struct Asked<Type (Question::*)(Owner&, Index...) const> : AskedOf<Type, std::remove_const_t<Owner>, Index...> {};
};

}  // namespace Framework::Actions
