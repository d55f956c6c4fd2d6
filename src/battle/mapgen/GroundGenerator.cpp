/*
 * Decides by chance whether a floor gets a ground, picks one from the list and chooses the slot
 * along the floor where it goes. The slot is entered in the terrain and in the installations, from
 * which the shared grounds are then built, so that order must stay.
 */
#include "battle/mapgen/GroundGenerator.h"

#include <algorithm>

#include "battle/mapgen/Environment.h"
#include "battle/mapgen/Parameters.h"
#include "battle/mapgen/Terrain.h"

namespace game::battle {

void GroundGenerator::GenerateGround(BasicParam& context, const GroundList& groundList) {
    const auto& grounds = groundList.Grounds;
    if (grounds.empty()) return;
    auto& environment = context.Environment;
    // Lives to the end of the method and so spans the draw of the slot in SetGround too.
    const auto stream = environment.AutoReleaseRandomType(RandomType::Ground);
    if (environment.GetRandomFloat1() >= context.Parameters.General.GroundProbability) return;

    SetGround(context, grounds[environment.GetRandom(static_cast<int>(grounds.size()))]);
    // Get creates the shared entry on its first call; the result isn't needed here.
    for (const auto& installation : context.Installations.EnumerateGround())
        context.Parameters.Share.Ground.Get(context, installation);
}

void GroundGenerator::SetGround(BasicParam& context, const std::shared_ptr<const Ground>& ground) {
    const auto& terrainParam = context.Terrain.TerrainParam();
    const int slots = context.Terrain.GroundSize();
    if (slots <= 0) return;
    // Rounded up, so a partly covered slot counts as taken: an end area of 10 rows with slots of 8
    // takes 2.
    const int endSlots = Maths::CeilToInt(static_cast<float>(terrainParam.EndAreaSize.y) /
                                          static_cast<float>(terrainParam.GroundLength));
    int min = ground->OverrideForbiddenStartCount;
    int max = slots - ground->OverrideForbiddenEndCount - endSlots;
    // A fixed rate overrides the forbidden counts. With 8 usable slots, 0.5 gives slot 4, and 1
    // gives 8, which is held to 7.
    if (const float fixedRate = context.Parameters.General.GroundFixedPositionRate; fixedRate > 0) {
        const int usable = std::max(slots - endSlots, 1);
        const int index = Maths::FloorToInt(std::min(fixedRate, 1.0f) * static_cast<float>(usable));
        min = max = std::min(index, usable - 1);
    } else if (min >= max) {
        return;
    }

    const int index = context.Environment.GetRandom(min, max);
    context.Terrain.TryAddGround(*ground, context.Terrain.GroundIndexToGridPositionY(index));
    context.Installations.AddGround(ground, index);
}

}  // namespace game::battle
