#pragma once

#include <optional>
#include <string>

#include "engine/scene/Component.h"
#include "game/screens/Animating.h"

class Animator;
class Button;
class CrateGauge;
class DaviActivityPopup;
class FadeGroup;
class Text;
struct DaviCrateArrivalMapper;
struct DaviCrateLandingMapper;
struct DaviCratePopupMapper;
struct DaviKennelPopupMapper;
struct DaviLostPopupMapper;

// The dog on the home screen. A crate drops, fills with each won level and opens; a kennel comes out of it, and then Davi, who
// can be fed for coins. How far that has come is kept in flags, so an interrupted step is taken up again on the next visit.
class CoinHarvestUI : public Component {
public:
    static inline Ref<CoinHarvestUI> Instance;

    static bool IsDogFeedSystemEnabled();

    // ---- The crate drops and fills: CoinHarvestUI.Crate.cpp ----

    Task<> ShowKennelArrivalAnimation();
    Task<> OnCrateLandingClick();
    Task<> ShowUserLevelCrateProgressAnimation();
    bool IsCrateIconShown() const { return CrateIcon->IsActiveInScene(); }
    float CalculateProgressBarValue() const;
    float CalculateProgressIncrementPerLevel() const;

    // ---- Its popup and rewards: CoinHarvestUI.CratePopup.cpp ----

    void onCrateIconClick(bool isButtonClick);
    Task<> OpenFullCrate();  // in the queue's turn, as soon as the game isn't busy
    void onCratePopupClick();

    // ---- The kennel, and Davi in his basket: CoinHarvestUI.Kennel.cpp ----

    static bool IsKennelUnlocked();  // and he has yet to come out
    void onKennelIconClick();
    // The reveal plays when it is both asked for and allowed.
    void OnKennelTimerComplete();
    void CanPlayPetRevealAnimation();
    void CheckIfPetRevealAnimationCanBePlayer();
    bool GetCanPetReveallAnimationBeShown() const { return canPetReveallAnimationBeShown; }
    Task<> OnKennelPopupClick();
    Task<> OnFeedMeButtonClicked();

    // ---- The way to his daily puzzle ----

    void ShowDaviLostPopup();
    Task<> OnDaviLostOkButtonClick();
    void StartDailyPuzzleFTUE();
    void EndDailyPuzzleFTUE();
    static bool IsGuidanceShown();
    static bool IsCrateIconFilling() { return Instance && Instance->iconFill_; }
    void OnDailyPuzzleIconClick();
    Ref<SceneObject> DaviFTUE = InScene("DaviFTUE"), DailyPuzzleEventIcon = InScene("DailyPuzzleEventIcon");

    // ---- His icon and his yard: CoinHarvestUI.Harvest.cpp ----

    static bool IsTodaysPuzzleSolved();
    void ShowHarvestIcon();  // or the puzzle's, until today's is solved
    void PlayHungryAnimation();
    void resetDogAnimation();
    void PlayIdlePokingAnimation();
    void OpenHarvestEventPopUp();
    void ShowDaviActivityScreen();
    void CloseActivityPopup();
    void CloseDaviHowToPlay();
    void CollectReward();

    Ref<DaviActivityPopup> daviActivityPopup;
    Ref<Button> ButtonHarvestIcon = InScene("HarvestIcon");
    Ref<Animator> HarvestCoinDogIcon = InScene("HarvestCoinDogIcon");
    Ref<FadeGroup> DogIconFade = InScene("HarvestCoinDogIcon"), TimerTextCanvargroup = InScene("HarvestLabel");
    Ref<Text> TimerText = InScene("HarvestLabel/Words");

    // Where the templates of his popups lie. Each is made when it opens, and destroyed when it has closed.
    Setting<std::string> PopupFolder{"PopupFolder", "Popups/DaviDayOut/"};

private:
    void OnCreate() override;
    void OnStart() override;

    template <class Mapper>
    bool Load(Ref<Mapper>& mapper, const char* name);
    Task<> CloseAndDestroy(Ref<SceneObject> popup);
    void GiveUp();

    void StartCrate();
    Task<> LandCrate();
    Task<> CrateToIconBezierAnimation();
    Task<> ShowLockedCrate();
    Task<> OpenIfFull();
    std::string LevelProgress(int levelsWon) const;
    int LevelsLeft() const;

    bool OpenCratePopup();
    Task<> OpenLid();
    Task<> ShowKennelReveal();

    void ShowLockedKennel();
    Task<> TransitionFromCrateToPetReveal();
    bool LoadKennelPopup();
    void ShowPetRevealAnimation();
    Task<> PetRevealAnimation();
    Task<> TapToCloseAction();

    void StartHarvest();
    void PlayAnimation(const char* name);
    void OpenPopupCoinHarvestEvent();
    void ClosePopupCoinHarvestEvent();

    Ref<SceneObject> DaviBackGround = InScene("DaviBackGround"), KennelObject = InScene("KennelObject");
    Ref<SceneObject> CrateIcon = InScene("CrateIcon"), CrateIconCrateImage = InScene("CrateImage");
    Ref<SceneObject> CrateMiniObject = InScene("CrateMini"), CrateScoreObjectForAnimation = InScene("CrateScore");
    Ref<Animator> CrateIconAnimator = InScene("CrateIcon");
    Ref<CrateGauge> CrateProgressImage = InScene("CrateRing");
    Ref<Text> CrateLevelProgressText = InScene("CrateScore/Words"), KennelUnlockTimerText = InScene("KennelLabel/Words");
    Ref<SceneObject> KennelIcon = InScene("KennelIcon"), CrateJewelNotif = InScene("CrateJewelNotif");
    Ref<SceneObject> HarvesEventIcon = InScene("HarvestIcon"), FeedIconProgressObject = InScene("FeedIconProgressObject");

    Ref<DaviCrateArrivalMapper> _crateArrivalMapper;
    Ref<DaviCrateLandingMapper> _crateLandingMapper;
    Ref<DaviCratePopupMapper> _cratePopupMapper;
    Ref<DaviKennelPopupMapper> _kennelPopupMapper;
    Ref<DaviLostPopupMapper> _daviLostMapper;

    static constexpr float maxProgress = 1;
    int kennelRevealLevelIndex = 0;
    bool shouldCollectRewards = false, shouldShowPetRevealDirectly = false;
    bool isPetRevealAnimationPending = false, canPetReveallAnimationBeShown = false;
    std::string CurrentTrackName;
    std::optional<Animating> isRevealing_;
    Running crateRewards_, iconFill_, kennelTapToCloseCoroutine;
};
