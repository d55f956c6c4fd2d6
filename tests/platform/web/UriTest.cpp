/*
 * Checks how addresses are normalised, split, resolved against a base and escaped. Most tests walk
 * a table of inputs and expected texts, so a new rule usually means a new row.
 */
#include "platform/web/Uri.h"

#include <gtest/gtest.h>

namespace platform {
namespace {

TEST(Uri, HasOneNormalForm) {
    // Scheme and host become lower case, and a port that is the scheme's default goes. Existing
    // escapes stay as they are, while a percent sign without two hex digits becomes %25. In the
    // last row, dropping /a/.. would leave //host/x, which reads as a host, so /. is put before
    // it.
    const std::pair<const char*, const char*> cases[] = {
        {"HTTPS://Api.Example.COM:443/Path", "https://api.example.com/Path"},
        {"http://host", "http://host/"},
        {"http://host:8080?q=1#f", "http://host:8080/?q=1#f"},
        {"http://host/a/./b/../c d/\xC3\xA9%20%zz", "http://host/a/c%20d/%C3%A9%20%25zz"},
        {"http://[::1]:80/x", "http://[::1]/x"},
        {"app-link://shop?id=3", "app-link://shop?id=3"},
        {"file:/a/..//host/x", "file:/.//host/x"},  // still a path
    };
    for (const auto& [text, expected] : cases) EXPECT_EQ(Uri(text).Text(), expected);
}

TEST(Uri, KnowsItsParts) {
    const Uri uri("http://user@Host:81/a/b?x=1#top");
    EXPECT_EQ(uri.Scheme(), "http");
    EXPECT_EQ(uri.Host(), "host");
    EXPECT_EQ(uri.Port(), 81);
    EXPECT_EQ(uri.Path(), "/a/b");
    EXPECT_EQ(uri.Query(), "?x=1");
    EXPECT_EQ(uri.Fragment(), "#top");
    // The port comes from the scheme when the address names none.
    EXPECT_EQ(Uri("https://host/").Port(), 443);
}

TEST(Uri, RefusesWhatIsNoAbsoluteAddress) {
    for (const char* text : {"", "/api/user", "host/path", "http:", "http://", "http:///x", "http://ho st/",
                             "http://h:99999/", "http://h:x/", "http://a\r\nb/"}) {
        EXPECT_FALSE(Uri::TryParse(text)) << text;
    }
}

// The examples of the standard, with those that only differ in a dot segment left out.
TEST(Uri, ResolvesReferencesAsTheStandardSays) {
    const Uri base("http://a/b/c/d;p?q");
    // A reference replaces the base from its first own part onwards: ?y keeps the path, #s keeps
    // the query as well. Climbing above the root stops there, so ../../../g ends at /g.
    const std::pair<const char*, const char*> cases[] = {
        {"g:h", "g:h"},
        {"g", "http://a/b/c/g"},
        {"g/", "http://a/b/c/g/"},
        {"/g", "http://a/g"},
        {"//g", "http://g/"},
        {"?y", "http://a/b/c/d;p?y"},
        {"g?y#s", "http://a/b/c/g?y#s"},
        {"#s", "http://a/b/c/d;p?q#s"},
        {"", "http://a/b/c/d;p?q"},
        {"..", "http://a/b/"},
        {"../../../g", "http://a/g"},
        {"./g/.", "http://a/b/c/g/"},
    };
    for (const auto& [reference, expected] : cases)
        EXPECT_EQ(base.Resolve(reference).Text(), expected) << reference;
    // The base has an empty path, so the slash between host and reference has to be supplied.
    EXPECT_EQ(Uri("https://host").Resolve("api/user").Text(), "https://host/api/user");
}

TEST(Uri, TellsThisMachineFromOthers) {
    for (const char* text : {"http://localhost:8080/", "http://127.0.0.1/", "http://[::1]/"})
        EXPECT_TRUE(Uri(text).IsLoopback());
    // The host has to match as a whole, and what stands before an @ is the user, not the host.
    for (const char* text :
         {"http://127.0.0.1.example.com/", "http://localhost.example.com/", "http://127.0.0.1@other/"}) {
        EXPECT_FALSE(Uri(text).IsLoopback()) << text;
    }
}

TEST(UriEscapes, DifferInWhatTheyKeep) {
    EXPECT_EQ(EscapeUriText("Linux (6.1) a=b%"), "Linux%20(6.1)%20a=b%25");
    // A part must not be mistaken for a separator, so = & and / are escaped here, while the text
    // form above keeps =.
    EXPECT_EQ(EscapeUriPart("a=b&c d/~"), "a%3Db%26c%20d%2F~");
    // An incomplete %4 and the plus sign pass through unchanged.
    EXPECT_EQ(UnescapeUri("%41%e3%81%82%4 +"), "A\xE3\x81\x82%4 +");
}

}  // namespace
}  // namespace platform
