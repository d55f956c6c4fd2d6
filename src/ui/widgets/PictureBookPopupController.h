#pragma once

#include "framework/async/Cancellation.h"
#include "framework/settings/GameEnums.h"
#include "platform/animation/Callable.h"
#include "platform/template/Serialized.h"

namespace platform {
class Timeline;
}

namespace game::ui {

// How a character pops up in the picture book, with its shadow: Bind, Setup, play the timeline, OnFinished.
class PictureBookPopupController final : public CancellationComponent {
public:
    static Task<Ptr<PictureBookPopupController>> Create(Ptr<SceneObject> parent,
                                                        CancellationToken token = {});

    void Bind(Ptr<SceneObject> master, Ptr<SceneObject> shadow);  // the character waits hidden
    void Setup();
    void OnFrameIn();
    void OnFinished();
    void Destroy();  // this component alone
    Ptr<Timeline> TimeLine() const { return _timeline; }

    std::function<void()> OnFrameInAction;

private:
    Serialized<Timeline> _timeline{"timeline"};
    Callable _frameIn{"OnFrameIn", [this] { OnFrameIn(); }};
    Ptr<SceneObject> _master;
    Ptr<SceneObject> _shadow;
};

// What stands in one hole of a vignette; an empty hole has no names.
struct DioramaVignetteHoleViewModel {
    int DioramaHoleId = 0;
    std::string DioramaPickupUniqueId;
    std::string TargetId;  // of the character or ornament
    std::string ModelName;
    int Level = 1;
    int Rank = 1;
    DioramaPlacementType PlacementType = DioramaPlacementType::Character;
    game::EnumElementType EnumElementType = game::EnumElementType::Unknown;
};

}  // namespace game::ui
