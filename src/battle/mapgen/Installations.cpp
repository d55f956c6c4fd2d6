/*
 * Keeps what was placed on a floor and derives counts from it. Field objects are counted by cell,
 * since one entry can stand for a whole block of copies, and a cell without a setting of its own
 * counts as an ordinary copy.
 */
#include "battle/mapgen/Installations.h"

#include <algorithm>

namespace game::battle {

bool InstallationFieldObject::IsInvalid() const {
    // One cell without a setting is enough to make the object valid. An object with no cells
    // counts as invalid.
    return std::all_of(IndividualSettings.begin(), IndividualSettings.end(),
                       [](const auto& setting) { return setting && setting->IsInvalid; });
}

int InstallationFieldObject::AcquisitionCount() const {
    int count = 0;
    for (const auto& setting : IndividualSettings) {
        // Four cells, of which one is invalid, one has a count of 3 and two have no setting, give
        // 0 + 3 + 1 + 1 = 5.
        if (!setting)
            ++count;
        else if (!setting->IsInvalid)
            count += setting->AcquisitionCount;
    }
    return count;
}

void Installations::Clear() { *this = {}; }

void Installations::AddWall(std::shared_ptr<const Wall> wall, Vector2Int position) {
    _walls.push_back({static_cast<int>(_walls.size()) + 1, std::move(wall), position});
}

void Installations::AddFieldObject(InstallationFieldObject fieldObject) {
    // Missing settings become null and surplus ones are cut off, so a cell's index fits the list.
    fieldObject.IndividualSettings.resize(fieldObject.CellCount());
    _fieldObjects.push_back(std::move(fieldObject));
}

int Installations::GetEnemyCount() const {
    size_t count = 0;
    for (const auto& enemy : _enemies) count += enemy.Spawns.size();
    for (const auto& gimmick : _gimmicks) {
        if (gimmick.SpawnEnemy) count += gimmick.SpawnEnemy->Enemy.Spawns.size();
    }
    return static_cast<int>(count);
}

int Installations::GetFieldBreakableCount() const {
    int count = 0;
    for (const auto& object : _fieldObjects) {
        if (object.FieldObject->Type == FieldObjectType::Breakable) count += object.CellCount();
    }
    return count;
}

int Installations::GetCoinAcquisitionCount() const {
    int count = 0;
    for (const auto& object : _fieldObjects) {
        if (object.FieldObject->Type == FieldObjectType::Coin) count += object.AcquisitionCount();
    }
    return count;
}

}  // namespace game::battle
