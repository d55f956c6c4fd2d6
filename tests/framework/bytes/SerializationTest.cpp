/*
 * Sends one record through the binary and the XML form and back, then feeds the readers bad
 * content and a failing stream. The two kinds of failure stay apart: content that cannot be read
 * gives an empty result, while an exception from the stream passes through to the caller. The
 * record mixes a text, a number, a list, a map and an optional, so each of these shapes takes part
 * in the round trip.
 */
#include "framework/bytes/Serialization.h"

#include <gtest/gtest.h>

#include <map>

#include "platform/record/Records.h"

namespace game {

struct Parcel {
    std::string Name;
    float Weight = 0;
    std::vector<int> Stamps;
    std::map<std::string, std::string> Notes;
    std::optional<int> Limit;
    FIELDS(Parcel, Name, Weight, Stamps, Notes, Limit)
};
RECORDS(Parcel)

namespace {

// The values are awkward on purpose of the round trip: markup characters and a line break need
// escaping, 0.1f needs enough digits, and the map has an empty value and a key with a space.
const Parcel c_parcel{"<a> & \"b\"\n", 0.1f, {1, 2}, {{"plain", ""}, {"a b", "c"}}, std::nullopt};

TEST(Serialization, GivesRecordsBackInBothForms) {
    MemoryStream binary, xml;
    EXPECT_TRUE(BinaryFormatterSerialize(binary, c_parcel));
    EXPECT_TRUE(XmlSerialize(xml, c_parcel));
    // Writing leaves the position at the end, so without going back the readers would find
    // nothing.
    binary.SetPosition(0);
    xml.SetPosition(0);
    EXPECT_EQ(BinaryFormatterDeserialize<Parcel>(binary), c_parcel);
    EXPECT_EQ(XmlDeserialize<Parcel>(xml), c_parcel);
}

TEST(Serialization, ReadsNothingButElementsAndTexts) {
    const auto read = [](std::string_view xml) {
        const auto bytes = BytesOf(xml);
        MemoryStream stream(Bytes(bytes.begin(), bytes.end()));
        return XmlDeserialize<Parcel>(stream);
    };
    // Fields without an element keep their defaults, such as Weight at 0, and white space between
    // elements is ignored.
    EXPECT_EQ(read("<!-- c --><Parcel>\n <Name>&lt;&#x3042;</Name> <Stamps><_>5</_></Stamps>\n</Parcel>"),
              (Parcel{"<\u3042", 0, {5}, {}, {}}));
    const char* broken[] = {"",
                            "<Parcel>",
                            "<Parcel></Other>",
                            "<Parcel/>x",
                            "<Parcel><Weight>heavy</Weight></Parcel>",
                            "<!DOCTYPE a [<!ENTITY b SYSTEM \"file:///etc/passwd\">]><Parcel/>",
                            "<Parcel><Name>&b;</Name></Parcel>"};
    for (const auto* xml : broken) EXPECT_FALSE(read(xml)) << xml;
    std::string deep;
    for (int i = 0; i < 100000; ++i) deep += "<a>";
    // The nesting is deep enough to exhaust the stack of a reader that recursed without a limit;
    // it has to end as an ordinary failure.
    EXPECT_FALSE(read(deep));
}

TEST(Serialization, TellsAFailureOfTheStreamFromOneOfTheRecord) {
    struct Broken final : Stream {
        bool CanRead() const override { return true; }
        bool CanWrite() const override { return true; }
        size_t Read(std::span<uint8_t>) override { throw IOException("gone"); }
        void Write(ByteView) override { throw IOException("gone"); }
    } stream;
    EXPECT_THROW(BinaryFormatterSerialize(stream, c_parcel), IOException);
    EXPECT_THROW(BinaryFormatterDeserialize<Parcel>(stream), IOException);
    EXPECT_THROW(XmlSerialize(stream, c_parcel), IOException);
    EXPECT_THROW(XmlDeserialize<Parcel>(stream), IOException);
}

}  // namespace
}  // namespace game
