#pragma once

#include <array>

#include "platform/container/Inject.h"
#include "platform/container/Kernel.h"
#include "platform/scene/Component.h"
#include "ui/common/UILayers.h"
#include "ui/effects/EffectInfo.h"
#include "ui/effects/UIBlur.h"

namespace game::ui {

struct IUIPostProcessSource;

// Counts who wants what blurred, and plays one blur for all of them. A wish counts from the next frame on, or
// at once when it is immediate.
class UIBlurModule final : public Component, public Implements<IUIBlur> {
public:
    AutoReleaseHandle PlayWorldBlur(bool immediate) override { return Request(World, immediate); }
    AutoReleaseHandle PlayUIBlur(bool immediate) override { return Request(UI, immediate); }
    AutoReleaseHandle PlayRadialUIBlur(bool immediate) override { return Request(RadialUI, immediate); }
    AutoReleaseHandle PlayUIPostBlur(bool immediate) override { return Request(TopUI, immediate); }

    bool IsUseUICanvas() const { return _requests[UI] + _requests[RadialUI] > 0; }
    bool IsUsePostUICanvas() const { return _requests[TopUI] > 0; }

protected:
    void OnUpdate() override { Follow(); }

private:
    enum BlurType { World, UI, RadialUI, TopUI, _Max };
    struct Effect {
        const char* path;
        int run = 0;  // of its latest start; 0 while it isn't wanted
        EffectInfoRef info;
    };

    AutoReleaseHandle Request(BlurType type, bool immediate);
    void Follow();
    void Switch(Effect UIBlurModule::*effect, bool isWanted);
    static Task<> Start(Ptr<UIBlurModule> self, Effect UIBlurModule::*effect, int run);

    Inject<IUIPostProcessSource> _volumeSource{Optional};
    std::array<int, _Max> _requests{};
    int _runs = 0;
    Effect _uiBlurEffect{"@UIBlur"}, _radialUIBlurEffect{"@UIRadialBlur"};
};

// Has the cameras of the canvases do post-processing only while a blur needs it.
class UIBlurModuleDecorator final : public Object, public Implements<IUIBlur, IInitializable> {
public:
    void Initialize() override;
    AutoReleaseHandle PlayWorldBlur(bool immediate) override {
        return _uiBlurModule->PlayWorldBlur(immediate);
    }
    AutoReleaseHandle PlayUIBlur(bool immediate) override;
    AutoReleaseHandle PlayRadialUIBlur(bool immediate) override;
    AutoReleaseHandle PlayUIPostBlur(bool immediate) override;

private:
    AutoReleaseHandle WithCamera(Ptr<CameraData> camera, AutoReleaseHandle blur,
                                 bool (UIBlurModule::*isUsed)() const);

    Inject<UIBlurModule> _uiBlurModule;
    Inject<IUICameraProvider> _uiCameraProvider;
};

}  // namespace game::ui
