#pragma once

#include <map>

#include "data/rows/CharacterRows.h"
#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"
#include "ui/widgets/PictureBookPopupController.h"

namespace game::ui {
struct IDioramaResourceSource;
}
namespace game::world {
class DioramaAnchorParam;
class DioramaSet;
}  // namespace game::world

namespace game::screens {

class DioramaController;
struct IDioramaPlacementPresenter;

// The diorama of the gacha on the screen, with those whom it features.
class GachaDioramaModule final : public Object, public Implements<IDisposable> {
public:
    using Placement = Ptr<IDioramaPlacementPresenter>;
    using Hole = ui::DioramaVignetteHoleViewModel;

    ~GachaDioramaModule() override { Dispose(); }
    void Dispose() override;

    void Setup(const Ptr<SceneObject>& root);
    // Hidden until everybody stands there.
    Task<> CreateDiorama(const data::Diorama* masterData, std::vector<Hole> holes, CancellationToken token);
    void DeleteDiorama();
    bool IsBusy() const { return _isBusy; }  // it is being built

    // Taps go to this screen; one that lies above it may take them meanwhile.
    void SetUpCallbacks();
    std::function<void(int hole)> OnSelected;

    std::vector<Placement> GetPlacements() const;  // by their places
    Ptr<screens::DioramaController> DioramaController() const { return _dioramaController; }
    Ptr<world::DioramaSet> DioramaSet() const { return _dioramaSet; }  // none without a diorama
    std::map<std::string, Placement> PlacementList;                    // by the ids of whom they show
    void ChangeBaseMaterial(const Placement& placement) const;

private:
    Task<> CreatePlacement(Hole hole, CancellationToken token);

    Inject<ui::IDioramaResourceSource> _dioramaResourceSource;
    Ptr<screens::DioramaController> _dioramaController;
    Ptr<world::DioramaSet> _dioramaSet;
    bool _isBusy = false;
};

}  // namespace game::screens
