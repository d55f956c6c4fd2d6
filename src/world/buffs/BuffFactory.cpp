/*
 * Picks the function that makes a buff's container and runs it. Creators sit in two maps, by buff
 * id and by create id, and a general container is the fallback. Register actions are kept apart
 * and run on a container that already exists. Discarding turns both paths off.
 */
#include "world/buffs/BuffFactory.h"

#include "world/buffs/BuffContainerKinds.h"

namespace game::world {

void BuffFactory_Base::OnDiscard() {
    _isInvalid = true;
    _agent = nullptr;
    _module = nullptr;
}

Ref<BuffContainer_Base> BuffFactory_Base::CallCreateBuff(const BuffFactoryBasicParam& param) {
    if (_isInvalid) return nullptr;
    // The first creator found decides: if it returns none, neither the create id nor the general
    // container is tried.
    if (const auto* create = _createBuffFuncs_Id.Find(param.Id)) return (*create)(param);
    if (const auto* create = _createBuffFuncs_CreateId.Find(param.CreateId)) return (*create)(param);
    const BuffEffectData effect(BuffEffectType(), EffectReflectType::AddMultiply,
                                BuffConstants::EffectTime_Instant);
    return New<BuffContainer_General>(BasicParam(param), effect, RawBuffValue::Zero);
}

bool BuffFactory_Base::CallRegisterBuff(BuffContainer_Base& buffContainer) {
    const auto* action = _isInvalid ? nullptr : _registerBuffActions.Find(buffContainer.Id());
    // The result tells whether an action was found, not what it did.
    if (action) (*action)(buffContainer);
    return action != nullptr;
}

void BuffFactory_Base::AddCreateBuffFunc(const IBuffExtensionFactoryDelegateSet& delegateSet) {
    for (const auto& extension : delegateSet.Delegates_Id()) AddCreateBuffFunc(extension);
    for (const auto& extension : delegateSet.Delegates_CreateId()) AddCreateBuffFunc(extension);
}

BuffFactory_Character::BuffFactory_Character(Ptr<IBuffAgent> agent, Ptr<IBuffModule> module)
    : BuffFactory_Base(std::move(agent), std::move(module)) {
    // The kind travels as a type_identity value so that the lambda can deduce it. BasicParam runs
    // when a buff is made, not here.
    const auto add = [this]<class Kind>(BuffCreateId createId, std::type_identity<Kind>) {
        AddCreateBuffFunc(createId, [this](const BuffFactoryBasicParam& param) -> Ref<BuffContainer_Base> {
            return New<Kind>(BasicParam(param));
        });
    };
    using CreateId = BuffConstants::BuffCreateId;
    // Set in the constructor, so a creator added later under the same create id replaces these.
    add(CreateId::AdjustmentKeyword, std::type_identity<BuffContainer_AdjustmentKeyword>());
    add(CreateId::Monitoring, std::type_identity<BuffContainer_Monitoring>());
    add(CreateId::EventAction, std::type_identity<BuffContainer_EventAction>());
    add(CreateId::Unregister, std::type_identity<BuffContainer_Unregister>());
    add(CreateId::BoT, std::type_identity<BuffContainer_BoT>());
}

}  // namespace game::world
