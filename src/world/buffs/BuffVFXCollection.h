#pragma once

#include "data/rows/BuffRows.h"
#include "framework/async/Cancellation.h"
#include "framework/collections/LazyGetter.h"
#include "framework/collections/SequencedDictionary.h"
#include "platform/object/Implements.h"
#include "platform/scene/Hook.h"
#include "world/buffs/IBuffAgent.h"
#include "world/buffs/IBuffModule.h"
#include "world/buffs/IBuffVFXPresenter.h"

namespace game::world {

// Shows the buffs of one owner: a sound at the start, an effect as long as it lasts, another of each at its
// end. Of the buffs in one display group only the newest shows its effect.
class BuffVFXCollection final : public CancellationObject,
                                public Implements<IBuffVFXCollection, IBuffVFXMediator> {
public:
    BuffVFXCollection(Ptr<IBuffAgent> agent, Ptr<IBuffVFXPresenter> vfxPresenter)
        : _agent(std::move(agent)), _vfxPresenter(std::move(vfxPresenter)) {}

    void OnRegister(BuffContainer_Base& container) override;
    void OnUnregister(BuffContainer_Base& container) override;
    void Update() override {}
    void OnDiscard() override;  // ends all that is shown

    // None for a buff that shows its group's effect, and until its own is loaded.
    ui::EffectInfoRef TryGetEffectInfo(BuffUniqueId uniqueId) const override;

private:
    // What one place shows, and what is being loaded for it.
    struct Display {
        ui::EffectInfoRef EffectInfo;
        CancellationTokenSource Loading{nullptr};
        ~Display() {
            RunHook([this] { Stop(); });
        }
        void Stop();
    };
    struct Shown {
        const data::BuffVfx* Row;
        EnumBuffEffectCategory Category;
    };
    struct Group {
        std::shared_ptr<Display> Display = std::make_shared<BuffVFXCollection::Display>();
        SequencedDictionary<BuffUniqueId, Shown> Members{SequencedDictionaryAddMode::First};
    };
    struct Buff {
        const data::BuffVfx* Row;
        std::shared_ptr<Display> Display = std::make_shared<BuffVFXCollection::Display>();
    };

    Ptr<IBuffVFXPresenter> Presenter() const;  // none unless there is a valid owner as well
    void PlayEffect(const data::VFXEffect& effect, const std::shared_ptr<Display>& display,
                    EnumBuffEffectCategory effectCategory);
    void PlaySE(const std::string& clipName);
    void LeaveGroup(BuffUniqueId uniqueId, const std::string& group);

    Ptr<IBuffAgent> _agent;
    Ptr<IBuffVFXPresenter> _vfxPresenter;
    HashMap<std::string, Group> _groups;
    HashMap<BuffUniqueId, Buff> _buffs;
};

class BuffVFXCollectionFactory final : public Object, public Implements<IBuffVFXCollectionFactory> {
public:
    explicit BuffVFXCollectionFactory(std::optional<LazyGetter<Ptr<IBuffVFXPresenter>>> vfxPresenterGetter)
        : _vfxPresenterGetter(std::move(vfxPresenterGetter)) {}
    Ref<IBuffVFXCollection> Create(Ptr<IBuffAgent> agent) override {
        return New<BuffVFXCollection>(std::move(agent),
                                      _vfxPresenterGetter ? _vfxPresenterGetter->Get() : nullptr);
    }

private:
    std::optional<LazyGetter<Ptr<IBuffVFXPresenter>>> _vfxPresenterGetter;
};

}  // namespace game::world
