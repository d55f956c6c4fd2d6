#pragma once

#include "framework/Platform.h"
#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "ui/viewkit/GlobalUIPresenters.h"

namespace game::data {
class MstFundPasses;
class UserCharacters;
class UserFundPasses;
class UserOrnaments;
struct UserFundPass;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}
namespace game::ui {
struct ILevelUpChecker;
}

namespace game::screens {

// What explorer training shows of a pass.
struct ISearchBonusViewModelCreator {
    virtual ~ISearchBonusViewModelCreator() = default;
    virtual bool CanReceive(const data::UserFundPass& userFundPass) const = 0;  // one of its rewards, now
};

struct ITrainingExplorerBadgeService {
    virtual ~ITrainingExplorerBadgeService() = default;
    virtual ui::TrainingBadgeType GetTrainingBadgeType() const = 0;
    virtual bool CanReceiveExplorerTraining() const = 0;
};

// Decides which badges say that there is something to train.
class TrainingExplorerBadgeService final : public Object, public Implements<ITrainingExplorerBadgeService> {
public:
    ui::TrainingBadgeType GetTrainingBadgeType() const override;
    bool CanReceiveExplorerTraining() const override;  // false without a pass

private:
    Inject<data::UserCharacters> _userCharacters;
    Inject<data::UserOrnaments> _userOrnaments;
    Inject<ui::ILevelUpChecker> _levelUpChecker;
    Inject<data::MstFundPasses> _mstFundPasses;
    Inject<net::ITimeProvider> _timeProvider;
    Inject<data::UserFundPasses> _userFundPasses;
    Inject<ISearchBonusViewModelCreator> _searchBonusViewModelCreator;
};

}  // namespace game::screens
