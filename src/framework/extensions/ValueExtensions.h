#pragma once

#include <chrono>
#include <functional>
#include <string_view>

#include "engine/core/Object.h"
#include "engine/core/Routine.h"
#include "engine/math/Color.h"
#include "framework/Namespaces.h"

namespace Framework::Extensions {

/// Rounds to so many decimals; a half goes to the even neighbour.
float Simplify(float f, int decimals = 2);
Vector2 Simplify(Vector2 vector, int decimals = 2);
Vector3 Simplify(Vector3 vector, int decimals = 2);

/// Whether two colours are the same to two decimals.
bool Compare(Color a, Color b);

/// How long the call takes.
std::chrono::duration<double> MeasureTime(const std::function<void()>& method);
/// Writes it to the log too.
std::chrono::duration<double> MeasureTime(const std::function<void()>& method, std::string_view message,
                                          const Object* context = nullptr);

/// A routine that makes a call each frame, at least once, for as long as the condition holds after it.
Routine ExecuteWhile(std::function<bool()> shouldExecute, std::function<void()> executeCallback,
                     std::function<void()> endCallback = {});

}  // namespace Framework::Extensions
