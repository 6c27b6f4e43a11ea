#pragma once

#include <string>
#include <vector>

#include "engine/animation/AnimationClip.h"
#include "engine/core/DataAsset.h"

namespace Engine {

/// Something that an animated object can be doing.
struct RECORD AnimatorState {
    std::string name;
    AnimationClip clip;
    float speed = 1;
    /// A parameter from 0 to 1 that says how far into its clip the state begins, so that several of a kind don't move
    /// in step.
    std::string offset;
    /// For so many seconds everything glides over from where the last state left it.
    float glide = 0;
};

/// When one state gives way to another.
struct RECORD AnimatorTransition {
    /// Empty: from any state.
    std::string from;
    std::string to;
    /// The parameter that causes it. Empty: the end of the clip does.
    std::string when;
    /// What a switch must be. Triggers are always on.
    bool is = true;
};

struct RECORD AnimatorParameter {
    std::string name;
    float value = 0;  // 1 is on
    /// Goes off again once it has led to a state, also when it was set like a switch.
    bool isTrigger = false;
};

/// What an object can do, and what leads from one to the other. Objects of a kind share it.
class AnimatorController : public DataAsset {
public:
    /// It begins with the first one.
    std::vector<AnimatorState> states;
    std::vector<AnimatorTransition> transitions;
    /// Only those that begin with a value, and triggers that are set like switches.
    std::vector<AnimatorParameter> parameters;
};

}  // namespace Engine
