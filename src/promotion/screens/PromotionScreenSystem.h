#pragma once

#include "app/gate/PrefabProvider.h"
#include "promotion/CrossPromoServices.h"

namespace Services {

using Framework::Custom::PrefabProvider;

/// A view of neighbour towns that fills the screen.
class ICrossPromoScreen : public CrossPromoServices {
public:
    virtual ~ICrossPromoScreen() = default;
    /// Fills it. By then it has what it leans on, and is switched on; `OnStart` is still to come.
    virtual void Show() = 0;
};

/// Opens one such view at a time, made anew from its template each time. Make it with
/// `std::make_shared<PromotionScreenSystem<PromotionScreen>>(services, provider)`, and dispose of it with whatever
/// wanted it: the view outlives scenes. It only stays as long as the child is in the main menu.
class PromotionScreenSystemBase : public std::enable_shared_from_this<PromotionScreenSystemBase> {
public:
    /// The provider, the configuration and the files have to be there.
    PromotionScreenSystemBase(CrossPromoServices services, Ref<PrefabProvider> prefabProvider);
    virtual ~PromotionScreenSystemBase() = default;

    /// From the moment when it is asked for until it is closed.
    bool IsVisible() const { return !_showView.IsDone(); }
    /// Ends when the view is closed. An open one stays as it is.
    Task<> ShowAsync();
    /// Closes it.
    void Dispose();

protected:
    virtual ICrossPromoScreen* FindScreen(GameObject& object) const = 0;
    /// The view has what it leans on, and is about to be filled.
    virtual void ScreenCreated(ICrossPromoScreen& screen) = 0;

private:
    static Task<> ShowView(std::shared_ptr<PromotionScreenSystemBase> self, CancellationToken token);

    CrossPromoServices _services;
    Ref<PrefabProvider> _prefabProvider;
    Ref<GameObject> _instance;
    Task<> _showView;
    CancellationSource _loading;
};

template <class T>
class PromotionScreenSystem : public PromotionScreenSystemBase {
public:
    using PromotionScreenSystemBase::PromotionScreenSystemBase;
    /// Tells each view that is made, before it is filled.
    Event<T&> Loaded;

protected:
    /// For derived systems that tell their view what to show.
    virtual void InstanceCreated(T&) {}

private:
    ICrossPromoScreen* FindScreen(GameObject& object) const override {
        return object.GetComponentInChildren<T>(Include::Inactive);
    }
    void ScreenCreated(ICrossPromoScreen& screen) override {
        InstanceCreated(static_cast<T&>(screen));
        Loaded(static_cast<T&>(screen));
    }
};

}  // namespace Services
