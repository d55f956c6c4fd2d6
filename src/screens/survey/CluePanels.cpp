#include "screens/survey/CluePanels.h"

#include "assets/loader/ResourceLoader.h"
#include "data/rows/DungeonObjectRows.h"
#include "data/view/UIUtility.h"
#include "platform/animation/Timeline.h"
#include "platform/log/Log.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "platform/ui/Layout.h"
#include "screens/survey/ClueIcons.h"
#include "screens/survey/Shown.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIPartsIcon.h"

namespace game::screens {

static const Template<UIPartsClue> s_clue{"Prefabs/UI/OutGame/Result/UI_Parts_Clue"};
static const Template<UIPartsClueSurvey> s_clueSurvey{"Prefabs/UI/OutGame/WorldMap/UI_Parts_ClueSurvey"};
static const ComponentType<UIPartsSelectClueContents> s_selectClueContents;
static const ComponentType<UILayoutPastClueIconSet> s_pastClueIconSet;

// A reward's picture is smaller than that of a place, and lies lower.
static constexpr float c_rewardIconScale = 0.75f;
static constexpr Vector3 c_rewardIconOffset{0, 5, 0}, c_defaultIconOffset{0, 21, 0};
static constexpr Color c_silhouetteIconColor{0, 0, 0, 0.6f};

void UIPartsClue::Setup(const ClueIconViewModel& clue) {
    const bool isReward = clue.Category == data::EnumClueCategory::Reward;
    const bool isUnexploredLand = clue.Clue->IsContainsUnexploredLandType();
    const bool hasRewardLook = isReward || isUnexploredLand;
    ClearChildEffects();
    ShowPicture(clue);
    ShowPhoto(clue, hasRewardLook);
    SetShown(_clueBG, !hasRewardLook);
    SetShown(_rewardBG, hasRewardLook);
    SetShown(_rewardBGLight, hasRewardLook);
    SetShown(_clueSelectLine, !hasRewardLook);
    SetShown(_rewardSelectLine, hasRewardLook);
    _uiButton->SetButtonEvent({this, [this] {
                                   if (OnClick) OnClick();
                               }});
}

void UIPartsClue::ShowPicture(const ClueIconViewModel& clue) {
    SetShown(_icon, false);
    SetShown(_typeIcon, false);
    SetShown(_typeIconCloud, false);
    _iconPicture.Clear();
    _typeIconPicture.Clear();
    if (_icon) {
        _icon->SetColor(clue.IsGrayOut      ? _grayOutColor
                        : clue.IsSilhouette ? c_silhouetteIconColor
                                            : _defaultColor);
        const float scale = clue.IsRequiredIconScaling ? c_rewardIconScale : 1;
        _icon->GetTransform()->SetLocalPosition(clue.IsRequiredIconScaling ? c_rewardIconOffset
                                                                           : c_defaultIconOffset);
        _icon->GetTransform()->SetLocalScale({scale, scale, scale});
    }
    if (!clue.IconPath.empty()) {
        AsyncFlow::Run(LoadIcon(clue.IconPath));
    } else if (clue.Category == data::EnumClueCategory::Search) {
        AsyncFlow::Run(LoadTypeIcon(ClueIconHelper::GetClueIconPath(*clue.Clue),
                                    clue.Clue->IsContainsUnexploredLandType()));
    }
}

Task<> UIPartsClue::LoadIcon(std::string path) {
    if (co_await _iconPicture.Load(_icon, std::move(path), GetCancellationToken())) SetShown(_icon, true);
}

Task<> UIPartsClue::LoadTypeIcon(std::string path, bool isUnexploredLand) {
    const Ptr<Image> target = isUnexploredLand ? _typeIconCloud : _typeIcon;
    target->GetTransform()->SetLocalPosition({0, isUnexploredLand ? 2.0f : 22.0f, 0});
    if (co_await _typeIconPicture.Load(target, std::move(path), GetCancellationToken()))
        SetShown(target, true);
}

// The one that isn't meant stays hidden. Without a picture both are as they were.
void UIPartsClue::ShowPhoto(const ClueIconViewModel& clue, bool isLarge) {
    if (!clue.Capture) return;
    _cluePhoto->SetOwnTexture(clue.Capture);
    SetShown(_cluePhoto, !isLarge);
    if (_photo) _photo->SetOwnTexture(clue.Capture);
    SetShown(_photo, isLarge);
}

void UIPartsClue::PlaySelect() {
    ui::PlaySystemSe("result_select");
    _isSelected = true;
    _select->Play();
}
void UIPartsClue::PlayUnSelect() {
    _isSelected = false;
    _unSelect->Play();
}
void UIPartsClue::PlayAppear() {
    ui::PlaySystemSe("result_details");
    _appear->Play();
}

void UIPartsClue::CallEffect(UIPartsClueAppearEffectType type) {
    if (OnCallEffect) OnCallEffect(type);
}
void UIPartsClue::AddChildEffect(const Ptr<SceneObject>& effect) {
    effect->SetParent(GetSceneObject(), false);
    _childEffects.push_back(effect);
}
void UIPartsClue::ClearChildEffects() {
    for (const auto& effect : std::exchange(_childEffects, {})) {
        if (effect) Destroy(effect);
    }
}
void UIPartsClue::OnDestroyed() {
    CancellationComponent::OnDestroyed();
    ClearChildEffects();
}

void ClueText::Show(const ClueIconViewModel& clue, CancellationToken token) {
    for (const auto& mark : _clueRankItemIcons) SetShown(mark, false);
    _latest.Cancel();
    data::UIUtility::SetText(_clueDescription, clue.Description);
    const bool hasItemMarks = clue.IsUseOriginalClueQualityIcon;
    data::UIUtility::SetText(_clueSubTitle,
                             hasItemMarks ? clue.SubTitle : clue.SubTitle + clue.SubTitleQuality);
    Layout::RebuildNow(*RectangleOf(*_clueSubTitle));
    if (!hasItemMarks || clue.IconPath.empty() || clue.Quality < 1) return;

    const auto count = std::min<size_t>(clue.Quality, _clueRankItemIcons.size());
    const std::vector<Ptr<Image>> marks(_clueRankItemIcons.begin(), _clueRankItemIcons.begin() + count);
    const Color color = clue.IsGrayOut ? _grayOutClueRankColor : _defaultClueRankColor;
    AsyncFlow::CancellableTaskRun(
        _latest,
        [=, path = clue.IconPath, sprites = _sprites](CancellationToken latest) {
            return ShowQuality(marks, color, path, sprites, latest);
        },
        token);
}

Task<> ClueText::ShowQuality(std::vector<Ptr<Image>> marks, Color color, std::string path,
                             std::shared_ptr<Sprites> sprites, CancellationToken token) {
    if (!sprites->contains(path)) {
        auto loaded = co_await assets::ResourceLoader::GetAsset<Sprite>(path, token);
        token.ThrowIfCancellationRequested();
        if (!loaded) co_return;
        (*sprites)[path] = std::move(loaded);
    }
    const auto sprite = (*sprites)[path]->GetOriginal(assets::HolderCollectionType::NoCollection);
    for (const auto& mark : marks) {
        if (!mark) continue;
        mark->SetSprite(Ref<Sprite>::Share(sprite));
        mark->SetColor(color);
        SetShown(mark, true);
    }
}

void UIPartsClueSurvey::Setup(const ClueIconViewModel& clue) {
    _partsClue->Setup(clue);
    _partsSelectClueContents->SetViewModel(clue);
}

void UILayoutPastClueIconSet::SettingPastClueList(std::vector<RewardQuestPastClueIconViewModel> pastClues) {
    if (pastClues.size() > _icons.size()) {
        Log::Warning("rewardQuestPastClueIconViewModels.Count > _icons.Count " +
                     std::to_string(pastClues.size()) + " > " + std::to_string(_icons.size()));
        return;
    }
    _loadingIconQueue.clear();
    for (size_t i = 0; i < _icons.size(); ++i) {
        const auto& icon = _icons[i];
        icon->SetActive(i < pastClues.size());
        if (i >= pastClues.size()) continue;
        auto& clue = pastClues[i];
        if (clue.IsSetIcon()) {
            icon->SetIcon(clue.UIIconType, clue.UIIconName);
        } else if (clue.IsSetIconPath()) {
            icon->SetIcon(clue.IconPath);
        } else {
            _loadingIconQueue.push_back([icon, clue]() mutable {
                if (const auto texture = clue.Texture(); texture && icon) icon->SetIcon(texture);
            });
        }
    }
}

void UILayoutPastClueIconSet::ExecuteLoadingIconQueue() {
    for (const auto& load : std::exchange(_loadingIconQueue, {})) load();
}

}  // namespace game::screens
