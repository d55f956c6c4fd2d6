#pragma once

#include "platform/container/Inject.h"
#include "ui/viewkit/RZUIViewController.h"
#include "usecases/gacha/GachaDrawParams.h"

namespace game::ui {
struct IBgmPlayer;
}

namespace game::screens {

class GachaPlayDirectionSequencer;

// The performance of a draw, which a touch sets going and a button skips.
class GachaPlayViewController final : public ui::RZUIViewControllerOf<ui::RZUIView> {
public:
    struct Args {
        usecases::GachaPlayParam GachaPlayParam;
    };
    explicit GachaPlayViewController(Args args) : _args(std::move(args)) {}

protected:
    Task<> ViewDidLoad() override;
    Task<> ViewDidAppear() override;

private:
    void QuietenMusic();

    const Args _args;
    Inject<GachaPlayDirectionSequencer> _sequencer;
    Inject<ui::IBgmPlayer> _bgmPlayer;
};

}  // namespace game::screens
