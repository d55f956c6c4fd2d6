/*
 * Answers which training badge to show and whether a reward of the rank-up pass can be collected.
 * A possible rank-up hides the level-up badge, which is asked for only when nobody can rank up.
 */
#include "screens/training/TrainingExplorerBadgeService.h"

#include "data/master/ProgressionAccessors.h"
#include "data/rows/ProgressionRows.h"
#include "data/user/OwnedCopies.h"
#include "data/user/UserFundPasses.h"
#include "net/serialize/TimeProvider.h"
#include "ui/common/ILevelUpChecker.h"

namespace game::screens {

ui::TrainingBadgeType TrainingExplorerBadgeService::GetTrainingBadgeType() const {
    if (_userCharacters->CanRankUpAny() || _userOrnaments->CanRankUpAny())
        return ui::TrainingBadgeType::RankUp;
    return _levelUpChecker->IsShowBadge() ? ui::TrainingBadgeType::LevelUp : ui::TrainingBadgeType::None;
}

bool TrainingExplorerBadgeService::CanReceiveExplorerTraining() const {
    const auto* pass = _mstFundPasses->Find(data::EnumFundPassType::RankUp, _timeProvider->TimeOffset());
    // Null when no such pass is found or the player does not own it; the check below then stops
    // before dereferencing.
    const auto own = pass ? _userFundPasses->GetCurrentFundPass(pass->Id) : nullptr;
    return own && _searchBonusViewModelCreator->CanReceive(*own);
}

}  // namespace game::screens
