#include "ui/widgets/CommonBGPresenter.h"

#include "platform/template/Template.h"
#include "platform/ui/Rectangle.h"
#include "ui/common/CommonBGView.h"
#include "ui/viewkit/RZUICanvas.h"

namespace game::ui {

static const ComponentType<CommonBGPresenter> s_presenter;

AutoReleaseHandle CommonBGPresenter::ShowTopMostBackground(Ptr<SceneObject> parent,
                                                           Ptr<IBGViewDelegate> bgViewDelegate) {
    Ptr<SceneObject> ownParent;
    if (!parent) {
        parent = ownParent = SceneObject::Create("backgdound", _systemCanvas->GetSceneObject());
        RectangleOf(*ownParent)->Stretch();
    }
    const auto request = std::make_shared<Request>(Request{parent, std::move(bgViewDelegate)});
    _handlers.push_back(request);
    return OnRelease([self = Ptr<CommonBGPresenter>(this), request, ownParent] {
        if (ownParent) Destroy(ownParent);
        if (self) self->Return(request);
    });
}

void CommonBGPresenter::Return(const RequestRef& request) {
    std::erase(_handlers, request);
    if (!_handlers.empty()) {
        _handlers.back()->isHandled = false;
    } else if (_view) {
        _view->SetDelegate(request->bgViewDelegate);
        _isLeaving = true;
    }
}

void CommonBGPresenter::OnUpdate() {
    if (_handlers.empty()) {
        if (std::exchange(_isLeaving, false) && _view) _view->Exit();
        return;
    }
    const auto newest = _handlers.back();
    if (newest->isHandled && _view) return;
    if (!_view) _view = _factory->Create();
    _view->SetParent(newest->parent ? newest->parent : _systemCanvas->GetSceneObject());
    _view->GetSceneObject()->SetAsLastSibling();
    _view->Enter();
    _isLeaving = false;
    newest->isHandled = true;
}

}  // namespace game::ui
