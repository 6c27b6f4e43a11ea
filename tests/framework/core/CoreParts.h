#pragma once

#include "engine/core/Component.h"

namespace Tests {

/// Says yes or no, and how often it was asked.
class Voter : public Component {
public:
    bool answer = true;
    UNSAVED int asked = 0, sum = 0;
    bool Vote(int number) {
        ++asked;
        sum += number;
        return answer;
    }
    bool Veto(int) const { return false; }
};

}  // namespace Tests
