#pragma once

#include "framework/async/Cancellation.h"
#include "platform/template/Serialized.h"
#include "screens/worldmap/AreaListModels.h"
#include "ui/widgets/PictureSlot.h"

namespace platform {
class Image;
class Label;
}  // namespace platform
namespace game::ui {
class UIButton;
}

namespace game::screens {

// Tells of the campaigns of a sea, one after the other.
class UIPartsCampaignBadge final : public CancellationComponent {
public:
    void SetUp(std::vector<std::string> campaignTextList);  // hidden without any

private:
    Task<> LoopSwitchCampaign(std::vector<std::string> texts, CancellationToken token);

    Serialized<Label> _campaignText{"campaignText"};
    Serialized<float> _duration{"duration", 3.0f};  // of each
};

class UIPartsWorldMapAreaCell final : public CancellationComponent {
public:
    void SetUp(const UIWorldMapAreaModel& model, std::function<void()> onClick);

private:
    Task<> SetAreaIcon(std::string areaIconId);  // hidden until it has come

    Serialized<SceneObject> _currentArea{"currentArea"};
    Serialized<UIPartsCampaignBadge> _campaignBadge{"campaignBadge"};
    Serialized<Label> _areaDescription{"areaDescription"};
    Serialized<Image> _areaIcon{"areaIcon"};
    Serialized<SceneObject> _areaUnlock{"areaUnlock"};  // over a sea that isn't open yet
    Serialized<Label> _areaUnlockText{"areaUnlockText"};
    Serialized<Label> _starCount{"starCount"};
    Serialized<ui::UIButton> _areaButton{"areaButton"};
    ui::PictureSlot _areaIconPicture;
};

class UIWorldMapAreaList final : public CancellationComponent {
public:
    void SetData(const std::vector<UIWorldMapAreaModel>& models);  // makes all cells anew

    std::function<void(const std::string& areaId)> OnSelected;

private:
    Serialized<UIPartsWorldMapAreaCell> _cell{"cell"};
    Serialized<SceneObject> _contents{"contents"};
};

}  // namespace game::screens
