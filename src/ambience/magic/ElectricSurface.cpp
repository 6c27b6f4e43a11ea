#include "ambience/magic/ElectricSurface.h"

#include "characters/CharacterBase.h"
#include "characters/CharacterController.h"
#include "engine/physics/Rigidbody2D.h"
#include "rooms/RoomManager.h"

namespace Framework::Custom {

void ElectricSurface::OnStart() {
    if (auto* rooms = FindManager<RoomManager>()) rooms->OnSimpleUnfocusFocus.Add(this, [this] { SwitchOn(); });
}

void ElectricSurface::OnBecameVisible() {
    _isVisible = true;
    SwitchOn();
}

void ElectricSurface::OnBecameInvisible() {
    _isVisible = false;
    SwitchOff();
}

bool ElectricSurface::IsTrue(const Ref<Actions::DataHolderBool>& holder) {
    return holder && holder->currentIndex >= 0 && holder->currentIndex < static_cast<int32_t>(holder->values.size()) &&
           holder->values[holder->currentIndex];
}

std::vector<CharacterController*> ElectricSurface::GetCharactersOnIt() const {
    std::vector<CharacterController*> characters;
    for (const Transform* child : GetTransform().GetChildren()) {
        auto* character = child->GetComponent<CharacterController>();
        const auto* body = child->GetComponent<Rigidbody2D>();
        if (character && character->IsActiveAndEnabled() && (!body || body->GetBodyType() != BodyType::Dynamic))
            characters.push_back(character);
    }
    return characters;
}

}  // namespace Framework::Custom
