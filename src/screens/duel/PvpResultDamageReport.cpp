/*
 * Lists the damage done by the fighters of both sides in two columns. When the view loads, the
 * controller creates the window, connects the close button and passes on its arguments. Each
 * column is sorted and measured by itself, and each cell then shows one fighter with his score and
 * a bar relative to the highest score in his column.
 */
#include "screens/duel/PvpResultDamageReport.h"

#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/rows/CharacterRows.h"
#include "data/view/UIUtility.h"
#include "framework/settings/SpriteTagDef.h"
#include "platform/collection/Sort.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "screens/survey/Shown.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIPlacementIcon.h"
#include "ui/widgets/UIStatusLevel.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

using usecases::InGamePvPResultCharacterInfo;

class UIPartsPvpResultDamageReportListCell final : public CancellationComponent {
public:
    // Given to the text alone; the bar is worked out from the full damage.
    static constexpr int64_t DamageLimit = 9999999;

    void Setup(const InGamePvPResultCharacterInfo& character, int64_t maxDamage) {
        const int64_t damage = character.DamageRank.AttackScore;
        _damageScoreText->SetText(data::UIUtility::NumToString(damage, DamageLimit));
        // The share of the column's highest score: 300 of 1200 fills a quarter, and the highest
        // itself gives 1. If nobody did damage the highest is 0, and the bar stays empty instead
        // of dividing by zero.
        _damageStatusBar->SetBackRate(
            maxDamage < 1 ? 0
                          : static_cast<float>(static_cast<double>(damage) / static_cast<double>(maxDamage)));
        const auto* row = data::Master<data::CharacterMasterData>().Get(character.CharacterId);
        _uiPlacementIcon->Setup(false, false);
        // Without a master row the icon name is empty, and the rest of the cell is still filled.
        _uiPlacementIcon->SetIcon(UIIconType::Character, row ? row->ModelName : "");
        _uiPlacementIcon->SetElementColor(character.ElementType, true);
        _uiPlacementIcon->SetRarity(character.Rarity);
        _uiPlacementIcon->SetRank(character.Rank);
        _uiPlacementIcon->SetStatus(true, true, TextIcon::GetRarity(character.Rarity), "");
    }

private:
    Serialized<ui::UIStatusBar> _damageStatusBar{"damageStatusBar"};
    Serialized<Label> _damageScoreText{"damageScoreText"};
    Serialized<ui::UIPlacementIcon> _uiPlacementIcon{"uiPlacementIcon"};
};
static const ComponentType<UIPartsPvpResultDamageReportListCell> s_damageReportCell;

class UILayoutPvpResultDamageReportWindow final : public CancellationComponent {
public:
    using Cells = std::vector<Ptr<UIPartsPvpResultDamageReportListCell>>;

    // The columns do not share a measure: with highest scores of 1000 and 500, both have a full
    // bar.
    void Show(const PvpResultDamageReportViewController::Args& args) {
        ShowColumn(args.Player, _playerText, _playerCharcters);
        ShowColumn(args.Friend, _friendText, _friendCharacters);
    }

    // Public because the controller, not the window, decides what closing does.
    Serialized<ui::UIButton> closeButton{"closeButton"};

private:
    // The best first, measured by him.
    static void ShowColumn(const PvpResultDamageReportViewController::Party& party, const Ptr<Label>& name,
                           const Cells& cells) {
        name->SetText(party.Name);
        // Sorted as a copy, since the party belongs to the caller's arguments.
        auto characters = party.Characters;
        // Lower ranks come first, and equal ranks keep their order in the party: ranks 2, 1, 1 put
        // the second fighter first, then the third, then the first.
        StableSort(characters, By([](const auto& each) { return each.DamageRank.AttackRank; }));
        int64_t most = 0;
        // Searched for among the scores instead of taken from the first fighter, so the bars do
        // not rely on rank and score agreeing.
        for (const auto& character : characters) most = std::max(most, character.DamageRank.AttackScore);
        for (size_t i = 0; i < cells.size(); ++i) {
            // Cells without a fighter are hidden. Fighters beyond the last cell are not shown,
            // though their scores still count towards the highest.
            SetShown(cells[i], i < characters.size());
            if (i < characters.size()) cells[i]->Setup(characters[i], most);
        }
    }

    Serialized<Label> _playerText{"playerText"}, _friendText{"friendText"};
    Serialized<std::vector<UIPartsPvpResultDamageReportListCell>> _playerCharcters{"playerCharcters"};
    Serialized<std::vector<UIPartsPvpResultDamageReportListCell>> _friendCharacters{"friendCharacters"};
};
static const Template<UILayoutPvpResultDamageReportWindow> s_damageReport{
    "Prefabs/UI/OutGame/Result/UI_Layout_DamageReportDialog"};

Task<> PvpResultDamageReportViewController::ViewDidLoad() {
    const auto layout = co_await ui::CreateWidget<UILayoutPvpResultDamageReportWindow>(
        s_damageReport.Address(), View()->GetSceneObject());
    // Checked before the first use, as both the button and the columns need the layout.
    if (!layout) throw InvalidOperationException("The damage report has no layout");
    // The button and the cancel action share one handler, so both ways of leaving dismiss the
    // window.
    layout->closeButton->SetButtonEventWithCancel({this, Tapped([this] { return Dismiss(); })},
                                                  "pvpResultDamageReportWindow:Cancel");
    layout->Show(_args);
}

}  // namespace game::screens
