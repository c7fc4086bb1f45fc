#include "userdata/cloud/YmZip.h"

#include "engine/core/Log.h"
#include "engine/files/GZip.h"

#include <array>

namespace {
constexpr std::string_view Digits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
constexpr std::string_view Prefix = "YmEX", Escaped = "A=+/"; // as "AA", "AB", "AC", "AD"

constexpr auto Values = [] {
    std::array<int, 256> values;
    values.fill(-1);
    for (size_t i = 0; i < Digits.size(); ++i) values[size_t(Digits[i])] = int(i);
    return values;
}();
} // namespace

std::string YmZip::GetZipString(std::string_view bytes) { return Encode(GetBase64StringFromBytes(Zip(Zip(bytes)))); }

std::optional<std::string> YmZip::GetZipBytes(std::string_view text) {
    try {
        return Unzip(Unzip(GetBytesFromBase64String(Decode(text))));
    } catch (const std::exception& error) {
        Log::Error("解压存档数据失败！Exception:{}", error.what());
        return std::nullopt;
    }
}

std::string YmZip::Zip(std::string_view buffer) { return GZip::Pack(buffer); }
std::string YmZip::Unzip(std::string_view buffer) { return GZip::Unpack(buffer, MostBytes); }

std::string YmZip::GetBase64StringFromBytes(std::string_view bytes) {
    std::string text;
    unsigned bits = 0, count = 0;
    for (char byte : bytes) {
        bits = bits << 8 | uint8_t(byte);
        for (count += 8; count >= 6;) text += Digits[bits >> (count -= 6) & 63];
    }
    if (count) text += Digits[bits << (6 - count) & 63];
    return text.append((4 - text.size() % 4) % 4, '=');
}

std::string YmZip::GetBytesFromBase64String(std::string_view text) {
    if (text.size() % 4) throw std::runtime_error("its length is none of Base64");
    for (int padding = 0; padding < 2 && text.ends_with('='); ++padding) text.remove_suffix(1);
    std::string bytes;
    unsigned bits = 0, count = 0;
    for (char digit : text) {
        if (Values[uint8_t(digit)] < 0) throw std::runtime_error("it is no Base64");
        bits = bits << 6 | unsigned(Values[uint8_t(digit)]);
        if ((count += 6) >= 8) bytes += char(bits >> (count -= 8));
    }
    return bytes;
}

std::string YmZip::Encode(std::string_view base64) {
    std::string text(Prefix);
    for (char letter : base64) {
        if (size_t escape = Escaped.find(letter); escape != Escaped.npos) text += {'A', char('A' + escape)};
        else text += letter;
    }
    return text;
}

std::string YmZip::Decode(std::string_view text) {
    if (!text.starts_with(Prefix)) return std::string(text);
    std::string base64;
    for (size_t i = Prefix.size(); i < text.size(); ++i) {
        if (text[i] != 'A' || i + 1 == text.size()) base64 += text[i];
        else if (size_t escape = size_t(text[++i] - 'A'); escape < Escaped.size()) base64 += Escaped[escape];
        else base64 += 'A';
    }
    return base64;
}
