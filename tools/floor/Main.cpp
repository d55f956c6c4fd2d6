#include <algorithm>
#include <cctype>
#include <chrono>
#include <cstdio>
#include <thread>

#include "platform/device/Application.h"
#include "platform/draw/Bitmap.h"
#include "platform/draw/Painter.h"
#include "platform/object/Exception.h"
#include "platform/text/Number.h"
#include "platform/window/Window.h"
#include "tests/battle/mapgen/SampleFloors.cpp"
#include "tools/floor/FloorPicture.h"

namespace {

constexpr const char* c_usage =
    "./view --floor SEED... [--dungeon NAME] [--png FILE]\n"
    "Shows the floors that the seeds give, side by side, in a window or a file. A seed is a number, or 32\n"
    "digits as the server sends them.\n";

struct FloorOptions {
    std::vector<std::string> seeds;
    std::string dungeon = "first";
    std::string file;
};

std::string SeedOf(const std::string& text) {
    if (const auto number = platform::TryParse<uint32_t>(text)) return test::SeedText(*number);
    const auto digits = std::ranges::count_if(text, [](uint8_t c) { return std::isxdigit(c); });
    const auto dashes = std::ranges::count(text, '-');
    if (digits == 32 && digits + dashes == std::ssize(text)) return text;
    throw platform::ArgumentException("\"" + text + "\" is no seed: neither a number nor 32 digits");
}

bool ReadOptions(int count, char** arguments, FloorOptions& options) {
    for (int i = 1; i < count; ++i) {
        const std::string argument = arguments[i];
        if (argument == "--png" && i + 1 < count)
            options.file = arguments[++i];
        else if (argument == "--dungeon" && i + 1 < count)
            options.dungeon = arguments[++i];
        else if (!argument.starts_with("--"))
            options.seeds.push_back(SeedOf(argument));
        else
            return false;
    }
    return !options.seeds.empty();
}

test::SampleDungeon FindDungeon(const std::string& name) {
    std::string names;
    for (auto& dungeon : test::SampleDungeon::Read()) {
        if (dungeon.Name == name) return dungeon;
        names += " " + dungeon.Name;
    }
    throw platform::ArgumentException("There is no dungeon \"" + name + "\", but" + names);
}

platform::Bitmap Draw(const FloorOptions& options) {
    constexpr int c_cellSize = 20, c_margin = 20;
    const auto dungeon = FindDungeon(options.dungeon);
    game::battle::FloorGenerator floor(std::make_shared<test::SampleMaster>());
    std::optional<platform::Bitmap> picture;
    int x = c_margin;
    for (const auto& seed : options.seeds) {
        floor.SetupParam(dungeon.Request(seed));
        floor.Generate();
        const auto size = floor.Terrain()->Size() * c_cellSize;
        const int step = size.x + c_margin;
        if (!picture) {
            picture.emplace(step * static_cast<int>(options.seeds.size()) + c_margin, size.y + 2 * c_margin,
                            platform::Color{0.13f, 0.14f, 0.16f});
        }
        platform::Painter painter(*picture);
        DrawFloor(painter, floor, {static_cast<float>(x), c_margin}, c_cellSize);
        x += step;
    }
    return *std::move(picture);
}

void ShowWindow(const platform::Bitmap& picture) {
    using namespace platform;
    if (!Window::Open({"Floors", picture.Width(), picture.Height()}))
        throw InvalidOperationException("There is no display; --png FILE draws the floors into a file");
    while (!Application::IsQuitting()) {
        Window::PumpEvents();
        Window::Present(picture);
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
    }
    Window::Close();
}

}  // namespace

int main(int argumentCount, char** arguments) {
    try {
        FloorOptions options;
        if (!ReadOptions(argumentCount, arguments, options)) {
            std::fputs(c_usage, stderr);
            return 2;
        }
        const auto picture = Draw(options);
        if (options.file.empty())
            ShowWindow(picture);
        else
            picture.Save(options.file);
        return 0;
    } catch (const platform::Exception& error) {
        std::fprintf(stderr, "%s\n", error.Message().c_str());
        return 1;
    }
}
