#pragma once

// The names of the framework are the vocabulary of all gadgets: code in any part of `Framework` uses them as they are.

namespace Engine {}
using namespace Engine;

namespace Framework {

namespace Core {
namespace Managers {}
namespace Sockets {}
namespace FlatLight {}
using namespace Managers;
using namespace Sockets;
using namespace FlatLight;
}  // namespace Core
namespace Extensions {}
namespace Actions {}
namespace ActionModules {}
namespace Utility {}

using namespace Core;
using namespace Extensions;
using namespace Actions;
using namespace ActionModules;
using namespace Utility;

}  // namespace Framework
