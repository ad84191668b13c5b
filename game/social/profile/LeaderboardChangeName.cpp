/*
 * Runs the popup in which a player types a name. Each change of the field goes through
 * OnValueChanged, which picks a warning and decides which of two continue buttons is shown. The
 * enabled one leads to UpdateUserName, which trims the text, checks it once more and hands it to
 * the caller's callback; the grey one only shakes the warning. Initialize supplies the callbacks
 * and the first name, and is meant to come before Open.
 */
#include "game/social/profile/LeaderboardChangeName.h"

#include "engine/motion/Animator.h"
#include "engine/outside/ProfanityFilter.h"
#include "engine/ui/Button.h"
#include "engine/ui/TextField.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Layers.h"
#include "game/foundation/constants/Size.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/record/UserProfile.h"
#include "game/screens/StackManager.h"
#include "game/screens/ZovoraziPopup.h"
#include "game/social/profile/ProfileScreens.h"

COMPONENT(LeaderboardChangeName);

using namespace ProfileScreens;
using ProfanityFilter::ContainsProfanity;
namespace Words = Constants::AnalyticsConstants;

namespace {

constexpr auto userNameNotAvailableErrorMessage = "profile_text/name_not_available",
               minimumCharactersErrorMessage = "profile_text/name_too_short";

// Cuts spaces only, no other white space. In "  Ann " the first letter is at 2 and the last at 4,
// so 4 + 1 - 2 = 3 characters remain. Text of nothing but spaces becomes empty.
std::string Trimmed(const std::string& text) {
    const size_t first = text.find_first_not_of(' ');
    return first == text.npos ? "" : text.substr(first, text.find_last_not_of(' ') + 1 - first);
}

// Counts UTF-8 characters, not bytes, by leaving out continuation bytes, whose top two bits are
// 10. An "é" is the bytes C3 A9: the first counts, the second doesn't, which makes one.
bool IsTooShort(const std::string& name) {
    return std::ranges::count_if(name, [](char byte) { return (byte & 0xc0) != 0x80; }) < Constants::Size::USER_NAME_MIN_CHARS;
}

void LogProfanity(const std::string& text) {
    // The popup serves more than one screen; the name of the topmost one tells the log where the
    // text was typed.
    const Ref<SceneObject> top = StackManager::Instance->PeekScreen();
    const bool isFirstVisit = top && top->Name() == Constants::SceneObjectName::ENTER_USER_NAME;
    LogAction(Words::Home::PROFANITY_FILTER, Words::Home::PROFILE, isFirstVisit ? "ftue" : Words::MANUAL, {}, text);
}

}

void LeaderboardChangeName::OnCreate() {
    userNameInputField->Takes = [](char32_t letter) { return Extensions::ValidateChar(letter) != 0; };
    userNameInputField->Changed.Add(this, &LeaderboardChangeName::OnValueChanged);
    OnClick(enabledContinueButton, [this] { UpdateUserName(); });
    OnClick(disabledContinueButton, [this] { OnRejectedContinue(); });
    OnClick(textClearButton, [this] {
        // Typing starts again at once, so clearing doesn't cost the player the keyboard.
        userNameInputField->SetValue("");
        userNameInputField->StartTyping();
    });
}

// Puts back the first or last accepted name, so text typed but never accepted is gone at the next
// opening.
void LeaderboardChangeName::OnEnable() { userNameInputField->SetValue(userName); }

void LeaderboardChangeName::Initialize(const std::string& name, std::function<void(const std::string&)> onNameChange,
                                       std::function<void()> onClose) {
    userName = name;
    OnNameChange = std::move(onNameChange);
    Get<ZovoraziPopup>()->SetButton([this, onClose = std::move(onClose)] {
        // The close button works only while this popup is on top, and does nothing if the caller
        // gave no callback.
        if (onClose && IsOnTop(Object())) onClose();
    });
    // A blank name is left without a warning here, as the player hasn't typed anything yet.
    if (!Trimmed(name).empty()) {
        userNameInputField->SetValue(name);
        allowSpace = true;
        Warn(IsTooShort(name) ? minimumCharactersErrorMessage : nullptr);
    }
    ShowChancesLeft();
    ShowContinue(!name.empty());
}

