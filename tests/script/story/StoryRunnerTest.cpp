/*
 * Runs story texts through a StoryRunner and checks what reaches the presenters. Window writes
 * down names, messages and clearings in one list, so their order can be compared, and Bell gives
 * out a sound whose end the test decides. Play enters a text as a scenario and starts it, and Said
 * also runs it to its end and returns the list. Stories get on only while frames run, so tests
 * that stop halfway call RunFrames between their steps.
 */
#include <gmock/gmock.h>

#include "platform/object/Implements.h"
#include "platform/task/CompletionSource.h"
#include "script/story/StoryPresenters.h"
#include "script/story/StoryRunner.h"
#include "tests/support/Frames.h"

namespace game::script {
namespace {

using testing::ElementsAre;

void RunFrames(int count) {
    for (int i = 0; i < count; ++i) FrameLoop::RunFrame(0.05f);
}

// Writes down what it is to show.
struct Window final : Object, Implements<IMessagePresenter> {
    // In said, "#" stands before a speaker's name and "-" for a cleared window. Everything else is
    // a message.
    void SetTokenName(const std::string& tokenName) override { said.push_back("#" + tokenName); }
    MessageChunks AppendMessage(const std::string& message) override {
        said.push_back(message);
        return MessageMarkupParser().Parse(message);
    }
    void ClearMessage() override { said.push_back("-"); }
    bool IsTyping() const override { return isTyping; }
    // An empty function takes the waiting back, so click also tells whether the runner is waiting
    // for the reader right now.
    void AwaitClick(std::function<void()> clicked) override { click = std::move(clicked); }
    void SetMessageSpeedRate(float) override {}
    void SetFont(const MessageChunkFontData&) override {}
    void ResetFont() override {}
    Task<> ShowMessage(float) override { co_return; }
    // Not a coroutine, so it throws right at the call. The test with [message_hide] shows that the
    // story goes on after such a failure.
    Task<> HideMessage(float) override { throw InvalidOperationException("broken"); }
    bool ChangeContext(int) override { return true; }
    Task<> PlayAnimation(std::string, bool) override { co_return; }
    Task<> StopAnimation() override { co_return; }

    std::vector<std::string> said;
    bool isTyping = false;
    std::function<void()> click;
};

// A sound that lasts as long as the test wants.
struct Bell final : Object, Implements<IAudioPlayer> {
    void Register(StorySound, const std::string&, const std::string&) override {}
    Task<> Play(StorySound, const std::string&) override { return sound.Task(); }
    void Stop(StorySound) override {}

    CompletionSource<> sound;
};

struct StoryTest : testing::Test {
    StoryTest() {
        runner->Context().Bind(Ptr<IMessagePresenter>(window));
        runner->Context().Bind(Ptr<IAudioPlayer>(bell));
    }
    ~StoryTest() override {  // who still waits for the reader ends with the window
        window = nullptr;
        RunFrames(1);
    }

    Task<> Play(std::string_view text, CancellationToken token = {}) {
        // Each text is entered under the same name, so a later one takes the place of the one
        // before.
        runner->Story().AddScenario("story", text);
        return runner->Run("story", token);
    }
    std::vector<std::string> Said(std::string_view text) {
        window->said.clear();
        const auto played = Play(text);
        // Three frames are enough for a story that waits for nothing. The check below fails for
        // one that still waits.
        RunFrames(3);
        EXPECT_TRUE(played.IsCompleted());
        return window->said;
    }

