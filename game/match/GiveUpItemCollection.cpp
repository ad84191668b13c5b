#include "game/match/GiveUpItemCollection.h"

#include "engine/content/Templates.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/match/LevelDifficultyIndicator.h"
#include "game/match/LostItem.h"

COMPONENT(GiveUpItem);
COMPONENT(GiveUpItemCollection);

void GiveUpItem::Show(const LostItem& item) {
    icon->SetSprite("reward_icons/" + item.icon);
    crossIcon->Object().SetActive(item.isCrossed);
    count->SetText(item.count);
    xlBadge->SetActive(item.isXL);
}

void GiveUpItemCollection::OnEnable() { LevelDifficultyIndicator::PrepareGiveUpItemsLost(*this); }

void GiveUpItemCollection::Clear() {
    for (const Ref<GiveUpItem>& item : GiveUpItems)
        if (item) SceneObject::Destroy(item->Object());
    GiveUpItems.clear();
}

void GiveUpItemCollection::Add(const LostItem& item) {
    Ref<GiveUpItem> row = Templates::Make(rewardTemplate.Get(), Object())->Get<GiveUpItem>();
    row->Show(item);
    GiveUpItems.Add(row);
}
