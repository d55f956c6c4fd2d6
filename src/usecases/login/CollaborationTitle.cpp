/*
 * Decides by the clock whether the usual or the collaboration title is shown, and which music goes
 * with it. The period check selects one of two fixed data sets, and the BGMMode of that set tells
 * the factory which strategy to build. The strategy then plays through the shared music player.
 */
#include "usecases/login/CollaborationTitle.h"

#include "data/master/MasterAccessors.h"
#include "framework/localization/TimeUtility.h"
#include "net/serialize/TimeProvider.h"
#include "ui/audio/IBgmPlayer.h"
#include "usecases/login/TitleUseCases.h"

namespace game::usecases {
namespace {

constexpr const char* c_titleBgm = "Audio/BGM/bgm_worldmap_01";

// The text carries no offset, so nine hours are attached: 4:00:00 here is 19:00 UTC of the day
// before. Text in another form gives nothing.
std::optional<DateTimeOffset> JapaneseTime(const std::string& text) {
    const auto clock = TryParseExact(text, "yyyy/MM/dd H:mm:ss");
    return clock ? std::optional(DateTimeOffset(*clock, TimeSpan(9, 0, 0))) : std::nullopt;
}

}  // namespace

// Built on the first call and kept until the program ends, so the references handed out stay
// valid.
const CollaborationTitleData& CollaborationTitleDataSource::GetDefaultData() {
    static const CollaborationTitleData s_data{.BGMAssetPath = c_titleBgm};
    return s_data;
}

const CollaborationTitleData& CollaborationTitleDataSource::GetCollaborationData() {
    static const CollaborationTitleData s_data{.TitleImageAssetPath = "UI_Title_Image_Collaboration",
                                               .CopyrightAssetPath = "UI_Copyright_Collaboration",
                                               .ShowLogo = false,
                                               .BGMAssetPath = "Audio/BGM/bgm_worldmap_collabo",
                                               .BGMMode = BGMPlayMode::Unified,
                                               .IsCollaboration = true};
    return s_data;
}

bool CollaborationTitleUseCase::IsCollaborationPeriodActive() const {
    using Keys = CollaborationTitleConstKeys;
    const auto last = _lastStart->Load();
    // The master data come first, then the value kept from the last start, and the built-in date
    // when that is empty.
    const auto date = [&](const char* key, const std::string& known, const char* usual) {
        return JapaneseTime(_mstConst->GetValueString(key, known.empty() ? usual : known));
    };
    const auto start = date(Keys::COLLAB_TITLE_START_DATE, last.CollaborationStart, "2025/06/09 4:00:00");
    const auto end = date(Keys::COLLAB_TITLE_END_DATE, last.CollaborationEnd, "2025/07/31 3:59:59");
    // The device's own clock stands in while the server's time is not valid.
    const auto now = _timeProvider->IsValid() ? _timeProvider->TimeOffset() : DateTimeOffset::UtcNow();
    // If either date cannot be read, the period counts as inactive and the usual title appears.
    return start && end && TimeUtility::IsInPeriod(now, *start, *end);
}

const CollaborationTitleData& CollaborationTitleUseCase::GetCurrentTitleData() const {
    return IsCollaborationPeriodActive() ? CollaborationTitleDataSource::GetCollaborationData()
                                         : CollaborationTitleDataSource::GetDefaultData();
}

void TitleBGMStrategy::PlayTitleBGM() const { _bgmPlayer->PlayBgm(_titleBgm); }
void TitleBGMStrategy::PlayTutorialBGM() const { _bgmPlayer->PlayBgm("Audio/BGM/bgm_calm_01"); }

AutoReleaseHandle TitleBGMStrategy::DisposablePlayRouletteBgm() const {
    // The type decides here, not the path: a normal strategy starts nothing and hands back an
    // empty handle.
    if (_type == BGMStrategyType::Normal) return nullptr;
    return _bgmPlayer->DisposablePlayBgm(_titleBgm);
}

// Only Unified passes on the path from the data; the normal strategy plays c_titleBgm whatever the
// data name.
Ref<TitleBGMStrategy> TitleBGMStrategyFactory::CreateStrategy(const CollaborationTitleData& data) const {
    return data.BGMMode == BGMPlayMode::Unified ? CreateCollaborationStrategy(data.BGMAssetPath)
                                                : CreateNormalStrategy();
}
Ref<TitleBGMStrategy> TitleBGMStrategyFactory::CreateNormalStrategy() const {
    return New<TitleBGMStrategy>(BGMStrategyType::Normal, c_titleBgm, Ptr<ui::IBgmPlayer>(_bgmPlayer));
}
Ref<TitleBGMStrategy> TitleBGMStrategyFactory::CreateCollaborationStrategy(std::string bgmPath) const {
    return New<TitleBGMStrategy>(BGMStrategyType::Collaboration, std::move(bgmPath),
                                 Ptr<ui::IBgmPlayer>(_bgmPlayer));
}

// The period is checked anew at each call, but a strategy already handed out keeps its music when
// the period ends.
Ref<TitleBGMStrategy> TitleBGMStrategyUseCase::GetCurrentBGMStrategy() const {
    return _factory->CreateStrategy(_collaborationTitle->GetCurrentTitleData());
}

}  // namespace game::usecases
