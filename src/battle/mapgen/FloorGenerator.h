#pragma once

#include <span>

#include "battle/mapgen/Environment.h"
#include "battle/mapgen/GenerateParam.h"
#include "battle/mapgen/IMapMaster.h"
#include "battle/mapgen/Installations.h"
#include "battle/mapgen/Parameters.h"
#include "battle/mapgen/Terrain.h"

namespace game::battle {

// Makes the design of a floor: the same for a seed, its key and the same master rows everywhere. It needs no
// scene.
class FloorGenerator {
public:
    explicit FloorGenerator(std::shared_ptr<const IMapMaster> master = nullptr);

    void SetMaster(std::shared_ptr<const IMapMaster> master) { _master = std::move(master); }

    // Before each floor: the last one stays with whoever holds it.
    void Initialize();
    // False, with nothing changed, when the request names no map resource or no known configuration. Throws
    // MapGenerateException when a row can't be used.
    bool SetupParam(GenerateParam param, std::optional<mapgen::DecorateParam> decorateParam = std::nullopt);
    bool IsSetUp() const { return _parameters.has_value(); }

    // Begin, then every step in order, then End. A step's error names the configuration.
    using Step = void (*)(BasicParam& context, const data::MapResource& mapResource);
    void Begin();
    std::span<const Step> Steps() const;  // none when the floor's algorithm is switched off
    void Run(Step step);
    void End();
    void Generate();  // all of this at once

    const battle::GenerateParam& GenerateParam() const { return _generateParam; }
    const std::optional<battle::Parameters>& Parameters() const { return _parameters; }
    const mapgen::DecorateParam& DecorateParam() const { return _decorateParam; }
    const battle::Environment& Environment() const { return _environment; }
    const std::shared_ptr<battle::Terrain>& Terrain() const { return _terrain; }
    const std::shared_ptr<battle::Installations>& Installations() const { return _installations; }
    const std::shared_ptr<const data::MapResource>& MapResource() const { return _mapResource; }
    GeneratedDesignInfo DesignInfo() const { return {_terrain, _installations, _mapResource}; }

    // Where the wall before the end area stands. False, with zeros, before the first set-up.
    bool TryGetBossWallPositionAndSize(Vector3& outPosition, Vector3& outSize) const;

private:
    std::shared_ptr<const data::MapResource> ResolveMapResource(const battle::GenerateParam& param) const;

    std::shared_ptr<const IMapMaster> _master;
    battle::GenerateParam _generateParam;
    std::optional<battle::Parameters> _parameters;
    battle::Environment _environment;
    std::shared_ptr<battle::Terrain> _terrain;
    std::shared_ptr<battle::Installations> _installations;
    std::shared_ptr<const data::MapResource> _mapResource;
    mapgen::DecorateParam _decorateParam;
};

}  // namespace game::battle
