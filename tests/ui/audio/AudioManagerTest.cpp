#include "ui/audio/AudioManager.h"

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <regex>
#include <thread>

#include "platform/audio/AudioClip.h"
#include "platform/audio/AudioSource.h"
#include "platform/file/File.h"
#include "tests/ui/ContentStage.h"
#include "ui/audio/CueSheet.h"
#include "ui/audio/engine/AudioPlayableEngine.h"

namespace game::ui {
namespace {

using ::test::Await;

Ref<AudioTrackInfo> Track(const char* name) {
    const auto info = New<AudioTrackInfo>();
    info->name = name;
    info->AudioClip = AudioClip::Tone(440, 0.1f);
    return info;
}
CueTrack Entry(Ref<AudioTrackInfo> info, int weight = 100) {
    return {weight, CueTrackMaterialType::AudioTrackInfo, std::move(info), {}};
}
CueTrack Reference(std::string cue) {
    return {100, CueTrackMaterialType::CueNameRef, nullptr, std::move(cue)};
}

TEST(CueSheets, GiveTheTracksOfACue) {
    using enum CueSequenceSynthType;
    const auto sheet = New<CueSheet>();
    sheet->cueSequenceList = {
        {"both", 0, SynthPolyphonic, {Entry(Track("a")), nullptr, Entry(nullptr), Entry(Track("b"))}},
        {"both", 0, SynthPolyphonic, {Entry(Track("later"))}},
        {"around",
         0,
         SynthPolyphonic,
         {Reference("both"), Entry(Track("c")), Reference("around"), Reference("")}},
        {"never", 0, SynthRandom, {nullptr, Entry(Track("a"), 0), Entry(Track("b"), 0)}},
        {"often", 0, SynthRandom, {Entry(Track("a"), 0), Entry(Track("b"), 300)}},
        {"unlucky", 0, SynthRandom, {Entry(nullptr), Entry(Track("b"), 0)}},
    };
    for (const auto& [cue, expected] : {std::pair{"both", "ab"},
                                        {"around", "abc"},
                                        {"never", "a"},
                                        {"often", "b"},
                                        {"unlucky", ""},
                                        {"unknown", ""}}) {
        std::string names;
        for (const auto& track : sheet->GetPlayTracks(cue)) names += track->name;
        EXPECT_EQ(names, expected) << cue;
    }
}

class Sounds : public ContentStage {
protected:
    Sounds() {
        WriteSheet("Music/calm", "BGM", {"calm"}, 5);
        WriteSheet("Music/battle", "BGM", {"battle"}, 5);
        WriteSheet("Music/won", "SE", {"won"}, 0.5f);
        WriteSheet("Audio/SE/system_se", "SE", {"sys_tap_01", "wave"}, 0.2f);
        manager = Instantiate<AudioManager>("Prefabs/Audio/AudioManager");
        engine = manager->GetSceneObject()->GetComponentInChildren<AudioPlayableEngine>();
    }
    void WriteSheet(const std::string& address, const char* channel, std::vector<std::string> cues,
                    float seconds) {
        const auto wav = AudioClip::Tone(440, seconds)->ToWav();
        Write(address + ".wav", std::string_view(reinterpret_cast<const char*>(wav.data()), wav.size()));
        std::string text;
        for (const auto& cue : cues) {
            text += (text.empty() ? "" : ",") + (R"({"cueName": ")" + cue) +
                    R"(", "tracks": [{"trackInfo": {"AudioClip": ")" + address + R"(.wav", "Channel": ")" +
                    channel + R"("}}]})";
        }
        Write(address + ".json", R"({"cueSequenceList": [)" + text + "]}");
    }
    // The names of all that sounds, without the lane.
    std::string Heard(float afterSeconds = 0.5f) const {
        FrameLoop::RunFrames(static_cast<int>(afterSeconds * 20 + 0.5f), 0.05f);
        std::string names;
        for (const auto& source : engine->GetSceneObject()->GetComponentsInChildren<AudioSource>()) {
            if (source->IsPlaying()) names += source->Name().substr(0, source->Name().find(' ')) + " ";
        }
        return names;
    }

    Ptr<AudioManager> manager;
    Ptr<AudioPlayableEngine> engine;
};

