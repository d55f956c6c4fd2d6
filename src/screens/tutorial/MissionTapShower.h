#pragma once

#include "framework/pooling/AutoReleaseProvider.h"
#include "platform/container/Inject.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"
#include "screens/tutorial/MissionGuideSurroundings.h"

namespace game::data {
class MstConst;
class MstFixedLocationQuests;
class MstMissions;
class UserDungeons;
class UserMissionGroups;
struct FixedLocationQuest;
struct Mission;
}  // namespace game::data
namespace game::ui {
class TutorialGuideHandler;
struct ICanvasProvider;
struct IGuideIconProvider;
struct IUILayerRoot;
}  // namespace game::ui

namespace game::screens {

// Points at what the current guide mission needs next: a place on the map, which it follows, a tab of the
// menu, or the reward. Early in the game it shows the way to Alice instead.
class MissionTapShower final : public Object, public Implements<IDisposable> {
public:
    MissionTapShower();

    // Whenever the mission may have changed. The guide goes with the token.
    Task<> ShowTapUIIfNecessary(CancellationToken token);
    void OnUpdate();                                        // in every frame
    [[nodiscard]] AutoReleaseHandle SuspendGuideVisible();  // not seen while one of the handles lives
    void Dispose() override;                                // takes the guide away; another one may come

private:
    struct Guide {
        std::string Address;
        std::string Message;
        Ptr<Rectangle> Target;                 // on the screen, or else
        std::optional<Vector3> WorldPosition;  // on the map
        std::function<bool()> IsOver;
        bool IsBehindScreens = false;  // it belongs to the view of its target
    };

    bool CanShow(const data::Mission* mission) const;
    bool ShouldShowAliceCursor() const;
    bool ShouldShowReceiveButtonGuide(const data::Mission& mission) const;
    std::optional<Guide> FindGuide(const data::Mission& mission) const;
    Guide FindAlice() const;
    std::optional<Guide> FindReward(const data::Mission& mission) const;
    std::optional<Guide> FindTarget(const data::Mission& mission) const;
    std::optional<Vector3> FindPlace(const data::Mission& mission) const;

    const data::FixedLocationQuest* AliceQuest() const;
    std::shared_ptr<data::UserDungeon> FindDungeon(const data::FixedLocationQuest& quest) const;

    Task<> Show(Guide guide, CancellationToken token);
    void PutInPlace(const Guide& guide);
    Vector3 GetUIPosition() const;  // of the place on the map, on the UI canvas

    Inject<IMissionGuideMap> _map;
    Inject<ICurrentGuideMission> _currentMission;
    Inject<ui::IGuideIconProvider> _guideIconProvider;
    Inject<ui::ICanvasProvider> _canvasProvider;
    Inject<ui::IUILayerRoot> _uiLayerRoot;
    Inject<data::UserDungeons> _userDungeons;
    Inject<data::UserMissionGroups> _userMissionGroups;
    Inject<data::MstMissions> _missions;
    Inject<data::MstFixedLocationQuests> _mstFixedLocationQuests;
    Inject<data::MstConst> _mstConst;

    std::shared_ptr<ui::TutorialGuideHandler> _handler;
    std::function<bool()> _isOver;
    std::optional<Vector3> _worldMapPosition;
    bool _isTapActive = false;  // from the moment when a guide is being made
    std::shared_ptr<AutoReleaseProvider<>> _suspension;
};

}  // namespace game::screens
