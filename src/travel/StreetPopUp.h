#pragma once

#include "app/texts/LocalizedText.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "online/games/AppNavigationController.h"

namespace Framework::Custom {

/// How windows about towns come and go.
struct RECORD PopupAnimationProperties {
    /// How long one stays before it closes by itself, in seconds.
    float WaitTime = 1;
    /// How long it grows, and how long it shrinks.
    float AnimationDuration = 1;
    Vector2 EndScale{0.05f, 0.05f};
    /// How far from the edges of the view it keeps its middle.
    Vector2 offsetFromCameraBounds{2.5f, 1.25f};
};

/// The window about a town of the series: its sign, some pictures of it, and whether it is still to come. Its template
/// has a scale of 0, from which it grows.
class StreetPopUp : public Behaviour {
public:
    using AppStatusController = App::AppStatusController;
    using AppNavigationController = App::AppNavigationController;

    /// Sits lower where the window has no words.
    struct RECORD Sign {
        Ref<Engine::GameObject> GameObject;
        void SetPosition(Vector2 position) const;
    };

    std::vector<Ref<Image>> SampleImages;
    Ref<Image> Icon;
    /// Seen for a town that is still to come.
    Ref<UI::LocalizedText> GameName;
    Sign KarrowSign;
    Ref<Button> OkButton;
    /// Points at what was touched. Off where the window had to move aside.
    Ref<GameObject> Tail;
    /// Once, as soon as the window closes, whatever closes it.
    Event<> OnHideCallback;

    /// A new window on the canvas, a unit above the place that was touched, and not yet set up.
    static StreetPopUp* Create(const GameObject& popUpWindow, const Canvas& canvas, Vector2 touched);
    /// Moves the whole window into the view.
    void ClampInCamera(const PopupAnimationProperties& properties);

    // What it shows.
    virtual void Setup(AppNavigationController* controller, const PopupAnimationProperties& properties);
    virtual void Setup(AppStatusController* controller, const PopupAnimationProperties& properties);
    void Setup(Sprite* icon, const std::vector<Ref<Sprite>>& sampleImages, bool isPublished,
               const PopupAnimationProperties& properties);
    void SetIcon(Sprite* icon);
    /// The newest one from the server, once it is there.
    void SetIcon(AppStatusController& controller);

    /// Comes, stays a while and goes.
    void Animate(const PopupAnimationProperties& properties);
    /// Ends that. The window stays as it is until somebody destroys it.
    void Stop();
    void DestroyMe();

    void OnDestroy() override { TellHidden(); }

private:
    void SetComingSoonText(bool isPublished);
    void SetSampleImages(const std::vector<Ref<Sprite>>& pictures);
    void Hide();
    void TellHidden();
    void Scale(Vector2 scale, Ease ease);
    Routine IE_Show();
    Routine IE_Hide();

    PopupAnimationProperties _properties;
    RoutineHandle _coroutineShow;
};

}  // namespace Framework::Custom
