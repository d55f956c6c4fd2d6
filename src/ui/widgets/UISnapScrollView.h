#pragma once

#include "ui/widgets/GachaBannerViewModel.h"
#include "ui/widgets/UISnapScrollPanel.h"

namespace game::assets {
struct IBannerSource;
}
namespace game::data {
struct Banner;
}

namespace game::ui {

class ExButton;
class UIPartsThumbnail;

// An item of a list whose cells say all themselves.
struct IUISnapScrollViewDataSource {
    virtual ~IUISnapScrollViewDataSource() = default;
};

class UISnapScrollViewCell final : public RZUIComponent {
public:
    void Setup(int index);
    int Index() const { return _index; }

    std::function<void(int index)> OnSelected;

private:
    Serialized<Button> _iconButton{"iconButton"};
    int _index = 0;
};

// Items on pages that are turned, so many to a page.
class UISnapScrollView : public Component {
public:
    virtual std::vector<Ptr<UISnapScrollViewCell>> Setup(
        const std::vector<Ptr<IUISnapScrollViewDataSource>>& data);

    std::function<void(int index)> OnSelected;

protected:
    virtual Ptr<UISnapScrollPanel> CreatePanel();
    void OnCreated() override;

private:
    Serialized<UISnapScrollRect> _uiSnapScrollRect{"uiSnapScrollRect"};
    Serialized<UISnapScrollViewCell> _snapScrollCell{"snapScrollCell"};
    Serialized<UISnapScrollPanel> _snapScrollPanel{"snapScrollPanel"};
    Serialized<int> _contentCountPerPage{"contentCountPerPage", 6};
};

// Banners, one at a time, which turn by themselves. The arrows only tell that they were tapped.
class UIBannerSnapScrollView final : public Component {
public:
    void SetUp();  // once, before the banners
    void SetUpCells(const std::vector<IGachaBannerViewModel>& viewModels,
                    const Ptr<assets::IBannerSource>& bannerSource);  // more of them
    // In place of all.
    void SetUpCells(std::vector<data::Banner> bannerList, const Ptr<assets::IBannerSource>& bannerSource);
    void ChangePage(int page) { _uiSnapScrollRect->ChangePage(page); }
    void RemovePage(int index);

    std::function<void()> OnLeftButtonClicked, OnRightButtonClicked;
    std::function<void(const data::Banner& banner)> OnClickBanner;

protected:
    void OnCreated() override;

private:
    template <class Model>
    void AddCell(const Model& model, const Ptr<assets::IBannerSource>& bannerSource);

    Serialized<UISnapScrollRect> _uiSnapScrollRect{"uiSnapScrollRect"};
    Serialized<UIPartsThumbnail> _snapScrollCell{"snapScrollCell"};
    Serialized<ExButton> _leftButton{"leftButton", Optional}, _rightButton{"rightButton", Optional};
    Serialized<bool> _canDragging{"canDragging", true};

    std::vector<IGachaBannerViewModel> _viewModels;
    std::vector<data::Banner> _bannerModels;
    std::vector<Ptr<UIPartsThumbnail>> _cells;
};

}  // namespace game::ui
