#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <string>
#include <vector>

struct FT_FaceRec_;
struct hb_font_t;

namespace Engine {

/// The picture of one glyph: coverage from 0 to 255, top row first.
struct GlyphPicture {
    int width = 0, height = 0;
    int left = 0, top = 0;  // from the pen's position on the baseline to the upper left corner, in pixels, y up
    std::vector<uint8_t> coverage;
};

/// One face of a font file. Its measures are in parts of the font size, so one layout serves every size on the screen.
class FontFace {
public:
    /// None when the file can't be read as a font. Extra weight, in parts of the font size, thickens all strokes.
    static std::unique_ptr<FontFace> Open(const std::filesystem::path& file, int index = 0, float extraWeight = 0);
    ~FontFace();
    FontFace(const FontFace&) = delete;
    FontFace& operator=(const FontFace&) = delete;

    const std::string& GetName() const { return _name; }
    /// Never reused within a run, so that glyphs can be told apart by number.
    int GetIdentifier() const { return _identifier; }
    /// From the baseline to the top and to the bottom of a line, both positive.
    float GetAscent() const { return _ascent; }
    float GetDescent() const { return _descent; }

    bool Has(char32_t character) const;
    /// The glyph as drawn at this many pixels per font size.
    GlyphPicture Draw(uint32_t glyph, int pixelSize) const;

    hb_font_t* GetShaping() const { return _shaping; }
    /// Shaping positions are whole numbers; this makes them parts of the font size.
    float GetShapingUnit() const { return _shapingUnit; }

private:
    FontFace() = default;

    std::string _name;
    int _identifier = 0;
    float _ascent = 0, _descent = 0, _shapingUnit = 0, _extraWeight = 0;
    FT_FaceRec_* _drawing = nullptr;
    hb_font_t* _shaping = nullptr;
};

}  // namespace Engine
