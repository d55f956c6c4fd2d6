#pragma once

#include "screens/routing/Windows.h"
#include "screens/windows/CommonWindow.h"
#include "usecases/common/BatchSelection.h"

namespace platform {
template <class T>
class IFactory;
}
namespace game::usecases {
class BatchSelectionExecutor;
}

namespace game::screens {

struct UILayoutBatchSelection;

// Lets the player say what may be taken as material. Each change tells how many that are.
class TrainingBatchSelectionViewController final : public CommonWindow {
public:
    struct Args {
        usecases::BatchSelectionModel BeforeBatchSelectionModel;
        DioramaPlacementType Type = DioramaPlacementType::Character;
    };
    explicit TrainingBatchSelectionViewController(Args args)
        : _type(args.Type), _result{.BatchSelectionModel = args.BeforeBatchSelectionModel} {}

    const usecases::BatchSelectionResult& Result() const { return _result; }

protected:
    Task<> ViewDidLoad() override;

private:
    using Criterion = bool usecases::BatchSelectionModel::*;

    void Change(Criterion criterion, bool value);
    void Update(bool immediate);
    void Decide();

    const DioramaPlacementType _type;
    usecases::BatchSelectionResult _result;
    Inject<usecases::BatchSelectionExecutor> _batchSelectionExecutor;
    Ptr<UILayoutBatchSelection> _layout;
};

// Keeps what the player has decided last for each kind.
class BatchSelectionPlayer final : public Object {
public:
    Task<usecases::BatchSelectionResult> PlayBatchSelectionAsync(Parent parent, DioramaPlacementType type);

private:
    Inject<usecases::BatchSelectionLocal> _batchSelectionLocal;
    Inject<IFactory<TrainingBatchSelectionViewController>> _batchSelectionFactory;
    Windows _windows;
};

}  // namespace game::screens
