#pragma once

#include "framework/async/AsyncFlow.h"
#include "framework/pooling/AutoReleaseObject.h"
#include "screens/staging/StatusIcon.h"

namespace game::screens {

// Any number of icons in one place: one is in front, and the others follow it without end. Two icon objects
// take turns; a timeline turns from the current one to the next.
class UIPartsLoopStatusIconTransition final : public StatusIconTransition {
public:
    bool IsDisappearReady() const override { return _appearIconSet.empty() && !_isAppeared; }
    // What changes waits until the running turn has ended.
    Task<> OnUpdateStatusIcon(StatusIconTransitionType type, std::string iconPath,
                              CancellationToken token) override;

protected:
    void OnCreated() override;
    void OnDestroyed() override;

private:
    using Icon = Ptr<UIPartsStatusIcon>;

    Task<> StopFlipping(StatusIconTransitionType type, std::string iconPath, CancellationToken token);
    void StartFlipping(const CancellationToken& token);
    Task<> FlipIcons(CancellationToken token);
    bool MustStop();
    Task<std::pair<Icon, Icon>> PrepareIconPair(std::string frontIconPath, std::string backIconPath,
                                                CancellationToken token);

    Serialized<std::vector<UIPartsStatusIcon>> _iconPair{"iconPair"};
    Serialized<Timeline> _transition{"transition"};

    std::vector<std::string> _appearIconSet;  // as they came
    bool _isAppeared = false;

    AsyncFlow::CancellableTaskTokenSource _updateTokenSource;
    std::vector<std::string> _iconPaths;  // that take turns
    size_t _flipIndex = 0;                // of the one in front
    bool _isFlipStarted = false;
    StatusIconTransitionType _requestTransitionType = StatusIconTransitionType::None;  // for which it stops
    std::string _requestIconPath;
};

}  // namespace game::screens
