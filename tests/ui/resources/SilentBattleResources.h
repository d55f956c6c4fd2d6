#pragma once

#include "platform/object/Implements.h"
#include "ui/resources/RemoteResourceInterfaces.h"

namespace game::ui {

// What battles load: there, and nothing of it is seen.
struct SilentBattleResources : Implements<IBattleResourceSource> {
    bool IsBattleLoadFinished() const override { return true; }
    bool ValidateBattleResource() const override { return true; }
    Task<> Load(std::vector<data::CharacterVariant>, std::vector<std::string>,
                std::vector<data::CharacterVariant>, std::vector<data::OrnamentVariant>) override {
        return {};
    }
    void Unload() override {}
    Ptr<SceneObject> GetBattleCameraPrefab() const override { return nullptr; }
    Ptr<CameraAnimationInfoList> GetCameraAnimationListSetting() const override { return nullptr; }
    Ptr<SceneObject> GetSkillRangePointPrefab() const override { return nullptr; }
    Ptr<SceneObject> GetSkillRangeRing00Prefab() const override { return nullptr; }
    Ptr<SceneObject> GetSkillRangeRing01Prefab() const override { return nullptr; }
    Ptr<SceneObject> GetSkillRangeRectangle00Prefab() const override { return nullptr; }
    Ptr<SceneObject> GetSkillRangeRectangle01Prefab() const override { return nullptr; }
    Ptr<SceneObject> GetSkillRangeFan00Prefab() const override { return nullptr; }
    Ptr<SceneObject> GetSpecialSkillCutInPrefab() const override { return nullptr; }
    Ptr<Sprite> GetCharacterIcon(const std::string&) const override { return nullptr; }
    Ptr<SceneObject> GetCharacterModel(const std::string&) const override { return nullptr; }
    Ptr<SceneObject> GetDioramaPrefab(const std::string&) const override { return nullptr; }
};

}  // namespace game::ui
