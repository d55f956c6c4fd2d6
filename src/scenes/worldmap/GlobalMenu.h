/*
 * Declares the scene that holds the footer and one sub-scene at a time. Callers use the two public
 * forms of ChangeSubScene; the private SwitchTo behind them does the change and owns the order of
 * waiting. StartScene fills the footer and the subscriptions, and DestroyScene drops the
 * subscriptions again.
 */
#pragma once

#include "platform/object/Event.h"
#include "scenes/base/GameSceneBase.h"
#include "ui/viewkit/GlobalUIPresenters.h"

namespace game::data {
class MstCampaign;
class UserCharacters;
class UserFormations;
class UserOrnaments;
// Its underlying type is given here, so IsActiveCampaign can take it by value without the full
// definition. Both declarations must name the same type.
enum class EnumCampaignType : int32_t;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}
namespace game::screens {
struct IGlobalMenuWireFrame;
struct IHomeWaiter;
struct ITrainingExplorerBadgeService;
class WorldMapSceneViewController;
}  // namespace game::screens
namespace game::ui {
class UILayoutCmnFooter;
struct IBgmPlayer;
struct ITutorialFreeTrigger;
struct ITutorialTrigger;
struct IUILockRegister;
}  // namespace game::ui
namespace game::world {
class WorldMapBadgeCollection;
}

namespace game::scenes {

// The footer with its tabs, over the map. The scene of the open tab runs below it.
class GlobalMenu final : public GameSceneBase {
public:
    // Opens a tab. Ends when its scene has started.
    Task<> ChangeSubScene(ui::GlobalUICategory globalUICategory, SceneArguments arguments = {},
                          Ptr<ISceneTransition> transition = {});
    // Another scene in the place of a tab's; the footer doesn't change.
    Task<> ChangeSubScene(const Type& sceneType, EntrySubSceneParam entrySceneParam);

protected:
    std::vector<Ref<IInstaller>> Installers() override;
    std::string LoadSceneName() const override { return "Scenes/OutGame/GlobalMenu"; }
    Task<> StartScene() override;
    Task<> DestroyScene(DestroySceneType type) override;

private:
    // Has to be awaited before the first tab is opened, as it creates _footerUI.
    Task<> SetUpFooter(ui::GlobalUICategory category);
    Task<> ToSubScene(ui::GlobalUICategory category, Ptr<ISceneTransition> transition = {});
    // The one place that writes _currentSubScene, always while it holds _turn.
    Task<> SwitchTo(const Type& sceneType, EntrySubSceneParam param, Ptr<ISceneTransition> transition);
    Task<> PlayWorldMapBGM();
    void RegisterBadgeUpdateEvents();
    void UpdateBadges();
    bool IsActiveCampaign(data::EnumCampaignType type) const;

    Inject<screens::IGlobalMenuWireFrame> _wireFrame;
    Inject<screens::IHomeWaiter> _homeWaiter;
    Inject<screens::ITrainingExplorerBadgeService> _badgeService;
    Inject<screens::WorldMapSceneViewController> _worldMap;
    Inject<world::WorldMapBadgeCollection> _worldMapBadges;
    Inject<ui::IUILockRegister> _lockRegister;
    Inject<ui::ITutorialTrigger> _tutorialTrigger;
    Inject<ui::ITutorialFreeTrigger> _tutorialFreeTrigger;
    Inject<ui::IBgmPlayer> _bgmPlayer;
    Inject<data::UserCharacters> _userCharacters;
    Inject<data::UserOrnaments> _userOrnaments;
    Inject<data::UserFormations> _userFormations;
    Inject<data::MstCampaign> _mstCampaign;
    Inject<net::ITimeProvider> _timeProvider;

    const Semaphore _turn{1};  // one change at a time
    // Null until the first sub-scene has been entered. SwitchTo enters a scene when it is null and
    // replaces the old one otherwise.
    Ptr<SceneBase> _currentSubScene;
    // Set when a battle's result names a tab to go to. It adds AutoEndTransition to the flags of
    // the first sub-scene and isn't looked at afterwards.
    bool _endsFirstTransition = false;
    Ptr<ui::UILayoutCmnFooter> _footerUI;
    // Kept so that the subscriptions can be disposed in DestroyScene.
    std::vector<Subscription> _badgeUpdateEvents;
};

}  // namespace game::scenes
