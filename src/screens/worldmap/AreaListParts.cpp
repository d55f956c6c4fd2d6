#include "screens/worldmap/AreaListParts.h"

#include "framework/localization/Localization.h"
#include "framework/settings/UIResources.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "ui/widgets/UIButton.h"

namespace game::screens {

static const ComponentType<UIPartsCampaignBadge> s_campaignBadge;
static const ComponentType<UIWorldMapAreaList> s_worldMapAreaList;
static const Template<UIPartsWorldMapAreaCell> s_worldMapAreaCell{
    "Prefabs/UI/OutGame/WorldMapAreaList/UI_Parts_WorldMapAreaCell"};

void UIPartsCampaignBadge::SetUp(std::vector<std::string> campaignTextList) {
    GetSceneObject()->SetActive(!campaignTextList.empty());
    if (!campaignTextList.empty())
        AsyncFlow::Run(LoopSwitchCampaign(std::move(campaignTextList), GetCancellationToken()));
}

Task<> UIPartsCampaignBadge::LoopSwitchCampaign(std::vector<std::string> texts, CancellationToken token) {
    _campaignText->SetText(texts[0]);
    for (size_t next = 1; texts.size() > 1; ++next) {
        co_await wait::Seconds(_duration, false, LoopTiming::Update, token);
        _campaignText->SetText(texts[next % texts.size()]);
    }
}

void UIPartsWorldMapAreaCell::SetUp(const UIWorldMapAreaModel& model, std::function<void()> onClick) {
    _areaButton->SetButtonEvent({this, std::move(onClick)});
    _areaDescription->SetText(model.AreaDescription);
    _currentArea->SetActive(model.IsCurrentArea);
    _campaignBadge->SetUp(model.CampaignTextList);
    _areaUnlock->SetActive(model.Category != data::EnumAreaListCategory::Main && !model.IsEventRelease);
    _areaUnlockText->SetText(Localization::Get("world_map_area_event_release_conditions"));
    _starCount->SetText(ToText(model.StarCount));
    AsyncFlow::Run(SetAreaIcon(model.AreaIconId));
}

Task<> UIPartsWorldMapAreaCell::SetAreaIcon(std::string areaIconId) {
    _areaIcon->GetSceneObject()->SetActive(false);
    const bool isThere = co_await _areaIconPicture.Load(
        _areaIcon, UIResources::IconHelper::GetAreaIconSPath(areaIconId), GetCancellationToken());
    _areaIcon->GetSceneObject()->SetActive(isThere);
}

void UIWorldMapAreaList::SetData(const std::vector<UIWorldMapAreaModel>& models) {
    const Ptr<SceneObject> original = _cell->GetSceneObject();
    for (const auto& child : _contents->Children()) {
        if (child != original) Destroy(child);
    }
    for (const auto& model : models) {
        const auto object = Clone(*original, _contents);
        object->SetActive(true);
        object->GetComponent<UIPartsWorldMapAreaCell>()->SetUp(model, [this, id = model.AreaId] {
            if (OnSelected) OnSelected(id);
        });
    }
}

}  // namespace game::screens
