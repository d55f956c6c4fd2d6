/*
 * Leads a player through a first battle: walking, breaking an object, meeting enemies, then a
 * normal and a special skill. OnInitialize locks the pad and the cards, and OnEndInGameStart
 * starts DoTutorial, which runs the first two lessons in order and then the fight and the special
 * skill side by side. Events from the player manager and the gimmicks complete the sources that
 * the lessons wait for. The attention taken from the guides keeps the two parallel lessons from
 * explaining at once. Handles undo pauses, locks and stops when they are released, and Dispose
 * cancels the token that the waits share.
 */
#include "screens/lessons/FirstQuestLessons.h"

#include <algorithm>
#include <cmath>

#include "battle/control/SkillSettingProcessor.h"
#include "battle/enemies/EnemyGroupController.h"
#include "battle/field/FieldBreakable.h"
#include "battle/field/Gimmick.h"
#include "battle/flow/BattleCameraController.h"
#include "battle/flow/BattleDirection.h"
#include "battle/flow/InGameManager.h"
#include "framework/core/ServiceLocator.h"
#include "framework/core/TimeEx.h"
#include "framework/scenes/GameSceneManager.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/Waits.h"
#include "platform/ui/Canvas.h"
#include "screens/hud/BattleWindows.h"
#include "screens/hud/UIPartsCard.h"
#include "screens/hud/UIPartsFever.h"
#include "screens/lessons/TutorialSkillIconTapVisualizar.h"
#include "screens/staging/SpecialSkillCutInDirection.h"
#include "services/analyzers/BasicAnalyzer.h"
#include "ui/input/IGameInputService.h"
#include "ui/tutorial/TutorialButtonController.h"
#include "ui/widgets/TopBackground.h"

