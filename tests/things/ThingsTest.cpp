#include <gtest/gtest.h>

#include <algorithm>
#include <map>
#include <regex>
#include <set>

#include "framework/Platform.h"
#include "platform/animation/Animator.h"
#include "platform/camera/Renderer.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/file/JsonFile.h"
#include "platform/file/Path.h"
#include "platform/log/Log.h"
#include "platform/look/PlainLook.h"
#include "platform/object/Implements.h"
#include "platform/record/Value.h"
#include "platform/scene/EngineScene.h"
#include "platform/template/Template.h"
#include "platform/text/Text.h"
#include "tests/support/HeardLog.h"

namespace game {
namespace {

// All that the game puts into its scenes; what a file says wrongly gives a warning.
TEST(Content, EveryThingIsMadeWithoutAWarning) {
    std::string warnings;
    PlainLook::Install();
    Log::SetHandler(New<::test::HeardLog>(warnings));
    for (const std::string folder : {"Things", "Prefabs/Characters", "Prefabs/Map", "Prefabs/Objects",
                                     "Prefabs/Items", "Samples/Things"}) {
        for (const auto& file :
             Directory::GetFiles(Path::Combine(Folders::Content(), folder), "*.json", true)) {
            const auto address = file.substr(file.find(folder), file.size() - file.find(folder) - 5);
            EXPECT_TRUE(Instantiate(address)) << address;
            EXPECT_EQ(std::exchange(warnings, {}), "") << address;
            EngineScene::EndAll();
        }
    }
    Log::SetHandler(nullptr);
    SetTemplateDresser(nullptr);
}

// Lists of references, and whether any file puts something into them.
using FilledLists = std::map<std::string, bool>;

// Who names a child as a field, but gives it another component, gets a second one that nobody sees.
void ExpectNoTwins(const std::string& address, const SceneObject& object, FilledLists& lists) {
    for (const auto& component : object.Components()) {
        for (auto* member = component->FirstMember(); member; member = member->Next()) {
            if (member->Kind() != MemberKind::Serialized) continue;
            const auto& field = static_cast<const SerializedField&>(*member);
            if (field.Shape() == FieldShape::ReferenceList) {
                const auto name = std::string(field.Name()) + " of " + std::string(field.ValueType().Name());
                lists[name] |= !field.References().empty();
            }
            for (const auto& found : field.References()) {
                const auto part = Cast<Component>(found);
                const auto target = part ? part->GetSceneObject() : Cast<SceneObject>(found);
                if (!target || !target->Parent()) continue;
                const auto& beside = target->Parent()->Children();
                EXPECT_EQ(std::ranges::count(beside, target->Name(), &SceneObject::Name), 1)
                    << field.Name() << " in " << address;
            }
        }
    }
    for (const auto& child : object.Children()) ExpectNoTwins(address, *child, lists);
}
// What a list lacks in all files is something that the code goes through in vain.
TEST(Content, EveryFieldIsWhatTheFileSays) {
    std::string warnings;
    FilledLists lists;
    PlainLook::Install();
    Log::SetHandler(New<::test::HeardLog>(warnings));
    for (const auto* info : TemplateInfo::All()) {
        if (const auto root = Instantiate(info->Address(), nullptr, false))
            ExpectNoTwins(std::string(info->Address()), *root, lists);
        EXPECT_EQ(std::exchange(warnings, {}), "") << info->Address();
        EngineScene::EndAll();
    }
    for (const auto& [list, isFilled] : lists) EXPECT_TRUE(isFilled) << "no file has any " << list;
    Log::SetHandler(nullptr);
    SetTemplateDresser(nullptr);
}

// Or a figure stays in the air, and can't walk.
TEST(Content, EveryMotionOfAFigureLeadsOn) {
    for (const std::string name : {"toy_motion", "boss_toy_motion"}) {
        const auto figure =
            ReadJsonFile<Value>(Path::Combine(Folders::Content(), "Things/Figures/" + name + ".json"));
        const auto layers = figure["animator"]["layers"];
        const auto& moves = layers.As<Value::List>()->front();
        std::set<std::string> leadOn;
        for (const auto& way : *moves["transitions"].As<Value::List>())
            if (way.As<PropertyMap>()->Contains("exitTime")) leadOn.insert(way["from"].ToText());
        for (const auto& state : *moves["states"].As<Value::List>()) {
            const bool lasts = state["clip"]["loops"].ToText() == "True" || state["tag"].ToText() == "Dead";
            EXPECT_TRUE(lasts || leadOn.contains(state["name"].ToText()))
                << state["name"].ToText() << " of " << name;
        }
    }
}

std::set<std::string> MotionsOf(const std::string& address) {
    const auto thing = ReadJsonFile<Value>(Path::Combine(Folders::Content(), address + ".json"));
    const auto layers = thing["animator"]["layers"];
    std::set<std::string> names;
    for (const auto& state : *layers.As<Value::List>()->front()["states"].As<Value::List>())
        names.insert(state["name"].ToText());
    return names;
}

// Giants sail in crews as well: one without these stays upright when it has fallen in a duel.
TEST(Content, AGiantKnowsTheMotionsOfACrew) {
    const auto giants = MotionsOf("Things/Figures/boss_toy_motion");
    for (const auto& name : MotionsOf("Things/Figures/toy_motion"))
        EXPECT_TRUE(giants.contains(name)) << name;
}

// In a quest for coins they lie at sea, and during the feast its pumpkins do.
TEST(Content, WhatLiesAtSeaLeapsOntoTheMap) {
    for (const char* item : {"Itm_Coin_base", "pumpkin"})
        EXPECT_TRUE(MotionsOf(std::string("Prefabs/Items/") + item).contains("Appearance")) << item;
}

// Nobody gets out of a keeper's arena: who flees from a blow must see why he comes no farther.
TEST(Content, TheWayOutOfAnArenaLooksClosed) {
    constexpr float c_flat = 0.3f, c_narrow = 1;  // the stand of a fighter is wider
    PlainLook::Install();
    const auto wall = Instantiate("Prefabs/Objects/ObjM_BlockWall_base");
    std::vector<std::pair<float, float>> stones;  // from where to where, along the wall
    for (const auto& renderer : wall->GetComponentsInChildren<Renderer>()) {
        const auto bounds = renderer->WorldBounds();
        if (bounds.Max().y > c_flat) stones.emplace_back(bounds.Min().x, bounds.Max().x);
    }
    std::ranges::sort(stones);
    ASSERT_FALSE(stones.empty());
    float end = stones.front().second;
    for (const auto& [from, to] : stones) {
        EXPECT_LT(from - end, c_narrow) << "an open gap at " << end;
        end = std::max(end, to);
    }
    EngineScene::EndAll();
    SetTemplateDresser(nullptr);
}

// The crew leaps from it, and then it goes.
TEST(Content, NoBoardStaysInAFight) {
    for (const std::string name : {"Things/Dioramas/board", "Prefabs/Dioramas/Drm_Board_010000"}) {
        PlainLook::Install();
        const auto board = Instantiate(name);
        const auto animator = board->GetComponent<Animator>();
        animator->Play("vinet_ingame_start");
        constexpr float c_leap = 1.5f, c_flat = 0.15f;  // lower than a stand
        animator->Advance(c_leap);
        EXPECT_NEAR(board->GetTransform()->LocalPosition().y, 0, c_flat) << name << " still carries the crew";
        animator->Advance(c_leap);
        EXPECT_LT(board->GetTransform()->LocalPosition().y, -1) << name;
        EngineScene::EndAll();
    }
    SetTemplateDresser(nullptr);
}

// They add their light to the crews below them, who would be white.
TEST(Content, NoRaysHideWhomTheyCelebrate) {
    const std::regex faint(R"~("Art/rays".*"color": "#[0-9a-f]{6}[0-8][0-9a-f]")~");
    for (const std::string word :
         {"BattleAnnounce/UI_Layout_Announce", "FriendBattle/UI_Layout_AnnounceFriendBattleStart"}) {
        const auto file = Path::Combine(Folders::Content(), "Prefabs/UI/InGame/" + word + ".json");
        EXPECT_TRUE(std::regex_search(File::ReadAllText(file), faint)) << word;
    }
}

// Words that nobody sets and no entry translates. What a field shows comes from the code, and shouts like
// "COMBO" are the same in every language.
void ExpectNoFixedText(const Value& node, const std::string& file) {
    if (const auto* list = node.As<Value::List>()) {
        for (const auto& each : *list) ExpectNoFixedText(each, file);
    }
    const auto* map = node.As<PropertyMap>();
    if (!map) return;
    const auto isFixed = [](const std::string& text) {
        if (text.starts_with('$')) return false;  // filled in by whoever uses the part
        int letters = 0;
        for (const char c : text) letters += (c >= 'a' && c <= 'z') || static_cast<unsigned char>(c) >= 0xe3;
        return letters > 2;
    };
    const auto text = node["text"].As<PropertyMap>() ? std::string() : node["text"].ToText();
    if (node["field"].ToText().empty() && node["values"]["entry"].ToText().empty())
        EXPECT_FALSE(isFixed(text)) << text << " in " << file;
    if (const auto* changes = node["change"].As<PropertyMap>()) {
        for (const auto& [name, change] : *changes) {
            if (!change.As<PropertyMap>()) EXPECT_FALSE(isFixed(change.ToText())) << name << " in " << file;
        }
    }
    for (const auto& [key, value] : *map) ExpectNoFixedText(value, file);
}

TEST(Content, NoTextOfAScreenIsFixed) {
    for (const auto& file :
         Directory::GetFiles(Path::Combine(Folders::Content(), "Prefabs"), "*.json", true)) {
        if (file.find("/Title/") == std::string::npos)  // the game's own name
            ExpectNoFixedText(ReadJsonFile<Value>(file), file);
    }
}

// A date without a format is written with its seconds and its offset.
TEST(Content, TextsWithDatesSayHowTheyAreWritten) {
    const std::regex call(R"re(FormatDateToStringWithPlaceholder\(\s*Localization::Get\("(\w+)"\))re");
    int count = 0;
    for (const auto& source : Directory::GetFiles("src", "*.cpp", true)) {
        const auto text = File::ReadAllText(source);
        for (std::sregex_iterator found(text.begin(), text.end(), call), end; found != end; ++found) {
            for (const std::string language : {"en", "ja"}) {
                const auto texts = ReadJsonFile<PropertyMap>(
                    Path::Combine(Folders::Content(), "strings/DebugLocalization/" + language + ".json"));
                const auto entry = Value(texts)[(*found)[1].str()].ToText();
                EXPECT_TRUE(entry.find('{') == std::string::npos ||
                            std::regex_search(entry, std::regex(R"re(\{\d:[^}]+\})re")))
                    << (*found)[1] << ": " << entry;
            }
            ++count;
        }
    }
    EXPECT_GT(count, 5);
}

}  // namespace
}  // namespace game
