#include "screens/title/UILayoutMenu.h"

#include "data/view/UIUtility.h"
#include "platform/animation/Animator.h"
#include "platform/log/Log.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "platform/widget/Button.h"
#include "screens/title/CollaborationTitleController.h"
#include "ui/audio/AudioManager.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/TimelineHelper.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

static const Template<UILayoutMenu> s_titleLayout{"Prefabs/UI/OutGame/Title/UI_Layout_Title"};

static void Raise(const std::function<void()>& callback) {
    if (callback) callback();
}
static void SetVisible(const Ptr<Button>& button, bool visible) {
    if (button) button->GetSceneObject()->SetActive(visible);
}

Task<Ptr<UILayoutMenu>> UILayoutMenu::Create(Ptr<SceneObject> parent,
                                             Ptr<CollaborationTitleController> collaborationController) {
    const auto layout = co_await ui::CreateWidget<UILayoutMenu>(s_titleLayout.Address(), std::move(parent));
    if (layout) co_await layout->LoadAndSetupCollaborationAssets(std::move(collaborationController));
    co_return layout;
}

void UILayoutMenu::Setup() {
    _animator = GetComponent<Animator>();
    if (_tapButton) _tapButton->Clicked().Subscribe(this, [this] { Tap(); });
    if (_infoButton) _infoButton->Clicked().Subscribe(this, [this] { Raise(OnOpenInformation); });
    if (_menuButton) _menuButton->Clicked().Subscribe(this, [this] { Raise(OnOpenMenu); });
    SetUpBackKey();
    _downloadSequneceArea->SetActive(false);
}

// The back key needs something that can be pressed, and there is nothing to see for it.
void UILayoutMenu::SetUpBackKey() {
    constexpr const char* name = "titleBackKey";
    auto place = GetSceneObject()->Find(name);
    if (!place) place = SceneObject::Create(name, GetSceneObject());
    const auto key = place->GetOrAddComponent<Selectable>();
    key->SetInteractable(true);
    ui::GameUIManager::GetInstance()->SetEventWithCancel(
        key, [](const auto&) { return Subscription(); }, {this, [this] { Raise(OnBackKey); }}, "onBackTitle");
}

void UILayoutMenu::Tap() {
    if (_infoButton) _infoButton->SetInteractable(false);
    if (_menuButton) _menuButton->SetInteractable(false);
    ui::AudioManager::SePlayer()->PlaySe(ui::SystemSeCue::titlecomfirm).Forget();
    if (_animator) _animator->Play("Tap");
    Raise(OnOutGame);
    _tapStartArea->SetActive(false);
    _downloadSequneceArea->SetActive(true);
}

Task<> UILayoutMenu::LoadAndSetupCollaborationAssets(
    Ptr<CollaborationTitleController> collaborationController) {
    try {
        const auto theme = collaborationController->GetTitlePrefabConfiguration();
        if (_copyrightContainer && !theme.CopyrightPath.empty()) {  // else the layout's own stays
            ClearExistingChildren(*_copyrightContainer);
            _loadedCopyright = co_await collaborationController->LoadCopyrightPrefab(_copyrightContainer);
        }
        if (_titleImageController)
            _titleImageController->SetTitleImage(
                co_await collaborationController->LoadTitleImagePrefabWithoutParent());
        if (!theme.ShowLogo) RemoveLogoElement();
    } catch (const std::exception& error) {
        // No error: the title works without them, and would come back to the same place.
        Log::Warning(std::string("Failed to load collaboration prefabs: ") + error.what());
    }
}

void UILayoutMenu::RemoveLogoElement() {
    if (!_logoElement) return;
    DestroyNow(Ptr<SceneObject>(_logoElement));
    _logoElement = nullptr;
}

void UILayoutMenu::SetPlayerCode(std::string_view text) const { data::UIUtility::SetText(_playerCode, text); }
// The three versions read as one: "1.0.0.12.7".
static std::string AsPart(std::string_view version) {
    return version.empty() ? std::string() : "." + std::string(version);
}
void UILayoutMenu::SetApplicationVersion(std::string_view text) const {
    data::UIUtility::SetText(_applicationVersion, text);
}
void UILayoutMenu::SetAssetVersion(std::string_view text) const {
    data::UIUtility::SetText(_assetVersion, AsPart(text));
}
void UILayoutMenu::SetMasterDataVersion(std::string_view text) const {
    data::UIUtility::SetText(_masterDataVersion, AsPart(text));
}
void UILayoutMenu::SetInformationButtonVisible(bool visible) const { SetVisible(_infoButton, visible); }
void UILayoutMenu::SetMenuButtonVisible(bool visible) const { SetVisible(_menuButton, visible); }
void UILayoutMenu::SetInfoBadge(bool visible) const {
    if (_infoBadge) _infoBadge->SetActive(visible);
}

void UILayoutMenu::SetSequenceText(std::string_view text) const {
    data::UIUtility::SetText(_downloadSequenceText, text);
}
void UILayoutMenu::SetSequenceRate(float rate) const { _sequenceGaugeForeGround->SetFillAmount(rate); }
void UILayoutMenu::SetSequencePartRate(float rate) const {
    _sequencePartGaugeForeGround->SetFillAmount(rate);
}

void UILayoutMenu::ShowTitle() const { _showTimeline->Play(); }

Task<> UILayoutMenu::PlayTimeline(Ptr<Timeline> timeline) {
    return ui::TimelineHelper::PlayTimeline(std::move(timeline), GetCancellationToken());
}

}  // namespace game::screens
