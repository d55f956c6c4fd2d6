#pragma once

#include "data/records/Enumerations.h"
#include "framework/async/Cancellation.h"
#include "framework/settings/GameEnums.h"
#include "platform/draw/Texture.h"
#include "platform/template/Serialized.h"

namespace platform {
class Label;
class RawImage;
}  // namespace platform
namespace game::ui {
class UIElement;
class UIStatusRankDungeon;
}  // namespace game::ui

namespace game::screens {

struct SurveyPlanPhotoViewModel {
    Ref<Texture> Capture;  // may be none
    std::optional<data::EnumDungeonType> DungeonType;
    EnumElementType Element = EnumElementType::Unknown;
    int Level = 0;
    int Rank = 0;
    int Investigation = 0;
    std::optional<int> CaptureRank;  // that the player has reached with what waits there
};

// The picture of a dungeon with its level, element and difficulty.
class UIPartsPhoto final : public CancellationComponent {
public:
    void Setup(const SurveyPlanPhotoViewModel& photo);
    void UpdateLevel(int level);
    void WarnOfStrength(bool isAboveCrew);

private:
    Serialized<RawImage> _photo{"photo"};
    Serialized<Label> _level{"level"};
    Serialized<ui::UIElement> _element{"element"};
    Serialized<ui::UIStatusRankDungeon> _rank{"rank"}, _investigation{"investigation"};
    Serialized<SceneObject> _strengthWarning{"strengthWarning", Optional};
    Serialized<SceneObject> _bossStatusRoot{"bossStatusRoot", Optional};
    Serialized<Label> _bossMaxRankText{"bossMaxRankText", Optional};
};

}  // namespace game::screens
