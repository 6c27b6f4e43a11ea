#pragma once

#include <functional>

#include "engine/core/Component.h"
#include "engine/physics/Collider2D.h"
#include "engine/physics/Collision2D.h"

namespace Tests {

/// Writes down whom its object touches: "enter floor", "stay floor", and for triggers "in zone", "within zone".
class TouchDiary : public Behaviour {
public:
    UNSAVED std::vector<std::string> entries;
    /// Runs at each entry, to do something unusual there.
    std::function<void(const std::string& entry, Collider2D& other)> during;

    int Count(const std::string& entry) const {
        return static_cast<int>(std::count(entries.begin(), entries.end(), entry));
    }

    void OnCollisionEnter(const Collision2D& c) override { Write("enter ", *c.collider); }
    void OnCollisionStay(const Collision2D& c) override { Write("stay ", *c.collider); }
    void OnCollisionExit(const Collision2D& c) override { Write("exit ", *c.collider); }
    void OnTriggerEnter(Collider2D& other) override { Write("in ", other); }
    void OnTriggerStay(Collider2D& other) override { Write("within ", other); }
    void OnTriggerExit(Collider2D& other) override { Write("out ", other); }

private:
    void Write(const std::string& what, Collider2D& other) {
        entries.push_back(what + other.GetName());
        if (during) during(entries.back(), other);
    }
};

}  // namespace Tests
