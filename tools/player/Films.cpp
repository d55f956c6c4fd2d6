#include "tools/player/Films.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

#include "platform/camera/ScenePicture.h"
#include "platform/draw/Bitmap.h"
#include "platform/file/Directory.h"
#include "platform/task/FrameLoop.h"
#include "platform/text/Format.h"
#include "platform/text/Text.h"
#include "tools/Film.h"
#include "tools/player/Errands.h"

using namespace platform;
using namespace game;

namespace {

constexpr int c_framesBetween = 6, c_width = 200, c_picturesASheet = 24;

class Cameraman final : public Errands {
public:
    Cameraman() : _step(FrameLoop::AddStep(LoopTiming::EndOfFrame, 0, [this] { Look(); })) { Prepare(); }
    ~Cameraman() override { FrameLoop::RemoveStep(_step); }

    std::string Film(const Errand& errand, const std::string& folder) {
        Directory::Create(folder);
        _folder = folder;
        _sheets = _pictures = 0;
        const bool isThere = BeginAnew(errand);
        _isFilming = true;
        const auto end = isThere ? Run(errand) : "no way to the map";
        player.Wait(2);
        _isFilming = false;
        Save();
        return end;
    }

private:
    void TestBody() override {}

    // Not what stands still.
    static bool IsAlike(const Bitmap& a, const Bitmap& b) {
        constexpr int c_between = 5, c_seen = 12;  // of 255
        int changed = 0;
        for (int y = 0; y < a.Height(); y += c_between) {
            for (int x = 0; x < a.Width(); x += c_between) {
                const auto p = a.Row(y)[x], q = b.Row(y)[x];
                changed += std::abs(int(p >> 8 & 255) - int(q >> 8 & 255)) > c_seen;
            }
        }
        return changed < 3;
    }
    void Look() {
        if (!_isFilming || ++_frame % c_framesBetween) return;
        Bitmap screen(Screen::Width(), Screen::Height());
        ScenePicture::Draw(screen);
        auto picture = screen.Half().Scaled(c_width, c_width * Screen::Height() / Screen::Width());
        if (!_last.IsEmpty() && IsAlike(picture, _last)) return;
        _film.Add(picture);
        _last = std::move(picture);
        if (++_pictures == c_picturesASheet) Save();
    }
    void Save() {
        if (_pictures == 0) return;
        _film.Save(Format("{0}/{1:D3}.jpg", _folder, _sheets++));
        _film = {};
        _pictures = 0;
    }

    const int _step;
    bool _isFilming = false;
    int _frame = 0, _pictures = 0, _sheets = 0;
    std::string _folder;
    ::Film _film;
    Bitmap _last;
};

}  // namespace

bool FilmErrands(const std::string& folder, const std::string& errands) {
    const auto chosen = Named(errands, ErrandsAndMoments());
    Cameraman cameraman;
    return RunEach(chosen,
                   [&](const Errand& errand) { return cameraman.Film(errand, folder + "/" + errand.name); });
}
