#pragma once

#include "remote/frame/PrefetchHandler.h"
#include "remote/home/TutorialModels.h"

namespace game::remote {

using ITutorialAddLevelUpCharacterHandler = PrefetchHandler<TutorialAddLevelUpCharactersGetDefaultModel>;

// The progress is the name of a step of the tutorial, or of a free tutorial.
class TutorialRemoteLogic : public Object {
public:
    virtual Task<TutorialGetProgressGetDefaultModel> TutorialGetProgressGet(CancellationToken token = {});
    virtual Task<> TutorialSetProgressFreePost(std::string progress, bool isIgnoreErrorWindow,
                                               CancellationToken token = {});
    virtual Task<TutorialSetProgressPostDefaultModel> TutorialSetProgressPost(std::string progress,
                                                                              CancellationToken token = {});
    // Asks nothing of the server, and has no progress to tell.
    virtual Task<std::optional<TutorialGetProgressGetDefaultModel>> TutorialCompletedTutorialPost(
        CancellationToken token = {});
    virtual Task<data::TutorialEndInGameTutorialQuestPostDefaultResponse> TutorialEndInGameTutorialQuestPost(
        std::string inGameTutorialQuestId, CancellationToken token = {});

    // What tutorials give, to be trained or placed in them.
    virtual Task<data::TutorialAddLevelUpCharactersGetDefaultResponse> TutorialAddRankupCharactersGet(
        CancellationToken token = {});
    virtual Task<data::TutorialAddFormationOrnamentsGetDefaultResponse> TutorialAddFormationOrnamentsGet(
        CancellationToken token = {});
    // A failure is given to whoever asks for the characters.
    virtual Ref<ITutorialAddLevelUpCharacterHandler> RequestAddLevelUpCharacterGet(
        CancellationToken token = {});
};

}  // namespace game::remote
