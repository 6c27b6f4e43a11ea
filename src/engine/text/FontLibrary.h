#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <tuple>

#include "engine/text/FontFace.h"

namespace Engine {

/// Finds the faces that a text is written with. A font is asked for by name; what its own face lacks comes from faces
/// of the same warm, rounded kind for each script, so every language of the town can be written with every font.
class FontLibrary {
public:
    /// The one library of the process, with the fonts of the town's content and those of the system.
    static FontLibrary& Shared();

    /// The language that texts are in, as "zh-Hant". Chinese characters look different in each language that uses them.
    void SetLanguage(std::string language);
    const std::string& GetLanguage() const { return _language; }

    /// Whether there is a font of that name; logged once where not.
    bool Has(std::string_view name) { return Open(name) != nullptr; }
    /// A face by its file's name without ending. An unknown or broken one is reported once, and the default takes its
    /// place; only without any font on the device is there none.
    const FontFace* Find(std::string_view name);

    /// The face that draws this character in a text of the font, for a character of that script (a four-letter tag)
    /// and a text in that language; none when no face has it.
    const FontFace* FaceFor(const FontFace& font, char32_t character, uint32_t script, std::string_view language);

    /// Rises whenever texts that were laid out before would come out differently now.
    int GetVersion() const { return _version; }

    static constexpr std::string_view kDefaultFont = "Quicksand-Bold";

private:
    const FontFace* Open(std::string_view name, int index = 0, float extraWeight = 0);
    void Scan(const std::filesystem::path& folder);

    std::map<std::string, std::filesystem::path, std::less<>> _files;
    std::map<std::tuple<std::string, int, float>, std::unique_ptr<FontFace>> _faces;  // file, index, extra weight
    std::set<std::string, std::less<>> _reported;
    std::set<char32_t> _unwritable;
    std::string _language = "en";
    int _version = 0;
};

}  // namespace Engine
