#pragma once

#include "TestDisplay.h"
#include "TestWorld.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/Texture2D.h"

inline constexpr Color32 kRed{255, 0, 0, 255}, kGreen{0, 255, 0, 255}, kBlue{0, 0, 255, 255},
    kWhite{255, 255, 255, 255}, kBlack{0, 0, 0, 255};

/// A world that is looked at: 4 units across and 3 high, 80 pixels a unit, the origin in the middle.
struct Stage : TestWorld {
    Camera& camera;
    Texture2D& texture;

    Stage() : camera((TestDisplay(), Spawn<Camera>("camera", {0, 0, -10}))), texture(*MakeTexture()) {
        camera.orthographicSize = 1.5f;
        camera.GetGameObject().SetTag("MainCamera");
    }

    /// Two by two fields of 10 pixels: red and green below, blue and white above.
    static Texture2D* MakeTexture() {
        Texture2D* texture = Texture2D::Create({20, 20});
        for (int y = 0; y < 20; ++y)
            for (int x = 0; x < 20; ++x)
                texture->SetPixel(x, y, ToColor(y < 10 ? (x < 10 ? kRed : kGreen) : (x < 10 ? kBlue : kWhite)));
        texture->Apply();
        return texture;
    }

    SpriteRenderer& Show(Vector3 position, Color color = Color::white, Transform* parent = nullptr) {
        SpriteRenderer& renderer = Spawn<SpriteRenderer>("picture", position, parent);
        renderer.SetSprite(Sprite::Create(&texture, {0.5f, 0.5f}, 20));
        renderer.SetColor(color);
        return renderer;
    }

    Pixels Picture() {
        StepFrames(1);
        return TakeTestPicture();
    }
    /// The colour at a place in the world.
    Color32 At(const Pixels& picture, float x, float y) {
        return picture.At(static_cast<int>(160 + x * 80), static_cast<int>(120 + y * 80));
    }
};
