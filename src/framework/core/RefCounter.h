#pragma once

#include <memory>

#include "engine/core/Event.h"
#include "framework/Namespaces.h"

namespace Framework::Utility {

/// Counts who asks for something, for rules like "hidden as long as anyone wants it". Whoever asks takes a handle and
/// keeps it for as long; the owner of the rule listens to `CountChanged`.
class RefCounter {
public:
    /// One request. It is withdrawn when the handle is disposed of or goes out of scope.
    class Handle {
    public:
        Handle() = default;
        Handle(Handle&& other) noexcept : _machine(std::exchange(other._machine, {})) {}
        Handle& operator=(Handle&& other) noexcept;
        ~Handle() { Dispose(); }
        /// Harmless the second time, and after the counter's end.
        void Dispose();

    private:
        friend class RefCounter;
        explicit Handle(std::weak_ptr<RefCounter*> machine) : _machine(std::move(machine)) {}
        std::weak_ptr<RefCounter*> _machine;
    };

    /// Raised on each change with the new count.
    Event<RefCounter*, uint32_t> CountChanged;

    uint32_t GetRefCount() const { return _refCount; }
    [[nodiscard]] Handle GetHandle();

private:
    void Change(int difference);

    uint32_t _refCount = 0;
    std::shared_ptr<RefCounter*> _self = std::make_shared<RefCounter*>(this);
};

}  // namespace Framework::Utility
