#pragma once

#include "framework/async/Cancellation.h"
#include "platform/object/Implements.h"
#include "platform/template/Serialized.h"
#include "ui/widgets/PictureSlot.h"

namespace platform {
class Timeline;
}

namespace game::screens {

// The icon of a buff. Each task ends when its motion has.
class UIPartsStatusIcon final : public CancellationComponent {
public:
    bool IsShown() const { return _isShown; }
    bool HasPicture() const;
    const std::string& IconPath() const { return _iconPath; }  // the last one that was loaded

    Task<> ShowAsync(std::string iconPath, CancellationToken token);
    Task<> HideAsync(CancellationToken token);
    Task<> ShowHideAsync(std::string iconPath, CancellationToken token);
    Task<> LoadIcon(std::string iconPath, CancellationToken token);  // none: no picture is seen

private:
    Serialized<Image> _iconImage{"iconImage"};
    Serialized<Timeline> _inTransition{"inTransition"}, _outTransition{"outTransition"};
    Serialized<Timeline> _inOutTransition{"inOutTransition"};
    ui::PictureSlot _picture;
    std::string _iconPath;
    bool _isShown = false;
};

// Update: one more buff has an icon that is shown already.
ENUM(StatusIconTransitionType, None, Appear, Disappear, Update);

// How the icons of one place come and go.
struct IStatusIconTransition {
    virtual ~IStatusIconTransition() = default;
    virtual bool IsDisappearReady() const = 0;  // there is nothing to see
    virtual Task<> OnUpdateStatusIcon(StatusIconTransitionType type, std::string iconPath,
                                      CancellationToken token) = 0;
    virtual void OnActivate() = 0;
    virtual void OnDeactivate() = 0;
};

class StatusIconTransition : public CancellationComponent, public Implements<IStatusIconTransition> {
public:
    void OnActivate() override { GetSceneObject()->SetActive(true); }
    void OnDeactivate() override { GetSceneObject()->SetActive(false); }
};

// One icon, whose place the next one takes.
class UIPartsBasicStatusIconTransition final : public StatusIconTransition {
public:
    bool IsDisappearReady() const override { return !_statusIcon->IsShown(); }
    Task<> OnUpdateStatusIcon(StatusIconTransitionType type, std::string iconPath,
                              CancellationToken token) override;

private:
    Serialized<UIPartsStatusIcon> _statusIcon{"statusIcon"};
};

// Every icon is seen for a moment.
class UIPartsOneShotStatusIconTransition final : public StatusIconTransition {
public:
    bool IsDisappearReady() const override { return true; }
    Task<> OnUpdateStatusIcon(StatusIconTransitionType type, std::string iconPath,
                              CancellationToken token) override;

private:
    Serialized<UIPartsStatusIcon> _statusIcon{"statusIcon"};
};

}  // namespace game::screens
