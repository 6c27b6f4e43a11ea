/*
 * Decides whether written conditions such as "target name is cup" hold, and reads them from
 * content. ParseCondition turns a line into a ConditionLine once and caches it; Check picks the
 * source or target object, lets the word's reader ask it, and CompareAnswer passes the answer to
 * the comparison that fits its type. A Module holds if all its lines hold, a Block if one of its
 * modules does. While content is read, FindMistake parses each line outside the cache and
 * describes what it lacks, using the same ConditionLine rules as the check.
 */
#include "rules/conditions/RawConditions.h"

#include <charconv>
#include <numeric>
#include <unordered_map>

#include "engine/core/Text.h"
#include "engine/math/Numbers.h"
#include "engine/reflection/Members.h"
#include "framework/core/Debug.h"

namespace Framework::Actions {
namespace {

using Kind = ConditionWord::Kind;

// print is accepted in all three lists, but no comparison function knows it, so a line with it
// doesn't hold.
constexpr std::array<std::string_view, 6> kTextComparisons{"is", "is_not", "has", "contains", "has_not", "print"};
constexpr std::array<std::string_view, 5> kNumberComparisons{"==", "!=", "<", ">", "print"};
constexpr std::array<std::string_view, 3> kFlagComparisons{"is", "is_not", "print"};

std::span<const std::string_view> ComparisonsOf(Kind kind) {
    switch (kind) {
        case Kind::Text:
            return kTextComparisons;
        case Kind::Integer:
        case Kind::Float:
        case Kind::Color:
            return kNumberComparisons;
        // Enumerations land here too: their value is a number, but it is compared with is or
        // is_not.
        default:
            return kFlagComparisons;
    }
}

template <class Number>
bool ReadConditionNumber(std::string_view text, Number& number) {
    const auto end = text.data() + text.size();
    // The whole text has to be a number: 12 passes, 12x and an empty text don't.
    const auto [stop, error] = std::from_chars(text.data(), end, number);
    return error == std::errc() && stop == end;
}

/// One line, taken apart.
struct ConditionLine {
    bool isEmpty = true;
    bool asksSource = false;
    const ConditionWord::Entry* word = nullptr;
    std::string comparison, value, last;
    ConditionWord::Extra extra;
    int32_t integer = 0;
    float number = 0;
    // What it lacks; none where it can be compared.
    enum { Nothing, Words, Word, Comparison, Integer, Number } missing = Nothing;
    std::string property;

