#include "game/events/jigsaw/popup/JigsawEventEntryPopup.h"

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/AudioManager.h"
#include "game/events/EventAnalytics.h"
#include "game/events/jigsaw/JigsawHelper.h"
#include "game/events/jigsaw/JigsawPuzzleEvent.h"
#include "game/events/jigsaw/popup/Common.h"
#include "game/events/jigsaw/popup/PuzzleTokenHUD.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Rewards.h"
#include "game/foundation/constants/Size.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/JigsawThemeProgress.h"
#include "game/rewards/Payment.h"
#include "game/screens/InputLock.h"
#include "game/screens/Popups.h"

COMPONENT(JigsawEventEntryPopup);

using namespace JigsawScreens;
using Constants::Rewards::JIGSAW_PUZZLE_PIECE;
namespace Words = Constants::AnalyticsConstants;

static bool& HasSeenRules() { return ServerDataConfig::Player().hasSeenJigsawFTUIOnce; }

static Task<> NextTouch() {
    do co_await EndOfFrame();
    while (!Extensions::HasUserInteracted());
}

Task<bool> JigsawEventEntryPopup::OpenJigsawEntryPopup(Ref<PuzzleTokenHUD> PuzzleHUD) {
    const int tokens = Jigsaw().GetDooberAmount();
    TitleText->SetText(WeekTitle(Localize::JIGSAW_EVENT_ENTRY_TITLE, "<size=100><color=#FFFFFF>XL</color></size>"));
    RewardAmount->SetText(fmt::format("x{}", tokens));
    for (const Ref<Image>& token : {DooberImageStatic, PuzzleToHUDObject}) token->SetSprite(Jigsaw().GetDooberSprite());
    AudioManager::Instance->OnPopupOpenSound(0);
    {
        const InputLock quiet;
        co_await Extends::OpenPopup(PopupObject);
    }
    co_await NextTouch();

    const bool knowsRules = HasSeenRules();
    const Payment gift = PayGift();
    const InputLock quiet;
    co_await Extends::ClosePopup(PopupObject);
    co_await PuzzleToHUDBezierAnimation(tokens, PuzzleHUD);
    IsOnFTUIFlow = true;
    co_return knowsRules;
}

Payment JigsawEventEntryPopup::PayGift() {
    JigsawPuzzleEvent& event = *Jigsaw().GetJigsawEvent();
    const int tokens = Jigsaw().GetDooberAmount();
    const Payment gift = Pay(tokens > 0 ? List<Reward>{{JIGSAW_PUZZLE_PIECE, tokens}} : List<Reward>(), [&] {
        event.SetHasSeenFTUE(true);
        if (JigsawHelper::ThemeProgress().FirstPlayedTheme.empty()) event.SetFirstPlayedThemeFromCurrentPuzzle();
        HasSeenRules() = true;
    });
    AnalyticsSDK::LogEconomyEvent(Constants::AnalyticsEvents::REWARD_GRANTED, JIGSAW_PUZZLE_PIECE, Words::Economy::EARN,
                                  {.kingdom = Words::Home::EVENT,
                                   .phylum = EventAnalytics::TagOf(event),
                                   .analyticsClass = Jigsaw().GetCurrentEventStartTime(),
                                   .order = EventAnalytics::GetEventCycleCountInfo(event),
                                   .family = "ftue",
                                   .value = tokens,
                                   .value2 = 0.0f,
                                   .value3 = NameOf(EventRewardCollectionType::AdHoc),
                                   .totalValue = event.GetAvailablePuzzleTokens()});
    return gift;
}

Task<> JigsawEventEntryPopup::PuzzleToHUDBezierAnimation(int tokens, Ref<PuzzleTokenHUD> PuzzleHUD) {
    List<Ref<SceneObject>> pieces;
    List<Running> flights;
    for (int flown = 0; flown < std::min(tokens, Constants::Size::MAX_JIGSAW_DOOBER); flown++) {
        pieces.Add(SceneObject::Clone(PuzzleToHUDObject->Object(), Object()));
        Show(pieces.back());
        co_await Seconds(0.1);
        flights.Add(Run(PuzzleHUD->PuzzleToHUDBezierAnimation(pieces.back())));
    }
    for (const Running& flight : flights) co_await flight;
    for (const Ref<SceneObject>& piece : pieces) SceneObject::Destroy(piece);
}

// It takes no taps, so the touch that ends it may buy the piece.
Task<> JigsawEventEntryPopup::ShowPuzzleHighlight(Ref<SceneObject> piece) {
    IsOnFTUIFlow = false;
    co_await Seconds(0.5);  // the board slides in
    if (!piece || Jigsaw().GetCurrentPuzzleRevealedPiecesCount() > 0 || !piece->IsActiveInScene()) co_return;
    PuzzlePieceHighlight->SetWorldPosition(piece->WorldPosition());
    Show(PuzzlePieceHighlight);
    co_await NextTouch();
    Hide(PuzzlePieceHighlight);
}

void JigsawEventEntryPopup::OnDisable() {
    IsOnFTUIFlow = false;
    if (PuzzlePieceHighlight) Hide(PuzzlePieceHighlight);
}
