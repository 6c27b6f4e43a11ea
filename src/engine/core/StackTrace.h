#pragma once

#include <string>

namespace Engine {

/// Where the last error was thrown on this thread, one function a line, the innermost first.
std::string GetTraceOfLastError();

}  // namespace Engine
