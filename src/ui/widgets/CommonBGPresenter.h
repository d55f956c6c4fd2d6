#pragma once

#include <memory>

#include "framework/Platform.h"
#include "platform/container/Factory.h"
#include "platform/container/Inject.h"
#include "platform/scene/Component.h"
#include "ui/widgets/TopBackground.h"

namespace game::ui {

class CommonBGView;
class RZUICanvas;

// Owns the one background and moves it behind the newest modal that wants it.
class CommonBGPresenter final : public Component, public Implements<ITopBGPresenter> {
public:
    AutoReleaseHandle ShowTopMostBackground(Ptr<SceneObject> parent = nullptr,
                                            Ptr<IBGViewDelegate> bgViewDelegate = nullptr) override;

protected:
    void OnUpdate() override;

private:
    struct Request {
        Ptr<SceneObject> parent;
        Ptr<IBGViewDelegate> bgViewDelegate;
        bool isHandled = false;  // the background is there
    };
    using RequestRef = std::shared_ptr<Request>;
    void Return(const RequestRef& request);

    Inject<IFactory<CommonBGView>> _factory;
    Inject<RZUICanvas> _systemCanvas;
    std::vector<RequestRef> _handlers;  // the newest last
    Ptr<CommonBGView> _view;
    bool _isLeaving = false;
};

}  // namespace game::ui
