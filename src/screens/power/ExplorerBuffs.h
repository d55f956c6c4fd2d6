#pragma once

#include <span>
#include <string>

#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "screens/training/ExplorerBuffValues.h"

namespace game::usecases {
class ExplorerPowerBuffFactory;
}

// What the explorer's power adds to all characters.
namespace game::screens {

// One of their values.
struct ExplorerBuffKind {
    data::BuffEffectType Type;
    const char* NameKey;
    const char* IconName;

    static std::span<const ExplorerBuffKind> All();  // in the order in which screens show them
    static const ExplorerBuffKind* Find(const std::string& effectType);  // none for other effects
};

struct ExplorerTrainingDetailBuffViewModel {
    std::string BuffName;
    std::string BuffIconPath;
    std::string BuffValue;
};

class ExplorerTrainingDetailViewModelCreator final
    : public Object,
      public Implements<IExplorerTrainingDetailViewModelCreator> {
public:
    using ViewModels = std::vector<ExplorerTrainingDetailBuffViewModel>;

    ViewModels CreateExplorerTrainingDetailViewModel(int64_t receiveExplorerPowerFundPassLevel) const;
    // What the later level has more than the earlier one.
    ViewModels CreateExplorerTrainingDetailViewModel(int64_t prevReceiveExplorerPowerFundPassLevel,
                                                     int64_t receiveExplorerPowerFundPassLevel) const;
    std::vector<PartyExplorerBuffValue> CreatePartyExplorerBuffValues(
        int64_t receiveExplorerPowerFundPassLevel, int partyCount) const override;

    static std::string ToDiffAndString(double value);  // "+1,200"
    static std::string ToColoredDiffString(int64_t gain);

private:
    std::vector<int64_t> GetBuffValues(int64_t receiveExplorerPowerFundPassLevel) const;  // of all kinds

    Inject<usecases::ExplorerPowerBuffFactory> _explorerPowerBuffFactory;
};

}  // namespace game::screens
