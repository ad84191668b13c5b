#include "game/store/StoreConfig.h"
#include "engine/content/Templates.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardUI.h"
#include "game/events/EventManager.h"
#include "game/events/monthlypass/MonthlyPassStorePackUI.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/FailOfferExperimentHelper.h"
#include "game/experiments/GameStoreValue.h"
#include "game/foundation/constants/Layers.h"
#include "game/foundation/constants/Store.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/Harvest.h"
#include "game/playerdata/record/ServerData.h"
#include "game/rewards/RewardHelper.h"
#include "game/screens/Popups.h"
#include "game/store/StarterPackManager.h"
#include "game/store/StoreManager.h"
#include "game/store/StorePackUI.h"
#include "game/store/StoreUI.h"

// The tiles of the store: every pack has one in the extended list, and a few have one in the short list that opens first.

using namespace Constants::Store::Products;
using ServerDataConfig::Data, ServerDataConfig::Player;

static constexpr auto AnchorComboPack = "Store/AnchorComboPack", VozudComboPack = "Store/VozudComboPack";
static constexpr auto NormalComboPack = "Store/NormalComboPack", EmpireComboPack = "Store/EmpireComboPack";
static constexpr auto CoinPack = "Store/CoinPack", MoreButton = "Store/MoreButton", MonthlyPassPack = "Store/MonthlyPassPack";
static constexpr int SmallCoinTiles = 3;

static bool IsOffer(const std::string& id) { return StoreConfig::IsVozudOffer(id) || StoreConfig::IsStarterPack(id); }

// ---- Building ----

// The album may have asked for its envelopes before the service was ready.
void StoreConfig::UpdateStore() {
    if (IsInitialized()) Instance->SetStore(Instance->filteredPacks_, Instance->filteredPacks_.has_value(), OpenIndent::Stamp);
}

void StoreConfig::ResetStoreUI() try {
    if (const auto store = ExperimentHelper::GetGameStoreValue(true)) store->SetStorePackForUser(CurrentUserType);
    if (Instance) Instance->filteredPacks_.reset();
    UpdateStore();
} catch (...) {
    AnalyticsSDK::LogException("ResetStoreUI");
}

static void FormatStorePackByIntend(List<StorePack>& storePacks, OpenIndent openIndent) {
    const auto isWanted =
        openIndent == OpenIndent::Stamp ? RewardHelper::IsRewardTypeStampEnvelope : RewardHelper::IsRewardTypeCoin;
    for (StorePack& pack : storePacks)
        if (const auto item = std::ranges::find_if(pack.items, isWanted, &PackItem::name); item != pack.items.end())
            std::rotate(pack.items.begin(), item, item + 1);
}

void StoreConfig::SetStore(const std::optional<List<StorePack>>& filteredPacks, bool shouldExtendView, OpenIndent openIndent) {
    filteredPacks_ = filteredPacks;
    ClearStorePackUI();
    List<StorePack> packs = filteredPacks ? *filteredPacks : Packs();
    packs.RemoveWhere([](const StorePack& pack) { return FailOfferExperimentHelper::IsFailOfferPackId(pack.id); });
    FormatStorePackByIntend(packs, openIndent);
    if (packs.empty()) return;

    if (!filteredPacks) AddPassTiles();
    int smallCoinCount = 0;
    for (int position = 0; position < packs.Count(); ++position) AddTiles(packs[position], position, smallCoinCount);
    if (!filteredPacks) GetFromPool("", MoreButton, CoinPackParent);
    StoreUI::Instance->ShowList(shouldExtendView);
    if (StoreUI::Instance->Store->IsActive()) UpdateStoreProducts();
}

void StoreConfig::AddPassTiles() {
    for (const char* id : {MonthlyPassID, XLMonthlyPassID})
        for (const Ref<SceneObject>& parent : {ComboPackParent, ComboPackParentExpandedView}) {
            MonthlyPassStorePacksUI.Add(GetFromPool(id, MonthlyPassPack, parent)->Get<MonthlyPassStorePackUI>());
            MonthlyPassStorePacksUI.back()->Setup({.id = id}, StoreManager::FindProduct(id), PackType::Anchor);
        }
}

