#pragma once

#include "framework/Platform.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace game::usecases {
struct TrainingDirectionParameter;
}

namespace game::screens {

// Opens the pages of the training, and windows over the one that was opened last.
struct ITrainingSceneWireFrame {
    virtual ~ITrainingSceneWireFrame() = default;
    virtual Task<> ToLevelUp() = 0;
    virtual Task<> ToRankUp() = 0;
    // Whether the player has agreed to the rise that the requester keeps.
    virtual Task<bool> ToRankUpConfirm(CancellationToken token) = 0;
    // Trains and shows what comes of it. Ends when that has appeared; the parameter's action tells that it
    // has gone.
    virtual Task<> ToDirection(usecases::TrainingDirectionParameter parameter, bool isBulkRankUp) = 0;
};

}  // namespace game::screens
