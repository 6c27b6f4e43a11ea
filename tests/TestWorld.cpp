#include "TestWorld.h"

#include <gtest/gtest.h>

#include "engine/core/SpareTime.h"
#include "engine/graphics/Display.h"

TestWorld::TestWorld() {
    random = Random(1);
    SpareTime::longest = std::chrono::hours(1);
    Log::SetEcho(false);
    _listener = Log::Listen([this](const LogEntry& entry) { _log.push_back(entry); });
}

TestWorld::~TestWorld() {
    Log::StopListening(_listener);
    Log::SetEcho(true);
    for (const LogEntry& entry : _log)
        if (entry.type != LogType::Info && entry.type != LogType::Warning)
            ADD_FAILURE() << "Nobody asked for this line in the log: " << entry.text;
}

GameObject& TestWorld::Spawn(std::string name, Vector3 position, Transform* parent) {
    GameObject& object = GameObject::Create(std::move(name), parent);
    object.GetTransform().SetPosition(position);
    return object;
}

void TestWorld::StepFrames(int count) {
    for (int i = 0; i < count; ++i) {
        Step(1.f / 30);
        if (Display* display = Display::Get()) display->Present();
    }
}

bool TestWorld::TakeLog(std::string_view text) {
    const auto found = std::find_if(_log.begin(), _log.end(),
                                    [&](const LogEntry& entry) { return entry.text.find(text) != std::string::npos; });
    if (found == _log.end()) return false;
    _log.erase(found);
    return true;
}
