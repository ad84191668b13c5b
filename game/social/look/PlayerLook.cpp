/*
 * Dresses a row or card in a player's look. PlayerLook passes the look to the name plate and the
 * portrait, whichever it has; these set plain sprites and text and borrow special pieces from
 * ProfileFramesPool. A borrowed piece is kept together with its key, so filling again with the
 * same key leaves it on, and another key gives it back first. After ShowOwn the look is filled
 * again at each OnProfileUpdate, until Show or ShowPreview ends that.
 */
#include "game/social/look/PlayerLook.h"

#include <numeric>

#include "engine/draw/Markup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/constants/Resources.h"
#include "game/social/look/EventDelegatesManager.h"
#include "game/social/look/ProfileFramesPool.h"
#include "game/social/look/ProfileHelper.h"

COMPONENT(Portrait);
COMPONENT(NamePlate);
COMPONENT(PlayerLook);

using namespace Constants::Resources::Images::Social;
using namespace Constants::Resources::FontStyles::Social;
using Pool = ProfileFramesPool;

// Clears the key too, so the next fill sees nothing worn. A piece that hasn't arrived is an empty
// Object, which AddToPool ignores.
void WornPiece::GiveBack() {
    if (Pool::Instance) Pool::Instance->AddToPool(Key, Object);
    *this = {};
}

// ---- Portrait ----

void Portrait::ShowAvatar(const std::string& avatarId, bool isCurrentUser) {
    ShowPhoto(ProfileHelper::GetAvatarSprite(avatarId, isCurrentUser));
}

void Portrait::ShowPhoto(const std::string& sprite) {
    Avatar->SetSprite(sprite.empty() ? ProfileHelper::GetDefaultAvatar() : sprite);
}

void Portrait::ShowBadge(const std::string& badgeId) {
    Badge->SetSprite(ProfileHelper::GetBadgeSprite(badgeId));
    Badge->Object().SetActive(!Badge->IsEmpty());
}

std::string Portrait::ShowFrame(const std::string& frameId) {
    std::string shown = frameId;
    ProfileHelper::ApplyFrame(Frame, frameId, [&](const std::string& resolved) { CheckForSpecialFrames(shown = resolved); });
    return shown;
}

// A jigsaw id is its own pool key, the two VIP ids are translated to theirs, and a plain frame has
// the empty key. An unchanged key keeps the worn piece, or the request that is still out for it.
void Portrait::CheckForSpecialFrames(const std::string& frameId) {
    const bool isJigsaw = ProfileHelper::IsJigsawFrame(frameId);
    std::string key = isJigsaw ? frameId : "";
    if (frameId == VIP_FRAME_1) key = Pool::VIP_FRAME;
    if (frameId == XL_VIP_FRAME_1) key = Pool::XL_VIP_FRAME;
    if (key == special_.Key) return;

    special_.GiveBack();
    const bool isSpecial = !key.empty() && Pool::Instance;
    // The plain image makes room for a special piece. Without a pool it stays on and no key is
    // kept, so the next fill tries again.
    Frame->Object().SetActive(!isSpecial);
    if (!isSpecial) return;
    // Must come before the request: the frame may arrive at once, and its arrival is checked
    // against this key.
    special_.Key = key;
    if (isJigsaw)
        RequestJigsawFrame(frameId);
    else
        Wear(Pool::Instance->ReturnFromPool(key, frameParent));
}

void Portrait::RequestJigsawFrame(const std::string& frameId) {
    Pool::Instance->ReturnRemoteFrameFromPool(frameId, frameParent, [self = Ref(this), frameId](Ref<SceneObject> frame) {
        // The row may be gone or filled anew by now. If it asked for frame A, then B, then A
        // again, the first A to arrive is worn; B fails on the key and the second A on the Object,
        // and both go back to the pool.
        const bool isStillWanted = self && self->special_.Key == frameId && !self->special_.Object;
        if (!isStillWanted)
            Pool::Instance->AddToPool(frameId, frame);
        else if (frame)
            self->Wear(frame);
    });
}

void Portrait::Wear(const Ref<SceneObject>& frame) {
    special_.Object = frame;
    frame->SetActive(true);
}

// ---- NamePlate ----

