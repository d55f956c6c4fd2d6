/*
 * Converts between a JSON object and a flat list of named texts. Reading joins the names of nested
 * objects with dots; writing puts out one flat object, so the nesting doesn't come back. Pairs
 * keep their order, and a name that occurs twice stays twice.
 */
#include "platform/file/TextPairs.h"

#include <simdjson.h>

#include "platform/object/Exception.h"

namespace platform {

namespace {

// {"a":{"b":"x","c":3}} gives "a.b" with "x" and "a.c" with "3". An empty object adds nothing.
void AddMembers(TextPairs& pairs, const std::string& prefix, const simdjson::dom::object& object) {
    for (const auto member : object) {
        auto name = prefix + std::string(member.key);
        if (member.value.is_object()) {
            AddMembers(pairs, name + ".", member.value.get_object());
        } else if (member.value.is_string()) {
            pairs.emplace_back(std::move(name), std::string(member.value.get_string().value()));
        } else if (member.value.is_array()) {
            throw FormatException("A list where a text is expected: " + name);
        } else {
            // Numbers, true, false and null become texts in their JSON spelling.
            pairs.emplace_back(std::move(name), simdjson::minify(member.value));
        }
    }
}

void AppendQuoted(std::string& json, std::string_view text) {
    if (!simdjson::validate_utf8(text.data(), text.size())) {
        throw FormatException("The text is no valid UTF-8 and could not be read again");
    }
    json += '"';
    for (const char c : text) {
        if (c == '"' || c == '\\') {
            json += '\\';
            // JSON allows no raw control characters, so a line feed is written as a backslash and
            // u000a. The cast matters where char is signed: the bytes of "é" would be negative and
            // pass for control characters.
            json += c;
        } else if (static_cast<unsigned char>(c) < 0x20) {
            char code[8];
            std::snprintf(code, sizeof(code), "\\u%04x", c);
            json += code;
        } else {
            json += c;
        }
    }
    json += '"';
}

}  // namespace

TextPairs ReadTextPairs(std::string_view json) {
    // Owns the parsed document that the object only points into, so it must live until the pairs
    // are copied out.
    simdjson::dom::parser parser;
    simdjson::dom::object object;
    // The error also covers valid JSON whose root is no object.
    const auto error = parser.parse(json.data(), json.size()).get(object);
    if (error)
        throw FormatException(std::string("No JSON object of texts: ") + simdjson::error_message(error));
    TextPairs pairs;
    AddMembers(pairs, "", object);
    return pairs;
}

std::string WriteTextPairs(const TextPairs& pairs) {
    std::string json = "{";
    for (const auto& [name, text] : pairs) {
        // The opening brace alone has size 1, so only later pairs get a comma before them.
        json += json.size() > 1 ? ",\n    " : "\n    ";
        AppendQuoted(json, name);
        json += ": ";
        AppendQuoted(json, text);
    }
    return json + "\n}\n";
}

}  // namespace platform
