#pragma once

#include "framework/Platform.h"
#include "framework/pooling/AutoReleaseObject.h"
#include "platform/container/Inject.h"
#include "platform/record/Enum.h"

namespace game::data {
class MstConst;
}
namespace game::net {
struct ITimeProvider;
}
namespace game::ui {
struct IBgmPlayer;
}

// The title looks and sounds different while the game has guests.
namespace game::usecases {

ENUM(BGMPlayMode, Individual, Unified);
ENUM(BGMStrategyType, Normal, Collaboration);

struct CollaborationTitleData {
    std::string TitleImageAssetPath;  // empty for the usual one, as the next
    std::string CopyrightAssetPath;
    bool ShowLogo = true;
    std::string BGMAssetPath;
    BGMPlayMode BGMMode = BGMPlayMode::Individual;  // Unified: one music for title and roulette
    bool IsCollaboration = false;
};

struct CollaborationTitleDataSource {
    static const CollaborationTitleData& GetDefaultData();
    static const CollaborationTitleData& GetCollaborationData();
};
using ICollaborationTitleDataSource = CollaborationTitleDataSource;

struct CollaborationTitleConstKeys {  // Japanese time
    static constexpr const char* COLLAB_TITLE_START_DATE = "COLLAB_TITLE_START_DATE";
    static constexpr const char* COLLAB_TITLE_END_DATE = "COLLAB_TITLE_END_DATE";
};

class CollaborationTitleUseCase final : public Object {
public:
    bool IsCollaborationPeriodActive() const;
    const CollaborationTitleData& GetCurrentTitleData() const;

private:
    Inject<data::MstConst> _mstConst;
    Inject<net::ITimeProvider> _timeProvider;
};
using ICollaborationTitleUseCase = CollaborationTitleUseCase;

// The music that goes with a title.
class TitleBGMStrategy final : public Object {
public:
    TitleBGMStrategy(CollaborationTitleData data, Ptr<ui::IBgmPlayer> bgmPlayer)
        : _data(std::move(data)), _bgmPlayer(std::move(bgmPlayer)) {}

    void PlayTitleBGM() const;
    void PlayTutorialBGM() const;
    BGMStrategyType GetStrategyType() const {
        return _data.BGMMode == BGMPlayMode::Unified ? BGMStrategyType::Collaboration
                                                     : BGMStrategyType::Normal;
    }
    // None when the roulette keeps its own music.
    [[nodiscard]] AutoReleaseHandle DisposablePlayRouletteBgm() const;

private:
    CollaborationTitleData _data;
    Ptr<ui::IBgmPlayer> _bgmPlayer;
};
using ITitleBGMStrategy = TitleBGMStrategy;

class TitleBGMStrategyUseCase final : public Object {
public:
    Ref<TitleBGMStrategy> GetCurrentBGMStrategy() const;

private:
    Inject<CollaborationTitleUseCase> _collaborationTitle;
    Inject<ui::IBgmPlayer> _bgmPlayer;
};
using ITitleBGMStrategyUseCase = TitleBGMStrategyUseCase;

}  // namespace game::usecases
