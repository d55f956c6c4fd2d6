#include "battle/buffs/BattleBuffFactory.h"

namespace game::battle {

// Those that attack by themselves also get the battle's queue.
template <class Container>
static world::BuffExtensionFactoryDelegateType MakerOf(const Ptr<ITarget>& owner,
                                                       const AttackMediatorGetterType& attackMediatorGetter) {
    return [owner, attackMediatorGetter](
               const Ptr<world::IBuffAgent>& agent, const Ptr<world::IBuffModule>& module,
               const world::BuffFactoryBasicParam& param) -> Ref<world::BuffContainer_Base> {
        const world::BuffContainerCreateBasicParam basicParam{agent, module, param, {}, {}};
        if constexpr (std::is_constructible_v<Container, decltype(basicParam), Ptr<ITarget>,
                                              AttackMediatorGetterType>) {
            return New<Container>(basicParam, owner, attackMediatorGetter);
        } else {
            return New<Container>(basicParam, owner);
        }
    };
}

BuffExtensionFactory_BattleCharacter::BuffExtensionFactory_BattleCharacter(
    Ptr<ITarget> owner, AttackMediatorGetterType attackMediatorGetter) {
    using Id = data::BuffConstants::BuffCreateId;
    const auto& getter = attackMediatorGetter;
    _delegate_createId = {
        {Id::DoT, MakerOf<BuffContainer_DoT>(owner, getter)},
        {Id::Invincible, MakerOf<BuffContainer_Invincible>(owner, getter)},
        {Id::SuperArmor, MakerOf<BuffContainer_SuperArmor>(owner, getter)},
        {Id::Assemble, MakerOf<BuffContainer_Assemble>(owner, getter)},
        {Id::Stun, MakerOf<BuffContainer_Stun>(owner, getter)},
        {Id::Sleep, MakerOf<BuffContainer_Sleep>(owner, getter)},
        {Id::Paralysis, MakerOf<BuffContainer_Paralysis>(owner, getter)},
        {Id::SkillSealed, MakerOf<BuffContainer_SkillSealed>(owner, getter)},
        {Id::Poison, MakerOf<BuffContainer_Poison>(owner, getter)},
        {Id::Burn, MakerOf<BuffContainer_Burn>(owner, getter)},
        {Id::Regen, MakerOf<BuffContainer_Regen>(owner, getter)},
        {Id::Covering, MakerOf<BuffContainer_Covering>(owner, getter)},
        {Id::SpreadDamage, MakerOf<BuffContainer_SpreadDamage>(owner, getter)},
    };
}

}  // namespace game::battle
