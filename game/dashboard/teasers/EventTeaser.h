#pragma once

#include <string>

#include "engine/scene/Component.h"

class Animator;
class Text;

// The locked icon of an event that the player hasn't reached yet. It shares its place, the object above it, with the event's own
// icon.
class EventTeaser : public Component {
public:
    static constexpr auto Spin = "spin";  // the id of the wheel, which is no event

    Ref<Text> Label = InScene("Text");

    void EnableEventForeshadow(const std::string& eventId);
    void DisableEventForeshadow() { Object().SetActive(false); }
    void OnEFSIconClick();

    void ShowPlace(bool isShown) const { Object().Parent()->SetActive(isShown); }
    bool IsShown() const { return Object().IsActive(); }
    bool IsEventIconShown() const;

private:
    Setting<std::string> Id{"Id"};  // the leaderboard's teaser stands for two kinds of event: this is the one it shows
    Ref<Animator> Lock = InScene("Lock");
};
