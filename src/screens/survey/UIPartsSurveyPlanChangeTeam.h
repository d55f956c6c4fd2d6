#pragma once

#include "ui/widgets/UIPartsTeamBtn.h"

namespace platform {
class Animator;
}
namespace game::ui {
class UIButton;
}

namespace game::screens {

// The team that will fight, on the plans of all battles, with arrows to the teams beside it.
class UIPartsSurveyPlanChangeTeam final : public CancellationComponent {
public:
    using ListInfo = ui::TeamListInfo;

    void Init();
    // Keeps the pictures of these characters and of the elements loaded, in place of those before.
    Task<> SetUp(std::vector<std::string> iconNames, CancellationToken token);
    void Dispose() { ClearLists(); }

    // Show the target beside the origin and slide there, or are there at once. The end action also comes when
    // another change has taken over.
    void SetDataRight(ListInfo origin, ListInfo target, std::function<void()> onEndAnim, bool immediate,
                      CancellationToken token);
    void SetDataLeft(ListInfo origin, ListInfo target, std::function<void()> onEndAnim, bool immediate,
                     CancellationToken token);

    void SetTeamChangeArrow(bool enable);
    void SetElementBonus(bool isElementBonusActive, bool hasDungeonElement);
    void PlayEventBonusAnimation();

    std::function<void()> OnTeamChangeLeft, OnTeamChangeRight;

protected:
    void OnDestroyed() override;

private:
    enum Slot { Left, Centre, Right };

    void ClearLists();
    Task<> Load(std::string name, std::string path, CancellationToken token);
    assets::AssetReferenceRef Picture(const std::string& name) const;  // or none
    void SetCacheAssetReference(ListInfo& team) const;
    void Show(Slot slot, const ListInfo& team);
    Task<> Slide(std::string_view state, bool immediate, std::function<void()> onEndAnim,
                 CancellationToken token);

    Serialized<std::vector<ui::UIPartsTeamBtn>> _uiPartsTeams{"uiPartsTeams"};  // by slot
    Serialized<std::vector<ui::UIPartsTeamBtnCondition>> _uiPartsTeamBtnConditions{
        "uiPartsTeamBtnConditions"};
    Serialized<Animator> _animator{"animator", Optional};
    Serialized<ui::UIButton> _teamLeftArrow{"teamLeftArrow"}, _teamRightArrow{"teamRightArrow"};
    Serialized<Animator> _elementBonus{"elementBonus"}, _arrowAnimator{"arrowAnimator"};
    Serialized<Animator> _bonusRateAnimator{"bonusRateAnimator"};
    Serialized<SceneObject> _disableBase{"disableBase"};
    std::map<std::string, assets::AssetReferenceRef> _pictures;  // by model or element
};

}  // namespace game::screens
