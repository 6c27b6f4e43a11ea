#include "minigames/locks/Karrow21SecretShelf.h"

namespace Framework::Custom {

void Karrow21SecretShelf::AddInList(int32_t number) {
    if (std::ranges::find(currentList, number) == currentList.end()) currentList.push_back(number);
    if (AreListEqual() && secretDoorAnimation) secretDoorAnimation->Execute();
}

}  // namespace Framework::Custom
