#pragma once
#include <optional>
#include <string>

// How a save file becomes the text of a slot: GZip twice, Base64, then "YmEX" and no '+', '/' or '='.
class YmZip {
public:
    static constexpr size_t MostBytes = 16 << 20; // that are unpacked

    static std::string GetZipString(std::string_view bytes);
    static std::optional<std::string> GetZipBytes(std::string_view text); // none, and a line in the log, for what can't be read

    // ---- the steps; those that read throw at what they can't
    static std::string Zip(std::string_view buffer);
    static std::string Unzip(std::string_view buffer);
    static std::string GetBase64StringFromBytes(std::string_view bytes);
    static std::string GetBytesFromBase64String(std::string_view text);
    static std::string Encode(std::string_view base64);
    static std::string Decode(std::string_view text); // without "YmEX" it is plain Base64
};
