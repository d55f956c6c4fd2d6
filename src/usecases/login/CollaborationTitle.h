/*
 * Declares the title's data sets, the check of the period that chooses between them, and the music
 * strategies built from the choice. TitleBGMStrategyUseCase joins the two halves: it takes the
 * current data from CollaborationTitleUseCase and gives them to the factory. A strategy is fixed
 * once made, so a change of title needs a new one.
 */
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
template <class T>
class LocalDataSaveAndLoader;
}  // namespace game::net
namespace game::ui {
struct IBgmPlayer;
}

// The title looks and sounds different while the game has guests.
namespace game::usecases {

struct TitleInfo;

ENUM(BGMPlayMode, Individual, Unified);
ENUM(BGMStrategyType, Normal, Collaboration);

// The defaults describe the usual title, whose data set fills in only the music path.
struct CollaborationTitleData {
    std::string TitleImageAssetPath;  // empty for the usual one, as the next
    std::string CopyrightAssetPath;
    bool ShowLogo = true;
    std::string BGMAssetPath;
    BGMPlayMode BGMMode = BGMPlayMode::Individual;  // Unified: one music for title and roulette
    bool IsCollaboration = false;
};

// Both return references to constant data shared by all callers.
struct CollaborationTitleDataSource {
    static const CollaborationTitleData& GetDefaultData();
    static const CollaborationTitleData& GetCollaborationData();
};

// Keys into the master data. Their values are read as yyyy/MM/dd H:mm:ss, and other forms switch
// the collaboration off.
struct CollaborationTitleConstKeys {  // Japanese time
    static constexpr const char* COLLAB_TITLE_START_DATE = "COLLAB_TITLE_START_DATE";
    static constexpr const char* COLLAB_TITLE_END_DATE = "COLLAB_TITLE_END_DATE";
};

// Keeps no result: each question reads the dates and the clock again, so the answer can change
// while the title is open.
class CollaborationTitleUseCase final : public Object {
public:
    bool IsCollaborationPeriodActive() const;
    const CollaborationTitleData& GetCurrentTitleData() const;

private:
    Inject<data::MstConst> _mstConst;
    Inject<net::ITimeProvider> _timeProvider;
    // Supplies the dates of the last start as a fallback for missing master values.
    Inject<net::LocalDataSaveAndLoader<TitleInfo>> _lastStart;
};

// The music that goes with a title.
class TitleBGMStrategy final : public Object {
public:
    TitleBGMStrategy(BGMStrategyType type, std::string titleBgm, Ptr<ui::IBgmPlayer> bgmPlayer)
        : _type(type), _titleBgm(std::move(titleBgm)), _bgmPlayer(std::move(bgmPlayer)) {}

    void PlayTitleBGM() const;
    void PlayTutorialBGM() const;
    BGMStrategyType GetStrategyType() const { return _type; }
    // None when the roulette keeps its own music.
    [[nodiscard]] AutoReleaseHandle DisposablePlayRouletteBgm() const;

private:
    // Set at construction. Inside the class it matters for the roulette alone; title and tutorial
    // music play the same way for either type.
    BGMStrategyType _type;
    std::string _titleBgm;
    Ptr<ui::IBgmPlayer> _bgmPlayer;
};

class TitleBGMStrategyFactory final : public Object {
public:
    Ref<TitleBGMStrategy> CreateStrategy(const CollaborationTitleData& data) const;  // by its BGMMode
    Ref<TitleBGMStrategy> CreateNormalStrategy() const;
    Ref<TitleBGMStrategy> CreateCollaborationStrategy(std::string bgmPath) const;

private:
    // Handed on to each strategy, which plays through it without going back to the factory.
    Inject<ui::IBgmPlayer> _bgmPlayer;
};

class TitleBGMStrategyUseCase final : public Object {
public:
    Ref<TitleBGMStrategy> GetCurrentBGMStrategy() const;

private:
    Inject<CollaborationTitleUseCase> _collaborationTitle;
    Inject<TitleBGMStrategyFactory> _factory;
};

}  // namespace game::usecases
