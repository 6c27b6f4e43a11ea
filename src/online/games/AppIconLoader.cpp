#include "online/games/AppIconLoader.h"

#include "framework/core/Debug.h"
#include "online/files/FileClientExtensions.h"

namespace Framework::Core::App {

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
    if (!token.IsCancelled())
        sprite = iconProperty ? Sprite::Create(texture.Get(), {0, 0, iconProperty->Width, iconProperty->Height},
                                               iconProperty->Anchor, iconProperty->PixelsPerUnit)
                              : Sprite::Create(texture.Get(), {0, 0}, 1);
    if (sprite)
        sprite->SetName(std::to_string(gameId));
    else
        Object::Destroy(texture.Get());
    co_return sprite;
}

}  // namespace Framework::Core::App
