#pragma once

#include "engine/text/Font.h"
#include "engine/text/TextAnchor.h"
#include "engine/text/TextBlock.h"
#include "engine/ui/Graphic.h"

namespace Engine {

/// Shows words in any language of the town, in reading order. Lines end at the widget's edge; what doesn't fit in its
/// height is seen all the same, unless it shrinks.
class Text : public Graphic {
public:
    std::string text;
    /// None: the town's own font.
    Ref<Font> font;
    int fontSize = 14;
    /// Times the height of a line.
    float lineSpacing = 1;
    TextAnchor alignment = TextAnchor::UpperLeft;
    /// Off: lines end only at line breaks.
    bool wraps = true;
    /// The letters become smaller where the text would be larger than the widget.
    DESIGNED bool shrinks = false;

    WIRED void SetText(const std::string& newText) { text = newText; }

    /// The space that the text takes in a widget as wide as it is now.
    Vector2 GetTextSize() { return LayOut().size; }

    void Paint(WidgetPainter& painter) override;

private:
    const TextLayout& LayOut();

    TextStyle _style;
    TextBlock _block;
};

}  // namespace Engine
