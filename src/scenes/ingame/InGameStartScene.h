#pragma once

#include "scenes/base/PageSceneBase.h"
#include "screens/battle/InGameStartViewController.h"
#include "screens/routing/InGameWireFrames.h"

namespace platform {
template <class T>
class IFactory;
}

namespace game::scenes {

// Over a battle that hasn't begun yet: its opening. Then the player has the control.
class InGameStartScene final : public Implements<PageSceneBase, screens::IInGameStartWireFrame,
                                                 screens::IInGameStartTransitionStatus> {
public:
    void EndStart() override;
    bool IsEndTransition() const override { return !CurrentTransition(); }

protected:
    std::vector<Ref<IInstaller>> Installers() override;
    SceneIgnorePauseType IgnorePauseType() const override { return SceneIgnorePauseType::IgnorePauseAll; }
    Task<> StartScene() override;

private:
    Inject<IFactory<screens::InGameStartViewController>> _startViewFactory;
};

}  // namespace game::scenes
