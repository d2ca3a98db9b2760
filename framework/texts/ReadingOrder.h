#pragma once
#include <string>

namespace MirelLocalization {

// Begins each line that is read from the right.
inline constexpr const char* kRightToLeftMark = "\u200f";

// Arabic text as it is laid out: each line is read from the right, also one that begins with a name in Latin
// letters. The layout joins the letters.
std::string ReadFromRight(const std::string& text);

}  // namespace MirelLocalization
