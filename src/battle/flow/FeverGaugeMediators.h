/*
 * Two small adapters let gauge code work with one interface while the value lands on the player's
 * or the opponent's presenter. Each keeps the presenter it was built with and passes the number on
 * unchanged, neither storing nor clamping it.
 */
#pragma once

#include "battle/control/PartyGauges.h"

// Show a party's gauge on its side of the screen.
namespace game::battle {

class PlayerFeverGaugeMediator final : public Object, public Implements<IFeverGaugeMediator> {
public:
    explicit PlayerFeverGaugeMediator(Ptr<IInGameUIPlayerStatusPresenter> presenter)
        : _presenter(std::move(presenter)) {}
    // Uses the presenter without a check, so a valid one must be given at construction.
    void SetTensionGaugeNum(float gaugeNum) override { _presenter->SetPlayerTensionGaugeNum(gaugeNum); }

private:
    Ptr<IInGameUIPlayerStatusPresenter> _presenter;
};

class OpponentFeverGaugeMediator final : public Object, public Implements<IFeverGaugeMediator> {
public:
    explicit OpponentFeverGaugeMediator(Ptr<IInGameUIOpponentStatusPresenter> presenter)
        : _presenter(std::move(presenter)) {}
    void SetTensionGaugeNum(float gaugeNum) override { _presenter->SetOpponentTensionGaugeNum(gaugeNum); }

private:
    Ptr<IInGameUIOpponentStatusPresenter> _presenter;
};

}  // namespace game::battle
