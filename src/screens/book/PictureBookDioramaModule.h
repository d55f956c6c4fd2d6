#pragma once

#include <functional>
#include <map>
#include <vector>

#include "framework/settings/GameEnums.h"
#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace platform {
class SceneObject;
}
namespace game::data {
class MstCharacters;
class MstOrnaments;
}  // namespace game::data
namespace game::ui {
class PictureBookPopupController;
struct IDioramaResourceSource;
}  // namespace game::ui
namespace game::usecases {
struct PictureBookVignette;
struct PictureBookVignetteHole;
}  // namespace game::usecases
namespace game::world {
class DioramaSet;
}

namespace game::screens {

class DioramaController;
struct IDioramaPlacementPresenter;

// Builds the diorama of one vignette at a time. Whoever waits to be entered in the book has a shadow in his
// place, out of which he pops up.
class PictureBookDioramaModule final : public Object, public Implements<IDisposable> {
public:
    using Placement = Ptr<IDioramaPlacementPresenter>;
    using Vignette = std::shared_ptr<const usecases::PictureBookVignette>;

    ~PictureBookDioramaModule() override { Dispose(); }
    void Setup();
    void Dispose() override;

    // Seen when everybody stands there. Gives all that is below the diorama.
    Task<Ptr<SceneObject>> CreatePictureBookDiorama(Vignette vignette);
    void DeleteDiorama();
    bool IsBusy() const { return _isBusy; }  // it is being built

    std::vector<Placement> GetPlacements() const;
    Placement GetPlacement(const std::string& dioramaHoleId) const;  // none in a hole without anybody
    void SetShadowModel();
    Task<> PlayPopup(int index, std::function<void()> onFrameIn, CancellationToken token);
    Task<> PlayColorEffect(Vignette vignette);  // sparkles around characters in their other colour

    std::function<void(int index)> OnSelectedDioramaAnchor;

private:
    Task<> CreatePictureBookPlacement(usecases::PictureBookVignetteHole hole, CancellationToken token);
    Task<Placement> CreatePlacement(DioramaPlacementType type, std::string modelName, EnumElementType element,
                                    int index, CancellationToken token);

    Inject<data::MstCharacters> _mstCharacters;
    Inject<data::MstOrnaments> _mstOrnaments;
    Inject<ui::IDioramaResourceSource> _dioramaResourceSource;

    Ptr<DioramaController> _dioramaController;
    Ptr<world::DioramaSet> _dioramaSet;
    std::map<int, Placement> _placementList, _shadowModelList;  // by their places
    std::map<int, Ptr<ui::PictureBookPopupController>> _popupController;
    CancellationTokenSource _building;
    bool _isBusy = false;
};

}  // namespace game::screens
