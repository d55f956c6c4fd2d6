#pragma once

#include "platform/container/Inject.h"
#include "screens/gacha/GachaPlayStage.h"
#include "usecases/gacha/GachaDrawParams.h"

namespace game::ui {
class RZUIViewController;
struct ISystemSePlayer;
}  // namespace game::ui

namespace game::screens {

struct GachaPlayAcquireCharacterArgs;
struct IGachaPlayWireFrame;

// In the order of their tracks.
enum class GachaPlayStartType { Normal, Great, NormalToGreat };
enum class DoorRarityType { Normal, Good };
enum class GachaPlayAcquireCharacterShineType { SR, R, UCorC };

// Plays a draw: a ship comes and waits for a touch, then a door opens for everybody who was drawn. At the
// end, or as soon as the player has seen enough, it shows the result.
class GachaPlayDirectionSequencer final : public Object {
public:
    using Parent = Ptr<ui::RZUIViewController>;

    Task<> StartSequence(Parent parent, usecases::GachaPlayParam param);
    void OnTapArea() { _touch.Cancel(); }
    void OnSkip() { _skip.Cancel(); }

    // By chance, where the draw leaves it open.
    static GachaPlayStartType DecideStartType(const usecases::GachaPlayParam& param,
                                              const GachaPlayDirectionProbabilityHolder& weights);
    static DoorRarityType DecideDoorRarityType(int rank, const GachaPlayDirectionProbabilityHolder& weights);

private:
    Task<> PlayStart(GachaPlayStartType startType, CancellationToken end);
    Task<> AcquireCharacterSequence(Parent parent, GachaPlayAcquireCharacterArgs who, CancellationToken end);
    Task<> ShowAcquired(Parent parent, GachaPlayAcquireCharacterArgs who, CancellationToken end);

    Inject<GachaPlayTimelineHolder> _timelines;
    Inject<GachaPlayDirectionProbabilityHolder> _weights;
    Inject<IGachaPlayWireFrame> _gachaPlayWireFrame;
    Inject<ui::ISystemSePlayer> _sePlayer;

    CancellationTokenSource _touch, _skip;
    Parent _acquired;  // the window about the last one; it may have gone
};

}  // namespace game::screens
