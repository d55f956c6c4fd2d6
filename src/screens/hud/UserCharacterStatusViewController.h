#pragma once

#include "battle/flow/HudPorts.h"
#include "platform/math/Color.h"

namespace platform {
class LayoutGroup;
}
namespace game::ui {
struct IBattleResourceSource;
}

namespace game::screens {

class UIPartsCard;
class UIPartsCharacterStatus;
class UIPartsFever;

// The cards of a party: taps on them begin, change and give up the use of a skill, and they show how it goes.
// Cards are named by their index, and -1 is none.
class UserCharacterStatusViewController final : public Object {
public:
    using ViewModels = std::vector<Ref<battle::IUnitCharacterStatusViewModel>>;

    void Setup(const Ptr<UIPartsCharacterStatus>& characterStatus);
    // A card for each character, as long as there are cards.
    Task<> SetupCharacterIconUI(ViewModels viewModels, bool showHpGauge, Color32 hpGaugeColor,
                                Ptr<ui::IBattleResourceSource> battleResourceSource);
    void Setup_CardClickFunc(battle::CardClickAction onClick, battle::QueryCardClickable queryClickable);
    void Setup_FeverButtonClickAction(std::function<void()> action);
    std::function<void()> OnPlayFrameInAnime, OnPlayFrameOutAnime;  // a skill is being aimed, or no more

    void PlayStartInCard();
    void UpdateStatus(int selectIndex, bool isValidSkill);  // once a frame
    void SetTensionGaugeNum(float gaugeNum);
    void ForceClickSkillButtonByAuto(const battle::UsableSkillInfo& skillInfo);
    bool EndSkill(battle::InGameUIEndSkillType type);
    void SetSkillButtonInteractable(bool interactable);
    void QuitUI();

    int CurrentSelectIndex() const { return _currentSelectIndex; }
    bool IsSelectingIndex() const { return _currentSelectIndex >= 0; }

private:
    enum class CardState { Idle, Selecting_ValidSkill, Selecting_InvalidSkill, UsingSkill };
    struct Slot {
        Ptr<UIPartsCard> card;
        Ref<battle::IUnitCharacterStatusViewModel> character;  // none: nobody is left for it
        CardState state = CardState::Idle;
    };

    void ShowCharacter(Slot& slot, const Color32& hpGaugeColor,
                       const Ptr<ui::IBattleResourceSource>& battleResourceSource);
    void CallOnClick(int index);
    void Select(int index, battle::InGameUIClickType type);
    Task<> UseFeverWhenReady();
    void UpdateCard(Slot& slot);
    void UpdateCoolDown(const Slot& slot);
    void UpdateLine(int index, bool isSelected, bool isValidSkill);
    void PlayCardAnim(int index, std::string_view name, std::string_view otherName = {}, int layer = 0);

    std::vector<Slot> _slots;
    Ptr<UIPartsCharacterStatus> _characterStatus;
    std::function<void()> _feverTapAction;
    battle::CardClickAction _onCardClick;
    battle::QueryCardClickable _queryClickable;
    int _currentSelectIndex = -1;
    bool _isFeverAwaited = false;
};

}  // namespace game::screens
