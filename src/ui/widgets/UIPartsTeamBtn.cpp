/*
 * Sums up a formation of the player and shows it as a team button. TeamListInfo looks the members
 * up among the player's characters and keeps what the icons need; UIPartsTeamBtn writes this to
 * its labels and icons, and UIPartsTeamBtnCondition reads the same list by the same indices to
 * fade members. A summary without members stands for an empty team in all of them. FormationIconUI
 * is separate and loads only the picture of a team's number.
 */
#include "ui/widgets/UIPartsTeamBtn.h"

#include <algorithm>

#include "data/rows/CharacterRows.h"
#include "data/user/UserDataManager.h"
#include "data/view/UIUtility.h"
#include "framework/math/MathUtility.h"
#include "framework/settings/UIResources.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "platform/text/Format.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "ui/common/ElementColors.h"
#include "ui/widgets/ExButton.h"
#include "ui/widgets/TextWidgets.h"
#include "ui/widgets/TimelineHelper.h"
#include "ui/widgets/UIPlacementIcon.h"

namespace game::ui {

static const Template<UIPartsTeamBtn> s_teamBtn{"Prefabs/UI/Common/UI_Parts_TeamBtn"};
static const ComponentType<UIPartsTeamBtnCondition> s_teamBtnCondition;
static const ComponentType<FormationIconUI> s_formationIcon;

// The result can be null, so the callers here test it before use.
static std::shared_ptr<const data::UserCharacter> OwnedCharacter(const std::string& uniqueId) {
    return data::UserDataManager::GetInstance()->UserCharacterData.Get(uniqueId);
}

// Summary

TeamListInfo::TeamListInfo(int index, const data::UserFormation& formation,
                           const std::vector<std::string>& ngCharacterList)
    : Index(index) {
    const auto leader =
        formation.Leader().IsCharacter() ? OwnedCharacter(formation.Leader().TargetUniqueId) : nullptr;
    // Without a leader, or with one whose diorama data is empty, the members are not even looked
    // at: the list stays empty and the average 0.
    if (!leader || leader->DioramaMasterData().IsEmpty()) return;
    int levels = 0;
    for (const auto& placement : formation.Placements()) {
        const auto member = placement.IsCharacter() ? OwnedCharacter(placement.TargetUniqueId) : nullptr;
        // Skipped placements leave no gap: a character, something else and a character give the
        // icons 0 and 1, so an index here is not the index of the placement.
        if (!member) continue;
        levels += member->Level;
        const auto& row = member->MasterData();
        // The list of those not admitted is compared with the id of the player's copy, so another
        // copy of the same kind isn't marked. The asset references stay null, which makes the
        // button find the pictures by kind and element.
        IconInfos.push_back({.UniqueId = member->Id,
                             .CharacterId = row.CharacterId,
                             .Element = member->GetElementType(),
                             .Rarity = row.Rarity,
                             .Rank = member->Rank,
                             .IsClolorDiff = member->ColorFlag,
                             .IsNgCharacter = std::ranges::count(ngCharacterList, member->Id) > 0});
    }
    // The average is over the members found, not over all placements: levels 10, 20 and 33 give 63
    // / 3 = 21.
    AvgLevel = MathUtility::SafeFloatToInt(static_cast<float>(levels) / static_cast<float>(IconInfos.size()));
}

// Button

void UIPartsTeamBtn::Setup(const TeamListInfo& info, bool enableIconButton) {
    Setup();
    // The exchange gives back the old value, so the favourite button is added on the first Setup
    // only, however often this one is filled again.
    if (!std::exchange(_hasFavoriteButton, true)) AddButton(_favorite, std::string("favorite"));
    // Indices count from 0, but the player sees the first team as 1.
    data::UIUtility::SetText(_number, data::UIUtility::NumToString(info.Index + 1));
    data::UIUtility::SetText(_level, info.AvgLevel < 1 ? "---" : data::UIUtility::NumToString(info.AvgLevel));
    SetElement(info.Element(), info.IconInfos.empty() ? info.EmptyElementAssetReference
                                                      : info.IconInfos.front().ElementAssetReference);
    // Runs over the icons and not the members: with five icons and three members, icons 3 and 4
    // are hidden, and members beyond the last icon aren't shown.
    for (size_t i = 0; i < _iconList.size(); ++i) {
        const bool isThere = i < info.IconInfos.size();
        _iconList[i]->SetHidden(!isThere);
        if (isThere) ShowMember(*_iconList[i], info.IconInfos[i], enableIconButton);
    }
}

void UIPartsTeamBtn::ShowMember(UIPlacementIcon& icon, const TeamListInfo::IconInfo& info,
                                bool enableButton) {
    // Comes first, because it clears what an earlier team left, such as selection and status. The
    // level is left out.
    icon.Setup(false, enableButton);
    icon.RemoveInteractable();
    icon.SetElementColor(info.Element, true);
    icon.SetRank(info.Rank);
    icon.SetColorDiff(info.IsClolorDiff);
    if (info.IconAssetReference) {
        icon.SetIconSprite(Ref<Sprite>::Share(info.IconAssetReference->Value<Sprite>()));
    } else {
        icon.SetIconByMaster(DioramaPlacementType::Character, info.CharacterId);
    }
    // Keeps only the id, as the summary may be gone by the time of the tap, and looks again
    // whether the player still has the character.
    icon.OnClickUp = [this, id = info.UniqueId] {
        if (OnCharacterTap && OwnedCharacter(id)) OnCharacterTap(DioramaPlacementType::Character, id);
    };
}

// A given sprite replaces only the symbol; the frame takes its colour from the element in both
// cases. Without a symbol the frame isn't touched either.
void UIPartsTeamBtn::SetElement(EnumElementType element, const assets::AssetReferenceRef& sprite) {
    if (!_element) return;
    if (sprite) {
        _element->Set(Ref<Sprite>::Share(sprite->Value<Sprite>()));
    } else {
        _element->Set(element);
    }
    _elementFrame->SetColor(ElementColorTable::GetColor(element));
}

void UIPartsTeamBtn::ChangeSelected(bool enable) {
    const Ptr<Timeline> timeline = enable ? _offToOnTimeline : _onToOffTimeline;
    // Both directions share one source, and its token reaches the wait as well as the playing.
    AsyncFlow::CancellableTaskRun(
        _selection, [this, timeline](CancellationToken latest) { return PlaySelection(timeline, latest); });
}
// A list fills its buttons before they are seen.
Task<> UIPartsTeamBtn::PlaySelection(Ptr<Timeline> timeline, CancellationToken latest) {
    if (timeline && !timeline->IsActiveAndEnabled()) {
        // Also ends when the timeline is gone; otherwise the wait would last until it is
        // cancelled.
        co_await wait::Until([=] { return !timeline || timeline->IsActiveAndEnabled(); }, LoopTiming::Update,
                             LinkedToken(latest));
    }
    co_await TimelineHelper::PlayTimeline(timeline, GetCancellationToken(), false, latest);
}
void UIPartsTeamBtn::EnableFavorite(bool enable, bool isImmediate) {
    _favorite->ChangeState(enable, isImmediate, true);
}

void UIPartsTeamBtnCondition::Setup(const TeamListInfo& info) {
    if (!_rootObject || _fades.empty()) return;
    _rootObject->SetActive(!info.IconInfos.empty());
    // Fades beyond the last member are switched off, so none is left over from a larger team.
    for (size_t i = 0; i < _fades.size(); ++i)
        _fades[i]->SetActive(i < info.IconInfos.size() && info.IconInfos[i].IsNgCharacter);
}

Task<> FormationIconUI::SetupTeamNumIcon(EnumElementType element, int teamNum, CancellationToken token) {
    _teamNumIcon->SetColor(ElementColorTable::GetColor(element));
    // Hidden while loading, so that the number of a former team isn't seen in the new colour. Team
    // 3 asks for "UI_IconTeamNum03".
    _teamNumIcon->GetSceneObject()->SetActive(false);
    const auto name = Format("UI_IconTeamNum{0:d2}", teamNum);
    co_await _picture.Load(_teamNumIcon, UIResources::IconHelper::GetTeamNumIconPath(name),
                           LinkedToken(token));
    _teamNumIcon->GetSceneObject()->SetActive(true);
}

}  // namespace game::ui
