#include <SDL.h>
#include <benchmark/benchmark.h>

#include <vector>

#include "platform/draw/Bitmap.h"
#include "platform/draw/Painter.h"
#include "platform/draw/SolidPainter.h"
#include "platform/draw/SolidShape.h"
#include "platform/draw/TextBlock.h"
#include "platform/draw/Texture.h"
#include "platform/math/Quaternion.h"

namespace platform {

namespace {

constexpr int c_width = 1280, c_height = 720;
constexpr int c_widgets = 2000;

Rect WidgetArea(int i) { return {float(i % 40) * 32, float(i / 40) * 14, 30, 13}; }

// A frame of a busy battle: 300 shapes on the ground.
void SolidScene(benchmark::State& state) {
    Bitmap picture(c_width, c_height);
    SolidPainter painter;
    const auto camera = Matrix4x4::TRS({0, 16, -18}, Quaternion::Euler(42, 0, 0), Vector3::One);
    const auto lens = PerspectiveProjection(40, float(c_width) / c_height, 0.3f, 200) * camera.Inverse();
    const SolidShape* shapes[] = {&SolidShape::Capsule(), &SolidShape::Box(), &SolidShape::Sphere()};
    for (auto _ : state) {
        picture.Fill(Color::Cyan);
        painter.Begin(picture, lens);
        painter.Draw(SolidShape::Plane(), Matrix4x4::TRS({}, {}, Vector3::One * 10), Color::Green);
        for (int i = 0; i < 300; ++i) {
            const Vector3 place{float(i % 20) * 1.4f - 14, 1, float(i / 20) * 1.6f - 8};
            painter.Draw(*shapes[i % 3], Matrix4x4::TRS(place, {}, Vector3::One), Color::Red);
        }
    }
}
BENCHMARK(SolidScene)->Unit(benchmark::kMillisecond);

void Widgets(benchmark::State& state) {
    Bitmap picture(c_width, c_height);
    std::vector<TextBlock> texts(c_widgets);
    TextFormat format;
    format.size = 10;
    for (int i = 0; i < c_widgets; ++i) texts[i].Set("Lv" + std::to_string(i), format, {0, 0});
    for (auto _ : state) {
        Painter painter(picture);
        painter.Clear(Color::White);
        for (int i = 0; i < c_widgets; ++i) {
            const Rect area = WidgetArea(i);
            painter.FillRect(area, Color::Blue.WithAlpha(0.5f));
            painter.DrawText(texts[i], area.Position(), Color::White);
        }
    }
}
BENCHMARK(Widgets)->Unit(benchmark::kMillisecond);

// The same rectangles and letters, handed to the plain library one by one.
void WidgetsThroughSdl(benchmark::State& state) {
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, c_width, c_height, 32, SDL_PIXELFORMAT_ARGB8888);
    SDL_Renderer* renderer = SDL_CreateSoftwareRenderer(surface);
    SDL_SetRenderDrawBlendMode(renderer, SDL_BLENDMODE_BLEND);
    Font& font = *Font::Default();
    std::vector<std::vector<GlyphImage>> texts(c_widgets);
    for (int i = 0; i < c_widgets; ++i) {
        for (const char letter : "Lv" + std::to_string(i))
            texts[i].push_back(font.Draw({font.Find(letter, {}).glyph, 10, {}}));
    }
    const Bitmap& letters = font.GetTexture()->Picture();
    SDL_Texture* texture = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC,
                                             letters.Width(), letters.Height());
    SDL_UpdateTexture(texture, nullptr, letters.Row(0), letters.Width() * 4);
    SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
    for (auto _ : state) {
        SDL_SetRenderDrawColor(renderer, 255, 255, 255, 255);
        SDL_RenderClear(renderer);
        SDL_SetRenderDrawColor(renderer, 0, 0, 255, 128);
        for (int i = 0; i < c_widgets; ++i) {
            const Rect area = WidgetArea(i);
            const SDL_FRect rectangle{area.x, area.y, area.width, area.height};
            SDL_RenderFillRectF(renderer, &rectangle);
            int x = int(area.x);
            for (const GlyphImage& image : texts[i]) {
                const SDL_Rect from{image.left, image.top, image.width, image.height};
                const SDL_Rect to{x + image.x, int(area.y) + 10 + image.y, image.width, image.height};
                SDL_RenderCopy(renderer, texture, &from, &to);
                x += 6;
            }
        }
        SDL_RenderPresent(renderer);
    }
    SDL_DestroyRenderer(renderer);
    SDL_FreeSurface(surface);
}
BENCHMARK(WidgetsThroughSdl)->Unit(benchmark::kMillisecond);

}  // namespace

}  // namespace platform
