#include "engine/core/DataAsset.h"

#include "engine/core/Guard.h"

namespace Engine {

DataAsset& DataAsset::Make(const Type& type, std::string name) {
    Type::BuildTables();  // it may be the first object of all
    Object* object = type.Is(TypeOf<DataAsset>()) ? Object::Create(type) : nullptr;
    if (!object) throw std::invalid_argument(type.fullName + " is no data asset that can be made");
    auto& asset = static_cast<DataAsset&>(*object);
    asset.SetName(std::move(name));
    asset.BeginLife();
    return asset;
}

void DataAsset::BeginLife() {
    if (!std::exchange(_created, true)) Guarded(this, "OnCreate failed", [&] { OnCreate(); });
}

void DataAsset::Dispose() {
    if (std::exchange(_created, false)) Guarded(this, "OnDestroy failed", [&] { OnDestroy(); });
    _ended = true;
}

}  // namespace Engine
