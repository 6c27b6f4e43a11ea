/*
 * Indexes the font files of two folders by name and opens their faces only when asked for. Find
 * settles a text's own face, with the default and then any readable font behind it; FaceFor works
 * character by character, trying that face and then the fallback table. Both load through Open,
 * which keeps every opened face, so the returned pointers stay good as long as the library does.
 */
#include "engine/text/FontLibrary.h"

#include <hb.h>

#include <cstdio>

#include "engine/content/BakedContent.h"
#include "engine/core/Log.h"

namespace Engine {
namespace {

/// Who writes a script that the text's own font lacks. Rows are tried from the top.
struct Fallback {
    hb_script_t script;         // HB_SCRIPT_COMMON: any
    std::string_view language;  // how the text's language starts; empty: any
    std::string_view bold, regular;
    int index;                // of the face in a file with several
    float missingWeight = 0;  // how much thinner than the town's bold letters its bold ones are
};

constexpr std::string_view kChinese = "NotoSansCJK-Bold", kChineseRegular = "NotoSansCJK-Regular";
// Order decides, so rows for one script stand above the HB_SCRIPT_COMMON rows that take any
// script. A Han character in a zh-Hans text passes over the ja, ko and zh-Hant rows, tries
// NotoSans, and then face 2 of the kChinese file.
constexpr Fallback kFallbacks[] = {
    {HB_SCRIPT_CYRILLIC, "", "Comfortaa-Bold", "Comfortaa-Regular", 0, 0.015f},
    {HB_SCRIPT_GREEK, "", "Comfortaa-Bold", "Comfortaa-Regular", 0, 0.015f},
    {HB_SCRIPT_ARABIC, "", "NotoKufiArabic-Bold", "NotoKufiArabic-Regular", 0},
    {HB_SCRIPT_HEBREW, "", "NotoSansHebrew-Bold", "NotoSansHebrew-Regular", 0},
    {HB_SCRIPT_HANGUL, "", "NanumSquareRoundB", "NanumSquareRoundR", 0},
    {HB_SCRIPT_HIRAGANA, "", "MTLmr3m", "MTLmr3m", 0, 0.035f},
    {HB_SCRIPT_KATAKANA, "", "MTLmr3m", "MTLmr3m", 0, 0.035f},
    {HB_SCRIPT_HAN, "ja", "MTLmr3m", "MTLmr3m", 0, 0.035f},
    {HB_SCRIPT_HAN, "ja", kChinese, kChineseRegular, 0},
    {HB_SCRIPT_HAN, "ko", kChinese, kChineseRegular, 1},
    {HB_SCRIPT_HAN, "zh-Hant", kChinese, kChineseRegular, 3},
    {HB_SCRIPT_COMMON, "", "NotoSans-Bold", "NotoSans-Regular", 0},
    {HB_SCRIPT_COMMON, "", kChinese, kChineseRegular, 2},
    {HB_SCRIPT_COMMON, "", "NotoSansSymbols2-Regular", "NotoSansSymbols2-Regular", 0},
};

}  // namespace

FontLibrary& FontLibrary::Shared() {
    static FontLibrary library = [] {
        FontLibrary made;
        made.Scan("/usr/share/fonts");
        // Scanned last, because insert_or_assign lets the later file win where both folders have
        // the same name.
        made.Scan(BakedContent::DefaultFolder() / "fonts");
        return made;
    }();
    return library;
}

void FontLibrary::Scan(const std::filesystem::path& folder) {
    // Errors are returned, not thrown: a missing folder ends the loop at once, and a failure on
    // the way keeps the files found so far.
    std::error_code error;
    for (std::filesystem::recursive_directory_iterator file(folder, error), end; !error && file != end;
         file.increment(error)) {
        const std::string ending = file->path().extension().string();
        if (ending == ".ttf" || ending == ".otf" || ending == ".ttc")
            _files.insert_or_assign(file->path().stem().string(), file->path());
    }
}

void FontLibrary::SetLanguage(std::string language) {
    if (language == _language) return;
    _language = std::move(language);
    ++_version;
}

const FontFace* FontLibrary::Open(std::string_view name, int index, float extraWeight) {
    const auto file = _files.find(name);
    if (file != _files.end()) {
        // The key has index and weight, since one file can give several faces. A face that fails
        // to open leaves a null entry, so the next call tries again, but the name is reported only
        // once.
        auto& face = _faces[{file->second.string(), index, extraWeight}];
        if (!face) face = FontFace::Open(file->second, index, extraWeight);
        if (face) return face.get();
    }
    if (_reported.emplace(name).second) {
        Log::Warning(file == _files.end() ? "There is no font named " + std::string(name)
                                          : "The font " + file->second.string() + " can't be read");
    }
    return nullptr;
}

const FontFace* FontLibrary::Find(std::string_view name) {
    if (!name.empty() && name != kDefaultFont) {
        if (const FontFace* face = Open(name)) return face;
    }
    if (const FontFace* face = Open(kDefaultFont)) return face;
    for (const auto& [other, file] : _files) {
        if (const FontFace* face = Open(other)) return face;
    }
    return nullptr;
}

const FontFace* FontLibrary::FaceFor(const FontFace& font, char32_t character, uint32_t script,
                                     std::string_view language) {
    if (font.Has(character)) return &font;
    const bool bold = font.GetName().find("Bold") != std::string::npos;
    for (const Fallback& fallback : kFallbacks) {
        if (fallback.script != HB_SCRIPT_COMMON && fallback.script != script) continue;
        if (!language.starts_with(fallback.language)) continue;
        // Only a bold font gets the thickening; regular fallbacks are opened as they are.
        const FontFace* face =
            bold ? Open(fallback.bold, fallback.index, fallback.missingWeight) : Open(fallback.regular, fallback.index);
        if (face && face->Has(character)) return face;
    }
    // The insertion tells whether the character is new here, so each is logged once, whatever font
    // it was asked for.
    if (_unwritable.insert(character).second) {
        char number[16];
        std::snprintf(number, sizeof number, "U+%04X", static_cast<unsigned>(character));
        Log::Warning(std::string("No font has the character ") + number);
    }
    return nullptr;
}

}  // namespace Engine
