#pragma once

#include "scenes/tabs/LogbookScene.h"
#include "screens/routing/IHistoryWireFrame.h"

namespace platform {
template <class T>
class IFactory;
}
namespace game::data {
struct IAccountGetter;
}
namespace game::screens {
class HistoryFriendRecordViewController;
}

namespace game::scenes {

// Lies in the scene itself.
class HistoryInstaller final : public Component, public IInstaller {
public:
    void InstallBindings() override;

private:
    Serialized<Camera> _sceneCamera{"sceneCamera"};
};

// The logbook. It has no tab of its own.
class History final : public Implements<LogbookScene, screens::IHistoryWireFrame> {
public:
    History() : Implements("HistoryCamera") {}
    void ToFriendView(std::function<void()> onShow) override;

protected:
    std::string LoadSceneName() const override { return "Scenes/OutGame/History"; }
    Task<> PrepareStage() override;
    Ref<ui::RZUIViewController> FirstPage() override;

private:
    Task<> ShowFriendRecord(std::function<void()> onShow);
};

// The record of friends within the logbook. It ends with its page.
class HistoryFriendRecord final : public GameSceneBase {
protected:
    SceneIgnorePauseType IgnorePauseType() const override { return SceneIgnorePauseType::IgnorePauseAll; }
    Task<> StartScene() override;

private:
    Inject<IFactory<screens::HistoryFriendRecordViewController>> _historyFriendRecordFactory;
    Inject<data::IAccountGetter> _accountGetter;
};

}  // namespace game::scenes
