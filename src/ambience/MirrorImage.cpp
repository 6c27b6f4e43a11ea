#include "ambience/MirrorImage.h"

#include "engine/core/World.h"

namespace Framework::Custom {

constexpr int kPixelsPerMirroredUnit = 110;
constexpr float kBehindTheRoom = 500, kReach = 20;
constexpr float kSecondsBetweenLooks = 0.3f;  // for people who come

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

/// Those who stand or are carried before it. Who falls belongs to the physical world alone.
std::vector<Transform*> MirrorImage::FindMirrored() const {
    std::vector<Transform*> mirrored;
    const Vector3 place = GetTransform().GetPosition();
    for (const Ref<CharacterController>& character : _people) {
        if (!character || !character->GetGameObject().IsActiveInHierarchy()) continue;
        const auto* body = character->GetComponent<Rigidbody2D>();
        Transform& person = character->GetTransform();
        if (std::abs(person.GetPosition().x - place.x) < size.x / scale && person.GetPosition().y < place.y + 1 &&
            (!body || body->GetBodyType() != BodyType::Dynamic || !body->IsSimulated()))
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

/// The paper of an open fan belongs to the person, but not into the mirror.
static void MoveInDepth(const std::vector<Transform*>& people, float way) {
    for (Transform* person : people) {
        person->SetZ(person->GetPosition().z + way);
        if (Transform* paper = person->FindChild("Paper")) paper->SetZ(paper->GetPosition().z - way);
    }
}

void MirrorImage::OnLateUpdate() {
    if (!_camera || !_glass) return;
    const std::vector<Transform*> mirrored = FindMirrored();
    _glass->SetEnabled(!mirrored.empty());
    if (mirrored.empty()) return;
    // The camera sees only what is far behind the room.
    MoveInDepth(mirrored, kBehindTheRoom);
    _camera->Render(Camera::BeforeDraw::Skip);
    MoveInDepth(mirrored, -kBehindTheRoom);
}

void MirrorImage::OnDestroy() {
    if (Sprite* sprite = _glass && _picture ? _glass->GetSprite().Get() : nullptr) Object::DestroyNow(sprite);
    if (_picture) Object::DestroyNow(_picture.Get());
}

}  // namespace Framework::Custom
