#pragma once

#include "online/games/DynamicProperties.h"

namespace Services {

/// The settings without which a view has nothing to show of a group.
class RequiredPropertiesList {
public:
    void AddUntyped(std::string key) { Add<DynamicProperty>(std::move(key)); }
    template <class T>
    void Add(std::string key) {
        const auto isIn = [](const IDynamicProperties& group, const std::string& wanted) {
            return TryGetProperty<T>(group, wanted) != nullptr;
        };
        _properties.push_back({std::move(key), isIn});
    }

    /// Tells the first one that is missing, or of another kind.
    bool HaveRequiredProperties(const IDynamicProperties& group, std::string& missing) const {
        missing.clear();
        for (const Property& property : _properties) {
            if (property.isIn(group, property.key)) continue;
            missing = property.key;
            return false;
        }
        return true;
    }

private:
    struct Property {
        std::string key;
        bool (*isIn)(const IDynamicProperties& group, const std::string& key);
    };
    std::vector<Property> _properties;
};

}  // namespace Services