namespace game::screens {

using battle::EnemyGroupController;
using battle::FieldBreakableController;
using data::TutorialBattleSubStep;
using platform::Button;

// ---- who and where

static Ptr<battle::PlayerPartyController> Party() { return FindFirst<battle::PlayerPartyController>(); }
// Needs a party in the scene. Code that may run after the party has gone, such as
// IsWorthSpecialSkill, asks for Party() first.
static Vector3 PartyPlace() { return Party()->Pivot()->TargetPosition(); }
// The floor runs along z.
static float Depth(const Vector3& a, const Vector3& b) { return std::abs(a.z - b.z); }

static std::vector<Ptr<EnemyGroupController>> GroupsInOrder() {
    auto groups = FindAll<EnemyGroupController>();
    // Ascending z, so the front group is the one that a party walking towards larger z meets
    // first. WaitEnterEnemyProcess counts on this order for its first and second group.
    std::ranges::sort(groups, {}, [](const auto& group) { return group->GetBasePosition().z; });
    return groups;
}

static Ptr<FieldBreakableController> NearestBreakable() {
    const auto breakables = FindAll<FieldBreakableController>();
    const auto place = PartyPlace();
    // Only the distance along z counts: an object far to the side but 2 ahead beats one straight
    // on that is 3 ahead. Without objects min_element gives the end, which becomes null.
    const auto nearest = std::ranges::min_element(
        breakables, {}, [&](const auto& each) { return Depth(each->TargetPosition(), place); });
    return nearest == breakables.end() ? nullptr : *nearest;
}

static Ptr<battle::EnemyController> GetNearEnemy(const Ptr<EnemyGroupController>& group,
                                                 const Vector3& place) {
    if (!group) return nullptr;
    const auto enemies = group->GetControllers();
    // Squared lengths order the enemies as the real distances would, without a root. Dead enemies
    // are not sorted out here; ShowNearEnemyTapDisengageProcess checks that itself.
    const auto nearest = std::ranges::min_element(
        enemies, {}, [&](const auto& enemy) { return (enemy->TargetPosition() - place).SqrMagnitude(); });
    return nearest == enemies.end() ? nullptr : *nearest;
}

static Ptr<UIPartsCharacterStatus> CharacterStatus() {
    const auto layout = FindFirst<UILayoutBattle>();
    return layout ? layout->UnderWindow()->CharacterStatus() : nullptr;
}
static std::vector<Ptr<UIPartsCard>> Cards() {
    const auto status = CharacterStatus();
    return status ? status->PlayerCardInfo() : std::vector<Ptr<UIPartsCard>>();
}

static Task<> UntilNear(std::function<float()> distance, float reach, CancellationToken token) {
    // Already near means no wait, not even a frame. Callers give 0 for a target that has gone, so
    // its loss ends the wait instead of blocking the lesson; the target has to be checked again
    // before use.
    if (distance() < reach) return {};
    return wait::Until([=] { return distance() < reach; }, LoopTiming::Update, std::move(token));
}

// ---- the battle's life

void InGamePresenter_TutorialMain01_01_01::OnInjected() {
    // The tension receiver arrives through these events, and without it the special skill lesson
    // can't fill the gauge.
    _playerManager->PlayerEvent().Subscribe(this, [this](const std::any& event) { OnPlayerEvent(event); });
}

auto InGamePresenter_TutorialMain01_01_01::OnInitialize(CodeBlockObserver& codeBlockObserver,
                                                        battle::InGameModeParam inGameModeParam,
                                                        battle::InGameRuleParam inGameRuleParam,
                                                        CancellationToken cancellationToken)
    -> Task<InitializedResult> {
    auto result = co_await InvincibleInGamePresenter::OnInitialize(
        codeBlockObserver, std::move(inGameModeParam), std::move(inGameRuleParam), cancellationToken);
    // Held in a member, so the pad stays off after this method ends, until WaitFirstTap lets the
    // handle go.
    _virtualPadDisable = _virtualPad->AutoReleaseDisable();
    // Gimmicks now report here. OnSpawnEnemy and OnBootWithScript pass their calls on to the
    // in-game manager, so the battle still gets them.
    battle::GimmickManager::GetInstance()->SetInterface(this);
    // The cards stay locked until DoSkillSequence opens the first one for its lesson, and the
    // others when that is done.
    for (const auto& card : Cards()) card->SetSkillButtonInteractable(false);
    if (const auto layout = FindFirst<UILayoutBattle>()) {
        layout->UpperWindow()->DisableAutoButton();
        layout->UpperWindow()->AutoButtonLockable()->SetIsLock(true);  // it says that it comes later
    }
    co_return result;
}

void InGamePresenter_TutorialMain01_01_01::OnEndInGameStart() {
    InvincibleInGamePresenter::OnEndInGameStart();
    // Not awaited: the battle goes on while the lessons run, and Dispose stops them through the
    // token.
    AsyncFlow::Run(DoTutorial(_cancellationTokenSource.Token()));
}

void InGamePresenter_TutorialMain01_01_01::OnNotification(SceneNotificationType notificationType,
                                                          const SceneArguments& params) {
    // The type is passed as a value so that the lambda can deduce T. An empty list or another type
    // gives false, as any_cast on a pointer returns null instead of throwing.
    const auto is = [&]<class T>(std::type_identity<T>) {
        return notificationType == SceneNotificationType::Custom && !params.empty() &&
               std::any_cast<T>(&params[0]);
    };
    if (is(std::type_identity<battle::IntroductionTutorial_BattleStartEnd>())) return;
    if (is(std::type_identity<battle::IntroductionTutorial_BossBattleStart>())) {
        Send(TutorialBattleSubStep::BossAreaApproach);
        // From here one living enemy in range is enough for the special skill lesson.
        _isBossBattle = true;
        _playerManager->ResetAllSkillCooldown();
        if (_skillIconTapVisualizar) _skillIconTapVisualizar->SetBossArea(true);
    } else if (is(std::type_identity<battle::IntroductionTutorial_BossBattleEnd>())) {
        _isBossBattle = false;
        if (!_skillIconTapVisualizar) return;
        _skillIconTapVisualizar->SetBossArea(false);
        _skillIconTapVisualizar->Dispose();
    } else {
        InvincibleInGamePresenter::OnNotification(notificationType, params);
    }
}

void InGamePresenter_TutorialMain01_01_01::OnPlayerEvent(const std::any& event) {
    if (const auto* gauge = std::any_cast<battle::PlayerManagerTensionGaugeReceiverInitializeEvent>(&event)) {
        _tensionGaugeReceiver = gauge->TensionGaugeReceiver;
    } else if (std::any_cast<battle::PlayerManagerEndSkillSelectingEvent>(&event)) {
        // DoSkillSequence and TapCard put in fresh sources before they wait, so events from
        // earlier selections don't count. A repeated event changes nothing.
        _endSkill.TrySetResult();
    } else if (std::any_cast<battle::PlayerManagerStartSkillSelectingEvent>(&event)) {
        _skillStartSelecting.TrySetResult();
    }
}

void InGamePresenter_TutorialMain01_01_01::OnSpawnEnemy(
    data::SpawnEnemyType type, const std::vector<battle::CreateEnemyUnitParam>& unitParams,
    const battle::CreateEnemyGroupParam& groupParam) {
    _inGameManager->OnSpawnEnemy(type, unitParams, groupParam);
}
void InGamePresenter_TutorialMain01_01_01::OnBootWithScript(const std::string& eventName,
                                                            const data::DynamicId& dynamicId,
                                                            const Ptr<world::IEventOwner>& owner) {
    // The source stays completed, so a gimmick that starts before the special skill lesson is not
    // missed.
    if (eventName == "Gimmick/EncloseEnemy") _gimmick.TrySetResult();
    _inGameManager->OnBootWithScript(eventName, dynamicId, owner);
}

void InGamePresenter_TutorialMain01_01_01::Dispose() {
    _cancellationTokenSource.Cancel();
    if (_skillIconTapVisualizar) _skillIconTapVisualizar->Dispose();
}

void InGamePresenter_TutorialMain01_01_01::Send(TutorialBattleSubStep subStep) const {
    _basicAnalyzer->SendTutorialCompleteWithSubStep(subStep);
}

// ---- the lessons

// While time stands still for one skill, nobody speaks of another, and no hand points at one.
AutoReleaseHandle InGamePresenter_TutorialMain01_01_01::Explain() {
    if (_skillIconTapVisualizar) _skillIconTapVisualizar->SetHidden(true);
    // The capture takes the attention right here and holds it until the handle is released. The
    // visualizer is looked up again at that time, because DoSkillSequence may have made it
    // meanwhile.
    return OnRelease(
        [self = Ptr<InGamePresenter_TutorialMain01_01_01>(this), attention = _guides->TakeAttention()] {
            attention->Dispose();
            if (self && self->_skillIconTapVisualizar) self->_skillIconTapVisualizar->SetHidden(false);
        });
}

// Time that stood still during a cut-in or an entrance would keep it before everything that can be tapped.
bool InGamePresenter_TutorialMain01_01_01::CanExplain() const {
    const auto cards = FindFirst<UILayoutBattleUnderWindow>();
    return !_guides->HasAttention() && !FindFirst<SpecialSkillCutInDirection>() &&
           !(cards && cards->IsHidden());
}

// Who steers finishes his way first, unless that takes him too long.
Task<AutoReleaseHandle> InGamePresenter_TutorialMain01_01_01::WaitToExplain(std::function<bool()> isWorthIt,
                                                                            CancellationToken token) {
    constexpr float patience = 4;
    float steeredTime = 0;
    const auto isTime = [&] {
        // Time counts only in frames when explaining is possible and worth it, and an interruption
        // doesn't reset it. At 0.02 seconds a frame, a steering player is left alone for about 200
        // such frames; with no finger on the pad the wait ends at once.
        if (!CanExplain() || !isWorthIt()) return false;
        steeredTime += TimeEx::GamePlayDeltaTime();
        return !_virtualPad->TappedPad() || steeredTime > patience;
    };
    while (!isTime()) co_await wait::Yield(LoopTiming::Update, token);
    // No wait lies between the last check and this call, so the other lesson can't take the
    // attention in between.
    co_return Explain();
}

Task<> InGamePresenter_TutorialMain01_01_01::DoTutorial(CancellationToken token) {
    co_await WaitFirstTap(token);
    co_await WaitEnterFieldBreakableObjectProcess(token);
    // The gimmick may start before, during or after the fight lesson, so neither waits for the
    // other.
    std::vector<Task<>> both;
    both.push_back(WaitEnterEnemyProcess(token));
    both.push_back(WaitTapSpecialSkillSequence(token));
    co_await wait::All(std::move(both));
}

// To walk
Task<> InGamePresenter_TutorialMain01_01_01::WaitFirstTap(CancellationToken token) {
    constexpr Vector3 ahead{0, 0, 9};
    const auto place = PartyPlace();
    co_await _guides->WaitForFirstTap(
        _guides->ConvertUIPosition(place + ahead), _guides->ConvertUIPosition(place),
        [this] {
            // Gives back the pad that OnInitialize took away; from here on the player can walk.
            _virtualPadDisable = nullptr;
            Send(TutorialBattleSubStep::FirstTap);
        },
        token);
}

// The party waits and the camera holds still while the hand shows the way. Whoever steers already goes on,
// and reads the words on his way.
Task<> InGamePresenter_TutorialMain01_01_01::WaitForSwipeTo(std::string windowName, Vector3 target,
                                                            CancellationToken token) {
    do {  // a finger that has just come down may be about to steer
        co_await wait::Yield(LoopTiming::Update, token);
    } while (_guides->HasAttention() || (_virtualPad->TappedPad() && !_virtualPad->IsDragged()));
    // A drag under way gets the window without the hand, and the method returns while the window
    // may still be open.
    if (_virtualPad->IsDragged()) {
        // The target is captured by value, as the function outlives this method. It gives no place
        // once the party is EnemyTargetZLength or more away along z.
        const auto place = [target]() -> std::optional<Vector3> {
            const bool isNear = Party() && Depth(PartyPlace(), target) < EnemyTargetZLength;
            return isNear ? std::optional(target) : std::nullopt;
        };
        AsyncFlow::Run(_guides->ShowWindowWhile(std::move(windowName), place, token));
        co_return;
    }
    // Both places are converted to the screen once, so a moving camera would leave the hand
    // pointing at the wrong spot. The handle lasts until the swipe is done.
    const auto stop = _battleCameraMediator->BattleCameraController()->AutoReleaseStop();
    Party()->ForceStopMove();
    co_await _guides->WaitForSwipe(std::move(windowName), _guides->ConvertUIPosition(PartyPlace()),
                                   _guides->ConvertUIPosition(target), token);
}

// To break things
Task<> InGamePresenter_TutorialMain01_01_01::WaitEnterFieldBreakableObjectProcess(CancellationToken token) {
    const auto breakable = NearestBreakable();
    if (!breakable) co_return;
    co_await UntilNear(
        [breakable] { return breakable ? Depth(PartyPlace(), breakable->TargetPosition()) : 0.0f; },
        EnemyTargetZLength, token);
    // The object may have been broken during the wait; then this lesson has nothing to show.
    if (!breakable) co_return;
    Send(TutorialBattleSubStep::FieldBreakableApproach);
    co_await WaitForSwipeTo("Virtual_Pad_Window_02", breakable->TargetPosition(), token);
    Send(TutorialBattleSubStep::FieldBreakableBreak);
    // Searched anew, because the swipe may have broken the first object or brought another one
    // nearer.
    co_await WaitAfterFieldBreakableObjectProcess(NearestBreakable(), token);
}

// Whoever has gone on to the enemies needs no more words about it.
Task<> InGamePresenter_TutorialMain01_01_01::WaitAfterFieldBreakableObjectProcess(Breakable breakable,
                                                                                  CancellationToken token) {
    const auto leader = Party()->LeaderPlayer();
    const auto groups = GroupsInOrder();
    const auto enemy = groups.empty() ? nullptr : GetNearEnemy(groups.front(), leader->TargetPosition());
    const auto distance = [&](const auto& other) {
        return Vector3::Distance(leader->TargetPosition(), other->TargetPosition());
    };
    const float reach = leader->AttackRange.Radius();
    // Three ways out: the object goes, the enemy picked at the start comes too near, or the object
    // comes into the leader's attack reach. Just the last one shows the window.
    while (breakable) {
        if (enemy && distance(enemy) < FieldBreakableThroughEnemyLength) co_return;
        if (distance(breakable) < reach) break;
        co_await wait::Yield(LoopTiming::Update, token);
    }
    if (!breakable) co_return;
    AsyncFlow::Run(_guides->ShowWindowWhile(
        "Virtual_Pad_Window_02_After",
        [breakable, leader, reach]() -> std::optional<Vector3> {
            // The window opens inside the attack radius but stays up to twice that, so small steps
            // don't close it. With a radius of 3 it opens below 3 and stays up to and including 6.
            if (!breakable || breakable->IsBreaked || !leader) return std::nullopt;
            const auto place = breakable->TargetPosition();
            return Vector3::Distance(leader->TargetPosition(), place) <= reach * 2 ? std::optional(place)
                                                                                   : std::nullopt;
        },
        token));
}

// To fight
Task<> InGamePresenter_TutorialMain01_01_01::WaitEnterEnemyProcess(CancellationToken token) {
    const auto groups = GroupsInOrder();
    if (groups.empty()) co_return;
    // Makes a function that keeps its own pointer to the group. A vanished group counts as depth
    // 0, which ends the wait.
    const auto depthTo = [](const EnemyGroup& group) {
        return [group] { return group ? Depth(PartyPlace(), group->GetBasePosition()) : 0.0f; };
    };
    const auto strong = groups.front();
    co_await UntilNear(depthTo(strong), EnemyTargetZLength, token);
    Send(TutorialBattleSubStep::EnemyApproach);
    // If the group has gone, the words are left out but both steps are still reported.
    if (strong) co_await WaitForSwipeTo("Virtual_Pad_Window_03", strong->GetBasePosition(), token);
    Send(TutorialBattleSubStep::EnemyTap);

    // The skill lesson belongs to the second group, so with a single group everything ends here.
    if (groups.size() < 2) co_return;
    CancellationTokenSource disengage;
    // Stops the hint if this method ends early. Declared after the source, it is destroyed before
    // it, so the reference holds. The registration below takes a copy, since it may outlive this
    // method.
    const auto end = OnRelease([&disengage] { disengage.Cancel(); });
    token.Register([disengage]() mutable { disengage.Cancel(); });
    AsyncFlow::Run(ShowNearEnemyTapDisengageProcess(strong, disengage.Token()));
    co_await UntilNear(depthTo(groups[1]), SkillUsingRange, token);
    disengage.Cancel();
    co_await WaitSkillPlaying(token);
}

Task<> InGamePresenter_TutorialMain01_01_01::ShowNearEnemyTapDisengageProcess(EnemyGroup group,
                                                                              CancellationToken token) {
    const auto leader = Party()->LeaderPlayer();
    const float reach = leader->AttackRange.Radius();
    const auto living = [group, leader]() -> Ptr<battle::EnemyController> {
        const auto enemy = leader ? GetNearEnemy(group, leader->TargetPosition()) : nullptr;
        return enemy && !enemy->IsDead() ? enemy : nullptr;
    };
    while (true) {
        const auto enemy = living();
        // A null enemy also covers a leader that has gone, so the leader can be used after this
        // check. Walking past by more than EnemyThroughZLength along z ends the hint before its
        // window opens.
        if (!enemy || Depth(leader->TargetPosition(), enemy->TargetPosition()) > EnemyThroughZLength)
            co_return;
        if (Vector3::Distance(leader->TargetPosition(), enemy->TargetPosition()) < reach) break;
        co_await wait::Yield(LoopTiming::Update, token);
    }
    AsyncFlow::Run(_guides->ShowWindowWhile(
        "Virtual_Pad_Window_03_After",
        [living, leader, reach]() -> std::optional<Vector3> {
            const auto enemy = living();
            if (!enemy || leader->IsInBattle()) return std::nullopt;
            const auto place = enemy->TargetPosition();
            return Vector3::Distance(leader->TargetPosition(), place) <= reach * 2 ? std::optional(place)
                                                                                   : std::nullopt;
        },
        token));
}

// The special skill is shown where it does much: in the middle of a crowd, or at the boss.
bool InGamePresenter_TutorialMain01_01_01::IsWorthSpecialSkill() const {
    constexpr int crowd = 3;
    if (!Party()) return false;
    const auto enemies = FindAll<battle::EnemyController>();
    const auto place = PartyPlace();
    // Two living enemies in range are too few on the way, as 2 is less than 3, but enough at the
    // boss, where 1 will do.
    const auto near = std::ranges::count_if(enemies, [&](const auto& enemy) {
        return !enemy->IsDead() && Vector3::Distance(enemy->TargetPosition(), place) < SkillUsingRange;
    });
    return near >= (_isBossBattle ? 1 : crowd);
}

// To use the special skill, once the party is surrounded
Task<> InGamePresenter_TutorialMain01_01_01::WaitTapSpecialSkillSequence(CancellationToken token) {
    co_await wait::WithToken(_gimmick.Task(), token);
    // Held to the end of the method, so the attention stays with this lesson until the button has
    // been tapped.
    const auto explaining = co_await WaitToExplain([this] { return IsWorthSpecialSkill(); }, token);
    const auto padDisable = _virtualPad->AutoReleaseDisable();
    _virtualPad->Reset();
    _playerManager->ForceStopMoveAllGroups();
    const auto inputDisable = ServiceLocator<ui::IGameInputService>::Instance()->AutoReleaseDisableControll();

    const auto status = CharacterStatus();
    const auto fever = status && status->Fever() ? status->Fever()->FeverButton() : nullptr;
    if (!fever) co_return;
    if (!fever->IsInteractable()) {
        if (!_tensionGaugeReceiver) co_return;
        // The gauge runs from 0 to 10, so this is enough to fill it from empty. The button then
        // comes in and needs a while before it can be used.
        _tensionGaugeReceiver->AddTensionNum(10, GameConfigParam::TensionUpwardType::Tutorial);
        co_await wait::Until([fever] { return !fever || fever->IsInteractable(); }, LoopTiming::Update,
                             token);
    }
    fever->SetInteractable(false);
    co_await wait::Seconds(0.8f, false, LoopTiming::Update, token);

    const CompletionSource<> tapped;
    // The pause comes after the gauge and the button have moved, since the gauge rises in game
    // time and would stand still.
    const auto pause = GameSceneManager::GetInstance()->AutoReleasePauseScene();
    const auto cover = _topBgPresenter->ShowTopMostBackground();
    // A copy of the button takes the tap, passes it to the real button's listeners and completes
    // the wait.
    const auto clone = _tutorialButtonController->CloneButton(Ptr<Button>(fever), [fever, tapped] {
        if (fever) fever->Clicked().Raise();
        tapped.TrySetResult();
    });
    const auto guide =
        co_await _guideIconProvider->Appear(std::string(LessonGuides::Folder) + "TapsetSpecialSkill",
                                            {.UIParts = RectangleOf(*fever->GetSceneObject())}, token);
    // Locals go in reverse order: guide and copy first, then the cover, the pause, the locks on
    // input and pad, and last the attention.
    const auto end = OnRelease([guide, clone] {
        if (guide) guide->Dispose();
        clone->Dispose();
    });
    fever->SetInteractable(true);
    clone->Component()->SetInteractable(true);  // it was copied when the button didn't work
    co_await wait::WithToken(tapped.Task(), token);
    Send(TutorialBattleSubStep::FeverTap);
}

// ---- to use a skill

Task<> InGamePresenter_TutorialMain01_01_01::WaitSkillPlaying(CancellationToken token) {
    const auto cards = Cards();
    // The lesson uses the first card. DoSkillSequence returns true to be tried again, and the
    // frame between two tries keeps a quick return from spinning.
    if (cards.empty()) co_return;
    while (co_await DoSkillSequence(cards.front(), token)) co_await wait::Yield(LoopTiming::Update, token);
}

bool InGamePresenter_TutorialMain01_01_01::IsNear(const EnemyGroup& group) const {
    return group && Vector3::Distance(group->GetBasePosition(), PartyPlace()) < SkillUsingRange;
}

static Ptr<EnemyGroupController> GetMostNearEnemyGroup() {
    const auto groups = FindAll<EnemyGroupController>();
    const auto place = PartyPlace();
    // By full distance, unlike GroupsInOrder, because IsNear measures the range of a skill that
    // way.
    const auto nearest = std::ranges::min_element(
        groups, {}, [&](const auto& group) { return Vector3::Distance(group->GetBasePosition(), place); });
    return nearest == groups.end() ? nullptr : *nearest;
}

Task<bool> InGamePresenter_TutorialMain01_01_01::DoSkillSequence(Ptr<UIPartsCard> playerCard,
                                                                 CancellationToken token) {
    // The condition writes its finding here, so after the wait this is the group that passed the
    // last check.
    EnemyGroup group;
    const auto explaining =
        co_await WaitToExplain([this, &group] { return IsNear(group = GetMostNearEnemyGroup()); }, token);
    // A card that can't be used yet would take no tap, and time stands still from here on.
    _playerManager->ResetAllSkillCooldown();
    co_await wait::Until([playerCard] { return !playerCard || playerCard->IsOnSkill(); }, LoopTiming::Update,
                         token);
    // Not const like the other handles: it is let go before the method ends, when the aiming
    // starts.
    auto pause = GameSceneManager::GetInstance()->AutoReleasePauseScene();
    for (const auto& card : Cards()) card->SetSkillButtonInteractable(card == playerCard);
    co_await TapCard(playerCard, group, token);
    if (!_skillStartSelecting.Task().IsCompleted()) co_return true;  // the enemies have gone
    Send(TutorialBattleSubStep::SkillTap);

    const auto aiming = FindFirst<battle::SkillSettingProcessor>();
    if (!aiming) co_return true;
    const auto skillCancel = aiming->DisableSkillCancelForTutorial();
    Party()->ForceStopMove();
    const auto place = _guides->ConvertUIPosition(PartyPlace());
    const auto window = co_await _guides->ShowWindow("Virtual_Pad_Window_Skill", {0, place.y + 300}, token);
    const auto end = OnRelease([window] {
        if (window) window->Dispose();
    });
    // A fresh source while time still stands, so the end of an earlier selection doesn't finish
    // ShowHowToAim at once. Then the pause goes, and the player aims in running time.
    _endSkill = CompletionSource<>();
    pause = nullptr;
    // ShowHowToAim converts its places to the screen once and relies on a still camera.
    const auto cameraStop = _battleCameraMediator->BattleCameraController()->AutoReleaseStop();
    co_await ShowHowToAim(token);

    const auto cards = Cards();
    for (const auto& card : cards) card->SetSkillButtonInteractable(true);
    // Made while the handle from Explain still exists; when that is released at the end of the
    // method, it also unhides this new visualizer.
    _skillIconTapVisualizar = New<TutorialSkillIconTapVisualizar>(
        _skillIconStatusGetter, std::vector<std::string>{"Card01", "Card02"}, cards);
    AsyncFlow::Run(_skillIconTapVisualizar->ShowPrimarySkillTapIcon(1000, token, 3));
    co_return false;
}

// Ends when the player aims, or has nobody to aim at any more.
Task<> InGamePresenter_TutorialMain01_01_01::TapCard(Ptr<UIPartsCard> card, EnemyGroup group,
                                                     CancellationToken token) {
    const auto cover = _topBgPresenter->ShowTopMostBackground();
    const auto click = [card] {
        // OnClick is looked up at the time of the tap and may be empty, as QuitUI clears it.
        if (card && card->OnClick) card->OnClick();
    };
    _skillStartSelecting = CompletionSource<>();
    const auto clone = _tutorialButtonController->CloneButton(
        card, [](const Ptr<UIPartsCard>& copy) { return copy->Button(); },
        [click, started = _skillStartSelecting] {
            click();
            started.TrySetResult();
        });
    clone->Component()->PlayInImmediately(true);
    const auto looks = card->GetSceneObject()->GetOrAddComponent<CanvasGroup>();
    looks->SetAlpha(0);  // only the copy is seen
    const auto guide = co_await _guideIconProvider->Appear(
        std::string(LessonGuides::Folder) + "TapsetSkill",
        {.UIParts = RectangleOf(*card->GetSceneObject()), .OnClick = click}, token);
    const auto end = OnRelease([guide, clone, looks] {
        // The original is made visible again in the same step in which its copy goes, also when
        // the wait below is cancelled.
        if (guide) guide->Dispose();
        clone->Dispose();
        if (looks) looks->SetAlpha(1);
    });
    // A group that leaves the range or vanishes ends the wait without a start, and DoSkillSequence
    // then asks for another try.
    co_await wait::While(
        [this, group] { return !_skillStartSelecting.Task().IsCompleted() && IsNear(group); },
        LoopTiming::Update, token);
}

// A hand pushes towards the enemies and sweeps across, until the player has let go.
Task<> InGamePresenter_TutorialMain01_01_01::ShowHowToAim(CancellationToken token) {
    constexpr float c_reach = 0.95f, c_width = 300;
    const auto group = GetMostNearEnemyGroup();
    const Vector2 from = _guides->ConvertUIPosition(Party()->LeaderPlayer()->TargetPosition());
    const Vector2 to = group ? _guides->ConvertUIPosition(group->GetBasePosition()) : from;
    // The line from party to enemy keeps its direction and length on the screen but is moved to
    // lie around a fixed centre. From (100, 200) to (300, 600), half is (100, 200); around a
    // centre at (0, -300) the ends are (-100, -500) and (100, -100), and middle, at 0.95 of the
    // way, is (90, -120). Without a group both ends fall on the centre.
    const Vector2 centre{0, _guides->IconDownReferencePointY()}, half = (to - from) * 0.5f;
    const Vector2 player = centre - half, enemy = centre + half, middle = player + (enemy - player) * c_reach;
    const Line across = Line::Across(player, enemy, c_reach, c_width);

    const auto hand = co_await _guideIconProvider->AppearVirtualPadIcon(
        std::string(LessonGuides::Folder) + "Virtual_Pad_Icon", {.Offset = {player.x, player.y, 0}}, token);
    // Without a hand the lesson still waits until the player has finished aiming.
    if (!hand) co_return co_await wait::WithToken(_endSkill.Task(), token);
    const auto end = OnRelease([hand] { hand->Dispose(); });
    // Push for 1 second and rest 0.5, move to one side in 0.5 and rest 1, sweep for 1 and rest 1:
    // together 5 seconds a round, before the fade.
    const struct Leg {
        Line way;
        float seconds, rest;
    } legs[] = {{{player, middle}, 1, 0.5f}, {{middle, across.from}, 0.5f, 1}, {across, 1, 1}};
    while (!_endSkill.Task().IsCompleted()) {
        hand->ResetTapSetAnimationLoop();
        for (const auto& leg : legs) {
            // When the selection ends in the middle of a leg, this check stops the leg and skips
            // the remaining ones, and the hand fades where it is.
            for (float time = 0; time < leg.seconds + leg.rest && !_endSkill.Task().IsCompleted();
                 time += TimeEx::RawDeltaTime()) {
                // Capped at 1 for the rest: on the first leg 0.25 seconds gives a quarter of the
                // way, and 1.2 seconds still gives its end.
                const float share = std::min(time / leg.seconds, 1.0f);
                LessonGuides::Place(*hand, leg.way.from + (leg.way.to - leg.way.from) * share);
                co_await wait::Yield(LoopTiming::Update, token);
            }
        }
        hand->PlayFadeOut();
        co_await wait::Seconds(0.5f, false, LoopTiming::Update, token);
    }
}

}  // namespace game::screens
