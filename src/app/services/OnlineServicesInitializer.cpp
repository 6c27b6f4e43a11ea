#include "app/services/OnlineServicesInitializer.h"

#include "app/services/ServiceFamily.h"
#include "framework/core/Debug.h"

namespace Services {

void OnlineServicesInitializer::OnStart() {
    try {
        ServiceFamily::Get().StartOnlineServices(Environment);
    } catch (const std::exception& error) {
        Framework::Debug::LogWarning("The online services could not be started");
        Framework::Debug::LogException(error);
    }
}

}  // namespace Services
