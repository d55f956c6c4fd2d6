/*
 * Fills three small widgets with loaded pictures: a banner thumbnail, a cube icon and a danger
 * level icon. The thumbnail swaps a loading sign for its picture in a callback, the cube loads the
 * icons of all ranks before it is created and then only picks among them, and the danger icon
 * loads anew whenever its level is set.
 */
#include "ui/widgets/SmallPictures.h"

#include <algorithm>

#include "assets/loader/ResourceLoader.h"
#include "data/records/Notices.h"
#include "framework/async/AsyncFlow.h"
#include "framework/settings/GameConfigParam.h"
#include "framework/settings/UIResources.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Image.h"
#include "ui/widgets/CommonBanner.h"
#include "ui/widgets/Widget.h"

namespace game::ui {

static const Template<UIPartsThumbnail> s_thumbnail{"Prefabs/UI/Common/UI_Parts_Thumbnail"};
static const Template<UIPartsCube> s_cube{"Prefabs/UI/OutGame/Formation/UI_Parts_CubeIcon"};
static const ComponentType<UIPartsSeaDangerLevelIcon> s_seaDangerLevelIcon;

// Of the banner host

void UIPartsThumbnail::Init(Ptr<assets::IBannerSource> bannerSource) {
    if (_loader) _loader->Inject(std::move(bannerSource));
}
void UIPartsThumbnail::Setup(const IGachaBannerViewModel& viewModel, Action complete) {
    LoadThumb(viewModel.TitleFramePath, std::move(complete));
}
void UIPartsThumbnail::Setup(const data::Banner& model, Action complete) {
    LoadThumb(model.BannerUrl, std::move(complete));
}

void UIPartsThumbnail::LoadThumb(const std::string& path, Action complete) {
    if (_thumb) _thumb->SetActive(false);
    if (_loading) _loading->SetActive(true);
    // With an empty path or no loader, the loading sign stays on and complete isn't called.
    if (path.empty() || !_loader) return;
    _loader->LoadBannerFromServer(path, [self = Ptr<UIPartsThumbnail>(this), complete = std::move(complete)] {
        // The picture may arrive after the thumbnail is gone; then complete isn't called either.
        if (!self) return;
        if (self->_thumb) self->_thumb->SetActive(true);
        if (self->_loading) self->_loading->SetActive(false);
        if (complete) complete();
    });
}

// Cube

Task<Ptr<UIPartsCube>> UIPartsCube::Create(Ptr<SceneObject> parent) {
    std::vector<Task<Cube>> cubes;
    for (int rank = 1; rank <= c_cubes; ++rank) {
        cubes.push_back(assets::ResourceLoader::GetAsset<Sprite>(
            UIResources::IconHelper::GetCubeIconAssetPath(UIResources::Rank::GetCubeResName(rank))));
    }
    // The results keep the order of the tasks, so the cube of rank 1 is at index 0, as SetIcon
    // expects.
    auto loaded = co_await wait::All(std::move(cubes));
    const auto cube =
        co_await CreateWidget<UIPartsCube>("Prefabs/UI/OutGame/Formation/UI_Parts_CubeIcon", parent);
    if (cube) cube->_cubeRCs = std::move(loaded);
    co_return cube;
}

void UIPartsCube::SetIcon(int rank) {
    // Ranks below 1 have no cube, and after Dispose the list is empty; both leave the icon as it
    // is.
    if (rank < 1 || _cubeRCs.empty()) return;
    // Rank 1 reads index 0, and a rank above c_cubes shows the highest cube.
    const auto& cube = _cubeRCs[std::min(rank, c_cubes) - 1];
    const auto sprite = cube ? cube->GetOriginal(assets::HolderCollectionType::NoCollection) : nullptr;
    // The argument true also finds an image on an inactive object.
    PictureSlot::Put(GetSceneObject()->GetComponentInChildren<Image>(true), Ref<Sprite>::Share(sprite));
}
void UIPartsCube::SetPosition(Vector2 position) { RectangleOf(*this)->SetAnchoredPosition(position); }
void UIPartsCube::SetScreenPosition(Vector2 screenPosition) {
    const auto rectangle = RectangleOf(*this);
    const auto canvas = rectangle->GetRootCanvas();
    // If the screen position has no point on the rectangle's plane, the cube stays where it is.
    if (const auto point =
            rectangle->ScreenToWorldPoint(screenPosition, canvas ? canvas->GetCamera() : nullptr))
        rectangle->SetPosition(*point);
}
void UIPartsCube::Dispose() {
    if (!IsValidAppTask()) return;
    _cubeRCs.clear();
    Destroy(GetSceneObject());
}

// Danger

bool UIPartsSeaDangerLevelIcon::IsShownLevel() const {
    // The first-round level itself shows no icon, only those above it.
    return _difficultyLevel > GameConfigParam::FirstRoundSeaDifficultyLevel;
}

void UIPartsSeaDangerLevelIcon::SetDifficultyLevelIcon(int userDifficultyLevel, bool defaultActive,
                                                       CancellationToken token) {
    ResetToken();
    // Hidden at once, so the icon of the old level isn't seen while the new one loads.
    InactivateSeaDangerLevelIcon();
    // Set before the check below, which reads it, as does LoadIcon for its path.
    _difficultyLevel = userDifficultyLevel;
    if (IsShownLevel()) AsyncFlow::Run(LoadIcon(defaultActive, LinkedToken(token)));
}
Task<> UIPartsSeaDangerLevelIcon::LoadIcon(bool isShown, CancellationToken token) {
    const auto path = UIResources::IconHelper::GetDifficultyLevelIconPath(_difficultyLevel);
    // Load enables the image component, while the object around it stays inactive until it is
    // activated. So with isShown false the picture is ready but unseen, and a missing picture
    // leaves the object hidden.
    if (co_await _picture.Load(_seaDangerLevelIcon, path, token) && isShown) ActivateSeaDangerLevelIcon();
}

void UIPartsSeaDangerLevelIcon::ActivateSeaDangerLevelIcon() {
    // The level is checked again because this can also be called apart from a load.
    if (_seaDangerLevelIcon && IsShownLevel()) _seaDangerLevelIcon->GetSceneObject()->SetActive(true);
}
void UIPartsSeaDangerLevelIcon::InactivateSeaDangerLevelIcon() {
    if (_seaDangerLevelIcon) _seaDangerLevelIcon->GetSceneObject()->SetActive(false);
}

}  // namespace game::ui
