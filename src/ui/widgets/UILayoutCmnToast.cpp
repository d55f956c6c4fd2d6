#include "ui/widgets/UILayoutCmnToast.h"

#include "platform/template/Template.h"
#include "ui/viewkit/ViewTransition.h"
#include "ui/widgets/Widget.h"

namespace game::ui {

static const Template<UILayoutCmnToast> s_cmnToast{"Prefabs/UI/Common/UI_Layout_CmnToast"};

Task<Ptr<UILayoutCmnToast>> UILayoutCmnToast::Create(Ptr<SceneObject> parent) {
    return CreateWidget<UILayoutCmnToast>(s_cmnToast.Address(), std::move(parent));
}

void UILayoutCmnToast::Show() {
    GetSceneObject()->SetActive(true);
    if (_timeLineSchema) _timeLineSchema->AppearanceTransition(true).Forget();
}
void UILayoutCmnToast::ToLastSibling() {
    if (IsAlive()) GetSceneObject()->SetAsLastSibling();
}
void UILayoutCmnToast::Dispose() {
    if (IsAlive()) Destroy(GetSceneObject());
}

}  // namespace game::ui
