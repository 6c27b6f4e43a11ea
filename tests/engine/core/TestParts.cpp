#include "engine/core/TestParts.h"

namespace Tests {

Routine ToyStove::Cook() {
    co_await Seconds{heatSeconds};
    _isHot = true;
    OnCooked(this, 1);
}

}  // namespace Tests
