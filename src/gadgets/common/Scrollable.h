#pragma once

#include "engine/math/AnimationCurve.h"
#include "engine/tween/Tween.h"
#include "framework/core/ComeToRest.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// Turns the children of its object into a strip of pages: hats on a wall, cars in a catalogue. A window shows some of
/// them, and buttons move the strip along like a conveyor belt.
class Scrollable : public Behaviour, public IComeToRest {
public:
    enum class ScrollType { Horizontal = 0, Vertical = 1 };
    /// What becomes of sockets without anything in them.
    enum class EmptySockets { Show = 0, Hide = 1, Ignore = 2 };

    Event<> OnScrolling, OnScrolled;
    /// The strip went back, or on. They tell whether it has come to its end there.
    Event<bool> OnPrevious, OnNext;
    FrameworkEvent Scrolling, Scrolled, Previous, Next;

    ScrollType scrollType = ScrollType::Horizontal;
    float spacing = 0.5f;
    /// How many pages are seen, and how many the strip moves on at a time.
    int32_t items = 1, scroll = 1;
    /// The first page that is seen.
    int32_t current = 0;
    /// After the last page comes the first again.
    bool loop = false;
    EmptySockets emptySockets = EmptySockets::Show;
    AnimationCurve ease = AnimationCurve::EaseInOut();
    Ref<AudioClip> scrollStart, scrollStop;
    float scrollVolume = 0;
    /// Seconds of one move.
    float duration = 0.5f;

    /// Looks for its pages anew and shows them at once, also in the middle of a move.
    WIRED void Init();
    /// Moves until this page comes first. With `force` also where there is nothing to move.
    void ShowPage(int page, bool force);
    WIRED void NextPage() { ShowPage(current + scroll, false); }
    WIRED void PreviousPage() { ShowPage(current - scroll, false); }

    bool IsScrolling() const { return _isScrolling; }
    int GetPageCount() const { return static_cast<int>(_pages.size()); }
    /// The page in this slot of the window, or none.
    Transform* GetPage(int slot) const;

    void OnStart() override;
    void ComeToRest() override;

private:
    void HandleItem(SocketBase*, SocketHandlerBase*);
    void LimitCurrent();
    void Layout();
    void EndMove();
    void StopPages();
    /// Those who are late arrive when the move ends, the others set off when it begins.
    void MovePage(Transform& page, int from, int to, int distance, bool isLate);
    void ScrollComplete();
    void PlaySound(const Ref<AudioClip>& clip);
    void SetPlace(Transform& page, int slot);

    std::vector<Ref<Transform>> _pages;
    std::vector<Tween> _tweens;
    bool _isScrolling = false;
    bool _lastScrollWasNext = false;
};

}  // namespace Framework::Custom
