#pragma once

#include "engine/graphics/SortingGroup.h"
#include "parts/ParticleSystemEntity.h"

namespace Framework::Custom {

class LiquidItem;

/// Lets a stream of particles run into a container, behind the liquid there, and brings it back to where it belongs.
/// Whoever owns the stream keeps one of these, and puts the stream back when it comes to rest.
class LiquidStream {
public:
    /// The stream belongs where it is now.
    void Init(ParticleSystemEntity* stream);

    /// Takes it along with the container from now on.
    void PutInto(LiquidItem& container);
    void PutBack();

    bool IsAtHome() const;
    bool IsSorted() const { return static_cast<bool>(_group); }
    /// Its order at home, from now on.
    void SetHomeOrder(int order);

private:
    Ref<ParticleSystemEntity> _stream;
    Ref<SortingGroup> _group;
    Ref<Transform> _home;
    Vector3 _position, _scale;
    Quaternion _rotation;
    int _order = 0;
};

}  // namespace Framework::Custom
