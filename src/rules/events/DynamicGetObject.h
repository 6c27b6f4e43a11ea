/*
 * Passes on the object that the wired provider returns, invoking it again for each request, while
 * the type is its return type.
 */
#pragma once

#include "framework/events/FrameworkEventListener.h"

namespace Framework::Actions {

/// Finds what another call answers.
class DynamicGetObject final : public DynamicEventParameter {
public:
    FrameworkEventListener objectProvider;

    Object* GetObject() override { return objectProvider.Invoke().GetObject(); }
    const Type* GetObjectType() override { return objectProvider.GetReturnType(); }
};

}  // namespace Framework::Actions
