#pragma once

#include "screens/formation/FormationInventory.h"

namespace game::data {
class MstConst;
}
namespace game::ui {
struct ITutorialFreeTrigger;
}

// The list during the lessons about teams: whatever order and filters the player has set, he finds in it what
// the lesson talks about.
namespace game::screens {

class FormationSort_Tutorial final : public Object, public Implements<IFormationSort> {
public:
    // Those of the lesson first, then new ones.
    PlacementIcons SortDefault(PlacementIcons data) const override;

private:
    Inject<data::MstConst> _mstConst;
};

class FormationUIModelCreator_Tutorial : public Object, public Implements<IFormationUIModelCreator> {
public:
    PlacementIcons ConvertIconModels(DioramaPlacementType type) const override;
    PlacementIcons ConvertCharacterIconModels() const override { return _base->ConvertCharacterIconModels(); }
    PlacementIcons ConvertOrnamentIconModels() const override { return _base->ConvertOrnamentIconModels(); }

protected:
    Inject<FormationUIModelCreator> _base;
};

// These two give way to the usual ones as soon as their lesson is over.
class FormationSort_TutorialFreeFormation final : public Object, public Implements<IFormationSort> {
public:
    PlacementIcons SortDefault(PlacementIcons data) const override;

private:
    Inject<ui::ITutorialFreeTrigger> _tutorialFreeTrigger;
    Inject<FormationSort> _base;
};

class FormationUIModelCreator_TutorialFreeFormation final : public FormationUIModelCreator_Tutorial {
public:
    PlacementIcons ConvertIconModels(DioramaPlacementType type) const override;

private:
    Inject<ui::ITutorialFreeTrigger> _tutorialFreeTrigger;
};

}  // namespace game::screens
