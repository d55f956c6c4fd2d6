/*
 * Chooses how a modal is shown by the style set on the arriving controller, and returns an object
 * on which the caller still has to call Present.
 */
#include "ui/viewkit/RZUIPresentationController.h"

#include "ui/viewkit/RZOverFullScreen.h"

namespace game::ui {

Ref<RZUIPresentationController> MakePresentationController(Ptr<RZUIViewController> presented,
                                                           Ref<RZUIViewController> presenting) {
    switch (presenting->PresentationStyle) {
        case RZUIModalPresentationStyle::Popover:
            return New<RZUIPopOverPresentationController>(presented, presenting);
        case RZUIModalPresentationStyle::Custom:
            // The custom style needs a PresentationDelegate set beforehand.
            return presenting->PresentationDelegate->GetModalPresentationController(presented, presenting);
        default:
            return New<RZUIOverFullScreenPresentationController>(presented, presenting);
    }
}

}  // namespace game::ui
