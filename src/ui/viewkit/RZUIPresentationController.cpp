#include "ui/viewkit/RZUIPresentationController.h"

namespace game::ui {

Ref<RZUIPresentationController> MakePresentationController(Ptr<RZUIViewController> presented,
                                                           Ref<RZUIViewController> presenting) {
    return presenting->PresentationDelegate->GetModalPresentationController(presented, presenting);
}

}  // namespace game::ui
