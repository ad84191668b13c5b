#pragma once

#include <string>

#include "engine/data/Shared.h"
#include "game/screens/PopupLazyLoader.h"

class Animator;
class HomeIcon;
class MilestoneTooltip;
class Text;
class Tooltip;
struct EventPack;
struct IEvent;

struct PackTrailMapper : PopupMapper {
    Ref<Animator> PlayableDir = InScene("Trail");  // moves all packs on by one
    Ref<Text> PopupTimeText = InScene("Timer/Time");
    Ref<Tooltip> LockedToastMessage = InScene("LockedToastMessage");
    Ref<MilestoneTooltip> ChestTooltip = InScene("ChestTooltip");
};

// An event whose popup is a row of packs that are taken strictly in turn: movie night and the endless treasures. This is what
// they share: the icon with its countdown and its mark for news, and the popup's coming and going.
class PackTrail : public Component {
public:
    bool IsRewardCollectionAnimPlaying = false, IsShuffleAnimStillPlaying = false;
    bool IsMoving() const { return IsRewardCollectionAnimPlaying || IsShuffleAnimStillPlaying; }

    bool IsEventTimerCompleted() const;  // also without an event
    bool IsPopupShown() const;           // and isn't closing
    void ToggleEventIconVisibilty(bool isShown);

    void ShowLockedToast(const SceneObject& pack);
    void ShowContents(const EventPack& pack, const SceneObject& chest);

protected:
    // `name`: for its timer's reports; `jewelKey`: the preference that says whether the icon is marked
    PackTrail(const char* name, const char* jewelKey) : name_(name), jewelKey_(jewelKey) {}

    void ShowEvent();  // the icon and its countdown; the player's run begins with it
    void HideEvent();  // and the catalogue sees that it is over
    void TimeHandle();
    virtual void OnTimeOver() = 0;
    void SetJewel(bool isShown);

    Task<bool> LoadPopup(std::string resourcePath, const char* tag);
    Running ShowPopup();
    void ClosePopup();
    Task<> PlayShuffle();
    void StopShuffle();

    Shared<IEvent> event_;
    Ref<PackTrailMapper> mapper_;
    Ref<HomeIcon> EventIcon = InScene("EventIcon");

private:
    void OnStart() override;
    void StartTimer();
    void StopTimer();
    void SetTimerText(const std::string& time);
    std::string Tag(const char* operation) const { return std::string(name_) + "." + operation; }

    const char *name_, *jewelKey_;
    bool isTicking_ = false;
};
