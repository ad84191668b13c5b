/*
 * Binds references to the life record that they share with their target, and names the missing
 * type when an empty one is used.
 */
#include "engine/scene/Ref.h"

#include <string>
#include <string_view>

void ThrowMissing(const char* user) {
    // "... [with T = SpinWheelPopup]": what matters is the type that was missed.
    std::string_view text = user;
    size_t from = text.find("T = ");
    size_t to = text.find_first_of(";]", from);
    std::string type(from == text.npos ? text : text.substr(from + 4, to - from - 4));
    throw MissingReference(type + " is missing: destroyed, or never there");
}

void RefBase::Bind(Referable* target, void* typed) {
    LetGo();
    life_ = nullptr;
    target_ = nullptr;
    // A forgotten target gets no new record, so the reference stays empty.
    if (!target || target->forgotten_) return;
    // Starts at 0, as Hold counts this reference.
    if (!target->life_) target->life_ = new Referable::Life{target, 0};
    life_ = target->life_;
    target_ = typed;
    Hold();
}
