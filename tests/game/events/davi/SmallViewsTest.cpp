#include "engine/ui/Canvas.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/davi/Common.h"
#include "game/events/davi/Mappers.h"
#include "tests/game/widgets/WidgetTest.h"

using DogViews = WidgetTest;

TEST_F(DogViews, TwoLabelsTakeTurns) {
    const auto swapper =
        Make(R"(<object> <ObjectSwapScroller/> <object name="First"/> <object name="Second" at="7 0"/> </object>)");
    const auto expectAt = [&](float first, float second) {
        EXPECT_EQ(swapper->Find("First")->Position().y, first);
        EXPECT_EQ(swapper->Find("Second")->Position().y, second);
    };
    game.Pass(2.9);
    expectAt(0, -90);
    game.Pass(0.6);
    expectAt(-90, 0);
    EXPECT_EQ(swapper->Find("Second")->Position().x, 7);
    game.Pass(4.7);
    expectAt(-90, 0);

    game.Pass(0.3);  // in the middle of a slide
    swapper->SetActive(false);
    swapper->SetActive(true);
    game.Pass(1);
    expectAt(0, -90);
}

TEST_F(DogViews, HeIsSeenOnlyOnceHeHasCome) {
    for (const bool hasCome : {false, true}) {
        Davi::Set(Davi::UNLOCKED_HARVEST, hasCome);
        const auto place = Make(R"(<object> <HandlePetVisibility/> <object name="PetObject"/> </object>)");
        Frames();
        EXPECT_EQ(place->Find("PetObject")->IsActive(), hasCome);
    }
}

TEST_F(DogViews, APopupsOwnDimmingIsStretchedOnlyWhenItsMapperSaysSo) {
    for (const bool isWanted : {false, true}) {
        const auto popup = Make(fmt::format(R"(<object size="400 300"> <ZovoraziPopup/>
            <DaviLostPopupMapper HasOverlayCanvas="{}" OverlayOverrideSorting="yes" OverlaySortingOrder="7"/>
            <object name="CustomOverlay" at="5 5" size="10 10"> <Canvas order="2"/> </object> </object>)",
                                            isWanted ? "yes" : "no"));
        popup->Get<DaviLostPopupMapper>()->FixOverlayCanvas("");
        const auto overlay = popup->Find("CustomOverlay");
        EXPECT_EQ(overlay->Size().x, isWanted ? 400 : 10);
        EXPECT_EQ(overlay->Get<Canvas>()->Order(), isWanted ? 7 : 2);
    }
}

TEST_F(DogViews, TheNewsOfHisArrivalReportsThatItWasSeen) {
    Make(R"(<object> <ScreenDetails screenName="pet_arrival"/> <PetArrivalPushNotification/> </object>)");
    Frames();
    EXPECT_EQ(AnalyticsSDK::Reported("ui_viewed").back().Properties.kingdom, "pet_arrival");
}
