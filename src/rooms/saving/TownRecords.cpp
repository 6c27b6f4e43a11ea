#include "rooms/saving/TownRecords.h"

#include "rooms/saving/SaveManager.h"

namespace Framework::Core::Managers {

CommonData& TownRecords::Common() const { return _saves.commonJson; }

}  // namespace Framework::Core::Managers
