#pragma once

#include <functional>

namespace Engine {

/// A few threads for work that must not hold up the frame: reading and parsing files, packing, hashing. What runs here
/// touches no engine object.
namespace WorkerPool {

void Run(std::function<void()> work);

}  // namespace WorkerPool
}  // namespace Engine
