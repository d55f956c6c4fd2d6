/*
 * Declares the cells for news and topics and the two kinds of list that hold them.
 * UIInformationEventList clones rows of mixed size into its content, while InformationRows feeds a
 * collection view that reuses cells of one type. For InformationRows, Setup has to connect the
 * view before SetData can fill it. Whoever owns a list sets its callback and gets back an index.
 */
#pragma once

#include "screens/windows/InformationModels.h"
#include "ui/lists/RZUICollectionView.h"

namespace game::assets {
struct IBannerSource;
}
namespace game::ui {
class CommonBannerLoader;
class UIButton;
}  // namespace game::ui

// The rows and lists of news.
namespace game::screens {

// The small tag on a row, with the posting date and a mark for the category.
class UILayoutInformationCategoryTag final : public CancellationComponent {
public:
    void SetScheduleText(const DateTimeOffset& postDate);
    void SetCategory(InformationCategoryEnum category);

private:
    Serialized<Label> _scheduleText{"scheduleText"};
    Serialized<std::vector<SceneObject>> _categories{"categories"};  // one for each category
};

// A picture that leads to a page, or its title.
class UIInformationBannerCell final : public ui::RZUICollectionViewCell {
public:
    // Needs the image source only for a model with a banner path; a title row never touches it.
    void SetData(const UIInformationBannerModel& model, Ptr<assets::IBannerSource> bannerSource = nullptr);
    void OnSelected() override;

    // Gets the Index of the model last passed to SetData. May be left empty, as in lists that
    // report taps themselves.
    std::function<void(int index)> OnTapped;

private:
    Serialized<ui::CommonBannerLoader> _bannerLoader{"bannerLoader", Optional};
    Serialized<Label> _textBanner{"textBanner"};
    Serialized<Label> _caption{"caption", Optional};  // of a picture
    Serialized<UILayoutInformationCategoryTag> _categoryTag{"categoryTag"};
    int _index = 0;
};

// A title. In the operator's own list the list hears of the taps.
class UIInformationBannerCellM2 final : public ui::RZUICollectionViewCell {
public:
    void SetData(const UIInformationBannerModel& model);
    void OnSelected() override;

    std::function<void(int index)> OnTapped;

private:
    // Two looks for the same title: the important pair for the categories Problem and Important,
    // the defect pair for all others.
    Serialized<Label> _defectTextBanner{"defectTextBanner"}, _importantTextBanner{"importantTextBanner"};
    Serialized<SceneObject> _defectBanner{"defectBanner"}, _importantBanner{"importantBanner"};
    Serialized<UILayoutInformationCategoryTag> _categoryTag{"categoryTag"};
    int _index = 0;
    // False until SetData has run, so an unfilled cell reports no taps.
    bool _isTappable = false;
};

// A topic's picture with a mark for its state. It has no tap callback of its own, because its list
// reports the selected row.
class UIInformationTopicsCell final : public ui::RZUICollectionViewCell {
public:
    void SetData(const UIInformationTopicsModel& model, Ptr<assets::IBannerSource> bannerSource);
    // Goes by the model's Status alone and compares no dates itself.
    void SetEventStatus(const UIInformationTopicsModel& model);

private:
    Serialized<ui::CommonBannerLoader> _bannerLoader{"bannerLoader", Optional};
    Serialized<SceneObject> _statusNotice{"statusNotice"}, _statusHeld{"statusHeld"}, _statusEnd{"statusEnd"};
};

// Banners of several sizes below one another.
class UIInformationEventList final : public CancellationComponent {
public:
    using Models = std::vector<UIInformationBannerModel>;
    void SetData(const Models& models, Ptr<assets::IBannerSource> bannerSource);  // adds to what is there

    // Gets the tapped model's Index, not its position among the rows.
    std::function<void(int index)> OnSelected;

private:
    Ptr<SceneObject> TemplateFor(const UIInformationBannerModel& model) const;  // none: it isn't shown

    Serialized<std::vector<SceneObject>> _listObject{"listObject"};  // a large, a middle banner, a title
    Serialized<Rectangle> _content{"content"};
};

// Rows of one kind that scroll.
template <class Model, class Cell>
class InformationRows
    : public CancellationComponent,
      public Implements<ui::IRZUICollectionViewDataSource, ui::IRZUICollectionViewDelegate> {
public:
    // Must run before SetData, or the view has no source to ask for rows when it reloads.
    void Setup() {
        _collectionView->SetDataSource(this);
        _collectionView->SetDelegate(this);
    }
    // Replaces the rows, unlike UIInformationEventList, which adds to them. The image source is
    // replaced as well, so leaving it out on a later call drops the earlier one.
    void SetData(std::vector<Model> models, Ptr<assets::IBannerSource> bannerSource = nullptr) {
        _listData = std::move(models);
        _bannerSource = std::move(bannerSource);
        _collectionView->ReloadData();
    }

    // Gets the row's position in the models last passed to SetData, whatever their own Index says.
    std::function<void(int index)> OnSelected;

    // The section is ignored, as the rows form a single one.
    int NumberOfItemsInSection(ui::RZUICollectionView&, int) override {
        return static_cast<int>(_listData.size());
    }
    Ptr<ui::RZUICollectionViewCell> CellForItemAtIndexPath(ui::RZUICollectionView& collectionView,
                                                           ui::RZUIIndexPath indexPath) override {
        // May be a cell that showed another row before, so its SetData has to set everything that
        // can differ between rows.
        const auto cell = collectionView.DequeueReusableCell<Cell>();
        // The models must not change without ReloadData: at throws if the view asks for a row that
        // is no longer there.
        const auto& model = _listData.at(indexPath.Row);
        // Decided at compile time by the cell's type: cells with pictures take the image source
        // too, while UIInformationBannerCellM2 takes the model alone.
        if constexpr (requires { cell->SetData(model, _bannerSource); }) {
            cell->SetData(model, _bannerSource);
        } else {
            cell->SetData(model);
        }
        return cell;
    }
    void DidSelectRowAtIndexPath(ui::RZUICollectionView&, ui::RZUIIndexPath indexPath) override {
        if (OnSelected) OnSelected(indexPath.Row);
    }

private:
    Serialized<ui::RZUICollectionView> _collectionView{"collectionView"};
    std::vector<Model> _listData;
    // Kept because cells are filled when the view asks for them, which can be long after SetData
    // has returned.
    Ptr<assets::IBannerSource> _bannerSource;
};
// Title rows only, so its SetData needs no image source.
class UIInformationOperationList final
    : public InformationRows<UIInformationBannerModel, UIInformationBannerCellM2> {};
// Its cells load pictures, so SetData should be given an image source.
class UIInformationTopicsList final
    : public InformationRows<UIInformationTopicsModel, UIInformationTopicsCell> {};

// The banners of what happens at one place of the map.
class UIInformationEventListWindow final
    : public InformationRows<UIInformationBannerModel, UIInformationBannerCell> {
public:
    // Loads the prefab under the given parent. The result arrives with the task, and the token can
    // cancel the loading.
    static Task<Ptr<UIInformationEventListWindow>> Create(Ptr<SceneObject> parent,
                                                          CancellationToken token = {});
    // Hides the base's Setup, which isn't virtual. It must be called on this type, since a call
    // through the base would leave the back button unwired.
    void Setup();
    void SetTitle(std::string title);

    std::function<void()> OnBack;  // by the back key too

private:
    Serialized<ui::UIButton> _backButton{"backButton"};
    Serialized<Label> _title{"title"};
};

}  // namespace game::screens
