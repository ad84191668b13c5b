#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/scene/Ref.h"

class Button;
class SceneObject;

// What the screens of the profile have in common.
namespace ProfileScreens {

// They stand over other popups, so each is dimmed by the "Overlay" beside it.
void Open(const Ref<SceneObject>& popup, std::function<void()> onComplete = nullptr);
void Close(const Ref<SceneObject>& popup, std::function<void()> onComplete = nullptr);
void CloseForNext(const Ref<SceneObject>& popup);  // the overlay stays
// A popup that has begun to close is still seen for a moment, and mustn't act on a second tap.
bool IsOnTop(const Ref<SceneObject>& popup);
void OnClick(const Ref<Button>& button, std::function<void()> action);  // with its sound

bool IsSignedIn();
bool HasSocialPhoto();  // by a provider that has pictures
void ConnectToFacebook();

// Puts the name wherever it is kept, and counts a new one as a change. It doesn't save.
void SetUserName(const std::string& name);

using Word = std::optional<std::string>;
void LogAction(Word kingdom, Word phylum = {}, Word analyticsClass = {}, Word order = {}, Word value3 = {});
void LogViewed(Word kingdom, Word phylum = {}, Word analyticsClass = {}, Word order = {});

}
