/*
 * Plays the part of a player in the store and reads back which tiles are shown and which events
 * were reported. A tap waits until no popup is being processed and then lets a moment pass, so
 * calls can follow each other directly. PayAndCollect takes up where Ask, or a tap on a tile's
 * purchase button, has brought up the question of payment.
 */
#include "tests/game/store/Shopping.h"

#include "engine/Journey.h"
#include "engine/ui/Layout.h"
#include "game/playerdata/UserType.h"
#include "game/screens/ProcessConfig.h"

namespace Shopping {

void SetUpStore(Game& game) {
    CurrentUserType = UserType::NO_BUY_IN_WITH_LIVES;
    StoreConfig::InitializePurchase();
    EXPECT_TRUE(game.Until(StoreConfig::IsInitialized));
}

void TapWhenReady(Game& game, std::string_view nameOrText) {
    // This reason stays as it is when a popup blocks every try, since the && then skips
    // Journey::TapOn, which would replace it.
    std::string obstacle = "a popup is on its way";
    const auto isTapped = [&] {
        return !ProcessConfig::Instance->IsPopupProcessing && (obstacle = Journey::TapOn(nameOrText)).empty();
    };
    EXPECT_TRUE(game.Until(isTapped)) << nameOrText << " can't be tapped, for " << obstacle << ": " << game.Seen();
    game.Pass(0.05);
}

void AwaitRest(Game& game) {
    EXPECT_TRUE(game.Until([] { return !ProcessConfig::Instance->InProcess(false); })) << game.Seen();
}

void LeaveStore(Game& game) {
    TapWhenReady(game, "Stall/CloseBtn");
    game.Pass(0.3);
}

void Ask(Game& game, const std::string& productId) {
    StoreConfig::Instance->Buy(StoreConfig::FindPack(productId));
    game.Pass(0.1);
}

void PayAndCollect(Game& game) {
    TapWhenReady(game, "Pay");
    TapWhenReady(game, "StoreSuccessContinueButton");
    EXPECT_TRUE(game.Until([] { return !StoreConfig::Instance->CurrentPurchasingProduct; })) << game.Seen();
    AwaitRest(game);
}

std::string Tiles(const char* parent) {
    std::string names;
    // Names are cut after their first underscore: "dozarodev_coins_1" gives "coins_1".
    // "MoreButton" has none and stays whole, because npos + 1 is 0.
    for (const auto& layout : StoreUI::Instance->Store->GetAllBelow<Layout>())
        if (layout->Name() == parent)
            for (const SceneObject* tile : layout->Object().Children())
                if (tile->IsActive()) names += (names.empty() ? "" : " ") + tile->Name().substr(tile->Name().find('_') + 1);
    return names;
}

std::vector<std::string> Events(std::string_view name) {
    std::vector<std::string> events;
    for (const auto& event : AnalyticsSDK::Reported(name)) {
        std::string words;
        // Absent parts leave no extra space behind.
        for (const auto& word : {event.Properties.kingdom, event.Properties.phylum, event.Properties.analyticsClass})
            if (word) words += (words.empty() ? "" : " ") + *word;
        events.push_back(words + (event.Transaction.empty() ? "" : ": " + event.Transaction + " " + event.Currency));
    }
    return events;
}

int Count(std::string_view name, const std::string& words) { return int(std::ranges::count(Events(name), words)); }

}