void LeaderboardChangeName::Open(std::function<void()> onOpened) {
    // Typing starts only when the popup has opened. The lambda holds the field itself and checks
    // it, in case it is gone by then.
    ProfileScreens::Open(Object(), [field = userNameInputField, onOpened = std::move(onOpened)] {
        if (field) field->StartTyping();
        onOpened();
    });
}

void LeaderboardChangeName::ShowCloseButton(bool isShown) { closeButton->SetActive(isShown); }

void LeaderboardChangeName::ShowChancesLeft() {
    using LocalizationData::GetLocalizedString;
    // What is left is the limit minus the changes made. One has a text of its own; for other
    // numbers the count is put into the translated text, a format known only at run time.
    const int left = Constants::Size::USER_NAME_CHANGE_LIMIT - ServerDataConfig::UserNameChangeCount();
    lastChanceWarningText->SetText(
        left == 1 ? GetLocalizedString(Localize::TEXT_LASTCHANCEWARNING_YOU_HAVE_1)
                  : fmt::format(fmt::runtime(GetLocalizedString(Localize::TEXT_LASTCHANCEWARNING_YOU_HAVE)), left));
}

void LeaderboardChangeName::ShowContinue(bool isEnabled) {
    enabledContinueButton->Object().SetActive(isEnabled);
    disabledContinueButton->Object().SetActive(!isEnabled);
}

void LeaderboardChangeName::Warn(const char* message) {
    // Null hides the warning and leaves its last text in place, unseen.
    if (message) nameWarningText->SetKey(message);
    nameWarningText->Object().SetActive(message != nullptr);
}

void LeaderboardChangeName::OnValueChanged(std::string text) {
    // Keeps a name from starting with a space. In an empty field allowSpace is false, so " " is
    // set back to "". After "Ann" it is true and "Ann " stays, which lets a second word follow.
    // The reset ends after one round, because trimmed text never ends in a space.
    if (!text.ends_with(' '))
        allowSpace = !text.empty();
    else if (!allowSpace)
        return userNameInputField->SetValue(Trimmed(text));  // which comes here again

    // Length is judged without the outer spaces, so padding doesn't help a short name. Profanity
    // is checked last and replaces the warning about length.
    const char* fault = IsTooShort(Trimmed(text)) ? minimumCharactersErrorMessage : nullptr;
    if (ContainsProfanity(text)) fault = userNameNotAvailableErrorMessage;
    Warn(fault);
    ShowContinue(!fault);
}

void LeaderboardChangeName::OnRejectedContinue() {
    // The grey button also stands for names that are too short; only profanity is logged.
    if (ContainsProfanity(userNameInputField->Value())) LogProfanity(userNameInputField->Value());
    InvalidUserName();
}

// The name that the player came with hasn't been checked yet.
void LeaderboardChangeName::UpdateUserName() {
    // Ignores taps while the popup isn't on top, such as a second one after the caller has closed
    // it.
    if (!IsOnTop(Object())) return;
    const std::string name = Trimmed(userNameInputField->Value());
    if (ContainsProfanity(name)) {
        Warn(userNameNotAvailableErrorMessage);
        InvalidUserName();
        return LogProfanity(name);
    }
    LogAction(Words::Home::PROFILE_NAME_SAVE, {}, {}, {}, name);
    // Remembered before the callback runs, so that OnEnable shows the accepted name next time.
    userName = name;
    // Or the next login would bring back the account's own name.
    if (IsSignedIn()) ServerDataConfig::Data()->UserProfileData->UpdatedNamePostLogin = true;
    if (OnNameChange) OnNameChange(name);
}

void LeaderboardChangeName::InvalidUserName() { nameShakeAnimator->Play("Toast_text", 0); }
