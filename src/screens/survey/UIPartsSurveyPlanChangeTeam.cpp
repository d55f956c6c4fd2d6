#include "screens/survey/UIPartsSurveyPlanChangeTeam.h"

#include <set>

#include "assets/loader/ResourceLoader.h"
#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/rows/CharacterRows.h"
#include "framework/settings/UIResources.h"
#include "platform/animation/Animator.h"
#include "platform/draw/Sprite.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "screens/survey/Shown.h"
#include "ui/animation/AnimationUtility.h"
#include "ui/widgets/UIButton.h"

namespace game::screens {

static const Template<UIPartsSurveyPlanChangeTeam> s_changeTeam{
    "Prefabs/UI/OutGame/WorldMap/UI_Parts_SurveyPlanChangeTeam"};

static std::string ElementPicture(EnumElementType element) {
    return UIResources::GetElementResName(UIResources::Element::IconName_Color_Format, element);
}

void UIPartsSurveyPlanChangeTeam::Init() {
    _teamLeftArrow->SetButtonEvent({this, [this] {
                                        if (OnTeamChangeLeft) OnTeamChangeLeft();
                                    }});
    _teamRightArrow->SetButtonEvent({this, [this] {
                                         if (OnTeamChangeRight) OnTeamChangeRight();
                                     }});
}

Task<> UIPartsSurveyPlanChangeTeam::SetUp(std::vector<std::string> iconNames, CancellationToken token) {
    ClearLists();
    const auto linked = LinkedToken(token);
    std::vector<Task<>> loads;
    for (const auto& name : std::set<std::string>(iconNames.begin(), iconNames.end()))
        loads.push_back(Load(name, UIResources::IconHelper::GetCharacterIconPath(name), linked));
    for (int element = 0; element < static_cast<int>(EnumElementType::Max); ++element) {
        const auto name = ElementPicture(static_cast<EnumElementType>(element));
        loads.push_back(Load(name, UIResources::IconHelper::GetElementIconPath(name), linked));
    }
    co_await wait::All(std::move(loads));
}

Task<> UIPartsSurveyPlanChangeTeam::Load(std::string name, std::string path, CancellationToken token) {
    const auto picture = co_await assets::ResourceLoader::GetAssetReference<Sprite>(std::move(path), token);
    if (!picture) co_return;
    if (token.IsCancellationRequested() || Picture(name)) {
        picture->Release();
    } else {
        _pictures[name] = picture;
    }
}

void UIPartsSurveyPlanChangeTeam::ClearLists() {
    for (const auto& [name, picture] : std::exchange(_pictures, {})) picture->Release();
}
void UIPartsSurveyPlanChangeTeam::OnDestroyed() {
    CancellationComponent::OnDestroyed();
    ClearLists();
}

assets::AssetReferenceRef UIPartsSurveyPlanChangeTeam::Picture(const std::string& name) const {
    const auto found = _pictures.find(name);
    return found == _pictures.end() ? nullptr : found->second;
}

void UIPartsSurveyPlanChangeTeam::SetCacheAssetReference(ListInfo& team) const {
    for (auto& member : team.IconInfos) {
        const auto& character = *data::Master<data::CharacterMasterData>().Get(member.CharacterId);
        member.IconAssetReference = Picture(character.ModelName);
        member.ElementAssetReference = Picture(ElementPicture(member.Element));
    }
    if (team.IconInfos.empty())
        team.EmptyElementAssetReference = Picture(ElementPicture(EnumElementType::Unknown));
}

void UIPartsSurveyPlanChangeTeam::Show(Slot slot, const ListInfo& team) {
    _uiPartsTeams.at(slot)->Setup(team, false);
    if (slot < _uiPartsTeamBtnConditions.size()) _uiPartsTeamBtnConditions[slot]->Setup(team);
}

void UIPartsSurveyPlanChangeTeam::SetDataRight(ListInfo origin, ListInfo target,
                                               std::function<void()> onEndAnim, bool immediate,
                                               CancellationToken token) {
    SetCacheAssetReference(origin);
    SetCacheAssetReference(target);
    Show(Centre, origin);
    Show(Right, target);
    AsyncFlow::Run(Slide("Left", immediate, std::move(onEndAnim), std::move(token)));
}
void UIPartsSurveyPlanChangeTeam::SetDataLeft(ListInfo origin, ListInfo target,
                                              std::function<void()> onEndAnim, bool immediate,
                                              CancellationToken token) {
    SetCacheAssetReference(origin);
    SetCacheAssetReference(target);
    Show(Left, target);
    Show(Centre, origin);
    AsyncFlow::Run(Slide("Right", immediate, std::move(onEndAnim), std::move(token)));
}

Task<> UIPartsSurveyPlanChangeTeam::Slide(std::string_view state, bool immediate,
                                          std::function<void()> onEndAnim, CancellationToken token) {
    const auto hash = NameHash(state);
    if (_animator) _animator->Play(hash, 0, immediate ? 1 : 0);
    co_await wait::Until([this, hash] { return ui::AnimationUtility::CheckAnimatorPlayEnd(_animator, hash); },
                         LoopTiming::Update, LinkedToken(token));
    if (onEndAnim) onEndAnim();
}

void UIPartsSurveyPlanChangeTeam::SetTeamChangeArrow(bool enable) {
    SetShown(_teamLeftArrow, enable);
    SetShown(_teamRightArrow, enable);
}

void UIPartsSurveyPlanChangeTeam::SetElementBonus(bool isElementBonusActive, bool hasDungeonElement) {
    _disableBase->SetActive(!isElementBonusActive);
    _arrowAnimator->SetTrigger(isElementBonusActive ? "Up" : "Stay");
    if (hasDungeonElement) _elementBonus->Play("In");
}
void UIPartsSurveyPlanChangeTeam::PlayEventBonusAnimation() { _bonusRateAnimator->Play("In"); }

}  // namespace game::screens
