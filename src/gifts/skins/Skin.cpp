#include "gifts/skins/Skin.h"

#include "framework/core/Debug.h"
#include "gifts/skins/SkinsManager.h"
#include "rooms/RoomManager.h"
#include "rooms/saving/SaveManager.h"
#include "touch/Clickable.h"

namespace Framework::Custom {

void Skin::OnStart() {
    _skinsManager = FindManager<SkinsManager>();
    if (!_skinsManager || !_skinsManager->data)
        return Debug::LogWarning(GetType().fullName + " null _skinsManager. Find a framework dev! ", this);
    _currentIndex = _skinsManager->GetSkinSelectedIndex(GetName());
    // What it has got in other rooms and apps. All of it is written at once, and only where something is new.
    const std::vector<std::string> owned = _skinsManager->GetOwnedSkinTags(GetName());
    for (const std::string& name : owned)
        if (const SkinData* skin = _skinsManager->data->GetSkinByTag(name)) AddSkin(skin->skinTag.Get(), false);
    if (skinTags.empty() || !Received(skinTags[0].Get())) AddDefaultSkins();
    SaveNewClaimedSkins();
    // What it shows is a number in that list. Its own may have another order, if it has got something alone, and other
    // apps may know more looks.
    std::ranges::stable_sort(_skinsReceived, {}, [&](const Ref<SkinTag>& tag) {
        return tag ? std::ranges::find(owned, tag->GetName()) : owned.end();
    });
    if (_currentIndex >= 0 && _currentIndex < std::ssize(owned)) {
        const auto isShown = [&](const Ref<SkinTag>& tag) { return tag && tag->GetName() == owned[_currentIndex]; };
        _currentIndex = static_cast<int32_t>(std::ranges::find_if(_skinsReceived, isShown) - _skinsReceived.begin());
    }
    Paint();
    _skinsManager->SaveSkin(GetName(), _skinsReceived, _currentIndex);
    if (auto* button = skinReceivedIcon ? skinReceivedIcon->GetComponent<Clickable>() : nullptr)
        button->onPointerTap.Add(this, &Skin::IconTapped);
    _analyticsEventPipe.emplace();
}

// The looks that it has -----------------------------------------------------------------------------------------------

bool Skin::AddSkin(SkinTag* tag, bool save) {
    if (!tag || !HasTag(tag) || Received(tag)) return false;
    OnSkinReceived();
    SkinReceived.Invoke();
    _skinsReceived.push_back(tag);
    if (!_skinsManager) return false;
    if (save) _skinsManager->SaveSkin(GetName(), _skinsReceived, _currentIndex);
    // Its first look is nothing new.
    if (_skinsReceived.size() > 1) _skinsManager->AddAndSaveLastReceivedSkin(*tag);
    return true;
}

void Skin::AddDefaultSkins() {
    if (skinTags.empty())
        return Debug::LogWarning(GetType().fullName + " No default skin(s) for " + GetName() +
                                     " Make sure the first skin tag is set and the skin manager is setup properly!",
                                 this);
    for (int32_t i = 0; i < defaultSkins && i < static_cast<int32_t>(skinTags.size()); ++i)
        AddSkin(skinTags[i].Get(), false);
}

void Skin::SaveNewClaimedSkins() {
    const auto* saves = FindManager<SaveManager>();
    if (!saves) return;
    for (const Ref<SkinTag>& tag : saves->freemiumFeatureJsonData.claimedSkinTags) AddSkin(tag.Get(), false);
}

bool Skin::Received(const SkinTag* tag) const {
    return std::ranges::any_of(_skinsReceived, [&](const auto& own) { return own == tag; });
}
bool Skin::HasTag(const SkinTag* tag) const {
    return std::ranges::any_of(skinTags, [&](const auto& own) { return own == tag; });
}
bool Skin::HasTag(const std::string& tagName) const {
    return std::ranges::any_of(skinTags, [&](const auto& own) { return own && own->GetName() == tagName; });
}

// The one that it shows -----------------------------------------------------------------------------------------------

void Skin::Show(const SkinTag* tag) {
    const auto* rooms = FindManager<RoomManager>();
    if (_analyticsEventPipe && tag)
        _analyticsEventPipe->InvokeCustomEvent(
            "decor_changed", {{"room_name", rooms ? rooms->GetCurrentRoomName() : ""}, {"skin_name", tag->GetName()}});
    _currentIndex = -1;
    for (size_t i = 0; i < _skinsReceived.size(); ++i)
        if (_skinsReceived[i] == tag) _currentIndex = static_cast<int32_t>(i);
    if (_currentIndex >= 0) Show();
}

void Skin::Show(int32_t index) {
    _currentIndex = index;
    if (index >= 0) Show();
}

void Skin::Show() {
    if (_skinsReceived.empty()) return;
    Paint();
    _controllerIsActive = false;
    if (_skinsManager) _skinsManager->SaveSkinSelectedIndex(GetName(), _currentIndex);
}

void Skin::Paint() {
    if (_skinsReceived.empty() || !_skinsManager) return;
    if (_currentIndex < 0 || _currentIndex >= GetReceivedSkinsCount()) _currentIndex = 0;
    const auto& sprites = _skinsManager->data->GetSprites(_skinsReceived[_currentIndex].Get());
    for (size_t i = 0; i < std::min(spriteRenderers.size(), sprites.size()); ++i) {
        if (!spriteRenderers[i]) {
            Debug::LogWarning(
                GetType().fullName + GetName() + " skin not setup properly: missing sprite @" + std::to_string(i),
                this);
            continue;
        }
        if (sprites[i]) {
            OnSkinChanged();
            SkinChanged.Invoke();
        } else {
            Debug::LogWarning(GetType().fullName + GetName() +
                                  " skin not setup properly in skins manager: missing skin sprite @" +
                                  std::to_string(i),
                              this);
        }
        spriteRenderers[i]->SetSprite(sprites[i]);
    }
}

// The brush -----------------------------------------------------------------------------------------------------------

bool Skin::SetActive(bool active) {
    if (active && GetReceivedSkinsCount() < 2) return false;
    if (active)
        EnableReceivedIcon();
    else
        ComeToRest();
    if (!active && skinReceivedIcon) skinReceivedIcon->GetGameObject().SetActive(false);
    return active;
}

void Skin::EnableReceivedIcon() {
    if (!skinReceivedIcon) return;
    skinReceivedIcon->GetGameObject().SetActive(true);
    if (_brushHolder) return;
    // Whoever stands before the thing would hide what is a part of it.
    Transform& brush = skinReceivedIcon->GetTransform();
    _brushHolder = brush.GetParent();
    brush.SetParent(nullptr);
}

/// The brush is saved as a part of the thing, and the strip is closed.
void Skin::ComeToRest() {
    _controllerIsActive = false;
    if (_brushHolder && skinReceivedIcon) skinReceivedIcon->GetTransform().SetParent(_brushHolder.Get());
    _brushHolder = nullptr;
}

void Skin::IconTapped() {
    if (!_skinsManager) return;
    _controllerIsActive = !_controllerIsActive;
    if (!_controllerIsActive) return _skinsManager->HideController();
    const Vector3 place = GetTransform().GetPosition();
    _skinsManager->ShowController(*this, place.x, place.y, _skinsReceived);
}

}  // namespace Framework::Custom
