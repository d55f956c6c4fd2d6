/*
 * Holds the part of a character group that doesn't depend on the member type: labels, buffs and
 * the battle state. Labels and the buff module are made on demand, and the module is discarded
 * with the group.
 */
#include "battle/parties/CharacterGroup.h"

#include "framework/objects/ObjectUtility.h"

namespace game::battle {

AutoReleaseHandle CharacterGroupController_Base::AutoReleaseDisableAutoRemoveSelf() {
    return TakeHandle(_autoReleaseProvider_DisableAutoRemoveSelf, this);
}

data::ObjectLabel& CharacterGroupController_Base::ObjectLabel() {
    if (!_objectLabel) _objectLabel = std::make_unique<data::ObjectLabel>();
    return *_objectLabel;
}

Ptr<world::IBuffModule> CharacterGroupController_Base::BuffModule() {
    if (!_buffModule) _buffModule = CreateBuffModule();
    return _buffModule;
}

void CharacterGroupController_Base::SetInBattle(bool isInBattle) {
    // The new state is stored before the event, so handlers already read it, and setting the same
    // state again raises nothing.
    if (std::exchange(_isInBattle, isInBattle) != isInBattle) OnChangeInBattle();
}

bool CharacterGroupController_Base::IsValidAgent() const {
    return IsValidComponent(const_cast<CharacterGroupController_Base*>(this));
}

void CharacterGroupController_Base::UpdateBuff() {
    const auto module = BuffModule();
    // A module without a buff collection has nothing to update.
    if (module && module->IsBuffCollectionCreated()) _buffModule->Update();
}

void CharacterGroupController_Base::OnDestroyed() {
    CancellationComponent::OnDestroyed();
    if (_buffModule) _buffModule->OnDiscard();
}

}  // namespace game::battle
