#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <numeric>
#include <thread>

#include "platform/audio/AudioClip.h"
#include "platform/audio/AudioMixer.h"
#include "platform/audio/AudioOutput.h"
#include "platform/audio/AudioSource.h"
#include "platform/file/File.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/FrameLoop.h"
#include "platform/template/Template.h"

namespace platform {

namespace {

// The same value all the time, so that its loudness can be read off.
Ref<AudioClip> Steady(float seconds, int16_t value = 8192) {
    AudioSamples samples;
    samples.rate = 8000;
    samples.values.assign(size_t(seconds * samples.rate), value);
    return New<AudioClip>(std::move(samples), "Steady");
}

// The last page of an Ogg file tells where the sound ends, and has a sum over its own bytes.
std::vector<uint8_t> WithToldEnd(std::vector<uint8_t> file, int64_t end) {
    constexpr std::string_view c_pageMark = "OggS";
    const auto page = std::ranges::find_end(file, c_pageMark).begin();
    std::memcpy(&page[6], &end, sizeof(end));
    uint32_t sum = 0;
    std::memcpy(&page[22], &sum, sizeof(sum));
    for (auto byte = page; byte != file.end(); ++byte) {
        sum ^= uint32_t(*byte) << 24;
        for (int i = 0; i < 8; ++i) sum = sum << 1 ^ (sum >> 31) * 0x04C11DB7;
    }
    std::memcpy(&page[22], &sum, sizeof(sum));
    return file;
}

class AudioSourceTest : public testing::Test {
protected:
    AudioSourceTest() : source(SceneObject::Create("Sound")->AddComponent<AudioSource>()) {}
    ~AudioSourceTest() override {
        EngineScene::EndAll();
        Calm();
    }

    // The mean of the next moment's sound, where 1 is the full recording of Steady.
    static float Heard() {
        std::vector<float> values(480 * 2);
        AudioOutput::Render(values);
        return std::accumulate(values.end() - 100, values.end(), 0.0f) / 100 * 4;
    }
    // Until all that was stopped has died away.
    static void Calm() {
        for (int i = 0; i < 100; ++i) Heard();
    }
    static void Run(float seconds) { FrameLoop::RunFrames(int(seconds * 10 + 0.5f), 0.1f); }

