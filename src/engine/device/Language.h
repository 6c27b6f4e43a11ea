#pragma once

#include <string>
#include <string_view>

namespace Engine {

/// The languages that a device can report. Content names files and keys after them.
enum class Language {
    Afrikaans,
    Arabic,
    Basque,
    Belarusian,
    Bulgarian,
    Catalan,
    Chinese,
    Czech,
    Danish,
    Dutch,
    English,
    Estonian,
    Faroese,
    Finnish,
    French,
    German,
    Greek,
    Hebrew,
    Hungarian,
    Icelandic,
    Indonesian,
    Italian,
    Japanese,
    Korean,
    Latvian,
    Lithuanian,
    Norwegian,
    Polish,
    Portuguese,
    Romanian,
    Russian,
    SerboCroatian,
    Slovak,
    Slovenian,
    Spanish,
    Swedish,
    Thai,
    Turkish,
    Ukrainian,
    Vietnamese,
    ChineseSimplified,
    ChineseTraditional,
    Hindi,
    Unknown,
};

/// The name as it is declared.
std::string ToText(Language language);
/// From a locale such as "pt-BR", "zh-Hant-HK" or "de_DE.UTF-8".
Language LanguageOfLocale(std::string_view locale);

}  // namespace Engine
