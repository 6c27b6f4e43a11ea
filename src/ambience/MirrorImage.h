#pragma once

#include "engine/graphics/Camera.h"
#include "engine/graphics/SpriteRenderer.h"

namespace Framework::Custom {

class CharacterController;

/// The glass of a mirror, on a picture of its own: people who stand before it see themselves. They are drawn once more
/// in each frame, so small devices do without.
class MirrorImage : public Behaviour {
public:
    /// Of the glass.
    Vector2 size{1.42f, 2.1f};
    /// How large the mirrored are.
    float scale = 0.68f;
    /// The height in the room that the lower edge shows. Who stands close to the glass has the feet there.
    float floor = 0.4f;

    void OnStart() override;
    void OnLateUpdate() override;
    void OnDestroy() override;

private:
    bool IsInView() const;
    void FindPeople();
    std::vector<Transform*> FindMirrored() const;
    float GetMirroredHeight(float height) const;

    std::vector<Ref<CharacterController>> _people;  // of the room
    Ref<SpriteRenderer> _glass;
    Ref<Camera> _camera;
    Ref<RenderTarget> _picture;
};

}  // namespace Framework::Custom
