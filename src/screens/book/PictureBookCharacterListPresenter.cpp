/*
 * Decides where the touches on the list page lead, and opens the other pages through the
 * wireframe. For a discovered icon it takes the new stars, shows the detail, clears the icon's
 * badge and, if the stars suffice, shows the rank-up. For an undiscovered one it gathers hints and
 * has the controller show them beside the icon. The order matters for the stars: an entry's badge
 * marks its stars as not yet counted, so they must be read before the badge is removed.
 */
#include "screens/book/PictureBookCharacterListPresenter.h"

#include "data/master/PictureBookAccessors.h"
#include "data/user/UserPictureBooks.h"
#include "framework/localization/Localization.h"
#include "framework/scenes/SceneTransition.h"
#include "screens/book/PictureBookAreaViewModels.h"
#include "screens/book/PictureBookRankUp.h"
#include "screens/routing/IPictureBookWireFrame.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/widgets/InteractionLocks.h"
#include "usecases/book/PictureBookUseCases.h"
#include "usecases/common/VignetteHabitGetter.h"
#include "usecases/common/VignetteItemDiscoveredAreaGetter.h"

namespace game::screens {

using data::EnumVignetteItemType;

// A tab without a matching type gives nullopt, and both open methods then ignore the tap.
static std::optional<EnumVignetteItemType> ItemTypeOf(DioramaPlacementType tab) {
    if (tab == DioramaPlacementType::Character) return EnumVignetteItemType::Character;
    if (tab == DioramaPlacementType::Ornament) return EnumVignetteItemType::Ornament;
    return std::nullopt;
}

// Runs a task together with the screen's interaction control. Work that opens another page goes
// through here, while background work calls AsyncFlow::Run directly.
void PictureBookCharacterListPresenter::Run(Task<> task) {
    AsyncFlow::Run(std::move(task), Ptr<IAsyncActivityControl>(_screenInteractionControl));
}

void PictureBookCharacterListPresenter::OnAppear() {
    _sePlayer->PlaySe(ui::SystemSeCue::collection_display).Forget();
}
void PictureBookCharacterListPresenter::OnBack() {
    // As the first page there is nothing underneath to return to, so back leads home.
    if (_args->AsFirstPage) return _pictureBookWireFrame->ToHome();
    // The button and the layout go before the dismissal starts, so back can't be tapped again
    // meanwhile.
    _characterListViewController->HideBack();
    AsyncFlow::Run(_characterListViewController->Dismiss());
}
void PictureBookCharacterListPresenter::OnSelectedPlacementTab(int index) {
    _characterListViewController->OnSelectedPlacementTab(index);
}

void PictureBookCharacterListPresenter::ToVignetteList(std::string pictureBookId) {
    Run(ShowVignettes(std::move(pictureBookId)));
}
Task<> PictureBookCharacterListPresenter::ShowVignettes(std::string pictureBookId) {
    co_await _pictureBookWireFrame->ToPictureBookVignetteList(std::move(pictureBookId));
    // After the vignette list's task ends both badges are read anew, since the player's progress
    // may have changed there.
    _characterListViewController->UpdateChallengeButtonBadge();
    _characterListViewController->UpdateAreaListButtonBadge();
}

void PictureBookCharacterListPresenter::OnAreaListButton() {
    // As the first page it opens the area list; otherwise dismissing this page leads back to the
    // one that opened it.
    Run(_args->AsFirstPage ? _pictureBookWireFrame->ToAreaList() : _characterListViewController->Dismiss());
}

void PictureBookCharacterListPresenter::OnSurveyStatusButton() {
    const auto& id = _args->PictureBookId;
    // Each rate carries the discovered count and the total, which the survey page shows for
    // characters and ornaments separately.
    const auto characters = _areaViewModelCreator->CalcCharacterRate(id);
    const auto ornaments = _areaViewModelCreator->CalcOrnamentRate(id);
    Run(_pictureBookWireFrame->ToSurveyStatusPage(
        _characterListViewController, {.AreaName = Localization::Get(_mstPictureBooks->Get(id)->AreaNameId),
                                       .StartCount = _areaViewModelCreator->CalcStarCount(id),
                                       .CharaCount = characters.DiscoveredCount,
                                       .MaxCharaCount = characters.TotalCount,
                                       .OrnamentCount = ornaments.DiscoveredCount,
                                       .MaxOrnamentCount = ornaments.TotalCount}));
}

// ---- somebody whom the player has met

void PictureBookCharacterListPresenter::OnOpenStatusDetail(DioramaPlacementType selectTabType,
                                                           std::string masterId, int index) {
    const auto type = ItemTypeOf(selectTabType);
    if (!type) return;
    // Must happen before ShowDetail, which counts the seen stars and relies on this entry's badge
    // being gone by then.
    const int newStars = TakeNewStars(*type, masterId);
    Run(ShowDetail(*type, std::move(masterId), index, newStars));
}

Task<> PictureBookCharacterListPresenter::ShowDetail(EnumVignetteItemType type, std::string masterId,
                                                     int index, int newStars) {
    const auto areaId = _mstPictureBooks->Get(_args->PictureBookId)->WorldMapAreaId;
    const Ptr<ui::RZUIViewController> parent = _characterListViewController;
    // The server is told in the background, so the detail opens without waiting for the answer.
    AsyncFlow::Run(_pictureBookCharacterListUseCase->PostPictureBookReadContents(type, masterId));
    co_await (type == EnumVignetteItemType::Character
                  ? _pictureBookWireFrame->ToCharacterDetail(parent, masterId, areaId)
                  : _pictureBookWireFrame->ToOrnamentDetail(parent, masterId, areaId));
    // Reached when the detail's task has ended, so the icon keeps its badge until then.
    _characterListViewController->SetNewBadge(index, false);
    // This entry has lost its badge, so SeenStars already includes its stars, and they are
    // subtracted to get the state before. With 10 stars seen earlier and a new entry of rank 3,
    // SeenStars gives 13, Before is 10 and Acquired 3. For an entry already seen, Acquired is 0.
    const PictureBookNewStars stars{.Before = SeenStars() - newStars, .Acquired = newStars};
    if (PictureBookRankUpViewController::IsRankUp(stars))
        co_await _pictureBookWireFrame->ToPictureBookRankUp(parent, stars);
}

int PictureBookCharacterListPresenter::TakeNewStars(EnumVignetteItemType type, const std::string& masterId) {
    // Generic because characters and ornaments are kept in containers of different types.
    const auto take = [&masterId](auto& entries) {
        const auto entry = entries.GetFilteredById(masterId);
        // Read before the badge is removed on the next line. A missing entry or one without a
        // badge gives 0, so the same stars aren't taken twice.
        const int stars = entry && entry->HasNewBadge ? entry->CaptureMaxRank : 0;
        entries.RemoveNewBadge(masterId);
        return stars;
    };
    return type == EnumVignetteItemType::Character ? take(*_userPictureBookCharacters)
                                                   : take(*_userPictureBookOrnaments);
}

// Adds up the highest ranks of this book's entries that carry no new badge. Seen entries of rank 3
// and 2 beside a new one of rank 1 give 5.
int PictureBookCharacterListPresenter::SeenStars() const {
    int stars = 0;
    const auto add = [&stars](const std::vector<std::string>& ids, const auto& entries) {
        for (const auto& id : ids) {
            const auto entry = entries.GetFilteredById(id);
            if (entry && !entry->HasNewBadge) stars += entry->CaptureMaxRank;
        }
    };
    const auto& id = _args->PictureBookId;
    add(_mstPictureBookContents->GetCharacterIdsByPictureBookId(id), *_userPictureBookCharacters);
    add(_mstPictureBookContents->GetOrnamentIdsByPictureBookId(id), *_userPictureBookOrnaments);
    return stars;
}

// ---- somebody whom he hasn't

void PictureBookCharacterListPresenter::OnOpenCharacterAreaWindow(DioramaPlacementType selectTabType,
                                                                  std::string masterId, int index) {
    const auto type = ItemTypeOf(selectTabType);
    if (!type) return;
    // The hints are for the area of this book, so the same character may have others in another
    // book.
    const auto areaId = _mstPictureBooks->Get(_args->PictureBookId)->WorldMapAreaId;
    const auto habit = type == EnumVignetteItemType::Character
                           ? _characterHabitGetter->GetHabit(masterId, areaId)
                           : _ornamentHabitGetter->GetHabit(masterId, areaId);
    // The window's icon and name parameters carry the habit's icon and text here, and the place
    // name is the discovery text. The index lets the layout put the window at the tapped icon.
    _characterListViewController->ShowAreaWindow(
        habit.HabitIconId, habit.HabitText,
        _vignetteItemDiscoveredAreaGetter->GetVignetteDiscoveryDataString(*type, masterId, areaId), index);
}

}  // namespace game::screens
