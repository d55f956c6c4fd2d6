/*
 * Plays sounds and effects as buffs come and go, through a presenter that may hand over an effect
 * later. Each shown buff gets a display of its own, but one whose row names a group plays in the
 * display shared by that group, and its own stays empty. OnUnregister relies on the entry that
 * OnRegister made under the same unique id: it supplies the row for the end effect and names the
 * group to leave.
 */
#include "world/buffs/BuffVFXCollection.h"

#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "framework/core/ApplicationUtility.h"
#include "world/buffs/BuffContainer.h"

namespace game::world {

// Each field is emptied before its old value is acted on, so a call that comes back here does not
// cancel or stop the same thing twice.
void BuffVFXCollection::Display::Stop() {
    if (const auto loading = std::exchange(Loading, nullptr)) loading.Cancel();
    if (const auto effect = std::exchange(EffectInfo, nullptr)) effect->Stop();
}

// A presenter returned here also means that _agent is set, which callers rely on when they ask it
// for the target.
Ptr<IBuffVFXPresenter> BuffVFXCollection::Presenter() const {
    const bool isThere = !IsNullOrInvalidAgent(_agent) && _vfxPresenter && _vfxPresenter->IsValid();
    return isThere ? _vfxPresenter : nullptr;
}

void BuffVFXCollection::OnRegister(BuffContainer_Base& container) {
    if (container.VFXId().IsEmpty()) return;
    const auto* row = data::Master<data::BuffVFXMasterData>().Get(container.VFXId().Raw());
    if (!row || row->IsEmpty()) return;

    const auto uniqueId = container.UniqueId();
    const auto category = container.GetBuffEffectCategory();
    const auto own = _buffs.Set(uniqueId, Buff{row}).Display;
    PlaySE(row->Se);
    if (!row->VFXEffect.IsEmpty()) {
        auto display = own;
        if (!row->Group.empty()) {
            auto& group = _groups[row->Group];
            group.Members.Add(uniqueId, {row, category});
            display = group.Display;
        }
        PlayEffect(row->VFXEffect, display, category);
    }
    if (const auto presenter = Presenter())
        presenter->OnRegister(uniqueId, *row, _agent->EffectTarget(), category);
    container.OnRegisteredVfx(this);
}

void BuffVFXCollection::OnUnregister(BuffContainer_Base& container) {
    container.OnUnRegisteredVfx();
    const auto uniqueId = container.UniqueId();
    const auto buff = _buffs.Take(uniqueId);
    if (!buff) return;
    const auto category = container.GetBuffEffectCategory();
    if (const auto presenter = Presenter())
        presenter->OnUnregister(uniqueId, *buff->Row, _agent->EffectTarget(), category);

    // For a buff in a group this display is empty; LeaveGroup deals with the shared one.
    buff->Display->Stop();
    if (!IsApplicationQuit()) {
        PlayEffect(buff->Row->EndVFXEffect, nullptr, category);
        PlaySE(buff->Row->EndSe);
    }
    LeaveGroup(uniqueId, buff->Row->Group);
}

// With A, B and C in a group and C showing, the end of C brings back B's effect. The end of A asks
// for C's again, which PlayEffect leaves running while it plays from the same path. An emptied
// group keeps its entry and display for the next member.
void BuffVFXCollection::LeaveGroup(BuffUniqueId uniqueId, const std::string& name) {
    auto* group = _groups.Find(name);
    if (!group || !group->Members.Remove(uniqueId)) return;
    Shown newest;
    if (!group->Members.TryFirstValue(newest) || IsApplicationQuit()) {
        group->Display->Stop();
    } else {
        PlayEffect(newest.Row->VFXEffect, group->Display, newest.Category);
    }
}

// Without a display nobody keeps the effect: it plays to its end.
void BuffVFXCollection::PlayEffect(const data::VFXEffect& effect, const std::shared_ptr<Display>& display,
                                   EnumBuffEffectCategory effectCategory) {
    const auto presenter = Presenter();
    if (!presenter || effect.IsEmpty()) return;
    const auto target = _agent->EffectTarget();
    if (!target.IsValid()) return;
    if (!display) {
        presenter->Play(ui::EffectType::Game, effect, target, nullptr, effectCategory,
                        GetCancellationToken());
        return;
    }

    const auto& current = display->EffectInfo;
    if (current && current->CheckPlayingDeep() && current->OriginalPath == effect.Path) return;
    display->Stop();
    // Set before Play, since the callback may run within that call and clears Loading itself.
    display->Loading = CancellationTokenSource();
    const auto token = LinkedToken(display->Loading.Token());
    // The weak pointer keeps a pending load from holding a removed display alive.
    const auto show = [token, place = std::weak_ptr(display)](const ui::EffectInfoRef& loaded) {
        const auto display = place.lock();
        if (display && !token.IsCancellationRequested()) {
            display->EffectInfo = loaded;
            display->Loading = nullptr;
        } else if (loaded) {
            loaded->Stop(true);  // too late
        }
    };
    presenter->Play(ui::EffectType::Game, effect, target, show, effectCategory, token);
}

void BuffVFXCollection::PlaySE(const std::string& clipName) {
    const auto presenter = Presenter();
    if (presenter && !clipName.empty()) presenter->PlaySE(clipName);
}

// Clearing the maps destroys the displays, whose destructors cancel loads and stop effects; no end
// effects or sounds are played.
void BuffVFXCollection::OnDiscard() {
    OnDestroyed();
    _agent = nullptr;
    _vfxPresenter = nullptr;
    _groups.Clear();
    _buffs.Clear();
}

ui::EffectInfoRef BuffVFXCollection::TryGetEffectInfo(BuffUniqueId uniqueId) const {
    const auto* buff = _buffs.Find(uniqueId);
    return buff ? buff->Display->EffectInfo : nullptr;
}

}  // namespace game::world
