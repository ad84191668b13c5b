/*
 * Translates the labels of a level scene from a word list that the scene itself supplies. The JSON
 * becomes a LanduageDictionary, whose entries pair a name with its texts, and LanguageIndex picks
 * the same position in whichever entry is asked for. The public setters group the labels by screen
 * or tip and pass them with their entry names to Fill, which gets the text from Translate.
 * OnCreate loads the entries but calls no setter, so a screen is translated only when its setter
 * is called, and that has to come after OnCreate.
 */
#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "engine/ui/Text.h"

namespace Zadivavor::Demo {
// Name is the lookup key that the setters pass, and it has to match letter for letter. The
// position in Language stands for the language: with LanguageIndex 2 the third text is taken.
struct Dictionary {
    std::string Name;
    List<std::string> Language;  // its text in each of the languages
    FIELDS(Name, Language)
};
}

// Translate checks the index against an entry's own Language list and not against Languages, so
// entries may differ in length, and a short one falls back to its name by itself.
struct LanduageDictionary {
    List<std::string> Languages;
    List<Zadivavor::Demo::Dictionary> Dictionary;
    FIELDS(Languages, Dictionary)
};

// The older way to translate a level's labels, for a scene that brings its own words: `dictionary` is a LanduageDictionary as
// JSON, and the scene chooses the language, whatever the player's is. Labels that the scene lacks are left out.
class LanguageManager : public Component {
public:
    // Set in OnCreate without a check for an earlier one, so the manager created last is the one
    // found here.
    static inline Ref<LanguageManager> Instance;

    // Without entries until OnCreate has parsed `dictionary`; a setter called before that puts the
    // bare entry names on its labels.
    LanduageDictionary Landuage_Dictionary;
    // Counts from 0. A negative value or one past an entry's last text is allowed and makes
    // Translate return the name.
    Setting<int> LanguageIndex{"LanguageIndex"};

    // The name itself where there is no such entry, or it lacks the language
    std::string Translate(const std::string& name) const;
    std::string GetTxt(const std::string& name) const { return Translate(name); }

