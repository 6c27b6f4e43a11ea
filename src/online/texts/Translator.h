#pragma once

#include <map>

#include "engine/device/Language.h"
#include "online/files/ScriptableFileClient.h"

namespace Services {

/// A file with texts from the server.
struct RECORD TranslationData {
    struct RECORD TranslationEntry {
        std::string Key, Translation;
    };
    std::vector<TranslationEntry> Entries;
};

/// What somebody far away has written may be endless: the first 500 characters are shown.
std::string ShortenText(const std::string& text);

/// Texts from the server, for what came from there too. A file for each language, such as "Translations/German.json",
/// goes over one for all languages. The town's own texts are in `Localization`.
class Translator : public DataAsset {
public:
    /// How the names of the files end that count in every language.
    std::string DefaultTranslationFile;
    /// How the names of all of them begin.
    std::string TranslationsDirectory = "Translations";
    Ref<ScriptableFileClient> FileClient, DevelopmentFileClient;

    /// The one of this app. None, with an error in the log, where content lacks it.
    static Translator* GetInstance();

    /// Empty where there is no such text.
    Task<std::string> GetTranslationAsync(Language language, std::string key);
    /// Has the texts of a language fetched. What was fetched stays until the end of the run; after an error the next
    /// one to ask tries again.
    Task<> PreloadLanguageAsync(Language language);

private:
    struct Table {
        std::map<std::string, std::string> texts;
        bool isWhole = true;  // else a file is missing, which the server may have the next time
    };
    using TablePointer = std::shared_ptr<const Table>;
    static bool IsWanted(const Task<TablePointer>& task);
    const Task<TablePointer>& LoadLanguage(Language language);
    static Task<TablePointer> InitializeAsync(Ref<Translator> self, Language language);
    static Task<TablePointer> Get(Ref<ScriptableFileClient> client, std::vector<std::string> files,
                                  std::string fileName, TablePointer below);

    std::map<Language, Task<TablePointer>> _tables;
    Task<TablePointer> _getFallback;
};

}  // namespace Services
