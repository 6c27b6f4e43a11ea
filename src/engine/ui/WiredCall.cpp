#include "engine/ui/WiredCall.h"

#include "engine/core/Guard.h"
#include "engine/reflection/Call.h"

namespace Engine {

void WiredCall::Run(const Value& given) const {
    Object* owner = target.Get();
    if (!owner || operation.empty()) return;
    const Value values[] = {{}, given, flag, integer, number, text, object};  // as WiredArgument counts
    // Saves come from elsewhere and may hold any number here.
    const auto kind = static_cast<size_t>(argument) < std::size(values) ? static_cast<size_t>(argument) : 0;
    Guarded(owner, "A wired call failed", [&] { Call(*owner, operation, {&values[kind], kind ? size_t(1) : 0}); });
}

void WiredCall::RunAll(const std::vector<WiredCall>& calls, const Value& given) {
    if (calls.empty()) return;
    const std::vector<WiredCall> now = calls;
    for (const WiredCall& call : now) call.Run(given);
}

}  // namespace Engine
