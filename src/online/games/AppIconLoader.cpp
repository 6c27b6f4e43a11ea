#include "online/games/AppIconLoader.h"

#include "framework/core/Debug.h"
#include "online/files/FileClientExtensions.h"

namespace Framework::Core::App {

static Sprite* Cut(Texture2D& texture, const std::optional<IconProperty>& property) {
    if (!property) return Sprite::Create(&texture, {0, 0}, 1);
    const Rect part(0, 0, std::min(property->Width, static_cast<float>(texture.GetWidth())),
                    std::min(property->Height, static_cast<float>(texture.GetHeight())));
    return Sprite::Create(&texture, part, property->Anchor, property->PixelsPerUnit);
}

void AppIconLoader::Cancel() {
    if (_tokenSource) _tokenSource->Cancel();
    _tokenSource.reset();
}

Task<Sprite*> AppIconLoader::LoadIconAsync(int32_t gameId, std::optional<IconProperty> iconProperty) {
    const auto app = _appManager ? _appManager->FindAppById(gameId) : nullptr;
    if (!app) co_return nullptr;
    Cancel();
    const CancellationToken token = _tokenSource.emplace().GetToken();
    const auto* icon = Services::TryGetProperty<Services::TextureAssetDynamicProperty>(*app, "game_icon");
    Services::IFileClient* files = _appManager->GetFileClient();
    if (!icon) Debug::LogWarningFormat("{0} Could not find `game_icon` property!", "Framework.Core.App.AppIconLoader");
    if (!icon || !files) co_return nullptr;

    Ref<Texture2D> texture;
    try {
        texture = co_await Services::CreateTextureFromKeyAsync(*files, icon->Value, true, token);
    } catch (const std::exception&) {  // offline, or no longer wanted
    }
    if (!texture) co_return nullptr;
    Sprite* sprite = nullptr;
    if (!token.IsCancelled()) sprite = Cut(*texture, iconProperty);
    if (sprite)
        sprite->SetName(std::to_string(gameId));
    else
        Object::Destroy(texture.Get());
    co_return sprite;
}

Task<> ShowIcon(Ref<Image> widget, Task<Sprite*> icon) {
    Sprite* sprite = co_await icon;
    if (widget && sprite) widget->sprite = sprite;
}

}  // namespace Framework::Core::App
