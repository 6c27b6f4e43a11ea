#pragma once

#include <gtest/gtest.h>

#include "TestWorld.h"
#include "framework/events/FrameworkEvent.h"

namespace Framework::Actions {

/// Writes down what it is told, as "opened closed ".
class Notes : public Behaviour {
public:
    std::string text;
    float weight = 2;
    bool isHeavy = false;
    std::vector<int32_t> pages{1, 2, 3};

    WIRED void Add(std::string word) { text += word + " "; }
    WIRED void AddObject(Transform* object) { text += (object ? object->GetName() : "none") + " "; }
    WIRED void AddThing(GameObject* object) { text += (object ? object->GetName() : "none") + " "; }
    WIRED void AddNumber(int32_t number) { text += std::to_string(number) + " "; }

    /// A call that writes this word.
    FrameworkEventListener Note(const std::string& word) { return {this, "Add", {Value(word)}}; }
    std::string Take() { return std::exchange(text, ""); }
};

}  // namespace Framework::Actions
