#pragma once

#include "engine/core/DataAsset.h"
#include "engine/graphics/Sprite.h"
#include "framework/Namespaces.h"

namespace Framework::Core::App {

struct RECORD UITexture {
    Ref<Engine::Sprite> Sprite;
    Vector3 Position;  // kept for content
};

struct RECORD UIPopupTextureSelector {
    UITexture Background, ButtonOk, ButtonCancel;
};

/// The pictures of this edition's popups.
class UITextureSelector : public DataAsset {
public:
    UIPopupTextureSelector PopupTextures;
};

}  // namespace Framework::Core::App
