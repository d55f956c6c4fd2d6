#pragma once

#include "framework/Platform.h"
#include "platform/scene/SceneObject.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace game::ui {

// A copy of the template below the parent, which keeps its assets loaded; none when there is no such
// template, or the parent has gone meanwhile.
Task<Ptr<SceneObject>> InstantiateWidget(std::string address, Ptr<SceneObject> parent,
                                         CancellationToken token = {});

// Makes a widget from its template and sets it up with the arguments; none when the template has no T.
//   return CreateWidget<UILayoutCmnBtnBack>("Prefabs/UI/Common/UI_Layout_CmnBtnBack", parent);
template <class T, class... Args>
Task<Ptr<T>> CreateWidget(std::string address, Ptr<SceneObject> parent, CancellationToken token = {},
                          Args... setupArguments) {
    const auto object = co_await InstantiateWidget(std::move(address), std::move(parent), std::move(token));
    const Ptr<T> widget = object ? object->template GetComponentInChildren<T>(true) : nullptr;
    if constexpr (requires { widget->Setup(setupArguments...); }) {
        if (widget) widget->Setup(setupArguments...);
    }
    co_return widget;
}

}  // namespace game::ui
