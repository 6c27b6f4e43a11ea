#include "online/texts/Translator.h"

#include "engine/content/Resources.h"
#include "framework/core/Debug.h"
#include "online/files/FileClientExtensions.h"

namespace Services {
namespace {

constexpr size_t kMostCharacters = 500;

}  // namespace

std::string ShortenText(const std::string& text) {
    size_t characters = 0;
    for (size_t i = 0; i < text.size(); ++i) {
        const bool isStart = (text[i] & 0xC0) != 0x80;  // of a character; others carry it on
        if (isStart && ++characters > kMostCharacters) return text.substr(0, i);
    }
    return text;
}

Translator* Translator::GetInstance() {
    auto* translator = Resources::Get().Load<Translator>("Translator");
    if (!translator)
        Debug::LogError("Could not find a scriptable of type translator with name Translator in Resources");
    return translator;
}

Task<std::string> Translator::GetTranslationAsync(Language language, std::string key) {
    const TablePointer table = co_await LoadLanguage(language);
    const auto found = table->texts.find(key);
    co_return found == table->texts.end() ? "" : found->second;
}

Task<> Translator::PreloadLanguageAsync(Language language) { co_await LoadLanguage(language); }

bool Translator::IsWanted(const Task<TablePointer>& task) {
    return task.IsEmpty() || (task.IsDone() && (task.GetStatus() != TaskStatus::Done || !task.GetResult()->isWhole));
}

const Task<Translator::TablePointer>& Translator::LoadLanguage(Language language) {
    Task<TablePointer>& table = _tables[language];
    if (IsWanted(table)) table = InitializeAsync(this, language);
    return table;
}

Task<Translator::TablePointer> Translator::InitializeAsync(Ref<Translator> self, Language language) {
    const Ref<ScriptableFileClient> client = Debug::isDebugBuild() ? self->DevelopmentFileClient : self->FileClient;
    const std::vector<std::string> files = co_await client->ListFilesAsync(self->TranslationsDirectory);
    if (IsWanted(self->_getFallback))
        self->_getFallback = Get(client, files, self->DefaultTranslationFile, std::make_shared<Table>());
    const TablePointer fallback = co_await self->_getFallback;
    co_return co_await Get(client, files, Engine::ToText(language) + ".json", fallback);
}

Task<Translator::TablePointer> Translator::Get(Ref<ScriptableFileClient> client, std::vector<std::string> files,
                                               std::string fileName, TablePointer below) {
    const auto table = std::make_shared<Table>(*below);
    for (const std::string& file : files) {
        if (!file.ends_with(fileName)) continue;
        std::shared_ptr<TranslationData> data;
        try {
            data = co_await LoadObjectFromJsonAsync<TranslationData>(*client, file);
        } catch (const TaskCancelled&) {
            throw;
        } catch (const std::exception& error) {
            Debug::LogWarningCat("The texts in ", file, " can't be had: ", error.what());
            table->isWhole = false;
        }
        if (!data) continue;
        for (const auto& [key, translation] : data->Entries) table->texts[key] = ShortenText(translation);
    }
    co_return table;
}

}  // namespace Services
