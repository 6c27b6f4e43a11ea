#pragma once

#include "gifts/GiftItem.h"

namespace Framework::Custom {

/// What one game has in the gift book: a picture over both sides, with its things in it.
class GiftPage : public Behaviour {
public:
    /// The child has the things up to the current one; with -1 none.
    void Show(const std::vector<Ref<GiftItem>>& items, int32_t current);
    void Hide() { GetGameObject().SetActive(false); }
};

}  // namespace Framework::Custom
