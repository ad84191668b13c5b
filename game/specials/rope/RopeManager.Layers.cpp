#include <algorithm>

#include "engine/motion/Line.h"
#include "engine/ui/Canvas.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GameStateHelper.h"
#include "game/cards/Card.h"
#include "game/foundation/constants/Layers.h"
#include "game/specials/rope/RopeManager.h"

namespace Layers = Constants::Layers;

static int OrderOf(Card& card) {
    card.AddCanvasInCard();
    return card.Get<Canvas>()->Order();
}

static void PutKnot(const Card& card, const char* layer, int order) {
    const Ref<Canvas> canvas = card.PosRect->Get<Canvas>();
    canvas->SetLayer(layer);
    canvas->SetOrder(order);
}

static void PutLine(Line& line, const char* layer, int order) {
    line.layer = std::string(layer);
    line.order = order;
}

void RopeManager::IndexOf_Card_Rope_Dot() try {
    lineRenderer->order = OrderOf(*Cards_script[0]);
    for (const Ref<Card>& card : Cards_script) card->PosRect->Get<Canvas>()->SetOrder(OrderOf(*card) + 1);
} catch (...) {
    AnalyticsSDK::LogException("IndexOf_Card_Rope_Dot");
}

void RopeManager::Set_Moving_CardIndex(Ref<Card> MoveCard) {
    const int order = RopCard_HighestIndex::HighestIndex + (MoveCard->IsSecondCardMove ? 2 : 1);
    MoveCard->AddCanvasInCard();
    MoveCard->Get<Canvas>()->SetOrder(order);
    PutLine(*lineRenderer, Layers::UI, order);
    PutKnot(*MoveCard, Layers::UI, order + 7);
    GameStateHelper::UpdateCardInBoard(*MoveCard);
}

void RopeManager::SetLayerOfRopeDotForTrainUndoLevel() {
    PutLine(*lineRenderer, Layers::CARD_LAYER, 23);
    for (const Ref<Card>& card : Cards_script) PutKnot(*card, Layers::DEFAULT, 22);
}

void RopeManager::ResetLayerOnUndo() {
    int lowest = lineRenderer->order;
    for (const Ref<Card>& card : Cards_script) {
        PutKnot(*card, Layers::CARD_LAYER, OrderOf(*card) + 5);
        lowest = std::min(lowest, OrderOf(*card));
    }
    PutLine(*lineRenderer, Layers::CARD_LAYER, lowest);
}
