#include "framework/core/Debug.h"

#include <ctime>

#include "engine/core/Log.h"
#include "engine/device/Device.h"

namespace Framework {

void Debug::LogInfo(std::string message, const Object* context) { Engine::Log::Info(std::move(message), context); }
void Debug::LogWarning(std::string message, const Object* context) {
    Engine::Log::Warning(std::move(message), context);
}
void Debug::LogError(std::string message, const Object* context) { Engine::Log::Error(std::move(message), context); }
void Debug::LogException(const std::exception& exception, const Object* context) {
    Engine::Log::Exception("An error was caught", exception, context);
}

bool Debug::isDebugBuild() { return Engine::Device::Exists() && Engine::Device::Get().GetPackage().isDevelopmentBuild; }

void Debug::LogFrameworkError(std::string_view message, const Object* context, std::string_view color) {
    LogError(FormatMessageString(message, color), context);
}

std::string Debug::FormatMessageString(std::string_view message, std::string_view color) {
    const std::time_t now = std::time(nullptr);
    std::tm local{};
    localtime_r(&now, &local);
    char time[64];
    time[std::strftime(time, sizeof(time), "%X", &local)] = 0;
    std::string text = "[" + std::string(time) + "] <color=";
    text += color.empty() ? DEFAULT_TEXT_COLOR : color;
    text += ">### ";
    text += message;
    return text + "</color>";
}

std::string Debug::Format(std::string_view format, std::initializer_list<std::string> values) {
    std::string text;
    for (size_t i = 0; i < format.size(); ++i) {
        const size_t end = format[i] == '{' ? format.find('}', i) : std::string_view::npos;
        size_t index = 0;
        bool isNumber = end != std::string_view::npos && end > i + 1 && end < i + 4;
        for (size_t k = i + 1; isNumber && k < end; ++k) {
            isNumber = format[k] >= '0' && format[k] <= '9';
            index = index * 10 + (format[k] - '0');
        }
        if (isNumber && index < values.size()) {
            text += values.begin()[index];
            i = end;
        } else {
            text += format[i];
        }
    }
    return text;
}

}  // namespace Framework
