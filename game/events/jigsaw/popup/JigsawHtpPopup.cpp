#include "game/events/jigsaw/popup/JigsawHtpPopup.h"

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/events/jigsaw/popup/Common.h"
#include "game/screens/ZovoraziPopup.h"

COMPONENT(JigsawHtpPopup);

using namespace JigsawScreens;

void JigsawHtpPopup::Open(std::function<void()> onClose) {
    htpPopupCompleteText->SetText(Words(Jigsaw().IsXLVersionRunning() ? Localize::POPUP_COMPLETE_PUZZLES_TO_WIN_XL_REWARDS
                                                                      : Localize::POPUP_COMPLETE_PUZZLES_TO_WIN_AMAZING_REWARDS));
    htpGrandPriceImage->SetSprite(Jigsaw().GetHtpGrandPrizeImage());
    for (const Ref<Image>& token : htpDooberImages) token->SetSprite(Jigsaw().GetDooberSprite());
    Object().SetActive(true);
    Object().SetLast();
    Get<ZovoraziPopup>()->SetButton(std::move(onClose));
}
