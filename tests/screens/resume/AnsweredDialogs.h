#pragma once

#include <deque>

#include "ui/dialogs/CommonConfirmDialogPlayer.h"

namespace game::screens {

// Keeps what the player is told, and answers his questions: no when nothing was prepared.
struct AnsweredDialogs final : Object, Implements<ui::ICommonConfirmDialogPlayer> {
    std::vector<std::string> messages;
    std::deque<bool> answers;

    Task<> PlayConfirmDialogAsync(Parent, data::UIDialogModel model, Options) override {
        messages.push_back(model.Message);
        return {};
    }
    Task<bool> PlayConfirmYesNoDialogAsync(Parent, data::UIDialogModel model, Options) override {
        messages.push_back(model.Message);
        const bool answer = !answers.empty() && answers.front();
        if (!answers.empty()) answers.pop_front();
        co_return answer;
    }
    Task<YesYesNoResultType> PlayConfirmYesYesNoDialogAsync(Parent, data::UIDialogModel, Options) override {
        co_return YesYesNoResultType::No;
    }
};

}  // namespace game::screens
