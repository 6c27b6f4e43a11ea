#pragma once

#include <optional>

#include "engine/core/Cancellation.h"
#include "engine/ui/Image.h"
#include "online/games/AppManager.h"

namespace Framework::Core::App {

/// How a picture from a server becomes a sprite.
struct RECORD IconProperty {
    /// In pixels of the picture, from its lower left corner; no more than there is.
    float Width = 0, Height = 0;
    /// The pivot, from 0 to 1 over that part.
    Vector2 Anchor;
    float PixelsPerUnit = 1;
};

/// Fetches the icons of sibling apps, one at a time: a new request ends the one before.
class AppIconLoader {
public:
    AppIconLoader() = default;
    explicit AppIconLoader(Managers::AppManager* appManager) : _appManager(appManager) {}
    ~AppIconLoader() { Cancel(); }
    AppIconLoader(const AppIconLoader&) = delete;
    AppIconLoader& operator=(const AppIconLoader&) = delete;

    /// The icon, named like the app's number, or none: whatever fails on the way. Without a property it is the whole
    /// picture, at one pixel a unit.
    Task<Sprite*> LoadIconAsync(int32_t gameId, std::optional<IconProperty> iconProperty = {});
    void Cancel();

private:
    Ref<Managers::AppManager> _appManager;
    std::optional<CancellationSource> _tokenSource;
};

/// Puts an icon into a widget as soon as it is there. Nothing changes where none comes, or where the widget has gone.
Task<> ShowIcon(Ref<Image> widget, Task<Sprite*> icon);

}  // namespace Framework::Core::App
