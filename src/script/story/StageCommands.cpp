/*
 * Turns the stage words of a scenario into calls on the presenters that show and play them.
 * Scenario makes each struct by its class name and fills the members named in FIELDS from the
 * options; when its turn comes, Act, Play or Execute passes them on. Words ending in New tie an id
 * to a source, and later words name only the id, so the New word has to come first. Act suits
 * steps that are over at once, while Play hands back the presenter's task. Where Act finds no
 * presenter, it leaves out the call.
 */
#include <optional>

#include "platform/log/Log.h"
#include "platform/record/Records.h"
#include "platform/task/Waits.h"
#include "script/story/StoryPresenters.h"
#include "script/story/StoryStep.h"

// The words for all that is seen and heard beside the text.
namespace game::script {

// ---- places and colours

// At x and y, or at a place that the stage knows by name. Numbers win.
template <class Presenter>
struct PlacedMotion : Motion<Presenter> {
    // Kept apart from 0, so that x=0 counts as a given place.
    std::optional<float> x, y;
    std::string pos;

    Vector2 Place() const {
        // An axis left out is 0, not the present one: y=5 alone means (0, 5).
        if (x || y) return {x.value_or(0), y.value_or(0)};
        // Named places belong to the scene, so it is asked even for actors and pictures. Without a
        // scene a name leads to zero.
        const auto scene = this->Context->template Resolve<IScenePresenter>();
        return pos.empty() || !scene ? Vector2() : scene->GetCoordinateByName(pos);
    }
    // Place gives zero when there is no place, so a move that should rather not happen asks here
    // first. Whether the scene knows the name isn't checked.
    bool HasPlace() const {
        if (x || y || !pos.empty()) return true;
        Log::Warning("missing coordinate specification.");
        return false;
    }
};

// Takes a colour with '#' or one of the names below, in small letters only. What can't be read is
// reported and gives black, so the caller still has a colour.
static Color StringToColor(const std::string& text) {
    static const std::map<std::string, Color> names{
        {"", Color::White},    {"red", Color::Red},         {"green", Color::Green},
        {"blue", Color::Blue}, {"white", Color::White},     {"black", Color::Black},
        {"cyan", Color::Cyan}, {"magenta", Color::Magenta}, {"yellow", {1, 235 / 255.f, 4 / 255.f}},
        {"gray", Color::Gray}, {"grey", Color::Gray},       {"clear", Color::Clear}};
    if (text.starts_with('#')) {
        const auto color = Color::FromHtml(text);
        if (!color) Log::Warning("Invalid hex color: " + text);
        return color.value_or(Color::Black);
    }
    const auto found = names.find(text);
    if (found == names.end()) Log::Warning("color not found");
    return found == names.end() ? Color::Black : found->second;
}

// ---- actors

struct Chara_NewCommand final : StoryStep, IAssetSourceCommand {
    std::string id, name, src;  // without an asset somebody only speaks
    // FIELDS names what the text may set, under the same names as the options: [chara_new id=ann
    // name=Ann src=ann]. MakeCommand ignores an option that isn't listed.
    FIELDS(Chara_NewCommand, id, name, src)
    StoryAsset Asset() const override { return {StoryAssetKind::Actor, src}; }
    void Act(CallStack& story, const StoryContext& context) override {
        // Stored even without an asset or an actor presenter, since somebody who only speaks needs
        // a name too.
        story.Memory.Set(NameKey(id), name);
        const auto actors = context.Resolve<IActorPresenter>();
        if (actors && !src.empty()) actors->RegisterNewActor(id, src);
    }
};

using ActorMotion = Motion<IActorPresenter>;

// Doesn't ask HasPlace, so an actor without a place appears at zero. The scale is always set, so
// showing an actor again without that option asks for 1 once more.
struct Chara_ShowCommand final : PlacedMotion<IActorPresenter> {
    std::string id, face, effect;
    float scale = 1, duration = .2f;
    FIELDS(Chara_ShowCommand, id, face, x, y, pos, scale, duration, effect)
    Task<> Play(IActorPresenter& actors) override {
        // Only the task of showing is handed back; the scaling has no duration and runs on its
        // own.
        auto shown = actors.ShowActor(id, Place(), duration);
        if (!face.empty()) actors.SetFace(id, face);
        AsyncFlow::Run(actors.ScaleActor(id, scale, 0));
        // An empty effect is passed on too, unlike an empty face.
        actors.SetEffect(id, effect);
        return shown;
    }
};
struct Chara_HideCommand final : ActorMotion {
    std::string id;
    float duration = .2f;
    FIELDS(Chara_HideCommand, id, duration)
    Task<> Play(IActorPresenter& actors) override { return actors.HideActor(id, duration); }
};
// Changes the face without showing the actor anew; without a face nothing happens.
struct Chara_ModCommand final : StoryStep {
    std::string id, face;
    FIELDS(Chara_ModCommand, id, face)
    void Act(CallStack&, const StoryContext& context) override {
        const auto actors = context.Resolve<IActorPresenter>();
        if (actors && !face.empty()) actors->SetFace(id, face);
    }
};
// Without a place the actor stays: HasPlace reports it, and an empty task is handed back.
struct Chara_MoveCommand final : PlacedMotion<IActorPresenter> {
    std::string id;
    float duration = .2f;
    FIELDS(Chara_MoveCommand, id, x, y, pos, duration)
    Task<> Play(IActorPresenter& actors) override {
        return HasPlace() ? actors.MoveActor(id, Place(), duration) : Task<>();
    }
};
struct Chara_RotateCommand final : ActorMotion {
    std::string id;
    float rotate = 0, duration = .2f;
    FIELDS(Chara_RotateCommand, id, rotate, duration)
    Task<> Play(IActorPresenter& actors) override { return actors.RotateActor(id, rotate, duration); }
};
// Left out, scale is 0 here, while Chara_Show takes 1.
struct Chara_ScaleCommand final : ActorMotion {
    std::string id;
    float scale = 0, duration = .2f;
    FIELDS(Chara_ScaleCommand, id, scale, duration)
    Task<> Play(IActorPresenter& actors) override { return actors.ScaleActor(id, scale, duration); }
};
// Always asks for a single run; Chara_Anim_Play leaves that to the flag oneshot, which is off by
// default.
struct Chara_AnimCommand final : ActorMotion {
    std::string id, name;
    FIELDS(Chara_AnimCommand, id, name)
    Task<> Play(IActorPresenter& actors) override { return actors.PlayAnimation(id, name, true); }
};
struct Chara_Anim_PlayCommand final : ActorMotion {
    std::string id, name;
    bool oneshot = false;
    FIELDS(Chara_Anim_PlayCommand, id, name, oneshot)
    Task<> Play(IActorPresenter& actors) override { return actors.PlayAnimation(id, name, oneshot); }
};
struct Chara_Anim_StopCommand final : ActorMotion {
    std::string id;
    FIELDS(Chara_Anim_StopCommand, id)
    Task<> Play(IActorPresenter& actors) override { return actors.StopAnimation(id); }
};
// Short for chara_anim with the name shake, so the actor needs an animation of that name.
struct Chara_ShakeCommand final : ActorMotion {
    std::string id;
    FIELDS(Chara_ShakeCommand, id)
    Task<> Play(IActorPresenter& actors) override { return actors.PlayAnimation(id, "shake", true); }
};
// Here pos goes to the actor presenter as a word; it isn't looked up among the places of the stage
// as in PlacedMotion.
struct Chara_EmoCommand final : ActorMotion {
    std::string id, icon, pos = "default";
    FIELDS(Chara_EmoCommand, id, icon, pos)
    Task<> Play(IActorPresenter& actors) override { return actors.PlayEmoIcon(id, icon, pos, true); }
};
struct Chara_Emo_PlayCommand final : ActorMotion {
    std::string id, icon, pos = "default";
    bool oneshot = false;
    FIELDS(Chara_Emo_PlayCommand, id, icon, pos, oneshot)
    Task<> Play(IActorPresenter& actors) override { return actors.PlayEmoIcon(id, icon, pos, oneshot); }
};
struct Chara_Emo_StopCommand final : ActorMotion {
    std::string id;
    FIELDS(Chara_Emo_StopCommand, id)
    Task<> Play(IActorPresenter& actors) override { return actors.StopEmoIcon(id); }
};
// Without a name an empty one is passed on, as in Chara_Show.
struct Chara_EffCommand final : StoryStep {
    std::string id, name;
    FIELDS(Chara_EffCommand, id, name)
    void Act(CallStack&, const StoryContext& context) override {
        if (const auto actors = context.Resolve<IActorPresenter>()) actors->SetEffect(id, name);
    }
};
// Actors have no effects that play by themselves: these words are known, and change nothing.
struct Chara_Eff_PlayCommand final : StoryStep {
    std::string id, name;
    FIELDS(Chara_Eff_PlayCommand, id, name)
    void Act(CallStack&, const StoryContext&) override {}
};
// Without these two structs Scenario would report the words as unknown and leave them out.
struct Chara_Eff_StopCommand final : StoryStep {
    std::string id;
    FIELDS(Chara_Eff_StopCommand, id)
    void Act(CallStack&, const StoryContext&) override {}
};

// ---- the place, and the camera

struct Bg_NewCommand final : StoryStep, IAssetSourceCommand {
    // Asset reads only src, so Scenario::Assets can gather the pictures without running a step.
    std::string id, src;
    FIELDS(Bg_NewCommand, id, src)
    StoryAsset Asset() const override { return {StoryAssetKind::Picture, src}; }
    void Act(CallStack&, const StoryContext& context) override {
        if (const auto scene = context.Resolve<IScenePresenter>()) scene->RegisterNewBackground(id, src);
    }
};

using SceneMotion = Motion<IScenePresenter>;

struct Bg_ShowCommand final : SceneMotion {
    std::string id;
    float duration = .2f;
    FIELDS(Bg_ShowCommand, id, duration)
    Task<> Play(IScenePresenter& scene) override { return scene.ShowBackground(id, duration); }
};
// Takes no id: the scene itself has to know which background is up.
struct Bg_HideCommand final : SceneMotion {
    float duration = .2f;
    FIELDS(Bg_HideCommand, duration)
    Task<> Play(IScenePresenter& scene) override { return scene.HideBackground(duration); }
};
// Asks HasPlace as Chara_Move does, so without a place the camera stays where it is.
struct Camera_MoveCommand final : PlacedMotion<IScenePresenter> {
    float duration = .2f;
    FIELDS(Camera_MoveCommand, x, y, pos, duration)
    Task<> Play(IScenePresenter& scene) override {
        return HasPlace() ? scene.MoveCamera(Place(), duration) : Task<>();
    }
};
// The camera has the same words as the actors: a single run, a run by choice of oneshot, and a
// stop. None of them needs an id.
struct Camera_AnimCommand final : SceneMotion {
    std::string name;
    FIELDS(Camera_AnimCommand, name)
    Task<> Play(IScenePresenter& scene) override { return scene.PlayCameraAnimation(name, true); }
};
struct Camera_Anim_PlayCommand final : SceneMotion {
    std::string name;
    bool oneshot = false;
    FIELDS(Camera_Anim_PlayCommand, name, oneshot)
    Task<> Play(IScenePresenter& scene) override { return scene.PlayCameraAnimation(name, oneshot); }
};
struct Camera_Anim_StopCommand final : SceneMotion {
    FIELDS(Camera_Anim_StopCommand)
    Task<> Play(IScenePresenter& scene) override { return scene.StopCameraAnimation(); }
};
struct Camera_ShakeCommand final : SceneMotion {
    FIELDS(Camera_ShakeCommand)
    Task<> Play(IScenePresenter& scene) override { return scene.PlayCameraAnimation("shake", true); }
};

// ---- pictures, covers and films

struct Image_NewCommand final : StoryStep, IAssetSourceCommand {
    std::string id, src;
    FIELDS(Image_NewCommand, id, src)
    StoryAsset Asset() const override { return {StoryAssetKind::Picture, src}; }
    void Act(CallStack&, const StoryContext& context) override {
        if (const auto images = context.Resolve<IImagePresenter>()) images->RegisterNewImage(id, src);
    }
};
struct Image_ShowCommand final : PlacedMotion<IImagePresenter> {
    std::string id;
    float duration = .2f;
    FIELDS(Image_ShowCommand, id, x, y, pos, duration)
    Task<> Play(IImagePresenter& images) override { return images.ShowImage(id, Place(), duration); }
};
// Doesn't ask HasPlace, so without a place the picture moves to zero.
struct Image_MoveCommand final : PlacedMotion<IImagePresenter> {
    std::string id;
    float duration = .2f;
    FIELDS(Image_MoveCommand, id, x, y, pos, duration)
    Task<> Play(IImagePresenter& images) override { return images.MoveImage(id, Place(), duration); }
};
struct Image_HideCommand final : Motion<IImagePresenter> {
    std::string id;
    float duration = .2f;
    FIELDS(Image_HideCommand, id, duration)
    Task<> Play(IImagePresenter& images) override { return images.HideImage(id, duration); }
};

struct FadeoutCommand final : Motion<IScreenEffectPresenter> {
    std::string target = "screen", color;
    float duration = .2f;
    FIELDS(FadeoutCommand, target, color, duration)
    Task<> Play(IScreenEffectPresenter& screen) override {
        // A colour of its own wins; without one the story's colour, which Set_Fadecolor can
        // change, is used.
        return screen.Mask(target, color.empty() ? Story->ScreenFadeColor : StringToColor(color), duration);
    }
};
// Has to name the same target as the fade-out that it lifts.
struct FadeinCommand final : Motion<IScreenEffectPresenter> {
    std::string target = "screen";
    float duration = .2f;
    FIELDS(FadeinCommand, target, duration)
    Task<> Play(IScreenEffectPresenter& screen) override { return screen.Unmask(target, duration); }
};
// Changes nothing that is seen at once: the colour is kept in the story. Any target but screen
// sets the graphics colour.
struct Set_FadecolorCommand final : StoryStep {
    std::string target = "screen", color;
    FIELDS(Set_FadecolorCommand, target, color)
    void Act(CallStack& story, const StoryContext&) override {
        (target == "screen" ? story.ScreenFadeColor : story.GraphicsFadeColor) = StringToColor(color);
    }
};
struct Screen_EffCommand final : StoryStep {  // the stage has none
    std::string target = "screen", type;
    float duration = .2f;
    FIELDS(Screen_EffCommand, target, type, duration)
    void Act(CallStack&, const StoryContext&) override { Log::Warning("no postprocessing stack"); }
};

struct Movie_NewCommand final : StoryStep, IAssetSourceCommand {
    std::string id, src;
    FIELDS(Movie_NewCommand, id, src)
    StoryAsset Asset() const override { return {StoryAssetKind::Film, src}; }
    void Act(CallStack&, const StoryContext& context) override {
        if (const auto video = context.Resolve<IVideoPresenter>()) video->AddVideoSource(id, src);
    }
};
// Not an IAsyncCommand, so the film is waited for with or without a colon.
struct Movie_PlayCommand final : Object, Implements<ICommand> {
    std::string id;
    FIELDS(Movie_PlayCommand, id)
    Task<bool> Execute(Ptr<CallStack>, Ptr<StoryContext> context, StoryRunnerMode) override {
        const auto video = context->Resolve<IVideoPresenter>();
        // Left before the sounds are stopped, so without a video presenter the music plays on.
        if (!video) co_return false;
        // Voice and music would sound over the film; effects and surroundings aren't stopped.
        if (const auto audio = context->Resolve<IAudioPlayer>()) {
            audio->Stop(StorySound::Voice);
            audio->Stop(StorySound::Music);
        }
        co_await video->Play(id);
        // Asked again, since the presenter may be gone after the wait.
        if (video) co_await video->Stop();
        co_return false;
    }
};

// ---- the window of the words

struct Message_ShowCommand final : Motion<IMessagePresenter> {
    float duration = .2f;
    FIELDS(Message_ShowCommand, duration)
    Task<> Play(IMessagePresenter& message) override { return message.ShowMessage(duration); }
};
struct Message_HideCommand final : Motion<IMessagePresenter> {
    float duration = .2f;
    FIELDS(Message_HideCommand, duration)
    Task<> Play(IMessagePresenter& message) override { return message.HideMessage(duration); }
};
// Like the words for actors, but without an id, as the presenter stands for the one window.
struct Message_AnimCommand final : Motion<IMessagePresenter> {
    std::string name;
    FIELDS(Message_AnimCommand, name)
    Task<> Play(IMessagePresenter& message) override { return message.PlayAnimation(name, true); }
};
struct Message_Anim_PlayCommand final : Motion<IMessagePresenter> {
    std::string name;
    bool oneshot = false;
    FIELDS(Message_Anim_PlayCommand, name, oneshot)
    Task<> Play(IMessagePresenter& message) override { return message.PlayAnimation(name, oneshot); }
};
struct Message_Anim_StopCommand final : Motion<IMessagePresenter> {
    FIELDS(Message_Anim_StopCommand)
    Task<> Play(IMessagePresenter& message) override { return message.StopAnimation(); }
};
struct Message_ShakeCommand final : Motion<IMessagePresenter> {
    FIELDS(Message_ShakeCommand)
    Task<> Play(IMessagePresenter& message) override { return message.PlayAnimation("shake", true); }
};

// ---- sounds

template <StorySound Kind>
struct SoundNew : StoryStep {
    // Kind is fixed by the commands below, which list these members in their own FIELDS, as the
    // template isn't registered. They are no IAssetSourceCommand, so Scenario::Assets doesn't name
    // their sources.
    std::string id, src;
    void Act(CallStack&, const StoryContext& context) override {
        if (const auto audio = context.Resolve<IAudioPlayer>()) audio->Register(Kind, id, src);
    }
};
// Nobody waits for a sound while the story runs fast.
template <StorySound Kind>
struct SoundPlay : Object, Implements<ICommand>, IAsyncCommand {
    std::string id;
    Task<bool> Execute(Ptr<CallStack>, Ptr<StoryContext> context, StoryRunnerMode) override {
        const auto audio = context->Resolve<IAudioPlayer>();
        // The runner is asked for its mode anew in each round, as the mode handed in may be out of
        // date by then.
        const auto runner = context->Resolve<StoryRunner>();
        const auto sound = audio ? audio->Play(Kind, id) : Task<>();
        // MakeCommand sets ProceedInSameFrame unless a colon stood before the bracket, so
        // [sound_play id=a] doesn't wait and :[sound_play id=a] does. Turning fast ends the wait
        // without a call to Stop.
        while (!ProceedInSameFrame && !sound.IsCompleted() && runner &&
               runner->Mode() != StoryRunnerMode::Fast)
            co_await wait::Yield();
        co_return false;
    }
};
// Stops by Kind and not by id; only music and surroundings have a word for it.
template <StorySound Kind>
struct SoundStop : StoryStep {
    void Act(CallStack&, const StoryContext& context) override {
        if (const auto audio = context.Resolve<IAudioPlayer>()) audio->Stop(Kind);
    }
};
// The New and Play words of a pair have to share one Kind, since the player is given it along with
// the id.
struct Sound_NewCommand final : SoundNew<StorySound::Effect> {
    FIELDS(Sound_NewCommand, id, src)
};
struct Sound_PlayCommand final : SoundPlay<StorySound::Effect> {
    FIELDS(Sound_PlayCommand, id)
};
struct Voice_NewCommand final : SoundNew<StorySound::Voice> {
    FIELDS(Voice_NewCommand, id, src)
};
struct Voice_PlayCommand final : SoundPlay<StorySound::Voice> {
    // Goes only to the log; the player gets nothing but the id.
    std::string option;
    FIELDS(Voice_PlayCommand, id, option)
    Task<bool> Execute(Ptr<CallStack> story, Ptr<StoryContext> context, StoryRunnerMode mode) override {
        // Logged before the sound is asked for, so it is noted even when there is no player or
        // nobody waits. It joins the buffered entry, so it has to come before the FlushBuffer that
        // ends these words.
        story->MessageLog.AppendVoiceId(id, option);
        return SoundPlay::Execute(story, context, mode);
    }
};
struct Bgm_NewCommand final : SoundNew<StorySound::Music> {
    FIELDS(Bgm_NewCommand, id, src)
};
struct Bgm_PlayCommand final : SoundPlay<StorySound::Music> {
    FIELDS(Bgm_PlayCommand, id)
};
struct Bgm_StopCommand final : SoundStop<StorySound::Music> {
    FIELDS(Bgm_StopCommand)
};
// Surroundings go on through a film, as Movie_Play doesn't stop them.
struct Ambient_NewCommand final : SoundNew<StorySound::Surroundings> {
    FIELDS(Ambient_NewCommand, id, src)
};
struct Ambient_PlayCommand final : SoundPlay<StorySound::Surroundings> {
    FIELDS(Ambient_PlayCommand, id)
};
struct Ambient_StopCommand final : SoundStop<StorySound::Surroundings> {
    FIELDS(Ambient_StopCommand)
};

// Puts the commands where FindRecord can find them. A new word needs a struct named as ClassOf
// spells it (one capital for each part, then Command), its FIELDS, and a place in this list.
// Templates such as SoundPlay stay out.
RECORDS(Chara_NewCommand, Chara_ShowCommand, Chara_HideCommand, Chara_ModCommand, Chara_MoveCommand,
        Chara_RotateCommand, Chara_ScaleCommand, Chara_AnimCommand, Chara_Anim_PlayCommand,
        Chara_Anim_StopCommand, Chara_ShakeCommand, Chara_EmoCommand, Chara_Emo_PlayCommand,
        Chara_Emo_StopCommand, Chara_EffCommand, Chara_Eff_PlayCommand, Chara_Eff_StopCommand, Bg_NewCommand,
        Bg_ShowCommand, Bg_HideCommand, Camera_MoveCommand, Camera_AnimCommand, Camera_Anim_PlayCommand,
        Camera_Anim_StopCommand, Camera_ShakeCommand, Image_NewCommand, Image_ShowCommand, Image_MoveCommand,
        Image_HideCommand, FadeoutCommand, FadeinCommand, Set_FadecolorCommand, Screen_EffCommand,
        Movie_NewCommand, Movie_PlayCommand, Message_ShowCommand, Message_HideCommand, Message_AnimCommand,
        Message_Anim_PlayCommand, Message_Anim_StopCommand, Message_ShakeCommand, Sound_NewCommand,
        Sound_PlayCommand, Voice_NewCommand, Voice_PlayCommand, Bgm_NewCommand, Bgm_PlayCommand,
        Bgm_StopCommand, Ambient_NewCommand, Ambient_PlayCommand, Ambient_StopCommand)

}  // namespace game::script
