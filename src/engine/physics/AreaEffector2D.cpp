#include "engine/physics/AreaEffector2D.h"

#include "engine/physics/PhysicsWorld.h"

namespace Engine {

void AreaEffector2D::OnEnable() { World::Get().GetSystem<PhysicsWorld>()._areas.push_back(this); }
void AreaEffector2D::OnDisable() { std::erase(World::Get().GetSystem<PhysicsWorld>()._areas, this); }

}  // namespace Engine
