#pragma once

#include "assets/loader/ResourceContent.h"
#include "platform/template/Serialized.h"
#include "ui/viewkit/RZUIView.h"
#include "ui/widgets/GachaBannerViewModel.h"
#include "ui/widgets/PictureSlot.h"

namespace game::assets {
struct IBannerSource;
}
namespace game::data {
struct Banner;
}

// Small pictures that several screens carry.
namespace game::ui {

class CommonBannerLoader;

// A picture of the banner host, with an indicator in its place until it has come.
class UIPartsThumbnail final : public RZUIComponent {
public:
    using Action = std::function<void()>;

    void Init(Ptr<assets::IBannerSource> bannerSource);
    // Completes also when there is no such picture; a banner that names none never does.
    void Setup(const IGachaBannerViewModel& viewModel, Action complete = nullptr);
    void Setup(const data::Banner& model, Action complete = nullptr);
    void SetActive(bool enable) { GetSceneObject()->SetActive(enable); }

private:
    void LoadThumb(const std::string& path, Action complete);

    Serialized<CommonBannerLoader> _loader{"loader", Optional};
    Serialized<SceneObject> _thumb{"thumb"};
    Serialized<SceneObject> _loading{"loading"};
};

// The cube of a rank that is dragged over the screen.
class UIPartsCube final : public CancellationComponent {
public:
    static Task<Ptr<UIPartsCube>> Create(Ptr<SceneObject> parent);

    void SetIcon(int rank);  // from 1
    void SetPosition(Vector2 position);
    void SetScreenPosition(Vector2 screenPosition);
    void SetActive(bool active) { GetSceneObject()->SetActive(active); }
    void Dispose();

private:
    using Cube = assets::ResourceContentRef<Sprite>;
    static constexpr int c_cubes = 4;  // the last is that of all higher ranks, too

    std::vector<Cube> _cubeRCs;
};

// How dangerous the sea is; the first level has no sign.
class UIPartsSeaDangerLevelIcon final : public CancellationComponent {
public:
    // A sign that isn't shown at once is loaded all the same.
    void SetDifficultyLevelIcon(int userDifficultyLevel, bool defaultActive, CancellationToken token = {});
    void ResetToken() { _picture.Clear(); }
    void ActivateSeaDangerLevelIcon();
    void InactivateSeaDangerLevelIcon();

private:
    bool IsShownLevel() const;
    Task<> LoadIcon(bool isShown, CancellationToken token);

    Serialized<Image> _seaDangerLevelIcon{"seaDangerLevelIcon"};
    PictureSlot _picture;
    int _difficultyLevel = 0;
};

}  // namespace game::ui
