#include "gadgets/liquids/LiquidStream.h"

#include "gadgets/liquids/LiquidItem.h"

namespace Framework::Custom {

void LiquidStream::Init(ParticleSystemEntity* stream) {
    _stream = stream;
    if (!stream) return;
    const Transform& transform = stream->GetTransform();
    _group = stream->GetComponent<SortingGroup>();
    _home = transform.GetParent();
    _position = transform.GetLocalPosition();
    _rotation = transform.GetLocalRotation();
    _scale = transform.GetLocalScale();
    if (_group) _order = _group->GetSortingOrder();
}

bool LiquidStream::IsAtHome() const { return !_stream || _stream->GetTransform().GetParent() == _home.Get(); }

void LiquidStream::PutInto(LiquidItem& container) {
    if (!_stream) return;
    _stream->GetTransform().SetParent(&container.GetTransform());
    const SpriteRenderer* level = container.GetLevelSprite();
    if (_group && level) _group->SetSortingOrder(level->GetSortingOrder() - 1);
}

void LiquidStream::PutBack() {
    if (IsAtHome()) return;
    Transform& transform = _stream->GetTransform();
    transform.SetParent(_home.Get());
    transform.SetLocalPosition(_position);
    transform.SetLocalRotation(_rotation);
    transform.SetLocalScale(_scale);
    if (_group) _group->SetSortingOrder(_order);
}

void LiquidStream::SetHomeOrder(int order) {
    _order = order;
    if (_group && IsAtHome()) _group->SetSortingOrder(order);
}

}  // namespace Framework::Custom
