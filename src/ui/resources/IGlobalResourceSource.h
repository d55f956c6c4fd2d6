/*
 * Combines the loading of shared interface objects, as tasks to wait for, with getters that answer
 * at once. A getter has no way to wait, so the load has to be finished before its result is used.
 */
#pragma once

#include "framework/Platform.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace platform {
class SceneObject;
}

namespace game::ui {

// Only declared here, so code that reads the colours must include the full type.
struct ElementColorTable;

// What many screens need again and again, loaded once. None where it isn't loaded.
struct IGlobalResourceSource {
    virtual ~IGlobalResourceSource() = default;
    // Two separate tasks, each with its own token. The interface does not tell which getters each
    // one fills, so callers should check for none.
    virtual Task<> LoadForTitle(CancellationToken token) = 0;
    virtual Task<> Load(CancellationToken token) = 0;

    virtual Ptr<ElementColorTable> GetElementColorTable() const = 0;
    virtual Ptr<SceneObject> GetUICacheMonitor() const = 0;
    virtual Ptr<SceneObject> GetUICommonFooter() const = 0;
    virtual Ptr<SceneObject> GetUICommonHeader() const = 0;
    virtual Ptr<SceneObject> GetUIArkInformation() const = 0;
    virtual Ptr<SceneObject> GetUIDungeonView() const = 0;
    virtual Ptr<SceneObject> GetUIEventView() const = 0;
    virtual Ptr<SceneObject> GetUIShareDungeonView() const = 0;
    virtual Ptr<SceneObject> GetUIHomeContents() const = 0;
    virtual Ptr<SceneObject> GetUISurveyPlan() const = 0;
    virtual Ptr<SceneObject> GetUIRaidSurveyPlan() const = 0;
    virtual Ptr<SceneObject> GetUITrainingDrag() const = 0;
    virtual Ptr<SceneObject> GetUIRankupDrag() const = 0;
    virtual Ptr<SceneObject> GetUICmnBtnBack() const = 0;
    virtual Ptr<SceneObject> GetUISplash() const = 0;
    virtual Ptr<SceneObject> GetUIAttention() const = 0;
    virtual Ptr<SceneObject> GetUILandmarkLimitView() const = 0;
};

}  // namespace game::ui
