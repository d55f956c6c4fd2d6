#include "ui/viewkit/UICanvasProvisioner.h"

#include "platform/math/Stored.h"
#include "platform/record/Records.h"
#include "platform/template/Template.h"

namespace game::ui {

RECORDS(UICanvasProfile)
static const ComponentType<UICanvasProvisioner> s_provisioner;

void UICanvasProvisioner::OnCreated() {
    const auto canvas = GetComponent<Canvas>();
    const auto scaler = GetComponent<CanvasScaler>();
    if (canvas) canvas->SetKind(_uICanvasProfile->renderMode);
    if (scaler) {
        scaler->SetReferenceResolution(_uICanvasProfile->referenceResolution);
        scaler->SetMatch(_uICanvasProfile->screenMatchMode);
    }
}

}  // namespace game::ui
