#pragma once

#include "battle/ai/AutoMode.h"
#include "battle/field/HideObject.h"
#include "battle/parties/CharacterGroup.h"
#include "platform/container/Inject.h"

namespace game::battle {

// The living members of the player's party must be wise enough on average.
class HideStatusChecker final : public Object, public Implements<IHideStatusChecker> {
public:
    HideStatus CheckHideStatus(const HideValueObject& hideValueObject) override;

private:
    Inject<IPartyCollection> _groupCollection{Optional};
};

// Discovers what the party's leader comes near to. Auto mode gets from it where something could be found.
class HideDiscoverProcessor final : public Object, public Implements<IAutoModeTargetCollection> {
public:
    HideDiscoverProcessor(Ptr<IPartyCollection> groupCollection,
                          std::vector<Ptr<IHideObjectCollection>> hideObjectCollections)
        : _groupCollection(std::move(groupCollection)),
          _hideObjectCollections(std::move(hideObjectCollections)) {}

    void UpdateScene();  // once a frame, while the battle runs
    void SearchAutoModeTargets(std::vector<Ptr<ITarget>>& targets, AutoModeFlag flags) override;

private:
    void RemoveDiscovered() const;

    Ptr<IPartyCollection> _groupCollection;
    std::vector<Ptr<IHideObjectCollection>> _hideObjectCollections;
    std::vector<Ptr<IHideObjectController>> _hideObjects;  // of this frame
};

}  // namespace game::battle
