/*
 * Checks that a texture download gives a bitmap only for bytes that decode as a picture. Both
 * local routes claim image/png, so the content decides and not the header.
 */
#include "net/api/TextureDownloader.h"

#include <gtest/gtest.h>

#include "platform/draw/Bitmap.h"
#include "server/host/HttpHost.h"
#include "tests/support/Frames.h"

namespace game::net {

TEST(TextureDownloader, GivesNothingForWhatIsNoPicture) {
    const server::HttpHost host([](httplib::Server& server) {
        server.Get("/picture", [](const auto&, auto& response) {
            const auto png = Bitmap(4, 3).ToPng();
            response.set_content(std::string(png.begin(), png.end()), "image/png");
        });
        server.Get("/text",
                   [](const auto&, auto& response) { response.set_content("no picture", "image/png"); });
    });
    const auto picture = test::Await(TextureDownloader::StartDownload(host.Url("/picture")));
    ASSERT_TRUE(picture);
    EXPECT_EQ(picture->Width(), 4);
    // A blank address, undecodable bytes and an unregistered path give an empty result instead of
    // an exception.
    for (const std::string& address : {std::string(" "), host.Url("/text"), host.Url("/missing")}) {
        EXPECT_FALSE(test::Await(TextureDownloader::StartDownload(address))) << address;
    }
}

}  // namespace game::net
