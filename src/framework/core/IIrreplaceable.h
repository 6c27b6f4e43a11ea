#pragma once

namespace Framework::Core {

/// A component of what only this child has made, such as a photograph. No room has it from the beginning, so nothing
/// brings it back: where it would be thrown away since nobody knows where it belongs, it stays instead.
class IIrreplaceable {
public:
    virtual ~IIrreplaceable() = default;
};

}  // namespace Framework::Core
