#pragma once

#include <string>
#include <vector>

#include "battle/flow/HudPorts.h"
#include "platform/math/Vector3.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace game::battle {
class EnemyGroupController;
}
namespace game::ui {
class UIPartsSkillTapIcon;
}

namespace game::screens {

class UIPartsCard;

// Taps on one skill after another that can be used, whenever an enemy is near,
// until the player has understood.
class TutorialSkillIconTapVisualizar final : public Object, public Implements<IDisposable> {
public:
    TutorialSkillIconTapVisualizar(Ptr<battle::IInGameUISkillIconStatusGetter> skillIconStatusGetter,
                                   std::vector<std::string> priorityOrder,
                                   std::vector<Ptr<UIPartsCard>> skillButtons);

    void SetBossArea(bool isBossArea) { _isBossArea = isBossArea; }  // where enemies are near anyway
    void SetHidden(bool isHidden) { _isHidden = isHidden; }          // while something else is explained
    // One at a time. Without a limit it goes on until it is disposed.
    Task<> ShowPrimarySkillTapIcon(int showIconDelay, CancellationToken cancellationToken,
                                   int showCountLimit);
    void Dispose() override { _isShowingPrimarySkillTapIcon = false; }

private:
    struct TapIcon {
        Ptr<UIPartsCard> card;
        Ptr<ui::UIPartsSkillTapIcon> icon;
    };

    Task<> MakeIcons(CancellationToken token);
    const TapIcon* GetPriorityTapIcon() const;  // none is ready
    int PriorityIndexOf(const std::string& name) const;
    bool IsExistEnemyInRange(const Vector3& partyPos, float skillRange) const;
    void ShowOnly(const TapIcon* shown, const CancellationToken& token) const;

    Ptr<battle::IInGameUISkillIconStatusGetter> _skillIconStatusGetter;
    std::vector<std::string> _priorityOrder;  // names of cards
    std::vector<Ptr<UIPartsCard>> _skillButtons;
    std::vector<TapIcon> _tapIcons;
    std::vector<Ptr<battle::EnemyGroupController>> _enemyGroups;
    bool _isShowingPrimarySkillTapIcon = false;
    bool _isBossArea = false;
    bool _isHidden = false;
};

}  // namespace game::screens
