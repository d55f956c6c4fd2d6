#include "screens/gacha/GachaTutorials.h"

#include "framework/scenes/BackButton.h"
#include "platform/task/Waits.h"
#include "screens/gacha/GachaParts.h"
#include "screens/gacha/UILayoutGachaTop.h"
#include "screens/routing/GachaWireFrames.h"
#include "screens/routing/IGlobalMenuWireFrame.h"
#include "screens/tutorial/TutorialStoryPlayer.h"
#include "ui/tutorial/TutorialProgress.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/UIButton.h"

namespace game::screens {

static constexpr float c_calm = 0.5f;  // seconds before a hand appears

Task<> GachaTopPresenter_TutorialFreeGacha::Play(Ptr<UILayoutGachaTop> layout,
                                                 std::function<Task<>()> draw) const {
    const auto token = layout->GetCancellationToken();
    const auto footer = ui::GameUIManager::GetInstance()->GlobalMenuUIPresenter;
    const auto footerLock = footer ? footer->ForceButtonInteractableAll(false) : nullptr;
    layout->ShowOnlyDraws();
    co_await wait::Seconds(c_calm, false, LoopTiming::Update, token);
    co_await _worldStoryPlayer->PlayAsync("StoryTellerScenario/Tutorial/free_gacha_draw.story", {}, nullptr,
                                          false, token);
    while (!token.IsCancellationRequested()) {
        co_await Tap(layout->DrawButton(UILayoutGachaTop::Position::Center)->Button()->Button(), token,
                     {130, -20, 0});  // beside the price
        co_await draw();
    }
}

Task<> GachaConfirmPresenter_TutorialFreeGacha::Play(Ptr<ui::UIButton> drawButton,
                                                     CancellationToken token) const {
    const BackButtonHold hold;
    co_await wait::Seconds(c_calm, false, LoopTiming::Update, token);
    co_await Tap(drawButton->Button(), token);
}

Task<> GachaPlayResultPresenter_TutorialFreeGacha::Play(Ptr<ui::UIButton> backButton,
                                                        CancellationToken token) const {
    const BackButtonHold hold;
    _tutorialFreeSetter->UpdateTutorialFreeStatus(data::EnumTutorialFree::Gacha, true);
    co_await _worldStoryPlayer->PlayAsync("StoryTellerScenario/Tutorial/free_gacha_result.story", {}, nullptr,
                                          false, token);
    co_await Tap(backButton->Button(), token);
    _globalMenuWireFrame->ToHome(co_await _gachaPlayWireFrame->CreateGachaTransition()).Forget();
}

}  // namespace game::screens
