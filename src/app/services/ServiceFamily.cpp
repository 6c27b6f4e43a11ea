#include "app/services/ServiceFamily.h"

namespace Services {
namespace {
ServiceFamily without;
ServiceFamily* current = &without;
}  // namespace

ServiceFamily& ServiceFamily::Get() { return *current; }
void ServiceFamily::Set(ServiceFamily* family) { current = family ? family : &without; }

}  // namespace Services
