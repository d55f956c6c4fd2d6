#pragma once

#include <vector>

#include "battle/mapgen/MapGenTypes.h"

namespace game::battle {

class IDynamicMaster;
class IMapMaster;
class Terrain;
struct InstallationGimmick;

// Gives the gimmicks of a floor master rows of their own, and tells the event scripts what stands where: in
// the event parameters "Generate", under keys that begin with the gimmick's type and running id.
class DynamicMasterCreator {
public:
    DynamicMasterCreator(const Terrain& terrain, const IMapMaster& master, IDynamicMaster& dynamicMaster)
        : _terrain(terrain), _master(master), _dynamicMaster(dynamicMaster) {}

    // Takes away the rows of the last floor first.
    void CreateDynamicMasterData(const std::vector<InstallationGimmick>& gimmicks) const;

private:
    void AddGimmickRow(const InstallationGimmick& installation) const;

    const Terrain& _terrain;
    const IMapMaster& _master;
    IDynamicMaster& _dynamicMaster;
};

}  // namespace game::battle
