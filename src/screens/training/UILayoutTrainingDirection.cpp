#include "screens/training/UILayoutTrainingDirection.h"

#include "data/rows/BuffRows.h"
#include "data/view/UIUtility.h"
#include "framework/core/ScopeEnd.h"
#include "framework/settings/AnimationParam.h"
#include "framework/settings/GameConfigParam.h"
#include "platform/animation/Animator.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "platform/text/Format.h"
#include "platform/ui/Label.h"
#include "screens/survey/Shown.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/widgets/InOutAnimation.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIStatusLevel.h"
#include "ui/widgets/UIStatusRank.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

using data::TrainingType;
using data::UIUtility;

static const Template<TrainingValueRow> s_valueRow{"Prefabs/UI/OutGame/Training/UI_Parts_TrainingValue"};
static const ComponentType<TrainingRankPanel> s_rankPanel;
static const Template<UILayoutTrainingDirection> s_trainingDirection{
    "Prefabs/UI/OutGame/Training/UI_Layout_TrainingDirection"};

// Rows

void TrainingValueRow::Setup(std::string before) {
    _beforeText = std::move(before);
    _before->SetText(_beforeText);
    _after->SetText(_beforeText);
    if (!_plainColor) {
        _plainColor = _after->GetColor();
        _plainArrowColor = _arrow->GetColor();
    }
    _after->SetColor(*_plainColor);
    _arrow->SetColor(*_plainArrowColor);
}
void TrainingValueRow::Setup(std::string name, std::string before) {
    if (_name) _name->SetText(name);
    Setup(std::move(before));
}
void TrainingValueRow::SetAfter(const std::string& after) {
    _after->SetText(after);
    if (after == _beforeText) return;
    _after->SetColor(UIParam::LevelUpColor);
    _arrow->SetColor(UIParam::LevelUpColor);
}

static std::array<std::string, 6> TextsOf(const data::StatusParamSet& status) {
    return {UIUtility::NumToString(status.HP),      UIUtility::NumToString(status.Attack),
            UIUtility::NumToString(status.Defense), UIUtility::NumToString(status.Speed),
            UIUtility::NumToString(status.Wisdom),  UIUtility::NumToString(status.Luck)};
}
template <class Action>
static void EachStatus(const std::vector<Ptr<TrainingValueRow>>& rows, const data::StatusParamSet& status,
                       Action action) {
    const auto texts = TextsOf(status);
    for (size_t i = 0; i < std::min(rows.size(), texts.size()); ++i) action(*rows[i], texts[i]);
}

void TrainingRankPanel::Show(const TrainingInfo& info) {
    GetSceneObject()->SetActive(true);
    _before->Setup(info.RankBefore);
    _after->Setup(info.RankAfter);
    _arrow->SetColor(UIParam::LevelUpColor);
    _level->Setup(std::to_string(info.LevelBefore.MaxLevel));
    _level->SetAfter(std::to_string(info.LevelAfter.MaxLevel));
    EachStatus(_status, info.StatusBefore, [](auto& row, const auto& text) { row.Setup(text); });
    EachStatus(_status, info.StatusAfter, [](auto& row, const auto& text) { row.SetAfter(text); });
}

// The layout

Task<Ptr<UILayoutTrainingDirection>> UILayoutTrainingDirection::Create(Ptr<SceneObject> parent,
                                                                       Ptr<Texture> stagePicture) {
    const auto layout =
        co_await ui::CreateWidget<UILayoutTrainingDirection>(s_trainingDirection.Address(), parent);
    if (!layout) co_return nullptr;
    layout->GetSceneObject()->SetActive(false);
    layout->_directionTexture->SetTexture(stagePicture);
    layout->_directionTexture->SetEnabled(false);
    int window = 0;
    for (const auto& button : layout->_okButtons)
        button->SetButtonEventWithCancel({layout, [layout] { layout->OnOkButton(); }},
                                         "TrainingDirectionOk" + std::to_string(window++));
    // The back key skips as long as there is something to skip.
    layout->_skipButton->SetButtonEventWithCancel({layout, [layout] { layout->OnSkipButton(); }},
                                                  "TrainingDirectionSkip");
    co_return layout;
}

Vector3 UILayoutTrainingDirection::GetMainObjectPosition() const {
    return _mainObjectPosition->GetTransform()->Position();
}
void UILayoutTrainingDirection::SetCloseButtonInteractable(bool enable) {
    for (const auto& button : _okButtons) button->SetEnable(enable);
}

static std::string EffectText(const data::Buff& buff, int level) {
    return UIUtility::GetSignedNumberString(std::trunc(buff.GetEffectValue(level)));
}

