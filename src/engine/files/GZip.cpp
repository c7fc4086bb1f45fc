#include "engine/files/GZip.h"

#include <memory>
#include <stdexcept>

#define ZLIB_CONST
#include <zlib.h>

namespace {
constexpr int GZipWindow = MAX_WBITS + 16, MemoryLevel = 8;

z_stream Reading(std::string_view bytes) {
    z_stream stream{};
    stream.next_in = reinterpret_cast<const Bytef*>(bytes.data());
    stream.avail_in = uInt(bytes.size());
    return stream;
}
} // namespace

std::string GZip::Pack(std::string_view bytes) {
    z_stream stream = Reading(bytes);
    if (deflateInit2(&stream, Z_BEST_SPEED, Z_DEFLATED, GZipWindow, MemoryLevel, Z_DEFAULT_STRATEGY) != Z_OK) throw std::bad_alloc();
    std::unique_ptr<z_stream, decltype(&deflateEnd)> end(&stream, deflateEnd);
    std::string packed(deflateBound(&stream, uLong(bytes.size())), '\0');
    stream.next_out = reinterpret_cast<Bytef*>(packed.data());
    stream.avail_out = uInt(packed.size());
    deflate(&stream, Z_FINISH); // the bound has room for all of it
    packed.resize(stream.total_out);
    return packed;
}

std::string GZip::Unpack(std::string_view bytes, size_t most) {
    if (bytes.empty()) return {};
    z_stream stream = Reading(bytes);
    if (inflateInit2(&stream, GZipWindow) != Z_OK) throw std::bad_alloc();
    std::unique_ptr<z_stream, decltype(&inflateEnd)> end(&stream, inflateEnd);
    std::string unpacked;
    char piece[1 << 15];
    for (int state = Z_OK; state != Z_STREAM_END;) {
        stream.next_out = reinterpret_cast<Bytef*>(piece);
        stream.avail_out = sizeof piece;
        state = inflate(&stream, Z_NO_FLUSH);
        if (state != Z_OK && state != Z_STREAM_END) throw std::runtime_error(stream.msg ? stream.msg : "it is cut short");
        if (stream.total_out > most) throw std::runtime_error("it unpacks to too much");
        unpacked.append(piece, sizeof piece - stream.avail_out);
    }
    return unpacked;
}
