/*
 * Plays the timelines with which a status icon comes and goes, and picks one for each change of a
 * buff. The basic transition keeps its icon until another replaces it or its own buff ends; the
 * one-shot transition plays a single timeline that brings the icon and takes it away. The shown
 * flag is set before loading and cleared after the leaving motion, so it also covers the time in
 * between.
 */
#include "screens/staging/StatusIcon.h"

#include "framework/settings/UIResources.h"
#include "platform/animation/Timeline.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "ui/widgets/TimelineHelper.h"

namespace game::screens {

static const Template<UIPartsStatusIcon> s_statusIcon{"Prefabs/UI/InGame/Battle/UI_Parts_StatusIcon"};
static const ComponentType<UIPartsBasicStatusIconTransition> s_basicTransition;
static const ComponentType<UIPartsOneShotStatusIconTransition> s_oneShotTransition;

static Task<> PlayAndWaitForTransition(Ptr<Timeline> director, CancellationToken token) {
    co_await ui::TimelineHelper::PlayTimeline(director, {}, false, token);
    // Throws after a cancelled timeline even if the call above returned normally, so the callers'
    // next lines don't run and HideAsync, for one, leaves _isShown set.
    token.ThrowIfCancellationRequested();
}

bool UIPartsStatusIcon::HasPicture() const { return _iconImage->IsEnabled(); }

Task<> UIPartsStatusIcon::ShowAsync(std::string iconPath, CancellationToken token) {
    _isShown = true;
    co_await LoadIcon(std::move(iconPath), token);
    co_await PlayAndWaitForTransition(_inTransition, token);
}

Task<> UIPartsStatusIcon::HideAsync(CancellationToken token) {
    co_await PlayAndWaitForTransition(_outTransition, token);
    _isShown = false;
}

Task<> UIPartsStatusIcon::ShowHideAsync(std::string iconPath, CancellationToken token) {
    _isShown = true;
    co_await LoadIcon(std::move(iconPath), token);
    co_await PlayAndWaitForTransition(_inOutTransition, token);
    _isShown = false;
}

Task<> UIPartsStatusIcon::LoadIcon(std::string iconPath, CancellationToken token) {
    // The old picture must not be seen while the new one loads. An empty path stops here, with the
    // image off and _iconPath unchanged.
    _iconImage->SetEnabled(false);
    if (iconPath.empty()) co_return;
    if (iconPath != _iconPath) {
        co_await _picture.Load(_iconImage, UIResources::IconHelper::GetInGameStatusIconPath(iconPath), token);
        // Noted only after the load, so one that was broken off by an exception is tried again
        // next time.
        _iconPath = iconPath;
    }
    _iconImage->SetEnabled(bool(_iconImage->GetSprite()));
}

Task<> UIPartsBasicStatusIconTransition::OnUpdateStatusIcon(StatusIconTransitionType type,
                                                            std::string iconPath, CancellationToken token) {
    const bool isSeen = _statusIcon->GetSceneObject()->IsActiveSelf() && _statusIcon->IsShown();
    if (type == StatusIconTransitionType::Appear) {
        if (isSeen) co_await _statusIcon->HideAsync(token);
        co_await _statusIcon->ShowAsync(iconPath, token);
    } else if (type == StatusIconTransitionType::Disappear) {
        // A late end of a replaced icon is ignored: if B has taken the place of A, the end of A's
        // buff must not hide B.
        if (isSeen && _statusIcon->IconPath() == iconPath) co_await _statusIcon->HideAsync(token);
    }
}

Task<> UIPartsOneShotStatusIconTransition::OnUpdateStatusIcon(StatusIconTransitionType type,
                                                              std::string iconPath, CancellationToken token) {
    const bool hasCome = type == StatusIconTransitionType::Appear || type == StatusIconTransitionType::Update;
    return hasCome ? _statusIcon->ShowHideAsync(std::move(iconPath), std::move(token)) : Task<>();
}

}  // namespace game::screens
