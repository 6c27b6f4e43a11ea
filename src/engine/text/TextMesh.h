#pragma once

#include "engine/graphics/Renderer.h"
#include "engine/text/Font.h"
#include "engine/text/TextAnchor.h"
#include "engine/text/TextBlock.h"

namespace Engine {

/// Words that stand in the world like a picture: the time on a clock, the price on a till.
class TextMesh : public Renderer {
public:
    DESIGNED const std::string& GetText() const { return _text; }
    WIRED void SetText(const std::string& text) { Change(_text, text); }
    DESIGNED Color GetColor() const { return _color; }
    WIRED void SetColor(Color color) { _color = color; }
    /// None: the town's own font.
    DESIGNED Ref<Font> GetFont() const { return _font; }
    void SetFont(Ref<Font> font) { Change(_font, font); }
    /// A line of font size 10 is about as high as this, in units.
    DESIGNED float GetCharacterSize() const { return _characterSize; }
    void SetCharacterSize(float size) { Change(_characterSize, size); }
    DESIGNED int GetFontSize() const { return _fontSize; }
    void SetFontSize(int size) { Change(_fontSize, size); }
    /// Times the height of a line.
    DESIGNED float GetLineSpacing() const { return _lineSpacing; }
    void SetLineSpacing(float spacing) { Change(_lineSpacing, spacing); }
    /// The point of the text that stands where the object is.
    DESIGNED TextAnchor GetAnchor() const { return _anchor; }
    void SetAnchor(TextAnchor anchor) { Change(_anchor, anchor); }
    DESIGNED TextAlignment GetAlignment() const { return _alignment; }
    void SetAlignment(TextAlignment alignment) { Change(_alignment, alignment); }
    /// Moves the words behind the object, or with a number below 0 in front of it.
    DESIGNED float GetOffsetZ() const { return _offsetZ; }
    void SetOffsetZ(float offset) { Change(_offsetZ, offset); }

    // Kept for saves; they have no effect.
    DESIGNED float tabSize = 4;
    DESIGNED int fontStyle = 0;
    DESIGNED bool richText = true;

protected:
    Bounds MeasureBounds() override;
    void Draw(Batcher& batcher, const Camera& camera) override;

private:
    template <class T>
    void Change(T& value, const T& newValue) {
        value = newValue;
        ForgetBounds();
    }
    /// What the words cover in the object's own space.
    Rect LayOut();

    std::string _text;
    Color _color = Color::white;
    Ref<Font> _font;
    float _characterSize = 1;
    int _fontSize = 10;
    float _lineSpacing = 1;
    TextAnchor _anchor = TextAnchor::UpperLeft;
    TextAlignment _alignment = TextAlignment::Left;
    float _offsetZ = 0;

    TextStyle _style;
    TextBlock _block;
};

}  // namespace Engine
