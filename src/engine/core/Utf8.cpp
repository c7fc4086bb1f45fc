/*
 * Turns UTF-8 into code points and back, and counts the UTF-16 units of a text.
 */
#include "engine/core/Utf8.h"

std::u32string ReadUtf8(std::string_view text) {
    std::u32string letters;
    letters.reserve(text.size());
    for (std::size_t i = 0; i < text.size();) {
        unsigned char first = text[i++];
        int more = first < 0x80 ? 0 : first >= 0xf0 && first < 0xf8 ? 3 : first >= 0xe0 ? 2 : 1;
        // The mask leaves the bits that the first byte carries: E2 82 AC starts as 2, then grows
        // to 0x82 and 0x20AC.
        char32_t letter = more == 0 ? first : first & (0x3f >> more);
        bool sound = first < 0x80 || (first >= 0xc2 && first < 0xf5);
        for (; more > 0 && sound; --more) {
            // A byte that doesn't continue the letter isn't consumed: the next round reads it as a
            // first byte.
            sound = i < text.size() && (text[i] & 0xc0) == 0x80;
            if (sound) letter = letter << 6 | (text[i++] & 0x3f);
        }
        letters += sound ? letter : U'\xfffd';
    }
    return letters;
}

std::string WriteUtf8(std::u32string_view letters) {
    std::string text;
    text.reserve(letters.size());
    for (char32_t letter : letters) {
        int more = letter < 0x80 ? 0 : letter < 0x800 ? 1 : letter < 0x10000 ? 2 : 3;
        constexpr unsigned char marks[] = {0, 0xc0, 0xe0, 0xf0};
        // For 0x20AC more is 2, so 0xe0 | 2 gives E2; the loop below adds 82 and AC.
        text += char(marks[more] | letter >> 6 * more);
        while (more-- > 0) text += char(0x80 | (letter >> 6 * more & 0x3f));
    }
    return text;
}

int Utf16Length(std::u32string_view letters) {
    int length = 0;
    for (char32_t letter : letters) length += letter >= 0x10000 ? 2 : 1;
    return length;
}
