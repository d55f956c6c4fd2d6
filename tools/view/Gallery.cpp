#include "tools/view/Gallery.h"

#include <iostream>

#include "platform/file/Directory.h"
#include "platform/file/Path.h"
#include "platform/log/Log.h"
#include "platform/object/Implements.h"
#include "platform/task/FrameLoop.h"
#include "platform/text/Text.h"
#include "tools/view/Stage.h"
#include "tools/view/TextCheck.h"

using namespace platform;

namespace {

std::string Escaped(const std::string& text) {
    return Replace(Replace(Replace(text, "&", "&amp;"), "<", "&lt;"), "\"", "&quot;");
}

// Collects what is logged from now on.
class Mistakes final : public Object, public Implements<ILogHandler> {
public:
    void Handle(LogEntry entry) override {
        if (entry.type != LogType::Log) texts += "<li>" + Escaped(entry.Text()) + "</li>";
    }
    std::string texts;
};

}  // namespace

bool DrawGallery(const std::string& folder, const std::vector<std::string>& addresses) {
    std::string page =
        "<!doctype html><meta charset=utf-8><title>The whole game</title><style>body{font:14px sans-serif;"
        "background:#16315e;color:#fff}figure{display:inline-block;width:270px;margin:8px;vertical-align:top}"
        "img{width:270px}li{color:#ffb08e;overflow-wrap:anywhere}</style>\n";
    int drawn = 0, faulty = 0;
    for (const auto& address : addresses) {
        const auto mistakes = New<Mistakes>();
        Log::SetHandler(mistakes);
        const std::string file = address + ".png", path = Path::Combine(folder, file);
        try {
            const Stage stage(address);
            FrameLoop::RunFrames(30);
            const bool isExample = address.starts_with("Samples/") || address.starts_with("Parts/");
            for (const auto& mistake : FindTextMistakes(isExample)) Log::Warning(mistake);
            Directory::Create(std::string(Path::Folder(path)));
            DrawFrame().Half().Save(path);
        } catch (const std::exception& error) {
            mistakes->texts += "<li>" + Escaped(error.what()) + "</li>";
        }
        Log::SetHandler(nullptr);
        page += "<figure><a href=\"" + Escaped(file) + "\"><img loading=lazy src=\"" + Escaped(file) +
                "\"></a><figcaption>" + Escaped(address) + "</figcaption><ul>" + mistakes->texts +
                "</ul></figure>\n";
        ++drawn;
        faulty += !mistakes->texts.empty();
    }
    const std::string index = Path::Combine(folder, "index.html");
    File::WriteAllBytes(index, BytesOf(page));
    std::cout << index << ": " << drawn << " pictures, " << faulty << " with something to mend\n";
    return faulty == 0;
}
