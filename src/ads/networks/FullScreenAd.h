#pragma once

#include "ads/networks/NetworkAd.h"

namespace Framework::Custom {

/// Of one showing: it rests, was asked for, is seen, and ended in one of three ways.
enum class AdShowState { Shown = 0, Waiting = 1, Opening = 2, Showing = 3, Closed = 4, FailedToShow = 5 };

/// What fills the screen, of any network. While it is shown, the SDK tells how that goes; what it tells at other times
/// comes too late and changes nothing.
class FullScreenAd : public NetworkAd {
public:
    /// Who has opened no picture by then has failed.
    static constexpr float kLongestOpening = 10;

protected:
    struct Words {
        std::string alreadyLoading, alreadyShowing, notReady;
    };
    FullScreenAd(std::string type, Words words, bool enabled = true)
        : NetworkAd(std::move(type), enabled), _words(std::move(words)) {}

    /// The SDK's part: it opens the picture.
    virtual void Open() = 0;

    Task<AdLoadState> Load(CancellationToken token, std::function<void()> load) {
        return NetworkAd::Load(std::move(token), std::move(load), _words.alreadyLoading);
    }
    /// Opens it and waits for its end, and then so many seconds for a reward that comes late. `Waiting` says that there
    /// was nothing to open.
    Task<AdShowState> Show(float rewardSeconds = 0);

    bool IsBeingShown() const { return _showState != AdShowState::Waiting; }
    /// The picture is seen.
    void Displayed();
    /// The showing is over. False where it was over before; a reward still counts then.
    bool EndShow(AdShowState how);

private:
    class Showing;

    const Words _words;
    AdShowState _showState = AdShowState::Waiting;
};

}  // namespace Framework::Custom
