#pragma once

#include "ui/viewkit/GameUIManager.h"

namespace game::assets {
struct IBannerSource;
}
namespace game::ui {
class RZUICanvas;
struct IUIBlur;
}  // namespace game::ui

namespace game::scenes {

// Makes the game's dialogs and its toast. Each scene that queues it for injection lends it its own canvases.
class MainGameUIManager final : public ui::GameUIManager {
public:
    using Callback = ui::DialogBase::Callback;
    using Flags = ui::CreateDialogFlag;
    using DialogTemplate = assets::ResourceContentRef<SceneObject>;

    Task<Ptr<ui::ICmnToastPresenter>> CreateCmnToast() override;

    Ptr<ui::DialogBase> CreateAndOpenDialog(const data::UIDialogModel& model, Callback callback, Flags flags,
                                            Ptr<SceneObject> parent) override;
    Ptr<ui::DialogBase> CreateAndOpenErrorDialog(const data::UIDialogModel& model, Callback callback,
                                                 Flags flags, Ptr<SceneObject> parent) override;
    Ptr<ui::DialogBase> CreateAndOpenTutorialTipsDialog(const data::UITutorialTipsDialogModel& model,
                                                        Callback callback, Flags flags,
                                                        Ptr<SceneObject> parent) override;
    Ptr<ui::DialogBase> CreateAndOpenTutorialTipsLSizeDialog(const data::UITutorialTipsDialogModel& model,
                                                             Callback callback, Flags flags,
                                                             Ptr<SceneObject> parent) override;

    // The same with templates of the caller.
    Ptr<ui::DialogBase> CreateAndOpenDialogWithResourceContent(const DialogTemplate& content,
                                                               const data::UIDialogModel& model,
                                                               Callback callback, Flags flags,
                                                               Ptr<SceneObject> parent);
    Ptr<ui::DialogBase> CreateAndOpenTutorialTipsDialogWithResourceContent(
        const DialogTemplate& content, const data::UITutorialTipsDialogModel& model, Callback callback,
        Flags flags, Ptr<SceneObject> parent);

private:
    template <class Dialog, class SetUp>
    Ptr<ui::DialogBase> Open(const DialogTemplate& content, Callback callback, Flags flags,
                             Ptr<SceneObject> parent, SetUp setUp);

    Inject<ui::RZUICanvas> _systemCanvas{"SystemCanvas", Optional};
    Inject<ui::IUIBlur> _uiBlur{Optional};
    Inject<ui::IUILayerRoot> _uiLayerRoot{Optional};
    Inject<ui::ITapGuard> _tapGuard{Optional};
    Inject<assets::IBannerSource> _bannerSource{Optional};
};

}  // namespace game::scenes
