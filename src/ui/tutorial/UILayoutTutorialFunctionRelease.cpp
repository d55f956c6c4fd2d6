/*
 * Announces a newly released function with its icon and name, between an appearing and a
 * disappearing timeline. The resource getter turns a type into an image path and a localized name
 * through one table, and both are then given to Create. Create returns the layout only after SetUp
 * has loaded the icon and filled in the text, so Appear has something to show; taps go to OnTap.
 */
#include "ui/tutorial/UILayoutTutorialFunctionRelease.h"

#include "assets/loader/ResourceLoader.h"
#include "data/view/UIUtility.h"
#include "framework/localization/Localization.h"
#include "framework/settings/UIResources.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/ExButton.h"
#include "ui/widgets/TimelineHelper.h"
#include "ui/widgets/Widget.h"

namespace game::ui {

static const Template<UILayoutTutorialFunctionRelease> s_functionRelease{
    "Prefabs/UIEffect/Common/UI_Layout_Tutorial_FunctionalRelease"};

namespace {
struct ReleasedFunction {
    const char* icon;
    const char* nameKey;
};
// The position in this table is the number of the type, so the order must match the enumeration: 0
// gives the formation and 3 the explorer training.
constexpr ReleasedFunction c_functions[]{
    {"UI_icon_tutorial_formation", "tutorial_function_formation"},
    {"UI_icon_tutorial_gacha", "tutorial_function_gacha"},
    {"UI_icon_tutorial_training", "tutorial_function_training"},
    {"UI_icon_tutorial_explorer_training", "cmn_explorer_training"},
};
const ReleasedFunction* Find(TutorialFunctionReleaseType type) {
    // A negative number becomes a very large one in this cast, so the single comparison below
    // rejects both ends. With four entries, 4 already gives null, and the getters then return an
    // empty string.
    const auto index = static_cast<size_t>(type);
    return index < std::size(c_functions) ? &c_functions[index] : nullptr;
}
}  // namespace

std::string TutorialFunctionReleaseResourceGetter::GetImagePath(TutorialFunctionReleaseType type) {
    const auto* function = Find(type);
    return function ? UIResources::IconHelper::GetFunctionReleaseIconPath(function->icon) : "";
}
std::string TutorialFunctionReleaseResourceGetter::GetFunctionName(TutorialFunctionReleaseType type) {
    const auto* function = Find(type);
    return function ? Localization::Get(function->nameKey) : "";
}

Task<Ptr<UILayoutTutorialFunctionRelease>> UILayoutTutorialFunctionRelease::Create(
    std::string imagePath, std::string functionName, Ptr<Canvas> canvas,
    CancellationToken cancellationToken) {
    const auto layout = co_await CreateWidget<UILayoutTutorialFunctionRelease>(s_functionRelease.Address(),
                                                                               canvas->GetSceneObject());
    // The token reaches only the loading of the icon; the widget above is created without it.
    if (layout) co_await layout->SetUp(imagePath, functionName, cancellationToken);
    co_return layout;
}

Task<> UILayoutTutorialFunctionRelease::SetUp(std::string imagePath, std::string functionName,
                                              CancellationToken cancellationToken) {
    // The loaded asset is kept in a member, since the sprite shown is taken out of it.
    _icon =
        co_await assets::ResourceLoader::GetAsset<Sprite>(std::move(imagePath), std::move(cancellationToken));
    // Without an icon the template's image stays, and the name and the tap are still set up.
    if (_icon) {
        const auto sprite = _icon->GetOriginal(assets::HolderCollectionType::NoCollection);
        _functionIcon->SetSprite(Ref<Sprite>::Share(sprite));
        // After the sprite is set, because the native size is that of the sprite.
        _functionIcon->SetNativeSize();
    }
    data::UIUtility::SetText(_functionNameText, functionName);
    GameUIManager::GetInstance()->SetButtonEventWithCancel(_tapArea,
                                                           {this,
                                                            [this] {
                                                                // Read when the tap comes, so the owner can set it
                                                                // after Create has returned.
                                                                if (OnTap) OnTap();
                                                            }},
                                                           "UILayoutTutorialFunctionRelease");
}

Task<> UILayoutTutorialFunctionRelease::Appear(CancellationToken cancellationToken) {
    // This isn't a coroutine, so the sound is requested as soon as Appear is called, even with a
    // token that is already cancelled.
    PlaySystemSe("tutorial_liberation");
    return TimelineHelper::PlayTimeline(_appearTimeline, std::move(cancellationToken));
}
Task<> UILayoutTutorialFunctionRelease::Disappear(CancellationToken cancellationToken) {
    return TimelineHelper::PlayTimeline(_disappearTimeline, std::move(cancellationToken));
}

}  // namespace game::ui
