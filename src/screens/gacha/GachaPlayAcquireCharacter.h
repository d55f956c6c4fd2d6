/*
 * Declares the window about one drawn character or ornament, and the arguments that describe it.
 * The arguments are fixed from construction on, while the layout and the stage come only in
 * ViewDidLoad, so the methods that fill them must not run earlier.
 */
#pragma once

#include "data/view/StatusModels.h"
#include "screens/gacha/GachaModelStage.h"
#include "screens/windows/CommonWindow.h"

namespace game::data {
class MstCharacters;
class MstOrnaments;
}  // namespace game::data
namespace game::ui {
struct IDioramaResourceSource;
struct IGetStartStampCharacterEffectProvider;
}  // namespace game::ui
namespace game::usecases {
class DetailEntryModelCreator;
}

namespace game::screens {

class UILayoutGachaPlayAcquireCharacter;

// Somebody who was drawn.
struct GachaPlayAcquireCharacterArgs {
    DioramaPlacementType Type = DioramaPlacementType::Character;
    std::string TargetId;
    std::string TargetOrnamentId;  // came along; may be empty
    int TargetRank = 1;
    EnumElementType TargetElement = EnumElementType::Unknown;
    // Decides between srSet and usuallySet. The sequencer sets it for super rare results of the
    // normal training type only.
    bool IsSr = false;
    bool IsNew = false;
    // Above 0, the tap sign waits for the stars; at 0 it comes with the end of the appearance.
    int RankUpStarCount = 0;
    bool IsUnlockPopDungeon = false;  // where it lives is told at the end
    // Called after Close on a touch; may be empty.
    std::function<void()> OnTapArea;
};

// Shows who was drawn, until the player touches the screen.
class GachaPlayAcquireCharacterViewController final : public CommonWindow {
public:
    using Args = GachaPlayAcquireCharacterArgs;
    explicit GachaPlayAcquireCharacterViewController(Args args) : _args(std::move(args)) {}

protected:
    Task<> ViewDidLoad() override;
    Task<> ViewWillDisappear(bool animated) override;
    void ViewDidUnload() override;

private:
    data::UIStatusModel Describe() const;
    // Looks in the characters or the ornaments, depending on Type.
    const std::string& ModelName() const;
    Task<> SetUp();
    Task<> SetUpDiorama();
    Task<Ptr<SceneObject>> AddModel(std::string modelName, DioramaPlacementType type);
    Task<> PlayStarEffect();
    void OnTap();

    const Args _args;
    Inject<data::MstCharacters> _mstCharacters;
    Inject<data::MstOrnaments> _mstOrnaments;
    Inject<usecases::DetailEntryModelCreator> _detailEntryModelCreator;
    Inject<ui::IDioramaResourceSource> _dioramaResourceSource;
    Inject<ui::IGetStartStampCharacterEffectProvider> _starEffects;
    Ptr<UILayoutGachaPlayAcquireCharacter> _layout;
    // Filled in ViewDidLoad and emptied in ViewDidUnload, which destroys the stage with its view.
    std::optional<GachaModelStage> _stage;
};

}  // namespace game::screens
