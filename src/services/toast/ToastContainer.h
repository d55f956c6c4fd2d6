#pragma once

#include <functional>
#include <vector>

#include "platform/math/Rect.h"
#include "platform/scene/Component.h"
#include "platform/template/Serialized.h"
#include "platform/ui/Rectangle.h"
#include "services/toast/ToastContents.h"

namespace game::services {

// The place of all toasts, free of notches and round corners. It goes when it has nothing left to show.
class ToastContainer final : public Component {
public:
    const std::vector<Ptr<ToastContents>>& Toasts() const { return _toasts; }  // shown, or waiting for it
    void AddToast(const Ptr<ToastContents>& toast);
    void SafeAreaChanged(const Rect& safeArea, bool isLandscape);

    std::function<void()> OnCompleted;

protected:
    void OnCreated() override;
    void OnUpdate() override;

private:
    Serialized<Rectangle> _areaContents{"areaContents"};
    std::vector<Ptr<ToastContents>> _toasts;
    bool _isLandscape = false;
};

}  // namespace game::services
