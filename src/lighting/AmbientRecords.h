#pragma once

#include "rooms/saving/TownRecords.h"

namespace Framework::Core::Managers {

/// How bright rooms were left.
class AmbientRecords : public TownRecords {
public:
    using TownRecords::TownRecords;

    void SetJsonRoomAmbient(const FlatLightRoomAmbientInfo& info);
    bool IsRoomAmbientInJson(const std::string& roomName) const;
    const std::vector<FlatLightRoomAmbientInfo>& GetRoomAmbients() const { return Common().roomAmbients; }
    void SetRoomAmbients(std::vector<FlatLightRoomAmbientInfo> ambients);
    void DeleteJsonRoomAmbient(const FlatLightRoomAmbientInfo& info);
};

}  // namespace Framework::Core::Managers
