/*
 * Builds the texts that the log shows for a request and its response: a first line with method and
 * address, then headers, body and the kind of transport. MaskSecrets picks how a body is masked:
 * JSON value by value, any other text as a whole. BodyText decides whether a body appears
 * decrypted, as plain text or as hex, and masks it in each case. Nothing here keeps state between
 * calls.
 */
#include "net/http/RequestLog.h"

#include <algorithm>
#include <cmath>

#include "net/http/HttpUtility.h"
#include "platform/log/Log.h"
#include "platform/text/Format.h"
#include "platform/text/Text.h"

namespace game::net {
namespace {

constexpr std::string_view c_mask = "***";

// Names stand here in the form that PlainSpelling gives, lower case without _ and -, or they would
// not match.
constexpr std::string_view c_secretNames[] = {"idtoken", "accesstoken", "authtoken", "playtoken", "password"};

// A name may be spelled as id_token, Id-Token, IdToken and so on.
std::string PlainSpelling(std::string_view text) {
    std::string plain;
    for (const char c : text) {
        if (c != '_' && c != '-') plain += c;
    }
    return ToLower(plain);
}

bool IsSecretName(std::string_view name) {
    const auto plain = PlainSpelling(name);
    return std::ranges::find(c_secretNames, plain) != std::end(c_secretNames);
}

// Finds a name anywhere in the text, so "my_access_token=1" counts too, while IsSecretName wants
// the whole name to match.
bool MentionsSecret(std::string_view text) {
    const auto plain = PlainSpelling(text);
    return std::ranges::any_of(c_secretNames, [&](auto name) { return Contains(plain, name); });
}

// The end of the JSON string that begins at the quote.
size_t EndOfString(std::string_view json, size_t quote) {
    // A backslash takes the next character with it, so an escaped quote doesn't end the string.
    // The result is the index behind the closing quote: for "ab" at 0 it is 4.
    for (size_t i = quote + 1; i < json.size(); ++i) {
        if (json[i] == '\\') {
            ++i;
        } else if (json[i] == '"') {
            return i + 1;
        }
    }
    return json.size();
}

size_t SkipBlanks(std::string_view text, size_t at) {
    // At the end of the text the result is its size rather than npos, so callers can compare it
    // with size().
    return std::min(text.find_first_not_of(" \t\r\n", at), text.size());
}

// Walks from string to string; copied marks how far the input has been taken over, and quote is
// where the search goes on. In {"id_token":"abc","n":1} the key is found at 1 and its value at 12,
// and the result is {"id_token":"***","n":1}.
std::string MaskJson(std::string_view json) {
    std::string masked;
    size_t copied = 0;
    for (size_t quote = json.find('"'); quote != json.npos; quote = json.find('"', quote)) {
        const size_t end = EndOfString(json, quote);
        const size_t colon = SkipBlanks(json, end);
        const bool isKey = colon < json.size() && json[colon] == ':';
        const auto text = json.substr(quote + 1, end - quote - 2);
        if (!isKey && MentionsSecret(text)) {  // another body or a header line stands in it
            masked.append(json, copied, quote - copied).append("\"").append(c_mask).append("\"");
            copied = end;
        }
        // The search goes on right behind this string, so a text under a harmless key is examined
        // next as a string of its own.
        if (!isKey || !IsSecretName(text)) {
            quote = end;
            continue;
        }
        const size_t value = SkipBlanks(json, colon + 1);
        const bool isText = value < json.size() && json[value] == '"';
        // A number, true, false or null runs up to the next comma or closing bracket.
        quote = isText ? EndOfString(json, value) : std::min(json.find_first_of(",}]", value), json.size());
        masked.append(json, copied, value - copied).append("\"").append(c_mask).append("\"");
        copied = quote;
    }
    return masked.append(json, copied);
}

std::string HexDump(ByteView bytes) {
    std::string dump;
    for (const uint8_t byte : bytes) dump += ToText(byte, "X");
    return dump;
}

std::string HeaderLine(const platform::Headers::Line& line, std::string_view separator) {
    const auto& [name, value] = line;
    return name + std::string(separator) + (IsSecretName(name) ? std::string(c_mask) : value);
}

std::string BodyText(ByteView data, const IHTTPRequest& req, const Ptr<IResponseDecryptor>& decryptor) {
    const auto* requestId = req.Headers().Find(Header::RequestId);
    // Masked before decryption is tried, since the hex dump after a failed attempt shows these
    // bytes.
    const std::string masked = MaskSecrets(TextOf(data));
    // The decryptor needs the request's id, for the body of a response as well; without that
    // header the body is shown undecrypted.
    if (decryptor && !data.empty() && requestId) {
        try {
            const auto plain = decryptor->Decrypt(data, std::string(Trim(*requestId, "\r\n")));
            return "[ENCRYPTED]\n\n" + MaskSecrets(TextOf(plain)) + "\n";
        } catch (...) {
            const auto error = std::current_exception();
            return "[ENCRYPTED] Decrypt failed.\n[BINARY]\n\n" + HexDump(BytesOf(masked)) + "\n[ERROR]\n\n" +
                   TypeNameOf(error) + ": " + MessageOf(error) + "\n";
        }
    }
    if (IHTTPRequestLogExtention::SimplifiedCheckUTF8(data)) return "\n" + masked + "\n";
    return "[BINARY]\n\n" + HexDump(BytesOf(masked)) + "\n";
}

std::string MethodText(const IHTTPRequest& req) { return ToUpper(EnumText(req.Method())); }

std::string TransportLine(const IHTTPRequest& req) {
    return "[HTTPRequestType] = " + std::string(Ptr<const IHTTPRequest>(&req).GetLife()->type->Name()) + "\n";
}

std::string SizeText(size_t bytes) {
    constexpr const char* units[] = {"B", "KB", "MB", "GB"};
    double size = static_cast<double>(bytes);
    int unit = 0;
    // Stops at GB, the last unit. 1536 bytes are divided once and give "Size: 1.5 KB".
    for (; size >= 1024 && unit < 3; ++unit) size /= 1024;
    return Format("Size: {0:0.#} {1}", size, units[unit]);
}

}  // namespace

void DebugConsoleLogger::Put(const std::string& log) { Log::Info(log); }

std::string IHTTPRequestLogExtention::ToLogString(const IHTTPRequest& req,
                                                  Ptr<IResponseDecryptor> responseDecryptor) {
    std::string text = "-> " + MethodText(req) + " " + req.FullUrl() + "\n";
    std::vector<std::string> headers;
    for (const auto& line : req.Headers()) headers.push_back(HeaderLine(line, " : "));
    text += Join(headers, "\n") + "\n\n";
    if (req.Fields()) {
        // Unescaped before masking, because a percent-encoded name such as id%5Ftoken would not be
        // recognised.
        text += MaskSecrets(UnescapeUri(req.Fields()->Data())) + "\n";
    } else if (!req.Data().empty()) {
        text += BodyText(req.Data(), req, responseDecryptor) + "\n";
    }
    return text + TransportLine(req);
}

std::string IHTTPRequestLogExtention::ToResponseLogString(const IHTTPRequest& req, TimeSpan rtt,
                                                          Ptr<IResponseDecryptor> responseDecryptor) {
    std::string text = "<- " + MethodText(req) + " " + req.Uri().Text() + "\n";
    const auto* response = req.Response();
    if (response && response->StatusCode != 0) {
        text += std::to_string(response->StatusCode) + " " + response->StatusDescription + "  (" +
                DiagnosticDataAsString(*response, rtt) + ")";
        if (response->StatusCode != 200 && response->StatusCode != 401)
            text = "<color=red>" + text + "</color>";
        text += "\n\n";
        for (const auto& line : response->Headers) text += HeaderLine(line, ": ") + "\n";
        text += BodyText(response->Data, req, responseDecryptor);
    } else {
        const bool isAborted = req.StatusCode() == HTTPRequestStatusCodes::Aborted;
        text = "<color=yellow>" + text + (isAborted ? "0 Connection Aborted" : "0 Connection Timeout") +
               "</color>\n";
    }
    return text + "\n" + TransportLine(req);
}

std::string IHTTPRequestLogExtention::DiagnosticDataAsString(const HTTPResponseData& res, TimeSpan rtt) {
    std::vector<std::string> parts;
    parts.push_back("RTT: " + std::to_string(static_cast<int64_t>(std::nearbyint(rtt.TotalMilliseconds()))) +
                    "ms");
    // The header is taken as seconds: 0.25 gives 250ms. The bound keeps the cast to int64_t in
    // range and also rejects NaN, for which the comparison is false.
    if (const auto seconds = TryParse<double>(HeaderUtility::GetHeader(res.Headers, "x-runtime"));
        seconds && std::abs(*seconds) < 1e9) {
        parts.push_back("Server: " + std::to_string(static_cast<int64_t>(*seconds * 1000)) + "ms");
    }
    if (!res.Data.empty()) parts.push_back(SizeText(res.Data.size()));
    return Join(parts, " | ");
}

std::string MaskSecrets(std::string_view body) {
    const auto start = Trim(body);
    if (start.starts_with('{') || start.starts_with('[')) return MaskJson(body);
    // Outside JSON nothing tells where a value ends, so one mention replaces the whole body.
    return std::string(MentionsSecret(body) ? c_mask : body);
}

bool IHTTPRequestLogExtention::SimplifiedCheckUTF8(ByteView bytes) {
    int expected = 0;
    // A character still open after the last byte is no failure, because the cut at 100 may split
    // it.
    for (const uint8_t byte : bytes.first(std::min<size_t>(bytes.size(), 100))) {
        if (expected > 0) {
            if ((byte & 0xC0) != 0x80) return false;
            --expected;
        } else if (byte >= 0x80) {
            // The lead byte tells how many continuation bytes must follow: 0xE3 gives 2. A lone
            // 0x80 gives 0 and fails the check.
            expected = (byte & 0xE0) == 0xC0 ? 1 : (byte & 0xF0) == 0xE0 ? 2 : (byte & 0xF8) == 0xF0 ? 3 : 0;
            if (expected == 0) return false;
        }
    }
    return !bytes.empty();
}

}  // namespace game::net
