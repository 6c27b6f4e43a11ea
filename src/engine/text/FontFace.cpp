/*
 * Opens a font file twice, with FreeType to draw glyphs and with HarfBuzz to shape text, and keeps
 * both handles in one FontFace. Both read the same face index, so the glyph numbers that shaping
 * gives can be passed to Draw.
 */
#include "engine/text/FontFace.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include <hb-ot.h>
#include <hb.h>

namespace Engine {
namespace {

FT_Library Library() {
    static const FT_Library library = [] {
        FT_Library created = nullptr;
        FT_Init_FreeType(&created);
        return created;
    }();
    return library;
}

int lastIdentifier = 0;

}  // namespace

std::unique_ptr<FontFace> FontFace::Open(const std::filesystem::path& file, int index, float extraWeight) {
    // From here on the destructor cleans up after an early return; it skips handles that are still
    // null.
    std::unique_ptr<FontFace> face(new FontFace);
    if (FT_New_Face(Library(), file.c_str(), index, &face->_drawing) != 0) return nullptr;
    if (!FT_IS_SCALABLE(face->_drawing)) return nullptr;

    hb_blob_t* blob = hb_blob_create_from_file(file.c_str());
    hb_face_t* shaped = hb_face_create(blob, index);
    // HarfBuzz counts references: the face keeps the blob and the font keeps the face, so our own
    // can be dropped at once.
    hb_blob_destroy(blob);
    face->_shaping = hb_font_create(shaped);
    const int unitsPerSize = hb_face_get_upem(shaped);
    hb_face_destroy(shaped);
    // Positions then come in the font's own units: with 1000 units per size, an advance of 250
    // becomes 0.25.
    hb_font_set_scale(face->_shaping, unitsPerSize, unitsPerSize);

    face->_name = file.stem().string();
    face->_identifier = ++lastIdentifier;
    face->_extraWeight = extraWeight;
    face->_shapingUnit = 1.0f / unitsPerSize;
    face->_ascent = face->_drawing->ascender * face->_shapingUnit;
    face->_descent = -face->_drawing->descender * face->_shapingUnit;
    return face;
}

FontFace::~FontFace() {
    if (_shaping) hb_font_destroy(_shaping);
    if (_drawing) FT_Done_Face(_drawing);
}

bool FontFace::Has(char32_t character) const { return FT_Get_Char_Index(_drawing, character) != 0; }

GlyphPicture FontFace::Draw(uint32_t glyph, int pixelSize) const {
    GlyphPicture picture;
    // No hinting: it would change the widths that the layout counts on.
    if (FT_Set_Pixel_Sizes(_drawing, 0, pixelSize) != 0 || FT_Load_Glyph(_drawing, glyph, FT_LOAD_NO_HINTING) != 0)
        return picture;
    if (_extraWeight > 0 && _drawing->glyph->format == FT_GLYPH_FORMAT_OUTLINE) {
        // Outline lengths are in 64ths of a pixel: 0.035 at 40 pixels gives 89. Emboldening grows
        // the outline to the right and up, so it is moved back by half to stay centred.
        const auto strength = static_cast<FT_Pos>(_extraWeight * pixelSize * 64);
        FT_Outline_Embolden(&_drawing->glyph->outline, strength);
        FT_Outline_Translate(&_drawing->glyph->outline, -strength / 2, -strength / 2);
    }
    if (FT_Render_Glyph(_drawing->glyph, FT_RENDER_MODE_NORMAL) != 0) return picture;
    const FT_Bitmap& bitmap = _drawing->glyph->bitmap;
    picture.width = static_cast<int>(bitmap.width);
    picture.height = static_cast<int>(bitmap.rows);
    picture.left = _drawing->glyph->bitmap_left;
    picture.top = _drawing->glyph->bitmap_top;
    picture.coverage.resize(bitmap.width * bitmap.rows);
    // Bitmap rows can be padded, so they are stepped by pitch and packed to width.
    for (int y = 0; y < picture.height; ++y)
        std::copy_n(bitmap.buffer + y * bitmap.pitch, picture.width, picture.coverage.data() + y * picture.width);
    return picture;
}

}  // namespace Engine
