#pragma once

#include "engine/content/Resources.h"
#include "engine/reflection/Json.h"
#include "online/FileClientFixture.h"
#include "promotion/CrossPromoCoreBehaviour.h"
#include "promotion/ScriptableCrossPromoEvents.h"

/// Notes what is reported.
class RecordingEvents : public Services::ScriptableCrossPromoEvents {
public:
    UNSAVED bool isReady = true;
    UNSAVED std::vector<std::string> reports;

protected:
    Task<bool> WaitAnalyticsReady() override { co_return isReady; }
    void SendClickEvent(const Services::GameInfo& game, const std::string& sender,
                        const Services::Customizer&) override {
        reports.push_back("click " + game.BundleIdentifier + " " + sender);
    }
    void SendImpression(const Services::BundledImpressionData& bundle) override {
        reports.push_back(bundle.Sender + " " + bundle.GetTargetString());
    }
    void SendInstallEvent(const Services::InstallTrackEntry& entry) override {
        reports.push_back("install " + entry.SenderApplication + " " + entry.TargetApplication + " " + entry.Sender);
    }
};

/// A server that tells of neighbour towns, and a scene with what their views lean on:
///
///     files["karrow.playroom.json"] = Configuration(Group("corner", {"farm", "beach"}));
///     AddTown("farm"), AddTown("beach");
///     Begin();
class PromotionFixture : public FileClientFixture {
protected:
    /// Below "CrossPromo/".
    std::map<std::string, std::string> files;
    Services::CrossPromoServices services;
    RecordingEvents* events = nullptr;

    ~PromotionFixture() override { End(); }

    static std::string MakePicture(Vector2Int size, Color32 color = {255, 0, 0, 255}) {
        TestFolder folder;
        const Pixels pixels{size, std::vector<Color32>(static_cast<size_t>(size.x) * size.y, color)};
        EXPECT_TRUE(pixels.SavePng(folder / "picture.png"));
        const auto bytes = Files::Read(folder / "picture.png");
        return {bytes.begin(), bytes.end()};
    }
    /// Options are more members of the record, such as `,"BooleanOptions":[...]`.
    static std::string Group(const std::string& key, const std::vector<std::string>& towns,
                             const std::string& options = "") {
        std::string items;
        for (const std::string& town : towns) {
            if (!items.empty()) items += ",";
            items += town.starts_with("{") ? town : R"({"GameInfoKey":")" + town + R"(.json"})";
        }
        return R"({"GroupKey":")" + key + R"(","Items":[)" + items + "]" + options + "}";
    }
    static std::string Switch(const std::string& key, bool value) {
        return R"({"Key":")" + key + R"(","Value":)" + (value ? "true" : "false") + "}";
    }
    static std::string Configuration(const std::string& groups, const std::string& options = "") {
        return R"({"PublicName":"Town","StringOptions":[{"Key":"click_url","Value":)"
               R"("https://towns.example/{TARGET_IDENTIFIER}?from={SENDER}"})" +
               options + R"(],"Groups":[)" + groups + "]}";
    }
    /// A town with a picture of its own for everything.
    void AddTown(const std::string& name, Vector2Int pictureSize = {4, 4}, const std::string& options = "") {
        std::string pictures;
        for (const char* key : {"corner_icon", "game_icon", "game_banner", "horizontal_banner_icon", "carousel_banner"})
            pictures += (pictures.empty() ? R"({"Key":")" : R"(,{"Key":")") + std::string(key) +
                        R"(","Offset":0,"Values":[{"Weight":1,"Value":")" + name + R"(.png"}]})";
        files[name + ".json"] = R"({"BundleIdentifier":"karrow.)" + name + R"(","PublicName":")" + name +
                                R"(","ABAssetOptions":[)" + pictures + "]" + options + "}";
        files[name + ".png"] = MakePicture(pictureSize);
    }

    /// Hosts the files, and opens the scene.
    void Begin() {
        HostTowns();
        auto& client = DataAsset::Make<Services::ScriptableWebFileClient>();
        client._configFileUrl = server.GetAddress("/list.json");
        client._cacheSubfolder += std::to_string(++_beginnings);
        GameObject& towns = world.Spawn("other towns");
        towns.SetActive(false);
        auto& core = towns.AddComponent<Services::CrossPromoCoreBehaviour>();
        auto& files = towns.AddComponent<Services::FileClientCore>();
        events = &towns.AddComponent<RecordingEvents>();
        files._developmentClient = files._releaseFileClient = &client;
        core._fileClientCore = events->_fileClientCore = &files;
        core.FallbackConfigurationKey = "{0}.json";
        core.AndroidConfigurationKey = "android/{0}.json";
        events->_coreBehaviour = &core;
        services.CrossPromoCore = &core;
        services.FileClientCore = &files;
        services.Events = events;
        services.ParentalViewSystem = std::make_shared<Framework::Custom::ParentalViewSystem>(
            Resources::Get().Load<Framework::Custom::PrefabProvider>("ParentalGateProvider"));
        towns.SetActive(true);
    }
    /// Destroys the scene, once nothing is on its way any more: it would miss the folder where it belongs.
    void End() {
        if (!services.FileClientCore) return;
        Services::IFileClient& client = services.FileClientCore->GetFileClient();
        for (const auto& [key, text] : files)
            ResultOf(world, client.GetFileAsync(std::make_shared<Services::GetFileParameters>(key)));
        for (int i = 0; i < 10; ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            world.StepFrames();
        }
        Object::DestroyNow(&events->GetGameObject());
    }
    void HostTowns() {
        if (!files.contains("BundleIdentifierShortner.json"))
            files["BundleIdentifierShortner.json"] =
                R"({"_entries":[{"ShortIdentifier":"fa","BundleIdentifier":"karrow.farm"},)"
                R"({"ShortIdentifier":"be","BundleIdentifier":"karrow.beach"},)"
                R"({"ShortIdentifier":"ca","BundleIdentifier":"karrow.castle"}]})";
        std::map<std::string, std::string> all;
        for (const auto& [key, text] : files) all["CrossPromo/" + key] = text;
        Host(all);
    }

private:
    int _beginnings = 0;
};
