#include "ui/viewkit/UICanvasProvisioner.h"

#include "platform/content/DataAsset.h"
#include "platform/math/Stored.h"
#include "platform/record/Records.h"
#include "platform/template/Template.h"

namespace game::ui {

RECORDS(UICanvasProfile)
static const DataAssetKind<UICanvasProfile> s_profile;
static const ComponentType<UICanvasProvisioner> s_provisioner;

void UICanvasProvisioner::OnCreated() {
    if (_uICanvasProfile->empty()) return;
    const auto asset = ReadAsset(Value(_uICanvasProfile.Get()), TypeOf<UICanvasProfile>());
    if (const auto profile = Cast<UICanvasProfile>(asset)) Provision(*profile);
}

void UICanvasProvisioner::Provision(const UICanvasProfile& profile) {
    const auto canvas = GetComponent<Canvas>();
    if (canvas) canvas->SetKind(profile.renderMode);
    if (const auto scaler = GetComponent<CanvasScaler>()) {
        scaler->SetEnabled(profile.scaleMode == CanvasScaleMode::ScaleWithScreenSize);
        scaler->SetReferenceResolution(profile.referenceResolution);
        scaler->SetMatch(profile.screenMatchMode);
    }
}

}  // namespace game::ui
