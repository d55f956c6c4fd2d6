/*
 * Shows the notice of a newly released function and turns the rows of the tutorial quest table
 * into dungeons. The notice lives as long as the handle that Show returns. The dungeons take over
 * the row's id, by which the quest and its story are found again later.
 */
#include "scenes/tutorial/TutorialServices.h"

#include "data/master/WorldMapAccessors.h"
#include "data/records/UserDungeon.h"
#include "data/rows/WorldMapRows.h"
#include "platform/record/Json.h"
#include "ui/viewkit/RZUICanvas.h"

namespace game::scenes {

Task<AutoReleaseHandle> TutorialFunctionReleasePlayer::Show(ui::TutorialFunctionReleaseType type,
                                                            std::function<void()> onTapped,
                                                            CancellationToken token) {
    using Texts = ui::TutorialFunctionReleaseResourceGetter;
    const auto layout = co_await ui::UILayoutTutorialFunctionRelease::Create(
        Texts::GetImagePath(type), Texts::GetFunctionName(type), _systemCanvas->GetCanvas(), token);
    // Made before the layout appears, so leaving early, for example by a cancellation, hides it
    // too.
    const auto handle = OnRelease([layout, token] { Hide(layout, token).Forget(); });
    co_await layout->Appear(token);
    // Set after the appearance, so a tap during the animation doesn't reach the callback.
    layout->OnTap = std::move(onTapped);
    co_return handle;
}

Task<> TutorialFunctionReleasePlayer::Hide(Ptr<ui::UILayoutTutorialFunctionRelease> layout,
                                           CancellationToken token) {
    if (!layout) co_return;
    try {
        co_await layout->Disappear(token);
    } catch (const OperationCanceledException&) {  // it goes at once
    }
    // Checked again because the layout may have gone during the wait. After a cancellation it is
    // still destroyed, just without the animation.
    if (layout) Destroy(layout->GetSceneObject());
}

std::vector<data::UserDungeon> TutorialQuestDungeonTranslator::CreatePopUpDungeons() const {
    std::vector<data::UserDungeon> dungeons;
    for (const auto& row : _mstInGameTutorialQuests->GetAll()) {
        auto dungeon = ReadJson<data::UserDungeon>(row.UserDungeonJson);
        dungeon.SetupMapGenerateParam();
        // From here on the row's columns override what the JSON said.
        dungeon.UserDungeonId = row.Id;
        dungeon.UseStamina = static_cast<int>(row.UseStamina);
        dungeon.Position = row.PositionToFloat();
        // A row without an element keeps the one from the JSON.
        if (row.ElementType) dungeon.ElementType = *row.ElementType;
        if (!row.CharacterId.empty()) {
            dungeon.ModelName = row.CharacterId;
            dungeon.SetModelType(data::EnumModelNameType::CharacterId);
        }
        if (dungeon.IsPopupActive()) dungeon.WanderingObjectId = row.CharacterId;
        dungeons.push_back(std::move(dungeon));
    }
    return dungeons;
}

const data::InGameTutorialQuest* TutorialQuestDungeonTranslator::FindInGameTutorialQuest(
    const data::UserDungeon& userDungeon) const {
    return _mstInGameTutorialQuests->GetAll().First(
        [&](const auto& row) { return row.Id == userDungeon.ID(); });
}
std::string TutorialQuestDungeonTranslator::FindScenarioId(const data::UserDungeon& userDungeon) const {
    const auto* quest = FindInGameTutorialQuest(userDungeon);
    // A dungeon that isn't a tutorial quest gives an empty id.
    return quest ? quest->BeforeScenarioId : std::string();
}

}  // namespace game::scenes
