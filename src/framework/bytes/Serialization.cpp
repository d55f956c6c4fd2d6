/*
 * Turns records into MessagePack or XML and back. The binary pair works straight on the typed
 * record; the XML pair goes through JSON text and an untyped Value, which AppendElement writes out
 * recursively and XmlReader builds again. Both writers finish their output in memory before they
 * touch the stream, so a record that can't be written leaves the stream as it was. The stream
 * calls stand outside the try blocks, which is why their failures reach the caller instead of
 * becoming false.
 */
#include "framework/bytes/Serialization.h"

#include <algorithm>

#include "platform/record/Json.h"
#include "platform/record/MsgPack.h"
#include "platform/record/Value.h"
#include "platform/text/Number.h"
#include "platform/text/Text.h"
#include "platform/text/Unicode.h"

namespace game {

namespace {

constexpr std::string_view c_listItem = "_";
// For a key that can't be an element's name: <entry key="a b">.
constexpr std::string_view c_otherKey = "entry";
// The root has depth 0, so 101 nested elements are read and one more fails. ReadElement and
// ReadContent call each other, and this limit bounds how far the stack grows.
constexpr int c_mostXmlDepth = 100;

bool IsXmlNameCharacter(char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '_' ||
           c == '-' || c == '.';
}
// Digits, '-' and '.' sort no higher than '9', so the test of the first character turns them away:
// the key "2x" goes into the key attribute of an entry element. The key "entry" is refused as well
// and is spelled out in the same way.
bool IsXmlName(std::string_view key) {
    return !key.empty() && (key[0] == '_' || key[0] > '9') && key != c_listItem && key != c_otherKey &&
           std::all_of(key.begin(), key.end(), IsXmlNameCharacter);
}

void AppendEscaped(std::string& xml, std::string_view text) {
    for (const char c : text) {
        // The quotation mark is included because attributes are filled here too, where it would
        // end the value. Bytes from 0x80 on pass unchanged, which keeps UTF-8 sequences whole;
        // without the cast they would be negative where char is signed, and count as control
        // characters.
        if (c == '<' || c == '>' || c == '&' || c == '"' || static_cast<uint8_t>(c) < ' ') {
            xml += "&#" + std::to_string(static_cast<int>(c)) + ";";
        } else {
            xml += c;
        }
    }
}

void AppendElement(std::string& xml, std::string_view key, const Value& value) {
    const bool isName = key == c_listItem || IsXmlName(key);
    const auto name = isName ? key : c_otherKey;
    xml.append("<").append(name);
    if (!isName) {
        xml += " key=\"";
        AppendEscaped(xml, key);
        xml += '"';
    }
    // Null needs a mark of its own, since an element without content reads back as an empty text.
    if (value.IsNull()) {
        xml += " null=\"true\"/>";
        return;
    }
    xml += '>';
    if (const auto* list = value.As<Value::List>()) {
        for (const auto& item : *list) AppendElement(xml, c_listItem, item);
    } else if (const auto* map = value.As<PropertyMap>()) {
        for (const auto& [entryKey, entry] : *map) AppendElement(xml, entryKey, entry);
    } else {
        const auto* text = value.As<std::string>();
        // A text goes in without quotes; other scalars take their JSON spelling, such as 5 or
        // true.
        AppendEscaped(xml, text ? *text : WriteJson(value));
    }
    xml.append("</").append(name).append(">");
}

// Reads elements, their attributes and texts;
// refuses document types, and with them all entities but characters.
class XmlReader {
public:
    // Only a view is kept, so the text must outlive the reader. Reading means moving the start of
    // this view forward.
    explicit XmlReader(std::string_view xml) : _rest(xml) {}

    Value ReadDocument() {
        SkipBlanks();
        if (TryTake("<?xml")) TakeUntil("?>");
        SkipBlanks();
        std::string key;
        // The root's key is dropped: a document is accepted whatever its root element is called.
        auto value = ReadElement(key, 0);
        SkipBlanks();
        if (!_rest.empty()) Fail();
        return value;
    }

private:
    [[noreturn]] static void Fail() { throw FormatException("This is no XML of a record"); }

    // Loops because a comment may be followed by more blanks or another comment.
    void SkipBlanks() {
        while (true) {
            _rest = TrimStart(_rest);
            if (!TryTake("<!--")) return;
            TakeUntil("-->");
        }
    }
    bool TryTake(std::string_view token) {
        if (!_rest.starts_with(token)) return false;
        _rest.remove_prefix(token.size());
        return true;
    }
    void Take(std::string_view token) {
        if (!TryTake(token)) Fail();
    }
    // The end mark is consumed as well, but is not part of the result.
    std::string_view TakeUntil(std::string_view end) {
        const auto at = _rest.find(end);
        if (at == std::string_view::npos) Fail();
        const auto taken = _rest.substr(0, at);
        _rest.remove_prefix(at + end.size());
        return taken;
    }
    std::string_view TakeName() {
        const auto end = std::find_if_not(_rest.begin(), _rest.end(), IsXmlNameCharacter);
        const auto name = _rest.substr(0, static_cast<size_t>(end - _rest.begin()));
        if (name.empty()) Fail();
        _rest.remove_prefix(name.size());
        return name;
    }

