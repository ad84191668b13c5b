#include <fmt/format.h>

#include "engine/data/Files.h"
#include "engine/data/Problem.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/events/EventManager.h"
#include "game/events/endlesstreasures/EndlessTreasuresEvent.h"
#include "game/events/endlesstreasures/EndlessTreasuresEventUserProgress.h"
#include "game/events/monthlypass/MonthlyPassRules.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/FailOfferExperimentHelper.h"
#include "game/experiments/GameStoreValue.h"
#include "game/foundation/GameClock.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Rewards.h"
#include "game/foundation/constants/Store.h"
#include "game/match/PersonalisedLevelTuningManager.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/OneSave.h"
#include "game/playerdata/PaidOrders.h"
#include "game/playerdata/SavedRecord.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/InAppPurchasingData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/remoteconfig/CoinStore.h"
#include "game/screens/ProcessConfig.h"
#include "game/store/FailOfferAnalytics.h"
#include "game/store/PurchaseEvents.h"
#include "game/store/StoreConfig.h"
#include "game/store/StoreManager.h"
#include "game/store/StoreUI.h"

// From the tap on a price to the moment at which what was paid is safe in the player's record.

using namespace Constants::Store::Products;
using Trigger = ::PurchaseTriggerSource;
namespace FailOffer = FailOfferExperimentHelper;
namespace Words = Constants::AnalyticsConstants;

static List<Shared<StorePack>>& PendingPacks() { return ServerDataConfig::Player().PendingPurchasePack; }

// ---- Kinds of products ----

bool StoreConfig::IsVozudOffer(const std::string& id) {
    return id == VozudOffer || id == VozudOfferTimed1 || id == VozudOfferTimed2;
}
bool StoreConfig::IsStarterPack(const std::string& id) { return id == StarterPackID; }
bool StoreConfig::IsNoAdsOffer(const std::string& id) { return id == NoAdsOfferID || id == NoAdsID; }
bool StoreConfig::IsPass(const std::string& id) { return id == MonthlyPassID || id == XLMonthlyPassID; }
bool StoreConfig::IsTreasure(const std::string& id) { return ExperimentHelper::GetEndlessTreasuresPackIds().Contains(id); }

// A list that was read anew doesn't say yet what its items are for this player.
List<StorePack> StoreConfig::Packs() {
    const auto isOpen = [](const StorePack& pack) { return !pack.items.empty() && pack.items[0].name.empty(); };
    if (const auto store = ExperimentHelper::GetGameStoreValue(); store && store->StorePacks.Find(isOpen))
        store->SetStorePackForUser(CurrentUserType);
    return ExperimentHelper::GetGameStorePacks();
}

Shared<StorePack> StoreConfig::FindPack(const std::string& id) {
    for (const StorePack& pack : Packs())
        if (pack.id == id) return MakeShared<StorePack>(pack);
    return nullptr;
}

static Shared<StorePack> NextTreasure() {
    const auto event = EventManager::Instance ? EventManager::Instance->GetEndlessTreasuresEvent() : nullptr;
    if (!event) return nullptr;
    const EndlessPack treasure = event->GetNthEndlessTreasureReward(event->Progress().CurrentRewardOrder);
    const auto pack = MakeShared<StorePack>(StorePack{.id = treasure.PackId});
    for (const Reward& reward : treasure.Rewards())
        pack->items.Add({.name = reward.Name, .quantity = reward.Quantity, .duration = reward.Quantity});
    return pack;
}

bool StoreConfig::IsNextTreasure(const std::string& id) {
    const Shared<StorePack> treasure = IsTreasure(id) ? NextTreasure() : nullptr;
    return treasure && treasure->id == id;
}

// Absent for a product that this game doesn't know
static Shared<StorePack> PackOf(const std::string& id) {
    if (Shared<StorePack> listed = StoreConfig::FindPack(id)) return listed;
    if (StoreConfig::IsNextTreasure(id)) return NextTreasure();
    const bool isOfAFeature = id == PremiumSpinWheelID || StoreConfig::IsPass(id) || StoreConfig::IsTreasure(id);
    return isOfAFeature ? MakeShared<StorePack>(StorePack{.id = id}) : nullptr;
}

// ---- Buying ----

void StoreConfig::Buy(Shared<StorePack> storePack) {
    StoreUI::Instance->ShowProcessingView(true);
    PurchaseTriggerSource = Trigger::BuyButton;
    CurrentPurchasingProduct = storePack;
    const Shared<StorePack> owned = FindOwned(storePack->id);
    if (!owned) return BuyConsumable(storePack);
    ProcessConfig::Instance->IsPurchasing = true;
    ProductSucess(owned);
}

void StoreConfig::BuyConsumable(Shared<StorePack> storePack) {
    if (IsInitialized()) LogPurchaseInit(storePack->id);
    BuyProductID(storePack->id);
}

void StoreConfig::LogPurchaseInit(const std::string& productId) { PurchaseEvents::LogPurchaseInit(productId); }

