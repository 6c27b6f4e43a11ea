#pragma once

#include "engine/core/Component.h"

namespace Tests {

/// Notes how the app comes and goes.
class Guest : public Component {
public:
    UNSAVED std::vector<std::string>* log = nullptr;

    void OnFocus(bool hasFocus) override { Note(hasFocus ? "focused" : "unfocused"); }
    void OnPause(bool isPaused) override { Note(isPaused ? "paused" : "resumed"); }

private:
    void Note(const char* what) {
        if (log) log->push_back(GetName() + " " + what);
    }
};

}  // namespace Tests
