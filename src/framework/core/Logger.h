#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Component.h"
#include "engine/reflection/Json.h"
#include "framework/Namespaces.h"

namespace Framework::Utility {

/// For development: lines that say where they come from. They go to the log as information, or are collected with the
/// number of their frame.
class Logger : public Behaviour {
public:
    struct FrameLog {
        std::string obj;
        int32_t frame;
    };
    UNSAVED std::vector<FrameLog> frameLog;

    /// The one console, on an object of its own that outlives scenes. Made on first use.
    static Logger& Instance();

    static void EditorLog(std::string_view text, bool gui = false, const char* caller = __builtin_FUNCTION(),
                          int sourceLineNumber = __builtin_LINE());
    /// The same with a record as JSON.
    template <class T>
    static void EditorLogJson(const T& record, bool gui = false, const char* caller = __builtin_FUNCTION(),
                              int sourceLineNumber = __builtin_LINE()) {
        EditorLog("\n" + Engine::Json::Write(record), gui, caller, sourceLineNumber);
    }
    /// Names the place that the program has reached.
    static void StatusLog(const char* caller = __builtin_FUNCTION(), int sourceLineNumber = __builtin_LINE());
    static void EditorLogWithTrace(std::string_view text);
};

}  // namespace Framework::Utility
