#pragma once

#include <string>

namespace Engine {

/// The store's leave to ask the owner for a rating. Used once.
struct ReviewTicket {
    /// Why there is none; 0 where there is one.
    int error = 0;
    std::string text;
};

}  // namespace Engine
