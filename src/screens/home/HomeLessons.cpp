#include "screens/home/HomeLessons.h"

#include "data/master/ConstAccessors.h"
#include "data/user/UserDungeons.h"
#include "data/user/UserManager.h"
#include "framework/async/AsyncFlow.h"
#include "platform/ui/Canvas.h"
#include "screens/home/HomePresenter.h"
#include "screens/tutorial/TutorialStoryPlayer.h"
#include "ui/common/UILayers.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"
#include "ui/tutorial/TutorialGuideProvider.h"
#include "ui/tutorial/TutorialProgress.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/viewkit/RZUICanvas.h"
#include "ui/widgets/InteractionLocks.h"
#include "usecases/social/WorldMapUseCases.h"
#include "world/manager/CloudPositionSearcher.h"
#include "world/map/IWorldMapDungeonPresenter.h"

namespace game::screens {

using ui::GameUIManager;

// Places

Vector2 DungeonUIPositionGetter::GetDungeonUIPosition(
    const world::IWorldMapDungeonPresenter& dungeonPresenter, Ptr<Canvas> canvas) const {
    return GetUIPosition(dungeonPresenter.Transform()->Position(), std::move(canvas));
}
Vector2 DungeonUIPositionGetter::GetUIPosition(const Vector3& position, Ptr<Canvas> canvas) const {
    if (!canvas) canvas = _systemCanvas->GetCanvas();
    return canvas->GetRectangle()
        ->ScreenToLocalPoint(_worldMapScene->WorldToScreenPointFromWorldMapCamera(position),
                             canvas->GetCamera())
        .value_or(Vector2());
}

// The crew

bool FormationTapShowerForTutorial::CanShow() const {
    return _tutorialFreeTrigger->IsActiveFormationAfterGacha() &&
           !_userDungeons->IsClearMainDungeon(
               _mstConst->GetValueString("FORMATION_TUTORIAL_MAIN_DUNGEON_ID", "MD_001_003"),
               data::UserManager::GetInstance()->Parameter->DifficultyLevel);
}

Task<> FormationTapShowerForTutorial::SetFlagIfNecessary(CancellationToken token) {
    if (CanShow())
        co_await _tutorialFreeSetter->CompleteFreeTutorial(data::EnumTutorialFree::FormationAfterGacha, false,
                                                           token);
}

Task<> FormationTapShowerForTutorial::ShowTapUIIfNecessary(CancellationToken cancellationToken) {
    if (!CanShow()) co_return;
    const auto footer = GameUIManager::GetInstance()->GlobalMenuUIPresenter;
    Dispose();
    _handler = co_await _guideIconProvider->Appear(
        "Prefabs/UI/Common/UI_Layout_IngameTutorial_TapsetFormation",
        {.UIParts = footer->GetButtonRectTransform(ui::GlobalUICategory::Formation),
         .Canvas = _canvasProvider->UI_Canvas()},
        cancellationToken);
    cancellationToken.Register([self = Ptr<FormationTapShowerForTutorial>(this)] {
        if (self) self->Dispose();
    });
}

void FormationTapShowerForTutorial::Tick() {
    if (!_handler) return;
    if (!_tutorialFreeTrigger->IsActiveFormationAfterGacha()) return Dispose();
    _handler->UpdateOffset({});
    const auto menu = GameUIManager::GetInstance()->BtnMenuUIPresenter;
    _handler->SetVisible(menu && menu->IsVisible());
}
void FormationTapShowerForTutorial::Dispose() {
    if (const auto handler = std::exchange(_handler, nullptr)) handler->Dispose();
}

// Clouds

void CloudTutorialStoryPlayer::PlaySelectDungeonStory(Dungeon dungeon, Action onBack, Action onBattleStart) {
    if (dungeon->IsMainDungeon()) {
        AsyncFlow::Run(PlayThen("main_01_select_main_dungeon_warning", std::move(onBack)));
    } else if (_cloudPositionSearcher->SearchCloudNearUserDungeon(dungeon->Transform()->Position()).empty()) {
        AsyncFlow::Run(PlayThen("main_no_cloud", std::move(onBack)));
    } else {
        _homePresenter->OnSelectDungeon(std::move(dungeon), std::move(onBack), std::move(onBattleStart));
    }
}
void CloudTutorialStoryPlayer::PlayCloudTouchStory() {
    AsyncFlow::Run(PlayThen("main_01_select_cloud_warning", nullptr),
                   Ptr<IAsyncActivityControl>(_screenInteractionControl));
}

Task<> CloudTutorialStoryPlayer::PlayThen(const char* story, Action onEnd) {
    co_await _tutorialStoryPlayer->PlayAsync("StoryTellerScenario/Tutorial/" + std::string(story) + ".story",
                                             {}, _viewController->ViewToken());
    if (onEnd) onEnd();
}

}  // namespace game::screens
