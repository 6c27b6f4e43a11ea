#pragma once

#include <exception>
#include <initializer_list>
#include <string>
#include <string_view>

#include "engine/core/Text.h"
#include "framework/Namespaces.h"

namespace Engine {
class Object;
}

namespace Framework {

/// What the framework and its gadgets write to the log. It decides what is worth a line in a child's device: errors,
/// warnings and information are written; plain lines, and the framework's own notes and warnings, are dropped.
/// Any thread may call it.
class Debug {
public:
    // Which area of the town a framework line is about, as the colour it is shown in.
    static constexpr std::string_view DEFAULT_TEXT_COLOR = "white";
    static constexpr std::string_view LOAD_TEXT_COLOR = "green";
    static constexpr std::string_view SAVE_TEXT_COLOR = "blue";
    static constexpr std::string_view INPUT_TEXT_COLOR = "magenta";
    static constexpr std::string_view RESET_TEXT_COLOR = "red";
    static constexpr std::string_view NAVIGATORS_TEXT_COLOR = "orange";
    static constexpr std::string_view AUTO_BUILD_CHECKER_COLOR = "yellow";

    static void LogInfo(std::string message, const Object* context = nullptr);
    static void LogWarning(std::string message, const Object* context = nullptr);
    static void LogError(std::string message, const Object* context = nullptr);
    static void LogException(const std::exception& exception, const Object* context = nullptr);

    // The texts of the values, one behind the other.
    template <class... Values>
    static void LogInfoCat(const Values&... values) {
        LogInfo(Join(values...));
    }
    template <class... Values>
    static void LogCat(const Values&... values) {
        LogInfo(Join(values...));
    }
    template <class... Values>
    static void LogWarningCat(const Values&... values) {
        LogWarning(Join(values...));
    }
    template <class... Values>
    static void LogErrorCat(const Values&... values) {
        LogError(Join(values...));
    }

    // Each "{0}", "{1}" in the format becomes the text of the value with that number.
    template <class... Values>
    static void LogFormat(std::string_view format, const Values&... values) {
        LogInfo(Format(format, {TextOf(values)...}));
    }
    template <class... Values>
    static void LogWarningFormat(std::string_view format, const Values&... values) {
        LogWarning(Format(format, {TextOf(values)...}));
    }
    template <class... Values>
    static void LogErrorFormat(std::string_view format, const Values&... values) {
        LogError(Format(format, {TextOf(values)...}));
    }
    // The same with the object that the line is about.
    template <class... Values>
    static void LogFormat(const Object* context, std::string_view format, const Values&... values) {
        LogInfo(Format(format, {TextOf(values)...}), context);
    }
    template <class... Values>
    static void LogWarningFormat(const Object* context, std::string_view format, const Values&... values) {
        LogWarning(Format(format, {TextOf(values)...}), context);
    }
    template <class... Values>
    static void LogErrorFormat(const Object* context, std::string_view format, const Values&... values) {
        LogError(Format(format, {TextOf(values)...}), context);
    }

    static bool isDebugBuild();

    /// An error of the framework itself, with the time of day and the colour of its area.
    static void LogFrameworkError(std::string_view message, const Object* context = nullptr,
                                  std::string_view color = {});
    static std::string FormatMessageString(std::string_view message, std::string_view color = {});

    // Dropped. What somebody shall read goes to `LogInfo`.
    static void Log(std::string_view, const Object* = nullptr) {}
    static void LogFramework(std::string_view, const Object* = nullptr, std::string_view = {}) {}
    static void LogFrameworkWarning(std::string_view, const Object* = nullptr, std::string_view = {}) {}

private:
    static std::string Format(std::string_view format, std::initializer_list<std::string> values);
    template <class... Values>
    static std::string Join(const Values&... values) {
        std::string text;
        ((text += TextOf(values)), ...);
        return text;
    }
    static std::string TextOf(std::string_view text) { return std::string(text); }
    template <class T>
    static std::string TextOf(const T& value) {
        if constexpr (std::is_arithmetic_v<T> && !std::is_same_v<T, char>)
            return Engine::ToText(value);
        else if constexpr (std::is_null_pointer_v<T>)
            return {};
        else if constexpr (std::is_same_v<T, const char*> || std::is_same_v<T, char*>)
            return value ? value : "";
        else if constexpr (std::is_pointer_v<T>)
            return value ? value->ToText() : std::string();
        else if constexpr (std::is_same_v<T, char>)
            return std::string(1, value);
        else
            return TextOf(std::string_view(value));
    }
};

}  // namespace Framework
