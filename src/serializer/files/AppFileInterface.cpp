#include "engine/core/Log.h"
#include "serializer/files/IFileInterface.h"

namespace Framework::Core {
namespace {
IFileInterface* current = nullptr;
}

IFileInterface* AppFileInterface::GetFileInterface() { return current; }

void AppFileInterface::SetFileInterface(IFileInterface* fileInterface) {
    if (current == fileInterface) return;
    current = fileInterface;
    Log::Info("Someone set the interface to: " + (current ? current->RootPath() : "null"));
    FileInterfaceChanged()(current);
}

Event<IFileInterface*>& AppFileInterface::FileInterfaceChanged() {
    static Event<IFileInterface*> changed;
    return changed;
}

}  // namespace Framework::Core
