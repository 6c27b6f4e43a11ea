#include "engine/core/StackTrace.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>

#include <cstdlib>
#include <memory>
#include <typeinfo>

namespace {

constexpr int kDepth = 32;
thread_local void* frames[kDepth];
thread_local int frameCount = 0;

}  // namespace

/// Stands before the runtime's own function: by the time an error is caught, the place it came from is gone.
[[noreturn]] void RememberAndThrow(void* error, std::type_info* type, void (*destroy)(void*)) asm("__cxa_throw");
[[noreturn]] void RememberAndThrow(void* error, std::type_info* type, void (*destroy)(void*)) {
    frameCount = backtrace(frames, kDepth);
    using Throw = void (*)(void*, std::type_info*, void (*)(void*));
    static const Throw next = reinterpret_cast<Throw>(dlsym(RTLD_NEXT, "__cxa_throw"));
    next(error, type, destroy);
    std::abort();
}

namespace Engine {

std::string GetTraceOfLastError() {
    std::string trace;
    for (int i = 1; i < frameCount; ++i) {
        Dl_info info{};
        if (!dladdr(frames[i], &info) || !info.dli_sname) continue;
        int status = 0;
        const std::unique_ptr<char, decltype(&std::free)> readable(
            abi::__cxa_demangle(info.dli_sname, nullptr, nullptr, &status), &std::free);
        trace += std::string("  at ") + (readable ? readable.get() : info.dli_sname) + "\n";
    }
    return trace;
}

}  // namespace Engine
