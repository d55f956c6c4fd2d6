/*
 * Declares a battle presenter that also receives the fight's gimmick notifications and runs its
 * lessons as cancellable coroutines. Battle events arrive through plain void calls, while the
 * lessons are tasks that suspend between steps. What both sides need is therefore held in fields:
 * the completion sources, the cancellation source and the boss flag. Handles such as the one that
 * keeps the virtual pad off are held the same way, so their effect lasts beyond the call that took
 * them.
 */
#pragma once

#include <functional>

#include "battle/flow/BattleMediators.h"
#include "battle/parties/PlayerManager.h"
#include "data/definition/TutorialBattleSubStep.h"
#include "platform/task/CompletionSource.h"
#include "screens/battle/InGamePresenter.h"
#include "screens/lessons/LessonGuides.h"

namespace game::battle {
class FieldBreakableController;
}
namespace game::services {
class BasicAnalyzer;
}
namespace game::ui {
struct ITopBGPresenter;
struct ITutorialButtonController;
}  // namespace game::ui

namespace game::screens {

class TutorialSkillIconTapVisualizar;
class UIPartsCard;
class UIPartsCharacterStatus;

// The first fight of the story: it teaches to walk, to break things, to fight, and to use skills. Each lesson
// waits until the party is where it has something to say, and is left out when there is nothing there.
class InGamePresenter_TutorialMain01_01_01 final
    : public Implements<InvincibleInGamePresenter, battle::IGlobalGimmickNotification, IDisposable> {
public:
    static constexpr float SkillUsingRange = 10, EnemyTargetZLength = 15, EnemyThroughZLength = 20;
    static constexpr float FieldBreakableThroughEnemyLength = 10;

    InGamePresenter_TutorialMain01_01_01() : Implements(RetireLock::None) {}

    // The observer comes by reference, so the caller has to keep it alive until the returned task
    // has ended. The mode and rule parameters are copies.
    Task<InitializedResult> OnInitialize(CodeBlockObserver& codeBlockObserver,
                                         battle::InGameModeParam inGameModeParam,
                                         battle::InGameRuleParam inGameRuleParam,
                                         CancellationToken cancellationToken) override;
    void OnEndInGameStart() override;
    void OnNotification(SceneNotificationType notificationType, const SceneArguments& params) override;

    // It listens to gimmicks in the manager's place, and hands all on.
    void OnSpawnEnemy(data::SpawnEnemyType type, const std::vector<battle::CreateEnemyUnitParam>& unitParams,
                      const battle::CreateEnemyGroupParam& groupParam) override;
    // The name, id and owner are references that hold for this call only. Copy whatever a task is
    // to use later.
    void OnBootWithScript(const std::string& eventName, const data::DynamicId& dynamicId,
                          const Ptr<world::IEventOwner>& owner) override;
    void Dispose() override;

protected:
    void OnInjected() override;

private:
    using EnemyGroup = Ptr<battle::EnemyGroupController>;
    using Breakable = Ptr<battle::FieldBreakableController>;

    // The lesson tasks take their arguments by value, because a reference could dangle once the
    // body has suspended and the caller has moved on. Keep to that when adding one.
    Task<> DoTutorial(CancellationToken token);
    Task<> WaitFirstTap(CancellationToken token);
    Task<> WaitEnterFieldBreakableObjectProcess(CancellationToken token);
    Task<> WaitAfterFieldBreakableObjectProcess(Breakable breakable, CancellationToken token);
    Task<> WaitEnterEnemyProcess(CancellationToken token);
    Task<> ShowNearEnemyTapDisengageProcess(EnemyGroup group, CancellationToken token);
    Task<> WaitTapSpecialSkillSequence(CancellationToken token);
    Task<> WaitSkillPlaying(CancellationToken token);
    Task<bool> DoSkillSequence(Ptr<UIPartsCard> playerCard, CancellationToken token);  // true: once more
    Task<> TapCard(Ptr<UIPartsCard> card, EnemyGroup group, CancellationToken token);
    Task<> ShowHowToAim(CancellationToken token);

    // The explanation lasts as long as its handle. A dropped result would be destroyed in the same
    // statement and end the explanation at once, hence the nodiscard.
    [[nodiscard]] AutoReleaseHandle Explain();
    bool CanExplain() const;
    // The predicate itself is copied, but not what it points to. Whatever isWorthIt captures by
    // reference or pointer must live until the task ends.
    Task<AutoReleaseHandle> WaitToExplain(std::function<bool()> isWorthIt, CancellationToken token);
    Task<> WaitForSwipeTo(std::string windowName, Vector3 target, CancellationToken token);
    void OnPlayerEvent(const std::any& event);
    void Send(data::TutorialBattleSubStep subStep) const;
    bool IsNear(const EnemyGroup& group) const;
    bool IsWorthSpecialSkill() const;

    Inject<LessonGuides> _guides;
    Inject<ui::IGuideIconProvider> _guideIconProvider;
    Inject<ui::ITopBGPresenter> _topBgPresenter;
    Inject<ui::ITutorialButtonController> _tutorialButtonController;
    Inject<battle::InGameManager> _inGameManager;
    Inject<battle::PlayerManager> _playerManager;
    Inject<battle::IBattleCameraMediator> _battleCameraMediator;
    Inject<battle::IInGameUISkillIconStatusGetter> _skillIconStatusGetter;
    Inject<battle::IVirtualPad> _virtualPad;
    Inject<services::BasicAnalyzer> _basicAnalyzer;

    // Unlike the injected fields above it starts out null, so test it before use.
    Ptr<battle::ITensionGaugeReceiver> _tensionGaugeReceiver;  // none until the party has one
    CancellationTokenSource _cancellationTokenSource;
    // A source completes once and stays completed, and a later wait on it would pass at once. A
    // round that is played again needs a fresh one.
    CompletionSource<> _skillStartSelecting, _endSkill, _gimmick;
    bool _isBossBattle = false;
    AutoReleaseHandle _virtualPadDisable;  // until the first lesson
    Ref<TutorialSkillIconTapVisualizar> _skillIconTapVisualizar;
};

}  // namespace game::screens
