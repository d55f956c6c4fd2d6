#include <map>
#include <set>

#include "data/requests/UserRequests.h"
#include "data/user/OwnedCopies.h"
#include "data/user/UserManager.h"
#include "net/api/Endpoints.h"
#include "platform/camera/Camera.h"
#include "platform/camera/Renderer.h"
#include "platform/log/Log.h"
#include "platform/record/Json.h"
#include "platform/scene/Layers.h"
#include "platform/ui/Rectangle.h"
#include "platform/window/Input.h"
#include "scenes/tabs/Training.h"
#include "scenes/worldmap/GlobalMenu.h"
#include "scenes/worldmap/WorldMap.h"
#include "screens/training/TrainingDragLayout.h"
#include "screens/training/TrainingGround.h"
#include "server/game/Player.h"
#include "tests/play/Visit.h"
#include "ui/widgets/UIPlacementIconList.h"

namespace game::play {
namespace {

// A player with friends of the same kind, and straw to practise on.
class TrainingVisit : public Visit {
protected:
    static constexpr const char *c_hare = "CH_MossHare", *c_straw = "CH_StrawKnight";

    void EnterTraining(std::initializer_list<const char*> lessons = {"RankUp", "AddLevelUpCharacter",
                                                                     "LevelUp"}) {
        PrepareVisit(lessons);
        _id = test::Await(net::UserApi().UserLoginPost({})).ResultData.User->UserId;
        auto memory = Remembered();
        memory.Wallet.Money = 5000;
        memory.Characters.insert(memory.Characters.end(), friends.begin(), friends.end());
        _server.Remember(_id, WriteJson(memory));
        SetSail();
        WaitForMap();
        player.Tap(player.CanTap("Training") ? "Training" : "Tap");  // the hand of a lesson lies over it
        ASSERT_TRUE(player.WaitToSee("Levels", 60));
        player.Wait(2);
    }
    // Taps on until the story has ended.
    void Read(const char* text) {
        ASSERT_TRUE(player.WaitToSee(text, 30));
        for (int i = 0; i < 20 && player.Sees("Bell Captain"); ++i) {
            Input::TouchDown(0, {540, 600});
            player.Wait(0.1f);
            Input::TouchUp(0, {540, 600});
            player.Wait(1);
        }
    }
    // From the window that tells the price to the one that shows what has changed.
    void ConfirmTheRise() {
        ASSERT_TRUE(player.WaitToSee("What it takes"));
        player.Wait(1);
        player.TapBeside("Back", "Rank up");
        ASSERT_TRUE(player.WaitToSee("Highest level", 20));
    }
    static data::UserCharacter Friend(std::string id, const char* kind, int rank = 1) {
        return {.ElementType = EnumElementType::Green,
                .Id = std::move(id),
                .CharacterId = kind,
                .Rank = rank,
                .Level = 1};
    }
    server::Player Remembered() const { return ReadJson<server::Player>(_server.Memory(_id)); }
    data::UserCharacter Remembered(const std::string& id) const {
        for (const auto& character : Remembered().Characters) {
            if (character.Id == id) return character;
        }
        return {};
    }