TEST_F(Sounds, MusicChangesAndReturns) {
    manager->Init(1, 1, 1);
    manager->PlayBgm("Music/calm");
    EXPECT_EQ(Heard(), "calm ");
    manager->SetBgmVolumeScale(0.1f);
    manager->PlayBgm("Music/calm");  // goes on as it is
    EXPECT_NEAR(engine->GetVolume(AudioChannel::BGM), 0.7f, 0.001f);

    const auto battle = manager->DisposablePlayBgm("Music/battle");
    EXPECT_EQ(Heard(), "battle ");
    EXPECT_NEAR(engine->GetVolume(AudioChannel::BGM), 0.8f, 0.001f);
    manager->PlayJingle("Music/won");
    EXPECT_EQ(Heard(0.2f), "battle won ");
    battle->Dispose();
    battle->Dispose();
    EXPECT_EQ(Heard(), "calm ");
    {
        const auto silence = manager->DisposableStopBgm();
        EXPECT_EQ(Heard(), "");
    }
    EXPECT_EQ(Heard(), "calm ");
    EXPECT_EQ(manager->GetCurrentBgm(), "Music/calm");
}

TEST_F(Sounds, TheLatestRequestWins) {
    manager->PlayBgm("Music/calm");
    manager->PlayBgm("Music/battle");
    EXPECT_EQ(Heard(), "battle ");
}

TEST_F(Sounds, MusicThatStillLoadsIsStoppedAndReturnsLikeAnyOther) {
    manager->PlayBgm("Music/calm");
    manager->StopBgm();
    manager->PlayJingle("Music/won");
    manager->StopJingle();
    EXPECT_EQ(Heard(0.2f), "");
    manager->PlayBgm("Music/battle");
    {
        const auto silence = manager->DisposableStopBgm();
        EXPECT_EQ(Heard(), "");
    }
    EXPECT_EQ(Heard(), "battle ");
}

TEST_F(Sounds, WhatIsMissingCostsALineOfTheLogAndNoMusic) {
    manager->PlayBgm("Music/calm");
    Heard();
    for (const char* name : {"Music/unknown", "calm", ""}) {
        manager->PlayBgm(name);
        manager->PlayJingle(name);
    }
    Await(manager->PlaySe("unknown"))->Dispose();
    EXPECT_EQ(Heard(), "calm ");
}

TEST_F(Sounds, EffectsWaitForTheirSheetAndLoopUntilTheyAreEnded) {
    auto tap = AudioManager::SePlayer()->PlaySe(SystemSeCue::sys_tap_01);  // before the sheet is there
    Await(tap);
    EXPECT_EQ(Heard(0.05f), "sys_tap_01 ");
    EXPECT_EQ(Heard(), "");

    const auto wave = Await(manager->PlaySe("wave", {true, true}));
    EXPECT_EQ(Heard(3), "wave ");
    wave->EndLoop();
    EXPECT_EQ(Heard(), "");
    const auto cut = Await(manager->PlaySe("wave", {true, true}));
    cut->Dispose();
    EXPECT_EQ(Heard(0.05f), "");
}

// A button and what it does may both ask for it.
TEST_F(Sounds, WhatIsAskedForTwiceAtOnceIsHeardOnce) {
    Heard();
    int begun = 0;
    engine->SetOnStateChanged([&](const Ptr<AudioTrackInfo>&, AudioTrackState state, int) {
        begun += state == AudioTrackState::Playing;
    });
    Await(manager->PlaySe("wave"));
    const auto second = Await(manager->PlaySe("wave"));
    EXPECT_EQ(begun, 1);
    second->Dispose();
    Await(manager->PlaySe("wave"));
    EXPECT_EQ(begun, 2) << "it was cut short";
}

TEST_F(Sounds, VolumesOfThePlayerBecomeLevels) {
    manager->Init(0.5f, 1, 0.3f);
    EXPECT_NEAR(engine->GetVolume(AudioChannel::BGM), 0.769897f, 0.0001f);
    EXPECT_NEAR(engine->GetVolume(AudioChannel::SE), 0.8f, 0.0001f);
    manager->SetMasterVolume(0);
    EXPECT_NEAR(engine->GetVolume(AudioChannel::SE), 0, 0.0001f);
    EXPECT_EQ(manager->BgmVolume(), 0.5f);
    EXPECT_EQ(manager->VoiceVolume(), 0.3f);
}

TEST_F(Sounds, AfterTheManagerTheScreensGoOnInSilence) {
    const auto wave = Await(manager->PlaySe("wave", {true, true}));
    manager->PlayBgm("Music/calm");  // still loads
    DestroyNow(manager->GetSceneObject());
    Await(AudioManager::SePlayer()->PlaySe("wave"))->Dispose();
    PlaySystemSe("wave");
    wave->EndLoop();
    wave->Dispose();
    FrameLoop::RunFrames(5);
}

