#pragma once

#include <string>
#include <vector>

#include "engine/core/World.h"
#include "framework/Namespaces.h"

// Records from a server carry open sets of properties, so that menus and links can be steered from afar. Some offer
// several values, of which each device sees one.

namespace Services {

using namespace Framework;

struct RECORD DynamicProperty {
    std::string Key;
    virtual ~DynamicProperty() = default;
};

struct RECORD BooleanDynamicProperty : DynamicProperty {
    bool Value = false;
};
/// One with a key in braces, such as "{IOS_APP_ID}", fills a gap in links.
struct RECORD StringDynamicProperty : DynamicProperty {
    std::string Value;
};
/// The key of a picture among the files of the server.
struct RECORD TextureAssetDynamicProperty : DynamicProperty {
    std::string Value;
};

/// Several values, each with a weight that says how many devices see it.
struct RECORD ABPropertyBase : DynamicProperty {
    /// From 0 to 1: keeps one device from always getting the first of everything. By chance, unless the server says
    /// what it is.
    double Offset = DrawOffset();

    void OnBeforeSerialize() {
        if (Offset == 0) Offset = DrawOffset();
    }

private:
    static double DrawOffset();
};
struct RECORD ABBooleanDynamicProperty : ABPropertyBase {
    struct RECORD Entry {
        int32_t Weight = 0;
        bool Value = false;
    };
    std::vector<Entry> Values;
};
struct RECORD ABStringDynamicProperty : ABPropertyBase {
    struct RECORD Entry {
        int32_t Weight = 0;
        std::string Value;
    };
    std::vector<Entry> Values;
};
struct RECORD ABTextureAssetDynamicProperty : ABPropertyBase {
    struct RECORD Entry {
        int32_t Weight = 0;
        std::string Value;
    };
    std::vector<Entry> Values;

    /// What a device sees that has this number from 0 to 1, and its place. None, and -1, where there are no values.
    std::pair<const Entry*, int> GetEntry(double percent) const;
};

class IDynamicProperties {
public:
    virtual ~IDynamicProperties() = default;
    /// All of them: texts, switches, pictures, then those with several values in the same order. They live as long as
    /// their holder stays as it is.
    virtual std::vector<const DynamicProperty*> GetOptions() const = 0;
};

struct RECORD HaveDynamicProperties : IDynamicProperties {
    std::vector<BooleanDynamicProperty> BooleanOptions;
    std::vector<TextureAssetDynamicProperty> AssetOptions;
    std::vector<StringDynamicProperty> StringOptions;
    std::vector<ABBooleanDynamicProperty> ABBooleanOptions;
    std::vector<ABTextureAssetDynamicProperty> ABAssetOptions;
    std::vector<ABStringDynamicProperty> ABStringOptions;

    std::vector<const DynamicProperty*> GetOptions() const override;
};

/// The first property with exactly that key, or none. With a kind, others of that key are passed over.
template <class T = DynamicProperty>
const T* TryGetProperty(const IDynamicProperties& properties, std::string_view key) {
    for (const DynamicProperty* property : properties.GetOptions()) {
        const T* wanted = property->Key == key ? dynamic_cast<const T*>(property) : nullptr;
        if (wanted) return wanted;
    }
    return nullptr;
}
/// Whether there is a switch of that name, and it is on.
bool IsSwitchedOn(const IDynamicProperties& properties, std::string_view key);

/// Shuffles the list where the switch is on.
template <class T>
void CheckRandomize(const IDynamicProperties& properties, std::vector<T>& list, std::string_view propertyKey) {
    if (!IsSwitchedOn(properties, propertyKey)) return;
    const int count = static_cast<int>(list.size());
    for (int i = 0; i < count; ++i) std::swap(list[i], list[World::Get().random.Integer(0, count)]);
}
/// Brings those to the front that should be first, in their order, where the switch is on.
template <class T, class Test>
void CheckOrder(const IDynamicProperties& properties, std::vector<T>& list, std::string_view orderProperty,
                const Test& shouldBeFirst) {
    if (!IsSwitchedOn(properties, orderProperty)) return;
    for (auto place = list.begin(); place != list.end(); ++place) {
        const auto next = std::find_if(place, list.end(), shouldBeFirst);
        if (next == list.end()) return;
        std::iter_swap(place, next);
    }
}

}  // namespace Services
