#include "game/events/jigsaw/popup/PuzzlePieceLayout.h"

#include <fmt/format.h>

#include "engine/content/Strings.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardToast.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/events/endlesstreasures/EndlessTreasuresEventController.h"
#include "game/events/jigsaw/popup/Common.h"
#include "game/events/jigsaw/popup/JigsawEventPopup.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Events.h"
#include "game/foundation/constants/Rewards.h"
#include "game/playerdata/OneSave.h"

COMPONENT(PuzzlePiece, OnPieceClick);
COMPONENT(PuzzlePieceLayout);

using namespace JigsawScreens;
namespace Words = Constants::AnalyticsConstants;

void PuzzlePieceLayout::Init(const PieceMatrix& pieceRequirementMatrix, const PieceMatrix& pieceStates,
                             const std::string& tokenSprite, const std::function<void(int, int)>& onPieceReveal) {
    for (int row = 0, piece = 0; row < pieceRequirementMatrix.Count(); row++)
        for (int column = 0; column < pieceRequirementMatrix[row].Count(); column++)
            puzzlePieces[piece++]->Init(pieceStates[row][column] == 1, pieceRequirementMatrix[row][column], tokenSprite,
                                        fmt::format("{}x{}", row + 1, column + 1), [=] { onPieceReveal(row, column); });
}

void PuzzlePiece::Init(bool isRevealed, int tokensRequired, const std::string& tokenSprite, std::string position,
                       std::function<void()> onPieceReveal) {
    tokensRequirementCount = std::max(tokensRequired, 0);
    piecePosition = std::move(position);
    OnPieceReveal = isRevealed ? nullptr : std::move(onPieceReveal);
    tokensText->SetText(std::to_string(tokensRequirementCount));
    tokenImage->SetSprite(tokenSprite);
    Object().SetActive(!isRevealed);
}

void PuzzlePiece::OnPieceClick() try {
    if (!OnPieceReveal) return;
    HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
    if (Jigsaw().GetTotalPuzzleTokens() >= tokensRequirementCount)
        Buy();
    else
        Refuse();
} catch (...) {
    AnalyticsSDK::LogException("PuzzlePiece.OnPieceClick");
}

void PuzzlePiece::Buy() {
    Object().SetLast();  // it leaves above its neighbours
    Get<Animator>()->Play("Puzzle_unlock");
    AudioManager::Instance->PlaySparklePopSound();
    OneSave::Of([this] {
        Jigsaw().ConsumeUserPuzzleTokens(tokensRequirementCount);
        LogPieceSpendEvent(tokensRequirementCount);
        std::exchange(OnPieceReveal, nullptr)();
    });
}

void PuzzlePiece::Refuse() {
    if (Jigsaw().isLastChance) {
        AudioManager::Instance->Play_AreaLockButtonClip();
        return Jigsaw().jigsawEventPopup->ShowLastChanceToast();
    }
    const Ref<EndlessTreasuresEventController>& treasures = EndlessTreasuresEventController::Instance;
    if (!treasures || !treasures->OpenEndlessTreasuresPopupIfEventRunning()) Jigsaw().OpenHowToPlay();
    // Above either, or the player would wonder why it has opened.
    const Ref<DashboardToast>& toast = DashboardToast::Instance;
    if (toast)
        toast->Run(toast->ShowAbovePopups(fmt::format(fmt::runtime(Strings::Find("text/jigsaw_pieces_missing")),
                                                      Jigsaw().GetTotalPuzzleTokens(), tokensRequirementCount)));
}

void PuzzlePiece::LogPieceSpendEvent(int pieceUsed) const {
    AnalyticsSDK::LogEconomyEvent(Constants::AnalyticsEvents::EVENT_ACTION, Constants::Rewards::JIGSAW_PUZZLE_PIECE,
                                  Words::Economy::SPEND,
                                  {.kingdom = Words::Home::EVENT,
                                   .phylum = Constants::Event::JigsawPuzzle::Id,
                                   .analyticsClass = Jigsaw().GetCurrentEventStartTime(),
                                   .family = piecePosition,
                                   .value = pieceUsed,
                                   .value2 = static_cast<float>(Jigsaw().GetCurrentPuzzleIndex()),
                                   .value3 = std::to_string(Jigsaw().GetCurrentPuzzleCoveredPiecesCount() - 1),
                                   .totalValue = Jigsaw().GetTotalPuzzleTokens()});
}
