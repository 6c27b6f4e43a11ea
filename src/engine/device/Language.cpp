#include "engine/device/Language.h"

#include "engine/reflection/Type.h"

namespace Engine {
namespace {

struct Code {
    std::string_view code;
    Language language;
};
constexpr Code kCodes[] = {
    {"af", Language::Afrikaans},  {"ar", Language::Arabic},        {"be", Language::Belarusian},
    {"bg", Language::Bulgarian},  {"bs", Language::SerboCroatian}, {"ca", Language::Catalan},
    {"cs", Language::Czech},      {"da", Language::Danish},        {"de", Language::German},
    {"el", Language::Greek},      {"en", Language::English},       {"es", Language::Spanish},
    {"et", Language::Estonian},   {"eu", Language::Basque},        {"fi", Language::Finnish},
    {"fo", Language::Faroese},    {"fr", Language::French},        {"he", Language::Hebrew},
    {"hi", Language::Hindi},      {"hr", Language::SerboCroatian}, {"hu", Language::Hungarian},
    {"id", Language::Indonesian}, {"in", Language::Indonesian},    {"is", Language::Icelandic},
    {"it", Language::Italian},    {"iw", Language::Hebrew},        {"ja", Language::Japanese},
    {"ko", Language::Korean},     {"lt", Language::Lithuanian},    {"lv", Language::Latvian},
    {"nb", Language::Norwegian},  {"nl", Language::Dutch},         {"nn", Language::Norwegian},
    {"no", Language::Norwegian},  {"pl", Language::Polish},        {"pt", Language::Portuguese},
    {"ro", Language::Romanian},   {"ru", Language::Russian},       {"sh", Language::SerboCroatian},
    {"sk", Language::Slovak},     {"sl", Language::Slovenian},     {"sr", Language::SerboCroatian},
    {"sv", Language::Swedish},    {"th", Language::Thai},          {"tr", Language::Turkish},
    {"uk", Language::Ukrainian},  {"vi", Language::Vietnamese},
};

}  // namespace

std::string ToText(Language language) {
    Type::BuildTables();
    return TypeOf<Language>().GetEnumeratorText(static_cast<int64_t>(language));
}

Language LanguageOfLocale(std::string_view locale) {
    const std::string_view code = locale.substr(0, locale.find_first_of("-_.@"));
    const auto mentions = [&](std::string_view part) { return locale.find(part) != std::string_view::npos; };
    if (code == "zh") {
        if (mentions("Hant") || mentions("TW") || mentions("HK") || mentions("MO")) return Language::ChineseTraditional;
        if (mentions("Hans") || mentions("CN") || mentions("SG")) return Language::ChineseSimplified;
        return Language::Chinese;
    }
    for (const Code& known : kCodes)
        if (known.code == code) return known.language;
    return Language::Unknown;
}

}  // namespace Engine
