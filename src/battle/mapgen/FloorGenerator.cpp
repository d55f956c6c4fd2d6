/*
 * Turns a request and master rows into a floor design by running a fixed list of steps over one
 * shared context. SetupParam resolves and checks the rows, stores the result and seeds the random
 * streams. Run then hands each step the same terrain, installations, environment and parameters,
 * so what one step writes is what the next one reads. SetupParam has to succeed before a step can
 * run, and Initialize has to come before it when the last floor is still in use elsewhere.
 */
#include "battle/mapgen/FloorGenerator.h"

#include "battle/mapgen/EnemyGenerator.h"
#include "battle/mapgen/FieldObjectGenerator.h"
#include "battle/mapgen/FloorCheck.h"
#include "battle/mapgen/GimmickGenerator.h"
#include "battle/mapgen/GroundGenerator.h"
#include "battle/mapgen/RouteGenerator.h"
#include "battle/mapgen/WallGenerator.h"
#include "data/mapgen/MapGenerateConfig.h"
#include "data/mapgen/MapResource.h"
#include "platform/log/Log.h"

namespace game::battle {

namespace {

using Resource = data::MapResource;

// Later steps keep clear of what earlier ones have put there.
constexpr FloorGenerator::Step c_steps[] = {
    [](BasicParam& context, const Resource&) {
        // Begin clears the installations but not the terrain, so this creation has to come before
        // the steps that read or flag cells.
        context.Terrain.Create(context.Parameters.Config.Terrain, context.Parameters.MapSize().y);
    },
    [](BasicParam& context, const Resource& resource) {
        GroundGenerator::GenerateGround(context, resource.GroundList());
    },
    [](BasicParam& context, const Resource&) { RouteGenerator::GenerateRoute(context); },
    [](BasicParam& context, const Resource& resource) {
        RateBasedWallGenerator::GenerateWall(context, resource.WallList());
    },
    [](BasicParam& context, const Resource&) { GimmickGenerator::GenerateGimmickSpecial(context); },
    [](BasicParam& context, const Resource&) { EnemyGenerator::GenerateEnemy(context); },
    [](BasicParam& context, const Resource&) { GimmickGenerator::GenerateGimmickNormal(context); },
    [](BasicParam& context, const Resource& resource) {
        CoinGenerator::GenerateCoin(context, resource.GetFieldObjectList(FieldObjectType::Coin));
    },
    [](BasicParam& context, const Resource&) { BreakableGenerator::GenerateBreakable(context); },
    [](BasicParam& context, const Resource& resource) {
        RateBasedRoadGenerator::GenerateRoad(context, resource.RoadsList());
    },
    [](BasicParam& context, const Resource& resource) {
        DecorationGenerator::GenerateDecoration(context,
                                                resource.GetFieldObjectList(FieldObjectType::Decoration));
    },
    [](BasicParam& context, const Resource& resource) {
        LocalDecorationGenerator::GenerateLocatorDecoration(
            context, resource.GetFieldObjectList(FieldObjectType::LocatorDecoration));
    }};

}  // namespace

// The master may be null here, but SetMaster must then supply one before SetupParam looks up rows.
FloorGenerator::FloorGenerator(std::shared_ptr<const IMapMaster> master) : _master(std::move(master)) {
    Initialize();
}

// New objects replace the old ones instead of clearing them. Begin empties the installations in
// place, so without this call a design handed out earlier would lose its contents when the next
// floor starts.
void FloorGenerator::Initialize() {
    _terrain = std::make_shared<battle::Terrain>();
    _installations = std::make_shared<battle::Installations>();
}

// Merges the rows in the order of the request, then lays the overrides on top one after another,
// and the request's coin items last. The list of ids must not be empty, because the error text
// reads the first row; SetupParam sees to that.
std::shared_ptr<const Resource> FloorGenerator::ResolveMapResource(const battle::GenerateParam& param) const {
    std::vector<const Resource*> rows;
    for (const auto& id : param.MapResourceIds) {
        const auto* row = _master->FindMapResource(id);
        // A missing row and an empty one count as the same error, and the first such id ends the
        // search.
        if (!row || row->IsEmpty()) throw MapGenerateException("There is no MapResource \"" + id + "\"");
        rows.push_back(row);
    }
    try {
        auto resource = *Resource::Merge(rows);
        for (const auto& id : param.OverrideMapResourceUniqueIds)
            resource = Resource::Override(std::move(resource), _master->FindOverrideMapResource(id));
        return std::make_shared<const Resource>(
            Resource::OverrideCoin(std::move(resource), param.GeneralParam.ItemParams));
    } catch (const FormatException& error) {
        throw MapGenerateException("MapResource \"" + rows.front()->Id + "\": " + error.Message(),
                                   std::current_exception());
    }
}

bool FloorGenerator::SetupParam(battle::GenerateParam param,
                                std::optional<mapgen::DecorateParam> decorateParam) {
    // The checks work on local values, so a refusal by them leaves the earlier set-up as it was.
    // Nothing may be stored in a member before CheckFloor has returned.
    if (param.MapResourceIds.empty()) return false;
    const auto* config = _master->FindConfig(param.ConfigId);
    if (!config || config->IsEmpty()) return false;
    auto mapResource = ResolveMapResource(param);
    CheckFloor(*config, *mapResource, param.GeneralParam);

    // From here on the request has to be read through _generateParam, since param has been moved
    // from.
    _generateParam = std::move(param);
    _mapResource = std::move(mapResource);
    // The fallback is built even when the caller passes a decoration, so _mapResource must already
    // be set at this point.
    _decorateParam = decorateParam.value_or(mapgen::DecorateParam{
        Decorate::Ground(_mapResource->BossMapGroundName), Decorate::Wall(_mapResource->BossMapWallName)});
    // This is a reference into the stored request, so Normalize changes what GenerateParam()
    // returns too. It runs first so that the seeds, the wisdom average and the parameters are all
    // taken from normalized values.
    auto& general = _generateParam.GeneralParam;
    general.Normalize(config->Terrain);
    _environment.SetupRandomSeeds(general.Seed);

    const auto& hideParameter = _generateParam.HideParameter;
    const int wisdom =
        CalcMapEnemyWisdomAverage(general.EnemyGroups, _generateParam.EnemyMultiplierStatus, *_master);
    _parameters = battle::Parameters{
        .Config = {config->Terrain, config->FieldObject, config->Enemy, config->Gimmick,
                   MGLocatorParam{_mapResource->LocatorCount_Out, _mapResource->LocatorCount_OutCorner_Start,
                                  _mapResource->LocatorCount_OutCorner_End},
                   HideLotInfo(hideParameter ? &*hideParameter : nullptr, wisdom,
                               HideConditionFactory(_master))},
        .General = general};
    return true;
}

void FloorGenerator::Begin() {
    _installations->Clear();
    _environment.Clear();
}

// Another algorithm gives an empty span, not an error: Generate then still runs Begin and End,
// with no step between them.
std::span<const FloorGenerator::Step> FloorGenerator::Steps() const {
    const auto type = _generateParam.GeneralParam.AlgorithmType;
    if (type == EnumAlgorithmType::Default) return c_steps;
    Log::Warning("MapGenerate:AlgorithmType:Disable" + EnumText(type));
    return {};
}

// Reads _parameters without a test, so a successful SetupParam must come first. The original
// exception is kept as the cause of the new one.
void FloorGenerator::Run(Step step) {
    BasicParam context{*_terrain, *_installations, _environment, *_parameters};
    try {
        step(context, *_mapResource);
    } catch (const Exception& error) {
        throw MapGenerateException("The floor of configuration \"" + _generateParam.ConfigId +
                                       "\" can't be generated: " + error.Message(),
                                   std::current_exception());
    }
}

void FloorGenerator::End() {
    // In these two battle types the end position is the middle of the end area, replacing one that
    // the game clear item may have set. With a map width of 10, an end area 8 rows deep and an
    // offset of 2, it is (5, 8 * 0.5 + 2) = (5, 6).
    const auto type = _generateParam.InGameType;
    if (type != EnumInGameType::FriendBattle && type != EnumInGameType::DuelBattle) return;
    const auto& terrain = _terrain->TerrainParam();
    _terrain->SetEndPosition(
        {static_cast<float>(_parameters->MapSize().x) * 0.5f,
         static_cast<float>(terrain.EndAreaSize.y) * 0.5f + static_cast<float>(terrain.EndAreaOffset.y)});
}

void FloorGenerator::Generate() {
    Begin();
    // A step that throws ends the loop, so End isn't called and the earlier steps' installations
    // stay until the next Begin.
    for (const auto step : Steps()) Run(step);
    End();
}

bool FloorGenerator::TryGetBossWallPositionAndSize(Vector3& outPosition, Vector3& outSize) const {
    constexpr float c_wallOffsetY = -0.5f;
    outPosition = outSize = {};
    if (!_parameters) return false;
    const auto& param = _parameters->Config.Terrain;
    const Vector2 size = Vector2Int(param.EndAreaSize), offset = Vector2Int(param.EndAreaOffset);
    // The wall is centred on the end area and stands half a row before its far edge. An area of 6
    // by 8 at offset (2, 1) gives the map position (3 + 2, 8 + 1 - 0.5) = (5, 8.5).
    outPosition = _terrain->MapPositionToWorld({size.x * 0.5f + offset.x, size.y + offset.y + c_wallOffsetY});
    // The width is that of the whole map, not of the end area.
    outSize = Vector3::Scale(_terrain->TerrainScale(), {static_cast<float>(param.MapWidth), 1, 0.5f});
    return true;
}

}  // namespace game::battle
