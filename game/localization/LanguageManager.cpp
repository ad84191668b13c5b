/*
 * Looks up a label's text in the word list that the scene carries as JSON: OnCreate publishes the
 * instance and parses the list into Landuage_Dictionary, and Fill puts what Translate finds on a
 * label. LanguageIndex is read at each call, so a label filled earlier keeps its old text until
 * its setter runs again.
 */
#include "game/localization/LanguageManager.h"

#include "engine/data/Json.h"

COMPONENT(LanguageManager, SetStreakRewardLbl_Language, SetGameUI_GiveUp_Pascal_Language, SetGameMenuUI_Language,
          SetGiveUpUI_Language, SetWinUI_Language, SetGameOverUI_Language, SetBoosterInfoUI_Language, SetMatchTip_Language,
          SetDrawTip_Language, SetStreakIntroTip_Language, SetStreakRewardTip_Language, SetWildCardTip_Language,
          SetUndoTip_Language, SetSpecialCardIntro_Language, SetIncrementalCardIntro_Language, SetScrollableLevelIntro_Language,
          SetLockCardIntro_Language, SetWildCardIntor_Language, SetDoubleValueCardIntor_Language, SetPurchasedFailedLanguage,
          SetInAppNotInitializedLanguage, SetTapToCloseLanguage);

void LanguageManager::OnCreate() {
    Instance = *this;
    FromJson(std::string_view(dictionary.Get()), Landuage_Dictionary);
}

std::string LanguageManager::Translate(const std::string& name) const {
    const int index = LanguageIndex;
    // The first entry of that name decides, even when it lacks the language; later ones with the
    // same name are not reached.
    for (const Zadivavor::Demo::Dictionary& entry : Landuage_Dictionary.Dictionary)
        if (entry.Name == name) return index >= 0 && index < entry.Language.Count() ? entry.Language[index] : name;
    return name;
}

void LanguageManager::Fill(Ref<Text> label, const std::string& name) const {
    if (label) label->SetText(Translate(name));
}
