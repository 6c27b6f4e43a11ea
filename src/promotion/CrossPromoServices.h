#pragma once

#include <map>

#include "app/gate/ParentalViewSystem.h"
#include "engine/graphics/Texture2D.h"
#include "engine/ui/RawImage.h"
#include "online/files/FileClientCore.h"
#include "online/games/AppConfigTracker.h"
#include "online/games/GameInfoExtensions.h"

namespace Services {

using GameData::ConfigurationPointer;
using GameData::GroupPointer;

class CrossPromoCoreBehaviour;
class ScriptableCrossPromoEvents;

/// A picture from the server. It goes with the last one who holds it.
using PicturePointer = std::shared_ptr<Texture2D>;

/// Shows a picture, which the caller has to hold for as long, on a widget. Without one the widget is hidden: it would
/// be a white box.
void ShowPicture(RawImage* widget, const PicturePointer& picture);

/// What views of other towns lean on. Whoever makes a view hands it over before the view's first frame. Views outlive
/// the scene that this comes from, so any of it may be gone after each wait; what is asked here bears that.
struct CrossPromoServices {
    Ref<CrossPromoCoreBehaviour> CrossPromoCore;
    Ref<Services::FileClientCore> FileClientCore;
    Ref<ScriptableCrossPromoEvents> Events;
    std::shared_ptr<Framework::Custom::ParentalViewSystem> ParentalViewSystem;

    /// None once it is gone: never keep it over a wait.
    IFileClient* GetFileClient() const;

    /// None where it can't be had: that leaves a line in the log. The last good one serves while a newer one can't be
    /// had. The server is asked again after a minute at the earliest, however often a view wants the picture. Cancelled
    /// with the token. Views of many pictures say how large they show one, at most.
    Task<PicturePointer> LoadPicture(std::string key, CancellationToken token,
                                     int longestSide = Pixels::kLargestSide) const;
    /// Has its file fetched, for a later look.
    Task<> PreparePicture(std::string key, CancellationToken token) const;

    /// Leads to a game that was tapped, after a grown-up has agreed. The answer is whether one has.
    Task<bool> VisitGame(GroupPointer group, ResolvedGameInfo game, Customizer customizer) const;

private:
    /// When the server may be asked again for a picture that it couldn't send. Copies share it.
    using RetryTimes = std::shared_ptr<std::map<std::string, double>>;
    static Task<PicturePointer> LoadPicture(IFileClient* client, RetryTimes retryTimes, std::string key,
                                            CancellationToken token, int longestSide);
    static Task<> PreparePicture(IFileClient* client, RetryTimes retryTimes, std::string key, CancellationToken token);
    static Task<bool> VisitGame(CrossPromoServices services, GroupPointer group, ResolvedGameInfo game,
                                Customizer customizer);

    RetryTimes _retryTimes = std::make_shared<std::map<std::string, double>>();
};

}  // namespace Services
