#pragma once

#include <any>

#include "platform/event/PointerEvent.h"
#include "platform/object/Event.h"
#include "platform/widget/Button.h"
#include "ui/lists/RZUIIndexPath.h"
#include "ui/viewkit/RZUIView.h"

namespace game::ui {

// The list that shows a cell.
struct IRZUICollectionViewCellDelegate {
    virtual ~IRZUICollectionViewCellDelegate() = default;
    virtual void OnPointerDown(PointerEvent& event) = 0;
    virtual void OnCellSelected(RZUIIndexPath indexPath) = 0;
    virtual void OnAccessoryTapped(RZUIIndexPath indexPath, const std::any& identifier) = 0;
};

// One row or field of a list. A cell is used again for other items, so whoever fills it sets all that it
// shows.
class RZUICollectionViewCell : public RZUIComponent, public IPointerDownHandler {
public:
    virtual void Setup();  // once: its own button selects it
    virtual void OnSelected();
    virtual void DidEndDisplaying() {}  // its item is out of sight
    virtual void SetButtonEnable(bool enable, bool selectionOnly = false);
    // A further button inside the cell, told apart by the identifier.
    void AddButton(const Ptr<Button>& button, std::any identifier);

    // Listeners go when the cell's item goes.
    Event<>& SelectEvent() { return _selectEvent; }
    Event<const std::any&>& AccessoryButtonTapEvent() { return _accessoryButtonEvent; }

    Ptr<IRZUICollectionViewCellDelegate> CellDelegate;
    RZUIIndexPath IndexPath;  // of the item that it shows

    void OnPointerDown(PointerEvent& event) override {
        if (CellDelegate) CellDelegate->OnPointerDown(event);
    }

protected:
    void OnDestroyed() override;

    Ptr<Button> SelectionButton() const { return _selectionButton; }

private:
    void OnAccessoryTapped(const std::any& identifier);

    Ptr<Button> _selectionButton;
    std::vector<Ptr<Button>> _accessoryButtons;
    Event<> _selectEvent;
    Event<const std::any&> _accessoryButtonEvent;
    bool _isInitialize = false;
};

}  // namespace game::ui
