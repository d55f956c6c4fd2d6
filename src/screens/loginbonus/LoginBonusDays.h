/*
 * Declares the model of one day and the three components that show it: a list, its cells, and the
 * reward inside a cell. List and cells share the models, so that IsEffectPlayed outlasts the reuse
 * of a cell. Effects are started on the list, which passes them to the cell of today, if there is
 * one.
 */
#pragma once

#include <functional>

#include "platform/template/Serialized.h"
#include "screens/missions/RewardIcon.h"
#include "ui/lists/RZUICollectionView.h"

namespace platform {
class Label;
class Timeline;
}  // namespace platform
namespace game::ui {
class UIPlacementIcon;
}

// The days of a login bonus, and what each of them brings.
namespace game::screens {

struct UIPartsLoginBonusCellModel {
    std::string LoginBonusRewardId;
    std::string DayText;
    // Shows the mark on the cell, except on a today whose effect is still to come.
    bool Received = false;
    bool IsToday = false;
    bool IsPickUp = false;  // shines more than the others
    RewardIcon Icon;
    int Amount = 0;
    bool IsEffectPlayed = false;  // its stamp has been seen
};

class UIPartsLoginBonusReward final : public CancellationComponent {
public:
    // With needEffectPlay the frame of today is held back for PlayTodayItemEffect.
    void SetData(const UIPartsLoginBonusCellModel& model, bool needEffectPlay);
    Task<> PlayTodayItemEffect(CancellationToken token);

    // Set it before SetData, which copies it into the icon; a later change has no effect until the
    // next SetData.
    std::function<void()> OnClickUp;

private:
    Serialized<Label> _dayText{"dayText"};
    Serialized<ui::UIPlacementIcon> _icon{"icon"};
    Serialized<SceneObject> _todayItemFrame{"todayItemFrame"};
    Serialized<Timeline> _todayItemEffect{"todayItemEffect"};
};

class UIPartsLoginBonusCell final : public ui::RZUICollectionViewCell {
public:
    // The stamp of today comes by its effect.
    void SetData(std::shared_ptr<UIPartsLoginBonusCellModel> model);
    Task<> PlayTodayItemEffect(CancellationToken token);
    Task<> PlayStampEffect(CancellationToken token);
    // False before the first SetData, too, which keeps the effect methods from touching an empty
    // _model.
    bool IsToday() const { return _model && _model->IsToday; }

private:
    Serialized<SceneObject> _getMark{"getMark"};
    Serialized<Timeline> _stampEffect{"stampEffect"};
    // SetData activates exactly one of the two, by IsPickUp.
    Serialized<UIPartsLoginBonusReward> _normalReward{"normalReward"}, _pickupReward{"pickupReward"};
    std::shared_ptr<UIPartsLoginBonusCellModel> _model;
};

class UIPartsLoginBonusCollectionList final
    : public CancellationComponent,
      public Implements<ui::IRZUICollectionViewDataSource, ui::IRZUICollectionViewDelegate> {
public:
    using Days = std::vector<std::shared_ptr<UIPartsLoginBonusCellModel>>;

    void Setup();
    void SetData(Days days);  // begins at today, if it is one of them
    Task<> PlayTodayItemEffect(CancellationToken token);
    Task<> PlayStampEffect(CancellationToken token);

    // May be left empty; a selection then does nothing.
    std::function<void(const std::string& loginBonusRewardId)> OnCellIconClick;

    // The section is ignored, as all days stand in one row of data.
    int NumberOfItemsInSection(ui::RZUICollectionView&, int) override {
        return static_cast<int>(_listData.size());
    }
    Ptr<ui::RZUICollectionViewCell> CellForItemAtIndexPath(ui::RZUICollectionView& collectionView,
                                                           ui::RZUIIndexPath indexPath) override;
    void DidSelectRowAtIndexPath(ui::RZUICollectionView&, ui::RZUIIndexPath indexPath) override;

private:
    Ptr<UIPartsLoginBonusCell> Today() const;  // none while it isn't seen

    Serialized<ui::RZUICollectionView> _collectionView{"collectionView"};
    Days _listData;
};

}  // namespace game::screens