// Others' names have any length.
static std::string Shortened(const std::string& name) {
    constexpr int Longest = 20;
    int letters = 0;
    // Bytes of the form 10xxxxxx continue a UTF-8 letter and aren't counted, so the cut never
    // splits one. The search stops at the 21st letter: 20 letters stay whole, 25 become the first
    // 20 and "...".
    const auto end = std::ranges::find_if(name, [&](char byte) { return (byte & 0xc0) != 0x80 && ++letters > Longest; });
    return end == name.end() ? name : std::string(name.begin(), end) + "...";
}

std::string NamePlate::KeyOf(const std::string& nameStyleId) const {
    if (nameStyleId == VIP_NAME_1) return trainRace_ ? Pool::VIP_NAME_TRAIN_RACE : Pool::VIP_NAME;
    if (nameStyleId == XL_VIP_NAME_1) return trainRace_ ? Pool::XL_VIP_NAME_TRAIN_RACE : Pool::XL_VIP_NAME;
    return "";
}

void NamePlate::Show(const std::string& nameStyleId, const std::string& userName) {
    if (const std::string key = KeyOf(nameStyleId); key != plate_.Key) {
        plate_.GiveBack();
        if (!key.empty() && Pool::Instance) plate_ = {key, Pool::Instance->ReturnFromPool(key, Object())};
    }
    const std::string name = Markup::Escape(Shortened(userName));
    Plain->SetText(name);
    Plain->Object().SetActive(!plate_.Object);
    if (plate_.Object) Engrave(name);
}

// The plate is scaled to the height that there is, and is no longer than the name needs.
void NamePlate::Engrave(const std::string& name) {
    SceneObject& plate = *plate_.Object;
    const Ref<Text> words = plate.GetBelow<Text>();
    const Vector2 room = Object().Size();
    // With room of 400 by 64 and a plate 128 high, scale is 0.5 and the plate may be 800 long in
    // its own units. Words of 300 with ends of 100 make it 402, which shows as 201; aligned left,
    // its centre moves by (201 - 400) / 2 = -99.5.
    const float height = plate.Size().y, scale = room.y / height, ends = -words->Object().SizeDelta().x;
    words->SetText(name);
    plate.SetSize({room.x / scale, height});
    plate.SetSize({std::min(room.x / scale, words->TextSize().x + ends + 2), height});
    plate.SetScale(scale);
    plate.SetPosition({align_.Get() == "left" ? (plate.Size().x * scale - room.x) / 2 : 0, 0, 0});
    plate.SetActive(true);
}

// ---- PlayerLook ----

// Who has no frame yet gets the same one in every list, also when a row is filled again.
static std::string FrameOf(const Look& look) {
    if (ProfileHelper::IsFrame(look.FrameID)) return look.FrameID;
    const auto& basic = BASIC_FRAMES::AllBasicFrames;
    // The sum of the name's bytes picks the frame: "AB" gives 65 + 66 = 131, which among ten
    // frames is index 1. ApplyFrame would pick at random for an unknown id.
    return basic[std::accumulate(look.UserName.begin(), look.UserName.end(), size_t()) % basic.size()];
}

void PlayerLook::Fill(const Look& look, bool isCurrentUser) try {
    if (namePlate_) namePlate_->Show(look.NameStyleID, look.UserName);
    if (!portrait_) return;
    portrait_->ShowAvatar(look.AvatarID, isCurrentUser);
    portrait_->ShowFrame(FrameOf(look));
    portrait_->ShowBadge(look.BadgeID);
} catch (...) {
    AnalyticsSDK::LogException("PlayerLook.Show");
}

void PlayerLook::ShowOwn() {
    Fill(Look::Own(), true);
    followsOwn_ = true;
    // Subscribes once, however often the row shows the player. The subscription outlasts a change
    // to somebody else, and followsOwn_ then makes OnProfileUpdate do nothing.
    if (!std::exchange(listens_, true)) EventDelegatesManager::OnProfileUpdate.Add(this, &PlayerLook::OnProfileUpdate);
}

void PlayerLook::OnProfileUpdate(const Look& own) {
    if (followsOwn_) Fill(own, true);
}

void PlayerLook::Show(const Look& other) {
    followsOwn_ = false;
    Fill(other, false);
}

void PlayerLook::ShowPreview(const Look& own) {
    followsOwn_ = false;
    Fill(own, true);
}

void PlayerLook::ShowPhoto(const std::string& sprite) { portrait_->ShowPhoto(sprite); }
