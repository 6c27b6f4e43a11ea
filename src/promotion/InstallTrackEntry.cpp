#include "promotion/InstallTrackEntry.h"

#include <limits>

#include "engine/device/Device.h"

namespace Services {

constexpr double kSecondsOfValidity = 60 * 60;
constexpr int64_t kLocalTimeMark = std::numeric_limits<int64_t>::min();

Engine::DateTime InstallTrackEntry::GetTime() const { return Engine::DateTime(_generateTime & ~kLocalTimeMark); }
void InstallTrackEntry::SetTime(Engine::DateTime time) { _generateTime = time.ticks | kLocalTimeMark; }
bool InstallTrackEntry::IsExpired() const {
    return Engine::Device::Get().GetTime().SecondsSince(GetTime()) >= kSecondsOfValidity;
}

InstallTrackEntry CrossPromoUtils::CreateTrackEntry(const std::string& target, const Customizer& customizer) {
    const Engine::Device& device = Engine::Device::Get();
    InstallTrackEntry entry{device.GetPackage().identifier, target, customizer.FullPath(),
                            customizer.GetFullCustomizations()};
    entry.SetTime(device.GetTime());
    return entry;
}

}  // namespace Services
