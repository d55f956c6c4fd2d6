/*
 * Turns positions into lists of three numbers for the server, with the clouds' positions in the
 * order in which they were added, so that an index means the same place in both.
 */
#include "world/manager/DungeonCandidateList.h"

namespace game::world {

std::vector<std::vector<float>> DungeonCandidateList::ToPositionList(const std::vector<Vector3>& positions) {
    std::vector<std::vector<float>> list;
    for (const auto& position : positions) list.push_back(data::LtoV3::ToList(position));
    if (list.empty()) list.push_back({0, 0, 0});
    return list;
}

std::vector<std::vector<float>> DungeonCandidateList::GetCloudPositionList() const {
    std::vector<Vector3> positions;
    for (const auto& cloud : _cloudList) positions.push_back(cloud.Position);
    return ToPositionList(positions);
}

}  // namespace game::world
