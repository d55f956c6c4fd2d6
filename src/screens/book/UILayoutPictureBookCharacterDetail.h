#pragma once

#include "data/view/StatusModels.h"
#include "framework/async/Cancellation.h"
#include "platform/math/Vector2.h"
#include "platform/template/Serialized.h"
#include "ui/widgets/UIPartsOption.h"

namespace platform {
class Label;
class Rectangle;
class Texture;
class Timeline;
}  // namespace platform
namespace game::ui {
class UIButton;
class UIPartsRarityColorBG;
class UIPartsSRSet;
class UIPartsStatusCmn;
class UIPartsUsuallySet;
class UIPictureBookVignetteDetail;
}  // namespace game::ui

namespace game::screens {

// Somebody in the picture book: the model or the card, and below it either what is told of him or in which
// kinds he exists.
class UILayoutPictureBookCharacterDetail final : public CancellationComponent {
public:
    static Task<Ptr<UILayoutPictureBookCharacterDetail>> Create(Ptr<SceneObject> parent);
    void Setup();

    void SetRenderTexture(const Ptr<Texture>& renderTexture);
    void SetDetailText(int libraryNo, std::string_view cvName, std::string_view flavorText,
                       const data::HabitResult& habit);  // ornaments have no voice
    Task<> SetRankBG(int rank);
    Task<> SetSrSet(bool isSr, std::string modelName, EnumElementType element);
    Task<> SetUsuallySet(bool isSr, EnumElementType element, int rank, bool isOrnament);
    Task<> SetStatusCmn(data::UIStatusModel param, bool isSr);
    Ptr<ui::UIPartsOption> Option() const { return _option; }

    void SwitchOptionOrStatus();
    Vector2 ButtonInputVelocity() const;  // of the finger that drags, or none
    Task<> PickUpSrModel();
    Task<> ReturnSrModel();
    Task<> PickUpSrImage();
    Task<> ReturnSrImage();

    std::function<void()> OnBack, OnClose, OnChange, OnClickModel, OnClickImage;
    std::function<void()> OnEachFrame;

protected:
    void OnUpdate() override {
        if (OnEachFrame) OnEachFrame();
    }

private:
    Task<> Play(Ptr<Timeline> director);
    Task<> ShowView(bool isLarge, Ptr<Timeline> director);
    void BindBackButton();

    Serialized<Rectangle> _view{"view"};  // what is picked up takes the room of the texts
    Serialized<float> _viewHeight{"viewHeight", 640}, _largeViewHeight{"largeViewHeight", 1290};
    Serialized<ui::UIPartsRarityColorBG> _bg{"bg"};
    Serialized<ui::UIPartsSRSet> _srSet{"srSet"};
    Serialized<ui::UIPartsUsuallySet> _usuallySet{"usuallySet"};
    Serialized<ui::UIPartsStatusCmn> _statusCmn{"statusCmn"};
    Serialized<ui::UIPartsOption> _option{"option"};
    Serialized<ui::UIButton> _backButton{"backButton"}, _changeButton{"changeButton"};
    Serialized<Label> _pictureBookId{"pictureBookId"}, _characterCv{"characterCv"};
    Serialized<Timeline> _pickUpSrModelDirector{"pickUpSrModelDirector"};
    Serialized<Timeline> _returnSrModelDirector{"returnSrModelDirector"};
    Serialized<Timeline> _pickUpSrImageDirector{"pickUpSrImageDirector"};
    Serialized<Timeline> _returnSrImageDirector{"returnSrImageDirector"};
    Serialized<Timeline> _bookOptionTimeLine{"bookOptionTimeLine"}, _statusTextTimeLine{"statusTextTimeLine"};
    Serialized<ui::UIPictureBookVignetteDetail> _pictureBookVignetteDetail{"pictureBookVignetteDetail"};
    Serialized<bool> _isBookOption{"isBookOption"};  // that page is open
};

}  // namespace game::screens