    // From the list onto the training ground, 0 being the place of the one who is trained.
    Ptr<screens::TrainingDragLayout> Layout() const {
        return player.Find("inventoryList")->GetComponentInParent<screens::TrainingDragLayout>();
    }
    std::string FirstOf(const char* kind) const {
        for (const auto& icon : Layout()->List()->ListData()) {
            if (icon->MasterId == kind) return icon->UniqueId;
        }
        return {};
    }
    Vector2 PlaceOfIcon(const std::string& id) const {
        const auto list = Layout()->List();
        const auto& icons = list->ListData();
        const auto icon = std::ranges::find(icons, id, &data::UIPlacementIconModel::UniqueId);
        EXPECT_NE(icon, icons.end()) << id << " isn't listed";
        return PointOf(*list->GetCellRt(static_cast<int>(icon - icons.begin())));
    }
    void TapIcon(const std::string& id) {
        const auto place = PlaceOfIcon(id);
        Input::TouchDown(0, place);
        player.Wait(0.1f);
        LetGo(place);
    }
    void Drag(const std::string& id, int place) {
        Carry(PlaceOfIcon(id), PlaceOf(place));
        player.WaitFor("the model under the finger", [] {
            return std::ranges::any_of(Renderer::All(), [](const Renderer* renderer) {
                return renderer->GetSceneObject()->Layer() == Layers::Front3D &&
                       std::abs(renderer->GetTransform()->Position().z) < 1000;  // not put out of sight
            });
        });
        player.Wait(0.2f);
        LetGo(PlaceOf(place));
    }
    static Vector2 PointOf(const Rectangle& part) {
        const auto camera = part.GetSceneObject()->GetComponentInParent<Canvas>()->GetCamera();
        const auto point = camera->WorldToScreenPoint(part.GetTransform()->Position());
        return {point.x, point.y};
    }
    static Vector2 PlaceOf(int order, float height = 0) {
        const auto map = GameSceneManager::GetInstance()->RootScene()->GetSubScene<scenes::WorldMap>();
        const auto container =
            map->GetSubScene<scenes::GlobalMenu>()->GetSubScene<scenes::Training>()->GetContainer();
        const auto grounds = container->Resolve<screens::TrainingGroundParent>();
        auto ground = grounds->Select(data::TrainingType::Level);
        if (!ground->GetSceneObject()->IsActiveInHierarchy())
            ground = grounds->Select(data::TrainingType::Rank);
        const auto point = container->Resolve<Camera>("TrainingCamera")
                               ->WorldToScreenPoint(ground->GetAnchor(order)->GetTransform()->Position() +
                                                    Vector3::Up * height);
        return {point.x, point.y};
    }
    void Carry(Vector2 from, Vector2 to) {
        Input::TouchDown(0, from);
        player.Wait(0.1f);
        for (int i = 1; i <= 10; ++i) {
            Input::TouchMove(0, from + (to - from) * (i / 10.0f));
            player.Wait(0.1f);
        }
    }
    void LetGo(Vector2 at) {
        Input::TouchUp(0, at);
        player.Wait(2);
    }