void StoreConfig::BuyProductID(const std::string& productId) {
    if (!IsInitialized()) {
        Run(EndWithoutPurchase(Notice::NoConnection));
        return;
    }
    ProcessConfig::Instance->IsPurchasing = true;
    askedFor_ = productId;
    if (StoreManager::FindProduct(productId)) return Purchases::Service().Buy(productId);
    Purchases::FailedOrder unknown;
    unknown.Reason = PurchaseFailure::ProductUnavailable;
    OnPurchaseFailed(unknown);
}

// ---- It is paid ----

bool StoreConfig::WasProcessed(const std::string& transactionId) {
    return PaidOrders::Has(*ServerDataConfig::Data(), transactionId);
}

// The service forgets an order once it is confirmed, so the record is on the disk first. While that is full, the order waits.
static void ConfirmIfSaved(const Purchases::Order& order) {
    Files::Flush();
    const auto saved = SavedRecord::ReadLocal();
    if (order.TransactionId.empty() || (saved && PaidOrders::Has(*saved, order.TransactionId)))
        Purchases::Service().Confirm(order);
}

void StoreConfig::ProcessPendingPurchase(const Purchases::Order& order) {
    std::string step;
    try {
        const std::string id = order.Cart[0].Id;
        step = "ProcessPendingPurchase 450 ";
        // The game has ended between its save and the confirmation.
        if (WasProcessed(order.TransactionId)) return ConfirmIfSaved(order);

        const Shared<StorePack> pack = PackOf(id);
        step = fmt::format("ProcessPendingPurchase 455 {} || purchasedProduct.definition.id {}|| PurchaseTriggerSource {}",
                           pack ? pack->id : "", id, NameOf(PurchaseTriggerSource));
        const bool isAwaited = id == askedFor_;
        const std::string busyWith = CurrentPurchasingProduct ? CurrentPurchasingProduct->id : askedFor_;
        if (!busyWith.empty() && busyWith != id) {
            hasPassedOverOrder_ = true;
            return;
        }
        if (!pack || IsInvalidTreasureTrailPurchase(id)) {
            if (isAwaited) Run(EndWithoutPurchase(Notice::Pending));
            return;
        }
        step = "ProcessPendingPurchase 459";
        OnPurchaseDelivered(order, pack);
        if (isAwaited) ProductSucess(pack);
    } catch (...) {
        PurchaseEvents::LogTrouble("StoreConfig.ProcessPendingPurchase", "Exception", MessageOf(), step, AnalyticsSDK::NowText());
        if (!askedFor_.empty()) Run(EndWithoutPurchase(Notice::Pending));
    }
}

// A treasure keeps its event open until it is handed over.
static void UpdateTrail() {
    const auto& events = ServerDataConfig::Player().UserEventProgressList;
    const auto isTreasure = [](const auto& pack) { return pack && StoreConfig::IsTreasure(pack->id); };
    if (events && events->EndlessTreasures) events->EndlessTreasures->HasPendingReward = bool(PendingPacks().Find(isTreasure));
}

static void KeepPending(const Shared<StorePack>& pack) {
    PendingPacks().Add(pack);
    UpdateTrail();
}

static void RecordPurchase(const Purchases::Order& order, const Shared<StorePack>& pack) {
    const Purchases::Product& product = order.Cart[0];
    KeepPending(pack);
    ServerDataConfig::RecordIapTransaction(product.Id, product.Price, product.Currency);
    ServerDataConfig::PaidOrder paid{order.TransactionId, GameClock::UtcNow().ToUnixSeconds(), product.Id};
    for (const PackItem& item : pack->items) paid.Items.Add({item.name, item.quantity, item.duration});
    if (FailOffer::IsFailOfferPackId(product.Id)) {
        FailOffer::RecordFailOfferPurchase();
        FailOffer::GrantPlus5Bonus();
        paid.Items.Add({Constants::Rewards::FIVE_CARDS, 1});
    }
    PaidOrders::Add(*ServerDataConfig::Data(), std::move(paid));
    if (PersonalisedLevelTuningManager::Instance)
        PersonalisedLevelTuningManager::Instance->ZoneActionOccurred(ZoneAction::IAPPurchase, 0);
}

void StoreConfig::OnPurchaseDelivered(const Purchases::Order& order, Shared<StorePack> pack) {
    const Purchases::Product product = order.Cart[0];
    OneSave::Of([&] { RecordPurchase(order, pack); });
    ConfirmIfSaved(order);

    if (FailOffer::IsFailOfferPackId(product.Id)) FailOfferAnalytics::LogPurchaseSuccessful(product.Id);
    PurchaseEvents::LogPurchaseSuccess(product.Id);
    PurchaseEvents::LogRevenue(product);
}

// What was bought outside the store doesn't push in before the popups that wait at home, unless one of them has sold it.
static bool MustWaitForQueue(const std::string& productId) {
    using enum PopupName;
    const Ref<DashboardAutoOpen>& queue = DashboardAutoOpen::Instance;
    if (!queue || !queue->CheckAnyEventPending() || StoreUI::Instance->IsProcessingViewShown()) return false;
    if (StoreConfig::IsTreasure(productId)) return false;
    if (StoreConfig::IsPass(productId) && DashboardAutoOpen::IsCurrent(MONTHLY_PASS_STARTED)) return false;
    constexpr PopupName sellers[] = {TIMED_NO_ADS_OFFER, TIMED_DYNAMIC_VOZUD_OFFER, STARTER_PACK, MONTHLY_PASS_PROGRESSION,
                                     STAMP_COLLECTION_START};
    return std::ranges::none_of(sellers, DashboardAutoOpen::IsCurrent);
}

