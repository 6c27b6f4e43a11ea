#include "engine/tween/RestValues.h"

#include "engine/core/Object.h"

namespace Engine {

Vector3 RestValues::GetHome(Key key, Vector3 current) const {
    const auto place = _places.find(key);
    return place != _places.end() && place->second.leftAt == current ? place->second.home : current;
}

void RestValues::Remember(Key key, Vector3 home, Vector3 leftAt) {
    _places.insert_or_assign(key, Place{home, leftAt});
    if (_places.size() < _tidyAt) return;
    std::erase_if(_places, [](const auto& place) { return !Object::IsAlive(place.first.objectId); });
    _tidyAt = std::max<size_t>(64, _places.size() * 2);
}

}  // namespace Engine
