#include "gadgets/common/Scrollable.h"

#include "engine/tween/TransformTweens.h"
#include "framework/managers/ManagerRunner.h"
#include "framework/sound/SoundManager.h"
#include "rules/conditions/ConditionWord.h"

namespace Framework::Custom {

static const auto isScrollable =
    ConditionWord::Presence<Scrollable>("is_scrollable", ConditionSearch::ObjectAndParents);

// The pages -----------------------------------------------------------------------------------------------------------

void Scrollable::OnStart() {
    for (const Transform* child : GetTransform().GetChildren())
        if (auto* socket = child->GetComponent<Socket>()) {
            socket->onReceivedHandlerBase.Add(this, &Scrollable::HandleItem);
            socket->onRemovedHandlerBase.Add(this, &Scrollable::HandleItem);
        }
    Init();
}

void Scrollable::HandleItem(SocketBase*, SocketHandlerBase*) {
    if (emptySockets != EmptySockets::Show) CallLater(&Scrollable::Init, 0.01f);
}

void Scrollable::Init() {
    EndMove();
    _pages.clear();
    for (Transform* child : GetTransform().GetChildren()) {
        if (!child->GetGameObject().IsSaved()) continue;  // a sound that plays here
        const auto* socket = child->GetComponent<Socket>();
        const bool isEmpty = socket && socket->GetCount() == 0;
        if (!isEmpty || emptySockets == EmptySockets::Show)
            _pages.push_back(child);
        else if (emptySockets == EmptySockets::Hide)
            child->GetGameObject().SetActive(false);
    }
    LimitCurrent();
    ShowPage(current, true);
}

/// The list may have become shorter.
void Scrollable::LimitCurrent() {
    const int count = GetPageCount();
    current = std::clamp(current, 0, std::max(0, loop ? count - 1 : count - items));
}

Transform* Scrollable::GetPage(int slot) const {
    const int count = GetPageCount(), index = current + slot;
    if (slot < 0 || slot >= std::min(items, count)) return nullptr;
    return _pages[loop ? index % count : std::min(index, count - 1)].Get();
}

void Scrollable::SetPlace(Transform& page, int slot) {
    const float place = static_cast<float>(slot) * spacing;
    if (scrollType == ScrollType::Horizontal)
        page.SetLocalX(place);
    else
        page.SetLocalY(place);
}

/// Everything as it is at rest.
void Scrollable::Layout() {
    LimitCurrent();
    const int count = GetPageCount();
    for (int i = 0; i < count; ++i) {
        Transform* page = _pages[(current + i) % count].Get();
        if (!page) continue;
        page->GetGameObject().SetActive(i < items);
        if (i < items) SetPlace(*page, i);
    }
}

// Moving --------------------------------------------------------------------------------------------------------------

void Scrollable::ShowPage(int page, bool force) {
    if (_isScrolling) return;
    const int count = GetPageCount();
    if (!loop) page = std::clamp(page, 0, std::max(0, count - items));
    const int distance = page - current, way = std::abs(distance);
    const bool isStill = distance == 0 || items >= count || count == 0;
    if (isStill && !force) return;

    _isScrolling = true;
    const int before = current;
    if (isStill) {
        Layout();
    } else {
        const int first = ((std::min(page, current) % count) + count) % count;
        for (int i = 0; i < count; ++i) {
            Transform* item = _pages[(first + i) % count].Get();
            if (!item) continue;
            item->GetGameObject().SetActive(i < items + way);
            if (i >= items + way) continue;
            // Slots of the window are 0 and up; those who come or leave are just outside of it.
            const int near = std::min(i, items), far = std::max(i - way, -1);
            if (distance > 0)
                MovePage(*item, near, far, way, far >= 0);
            else
                MovePage(*item, far, near, way, far < 0);
        }
        current = ((page % count) + count) % count;
        PlaySound(scrollStart);
    }
    _lastScrollWasNext = before < current;
    CallLater(&Scrollable::ScrollComplete, duration);
    OnScrolling();
    Scrolling.Invoke();
}

void Scrollable::MovePage(Transform& page, int from, int to, int distance, bool isLate) {
    SetPlace(page, from);
    const float end = static_cast<float>(to) * spacing;
    const float seconds = duration * static_cast<float>(std::abs(from - to)) / static_cast<float>(distance);
    const Tween tween =
        scrollType == ScrollType::Horizontal ? TweenLocalX(page, end, seconds) : TweenLocalY(page, end, seconds);
    tween.SetEase(ease);
    if (isLate) tween.SetDelay(duration - seconds);
    if (to < 0 || to == items) tween.OnComplete(&page, [&page] { page.GetGameObject().SetActive(false); });
    _tweens.push_back(tween);
}

void Scrollable::EndMove() {
    CancelCalls(&Scrollable::ScrollComplete);
    StopPages();
    _isScrolling = false;
}

void Scrollable::StopPages() {
    for (const Tween& tween : std::exchange(_tweens, {})) tween.Kill();
}

void Scrollable::ScrollComplete() {
    const bool hasMoved = !_tweens.empty();
    EndMove();
    Layout();
    OnScrolled();
    Scrolled.Invoke();
    if (hasMoved) PlaySound(scrollStop);
    if (_lastScrollWasNext) {
        OnNext(items + current >= GetPageCount() - 1);
        Next.Invoke();
    } else {
        OnPrevious(current < 1);
        Previous.Invoke();
    }
}

void Scrollable::ComeToRest() {
    if (!_isScrolling) return;
    StopPages();
    Layout();
    // Where the game goes on, `ScrollComplete` still comes: others wait for it.
}

void Scrollable::PlaySound(const Ref<AudioClip>& clip) {
    PlaySoundAt(GetTransform().GetParent() ? *GetTransform().GetParent() : GetTransform(), clip, scrollVolume);
}

}  // namespace Framework::Custom
