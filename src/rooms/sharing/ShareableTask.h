#pragma once

#include "rooms/sharing/Shareable.h"

namespace Framework::Core::Sharing {

/// A task of the toy phone: other apps ask for it by its object's name.
class ShareableTask : public Shareable {
public:
    std::string GetNameAndExtensionOnDisk() override;
};

}  // namespace Framework::Core::Sharing
