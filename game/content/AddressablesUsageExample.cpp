#include "engine/data/Log.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Text.h"
#include "game/content/AddressablesRequestManager.h"

// Lets a developer try requests by hand: ./play --template Developer/Addressables
class AddressablesUsageExample : public Component {
public:
    using enum AddressablesRequestPriority;

    Setting<std::string> testAssetAddress{"testAssetAddress", "MyAsset"}, customCatalogUrl{"customCatalogUrl"};
    Setting<AddressablesRequestPriority> testPriority{"testPriority", Normal};
    Ref<ProgressBar> progressBar = InScene("Progress");
    Ref<Text> statusText = InScene("Status");

    void LoadTestAsset() {
        const std::string address = testAssetAddress;
        if (address.empty()) return Log::Warn("Test asset address is not set!");
        statusText->SetText("Requesting asset...");
        currentRequestId = Request<TemplateAsset>(address, testPriority, customCatalogUrl);
        Log::Info("Request ID: {}", currentRequestId);
    }
    void LoadTextureHighPriority() { Request<SpriteAsset>("MyTexture", High); }
    void LoadMultipleAssets() {
        Request<TemplateAsset>("CriticalPrefab", Critical);
        Request<SpriteAsset>("ImportantSprite", High);
        Request<SoundAsset>("BackgroundMusic", Normal);
        Request<SpriteAsset>("OptionalTexture", Low);
    }
    void LoadFromCustomCatalog() {
        const std::string catalog = customCatalogUrl;
        if (catalog.empty()) return Log::Warn("Custom catalog URL is not set!");
        Request<TemplateAsset>("CustomAsset", Normal, catalog);
    }

    void CheckRequestStatus() {
        if (currentRequestId.empty()) return Log::Warn("No active request ID!");
        const auto status = Manager().GetRequestStatus(currentRequestId);
        statusText->SetText("Status: " + (status ? NameOf(*status) : ""));
    }
    void ReleaseCurrentAsset() {
        if (currentRequestId.empty()) return Log::Warn("No active request ID to release!");
        Manager().ReleaseAsset(std::exchange(currentRequestId, ""));
        statusText->SetText("Asset released");
    }
    void ReleaseAllAssets() {
        Manager().ReleaseAllAssets();
        statusText->SetText("All assets released");
    }

private:
    static AddressablesRequestManager& Manager() { return *AddressablesRequestManager::Instance; }

    void OnStart() override { Run(Initialize()); }

    static Task<> Initialize() {
        if (!AddressablesRequestManager::Instance) co_return Log::Error("There is no AddressablesRequestManager in the scene");
        co_await Manager().InitializeAsync();
        Log::Info("AddressablesRequestManager initialized. Ready to load assets.");
    }

    template <class T>
    std::string Request(const std::string& address, AddressablesRequestPriority priority, const std::string& catalog = "") {
        AddressablesLoad<T> load{.Priority = priority, .CustomCatalogUrl = catalog, .Metadata = "TestLoad_" + address};
        load.OnSuccess = [status = statusText](Shared<T> asset, int64_t) {
            Log::Info("{} has loaded", asset->Name);
            if (status) status->SetText("Success! Loaded: " + asset->Name);
        };
        load.OnFailure = [status = statusText](const AddressablesRequestError& error) {
            Log::Warn("{}", error.ToString());
            if (status) status->SetText("Failed: " + error.Message);
        };
        load.OnProgress = [bar = progressBar](float progress) {
            if (bar) bar->SetShare(progress);
        };
        return Manager().LoadAssetAsync<T>(address, std::move(load));
    }

    std::string currentRequestId;
};
COMPONENT(AddressablesUsageExample, LoadTestAsset, LoadTextureHighPriority, LoadMultipleAssets, LoadFromCustomCatalog,
          CheckRequestStatus, ReleaseCurrentAsset, ReleaseAllAssets);
