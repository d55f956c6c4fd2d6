/*
 * Offers two tutorial services behind interfaces, so that screens and the battle result needn't
 * know these classes. One shows a notice on the system canvas, the other reads the tutorial quests
 * from master data; they share no state.
 */
#pragma once

#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "screens/tutorial/ITutorialServices.h"
#include "usecases/battles/InGameResultUseCase.h"

namespace game::data {
class MstInGameTutorialQuests;
}
namespace game::ui {
class RZUICanvas;
}

namespace game::scenes {

class TutorialFunctionReleasePlayer final : public Object,
                                            public Implements<screens::ITutorialFunctionReleasePlayer> {
public:
    Task<AutoReleaseHandle> Show(ui::TutorialFunctionReleaseType type, std::function<void()> onTapped,
                                 CancellationToken token) override;

private:
    // Static, so hiding a notice doesn't depend on the player object still being there.
    static Task<> Hide(Ptr<ui::UILayoutTutorialFunctionRelease> layout, CancellationToken token);

    Inject<ui::RZUICanvas> _systemCanvas;
};

class TutorialQuestDungeonTranslator final
    : public Object,
      public Implements<screens::ITutorialDungeonCreator, usecases::ITutorialQuestGetter> {
public:
    std::vector<data::UserDungeon> CreatePopUpDungeons() const override;
    // Null if no row has the dungeon's id. The pointer leads into the master data, so the caller
    // doesn't own it.
    const data::InGameTutorialQuest* FindInGameTutorialQuest(
        const data::UserDungeon& userDungeon) const override;
    std::string FindScenarioId(const data::UserDungeon& userDungeon) const;  // of the story before it

private:
    Inject<data::MstInGameTutorialQuests> _mstInGameTutorialQuests;
};

}  // namespace game::scenes
