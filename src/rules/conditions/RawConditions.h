#pragma once

#include "engine/content/FieldReader.h"
#include "rules/conditions/ConditionWord.h"

namespace Framework::Actions {

/// The language in which designers say when something happens. A line asks one thing of one of two objects:
///
///     target socket_tag is PLATE         source dataholder_int > 3 0
///
/// The source is usually the object that asks, the target the one that it has met. Then come a `ConditionWord`, how to
/// compare, a value, and for some words one more: the place in a value holder, or "Class+field" for the words that
/// begin with "_". content/scenes/README.md explains it to designers. A line that can't be read is reported when
/// content is loaded; later it just doesn't hold.
class RawConditions {
public:
    /// Lines that must all hold. None at all hold too.
    struct RECORD Module {
        std::vector<std::string> conditions;

        Module() = default;
        explicit Module(std::vector<std::string> conditions) : conditions(std::move(conditions)) {}
        explicit Module(std::string condition) : conditions{std::move(condition)} {}
        void AddConditions(const std::vector<std::string>& more);

        /// `result` becomes whom the last line was about: see `RawConditions::Check`.
        bool Check(GameObject* source, GameObject* target, Transform*& result) const;
        bool Check(GameObject* source, GameObject* target) const;
        /// In content also a single line, or a list of them.
        bool ReadContent(const JsonNode& node, FieldReader& reader);
    };

    /// Alternatives, of which one must hold. Without any it holds too. Components keep one for each thing they decide.
    struct RECORD Block {
        std::vector<Module> modules;

        Block() = default;
        explicit Block(std::vector<Module> modules) : modules(std::move(modules)) {}
        explicit Block(std::vector<std::string> conditions) : modules{Module(std::move(conditions))} {}

        bool IsEmpty() const { return modules.empty(); }
        /// `result` becomes that of the alternative that holds, and means nothing where none does.
        bool Check(GameObject* source, GameObject* target, Transform*& result) const;
        bool Check(GameObject* source, GameObject* target) const;
        /// In content also a line or a list of lines that must all hold. Alternatives are lists inside the list.
        bool ReadContent(const JsonNode& node, FieldReader& reader);
    };

    /// Whether one line holds. `result` becomes the transform on which its answer was found: the object's own, or that
    /// of the component above or below it that the word looks for. None for an empty line, which always holds.
    static bool Check(GameObject* source, GameObject* target, const std::string& condition, Transform*& result);
    static bool Check(GameObject* source, GameObject* target, const std::string& condition);

    /// What is wrong with a line, and what would be right. Empty where it can be read.
    static std::string FindMistake(const std::string& condition);

    // The comparisons. An operator that they don't know gives no.

    static bool CompareString(std::string_view text, std::string_view value, std::string_view comparison);
    static bool CompareInt(int32_t number, int32_t value, std::string_view comparison);
    static bool CompareFloat(float number, float value, std::string_view comparison);
    /// The value is "red,green,blue,alpha", from 0 to 1; what is missing counts as 0. With "!=" all four must differ.
    static bool CompareColor(Color color, std::string_view value, std::string_view comparison);
    static bool CompareBool(bool flag, std::string_view comparison);
    static bool CompareObject(const Object* object, std::string_view comparison) {
        return CompareBool(object != nullptr, comparison);
    }
    static bool CompareIntWithStringClauses(int32_t number, int32_t value, std::string_view comparison);
};

}  // namespace Framework::Actions