    void SetStreakRewardLbl_Language() { Fill(StreakRewardLbl, "Streak Bonus"); }
    // The same phrase has two entries that differ in capitals: this one also serves the button of
    // the give-up screen, while the game menu takes "GIVE UP Caps".
    void SetGameUI_GiveUp_Pascal_Language() { Fill(GameUI_GiveUp_Pascal_Lbl, "Give Up Pascal"); }
    void SetGameMenuUI_Language() {
        Fill(SoundsLbl, "SOUND");
        Fill(MusicLbl, "MUSIC");
        Fill(GameMenu_GiveUp_Caps_Lbl, "GIVE UP Caps");
    }
    void SetGiveUpUI_Language() {
        Fill(GiveUpUI_Title_Txt, "Quit UI Title");
        Fill(GiveUpUI_Lbl, "Quit UI Txt");
        Fill(GiveUpUI_KeepPlaying_Pascal_Lbl, "Keep Playing");
        Fill(GiveUpUI_GiveUp_Pascal_Lbl, "Give Up Pascal");
    }
    // Both title labels take the same entry, so the title reads the same in whichever of them the
    // scene has.
    void SetWinUI_Language() {
        Fill(WinTiteTmp_Txt, "Win Title");
        Fill(WinTite_Txt, "Win Title");
        Fill(WinUI_TapToContinue_Txt, "Tap To Continue");
    }
    void SetGameOverUI_Language() {
        Fill(GameOverUI_Level_Txt, "Level");
        Fill(GameOverUI_Title_Lbl, "Level Failed UI Txt");
        Fill(GameOverUI_BoosterSelection_Lbl, "Select Boosters Txt");
        Fill(GameOverUI_TryAgain_Txt, "Try Again");
        Fill(GameOverUI_Cost_Txt, "Cost");
    }
    // The labels named Crumple take the "Remove Cards" entries. Label and entry are tied together
    // only by the strings here, so renaming an entry in a scene's JSON means changing its string
    // too.
    void SetBoosterInfoUI_Language() {
        Fill(BoosterInfoUI_Title_Txt, "Boosters");
        Fill(BoosterInfoUI_DiceName_Txt, "Lucky Dice Lbl");
        Fill(BoosterInfoUI_DiceInfo_Txt, "Lucky Dice Info");
        Fill(BoosterInfoUI_CrumpleName_Txt, "Remove Cards Lbl");
        Fill(BoosterInfoUI_CrumpleInfo_Txt, "Remove Cards Info");
    }
    void SetMatchTip_Language() { Fill(FTUI_MatchTip_Txt, "Match Tip"); }
    void SetDrawTip_Language() { Fill(FTUI_DrawTip_Txt, "Draw Tip"); }
    void SetStreakIntroTip_Language() { Fill(FTUI_StreakIntroTip_Txt, "Streak Intro Tip"); }
    void SetStreakRewardTip_Language() { Fill(FTUI_StreakRewardTip_Txt, "Streak Reward Tip"); }
    void SetWildCardTip_Language() { Fill(FTUI_WildCardTip_Txt, "Wild Card Tip"); }
    void SetUndoTip_Language() { Fill(FTUI_UndoTip_Txt, "Undo Tip"); }
    // Fills the closing line of all the intros at once, because they share one entry and one list
    // of labels.
    void SetTapToCloseLanguage() {
        for (const Ref<Text> label : NOI_TapToClose_Txts) Fill(label, "Tap to close!");
    }
    // Like the other intro setters, it refills the shared closing lines before its own text.
    // Calling several of them just sets those lines to the same words again.
    void SetSpecialCardIntro_Language() {
        SetTapToCloseLanguage();
        Fill(SpecialCardIntroTxt, "Special Card Intro");
    }
    void SetIncrementalCardIntro_Language() {
        SetTapToCloseLanguage();
        Fill(IncrementalCardIntroTxt, "Incremental Card Intro");
    }
    void SetScrollableLevelIntro_Language() {
        SetTapToCloseLanguage();
        Fill(ScrollableLevelIntroTxt, "Scrollable Level Intro");
    }
    void SetLockCardIntro_Language() {
        SetTapToCloseLanguage();
        Fill(LockCardIntroTxt, "Lock Card Intro");
    }
    void SetWildCardIntor_Language() {
        SetTapToCloseLanguage();
        Fill(WildCardIntroTxt, "Wild Card Intro");
    }
    void SetDoubleValueCardIntor_Language() {
        SetTapToCloseLanguage();
        Fill(DoubleValueCardIntroTxt, "Double Value Card Intro");
    }
    // Writes to the same three labels as SetInAppNotInitializedLanguage. The two differ only in
    // the message, so the one called last decides what is read there.
    void SetPurchasedFailedLanguage() {
        Fill(PurchasedFailedTitleTxt, "Alert");
        Fill(PurchasedFailedMsg, "Purchased Failed Msg");
        Fill(PurchasedFailedOkTxt, "Ok");
    }
    void SetInAppNotInitializedLanguage() {
        Fill(PurchasedFailedTitleTxt, "Alert");
        Fill(PurchasedFailedMsg, "In App Not Init Msg");
        Fill(PurchasedFailedOkTxt, "Ok");
    }

private:
    void OnCreate() override;
    // Takes the name of an entry, not a finished text. A name without an entry appears on the
    // label as it is.
    void Fill(Ref<Text> label, const std::string& name) const;

