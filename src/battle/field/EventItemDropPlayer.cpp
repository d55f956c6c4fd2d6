/*
 * Turns the particles of one system into visible items. Initialize prepares a pool of hidden
 * copies; after that ParticleEventHandler reports the living particles once a frame, and each
 * report moves the item bound to that particle. The first report of a particle also starts
 * Collect, which runs beside the updates, waits out the particle's life, plays the pickup and
 * destroys the copy. The pool in _infos links the two, so Initialize has to come before the first
 * particle if it is to get an item.
 */
#include "battle/field/EventItemDropPlayer.h"

#include "assets/loader/ResourceLoader.h"
#include "battle/field/FieldItem.h"
#include "framework/objects/ObjectUtility.h"
#include "platform/template/Template.h"
#include "ui/animation/AnimationUtility.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/effects/EffectManager.h"

namespace game::battle {

static const ComponentType<EventItemDropPlayer> s_eventItemDropPlayerType;

void ParticleEventHandler::OnLateUpdate() {
    if (!_updateParticle || !_updateParticle->IsAlive()) return;
    // The loop runs over a copy of the list, so nothing a handler sets off can change it underway.
    // A particle with practically no life left is passed over, so an item isn't bound to one that
    // is about to go.
    for (const auto& particle : std::vector(_updateParticle->Particles())) {
        if (particle.startLifetime > 0 && !Maths::Approximately(particle.remainingLifetime, 0))
            OnParticleUpdate(particle);
    }
}

// Without an item nothing changes. Without the root object the pool is already emptied, so later
// particles find no item and are ignored.
void EventItemDropPlayer::Initialize(const Ptr<FieldItemController>& item, int amount,
                                     Ptr<ui::ISystemSePlayer> sePlayer,
                                     Ptr<ui::EffectManager> effectManager) {
    if (!item) return;
    _infos.clear();
    _sePlayer = std::move(sePlayer);
    _effectManager = std::move(effectManager);
    const auto root = FindSceneObject("FieldObjectRoot");
    if (!root) return;

    _coinParent = SceneObject::Create("CoinGroup");
    _coinParent->SetParent(root);
    // The cap matches the size of the pool: with an amount of 5, no system has more than 5
    // particles alive at once.
    for (const auto& system : _particleSystems) {
        if (system) system->SetMaxParticles(amount);
    }
    for (int i = 0; i < amount; ++i) {
        const auto copy = assets::ResourceLoader::Instantiate(item);
        copy->GetTransform()->SetPositionAndRotation(GetTransform()->Position(), Quaternion::Identity);
        copy->GetSceneObject()->SetParent(_coinParent, false);
        copy->GetSceneObject()->SetActive(false);
        _infos.push_back({copy, {}});
    }
}

// The particle's own, or the next free one. None when there are more particles than items.
Ptr<FieldItemController> EventItemDropPlayer::FindItem(const Particle& particle) {
    // The random seed serves as the particle's identity, because the list is read anew each frame.
    // With two items and seeds 7, 9 and 5, the first two particles take the items in order and the
    // third gets none.
    for (const auto& info : _infos) {
        if (info.BoundParticle && info.BoundParticle->randomSeed == particle.randomSeed) return info.Item;
    }
    for (auto& info : _infos) {
        if (info.BoundParticle) continue;
        if (!info.Item) return nullptr;
        // A binding is not undone, so an item serves one particle. Binding here also makes sure
        // Collect starts once per item, with the life left at this moment as its delay.
        info.BoundParticle = particle;
        Collect(info.Item, particle.remainingLifetime).Forget();
        return info.Item;
    }
    return nullptr;
}

void EventItemDropPlayer::OnParticleUpdate(const Particle& particle) {
    const auto item = FindItem(particle);
    if (!item) return;
    item->GetSceneObject()->SetActive(true);
    const auto transform = item->GetTransform();
    const auto position = GetTransform()->TransformPoint(particle.position);
    transform->SetPosition(_coinParent->GetTransform()->TransformPoint(position));
    transform->SetLocalScale(UpdateParticle()->CurrentSize(particle));
    transform->SetRotation(Quaternion::Euler(particle.rotation));
}

// The item goes in any case, also when the effect ends first.
Task<> EventItemDropPlayer::Collect(Ptr<FieldItemController> item, float seconds) {
    const auto object = item->GetSceneObject();
    // Set up before the first wait, so that each way out of the task destroys the object,
    // including the early return for a missing animator.
    const auto vanish = OnRelease([object] { SafeDestroySceneObject(object); });
    co_await GetAppTask().DelaySecond(seconds);
    // The object may have been destroyed during the delay, so it is checked again before use.
    const auto animator = object ? object->GetComponentInChildren<Animator>() : nullptr;
    if (!animator) co_return;
    object->SetActive(true);
    const int animation = ui::AnimationUtility::GetAnimatorHash(item->DeleteAnimation());
    animator->Play(animation);
    if (_effectManager)
        _effectManager->PlayTargetForget(ui::EffectType::Game, "Item_GetStar", item->EffectTarget());
    if (_sePlayer) _sePlayer->PlaySe(ui::SystemSeCue::ing_coin_get).Forget();
    // Returning would destroy the object, so the task stays until the animation has ended or the
    // animator is gone.
    co_await GetAppTask().WaitUntil(
        [=] { return !animator || ui::AnimationUtility::CheckAnimatorPlayEnd(animator, animation); });
}

}  // namespace game::battle