    std::vector<data::UserCharacter> friends = {Friend("hare", c_hare),    Friend("twin", c_hare),
                                                Friend("twin2", c_hare),   Friend("twin3", c_hare),
                                                Friend("straw1", c_straw), Friend("straw2", c_straw),
                                                Friend("straw3", c_straw)};

private:
    std::string _id;
};

TEST_F(TrainingVisit, ACharacterLearnsFromStrawKnights) {
    EnterTraining();
    player.TakePicture("build/pictures/training.png");
    player.Tap("Levels");
    ASSERT_TRUE(player.WaitToSee("Train"));
    player.Wait(2);
    Drag("hare", 0);
    Drag("straw1", 1);
    Drag("straw2", 1);
    Drag("straw3", 1);
    TapIcon("straw3");
    player.Tap("Take back");
    player.Wait(1);
    player.TakePicture("build/pictures/training_ground.png");
    player.Tap("Train");
    player.Wait(2);
    player.Tap("Yes");
    ASSERT_TRUE(player.WaitToSee("OK", 20));
    player.Wait(4);
    player.TakePicture("build/pictures/training_result.png");
    player.PressBack();
    player.Wait(3);
    EXPECT_GE(Remembered("hare").Level, 7);
    EXPECT_EQ(Remembered("straw1").Id, "");
    EXPECT_EQ(Remembered().Wallet.Money, 4994);
    EXPECT_EQ(data::UserCharacters().Get("hare")->Level, Remembered("hare").Level);
    EXPECT_FALSE(data::UserCharacters().Get("straw2"));
    EXPECT_EQ(Remembered("straw3").Id, "straw3");
}

TEST_F(TrainingVisit, MaterialsAreChosenForThePlayer) {
    EnterTraining();
    player.Tap("Levels");
    ASSERT_TRUE(player.WaitToSee("Choose for me", 20));
    player.Wait(2);
    Drag("hare", 0);
    player.Tap("Choose for me");
    player.Wait(2);
    player.TakePicture("build/pictures/training_choice.png");
    player.Tap("Done");
    player.Wait(3);
    Carry(PlaceOf(1, 1.2f), {540, 850});
    LetGo({540, 850});  // not this one
    player.Tap("Train");
    player.Wait(2);
    player.Tap("Yes");
    ASSERT_TRUE(player.WaitToSee("OK", 20));
    player.Wait(4);
    player.Tap("OK");
    player.Wait(3);
    EXPECT_GT(Remembered("hare").Level, 1);
    const auto left = Remembered().Characters;
    EXPECT_EQ(std::ranges::count(left, c_straw, &data::UserCharacter::CharacterId), 1);
    EXPECT_EQ(std::ranges::count(left, c_hare, &data::UserCharacter::CharacterId), 5);
}

TEST_F(TrainingVisit, AnOrnamentIsTrainedWithAnother) {
    EnterTraining();
    player.Tap("Levels");
    ASSERT_TRUE(player.WaitToSee("Choose for me", 20));
    player.Wait(2);
    player.Tap("Ornaments");
    player.Wait(1);
    const auto lantern = FirstOf("OR_PaperLantern"), kettle = FirstOf("OR_TinKettle");
    Drag(lantern, 0);
    Drag(kettle, 1);
    EXPECT_TRUE(player.Sees("Raises everybody's attack."));
    player.Tap("Train");
    player.Wait(2);
    player.Tap("Yes");
    ASSERT_TRUE(player.WaitToSee("OK", 20));
    player.Wait(4);
    player.Tap("OK");
    player.Wait(2);
    const auto left = Remembered().Ornaments;
    ASSERT_EQ(left.size(), 1);
    EXPECT_EQ(left[0].Id, lantern);
    EXPECT_GT(left[0].Level, 1);
}

TEST_F(TrainingVisit, TwinsRaiseARank) {
    EnterTraining();
    player.Tap("Rank up");
    ASSERT_TRUE(player.WaitToSee("Drag here who is to rise", 20));
    player.Wait(2);
    Drag("hare", 0);
    Drag("twin", 1);
    player.Tap("executeButton");
    ASSERT_TRUE(player.WaitToSee("What it takes"));
    player.Wait(1);
    player.PressBack();
    player.Wait(2);
    player.Tap("executeButton");  // all is as it was
    ConfirmTheRise();
    player.TakePicture("build/pictures/training_rank.png");
    player.Tap("OK");
    ASSERT_TRUE(player.WaitToSee("What rank 2 brings"));
    player.Tap("OK");
    player.Wait(2);
    EXPECT_EQ(Remembered("hare").Rank, 2);
    EXPECT_EQ(Remembered("twin").Id, "");
}

TEST_F(TrainingVisit, ACharacterRisesAsFarAsItGoes) {
    for (const char* id : {"twin4", "twin5"}) friends.push_back(Friend(id, c_hare));
    EnterTraining();
    player.Tap("Rank up");
    ASSERT_TRUE(player.WaitToSee("Drag here who is to rise", 20));
    player.Wait(2);
    Drag("hare", 0);
    player.Tap("As far as it goes");
    ConfirmTheRise();
    player.Tap("OK");
    ASSERT_TRUE(player.WaitToSee("What rank 3 brings"));
    EXPECT_FALSE(player.Sees("As a leader:")) << "a hare has no skill for that";
    player.Tap("OK");
    player.Wait(2);
    EXPECT_EQ(Remembered("hare").Rank, 3);
    EXPECT_EQ(data::UserCharacters().Get("hare")->Rank, 3);
    EXPECT_FALSE(data::UserCharacters().Get("twin4"));
}

TEST_F(TrainingVisit, BeyondTheFifthRankAnybodyHelpsATwin) {
    friends = {Friend("hare", c_hare, 6), Friend("twin", c_hare, 6), Friend("moth", "CH_DuskMoth", 6),
               Friend("imp", "CH_WickImp", 6), Friend("cook", "CH_CloudCook", 6)};
    EnterTraining();
    player.Tap("Rank up");
    ASSERT_TRUE(player.WaitToSee("Beyond the limit", 20));
    player.Wait(1);
    player.Tap("Close");
    player.Wait(2);
    Drag("hare", 0);
    EXPECT_TRUE(player.Sees("First ★6 Moss Hare"));
    Drag("twin", 1);
    Drag("moth", 2);
    Drag("imp", 3);
    player.TakePicture("build/pictures/training_high.png");
    Drag("cook", 3);
    EXPECT_TRUE(player.Sees("All places are taken"));
    player.TakePicture("build/pictures/training_full.png");
    player.PressBack();
    player.Wait(1);
    player.Tap("executeButton");
    ConfirmTheRise();
    player.Tap("OK");
    player.Wait(2);
    EXPECT_EQ(Remembered("hare").Rank, 7);
    EXPECT_EQ(Remembered("imp").Id, "");
}

TEST_F(TrainingVisit, EverybodyRisesAtOnce) {
    constexpr const char* c_pairs[] = {"CH_TinDrummer", "CH_RootBoar",  "CH_DuskMoth",
                                       "CH_CloudCook",  "CH_CinderFox", "CH_WickImp"};
    for (const std::string kind : c_pairs) {
        friends.push_back(Friend(kind, kind.c_str()));
        friends.push_back(Friend(kind + "2", kind.c_str()));
    }
    EnterTraining();
    player.Tap("Rank up");
    ASSERT_TRUE(player.WaitToSee("All at once", 20));
    player.Wait(2);
    player.Tap("All at once");
    player.Wait(2);
    player.TakePicture("build/pictures/training_all.png");
    _server.Fail({.path = "/api/training/super-bulk-rank-up", .delay = std::chrono::seconds(1)});
    player.TapBeside("Cancel", "Rank up");
    ASSERT_TRUE(player.WaitToSee("On the way up", 20));
    player.Wait(0.3f);
    player.PressBackAtOnce();  // nobody leaves in the middle
    ASSERT_TRUE(player.WaitToSee("OK", 20));
    player.Wait(2);
    EXPECT_TRUE(player.Sees("On the way up")) << "it waits for the player";
    player.Tap("OK");
    ASSERT_TRUE(player.WaitToSee("They have risen!", 20));
    player.Tap("OK");
    player.Wait(2);
    std::map<std::string, std::multiset<int>> ranks;
    for (const auto& character : Remembered().Characters) ranks[character.CharacterId].insert(character.Rank);
    EXPECT_EQ(ranks[c_hare], (std::multiset{1, 2, 2}));  // there were five of rank 1
    for (const char* kind : c_pairs) EXPECT_EQ(ranks[kind], (std::multiset{2})) << kind;
}

TEST_F(TrainingVisit, TheFirstLevelIsALesson) {
    EnterTraining({"RankUp"});
    Read("This is the");
    player.Tap("Levels");
    Read("First you choose");
    player.Wait(2);
    const auto cub = FirstOf("CH_TideCub");  // the first friend of all
    Carry(PlaceOfIcon(FirstOf(c_straw)), PlaceOf(0));
    LetGo(PlaceOf(0));
    EXPECT_TRUE(player.Sees("Drag Tide Cub Lv"));
    Drag(cub, 0);
    player.Wait(1);
    Drag(FirstOf(c_straw), 1);
    player.Wait(1);
    player.Tap("Train");
    player.Wait(2);
    player.TakePicture("build/pictures/training_lesson.png");
    player.Tap("Yes");
    ASSERT_TRUE(player.WaitToSee("OK", 20));
    player.Wait(4);
    player.Tap("OK");
    Read("Who would have thought");
    player.Wait(2);
    player.Tap("Tap");
    ASSERT_TRUE(player.WaitToSee("Shells", 20));
    EXPECT_GT(Remembered(cub).Level, 1);
    EXPECT_EQ(Remembered().Wallet.Money, 5000);
}

// His first friend has grown on the way, and a knight of straw has his place in the team.
TEST_F(TrainingVisit, ALateLessonIsGivenToWhoCanStillLearn) {
    PrepareVisit({"RankUp"});
    Remember([](server::Player& player) {
        for (auto& one : player.Characters) one.Level = 30;
        auto guard = Friend("guard", c_straw);
        guard.Level = 7;
        player.Characters.insert(player.Characters.end(), {Friend("young", c_hare), std::move(guard)});
        player.Formations[0].UserCharacterIds.push_back("guard");
    });
    SetSail();
    WaitForMap();
    player.Tap("Training");
    ASSERT_TRUE(player.WaitToSee("Levels", 60));
    player.Wait(2);
    Read("This is the");
    player.Tap("Levels");
    Read("First you choose");
    player.Wait(2);
    EXPECT_TRUE(player.Sees("Drag Moss Hare Lv 1"));
    Drag("young", 0);
    player.Wait(1);
    EXPECT_TRUE(player.Sees("Drag Straw Knight Lv 1"));
    const auto& icons = Layout()->List()->ListData();
    const auto gift = std::ranges::find_if(
        icons, [](const auto& icon) { return icon->MasterId == c_straw && icon->UniqueId != "guard"; });
    ASSERT_NE(gift, icons.end());
    Drag((*gift)->UniqueId, 1);
    player.Wait(1);
    player.Tap("Train");
    player.Wait(2);
    player.Tap("Yes");
    EXPECT_TRUE(player.WaitToSee("OK", 20));
    player.Wait(4);
    player.Tap("OK");
    Read("Who would have thought");
}

TEST_F(TrainingVisit, TheFirstRankIsALesson) {
    for (auto& one : friends) one.Rank = 2;
    EnterTraining({"AddLevelUpCharacter", "LevelUp", "AddRankupCharacters"});
    Read("The three who came");
    player.Tap("Rank up");
    ASSERT_TRUE(player.WaitToSee("Drag here who is to rise", 20));
    player.Wait(2);
    const auto hare = FirstOf(c_hare);
    Drag(hare, 0);
    player.Wait(1);
    Drag(Layout()->List()->ListData()[1]->UniqueId, 1);
    player.Wait(1);
    Drag(Layout()->List()->ListData()[2]->UniqueId, 2);
    player.Wait(1);
    player.Tap("executeButton");
    ConfirmTheRise();
    player.Tap("OK");
    ASSERT_TRUE(player.WaitToSee("What rank 3 brings"));
    player.Tap("OK");
    player.Wait(1);
    Read("With a new rank");
    player.Wait(2);
    player.Tap("Tap");
    ASSERT_TRUE(player.WaitToSee("Shells", 20));
    EXPECT_EQ(Remembered(hare).Rank, 3);
}

// With the game's own handling of errors.
class LongTroubledTraining : public TrainingVisit {
protected:
    LongTroubledTraining() {
        Log::SetHandler(nullptr);
        program.reset();
        program.emplace();
    }
};

TEST_F(LongTroubledTraining, ARefusedLessonBeginsAnew) {
    EnterTraining({"RankUp"});
    Read("This is the");
    player.Tap("Levels");
    Read("First you choose");
    player.Wait(2);
    Drag(FirstOf("CH_TideCub"), 0);
    player.Wait(1);
    Drag(FirstOf(c_straw), 1);
    player.Wait(1);
    _server.Fail({.path = "/api/training/level-up", .answer = server::ApiAnswer::Error(1)});
    player.Tap("Train");
    player.Wait(1);
    player.Tap("Yes");
    ASSERT_TRUE(player.WaitToSee("The game returns to the title", 20));
    player.Wait(3);
    EXPECT_FALSE(player.Sees("Who would have thought"));
    player.Tap("Yes");
    WaitForTitle();
    const auto requests = _server.Requests();
    EXPECT_EQ(
        std::ranges::count_if(requests, [](const auto& one) { return one.path == "/api/training/level-up"; }),
        1);
    player.Tap("Tap");
    ASSERT_TRUE(player.WaitToSee("UI_Parts_TapSet_Tutorial_Reverse(Clone)", c_patience));
    player.Wait(1);
    player.Tap("Tap");
    EXPECT_TRUE(player.WaitToSee("This is the", 60));
}

TEST_F(LongTroubledTraining, ARefusedRiseIsNotShownAsDone) {
    EnterTraining();
    player.Tap("Rank up");
    ASSERT_TRUE(player.WaitToSee("All at once", 20));
    player.Wait(2);
    player.Tap("All at once");
    player.Wait(2);
    _server.Fail({.path = "/api/training/super-bulk-rank-up",
                  .delay = std::chrono::seconds(1),
                  .answer = server::ApiAnswer::Error(1)});
    player.TapBeside("Cancel", "Rank up");
    ASSERT_TRUE(player.WaitToSee("On the way up", 20));
    EXPECT_TRUE(player.WaitToSee("The game returns to the title", 20));
    EXPECT_FALSE(player.Sees("On the way up"));
}

}  // namespace
}  // namespace game::play