    explicit ConditionLine(const std::string& text);
    // extra.text is a view of last, so a copied line would look into the string of the original.
    ConditionLine(const ConditionLine&) = delete;

private:
    bool ReadsValue() const { return word->kind != Kind::Boolean && word->kind != Kind::Presence; }
};

ConditionLine::ConditionLine(const std::string& text) : isEmpty(text.empty()) {
    if (isEmpty) return;
    std::vector<std::string> words;
    for (size_t start = 0, end = 0; end != std::string::npos; start = end + 1) {
        // Each single space divides, so two in a row give an empty word and shift those after
        // them. At the last word end is npos, and substr takes the rest.
        end = text.find(' ', start);
        words.push_back(text.substr(start, end - start));
    }
    const size_t count = words.size();
    // Missing words become empty and those after the fifth are dropped; count still has the number
    // written.
    words.resize(5);
    asksSource = ToLower(words[0]) == "source";
    property = ToLower(words[1]);
    comparison = ToLower(words[2]);
    value = words[3];
    last = words[4];
    extra.text = last;
    // For 12x the reading has already stored 12 when it fails, so the index is put back to 0.
    if (!ReadConditionNumber(last, extra.index)) extra.index = 0;

    word = ConditionWord::Find(property);
    // An unknown word has no kind, so it gets an empty list, and the tests below make sure of the
    // word before they use its kind. "target is_socket is" is complete with three words, while
    // "target name is" lacks its value.
    const auto comparisons = word ? ComparisonsOf(word->kind) : std::span<const std::string_view>();
    // Where the value isn't read, the line may do without it.
    if (count < 3 || (count < 4 && word && ReadsValue()))
        missing = Words;
    else if (!word)
        missing = Word;
    else if (std::find(comparisons.begin(), comparisons.end(), comparison) == comparisons.end())
        missing = Comparison;
    else if ((word->kind == Kind::Integer || word->kind == Kind::Enumeration) && !ReadConditionNumber(value, integer))
        missing = Integer;
    else if (word->kind == Kind::Float && !ReadConditionNumber(value, number))
        missing = Number;
}

/// Lines are taken apart once. There are as many as content and saves have.
const ConditionLine& ParseCondition(const std::string& text) {
    // References into an unordered_map survive later insertions, so a returned line stays usable
    // while others are added. The word is looked up only when the line is built: a line parsed
    // before its word was added keeps failing.
    static std::unordered_map<std::string, ConditionLine> lines;
    const auto found = lines.find(text);
    return found != lines.end() ? found->second : lines.try_emplace(text, text).first->second;
}

// The type that the answer holds picks the comparison. An empty answer reaches the end and fails,
// whatever the comparison, is_not included.
bool CompareAnswer(const ConditionWord::Answer& answer, const ConditionLine& line) {
    const std::string& comparison = line.comparison;
    if (const auto* text = std::get_if<std::string>(&answer))
        return RawConditions::CompareString(*text, line.value, comparison);
    // One fitting text is enough, for is_not too: with the tags cup and plate, "is_not cup" holds
    // because of plate. An empty list fails.
    if (const auto* texts = std::get_if<std::vector<std::string>>(&answer))
        return std::any_of(texts->begin(), texts->end(), [&](const std::string& text) {
            return RawConditions::CompareString(text, line.value, comparison);
        });
    if (const auto* flag = std::get_if<bool>(&answer)) return RawConditions::CompareBool(*flag, comparison);
    if (const auto* number = std::get_if<float>(&answer))
        return RawConditions::CompareFloat(*number, line.number, comparison);
    if (const auto* color = std::get_if<Color>(&answer))
        return RawConditions::CompareColor(*color, line.value, comparison);
    if (const auto* number = std::get_if<int32_t>(&answer))
        return line.word->kind == Kind::Enumeration
                   ? RawConditions::CompareIntWithStringClauses(*number, line.integer, comparison)
                   : RawConditions::CompareInt(*number, line.integer, comparison);
    return false;
}

}  // namespace

// Comparisons --------------------------------------------------------------------------------------------------------

bool RawConditions::CompareString(std::string_view text, std::string_view value, std::string_view comparison) {
    if (comparison == "is") return text == value;
    if (comparison == "is_not") return text != value;
    if (comparison == "has" || comparison == "contains") return ContainsIgnoringCase(text, value);
    if (comparison == "has_not") return !ContainsIgnoringCase(text, value);
    return false;
}

bool RawConditions::CompareInt(int32_t number, int32_t value, std::string_view comparison) {
    if (comparison == "==") return number == value;
    if (comparison == "!=") return number != value;
    if (comparison == "<") return number < value;
    if (comparison == ">") return number > value;
    return false;
}

bool RawConditions::CompareFloat(float number, float value, std::string_view comparison) {
    if (comparison == "==") return ApproximatelyEqual(number, value);
    if (comparison == "!=") return !ApproximatelyEqual(number, value);
    if (comparison == "<") return number < value;
    if (comparison == ">") return number > value;
    return false;
}

bool RawConditions::CompareColor(Color color, std::string_view value, std::string_view comparison) {
    for (float channel : {color.r, color.g, color.b, color.a}) {
        // Channels are read in the order r, g, b, a, divided by commas. Those left out or
        // unreadable count as 0: "1,0.5" asks for 1, 0.5, 0 and 0.
        const size_t comma = std::min(value.find(','), value.size());
        float wanted = 0;
        if (!ReadConditionNumber(value.substr(0, comma), wanted)) wanted = 0;
        if (!CompareFloat(RoundToDecimals(channel), wanted, comparison)) return false;
        value.remove_prefix(std::min(comma + 1, value.size()));
    }
    return true;
}

bool RawConditions::CompareBool(bool flag, std::string_view comparison) {
    return (comparison == "is" && flag) || (comparison == "is_not" && !flag);
}

bool RawConditions::CompareIntWithStringClauses(int32_t number, int32_t value, std::string_view comparison) {
    return CompareBool(number == value, comparison);
}

// Lines --------------------------------------------------------------------------------------------------------------

bool RawConditions::Check(GameObject* source, GameObject* target, const std::string& condition, Transform*& result) {
    result = nullptr;
    const ConditionLine& line = ParseCondition(condition);
    if (line.isEmpty) return true;
    GameObject* chosen = line.asksSource ? source : target;
    if (!chosen) return false;
    // The object itself is the result until the reader finds a component and puts in its
    // transform.
    result = &chosen->GetTransform();
    // missing is tested first, since word can be null when it is set.
    return !line.missing && CompareAnswer(line.word->reader(*chosen, line.extra, result), line);
}

bool RawConditions::Check(GameObject* source, GameObject* target, const std::string& condition) {
    Transform* result;
    return Check(source, target, condition, result);
}

void RawConditions::Module::AddConditions(const std::vector<std::string>& more) {
    conditions.insert(conditions.end(), more.begin(), more.end());
}

bool RawConditions::Module::Check(GameObject* source, GameObject* target, Transform*& result) const {
    result = nullptr;
    // Stops at the first line that fails. Each line sets result anew, so it ends up with that of
    // the last line checked; an empty line at the end leaves null.
    return std::all_of(conditions.begin(), conditions.end(), [&](const std::string& condition) {
        return RawConditions::Check(source, target, condition, result);
    });
}

bool RawConditions::Module::Check(GameObject* source, GameObject* target) const {
    Transform* result;
    return Check(source, target, result);
}

bool RawConditions::Block::Check(GameObject* source, GameObject* target, Transform*& result) const {
    result = nullptr;
    // Modules are tried in order up to the first that holds, and result is the one it left. With
    // no modules there is nothing to fulfil, and the block holds.
    return modules.empty() || std::any_of(modules.begin(), modules.end(),
                                          [&](const Module& module) { return module.Check(source, target, result); });
}

bool RawConditions::Block::Check(GameObject* source, GameObject* target) const {
    Transform* result;
    return Check(source, target, result);
}

// Content ------------------------------------------------------------------------------------------------------------

namespace {

/// How many letters have to be changed, added or left out to come from one word to the other.
size_t CountTypos(std::string_view a, std::string_view b) {
    // row[j] is the distance from the letters of a read so far to the first j of b; diagonal keeps
    // the value that the step before overwrote. From cap to cup the last row is 3, 2, 2, 1, so the
    // answer is 1.
    std::vector<size_t> row(b.size() + 1);
    std::iota(row.begin(), row.end(), 0);
    for (size_t i = 1; i <= a.size(); ++i) {
        size_t diagonal = std::exchange(row[0], i);
        for (size_t j = 1; j <= b.size(); ++j)
            diagonal = std::exchange(row[j], std::min({row[j] + 1, row[j - 1] + 1, diagonal + (a[i - 1] != b[j - 1])}));
    }
    return row.back();
}

std::string FindSimilarWord(const std::string& word) {
    const std::vector<std::string> words = ConditionWord::All();
    const auto nearest = std::min_element(words.begin(), words.end(), [&](const std::string& a, const std::string& b) {
        return CountTypos(word, a) < CountTypos(word, b);
    });
    // Longer words may have more typos: 4 letters allow 2, 10 letters allow 4. Beyond that there
    // is no suggestion.
    return nearest != words.end() && CountTypos(word, *nearest) <= 1 + word.size() / 3 ? *nearest : "";
}

/// Reads the lines of one module, and reports those that say nothing.
bool ReadConditionLines(const JsonNode& node, const FieldReader& reader, std::vector<std::string>& lines) {
    const auto add = [&](const JsonNode& line) {
        if (line.kind != JsonNode::Text) return reader.Report(line, "A condition is a text");
        const std::string text(line.text);
        const std::string mistake = RawConditions::FindMistake(text);
        if (!mistake.empty()) reader.Report(line, "\"" + text + "\": " + mistake);
        // A line that lacks something is reported but kept. It fails at each check, and so does
        // its module; dropping it would make the module easier to pass.
        lines.push_back(text);
    };
    lines.clear();
    if (node.kind == JsonNode::List)
        for (const JsonNode& line : node) add(line);
    else
        add(node);
    return true;
}

}  // namespace

std::string RawConditions::FindMistake(const std::string& condition) {
    const ConditionLine line(condition);
    switch (line.missing) {
        case ConditionLine::Nothing:
            break;
        case ConditionLine::Words:
            return "a condition is written as in \"target name is cup\": who, what, how to compare, and a value";
        case ConditionLine::Word: {
            const std::string similar = FindSimilarWord(line.property);
            return "nothing can be asked with \"" + line.property + "\"" +
                   (similar.empty() ? "" : "; did you mean \"" + similar + "\"?");
        }
        case ConditionLine::Comparison: {
            std::string all;
            for (std::string_view comparison : ComparisonsOf(line.word->kind))
                if (comparison != "print") all += (all.empty() ? "" : ", ") + std::string(comparison);
            return "\"" + line.property + "\" is compared with one of: " + all;
        }
        case ConditionLine::Integer:
            return "\"" + line.property + "\" is compared with a whole number";
        case ConditionLine::Number:
            return "\"" + line.property + "\" is compared with a number";
    }
    // Words of this kind name their field in the fifth word, which the parsing itself doesn't
    // test.
    if (!line.isEmpty && line.property.starts_with("_")) {
        const size_t plus = line.last.rfind('+');
        const Type* type = Type::Find(line.last.substr(0, plus));
        if (plus == std::string::npos || !type || !type->Is(TypeOf<Component>()) ||
            !FindPublicField(*type, line.last.substr(plus + 1)))
            return "\"" + line.property +
                   "\" needs a component and one of its fields at the end, as in \"target _bool is x Zone+isBlocker\"";
    }
    return {};
}

bool RawConditions::Module::ReadContent(const JsonNode& node, FieldReader& reader) {
    // Takes an object with conditions, a list of lines or one line alone. An object without
    // conditions leaves the module as it was.
    const JsonNode* lines = node.kind == JsonNode::Object ? node.Find("conditions") : &node;
    return !lines || ReadConditionLines(*lines, reader, conditions);
}

bool RawConditions::Block::ReadContent(const JsonNode& node, FieldReader& reader) {
    const JsonNode* list = node.kind == JsonNode::Object ? node.Find("modules") : &node;
    modules.clear();
    if (!list) return true;
    // The first entry decides. ["a", "b"] is one module in which both must hold, [["a"], ["b"]]
    // are two of which one is enough. An empty list gives one module without lines, which holds.
    const bool hasAlternatives =
        list->kind == JsonNode::List && list->GetCount() > 0 && (*list->begin()).kind != JsonNode::Text;
    if (!hasAlternatives) return modules.emplace_back().ReadContent(*list, reader);
    for (const JsonNode& alternative : *list) modules.emplace_back().ReadContent(alternative, reader);
    return true;
}

}  // namespace Framework::Actions
