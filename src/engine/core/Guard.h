#pragma once

#include <exception>
#include <stdexcept>
#include <string_view>

#include "engine/core/Log.h"

namespace Engine {

/// Runs one unit of work. An error in it is logged with the object's name and ends that unit only.
template <class Work>
bool Guarded(const Object* object, std::string_view what, const Work& work) {
    try {
        work();
        return true;
    } catch (const std::exception& error) {
        Log::Exception(what, error, object);
    } catch (...) {
        Log::Exception(what, std::runtime_error("an error of an unknown kind"), object);
    }
    return false;
}

}  // namespace Engine