    // What has been decoded is not scanned again, so "&amp;lt;" gives the text "&lt;" and not "<".
    static std::string Unescape(std::string_view text) {
        static constexpr std::pair<std::string_view, char> c_names[] = {
            {"lt", '<'}, {"gt", '>'}, {"amp", '&'}, {"quot", '"'}, {"apos", '\''}};
        std::string plain;
        for (size_t at = 0; at < text.size();) {
            if (text[at] != '&') {
                plain += text[at++];
                continue;
            }
            const auto end = text.find(';', at);
            if (end == std::string_view::npos) Fail();
            const auto entity = text.substr(at + 1, end - at - 1);
            at = end + 1;
            const auto* known = std::find_if(std::begin(c_names), std::end(c_names),
                                             [&](const auto& name) { return name.first == entity; });
            if (known != std::end(c_names)) {
                plain += known->second;
            } else {
                plain += ToUtf8(ReadCharacter(entity));
            }
        }
        return plain;
    }
    static char32_t ReadCharacter(std::string_view entity) {
        // "#x41" and "#65" both give 'A'. An entity name that is not in the table above has no '#'
        // and fails here.
        const bool isHexadecimal = entity.starts_with("#x");
        if (!entity.starts_with("#")) Fail();
        const auto code = TryParseInt(entity.substr(isHexadecimal ? 2 : 1),
                                      isHexadecimal ? NumberStyle::Hexadecimal : NumberStyle::Blanks);
        if (!code || *code < 0 || *code > 0x10FFFF) Fail();
        return static_cast<char32_t>(*code);
    }

    Value ReadElement(std::string& key, int depth) {
        if (depth > c_mostXmlDepth) Fail();
        Take("<");
        const auto name = TakeName();
        key = name;
        bool isNull = false;
        for (SkipBlanks(); !_rest.starts_with(">") && !_rest.starts_with("/>"); SkipBlanks()) {
            const auto attribute = TakeName();
            // The equals sign and the opening quote must follow the name directly; blanks around
            // the sign or single quotes fail.
            Take("=\"");
            const auto value = Unescape(TakeUntil("\""));
            if (attribute == "key") key = value;
            if (attribute == "null") isNull = value == "true";
        }
        // The null mark counts only in this short form; with a separate end tag the content
        // decides.
        if (TryTake("/>")) return isNull ? Value() : Value("");
        Take(">");

        auto content = ReadContent(depth);
        Take("</");
        // Compares with the tag's name, not with the key, which an attribute may have replaced. A
        // longer name that merely starts the same fails at the '>' below.
        Take(name);
        SkipBlanks();
        Take(">");
        return content;
    }

    // Either a text or elements: a list when they are items.
    Value ReadContent(int depth) {
        // Taken before blanks are skipped, so a text keeps its leading blanks. When a child
        // element follows instead, this text is dropped.
        const auto text = _rest.substr(0, _rest.find('<'));
        _rest.remove_prefix(text.size());
        if (_rest.starts_with("</")) return Unescape(text);
        Value::List list;
        PropertyMap map;
        for (SkipBlanks(); !_rest.starts_with("</"); SkipBlanks()) {
            std::string key;
            auto value = ReadElement(key, depth + 1);
            if (key == c_listItem) {
                list.push_back(std::move(value));
            } else {
                map[key] = std::move(value);
            }
        }
        // One item is enough to make it a list, and named elements beside it are then left out.
        return list.empty() ? Value(std::move(map)) : Value(std::move(list));
    }

    std::string_view _rest;
};

}  // namespace

bool BinaryFormatterSerialize(Stream& stream, const ValueType& type, const void* graph) {
    Bytes packed;
    try {
        packed = WriteMsgPack(type, graph, KeyStyle::Declared);
    } catch (const Exception&) {
        return false;
    }
    stream.Write(packed);
    return true;
}

bool BinaryFormatterDeserialize(Stream& stream, const ValueType& type, void* graph) {
    const auto packed = stream.ReadToEnd();
    try {
        ReadMsgPack(type, graph, packed, {});
        return true;
    } catch (const Exception&) {
        return false;
    }
}

bool XmlSerialize(Stream& stream, const ValueType& type, const void* o) {
    std::string xml = "<?xml version=\"1.0\" encoding=\"utf-8\"?>\n";
    try {
        const auto name = type.record ? type.record().Name() : std::string_view("Value");
        AppendElement(xml, name, ReadJson<Value>(WriteJson(type, o, {})));
    } catch (const Exception&) {
        return false;
    }
    stream.Write(BytesOf(xml));
    return true;
}

bool XmlDeserialize(Stream& stream, const ValueType& type, void* o) {
    const auto xml = stream.ReadToEnd();
    try {
        const auto value = XmlReader(TextOf(xml)).ReadDocument();
        // Scalars come out of the XML as texts, so ReadJson meets a number as "5" in quotes and
        // has the field's type to go by.
        ReadJson(type, o, WriteJson(value), {});
        return true;
    } catch (const Exception&) {
        return false;
    }
}

}  // namespace game
