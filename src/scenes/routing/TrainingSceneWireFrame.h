/*
 * Declares the training navigation, whose one piece of changing state is the last pushed material
 * page. That page is the parent of the confirm and direction windows, so callers pass none.
 */
#pragma once

#include "data/view/UIUtility.h"
#include "screens/routing/ITrainingSceneWireFrame.h"
#include "screens/routing/Windows.h"

namespace platform {
template <class T>
class IFactory;
}
namespace game::screens {
class TrainingDirectionViewController;
class TrainingRankUpConfirmViewController;
class TrainingSelectMaterialViewController;
}  // namespace game::screens

namespace game::scenes {

class Training;

class TrainingSceneWireFrame final : public Object, public Implements<screens::ITrainingSceneWireFrame> {
public:
    Task<> ToLevelUp() override;
    Task<> ToRankUp() override;
    // Yields the player's answer from the closed window, or throws if the token was cancelled by
    // then.
    Task<bool> ToRankUpConfirm(CancellationToken token) override;
    Task<> ToDirection(usecases::TrainingDirectionParameter parameter, bool isBulkRankUp) override;

private:
    Task<> Push(data::TrainingType type);

    Inject<Training> _training;
    Inject<IFactory<screens::TrainingSelectMaterialViewController>> _selectMaterialFactory;
    Inject<IFactory<screens::TrainingRankUpConfirmViewController>> _rankUpConfirmFactory;
    Inject<IFactory<screens::TrainingDirectionViewController>> _directionFactory;
    // Empty until the first ToLevelUp or ToRankUp, and replaced by each later one.
    Ptr<screens::TrainingSelectMaterialViewController> _page;  // the latest one
    screens::Windows _windows;
};

}  // namespace game::scenes
