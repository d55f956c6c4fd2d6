#pragma once

#include <string>
#include <vector>

#include "framework/async/Cancellation.h"
#include "framework/math/MathUtility.h"
#include "platform/record/Enum.h"
#include "platform/record/Fields.h"
#include "platform/template/Serialized.h"
#include "ui/widgets/PictureSlot.h"

namespace platform {
class Image;
class Label;
class Rectangle;
}  // namespace platform

namespace game::ui {

class UISimpleBar;

// The ranks of leagues and of the rankings of events.
ENUM(EnumRankIconType, None, Iron, Bronze, Silver, Gold, Top100, Top80, Top60, Top40, Top20, Top10, Top5,
     Top4, Top3, Top2, Top1);

struct RankIconData {
    EnumRankIconType RankIconType = EnumRankIconType::None;
    std::string RankIconSprite;  // address
    FIELDS(RankIconData, RankIconType, RankIconSprite)
};

class UIPartsRankIcon final : public CancellationComponent {
public:
    void SetIcon(EnumRankIconType rankIconType);  // a rank without a picture leaves the one before

private:
    Serialized<Image> _rankIcon{"rankIcon"};
    Serialized<std::vector<RankIconData>> _rankIconData{"rankIconData"};
    PictureSlot _picture;
};

// How far it is to the next rank.
class UIPartsRankGauge final : public CancellationComponent {
public:
    void SetRankIcon(EnumRankIconType rankIconType) { _rankIcon->SetIcon(rankIconType); }
    void SetGaugeRate(float rate);
    void SetAddPoint(std::string_view point);
    void SetSubPoint(std::string_view point);
    void SetNextPoint(std::string_view nextPoint);
    void SetTotalPoint(std::string_view totalPoint);
    void SetCurrentRankName(std::string_view rankName);
    void SetActiveAddPoint(bool isActive);
    void SetActiveSubPoint(bool isActive);
    void SetActiveNextPoint(bool isActive);
    void SetActiveCurrentRank(bool isActive);

    // For those who animate it.
    EasingType GaugeEasingType() const { return _gaugeEasingType; }
    float GaugeDuration() const { return _gaugeDuration; }

private:
    Serialized<UIPartsRankIcon> _rankIcon{"rankIcon"};
    Serialized<UISimpleBar> _gauge{"gauge"};
    Serialized<Label> _addPoint{"addPoint"}, _subPoint{"subPoint"};
    Serialized<Label> _nextPoint{"nextPoint"}, _totalPoint{"totalPoint"};
    Serialized<SceneObject> _currentRank{"currentRank"};
    Serialized<Label> _currentRankName{"currentRankName"};
    Serialized<EasingType> _gaugeEasingType{"gaugeEasingType", EasingType::EaseOutCirc};
    Serialized<float> _gaugeDuration{"gaugeDuration", 0.75f};
};

// A bar as wide as a share of its frame.
class UISlicedBar final : public Component {
public:
    void Setup(float rate = 0);

private:
    Serialized<Rectangle> _gauge{"gauge"};
    Serialized<Rectangle> _gaugeBase{"gaugeBase"};
};

}  // namespace game::ui
