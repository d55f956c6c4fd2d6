/*
 * Holds the player's pass records and works out which passes run now and what the player has
 * bought or reached in them. The two classes inject each other: UserFundPasses asks the season
 * manager for the running pass, and that manager asks back for the player's record, since the
 * record can decide the pass's end. The circle closes at GetCurrentFundPass, which only searches
 * the list. Stored records are const and are exchanged whole, so a pointer held elsewhere keeps
 * its old values.
 */
#include "data/user/UserFundPasses.h"

#include <algorithm>

#include "data/master/ProgressionAccessors.h"
#include "data/rows/ProgressionRows.h"
#include "framework/localization/TimeUtility.h"
#include "net/serialize/TimeProvider.h"

namespace game::data {

void UserFundPasses::Set(std::vector<UserFundPass> fundPasses) {
    // Records without an id go before the emptiness test, so a list made up only of those leaves
    // the old records in place.
    std::erase_if(fundPasses, [](const UserFundPass& fundPass) { return fundPass.FundPassId.empty(); });
    if (fundPasses.empty()) return;
    _userFundPasses.clear();
    for (auto& fundPass : fundPasses)
        _userFundPasses.push_back(std::make_shared<const UserFundPass>(std::move(fundPass)));
    NotifyChanged();
}

void UserFundPasses::Update(const std::vector<UserFundPass>& fundPasses) {
    if (fundPasses.empty()) return;
    // The first of several with the same id counts.
    std::for_each(fundPasses.rbegin(), fundPasses.rend(),
                  [this](const auto& fundPass) { Replace(fundPass); });
    // One notice covers the whole batch; it goes out even when no id matched.
    NotifyChanged();
}

void UserFundPasses::Update(const UserFundPass& fundPass) {
    if (Replace(fundPass)) NotifyChanged();
}

bool UserFundPasses::Replace(const UserFundPass& fundPass) {
    // The record's own id decides here, while GetCurrentFundPass goes by the effective one. An
    // unknown id is ignored, not added.
    const auto old = std::ranges::find(_userFundPasses, fundPass.FundPassId,
                                       [](const Shared& stored) { return stored->FundPassId; });
    if (old == _userFundPasses.end()) return false;
    *old = std::make_shared<const UserFundPass>(fundPass);
    return true;
}

UserFundPasses::Shared UserFundPasses::GetCurrentFundPass(const std::string& passId) const {
    const auto found = std::ranges::find(_userFundPasses, passId,
                                         [](const Shared& stored) { return stored->EffectiveFundPassId(); });
    return found != _userFundPasses.end() ? *found : nullptr;
}

bool UserFundPasses::IsSubscribedDigMileage() const { return !GetDigMileageActiveGrades().empty(); }

bool UserFundPasses::IsSubscribedRankUpPass() const {
    const auto* pass = GetCurrentMstRankUpFundPass();
    const auto record = pass ? GetCurrentFundPass(pass->Id) : nullptr;
    return record && record->IsNormalPricePurchased;
}

int UserFundPasses::GetPassPaymentNum() const {
    int count = 0;
    // A pass bought at both prices counts 2.
    for (const auto& record : _userFundPasses)
        count += record->IsNormalPricePurchased + record->IsExtraPricePurchased;
    return count;
}

std::vector<std::string> UserFundPasses::GetDigMileageActiveGrades() const {
    std::vector<std::string> grades;
    const auto record = _season->GetCurrentSeasonUserFundPass();
    if (record && record->IsExtraPricePurchased) grades.push_back("gold");
    if (record && record->IsNormalPricePurchased) grades.push_back("silver");
    return grades;
}

int UserFundPasses::GetCurrentDigMileageLevel() const {
    const auto record = _season->GetCurrentSeasonUserFundPass();
    if (!record) return 0;
    int reached = 0;
    const auto& group = _season->GetCurrentSeasonFundPass()->FundPassLevelGroupId;
    for (const auto* level : _mstFundPassLevels->GetByGroupId(group)) {
        // The order of the rows doesn't matter. With levels 1, 2 and 3 at 0, 100 and 200 points,
        // 150 points give level 2, and exactly 200 give level 3.
        if (level->Point <= record->Point) reached = std::max(reached, level->Level);
    }
    return reached;
}

const FundPass* UserFundPasses::GetCurrentMstRankUpFundPass() const {
    for (const auto& pass : _mstFundPasses->GetAll()) {
        // The first running row in table order wins.
        if (pass.PassType == EnumFundPassType::RankUp && _season->IsCurrentFundPassActive(&pass))
            return &pass;
    }
    return nullptr;
}

const FundPass* SeasonFundPassManager::GetCurrentSeasonFundPass() const {
    for (const auto& pass : _mstFundPasses->GetAll()) {
        if (pass.PassType == EnumFundPassType::Season && IsCurrentFundPassActive(&pass)) return &pass;
    }
    return nullptr;
}

UserFundPasses::Shared SeasonFundPassManager::GetCurrentSeasonUserFundPass() const {
    const auto* pass = GetCurrentSeasonFundPass();
    return pass ? _userFundPasses->GetCurrentFundPass(pass->Id) : nullptr;
}

std::optional<DateTimeOffset> SeasonFundPassManager::GetCurrentSeasonUserFundPassCalculatedStartAt() const {
    if (!GetCurrentSeasonUserFundPass()) return std::nullopt;
    // Counted back from the end, not read from the table's start: an end on 1 July gives 1 June,
    // and a later end in the record moves the start too.
    return EndOf(*GetCurrentSeasonFundPass()).AddMonths(-1);
}

bool SeasonFundPassManager::IsCurrentFundPassActive(const FundPass* fundPass) const {
    return IsCurrentFundPassActive(fundPass, _timeProvider->TimeOffset());
}

bool SeasonFundPassManager::IsCurrentFundPassActive(const FundPass* fundPass,
                                                    const DateTimeOffset& targetTime) const {
    return fundPass && TimeUtility::IsInPeriod(targetTime, fundPass->StartAtOffset(), EndOf(*fundPass));
}

DateTimeOffset SeasonFundPassManager::EndOf(const FundPass& fundPass) const {
    const auto record = _userFundPasses->GetCurrentFundPass(fundPass.Id);
    // The table's end is passed along to the record, and used alone when the player has no record.
    return record ? record->GetEffectiveEndAtOffset(fundPass.EndAtOffset()) : fundPass.EndAtOffset();
}

}  // namespace game::data
