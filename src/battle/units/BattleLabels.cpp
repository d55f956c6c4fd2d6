/*
 * Collects the battle objects that match given labels into one list of their common base type. The
 * flags choose which kinds are searched, and results are appended in a fixed order: players,
 * enemies, members of enemy groups, field objects. What the list already held stays in front, and
 * duplicates are not removed, so an enemy found both by itself and through its group appears
 * twice.
 */
#include "battle/enemies/EnemyGroupController.h"
#include "battle/field/FieldObjectManager.h"
#include "battle/units/BattleUtility.h"
#include "battle/units/UserCharacter.h"
#include "framework/collections/WorkList.h"

namespace game::battle {

void BattleUtility::GetMatchLabelEnemyGroupList(std::vector<Ptr<EnemyGroupController>>& list,
                                                const data::ObjectLabelParam& labels,
                                                const Ptr<LabeledEnemyGroups>& enemyGroups) {
    // Without groups the list is left as it was.
    if (enemyGroups) enemyGroups->GetGroupMatchLabelList(list, labels);
}

void BattleUtility::GetMatchLabelObjectList(std::vector<Ptr<BaseBattleObjectController>>& list,
                                            EnumerateObjectLabelFlag flags,
                                            const data::ObjectLabelParam& labels,
                                            const Ptr<LabeledPlayers>& players,
                                            const Ptr<LabeledEnemies>& enemies,
                                            const Ptr<LabeledEnemyGroups>& enemyGroups) {
    // The searches fill lists of their own types, which cannot be passed as a list of the base
    // type, so the entries are converted one by one here.
    const auto append = [&](const auto& found) { list.insert(list.end(), found.begin(), found.end()); };
    if (HasAny(flags, EnumerateObjectLabelFlag::Player) && players) {
        const WorkList<Ptr<UserCharacterController>> found;
        players->GetMatchLabelList(*found, labels);
        append(*found);
    }
    if (HasAny(flags, EnumerateObjectLabelFlag::Enemy) && enemies) {
        const WorkList<Ptr<EnemyController>> found;
        enemies->GetMatchLabelList(*found, labels);
        append(*found);
    }
    // No null test as in the other branches, because the function called inside makes it.
    if (HasAny(flags, EnumerateObjectLabelFlag::EnemyGroup)) {
        const WorkList<Ptr<EnemyGroupController>> groups;
        GetMatchLabelEnemyGroupList(*groups, labels, enemyGroups);
        // The labels are matched against the group; its controllers are then taken without testing
        // their own labels.
        for (const auto& group : groups) append(group->GetControllers());
    }
    const auto fieldObjects = FieldObjectManager::Instance();
    // The manager may not exist, in which case field objects are skipped.
    if (HasAny(flags, EnumerateObjectLabelFlag::FieldObject) && fieldObjects) {
        const WorkList<Ptr<FieldObjectController>> found;
        fieldObjects->GetMatchLabelList(*found, labels);
        append(*found);
    }
}

}  // namespace game::battle
