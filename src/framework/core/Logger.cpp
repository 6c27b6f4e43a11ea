#include "framework/core/Logger.h"

#include "engine/core/GameObject.h"
#include "engine/core/StackTrace.h"
#include "engine/core/World.h"
#include "framework/core/Debug.h"

namespace Framework::Utility {

Logger& Logger::Instance() {
    static Ref<Logger> instance;
    if (!instance) {
        GameObject& console = GameObject::Create("RuntimeConsole");
        instance = &console.AddComponent<Logger>();
        World::Get().scenes.Keep(console);
    }
    return *instance;
}

void Logger::EditorLog(std::string_view text, bool gui, const char* caller, int sourceLineNumber) {
    std::string line = std::string("Caller:") + caller + " Line:" + std::to_string(sourceLineNumber) + " :";
    line += text;
    if (gui)
        Instance().frameLog.push_back({line, static_cast<int32_t>(Time::Frame())});
    else
        Debug::LogInfo(line);
}

void Logger::StatusLog(const char* caller, int sourceLineNumber) {
    Debug::LogInfo("Line:" + std::to_string(sourceLineNumber) + " Caller:" + caller);
}

void Logger::EditorLogWithTrace(std::string_view text) {
    try {
        throw std::runtime_error("");  // an error remembers the way to it
    } catch (const std::exception&) {
        Debug::LogInfo(std::string(text) + " " + Engine::GetTraceOfLastError());
    }
}

}  // namespace Framework::Utility