    Ptr<AudioSource> source;
};

}  // namespace

TEST(AudioClip, FilesGiveBackWhatWasRecorded) {
    const auto tone = AudioClip::Tone(440, 0.5f, "tone");
    const auto read = AudioClip::FromBytes(tone->ToWav(), "copy");
    EXPECT_NEAR(read->Length(), 0.5f, 0.001f);
    EXPECT_EQ(read->Samples()->values, tone->Samples()->values);

    auto cut = tone->ToWav();
    cut.resize(30);
    for (const auto& file : {std::vector<uint8_t>{}, std::vector<uint8_t>{'h', 'e', 'l', 'l', 'o'}, cut}) {
        const auto broken = AudioClip::FromBytes(file, "broken");
        EXPECT_EQ(broken->Length(), 1);
        EXPECT_EQ(std::ranges::count(broken->Samples()->values, 0), 48000);
    }
}

// Music doesn't make a frame wait.
TEST(AudioClip, ALongOneIsReadWhileItIsThere) {
    const auto song = AudioClip::Tone(220, 20, "song");
    const auto read = AudioClip::FromContent(song->ToWav(), "copy");
    EXPECT_NEAR(read->Length(), 20, 0.001f);
    const auto& samples = *read->Samples();
    while (samples.Known() < samples.Count()) std::this_thread::yield();
    EXPECT_EQ(samples.values, song->Samples()->values);
}

TEST(AudioClip, ALengthThatNoFileHasIsNotBelieved) {
    const auto song = File::ReadAllBytes("content/Audio/BGM/jingle_gameover.ogg");
    const auto read = AudioClip::FromContent(WithToldEnd(song, int64_t{1} << 62), "endless");
    EXPECT_NEAR(read->Length(), AudioClip::FromBytes(song, "song")->Length(), 1);
}

TEST(AudioMixer, GroupsHaveTheirParameters) {
    auto mixer = New<AudioMixer>();
    EXPECT_EQ(mixer->FindMatchingGroups("Master").size(), 4u);
    ASSERT_EQ(mixer->FindMatchingGroups("SE").size(), 1u);
    EXPECT_EQ(mixer->FindMatchingGroups("SE")[0]->Name(), "SE");
    EXPECT_TRUE(mixer->FindMatchingGroups("Other").empty());

    EXPECT_TRUE(mixer->SetFloat("BGMVolume", -20));
    EXPECT_TRUE(mixer->SetFloat("VoicePitch", 1.5f));
    EXPECT_EQ(mixer->GetFloat("BGMVolume"), -20);
    EXPECT_EQ(mixer->GetFloat("VoicePitch"), 1.5f);
    EXPECT_TRUE(mixer->ClearFloat("BGMVolume"));
    EXPECT_TRUE(mixer->ClearFloat("VoicePitch"));
    EXPECT_EQ(mixer->GetFloat("BGMVolume"), 0);
    EXPECT_EQ(mixer->GetFloat("VoicePitch"), 1);
    EXPECT_FALSE(mixer->SetFloat("BGMBass", 1));
    EXPECT_FALSE(mixer->GetFloat("OtherVolume"));
}

TEST_F(AudioSourceTest, TimeGoesOnWithoutADevice) {
    source->SetClip(Steady(1));
    source->Play();
    Run(0.4f);
    EXPECT_NEAR(source->Time(), 0.4f, 0.01f);
    source->Pause();
    Run(0.4f);
    EXPECT_FALSE(source->IsPlaying());
    EXPECT_NEAR(source->Time(), 0.4f, 0.01f);
    source->UnPause();
    source->SetPitch(2);
    Run(0.2f);
    EXPECT_NEAR(source->Time(), 0.8f, 0.01f);
    Run(0.2f);
    EXPECT_FALSE(source->IsPlaying());

    source->SetTime(0.9f);
    source->SetPitch(1);
    source->Play();
    EXPECT_NEAR(source->Time(), 0.9f, 0.01f);
    Run(0.2f);
    EXPECT_FALSE(source->IsPlaying());
    source->SetLooping(true);
    source->Play();
    Run(1.3f);
    EXPECT_NEAR(source->Time(), 0.3f, 0.01f);
}

TEST_F(AudioSourceTest, VolumesOfSourceGroupAndMasterMultiply) {
    auto mixer = New<AudioMixer>();
    source->SetClip(Steady(10));
    source->SetOutputGroup(mixer->FindMatchingGroups("SE")[0]);
    source->Play();
    EXPECT_NEAR(Heard(), 1, 0.01f);
    source->SetVolume(0.5f);
    mixer->SetFloat("SEVolume", 6.0206f);
    mixer->SetFloat("MasterVolume", -12.0412f);
    Heard();
    EXPECT_NEAR(Heard(), 0.25f, 0.01f);
    mixer->SetFloat("SEVolume", -80);
    Heard();
    EXPECT_EQ(Heard(), 0);
    mixer->ClearFloat("SEVolume");
    source->SetMuted(true);
    Heard();
    EXPECT_EQ(Heard(), 0);
    EXPECT_TRUE(source->IsPlaying());
}

TEST_F(AudioSourceTest, AHiddenGamePlaysOnUnheard) {
    source->SetClip(Steady(0.035f));
    source->Play();
    AudioOutput::SetHidden(true);
    Heard();
    EXPECT_EQ(Heard(), 0);
    AudioOutput::SetHidden(false);
    Heard();
    Heard();
    EXPECT_FALSE(source->IsPlaying());
}

TEST_F(AudioSourceTest, ARecordingHearsEachFrame) {
    std::vector<float> heard;
    AudioOutput::Record(
        [&](std::span<const float> values) { heard.insert(heard.end(), values.begin(), values.end()); });
    source->SetClip(Steady(0.25f));
    source->Play();
    Run(0.5f);
    AudioOutput::Record(nullptr);
    EXPECT_EQ(heard.size(), 2u * 24000);
    EXPECT_NEAR(heard[2 * 10000], 0.25f, 0.01f);
    EXPECT_EQ(heard[2 * 13000], 0);
}

TEST_F(AudioSourceTest, SingleShotsSoundTogether) {
    const auto clip = Steady(0.3f);
    source->PlayOneShot(clip);
    source->PlayOneShot(clip, 0.5f);
    EXPECT_NEAR(Heard(), 1.5f, 0.01f);
    EXPECT_TRUE(source->IsPlaying());
    Run(0.3f);
    EXPECT_FALSE(source->IsPlaying());
}

// A wave that ends at once clicks, and music would break off.
TEST_F(AudioSourceTest, WhatIsStoppedDiesAway) {
    source->SetClip(Steady(10));
    source->PlayOneShot(Steady(10));
    source->Play();
    EXPECT_NEAR(Heard(), 2, 0.01f);
    source->Stop();
    EXPECT_NEAR(Heard(), 1.7f, 0.1f);
    Calm();
    EXPECT_EQ(Heard(), 0);

    source->Play();
    source->Stop();
    EXPECT_EQ(Heard(), 0) << "It had not begun.";
}

// Nothing sounds after the end, above all not the beginning once more.
TEST_F(AudioSourceTest, WhatHasPlayedToItsEndIsSilent) {
    source->SetClip(Steady(0.015f));
    source->Play();
    EXPECT_NEAR(Heard(), 1, 0.01f);
    Heard();
    std::vector<float> after(480 * 2);
    AudioOutput::Render(after);
    EXPECT_EQ(std::ranges::count(after, 0.0f), std::ssize(after));
}

// A crowd is turned down together and keeps its waves, instead of losing their tops.
TEST_F(AudioSourceTest, ManyLoudSoundsKeepTheirWaves) {
    AudioSamples wave;
    for (int i = 0; i < 48000; ++i) wave.values.push_back(int16_t(30000 * std::sin(i * 0.05)));
    const auto clip = New<AudioClip>(std::move(wave));
    for (int i = 0; i < 5; ++i) source->PlayOneShot(clip);
    Heard();
    std::vector<float> sum(480 * 2);
    AudioOutput::Render(sum);
    EXPECT_LE(std::ranges::max(sum), 1);
    EXPECT_GT(std::ranges::max(sum), 0.9f);
    for (int i = 0; i < 480; ++i) EXPECT_NEAR(sum[2 * i], std::sin((480 + i) * 0.05), 0.05);
}

TEST_F(AudioSourceTest, ACopyPlaysLikeItsOriginalAndEndsWithItsObject) {
    source->SetClip(Steady(10));
    source->SetVolume(0.25f);
    const auto copy = Clone(*source->GetSceneObject())->GetComponent<AudioSource>();
    copy->Play();
    EXPECT_NEAR(Heard(), 0.25f, 0.01f);
    copy->GetSceneObject()->SetActive(false);
    Calm();
    EXPECT_EQ(Heard(), 0);
    copy->Play();
    EXPECT_FALSE(copy->IsPlaying());
}

TEST_F(AudioSourceTest, TheMostImportantSoundsAreHeard) {
    std::vector<Ptr<AudioSource>> others;
    for (int i = 0; i < AudioOutput::c_maxHeard + 10; ++i) {
        others.push_back(SceneObject::Create("Other")->AddComponent<AudioSource>());
        others.back()->SetClip(Steady(10, 0));
        others.back()->SetPriority(200);
        others.back()->Play();
    }
    source->SetClip(Steady(10));
    source->SetPriority(10);
    source->Play();
    EXPECT_NEAR(Heard(), 1, 0.01f);
    EXPECT_TRUE(others.back()->IsPlaying());
}

}  // namespace platform