    Ref<Window> window = New<Window>();
    const Ref<Bell> bell = New<Bell>();
    const Ref<StoryRunner> runner = New<StoryRunner>();
};

TEST_F(StoryTest, LinesNameTheSpeakerAndSayTheirWords) {
    // The speaker is named by id and shown by the name given to that id. [r] becomes a line break
    // of its own, an unknown variable becomes nothing, and the comment is cut off while the blank
    // before it stays.
    EXPECT_THAT(Said(R"(// A cat speaks
                        [chara_new id=cat name="The \"Cat\""]
                        #cat
                        Good "morning",[r]${who}. // politely
                        #)"),
                ElementsAre("#The \"Cat\"", "Good \"morning\",", "\n", ". ", "#"));
    runner->Story().Memory.Set("UserName", "Ann");
    EXPECT_THAT(Said("[chara_new id=me name=${UserName}]\n#me\n#\"Old Tom\""),
                ElementsAre("#Ann", "#Old Tom"));
    EXPECT_THAT(Said("[unknown_thing][message_speed rate=fast]On it goes[message_hide]:[message_hide]."),
                ElementsAre("On it goes", "."));
    EXPECT_THAT(Said(""), ElementsAre());
    // The three bytes are the UTF-8 byte order mark. If they were not skipped, the line would not
    // start with // and would be spoken.
    EXPECT_THAT(Said("\xEF\xBB\xBF// with a mark at its beginning\nHello"), ElementsAre("Hello"));
    EXPECT_THROW(Said("[wait"), FormatException);
}

TEST_F(StoryTest, ConditionsChooseTheirPart) {
    // Only the first part that fits is played: 1 is below 100 as well, but middle is not said. 1 +
    // 1 is below 10 yet not 1, so "one" is left out, and 400 fits neither condition.
    const auto size = [&](const std::string& number) {
        return Said("[eval exp=\"n = " + number + R"("]
                    [if exp="${n}<10"]small[if exp="${n}==1"], one[endif]
                    [elsif exp="${n}<100"]middle
                    [else]big
                    [endif].)");
    };
    EXPECT_THAT(size("1"), ElementsAre("small", ", one", "."));
    EXPECT_THAT(size("1 + 1"), ElementsAre("small", "."));
    EXPECT_THAT(size("50"), ElementsAre("middle", "."));
    EXPECT_THAT(size("400"), ElementsAre("big", "."));
    // Comparing with an unknown variable is no error in a story: the condition just does not hold.
    EXPECT_THAT(Said(R"([if exp="${nobody} < 3"]yes[else]no[endif])"), ElementsAre("no"));
    EXPECT_THROW(Said("[if]a[endif]"), FormatException);
    EXPECT_THROW(Said("[endif]"), FormatException);
    EXPECT_THROW(Said("[if exp=true]"), FormatException);
}

TEST_F(StoryTest, JumpsCallsAndMacrosFindTheirWay) {
    runner->Story().AddScenario("other", "other");
    // The macro is played once per call, a missing scenario is passed over, and a called one
    // returns to its caller. The jump leaves out the lines before its label, and exit ends the
    // story before c.
    EXPECT_THAT(Said(R"([macro name=twice]a[endmacro]
                        [_macrostart name=twice][_macrostart name=twice]
                        [call src=nothing][call src=other][jump label=*end]
                        left out
                        *end
                        b[exit]c)"),
                ElementsAre("a", "a", "other", "b"));
    // A jump to a label that does not exist ends the story. In a called scenario it ends the
    // caller too, so the last case never says b.
    EXPECT_THAT(Said("a[jump label=nowhere]b"), ElementsAre("a"));
    EXPECT_THAT(Said("[jump label=*there]a[Label name=*there]b[macro name=endless]c"), ElementsAre("b", "c"));
    runner->Story().AddScenario("other", "other[jump label=nowhere]");
    EXPECT_THAT(Said("[call src=other]b"), ElementsAre("other"));
}

TEST_F(StoryTest, WaitsForTheLettersAndTheReader) {
    window->isTyping = true;
    const auto played = Play("One[p]Two[l]Three[l]");
    RunFrames(2);
    // The runner must not ask for a click while letters are still being typed.
    EXPECT_FALSE(window->click);
    window->isTyping = false;
    RunFrames(2);
    ASSERT_TRUE(window->click);
    window->click();
    RunFrames(2);
    // [p] clears the window after the click, which gives the "-", while [l] keeps the text.
    EXPECT_THAT(window->said, ElementsAre("One", "-", "Two"));
    runner->SetMode(StoryRunnerMode::Auto);
    // 44 frames of 0.05 make 2.2: long enough for auto mode to leave Two, too short to leave
    // Three.
    RunFrames(44);
    EXPECT_EQ(window->said.back(), "Three");
    EXPECT_FALSE(played.IsCompleted());
    runner->SetMode(StoryRunnerMode::Fast);
    RunFrames(2);
    EXPECT_TRUE(played.IsCompleted());
    EXPECT_FALSE(window->click);
}

TEST_F(StoryTest, WaitsForASoundWhereItsLineSaysSo) {
    EXPECT_THAT(Said("[sound_play id=bell][voice_play id=bell]a"), ElementsAre("a"));
    // The colon makes the story wait for the command after it. Without it, as above, sounds play
    // on while the text continues. Play does not empty said, so its last entry is still the "a"
    // from before.
    auto played = Play(":[sound_play id=bell]b");
    RunFrames(3);
    EXPECT_EQ(window->said.back(), "a");
    bell->sound.TrySetResult();
    RunFrames(2);
    EXPECT_EQ(window->said.back(), "b");
    // The old source is already completed, so its task would not hold the story up. The new one is
    // never completed, and fast mode has to get past the voice all the same.
    bell->sound = CompletionSource<>();
    played = Play(":[voice_play id=bell]c");
    runner->SetMode(StoryRunnerMode::Fast);
    RunFrames(2);
    EXPECT_EQ(window->said.back(), "c");
}

TEST_F(StoryTest, EndsWithItsToken) {
    const CancellationTokenSource source;
    const auto cancelled = Play("a[l]b", source.Token());
    source.Cancel();
    RunFrames(2);
    // The story was waiting for the reader at [l]. Cancelling ends it as canceled, not as
    // completed.
    EXPECT_EQ(cancelled.Status(), TaskStatus::Canceled);
}

TEST(StoryMemoryTest, CalculatesOneThing) {
    // Comparisons answer with the texts True and False, and two empty sides are equal. 2 >= 10.5
    // is compared by number, since as texts "2" would come after "1". A minus in front is a sign,
    // and one between words, as in Jean-Luc, is left alone. Only != and == accept words, so a < 1
    // throws.
    EXPECT_EQ(Calculate("=="), "True");
    EXPECT_EQ(Calculate("a != a"), "False");
    EXPECT_EQ(Calculate("2 >= 10.5"), "False");
    EXPECT_EQ(Calculate("-5"), "-5");
    EXPECT_EQ(Calculate("-5 - 3"), "-8");
    EXPECT_EQ(Calculate("4 / 2"), "2");
    EXPECT_EQ(Calculate("Jean-Luc"), "Jean-Luc");
    EXPECT_THROW(Calculate("a < 1"), FormatException);
}

}  // namespace
}  // namespace game::script
