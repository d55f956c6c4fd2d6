/*
 * Sets up what the buff tests share: a fake owner that writes down what it is told, an announcer
 * that keeps its listeners in a vector, and a fixture that drives a virtual clock. A test first
 * fills the row table, then adds buffs by id, lets time pass and reads values back through the
 * module. The module is built from the owner and the owner's announcer, so changing a field of the
 * owner changes how the next buff is received. Clock and table are global, so the destructor puts
 * them back.
 */
#pragma once

#include <gtest/gtest.h>

#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/rows/BuffRows.h"
#include "framework/core/TimeEx.h"
#include "platform/task/FrameLoop.h"
#include "platform/task/Time.h"
#include "ui/effects/EffectSetup.h"
#include "world/buffs/BuffContainerKinds.h"
#include "world/buffs/BuffModule.h"
#include "world/events/EventListener.h"

namespace game::world {

// Announces events to those who listen.
class Announcer final
    : public Object,
      public Implements<IEventListenerController, IEventListenerCaller, IEventListenerRemover> {
public:
    std::vector<std::pair<EventSubscribeKey, EventListener>> listeners;

    std::shared_ptr<AutoEventListener> AddAutoEventListener(const EventSubscribeKey& key,
                                                            EventListener listener) override {
        // Passed as a copy, because the handle below needs an equal listener: removal compares
        // both key and listener.
        AddEventListener(key, listener);
        return std::make_shared<AutoEventListener>(key, this, listener);
    }
    bool AddEventListener(const EventSubscribeKey& key, EventListener listener) override {
        listeners.emplace_back(key, std::move(listener));
        return true;
    }
    bool RemoveEventListener(const EventSubscribeKey& key, const EventListener& listener) override {
        // Takes out every equal pair, so a listener added twice under one key is gone after one
        // call. The result is false when nothing matched.
        return std::erase(listeners, std::pair(key, listener)) > 0;
    }
    bool OnRemove(const EventSubscribeKey& key, const EventListener& listener) override {
        return RemoveEventListener(key, listener);
    }
    void CallEventListener(const EventSubscribeKey& key, const EventPayload& payload = {}) override {
        // Walks a copy, since a listener may add or remove others while it runs. One added
        // meanwhile waits for the next call, and one removed meanwhile is still called this time.
        const auto before = listeners;
        for (const auto& [each, listener] : before) {
            // A listener stays only as long as it returns true.
            if (each == key && !(*listener)(key, payload)) RemoveEventListener(key, listener);
        }
    }
};

class BuffOwner final : public Object, public Implements<IBuffAgent> {
public:
    bool isValid = true;
    bool isDead = false;
    int slots = 0;
    BuffTarget kind = BuffTarget::Player;
    // Starts empty, which blocks nothing, as an empty create id is let through before the
    // comparison.
    BuffCreateId blocked;
    std::function<bool(float)> resists = [](float) { return false; };
    // Kept in order of the calls, so tests can check both what was said and when.
    std::vector<std::string> told;
    ui::EffectTarget place;
    Ref<Announcer> announcer = New<Announcer>();

    bool IsValidAgent() const override { return isValid; }
    bool IsDead() const override { return isDead; }
    ui::EffectTarget EffectTarget() const override { return place; }
    int BuffSlotLimitCount() const override { return slots; }
    bool IsValidBuffTarget(BuffTarget target) const override {
        return target == BuffTarget::All || target == kind;
    }
    bool IsValidBuffCreateId(BuffCreateId createId) const override {
        return createId.IsEmpty() || createId != blocked;
    }
    void OnPreResistBuff(BuffEffectType effectType, bool overwriting) override {
        told.push_back(effectType.Raw() + (overwriting ? " again" : ""));
    }
    bool ResistBuff(BuffEffectType, float effectValue) override { return resists(effectValue); }
    void OnPostResistBuff(BuffEffectType, float stackValue, float resistValue, bool resisted) override {
        // The casts drop fractions: 5 and 6 are written as "5/6".
        told.push_back(std::to_string(int(stackValue)) + "/" + std::to_string(int(resistValue)) +
                       (resisted ? " resisted" : ""));
    }
    void OnRemoveBuff(BuffEffectType effectType) override { told.push_back("-" + effectType.Raw()); }
    Ptr<IEventListenerController> QueryEventListener() override { return announcer; }
};

// One owner with his buffs, a table of rows, and the gameplay clock.
class BuffFixture : public testing::Test {
protected:
    BuffFixture() {
        Time::UseVirtualTime(true);
        // These functions capture the fixture and read its fields at each call, so a test can stop
        // the clock or change its rate at any moment.
        TimeEx::SetGameTimeFunc([] { return false; }, [this] { return isClockStopped; },
                                [this] { return rate; });
        SetRows({});
    }
    ~BuffFixture() override {
        // The module is discarded while clock and table are still there. The time functions are
        // reset next, as they point into this fixture.
        module->OnDiscard();
        module = nullptr;
        TimeEx::SetGameTimeFunc();
        FrameLoop::RunFrame(0);
        Time::UseVirtualTime(false);
        data::MasterDataManager::Destroy();
    }

    static void SetRows(std::vector<data::Buff> rows) {
        for (auto& row : rows) row.Buildup();
        data::Master<data::BuffMasterData>().SetAll(std::move(rows));
    }
    static std::string Texts(const std::string& key, const std::vector<std::string>& values) {
        data::KVExParam param;
        param.SetParam_StringArray(key, values);
        return param.ToJson();
    }
    // Lets the clock pass in one frame, and ticks the buffs.
    void Pass(float seconds) {
        // The frame length is fixed and the rate makes up the difference: Pass(3) sets the rate to
        // 12, and 0.25 times 12 is 3 seconds. The rate stays that way afterwards.
        constexpr float c_frame = 0.25f;
        rate = seconds / c_frame;
        FrameLoop::RunFrame(c_frame);
        module->Update();
    }
    Ref<BuffContainer_Base> Add(const char* id, const BuffCreateParam& param = {}) {
        return module->RegisterCreateBuff(BuffId(id), param);
    }
    bool Has(const char* id) const { return module->IsBuffExists(BuffId(id)); }
    size_t CountOf(const char* id) const { return module->CachedEnumerateBuffContainer(BuffId(id)).size(); }
    double Value(BuffEffectType effectType, double base, BuffKeys keys = {}) const {
        return module->CalculateBuffValue(effectType, MultiValue(base), keys, BuffValueLimit::NoLimit())
            .DoubleValue;
    }

    bool isClockStopped = false;
    float rate = 1;
    Ref<BuffOwner> owner = New<BuffOwner>();
    // Must stay below the owner: members are initialised in the order of declaration, and this one
    // reads the owner.
    Ref<BuffModule_Base> module = New<BuffModule_Character>(owner, owner->announcer);
};

}  // namespace game::world
