#pragma once
#include <string>

namespace MirelLocalization {

// Arabic text as it is drawn from left to right: letters in their joined forms, lines in visual order, vowel
// marks and Western digits kept. Rich-text tags stay around the words that they mark.
std::string ShapeArabic(const std::string& text);

}  // namespace MirelLocalization
