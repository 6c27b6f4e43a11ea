/*
 * Gives out one Font object for each name and keeps it in a static map, so later calls return the
 * same object.
 */
#include "engine/text/Font.h"

#include <map>
#include <string>

#include "engine/core/Ref.h"
#include "engine/text/FontLibrary.h"

namespace Engine {

Font* Font::Find(std::string_view name) {
    static std::map<std::string, Ref<Font>, std::less<>> fonts;
    // An entry with an empty reference counts as missing.
    if (const auto found = fonts.find(name); found != fonts.end() && found->second) return found->second.Get();
    if (!FontLibrary::Shared().Has(name)) return nullptr;
    const StoredContentScope stored;
    Font* font = Object::Create<Font>();
    font->SetName(std::string(name));
    fonts[font->GetName()] = font;
    return font;
}

}  // namespace Engine
