#include "screens/formation/StatusPopups.h"

#include "data/definition/ObjectStatus.h"
#include "data/master/OrnamentBuffs.h"
#include "data/records/UserCharacter.h"
#include "data/rows/BuffRows.h"
#include "data/rows/CharacterRows.h"
#include "data/rows/OrnamentRows.h"
#include "data/view/UIUtility.h"
#include "framework/core/TimeEx.h"
#include "framework/text/StringExtension.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "platform/ui/Rectangle.h"
#include "platform/widget/Button.h"
#include "screens/formation/DiffStatus.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/UIPartsTeamBtn.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

using data::UIUtility;

static const Template<UIStatusPopupCharacter> s_characterPopup{
    "Prefabs/UI/OutGame/Team/UI_Parts_CharacterStatus"};
static const Template<UIStatusPopupOrnament> s_ornamentPopup{"Prefabs/UI/OutGame/Team/UI_Parts_PrtStatus"};

static const ComponentType<UIStatusPopupBase::WindowInfo> s_windowInfo;

void UIStatusPopupBase::WindowInfo::SetActive(bool enable) { _button->GetSceneObject()->SetActive(enable); }

void UIStatusPopupBase::Setup() {
    GetSceneObject()->SetActive(false);
    const auto bind = [this](const Ptr<Button>& button, std::function<void()> UIStatusPopupBase::*action,
                             bool hides) {
        button->Clicked().Subscribe([this, action, hides] {
            if (hides) Hide();
            if (this->*action) (this->*action)();
        });
    };
    bind(_putInButton, &UIStatusPopupBase::OnSelectedPutIn, true);
    bind(_putOutButton, &UIStatusPopupBase::OnSelectedPutOut, true);
    bind(_detailButton, &UIStatusPopupBase::OnSelectedDetail, false);
    for (const auto* window : {&_windowS, &_windowL}) {
        bind((*window)->Button(), &UIStatusPopupBase::OnCancel, true);
        (*window)->Frame()->SetActive(false);
    }
}

void UIStatusPopupBase::Show(const Vector3& position, ConfirmType type, int delayMS) {
    ShowLater(type, delayMS, [this, position] { GetTransform()->SetPosition(position); });
}
void UIStatusPopupBase::ShowFromAnchor(Vector2 position, ConfirmType type, int delayMS) {
    ShowLater(type, delayMS, [this, position] { RectangleOf(*this)->SetAnchoredPosition(position); });
}

void UIStatusPopupBase::ShowLater(ConfirmType type, int delayMS, std::function<void()> place) {
    Hide();
    AsyncFlow::CancellableTaskRun(
        _showCancellation,
        [this, type, delayMS, place = std::move(place)](CancellationToken token) -> Task<> {
            return ShowAfter(type, delayMS, place, std::move(token));
        },
        GetCancellationToken());
}
Task<> UIStatusPopupBase::ShowAfter(ConfirmType type, int delayMS, std::function<void()> place,
                                    CancellationToken token) {
    co_await GetAppTask().DelaySecond(static_cast<float>(delayMS) / 1000, TimeMode::GameTime, token);
    const bool isPutIn = type == ConfirmType::PutIn;
    _putInButton->GetSceneObject()->SetActive(isPutIn);
    _putOutButton->GetSceneObject()->SetActive(false);
    _windowS->SetActive(!isPutIn);
    _windowL->SetActive(isPutIn);
    place();
    GetSceneObject()->SetActive(true);
    GetSceneObject()->SetAsLastSibling();
}

void UIStatusPopupBase::Hide() {
    _showCancellation.Cancel();
    GetSceneObject()->SetActive(false);
}
bool UIStatusPopupBase::IsActive() const { return GetSceneObject()->IsActiveInHierarchy(); }
void UIStatusPopupBase::SetButtonEnalble(bool enable) {
    for (const auto& button : {Ptr<Button>(_putInButton), Ptr<Button>(_putOutButton),
                               Ptr<Button>(_detailButton), _windowS->Button(), _windowL->Button()})
        button->SetInteractable(enable);
}

// A character

Task<Ptr<UIStatusPopupCharacter>> UIStatusPopupCharacter::Create() {
    return ui::CreateWidget<UIStatusPopupCharacter>(s_characterPopup.Address(),
                                                    ui::GameUIManager::GetInstance()->CanvasRoot());
}

void UIStatusPopupCharacter::SetStatus(const data::UserCharacter& userCharacter) {
    SetKind(userCharacter);
    SetLevel(userCharacter.Level);
    SetAttack(userCharacter.CalcAttack());
    SetDefense(userCharacter.CalcDefense());
}
void UIStatusPopupCharacter::SetStatus(const data::UserCharacter& userCharacter,
                                       const data::IBaseObjectStatus& status) {
    SetKind(userCharacter);
    SetLevel(status.Level());
    SetAttack(status.Attack());
    SetDefense(status.Defense());
}
void UIStatusPopupCharacter::SetKind(const data::UserCharacter& userCharacter) {
    SetName(userCharacter.MasterData().LocalizeName());
    SetCharacterAnchorCount(userCharacter.DioramaMasterData().CharacterAnchorCount,
                            userCharacter.GetElementType());
}
void UIStatusPopupCharacter::SetName(std::string_view name) { UIUtility::SetText(_name, name); }
void UIStatusPopupCharacter::SetLevel(int level) {
    UIUtility::SetText(_level, UIUtility::NumToString(level));
}
void UIStatusPopupCharacter::SetAttack(int attack) {
    UIUtility::SetText(_attack, UIUtility::NumToString(attack));
}
void UIStatusPopupCharacter::SetDefense(int defense) {
    UIUtility::SetText(_defense, UIUtility::NumToString(defense));
}
void UIStatusPopupCharacter::SetCharacterAnchorCount(int characterAnchorCount, EnumElementType element) {
    if (_countIcon)
        AsyncFlow::Run(_countIcon->SetupTeamNumIcon(element, characterAnchorCount, GetCancellationToken()));
}

// An ornament

Task<Ptr<UIStatusPopupOrnament>> UIStatusPopupOrnament::Create() {
    return ui::CreateWidget<UIStatusPopupOrnament>(s_ornamentPopup.Address(),
                                                   ui::GameUIManager::GetInstance()->CanvasRoot());
}

void UIStatusPopupOrnament::SetStatus(const data::UserOrnament& ornament) {
    UIUtility::SetText(_name, ornament.MasterData().LocalizeName());
    const auto buffs =
        data::OrnamentBuffsExtension::GetOrCreateBuffWithTalent(data::IUserRawOrnamentBuff(ornament));
    for (size_t i = 0; i < _explains.size(); ++i) {
        const auto* buff = buffs && i < buffs->size() ? (*buffs)[i] : nullptr;
        _explains[i]->GetSceneObject()->SetActive(buff || i == 0);  // "None" once says enough
        UIUtility::SetText(_explains[i], buff ? FormatLeniently(buff->LocalizeBuffDesc(),
                                                                UIUtility::GetBuffText(*buff, ornament.Level))
                                              : UseOf(&ornament));
    }
}

}  // namespace game::screens
