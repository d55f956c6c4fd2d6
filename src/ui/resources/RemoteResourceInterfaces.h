#pragma once

#include <string>
#include <vector>

#include "framework/settings/GameEnums.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace platform {
class SceneObject;
class Sprite;
}  // namespace platform

namespace game::data {
struct Character;
struct CharacterVariant;
struct Diorama;
struct Ornament;
struct OrnamentVariant;
}  // namespace game::data

// What the world map, battles, dioramas and the picture book show. A load comes first; the getters answer at
// once, with none for what isn't loaded.
namespace game::ui {

struct CameraAnimationInfoList;

struct IWorldMapResourceSource {
    virtual ~IWorldMapResourceSource() = default;
    virtual Task<> Load(CancellationToken token) = 0;
    virtual Ptr<SceneObject> GetSearchQuestPrefab(bool isSearchQuest, EnumElementType element) const = 0;
    virtual Ptr<SceneObject> GetQuestDiscovererController() const = 0;
    virtual Ptr<SceneObject> GetOrnamentAnimator() const = 0;
    virtual Ptr<SceneObject> GetSearchDungeonViewPrefab() const = 0;
    virtual Ptr<SceneObject> GetFreeQuestPinPrefab() const = 0;
    virtual Ptr<SceneObject> GetShipRes(EnumElementType element) const = 0;
};

struct IGameResourceSource {
    virtual ~IGameResourceSource() = default;
    virtual Ptr<SceneObject> GetMovePointFlag00Prefab() const = 0;
    virtual Ptr<Sprite> GetCharacterIconRank(int rank) const = 0;
};

struct IDioramaResourceSource {
    virtual ~IDioramaResourceSource() = default;
    virtual Ptr<SceneObject> GetChrMovePrefab() const = 0;
    virtual Ptr<SceneObject> GetDioramaPrefab(const std::string& name) const = 0;
    // These two throw when they are missing.
    virtual Ptr<SceneObject> GetDioramaBasePrefab(EnumElementType element) const = 0;
    virtual Ptr<SceneObject> GetDioramaCmnBasePrefab() const = 0;
};

struct IBattleResourceSource {
    virtual ~IBattleResourceSource() = default;
    virtual bool IsBattleLoadFinished() const = 0;
    virtual bool ValidateBattleResource() const = 0;  // false when something is missing; reports what
    // Replaces the set of the battle before.
    virtual Task<> Load(std::vector<data::CharacterVariant> leaderCharacters,
                        std::vector<std::string> leaderDioramaNames,
                        std::vector<data::CharacterVariant> characters,
                        std::vector<data::OrnamentVariant> ornamentVariants) = 0;
    virtual void Unload() = 0;

    virtual Ptr<SceneObject> GetBattleCameraPrefab() const = 0;
    virtual Ptr<CameraAnimationInfoList> GetCameraAnimationListSetting() const = 0;
    virtual Ptr<SceneObject> GetSkillRangePointPrefab() const = 0;
    virtual Ptr<SceneObject> GetSkillRangeRing00Prefab() const = 0;
    virtual Ptr<SceneObject> GetSkillRangeRing01Prefab() const = 0;
    virtual Ptr<SceneObject> GetSkillRangeRectangle00Prefab() const = 0;
    virtual Ptr<SceneObject> GetSkillRangeRectangle01Prefab() const = 0;
    virtual Ptr<SceneObject> GetSkillRangeFan00Prefab() const = 0;
    virtual Ptr<SceneObject> GetSpecialSkillCutInPrefab() const = 0;
    virtual Ptr<Sprite> GetCharacterIcon(const std::string& iconName) const = 0;
    virtual Ptr<SceneObject> GetCharacterModel(const std::string& modelName) const = 0;
    virtual Ptr<SceneObject> GetDioramaPrefab(const std::string& name) const = 0;  // of a leader
};

struct IPictureBookResourceSource {
    virtual ~IPictureBookResourceSource() = default;
    // Rows may be missing; without a diorama nothing is loaded.
    virtual Task<> LoadVignette(const data::Diorama* diorama, std::vector<const data::Character*> characters,
                                std::vector<const data::Ornament*> ornaments, CancellationToken token) = 0;
    virtual Task<> LoadIcons(CancellationToken token) = 0;
};

}  // namespace game::ui