void StoreConfig::AddTiles(const StorePack& pack, int position, int& smallCoinCount) {
    const Purchases::Product* product = StoreManager::FindProduct(pack.id);
    if (!product || pack.items.empty()) return;
    const bool isCombo = pack.items.Count() > 1;
    const auto add = [&](List<Ref<StorePackUI>>& tiles, const char* look, const Ref<SceneObject>& parent, PackType type) {
        tiles.Add(GetFromPool(pack.id, look, parent)->Get<StorePackUI>());
        tiles.back()->Setup(pack, product, type);
    };
    const auto extended = [&](const char* look, PackType type) {
        add(ExtendedStorePacks, look, isCombo ? ComboPackParentExpandedView : CoinPackParentExpandedView, type);
    };
    const auto small = [&](const char* look, PackType type) {
        add(StorePacksSmall, look, isCombo ? ComboPackParent : CoinPackParent, type);
    };

    if (!isCombo) {
        extended(CoinPack, PackType::Normal);
        if (smallCoinCount >= SmallCoinTiles) return;
        small(CoinPack, PackType::Normal);
        smallCoinCount += !IsNoAdsOffer(pack.id);
    } else if (position == 0) {
        extended(AnchorComboPack, PackType::Anchor);
        small(AnchorComboPack, PackType::Anchor);
    } else if (position == 1 || IsOffer(pack.id)) {
        extended(VozudComboPack, PackType::Vozud);
        small(VozudComboPack, PackType::Vozud);
    } else if (pack.id == EmpirePackID) {
        extended(EmpireComboPack, PackType::Normal);
    } else {
        extended(NormalComboPack, PackType::Normal);
        if (SmallTilesOfNoOffer().Count() <= 1) small(NormalComboPack, PackType::Vozud);
    }
}

List<Ref<StorePackUI>> StoreConfig::SmallTilesOfNoOffer() const {
    List<Ref<StorePackUI>> tiles = StorePacksSmall;
    tiles.RemoveWhere([](const Ref<StorePackUI>& tile) { return IsOffer(tile->storePack.id); });
    return tiles;
}

// A tile is named after its product and tagged with its template; by the two it is found again among the spare ones.
Ref<SceneObject> StoreConfig::GetFromPool(const std::string& productId, const std::string& look, Ref<SceneObject> parent) {
    const std::string name = productId.empty() ? "MoreButton" : productId;
    const auto spares = SpareTiles->Children();
    const auto spare =
        std::ranges::find_if(spares, [&](SceneObject* tile) { return tile->Name() == name && tile->Tag() == look; });
    const Ref<SceneObject> tile = spare == spares.end() ? Templates::Make(look, SpareTiles) : *spare;
    tile->SetName(name);
    tile->SetTag(look);
    tile->SetParent(parent, false);
    tile->SetActive(true);
    return tile;
}

void StoreConfig::ClearStorePackUI() {
    ExtendedStorePacks.clear();
    StorePacksSmall.clear();
    MonthlyPassStorePacksUI.clear();
    for (const auto& parent : {ComboPackParent, CoinPackParent, ComboPackParentExpandedView, CoinPackParentExpandedView})
        while (const Ref<SceneObject> tile = parent->Child(0)) {
            StopAllBelow(*tile);
            tile->SetParent(SpareTiles, false);
        }
}

// ---- What is on sale ----

static void Show(const Ref<Component>& tile, bool isShown) { tile->Object().SetActive(isShown); }

List<Ref<StorePackUI>> StoreConfig::TilesOf(const std::string& id) const {
    List<Ref<StorePackUI>> tiles;
    for (const auto* list : {&StorePacksSmall, &ExtendedStorePacks})
        if (const auto tile = list->Find([&](const auto& one) { return one->storePack.id == id; })) tiles.Add(tile);
    return tiles;
}

void StoreConfig::ShowStorePackUI(const std::string& id, bool isShown) {
    for (const Ref<StorePackUI>& tile : TilesOf(id)) Show(tile, isShown);
}

void StoreConfig::UpdateStoreProducts() {
    UpdatePassTiles();
    UpdateNoAdsTiles();
    UpdateOfferTiles();
    const bool hasDynasty = ServerDataConfig::HasPurchasedDynastyPack();
    ShowStorePackUI(EmpirePackID, hasDynasty);
    for (const Ref<StorePackUI>& tile : TilesOf(DynastyPackID)) tile->ShowTag(!hasDynasty);

    // The small tiles stand in two lines.
    const auto shown = std::ranges::count_if(CoinPackParentExpandedView->Children(), &SceneObject::IsActive);
    CoinPackParentExpandedView->Get<Grid>()->SetColumns(std::max(1, int(shown + 1) / 2));
}

