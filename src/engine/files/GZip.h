#pragma once
#include <string>
#include <string_view>

// The GZip format, in memory.
class GZip {
public:
    static std::string Pack(std::string_view bytes); // quickly rather than tightly
    // No bytes give none. Throws for what is no whole GZip member, and as soon as more than `most` bytes come out.
    static std::string Unpack(std::string_view bytes, size_t most);
};
