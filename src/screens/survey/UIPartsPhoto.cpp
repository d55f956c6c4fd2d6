#include "screens/survey/UIPartsPhoto.h"

#include "data/view/UIUtility.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "screens/survey/Shown.h"
#include "ui/widgets/TextWidgets.h"
#include "ui/widgets/UIStatus.h"

namespace game::screens {

static const Template<UIPartsPhoto> s_photo{"Prefabs/UI/OutGame/WorldMap/UI_Parts_Photo"};

void UIPartsPhoto::Setup(const SurveyPlanPhotoViewModel& photo) {
    UpdateLevel(photo.Level);
    _element->Set(photo.Element);
    const bool isInvestigated = photo.DungeonType && net::IsFreeOrSearchQuest(*photo.DungeonType);
    _rank->Setup(isInvestigated ? 0 : photo.Rank);
    _investigation->SetUpInvestigation(isInvestigated ? std::max(photo.Investigation, 1) : 0);
    if (photo.Capture) {
        _photo->SetOwnTexture(photo.Capture);
        SetShown(_photo, true);
    }
    const bool hasCaptureRank = _bossMaxRankText && photo.CaptureRank;
    if (hasCaptureRank) data::UIUtility::SetText(_bossMaxRankText, std::to_string(*photo.CaptureRank));
    SetShown(_bossStatusRoot, hasCaptureRank);
}

void UIPartsPhoto::UpdateLevel(int level) { data::UIUtility::SetText(_level, std::to_string(level)); }

void UIPartsPhoto::WarnOfStrength(bool isAboveCrew) { SetShown(_strengthWarning, isAboveCrew); }

}  // namespace game::screens