// A pass takes the first place of the short list.
void StoreConfig::UpdatePassTiles() {
    const auto& events = EventManager::Instance;
    const bool isOnSale[] = {events && events->ShouldShowVIPStorePass(), events && events->ShouldShowXLVIPStorePass()};
    for (int i = 0; i < MonthlyPassStorePacksUI.Count(); ++i) Show(MonthlyPassStorePacksUI[i], isOnSale[i / 2]);
    if (!StorePacksSmall.empty()) Show(StorePacksSmall[0], !isOnSale[0] && !isOnSale[1]);
}

// Until it is bought, a game without ads stands in place of the last coin pack of the short list.
void StoreConfig::UpdateNoAdsTiles() {
    const bool isOwned = Player().hasPurchasedNoAdsPack;
    const bool isOffered = ExperimentHelper::IsNoAdsOfferApplicable() && Data()->HarvestData->NoAdsOfferInfinitePowerTime >= 1;
    ShowStorePackUI(NoAdsOfferID, !isOwned && isOffered);
    ShowStorePackUI(NoAdsID, !isOwned && !isOffered);
    if (!StorePacksSmall.empty()) Show(StorePacksSmall.back(), isOwned);
}

void StoreConfig::UpdateOfferTiles() {
    const bool isTimed = ExperimentHelper::IsDynamicVozudOfferApplicable();
    const bool isRunning = isTimed && Data()->HarvestData->DynamicVozudOfferInfinitePowerTime > 0 &&
                           ServerConfig::Instance->HasSeenDynamicVozudOffer;
    const bool hasBoughtOne = Player().hasPurchasedDynamicVozudPack;
    ShowStorePackUI(VozudOffer, !isTimed);
    ShowStorePackUI(VozudOfferTimed1, isRunning && !hasBoughtOne);
    ShowStorePackUI(VozudOfferTimed2, isRunning && hasBoughtOne);

    const bool hasStarterPack = IsStarterPackOfferActive();
    ShowStorePackUI(StarterPackID, hasStarterPack);
    if (const auto others = SmallTilesOfNoOffer(); others.Has(1) && others[1]->storePack.items.Count() > 1)
        Show(others[1], !hasStarterPack);
}

bool StoreConfig::IsStarterPackOfferActive() try {
    return !ServerDataConfig::HasPurchasedStarterPack() && StarterPackManager::IsOfferWindowActive();
} catch (...) {
    AnalyticsSDK::LogException("StoreConfig.IsStarterPackOfferActive");
    return false;
}

// ---- Above the stamp album ----

void StoreConfig::Raise(Ref<SceneObject> object, int order) {
    const Ref<Canvas> canvas = object ? object->GetAbove<Canvas>() : nullptr;
    if (!canvas || std::ranges::count(raised_, canvas, &std::pair<Ref<Canvas>, int>::first)) return;
    raised_.emplace_back(canvas, canvas->Order());
    canvas->SetOrder(order);
}

void StoreConfig::OpenStoreWithFilteredPacks(bool fromStampCollection) try {
    using namespace Constants::SortingOrder;
    StoreUI& screen = *StoreUI::Instance;
    isFromStampCollection = fromStampCollection;
    Raise(Extends::GetOverlays(), CollectionStoreOverlaySortingOrder);
    Raise(screen.Store, CollectionStoreCanvasSortingOrder);
    if (!IsInitialized() && DashboardUI::Instance)
        Raise(DashboardUI::Instance->StoreInitFailPopup, CollectionStoreCanvasSortingOrder);
    screen.ShowStore(false);
    screen.ShowList(true);
} catch (...) {
    AnalyticsSDK::LogException("StoreConfig.OpenStoreWithFilteredPacks");
    ResetStoreOverlays();
}

void StoreConfig::ResetStoreOverlays() {
    for (const auto& [canvas, order] : std::exchange(raised_, {}))
        if (canvas) canvas->SetOrder(order);
}

void StoreConfig::ResetStoreFlags() {
    ResetStoreOverlays();
    isFromStampCollection = false;
}
