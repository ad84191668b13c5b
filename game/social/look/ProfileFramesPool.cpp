/*
 * Lends out frames and name plates and takes them back, with one stack of idle pieces for each
 * key. Built-in pieces are made from their templates as soon as the stack is empty. Jigsaw frames
 * may first need their template loaded, so they come through a callback, and their templates are
 * remembered by id. Borrowers return a piece under the key they got it with, since that key
 * decides who gets it next.
 */
#include "game/social/look/ProfileFramesPool.h"

#include "engine/content/Templates.h"
#include "engine/draw/Markup.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/content/RequestOutcome.h"
#include "game/content/Rounds.h"
#include "game/foundation/Persist.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/social/look/ProfileHelper.h"

COMPONENT(ProfileFramesPool);

namespace {

const std::map<std::string, const char*> BuiltIn = {
    {ProfileFramesPool::VIP_FRAME, "Social/Looks/VipFrame"},
    {ProfileFramesPool::VIP_NAME, "Social/Looks/VipName"},
    {ProfileFramesPool::VIP_NAME_TRAIN_RACE, "Social/Looks/VipNameTrainRace"},
    {ProfileFramesPool::XL_VIP_FRAME, "Social/Looks/XLVipFrame"},
    {ProfileFramesPool::XL_VIP_NAME, "Social/Looks/XLVipName"},
    {ProfileFramesPool::XL_VIP_NAME_TRAIN_RACE, "Social/Looks/XLVipNameTrainRace"},
};

// Undoes whatever the last wearer did to place, scale and angles, and leaves switching on to the
// next one.
void HandOver(SceneObject& piece, const Ref<SceneObject>& parent) {
    piece.SetActive(false);
    piece.SetParent(parent, false);
    piece.SetPosition({});
    piece.SetScale(1);
    piece.SetAngles({});
}

}

void ProfileFramesPool::OnCreate() {
    if (!Persist(*this)) SceneObject::Destroy(Object());
}

Ref<SceneObject> ProfileFramesPool::TakePooled(const std::string& key) {
    Ref<SceneObject> piece;
    // The pop runs after each look at the back, so the piece that is taken leaves the stack as
    // well. References that have become empty are dropped on the way: from [A, empty] the empty
    // one goes first, then A is returned.
    for (auto& pool = pools_[key]; !piece && !pool.empty(); pool.pop_back()) piece = pool.back();
    return piece;
}

Ref<SceneObject> ProfileFramesPool::ReturnFromPool(const std::string& key, Ref<SceneObject> parent) {
    const auto kind = BuiltIn.find(key);
    if (kind == BuiltIn.end()) return nullptr;
    Ref<SceneObject> piece = TakePooled(key);
    if (!piece) piece = Templates::Make(kind->second, Object());
    // Written at each lending, because a pooled plate may still bear the name of its last wearer.
    if (const auto name = piece->GetBelow<Text>()) name->SetText(Markup::Escape(ServerDataConfig::GetUserName()));
    HandOver(*piece, parent);
    return piece;
}

void ProfileFramesPool::AddToPool(const std::string& key, Ref<SceneObject> frame) {
    if (!frame) return;
    if (BuiltIn.contains(key) || ProfileHelper::IsJigsawFrame(key)) pools_[key].push_back(frame);
    HandOver(*frame, Object());
}

// ---- Jigsaw frames ----

void ProfileFramesPool::RegisterRemoteFrameTemplate(const std::string& key, Shared<TemplateAsset> frameTemplate) {
    if (frameTemplate) remoteFrameTemplates.emplace(key, std::move(frameTemplate));
}

Ref<SceneObject> ProfileFramesPool::MakeRemoteFrame(const std::string& key) {
    const auto known = remoteFrameTemplates.find(key);
    if (known == remoteFrameTemplates.end()) return nullptr;
    if (Templates::Exists(known->second->Name)) return Templates::Make(known->second->Name, Object());
    // Forgets a template that no longer exists. Otherwise emplace would keep this entry and a
    // newly loaded one could never be registered.
    remoteFrameTemplates.erase(known);
    return nullptr;
}

// Goes from cheap to costly: an idle piece, a known template, then a load, and that only if the
// asset is already cached. The key is taken by value because the coroutine outlives the call.
Task<Ref<SceneObject>> ProfileFramesPool::FindRemoteFrame(std::string key) {
    if (const auto pooled = TakePooled(key)) co_return pooled;
    if (const auto made = MakeRemoteFrame(key)) co_return made;
    if (!ProfileHelper::IsJigsawFrame(key)) co_return nullptr;
    if (!co_await AddressablesRequestManager::Instance->IsAssetCachedAsync(Rounds::SourceOf(key))) co_return nullptr;
    AddressablesLoad<TemplateAsset> load{.Priority = AddressablesRequestPriority::High};
    RegisterRemoteFrameTemplate(key, (co_await RequestOutcome<TemplateAsset>::Of(Rounds::SourceOf(key), std::move(load))).Asset);
    co_return MakeRemoteFrame(key);
}

Task<> ProfileFramesPool::DeliverRemoteFrame(std::string key, Ref<SceneObject> parent, Arrival onComplete) {
    Ref<SceneObject> frame;
    try {
        frame = co_await FindRemoteFrame(std::move(key));
        // The parent can vanish during the wait. The frame is then destroyed and the callback
        // receives none.
        if (!parent) SceneObject::Destroy(frame);
        if (frame) HandOver(*frame, parent);
    } catch (...) {
        AnalyticsSDK::LogException("ProfileFramesPool.ReturnRemoteFrameFromPool");
        SceneObject::Destroy(frame);
    }
    // Stands outside the try, so that the borrower is answered after a failure too, with none.
    if (onComplete) onComplete(frame);
}

void ProfileFramesPool::ReturnRemoteFrameFromPool(std::string key, Ref<SceneObject> parent, Arrival onComplete) {
    Run(DeliverRemoteFrame(std::move(key), std::move(parent), std::move(onComplete)));
}
