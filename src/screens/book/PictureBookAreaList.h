#pragma once

#include "framework/async/Cancellation.h"
#include "platform/template/Serialized.h"
#include "screens/book/PictureBookAreaViewModels.h"
#include "ui/widgets/PictureSlot.h"

namespace platform {
class Button;
class Image;
class Label;
class Rectangle;
}  // namespace platform
namespace game::ui {
class UIButton;
class UIStatusBar;
class UIText;
}  // namespace game::ui

namespace game::screens {

// One area of the book: who lives there, how far it is surveyed, and the way to its vignettes.
class UIPictureBookAreaPanel final : public CancellationComponent {
public:
    void SetData(const PictureBookAreaViewModel& viewModel);
    Ptr<Button> GetRootButton() const;
    Ptr<Button> GetSurveyRateButton() const;
    Ptr<SceneObject> GetChallengeButtonObject() const;

    std::function<void()> OnSelect, OnSurvery;

private:
    void BindButtons();
    Task<> SetAreaIcon(std::string areaIconId);  // hidden until it has come

    Serialized<ui::UIText> _areaDescription{"areaDescription"}, _remainingTime{"remainingTime", Optional};
    Serialized<Label> _characterRate{"characterRate"}, _ornamentRate{"ornamentRate"};
    Serialized<Label> _rateMax{"rateMax"};  // has the colour of a full count
    Serialized<Image> _areaIcon{"areaIcon"};
    Serialized<ui::UIButton> _surveyButton{"surveyButton"};
    Serialized<ui::UIStatusBar> _surveyRateBar{"surveyRateBar"};
    Serialized<SceneObject> _completed{"completed"}, _badge{"badge"}, _newBadge{"newBadge"};
    Serialized<ui::UIButton> _rootButton{"rootButton"};
    Serialized<Label> _startCount{"startCount"};
    ui::PictureSlot _areaIconPicture;
    bool _isInitialize = false;
};

class UIPictureBookAreaList final : public CancellationComponent {
public:
    using Models = std::vector<PictureBookAreaViewModel>;

    void SetData(Models data);  // makes all panels anew
    // Of an area's panel; none for an area that isn't here.
    Ptr<Rectangle> GetCellTransform(const std::string& pictureBookId) const;
    Ptr<Button> GetAreaButton(const std::string& pictureBookId) const;
    Ptr<Button> GetSurveyRateButton(const std::string& pictureBookId) const;

    std::function<void(const std::string&pictureBookId)> OnSelected, OnSurveyRateSelected;

private:
    Ptr<UIPictureBookAreaPanel> PanelOf(const std::string& pictureBookId) const;

    Serialized<SceneObject> _root{"root"};
    Serialized<UIPictureBookAreaPanel> _areaPanelPrefab{"areaPanelPrefab"};
    Serialized<UIPictureBookAreaPanel> _areaEventPanelPrefab{"areaEventPanelPrefab"};  // of one that ends
    std::vector<std::pair<std::string, Ptr<UIPictureBookAreaPanel>>> _panels;          // by their areas
};

// A tab of the book: areas, or a word that there are none.
class UIPictureBookAreaTabContent final : public Component {
public:
    void Setup(UIPictureBookAreaList::Models data);
    Ptr<UIPictureBookAreaList> AreaList() const { return _areaList; }

    std::function<void(const std::string&pictureBookId)> OnAreaSelected, OnSelectedSurveyRateSelected;

private:
    Serialized<UIPictureBookAreaList> _areaList{"areaList"};
    Serialized<ui::UIText> _emptyText{"emptyText"};
};

}  // namespace game::screens