// The game's own sheets: every cue of the screens, and music that goes round where it says.
TEST(SoundsOfTheGame, AreAllThere) {
    const auto screens =
        Ref<CueSheet>::Share(Cast<CueSheet>(LoadContent("Audio/SE/system_se", TypeOf<CueSheet>())));
    ASSERT_TRUE(screens);
    for (const auto& member : EnumOf<SystemSeCue>().Members()) {
        const std::string cue(member.name);
        EXPECT_FALSE(screens->GetPlayTracks(cue).empty()) << cue;
        EXPECT_EQ(screens->GetCueSequence(cue)->cueId, member.value);
    }
    for (const char* name : {"bgm_meadow", "jingle_gameover"}) {
        const auto music = Ref<CueSheet>::Share(
            Cast<CueSheet>(LoadContent(std::string("Audio/BGM/") + name, TypeOf<CueSheet>())));
        ASSERT_TRUE(music) << name;
        const auto tracks = music->GetPlayTracks(name);
        ASSERT_EQ(tracks.size(), 1u) << name;
        const bool isMusic = tracks[0]->Channel == AudioChannel::BGM;
        EXPECT_EQ(isMusic, tracks[0]->LoopType == AudioTrackLoopType::LoopWithIntro);
        if (isMusic) EXPECT_LT(tracks[0]->LoopEndTime, tracks[0]->ClipLength());
    }
}

// No wave is cut at its top, every sound begins and ends in silence, and a loop goes on where its end was.
TEST(SoundsOfTheGame, DontClick) {
    for (const auto& file : std::filesystem::recursive_directory_iterator("content/Audio")) {
        if (file.path().extension() != ".json") continue;
        const auto address = file.path().lexically_relative("content").replace_extension().string();
        const auto sheet = Ref<CueSheet>::Share(Cast<CueSheet>(LoadContent(address, TypeOf<CueSheet>())));
        ASSERT_TRUE(sheet) << address;
        for (const auto& cue : sheet->cueSequenceList) {
            for (const auto& track : sheet->GetPlayTracks(cue.cueName)) {
                const auto& samples = *track->AudioClip->Samples();
                while (samples.Known() < samples.Count()) std::this_thread::yield();
                const auto at = [&](double moment) {
                    return samples.values[size_t(std::lround(moment)) * samples.channels] / 32768.0;
                };
                const auto [low, high] = std::ranges::minmax(samples.values);
                EXPECT_LT(std::max(-low, +high), 32000) << cue.cueName;
                EXPECT_NEAR(at(0), 0, 0.01) << cue.cueName;
                EXPECT_NEAR(at(double(samples.Count() - 1)), 0, 0.01) << cue.cueName;
                if (track->LoopType != AudioTrackLoopType::LoopWithIntro) continue;
                EXPECT_NEAR(at(track->LoopStartTime * samples.rate), at(track->LoopEndTime * samples.rate),
                            0.04)
                    << cue.cueName;
            }
        }
    }
}

// What falls is heard when it hits.
TEST(SoundsOfTheGame, StrikeWithTheirMotion) {
    constexpr const char* stamp = R"("scale", "keys": \[\[0, 2[.\d]*\], \[([.\d]+))";
    struct Fall {
        const char *cue, *file, *motion;  // with the moment in brackets
    };
    const Fall falls[] = {
        {"login_stamp", "Prefabs/UI/OutGame/LoginBonus/UI_Parts_LoginBonusCell", stamp},
        {"result_stamp", "Prefabs/UI/OutGame/Result/UI_Layout_Result", stamp},
        {"event_coliseum_stamp", "Prefabs/UI/OutGame/Result/UI_Layout_DuelBattleResult", stamp},
        {"collection_rankup_stamp", "Prefabs/UIEffect/OutGame/PictorialBook/UI_Layout_PictureBook_RankUp",
         stamp},
        {"gacha_door_uc", "Scenes/OutGame/GachaPlay", R"("position.y", "keys": \[\[0, 1300\], \[([.\d]+))"},
    };
    const auto sheet =
        Ref<CueSheet>::Share(Cast<CueSheet>(LoadContent("Audio/SE/system_se", TypeOf<CueSheet>())));
    for (const auto& fall : falls) {
        const auto text = File::ReadAllText(std::string("content/") + fall.file + ".json");
        std::smatch motion;
        ASSERT_TRUE(std::regex_search(text, motion, std::regex(fall.motion))) << fall.file;
        const auto& samples = *sheet->GetPlayTracks(fall.cue).at(0)->AudioClip->Samples();
        const int loudest = std::ranges::max(samples.values);
        const auto hit = std::ranges::find_if(samples.values, [&](int value) { return value > loudest / 2; });
        EXPECT_NEAR(double(hit - samples.values.begin()) / samples.rate, std::stod(motion[1]), 0.07)
            << fall.cue;
    }
}

}  // namespace
}  // namespace game::ui
