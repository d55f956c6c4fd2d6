/*
 * Declares the interfaces between a running battle and its display, split by window, card, gauge
 * and announcement. Values are pushed to presenters through setters, while cards and the boss's
 * bar read theirs from view models. Player input travels the other way, through callbacks handed
 * over in the Setup and SetOn methods. What is hidden or locked for a while is tied to a handle.
 */
#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "data/definition/BuffDefinitions.h"
#include "data/definition/BuffIds.h"
#include "framework/pooling/AutoReleaseObject.h"
#include "framework/settings/GameConfigParam.h"
#include "framework/settings/GameEnums.h"
#include "platform/math/Vector2.h"
#include "platform/math/Vector3.h"
#include "platform/object/Object.h"
#include "platform/record/Enum.h"
#include "platform/task/Task.h"

// How the battle speaks to the display over it. One presenter implements them all; a battle without a display
// has an empty one.
namespace game::battle {

// These types appear below only in pointers, references and function signatures, so the display's
// code can include this header without pulling in the battle's classes.
class EnemyGroupController;
class PartyBaseController;
struct IBattleCameraMediator;
struct UsableSkillInfo;

enum class InGameUIClickType { Select, Cancel, AutoSelect };
// Shared by EndPlayerSkill and EndOpponentSkill, so a new value concerns both sides.
enum class InGameUIEndSkillType { Cancel, Execute };
// One set holds the triggers for coming in and for going out; AutoReleaseHideUpperWindow takes the
// one by which the window is to return.
ENUM(UpperWindowTrigger, BossIn, BossOut, Out, AllIn);
ENUM(UnderWindowTrigger, Out, In);
using ComboEvalulationType = GameConfigParam::ComboEvalulationType;

// Shows the buffs of one character. Buffs with the same icon share it.
struct ICharacterStatusIconPresenter {
    virtual ~ICharacterStatusIconPresenter() = default;
    // The unique id tells apart buffs with the same icon path. If two of them are registered and
    // one is removed, the icon has to stay for the other.
    virtual void RegisterStatusIcon(data::BuffUniqueId uniqueId, const std::string& iconPath,
                                    data::EnumBuffEffectCategory buffEffectCategory) = 0;
    // Needs the same values as the registration, so the caller must still know the path and
    // category when the buff ends.
    virtual void UnregisterStatusIcon(data::BuffUniqueId uniqueId, const std::string& iconPath,
                                      data::EnumBuffEffectCategory buffEffectCategory) = 0;
};

// What a card shows of its character.
struct IUnitCharacterStatusViewModel {
    virtual ~IUnitCharacterStatusViewModel() = default;
    virtual game::EnumElementType EnumElementType() const = 0;
    virtual bool IsLeader() const = 0;
    virtual bool IsDead() const = 0;
    virtual bool IsInSkill() const = 0;
    virtual std::string IconName() const = 0;
    virtual int Rank() const = 0;
    virtual int Level() const = 0;
    virtual int64_t Hp() const = 0;
    // Both HP values are integers: convert before dividing for a bar's fill, since 300 / 400 is 0
    // in integer arithmetic.
    virtual int64_t MaxHp() const = 0;
    virtual float SkillCooldownTimeRate() const = 0;  // 0: the skill is ready
    virtual float SkillCooldownTime() const = 0;      // in seconds
    virtual bool IsColorDiff() const = 0;
    // Works against the direction of the getters: here the character's side receives the presenter
    // to which it reports its buff icons.
    virtual void SetStatusIconList(Ptr<ICharacterStatusIconPresenter> statusIconPresenter) = 0;
    virtual void SetSkillUiIndex(int skillUiIndex) = 0;  // the card that shows it
};

// What the boss's bar shows of its group.
struct IEnemyStatusViewModel {
    virtual ~IEnemyStatusViewModel() = default;
    virtual bool IsBossGroup() const = 0;
    virtual bool IsCubeBoxBoss() const = 0;
    virtual std::string OverrideEnemyNameFormat() const = 0;
    virtual std::string EnemyLocalizeName() const = 0;
    // The bar stands for a whole group, so HP is given as totals and not per enemy.
    virtual int64_t TotalHp() const = 0;
    virtual int64_t TotalMaxHp() const = 0;
};

struct IInGameUIEntryPoint {
    virtual ~IInGameUIEntryPoint() = default;
    virtual void Initialization() = 0;
};
struct IInGameUISequenceDelegate {
    virtual ~IInGameUISequenceDelegate() = default;
    // Returns a task so that the battle can wait for the display to be set up. The list and the
    // name are taken by value, because a coroutine keeps its own copies across suspensions, while
    // a reference could outlive what it refers to.
    virtual Task<> OnCompleteSetupUserCharacterGroups(std::vector<Ptr<PartyBaseController>> playerControllers,
                                                      std::string dungeonName) = 0;
    virtual void OnCompleteInGameStart() = 0;
    virtual void OnQuitUI() = 0;
};

// A hidden window stays hidden until the last handle ends, and then comes back by the first one's trigger.
struct IInGameUIUpperWindowPresenter {
    virtual ~IInGameUIUpperWindowPresenter() = default;
    virtual void SetAuto(bool isAuto) = 0;
    virtual void SetOnOpenMenuInfo(std::function<void()> action) = 0;
    virtual void SetOnClickAutoButton(std::function<bool()> action) = 0;
    virtual bool IsLockRetireButton() = 0;
    // For example, one staging hides the window with BossIn and a second with AllIn. When either
    // handle ends, nothing is seen; when the other ends too, the window returns by BossIn,
    // whichever ended first.
    [[nodiscard]] virtual AutoReleaseHandle AutoReleaseHideUpperWindow(UpperWindowTrigger inTrigger) = 0;
    virtual void PlayStartInUpper() = 0;
    virtual void EndStartInUpper() = 0;
    // Held apart from hiding, so ending a hide handle does not release the button.
    [[nodiscard]] virtual AutoReleaseHandle AutoReleaseUninteractableMenuButton() = 0;
    virtual void EnableCloud(bool enable) = 0;
    virtual void SetupTimer() = 0;
    virtual void DisableAutoButton() = 0;
};
struct IInGameUIUnderWindowPresenter {
    virtual ~IInGameUIUnderWindowPresenter() = default;
    [[nodiscard]] virtual AutoReleaseHandle AutoReleaseHideUnderWindow(UnderWindowTrigger inTrigger) = 0;
    virtual void PlayStartInUnder() = 0;
    [[nodiscard]] virtual AutoReleaseHandle AutoReleaseUninteractableUnderWindowButton() = 0;
};
struct IInGameUIAcquiredItemPresenter {
    virtual ~IInGameUIAcquiredItemPresenter() = default;
    // Takes the total so far, not the gain: after 3 points and then 2 more, the second call passes
    // 5.
    virtual void SetAcquiredSurveyPoint(int totalSurveyPoint) = 0;
};
struct IInGameUIComboCountPresenter {
    virtual ~IInGameUIComboCountPresenter() = default;
    virtual bool IsCountingUpCombo() const = 0;
    virtual void ComboCountUp(int comboNum, bool isForceShowDamageRate, ComboEvalulationType type) = 0;
    virtual void ComboHide(float delaySec) = 0;
    virtual void SetTotalDamage(int64_t damage) = 0;
};
struct IInGameUIBossStatusPresenter {
    virtual ~IInGameUIBossStatusPresenter() = default;
    // The group is given here, and EnemyStatus_Update takes none, so a group has to be set before
    // an update has anything to show.
    virtual void EnemyStatus_Set(Ptr<EnemyGroupController> enemyGroupController, bool force) = 0;
    virtual void EnemyStatus_Update() = 0;
};

using CardClickAction = std::function<void(int cardIndex, InGameUIClickType type)>;
using QueryCardClickable = std::function<bool(int cardIndex)>;

// Mirrors the opponent's interface method for method. The side is part of each name because one
// class implements both: with equal names and parameters, a single override would serve both sides
// and they could not be told apart.
struct IInGameUIPlayerStatusPresenter {
    virtual ~IInGameUIPlayerStatusPresenter() = default;
    virtual bool IsSelectingIndexPlayer() const = 0;
    virtual void Update_PlayerStatus(int selectIndex, bool isValidSkill) = 0;
    // Both functions get the card's index. The display asks queryClickable whether a card may be
    // clicked, so that rule stays with the battle.
    virtual void Setup_PlayerCardClickFunc(CardClickAction action, QueryCardClickable queryClickable) = 0;
    virtual void ForceClickPlayerSkillButtonByAuto(const UsableSkillInfo& skillInfo) = 0;
    virtual bool EndPlayerSkill(InGameUIEndSkillType type) = 0;
    virtual void SetPlayerTensionGaugeNum(float gaugeNum) = 0;
    virtual void Setup_PlayerFeverButtonClickAction(std::function<void()> action) = 0;
};
// A change to a method here usually needs its twin in the player's interface, and the class that
// implements both has to follow.
struct IInGameUIOpponentStatusPresenter {
    virtual ~IInGameUIOpponentStatusPresenter() = default;
    virtual bool IsSelectingIndexOpponent() const = 0;
    virtual void Update_OpponentStatus(int selectIndex, bool isValidSkill) = 0;
    virtual void Setup_OpponentCardClickFunc(CardClickAction action, QueryCardClickable queryClickable) = 0;
    virtual void ForceClickOpponentSkillButtonByAuto(const UsableSkillInfo& skillInfo) = 0;
    virtual bool EndOpponentSkill(InGameUIEndSkillType type) = 0;
    virtual void SetOpponentTensionGaugeNum(float gaugeNum) = 0;
    virtual void Setup_OpponentFeverButtonClickAction(std::function<void()> action) = 0;
};
struct IInGameUIAnnouncePresenter {
    virtual ~IInGameUIAnnouncePresenter() = default;
    virtual void PlayStartAnnounce(std::string dungeonNameText) = 0;
};
struct IInGameUIOpponentNamePresenter {
    virtual ~IInGameUIOpponentNamePresenter() = default;
    virtual void SetupOpponentName(const std::string& name) = 0;
};
// The HP gauge over one character. Offsets are units of the canvas.
struct ICharacterStatusUIPresenter {
    virtual ~ICharacterStatusUIPresenter() = default;
    // The mediator is handed over instead of the camera itself, and the camera it returns may be
    // none, so an implementation has to cope with that.
    virtual void SetInterface(Ptr<IBattleCameraMediator> battleCameraMediator) = 0;
    // The position has three coordinates and the offset two: the first places the gauge in the
    // world, the second shifts it on the canvas.
    virtual void DispHPGuage(int64_t hp, int64_t maxHP, const Vector3& position,
                             const Vector2& anchorOffset = {}) = 0;
    // Hides itself after so many seconds of game time, if any are given. Forced: also for the same HP.
    virtual void UpdateHPGuage(int64_t hp, int64_t maxHP, std::optional<float> hideInterval, bool farce) = 0;
    // Takes no HP, so a moving character can carry its gauge along without a new value.
    virtual void SetHPGuagePosition(const Vector3& position, const Vector2& anchorOffset = {}) = 0;
    virtual void HideHPGauge() = 0;
    virtual void Destroy() = 0;
    // Unlike HideHPGauge, this lasts only as long as its handle, so the caller has to keep it.
    [[nodiscard]] virtual AutoReleaseHandle GetSuspendDisplayHpGaugeObject() = 0;  // hidden meanwhile
};
struct IInGameUISkillIconStatusGetter {
    virtual ~IInGameUISkillIconStatusGetter() = default;
    // Answers for one index, where IsSelectingIndexPlayer and IsSelectingIndexOpponent answer for
    // a whole side.
    virtual bool IsSelectingSkillState(int index) const = 0;
};

}  // namespace game::battle
