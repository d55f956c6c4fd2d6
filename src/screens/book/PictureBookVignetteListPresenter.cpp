#include "screens/book/PictureBookVignetteListPresenter.h"

#include <algorithm>

#include "data/master/MasterAccessors.h"
#include "data/rows/CharacterRows.h"
#include "data/rows/OrnamentRows.h"
#include "data/user/UserPictureBooks.h"
#include "framework/core/ScopeEnd.h"
#include "framework/localization/Localization.h"
#include "framework/scenes/SceneTransition.h"
#include "framework/settings/ElementResources.h"
#include "platform/task/Waits.h"
#include "screens/book/PictureBookBonuses.h"
#include "screens/book/PictureBookTutorials.h"
#include "services/analyzers/MenuAnalyzers.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/common/CommonPresentReceiver.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/widgets/InteractionLocks.h"
#include "usecases/book/PictureBookUseCases.h"
#include "usecases/common/Items.h"

namespace game::screens {

using data::EnumItemType;
using usecases::PictureBookVignette;

PictureBookVignetteListPresenter::PictureBookVignetteListPresenter()
    : _registrationWaiter(std::make_shared<PictureBookVignetteRegistrationWaiter>()) {}

static bool IsAnyNew(const PictureBookVignetteListPresenter::Vignettes& vignettes) {
    return std::ranges::any_of(vignettes, [](const auto& each) { return each->IsRegistrationRequired(); });
}

// ---- what is shown

PictureBookVignetteListViewModel PictureBookVignetteListPresenter::CreateViewModels(
    const Vignettes& vignettes) const {
    PictureBookVignetteListViewModel list{
        .PictureBookId = _args->PictureBookId,
        .PictureBookAreaNameId = _mstPictureBooks->Get(_args->PictureBookId)->AreaNameId};
    // A page opens when all vignettes of the one before are complete.
    bool isOpen = true, isPageComplete = true;
    int priority = vignettes.empty() ? 0 : vignettes.front()->PriorityAsc;
    for (const auto& vignette : vignettes) {
        if (std::exchange(priority, vignette->PriorityAsc) != vignette->PriorityAsc)
            isOpen = std::exchange(isPageComplete, true);
        isPageComplete = isPageComplete && vignette->IsCompleted();
        list.VignetteModels.push_back(
            {.VignetteId = vignette->VignetteId,
             .IsCompleted = vignette->IsCompleted(),
             .IsPagerVisible = isOpen,
             .VignetteTextId = vignette->VignetteTextId,
             .PriorityAsc = vignette->PriorityAsc,
             .Difficulty = static_cast<int>(vignette->Difficulty),
             .ElementType = vignette->ElementType,
             .ConditionText = GetConditionText(vignette->ElementType),
             .HasReceivableReward = vignette->IsAllDiscovered() && vignette->IsRegistrationRequired(),
             .TipsText =
                 Localization::Get(vignette->DescriptionTextId.empty() ? "picture_book_vignette_default_tips"
                                                                       : vignette->DescriptionTextId),
             .UIPlacementIconModel = CreateIconModel(vignette->VignetteId)});
    }
    return list;
}

std::string PictureBookVignetteListPresenter::GetConditionText(
    std::optional<EnumElementType> elementType) const {
    if (!elementType || *elementType == EnumElementType::Unknown)
        return Localization::Get("picture_book_vignette_nothing_condition");
    return Localization::Get("picture_book_vignette_element_condition",
                             Localization::Get(ElementResources::GetElementLocalizeKey(elementType)));
}

data::UIPlacementIconModel PictureBookVignetteListPresenter::CreateIconModel(
    const std::string& vignetteId) const {
    const auto& row = *_mstPictureBookVignettes->Get(vignetteId);
    if (!row.ItemType) return {};
    const bool isCharacter = row.ItemType == EnumItemType::Character;
    const bool isOrnament = row.ItemType == EnumItemType::Ornament;
    data::UIPlacementIconModel icon(row.ItemId,
                                    isCharacter  ? UIIconType::Character
                                    : isOrnament ? UIIconType::Ornament
                                                 : UIIconType::Item,
                                    _itemIconNameGetter->GetItemIconName(*row.ItemType, row.ItemId),
                                    row.ItemNum);
    if (!isCharacter && !isOrnament) return icon;
    const auto delivered =
        _mstVignetteDeliveryParameters->Get(row.VignetteDeliveryParameterId, *row.ItemType, row.ItemId);
    icon.IsColorDiff = delivered.ColorFlag;
    icon.Rank = delivered.Rank;
    icon.Rarity =
        isCharacter ? _mstCharacters->Get(row.ItemId)->Rarity : _mstOrnaments->Get(row.ItemId)->Rarity;
    if (isCharacter) icon.Element = delivered.Element();
    return icon;
}

void PictureBookVignetteListPresenter::OnUpdateVignetteModels(const Vignettes& vignettes) {
    _vignetteListViewModel = CreateViewModels(vignettes);
}
void PictureBookVignetteListPresenter::OnAppear() {
    _sePlayer->PlaySe(ui::SystemSeCue::collection_display).Forget();
}

// ---- the start

Task<> PictureBookVignetteListPresenter::OnStart(Vignettes vignettes, Diorama diorama) {
    if (_tutorial) _tutorial->Begin();
    OnUpdateVignetteModels(vignettes);
    const auto layout = _vignetteListViewController->Layout();
    layout->SetIcon(_vignetteListViewModel.VignetteModels, diorama->VignetteId());
    layout->SetAreaName(Localization::Get(_vignetteListViewModel.PictureBookAreaNameId));
    layout->ShowVignette(*_vignetteListViewModel.GetModel(diorama->VignetteId()));
    if (const auto own = _userPictureBooks->Get(_args->PictureBookId)) {
        layout->SurveyRateSlider()->SetSurveyRate(own->BeforeSurveyRate, own->AfterSurveyRate);
        if (own->HasProgress()) _pictureBookAnalyzer->RequestPictureBookUpdateArea(*own);
    }
    const auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
    const ScopeEnd end([loading] {
        if (loading) loading->Dispose();
    });
    co_await wait::WithToken(wait::All(UpdateArea(), diorama->Init()), layout->GetCancellationToken());
}

static std::vector<std::string> CompletedOf(const data::UserPictureBook& book) {
    std::vector<std::string> ids;
    for (const auto& vignette : book.UserPictureBookVignettes) {
        if (vignette.CompleteFlag > 0) ids.push_back(vignette.PictureBookVignetteId);
    }
    return ids;
}

Task<> PictureBookVignetteListPresenter::UpdateArea() {
    const auto& id = _args->PictureBookId;
    const auto known = _userPictureBooks->Get(id);
    const auto before = known ? *known : data::UserPictureBook();
    const auto cover = _pictureBookWireFrame->AbandonCurrentTransition();
    const auto answer = co_await _pictureBookVignetteListUseCase->RequestPictureBookUpdateArea(
        id, _vignetteListViewController->ViewToken());
    if (cover) co_await _pictureBookWireFrame->EndCurrentTransition(cover);

    const auto now = _userPictureBooks->Get(id);
    const auto after = now ? *now : before;
    _updateInfo = {.BeforeSurveyRate = before.BeforeSurveyRate,
                   .AfterSurveyRate = after.AfterSurveyRate,
                   .Rewards = after.UserPictureBookRewards,
                   .CompletedVignetteIds = CompletedOf(after),
                   .AddPresentNum = answer.AddPresentNum};
    std::erase_if(_updateInfo.Rewards, [&before](const auto& reward) {
        return std::ranges::find(before.UserPictureBookRewards, reward.PictureBookRewardId,
                                 &data::UserPictureBookReward::PictureBookRewardId) !=
               before.UserPictureBookRewards.end();
    });
    std::erase_if(_updateInfo.CompletedVignetteIds, [old = CompletedOf(before)](const std::string& vignette) {
        return std::ranges::find(old, vignette) != old.end();
    });
    _updateInfo.HasCompletedReward =
        std::ranges::any_of(_updateInfo.CompletedVignetteIds, [this](const std::string& vignette) {
            return _mstPictureBookVignettes->Get(vignette)->ExistsReward();
        });
}

// ---- the book fills

Task<> PictureBookVignetteListPresenter::OnNoticeRegistrationStart(Vignettes vignettes) {
    return IsAnyNew(vignettes) ? _pictureBookWireFrame->ToRegistrationStart(_vignetteListViewController)
                               : Task<>();
}

Task<> PictureBookVignetteListPresenter::OnRegistration(Vignettes vignettes, Diorama diorama,
                                                        Ptr<UIPictureBookRegistrationSettings> settings) {
    if (!IsAnyNew(vignettes)) co_return;
    const auto guard = _tapArea->CanvasTapGuard();
    const auto registration = New<PictureBookVignetteRegistrationController>(
        std::move(vignettes), std::move(diorama), _vignetteListViewController, std::move(settings),
        _registrationWaiter);
    // It ends with the page.
    const auto ending = _vignetteListViewController->ViewToken().Register(
        [ended = Ptr<PictureBookVignetteRegistrationController>(registration)] {
            if (ended) ended->Dispose();
        });
    co_await registration->PlayRegistration();
}

Task<> PictureBookVignetteListPresenter::OnComplete() {
    if (!_updateInfo.IsCompletedNow()) co_return;
    const auto guard = _tapArea->CanvasTapGuard();
    co_await _pictureBookWireFrame->ToPictureBookComplete(_vignetteListViewController, _args->PictureBookId);
}

// What comes for several reasons is one row.
static void AddTogether(PictureBookBonusViewModelCreator::Items& items,
                        PictureBookBonusViewModelCreator::Items more) {
    for (auto& item : more) {
        const auto same =
            std::ranges::find(items, item.RewardItemId, &UIPictureBookRewardItemViewModel::RewardItemId);
        if (same == items.end()) {
            items.push_back(std::move(item));
        } else {
            same->ItemModel.Count += item.ItemModel.Count;
        }
    }
}

Task<> PictureBookVignetteListPresenter::OnAcquireSurveyRateBonus() {
    if (_updateInfo.Rewards.empty()) co_return;
    const auto& id = _args->PictureBookId;
    PictureBookBonusViewModelCreator::Items items;
    AddTogether(items, _bonusViewModelCreator->CreateItemViewModel(id, _updateInfo, true, ""));
    for (const auto& vignetteId : _updateInfo.CompletedVignetteIds) {
        if (!_mstPictureBookVignettes->Get(vignetteId)->ExistsReward()) continue;
        AddTogether(items, _bonusViewModelCreator->CreateItemViewModel(id, _updateInfo, false, vignetteId));
    }
    if (_updateInfo.AddPresentNum > 0 && _badges) _badges->SetPresentBadge(true);
    co_await _pictureBookWireFrame->ToBonus(_vignetteListViewController,
                                            _bonusViewModelCreator->CreateBonusViewModel(id, _updateInfo),
                                            std::move(items), false);
}

Task<> PictureBookVignetteListPresenter::OnNoticeDifficultVignetteOpen(Vignettes vignettes) {
    const auto isDifficult = [](const auto& vignette) {
        return vignette->Difficulty == data::EnumPictureBookVignetteCategory::Difficult;
    };
    if (_updateInfo.IsCompletedNow() && std::ranges::any_of(vignettes, isDifficult))
        co_await _pictureBookWireFrame->ToDifficultVignetteOpen(_vignetteListViewController);
}

Task<> PictureBookVignetteListPresenter::OnChangeLastVisibleVignette(Vignettes vignettes, Diorama diorama) {
    const auto layout = _vignetteListViewController->Layout();
    for (const auto& vignette : vignettes) {
        if (vignette->IsVisible)
            layout->AddVignetteIcon(*_vignetteListViewModel.GetModel(vignette->VignetteId));
    }
    if (!diorama->Vignette()->IsCompleted()) co_return;
    const auto shown = std::ranges::find(vignettes, diorama->Vignette());
    const auto next =
        std::find_if(shown, vignettes.end(), [](const auto& vignette) { return !vignette->IsCompleted(); });
    if (next != vignettes.end()) co_await diorama->ChangeDiorama((*next)->VignetteId);
}

Task<> PictureBookVignetteListPresenter::OnVignetteComplete(std::string vignetteId) {
    return _pictureBookWireFrame->ToPictureBookVignetteComplete(_vignetteListViewController,
                                                                std::move(vignetteId));
}

// The last one of several tells of all presents, unless the window of the book's own gifts will do so.
Task<> PictureBookVignetteListPresenter::OnAcquireVignetteCompleteBonus(std::string targetVignetteId) {
    const auto& completed = _updateInfo.CompletedVignetteIds;
    const bool isCompletedNow = std::ranges::find(completed, targetVignetteId) != completed.end();
    if (!isCompletedNow || !_mstPictureBookVignettes->Get(targetVignetteId)->ExistsReward()) co_return;
    const auto target = *_vignetteListViewModel.GetModel(targetVignetteId);
    _vignetteListViewController->Layout()->SetReward(target);
    const bool isMoreToCome =
        std::ranges::any_of(_vignetteListViewModel.VignetteModels, [&](const auto& model) {
            return model.VignetteId != targetVignetteId && model.PriorityAsc >= target.PriorityAsc &&
                   model.HasReceivableReward;
        });
    if (!isMoreToCome && _updateInfo.Rewards.empty())
        co_await _commonPresentReceiver->Receive(_updateInfo.AddPresentNum, _vignetteListViewController);
    if (_tutorial) AsyncFlow::Run(_tutorial->TellAfterReward(this, _vignetteListViewController->ViewToken()));
}

// ---- taps

void PictureBookVignetteListPresenter::OnChangeDiorama(const std::string& vignetteId) {
    const auto layout = _vignetteListViewController->Layout();
    layout->ChangeSelectedIcon(vignetteId, _vignetteListViewModel.VignetteModels);
    layout->ShowVignette(*_vignetteListViewModel.GetModel(vignetteId));
}
void PictureBookVignetteListPresenter::OnSelectedVignetteIcon(const std::string& vignetteId,
                                                              const Diorama& diorama) {
    if (_vignetteListViewController->ButtonEnabled()) AsyncFlow::Run(diorama->ChangeDiorama(vignetteId));
}
void PictureBookVignetteListPresenter::OnSelectedRewardIcon() {
    if (_vignetteListViewController->ButtonEnabled())
        AsyncFlow::Run(
            _pictureBookWireFrame->ToVignetteCompleteRewardDescription(_vignetteListViewController));
}
void PictureBookVignetteListPresenter::OnSurveyRateSelected() {
    if (_vignetteListViewController->ButtonEnabled())
        AsyncFlow::Run(_pictureBookWireFrame->ToSurveyRate(_vignetteListViewController, _args->PictureBookId),
                       Ptr<IAsyncActivityControl>(_screenInteractionControl));
}
void PictureBookVignetteListPresenter::OnBack() {
    if (!_vignetteListViewController->ButtonEnabled()) return;
    _vignetteListViewController->Layout()->HideBack();
    AsyncFlow::Run(_vignetteListViewController->Dismiss());
}

void PictureBookVignetteListPresenter::OnSelectedDioramaAnchor(
    const usecases::PictureBookVignetteHole& hole) {
    AsyncFlow::Run(OpenStatusDetail(hole.PlacementType, hole.TargetId));
}
Task<> PictureBookVignetteListPresenter::OpenStatusDetail(DioramaPlacementType type, std::string targetId) {
    const Ptr<PictureBookVignetteListViewController> page = _vignetteListViewController;
    page->SetButtonEnable(false);
    const ScopeEnd free([page] {
        if (page) page->SetButtonEnable(true);
    });
    const auto areaId = _mstPictureBooks->Get(_args->PictureBookId)->WorldMapAreaId;
    if (type == DioramaPlacementType::Character) {
        co_await _pictureBookWireFrame->ToCharacterDetail(page, std::move(targetId), areaId);
    } else if (type == DioramaPlacementType::Ornament) {
        co_await _pictureBookWireFrame->ToOrnamentDetail(page, std::move(targetId), areaId);
    }
}

}  // namespace game::screens
