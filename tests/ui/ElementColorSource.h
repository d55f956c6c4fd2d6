#pragma once

#include "platform/content/Catalogs.h"
#include "platform/object/Implements.h"
#include "ui/common/ElementColors.h"
#include "ui/resources/IGlobalResourceSource.h"

namespace game::ui {

// Has nothing but the colours of the elements.
class ElementColorSource final : public Object, public Implements<IGlobalResourceSource> {
public:
    Ref<ElementColorTable> table = Ref<ElementColorTable>::Share(
        Cast<ElementColorTable>(LoadContent("Data/ElementColorTable", TypeOf<ElementColorTable>())));

    Task<> LoadForTitle(CancellationToken) override { co_return; }
    Task<> Load(CancellationToken) override { co_return; }
    Ptr<ElementColorTable> GetElementColorTable() const override { return table; }
    Ptr<SceneObject> GetUICacheMonitor() const override { return nullptr; }
    Ptr<SceneObject> GetUICommonFooter() const override { return nullptr; }
    Ptr<SceneObject> GetUICommonHeader() const override { return nullptr; }
    Ptr<SceneObject> GetUIArkInformation() const override { return nullptr; }
    Ptr<SceneObject> GetUIDungeonView() const override { return nullptr; }
    Ptr<SceneObject> GetUIEventView() const override { return nullptr; }
    Ptr<SceneObject> GetUIShareDungeonView() const override { return nullptr; }
    Ptr<SceneObject> GetUIHomeContents() const override { return nullptr; }
    Ptr<SceneObject> GetUISurveyPlan() const override { return nullptr; }
    Ptr<SceneObject> GetUIRaidSurveyPlan() const override { return nullptr; }
    Ptr<SceneObject> GetUITrainingDrag() const override { return nullptr; }
    Ptr<SceneObject> GetUIRankupDrag() const override { return nullptr; }
    Ptr<SceneObject> GetUICmnBtnBack() const override { return nullptr; }
    Ptr<SceneObject> GetUISplash() const override { return nullptr; }
    Ptr<SceneObject> GetUIAttention() const override { return nullptr; }
    Ptr<SceneObject> GetUILandmarkLimitView() const override { return nullptr; }
};

}  // namespace game::ui
