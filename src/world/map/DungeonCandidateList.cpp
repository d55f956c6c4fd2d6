/*
 * Turns a cloud index into the selected position, lists the cloud positions as plain number
 * triples and drops the texture references at the end.
 */
#include "world/map/DungeonCandidateList.h"

namespace game::world {

void DungeonCandidateList::SelectCloud(int index) {
    const auto* cloud = GetCloudPosition(index);
    CloudPos = cloud ? std::optional(cloud->Position) : std::nullopt;
}

std::vector<std::vector<float>> DungeonCandidateList::GetCloudPositionList() const {
    std::vector<std::vector<float>> positions;
    for (const auto& cloud : _cloudList)
        positions.push_back({cloud.Position.x, cloud.Position.y, cloud.Position.z});
    if (positions.empty()) positions.push_back({0, 0, 0});
    return positions;
}

void DungeonCandidateList::Dispose() {
    // The entries stay, so indices and positions can still be looked up afterwards; only the
    // pictures go.
    for (auto& dungeon : _list) dungeon.Capture = nullptr;
    for (auto& cloud : _cloudList) cloud.Capture = nullptr;
    ResultCaptureTexture2D = nullptr;
    _resultCaptureTexture2DForShare = nullptr;
}

}  // namespace game::world
