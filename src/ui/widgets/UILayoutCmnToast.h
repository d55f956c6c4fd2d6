#pragma once

#include "platform/scene/Component.h"
#include "platform/template/Serialized.h"
#include "ui/viewkit/GlobalUIPresenters.h"

namespace game::ui {

class RZViewTransitionTimeLineSchema;

// A short notice over everything. Its timeline brings it in and takes it away.
class UILayoutCmnToast final : public Component, public Implements<ICmnToastPresenter> {
public:
    static Task<Ptr<UILayoutCmnToast>> Create(Ptr<SceneObject> parent);
    void Setup() { GetSceneObject()->SetActive(false); }

    void Show() override;
    void ToLastSibling() override;
    void Dispose() override;

private:
    Serialized<RZViewTransitionTimeLineSchema> _timeLineSchema{"timeLineSchema"};
};

}  // namespace game::ui
