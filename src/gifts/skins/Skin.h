#pragma once

#include <optional>

#include "engine/graphics/SpriteRenderer.h"
#include "framework/core/ComeToRest.h"
#include "framework/core/Tags.h"
#include "framework/events/FrameworkEvent.h"
#include "online/analytics/AnalyticsEventPipe.h"

namespace Framework::Custom {

class SkinsManager;

/// A piece of furniture that can look different. It shows one of the looks that it has got, and things of the same name
/// have the same ones, also in other rooms and apps. With two or more a brush beside it lets the child choose.
class Skin : public Behaviour, public IComeToRest {
public:
    /// What it may look like; the first one is its own look.
    std::vector<Ref<SkinTag>> skinTags;
    /// Each takes the look's picture with its number.
    std::vector<Ref<SpriteRenderer>> spriteRenderers;
    /// The brush, a `Clickable`. Its children are the plain one, and the one for a new look.
    Ref<SpriteRenderer> skinReceivedIcon;
    /// So many of its looks it has from the beginning.
    int32_t defaultSkins = 1;
    Event<> OnSkinReceived, OnSkinChanged;
    FrameworkEvent SkinReceived, SkinChanged;

    /// False, and no change, for a look that it has already or can't have.
    bool AddSkin(SkinTag* tag, bool save = true);
    void AddDefaultSkins();
    /// Those that were won elsewhere.
    void SaveNewClaimedSkins();
    bool Received(const SkinTag* tag) const;
    bool HasTag(const SkinTag* tag) const;
    bool HasTag(const std::string& tagName) const;
    int32_t GetReceivedSkinsCount() const { return static_cast<int32_t>(_skinsReceived.size()); }
    int32_t GetCurrentIndex() const { return _currentIndex; }

    void Show();
    /// The child has chosen it.
    void Show(const SkinTag* tag);
    WIRED void Show(int32_t index);

    /// The brush. It stays hidden where there is nothing to choose; the answer says whether it is seen.
    bool SetActive(bool active);
    void EnableReceivedIcon();

    void OnStart() override;
    void ComeToRest() override;

private:
    void Paint();
    void IconTapped();

    SAVED std::vector<Ref<SkinTag>> _skinsReceived;
    int32_t _currentIndex = 0;
    bool _controllerIsActive = false;
    Ref<Transform> _brushHolder;  // while the brush is in front of the room
    Ref<SkinsManager> _skinsManager;
    std::optional<Services::AnalyticsEventPipe> _analyticsEventPipe;
};

}  // namespace Framework::Custom
