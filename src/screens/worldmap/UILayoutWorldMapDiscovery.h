#pragma once

#include "framework/async/Cancellation.h"
#include "platform/animation/Callable.h"
#include "platform/template/Serialized.h"
#include "ui/tutorial/UIPartsScreenButton.h"

namespace platform {
class Label;
class Timeline;
}  // namespace platform
namespace game::ui {
class RadialBlurVolume;
}

namespace game::screens {

enum class DiscoveryEffectType { None = 0, Dungeon = 1, Quest = 2, SearchQuest = 3 };

struct WorldMapDiscoveryDef {  // seconds, and degrees
    static constexpr float CameraMoveSecond = 0.75f;
    static constexpr float CameraZoomSecond = 2;
    static constexpr float CameraZoomFov = 20;
};

// One of the animations that are drawn by lot before the place is revealed.
class DiscoveryLotteryAnimation final : public Component {
public:
    Ptr<Timeline> TimeLine() const { return _timeLine; }
    float WeightOf(int rank) const;  // ranks beyond the last one are like it

private:
    Serialized<Timeline> _timeLine{"timeLine"};
    Serialized<std::vector<float>> _weight{"weight", {1.0f}};  // by ranks, from 1 on
};

// A star of a rank; above five ranks the first ones are of another kind.
class UIPartsDiscoveryStar final : public CancellationComponent {
public:
    void Setup(bool is5over);

private:
    Serialized<SceneObject> _star{"star"}, _star5over{"star5over"};
};

// Lies over the map while a place is discovered: its name, its rank, and what is played. The animations say
// when the clouds open, the marker appears and the camera comes nearer. Every wait ends with a cancellation
// when the layout goes.
class UILayoutWorldMapDiscovery final : public CancellationComponent {
public:
    struct Options {
        bool IsWaitHideCloud = false;   // the marker comes a moment after the clouds open
        bool IsShowRankEffect = false;  // the rank decides by lot what is played
        bool IsShowMedalIcon = false;
    };
    static Task<Ptr<UILayoutWorldMapDiscovery>> Create(Ptr<SceneObject> parent);
    bool Init(Ptr<ui::RadialBlurVolume> blurVolume, Options options);  // false without the blur

    std::function<Task<>()> OnHideCloud;
    std::function<void()> OnShowDungeon;
    std::function<void(float zoomSecond, float fov)> OnZoomCamera;
    Ptr<ui::UIPartsScreenButton> ScreenButton() const { return _screenButton; }

    void SetName(const std::string& name);
    void SetVisibleIcon(DiscoveryEffectType effectType);
    // The stars of the rank, or the icons of an investigation when there is one.
    void SetRank(int rank, int investigation);
    void HideRank();

    Task<> PlayInAnim();   // with the blur
    Task<> PlayOutAnim();  // and the blur ends
    Task<> PlayRankLotteryEffect(int rank);
    Task<> PlayDiscovery();  // until the place is revealed
    Task<> WaitForEffect();
    Task<> PlayCameraZoom(CancellationToken token);

private:
    Task<> Play(Ptr<Timeline> timeline);
    Task<> Delay(float seconds);
    size_t GetRandomDiscoveryAnimIndex(int rank) const;
    void PlayCameraZoomFromTimeline();
    void PlayDiscoveryEffectFromTimeline();
    Task<> Reveal();

    Serialized<Timeline> _inAnim{"inAnim"}, _outAnim{"outAnim"}, _discovery{"discovery"},
        _medalTimeLine{"medalTimeLine"};
    Serialized<ui::UIPartsScreenButton> _screenButton{"screenButton"};
    Serialized<SceneObject> _mapIcon{"mapIcon"}, _bookIcon{"bookIcon"};
    Serialized<Label> _name{"name"};
    Serialized<std::vector<UIPartsDiscoveryStar>> _starIcons{"starIcons"},
        _investigationIcons{"investigationIcons"};
    Serialized<SceneObject> _starParent{"starParent"}, _investigationParent{"investigationParent"};
    Serialized<float> _hideCloudWaitSec{"hideCloudWaitSec", 0.5f};
    Serialized<float> _beginWaitLotteryDiscoverySec{"beginWaitLotteryDiscoverySec", 0.5f};
    Serialized<float> _zoomSecond{"zoomSecond", WorldMapDiscoveryDef::CameraZoomSecond};
    Serialized<float> _zoomFov{"zoomFov", WorldMapDiscoveryDef::CameraZoomFov};
    Serialized<std::vector<DiscoveryLotteryAnimation>> _params{"params"};
    Callable _zoomSignal{"PlayCameraZoomFromTimeline", [this] { PlayCameraZoomFromTimeline(); }};
    Callable _revealSignal{"PlayDiscoveryEffectFromTimeline", [this] { PlayDiscoveryEffectFromTimeline(); }};

    Ptr<ui::RadialBlurVolume> _blurVolume;
    AutoReleaseHandle _blur;
    Options _options;
    enum class Revealing { No, Begun, Done } _revealing = Revealing::No;
};

}  // namespace game::screens
