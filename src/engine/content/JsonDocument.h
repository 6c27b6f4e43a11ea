#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

/// One value of a parsed file. Its members and elements follow in their order: `for (const JsonNode& child : node)`.
class JsonNode {
public:
    enum Kind : uint8_t { Null, Boolean, Integer, Fraction, Text, List, Object };

    Kind kind = Null;
    std::string_view key;  // empty for an element of a list
    std::string_view text;
    int64_t integer = 0;  // also 0 or 1 for a Boolean
    double number = 0;    // also set for an Integer

    bool IsNumber() const { return kind == Integer || kind == Fraction; }
    int GetCount() const { return _count; }
    /// The member of that name, or none.
    const JsonNode* Find(std::string_view name) const;
    const JsonNode* GetParent() const { return _parent < 0 ? nullptr : this + (_parent - _index); }
    /// The way to it from the top, as people read it: `objects[2] (stove).Stove.heat`.
    std::string GetPath() const;

    class Iterator {
    public:
        explicit Iterator(const JsonNode* node) : _node(node) {}
        const JsonNode& operator*() const { return *_node; }
        Iterator& operator++() {
            _node = _node->_next ? _node + _node->_next : nullptr;
            return *this;
        }
        bool operator!=(const Iterator& other) const { return _node != other._node; }

    private:
        const JsonNode* _node;
    };
    // A node's first child stands right behind it.
    Iterator begin() const { return Iterator(_count ? this + 1 : nullptr); }
    Iterator end() const { return Iterator(nullptr); }

private:
    friend class JsonDocument;
    friend class JsonReader;
    int32_t _index = 0, _parent = -1;
    int32_t _next = 0;  // distance to the next sibling, 0 for the last one
    int32_t _count = 0;
};

/// A parsed file whose values lie side by side in memory: made for reading once, from front to back. Comments with //
/// are allowed.
class JsonDocument {
public:
    /// On a damaged text the document is empty and `error` says where it breaks off.
    explicit JsonDocument(std::string_view text);
    JsonDocument(const JsonDocument&) = delete;
    JsonDocument& operator=(const JsonDocument&) = delete;

    bool IsValid() const { return error.empty(); }
    const JsonNode& GetRoot() const { return _nodes.front(); }
    std::string error;

private:
    friend class JsonReader;
    std::vector<JsonNode> _nodes;
    std::string _texts;
};

}  // namespace Engine
