/*
 * Turns defeats, broken field objects and touched coins into log counts, drops and survey points.
 * Listeners added as players, enemies and field objects are initialized lead to the handlers,
 * which fill a SurveyPointParam and hand it to AddSurveyPointCommon. There the calculator settles
 * the number, which is logged and stored as a drop at once, while the effect brings it to the
 * counter on the screen later. _flyingSurveyPoints holds the difference between the two, so what
 * is added to it must come back through LandSurveyPoints.
 */
#include "battle/field/FieldBreakable.h"
#include "battle/field/FieldObjectManager.h"
#include "battle/flow/InGameManager.h"
#include "battle/mapgen/MapGeneratorManager.h"
#include "battle/mapgen/MapMaster.h"
#include "battle/units/PartyGauges.h"
#include "platform/math/Random.h"
#include "ui/effects/EffectManager.h"

// What defeats and finds yield: drops, and survey points, which fly to who earned them.
namespace game::battle {
namespace {

using world::EventListenerHelper;
using world::EventPayload;
using world::EventSubscribeType;
using Keys = data::MstConstKeyDef;

// Given to the attacker's tension gauge for one object broken by a skill.
constexpr float c_breakTension = 0.125f;

// The start of the flight is fixed at construction, while its goal is asked of the attacker at
// each call, so the points can follow one who moves. Without a valid attacker there is no goal,
// and the effect gets nullopt.
class SurveyPointEmitPositionInfo final : public ISurveyPointEmitPositionInfo {
public:
    SurveyPointEmitPositionInfo(AttackerInfo attacker, const Vector3& emitPos)
        : _attacker(std::move(attacker)), _emitPos(emitPos) {}
    Vector3 EmitPos() const override { return _emitPos; }
    std::optional<Vector3> SuctionPos() const override {
        return IsNullOrInvalidAttacker(_attacker) ? std::nullopt : _attacker->AttackerPosition();
    }

private:
    const AttackerInfo _attacker;
    const Vector3 _emitPos;
};

// A missing attacker or status counts as wisdom 0, so points can still be calculated for an object
// that nobody is known to have broken.
int WisdomOf(const AttackerInfo& attacker) {
    const auto* status = attacker ? attacker->Status() : nullptr;
    return status ? status->Wisdom() : 0;
}
int ComboOf(const AttackerInfo& attacker) {
    const auto combo = attacker ? attacker->ComboProcessor() : nullptr;
    return combo ? combo->CurrentComboCount() : 0;
}

}  // namespace

// ---- Who is watched

void InGameManager::OnInitializedPlayer(const PlayerInitializerNotificationParam& param) {
    const auto& player = param.Controller;
    // The handler outlives this call, so it holds its own copy of the player and not a reference
    // into param. The attacker is queried at the moment of the hit, not now.
    player->AddEventListener({EventSubscribeType::Player_HitFieldItem, {}},
                             EventListenerHelper::Func([this, player](const EventPayload& payload) {
                                 const auto item = payload.As<FieldObjectController>();
                                 if (item) AddSurveyPoint(player->QueryAttacker(), *item);
                             }));
}

void InGameManager::OnInitializedEnemy(const EnemyInitializerNotificationParam& param) {
    // The outer lambda may capture by reference because it is used only inside this method. The
    // inner one is kept by the enemy's listeners, so it copies the controller and the member
    // function pointer.
    const auto listen = [&](EventSubscribeType type, auto handler) {
        param.Controller->AddEventListener(
            {type, {}},
            EventListenerHelper::Func([this, enemy = param.Controller, handler](const EventPayload& payload) {
                if (const auto* attacker = payload.Value<AttackerInfo>()) (this->*handler)(enemy, *attacker);
            }));
    };
    listen(EventSubscribeType::Character_DeadStart, &InGameManager::OnDeadEnemyBegin);
    listen(EventSubscribeType::Character_DeadEnd, &InGameManager::OnDeadEnemyEnd);
}

void InGameManager::OnInitializedFieldObject(const FieldObjectInitializerNotificationParam& param) {
    // Coins need no listener here: they come in through the player's Player_HitFieldItem.
    const auto breakable = Cast<FieldBreakableController>(param.Controller);
    if (!breakable) return;
    breakable->AddEventListener({EventSubscribeType::FieldBreakable_Break, {}},
                                EventListenerHelper::Func([this, breakable](const EventPayload& payload) {
                                    const auto* event = payload.Value<BreakObjectEventParam>();
                                    if (!event) return;
                                    // A break without a valid cause is still passed on, with a
                                    // null attacker, which OnFieldBreakableBreak accepts.
                                    const auto cause = ValidTarget(event->CausedTarget);
                                    OnFieldBreakableBreak(*breakable, event->BreakType,
                                                          cause ? cause->QueryAttacker() : nullptr);
                                }));
}

// ---- Defeats. A boss counts when its staging has ended.

void InGameManager::CountDeadEnemy(const EnemyController& enemy) {
    // An enemy without a spawn parameter gets an empty id. The logger still counts it but keeps no
    // unique id for it.
    const auto* spawn = enemy.CoreSpawnParam();
    InGameLogger()->AddDeadEnemyCount(enemy.CharacterMaster().CharacterId, enemy.EnemyVariant().ElementType,
                                      spawn ? spawn->UID : std::string());
}

void InGameManager::OnDeadEnemyBegin(const Ptr<EnemyController>& enemy, const AttackerInfo& attacker) {
    // This stands before the boss test, so a boss gives its stage drop at the start of its death,
    // while its count and survey points wait for OnDeadEnemyEnd. Summoned enemies give no stage
    // drop.
    if (enemy->UserStageDrop() && !enemy->IsSummonedSpawnEnemy()) AddDropItem(*enemy->UserStageDrop(), true);
    if (enemy->EnemyMaster().IsEmpty() || enemy->IsBoss()) return;
    CountDeadEnemy(*enemy);
    if (enemy->IsHideTarget()) InGameLogger()->AddDiscoveredHideEnemyCount();
    AddSurveyPoint(attacker, enemy);
}

void InGameManager::OnDeadEnemyEnd(const Ptr<EnemyController>& enemy, const AttackerInfo& attacker) {
    // The reverse of the boss test in OnDeadEnemyBegin. An enemy that sends both events passes
    // just one of the two, so it is counted and rewarded once.
    if (enemy->EnemyMaster().IsEmpty() || !enemy->IsBoss()) return;
    CountDeadEnemy(*enemy);
    AddSurveyPoint(attacker, enemy);
}

void InGameManager::AddSurveyPoint(const AttackerInfo& attacker, const Ptr<EnemyController>& enemy) {
    const auto& master = enemy->EnemyMaster();
    // Summoned enemies yield no points, although the callers have already counted them as
    // defeated.
    if (master.IsEmpty() || enemy->IsSummonedSpawnEnemy()) return;
    const double base = master.SurveyPointObtainedCount;
    const auto& dying = enemy->DyingInfo;
    SurveyPointParam param;
    param.SourceType = SurveyPointSourceType::Enemy;
    param.Kind = data::EnumSurveyKind::ClawMark;
    param.ElementType = master.ElementType();
    param.Attacker = attacker;
    param.Position = enemy->TargetPosition();
    param.SourceId = master.EnemyId;
    param.Source.EnemyWisdom = enemy->BaseStatus().Wisdom();
    param.Source.BasePoint = base;
    // The bonus of the attack in DyingInfo is added on top of the buff's value, and is 0 when that
    // info is missing.
    param.Source.ExtraPoint = _surveyPointCalculator->CalcEnemyBuffSurveyPointAddValue(enemy, base) +
                              (dying ? dying->AttackAction.SkillParam.AddSurveyPoint : 0);
    param.Source.HiddenTargetRate =
        GetHideSurveyPointRate(enemy->IsHideTarget(), Keys::SURVEY_POINT_HIDE_BONUS_ENEMY);
    param.Source.AdditionalRate = GetDefeatRate(*enemy);
    // A boss's points fly as a fixed ten pieces, see AddSurveyPointCommon.
    param.IsMultiple = enemy->IsBoss();
    AddSurveyPointCommon(param);
}

double InGameManager::GetDefeatRate(const EnemyController& enemy) const {
    // The way of spawning goes first: a strong enemy gets its own rate only with spawn type None,
    // so a strong one that spawned as Escape gets the escape rate alone and the two are not
    // multiplied.
    switch (enemy.EnemySpawnType()) {
        case EnemySpawnType::None:
            return enemy.IsStrongEnemy() ? GetRate(Keys::SURVEY_POINT_RATE_STRONG_ENEMY) : 1;
        case EnemySpawnType::Escape:
            return GetRate(Keys::SURVEY_POINT_RATE_ESCAPE_ENEMY);
        case EnemySpawnType::Enclose:
            return GetRate(Keys::SURVEY_POINT_RATE_ENCLOSE_ENEMY);
        case EnemySpawnType::Summon:
            return 1;
    }
    return 1;
}

// A constant that can't be read changes nothing.
double InGameManager::GetRate(const char* key) const {
    return _mstConst->GetValueConvertedJson<double>(key, 1);
}
double InGameManager::GetHideSurveyPointRate(bool isHideTarget, const char* bonusId) const {
    return isHideTarget ? GetRate(bonusId) : 1;
}

// ---- Finds

// Only the floor's plan knows how many there are.
static int CoinsIn(const data::UserStageDrop& drop, const data::UserDungeon* dungeon) {
    if (!drop.IsNeedCountCoin() || !dungeon || !dungeon->MapGenerateParam) return 0;
    const auto& things = dungeon->MapGenerateParam->MapGenerateFieldBreakables;
    // Drop and plan are matched by the drop's unique id. An id that the plan lacks gives 0, the
    // same as a drop that needs no counting.
    const auto thing = std::ranges::find(things, drop.UniqueId, &data::MapGenerateFieldBreakable::Id);
    return thing == things.end() ? 0 : thing->Amount;
}

void InGameManager::OnFieldBreakableBreak(const FieldBreakableController& breakable, BreakType breakType,
                                          const AttackerInfo& attacker) {
    if (const auto* master = breakable.MasterData()) {
        InGameLogger()->AddBreakObjectCount(
            master->OrnamentId, _userDungeon ? _userDungeon->Element() : EnumElementType::Unknown);
        if (breakable.IsHideTarget()) InGameLogger()->AddDiscoveredHideBreakableObjectCount();
    }
    if (const auto& drop = breakable.UserStageDrop()) {
        AddDropItem(*drop, true);
        // Zero is skipped because AddCoin also raises the number of times coins came, even when it
        // adds nothing.
        if (const int coins = CoinsIn(*drop, _userDungeon.get()))
            InGameLogger()->AddCoin(_coinGetCalculator->CalcCoinCount(coins));
    }
    if (attacker) {
        // Someone other than a user character ends here: the object has been counted and has given
        // its drop, but yields no survey points. A null attacker goes on and does yield them.
        if (!attacker->IsUserCharacter()) return;
        const auto gauge = attacker->TensionGaugeReceiver();
        // Only a break by a skill fills the gauge, and some attackers have none.
        if (breakType == BreakType::Skill && gauge)
            gauge->AddTensionNum(c_breakTension, GameConfigParam::TensionUpwardType::BreakFieldObject);
    }
    AddSurveyPoint(attacker, breakable);
}

void InGameManager::AddSurveyPoint(const AttackerInfo& attacker, const FieldBreakableController& breakable) {
    const auto* master = breakable.MasterData();
    if (!master) return;
    SurveyPointParam param;
    param.SourceType = SurveyPointSourceType::Breakable;
    param.Kind = data::EnumSurveyKind::Sign;
    param.ElementType = master->EElementType();
    param.Attacker = attacker;
    param.Position = breakable.TargetPosition();
    param.SourceId = master->FieldBreakableId;
    // The floor's average takes the place of an enemy's wisdom, so that finds and defeats go
    // through the same calculation.
    param.Source.EnemyWisdom = GetFloorWisdom();
    param.Source.BasePoint = master->SurveyPointObtainedCount;
    param.Source.HiddenTargetRate =
        GetHideSurveyPointRate(breakable.IsHideTarget(), Keys::SURVEY_POINT_HIDE_BONUS_BREAKABLE);
    AddSurveyPointCommon(param);
}

void InGameManager::AddSurveyPoint(const AttackerInfo& attacker, const FieldObjectController& item) {
    // The set lets each coin count once, however often it is hit: a second insert of the same id
    // returns false. The type is tested first, so the ids of other items never enter the set.
    if (item.Type() != FieldObjectType::Coin || !_countedCoins.insert(item.ObjectId()).second) return;
    if (item.IsHideTarget()) InGameLogger()->AddDiscoveredHideCoinCount();
    SurveyPointParam param;
    param.SourceType = SurveyPointSourceType::Coin;
    param.Kind = data::EnumSurveyKind::Sign;
    param.Attacker = attacker;
    param.Position = item.TargetPosition();
    param.Source.EnemyWisdom = GetFloorWisdom();
    param.Source.BasePoint = 1;
    param.Source.HiddenTargetRate =
        GetHideSurveyPointRate(item.IsHideTarget(), Keys::SURVEY_POINT_HIDE_BONUS_COIN);
    AddSurveyPointCommon(param);
}

int InGameManager::GetFloorWisdom() {
    // Worked out at the first call and then kept. The 0 for a missing generator or missing
    // parameters is kept as well, so the first find has to come after the floor has been
    // generated.
    if (!_floorWisdom) {
        const auto generator = MapGeneratorManager::GetInstance(false);
        const auto* parameters =
            generator && generator->Floor().Parameters() ? &*generator->Floor().Parameters() : nullptr;
        _floorWisdom = parameters ? CalcMapEnemyWisdomAverage(parameters->General.EnemyGroups,
                                                              _enemyMultiplierStatus, MapMaster())
                                  : 0;
    }
    return *_floorWisdom;
}

// ---- Points and drops

const std::map<int, double>* InGameManager::GetSurveyPointComboRates() const {
    // The table belongs to the mode's parameters, so the pointer is good only as long as they stay
    // unchanged. A mode with neither parameter gives null, which is handed on to the calculator.
    if (_inGameModeParam.AdventureParam) return &_inGameModeParam.AdventureParam->SurveyPointComboRates;
    return _inGameModeParam.RaidParam ? &_inGameModeParam.RaidParam->SurveyPointComboRates : nullptr;
}

void InGameManager::AddSurveyPointCommon(const SurveyPointParam& param) {
    // The dropper type below is derived from the source type, so a param that never had one set is
    // refused.
    if (param.SourceType == SurveyPointSourceType::None) throw ArgumentException("surveyPointSourceType");
    // The param is const, so the player's wisdom goes into a copy. It is filled in here once for
    // enemies, breakables and coins alike.
    auto source = param.Source;
    source.PlayerWisdom = WisdomOf(param.Attacker);
    const int points = _surveyPointCalculator->LotteryAndCalcSurveyPoint(
        PlayerGroupBuff(), GetSurveyPointComboRates(), ComboOf(param.Attacker), source);
    // Leaving here also keeps the piece count below at 1 or more, and the landing divides by it.
    if (points < 1) return;

    data::UserStageDropParam_SurveyPoint award;
    award.SourceType = param.SourceType;
    award.SourceId = param.SourceId;
    award.Kind = param.Kind;
    // An unknown element is replaced by a drawn one, so the same kind of source can give different
    // elements.
    award.ElementType = param.ElementType == EnumElementType::Unknown
                            ? static_cast<EnumElementType>(Random::Range(1, 7))
                            : param.ElementType;
    // The two enums are taken to run in the same order, one apart. A value inserted into just one
    // of them would shift the dropper types.
    award.Detail.DropperType = static_cast<data::EnumStageObjectType>(static_cast<int>(param.SourceType) - 1);
    award.Detail.DropperId = param.SourceId;
    award.Detail.Point = points;

    // Pieces that fly, not points: 3 points make 3 pieces and 12 make 5, while a boss makes 10
    // even for 7 points.
    const int count = param.IsMultiple ? 10 : std::min(points, 5);
    // Raised before the drop is logged, so that the counter doesn't show these points before they
    // land. For the same reason AddDropItem is told not to touch the UI.
    _flyingSurveyPoints += points;
    AddDropItem(data::UserStageDrop::Create_SurveyPoint(std::move(award)), false);
    // Each piece lands an equal share and the last, with remain at 0, also brings the rest. With
    // 12 points in 5 pieces that is four times 2 and then 4. With 7 points in 10 pieces the share
    // is 0 and the last brings all 7. The landing comes later, so the manager is tested before
    // use.
    PlaySurveyPointEffect(param.Attacker, param.Position, count,
                          [manager = Ptr<InGameManager>(this), points, count](int remain) {
                              if (manager)
                                  manager->LandSurveyPoints(points / count + (remain ? 0 : points % count));
                          });
}

// The counter on the screen leaves out what still flies.
void InGameManager::LandSurveyPoints(int points) {
    // With 30 points logged and 12 flying the screen shows 18; landing 2 makes it 20. Landing 0
    // only refreshes the counter.
    _flyingSurveyPoints -= points;
    _acquiredItemPresenter->SetAcquiredSurveyPoint(InGameLogger()->Log().SurveyPoint - _flyingSurveyPoints);
}

void InGameManager::PlaySurveyPointEffect(const AttackerInfo& attacker, const Vector3& position, int count,
                                          std::function<void(int remain)> onAbsorption) {
    // Nobody waits for the effect, which reports back only through onAbsorption. The position info
    // is shared, so it can live on after this call.
    _surveyPointEffectPlayer
        ->PlaySearchPointEffect(std::make_shared<SurveyPointEmitPositionInfo>(attacker, position), count,
                                std::move(onAbsorption), GetCancellationToken())
        .Forget();
}
void InGameManager::PlaySurveyPointMultipleEffect(const Vector3& position) {
    if (const auto effects = ui::EffectManager::GetInstance())
        effects->PlayForget(ui::EffectType::Game, "Item_SurveyPointMultiple", position);
}

void InGameManager::AddDropItem(const data::UserStageDrop& drop, bool applyUi) {
    const auto logger = InGameLogger();
    if (drop.IsSurveyPoint()) {
        logger->AddCubeSurveyPoint(drop.UserSurveyPoint()->Point());
        // These points come straight from a stage drop and never flew, so the counter just needs a
        // refresh.
        if (applyUi) LandSurveyPoints(0);
    } else if (drop.IsCube()) {
        logger->AddCube(drop.GetRank());
    } else if (drop.IsItem()) {
        logger->AddCoin(_coinGetCalculator->CalcCoinCount(static_cast<int>(drop.UserItem()->ItemNum)));
    }
    // Every drop is kept for the result, also one that fits none of the branches above.
    _userStageDrops.push_back(drop);
}

}  // namespace game::battle
