#pragma once

#include <string>

#include "framework/async/Cancellation.h"
#include "framework/scenes/SceneTransition.h"
#include "platform/object/Implements.h"

namespace game {

// A transition that an animator plays: one trigger covers the screen, another uncovers it, and each has ended
// when the animator reaches the state with the end tag. Derived classes say which ones. It lies on a scene
// object of its own, which goes with it.
class BaseSceneTransition_Animation : public CancellationComponent, public Implements<ISceneTransition> {
public:
    enum class PlayFlag { IgnorePlayBegin = 1, IgnorePlayEnd = 2 };

    struct PlayInfo {
        std::string StartTriggerName;  // empty: nothing is played
        std::string EndTagName;
        bool IsEmpty() const { return StartTriggerName.empty(); }
    };

    bool IsPlayFlag(PlayFlag flags) const { return (_playFlags & static_cast<int>(flags)) != 0; }
    void SetPlayFlag(PlayFlag flags, bool val);
    bool IsCreated() const { return _isCreated; }  // by a scene; one that wasn't removes itself
    void SetCreated(bool isCreated) { _isCreated = isCreated; }

    // Ends also when the animator is destroyed; without an animator nothing is played.
    Task<> PlayAnimation(PlayInfo playInfo, int layerNo = 0);

    virtual bool IsAutoDestroy() const { return true; }
    virtual PlayInfo QueryPlayInfo_Begin(const Ptr<SceneBase>& scene) { return {}; }
    virtual PlayInfo QueryPlayInfo_End(const Ptr<SceneBase>& scene) { return {}; }

    void OnTransition_Create(SceneBase& scene) override { _isCreated = true; }
    Task<> OnTransition_Begin(Ptr<SceneBase> scene) override;
    Task<> OnTransition_End(Ptr<SceneBase> scene) override;
    void OnTransition_Destroy(SceneBase& scene) override;

protected:
    void OnStarted() override;

private:
    int _playFlags = 0;
    bool _isCreated = false;
};

}  // namespace game
