#include "serializer/streams/SerializeGameObjectTest.h"

#include <chrono>

#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/device/FileStream.h"
#include "engine/device/Files.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "serializer/files/SimpleFileInterface.h"
#include "serializer/providers/SpriteProvider.h"
#include "serializer/streams/RuntimePrefab.h"
#include "serializer/streams/SerializationMappings.h"

namespace FastSerializer {

[[maybe_unused]] static const bool testsStayOutside =
    FastSerializer::SerializationMappings::KeepOutOfSaves<SerializeGameObjectTest>();
namespace {

constexpr Vector2 kButtonSize{600, 200};
constexpr int kPageSize = 1024;

/// Has small sprites drawn onto shared pages while it lives.
class SharedPages {
public:
    SharedPages() : _provider(SerializationMappings::FindProvider<SpriteProvider>()) { _provider->Builder = &_builder; }
    ~SharedPages() { _provider->Builder = nullptr; }
    void Complete() { _builder.Complete(); }

private:
    AtlassBuilder _builder{kPageSize, kPageSize};
    SpriteProvider* _provider;
};

}  // namespace

void SerializeGameObjectTest::OnCreate() {
    const std::string folder = Device::Get().GetFilesFolder();
    _outputFile = folder + "/prefab.bin";
    if (!Framework::Core::AppFileInterface::GetFileInterface()) {
        _files = std::make_unique<Framework::Core::SimpleFileInterface>(folder);
        Framework::Core::AppFileInterface::SetFileInterface(_files.get());
    }
    assetDatabase = std::make_unique<RuntimeAssetDatabase>(folder + "/data.bin", folder + "/data.lock");
    SerializationMappings::Initialize();
    LockDatabase();

    auto& canvas = GameObject::Create("Buttons", &GetTransform()).AddComponent<Canvas>();
    canvas.mode = CanvasMode::Overlay;
    canvas.referenceSize = {kButtonSize.x, 3 * kButtonSize.y};
    AddButton(canvas.GetTransform(), "Serialize", kButtonSize.y, &SerializeGameObjectTest::Serialize);
    AddButton(canvas.GetTransform(), "Deserialize", 0, &SerializeGameObjectTest::Deserialize);
    _deleteButton =
        &AddButton(canvas.GetTransform(), "Delete save file", -kButtonSize.y, &SerializeGameObjectTest::DeleteSaveFile);
    OnUpdate();
}

void SerializeGameObjectTest::OnUpdate() {
    if (_deleteButton) _deleteButton->SetActive(Files::Exists(_outputFile));
}

void SerializeGameObjectTest::OnDestroy() {
    assetDatabase = nullptr;
    if (_files) Framework::Core::AppFileInterface::SetFileInterface(nullptr);
}

GameObject& SerializeGameObjectTest::AddButton(Transform& canvas, const std::string& text, float height,
                                               void (SerializeGameObjectTest::*action)()) {
    auto& image = GameObject::Create(text, &canvas).AddComponent<Image>();
    image.GetRectTransform().SetAnchoredPosition({0, height});
    image.GetRectTransform().SetSize(kButtonSize);
    image.GetGameObject().AddComponent<Button>().OnClick.Add(this, action);
    auto& label = GameObject::Create("Text", &image.GetTransform()).AddComponent<Text>();
    label.GetRectTransform().SetSize(kButtonSize);
    label.text = text;
    label.fontSize = 60;
    label.color = Color::black;
    label.alignment = TextAnchor::MiddleCenter;
    label.takesTouches = false;
    return image.GetGameObject();
}

void SerializeGameObjectTest::LockDatabase() {
    if (assetDatabase->TryLockDatabaseFile()) assetDatabase->LoadChanges();
}

double SerializeGameObjectTest::MeasureTime(const std::function<void()>& action, const std::string& text) {
    const auto start = std::chrono::steady_clock::now();
    action();
    const std::chrono::duration<double, std::milli> elapsed = std::chrono::steady_clock::now() - start;
    Log::Info(text + "  Elapsed miliseconds: " + std::to_string(elapsed.count()));
    return elapsed.count();
}

void SerializeGameObjectTest::Serialize() {
    // New identifiers are handed out, which only the holder of the lock may do.
    LockDatabase();
    std::vector<GameObject*> roots;
    for (const Ref<GameObject>& target : Live(targets)) roots.push_back(target.Get());
    MeasureTime(
        [&] {
            SerializationWriter writer(1024);
            FileStream stream(_outputFile, FileStream::Mode::Create);
            RuntimePrefab::SerializeGameObjects(stream, writer, *assetDatabase, roots);
            stream.Close();
        },
        "Serialize ");
}

void SerializeGameObjectTest::Deserialize() {
    LockDatabase();
    if (!Files::Exists(_outputFile)) {
        Log::Error("Nothing to load!");
        return;
    }
    assetDatabase->CleanInstancesCache();
    MeasureTime(
        [&] {
            SharedPages pages;
            const std::vector<uint8_t> bytes = Files::Read(_outputFile);
            SerializationReader reader(bytes.data(), static_cast<int32_t>(bytes.size()));
            DeserializationTree tree(reader, *assetDatabase);
            std::vector<GameObject*> unlinked;
            RuntimePrefab::DeserializeGameObjects(tree, &unlinked);
            for (const ObjectDeserializeData& record : tree.GetLoadedObjects()) {
                if (&record.GetObjectType() != &TypeOf<GameObject>()) continue;
                if (record.GetDeserialized())
                    Log::Info("Deserialized game object:" + record.GetDeserialized()->ToText(),
                              record.GetDeserialized());
                break;
            }
            pages.Complete();
        },
        "Deserialize ");
    assetDatabase->CleanInstancesCache();
    assetDatabase->UnlockDatabaseFile();
}

void SerializeGameObjectTest::DeleteSaveFile() { Files::Delete(_outputFile); }

}  // namespace FastSerializer
