/*
 * Lets tools uncover pictures on a canvas dab by dab, and decides when a picture is finished or
 * the canvas is empty. Zone events choose the tool and its picture, and its moves lead to
 * UpdateTexture, which blends pixels of that picture into the sprite's texture. When a draggable
 * leaves, the canvas is compared with the last picture or, after wiping, with the ground colour.
 * This rests on _lastTemplate, which outlives the tool's visit, and on the parts that FindParts
 * fetches before the tool handlers are added.
 */
#include "gadgets/paint/PaintableArea.h"

#include "framework/core/Debug.h"
#include "gadgets/paint/Painting.h"
#include "rooms/RoomManager.h"
#include "rules/holders/DataHolderInt.h"
#include "rules/holders/DataHolderVector2.h"
#include "touch/Clickable.h"
#include "touch/Draggable.h"
#include "touch/Zone.h"

namespace Framework::Custom {

constexpr float kCanvasPixelsPerUnit = 100;
/// Paler pixels of a picture need not be painted.
constexpr float kVisibleOpacity = 0.6f;

// Life ----------------------------------------------------------------------------------------------------------------

void PaintableArea::OnCreate() {
    auto* rooms = FindManager<RoomManager>();
    if (!rooms) return;
    rooms->OnRoomBeforeSave.Add(this, &PaintableArea::SaveTexture);
    rooms->OnRoomLoaded.Add(this, &PaintableArea::LoadTexture);
}

// The zone's handlers come last, when all three parts are known to be there, so they may use _area
// without a test.
bool PaintableArea::FindParts() {
    const auto require = [this](const Component* part, std::string_view name) {
        if (!part) Debug::LogError("PaintableArea must have a " + std::string(name) + " in order to work", this);
        return part != nullptr;
    };
    auto* zone = GetComponentInChildren<Zone>();
    _area = GetComponentInChildren<BoxCollider2D>();
    _renderer = GetComponentInChildren<SpriteRenderer>();
    if (!require(zone, "Zone") || !require(_area.Get(), "BoxCollider2D")) return false;
    // Places are counted from this object's position, and UpdateTexture adds half the area to
    // count from the lower left corner. That needs a box without an offset.
    if (_area->GetOffset() != Vector2()) {
        Debug::LogWarning("The offset of the boxCollider was set to 0 by the PaintableArea script", this);
        _area->SetOffset({});
    }
    if (!require(_renderer.Get(), "SpriteRenderer")) return false;
    zone->onDraggableEnter.Add(this, &PaintableArea::HandleEnter);
    zone->onDraggableDrag.Add(this, &PaintableArea::HandleDrag);
    zone->onDraggableExit.Add(this, &PaintableArea::HandleExit);
    return true;
}

void PaintableArea::OnStart() {
    if (!FindParts()) return;
    if (eraseClickable) {
        eraseClickable->onPointerHold.Add(this, &PaintableArea::HandleEraseHold);
        eraseClickable->onPointerUp.Add(this, &PaintableArea::HandleEraseUp);
    }
    GenerateShrinkedTextures();
    // A sprite that is already there serves as the canvas. _ownCanvas then stays empty, and
    // OnDestroy leaves that sprite alone.
    if (_renderer->GetSprite()) return;
    const Vector2 size = _area->GetSize() * kCanvasPixelsPerUnit;
    // A hundred times 1.3 is a bit less than 130.
    const Vector2Int whole{static_cast<int>(size.x + 0.001f), static_cast<int>(size.y + 0.001f)};
    _ownCanvas = ShowNewPicture(*_renderer, whole, {0.5f, 0.5f}, defaultColor);
}

void PaintableArea::OnDestroy() {
    DestroyPicture(_renderer.Get(), _ownCanvas.Get());
    for (const Ref<Texture2D>& shrunk : _shrunk) DestroyNow(shrunk.Get());
}

void PaintableArea::GenerateShrinkedTextures() {
    const Vector2 room = _area->GetSize() * kCanvasPixelsPerUnit;
    for (const Ref<Texture2D>& painted : paintedTextures) {
        if (!painted) return;
        const Vector2 size(painted->GetWidth(), painted->GetHeight());
        // The smaller ratio keeps the proportions: on a canvas of 300 by 200 pixels, a picture of
        // 600 by 300 has the ratios 0.5 and 0.67 and becomes 300 by 150.
        const float share = std::min(room.x / size.x, room.y / size.y);
        const Vector2Int shrunk{static_cast<int>(size.x * share), static_cast<int>(size.y * share)};
        // A picture that fits gets an empty entry, so that both lists share their indices.
        // GetTemplateTexture then takes the original.
        _shrunk.push_back(share < 1 ? painted->Resized(shrunk) : nullptr);
    }
}

void PaintableArea::SaveTexture() {
    if (const Texture2D* canvas = GetTexture2D()) pixels = canvas->GetPixels();
}

void PaintableArea::LoadTexture() {
    Texture2D* canvas = GetTexture2D();
    // Saved colours only go back onto a canvas with as many pixels, such as 48180 for 330 by 146.
    // Otherwise it stays as it is.
    if (!canvas || pixels.empty() || pixels.size() != size_t(canvas->GetWidth()) * canvas->GetHeight()) return;
    canvas->SetPixels(pixels);
    canvas->Apply();
}

Texture2D* PaintableArea::GetTexture2D() const {
    const Sprite* sprite = _renderer ? _renderer->GetSprite().Get() : nullptr;
    return sprite ? Cast<Texture2D>(sprite->GetTexture()) : nullptr;
}

Texture2D* PaintableArea::GetTemplateTexture(int textureIndex) const {
    if (textureIndex < 0 || textureIndex >= static_cast<int>(paintedTextures.size())) return nullptr;
    const bool isShrunk = textureIndex < static_cast<int>(_shrunk.size()) && _shrunk[textureIndex];
    return (isShrunk ? _shrunk : paintedTextures)[textureIndex].Get();
}

// Tools ---------------------------------------------------------------------------------------------------------------

void PaintableArea::HandleEnter(ZoneEventData&, DraggableEventData& data) {
    auto* number =
        IsTool(data.draggable.Get(), draggableName) ? data.draggable->GetComponent<DataHolderInt>() : nullptr;
    if (!number) return;
    const int index = number->GetValue();
    // A negative number passes, since it belongs to a wiping tool.
    if (index >= static_cast<int>(paintedTextures.size())) return;
    // The newest tool takes over from one that is still over the canvas. A wiping finger can set
    // _lastTemplate to -1 later, while _toolTemplate stays what this tool paints.
    _lastTemplate = _toolTemplate = index;
    _tool = data.draggable;
}

void PaintableArea::HandleDrag(ZoneEventData& zone, DraggableEventData& data) {
    // When the newer of two tools leaves, _tool is empty, and the next move of the older one takes
    // it up again.
    if (!_tool) HandleEnter(zone, data);  // another one was in its place
    if (!_tool || data.draggable != _tool) return;
    Vector2 place = FromMiddle(_tool->GetTransform().GetPosition());
    if (auto* offset = _tool->GetComponent<DataHolderVector2>()) place += offset->GetValue();
    UpdateTexture(place, _toolTemplate);
}

void PaintableArea::HandleExit(ZoneEventData&, DraggableEventData& data) {
    if (!_tool) return;
    // A wiping tool first lets IsErased empty the canvas. If too much is left, the comparison ends
    // at once, as no picture has the index -1.
    if (compareOnExit && (_toolTemplate >= 0 || !IsErased())) CompareToLastTemplate(defaultDivergencePercentage);
    if (data.draggable == _tool) _tool = nullptr;
}

void PaintableArea::HandleEraseHold(HoldInputData data) {
    _lastTemplate = -1;
    UpdateTexture(FromMiddle(data.worldPosition), -1);
}

void PaintableArea::HandleEraseUp() {
    if (compareOnExit) IsErased();
}

// Painting ------------------------------------------------------------------------------------------------------------

Vector2Int PaintableArea::GetOffset(const Texture2D& shown) const {
    const Texture2D* canvas = GetTexture2D();
    // Centres the picture: 300 by 150 pixels on a canvas of 300 by 200 begin at (0, 25). Callers
    // must have made sure that there is a canvas.
    return {(canvas->GetWidth() - shown.GetWidth()) / 2, (canvas->GetHeight() - shown.GetHeight()) / 2};
}

void PaintableArea::UpdateTexture(Vector2 localPosition, int templateIndex) {
    Texture2D* canvas = GetTexture2D();
    // With 3, two calls only count and the third paints; with 1 or less none is skipped. Tools and
    // the wiping finger share the counter.
    if (!canvas || ++_updateTimer < updateEveryXDrag) return;
    _updateTimer = 0;
    finishedTextureIndex = -1;
    const Texture2D* shown = GetTemplateTexture(templateIndex);
    const Vector2Int offset = shown ? GetOffset(*shown) : Vector2Int();
    const Vector2 area = _area->GetSize();
    const Vector2Int middle = FindPixel(*canvas, localPosition + area / 2, area);
    const int round = 2 * brushRadius + 1;
    const int width = brushTexture ? brushTexture->GetWidth() : round;
    const int height = brushTexture ? brushTexture->GetHeight() : round;
    // The extra 1 broadens the tips of the circle: with a radius of 20 the outermost row has three
    // pixels instead of one, since 400 + 1 still counts as inside.
    const auto isInCircle = [r = brushRadius](int x, int y) {
        return (x - r) * (x - r) + (y - r) * (y - r) <= r * r + 1;
    };
    for (int i = 0; i < height; ++i)
        for (int j = 0; j < width; ++j) {
            const int x = middle.x - brushRadius + j, y = middle.y - brushRadius + i;
            if (!HasPixel(*canvas, x, y)) continue;
            const float share = brushTexture ? brushTexture->GetPixel(j, i).a : isInCircle(j, i) ? 1 : 0;
            if (share <= 0) continue;
            if (templateIndex < 0) {
                BlendPixel(*canvas, x, y, defaultColor, share);
            } else if (shown && HasPixel(*shown, x - offset.x, y - offset.y)) {
                const Color color = shown->GetPixel(x - offset.x, y - offset.y);
                // Opacity counts here and again in BlendPixel. Over a clear pixel, a colour with
                // opacity 0.6 gives 0.36 after one full dab and 0.504 after the second, and so
                // nears 0.6.
                BlendPixel(*canvas, x, y, color, share * color.a);
            }
        }
    canvas->Apply();
}

void PaintableArea::ErasePainting() {
    if (Texture2D* canvas = GetTexture2D()) {
        canvas->Fill(defaultColor);
        canvas->Apply();
    }
    PaintErased.Invoke();
    OnPaintingErased();
}

bool PaintableArea::IsErased() {
    const Texture2D* canvas = GetTexture2D();
    // After a tool with a picture, the canvas is not emptied here, however little is on it.
    if (!canvas || _lastTemplate.value_or(-1) >= 0) return false;
    const std::vector<Color> colors = canvas->GetPixels();
    const auto left = std::count_if(colors.begin(), colors.end(), [&](Color c) { return !(c == defaultColor); });
    // At 10 percent, up to 6000 of 60000 pixels may be left. Each one that is not exactly the
    // ground colour counts, even if it is nearly clear.
    if (left * 100.f > defaultDivergencePercentage * static_cast<float>(colors.size())) return false;
    ErasePainting();
    return true;
}

// Finishing -----------------------------------------------------------------------------------------------------------

template <class Act>
void PaintableArea::ForEachVisible(const Texture2D& shown, const Act& act) const {
    const Vector2Int offset = GetOffset(shown);
    for (int y = 0; y < shown.GetHeight(); ++y)
        for (int x = 0; x < shown.GetWidth(); ++x)
            if (const Color color = shown.GetPixel(x, y); color.a >= kVisibleOpacity)
                act(PixelData{x + offset.x, y + offset.y, color});
}

void PaintableArea::CompareToLastTemplate(int acceptableMissingPercentage) {
    const int index = _lastTemplate.value_or(-1);
    const Texture2D *shown = GetTemplateTexture(index), *canvas = GetTexture2D();
    if (!shown || !canvas) return;
    int visible = 0;
    std::vector<PixelData> incorrect;
    ForEachVisible(*shown, [&](const PixelData& pixel) {
        ++visible;
        if (!(canvas->GetPixel(pixel.x, pixel.y) == pixel.color)) incorrect.push_back(pixel);
    });
    // At 10 percent, a picture with 5000 visible pixels is finished with up to 500 that don't
    // match exactly.
    if (static_cast<float>(incorrect.size()) * 100 > static_cast<float>(acceptableMissingPercentage * visible)) return;
    TellFinished(index);
    if (finishOnExit) FinishPainting(incorrect);
}

void PaintableArea::TellFinished(int index) {
    // Listeners of PaintingFinished still see the former finishedTextureIndex; those of
    // OnPaintingFinished see the new one.
    PaintingFinished.Invoke();
    finishedTextureIndex = index;
    OnPaintingFinished(index);
}

void PaintableArea::FinishPainting(const std::vector<PixelData>& incorrectPixels) {
    Texture2D* canvas = GetTexture2D();
    if (!canvas) return;
    for (const PixelData& pixel : incorrectPixels) canvas->SetPixel(pixel.x, pixel.y, pixel.color);
    canvas->Apply();
}

void PaintableArea::PaintAll(int index) {
    const Texture2D* shown = GetTemplateTexture(index);
    // _lastTemplate counts as -1 before the first tool and after wiping, so nothing is completed
    // then, whichever index is asked for.
    if (!shown || _lastTemplate.value_or(-1) < 0 || !GetTexture2D()) return;
    std::vector<PixelData> all;
    ForEachVisible(*shown, [&](const PixelData& pixel) { all.push_back(pixel); });
    FinishPainting(all);
    TellFinished(index);
}

void PaintableArea::FinishLastPainting() { PaintAll(_lastTemplate.value_or(-1)); }
void PaintableArea::PaintPaintingByIndex(int index) { PaintAll(index); }

}  // namespace Framework::Custom
