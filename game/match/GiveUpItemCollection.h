#pragma once

#include "engine/data/List.h"
#include "engine/scene/Component.h"

class Image;
class Text;
struct LostItem;

// One row of what a player loses by giving up.
class GiveUpItem : public Component {
public:
    Ref<Image> icon = InScene("icon"), crossIcon = InScene("crossIcon");
    Ref<Text> count = InScene("count");
    Ref<SceneObject> xlBadge = InScene("xlBadge");

    void Show(const LostItem& item);
};

// The list of them, made anew each time it is shown.
class GiveUpItemCollection : public Component {
public:
    List<Ref<GiveUpItem>> GiveUpItems;
    Setting<std::string> rewardTemplate{"rewardTemplate", "Popups/Level/GiveUpItem"};

    void Clear();
    void Add(const LostItem& item);
    // They pop up one after the other, but for those that have just had a panel of their own.
    void Bubble();

private:
    void OnEnable() override;
    Task<> RewardsBubblingAnimation();
};
