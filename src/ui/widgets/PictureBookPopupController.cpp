/*
 * Creates the popup from its template, ties the character and its shadow to two timeline tracks
 * and switches both objects on and off around the playing.
 */
#include "ui/widgets/PictureBookPopupController.h"

#include "platform/animation/Timeline.h"
#include "platform/template/Template.h"
#include "ui/widgets/Widget.h"

namespace game::ui {

static const Template<PictureBookPopupController> s_popup{"Prefabs/Dioramas/Drm_Chr_Popup"};

Task<Ptr<PictureBookPopupController>> PictureBookPopupController::Create(Ptr<SceneObject> parent,
                                                                         CancellationToken token) {
    const auto object = co_await InstantiateWidget(s_popup.Address(), std::move(parent), std::move(token));
    // Without an instantiated object the caller gets null.
    co_return object ? object->GetComponent<PictureBookPopupController>() : nullptr;
}

void PictureBookPopupController::Bind(Ptr<SceneObject> master, Ptr<SceneObject> shadow) {
    _master = std::move(master);
    _shadow = std::move(shadow);
    _timeline->Bind("ModelTrack", _master);
    _timeline->Bind("ShadowTrack", _shadow);
    // Bind needs a character, as it is used unchecked here; Setup shows it again. The shadow isn't
    // hidden here.
    _master->SetActive(false);
}
void PictureBookPopupController::Setup() {
    if (_master) _master->SetActive(true);
    if (_shadow) _shadow->SetActive(true);
}
void PictureBookPopupController::OnFrameIn() {
    if (OnFrameInAction) OnFrameInAction();
}
void PictureBookPopupController::OnFinished() {
    // Only the shadow goes; the character stays visible.
    if (_shadow) _shadow->SetActive(false);
}
void PictureBookPopupController::Destroy() { platform::Destroy(this); }

}  // namespace game::ui
