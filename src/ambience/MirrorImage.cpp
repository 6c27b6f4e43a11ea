#include "ambience/MirrorImage.h"

#include "characters/CharacterBase.h"
#include "characters/CharacterController.h"
#include "engine/core/World.h"
#include "engine/physics/Rigidbody2D.h"

namespace Framework::Custom {

constexpr int kPixelsPerMirroredUnit = 110;
constexpr float kBehindTheRoom = 500, kReach = 20;
constexpr float kSecondsBetweenLooks = 0.3f;  // for people who come
/// How much higher somebody is seen who steps back from the glass, and how far up who is lifted.
constexpr float kRiseWithDistance = 0.2f, kHighestLift = 0.45f;

void MirrorImage::OnStart() {
    _glass = GetComponent<SpriteRenderer>();
    const Vector2 pixels = size * kPixelsPerMirroredUnit;
    _picture = RenderTarget::Create({static_cast<int>(pixels.x), static_cast<int>(pixels.y)}, "mirror");
    if (!_glass || !_picture) return SetEnabled(false);
    _glass->SetSprite(Sprite::Create(_picture.Get(), {0.5f, 0}, kPixelsPerMirroredUnit));

    CallRepeatedly(&MirrorImage::FindPeople, 0, kSecondsBetweenLooks);

    GameObject& object = GameObject::Create("mirror camera", &GetTransform());
    object.hideFlags = HideFlags::DontSave;
    _camera = &object.AddComponent<Camera>();
    _camera->SetEnabled(false);
    _camera->target = _picture;
    _camera->backgroundColor = Color::clear;
    _camera->orthographicSize = size.y / scale / 2;
    _camera->farClipPlane = 2 * kReach;
    object.GetTransform().SetPosition(
        {GetTransform().GetPosition().x, floor + _camera->orthographicSize, kBehindTheRoom - kReach});
}

void MirrorImage::FindPeople() {
    _people.clear();
    if (!IsInView()) return;
    for (CharacterController* character : World::Get().scenes.FindAll<CharacterController>())
        _people.push_back(character);
}

/// Those who stand or are carried before it, but not head over heels. Who falls belongs to the physical world alone.
std::vector<Transform*> MirrorImage::FindMirrored() const {
    std::vector<Transform*> mirrored;
    const Vector3 place = GetTransform().GetPosition();
    for (const Ref<CharacterController>& character : Live(_people)) {
        if (!character->GetGameObject().IsActiveInHierarchy()) continue;
        const auto* body = character->GetComponent<Rigidbody2D>();
        Transform& person = character->GetTransform();
        if (std::abs(person.GetPosition().x - place.x) < size.x / scale && person.GetPosition().y < place.y + 1 &&
            person.GetUp().y > 0.5f && (!body || body->GetBodyType() != BodyType::Dynamic || !body->IsSimulated()))
            mirrored.push_back(&person);
    }
    // Whom they carry comes along.
    std::erase_if(mirrored, [&](const Transform* one) {
        return std::ranges::any_of(mirrored,
                                   [&](const Transform* other) { return one != other && one->IsBelow(*other); });
    });
    return mirrored;
}

bool MirrorImage::IsInView() const {
    const Camera* view = Camera::GetMain();
    return view && std::abs(view->GetTransform().GetPosition().x - GetTransform().GetPosition().x) <
                       view->orthographicSize * view->GetAspect() + size.x / 2;
}

/// All heads have room below the upper edge, wherever the feet are.
float MirrorImage::GetMirroredHeight(float height) const {
    const float distance = GetTransform().GetPosition().y - height;
    return floor + (distance > 0 ? distance * kRiseWithDistance : std::min(-distance, kHighestLift));
}

void MirrorImage::OnLateUpdate() {
    if (!_camera || !_glass) return;
    const std::vector<Transform*> mirrored = FindMirrored();
    _glass->SetEnabled(!mirrored.empty());
    if (mirrored.empty()) return;
    // The camera sees only what is far behind the room.
    std::vector<std::pair<Transform*, Vector3>> places;
    const auto move = [&](Transform& moved, Vector3 place) {
        places.emplace_back(&moved, moved.GetLocalPosition());
        moved.SetPosition(place);
    };
    for (Transform* person : mirrored) {
        const Vector3 place = person->GetPosition();
        move(*person, {place.x, GetMirroredHeight(place.y), place.z + kBehindTheRoom});
        // The paper of an open fan belongs to the person, but not into the mirror.
        if (Transform* paper = person->FindChild("Paper"))
            move(*paper, paper->GetPosition() - Vector3(0, 0, kBehindTheRoom));
    }
    _camera->Render(Camera::BeforeDraw::Skip);
    for (const auto& [moved, place] : places) moved->SetLocalPosition(place);
}

void MirrorImage::OnDestroy() {
    if (Sprite* sprite = _glass && _picture ? _glass->GetSprite().Get() : nullptr) Object::DestroyNow(sprite);
    if (_picture) Object::DestroyNow(_picture.Get());
}

}  // namespace Framework::Custom
