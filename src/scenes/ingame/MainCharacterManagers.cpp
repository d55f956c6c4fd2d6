#include "scenes/ingame/MainCharacterManagers.h"

#include "battle/field/FieldItem.h"
#include "battle/units/BattleManager.h"
#include "battle/units/DamageVisuals.h"
#include "framework/scenes/GameSceneManager.h"
#include "framework/settings/EffectNames.h"
#include "screens/hud/CharacterStatusUIPresenter.h"
#include "screens/staging/BuffVFXPresenter.h"
#include "screens/staging/ObjectMotionPresenter.h"
#include "screens/staging/ObjectRendererPresenter.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/effects/EffectManager.h"
#include "ui/resources/IGlobalBattleResourceSource.h"
#include "world/buffs/BuffVFXCollection.h"
#include "world/events/EventManager.h"

namespace game::scenes {

using namespace battle;
using namespace screens;

namespace {

// Makes the visuals of buffs for the characters of one manager.
template <class Character>
class BuffVisuals final : public Object, public Implements<world::IBuffVFXCollectionFactory> {
public:
    using PresenterOf = std::function<Ptr<world::IBuffVFXPresenter>(const Ptr<Character>&)>;

    explicit BuffVisuals(PresenterOf presenterOf) : _presenterOf(std::move(presenterOf)) {}
    Ref<world::IBuffVFXCollection> Create(Ptr<world::IBuffAgent> agent) override {
        const auto presenter = _presenterOf(Cast<Character>(agent));
        return New<world::BuffVFXCollection>(std::move(agent), presenter);
    }

private:
    const PresenterOf _presenterOf;
};

Ref<world::IBuffVFXCollectionFactory> MakePlayerBuffVisuals() {
    return New<BuffVisuals<UserCharacterController>>([](const auto& player) {
        return player->GetSceneObject()->template GetOrAddComponent<PlayerBuffVFXPresenter>()->AsSetup(
            player);
    });
}

Ptr<BattleCameraController> CameraOf(const Ptr<IBattleCameraMediator>& mediator) {
    return mediator ? mediator->BattleCameraController() : nullptr;
}

// With whom a character of either side works.
struct Surroundings {
    Ptr<IFrustumCullingMediator> FrustumCulling;  // none: it is always drawn
    Ptr<IAttackMediator> AttackMediator;
    Ptr<ISkillMediator> SkillMediator;
    std::function<Ptr<IDamageVisual>()> DamageVisual;
    Ptr<world::IBuffVFXCollectionFactory> BuffVisuals;
    Ptr<ITargetRelationCheckerFactory> TargetRelationCheckerFactory;
    Ptr<ui::ISystemSePlayer> SePlayer;
};

void Equip(const Ptr<BaseCharacterController>& character, Surroundings around) {
    const auto object = character->GetSceneObject();
    ObjectRendererCollectParam param;
    param.Flags = ObjectRendererCollectFlag::CollectOnlyNameOfModelObject;
    const auto renderers = object->GetOrAddComponent<ObjectRendererPresenter>()->AsSetup(
        ui::ObjectRendererType::Object, around.FrustumCulling, param);
    renderers->Renderers();  // the model may lie elsewhere when it is hidden
    character->SetInterface(
        LazyGetterHelper::Create(renderers),
        LazyGetterHelper::Create([object]() -> Ptr<world::IMotionPresenter> {
            return object->GetOrAddComponent<CharacterMotionPresenter>();
        }),
        LazyGetter<Ptr<world::IEventMediator>>(world::EventManager::GetInstance()),
        LazyGetterHelper::Create(around.AttackMediator), LazyGetterHelper::Create(around.DamageVisual),
        LazyGetterHelper::Create(around.BuffVisuals), LazyGetterHelper::Create(around.SkillMediator),
        around.TargetRelationCheckerFactory, around.SePlayer);
    character->SetupAnimationEventReciever();
    character->SetGameSpeed(GameSceneManager::GetInstance()->GameSpeed());
}

template <class DamageVisual>
std::function<Ptr<IDamageVisual>()> PlayerVisual(const Ptr<UserCharacterController>& player,
                                                 const Ptr<BattleCameraController>& camera) {
    return [player, camera]() -> Ptr<IDamageVisual> {
        return player->GetSceneObject()->GetOrAddComponent<DamageVisual>()->AsSetup(player, camera);
    };
}

void SetGameSpeed(const UserCharacterManager& manager) {
    const float speed = GameSceneManager::GetInstance()->GameSpeed();
    for (const auto& group : manager.GetGroups()) {
        for (const auto& player : group->GetControllers()) player->SetGameSpeed(speed);
    }
}

}  // namespace

// ---- The player's party

MainPlayerManager::MainPlayerManager() : _buffVisuals(MakePlayerBuffVisuals()) {}

Ptr<UserCharacterController> MainPlayerManager::CreateController(const Ptr<SceneObject>& member) {
    return member->GetOrAddComponent<PlayerController>();
}

Task<> MainPlayerManager::PlayerInitialize(PlayerInitializerNotificationParam param) {
    const auto player = param.Controller;
    Equip(player, {nullptr, AttackMediator(), SkillMediator(),
                   PlayerVisual<PlayerDamageVisual>(player, CameraOf(BattleCameraMediator())), _buffVisuals,
                   _targetRelationCheckerFactory, _interface.SePlayer});
    player->AddEventListener(
        {world::EventSubscribeType::Player_HitFieldItem, {}},
        world::EventListenerHelper::Func([this, player](const world::EventPayload& payload) {
            if (const auto item = payload.As<FieldObjectController>()) OnHitFieldItem(item, player);
        }));
    const auto gauge =
        CharacterStatusUIPresenter::Create<PlayerStatusUIPresenter>(_globalBattleResourceSource);
    gauge->SetInterface(BattleCameraMediator());
    player->SetCharacterStatusUIPresenter(gauge);
    co_await player->Initialize(param.InitializeParam);
    OnInitializedPlayer().Raise(param);
}
Task<> MainPlayerManager::PlayerPostInitialize(Ptr<UserCharacterController> player) {
    return player->PostInitialize();
}

void MainPlayerManager::OnUpdateGameSpeed() { SetGameSpeed(*this); }

void MainPlayerManager::OnHitFieldItem(const Ptr<FieldObjectController>& item,
                                       const Ptr<UserCharacterController>& player) {
    using Type = battle::FieldObjectType;
    const auto type = item->Type();
    if (type == Type::GameClearItem) {
        const auto clearItem = Cast<GameClearItemController>(item);
        if (!clearItem || clearItem->IsClear) return;
        _battleManager->OnHitGameClearItem(item);
        clearItem->IsClear = true;
        return;
    }
    if (type != Type::DropItem && type != Type::Coin) return;
    ui::EffectManager::GetInstance()->PlayTargetForget(ui::EffectType::Game, EffectNames::Item_GetStar,
                                                       item->EffectTarget());
    if (type == Type::Coin) {
        const auto coin = Cast<FieldItemController>(item);
        _battleManager->AddCoin(_coinGetCalculator->CalcCoinCount(coin ? coin->Amount : 1));
        _interface.SePlayer->PlaySe(ui::SystemSeCue::ing_coin_get).Forget();
    }
    item->DeleteObject(player).Forget();
}

// ---- Parties against each other

MainPvpCharacterManager::MainPvpCharacterManager() : _buffVisuals(MakePlayerBuffVisuals()) {}

Ptr<UserCharacterController> MainPvpCharacterManager::CreateController(const Ptr<SceneObject>& member) {
    return member->GetOrAddComponent<PvpCharacterController>();
}

Task<> MainPvpCharacterManager::PlayerInitialize(PlayerInitializerNotificationParam param) {
    const auto player = param.Controller;
    const auto camera = CameraOf(BattleCameraMediator());
    const bool isFriend = param.InitializeParam.UserCharacterTargetType == TargetType::Friend;
    Equip(player, {nullptr, AttackMediator(), SkillMediator(),
                   isFriend ? PlayerVisual<FriendDamageVisual>(player, camera)
                            : PlayerVisual<PlayerDamageVisual>(player, camera),
                   _buffVisuals, _targetRelationCheckerFactory, _interface.SePlayer});
    const auto gauge = PlayerStatusUIPresenter::CreateWithColor(param.InitializeParam.HpGaugeColor,
                                                                _globalBattleResourceSource);
    gauge->SetInterface(BattleCameraMediator());
    player->SetCharacterStatusUIPresenter(gauge);
    co_await player->Initialize(param.InitializeParam);
    OnInitializedPlayer().Raise(param);
}
Task<> MainPvpCharacterManager::PlayerPostInitialize(Ptr<UserCharacterController> player) {
    return player->PostInitialize();
}

void MainPvpCharacterManager::OnUpdateGameSpeed() { SetGameSpeed(*this); }

// ---- Enemies

MainEnemyManager::MainEnemyManager()
    : _buffVisuals(New<BuffVisuals<EnemyController>>([this](const auto& enemy) {
          return enemy->GetSceneObject()->template GetOrAddComponent<EnemyBuffVFXPresenter>()->AsSetup(
              enemy, CameraOf(BattleCameraMediator), nullptr);
      })) {}

Task<> MainEnemyManager::EnemyGroupInitialize(EnemyGroupInitializerNotificationParam param) {
    return param.GroupController->Initialize(param.InitializeParam, BattleCameraMediator, this);
}

Task<> MainEnemyManager::EnemyInitialize(EnemyInitializerNotificationParam param) {
    const auto enemy = param.Controller;
    const auto camera = CameraOf(BattleCameraMediator);
    const auto damageVisual = [enemy, camera]() -> Ptr<IDamageVisual> {
        return enemy->GetSceneObject()->GetOrAddComponent<EnemyDamageVisual>()->AsSetup(enemy, camera);
    };
    Equip(enemy, {Cast<IFrustumCullingMediator>(BattleCameraMediator), this, this, damageVisual, _buffVisuals,
                  _targetRelationCheckerFactory, _sePlayer});
    co_await enemy->Initialize(param.InitializeParam);
    AddGauge(*enemy);
    OnInitializedEnemy().Raise(param);
    if (!IsInitialized()) co_return;  // who was there at the start begins with all the others
    const auto& master = *param.InitializeParam.EnemyMaster;
    enemy->EntryEvent(master.IsBoss() ? CreateOverrideBossAIParam(master)
                                      : world::EventEntryParam::FromMaster(master.BI.EventParam));
}

void MainEnemyManager::AddGauge(EnemyController& enemy) const {
    if (enemy.EnemyCharacterStatusUIPresenter || enemy.IsBoss()) return;
    Ptr<ICharacterStatusUIPresenter> gauge;
    if (enemy.IsStrongEnemy()) {
        gauge = CharacterStatusUIPresenter::Create<BigEnemyStatusUIPresenter>(_globalBattleResourceSource);
    } else {
        gauge = CharacterStatusUIPresenter::Create<EnemyStatusUIPresenter>(_globalBattleResourceSource);
    }
    gauge->SetInterface(BattleCameraMediator);
    enemy.EnemyCharacterStatusUIPresenter = gauge;
}

void MainEnemyManager::OnGamePause() {
    _pauses.clear();
    for (const auto& enemy : EnumerateEnemy()) _pauses.push_back(enemy->AutoReleaseGamePause());
}
void MainEnemyManager::OnUpdateGameSpeed() {
    const float speed = GameSceneManager::GetInstance()->GameSpeed();
    for (const auto& enemy : EnumerateEnemy()) enemy->SetGameSpeed(speed);
}

}  // namespace game::scenes
