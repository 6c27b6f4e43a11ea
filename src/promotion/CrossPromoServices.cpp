#include "promotion/CrossPromoServices.h"

#include "framework/core/Debug.h"
#include "online/files/FileClientExtensions.h"
#include "promotion/ScriptableCrossPromoEvents.h"

namespace Services {
namespace {

constexpr double kSecondsUntilRetry = 60;

PicturePointer OwnPicture(Texture2D* texture) {
    if (!texture) return nullptr;
    return PicturePointer(texture, [picture = Ref<Texture2D>(texture)](Texture2D*) {
        if (World::Exists()) Object::Destroy(picture.Get());
    });
}

}  // namespace

void ShowPicture(RawImage* widget, const PicturePointer& picture) {
    if (!widget) return;
    widget->texture = picture.get();
    widget->SetEnabled(picture != nullptr);
}

IFileClient* CrossPromoServices::GetFileClient() const {
    return FileClientCore ? &FileClientCore->GetFileClient() : nullptr;
}

// Pictures -----------------------------------------------------------------------------------------------------------

Task<PicturePointer> CrossPromoServices::LoadPicture(std::string key, CancellationToken token, int longestSide) const {
    return LoadPicture(GetFileClient(), _retryTimes, std::move(key), std::move(token), longestSide);
}

Task<PicturePointer> CrossPromoServices::LoadPicture(IFileClient* client, RetryTimes retryTimes, std::string key,
                                                     CancellationToken token, int longestSide) {
    if (!client) co_return nullptr;
    const auto request = std::make_shared<GetFileParameters>(key);
    request->OnlyLocal = World::Get().clock.real < (*retryTimes)[key];
    PicturePointer picture;
    try {
        picture = OwnPicture(co_await CreateTextureAsync(*client, request, true, token, longestSide));
    } catch (const TaskCancelled&) {
        throw;
    } catch (const std::exception& error) {
        Debug::LogWarningCat("The picture ", key, " can't be had: ", error.what());
    }
    if (!request->OnlyLocal && !(picture && request->IsCurrent))
        (*retryTimes)[key] = World::Get().clock.real + kSecondsUntilRetry;
    co_return picture;
}

Task<> CrossPromoServices::PreparePicture(std::string key, CancellationToken token) const {
    return PreparePicture(GetFileClient(), _retryTimes, std::move(key), std::move(token));
}

Task<> CrossPromoServices::PreparePicture(IFileClient* client, RetryTimes retryTimes, std::string key,
                                          CancellationToken token) {
    if (!client || World::Get().clock.real < (*retryTimes)[key]) co_return;
    const auto request = std::make_shared<GetFileParameters>(key);
    bool isThere = false;
    try {
        isThere = co_await PreparePictureAsync(*client, request, token);
    } catch (const TaskCancelled&) {
        throw;
    } catch (const std::exception& error) {
        Debug::LogWarningCat("The picture ", key, " can't be had: ", error.what());
    }
    if (!isThere || !request->IsCurrent) (*retryTimes)[key] = World::Get().clock.real + kSecondsUntilRetry;
}

// Visits -------------------------------------------------------------------------------------------------------------

Task<bool> CrossPromoServices::VisitGame(GroupPointer group, ResolvedGameInfo game, Customizer customizer) const {
    return VisitGame(*this, std::move(group), std::move(game), std::move(customizer));
}

Task<bool> CrossPromoServices::VisitGame(CrossPromoServices services, GroupPointer group, ResolvedGameInfo game,
                                         Customizer customizer) {
    if (!group || !services.ParentalViewSystem) co_return false;
    try {
        const bool isAllowed = co_await services.ParentalViewSystem->ShowParentalByGroup(*group);
        if (isAllowed && services.Events) services.Events->ListenGameClick(group, game, customizer);
        co_return isAllowed;
    } catch (const std::exception& error) {
        Debug::LogException(error);
        co_return false;
    }
}

}  // namespace Services
