#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/Marks.h"

namespace Services {

/// One of several pictures that a device happened to show.
struct ABCustomization {
    /// Of the property, the chosen value, and its place among all.
    std::string Name, Option;
    int OptionIndex = 0;
    /// Reports name this one.
    bool IsMainAB = false;
};
/// The same with the path of what showed it.
struct RECORD FullABCustomization {
    std::string Path, Key, Value;
    int32_t ValueIndex = 0;
    bool IsMainAB = false;
};

/// Names the place in the app where another app was shown: a view, and the element inside it.
struct Customizer {
    std::string Name;
    std::vector<ABCustomization> Customizations;
    /// There is one at most.
    std::shared_ptr<const Customizer> Children;

    /// "verticalbanner.element"
    std::string FullPath() const { return Children ? Name + "." + Children->FullPath() : Name; }
    /// Its own choices, then those further inside.
    std::vector<FullABCustomization> GetFullCustomizations(const std::string& parent = {}) const {
        const std::string path = parent.empty() ? Name : parent + "." + Name;
        std::vector<FullABCustomization> all;
        for (const ABCustomization& own : Customizations)
            all.push_back({path, own.Name, own.Option, own.OptionIndex, own.IsMainAB});
        if (!Children) return all;
        for (FullABCustomization& inner : Children->GetFullCustomizations(path)) all.push_back(std::move(inner));
        return all;
    }
};

}  // namespace Services
