#include "touch/sockets/ReceiveData.h"

namespace Framework::Core::Sockets {

ReceiveData ReceiveData::Duplicate() const {
    ReceiveData copy = *this;
    copy.receiveSound = nullptr;
    copy.receiveVolume = 1;
    return copy;
}

}  // namespace Framework::Core::Sockets
