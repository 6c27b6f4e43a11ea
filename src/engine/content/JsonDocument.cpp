#include "engine/content/JsonDocument.h"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace Engine {

/// Turns what the parser reports into nodes.
class JsonReader {
public:
    using Json = nlohmann::json;

    JsonReader(JsonDocument& document, std::string_view text) : _document(document), _text(text) {}

    bool null() {
        Add(JsonNode::Null);
        return true;
    }
    bool boolean(bool value) {
        Add(JsonNode::Boolean).integer = value;
        return true;
    }
    bool number_integer(int64_t value) {
        JsonNode& node = Add(JsonNode::Integer);
        node.integer = value;
        node.number = static_cast<double>(value);
        return true;
    }
    bool number_unsigned(uint64_t value) {
        if (value > INT64_MAX) return number_float(static_cast<double>(value), {});
        return number_integer(static_cast<int64_t>(value));
    }
    bool number_float(double value, const std::string&) {
        Add(JsonNode::Fraction).number = value;
        return true;
    }
    bool string(const std::string& value) {
        Add(JsonNode::Text).text = Keep(value);
        return true;
    }
    bool binary(const Json::binary_t&) { return false; }
    bool key(const std::string& name) {
        _key = Keep(name);
        return true;
    }
    bool start_object(size_t) { return Open(JsonNode::Object); }
    bool start_array(size_t) { return Open(JsonNode::List); }
    bool end_object() { return Close(); }
    bool end_array() { return Close(); }
    bool parse_error(size_t position, const std::string&, const Json::exception&) {
        const std::string_view read = _text.substr(0, position);
        if (position >= _text.size()) {
            _document.error = "it ends too early: a bracket or quotation mark is never closed";
            return false;
        }
        const auto line = 1 + std::count(read.begin(), read.end(), '\n');
        _document.error = "line " + std::to_string(line) + ": something is wrong before \"" +
                          std::string(read.substr(std::max<size_t>(position, 1) - 1)) +
                          "\"; is a comma missing, or one too many?";
        return false;
    }

private:
    /// The texts of a file are never longer than the file, so the room for them never moves.
    std::string_view Keep(const std::string& text) {
        const size_t start = _document._texts.size();
        _document._texts += text;
        return std::string_view(_document._texts).substr(start);
    }

    JsonNode& Add(JsonNode::Kind kind) {
        const auto index = static_cast<int32_t>(_document._nodes.size());
        JsonNode& node = _document._nodes.emplace_back();
        node.kind = kind;
        node.key = std::exchange(_key, {});
        node._index = index;
        if (!_open.empty()) {
            Opened& parent = _open.back();
            node._parent = parent.index;
            ++_document._nodes[parent.index]._count;
            if (parent.last >= 0) _document._nodes[parent.last]._next = index - parent.last;
            parent.last = index;
        }
        return node;
    }
    bool Open(JsonNode::Kind kind) {
        const int32_t index = Add(kind)._index;
        _open.push_back({index, -1});
        return true;
    }
    bool Close() {
        _open.pop_back();
        return true;
    }

    struct Opened {
        int32_t index;
        int32_t last;  // its latest child
    };
    JsonDocument& _document;
    std::string_view _text;
    std::vector<Opened> _open;
    std::string_view _key;
};

JsonDocument::JsonDocument(std::string_view text) {
    _texts.reserve(text.size());
    _nodes.reserve(text.size() / 8 + 1);
    JsonReader reader(*this, text);
    const bool strict = true, ignoreComments = true;
    if (!nlohmann::json::sax_parse(text.begin(), text.end(), &reader, nlohmann::json::input_format_t::json, strict,
                                   ignoreComments)) {
        if (error.empty()) error = "it can't be read";
        _nodes.assign(1, {});
    }
}

const JsonNode* JsonNode::Find(std::string_view name) const {
    if (kind == Object)
        for (const JsonNode& child : *this)
            if (child.key == name) return &child;
    return nullptr;
}

std::string JsonNode::GetPath() const {
    const JsonNode* parent = GetParent();
    if (!parent) return "";
    std::string path = parent->GetPath();
    if (parent->kind == List) {
        int number = 0;
        for (const JsonNode& sibling : *parent) {
            if (&sibling == this) break;
            ++number;
        }
        path += "[" + std::to_string(number) + "]";
        const JsonNode* name = Find("name");
        if (!name) name = Find("template");
        if (name && name->kind == Text) path += " (" + std::string(name->text) + ")";
        return path;
    }
    return path.empty() ? std::string(key) : path + "." + std::string(key);
}

}  // namespace Engine
