/*
 * Checks which visual effects and sounds buffs show as they come and go. The fixture gives each
 * look a buff of the same id and swaps in a module with a VFX collection, whose presenter is the
 * stage. The stage keeps every effect it was asked to play, even after it has stopped, so the
 * tests can tell effects that were started anew from those that still go on. Loading can be held
 * back to let buffs change before their effect arrives.
 */
#include "platform/scene/SceneObject.h"
#include "tests/world/buffs/BuffFixture.h"
#include "tests/world/buffs/SomeEffect.h"
#include "world/buffs/BuffVFXCollection.h"

namespace game::world {

class Stage final : public Object, public Implements<IBuffVFXPresenter> {
public:
    std::vector<std::pair<std::string, Ref<SomeEffect>>> effects;
    std::vector<std::function<void()>> loading;  // while it isn't done at once
    bool isSlow = false;
    std::string told;

    bool IsValid() const override { return true; }
    void Play(ui::EffectType effectType, const data::VFXEffect& effect, const ui::EffectTarget&,
              std::function<void(ui::EffectInfoRef)> postFunc, EnumBuffEffectCategory,
              CancellationToken) override {
        // The effect is made only when this runs. With slow loading the module therefore gets its
        // effect after the buff may have gone.
        const auto load = [this, effectType, path = effect.Path, postFunc] {
            effects.emplace_back(path, New<SomeEffect>());
            const auto& made = effects.back().second;
            if (postFunc) postFunc(std::make_shared<ui::EffectInfo>("effect", effectType, made, path));
        };
        if (isSlow) {
            loading.push_back(load);
        } else {
            load();
        }
    }
    void PlaySE(const std::string& clipName) override { told += clipName + " "; }
    void OnRegister(BuffUniqueId, const data::BuffVfx& row, const ui::EffectTarget&,
                    EnumBuffEffectCategory) override {
        told += "+" + row.VfxId + " ";
    }
    void OnUnregister(BuffUniqueId, const data::BuffVfx& row, const ui::EffectTarget&,
                      EnumBuffEffectCategory) override {
        told += "-" + row.VfxId + " ";
    }
    std::string Playing() const {
        std::string names;
        // Names come in the order in which the effects were made, and stopped ones are left out.
        for (const auto& [name, effect] : effects) names += effect->isPlaying ? name : "";
        return names;
    }
    void FinishLoading() {
        // Empties the queue before running it, so a load that asks for another doesn't change the
        // list being walked. The new one waits for the next call.
        for (const auto& load : std::exchange(loading, {})) load();
    }
};

class BuffVFXTest : public BuffFixture {
protected:
    ~BuffVFXTest() override { DestroyNow(character); }
    BuffVFXTest() {
        // A, B and Sound share a group, while Own stands alone. Sound has an effect that can't be
        // read, which leaves it with its sound only.
        std::vector<data::BuffVfx> looks{
            {.VfxId = "A", .Group = "G", .Effect = R"({"Path":"a"})"},
            {.VfxId = "B", .Group = "G", .Effect = R"({"Path":"b"})"},
            {.VfxId = "Own",
             .Effect = R"({"Path":"o"})",
             .EndEffect = R"({"Path":"x"})",
             .Se = "start",
             .EndSe = "end"},
            {.VfxId = "Sound", .Group = "G", .Effect = "{broken", .Se = "start"}};
        std::vector<data::Buff> rows;
        for (auto& look : looks) {
            look.Buildup();
            rows.push_back({.BuffId = look.VfxId, .EffectTimes = {-1}, .VfxId = look.VfxId});
        }
        rows.push_back({.BuffId = "None", .EffectTimes = {-1}, .VfxId = "Unknown"});
        SetRows(std::move(rows));
        data::Master<data::BuffVFXMasterData>().SetAll(std::move(looks));
        owner->place.Target = character;
        BuffVFXCollectionFactory factory(LazyGetter<Ptr<IBuffVFXPresenter>>([this] { return stage; }));
        // Takes the place of the module the base constructor made, which had no VFX collection.
        module = New<BuffModule_Character>(owner, nullptr, factory.Create(owner));
    }
    void Remove(const char* id) {
        // Goes by the unique id, so of two buffs with the same id just one is removed.
        module->UnregisterBuff(module->GetBuffContainerFirst(BuffId(id))->UniqueId());
    }

    Ptr<SceneObject> character = SceneObject::Create("Character");
    Ref<Stage> stage = New<Stage>();
};

TEST_F(BuffVFXTest, AGroupShowsItsNewestBuff) {
    Add("A");
    Add("B");
    EXPECT_EQ(stage->Playing(), "b");
    Add("B");
    Add("Sound");
    EXPECT_EQ(stage->effects.size(), 2u);  // the same effect goes on
    Remove("Sound");
    // One B is still there, so its effect goes on. Only when the second goes does the group fall
    // back to A.
    Remove("B");
    EXPECT_EQ(stage->Playing(), "b");
    Remove("B");
    EXPECT_EQ(stage->Playing(), "a");
    Add("B");
    Remove("A");
    // The effects made so far are a, b, a again and b again. Removing A, which is hidden behind B,
    // starts nothing.
    EXPECT_EQ(stage->effects.size(), 4u);
    Remove("B");
    EXPECT_EQ(stage->Playing(), "");
}

TEST_F(BuffVFXTest, ABuffHasABeginningAndAnEnd) {
    const auto own = Add("Own");
    Add("None");
    EXPECT_TRUE(own->BuffVFXMediator()->TryGetEffectInfo(own->UniqueId()));
    // "None" names a look that isn't in the table, so it leaves no trace here.
    EXPECT_EQ(stage->told, "start +Own ");
    stage->told.clear();
    Remove("None");
    Remove("Own");
    EXPECT_EQ(stage->Playing(), "x");
    EXPECT_EQ(stage->told, "-Own end ");
    Add("A");
    Add("Own");
    module->OnDiscard();
    // The first x was never stopped. Discarding the module ends the second Own as a removal would,
    // which plays its x, while the effect of A just stops.
    EXPECT_EQ(stage->Playing(), "xx");
}

TEST_F(BuffVFXTest, WhatLoadsTooLateIsNeverSeen) {
    stage->isSlow = true;
    Add("A");
    Add("B");
    Add("Own");
    Remove("Own");
    stage->FinishLoading();
    // Four effects arrive: a, which B has replaced; b; o, whose buff has gone; and x, which
    // belongs to the end of Own. The first and third are stopped on arrival.
    EXPECT_EQ(stage->Playing(), "bx");
    Add("A");
    module->OnDiscard();
    stage->FinishLoading();
    // The late a finds its module discarded and is stopped. The x from before isn't tied to a
    // living buff and plays on.
    EXPECT_EQ(stage->Playing(), "x");
}

}  // namespace game::world
