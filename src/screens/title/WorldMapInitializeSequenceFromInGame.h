#pragma once

#include "framework/Platform.h"
#include "platform/object/Implements.h"
#include "world/map/IInitializeWaiter.h"

namespace game::screens {

// For a map that begins while the game runs: all that the start of the game does is done.
class WorldMapInitializeSequenceFromInGame final : public Object,
                                                   public Implements<world::IInitializeWaiter> {
public:
    WorldMapInitializeSequenceFromInGame() {
        IsFinishLogin = IsFinishAssetLoad = IsFinishMasterDataLoad = true;
        IsFinishWorldInfo = IsFinishTutorialCheck = IsFinishBattleResume = true;
    }
    bool FromTitle() const override { return false; }
};

}  // namespace game::screens
