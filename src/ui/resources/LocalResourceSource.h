#pragma once

#include "platform/content/DataAsset.h"
#include "platform/object/Implements.h"
#include "ui/resources/AssetTable.h"
#include "ui/resources/IGlobalBattleResourceSource.h"
#include "ui/resources/IGlobalResourceSource.h"

namespace game::ui {

// Layouts that screens make again and again, loaded once for the whole run of the program.
class LocalResourceSource final : public Object,
                                  public Implements<IGlobalResourceSource, IGlobalBattleResourceSource> {
public:
    Task<> LoadForTitle(CancellationToken token) override;
    Task<> Load(CancellationToken token) override;

    template <class T>
    Ptr<T> GetResource(std::string_view address) const {
        return _assetReferences.Get<T>(address);
    }
    // Only screens, data and things of the world; anything else is left alone.
    Task<> LoadResource(const Type& type, std::string address, CancellationToken token);

    Ptr<ElementColorTable> GetElementColorTable() const override;
    Ptr<SceneObject> GetUICacheMonitor() const override;
    Ptr<SceneObject> GetUICommonFooter() const override;
    Ptr<SceneObject> GetUICommonHeader() const override;
    Ptr<SceneObject> GetUIArkInformation() const override;
    Ptr<SceneObject> GetUIDungeonView() const override;
    Ptr<SceneObject> GetUIEventView() const override;
    Ptr<SceneObject> GetUIShareDungeonView() const override;
    Ptr<SceneObject> GetUIHomeContents() const override;
    Ptr<SceneObject> GetUISurveyPlan() const override;
    Ptr<SceneObject> GetUIRaidSurveyPlan() const override;
    Ptr<SceneObject> GetUITrainingDrag() const override;
    Ptr<SceneObject> GetUIRankupDrag() const override;
    Ptr<SceneObject> GetUICmnBtnBack() const override;
    Ptr<SceneObject> GetUISplash() const override;
    Ptr<SceneObject> GetUIAttention() const override;
    Ptr<SceneObject> GetUILandmarkLimitView() const override;

    Ptr<SceneObject> GetUIBattleUILayoutBattle() const override;
    Ptr<SceneObject> GetUIBattleUILayoutTeamStatus() const override;
    Ptr<SceneObject> GetUIBattleAnnounceUILayoutAnnounceStart() const override;
    Ptr<SceneObject> GetUIBattleUILayoutDamageNumParent() const override;
    Ptr<SceneObject> GetUIBattleUILayoutDamageNum() const override;
    Ptr<SceneObject> GetUIBattleUILayoutVarCriticalNum() const override;
    Ptr<SceneObject> GetUIBattleAnnounceUILayoutCutIn() const override;
    Ptr<SceneObject> GetUIBattleUILayoutRaid() const override;
    Ptr<SceneObject> GetUIBattleUILayoutFriendBattle() const override;
    Ptr<SceneObject> GetUIBattleUILayoutGameStartAnimation() const override;
    Ptr<SceneObject> GetUIResultUILayoutResult() const override;
    Ptr<SceneObject> GetUIBattleUILayoutInGameCloud() const override;

private:
    AssetTable _assetReferences;
};

}  // namespace game::ui
