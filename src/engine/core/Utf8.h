#pragma once
#include <string>
#include <string_view>

// Texts are UTF-8 everywhere; letters are code points. A damaged byte reads as U+FFFD.
std::u32string ReadUtf8(std::string_view text);
std::string WriteUtf8(std::u32string_view letters);
int Utf16Length(std::u32string_view letters); // as name lengths are counted
