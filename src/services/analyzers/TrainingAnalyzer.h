/*
 * Declares the analyzer that logs a finished training, behind an interface whose callers just hand
 * over the model that describes it.
 */
#pragma once

#include "services/analyzers/Analyzer.h"

namespace game::data {
struct TrainingLogDefaultModel;
}

namespace game::services {

struct ITrainingAnalyzer {
    virtual ~ITrainingAnalyzer() = default;
    virtual void RequestLevelUp(const data::TrainingLogDefaultModel& model) = 0;  // after any training
};

class TrainingAnalyzer final : public Implements<Analyzer, ITrainingAnalyzer> {
public:
    void RequestLevelUp(const data::TrainingLogDefaultModel& model) override;
};

}  // namespace game::services
