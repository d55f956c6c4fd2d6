#pragma once

#include <any>

#include "platform/object/Event.h"
#include "platform/widget/Button.h"
#include "ui/legacy/UICollectionViewRectCalculator.h"
#include "ui/legacy/UIToggleableImage.h"

namespace game::ui::legacy {

// A cell or a header, which a list uses again for others once it is out of sight.
class UICollectionViewItem : public UIComponent {
public:
    virtual void DidEndDisplaying() {}
};

class UICollectionViewSectionHeader : public UICollectionViewItem {};

// The list that shows a cell.
struct IUICollectionViewCellDelegate {
    virtual ~IUICollectionViewCellDelegate() = default;
    virtual void OnPointerDown(PointerEvent& event) = 0;
    virtual void OnCellSelect(UIIndexPath indexPath) = 0;
    virtual void AccessoryButtonTap(UIIndexPath indexPath, const std::any& identifier) = 0;
};

class UICollectionViewCell : public UICollectionViewItem, public IPointerDownHandler {
public:
    // A further button inside the cell, told apart by the identifier.
    void AddButton(const Ptr<Button>& button, std::any identifier);
    virtual bool IsToggleOn() const { return _isToggleOn; }
    virtual void SetToggleOn(bool isOn);

    // Listeners go when the cell's item goes.
    Event<>& SelectEvent() { return _selectEvent; }
    Event<const std::any&>& AccessoryButtonTapEvent() { return _accessoryButtonEvent; }

    Ptr<IUICollectionViewCellDelegate> CellDelegate;
    UIIndexPath IndexPath;  // of the item that it shows

    void OnPointerDown(PointerEvent& event) override {
        if (CellDelegate) CellDelegate->OnPointerDown(event);
    }

protected:
    void OnCreated() override;
    void OnDestroyed() override;

private:
    void Select();
    void TapAccessory(const std::any& identifier);

    Ptr<Button> _selectionButton;
    std::vector<Ptr<Button>> _accessoryButtons;
    Event<> _selectEvent;
    Event<const std::any&> _accessoryButtonEvent;
    Ptr<UIToggleableImage> _toggleableImage;
    bool _isToggleOn = false;
};

}  // namespace game::ui::legacy
