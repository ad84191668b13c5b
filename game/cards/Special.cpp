#include "game/cards/Special.h"

#include "game/attempt/GameStateHelper.h"
#include "game/specials/drape/Drape.h"

List<Ref<Special>> Card::Specials() const {
    if (const Ref<Drape> cloth = Get<Drape>()) return {cloth};
    List<Ref<Special>> specials;
    for (Component* component : Object().Components())
        if (Special* special = dynamic_cast<Special*>(component)) specials.Add(special);
    return specials;
}

void Card::Tell(void (Special::*moment)()) {
    for (const Ref<Special>& special : Specials()) ((*special).*moment)();
}

Ref<Special> Card::WithOwnWay() const {
    return Specials().Find([](const Ref<Special>& special) { return special->HasOwnWay(); });
}

void Special::TakeOff() {
    const Ref<Card> freed = card;
    SceneObject::Destroy(*this);
    GameStateHelper::UpdateCardInBoard(*freed);
}

Task<> Special::Leave(std::function<void()>) { co_return; }
