/*
 * Keeps a single pin on the map and shows, hides and animates it. Initialize comes first; without
 * a pin the public calls do nothing. Temporary showing and hiding both go through one helper,
 * whose handle restores the earlier state.
 */
#include "screens/worldmap/TapPinPlayer.h"

#include "ui/resources/RemoteResourceInterfaces.h"
#include "ui/resources/TapPin.h"

namespace game::screens {

void TapPinPlayer::Initialize(const Ptr<SceneObject>& root,
                              const ui::IWorldMapResourceSource& resourceSource) {
    // Removes an earlier pin, so initializing again doesn't leave two.
    Dispose();
    _tapPin = ui::TapPin::Create(root, resourceSource.GetFreeQuestPinPrefab());
    SetActive(false);
}

void TapPinPlayer::Dispose() {
    if (_tapPin) Destroy(_tapPin->GetSceneObject());
    _tapPin = nullptr;
}

void TapPinPlayer::SetActive(bool enable) {
    if (_tapPin) _tapPin->GetSceneObject()->SetActive(enable);
}

void TapPinPlayer::Place(const Vector3& pos, EnumElementType type) {
    _tapPin->SetElementMaterial(type);
    _tapPin->SetPosition(pos);
}

Task<> TapPinPlayer::PlayAppear(Vector3 pos, EnumElementType type) {
    if (!_tapPin) co_return;
    Place(pos, type);
    co_await _tapPin->PlayAppear();
}

Task<> TapPinPlayer::PlayDisappear() {
    if (_tapPin && _tapPin->GetSceneObject()->IsActiveSelf()) co_await _tapPin->PlayDisappear();
}

AutoReleaseHandle TapPinPlayer::ShowTapPin(const Vector3& pos, EnumElementType type) {
    auto shown = SetActiveForNow(true);
    // Place uses the pin unchecked, and a null handle means there is none.
    if (shown) Place(pos, type);
    return shown;
}
AutoReleaseHandle TapPinPlayer::HideTapPin() { return SetActiveForNow(false); }

AutoReleaseHandle TapPinPlayer::SetActiveForNow(bool isActive) {
    if (!_tapPin) return nullptr;
    const auto object = _tapPin->GetSceneObject();
    // If the pin was hidden, releasing the handle hides it again; if it was on, it stays on.
    const bool wasActive = object->IsActiveSelf();
    object->SetActive(isActive);
    return OnRelease([object, wasActive] {
        // Dispose may have destroyed the pin while the handle was still held.
        if (object) object->SetActive(wasActive);
    });
}

}  // namespace game::screens