void UILayoutTrainingDirection::Fill(const TrainingInfo& info) {
    const bool isCharacter = info.PlacementType == DioramaPlacementType::Character;
    const bool isLevelUp = info.TrainingType == TrainingType::Level;
    _levelUpRoot->SetActive(isLevelUp);
    SetShown(_rankUpRoot, false);
    SetShown(_itemRankUpRoot, false);
    if (!isLevelUp) return (isCharacter ? _rankUpRoot : _itemRankUpRoot)->Show(info);
    _statusWindow->SetActive(isCharacter);
    _statusItemWindow->SetActive(!isCharacter);
    _levelBar->Setup(info.LevelBefore);
    EachStatus(_status, info.StatusBefore, [](auto& row, const auto& text) { row.Setup(text); });
    for (size_t i = 0; i < _itemSkills.size(); ++i) {
        const bool isShown = i < info.Buffs.size();
        _itemSkills[i]->GetSceneObject()->SetActive(isShown);
        if (isShown)
            _itemSkills[i]->Setup(FormatLeniently(info.Buffs[i].LocalizeBuffDesc(), ""),
                                  EffectText(info.Buffs[i], info.LevelBefore.Level));
    }
}

static int32_t ResultStateOf(const TrainingInfo& info) {
    const bool isCharacter = info.PlacementType == DioramaPlacementType::Character;
    if (info.TrainingType == TrainingType::Level)
        return isCharacter ? AnimationParam::AnimatorHash_UITraining_ResultIn
                           : AnimationParam::AnimatorHash_UITraining_ResultInItem;
    return isCharacter ? AnimationParam::AnimatorHash_UITraining_ResultInRank
                       : AnimationParam::AnimatorHash_UITraining_ResultInRankItem;
}

Task<> UILayoutTrainingDirection::Show(TrainingInfo info, std::function<void()> onStart) {
    const auto token = GetCancellationToken();
    GetSceneObject()->SetActive(true);
    Fill(info);
    co_await ui::InOutAnimation::In(GetComponent<Animator>(), token);
    _isStarted = true;
    onStart();
    _directionTexture->SetEnabled(true);
    co_await wait::Until([this] { return _directionEnd || _skip; }, LoopTiming::Update, token);

    _skipButton->GetSceneObject()->SetActive(false);
    const int32_t state = ResultStateOf(info);
    _windowAnim->Play(state);
    const auto isShown = [this, state] {
        const auto now = _windowAnim->CurrentState();
        return _skip || now.shortNameHash != state || now.normalizedTime >= 1;
    };
    co_await wait::Until(isShown, LoopTiming::Update, token);
    if (info.TrainingType == TrainingType::Level) co_await PlayLevel(std::move(info), token);
}

Task<> UILayoutTrainingDirection::PlayLevel(TrainingInfo info, CancellationToken token) {
    using Success = TrainingInfo::Success;
    _successAnim->Play(info.Grade == Success::Super ? AnimationParam::AnimatorHash_UITraining_SuperSuccess
                       : info.Grade == Success::Great
                           ? AnimationParam::AnimatorHash_UITraining_GreatSuccess
                           : AnimationParam::AnimatorHash_UITraining_NormalSuccess);
    ui::PlaybackSeHandlerRef counting = ui::EmptyPlaybackSeHandler::Shared();
    const ScopeEnd end([&] {
        counting->Dispose();
        if (_levelBar) _levelBar->Skip();
    });
    _levelBar->OnChangeLevel = [this, info] { OnLevelUp(info); };
    _levelBar->Overwrite(info.LevelAfter);
    if (const auto player = ServiceLocator<ui::ISystemSePlayer>::Instance())
        counting = co_await player->PlaySe(ui::SystemSeCue::training_exp);
    co_await wait::While([this] { return _levelBar->IsMoving(); }, LoopTiming::Update, token);
}

void UILayoutTrainingDirection::OnLevelUp(const TrainingInfo& info) {
    const bool isCharacter = info.PlacementType == DioramaPlacementType::Character;
    ui::PlaySystemSe("training_levelup");
    _windowAnim->Play(isCharacter ? AnimationParam::AnimatorHash_UITraining_LevelUp
                                  : AnimationParam::AnimatorHash_UITraining_LevelUpItem);
    EachStatus(_status, info.StatusAfter, [](auto& row, const auto& text) { row.SetAfter(text); });
    for (size_t i = 0; i < std::min(_itemSkills.size(), info.Buffs.size()); ++i)
        _itemSkills[i]->SetAfter(EffectText(info.Buffs[i], info.LevelAfter.Level));
}

// The end

void UILayoutTrainingDirection::OnSkipButton() {
    if (!_isStarted) return;
    if (_skip) return OnOkButton();
    _skip = true;
    _skipButton->GetSceneObject()->SetActive(false);
    if (OnSkip) OnSkip();
}

void UILayoutTrainingDirection::OnOkButton() {
    if (!_directionEnd && !_skip) return;
    SetCloseButtonInteractable(false);
    AsyncFlow::Run(Leave());
    if (OnClose) OnClose();
}
Task<> UILayoutTrainingDirection::Leave() {
    _levelBar->Skip();
    return ui::InOutAnimation::Out(GetComponent<Animator>(), GetCancellationToken());
}

}  // namespace game::screens
