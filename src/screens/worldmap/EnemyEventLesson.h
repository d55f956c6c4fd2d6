#pragma once

#include <optional>

#include "framework/scenes/BackButton.h"
#include "screens/worldmap/EnemyEvent.h"

namespace game::data {
class MstSkills;
}
namespace game::ui {
struct ICommonConfirmDialogPlayer;
struct IScreenInteractionControl;
}  // namespace game::ui
namespace game::usecases {
struct ITutorialQuestGetter;
}

namespace game::screens {

struct ITutorialStoryPlayer;

// In the first lessons the quest is on the map already: a story tells of whoever was tapped, and the player
// decides whether to follow him.
class WorldMapEnemyEventPresenter_TutorialMain01_01 final
    : public Object,
      public Implements<IWorldMapEnemyEventViewDelegate> {
public:
    void OnInitialize() override;

private:
    Task<> Play();
    Task<> DoPopupSequence();
    Task<> TellStory();
    Task<bool> AskWhetherToFollow();
    Task<> SelectYesSequence();
    void SelectCancelSequence();

    Inject<WorldMapEnemyEventViewController> _viewController;
    Inject<world::WorldMapManager> _worldMapManager;
    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
    Inject<ui::IScreenInteractionControl> _screenInteractionControl;
    Inject<ITutorialStoryPlayer> _storyPlayer;
    Inject<usecases::ITutorialQuestGetter> _questGetter;
    Inject<data::MstSkills> _mstSkills;
    std::optional<BackButtonHold> _backButton;
};

}  // namespace game::screens
