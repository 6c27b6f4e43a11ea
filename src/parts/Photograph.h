#pragma once

#include "engine/graphics/SpriteRenderer.h"
#include "framework/core/ComeToRest.h"
#include "framework/core/IIrreplaceable.h"

namespace Framework::Custom {

/// Keeps the photograph that a picture of a thing shows, wherever the thing is taken. It is stored with the first save, so
/// those that a child doesn't keep leave nothing behind, and its memory is free again when nobody shows it any more.
class Photograph : public Behaviour, public IComeToRest, public IIrreplaceable {
public:
    /// Puts a new photograph in the place of the picture that the renderer shows.
    static void Show(SpriteRenderer& renderer, Sprite& photograph);
    /// Those that no room and no parcel names any more give their space on the device back.
    static void FreeOld();

    void OnCreate() override;
    void OnDestroy() override;
    void ComeToRest() override;

private:
    Ref<Sprite> _shown;
};

}  // namespace Framework::Custom