void StoreConfig::ProductSucess(Shared<StorePack> pack) {
    askedFor_.clear();
    CurrentPurchasingProduct = pack;
    PurchaseTriggerSource = Trigger::BuyButton;
    if (FailOffer::IsFailOfferPackId(pack->id)) {
        FailOffer::MarkPlusCardConsumePending();
        FailOffer::ClearFailOfferPurchaseInProgress();
    }
    if (pack->id == PremiumSpinWheelID) {
        PurchaseEvents::LogSpinWheelPurchase(Words::Home::SUCCESSFUL, pack->id);
        Run(OnSpinPurchaseComplete());
    } else if (MustWaitForQueue(pack->id)) {
        EndPurchase();
        DashboardAutoOpen::Instance->AddNondelayableEvent(PopupName::PROCESS_PURCHASE);
    } else {
        Run(OnPurchaseComplete());
    }
}

bool StoreConfig::RecoverDuplicate(const std::string& productId) {
    if (productId != askedFor_) return false;
    if (const Purchases::Order* paid = StoreManager::FindPendingOrder(productId)) {
        const bool isNew = !WasProcessed(paid->TransactionId);
        ProcessPendingPurchase(Purchases::Order(*paid));
        return isNew;
    }
    if (!IsTreasure(productId) || IsInvalidTreasureTrailPurchase(productId)) return false;
    const Shared<StorePack> pack = PackOf(productId);
    OneSave::Of([&] {
        if (!PendingPacks().Find([&](const auto& known) { return known && known->id == productId; })) KeepPending(pack);
    });
    ProductSucess(pack);
    return true;
}

// ---- It isn't paid, or not yet ----

void StoreConfig::OnPurchaseFailed(const Purchases::FailedOrder& failedOrder) {
    const bool isOfAnother = !failedOrder.Cart.empty() && failedOrder.Cart[0].Id != askedFor_;
    if (askedFor_.empty() || isOfAnother) return;
    if (CurrentPurchasingProduct) PurchaseEvents::LogPurchaseFailed(CurrentPurchasingProduct->id, failedOrder.Reason);
    if (FailOffer::IsFailOfferPackId(askedFor_))
        FailOfferAnalytics::LogPurchaseFailed(
            askedFor_, NetworkData::IsInternetConnection() ? NameOf(failedOrder.Reason) : Words::NO_INTERNET);
    else if (askedFor_ == FirebaseData::SpinStoreData().ProductIndex)
        PurchaseEvents::LogSpinWheelPurchase(Words::FAILED, askedFor_);
    Run(EndWithoutPurchase(Notice::Cancelled));
}

void StoreConfig::OnPurchaseDeferred(const Purchases::Order& order) {
    if (!order.Cart.empty() && order.Cart[0].Id == askedFor_) Run(EndWithoutPurchase(Notice::Pending));
}

// ---- Paid, and not granted yet ----

void StoreConfig::RemovePendingPurchaseFromUserData() {
    if (!CurrentPurchasingProduct) return;
    const int index =
        PendingPacks().IndexWhere([this](const auto& pack) { return pack && pack->id == CurrentPurchasingProduct->id; });
    OneSave::Of([&] {
        if (index >= 0) PendingPacks().RemoveAt(index);
        UpdateTrail();
    });
}

Shared<StorePack> StoreConfig::GetPendingPurchaseFromUserData() {
    return PendingPacks().Find([](const auto& pack) {
        if (!pack || pack->id.empty()) return false;
        return !IsPass(pack->id) || MonthlyPassRules::CanTakePurchase(pack->id == XLMonthlyPassID);
    });
}

Shared<StorePack> StoreConfig::FindOwned(const std::string& id) {
    return PendingPacks().Find([&](const auto& pack) {
        if (!pack) return false;
        const bool isSame = pack->id == id && (IsPass(id) || IsStarterPack(id) || IsTreasure(id));
        return isSame || (IsNoAdsOffer(pack->id) && IsNoAdsOffer(id));
    });
}

// ---- The end ----

// While the store is still open, those who wait for it wait on.
void StoreConfig::ResetPurchaseProcess() {
    if (!StoreUI::Instance->Store->IsActive()) StoreUI::Instance->RunStoreEvents();
    EndPurchase();
}

void StoreConfig::EndPurchase() {
    askedFor_.clear();
    CurrentPurchasingProduct = nullptr;
    PurchaseTriggerSource = Trigger::None;
    IsProcessingPurchaseInUI = ProcessConfig::Instance->IsPurchasing = ProcessConfig::Instance->IsPurchaseLoading = false;
    if (std::exchange(hasPassedOverOrder_, false)) Purchases::Service().FetchPurchases();
}
