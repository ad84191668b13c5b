#include "game/match/GiveUpItemCollection.h"

#include "engine/content/Templates.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/constants/Resources.h"
#include "game/match/LevelDifficultyIndicator.h"
#include "game/match/LostItem.h"

COMPONENT(GiveUpItem);
COMPONENT(GiveUpItemCollection);

void GiveUpItem::Show(const LostItem& item) {
    icon->SetSprite(item.icon.find('/') != std::string::npos ? item.icon
                                                             : Constants::Resources::Images::Event::RewardIconsPath + item.icon);
    crossIcon->Object().SetActive(item.isCrossed);
    count->SetText(item.count);
    xlBadge->SetActive(item.isXL);
}

void GiveUpItemCollection::OnEnable() { LevelDifficultyIndicator::PrepareGiveUpItemsLost(*this); }

void GiveUpItemCollection::Clear() {
    StopTasks();
    for (const Ref<GiveUpItem>& item : GiveUpItems)
        if (item) SceneObject::Destroy(item->Object());
    GiveUpItems.clear();
}

void GiveUpItemCollection::Add(const LostItem& item) {
    Ref<GiveUpItem> row = Templates::Make(rewardTemplate.Get(), Object())->Get<GiveUpItem>();
    row->Show(item);
    GiveUpItems.Add(row);
}

void GiveUpItemCollection::Bubble() { Run(RewardsBubblingAnimation()); }

static bool HasOwnPanel(const GiveUpItem& item) {
    return item.icon->Sprite().starts_with("reward_icons/Pouch_Open") || item.icon->Sprite().starts_with("reward_icons/Tower");
}

Task<> GiveUpItemCollection::RewardsBubblingAnimation() {
    int step = 1;
    try {
        for (const Ref<GiveUpItem>& item : GiveUpItems) item->Object().SetActive(!HasOwnPanel(*item));
        step = 3;
        const List<Ref<GiveUpItem>> items = GiveUpItems;
        for (const Ref<GiveUpItem>& item : items)
            for (SceneObject* part : item->Object().Children()) part->SetScale(0);
        step = 4;
        for (const Ref<GiveUpItem>& item : items) {
            ScaleTo(item->icon, 1, 0.4, Ease::InOutBack);
            ScaleTo(item->xlBadge, 1, 0.4, Ease::InOutBack);
            co_await Seconds(0.1);
        }
        step = 5;
        for (const Ref<GiveUpItem>& item : items) {
            ScaleTo(item->crossIcon, 1, 0.3, Ease::InOutBack);
            ScaleTo(item->count, 1, 0.2, Ease::InOutBack);
            co_await Seconds(0.05);
        }
    } catch (...) {
        AnalyticsSDK::LogException(std::runtime_error("failed reward bubbling"), "RewardsBubblingAnimationForWildRush", {}, {},
                                   {}, step);
    }
}
