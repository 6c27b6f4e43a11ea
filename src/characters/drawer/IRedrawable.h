#pragma once

namespace Framework::Custom {

/// Something on a person that draws itself anew in each frame, such as the drink in a cup. Before the drawer takes a
/// picture of the person, it asks for that too.
class IRedrawable {
public:
    virtual ~IRedrawable() = default;
    virtual void Redraw() = 0;
};

}  // namespace Framework::Custom
