#include "game/social/board/GroupBoard.h"

#include "engine/motion/Tween.h"
#include "engine/ui/ScrollView.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/screens/InputLock.h"
#include "game/social/board/LeaderboardUserRow.h"
#include "game/social/leaderboard/LeaderboardRow.h"

COMPONENT(GroupBoard, OnCurrentUserRowClick);

namespace {

constexpr float SecondsPerRank = 0.15f;

template <class T>
void Move(List<T>& list, int from, int to) {
    T moved = list[from];
    list.RemoveAt(from);
    list.Insert(to, std::move(moved));
}

}

std::string GroupBoard::GetGiftboxSprite(int rank) {
    return fmt::format("leaderboard/gift_{}", rank >= 1 && rank <= LeaderboardRow::winners ? rank : LeaderboardRow::winners + 1);
}

List<Competitor> GroupBoard::WithOwnAt(List<Competitor> competitors, int index) {
    const int own = competitors.IndexWhere([](const Competitor& one) { return one.IsCurrentUser; });
    if (own >= 0 && competitors.Has(index)) Move(competitors, own, index);
    return competitors;
}

void GroupBoard::OnCreate() {
    contentScrollRect->Moved.Add(this, [this](Vector2) {
        CloseTooltipIfOpen();
        OnScrollContent();
    });
}

// ---- The rows ----

Vector2 GroupBoard::PlaceOf(int index) const { return {0, -userRowTemplate->Size().y * (float(index) + 0.5f)}; }

void GroupBoard::Clear() {
    CloseTooltipIfOpen();
    for (const Ref<LeaderboardUserRow>& row : std::exchange(userRows, {})) SceneObject::Destroy(row->Object());
    currentUserIndex = -1;
    isPinned_ = false;
    OnScrollContent();
}

void GroupBoard::Fill(const List<Competitor>& competitors, const char* tag) {
    Clear();
    content->SetSizeDelta({0, userRowTemplate->Size().y * float(competitors.Count())});
    contentScrollRect->SetPositionY(1);
    for (int index = 0; index < competitors.Count(); index++) try {
            const Ref<SceneObject> row = SceneObject::Clone(*userRowTemplate, content);
            row->SetName(fmt::format("Row{}", index + 1));
            row->SetPosition(Vector3(PlaceOf(index)));
            row->SetActive(true);
            userRows.Add(row->Get<LeaderboardUserRow>());
            userRows.back()->Initialize(competitors[index], index + 1);
            userRows.back()->DisableRow();
            if (competitors[index].IsCurrentUser) currentUserIndex = index;
        } catch (...) {
            AnalyticsSDK::LogException(tag);
        }
}

bool GroupBoard::CloseTooltipIfOpen() {
    const Ref<LeaderboardUserRow> row = std::exchange(lastInteractedUserRow, nullptr);
    if (row) row->HideTooltip();
    return bool(row);
}

// ---- The pinned row and scrolling ----

void GroupBoard::ShowPinnedRow() {
    if (currentUserIndex < 0 || std::exchange(isPinned_, true)) return;
    dummyCurrentUserRow->Initialize(userRows[currentUserIndex]->user, currentUserIndex + 1);
    OnScrollContent();
}

void GroupBoard::OnScrollContent() {
    SceneObject& pinned = dummyCurrentUserRow->Object();
    pinned.SetActive(isPinned_ && userRows[currentUserIndex]->Object().WorldPosition().y < pinned.WorldPosition().y - 1);
}

float GroupBoard::PositionCentering(float rowY) const {
    const float view = contentScrollRect->Object().Size().y, room = content->Size().y - view;
    return room <= 0 ? 1 : std::clamp(1 + (rowY + view / 2) / room, 0.0f, 1.0f);
}

void GroupBoard::PreScrollToCenter(int index) {
    if (userRows.Has(index)) contentScrollRect->SetPositionY(PositionCentering(PlaceOf(index).y));
}

void GroupBoard::OnCurrentUserRowClick() {
    AudioManager::Instance->OnButtonClick();
    const auto scroll = [this](double position) { contentScrollRect->SetPositionY(float(position)); };
    CountTo(this, contentScrollRect->Position().y, PositionCentering(PlaceOf(currentUserIndex).y), 1, scroll, Ease::InOutCubic);
}

// ---- The climb ----

// The row of this index steps down, and the two exchange their ranks.
void GroupBoard::Pass(int index, float delay) {
    const Ref<LeaderboardUserRow> passed = userRows[index], own = userRows[currentUserIndex];
    const auto exchangeRanks = [=] {
        passed->UpdateRank(index + 2);
        own->UpdateRank(index + 1);
    };
    const bool isLate = AreRanksExchangedLate;
    MoveTo(passed, PlaceOf(index + 1), SecondsPerRank)
        .After(delay)
        .Begin([=] {
            if (!isLate) exchangeRanks();
        })
        .Then([=] {
            if (isLate) exchangeRanks();
            AudioManager::Instance->PlayRankUpSound();
            HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
        });
}

Task<bool> GroupBoard::MoveUserRankUp(int targetIndex, int currentIndex, Ease rise) {
    if (targetIndex >= currentIndex) co_return false;
    if (targetIndex < 0 || currentIndex != currentUserIndex)
        throw std::out_of_range(fmt::format("MoveUserRankUp invalid state: content={0}, target={1}, current={2}",
                                            userRows.Count(), targetIndex, currentIndex));
    const InputLock quiet;
    const Ref<LeaderboardUserRow> own = userRows[currentIndex];
    const bool isFollowed = -PlaceOf(currentIndex).y > contentScrollRect->Object().Size().y;
    CloseTooltipIfOpen();
    own->Object().SetLast();
    if (!co_await ScaleTo(own, 1.03f, 0.1)) co_return false;

    for (int index = currentIndex - 1; index >= targetIndex; index--)
        Pass(index, float(currentIndex - 1 - index) * SecondsPerRank);
    const auto follow = [this, own, isFollowed] {
        if (isFollowed) contentScrollRect->SetPositionY(PositionCentering(own->Object().Position().y));
    };
    Tween rising = MoveTo(own, PlaceOf(targetIndex), float(currentIndex - targetIndex) * SecondsPerRank, rise).Each(follow);
    if (!co_await rising || !co_await ScaleTo(own, 1.05f, 0.1) || !co_await ScaleTo(own, 0.97f, 0.1)) co_return false;
    if (targetIndex < LeaderboardRow::winners) own->Run(own->ReachedTop3Anim());
    if (!co_await ScaleTo(own, 1, 0.1)) co_return false;
    OnUserMoveUpAnimationComplete(targetIndex, currentIndex);
    co_return true;
}

void GroupBoard::OnUserMoveUpAnimationComplete(int targetIndex, int currentIndex) {
    Move(userRows, currentIndex, targetIndex);
    currentUserIndex = targetIndex;
    if (isPinned_) dummyCurrentUserRow->UpdateRank(targetIndex + 1);
    ShowPinnedRow();
}