    // The default is an empty JSON object, so a scene that sets nothing here has no entries.
    Setting<std::string> dictionary{"dictionary", "{}"};
    // Looked up without the final s that the field has, as several labels may go by this one name.
    Refs<Text> NOI_TapToClose_Txts = Maybe("NOI_TapToClose_Txt");
    // From here on each string equals the name of its field, but it is the string that has to
    // match the scene; renaming only the field changes nothing for the lookup.
    Ref<Text> StreakRewardLbl = Maybe("StreakRewardLbl");
    Ref<Text> GameUI_GiveUp_Pascal_Lbl = Maybe("GameUI_GiveUp_Pascal_Lbl");
    Ref<Text> SoundsLbl = Maybe("SoundsLbl");
    Ref<Text> MusicLbl = Maybe("MusicLbl");
    Ref<Text> GameMenu_GiveUp_Caps_Lbl = Maybe("GameMenu_GiveUp_Caps_Lbl");
    Ref<Text> GiveUpUI_Title_Txt = Maybe("GiveUpUI_Title_Txt");
    Ref<Text> GiveUpUI_Lbl = Maybe("GiveUpUI_Lbl");
    Ref<Text> GiveUpUI_KeepPlaying_Pascal_Lbl = Maybe("GiveUpUI_KeepPlaying_Pascal_Lbl");
    Ref<Text> GiveUpUI_GiveUp_Pascal_Lbl = Maybe("GiveUpUI_GiveUp_Pascal_Lbl");
    Ref<Text> WinTiteTmp_Txt = Maybe("WinTiteTmp_Txt");
    Ref<Text> WinTite_Txt = Maybe("WinTite_Txt");
    Ref<Text> WinUI_TapToContinue_Txt = Maybe("WinUI_TapToContinue_Txt");
    Ref<Text> GameOverUI_Level_Txt = Maybe("GameOverUI_Level_Txt");
    Ref<Text> GameOverUI_Title_Lbl = Maybe("GameOverUI_Title_Lbl");
    Ref<Text> GameOverUI_BoosterSelection_Lbl = Maybe("GameOverUI_BoosterSelection_Lbl");
    Ref<Text> GameOverUI_TryAgain_Txt = Maybe("GameOverUI_TryAgain_Txt");
    Ref<Text> GameOverUI_Cost_Txt = Maybe("GameOverUI_Cost_Txt");
    Ref<Text> BoosterInfoUI_Title_Txt = Maybe("BoosterInfoUI_Title_Txt");
    Ref<Text> BoosterInfoUI_DiceName_Txt = Maybe("BoosterInfoUI_DiceName_Txt");
    Ref<Text> BoosterInfoUI_DiceInfo_Txt = Maybe("BoosterInfoUI_DiceInfo_Txt");
    Ref<Text> BoosterInfoUI_CrumpleName_Txt = Maybe("BoosterInfoUI_CrumpleName_Txt");
    Ref<Text> BoosterInfoUI_CrumpleInfo_Txt = Maybe("BoosterInfoUI_CrumpleInfo_Txt");
    Ref<Text> FTUI_MatchTip_Txt = Maybe("FTUI_MatchTip_Txt");
    Ref<Text> FTUI_DrawTip_Txt = Maybe("FTUI_DrawTip_Txt");
    Ref<Text> FTUI_StreakIntroTip_Txt = Maybe("FTUI_StreakIntroTip_Txt");
    Ref<Text> FTUI_StreakRewardTip_Txt = Maybe("FTUI_StreakRewardTip_Txt");
    Ref<Text> FTUI_WildCardTip_Txt = Maybe("FTUI_WildCardTip_Txt");
    Ref<Text> FTUI_UndoTip_Txt = Maybe("FTUI_UndoTip_Txt");
    Ref<Text> SpecialCardIntroTxt = Maybe("SpecialCardIntroTxt");
    Ref<Text> IncrementalCardIntroTxt = Maybe("IncrementalCardIntroTxt");
    Ref<Text> ScrollableLevelIntroTxt = Maybe("ScrollableLevelIntroTxt");
    Ref<Text> LockCardIntroTxt = Maybe("LockCardIntroTxt");
    Ref<Text> WildCardIntroTxt = Maybe("WildCardIntroTxt");
    Ref<Text> DoubleValueCardIntroTxt = Maybe("DoubleValueCardIntroTxt");
    Ref<Text> PurchasedFailedTitleTxt = Maybe("PurchasedFailedTitleTxt");
    Ref<Text> PurchasedFailedMsg = Maybe("PurchasedFailedMsg");
    Ref<Text> PurchasedFailedOkTxt = Maybe("PurchasedFailedOkTxt");
};
